/*
 * Plays through the arena and the rooms by taps and checks the screens, their texts and how often
 * the server was asked. Apart from the last test, which steps a Refill directly, they start with
 * begin, where a test can change the server's world before home opens. Later changes go through
 * server().visit, and answer supplies replies written out in the test. The steps that arena and
 * room matches have in common come from the shared header.
 */
#include "model/open/Pvp.h"
#include "api/Menu.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "api/Tournament.h"
#include "engine/T.h"
#include "engine/ui/Probe.h"
#include "framework/scene/Manager.h"
#include "framework/ui/Manager.h"
#include "model/Context.h"
#include "model/Refill.h"
#include "model/open/Championship.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Pvp.h"
#include "sandbox/server/rules/Rivals.h"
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

// ---- The arena

TEST(Arena, leadsFromTheHubThroughAMatchAndBack) {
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

    // Either team can be looked at from the match screen, and going back has to lead there again,
    // or the second button and seeMatch would not be found.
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
    // One match has just been played, so one fewer than the needed number remains.
    EXPECT_EQ(shown("mMatchNumValTxt"), T("arena_top_remain_match_num", sandbox::kNeededMatches - 1).view());
}

TEST(Arena, offersARefillWithoutBattlePoints) {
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
    // A further message may or may not follow the refill, so it is closed only if it is there.
    if (current() == "Dialog") press("OK");
    press("mMatchBtn");
    EXPECT_EQ(current(), "PvPMatchTop");
}

TEST(Arena, playsByItselfUntilTheBattlePointsAreSpent) {
    begin([](World& world) {
        auto& arena = sandbox::arenaOf(world);
        arena.en = 2;
        arena.en_at = world.now();
    });
    open(New<MatchPvP::Arena::Top::Builder>());
    press("mAutoMatchBtn");
    press("OK");
    // The number of rounds is bounded, so a run that never ends fails at the check below instead
    // of hanging the test.
    for (int i = 0; i < 300 && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; ++i) settle(20);
    EXPECT_EQ(AutoScheduling::GetAutoStatus(), AutoScheduling::AutoStatus::DISABLE) << current();
    // Two points pay for two matches at one point each, after which the run has to end by itself.
    EXPECT_EQ(sent("PvPArenaMatchExec"), 2);
}

TEST(Arena, refillsByItselfAsOftenAsItMay) {
    begin([](World& world) {
        auto& arena = sandbox::arenaOf(world);
        arena.en = 0;
        arena.en_at = world.now();
        // One refill is left for the day. The run can use it once and then has to stop, although
        // its option still allows refilling.
        arena.refills = sandbox::kRefillsADay - 1;
    });

    AutoScheduling::Set(AutoScheduling::AutoStatus::EVENT_ARENA, AutoScheduling::Option::RecoveryPoint, 1);
    open(New<MatchPvP::Arena::Top::Builder>());
    press("mAutoMatchBtn");
    press("OK");
    // Waits for the first match to be sent before the points are taken away again. Taken earlier,
    // they could be missing for that match too.
    for (int i = 0; i < 100 && !sent("PvPArenaMatchExec"); ++i) settle(20);

    // Whatever the refill left is removed, so going on would need a second refill, which the day
    // no longer allows. Hence one refill and one match are expected.
    server().visit([](World& world) { sandbox::arenaOf(world).en = 0; });
    for (int i = 0; i < 200 && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; ++i) settle(20);

    EXPECT_EQ(AutoScheduling::GetAutoStatus(), AutoScheduling::AutoStatus::DISABLE) << current();
    EXPECT_EQ(sent("PvPArenaRecoverEn"), 1);
    EXPECT_EQ(sent("PvPArenaMatchExec"), 1);
}

TEST(Arena, aMatchWhoseReplyIsLostIsPaidOnce) {
    begin();
    press("mPvPIcon");
    press("mCancelBtn");
    press("mNextBtnPi");
    press("mMatchBtn");
    // The server's reply to the match is lost on the way, so the client can't know whether it was
    // played. Pressing OK in the dialog sends the request again.
    server().next("PvPArenaMatchExec.do", "lost");
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    settle(60);
    ASSERT_EQ(current(), "Dialog");
    press("OK");
    settle(60);
    EXPECT_EQ(sent("PvPArenaMatchExec"), 2);
    // Two requests arrived but only one point is gone, so the repeated one was not charged as a
    // new match.
    server().visit([](World& world) { EXPECT_EQ(sandbox::arenaOf(world).en, sandbox::kMaxBattlePoints - 1); });
}

TEST(Arena, theStopBeforeAMatchLeadsOnAndIsNotReturnedTo) {
    begin();
    auto match = New<PvPMatchTop::Builder>();
    // The stop receives the arguments meant for the match and has to pass them on. Going back from
    // the match then leads home, because the stop doesn't remain among the scenes to return to.
    RORUR::Scene::Manager::ChangeScene("MatchPvPTopInterval", match);
    settle(60);
    expect("PvPMatchTop");
    press("back");
    EXPECT_TRUE(isHome());
}

