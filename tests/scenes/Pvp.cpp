#include "model/open/Pvp.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "api/Tournament.h"
#include "engine/T.h"
#include "framework/scene/Manager.h"
#include "framework/ui/Manager.h"
#include "model/Context.h"
#include "model/Refill.h"
#include "model/open/Championship.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Pvp.h"
#include "sandbox/server/rules/Rooms.h"
#include "scenes/championship/OtherDivisionCell.h"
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

TEST(Arena, RefillsByItselfAsOftenAsItMay) {
    begin([](World& world) {
        auto& arena = sandbox::arenaOf(world);
        arena.en = 0;
        arena.en_at = world.now();
        arena.refills = sandbox::kRefillsADay - 1;
    });
    AutoScheduling::Set(AutoScheduling::AutoStatus::EVENT_ARENA, AutoScheduling::Option::RecoveryPoint, 1);
    open(New<MatchPvP::Arena::Top::Builder>());
    press("mAutoMatchBtn");
    press("OK");
    for (int i = 0; i < 100 && !sent("PvPArenaMatchExec"); ++i) settle(20);
    server().visit([](World& world) { sandbox::arenaOf(world).en = 0; });
    for (int i = 0; i < 200 && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; ++i) settle(20);
    EXPECT_EQ(AutoScheduling::GetAutoStatus(), AutoScheduling::AutoStatus::DISABLE) << current();
    EXPECT_EQ(sent("PvPArenaRecoverEn"), 1);
    EXPECT_EQ(sent("PvPArenaMatchExec"), 1);
}

TEST(Arena, AMatchWhoseReplyIsLostIsPaidOnce) {
    begin();
    press("mPvPIcon");
    press("mCancelBtn");
    press("mNextBtnPi");
    press("mMatchBtn");
    server().next("PvPArenaMatchExec.do", "lost");
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    settle(60);
    ASSERT_EQ(current(), "Dialog");
    press("OK");
    settle(60);
    EXPECT_EQ(sent("PvPArenaMatchExec"), 2);
    server().visit([](World& world) { EXPECT_EQ(sandbox::arenaOf(world).en, sandbox::kBattlePoints - 1); });
}

