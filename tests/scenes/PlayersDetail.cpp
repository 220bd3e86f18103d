/*
 * Tests the pages about a single player: his parameters, his abilities, the lock, the zoom, the
 * pickup and his development. Where exact numbers matter, the player is built from a piece of JSON
 * with the fields concerned. Where a complete one is needed, the player list is opened first,
 * because it fills playersShown, from which he is taken. Texts and usable buttons tell what a page
 * shows, and the last request tells what the server has heard.
 */
#include "model/open/Details.h"
#include "model/open/Players.h"

#include "api/Grow.h"
#include "api/MasterCoach.h"
#include "api/Player.h"
#include "api/Skit.h"
#include "common/RecordJson.h"
#include "framework/Localize.h"
#include "model/features/AthleteDevModel.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;

namespace {

template <class Builder>
void openFor(const char* player) {
    auto builder = New<Builder>();
    builder->mDetail = wire::fromJson<HttpRequest::SSvPlayerDetail>(player);
    open(builder);
}

// A line of the table: "name base bonus bonus bonus". The first one is its header.
std::string line(int row) {
    std::string all = shown("mNameTxt", row);
    for (int i = 0; i < 4; ++i) all += " " + shown("mValues", 4 * row + i);
    return all;
}

TEST(PlayerParameter, tellsWhatParametersAreMadeOf) {
    // Values come in thousandths and are rounded up: 52300 becomes 53. The two bonuses of 1200
    // become 2 each and make 4, while their sum of 2400 would make 3.
    openFor<PlayerDetail::Parameter::Builder>(
        R"({"pos_id": 1, "pl_evals": [310, 420, 530, 640, 150, 260], "pl_gr_sc": 1234, "pms": [
        {"pm_type": 3, "vals": [52300]}, {"pm_type": 1, "vals": [52000], "buffs": [{"vals": [1, 1200]}, {"vals": [1, 1200]}, {"vals": [7, 9000]}, {"vals": [12, 5000]}]},
        {"pm_type": 4, "vals": [1000]}, {"pm_type": 7, "vals": [2000]}, {"pm_type": 17, "vals": [3000]}]})");
    EXPECT_EQ(flaws(), "");
    // Lines that head a group take their number from pl_evals, here the first, and further down
    // the third with 530. They have no bonuses.
    EXPECT_EQ(line(1), "攻撃 310   ");
    EXPECT_EQ(line(2), "パス 53 0 0 0") << "rounded up, and in the order of the card";
    EXPECT_EQ(line(3), "ドリブル 52 4 0 0") << "each bonus is rounded by itself";
    // The 2 comes from pm_type 7 with its 2000, not from 4 with 1000 or 17 with 3000.
    EXPECT_EQ(line(5), "セービング 2 0 0 0") << "not the tackling of a keeper";
    EXPECT_EQ(line(6), "テクニック 530   ");
    // The other page shows other kinds of bonus: the entry that begins with 12 gives the 5 here
    // and was missing before. The 9000 of the entry that begins with 7 shows up in this line on
    // neither page.
    press("mPageBtn");
    EXPECT_EQ(line(3), "ドリブル 52 5 0 ");
}

TEST(PlayerAbilityBurst, hidesConditionsThatAreNotKnown) {
    // Conditions count from 1, the texts from 0. Conditions 1 and 2 are unlocked, so the third
    // label is hidden. Only 1 has been met, so the second value is empty.
    openFor<PlayerDetailAbilityBurst::Builder>(
        R"({"ps_id": 101, "ps_expl_unlocks": [1, 2], "ps_expl_acts": [1], "ps_expl_act": 1})");
    EXPECT_EQ(flaws(), "");
    EXPECT_EQ(shown("mLabelTxt", 0), "無失点で勝つ");
    EXPECT_EQ(shown("mLabelTxt", 2), "？？？？？");
    EXPECT_NE(shown("mValueTxt", 0).find("達成"), std::string::npos);
    EXPECT_EQ(shown("mValueTxt", 1), "");
    EXPECT_NE(shown("mValueTxt", 3).find("発動中 3%UP"), std::string::npos);
    EXPECT_EQ(shown("mValueTxt", 4), "6%UP");
}

TEST(AbilityDetail, doesNotOpenWithoutAnAbility) {
    openHome();
    constexpr int kManagersOwn = 0;
    Palvo::Open::AbilityDetail(nullptr, kManagersOwn);
    // Gives a window time to appear; without it the check could pass too early.
    settle();
    EXPECT_EQ(current(), "HomeTop");
}

