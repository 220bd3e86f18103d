// CP end a construction at once.
#include "scenes/town/Town.h"

#include "api/MasterItem.h"
#include "api/Prize.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "model/open/Shop.h"
#include "shell/Legal.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "widgets/Price.h"

namespace Palvo::Scenes::ImmediateConstruction {
namespace {

using namespace Town;

constexpr int kShopItem = 30;  // the entry of the shop that says how many CP this takes

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mName, heading);
    ELEMENT(RawImage, mPicture, span(1), tall(250), icon("building"));
    ELEMENT(Label, mMessage);
    ELEMENT(Label, mVKQLawText, note, say(""));  // what the law wants said before CP are spent
    ELEMENT(Shared::Price, mPrice);
    ELEMENT(Button, mDecideBtn, text("town_expansion_dicision"));
    ELEMENT(Button, mBackBtn, text("town_expansion_back"), wayOut);
};

// Show() takes the schedule and the price once; the tap then works with these two, and only the CP
// held are read anew.
class Scene : public Screen<Builder, View> {
    void Show() override {
        Facility facility = mBuilder->mModel->Get(mBuilder->mType);
        auto offer = HttpRequest::ExtGetShopItem(kShopItem);
        int held = Context::GetResourceInfo()->cp;
        mSchedule = facility.schedule;
        // Without an offer the price is 0, which would pass the check for enough CP. The button is
        // therefore switched off below, and a hyphen is asked for in place of the price.
        mNeedCP = offer ? offer->price : 0;

        LoadAsync(*mView->mPicture, KindOf(mBuilder->mType).windowPicture(facility.tile->fin_tile_id));
        mView->mName->SetText(
            T("town_expansion_name", HttpRequest::GetTownTileName(mSchedule->view_tile_id), mSchedule->view_tile_lv));
        mView->mMessage->SetText(offer ? T("stadium_immediate_build_confirm", LocalizedNumberFormat(mNeedCP))
                                       : T("stadium_immediate_build_unavailable"));

        String icon = Dialog::IconTag(Dialog::Resource::CP) + " ";
        bool useHyphen = !offer;  // in place of the price
        String price = LocalizedNumberFormat4Cost(mNeedCP, useHyphen);
        // First what the user has, then what it takes. With 20 CP held and a price of 30, the
        // price is the one to turn red.
        mView->mPrice->Set(icon + LocalizedNumberFormat(held), icon + RedIfShort(price, mNeedCP, held));

        mView->mVKQLawText->SetText(String::join("\n", Legal::CpNotice()));
        mView->mBackBtn->onClick = bind(this, &Scene::Close);
        // Stays on when the CP are too few, since the tap then offers the way to the shop.
        mView->mDecideBtn->SetInteractable(bool(offer));
        mView->mDecideBtn->onClick = bind(this, &Scene::OnClickedImmidiate);
    }

    Routine OnClickedImmidiate() {
        // Asks again for the CP held, because the number from Show() may be out of date by the
        // time of the tap. Exactly the price is enough: 30 held for 30 goes through.
        if (Context::GetResourceInfo()->cp < mNeedCP) {
            if (co_await Confirm(Dialog::ArgumentType5(T("stadium_cp_not_enough")))) New<CpShop::Builder>()->ChangeScene();
            co_return;
        }
        Sound::PalvoSound::Play(AbName::SE::Town, "SE_TOWN_CONSTRUCTION");
        auto reply = co_await Job(Api::TownTileScheduleImmediateRequest::Create(mSchedule->sche_uniq_id), {.stays = true});
        // The page below shows the finished building, and the header what is left, once the user has read this notice.
        QuickDialog(T("stadium_complete_immediate_build"),
            unbound([model = mBuilder->mModel, reply] { model->SetResponse(reply, Money::CountedUp); }));
        // Does not wait for the notice to be read. The handler above can still run afterwards,
        // because it holds the model and the reply itself and nothing of this scene.
        Close();
    }

    Ref<HttpRequest::SSvBuildSchedule> mSchedule;
    int mNeedCP = 0;
};

SCREEN("Prefabs/Town/town_immediate_construction")

}  // namespace
}  // namespace Palvo::Scenes::ImmediateConstruction
