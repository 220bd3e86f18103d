/*
 * Drives the match screens as a user would: a test opens a screen from a builder, presses widgets
 * by name or text, lets the program settle and compares the name of the screen it has reached.
 * Server replies can be canned with answer(), which has to happen before the step that sends the
 * request. openWithFiles brings the program to the point where a match can be played, and
 * playLeagueMatch makes the whole round trip, so that it can be repeated in several languages.
 * Further down, the tournament trees are built without a server, from results made by hand.
 */
#include "api/Match.h"
#include "api/Deck.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/ZIzavMatch.h"
#include "common/RecordJson.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/T.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "framework/Localize.h"
#include "framework/sound/BGM.h"
#include "framework/sound/SE.h"
#include "framework/ui/Manager.h"
#include "match/AbPackage.h"
#include "match/Commentary.h"
#include "match/MatchConnection.h"
#include "match/MatchModeExec.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Skits.h"
#include "scenes/match/ResultPanels.h"
#include "scenes/match/RewardList.h"
#include "scenes/match/TournamentList64.h"
#include "shell/login/Manager.h"
#include "shell/scene/Base.h"
#include "tests/Log.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/model/GameData.h"
#include "tools/samples/Sample.h"
#include "ui/Background.h"
#include "widgets/pitch/Field.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes;
using MatchTop::MatchRepeatPackage;

namespace {

// Makes a new builder on each call, so a test that opens the fixture several times carries nothing
// over from one opening to the next.
Ref<MatchTop::Builder> league() {
    auto fixture = New<MatchTop::Builder>();
    fixture->mGameEvent = GameEvent::League;
    fixture->mBackDirectHome = true;
    return fixture;
}

// Opens a screen, with the files that a match needs.
void openWithFiles(const Ref<Open::Builder>& builder) {
    boot();
    openBundles();
    logIn();
    // The load reports through a callback that is ignored here, so the settle() after it gives the
    // load its time before the screen opens.
    RORUR::Login::Manager::LoadBaseData([](bool) {});
    settle();
    open(builder);
}

void expect(std::string_view screen) {
    EXPECT_EQ(current(), screen);
    // An empty string from flaws() means no complaint. The screen's name goes into the message
    // because one test passes through many screens.
    EXPECT_EQ(flaws(), "") << screen;
}

// Plays from the fixture to the result, looks at all the windows on the way, and goes home.
void playLeagueMatch() {
    openWithFiles(league());
    expect("MatchTop");
    press("mMatchSettingTglBtn");
    expect("MatchSetting");
    press("mCloseBtnPi");
    press("mStartMatchBtnPi");
    // The button is found by its translated words, looked up at this moment, so the same step
    // works in whatever language the test has set.
    press(T("league_top_skip_match_view").view());
    EXPECT_EQ(current(), "FootballMatch2D");

    // Polls, since the length of the match isn't known here. The limit of 300 rounds of
    // settle(20), 6000 in all, makes a match that doesn't end fail at the check below instead of
    // hanging the test.
    for (int i = 0; i < 300 && current() == "FootballMatch2D"; ++i) settle(20);
    settle(60);
    expect("MatchResult");
    EXPECT_NE(shown("mResultEffect"), "");
    // Kept for the comparison after the info window has been closed again.
    std::string score = shown("mScoreLabel");
    press("mMatchInfoBtn");
    for (int tab : {0, 1, 2}) {
        press("mBtns", tab);
        expect("MatchOverallInfo");
    }
    press("back");
    EXPECT_EQ(shown("mScoreLabel"), score) << "not asked for again";
    EXPECT_EQ(shown("mResultEffect"), "") << "the word for the outcome comes once, with its jingle";

    press("mRankingBtn");
    expect("MatchResultRanking");
    press("back");
    press("mCommentaryBtn");
    EXPECT_EQ(current(), "MatchResultCommentarySummary");

    press("mOkBtnPi");
    press("mNextBtnPi");
    for (int tab : {0, 1, 2}) {
        press("mBtns", tab);
        expect("MatchDetail");
    }
    press("mNextBtnPi");
    expect("MatchExp");
    press("mNextBtn");
    settle(90);
    expect("MatchReward");
    press("mNextButtonObj");
    settle(90);
    EXPECT_TRUE(isHome());
}

// A menu of the server's with one deck, and what is to be said of that.
std::string menuWith(const Ref<SSvMatchAutoDeckInfoDialog>& note, bool isUnavailable = false) {
    Match::MatchLeagueMenuResponse menu;
    // Side 0 is the user's own team and goes into the home list; side 1 is the computer's and goes
    // into the away list.
    for (int side : {0, 1}) {
        auto team = New<SSvMatchTeam>();
        team->deck_index = 1;
        team->is_own = !side;
        team->is_npc = side;
        team->name = "FC";
        (side ? menu.team_info_a_list : menu.team_info_h_list).add(team);
    }

    // The same index 1 stands in the teams, here and in the deck info below. They have to agree
    // for the note to concern the deck that is about to play.
    menu.active_deck_idx = 1;
    menu.exists_unavailable_list.add(isUnavailable);

    // Without a note the list of deck infos stays empty.
    if (note) {
        auto deck = New<SSvMatchAutoDeckInfo>();
        deck->deck_idx = 1;
        deck->dialog_list.add(note);
        menu.match_auto_deck_info_list.add(deck);
    }

    return wire::toJson(menu);
}

// With forbids set, the note bars the match; otherwise it is a warning that the user may pass
// over. The test of what speaks against a match uses both kinds.
Ref<SSvMatchAutoDeckInfoDialog> note(const char* words, bool forbids) {
    auto made = New<SSvMatchAutoDeckInfoDialog>();
    made->info_msg = words;
    made->disable_match = forbids;
    return made;
}

}  // namespace

