/*
 * Drives the shops, the present box, the stamina dialog and some smaller windows as a user would,
 * pressing widgets by name, and checks the outcome on both client and server. openHome starts a
 * test and can take a function that changes the sandbox server's World; later changes go through
 * server().visit. Requests that the presses cause are answered by the sandbox unless answer has
 * put a canned reply in place. Results are read from the screen, from lastSent, from the client's
 * Context and from the World. Presses rely on what earlier ones opened, so their order matters.
 */
#include "model/open/Shop.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "api/SavedEvent.h"
#include "api/Shop.h"
#include "engine/device/Services.h"
#include "engine/ui/Probe.h"
#include "model/Context.h"
#include "model/open/ClubEdit.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Shop.h"
#include "shell/Webview.h"
#include "shell/iap/Manager.h"
#include "shell/scene/Base.h"
#include "tests/Log.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/PretendedStore.h"
#include "ui/ViewBase.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;
using sandbox::prizeOf;
using sandbox::World;

namespace {

constexpr int kItem = GameDef::PRIZE_TYPE_ITEM, kCp = GameDef::PRIZE_TYPE_CP, kCoin = GameDef::PRIZE_TYPE_COIN;
constexpr int kNotesN = 10010001, kNotesR = 10010002, kDrink = 10010042, kStrongDrink = 10010043;

// Reads the server's amount, not the client's copy, so a test that also looks at GetResourceInfo
// checks that the two agree. Coins and CP are asked for with id 0; items need their own.
int owned(int type, int id = 0) {
    int amount = 0;
    server().visit([&](World& world) { amount = world.amount(type, id); });
    return amount;
}

TEST(Shop, sellsWhatItShowsAndRestocksByTheClock) {
    openHome();
    int coins = owned(kCoin);
    int drinks = owned(kItem, kDrink);

    // Widgets that share a name are told apart by an index from 0. Toggle n of the drop-down
    // stands for n + 1 pieces, so toggle 4 buys five, at 8000 coins each: 40000 in all.
    press("mBtnExchange");
    press("mButton", 1);
    press("mDropDown");
    press("mToggle", 4);
    press("mPositiveBtn");
    press("OK");
    press("OK");

    EXPECT_EQ(current(), "Shop");
    EXPECT_EQ(owned(kCoin), coins - 5 * 8000);
    EXPECT_EQ(owned(kItem, kDrink), drinks + 5);
    EXPECT_EQ(Palvo::Context::GetResourceInfo()->coin, coins - 5 * 8000);
    EXPECT_NE(shown("mReplace", 1).find("0/5"), std::string::npos);

    press("mButton", 1);
    // Taken after the ware is opened but before the purchase is tried, so an equal lastSent
    // further down means that the client refused by itself and sent nothing.
    std::string sent = lastSent();
    press("mPositiveBtn");
    EXPECT_EQ(current(), "Dialog") << "sold out";
    press("OK");
    press("back");
    EXPECT_EQ(lastSent(), sent);

    press("back");
    // Moves the start of the restocking back by 43140 seconds, a minute short of twelve hours. Two
    // pieces are in by then and the third is due at twelve hours. This is done between two visits
    // to the shop, so that reopening it shows the changed stock.
    server().visit([](World& world) {
        // The third comes in a minute. The clock itself must not cross midnight, since that restocks everything.
        sandbox::soldOf(world, "101", 1).since -= 12 * sandbox::kHour - 60;
    });
    press("mBtnExchange");
    EXPECT_NE(shown("mReplace", 1).find("2/5"), std::string::npos);

    // 65 seconds go past the minute that was left, with 5 to spare. The shop stays open here:
    // toggle 2, the third piece, has to become usable without another visit.
    Palvo::Context::SetServerTm(Palvo::Context::serverTm() + 65);
    settle();
    press("mButton", 1);
    press("mDropDown");
    EXPECT_TRUE(usable("mToggle", 2)) << "the third has come in while the list was open";
    press("mToggle", 2);
    press("mDenialBtn");

    press("mBtns", 1);
    picture("shop-rings");
    EXPECT_EQ(flaws(), "");
}

// The amount chosen counts packs, while the messages count pieces: two packs of five must read ×10
// both in the question and in the report after it, and ten notes must arrive.
TEST(Shop, tellsHowManyPiecesTheUserGetsForPacks) {
    openHome();
    int before = owned(kItem, kNotesN);

    // The index of the button whose ware is a pack of five, not the size of the pack.
    constexpr int kPackOfFive = 2;
    press("mBtnExchange");
    press("mButton", kPackOfFive);
    press("mDropDown");
    press("mToggle", 1);
    press("mPositiveBtn");
    EXPECT_NE(shown("mMessageTxt").find("×10"), std::string::npos) << shown("mMessageTxt");
    press("OK");
    EXPECT_NE(shown("mMessageTxt").find("×10"), std::string::npos) << shown("mMessageTxt");
    press("OK");
    EXPECT_EQ(owned(kItem, kNotesN), before + 10);
}

TEST(Shop, exchangesItemsForItems) {
    // 17 is picked to leave a remainder. The first way takes 5 notes for one, so the most is 17 /
    // 5 = 3, which uses 15 and leaves 2. The second way takes 20 and is out of reach.
    openHome([](World& world) { world.amount(kItem, kNotesN) = 17; });
    int before = owned(kItem, kNotesR);

    press("mBtnExchange");
    press("mBtns", 3);
    picture("shop-grid");
    EXPECT_EQ(flaws(), "");

    press("mItemIcon", 0);
    press("mRgtArrow");
    picture("shop-ways");
    EXPECT_EQ(flaws(), "");
    press("mButton", 1);
    EXPECT_EQ(current(), "Dialog") << "that way takes twenty";
    press("OK");

    press("mLftArrow");
    press("mButton", 0);
    // The count opens at its lowest, so it can't go down; after mMaxBtn it is at its highest and
    // can't go up.
    EXPECT_FALSE(usable("mDnBtn"));
    press("mMaxBtn");
    EXPECT_FALSE(usable("mUpBtn"));
    press("mOkBtn");

    // Fails the next exchange only. The dialog must still be there afterwards for a second try,
    // which reaches the sandbox. The amounts at the end, 2 left and 3 gained, show that just one
    // of the two tries was carried out.
    answer("MarketBuyExec", R"({"res_code":750006,"msg":"No room."})");
    press("mOkBtn");
    press("OK");
    EXPECT_EQ(current(), "Shop.ItemChangeDialog");
    press("mOkBtn");
    press("mOkBtn");
    // Looks up the dialog that asks for the count through a button inside it. This has to come
    // before the next OK, while the report is still on top.
    auto* howMany = engine::Probe::find("mMaxBtn")->GetComponentInParent<DaskExtensions::ViewBase>();
    EXPECT_EQ(howMany->alpha(), 0) << "it has been answered, like the question above it";
    press("OK");
    settle();
    EXPECT_EQ(current(), "Shop");
    EXPECT_EQ(owned(kItem, kNotesN), 2);
    EXPECT_EQ(owned(kItem, kNotesR), before + 3);

    press("mItemIcon", 1);
    press("back");
    EXPECT_EQ(current(), "Shop") << "only the panel closes";
    press("back");
    EXPECT_TRUE(isHome());
}

TEST(Shop, ofAChampionshipTakesTrophiesAndNeedsItsEvent) {
    openHome([](World& world) { world.amount(kItem, ItemDef::TROPHY_PLATINUM) = 1; });
    auto shop = New<Shop::Builder>();
    shop->mtype = Shop::ShopType::Arena;
    // Announced before open, because opening without an event is what raises the error. Home must
    // remain, and the same builder works once mEventID is set.
    expectError("eventID");
    open(shop);
    settle();
    EXPECT_TRUE(isHome());
    shop->mEventID = 7;
    open(shop);
    picture("shop-trophies");
    for (auto* button : {"mButton", "mPositiveBtn", "OK", "OK"}) press(button);
    // The event has to travel with the purchase. The one trophy put into the world pays for it, so
    // none is left.
    EXPECT_EQ(lastSent(), "PvPCSMarketBuyExec.do event_id=7 market_id=11 uniq_id=1101 num=1");
    EXPECT_EQ(owned(kItem, ItemDef::TROPHY_PLATINUM), 0);
}

TEST(CpShop, isWhereALackLeadsAndSellsAfterTheAgeIsTold) {
    usePretendedStore();
    openHome();
    int cp = owned(kCp);
    // Asking for one CP more than there is does more than return false: the call also brings up
    // the dialog whose OK leads to the CP shop.
    EXPECT_FALSE(Palvo::Scene::Base::HasEnufCp(cp + 1));

    settle();
    press("OK");
    settle();
    ASSERT_EQ(current(), "CpShop");

    picture("shop-packs");
    EXPECT_EQ(flaws(), "");
    // The first press runs into the question of age and ends without a sale, so the CP stay as
    // they were.
    for (auto* button : {"mPurchaseBtn", "OK", "OK"}) press(button);
    EXPECT_EQ(owned(kCp), cp);

    // Two tries: the first is cancelled at the store, the second is paid. The CP rise by 30 in
    // total, so the cancelled one has added nothing.
    for (auto* button : {"mPurchaseBtn", "キャンセル", "OK", "mPurchaseBtn", "支払う", "OK"}) press(button);
    EXPECT_EQ(owned(kCp), cp + 30);
    EXPECT_EQ(Palvo::Context::GetResourceInfo()->cp, cp + 30);

    // Puts the payment off, then leaves the shop and enters it again, so that the payment arrives
    // later and apart from the purchase that began it.
    for (auto* button : {"mPurchaseBtn", "あとで支払う", "OK", "back", "mCpPlusBtn"}) press(button);
    String paid = engine::Device::get().store()->transactions()[0];
    // Plays the message that tells of a payment found afterwards, with the id the store holds for
    // it. What was bought then goes to the present box and not straight to the balance, and the
    // text has to say so.
    RORUR::InAppPurchase::Manager::Instance()->OnMessage("PurchaseDetectedMessage", R"({"transaction_id":")" + paid + "\"}");
    settle();
    EXPECT_NE(shown("mMessageTxt").find("プレゼントボックス"), std::string::npos) << "it isn't among the CP above";
    press("OK");
    press("back");
    EXPECT_TRUE(isHome());
}