TEST(Arena, theTeamsStandWhereTheyStoodWhenAStrongerOpponentComes) {
    begin();
    constexpr int kShort = 18;  // bytes; a longer name takes a second line
    // Puts an opponent of a given grade, counted from the club's own best, on the server and
    // measures where the home team's box stands. Only short names are drawn, since a second line
    // could move the box as well and hide what is tested. A Japanese character mostly takes three
    // bytes in UTF-8, so 18 bytes hold six of them.
    auto heightAgainst = [](int grade) {
        server().visit([grade](World& world) {
            int best = world.career().best_grade;
            auto hasShortName = [&](int club) { return sandbox::profileOf(world, club)->team_name.size() <= kShort; };
            sandbox::arenaOf(world).opponent = *sandbox::drawRivals(1, 8, best + grade, best + grade).find(hasShortName);
        });
        open(New<PvPMatchTop::Builder>());
        settle(60);
        return engine::Probe::find("mHomeTeamInfo")->position().y;
    };
    // Two grades below the club's best shows no sign for a stronger opponent, one grade above
    // shows it. The sign is checked right after each measurement, while that match screen is still
    // open.
    float againstWeaker = heightAgainst(-2);
    EXPECT_FALSE(usable("mGiantKillingGo"));
    EXPECT_EQ(heightAgainst(1), againstWeaker);
    EXPECT_EQ(shown("mGiantKillingGo"), T("pvp_match_top_giant_killing").view());
}

TEST(Arena, tellsOfAPromotion) {
    begin([](World& world) {
        sandbox::arenaOf(world).point = 900;
        sandbox::arenaOf(world).played = sandbox::kNeededMatches;
    });
    // The standing above has to be in place before the week passes, as it is what the division
    // result is drawn from.
    advance(7 * kDay);
    open(New<ArenaDivisionUpdate::Builder>());
    expect("ArenaDivisionUpdate");
    EXPECT_EQ(shown("mSplitResultTxt"), T("division_result_promote").view());
}

TEST(Arena, doesNotAskWithoutPauseAboutATimeThatIsPast) {
    begin();
    // The arena's end at 5 is long past, which gives the hub a reason to ask again. Fifty such
    // replies are ready, so a client that asked without pause would go far beyond the two requests
    // allowed below.
    for (int i = 0; i < 50; ++i) answer("PvPTop", R"({"arena_info": {"arena_division": 1, "arena_fin_tm": 5}})");
    open(New<MatchPvP::Select::Builder>());
    settle(60);
    EXPECT_LE(sent("PvPTop"), 2);
    // Once some time has gone by, exactly one more request is due: the hub waits between its
    // questions but does not give up.
    pass(6);
    settle();
    EXPECT_EQ(sent("PvPTop"), 3);
}

TEST(Arena, theHubAsksAgainAfterARefusal) {
    begin();
    int64_t soon = Context::serverTm() + 100;
    // This reply gives two reasons to ask again: an end that is already past, which brings the
    // second request at once, and a refresh 100 seconds ahead, which brings the third.
    answer("PvPTop", R"({"arena_info": {"arena_division": 1, "arena_fin_tm": 5, "arena_en_max": 5, "arena_en_reflesh_tm": )" +
                         std::to_string(soon) + "}}");
    // The second request is refused. The hub must stay open after the message and still keep the
    // time from the first reply.
    answer("PvPTop", R"({"res_code": 1, "msg": "Not now."})");
    open(New<MatchPvP::Select::Builder>());
    settle(60);
    press("OK");
    EXPECT_EQ(current(), "MatchPvP.Select");
    EXPECT_EQ(sent("PvPTop"), 2);
    // Moves the clock to the refresh time itself, which is already enough for the third request.
    Context::SetServerTm(soon);
    settle();
    EXPECT_EQ(sent("PvPTop"), 3);
}

// ---- Rooms

void registerDeck() {
    // Expects a room's form or its confirmation on screen and goes through the line-up from there.
    // The number of messages afterwards varies, so up to three are closed.
    press(T("room_match_create_deck_select").view());
    EXPECT_EQ(current(), "OrganizationTop");
    press(T("room_match_create_deck_registrarion").view());
    for (int i = 0; i < 3 && current() == "Dialog"; ++i) press("OK");
}

