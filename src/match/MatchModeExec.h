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
    MatchExecMode playedAs;
    int category;                                  // the server's number for it; 0 where each match brings its own
    using Call = Ref<RORUR::Http::Request> (*)();  // makes the request, for Send()
    Call menu;                                     // what the page before the match shows
    Call play;                                     // has the server play it; missing where the match has been played already
    Call result;                                   // missing where another screen makes the call
};
// Where there is no such competition, `playedAs` is DEBUG.
const Competition& CompetitionOf(Shared::Match::SceneMode mode, GameEvent event);
// The request takes those of the fields that it has.
Ref<RORUR::Http::Request> Send(Competition::Call call, const HttpRequest::MatchCallData& fields);

// What such a match is played as: in the tutorial always as TUTORIAL.
MatchExecMode GetMode(Shared::Match::SceneMode mode, GameEvent event);

// Has the server play the match, and shows it. `autoRecovery` and `autoOrder`: whether the server may heal the injured and repair
// the line-up before, 1 or 0; -1 for what the user has set.
void ToNextMatchExec(Palvo::Scene::Base& scene, const Ref<MatchRepeatPackage>& match, int autoRecovery = -1, int autoOrder = -1);
void ToNextSceneMatch(const Ref<MatchRepeatPackage>& match);  // opens a match that the server has played
void ToMatchResult(const Ref<MatchRepeatPackage>& match);     // opens the result of a match that has been shown

}  // namespace Palvo::Scenes::MatchTop