TEST(CpShop, sellsAnOfferOnceAndAPassThatBringsPresents) {
    usePretendedStore();
    // With a birth year already known, the purchase goes straight to the store's payment without
    // the question of age that the test above passes through.
    openHome([](World& world) { world->birth_year = 1990; });
    int drinks = owned(kItem, kStrongDrink);
    press("Shop");
    press("mBtn", 0);
    for (auto* button : {"mPurchaseBtn", "支払う"}) press(button);
    EXPECT_EQ(shown("mMessageTxt"), "今週の育成セットを購入しました。");
    press("OK");
    picture("shop-offers");
    EXPECT_EQ(owned(kItem, kStrongDrink), drinks + 3);
    EXPECT_FALSE(usable("mPurchaseBtn", 0));
    press("back");
    // Going back asks the server for the shop's top again, so what has just been bought is taken
    // into account there.
    EXPECT_EQ(lastSent(), "ShopTop.do");

    press("mBtn", 2);
    for (auto* button : {"mPurchaseBtn", "支払う", "OK"}) press(button);
    picture("shop-passes");
    EXPECT_EQ(flaws(), "");
    EXPECT_FALSE(usable("mPurchaseBtn", 0)) << "until its last days";
    EXPECT_EQ(Palvo::Context::GetPremiumPass().size(), 1);

    // Only the server moves on by 26 days; advance shifts the time and catchUp then does what fell
    // due. The pass must bring exactly one present and still keep the last preset unlocked.
    server().visit([](World& world) {
        int before = world->presents.size();
        world.advance(26 * sandbox::kDay);
        world.catchUp();
        EXPECT_EQ(world->presents.size(), before + 1);
        EXPECT_FALSE(world.career().presets.last()->is_lock);
    });

    // The page is left and opened again to fetch the new state. The button that was disabled after
    // the purchase now offers an extension.
    press("back");
    press("mBtn", 2);
    EXPECT_EQ(shown("mPurchaseBtn", 0), "延長 ¥980");
    EXPECT_TRUE(usable("mPurchaseBtn", 0));
}