TEST(Rooms, oneIsOpenedFillsAndIsWatched) {
    begin();
    open(New<RoomMatch::Top::Builder>());

    press("mRoomMakeBtnPi");
    type("mNameInput", "Ours");
    press("mChangeBtnPi");
    press(T("room_match_create_match_type_4").view());
    registerDeck();
    expect("RoomMatch.Create");
    // The name was typed before the line-up was opened, so the form has to keep it while another
    // screen is in front.
    EXPECT_EQ(shown("mNameInput"), "Ours");

    press("mCreateBtnPi");
    expect("RoomMatch.Create.CompleteDialog");
    press("mButtonPiClose");
    expect("RoomMatch.Top");
    EXPECT_EQ(shown("mRoomTxt"), "Ours");
    EXPECT_NE(shown("mTicket").find(':'), std::string::npos) << "until the next ticket";

    // A minute on the server is enough for the room to fill and its matches to be played, without
    // the test waiting for it.
    advance(60);
    press("mMatchResultBtn");
    press("mRoomTxt");
    expect("RoomMatch.Result.Tournament");
    press("mWatchBtnPi(Clone)");
    seeMatch();
    leaveResult();
    expect("RoomMatch.Result.Tournament");
    press("mParticipantsBtnPi");
    press("mConfirmBtnPi");
    expect("RoomMatch.Result.Tournament.FollowResult");
}

TEST(Rooms, withoutATicketTheFormLeadsBackToTheList) {
    begin([](World& world) {
        auto& rooms = sandbox::roomsOf(world);
        rooms.tickets = 0;
        rooms.ticket_at = world.now();
    });
    press("mRoomIcon");
    press("mRoomMakeBtnPi");
    // OK closes the message about the missing ticket and leads to the list. The form is gone by
    // then, so a single step back reaches home.
    press("OK");
    settle(60);
    expect("RoomMatch.Top");
    press("back");
    EXPECT_TRUE(isHome());
}

TEST(Rooms, oneTapOpensOneForTwoAndItsMatchIsWatchedFromTheResults) {
    begin();
    press("mRoomIcon");
    press("mRoomMakeBtnPi");
    // Nothing is filled in: the form can be sent with what it offers at first.
    press("mCreateBtnPi");
    press("mButtonPiClose");
    advance(60);
    press("mMatchResultBtn");
    expect("RoomMatch.Result");
    press("mRoomTxt");
    press("mLeftTeamDetailBtnPi");
    EXPECT_EQ(current(), "OrganizationTop");

    // Leads back to the match whose team was looked at, where seeMatch has to begin.
    press("back");
    seeMatch();
    leaveResult();
    expect("RoomMatch.Result");
    press("back");
    expect("RoomMatch.Top");
}

TEST(Rooms, theResultsKeepTheirPageUnlessTheTabChanges) {
    // Six rooms are one more than a page holds: rooms 1 to 5 fill the first page and room 6 stands
    // alone on the second.
    auto answerWithSix = [] {
        std::string rooms = R"({"room_id": 1, "max_num": 4, "room_name": "Room 1"})";
        for (char number : {'2', '3', '4', '5', '6'})
            rooms += R"(, {"room_id": 1, "max_num": 4, "room_name": "Room )" + std::string(1, number) + "\"}";
        answer("PrivateTournamentResultList", R"({"tournament_list": [)" + rooms + "]}");
    };

    begin();
    answerWithSix();
    open(New<RoomMatch::Result::Builder>());
    press("mBtnPageNext");

    open(New<MatchPvP::Arena::Top::Builder>());
    // The list is asked for again on the way back, so the same six rooms are made ready a second
    // time.
    answerWithSix();
    press("back");
    EXPECT_EQ(shown("mRoomTxt"), "Room 6");

    // Goes to the other tab and returns. That resets the page, so the first room is on top again
    // instead of the sixth.
    for (auto* tab : {"room_match_result_overall_tab", "room_match_result_match_tab"}) press(T(tab).view());
    EXPECT_EQ(shown("mRoomTxt"), "Room 1");
}

TEST(Rooms, theKeyOpensALockedOneAndIsInNoLog) {
    // Created before begin, because the function given to it fills in the room and the key while
    // the world is being prepared.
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
    // Looks through all recorded calls and not just the entry, since the key is typed several
    // screens before that one is sent.
    for (auto& call : server().calls()) EXPECT_EQ(call.find("pass=" + key), call.npos);
}

TEST(Rooms, ticketsCatchUpAfterAPause) {
    constexpr int kEach = 100;
    Context::SetServerTm(1000);
    Refill refill;
    int tickets = 0;
    refill.Reset(tickets, 5, kEach);
    // The clock is now at 1340, 340 seconds after the start. That is three whole periods of 100,
    // so one step adds three tickets, and 40 seconds of the fourth have gone, which leaves 60.
    Context::SetServerTm(1000 + 3 * kEach + 40);
    EXPECT_TRUE(refill.Step(tickets, 5, kEach));
    EXPECT_EQ(tickets, 3);
    EXPECT_NEAR(refill.secondsLeft(), kEach - 40, 1);
}

}  // namespace
