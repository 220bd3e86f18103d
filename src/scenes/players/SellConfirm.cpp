// What a sale brings, and a warning where something valuable would go.
#include "model/open/Players.h"

#include "api/MasterWear.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Team.h"
#include "api/Wear.h"
#include "model/ClWearData.h"
#include "model/ext/Cards.h"
#include "model/ext/Numbers.h"
#include "model/ext/Sale.h"
#include "model/ext/Wear.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "widgets/cards/PlayerDetailShield.h"
#include "widgets/cards/WearDetailShield.h"

namespace Palvo::Scenes::SellConfirm {
namespace {

using namespace HttpRequest;

// The coin total is shown no higher than this: 999,999,500 and a gain of 1,000 appear as
// 999,999,999, not 1,000,000,499.
constexpr int64_t kMostCoins = 999'999'999;
constexpr int kRareWear = 3;  // from this rarity on, the user is warned

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mConfirmTitleTxt);
    ELEMENT(CellParts2Steps, mCoinSet, top);
    ELEMENT(CellParts2Steps, mRainbowSet, top, span(.33f));  // for golden coins, in spite of its name
    ELEMENT(CellParts2Steps, mGoldSet, top, span(.33f));     // for silver ones
    ELEMENT(CellParts2Steps, mSilverSet, top, span(.33f));   // for bronze ones
    // So tall, the list ends in the middle of a row: the user sees that there are more.
    ELEMENT(List<PlayerDetailShield>, mScrollRect, columns(4), tall(710), text("player_list_noitem"), icon("user"));
    ELEMENT(List<WearDetailShield>, mWearList, text("wear_no_list"), columns(4), icon("suitcase"));
    ELEMENT(Label, m5StarWarningTxt);
    ELEMENT(Button, mOkBtn, text("common_ok"), irreversible);
    ELEMENT(Button, mNoBtn, text("common_cancel"), wayOut);
};

// One window for two kinds of sale. isOfWears decides which list is visible, how the gain is
// reckoned and which routine the OK button starts. SellPlayers and SellWears ask their own
// questions, wait for the server and both end in Finish.
class Scene : public Screen<Builder, View> {
    void Show() override {
        // Sorted before anything else, since the gain, the warnings and the ids to be sold are all
        // taken from mPlayers and not from the builder's list.
        mPlayers = mBuilder->mPlayerList.sorted([](auto& a, auto& b) { return a->rarity > b->rarity; });
        // By SellType.
        const char* questions[] = {
            "sell_confirm_warning_msg", "sell_confirm_warning_all_msg", "sell_confirm_warning_accessory_msg"};
        // mIsRorizirodi goes before the sell type. Otherwise the type is the index, so the order
        // of the questions must match the values of SellType, and a new type needs a new entry.
        mView->mConfirmTitleTxt->SetText(
            T(mBuilder->mIsRorizirodi ? "sell_confirm_warning_rorizirodi_msg" : questions[mBuilder->mSellType]));
        ShowGain();
        mView->mScrollRect->SetActive(!isOfWears());
        mView->mWearList->SetActive(isOfWears());
        mView->mScrollRect.Show(
            mPlayers, [](PlayerDetailShield& card, SSvPlayerDetail& player) { card.PopulateData(Ref(&player)); });
        mView->mWearList.Show(
            mBuilder->WearList, [](WearDetailShield& card, ClWearData& wear) { card.PopulateData(Ref(&wear)); });
        // At most one note is shown. That five-star cards were left out goes before the warning
        // that some are included.
        if (mBuilder->mHasUnsalableSSR) mView->m5StarWarningTxt->SetText(T("sell_complete_5_stars_are_not_included"));
        else if (hasFiveStars()) mView->m5StarWarningTxt->SetText(T("sell_complete_has_5_star_warning"));
        mView->mOkBtn->onClick = bind(this, [this] {
            if (isOfWears()) SellWears();
            else SellPlayers();
        });
        mView->mNoBtn->onClick = bind(this, &Scene::Close);
    }

    bool isOfWears() const { return mBuilder->mSellType == Accessory; }
    bool hasRarityFrom(int rarity) const {
        return mPlayers.find([&](auto& player) { return player->rarity >= rarity; });
    }
    bool hasFiveStars() const { return hasRarityFrom(int(Rarity::Gold)); }  // a card's rarity is the number of its stars

