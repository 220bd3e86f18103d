#include "model/open/Pvp.h"
#include "api/PvPArena.h"
#include "api/Tournament.h"
#include "engine/T.h"
#include "model/open/Championship.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Pvp.h"
#include "sandbox/server/rules/Rooms.h"
#include "shell/auto/Flow.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;
using sandbox::Championship, sandbox::kDay, sandbox::World;

namespace {

void begin(const std::function<void(World&)>& prepare = {}) {
    openHome(prepare);
    openBundles();
}

void expect(std::string_view screen) {
    settle();
    picture("pvp-" + std::string(screen));
    EXPECT_EQ(current(), screen);
    EXPECT_EQ(flaws(), "") << screen;
}

int sent(std::string_view start) {
    return int(std::ranges::count_if(server().calls(), [start](auto& call) { return call.starts_with(start); }));
}

void advance(double seconds) {
    server().visit([seconds](World& world) { world.advance(seconds); });
}

void seeMatch() {
    expect("PvPMatchTop");
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    for (int i = 0; i < 300 && current() != "PvPMatchResult"; ++i) {
        if (exists("m_btn") && usable("m_btn")) press("m_btn");  // after a shoot-out
        settle(20);
    }
    settle(60);
    expect("PvPMatchResult");
}

void leaveResult() {
    press("mNextBtnPi");
    if (current() == "MatchDetail") press("mNextBtnPi");
}

void hearStory(std::string_view effect) {
    for (int i = 0; i < 10 && current() != effect; ++i) press("btnText");
    expect(effect);
    press("mBkBtnGo");
    for (int i = 0; i < 10 && !current().starts_with("MatchPvP"); ++i) press(current() == "Drama" ? "btnText" : "back");
}

// ---- The arena

TEST(Arena, LeadsFromTheHubThroughAMatchAndBack) {
    begin();
    open(New<MatchPvP::Select::Builder>());
    expect("MatchPvP.TROVEX.Entry.DivisionSelectDialog");
    press("mCancelBtn");
    expect("MatchPvP.Select");
    press("mNextBtnPi");
    press("mMatchBtn");
    press("mChangeOpTeamBtn");
    press("OK");
    EXPECT_EQ(sent("PvPArenaMatchOpponentChange"), 1);
    for (const char* team : {"mOpTeamDetailBtn", "mTeamOrgBtn"}) {
        press(team);
        EXPECT_EQ(current(), "OrganizationTop");
        press("back");
    }
    seeMatch();
    leaveResult();
    expect("PvPReward");
    press("mPosBtnPi");
    expect("MatchPvP.Arena.Top");
    EXPECT_EQ(shown("mMatchNumValTxt"), T("arena_top_remain_match_num", sandbox::kNeededMatches - 1).view());
}

TEST(Arena, OffersARefillWithoutBattlePoints) {
    begin([](World& world) {
        auto& arena = sandbox::arenaOf(world);
        arena.en = 0;
        arena.en_at = world.now();
    });
    open(New<MatchPvP::Arena::Top::Builder>());
    press("mMatchBtn");
    press("OK");
    press("OK");
    EXPECT_EQ(sent("PvPArenaRecoverEn"), 1);
    if (current() == "Dialog") press("OK");
    press("mMatchBtn");
    EXPECT_EQ(current(), "PvPMatchTop");
}

TEST(Arena, PlaysByItselfUntilTheBattlePointsAreSpent) {
    begin([](World& world) {
        auto& arena = sandbox::arenaOf(world);
        arena.en = 2;
        arena.en_at = world.now();
    });
    open(New<MatchPvP::Arena::Top::Builder>());
    press("mAutoMatchBtn");
    press("OK");
    for (int i = 0; i < 300 && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; ++i) settle(20);
    EXPECT_EQ(AutoScheduling::GetAutoStatus(), AutoScheduling::AutoStatus::DISABLE) << current();
    EXPECT_EQ(sent("PvPArenaMatchExec"), 2);
}

TEST(Arena, TellsOfAPromotion) {
    begin([](World& world) {
        sandbox::arenaOf(world).point = 900;
        sandbox::arenaOf(world).played = sandbox::kNeededMatches;
    });
    advance(7 * kDay);
    open(New<ArenaDivisionUpdate::Builder>());
    expect("ArenaDivisionUpdate");
    EXPECT_EQ(shown("mSplitResultTxt"), T("division_result_promote").view());
}

TEST(Arena, DoesNotAskWithoutPauseAboutATimeThatIsPast) {
    begin();
    for (int i = 0; i < 50; ++i) answer("PvPTop", R"({"arena_info": {"arena_division": 1, "arena_fin_tm": 5}})");
    open(New<MatchPvP::Select::Builder>());
    settle(60);
    EXPECT_LE(sent("PvPTop"), 2);
    pass(6);
    settle();
    EXPECT_EQ(sent("PvPTop"), 3);
}

// ---- Rooms

void registerDeck() {
    press(T("room_match_create_deck_select").view());
    EXPECT_EQ(current(), "OrganizationTop");
    press(T("room_match_create_deck_registrarion").view());
    for (int i = 0; i < 3 && current() == "Dialog"; ++i) press("OK");
}

TEST(Rooms, OneIsOpenedFillsAndIsWatched) {
    begin();
    open(New<RoomMatch::Top::Builder>());
    press("mRoomMakeBtnPi");
    type("mNameInput", "Ours");
    press("mChangeBtnPi");
    press(T("room_match_create_match_type_4").view());
    registerDeck();
    expect("RoomMatch.Create");
    EXPECT_EQ(shown("mNameInput"), "Ours");
    press("mCreateBtnPi");
    expect("RoomMatch.Create.CompleteDialog");
    press("mButtonPiClose");
    expect("RoomMatch.Top");
    EXPECT_EQ(shown("mRoomTxt"), "Ours");

    advance(60);
    press("mMatchResultBtn");
    press("mRoomTxt");
    expect("RoomMatch.Result.Tournament");
    press(T("tournament_watch").view());
    seeMatch();
    leaveResult();
    expect("RoomMatch.Result.Tournament");
    press("mParticipantsBtnPi");
    press("mConfirmBtnPi");
    expect("RoomMatch.Result.Tournament.FollowResult");
}

TEST(Rooms, TheKeyOpensALockedOneAndIsInNoLog) {
    auto entry = New<RoomMatch::Confirmation::Builder>();
    std::string key;
    begin([&](World& world) {
        auto room = *sandbox::roomsOf(world).rooms.find([](auto& one) { return one->is_set_pass; });
        key = sandbox::keyOf(*room);
        entry->mTournament = New<HttpRequest::Tournament::SSvPrivateTournament>();
        copySameFields(*room, *entry->mTournament);
    });
    open(New<RoomMatch::Top::Builder>());
    open(entry);
    expect("RoomMatch.Confirmation.RoomKeyInput");
    type("mKeyInput", key);
    press("mOkBtn");
    registerDeck();
    expect("RoomMatch.Confirmation");
    press("mConfirmBtn");
    press("OK");
    EXPECT_EQ(sent("PrivateTournamentEntry.do"), 1);
    expect("RoomMatch.Top");
    for (auto& call : server().calls()) EXPECT_EQ(call.find("pass=" + key), call.npos);
}

// ---- The championship

void qualify(World& world) {
    Championship(world, false).saved.division = 1;
    for (auto section : {sandbox::QualifyPre, sandbox::QualifyLast})
        for (int i = 0; i < Championship::kMatches; ++i) count(Championship(world, false).own(section), 9, 0);
}

TEST(Championships, IsEnteredPlayedAndSendsHomeWhenItsSectionEnds) {
    begin();
    open(New<MatchPvP::Select::Builder>());
    press("mDivisionTxt");
    press("mEntryBtn");
    expect("MatchPvP.TROVEX.Entry.ResultDialog");
    advance(kDay);
    press("mOkBtn");
    press(T("pvp_top_tab_trovex").view());
    expect("MatchPvP.Select");
    press("mNextBtnPi");
    expect("MatchPvP.TROVEX.Top");
    press("mMatchBtn");
    seeMatch();
    leaveResult();
    expect("MatchPvP.TROVEX.Reward");
    press("OK");
    press("mQualifyRankingBtn");
    expect("MatchPvP.TROVEX.OverallInfo");
    advance(kDay);
    press("back");
    EXPECT_EQ(current(), "Dialog");
    press("OK");
    settle(60);
    EXPECT_TRUE(isHome());
}

TEST(Championships, ShowsTheLastQualifierAndTakesATeamForTheFinal) {
    begin(qualify);
    advance(2 * kDay);
    open(New<MatchPvP::Select::Builder>());
    press("mNextBtnPi");
    expect("MatchPvP.TROVEX.Top");
    press("mQualifyRankingBtn");
    expect("MatchPvP.TROVEX.OverallInfo");
    for (int tab : {1, 2}) {
        press("mBtns", tab);
        EXPECT_EQ(flaws(), "");
    }
    press("back");
    press("mRegisterDeckBtn");
    expect("OrganizationTop");
}

// The halves count their rounds by themselves, and the play-off is an event of its own.
TEST(Championships, AWatchButtonAsksForItsOwnMatch) {
    begin(qualify);
    advance(6 * kDay);
    open(New<MatchPvP::Select::Builder>());
    press("mWatchBtnPi");
    press("mDivisionTxt");
    press("mTournamentBtn");
    auto asks = [](int button, const std::string& event, const std::string& match) {
        press(T("tournament_watch").view(), button);
        EXPECT_EQ(current(), "PvPMatchTop");
        EXPECT_EQ(lastSent(), "PvPCSFinalTournamentWatchMenu.do event_id=" + event + " division=1 group_idx=0 " + match);
        press("back");
    };
    asks(30, "2000000", "round=6 match_idx=16");
    asks(31, "2000000", "round=1 match_idx=1");
    asks(32, "2000000", "round=2 match_idx=2");
    press(T("event_grade_playoff_tournament_title").view());
    asks(62, "2000001", "round=6 match_idx=32");
}

TEST(Championships, TakesAVoteShowsTheFinalAndTellsItsEnd) {
    begin(qualify);
    advance(4 * kDay);
    open(New<MatchPvP::Select::Builder>());
    expect("MatchPvP.Select");
    press("mSupportBtnPi");
    press("mSupportBtnPi");
    press("mNameTxt", 1);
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
    press(T("tournament_watch").view(), 1);
    seeMatch();
    leaveResult();
    expect("MatchPvP.TROVEX.Watch.Tournament");

    open(New<MatchPvP::Select::Builder>());
    press("mSupportBtnPi");
    hearStory("MatchPvP.TROVEX.Support.ResultDrama.Effect");
    auto end = New<MatchPvP::TROVEX::ResultDrama::Builder>();
    server().visit([&](World& world) { end->mEventId = Championship(world, false).eventId(); });
    open(end);
    hearStory("MatchPvP.TROVEX.ResultDrama.Effect");
    expect("MatchPvP.TROVEX.Top");
}

}  // namespace
