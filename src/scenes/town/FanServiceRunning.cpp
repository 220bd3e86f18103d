// An event for the fans is under way; CP end it at once.
#include "scenes/town/FanServices.h"

#include "widgets/CountDownTimer.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::FanServiceRunning {
namespace {

using namespace FanService;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("fan_service_executing"));
    ELEMENT(FanServiceIcon, mIcon, span(1), tall(180));
    ELEMENT(Label, mName);
    ELEMENT(Label, mTimeLbl, text("fan_service_remain_time"), note);
    ELEMENT(Shared::CountDownTimer, mTimer, large, say(""), span(1));
    ELEMENT(Button, mBackBtn, text("common_back"), bottom, span(.5f), wayOut);
    ELEMENT(Button, mDetailBtn, text("fan_service_execte_detail"), bottom, span(.5f));
    ELEMENT(Shared::PricedButton, mImmidiateBtn, text("fan_service_execte_immediate"), filled, bottom, span(1));
};

// The service ends here either when the timer runs out or when CP are paid. Both paths meet in
// OnComplete(), which closes the window and hands State::Complete to the page below.
class Scene : public SteeringWindow<Builder, View> {
    // Looked up through the model at each call and not kept, so a tap works with the price that
    // the model holds at that moment.
    auto& running() const { return *mBuilder->mModel->Data->exec_fan_service; }

    void Show() override {
        auto service = RunningIn(*mBuilder->mModel);
        mView->mName->SetText(service->name);
        ShowPicture(*mView->mIcon, *service);
        const String onlyTheTime;  // without words around it
        mView->mTimer->StartTimer(
            int64_t(running().end_tm), onlyTheTime, T("fan_service_execute_complate"), bind(this, &Scene::OnComplete));
        mView->mBackBtn->onClick = bind(this, &Scene::Close);
        // The handler holds its own Ref to the service and uses nothing of this scene.
        mView->mDetailBtn->onClick = unbound([service] { OpenDetail(service); });
        mView->mImmidiateBtn->SetPrice(
            Dialog::IconTag(Dialog::Resource::CP) + " " + LocalizedNumberFormat4Cost(running().immediate_cp));
        mView->mImmidiateBtn->onClick = bind(this, &Scene::OnClickedImmidiate);
    }

    void OnComplete() { Leave(FanService::State::Complete); }

    Routine OnClickedImmidiate() {
        // Price and id are taken before the question, so that the amount the user agrees to is the
        // one checked against the CP held, even if the model changes while the question is open.
        int price = running().immediate_cp;
        int id = RunningIn(*mBuilder->mModel)->fan_service_id;
        String question = T("fan_service_comfirm_msg_immidiate", price);
        if (!co_await Confirm(Dialog::ArgumentType6(question))) co_return;

        if (isLeaving || !HasEnufCp(price)) co_return;  // the service may have ended by itself meanwhile
        mBuilder->mModel->SetRunningFanService(co_await Job(Town::Api::FanServiceImmediateRequest::Create(id), {.stays = true}));
        QuickDialog(T("fan_service_immidiate_complated"));
        // The model already has the server's answer by now, so the page below goes on from the new
        // state.
        OnComplete();
    }
};

SCREEN("Prefabs/Town/town_fanservice_running")

}  // namespace
}  // namespace Palvo::Scenes::FanServiceRunning
