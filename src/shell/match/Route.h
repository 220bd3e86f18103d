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

// `scene` is a result screen that has been read: the next one opens.
void ChangeNextScene(const RORUR::Scene::Base& scene, const Ref<MatchResultModel>& match);
// The same, but the user doesn't want to see the others: only those that he must see open.
void SkipResult(const RORUR::Scene::Base& scene, const Ref<MatchResultModel>& match);

// The screens that these two functions open, or none if they go back to where the match began.
Ref<Open::Builder> NextOf(const String& screen, const Ref<MatchResultModel>& match);
Ref<Open::Builder> SkippedFrom(const String& screen, const Ref<MatchResultModel>& match);

}  // namespace Palvo::Scenes::Shared::MatchUtil
