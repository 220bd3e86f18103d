#include "model/open/Match.h"

#include "api/GameDef.h"
#include "model/Context.h"

const char* Palvo::Scenes::MatchTop::Builder::sceneId() const {
    using PALVO::Server::Define::GameDef;
    // In a league or a cup, which is what HasInfo() tells, a story may be due. The screen before this one tells it on the way.
    bool hasStory = HasInfo(mSceneMode) && Context::IsExistDramaPlayPhase({GameDef::DRAMA_PLAY_PHASE_MATCH_MENU});
    return hasStory ? "MatchTopInterval" : kSceneId;
}
