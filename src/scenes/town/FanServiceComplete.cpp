#include "scenes/town/FanServices.h"

namespace Palvo::Scenes::FanServiceComplete {
namespace {

using namespace FanService;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("fan_service_complated"));
    ELEMENT(FanServiceIcon, mIcon, span(1), tall(180));
    ELEMENT(Label, mName);
    ELEMENT(Button, mRecieveBtn, text("fan_service_receive_prize"), filled);
};

class Scene : public SteeringWindow<Builder, View> {
    void Show() override {
        auto service = RunningIn(*mBuilder->mModel);
        mView->mName->SetText(service->name);
        mView->mIcon->UpdateContents(service->fan_service_id, true, false);
        mView->mRecieveBtn->onClick = bind(this, [this, service] { mView->StartRoutine(Receive(service->fan_service_id)); });
    }

    Routine Receive(int id) {
        mBuilder->mModel->SetResponse(co_await Job(Town::Api::FanServicePrizeRequest::Create(id), {.stays = true}));
        Leave(FanService::State::ItemGet);
    }
};

SCREEN("Prefabs/Town/town_fanservice_completion")

}  // namespace
}  // namespace Palvo::Scenes::FanServiceComplete
