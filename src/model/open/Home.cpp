#include "model/open/Home.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "model/Context.h"

using PALVO::Server::Define::GameDef;

namespace Palvo::Scenes {

const char* HomeTop::Builder::sceneId() const {
    // This phase has the same number in both careers, so one question is enough.
    static_assert(GameDef::DRAMA_PLAY_PHASE_HOME == int(GameDef::ZIZAV_DRAMA_PLAY_PHASE_HOME));
    return Context::IsExistDramaPlayPhase({GameDef::DRAMA_PLAY_PHASE_HOME}) ? "HomeInterval" : kSceneId;
}

const char* ReviewYear::Builder::sceneId() const {
    if (GameMode::isMainCareer()) return kSceneId;
    bool hasStory = Context::IsExistDramaPlayPhase({GameDef::ZIZAV_DRAMA_PLAY_PHASE_YEAR_END_RESULT});
    return hasStory ? "ReviewYear.Interval" : kSceneId;
}

}  // namespace Palvo::Scenes
