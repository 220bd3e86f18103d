// What a building gains from its next level, and what that costs.
#include "scenes/town/Town.h"

#include "api/GameDef.h"
#include "api/Prize.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "shell/Resource.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "widgets/Price.h"

namespace Palvo::Scenes::ExpansionDialog {
namespace {

using namespace Town;

// Shows what the next level of a building brings and costs, and starts the construction on a yes.
// Show takes the facility from the town model once, and all later steps read that copy. Its next
// level must exist, which the facility screen checks before it opens this window. Whether that
// level is a rebuild decides the wording, the second row, the permits and the tile id in the
// request. The reply goes into the model, and then a short dialog follows and the window closes.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mEqName, heading);
    ELEMENT(RawImage, mPicture, span(1), tall(250), icon("building"));
    ELEMENT(Label, mMessage);
    ELEMENT(BeforeAfter[3], mRows, span(1));
    ELEMENT(Shared::Price, mCoins);
    ELEMENT(Shared::Price, mPermits);
    ELEMENT(Button, mDecideBtn, text("town_expansion_dicision"), filled);
    ELEMENT(Button, mBackBtn, text("town_expansion_back"), wayOut);
};

// Show has to fill mFacility before any helper runs, as they read mFacility.next without a check.
class Scene : public Screen<Builder, View> {
    // After its last level, a building is replaced by a larger one, which takes permits as well as coins.
    bool IsRebuild() const { return mFacility.next->is_rebuild == 1; }
    String nextName() const { return HttpRequest::GetTownTileName(mFacility.next->tile_id); }
    // Null for a plain expansion, which the callers take as "no permits needed". For a rebuild,
    // only the first entry of the list counts.
    Ref<Api::SSvTownTileNeedItem> GetNeedItem() const { return IsRebuild() ? mFacility.next->unlock_item_list.get(0) : nullptr; }

    // Call this only when GetNeedItem gives an item. One that isn't in the player's list counts as
    // 0 held.
    int GetPossessionPermitNum() const {
        int id = GetNeedItem()->item_id;
        auto* item = mBuilder->mModel->Data->item_list.find([id](auto& one) { return one->id == id; });
        return item ? (*item)->num : 0;
    }

    void Show() override {
        mFacility = mBuilder->mModel->Get(mBuilder->mType);
        auto& next = *mFacility.next;

        LoadAsync(*mView->mPicture, KindOf(mBuilder->mType).windowPicture(next.tile_id));
        mView->mEqName->SetText(nextName());
        mView->mMessage->SetText(
            IsRebuild() ? T("town_expansion_confirm_rebuild") : T("town_expansion_confirm_expansion", int(next.level)));

        mView->mRows[0]->Set(T("town_expansion_level_title"), T("town_expansion_level", int(mFacility.tile->cur_level)),
            T("town_expansion_level", int(next.level)));
        mView->mRows[1]->SetCost(mFacility);  // how much equipment has room
        // Filled in either case, but seen only for a rebuild.
        mView->mRows[1]->SetActive(IsRebuild());
        mView->mRows[2]->SetEffect(mFacility);
        ShowPrices();

        mView->mBackBtn->onClick = bind(this, &Scene::Close);
        mView->mDecideBtn->onClick = bind(this, &Scene::OnClickedExpantion);
    }

    void ShowPrices() {
        auto needed = [](int count, int held) { return RedIfShort(LocalizedNumberFormat(count), count, held); };
        int coins = Context::GetResourceInfo()->coin;
        String icon = Dialog::IconTag(Dialog::Resource::Coin) + " ";
        mView->mCoins->Set(icon + LocalizedNumberFormat(coins), icon + needed(mFacility.next->need_coin, coins));

        auto permit = GetNeedItem();
        // A plain expansion hides this price and stops here, before the permit is read.
        mView->mPermits->SetActive(bool(permit));
        if (!permit) return;
        auto item = New<HttpRequest::SSvPrize>();
        item->type = PALVO::Server::Define::GameDef::PRIZE_TYPE_ITEM;
        item->id = permit->item_id;
        mView->mPermits->Set(
            item, LocalizedNumberFormat(GetPossessionPermitNum()), needed(permit->num, GetPossessionPermitNum()));
    }

    void OnClickedExpantion() {
        auto& next = *mFacility.next;
        // Permits come before coins, so someone short of both hears only of the permits. With 2
        // needed and 1 held, the request isn't made. For a plain expansion the first half is
        // false, and nothing is counted.
        if (GetNeedItem() && GetPossessionPermitNum() < GetNeedItem()->num)
            return QuickDialog(T("town_expansion_not_enough_rebuild"));
        if (!HasEnufCoin(next.need_coin)) return;
        Sound::PalvoSound::Play(AbName::SE::Town, "SE_TOWN_CONSTRUCTION");
        // A rebuild names the tile that takes the old one's place; a plain expansion sends 0.
        auto request = Api::TownTileScheduleStartLevelUpRequest::Create(mFacility.tile->uniq_id, IsRebuild() ? next.tile_id : 0);
        AddIndependentJob(request, [this](auto reply) { OnStarted(reply); }, {.stays = true});
    }

    void OnStarted(const Ref<wire::Record>& reply) {
        // The coins in the header are held back here, and the dialog's callback plays their
        // change.
        mBuilder->mModel->SetResponse(reply, Money::Later);
        // mFacility isn't fetched anew after the reply, so nextName still gives the building that
        // was just ordered.
        QuickDialog(T(IsRebuild() ? "town_expansion_started_rebuild" : "town_expansion_started_expansion", nextName()),
            [] { Util::Resource::PlayResourceAnim(); });
        Close();
    }

    Facility mFacility;
};

SCREEN("Prefabs/Town/town_expansion")

}  // namespace
}  // namespace Palvo::Scenes::ExpansionDialog
