#pragma once

#include "shell/Context.h"
#include "shell/scene/Base.h"
#include "ui/AbName.h"

namespace Palvo::Scenes {

// The picture behind the development screens. That of the star challenge stays.
inline void SetDevelopmentBg(Palvo::Scene::Base& scene) {
    if (!Context2::IsCurrentBgStarChallengeBg()) scene.SetSceneBG(AbName::Organization::Bg());
}

}  // namespace Palvo::Scenes
