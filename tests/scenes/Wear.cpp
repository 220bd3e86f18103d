/*
 * Checks the equipment screens: putting on, moving between players, improving, selling and taking
 * off. The tests press the cards by their position in the list and compare the player's score, the
 * coins or the list's title before and after. openEquip leads to one player's equipment and keeps
 * track of the player through the screen's callback.
 */
#include "model/open/Wear.h"

#include "api/Player.h"
#include "model/Context.h"
#include "model/open/Players.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/samples/Common.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes::Wear;

namespace {

constexpr const char* kCard = "Row(Clone)";  // the first three are of one kind, and the third is improved once

// Opens his equipment, and returns the player whom the screen has changed last.
Wearer& openEquip(int player) {
    // There is one variable for all calls, so a later call also changes what an earlier reference
    // shows.
    static Wearer changed;
    open(New<Scenes::PlayerList::Builder>());
    openBundles();
    auto equip = New<Equip::Builder>();
    changed = equip->mPlayerDetail = Samples::squad()[player];
    // Being static, the variable needs no capture, and it outlives the screen that calls back.
    equip->mPlayerDetailUpCb = [](const Wearer& now) { changed = now; };
    open(equip);
    return changed;
}

TEST(Wear, changesWhoPutsItOnUntilItIsTakenOff) {
    // Has to be a reference: the callback assigns a new value to the variable, and a copy would
    // still show the player as he was.
    Wearer& player = openEquip(10);
    int bare = player->pl_gr_sc;
    EXPECT_FALSE(usable("mRemoveBtnGo"));
    press(kCard);
    picture("wear-compared");
    press("装備を変える");
    EXPECT_GT(player->pl_gr_sc, bare);

    press(kCard);
    EXPECT_FALSE(usable("装備を変える")) << "he wears it already";
    press("mRemoveBtnGo");
    press("mConfirmBtnPi");
    EXPECT_EQ(current(), "Wear.Equip");
    EXPECT_EQ(player->pl_gr_sc, bare);
    EXPECT_FALSE(usable("mRemoveBtnGo"));
}

TEST(Wear, isTakenFromAnotherPlayerOnlyWhenAsked) {
    openEquip(10);
    press(kCard);
    press("装備を変える");
    openEquip(11);
    press(kCard);
    press("装備を変える");
    press("キャンセル");
    // The last request is still the one that fetched the list, so after the cancel nothing was
    // sent to change the wearer.
    EXPECT_TRUE(lastSent().starts_with("UserWearList.do"));
    press(kCard);
    press("装備を変える");
    press("OK");
    EXPECT_TRUE(Samples::squad()[10]->wears[0].empty());
    EXPECT_FALSE(Samples::squad()[11]->wears[0].empty());
}

TEST(Wear, isImprovedByItsKindAndFoundAgainInTheList) {
    open(New<Scenes::Wear::List::Builder>());
    press(kCard);
    press("改良");
    press("mUpgradeBtnPi");
    EXPECT_EQ(shown("mMessageTxt"), "素材にする装備を選んでください。");

    press("OK");
    // With the card to be improved set apart, the other two of its kind stand at positions 0 and
    // 1.
    press(kCard, 0);
    press(kCard, 1);
    picture("wear-materials");
    press("mUpgradeBtnPi");
    press("mExecBtnPi");
    press("OK");  // one of them is improved itself
    EXPECT_NE(shown("mImproveDiffTxt").find("+2"), std::string::npos);

    press("back");
    EXPECT_EQ(shown("mListTitleText"), "腕の装備 0/100");
    press("back");
    settle(60);
    // Two cards were used up as materials; the sale of a single one in the last test leaves 11.
    EXPECT_EQ(shown("mTitle"), "腕の装備 10/100");
    EXPECT_TRUE(usable("詳細")) << "its menu is open again";
    EXPECT_FALSE(usable("改良")) << "none of its kind is left";
}

TEST(Wear, thatAMatchBringsLetsItGoOnWhenItCloses) {
    // Static so that the callback can count without a capture.
    static int wentOn = 0;
    open(New<Scenes::Wear::List::Builder>());
    auto window = Samples::builderFor("Wear.GetConfirm").as<GetConfirm::Builder>();
    window->skipCb = [] { ++wentOn; };
    window->isSendPresentbox = true;
    open(window);
    EXPECT_EQ(shown("mWarningTxt"), "プレゼントボックスに送られました。");
    press("back");
    EXPECT_EQ(wentOn, 1);
}

TEST(Wear, isTakenOffAndSoldFromTheList) {
    openEquip(10);
    press(kCard);
    press("装備を変える");
    open(New<Scenes::Wear::List::Builder>());
    // Read after the card has been put on and before the sale, so only the sale counts.
    int coins = Context::GetResourceInfo()->coin;
    press("mSellBtnPi");
    // The card at position 0 is being worn, so the one next to it is sold.
    press(kCard, 1);
    picture("wear-sale");
    press("mConfirmBtnPi");
    press("mOkBtn");
    press("OK");
    EXPECT_EQ(Context::GetResourceInfo()->coin, coins + 1000);

    press("mRemoveBtnPi");
    press(kCard, 1);
    EXPECT_FALSE(usable("mConfirmBtnPi")) << "nobody wears that one";
    press(kCard, 0);
    press("mConfirmBtnPi");
    picture("wear-removal");
    // The first press leads to the confirmation, the second one agrees to it.
    press("mConfirmBtnPi");
    press("OK");
    EXPECT_FALSE(usable("mRemoveBtnPi"));
    EXPECT_EQ(shown("mTitle"), "腕の装備 11/100") << "what was sold stays away";
}

}  // namespace
