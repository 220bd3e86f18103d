// Asks before a manager is signed.
#include "api/HumanRsrc.h"
#include "api/MasterCoach.h"
#include "api/Prize.h"
#include "model/ApplyReply.h"
#include "model/open/Details.h"
#include "scenes/humanresource/AgreementView.h"
#include "scenes/humanresource/Staff.h"
#include "shell/Achievement.h"
#include "shell/Resource.h"
#include "widgets/cards/ManagerDetailShield.h"

namespace Palvo::Scenes::ManagerConfirmation {
namespace {

struct View : AgreementView {
    ELEMENT(ManagerDetailShield, mShield);
    void Dress() override { DressAround(mShield); }
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& manager = mBuilder->mManagerData;
        auto& cost = mBuilder->mOfferManager->cost;
        mView->mShield->PopulateData(manager);
        mView->mShield->SetTouchable(false);
        mView->ShowTerms(manager->ManagerBase->name, Staff::Price(cost), cost ? cost->num : 0);
        mView->mScoutBtn->onClick = bind(this, &Scene::OnScoutBtnClick);
        mView->mDetailBtn->onClick = unbound([manager] { Open::Detail(manager); });
        mView->mBkBtn->onClick = bind(this, &Scene::Close);
    }

    Routine OnScoutBtnClick() {
        auto request = HttpRequest::HumanRsrc::HRHeadcoachOfferExecRequest::Create(mBuilder->mOfferManager->headcoach_offer_id);
        auto reply = co_await Job(request, {.stays = true});
        SetBackKeyType(Disable);  // the window leads on by itself, once the money has been counted
        ApplyReply(*reply, Money::Kept);
        Palvo::Base::Achievement::Manager::Report(reply->achievement_list);
        auto* offers = BuilderFromPreviousScene<ManagerOffers>();  // the list below this window, if one has opened it
        if (offers) offers->mOneTimeSceneInitData = reply;
        co_await Util::Resource::CountMoney(reply->resource);

        // After a story, the list welcomes the manager. Without a story or a list, this window does.
        String name = mBuilder->mManagerData->ManagerBase->name;
        if (!reply->skit || !offers) {
            QuickDialog(T("manager_contract_joined_the_club_dialog", name));
            co_return Close();
        }
        offers->mSignedName = name;
        Staff::TellSigning(reply->skit);
    }
};

SCREEN("Prefabs/HumanResources/win_scout_agreement_details")

}  // namespace
}  // namespace Palvo::Scenes::ManagerConfirmation