TEST(MatchFlow, goesOnOnceWhenAWindowClosesOverTheMatch) {
    openWithFiles(league());
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    // The dialog is opened over the running match and closed at once, so the match screen comes to
    // the front a second time without having been left.
    Palvo::Scene::Base::QuickDialog("?");
    press("OK");
    EXPECT_EQ(current(), "FootballMatch2D");
    int fetched = 0;
    // Each comparison adds 0 or 1, so the sum is the number of requests for the animation. A 2
    // would mean that closing the dialog had started the match again.
    for (auto& call : server().calls()) fetched += std::string_view(call).starts_with("MatchGetAnim");
    EXPECT_EQ(fetched, 1);
}

TEST(MatchFlow, holdsTheBackKeyUntilItsGuideHasBeenTold) {
    openWithFiles(New<MatchSetting::Builder>());
    auto menu = Samples::fetch(Match::MatchLeagueMenuRequest::Create(0));
    menu->guide = New<SSvGameGuide>();
    server().visit([&](sandbox::World& world) {
        // Going through JSON makes a separate object of the client's type, so the menu keeps
        // nothing that belongs to the server's world after visit() has returned.
        menu->guide->skit = wire::fromJson<SSvSkitInfo>(wire::toJson(*sandbox::skit(world, "guide")));
    });
    answer("MatchLeagueMenu", wire::toJson(*menu));
    // Changes the scene directly and then settles in single steps, to catch the first moment at
    // which MatchTop is current.
    league()->ChangeScene();
    while (current() != "MatchTop") settle(1);
    // This press comes before the guide has appeared. It must not lead home: the guide's Overlay
    // has to be what follows.
    press("back");
    settle(60);
    ASSERT_EQ(current(), "Overlay");

    picture("guide_over_a_screen");
    press("btnSkip");
    while (current() != "MatchTop") press("mBtns", 1);
    EXPECT_EQ(lastSent().find("UserGuideViewedSet"), std::string::npos) << "the server didn't ask to be told";

    // With the guide told, the same key works again and leads home.
    press("back");
    settle(90);
    EXPECT_TRUE(isHome());
}

TEST(MatchFlow, comesBackFromTheGoalsWithoutAskingForTheResultAgain) {
    openWithFiles(league());
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    for (int i = 0; i < 300 && current() == "FootballMatch2D"; ++i) settle(20);
    settle(60);
    std::string score = shown("mScoreLabel");
    press("mReplayBtn");
    EXPECT_EQ(current(), "FootballMatch");

    // Time is passed in steps of .2, at most 2000 of them or 400 in all, and the loop ends as soon
    // as the replay gives way to another screen.
    for (int i = 0; i < 2000 && current() == "FootballMatch"; ++i) {
        pass(.2f);
        settle(1);
    }
    settle(60);
    // Stops the test here if the replay led elsewhere, since the checks below read widgets of the
    // result.
    ASSERT_EQ(current(), "MatchResult");
    EXPECT_EQ(shown("mScoreLabel"), score);
    EXPECT_TRUE(usable("mCommentaryBtn"));
    // Counts by prefix, because a recorded call carries its parameters behind the name. The one
    // request is that of the first visit; a second would come from the way back.
    EXPECT_EQ(std::ranges::count_if(server().calls(), [](auto& call) { return call.starts_with("MatchLeagueMatchResult"); }), 1);
}