TEST(Arena, TheStopBeforeAMatchLeadsOnAndIsNotReturnedTo) {
    begin();
    auto match = New<PvPMatchTop::Builder>();
    RORUR::Scene::Manager::ChangeScene("MatchPvPTopInterval", match);
    settle(60);
    expect("PvPMatchTop");
    press("back");
    EXPECT_TRUE(isHome());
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

TEST(Arena, TheHubAsksAgainAfterARefusal) {
    begin();
    int64_t soon = Context::serverTm() + 100;
    answer("PvPTop", R"({"arena_info": {"arena_division": 1, "arena_fin_tm": 5, "arena_en_max": 5, "arena_en_reflesh_tm": )" +
                         std::to_string(soon) + "}}");
    answer("PvPTop", R"({"res_code": 1, "msg": "Not now."})");
    open(New<MatchPvP::Select::Builder>());
    settle(60);
    press("OK");
    EXPECT_EQ(current(), "MatchPvP.Select");
    EXPECT_EQ(sent("PvPTop"), 2);
    Context::SetServerTm(soon);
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
    EXPECT_NE(shown("mTicket").find(':'), std::string::npos) << "until the next ticket";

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

TEST(Rooms, WithoutATicketTheFormLeadsBackToTheList) {
    begin([](World& world) {
        auto& rooms = sandbox::roomsOf(world);
        rooms.tickets = 0;
        rooms.ticket_at = world.now();
    });
    press("mRoomIcon");
    press("mRoomMakeBtnPi");
    press("OK");
    settle(60);
    expect("RoomMatch.Top");
    press("back");
    EXPECT_TRUE(isHome());
}

TEST(Rooms, AMatchOfTwoIsWatchedFromTheResults) {
    begin();
    press("mRoomIcon");
    press("mRoomMakeBtnPi");
    registerDeck();
    press("mCreateBtnPi");
    press("mButtonPiClose");
    advance(60);
    press("mMatchResultBtn");
    expect("RoomMatch.Result");
    press("mRoomTxt");
    press("mLeftTeamDetailBtnPi");
    EXPECT_EQ(current(), "OrganizationTop");
    press("back");
    seeMatch();
    leaveResult();
    expect("RoomMatch.Result");
    press("back");
    expect("RoomMatch.Top");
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

TEST(Rooms, TicketsCatchUpAfterAPause) {
    constexpr int kEach = 100;
    Context::SetServerTm(1000);
    Refill refill;
    int tickets = 0;
    refill.Reset(tickets, 5, kEach);
    Context::SetServerTm(1000 + 3 * kEach + 40);
    EXPECT_TRUE(refill.Step(tickets, 5, kEach));
    EXPECT_EQ(tickets, 3);
    EXPECT_NEAR(refill.secondsLeft(), kEach - 40, 1);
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

TEST(Championships, APlayOffIsWatchedUntilItEnds) {
    begin(qualify);
    advance(4 * kDay - 60);
    open(New<MatchPvP::Select::Builder>());
    press("mNextBtnPi");
    press("mMatchBtn");
    expect("MatchPvP.TROVEX.OverallInfo");
    press(T("tournament_watch").view());
    seeMatch();
    leaveResult();
    expect("MatchPvP.TROVEX.OverallInfo");
    press("back");
    expect("MatchPvP.TROVEX.Top");
    press("mMatchBtn");
    advance(60);
    press(T("tournament_watch").view());
    press("back");
    settle(60);
    EXPECT_EQ(current(), "Dialog");
    press("OK");
    settle(60);
    EXPECT_TRUE(isHome()) << current();
}

TEST(Championships, ABracketThatIsGoneLeadsHome) {
    begin();
    auto bracket = New<MatchPvP::TROVEX::Watch::Tournament::Builder>();
    bracket->mDivisionInfo = New<HttpRequest::SSvPvPCSDivisionInfo>();
    auto standing = New<MatchPvP::TROVEX::OverallInfo::Builder>();
    answer("PvPCSFinalTournament", R"({"home_flg": 1})");
    answer("PvPCSQualifyPreTop", R"({"home_flg": 1})");
    for (Ref<Open::Builder> page : {Ref<Open::Builder>(bracket), Ref<Open::Builder>(standing)}) {
        open(page);
        expect("Dialog");
        press("OK");
        settle(60);
        EXPECT_TRUE(isHome());
    }
}

TEST(Championships, AnotherDivisionTellsHowItsVoteStands) {
    using MatchPvP::TROVEX::Support::Top::OtherDivisionCell;
    struct Sheet : Component {
        ELEMENT(OtherDivisionCell, mCell);
    };
    begin();
    auto* sheet = RORUR::Ui::Manager::Create<Sheet>("Tests/division", {.layer = RORUR::Ui::Layer::System, .look = Look::Dialog});
    auto division = New<HttpRequest::PvPChampionship::SSvPvPCSFinalVoteOtherDivisionInfo>();
    server().visit([&](World& world) {
        Championship cup(world, false);
        division->division_info = cup.describe(cup.division(2));
    });
    division->tournament_title = "Group 1";
    division->team_name = "Norden";
    division->emblem_id = 1;
    auto tapped = [](const OtherDivisionCell::Division& one) { one->group_idx = one->vote_type; };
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

TEST(Championships, AFinalistMayWatchBeforeHeIsTold) {
    begin(qualify);
    advance(6 * kDay);
    openHome();
    for (int i = 0; i < 20 && current() != "HomeTop"; ++i) {  // the week's other news
        press("back");
        settle(60);
    }
    press("mPvPIcon");
    press("mMatchBtn");
    settle(60);
    expect("MatchPvP.TROVEX.OverallInfo");
    press(T("tournament_watch").view());
    expect("PvPMatchTop");
    for (const char* screen : {"MatchPvP.TROVEX.OverallInfo", "MatchPvP.TROVEX.Top", "MatchPvP.Select"}) {
        press("back");
        expect(screen);
    }
}

TEST(Championships, TheRightVoteShowsItsPrize) {
    begin();
    advance(4 * kDay);
    server().visit([](World& world) {
        Championship cup(world, false);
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
    for (int i = 0; i < 10 && !current().starts_with("MatchPvP"); ++i) press(current() == "Drama" ? "btnText" : "back");
    expect("MatchPvP.TROVEX.Support.Top");
}

TEST(Championships, ADeckOverTheLimitIsToldWhyItCannotStart) {
    constexpr int kBronze = 4;
    begin([](World& world) { Championship(world, false).saved.division = kBronze; });
    advance(kDay);
    open(New<MatchPvP::Select::Builder>());
    press("mNextBtnPi");
    press("mMatchBtn");
    press("mStartMatchBtnPi");
    expect("MatchPvP.TROVEX.LimitOverDialog");
    EXPECT_EQ(sent("PvPCSQualifyPreMatchExec"), 0);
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
