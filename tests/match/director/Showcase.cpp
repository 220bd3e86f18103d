/*
 * Opens the local server's match in either view and hands the tests its director, loaded and ready
 * to be stepped. The tests then drive it with playUntil() and compare the outcome with
 * serversScore(), which works from the cached history and so needs a match that is still open.
 */
#include "tests/match/director/Showcase.h"

#include "api/Replay.h"
#include "engine/Node.h"
#include "matchcore/ReplayConversion.h"
#include "model/open/Match.h"
#include "shell/login/Manager.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;
using MatchTop::MatchRepeatPackage;

void logInForAMatch() {
    boot();
    openBundles();
    logIn();
    RORUR::Login::Manager::LoadBaseData([](bool) {});
    settle();
}

// The cached length is negative until the history has arrived. The cast throws if the scene has a
// director of another kind.
template <class Director>
static Director& openLoaded(const Ref<Palvo::Open::Builder>& host) {
    logInForAMatch();
    open(host);
    for (int i = 0; i < 600 && HistoryDataLoader::GetCachedHistoryLength() < 0; ++i) settle(1);
    return dynamic_cast<Director&>(*director());
}

MatchManager& watchShowcase(int step, bool isDigest) {
    auto host = New<FootballMatch::Builder>();
    host->mMatch->mMatchType = isDigest ? MatchRepeatPackage::Digest : MatchRepeatPackage::Full;
    host->skip_step = step;
    MatchManager& match = openLoaded<MatchManager>(host);
    // The history alone is not enough in 3D, where the loading mark stays up for longer.
    for (int i = 0; i < 600 && match.m_ui_ctrl->m_loading_mark->active(); ++i) settle(1);
    return match;
}

MatchManager2D& watchShowcase2D() { return openLoaded<MatchManager2D>(New<FootballMatch2D::Builder>()); }

MatchManagerBase* director() {
    for (const char* name : {"FootballMatch", "FootballMatch2D"})
        if (Node* node = Node::FindActive(name)) return node->GetComponent<MatchManagerBase>();
    return nullptr;
}

bool playUntil(const std::function<bool()>& isThere) {
    for (int frame = 0; frame < 30 * 60 * 30; ++frame) {
        // Asked before the first frame, so a condition that already holds costs no time.
        if (isThere()) return true;
        pass(1.f / 30);
    }
    return false;
}

std::array<int, 2> serversScore() {
    auto history = MatchConnection::GetHistoryFromCache();
    // The last step's score lacks the shoot-out. Its goals are added one by one, the phase giving
    // the index: 0 for home, 1 for away.
    std::array<int, 2> score = convertStep(history.last(), 0).matchContext.statsInfo.score;
    for (auto& wire : history) {
        MTC_MatchContext step = convertStep(wire, 0).matchContext;
        if (step.outofplayInfo.outofplayID == MTC_OUTOFPLAY_PKMATCH_GOAL)
            ++score[step.clock.phase - MTC_MATCH_PHASE_PKMATCH_HOME];
    }
    return score;
}
