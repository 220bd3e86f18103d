/*
 * Plays the two tower events, partly through their screens and partly by asking the sandbox's
 * World directly. openTower() and openTrialTower() set the saved progress before the first screen
 * opens; the tests then press on to a match and play it with playUnwatched(), or start an
 * automatic run and compare the reason that runToEnd() gives for its end. server().visit() reaches
 * the same world in the middle of a test, to change it or to see what the play has left there.
 */
#include "model/open/Tower.h"
#include "api/Event.h"
#include "api/SavedTower.h"
#include "model/Context.h"
#include "sandbox/master/Items.h"
#include "tests/Stages.h"
#include "tests/sandbox/Ask.h"

using namespace Palvo::HttpRequest::Event;
using namespace Palvo::Scenes;
using Palvo::AutoScheduling::REASON;
using sandbox::World;

namespace {

void win(World& world, int stage) {
    EventTowerMatchExecRequest match;
    match.stage_id = stage;
    // A match can be lost, so it is tried up to ten times. A refusal isn't caught here, which lets
    // a test expect it from win().
    for (int tries = 0; tries < 10; ++tries) {
        ask(world, match);
        if (ask(world, EventTowerMatchResultRequest())->match_result == 1) return;
    }
    FAIL() << stage;
}

void openTower(const std::function<void(World&, sandbox::SavedTower&)>& prepare = {}) {
    openHomeWithFiles([&](World& world) {
        ask(world, EventTowerTopRequest());
        outgrow(world);
        // Runs last, so its values stand over those of outgrow(), and the first screen already
        // finds them.
        if (prepare) prepare(world, world.ofAccount<sandbox::SavedTower>());
    });
    open(New<EventTower::Top::Builder>());
}

// Stages 1 up to the given number count as cleared: with 3, stage 4 is the next to play.
void openTrialTower(int cleared) {
    openHomeWithFiles([&](World& world) {
        ask(world, EventTrialTowerTopRequest());
        outgrow(world);
        auto& tower = world.ofAccount<sandbox::SavedTrialTower>();
        tower.cleared = tower.cleared_seen = cleared;
    });
    open(New<EventTrialTower::Top::Builder>());
}

void passNews(std::string_view until) {
    // How many news screens come isn't known, so all twelve rounds are gone through; those without
    // one just let time pass for the next.
    for (int i = 0; i < 12; ++i) {
        settle();
        if (current().starts_with("TDEvent")) press("back");
    }
    EXPECT_EQ(current(), until);
}

}  // namespace

TEST(Tower, aStageIsPlayedByHandAndOpensTheNext) {
    openTower([](World& world, auto&) { world.career().seasons.clear(); });
    // The areas are listed from the highest down, so index 2 is the first area here. Its story
    // comes first because is_introduced isn't set; tests that set it get straight to the map.
    press("mAreaBtn", 2);
    ASSERT_TRUE(reaches("Drama"));

    press("btnSkip");
    ASSERT_TRUE(reaches("EventTower.AreaMap"));
    press("mChipBtn", 1);
    EXPECT_EQ(current(), "UnlockStage");

    press("back");
    press("mChipBtn", 0);
    for (auto* button : {"mBtnAutoProgress", "mBtnAutoRepeat"}) EXPECT_FALSE(usable(button)) << "never played yet";
    press("mNextGameBtn");
    playUnwatched();
    press("mRematchBtn");
    playUnwatched();
    press("mSkipBtn");
    ASSERT_TRUE(reaches("EventTower.MatchReward"));

    settle(60);
    press("mNextBtnPi");
    passNews("EventTower.AreaMap");
    picture("tower_map");
    // The same button led to UnlockStage before the first stage was won.
    press("mChipBtn", 1);
    EXPECT_EQ(current(), "EventTower.FightingTeam");

    press("back");
    press("back");
    EXPECT_EQ(current(), "EventTower.Top") << "the way to the match is not come back to";
}

TEST(Tower, autoProgressGoesOnToTheNextAreaAndStopsWithTheEnergy) {
    openTower([](World& world, auto& tower) {
        tower.is_introduced = 1;
        tower.stars[0] = tower.stars[1] = tower.stars[2] = 1;
        // Enough to win the fourth stage, which unlocks the second area, but not to play there:
        // the run stops after asking for that area.
        world.career().resource->sche_en = 5;
    });
    press("mAreaBtn", 2);
    press("mChipBtn", 3);
    press("mBtnAutoProgress");
    press(T("dialog_ok").view());
    EXPECT_EQ(runToEnd(200), REASON::STAMINA) << current();
    server().visit([](World& world) { EXPECT_TRUE(ask(world, EventTowerTopRequest())->area_normal[1]->is_unlock); });
    EXPECT_EQ(lastSent(), "EventTowerArea.do area_id=2");
}

