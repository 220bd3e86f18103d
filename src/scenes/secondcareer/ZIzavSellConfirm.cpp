// The user confirms that the second career's club sells players, or releases them at the end of the year.
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/SecondMode.h"
#include "api/ZIzavHome.h"
#include "api/ZIzavTeam.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "model/open/SecondCareer.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "widgets/Change.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::ZIzavSellConfirm {
namespace {

using namespace HttpRequest;

// Shows the coins before and after the sale together with the players who go, and sends their ids
// to the server once the user agrees. The builder brings the players and their prices, and its
// mIsSalePlayer chooses the warning, the request and the final message. The reply isn't applied
// here: Sell hands it with the message to mOnSold, and closes the window.
constexpr int kLeastRare = 3;  // the rarity from which on the user is asked once more

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mConfirmMsgTxt);
    ELEMENT(CellParts2Steps, mCoinOwned, span(.42f));
    ELEMENT(Shared::Change, mCoinSet, span(.58f));
    ELEMENT(List<PlayerDetailShield>, mScrollRect, text("player_list_noitem"), columns(4), icon("user"));
    ELEMENT(Button, mOkBtn, text("common_ok"), irreversible);
    ELEMENT(Button, mNoBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        int64_t owned = Context::GetResourceInfo()->coin;
        // Worked out for display only. With 500 coins and two players priced at 120 and 80 it
        // becomes 700; a player without an entry in mSellPrice adds nothing.
        int64_t afterwards = owned;
        for (auto& player : mBuilder->mPlayerList) {
            auto* price = mBuilder->mSellPrice.find([&](auto& one) { return one->uid == player->uniq_id; });
            if (price) afterwards += (*price)->zizav_coin;
        }
        mView->mCoinOwned->UpdateView(T("sell_confirm_coin"), LocalizedNumberFormat(owned));
        constexpr const char* kNoCaption = "";
        mView->mCoinSet->Set(kNoCaption, LocalizedNumberFormat(owned), LocalizedNumberFormat(afterwards));

        mView->mConfirmMsgTxt->SetText(
            T(mBuilder->mIsSalePlayer ? "sell_confirm_zizav_warning_msg" : "sell_confirm_zizav_year_end_warning_msg"));
        mView->mScrollRect.Show(
            mBuilder->mPlayerList, [](PlayerDetailShield& card, SSvPlayerDetail& player) { card.PopulateData(Ref(&player)); });
        mView->mOkBtn->onClick = bind(this, &Scene::Sell);
        mView->mNoBtn->onClick = bind(this, &Scene::Close);
    }

    Routine Sell() {
        auto players = mBuilder->mPlayerList;
        bool hasRare = players.find([](auto& player) { return player->rarity >= kLeastRare; });
        // One player of rarity 3 or more is enough for the question. After a no, nothing has been
        // sent and the window stays open.
        if (hasRare && !co_await Confirm(T("player_list_sell_chk_has_rare"))) co_return;

        auto uids = players.map([](auto& player) { return player->uniq_id; });
        // The two requests have replies of different types, so the common base holds whichever
        // comes.
        Ref<wire::Record> reply;
        if (mBuilder->mIsSalePlayer) reply = co_await Job(ZIzavTeam::ZIzavTeamPlayerRetireRequest::Create(uids), {.stays = true});
        else reply = co_await Job(ZIzavHome::ZIzavYearEndPlayerRetireRequest::Create(uids), {.stays = true});

        // At the end of the year, when only players from the main career leave, the message tells that, and not of a sale.
        bool areAllFromMain =
            !players.find([](auto& player) { return player->d_type == PALVO::Server::Define::GameDef::PLAYER_DATA_TYPE_ZIZAV; });
        // Two players from the main career at the end of the year give the message with the club's
        // name. One player of the second career among them, or a sale, gives the general one.
        String message = areAllFromMain && !mBuilder->mIsSalePlayer
                             ? T("sell_complete_zizav_kld_msg", Context::GetClubInfo()->club_name)
                             : T("sell_complete_msg");
        // Reached only after the server has answered, so whoever opened the window never hears of
        // a sale that the user broke off.
        mBuilder->mOnSold(message, reply);
        Close();
    }
};

SCREEN("Prefabs/HumanResources/win_zizav_sell_confirmation")

}  // namespace
}  // namespace Palvo::Scenes::ZIzavSellConfirm
