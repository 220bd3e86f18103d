#pragma once

#include "engine/Object.h"
#include "engine/String.h"

namespace RORUR::Scene {
class Base;
}
namespace Palvo {
class MatchResultModel;
}
namespace Palvo::Open {
class Builder;
}

// After a match, several screens tell one after the other what it has brought. The last one leads back to where the match began.
namespace Palvo::Scenes::Shared::MatchUtil {

void ChangeNextScene(const RORUR::Scene::Base& scene, const Ref<MatchResultModel>& match);  // goes on after a result screen
void SkipResult(const RORUR::Scene::Base& scene, const Ref<MatchResultModel>& match);  // leaves out those that are still to come

// The screens that these two functions open, or none if they go back to where the match began.
Ref<Open::Builder> NextOf(const String& screen, const Ref<MatchResultModel>& match);
Ref<Open::Builder> SkippedFrom(const String& screen, const Ref<MatchResultModel>& match);

}  // namespace Palvo::Scenes::Shared::MatchUtil
