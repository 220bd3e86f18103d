#pragma once

#include "api/Team.h"
#include "shell/scene/Screen.h"

// What the windows of presets share: a name that can be changed, and the cover of a preset that takes a pass.
namespace Palvo::Scenes::Organization::Top {

using Preset = HttpRequest::Team::SSvTeamDeckPresetInfo;

struct PresetCell : Component {
    ELEMENT(InputField, mNameInput, span(.63f));
    ELEMENT(Button, mEditNameBtn, say(""), icon("pencil"), span(.12f));
    ELEMENT(Label, mLockOnText, text("preset_setting_protected"), span(.25f));
    ELEMENT(Button, mPassCoverBtn, entry, tall(110), icon("certificate"));

    // Hides the name of a preset that can't be used.
    void ShowName(Palvo::Scene::Base& scene, Preset& preset);
    void EditName(bool isEdited);
    // Whether it can be used. If not, only the way to the pass is seen.
    bool ShowPass(Palvo::Scene::Base& scene, Preset& preset);
};

}  // namespace Palvo::Scenes::Organization::Top