TEST(Tower, theAnswerToItsStoryBeginsAFever) {
    openTower([](World&, auto& tower) { tower.dramas_due = {201}; });
    auto interval = New<EventTower::MatchEnd::Interval::Builder>();
    interval->mDramaUniqId = 201;
    interval->mChangeSceneCb = [] { New<EventTower::Top::Builder>()->ChangeSceneNoReturn(); };
    interval->ChangeSceneNoReturn();
    ASSERT_TRUE(reaches("Drama"));

    press("tglAuto");
    ASSERT_TRUE(reaches("Drama.SelectChoice"));
    press("合同練習");
    ASSERT_TRUE(reaches("Drama.SelectChoiceResult"));

    press("back");
    ASSERT_TRUE(reaches("EventTower.Top")) << current();
    server().visit([](World& world) {
        // win() has already asked for the result; asking once more still gives that of the last
        // match.
        win(world, 11);
        EXPECT_EQ(ask(world, EventTowerMatchResultRequest())->fever_exp, 2);
    });
}

TEST(Tower, lockedStagesAndEndedTermsAreRefused) {
    server().visit([](World& world) {
        world.create();
        ask(world, EventTowerTopRequest());
        outgrow(world);
        // The tens are the area and the ones the stage: 12 and 21 are still locked, while 10, 17
        // and -1 name no stage.
        for (int stage : {12, 21, 10, 17, -1}) EXPECT_THROW(win(world, stage), sandbox::Refusal) << stage;
        win(world, 11);
        win(world, 12);
        world.advance(28 * sandbox::kDay);
        // After the term has ended the old progress doesn't open even the first stage, and asking
        // for the top again shows the area without stars.
        EXPECT_THROW(win(world, 11), sandbox::Refusal);
        EXPECT_EQ(ask(world, EventTowerTopRequest())->area_normal.last()->star, 0);
    });
}

TEST(Tower, onlyTheFirstWinOfAStageBringsTickets) {
    server().visit([](World& world) {
        world.create();
        ask(world, EventTowerTopRequest());
        outgrow(world);

        auto isTicket = [](auto& prize) { return prize->id == sandbox::kBoxTicket; };
        // Both lambdas ask anew at each call, so in the second round they show what the first win
        // has changed.
        auto promised = [&] { return ask(world, EventTowerAreaRequest(1))->chips[0]->fighting_team_info->prize_list; };
        auto ofArea = [&] { return ask(world, EventTowerTopRequest())->area_normal.last()->prize_list; };

        for (bool isFirst : {true, false}) {
            EXPECT_EQ(promised().find(isTicket) != nullptr, isFirst);
            EXPECT_TRUE(ofArea().find(isTicket)) << "there are other stages";
            win(world, 11);
            auto won = ask(world, EventTowerMatchResultRequest())->match_prize->win_prize_list;
            EXPECT_EQ(won.find(isTicket) != nullptr, isFirst);
            // A repeated win brings no ticket but still some other prize.
            EXPECT_FALSE(won.empty());
        }
    });
}

TEST(TrialTower, theListFindsItsStagesAndKeepsTheLockedOnesShut) {
    openTrialTower(3);
    // Goes ten stages up from 4 to 14, which is locked and answers with a dialog; mDownListButton
    // returns to 4, so that the win leads to 5.
    press("mUpListButton");
    settle(150);
    EXPECT_EQ(shown("mTitleText"), "ステージ14");

    press("mCurrentStageButton");
    EXPECT_EQ(current(), "Dialog");
    press("back");
    press("mDownListButton");
    settle(150);
    press("mCurrentStageButton");
    press("mNextGameBtn");
    playUnwatched();
    press("mSkipBtn");
    ASSERT_TRUE(reaches("MatchReward"));

    settle(60);
    press("mNextButtonObj");
    EXPECT_TRUE(reaches("EventTrialTower.Top.SpecialStage"));
    ASSERT_TRUE(reaches("EventTrialTower.Top"));

    settle(60);
    picture("trial_special");
    EXPECT_EQ(shown("mTitleText"), "ステージ5");
    press("back");
    EXPECT_TRUE(isHome());
}

TEST(TrialTower, autoProgressEndsAtTheTop) {
    // So near the top that the run gets there within its limit and ends for that reason, not for
    // lack of energy.
    openTrialTower(28);
    press("mCurrentStageButton");
    press("mBtnAutoProgress");
    press(T("dialog_ok").view());
    EXPECT_EQ(runToEnd(400), REASON::TRIAL_TOWER_PROGRESS_END) << current();
}

TEST(Tower, autoProgressEndsAfterTheLastArea) {
    openTower([](World&, auto& tower) {
        std::ranges::fill(tower.stars, 1);
        // With all stages won and 94 as the last one played, there is nothing left above the area
        // at index 0.
        tower.last_stage_id = 94;
    });
    press("mAreaBtn", 0);
    press("mChipBtn", 3);
    press("mBtnAutoProgress");
    press(T("dialog_ok").view());
    EXPECT_EQ(runToEnd(200), REASON::TOWER_PROGRESS_END) << current();
}

TEST(Tower, autoRepeatPlaysAStageUntilTheEnergyIsGone) {
    openTower([](World& world, auto& tower) {
        tower.is_introduced = tower.stars[0] = 1;
        world.career().resource->sche_en = 11;
    });
    press("mAreaBtn", 2);
    press("mChipBtn", 0);
    press("mBtnAutoRepeat");
    press(T("dialog_ok").view());
    EXPECT_EQ(runToEnd(300), REASON::STAMINA) << current();
    // What is left is too little for another match, so it was the energy that ended the run.
    server().visit([](World& world) { EXPECT_EQ(world.career().resource->sche_en, 1); });
}