TEST(PresentBox, handsOutOneOrAllAndKeepsTheHistory) {
    int players = 0;
    openHome([&](World& world) {
        players = world.career().players.size();
        // A present of as many players as a club may hold can't fit beside those already there, so
        // it is the one that must stay waiting. The single player and the coach do fit.
        sandbox::present(world, prizeOf(GameDef::PRIZE_TYPE_PLAYER, 1450, sandbox::kMostPlayers), "多すぎる", "");
        sandbox::present(world, prizeOf(GameDef::PRIZE_TYPE_PLAYER, 1450, 1), "選手", "", 3);
        sandbox::present(world, prizeOf(GameDef::PRIZE_TYPE_HEADCOACH, 107, 1), "監督", "");
    });

    int coins = owned(kCoin);
    int cp = owned(kCp);

    press("mBtnPresent");
    press("mAcceptBtnPi", 0);
    settle();
    EXPECT_EQ(owned(kCoin), coins + 1000);
    EXPECT_EQ(shown("mExplanationTxt", 0), "クラブ設立のお祝い");

    // Takes only what the open tab lists: the people are still waiting in the next tab, where the
    // same button is pressed again.
    press("mAcceptAllBtnPi");
    EXPECT_EQ(owned(kCp), cp + 50);
    EXPECT_FALSE(usable("mAcceptAllBtnPi"));

    press("mBtns", 1);
    picture("presents-people");
    press("mAcceptAllBtnPi");
    server().visit([&](World& world) {
        EXPECT_EQ(world.career().players.size(), players + 1);
        EXPECT_TRUE(world.career().headcoaches.find([](auto& coach) { return coach->id == 107; }));
        EXPECT_EQ(sandbox::waitingPresents(world).size(), 1) << "for whom there is no room";
    });
    press("mBtns", 2);
    picture("presents-history");
    EXPECT_EQ(lastSent(), "PresentRecvLogList.do");
    EXPECT_EQ(flaws(), "");
}