TEST(MatchFlow, makesLostCommentaryAnewFromTheReplay) {
    openWithFiles(league());
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    for (int i = 0; i < 300 && current() == "FootballMatch2D"; ++i) settle(20);
    settle(60);
    // The exchange empties the shared list and hands back the old one, of which just the size is
    // kept. The result screen then finds no commentary and has to build as many pages from the
    // replay.
    int pages = std::exchange(MatchConnection::s_commentaries, nullptr).size();
    press("mCommentaryBtn");
    // The screen stays on MatchResult while the commentary is being made, hence the wait for it to
    // change.
    for (int i = 0; i < 300 && current() == "MatchResult"; ++i) settle(20);
    EXPECT_EQ(current(), "MatchResultCommentarySummary");
    EXPECT_EQ(MatchConnection::s_commentaries.size(), pages);
}

TEST(MatchFlow, comesBackToTheSubstituteWhoWasLookedAt) {
    openWithFiles(league());
    auto experience = Samples::builderFor("MatchExp").as<MatchExp::Builder>();
    open(experience);
    // Looks the field up on each call. A pointer kept from before the visit to the player's screen
    // might belong to a field that no longer exists.
    auto field = [] { return engine::Probe::find("mField")->GetComponent<Organization::Field>(); };
    int64_t last = experience->mModel->deck->player_detail_list.last()->uniq_id;
    press("mChangeBenchBtn");
    // Press and release are separate, with a pause between them, because holding the icon is what
    // opens the player's screen.
    engine::Probe::press(field()->GetIcon(last)->node());
    settle(60);
    engine::Probe::release();
    settle(60);
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");

    press("back");
    settle(60);
    picture("experience_again");
    EXPECT_TRUE(field()->GetIcon(last)) << "on the second page of the bench";
}

TEST(MatchFlow, canBeLeftWhenItsResultIsIncomplete) {
    openWithFiles(league());
    // The code reports success, but the reply brings no teams, statistics or prize, so the screen
    // has to cope with their absence itself.
    answer("MatchLeagueMatchResult", R"({"res_code":0})");
    expectError("none");
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    for (int i = 0; i < 300 && current() == "FootballMatch2D"; ++i) settle(20);
    settle(60);
    EXPECT_EQ(current(), "MatchResult");
    picture("way_out");
    press("mWayOutBtn");
    settle(90);
    EXPECT_TRUE(isHome());
}

TEST(MatchFlow, leadsHomeWhateverItsResultLacks) {
    using Reply = Match::MatchLeagueMatchResultResponse;
    // Each entry takes one thing out of a complete reply or spoils one row of it. The lambdas
    // capture nothing, which is what lets them be stored as plain function pointers.
    const std::pair<const char*, void (*)(Reply&)> kGaps[] = {
        {"home team", [](Reply& r) { r.team_info_home = nullptr; }},
        {"away team", [](Reply& r) { r.team_info_away = nullptr; }},
        {"home stats", [](Reply& r) { r.team_stats_home = nullptr; }},
        {"away stats", [](Reply& r) { r.team_stats_away = nullptr; }},
        {"prize", [](Reply& r) { r.match_prize = nullptr; }},
        {"deck", [](Reply& r) { r.deck = nullptr; }},
        {"a row of the history", [](Reply& r) { r.history_list.add(nullptr); }},
        {"a player", [](Reply& r) { r.deck->player_detail_list[3] = nullptr; }},
    };

    openWithFiles(league());
    expectError("none");
    auto played = Samples::builderFor("MatchResult").as<MatchResult::Builder>();
    auto whole = Samples::fetch(Match::MatchLeagueMatchResultRequest::Create(0, 0));

    for (auto [gap, cut] : kGaps) {
        // Each gap starts from a clone of the complete reply, so the case without a deck, for
        // example, doesn't lack the prize as well.
        auto reply = clone(whole);
        cut(*reply);
        answer("MatchLeagueMatchResult", wire::toJson(*reply));
        // The builder is used for all the gaps and still holds the result of the round before.
        // Cleared, it makes the screen ask the server and so meet the reply with the gap.
        played->mMatch->mResultModel = nullptr;
        open(played);

        // One round presses one button: the way out if it is offered, else whichever Next button
        // can be used. The list is then searched afresh, because the press may have changed the
        // screen. Eight rounds have to be enough to get home.
        for (int step = 0; step < 8 && !isHome(); ++step) {
            settle(90);
            for (auto button : {"mWayOutBtn", "mNextBtnPi", "mNextBtn", "mNextButtonObj"}) {
                if (isHome() || !exists(button) || !usable(button)) continue;
                press(button);
                break;
            }
        }
        // Ends the whole test at the first failure, as the next gap would otherwise start from a
        // screen in an unknown state.
        ASSERT_TRUE(isHome()) << "without " << gap << ": stuck on " << current();
    }
}

