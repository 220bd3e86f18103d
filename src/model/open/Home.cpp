#include "model/open/Home.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "model/Context.h"

using PALVO::Server::Define::GameDef;

namespace Palvo::Scenes {

const char* HomeTop::Builder::sceneId() const {
    static_assert(GameDef::DRAMA_PLAY_PHASE_HOME == int(GameDef::ZIZAV_DRAMA_PLAY_PHASE_HOME));
    return Context::IsExistDramaPlayPhase({GameDef::DRAMA_PLAY_PHASE_HOME}) ? "HomeInterval" : kSceneId;
}

const char* ReviewYear::Builder::sceneId() const {
    bool isSecond = !GameMode::isMainCareer();
    return isSecond && Context::IsExistDramaPlayPhase({GameDef::ZIZAV_DRAMA_PLAY_PHASE_YEAR_END_RESULT}) ? "ReviewYear.Interval"
                                                                                                         : kSceneId;
}

}  // namespace Palvo::Scenes