TEST(PresentBox, handsOutEveryKindOfThing) {
    constexpr std::pair<int, int> kThings[] = {{GameDef::PRIZE_TYPE_EMBLEM, 1001}, {GameDef::PRIZE_TYPE_UNIFORM_SET, 2},
        {GameDef::PRIZE_TYPE_WEAR, 11}, {GameDef::PRIZE_TYPE_TENANT, 1}, {GameDef::PRIZE_TYPE_EQUIPMENT, 1}};
    openHome([&](World& world) {
        // Drops the presents a new world starts with, so that the button going dead at the end
        // speaks for these five kinds alone.
        world->presents = {};
        for (auto [type, id] : kThings) sandbox::present(world, prizeOf(type, id, 1), nameOf(world, *prizeOf(type, id, 1)), "");
    });
    openBundles();
    press("mBtnPresent");
    picture("presents-things");
    press("mAcceptAllBtnPi");
    EXPECT_FALSE(usable("mAcceptAllBtnPi"));

    // Having received a thing isn't enough; the uniform set must also be wearable. Putting it on
    // changes the club's emblem too, which is read from the client's copy.
    open(New<ClubEditTop::Builder>());
    for (auto* button : {"mUniformEditBtn", "mBtnUniformSet"}) press(button);
    press("mIcon", 1);
    for (auto* button : {"mBtnDecision", "OK", "OK"}) press(button);
    picture("presents-worn");
    EXPECT_EQ(Palvo::Context::GetClubInfo()->emblem_id, 1001) << "comes with that set";
}

TEST(PresentBox, keepsPeopleAndGearForTheMainClub) {
    openHome([](World& world) {
        world->presents = {};
        sandbox::present(world, prizeOf(kCoin, 0, 700), "700コイン", "");
        sandbox::present(world, prizeOf(GameDef::PRIZE_TYPE_WEAR, 11, 1), "装備", "");
        sandbox::present(world, prizeOf(GameDef::PRIZE_TYPE_PLAYER, 1450, 1), "選手", "");
    });
    // The mode is switched before the box is opened, since it decides what may be taken. Of the
    // three presents only the coins go; the gear and the player stay, and the tickets make it
    // three again.
    Palvo::GameMode::SetCurrentMode(Palvo::GameMode::Mode::DEvazad);
    open(New<PresentBox::Builder>());
    press("mAcceptAllBtnPi");
    press("mBtns", 1);
    EXPECT_FALSE(usable("mAcceptAllBtnPi"));
    server().visit([](World& world) {
        // Presents that were taken stay in the list with del_flg set, so they have to be filtered
        // out before counting.
        EXPECT_EQ(world->presents.where([](auto& one) { return !one->del_flg; }).size(), 3)
            << "with the scout tickets from the founding of the second club";
    });
}

TEST(PresentBox, passesOverABatchOfCoachesWithNothingToShow) {
    openHome();
    press("mBtnPresent");
    std::string plain, sold = R"({"headcoach":{"id":101},"prize_list":[{"type":4,"num":5}]})";
    // Each of the ten plain results brings its own comma and the one with a prize list closes the
    // array, which keeps the JSON valid. The ten have nothing to show, so the scene must get past
    // them to the result.
    for (int i = 0; i < 10; ++i) plain += R"({"headcoach":{"id":101}},)";
    answer("PresentRecvAll", R"({"tab":1,"headcoach_result":[)" + plain + sold + "]}");
    press("mAcceptAllBtnPi");
    settle(90);
    EXPECT_EQ(current(), "GachaResult");
    // Goes back until home appears, four times at most, so a scene that can't be left fails the
    // test instead of hanging it.
    for (int i = 0; i < 4 && !isHome(); ++i) press("back");
    EXPECT_TRUE(isHome());
}

