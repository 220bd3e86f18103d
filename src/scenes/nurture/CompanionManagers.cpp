// The head coaches whom a run can have.
#include "api/Staff.h"
#include "engine/ui/Kit.h"
#include "model/ClManagerData.h"
#include "model/open/Details.h"
#include "model/sort/GetSortList.h"
#include "scenes/humanresource/Managers.h"
#include "scenes/nurture/Run.h"
#include "widgets/ManagerList.h"

namespace Palvo::Scenes::StarChallenge::CompanionSelect::ManagerList {
namespace {

constexpr auto kSortMode = SortFilterManager::Mode::StarChallenge;

struct View : Staff::ManagersView {
    ELEMENT(Scenes::PlayerList::ManagerList, mManagerList);

    void Dress() override { engine::kit::put(DressPage(), mManagerList); }
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // The background's name is handed over by the screen before, through the builder, so it
        // can load alongside the request and needn't wait for the reply.
        LoadBackgroundAndMusic(*this, mBuilder->mBgName);
        // The whole reply is kept, because PopulateManagerList reads hc_list and hc_id from it
        // anew each time it runs.
        AddJob(EventNurtureTeamHeadcoachListRequest::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        mView->mWinTitleTxt->SetText(T("event_starchallenge_companion_sel_manager_list"));
        mView->mSwitchBtn->onClick = bind(this, [this] { mView->mManagerList->NextDispMode(); });
        // PopulateManagerList goes along as the callback, so a new order or filter is applied to
        // the reply at hand, without another request.
        mView->mSortBtn->SetOnClick(
            bind(this, [this] { Staff::SortManagers(kSortMode, bind(this, &Scene::PopulateManagerList)); }));
        PopulateManagerList();
        mView->mManagerList->Keep(mBuilder->mScrollPosSnapshot);
    }

    void PopulateManagerList() {
        auto coaches = GetSortList(Staff::ManagersOf(mResponseCache->hc_list), kSortMode);
        // Only the look of the button is set here, to show whether a filter is on. WithoutNotify
        // keeps that from counting as a change by the user.
        mView->mSortBtn->SetIsOnWithoutNotify(WasSetFilter(kSortMode));
        mView->mManagerList->PopulateList(coaches, mResponseCache->hc_id, bind(this, &Scene::OpenDetail));
    }

    void OpenDetail(const Staff::Manager& coach) {
        auto detail = New<ManagerDetail::Builder>();
        // The detail screen gets the coach who was clicked and this screen's background.
        detail->mManagerData = coach;
        detail->mBgName = mBuilder->mBgName;
        detail->ChangeScene();
    }

    Ref<EventNurtureTeamHeadcoachListResponse> mResponseCache;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_manager_list", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::CompanionSelect::ManagerList