TEST(MatchFlow, hasRoomForLongNames) {
    constexpr const char* kName = "ベルトホルト・フェルゼンシュタイン";
    openWithFiles(league());
    auto played = Samples::builderFor("MatchResult").as<MatchResult::Builder>();
    auto& result = *played->mMatch->mResultModel;
    // The names are replaced in the model before the screen opens. As the model is already there,
    // no canned reply is needed. The name has 17 full-width characters.
    for (auto& event : result.historyList) event->name = kName;
    for (auto& score : result.playerScoreListHome) score->name = kName;
    for (auto& score : result.playerScoreListAway) score->name = kName;

    open(played);
    picture("names_in_result");
    EXPECT_EQ(flaws(), "");
    press("mNextBtnPi");
    settle(60);
    picture("names_in_ratings");
    EXPECT_EQ(flaws(), "");
}

// Works for any builder that has a kSceneId and a match with a result model. It expects the
// program to be running already, and ends at home, so that calls can follow one another.
template <class Builder>
static void refuseResultOf(const char* call) {
    // The type of the sample depends on Builder, so the word template is needed for the compiler
    // to read the angle bracket as the start of an argument list.
    auto played = Samples::builderFor(Builder::kSceneId).template as<Builder>();
    // With no result at hand the screen has to ask the server, and so runs into the refusal set on
    // the next line.
    played->mMatch->mResultModel = nullptr;
    answer(call, R"({"res_code": 600001, "msg": "It is gone"})");
    open(played);
    // The server's own words have to be on the screen, and their OK button has to be the way home.
    EXPECT_TRUE(usable("It is gone")) << call;
    press("OK");
    settle(90);
    EXPECT_TRUE(isHome()) << call << " left the user on " << current();
}

TEST(MatchFlow, aRefusedResultLeadsHome) {
    openWithFiles(league());
    refuseResultOf<PvPMatchResult::Builder>("PvPArenaMatchResult");
    refuseResultOf<EventCCT::MatchResult::Builder>("EventPvpCupMatchResult");
    refuseResultOf<MatchResult::Builder>("MatchLeagueMatchResult");  // last: it may suspend players
}

TEST(MatchFlow, aResultHasItsPictureAgainAfterAMatchIn3D) {
    openWithFiles(league());
    Palvo::Base::BG::Manager::Hide();  // as such a match does
    // Takes the match alone and no builder. The picture hidden above has to be put back on this
    // way into the result.
    MatchTop::ToMatchResult(Samples::builderFor("PvPMatchResult").as<PvPMatchResult::Builder>()->mMatch);
    settle(90);
    EXPECT_EQ(current(), "PvPMatchResult");
    EXPECT_EQ(Palvo::Base::BG::Manager::currentImageName(), "bg_match_pvp.png");
}

TEST(MatchFlow, canBeLeftWhenAScreenThrowsAfterItHasOpened) {
    openWithFiles(league());
    expectError("none");
    auto learning = Samples::builderFor("MatchExp").as<MatchExp::Builder>();
    learning->mModel->playable_list.add(nullptr);  // Next waits for the routine that walks this list
    open(learning);
    // Waits far longer than the screen needs elsewhere, so that a Next button which is still
    // unusable is blocked and not merely late.
    settle(600);
    EXPECT_FALSE(usable("mNextBtn"));
    press("mWayOutBtn");
    settle(90);
    EXPECT_TRUE(isHome());
}

