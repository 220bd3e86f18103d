#include "model/open/Match.h"

#include "api/GameDef.h"
#include "model/Context.h"

const char* Palvo::Scenes::MatchTop::Builder::sceneId() const {
    using PALVO::Server::Define::GameDef;
    // A story that is due is told on the way, by the screen that stands before this one.
    bool hasStory = HasInfo(mSceneMode) && Context::IsExistDramaPlayPhase({GameDef::DRAMA_PLAY_PHASE_MATCH_MENU});
    return hasStory ? "MatchTopInterval" : kSceneId;
}