    // Shows each currency before and after the sale. Coins are capped, the other three are plain
    // sums.
    void ShowGain() {
        auto now = PurseNow(mBuilder->mItemList);
        auto gain = isOfWears() ? GainOfSale(mBuilder->WearList) : GainOfSale(mPlayers);
        auto show = [](CellParts2Steps& cell, const char* key, int64_t before, int64_t after) {
            // Compares the shown amounts, after the cap: a user who already has 999,999,999 coins
            // reads that nothing changes, even if the sale brings some.
            const char* change = before == after ? "sell_confirm_same" : "sell_confirm_change";
            constexpr float kPale = .45f;  // for coins that the user neither has nor gets
            // Going from 0 to 0 is pale, from 0 to 3 is not.
            cell.node().GetOrAddComponent<GroupAlpha>()->SetAlpha(after > 0 ? 1 : kPale);
            cell.UpdateView(T(key), T(change, LocalizedNumberFormat(before), LocalizedNumberFormat(after)));
        };
        show(*mView->mCoinSet, "sell_confirm_coin", now.coin, std::min(now.coin + gain.coin, kMostCoins));
        show(*mView->mRainbowSet, "sell_confirm_rainbow", now.gold, now.gold + gain.gold);
        show(*mView->mGoldSet, "sell_confirm_gold", now.silver, now.silver + gain.silver);
        show(*mView->mSilverSet, "sell_confirm_silver", now.bronze, now.bronze + gain.bronze);
    }

    // Empty when nothing speaks against the sale.
    String warningForPlayers() const {
        bool isRare = hasRarityFrom(int(Rarity::Bronze));  // from three stars on
        // One player who wears something is enough.
        bool isDressed = mPlayers.find([](auto& player) { return IsEquipWearEvenOne(player); });
        if (!isRare && !isDressed) return "";
        // At least one of the two reasons holds here, so "not rare" can only mean "dressed". A
        // dressed player and a rare one get the joint question, even if they are two different
        // players.
        String question = T(!isRare     ? "player_list_sell_chk_has_accessory"
                            : isDressed ? "player_list_sell_chk_has_rare_and_accessory"
                                        : "player_list_sell_chk_has_rare");
        // Five stars are also rare, so the early return above can't swallow this warning. It is
        // added to the question, and the user confirms both at once.
        return hasFiveStars() ? question + "\n\n" + T("sell_complete_has_5_star_warning") : question;
    }

    // The user is only asked if there is a warning. If he declines, nothing is sent and the window
    // stays open, unlike with gear.
    Routine SellPlayers() {
        String warning = warningForPlayers();
        if (!warning.empty() && !co_await Confirm(warning)) co_return;
        auto ids = mPlayers.map([](auto& player) { return player->uniq_id; });
        Finish(co_await Job(Team::TeamPlayerRetireRequest::Create(ids, mBuilder->mStorage_type), {.stays = true}));
    }

    // Whoever doesn't want to sell rare or improved gear after all leaves the window as well.
    Routine SellWears() {
        auto wears = mBuilder->WearList;
        bool isRare = wears.find([](auto& wear) { return wear->ssvWear->rarity >= kRareWear; });
        bool isImproved = wears.find([](auto& wear) { return wear->improveLv > 0; });
        if (isRare && !co_await Confirm(T("player_list_sell_chk_accessory_has_rare"))) co_return Close();
        if (isImproved && !co_await Confirm(T("wear_improve_caution"))) co_return Close();
        auto ids = wears.map([](auto& wear) { return wear->uniqId; });
        Finish(co_await Job(Wear::WearSellRequest::Create(ids), {.stays = true}));
    }

    // Hands the server's reply to whoever opened the window, and only then closes it.
    void Finish(const Ref<wire::Record>& reply) {
        mBuilder->mOnSold(reply);
        Close();
    }

    PlayerDetails mPlayers;  // the most precious first
};

SCREEN("Prefabs/Sell/win_sell_confirmation")

}  // namespace
}  // namespace Palvo::Scenes::SellConfirm