// The result of a draw has neither a header nor a back button.
TEST(MatchFlow, alsoAPageWithoutHeaderCanBeLeftAfterAnException) {
    openWithFiles(Samples::builderFor("HomeTop"));
    expectError("none");
    open(Samples::builderFor("GachaResult"));
    settle(120);
    // Before anything has gone wrong, no way out is offered. This is the counterpart to the press
    // below, which needs the button to be there.
    EXPECT_FALSE(exists("mWayOutBtn"));

    // The call through an empty Ref fails inside guarded(), in place of an error in the screen's
    // own routines. The button for the way out has to appear in response.
    engine::guarded([nobody = Ref<Node>()] { nobody->SetActive(true); });
    settle(60);
    press("mWayOutBtn");
    settle(90);
    EXPECT_TRUE(isHome());
}

TEST(MatchFlow, leadsFromTheFixtureThroughTheMatchAndItsResultHome) { playLeagueMatch(); }

TEST(MatchFlow, hasItsMusicAgainHoweverSoonTheResultIsLeft) {
    openWithFiles(league());
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    // Settles one step at a time, with the same total of 6000 as the loops of 20 elsewhere, so
    // that Next is pressed as soon as the result is current and not after a pause.
    for (int i = 0; i < 6000 && current() != "MatchResult"; ++i) settle(1);
    press("mNextBtnPi");
    settle(60);
    EXPECT_EQ(current(), "MatchDetail");
    EXPECT_TRUE(RORUR::Sound::BGM::Player::Playing());
}

TEST(MatchFlow, theJingleOfAResultEndsWithIt) {
    using RORUR::Sound::SE::Player;
    openWithFiles(New<MatchSetting::Builder>());
    // The package has to be there before its cue sheet is added, and the sheet before the stage
    // plays from it.
    LoadAbPackages({"se_match_result.cue"});
    settle();
    Player::AddCueSheet("se_match_result");

    auto* stage = CreateFromTemplate<MatchResult::ResultStage>("Stage", Look::Panel);
    stage->PlayJingle(MatchResult::Won);
    pass(.2f);
    pass(.2f);
    EXPECT_TRUE(isHeard("se_match_result"));
    // DestroyNow instead of Destroy, because the next line already checks for silence. The stage
    // pointer must not be used after this.
    stage->node().DestroyNow();
    EXPECT_FALSE(isHeard("se_match_result"));
}

TEST(MatchFlow, fitsItsScreensInEnglish) {
    // Set before the first screen opens, so that flaws() judges each screen on the way with the
    // words of this language.
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    playLeagueMatch();
}

TEST(MatchFlow, fitsItsScreensInChinese) {
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::TraditionalChinese);
    playLeagueMatch();
}

TEST(MatchFlow, tellsWhatSpeaksAgainstAMatch) {
    // Both obstacles at once: a note that forbids the match and a player who is unavailable. The
    // message about the player has to win over the note.
    answer("MatchLeagueMenu", menuWith(note("Sato is hurt", true), true));
    open(league());
    press("mStartMatchBtnPi");
    EXPECT_EQ(shown("mMessageTxt"), T("league_top_err_exists_unavailable_players").view()) << "nobody is asked how to watch";
    press("OK");
    press("back");
    Context2::SetMatchExecType(MatchRepeatPackage::Flat);

    // Now the note alone forbids the match. After its OK, no request to start may have been sent.
    answer("MatchLeagueMenu", menuWith(note("Nobody is left", true)));
    open(league());
    press("mStartMatchBtnPi");
    press("OK");
    EXPECT_EQ(lastSent().find("MatchCoachingSet"), std::string::npos);
    press("back");

    // This note merely warns, so the user can go on and the request is sent. The server then
    // refuses it.
    answer("MatchLeagueMenu", menuWith(note("Two are tired", false)));
    answer("MatchCoachingSet", R"({"res_code": 600001, "err_msg": "Too late"})");
    open(league());
    press("mStartMatchBtnPi");
    press("mBtns", 1);
    // The deck_idx of 1 is the active deck from menuWith.
    EXPECT_EQ(lastSent(), "MatchCoachingSet.do id=0 category=1 deck_idx=1 val=0 auto_recovery=0 auto_order=0");
    press("OK");
    EXPECT_EQ(current(), "MatchTop") << "refused: the user may try again";
}

// ---- The competition around it

