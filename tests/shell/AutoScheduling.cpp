/*
 * Tests automatic play on a small page made for the purpose, whose button asks a question and
 * counts each time it is accepted. Enabling a run and opening the page lets its routine tap and
 * accept by itself, until a reason to stop ends the run. Then come the message about the end and
 * the window with the rewards gathered so far. The remaining tests cover stopping by hand, changes
 * of screen, vibration and how rewards are merged.
 */
#include "shell/auto/Flow.h"

#include "api/GameDef.h"
#include "api/Prize.h"
#include "api/ResCode.h"
#include "shell/auto/Rewards.h"
#include "shell/connection/Busy.h"
#include "shell/scene/Screen.h"
#include "tests/Phone.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::AutoScheduling;
using enum REASON;

namespace {

int gPlayed = 0;

struct Builder : Page<"TestAuto"> {};
struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, mNextBtn, say("Next"));
};
class Scene : public Screen<Builder, View> {
    void Show() override {
        // The count rises when the question is accepted, not when the button is tapped, so an
        // unanswered dialog adds nothing.
        mView->mNextBtn->onClick = [] { QuickDialog("Go on?", [] { ++gPlayed; }); };
    }
    // Three rounds of tap and accept, then the routine itself reports that stamina has run out.
    // Each tap must be followed by its accept, or the dialog would still cover the button in the
    // next round.
    Routine CoAutoScheduling() override {
        for (int i = 0; i < 3; ++i) {
            co_await AutoScheduling::Tap(mView->mNextBtn);
            co_await AutoScheduling::AcceptMessage();
        }
        AutoScheduling::OnTerminateRequest(STAMINA);
    }
};
SCREEN("Prefabs/Test/auto")

Ref<HttpRequest::SSvPrize> prize(int type, int id, int num) {
    auto made = New<HttpRequest::SSvPrize>();
    made->type = type;
    made->id = id;
    made->num = num;
    return made;
}

}  // namespace

TEST(AutoScheduling, playsTheScreenUntilAReasonStopsIt) {
    open(New<Builder>());
    // Set before the run is enabled, so that the first tap already has to keep to the longer
    // delay.
    SetServerDelay(AutoStatus::KLD_LEAGUE, .5f);
    EnableAutoScheduling(AutoStatus::KLD_LEAGUE);
    open(New<Builder>());
    picture("auto");
    EXPECT_EQ(flaws(), "");

    // After 40 steps the tap is still held back; after 70 in all it has opened the dialog.
    settle(40);
    EXPECT_EQ(current(), "TestAuto") << "the server asks to wait longer";
    settle(30);
    EXPECT_EQ(current(), "Dialog");

    AddRewardAudiencePrice(1200, RewardMatch);
    // The reward was added under RewardMatch and is released here under Rematch, yet the 1,200
    // must still appear at the end.
    EnableDisplayPrizes(Rematch);
    settle(15 * 60);
    EXPECT_EQ(gPlayed, 3);
    EXPECT_EQ(GetAutoStatus(), AutoStatus::DISABLE);
    EXPECT_EQ(shown("mMessageTxt"), "行動力が足りないため、自動進行を停止しました。");

    picture("auto_stop");
    press("OK");
    EXPECT_EQ(current(), "ItemGetMultiAll");
    EXPECT_EQ(shown("mIcon"), "1,200");

    picture("auto_rewards");
    EXPECT_EQ(flaws(), "");
    press("OK");
    EXPECT_EQ(current(), "TestAuto");
}

TEST(AutoScheduling, endsItsStepsWhenThePlayerStopsIt) {
    open(New<Builder>());
    EnableAutoScheduling(AutoStatus::EVENT_MATCH, 3);
    open(New<Builder>());
    EXPECT_EQ(shown("mRemainFeverCntTxt"), "フィーバー 残り3回");
    {
        // Lives only within these braces, so the connection is free again before the stop button
        // is pressed.
        Connection::Busy busy;
        EXPECT_TRUE(usable("mStopBtn")) << "also while the server is asked";
    }
    press("mStopBtn");
    press("OK");
    // Long enough for several rounds, so a routine that went on after the stop would show up in
    // the count.
    settle(5 * 60);
    EXPECT_EQ(current(), "TestAuto");
    EXPECT_EQ(gPlayed, 0);
}

