/*
 * Plays arena matches, both of the event and of the daily kind, from choosing a stage through the
 * result scenes and back. Each test prepares the server's World, lets the client play with
 * playUnwatched or auto play, and then compares what the scenes show with what the server holds.
 * The client keeps its own copy of coins and energy in Context, and several checks depend on the
 * moment at which that copy may catch up with the server.
 */
#include "model/open/NpcArena.h"
#include "api/NpcArena.h"
#include "api/SavedNpcArena.h"
#include "model/Context.h"
#include "model/open/Home.h"
#include "tests/Stages.h"
#include "tests/sandbox/Ask.h"

using namespace Palvo;
using namespace Palvo::HttpRequest::NpcArena;
using sandbox::World;

namespace {

// Used both for the request to the server and for the scene, so that the prepared progress and the
// opened arena belong to the same event.
constexpr int kEvent = 100 + GameDef::BATTLE_EVENT_TYPE_EVENT_ARENA;  // of the first term

// Opens the event arena at its first stage, with progress that the caller can adjust. The top
// request is put to the World before event is dereferenced for prepare, and the client opens the
// arena only afterwards, so it meets the adjusted values.
void openArena(const std::function<void(sandbox::ArenaProgress&)>& prepare) {
    openHomeWithFiles([&](World& world) {
        NpcArenaEventTopRequest top;
        top.event_id = kEvent;
        ask(world, top);
        outgrow(world);
        prepare(*world.ofAccount<sandbox::SavedNpcArena>().event);
    });
    auto stages = New<Scenes::NpcArena::StageSelect::Builder>();
    stages->mArenaType = Scenes::NpcArena::StageSelect::NpcArenaType::Event;
    stages->mEventId = kEvent;
    open(stages);
    press("mSelectBtn", 0);
}

// Goes the player's way from the event menu to the first daily arena and stops at the result of
// the match. Home has to be open already.
void playDailyMatch() {
    open(New<Scenes::Home::EventSelect::Builder>());
    press("mBtns", 1);
    press("毎日変わる相手に挑もう！");
    press("mSelectBtn", 0);
    press("mMatchBtn");
    playUnwatched();
}

// Walks through whatever result scenes come up, as their number and order differ, using the button
// each one has for going on. The limit of 30 turns makes a scene that can't be left fail at the
// check below instead of hanging the test.
void leaveResult() {
    for (int i = 0; i < 30 && current() != "NpcArena.BonusMission"; ++i) {
        if (current() == "MatchDetail") press("mNextBtnPi");
        else press(current() == "MatchExp" ? "mNextBtn" : "back");
        settle(60);
    }
    EXPECT_EQ(current(), "NpcArena.BonusMission");
}

}  // namespace

TEST(NpcArena, aFullGaugeStartsOverAndAFeverBreaksOut) {
    openArena([](auto& progress) {
        // Ten points short of a full gauge of 2000, so that the match carries it over, and a fever
        // gauge near enough to its end to break out in the same match.
        progress.points = 1990;
        progress.fever->fever_gauge_val = 90;
    });

    press("mMatchBtn");
    playUnwatched();
    press("mSkipBtn");
    for (const char* prize : {"first win", "special bonus"}) {
        ASSERT_TRUE(reaches("DialogAnime")) << prize;
        settle(60);
        // The animation may have closed by itself in the meantime. A back pressed regardless would
        // then hit the dialog that follows it.
        if (current() == "DialogAnime") press("back");
        ASSERT_TRUE(reaches("MatchDialog")) << prize;
        press("mOKBtnPi");
    }

    settle(300);
    picture("npc_arena_reward");
    int points = 0;
    // The winnings aren't fixed here, so the total is taken from the server. With 2050 points, for
    // example, the gauge would have to show 50.
    server().visit([&](World& world) { points = world.ofAccount<sandbox::SavedNpcArena>().event->points; });
    EXPECT_EQ(shown("mGaugePt"), T("npc_arena_reward_pt_suffix", points - 2000).view());
    EXPECT_EQ(shown("mRemainFeverCntTxt"), T("npc_arena_match_fever_remain_fever_count", 3).view());

    press("mNextBtnPi");
    EXPECT_TRUE(reaches("NpcArena.BonusMission")) << current();
}

