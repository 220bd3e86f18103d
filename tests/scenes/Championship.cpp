/*
 * Plays through the championship screens against the sandbox server: entry, two qualifiers,
 * play-off, final and the vote. The tests here start with begin(), which takes an optional
 * callback that prepares the World, then move the server's clock with advance(), open a page and
 * press controls by name. The screens read the clock and the World as the server sees them, so a
 * test sets both before it opens the page that depends on them. What no screen can bring about is
 * written into the World through server().visit().
 */
#include "model/open/Championship.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "api/Tournament.h"
#include "engine/T.h"
#include "engine/ui/Probe.h"
#include "engine/ui/Selectable.h"
#include "framework/scene/Manager.h"
#include "framework/ui/Manager.h"
#include "model/Context.h"
#include "model/Refill.h"
#include "model/open/Pvp.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Pvp.h"
#include "sandbox/server/rules/Rooms.h"
#include "scenes/championship/OtherDivisionCell.h"
#include "shell/auto/Flow.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/scenes/Pvp.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;
using sandbox::Championship, sandbox::kDay, sandbox::World;

namespace {

// Puts the club into division 1 and fills both qualifying sections with kMatches results each, so
// that tests can start late in the week without playing. Every use builds a new Championship on
// the same world, so what counts is what it leaves in the world, not in the object. It is handed
// to begin() and has to run before the clock moves on.
void qualify(World& world) {
    Championship(world, false).saved.division = 1;
    for (auto section : {sandbox::QualifyPre, sandbox::QualifyLast})
        for (int i = 0; i < Championship::kMatches; ++i) count(Championship(world, false).own(section), 9, 0);
}

TEST(Championships, isEnteredPlayedAndSendsHomeWhenItsSectionEnds) {
    begin();
    open(New<MatchPvP::Select::Builder>());
    press("mDivisionTxt");
    press("mEntryBtn");
    expect("MatchPvP.TROVEX.Entry.ResultDialog");
    // The day of entry runs out while the result dialog is still open, so OK leads back to a
    // Select page on which the first qualifier is already under way.
    advance(kDay);
    press("mOkBtn");
    press(T("pvp_top_tab_trovex").view());
    expect("MatchPvP.Select");
    EXPECT_NE(shown("mRemainTxt"), "");  // the arena's tab had hidden it

    press("mNextBtnPi");
    expect("MatchPvP.TROVEX.Top");
    press("mMatchBtn");
    seeMatch();
    leaveResult();
    expect("MatchPvP.TROVEX.Reward");
    press("OK");
    press("mQualifyRankingBtn");
    expect("MatchPvP.TROVEX.OverallInfo");
    // The second day ends under the open ranking page. The step back therefore meets a dialog
    // instead of the page below, and its OK leads home.
    advance(kDay);
    press("back");
    EXPECT_EQ(current(), "Dialog");

    press("OK");
    settle(60);
    EXPECT_TRUE(isHome());
}

TEST(Championships, showsTheLastQualifierAndTakesATeamForTheFinal) {
    begin(qualify);
    // Day 0 is for entry and day 1 for the first qualifier, so two days lead into the last one.
    advance(2 * kDay);
    open(New<MatchPvP::Select::Builder>());
    press("mNextBtnPi");
    expect("MatchPvP.TROVEX.Top");

    press("mQualifyRankingBtn");
    expect("MatchPvP.TROVEX.OverallInfo");
    press(T("event_btn_playoff_border").view());
    EXPECT_EQ(shown("mAllObjTxt"), T("event_grade_label_rank_playoff").view());
    for (int tab : {1, 2}) {
        press("mBtns", tab);
        EXPECT_EQ(flaws(), "");
    }

    press("back");
    press("mRegisterDeckBtn");
    settle(180);  // until the banners that greet the team have gone
    expect("OrganizationTop");
}

TEST(Championships, aPlayOffIsWatchedUntilItEnds) {
    begin(qualify);
    // Stops 60 short of the fourth day's end, while the play-off can still be watched. The
    // advance(60) below brings the clock to exactly 4 * kDay, with the bracket already open.
    advance(4 * kDay - 60);
    open(New<MatchPvP::Select::Builder>());
    press("mNextBtnPi");
    press("mMatchBtn");
    expect("MatchPvP.TROVEX.OverallInfo");

    press("mWatchBtnPi(Clone)");
    seeMatch();
    leaveResult();
    expect("MatchPvP.TROVEX.OverallInfo");

    press("back");
    expect("MatchPvP.TROVEX.Top");
    press("mMatchBtn");
    // From here the play-off is over on the server, but the bracket on the screen is still the old
    // one. Leaving it has to end in the dialog that leads home.
    advance(60);
    press("mWatchBtnPi(Clone)");
    press("back");
    settle(60);
    EXPECT_EQ(current(), "Dialog");

    press("OK");
    settle(60);
    EXPECT_TRUE(isHome()) << current();
}

TEST(Championships, aBracketThatIsGoneLeadsHome) {
    begin();
    auto bracket = New<MatchPvP::TROVEX::Watch::Tournament::Builder>();
    bracket->mDivisionInfo = New<HttpRequest::SSvPvPCSDivisionInfo>();
    auto standing = New<MatchPvP::TROVEX::OverallInfo::Builder>();
    // Both replies are laid down before either page opens. Each page makes its own call, and
    // home_flg is what should turn it into a dialog that leads home.
    answer("PvPCSFinalTournament", R"({"home_flg": 1})");
    answer("PvPCSQualifyPreTop", R"({"home_flg": 1})");
    // The two builders have different types, so both are turned into the common base Ref; a braced
    // list in a loop needs one element type.
    for (Ref<Open::Builder> page : {Ref<Open::Builder>(bracket), Ref<Open::Builder>(standing)}) {
        open(page);
        expect("Dialog");
        press("OK");
        settle(60);
        EXPECT_TRUE(isHome());
    }
}

TEST(Championships, anotherDivisionTellsHowItsVoteStands) {
    using MatchPvP::TROVEX::Support::Top::OtherDivisionCell;
    // Holds a single cell, so that the cell can be shown and tapped without the page that normally
    // surrounds it.
    struct Sheet : Component {
        ELEMENT(OtherDivisionCell, mCell);
    };

    begin();
    auto* sheet = RORUR::Ui::Manager::Create<Sheet>("Tests/division", {.layer = RORUR::Ui::Layer::System, .look = Look::Dialog});
    auto division = New<HttpRequest::PvPChampionship::SSvPvPCSFinalVoteOtherDivisionInfo>();
    // The sandbox describes division 2 itself, so the cell gets the same data as from a server
    // reply. Only the fields about the vote and the team are set by hand.
    server().visit([&](World& world) {
        Championship cup(world, false);
        division->division_info = cup.describe(cup.division(2));
    });
    division->tournament_title = "Group 1";
    division->team_name = "Norden";
    division->emblem_id = 1;

    // Makes a tap visible in the data: it copies the vote type into group_idx. With type 3, a
    // group_idx of 3 shows that the cell called back with the division it was given.
    auto tapped = [](const OtherDivisionCell::Division& one) { one->group_idx = one->vote_type; };
    // Each entry holds a vote type, the key of the expected status and the expected team name. The
    // data names Norden all along, but only type 2 may show it. The first entry spells out
    // std::tuple, and the others take their type from it.
    for (auto [type, status, team] : {std::tuple(0, "event_arena_support_unsupported", ""),
             {3, "event_arena_support_view_results", ""}, {2, "event_arena_support_to_be_cheering", "Norden"}}) {
        division->vote_type = type;
        sheet->mCell->Show({division, tapped});
        press("mSupportStatusTxt");
        EXPECT_EQ(shown("mSupportStatusTxt"), T(status).view());
        EXPECT_EQ(shown("mTeamNameTxt"), team);
        EXPECT_EQ(division->group_idx, type);
    }
    picture("pvp-OtherDivisionCell");
}

// The halves count their rounds by themselves, and the play-off is an event of its own.
TEST(Championships, aWatchButtonAsksForItsOwnMatch) {
    begin(qualify);
    advance(6 * kDay);
    open(New<MatchPvP::Select::Builder>());
    press("mWatchBtnPi");
    press("mDivisionTxt");
    press("mRankOneTeamNameTxt");

    // Expects the bracket to be open and leaves it open again for the next call. Button 30, for
    // example, must send event_id=2000000 division=1 group_idx=0 round=6 match_idx=16. The whole
    // string is compared, so a changed order of parameters fails as well.
    auto asks = [](int button, const std::string& event, const std::string& match) {
        press("mWatchBtnPi(Clone)", button);
        EXPECT_EQ(current(), "PvPMatchTop");
        EXPECT_EQ(lastSent(), "PvPCSFinalTournamentWatchMenu.do event_id=" + event + " division=1 group_idx=0 " + match);
        press("back");
    };

    // Neighbouring buttons can belong to different halves: 30 asks for round 6, while 31 starts
    // again at round 1 and 32 goes on with round 2.
    asks(30, "2000000", "round=6 match_idx=16");
    asks(31, "2000000", "round=1 match_idx=1");
    asks(32, "2000000", "round=2 match_idx=2");
    press(T("event_grade_playoff_tournament_title").view());
    // The play-off is asked for under the next event id, 2000001, although it is drawn on the same
    // page as the final.
    asks(62, "2000001", "round=6 match_idx=32");

    // Play-off and final each stay at their own part.
    press(T("event_grade_final_tournament_title").view());
    // The final is left at its last eight and the play-off at block C. If both shared one
    // position, the label read after the return would be that of block C.
    press(T("pvp_event_watch_tournament_best8").view());
    settle();
    std::string lastEight = shown("mLblTxt");
    press(T("event_grade_playoff_tournament_title").view());
    press(T("pvp_event_watch_tournament_block_c").view());
    settle();
    EXPECT_NE(shown("mLblTxt"), lastEight);
    press(T("event_grade_final_tournament_title").view());
    EXPECT_EQ(shown("mLblTxt"), lastEight);

    // Whoever leaves while the last eight give way to the map finds the map when he comes back.
    engine::Probe::find(T("pvp_event_watch_tournament_block_c").view())->GetComponentInParent<Toggle>()->SetIsOn(true);
    press(T("event_grade_playoff_tournament_title").view());
    press(T("event_grade_final_tournament_title").view());
    settle(60);
    // An alpha of 1 means that the map has come in fully and did not stay half faded when its page
    // was left.
    EXPECT_EQ(Node::FindActive("mMap")->GetComponent<GroupAlpha>()->alpha(), 1);
}

TEST(Championships, aFinalistMayWatchBeforeHeIsTold) {
    begin(qualify);
    advance(6 * kDay);
    openHome();
    // The cap of 20 ends the loop even if a page refuses to close; the presses below would then
    // fail instead of the test hanging.
    for (int i = 0; i < 20 && current() != "HomeTop"; ++i) {  // the week's other news
        press("back");
        settle(60);
    }

    press("mPvPIcon");
    press("mMatchBtn");
    settle(60);
    expect("MatchPvP.TROVEX.OverallInfo");

    press("mWatchBtnPi(Clone)");
    expect("PvPMatchTop");
    // The way back passes each page that led here, in reverse order, so none of them may have been
    // dropped from the stack.
    for (const char* screen : {"MatchPvP.TROVEX.OverallInfo", "MatchPvP.TROVEX.Top", "MatchPvP.Select"}) {
        press("back");
        expect(screen);
    }
}

TEST(Championships, theRightVoteShowsItsPrize) {
    begin();
    advance(4 * kDay);

    server().visit([](World& world) {
        Championship cup(world, false);
        // A second Championship looks at the same saved state as of kFinalEnds, so the winner can
        // be read while the world is still at day 4. The vote for that club is right only because
        // the final comes out the same when the clock really gets there.
        Championship over(world, false, cup.saved, Championship::kFinalEnds);
        auto final = over.final(cup.divisions()[0]);
        cup.saved.vote = final.clubs[final.winnerOf(1, 1)];
    });
    advance(2.75 * kDay);  // when neither championship has anything else for him

    open(New<MatchPvP::Select::Builder>());
    press("mSupportBtnPi");
    for (int i = 0; i < 10 && current() == "Drama"; ++i) press("btnText");
    settle(90);
    expect("MatchPvP.TROVEX.Support.ResultDrama.Effect");

    press("mBkBtnGo");
    expect("MatchDialog");
    // Takes a drama forward by its text and leaves anything else with back, at most ten times,
    // until a championship page is reached.
    for (int i = 0; i < 10 && !current().starts_with("MatchPvP"); ++i) press(current() == "Drama" ? "btnText" : "back");
    expect("MatchPvP.TROVEX.Support.Top");
}

TEST(Championships, aDeckOverTheLimitIsToldWhyItCannotStart) {
    constexpr int kBronze = 4;
    // Division 4 is set by hand and no results are filled in, so one day later the first qualifier
    // is open and the club's ordinary deck is over the limit.
    begin([](World& world) { Championship(world, false).saved.division = kBronze; });
    advance(kDay);
    open(New<MatchPvP::Select::Builder>());
    press("mNextBtnPi");
    press("mMatchBtn");
    press("mStartMatchBtnPi");
    expect("MatchPvP.TROVEX.LimitOverDialog");
    // The dialog has to come before the request: the server must not have been asked for a match
    // at all.
    EXPECT_EQ(sent("PvPCSQualifyPreMatchExec"), 0);
}

TEST(Championships, takesAVoteShowsTheFinalAndTellsItsEnd) {
    begin(qualify);
    advance(4 * kDay);
    open(New<MatchPvP::Select::Builder>());
    expect("MatchPvP.Select");
    press("mSupportBtnPi");
    press("mSupportBtnPi");
    press("mNameTxt", 1);
    // A detour to the team's line-up must come back to the same dialog, with the vote still to be
    // cast.
    press("mOrgBtnPi");
    EXPECT_EQ(current(), "OrganizationTop");
    press("back");
    expect("MatchPvP.TROVEX.Support.TeamDetailDialog");
    press("mSupportBtnPi");
    press("OK");
    EXPECT_EQ(sent("PvPCSFinalVoteExec"), 1);

    advance(2 * kDay);
    open(New<MatchPvP::Select::Builder>());
    press("mWatchBtnPi");
    press("mDivisionTxt");
    press("mTournamentBtn");
    expect("MatchPvP.TROVEX.Watch.Tournament");
    press("mWatchBtnPi(Clone)", 1);
    seeMatch();
    leaveResult();
    expect("MatchPvP.TROVEX.Watch.Tournament");
    press("mAllWatchBtnPi");
    EXPECT_TRUE(usable("mAllWatchBtnPi")) << "it stays";

    open(New<MatchPvP::Select::Builder>());
    press("mSupportBtnPi");
    hearStory("MatchPvP.TROVEX.Support.ResultDrama.Effect");
    // This page is opened directly and not from another one, so its event id has to be fetched
    // from the sandbox first.
    auto end = New<MatchPvP::TROVEX::ResultDrama::Builder>();
    server().visit([&](World& world) { end->mEventId = Championship(world, false).eventId(); });
    open(end);
    hearStory("MatchPvP.TROVEX.ResultDrama.Effect");
    expect("MatchPvP.TROVEX.Top");
}

}  // namespace