TEST(MatchFlow, aTreeShowsWhoIsOut) {
    open(New<MatchSetting::Builder>());
    auto tree = CreateFromTemplate<MatchOverallInfo::TournamentList>("Tree", Look::Panel);
    MatchOverallInfo::TournamentList::Builder cup;
    for (int i = 0; i < 4; ++i) {
        auto team = New<SSvMatchJoinTeam>();
        team->team_idx = i;
        team->team_name = Format::text("T{0}", i);
        team->is_npc = 1;
        cup.teams.add(team);
    }

    // Rounds count back from the final, which is round 1, and matches count from 1. A winner of -1
    // means that there is none yet; isTold says whether the outcome may be revealed.
    auto play = [&](int round, int match, int left, int right, int winner, bool isTold = true) {
        auto result = New<SSvMatchTournamentResult>();
        result->round = round;
        result->match_idx = match;
        result->team_idx_left = left;
        result->team_idx_right = right;
        result->team_idx_win = winner;
        result->is_draw_red_line = isTold;
        cup.results.add(result);
    };

    // T1 beats T0 and T2 beats T3, but the second outcome isn't to be told. The final between T1
    // and T2 is still open.
    play(2, 1, 0, 1, 1);
    play(2, 2, 2, 3, 2, false);
    play(1, 1, 1, 2, -1);
    tree->Show(cup);

    // The indices of nodes() start at 0, so [1][0] is match 1 of round 2. While cup has no
    // callback for watching, the untold winner is given as well.
    EXPECT_EQ(tree->nodes()[1][0].win, 1);
    EXPECT_EQ(tree->nodes()[1][1].win, 2);
    EXPECT_TRUE(tree->nodes()[1][1].canWatch);

    // Round 40 would have 2 to the 39th matches. The tree has to leave such a result out instead
    // of making room for it.
    play(40, 1, 0, 1, 0);
    tree->Show(cup);
    EXPECT_EQ(tree->nodes().size(), 2) << "no cup has a trillion teams";

    // From here on a match can be watched, so the untold winner of [1][1] has to be hidden, while
    // T1, whose win is told, still stands in the final.
    cup.mOnClickWatch = [](const MatchOverallInfo::TournamentList::NodeData&) {};
    tree->Show(cup);
    EXPECT_EQ(tree->nodes()[1][1].win, -1) << "who can watch it isn't told before";
    EXPECT_EQ(tree->nodes()[0][0].left->team_name, "T1");

    // The final has been watched, but not how T2 got there.
    cup.results[2]->team_idx_win = 1;
    tree->Show(cup);
    std::string out;
    for (auto* cell : tree->node().GetComponentsInChildren<MatchOverallInfo::TournamentCell>())
        if (cell->node().GetComponent<GroupAlpha>()->alpha() < 1)
            out += cell->node().FindBelow("mNameTxt")->GetComponent<Label>()->text().view();
    // T0 lost a match that was told. Fading T2 or T3 would give away something about their match,
    // which is not told, so both keep their full strength.
    EXPECT_EQ(out, "T0");
    tree->node().Destroy();
}

