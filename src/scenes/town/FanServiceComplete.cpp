// An event for the fans is over, and has its gift.
#include "scenes/town/FanServices.h"

#include "engine/ui/Kit.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::FanServiceComplete {
namespace {

using namespace FanService;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitle, text("fan_service_complated"));
    ELEMENT(FanServiceIcon, mIcon);
    ELEMENT(Label, mName);
    ELEMENT(Button, mRecieveBtn, text("fan_service_receive_prize"), filled);
    void Dress() override;
};

// Waits for the gift to be taken. The button sends the request and moves the page below on to
// ItemGet; leaving by the way back goes through SteeringWindow and reports State::Back instead.
class Scene : public SteeringWindow<Builder, View> {
    void Show() override {
        auto service = RunningIn(*mBuilder->mModel);
        mView->mName->SetText(service->name);
        ShowPicture(*mView->mIcon, *service);
        mView->mRecieveBtn->onClick = bind(this, [this, service] { mView->StartRoutine(Receive(service->fan_service_id)); });
    }

    Routine Receive(int id) {
        // The reply goes into the model before mMode is called, so that the model is already up to
        // date when the page below is told to go on.
        mBuilder->mModel->SetResponse(co_await Job(Town::Api::FanServicePrizeRequest::Create(id), {.stays = true}));
        mBuilder->mMode(FanService::State::ItemGet);  // tells the page below to open the gift over this window
        // Not Leave(), which would call mMode a second time after ItemGet was already given.
        CloseWith(kNoResult);
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = Shared::rewardSheet(node(), mTitle);
    put(row(box(sheet, "Icon"), {.top = 16}), mIcon);
    sized(mIcon, 180, 180);
    put(sheet, mName, mRecieveBtn);
    say(mName, 30);
}

SCREEN("Prefabs/Town/town_fanservice_completion")

}  // namespace
}  // namespace Palvo::Scenes::FanServiceComplete
