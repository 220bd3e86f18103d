/*
 * Takes players through the ways they grow: breaking their limit, evolving, national awakening and
 * training abroad. Most tests start from the player list and tap through choice, confirmation and
 * result, then compare the screen, the last request and the player or coins that Samples::squad()
 * and Context hold afterwards. Values that will change are read before the first tap. Small
 * helpers do the shared steps and leave a certain screen open, so their order matters:
 * openTraining comes before sendKeeper, and finishNow needs a trip that is under way.
 */
#include "model/open/Growth.h"

#include "api/EventNurture.h"
#include "api/MatchSpNational.h"
#include "api/Player.h"
#include "api/Views.h"
#include "engine/Node.h"
#include "engine/Sound.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "framework/sound/SE.h"
#include "model/Context.h"
#include "model/open/Development.h"
#include "model/squad/OrganizationModel.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Development.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/samples/Common.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;

namespace {

constexpr int kVeteran = 16;  // of four stars, awakened all the way and at his highest level
constexpr const char* kCard = "Row(Clone)";

void openHub(int player) {
    open(New<PlayerList::Builder>());
    openBundles();
    // The guides are marked as seen before the hub opens, otherwise they could lie over its
    // buttons and take the taps.
    server().visit([](sandbox::World& world) { world.career().guides_seen = {3701, 3702, 3703}; });
    auto hub = New<AthleteDevelopmentTop2pt2::AthleteDevBuilder>();
    // The hub shows this player, so he is set before it opens. The squad is read only after the
    // player list has been opened.
    hub->mPlayerDetail = Samples::squad()[player];
    open(hub);
}

void skipStory() {
    press("btnSkip");
    // Leaving a story takes a while, and the screen behind it can be tapped only afterwards.
    settle(60);
}

TEST(LimitBreak, byAnItemStaysForTheNextStep) {
    openHub(kVeteran);
    int before = Samples::squad()[kVeteran]->pl_gr_sc;
    press("mStepBtn", 1);
    press("アイテム");
    press("mIcon");
    picture("limit-break-item");
    press("決定");
    press("mBtnConfirmPi");
    EXPECT_EQ(current(), "LimitBreak.Result");
    EXPECT_FALSE(engine::Probe::find("mItemPanel")) << "the item that is used up is still chosen below the result";
    press("back");
    // Back leads to the choice of material and not to the hub, and the menu is requested anew, so
    // the next step starts from the player's new state.
    EXPECT_EQ(current(), "LimitBreak.TopR4");
    EXPECT_TRUE(lastSent().starts_with("TeamPlayerBreakthroughMenu.do"));
    EXPECT_EQ(Samples::squad()[kVeteran]->lb_cnt, 1);
    EXPECT_GT(Samples::squad()[kVeteran]->pl_gr_sc, before);
}

TEST(LimitBreak, byAPlayerAsksAboutEachThingThatIsLost) {
    openHub(kVeteran);
    // Each row tests one rule: 7 plays in a deck, 9 is locked, and 8 belongs to a preset and has
    // broken limits himself. The base player stands at 3 of 5.
    answer("TeamPlayerBreakthroughMenu",
        R"({"base_player_detail": {"uniq_id": 1, "rarity": 5, "can_lb": 1, "lb_cnt": 3, "lb_max": 5},
        "player_detail_list": [{"uniq_id": 7, "s_name": "A", "rarity": 5}, {"uniq_id": 9, "s_name": "C", "f_lock": 1}, {"uniq_id": 8, "s_name": "B", "rarity": 5, "can_lb": 1, "lb_cnt": 2, "lb_max": 5}],
        "organized_list": [7], "preset_player_uid_list": [8], "item_list": [{"type": 2, "id": 10030001, "num": 1}],
        "caution_item_txt": "items", "breakthrough_count": [{"material_break_count": 2, "add_break_count": 3}],
        "breakthrough_info_list": [{"breakthrough_level": 4}, {"breakthrough_level": 5, "param_up_lv_from": 4, "param_up_lv_to": 6}]})");
    press("mStepBtn", 1);
    press("A");
    EXPECT_FALSE(usable("決定")) << "he plays in a deck";

    press("C");
    EXPECT_TRUE(usable("決定")) << "only the server refuses him, for he is locked";
    press("B");
    picture("limit-break-player");
    press("決定");
    // Player 8 has lb_cnt 2, and the table gives 3 steps for a material of that count.
    EXPECT_EQ(shown("mLimPlusText"), "限界突破 +3");

    press("mOKBtn");
    // The questions come one after the other, first about the items that are lost and then about
    // the preset. Each has to be answered before the confirmation opens.
    EXPECT_EQ(shown("mMessageTxt"), "items");
    press("OK");
    EXPECT_TRUE(shown("mMessageTxt").starts_with("プリセット"));