TEST(Tower, theHeaderTakesTheMoneyOfItsReplies) {
    openTower([](World&, auto& tower) { tower.is_introduced = 1; });
    // Changed in the world after the top was opened, so the client can learn of it just from the
    // reply that the next press brings.
    server().visit([](World& world) { world.amount(GameDef::PRIZE_TYPE_CP) = 4321; });
    press("mAreaBtn", 2);
    settle(120);
    EXPECT_EQ(Palvo::Context::GetResourceInfo()->cp, 4321);
}

TEST(Tower, autoProgressStopsAfterALoss) {
    openTower([](World&, auto& tower) {
        tower.is_introduced = tower.stars[0] = 1;
        // Replaces the strength given by outgrow(), so that the team loses and the run ends there.
        tower.base_grade = 500;
    });
    press("mAreaBtn", 2);
    press("mChipBtn", 0);
    press("mBtnAutoProgress");
    press(T("dialog_ok").view());
    EXPECT_EQ(runToEnd(300), REASON::TOWER_PROGRESS_MATCH_LOSE) << current();
}

TEST(Tower, autoProgressTellsWhyTheTeamCannotPlay) {
    for (bool isTrial : {false, true})
        for (bool isPoor : {false, true}) {
            SCOPED_TRACE((isTrial ? "trial, " : "event, ") + std::string(isPoor ? "hurt and poor" : "suspended"));
            if (isTrial) openTrialTower(3);
            else openTower([](World&, auto& tower) { tower.is_introduced = tower.stars[0] = 1; });

            server().visit([&](World& world) {
                auto& starter = *world.player(world.career().decks[0]->player_uid_list[4]);
                starter.sus_match = !isPoor;
                // An injured player could be healed for coins, so without any the reason is COIN;
                // a suspended one can't play however rich the club is.
                starter.inj_week = isPoor;
                world.career().resource->coin = isPoor ? 0 : 1000000;
            });

            if (!isTrial) press("mAreaBtn", 2);
            if (isTrial) press("mCurrentStageButton");
            else press("mChipBtn", 0);
            press("mBtnAutoProgress");
            press(T("dialog_ok").view());

            EXPECT_EQ(runToEnd(60), isPoor ? REASON::COIN : REASON::PLAYER_UNAVAILABLE) << current();
            // More than one dialog may follow, and all have to be closed before the next round
            // opens its tower.
            for (settle(60); current() == "Dialog"; settle(60)) press("back");
        }
}

TEST(TrialTower, whatHasBeenLookedAtDoesNotComeBack) {
    openTrialTower(3);
    server().visit([](World& world) {
        auto stages = ask(world, EventTrialTowerPrizeInfoRequest())->clear_prize_list;
        EXPECT_EQ(stages[3]->stage_no, 4) << "the next one is among them";
        for (auto& stage : stages) EXPECT_FALSE(stage->prize_list.empty()) << stage->stage_no;
    });
    press("mRewardButton");
    press("mCloseButton");
    press("mCurrentStageButton");
    EXPECT_NE(shown("！"), "");

    press("mBtnAutoSetting");
    EXPECT_EQ(current(), "EventTrialTower.AutoSetting");
    press("back");
    EXPECT_EQ(shown("！"), "");

    press("back");
    settle(90);
    EXPECT_EQ(current(), "EventTrialTower.Top");
    press("mCurrentStageButton");
    // The mark stays away when the stage is opened again, so the visit to the settings has been
    // remembered and not just hidden on that screen.
    EXPECT_EQ(shown("！"), "");
}

TEST(TrialTower, aTermThatEndsBeforeTheKickOffLeadsHome) {
    openTrialTower(0);
    press("mCurrentStageButton");
    press("mNextGameBtn");
    ASSERT_TRUE(reaches("MatchTop"));
    // The term ends between the choice of the stage and the kick-off, so the refusal meets a match
    // already prepared.
    server().visit([](World& world) { world.advance(28 * sandbox::kDay); });
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    ASSERT_TRUE(reaches("Dialog"));
    press("back");
    settle(90);
    EXPECT_TRUE(isHome()) << current();
}

TEST(TrialTower, autoRepeatPlaysAStageUntilTheEnergyIsGone) {
    openTrialTower(1);
    server().visit([](World& world) { world.career().resource->sche_en = 11; });
    auto top = New<EventTrialTower::Top::Builder>();
    // With one stage cleared the list would stand at stage 2, which has not been played and so
    // can't be repeated.
    top->mFocusStageNo = 1;
    open(top);
    press("mCurrentStageButton");
    press("mBtnAutoRepeat");
    press(T("dialog_ok").view());
    EXPECT_EQ(runToEnd(300), REASON::STAMINA) << current();
    server().visit([](World& world) { EXPECT_EQ(world.career().resource->sche_en, 1); });
}
