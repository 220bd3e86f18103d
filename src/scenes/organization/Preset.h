#pragma once

#include "api/Team.h"
#include "shell/scene/Screen.h"

// What the windows of presets share: a name that can be changed, and the cover of a preset that takes a pass.
namespace Palvo::Scenes::Organization::Top {

using Preset = HttpRequest::Team::SSvTeamDeckPresetInfo;

inline bool canBeUsed(const Preset& preset) { return preset.is_lock != 1; }  // without a pass, only some presets can

struct PresetCell : Component {
    ELEMENT(InputField, mNameInput, span(.63f));
    ELEMENT(Button, mEditNameBtn, say(""), icon("pencil"), span(.12f));
    ELEMENT(Label, mLockOnText, text("preset_setting_protected"), span(.25f));
    ELEMENT(Button, mPassCoverBtn, entry, tall(110), icon("certificate"));

    void ShowName(Palvo::Scene::Base& scene, Preset& preset);   // unless the preset can't be used
    void OfferPass(Palvo::Scene::Base& scene, Preset& preset);  // the way to the pass, if the preset can't be used without it
    void EditName(bool isEdited);                               // lets the user type, or no longer
};

}  // namespace Palvo::Scenes::Organization::Top