    press("OK");
    // 3 and 3 more would be 6, beyond lb_max, so the row of level 5 is used, whose param_up_lv_to
    // is 6.
    EXPECT_EQ(shown("mAfter", 0), "<color=#66FFFFFF>6</color>") << "the gains of his highest level";
    press("mBtnConfirmPi");
    // The material is a player, so the item's id is sent as 0.
    EXPECT_TRUE(lastSent().ends_with("use_uniq_id=8 use_item_id=0"));
    press("OK");  // the server knows of no such material
    EXPECT_EQ(current(), "LimitBreak.Confirm");
}

TEST(LimitBreak, ofTheEventIsOnlyTold) {
    // Static, so that the callback can count without capturing anything.
    static int closed = 0;
    open(New<PlayerList::Builder>());
    openBundles();
    auto window = New<LimitBreak::Confirm::BuilderStarChallenge>();
    window->mLimitBreakInfo = New<HttpRequest::EventNurture::SSvEventNurtureLimitBreakInfo>();
    // One object serves as the state before and after, which is enough for a window that only has
    // to open and close.
    window->mLimitBreakInfo->cur_player_detail = window->mLimitBreakInfo->new_player_detail = Samples::player();
    window->mCloseResultCb = [] { ++closed; };
    open(window);
    EXPECT_FALSE(usable("mBtnCancelPi"));
    // There is nothing to decide here, so back goes forward to the result; a second back closes
    // that and runs the callback.
    press("back");
    EXPECT_EQ(current(), "LimitBreak.Result");
    press("back");
    EXPECT_EQ(closed, 1);

    // A key that comes in every frame answers the question once, too.
    open(window);
    // Back is sent in every frame, even while windows open and close. The count may rise only from
    // 1 to 2, and the limit of 900 frames ends the loop if the list never comes.
    for (int frame = 0; frame < 900 && current() != "PlayerList"; ++frame) {
        Input::key(Key::Back);
        settle(1);
    }
    settle();
    EXPECT_EQ(current(), "PlayerList");
    EXPECT_EQ(closed, 2);
    EXPECT_TRUE(lastSent().starts_with("TeamPlayerList.do"));
}

TEST(Evolution, takesWhatItShowed) {
    openHub(kVeteran);
    // Read before the evolution, which costs 400000 coins and takes him from four stars to five.
    int coins = Context::GetResourceInfo()->coin;
    press("進化");
    press("mConfirmBtnPi");
    press("OK");
    EXPECT_EQ(current(), "EvolutionResult");
    press("mCloseBtnPi");
    skipStory();  // he has become one of the stars
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");
    EXPECT_EQ(Node::FindActive("bgm_source")->GetComponent<SoundSource>()->cueSheet, "bgm_main_1") << "not the story's";
    EXPECT_EQ(Context::GetResourceInfo()->coin, coins - 400000);
    EXPECT_EQ(Samples::squad()[kVeteran]->rarity, 5);
}

TEST(NationalAwakening, closesWithItsResult) {
    open(New<PlayerList::Builder>());
    auto window = Samples::builderFor("NationalAwakening").as<NationalAwakening::Builder>();
    open(window);
    EXPECT_FALSE(usable("m_btnOKPi")) << "one level short";
    press("back");
    // Closing the window left its builder usable. The level is raised in the model it holds, and
    // opening it again reads the new value.
    window->mModel->Data->country->level = 30;
    open(window);
    answer("MatchSpNationalTeamAwake", R"({"country": {"country": 1, "level": 30, "awake_level": 1}})");
    press("m_btnOKPi");
    press("OK");
    EXPECT_EQ(shown("mBefore", 1), "Lv.30");
    EXPECT_EQ(shown("mAfter", 1), "Lv.40");
    press("back");
    EXPECT_EQ(current(), "PlayerList");
}

void openTraining() {
    open(New<PlayerList::Builder>());
    openBundles();
    open(New<TransferTraining::Top::Builder>());
    // Entering the training begins with a story, which has to be on screen before it can be
    // skipped.
    settle(60);
    skipStory();
}

void sendKeeper() {
    // Card 0 is the keeper, the first player of the squad. The captions and the name of the club
    // have to match what is on screen.
    press(kCard, 0);
    press("留学に出す");
    press("ノースヒル・ローヴァーズ");
    press("mOkBtnPi");
    press("OK");
}

void finishNow() {
    // The page of a running trip must be open already. The trip ends at once, and the story of his
    // return comes before the result.
    press("時間短縮");
    press("mButtonGbPi");
    press("OK");
    settle(90);
    skipStory();
}

