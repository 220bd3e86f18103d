#pragma once

#include "match/MatchConnection.h"
#include "model/SceneMode.h"

namespace Palvo::HttpRequest {
struct MatchCallData;
}
namespace Palvo::Scene {
class Base;
}

// The way from the decision to play to the match itself.
namespace Palvo::Scenes::MatchTop {

struct MatchRepeatPackage;

// What can be played, and the server's calls for it.
struct Competition {
    Shared::Match::SceneMode mode;
    GameEvent event;  // None stands for any event
    MatchExecMode exec;
    int category;
    using Call = Ref<RORUR::Http::Request> (*)();
    Call menu, play, result;  // a missing call is made by other screens, or not at all when the match has been played already
};
const Competition& CompetitionOf(Shared::Match::SceneMode mode, GameEvent event);
Ref<RORUR::Http::Request> Send(Competition::Call call, const HttpRequest::MatchCallData& fields);

// What a match is played for; the tutorial's own comes first.
MatchExecMode GetMode(Shared::Match::SceneMode mode, GameEvent event);

// Has the server play it, and shows it. Whoever has said nothing of recovery and order gets what the user has set.
void ToNextMatchExec(Palvo::Scene::Base& scene, const Ref<MatchRepeatPackage>& match, int autoRecovery = -1, int autoOrder = -1);
void ToNextSceneMatch(const Ref<MatchRepeatPackage>& match);  // opens a match that the server has played
void ToMatchResult(const Ref<MatchRepeatPackage>& match);     // opens the result of a match that has been shown

}  // namespace Palvo::Scenes::MatchTop
