// Managers who would come to the club: each has a row with all that he brings.
#include "api/HumanRsrc.h"
#include "engine/ui/ListView.h"
#include "model/ApplyReply.h"
#include "model/sort/GetSortList.h"
#include "scenes/humanresource/BriefDetail.h"
#include "scenes/humanresource/Managers.h"
#include "scenes/humanresource/Staff.h"
#include "shell/Guide.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"

namespace Palvo::Scenes::ManagerContract20 {
namespace {

using ManagerContract::BriefDetail;

ManagerDetailShield::DisplayMode gDispMode = ManagerDetailShield::Face;  // kept from visit to visit

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTitle, text("human_rsrc_scout_headcoach"));
    ELEMENT(List<BriefDetail>, mScrollRect, text("human_rsrc_headcoach_warning"), icon("handshake-o"));
    ELEMENT(ToggleNoReactIsOn, mSortBtn, text("player_list_sort_btn"), heading);
    ELEMENT(Button, mSwitchBtn, text("player_list_switch_btn"), heading);
};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        bool canLeave = !Staff::IsAnyTutorial();
        settings.back = canLeave;
        settings.tabs = canLeave;
        settings.menu = canLeave;
    }

    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        Staff::LoadOffice(*this);
        mBuilder->mOneTimeSceneInitData = nullptr;  // the offers that the last signing has left: the server now sends newer ones
        AddJob(HttpRequest::HumanRsrc::HRHeadcoachOfferRequest::Create(), [this](auto reply) {
            ApplyReply(*reply);
            mOffers = reply->offer_list;
            mGuide = reply->guide;
        });
    }

    void Show() override {
        mView->mSortBtn->SetOnClick(
            bind(this, [this] { Staff::SortManagers(mBuilder->mSortFilterMode, bind(this, &Scene::PopulateManagerList)); }));
        mView->mSwitchBtn->onClick = bind(this, [this] {
            DaskExtensions::DissolveScreen();
            gDispMode = ManagerDetailShield::GetNextDispMode(gDispMode);
            mView->mScrollRect->Refresh();
        });
        PopulateManagerList();
        Staff::WelcomeManager(*mBuilder);  // the one whom the user has just signed, if any
        mView->StartRoutine(PlayGuide(mGuide, PointsAt(*this, [this](int request) -> Node* {
            auto* first = mView->mScrollRect.row(0);
            if (!first) return nullptr;
            Node* part = first->PartFor(request);
            return part ? part : Palvo::Base::Drama::LogUnknownRequest(request, "スカウトでは");
        })));
    }

    void OnResumeScene() override {
        // When the user has signed a manager in the window above, it leaves the server's reply here, with the other offers.
        auto contract = std::exchange(mBuilder->mOneTimeSceneInitData, nullptr);
        if (!contract) return;
        mOffers = contract->offer_list;
        PopulateManagerList();
    }

    void PopulateManagerList() {
        mView->mScrollRect.Show(GetSortList(Staff::ManagersOf(mOffers), mBuilder->mSortFilterMode), bind(this, &Scene::Fill));
        mView->mSortBtn->SetIsOnWithoutNotify(WasSetFilter(mBuilder->mSortFilterMode));
    }

    void Fill(BriefDetail& row, ClManagerData& data) {
        Staff::Manager manager(&data);
        row.PopulateListShow(manager, Staff::OfferOf(mOffers, manager), gDispMode);
        row.SetOnClick(bind(this, [this, manager] { Staff::ConfirmContract(manager, mOffers); }));
    }

    Staff::Offers mOffers;
    Ref<HttpRequest::SSvGameGuide> mGuide;
};

SCREEN("Prefabs/HumanResources/scout_acquire_free_v20", .tab = Header::Scout)

}  // namespace
}  // namespace Palvo::Scenes::ManagerContract20