TEST(AutoScheduling, tellsItsEndAlsoAcrossChangesOfScreen) {
    open(New<Builder>());
    EnableAutoScheduling(AutoStatus::KLD_LEAGUE);
    AddRewardAudiencePrice(1200, RewardMatch);
    EnableDisplayPrizes(RewardMatch);
    press("mStopBtn");
    for (const char* window : {"Dialog", "ItemGetMultiAll"}) {
        // The screen is replaced before each window is looked for, so both the message and the
        // rewards must survive the change.
        New<Builder>()->ChangeSceneNoReturn();
        settle(120);
        EXPECT_EQ(current(), window);
        press("OK");
    }
    settle(120);
    EXPECT_EQ(current(), "TestAuto");
}

TEST(AutoScheduling, vibratesAsTheEndDeserves) {
    boot();
    Phone phone;
    using enum AutoStatus;
    // The same reason can end differently from run to run: TOWER_PROGRESS_END is silent in
    // TOWER_REPEAT but gives one pulse in TOWER_PROGRESS. For RES_ERROR the code decides as well.
    const struct {
        AutoStatus run;
        REASON reason;
        int code;
        const char* pulses;
    } cases[] = {
        {TOWER_REPEAT, STAMINA, 0, "0,400"},
        {TOWER_REPEAT, TOWER_PROGRESS_END, 0, ""},
        {TOWER_PROGRESS, TOWER_PROGRESS_END, 0, "0,400"},
        {EVENT_ARENA, STAMINA, 0, "0,150,100,400"},
        {KLD_LEAGUE, CANCEL_CLICK, 0, ""},
        {KLD_LEAGUE, RES_ERROR, -5, "0,150,100,400"},
        {KLD_LEAGUE, RES_ERROR, ResCode::STEP_SCHEDULE_LACK_EN, "0,150,100,400"},
        {EVENT_ARENA, RES_ERROR, ResCode::PVP_ARENA_FIN_TO_HOME, "0,400"},
    };

    for (auto& c : cases) {
        AutoScheduling::Set(c.run, Option::VibrationNotice, 1);
        EnableAutoScheduling(c.run);
        // Empties the record, so that what is taken below comes from this case alone.
        phone.taken();
        OnTerminateRequest(c.reason, c.code);
        settle(130);

        std::string pulse = *c.pulses ? "vibrate=" + std::string(c.pulses) : "";
        std::string done = phone.taken();
        EXPECT_EQ(done.substr(0, pulse.size()), pulse) << done;
        // For a silent case the comparison above holds with whatever was recorded, since it
        // compares two empty strings; this line demands that nothing happened at all.
        EXPECT_EQ(done.empty(), pulse.empty()) << done;
    }
}

TEST(AutoScheduling, tellsOfEachKindOfPrizeOnce) {
    SetCurrentMode(Kind::League, AutoStatus::KLD_LEAGUE);
    using G = GameDef;
    // Prizes of the same type and id are added up, so 2 and 3 become the single 2x5 below.
    AddRewardItems(
        {prize(G::PRIZE_TYPE_ITEM, 10, 2), prize(G::PRIZE_TYPE_ITEM, 10, 3), prize(G::PRIZE_TYPE_WEAR, 1, 1)}, RewardMatch);
    // These are kept under another reason, which is not released, so the 7 must not be added to
    // the 5.
    AddRewardItems({prize(G::PRIZE_TYPE_WEAR, 1, 1), prize(G::PRIZE_TYPE_ITEM, 10, 7)}, WearDialog);
    EnableDisplayPrizes(RewardMatch);
    // Comes after the release and therefore has to wait, although its reason is the released one.
    AddRewardItems({prize(G::PRIZE_TYPE_CP, 0, 5)}, RewardMatch);
    std::string all;
    for (auto& one : TakeRewards().cells) all += std::to_string(one->prize->type) + "x" + std::to_string(one->prize->num) + " ";
    EXPECT_EQ(all, "22x1 2x5 ") << "nobody has seen the others yet";
    // Taking the rewards removes them, so none is told twice.
    EXPECT_TRUE(TakeRewards().cells.empty());
}