TEST(PlayerDetailTop, tellsTheServerOfTheLockWhenItIsLeft) {
    openFor<PlayerDetailTop::Builder>(
        R"({"uniq_id": 7, "lv": 3, "lv_max": 3, "rarity": 1, "stats": {"seasons": [3, 73, 1, 0], "totals": [9, 0, 2, 2]},
        "ps_skls": [{"ids": [0, 20]}], "abis": [{"vals": [131, 0, 4]}, {"vals": [0, 0, 99]}], "loan_ress": [{"vals": [1, 0, 2]}, {"vals": [2, 1, 0], "abi_id": 131}]})");
    EXPECT_NE(shown("mLv", 1).find("覚醒4で解放"), std::string::npos) << "he has to awaken for it";
    EXPECT_TRUE(usable("mAbilityList", 0));
    EXPECT_FALSE(usable("mAbilityList", 1)) << "the place of the coach whom he can become is no ability";
    // Two presses cancel each other out. The lock is sent only when the page is left, and only if
    // it differs from the one it began with.
    press("mBtnLocked");
    press("mBtnLocked");
    press("mNextBtn");
    press("mNextBtn");
    // The 73 in the seasons counts tenths.
    EXPECT_EQ(shown("mValueTxt", 1), "7.3");
    EXPECT_FALSE(usable("mBtnLocked") || usable("mNextBtn")) << "the lock belongs to the first page, and this is the last one";
    press("back");
    EXPECT_EQ(current(), "TestStart");
    EXPECT_FALSE(lastSent().starts_with("TeamPlayerLock")) << "it's as it was";

    openFor<PlayerDetailTop::Builder>(R"({"uniq_id": 7})");
    press("mBtnLocked");
    press("mAbilityBurstInfoBtn");
    press("back");
    // Set after the return from the ability window, since that visit doesn't send the lock;
    // leaving the page itself does.
    answer("TeamPlayerLock", R"({"res_code": 5, "msg": "No."})");
    press("back");
    press("OK");
    EXPECT_EQ(lastSent(), "TeamPlayerLock.do uniq_id=7 is_lock=1");
    EXPECT_EQ(shown("mBtnLocked"), "ロックする") << "he isn't";
    // The refusal kept him on the page and took the lock back, so the second attempt to leave has
    // nothing to send.
    press("back");
    EXPECT_EQ(current(), "TestStart");
}

TEST(PlayerDetailTop, keepsAnUnsentLockOverTheZoom) {
    openFor<PlayerDetailTop::Builder>(R"({"uniq_id": 7})");
    press("mNextBtn");
    press("mNextBtn");
    EXPECT_EQ(shown("mValueTxt", 1), "-") << "he hasn't played";
    press("mPrevBtn");
    press("mPrevBtn");
    // The change is made before the zoom opens and has to last until the page is left, when it
    // goes out with the request checked below.
    press("mBtnLocked");
    press("mBtnMdlZoom");
    press("back");
    answer("TeamPlayerLock", "{}");
    press("back");
    EXPECT_EQ(lastSent(), "TeamPlayerLock.do uniq_id=7 is_lock=1");
}

TEST(PlayerDetailTop, hasCleanPagesInEveryLanguage) {
    open(New<PlayerList::Builder>());
    openBundles();
    auto builder = New<PlayerDetailTop::Builder>();
    builder->mDetail = Palvo::Open::playersShown[0];
    for (int language : Base::Localize::kLanguages) {
        Base::Localize::Manager::SetLanguage(language);
        open(builder);
        for (int page : {0, 1, 2}) {
            // The first page is there at once; each later one takes a single step.
            if (page > 0) press("mNextBtn");
            std::string name = "detail" + std::to_string(language) + std::to_string(page);
            EXPECT_EQ(flaws(), "") << name;
            picture(name);
        }
        press("back");
    }
}

TEST(PlayerZoom, leadsToTheParametersAndBack) {
    open(New<PlayerList::Builder>());
    openBundles();
    auto builder = New<PlayerDetailTop::Builder>();
    builder->mDetail = Palvo::Open::playersShown[0];
    open(builder);
    press("mBtnMdlZoom");
    press("mBtnSwitch");
    press("m3dModelViewport");
    settle(60);
    picture("zoom");
    press("mEvalRader");
    EXPECT_EQ(current(), "PlayerDetail.Parameter");

    // The first step leads back to the zoom, the second to the page it was opened from.
    press("back");
    press("back");
    EXPECT_EQ(current(), "PlayerDetailTop");
}

