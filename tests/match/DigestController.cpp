/*
 * Leads a DigestController through a simulated match and checks which steps it skips between the
 * highlights. Watched connects it to a core and a hud and writes camera, sound and speed calls
 * into one string, so that their order can be compared. Each call of skipsAt reports a step as
 * just started and then asks whether it is skipped; pass lets time go by for what takes longer.
 */
#include "match/DigestController.h"

#include "match/hud/MatchUIController.h"
#include "match/sound/MatchSoundController.h"
#include "matchcore/DebugSeExtensions.h"
#include "tests/Hand.h"
#include "tests/matchcore/Matches.h"

#include <gtest/gtest.h>

namespace {

// Both ends belong to the highlight: with 120 and 180, step 181 is the first to be skipped again.
Ref<Palvo::HttpRequest::SMpMatchHistoryDigest> digest(int first, int last, int team) {
    auto made = New<Palvo::HttpRequest::SMpMatchHistoryDigest>();
    made->st = first;
    made->en = last;
    made->team_side = team;
    return made;
}

struct Watched {
    // The core is built from shown, which therefore has to stand above it.
    MatchToShow shown = simulate(1);
    NotingCore core{shown};
    MatchUIController* hud = MatchUIController::Create();
    DigestController* controller = Node::Create("Digest")->AddComponent<DigestController>();
    std::string told;

    explicit Watched(const DigestController::Highlights& highlights) {
        hud->SetMatch(core, *shown.header, Palvo::Scenes::Shared::Match::SceneMode::Normal);
        controller->onCamera = unbound([this](bool isTop) { told += isTop ? "top " : "dynamic "; });
        controller->onSound = unbound([this](Palvo::se_match se) {
            float length = 0;
            int id = MatchSoundController::GetMatchSeIdFromEnum(se);
            told += std::string(DebugSeExtensions::GetMatchSeNameFromId(id, length)) + " ";
        });
        // The speed goes to the core instead of into told, so a test can read it there.
        controller->onSpeed = unbound([this](MTC_MATCH_SPEED speed) { core.getWorkMatch().setMatchSpeed(speed); });
        controller->onUsualSpeed = unbound([this] { told += "usual "; });
        controller->Init(core, *hud, highlights);
        pass(0);
    }
    bool skipsAt(int step) {
        PALVO_MatchHistory history;
        history.matchContext.step = step;
        controller->OnHistoryPlayJustStart(history);
        return controller->IsSkip();
    }
};

}  // namespace

TEST(DigestController, playsTheHighlightsAlone) {
    Watched match({digest(120, 180, 0), digest(400, 470, 1), digest(450, 460, 0)});
    std::string changes;
    for (int step = 0, was = false; step < 600; ++step) {
        if (step == 391) step = 405;  // the middle of a highlight is shown as well
        bool skips = match.skipsAt(step);
        if (skips != was) changes += std::to_string(step) + " ";
        was = skips;
    }
    // Each number is a step at which skipping starts or stops. Skipping starts at 0, stops at 120
    // and starts again at 181. The jump from 391 lands inside 400 to 470, so it stops at 405. The
    // highlight from 450 to 460 lies within that one and does not end it early: skipping resumes
    // at 471.
    EXPECT_EQ(changes, "0 120 181 405 471 ");
}

TEST(DigestController, holdsTheMatchWhileTheScreenIsCovered) {
    Watched match({digest(5, 9, 1)});
    match.skipsAt(0);
    EXPECT_EQ(match.core.getWorkMatch().speed, MTC_MATCH_SPEED_DIGEST);
    match.skipsAt(5);
    pass(.05f);
    EXPECT_TRUE(match.core.m_is_pause());
    // Twenty times .05 is one second, enough for the cover to go and the match to run on.
    for (int i = 0; i < 20; ++i) pass(.05f);
    EXPECT_FALSE(match.core.m_is_pause());
    EXPECT_EQ(match.told, "top CTRLL_CAMERA_MATCH_DIGEST usual CTRL_CAMERA_MODE3 SE_MATCH_TRANSITION dynamic ");
}

TEST(DigestController, anotherRestartEndsAHighlight) {
    Watched match({digest(0, 900, 0)});
    // The highlight is entered at the oldest step the buffer still holds.
    int begin = match.core.getHistManager().ring(HISTORY_BUFFER_SOURCE_ID_CALC).getOldestStep();
    MTC_RestartInfo restart, shootOut;
    shootOut.clock.phase = MTC_MATCH_PHASE_PKMATCH_HOME;
    EXPECT_FALSE(match.skipsAt(begin));
    match.controller->OnMatchRestart(restart);
    EXPECT_FALSE(match.controller->IsSkip()) << "its own";
    match.core.playToTheEnd();
    // A restart for the shoot-out leaves the highlight running; the plain one after it ends it,
    // although step 900 was never reported.
    match.controller->OnMatchRestart(shootOut);
    EXPECT_FALSE(match.controller->IsSkip());
    match.controller->OnMatchRestart(restart);
    EXPECT_TRUE(match.controller->IsSkip());
}