TEST(NpcArena, autoPlayStopsAtTheSpecialMatchAfterAFever) {
    // The fever is set two matches along, and StopSpecial is turned on, so auto play must end by
    // itself with the special match as its reason.
    openArena([](auto& progress) { progress.fever->fever_match_cnt = 2; });
    AutoScheduling::Set(AutoScheduling::AutoStatus::EVENT_MATCH, AutoScheduling::Option::StopSpecial, 1);
    press("mAutoBtn");
    press(T("dialog_ok").view());
    EXPECT_EQ(runToEnd(300), AutoScheduling::REASON::OCCURED_SPECIAL) << current();
}

TEST(NpcArena, autoPlayTellsOfPlayersWhoCannotPlay) {
    openArena([](auto&) {});
    // Index 4 is the fifth player of the first deck. He is suspended on the server after the arena
    // has opened, and auto play must name him as the reason instead of running on.
    server().visit([](World& world) { world.player(world.career().decks[0]->player_uid_list[4])->sus_match = 1; });
    press("mAutoBtn");
    press(T("dialog_ok").view());
    EXPECT_EQ(runToEnd(60), AutoScheduling::REASON::PLAYER_UNAVAILABLE) << current();
}

TEST(NpcArena, theDailyOneIsReachedFromTheMenuAndLeadsHomeWhenTheDayIsOver) {
    openHome();
    open(New<Scenes::Home::EventSelect::Builder>());
    picture("event_menu");
    press("mBtns", 1);
    press("毎日変わる相手に挑もう！");
    ASSERT_TRUE(reaches("NpcArena.StageSelect"));
    // The day ends while the stage list is open. Choosing a stage from the old day must bring up a
    // dialog, and closing that leads home.
    server().visit([](World& world) { world.advance(sandbox::kDay); });
    press("mSelectBtn", 0);
    ASSERT_TRUE(reaches("Dialog"));
    press("back");
    settle(90);
    EXPECT_TRUE(isHome());
}

TEST(NpcArena, aDailyMatchAndItsRematchLeadBackToTheArena) {
    // Enough energy for the rematch, so that no offer to buy some comes in between.
    openHomeWithFiles([](World& world) { world.career().resource->sche_en = 50; });
    playDailyMatch();
    press("mRematchBtn");
    playUnwatched();
    press("mSkipBtn");
    leaveResult();
    press("back");
    EXPECT_EQ(current(), "NpcArena.StageSelect");
}

TEST(NpcArena, energyBoughtAtTheResultIsKeptAndLeavesTheWinningsToBeCounted) {
    openHomeWithFiles([](World& world) {
        outgrow(world);
        world.career().items = nullptr;
    });

    playDailyMatch();
    // The server has already credited the winnings, while the client still shows the amount from
    // before, so that the result can count them up.
    int coins = Palvo::Context::GetResourceInfo()->coin;
    server().visit([&](World& world) { EXPECT_GT(world.career().resource->coin, coins); });
    // Emptied on the client only, which is enough to make the rematch offer energy.
    Palvo::Context::GetResourceInfo()->sche_en = 0;

    EXPECT_FALSE(usable("mStaminaGauge")) << "only a rematch needs energy here";
    press("mRematchBtn");
    picture("energy-offer");
    // One OK takes the offer and another closes what follows.
    for (int i = 0; i < 2; ++i) {
        press("OK");
        settle(90);
    }

    int energy = Palvo::Context::GetResourceInfo()->sche_en;
    EXPECT_GT(energy, 0);
    // Buying energy must not bring the server's higher coin total to the client early, or the
    // winnings would be there before they are counted.
    EXPECT_EQ(Palvo::Context::GetResourceInfo()->coin, coins);

    auto price = shown("mRematchBtn");
    press("mNextBtnPi");
    EXPECT_EQ(shown("mRematchBtn"), price);

    leaveResult();
    // Leaving the result brings the coins level with the server, but must not put the energy back
    // to its value before the purchase.
    EXPECT_EQ(Palvo::Context::GetResourceInfo()->sche_en, energy);
    server().visit([&](World& world) { EXPECT_EQ(Palvo::Context::GetResourceInfo()->coin, world.career().resource->coin); });
}

TEST(NpcArena, aReplyWithoutItsGaugeStillListsTheArenas) {
    openHome();
    // A reply with nothing but the list of arenas: the scene has to do without the gauge's values
    // and still show the name.
    answer("NpcArenaDailyTop", R"({"daily_arena_list": [{"arena_id": 1, "arena_name": "Rookies", "arena_grade": 1}]})");
    open(New<Scenes::NpcArena::StageSelect::Builder>());
    EXPECT_EQ(shown("mNameTxt"), "Rookies");
}