TEST(PickupPlayer, goesWithTheFirstTap) {
    open(New<PlayerList::Builder>());
    openBundles();
    auto builder = New<PickupPlayer::Builder>();
    builder->mSkitRoll = wire::fromJson<HttpRequest::SSvSkitRoll>(
        R"({"name": "佐伯 蓮", "model_info": {"body_id": 1000001, "face_id": 101, "hair_id": 3, "hair_color": 4, "skin_color": 1}})");
    builder->mPickupPlayer = wire::fromJson<HttpRequest::SSvSkitPickupPlayer>(R"({"id": 1001, "emblem_id": 1})");
    int closed = 0;
    // Counts the calls instead of setting a flag, so that a second call would be noticed.
    builder->mClosedCb = unbound([&closed] { ++closed; });
    open(builder);
    EXPECT_EQ(flaws(), "");

    settle(60);
    picture("pickup");
    press("mPlayerFull");
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(current(), "PlayerList");
}

// The development of a player who has much to learn, as the server would offer it.
Ref<AthleteDevModel> develop(const std::string& offers) {
    // Fills playersShown, where a player is looked for below. The search needs one with aw_lv 5
    // among them, as its result is used at once.
    open(New<PlayerList::Builder>());
    openBundles();
    // The offers follow the empty item list, so the text has to begin with a comma. Costs are
    // measured against the 900 coins.
    auto menu =
        wire::fromJson<HttpRequest::Grow::TeamPlayerGrowMenuResponse>("{\"kld_coin\": 900, \"item_list\": []" + offers + "}");
    auto best = Palvo::Open::playersShown.find([](auto& player) { return player->aw_lv == 5; });
    return New<AthleteDevModel>(*best, UniformSettingGroup(), menu, false);
}

TEST(Rely, makesAPlayerBetterUpToALevel) {
    auto window = New<Rely::AbilityCheck::Builder>();
    // The levels come in the order 3, 5, 4, yet the buttons go through 3, 4 and 5. Level 5 lacks
    // can_multi_enhance, which bars the way on. Level 3 costs 1000 against 900 coins, so the
    // number turns red.
    window->mModel = develop(
        R"(, "spcific_level_enhance_info": [{"spcific_lv": 3, "can_multi_enhance": 1, "cost_coin": 1000, "new_player_grade_score": 700},
        {"spcific_lv": 5}, {"spcific_lv": 4, "can_multi_enhance": 1}], "spcific_level_breakthrough_enhance_info": [{"spcific_lv": 3}])");
    window->mUseCustomSetting = true;
    open(window);
    EXPECT_EQ(flaws(), "");
    EXPECT_EQ(shown("mTxtLevel"), "Lv.3まで");
    // Level 3 is the lowest one offered, so there is nothing to go down to.
    EXPECT_FALSE(usable("mButtonLevelMinus"));

    // Ticking the box brings up a message, which has to be closed before the level can be changed.
    press("mCheckBox_LimitbreakSkill");
    press("OK");

    press("mButtonLevelPlus");
    press("mButtonLevelPlus");
    EXPECT_EQ(shown("mTxtLevel"), "Lv.5まで");
    EXPECT_FALSE(usable("mNextBtn")) << "it isn't offered";

    press("mButtonLevelMinus");
    press("mButtonLevelMinus");
    press("mNextBtn");
    EXPECT_EQ(flaws(), "");
    picture("rely2");
    EXPECT_NE(shown("mRequiredValTxt").find("<color=red>"), std::string::npos) << "100 are missing";

    press("mOkBtn");
    EXPECT_TRUE(lastSent().ends_with("multi_enhance_type=1 spcific_level=3"));
    EXPECT_EQ(current(), "Rely.Result");
    EXPECT_EQ(flaws(), "");
    picture("rely3");
    press("mCloseBtn");
    EXPECT_EQ(current(), "PlayerList");

    open(window);
    EXPECT_EQ(flaws(), "") << "with what the server offers now";
    picture("rely4");
    press("mNextBtn");
    // Set before the press that sends the request. After the refusal the window closes without
    // showing a result.
    answer("TeamPlayerMultiEnhanceExec", R"({"res_code": 5, "msg": "No."})");
    press("mOkBtn");
    press("OK");
    EXPECT_EQ(current(), "PlayerList") << "nothing has changed";
}

}  // namespace