TEST(MatchFlow, aMapOf64TellsWhichMatchIsWatched) {
    using MatchOverallInfo::TournamentList, MatchOverallInfo::TournamentList64;
    open(New<MatchSetting::Builder>());
    press("mCloseBtnPi");

    TournamentList::Builder cup;
    for (int i = 0; i < 64; ++i) {
        auto team = New<SSvMatchJoinTeam>();
        team->team_idx = i;
        team->team_name = Format::text("T{0}", i);
        team->is_npc = 1;
        cup.teams.add(team);
    }

    // A match gathers 128 >> round teams below it, and the left one wins. In round 2 that is 32
    // teams: its second match has T32 on the left and T48 on the right, and T32 wins. Round 6
    // pairs neighbours in 32 matches, T0 with T1 and so on; round 1 is the final, T0 against T32.
    for (int round = 1; round <= 6; ++round)
        for (int match = 0, teams = 128 >> round; match < 1 << (round - 1); ++match) {
            auto result = New<SSvMatchTournamentResult>();
            result->round = round;
            result->match_idx = match + 1;
            result->is_draw_red_line = 1;
            result->team_idx_win = result->team_idx_left = match * teams;
            result->team_idx_right = match * teams + teams / 2;
            cup.results.add(result);
        }

    String watched;
    cup.mOnClickWatch = unbound([&](const TournamentList::NodeData& match) {
        watched = Format::text("{0} {1}/{2}", match.left->team_name, match.round, match.matchIdx);
    });

    auto view = RORUR::Ui::Manager::Create<TournamentList64>("Map", {.look = Look::Page});
    view->SetActive(true);
    view->ShowTournament({cup, {}, TournamentList64::BlockC, {1, 1}});
    settle();
    picture("map_of_64");

    // The 64 teams fall into four blocks of 16, so C begins with T32 and D ends with T63.
    EXPECT_TRUE(usable("T32")) << "the first team of block C";
    EXPECT_EQ(view->curTab(), TournamentList64::BlockC);

    // Calls the handler of the first button in the right-hand tree directly, without a touch on
    // the screen.
    view->node()
        .GetComponentInChildren<MatchOverallInfo::TournamentMap>()
        ->mTournamentR->node()
        .GetComponentInChildren<Button>()
        ->onClick();
    // T32 is on the left of a match numbered 2 in round 2 alone, against T48. The text gives that
    // round as 1, in line with the tree's indices, which start at 0.
    EXPECT_EQ(watched, "T32 1/2");

    press("mBtns", TournamentList64::BlockB);
    settle(180);
    // Block B lies in the corner where both scroll coordinates are about 0, and the long settle
    // lets the map arrive there.
    EXPECT_LT(view->scrollPosCache().x + view->scrollPosCache().y, .01f);

    press("mBtns", TournamentList64::BlockC);
    // The touch begins while the map is still on its way from block B to block C.
    Input::touch(0, Touch::Began, Canvas::screen() * .5f);
    settle(1);
    Vec2 held = view->scrollPosCache();
    settle(60);
    EXPECT_EQ(view->scrollPosCache(), held) << "a finger that rests on the map stops it";
    // Shows that the map was stopped before its end. Had it already arrived, the equality above
    // would hold without the finger doing anything.
    EXPECT_LT(held.y, .99f);
    // Lifts the finger again, so that the presses below don't meet a touch that is still down.
    Input::touch(0, Touch::Ended, Canvas::screen() * .5f);

    press("mBtns", TournamentList64::Best8);
    settle(60);
    picture("best_8");
    // The left team wins each match, so the last eight are the multiples of 8, from T0 to T56. The
    // map of the blocks has to be gone on this tab.
    EXPECT_TRUE(usable("T56") && !usable("mMap"));

    press("mBtns", TournamentList64::BlockD);
    settle(60);
    EXPECT_TRUE(usable("T63") && view->curTab() == TournamentList64::BlockD);
    view->node().Destroy();
}

TEST(MatchFlow, aLockedSponsorCannotBeChosenWhateverIsSaidOfHim) {
    auto league = New<ZIzavMatch::SSvZMLeagueInfo>();
    for (bool isOpen : {false, true}) {
        auto lock = New<ZIzavMatch::SSvZMSponsorLock>();
        // Both rows carry the same id, so they differ just in is_unlock: row 0 is locked and row 1
        // is open. The presses below use these positions.
        lock->sponsor_id = 1;
        lock->is_unlock = isOpen;
        league->sponsor_lock_list.add(lock);
    }

    openWithFiles(New<MatchSetting::Builder>());
    auto sponsors = New<SponsorSelect::Builder>();
    sponsors->mSelectedZMLeagueInfo = league;
    open(sponsors);
    press("mMisison", 0);
    EXPECT_EQ(current(), "SponsorSelect");
    press("mMisison", 1);
    EXPECT_EQ(current(), "SponsorSelectDetail");
}

TEST(MatchFlow, rewardsNameTheirPlaces) {
    useMaster(
        R"({"MatchLeague": [{"league_id": 1, "fin_prize_info_list": [
        {"rank_top": 1, "rank_bottom": 1}, {"rank_top": 3, "rank_bottom": 3}, {"rank_top": 4, "rank_bottom": 20}]}]})");
    // Has to come before RewardsOf, since the names it returns are in the language set at that
    // time.
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    // The id picks the league from the master data above. With 18 places in the league, the last
    // range, 4 to 20, is cut to 4 to 18. Ranges of a single place get one name, such as 3rd. The
    // title prize already gained comes first and is disabled, which the loop marks with an
    // exclamation mark.
    MatchOverallInfo::PayingCompetition league{.id = 1, .mRanknum = 18, .mIsGainFirstTopPrize = true};
    auto rewards = MatchOverallInfo::RewardsOf(league);
    std::string names;
    for (auto& reward : rewards) names += std::string(reward->mRewordName) + (reward->mIsDisable ? "!, " : ", ");
    EXPECT_EQ(names, "First title!, Champions, 3rd, 4th～18th, ");
}