TEST(StaminaDialog, usesDrinksByHandOrAsTheyFit) {
    openHome([](World& world) {
        // Leaves room for 75, which the drinks can't fill exactly. Two are used by hand, then the
        // automatic choice takes one strong and two plain ones. Together they bring 70, from 924
        // to 994, and none of the drinks left over fits into the last 5.
        world.career().resource->sche_en = 999 - 75;
        world.amount(kItem, kDrink) = 5;
        world.amount(kItem, kStrongDrink) = 3;
    });
    press("mStaminaGauge");
    EXPECT_FALSE(usable("mUseButton", 3));

    press("mUseButton", 1);
    press("mUpBtn");
    for (auto* button : {"mOKBtnPi", "OK", "OK"}) press(button);
    settle();
    EXPECT_EQ(current(), "StaminaDialog");
    EXPECT_EQ(lastSent(), "UserAddScheduleEnByItem.do id=10010042 quantity=2");

    for (auto* button : {"mAutoRecoveryBtnPi", "OK", "OK"}) press(button);
    // Ids and quantities are two parallel runs: the first quantity belongs to the first id, so
    // this is one strong drink and two plain ones.
    EXPECT_EQ(lastSent(), "UserAddScheduleEnByItem.do id=10010043 id=10010042 quantity=1 quantity=2");
    EXPECT_EQ(Palvo::Context::GetResourceInfo()->sche_en, 994);
    EXPECT_FALSE(usable("mAutoRecoveryBtnPi"));
    EXPECT_FALSE(usable("mUseButton", 0));
}

TEST(StaminaDialog, countsTheDrinksThatHaveComeSinceTheLastVisitHome) {
    openHome([](World& world) { world.amount(kItem, kDrink) = 0; });
    // Added behind the client's back, after home has loaded with none. The dialog must go by the
    // server's present count and not by the one home was given.
    server().visit([](World& world) { world.amount(kItem, kDrink) = 3; });
    press("HumanAffair");
    press("mStaminaGauge");
    EXPECT_EQ(current(), "StaminaDialog");
}

TEST(StaminaDialog, closesAfterARefillForCp) {
    openHome();
    int cp = owned(kCp);
    // Without an index the first button is pressed, which is the refill for 50 CP. The dialog
    // closes after it, whereas it stays open after a drink.
    for (auto* button : {"mStaminaGauge", "mUseButton", "OK", "OK"}) press(button);
    settle();
    EXPECT_EQ(current(), "HomeTop");
    EXPECT_EQ(owned(kCp), cp - 50);
}

TEST(ItemList, tellsOfTheChosenItem) {
    openHome();
    open(New<ItemList::Builder>());
    press("mItemIcon", 1);
    EXPECT_EQ(shown("mDetailName"), "覚醒ノートR");
    picture("items-chosen");
    press("mBtns", 2);
    press("mItemIcon", 0);
    press("入手方法");
    EXPECT_TRUE(Webview::address().endsWith("help/item/drinks"));
    press("mButtomBtnPi");
    // A list holding only null must count as owning nothing. The window is left and opened anew
    // because it asks for its items on opening.
    answer("UserItemListView", R"({"viewtype_list":[null]})");
    press("back");
    open(New<ItemList::Builder>());
    EXPECT_EQ(shown("Empty"), "育成アイテムを持っていません。");
}

TEST(ItemGet, closesAtATapAnywhereAndSaysSoOnce) {
    openHome();
    // Shared with the callback, which holds its own reference for as long as the window keeps it.
    // A count, unlike a flag, would show a second call.
    auto closed = std::make_shared<int>(0);
    auto window = New<ItemGet::Builder>();
    window->mClosedCb = unbound([closed] { ++*closed; });
    open(window);
    press("mTapArea");
    EXPECT_EQ(current(), "HomeTop");
    EXPECT_EQ(*closed, 1);
}

TEST(CampaignBonusInfo, isAtHomeAtTheEndOfEachWeek) {
    // Shifts the first day of the events back by five instead of moving the clock, which brings
    // the account to the end of its week.
    openHome([](World& world) { world.ofAccount<sandbox::SavedEventTerms>().first_day -= 5; });
    press("mCloseBtnPi");  // home has told of it
    press("mBtnBonus");
    picture("campaign");
    EXPECT_EQ(shown("mNameText"), "リーグ戦応援キャンペーン");
    EXPECT_EQ(flaws(), "");
}

}  // namespace