TEST(TransferTraining, isShortenedByItemsAndBringsAResult) {
    openTraining();
    // The sound player has to exist before the trip ends, since isHeard() below asks for an effect
    // that is played then.
    RORUR::Sound::SE::Player::Initialize(Node::KeptRoot());
    sendKeeper();
    press("mPosBtnPi");
    picture("transfer-running");
    // Only one place is open at the start and the keeper has taken it, so a second player is
    // turned away.
    press(kCard, 1);
    press("留学に出す");
    EXPECT_EQ(shown("mMessageTxt"), "空いている枠がありません。");
    press("back");

    press("時間短縮");
    EXPECT_FALSE(usable("mShorteningUseButtonPi"));
    // One item of each of the two kinds is enough for the whole trip, so neither can be raised
    // further.
    press("mBtnUp", 0);
    press("mBtnUp", 1);
    EXPECT_FALSE(usable("mBtnUp", 0)) << "they cover the three hours";
    press("mShorteningUseButtonPi");
    press("mOkButtonPi");
    EXPECT_EQ(current(), "TransferTraining.ReturnItemDialog");

    press("back");
    // Closing the list of items leads on into the story of his return, not back to the overview.
    EXPECT_NE(current(), "TransferTraining.Top");
    EXPECT_TRUE(isHeard("se_abroad")) << "the melody goes on into his story";
    skipStory();
    EXPECT_EQ(current(), "TransferTraining.Result");

    press("mNextBtnPi");
    press("戻る");
    EXPECT_EQ(shown("mStatusTxt"), "空き");
    // His first result goes into place 0 of the keeper.
    EXPECT_EQ(Samples::squad()[0]->loan_ress[0]->abi_id, 184);
}

TEST(TransferTraining, asksWhichResultToGiveUpOnceHisPlacesAreFull) {
    openTraining();
    sendKeeper();

    // Each round stores one result and sends him off again from the result page. After two rounds
    // both his places are full and a third trip is running.
    for (int trip = 0; trip < 2; ++trip) {
        press("mPosBtnPi");
        finishNow();
        press("mNextBtnPi");
        press("もう一度");
        press("mOkBtnPi");
        press("OK");
    }

    press("mPosBtnPi");
    finishNow();
    press("mNextBtnPi");
    picture("transfer-overwrite");
    press("mStudyAbroadBtn", 2);
    press("OK");

    // lidx is the slot of the trip and player_lidx the place whose result is given up.
    EXPECT_EQ(lastSent(), "TeamLimitedTransferFin.do lidx=1 player_lidx=2 is_cancel=0");
    press("戻る");
    EXPECT_EQ(current(), "TransferTraining.Top");
}

TEST(TransferTraining, isSettledOnceAlthoughHisDevelopmentComesBetween) {
    openTraining();
    sendKeeper();
    server().visit([](sandbox::World& world) {
        // A trip takes three hours, so one second more has surely ended it. Stocks, experience and
        // guides are set in the same visit, before the result is asked for.
        world.advance(3 * sandbox::kHour + 1);
        world.career().guides_seen.addAll({3701, 3702, 3703});
        for (auto& item : world.career().items) item->num = 99;
        world.amount(2, 10010034) = 99;
        auto& keeper = *world.career().players[0];
        sandbox::gainExperience(keeper, world.master(), 10'000'000);
        keeper.loan_ress[1]->loan_id = 1;  // the new result takes his last free place
    });

    press("mPosBtnPi");
    picture("transfer-home");
    press("結果を見る");
    skipStory();
    press("mNextBtnPi");
    press("OK");
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");

    press("back");
    press("キャンセル");
    EXPECT_EQ(current(), "TransferTraining.Top") << "a second settlement would be refused";
}

TEST(TransferTraining, unlocksSlotsInTheirOrder) {
    openTraining();
    int coins = Context::GetResourceInfo()->coin;
    // The first slot is open from the start, so locked button 0 is slot 2 and button 1 is slot 3,
    // which has to wait for slot 2.
    press("解放する", 1);
    EXPECT_EQ(shown("mMessageTxt"), "先に枠2を解放してください。");
    press("back");
    press("解放する", 0);
    press("OK");
    press("OK");
    settle(90);
    EXPECT_EQ(Context::GetResourceInfo()->coin, coins - 100000);
    // Status 1 belongs to slot 2, which is now free and takes the keeper below.
    EXPECT_EQ(shown("mStatusTxt", 1), "空き");

    sendKeeper();
    press("back");
    EXPECT_EQ(current(), "PlayerList") << "the confirmation is left as well";
}

}  // namespace
