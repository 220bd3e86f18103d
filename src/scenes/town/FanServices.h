#pragma once

// What the screens of the fan services share. These are events for the fans.

#include "common/DaskExt.h"
#include "scenes/town/Town.h"
#include "ui/CellParts2Steps.h"
#include "widgets/Icons.h"

namespace Palvo::Scenes::FanService {

using Service = Town::Api::SSvFanServiceDetail;

// The picture of a service, where nothing can be done with it.
inline void ShowPicture(FanServiceIcon& icon, const Service& service) {
    constexpr bool kInColor = true, kTouchable = false;
    icon.UpdateContents(service.fan_service_id, kInColor, kTouchable);
}

// A service with its time, how often it can be had, and its price.
struct Summary : Component {
    ELEMENT(FanServiceIcon, mIcon, span(.22f), tall(110));
    ELEMENT(Label, mServiceNameText, heading, span(.78f));
    ELEMENT(CellParts2Steps, mRequiredTimeCP2S, span(.5f));
    ELEMENT(CellParts2Steps, mExecutableNumCP2S, span(.5f));
    ELEMENT(CellParts2Steps, mRequiredPointCP2S, span(.5f));

    void UpdateView(const Service& service) {
        ShowPicture(*mIcon, service);
        mServiceNameText->SetText(service.name);
        mRequiredTimeCP2S->UpdateView(T("fan_service_required_time"), DaskExtensions::MinToStr(service.minutes));
        mExecutableNumCP2S->UpdateView(T("fan_service_executable_num"), LocalizedNumberFormat(service.remain_count));
        mRequiredPointCP2S->UpdateView(
            T("fan_service_required_point"), service.cost_cp < 1 ? T("fan_service_fspt", LocalizedNumberFormat(service.cost_pt))
                                                                 : T("fan_service_cp", LocalizedNumberFormat(service.cost_cp)));
    }
};

inline String PrizeLine(const Town::Api::SSvFanServicePrize& prize) { return T("fan_service_item_name", prize.name, prize.num); }

inline void OpenDetail(const Ref<Service>& service) {
    auto detail = New<FanServiceDetail::Builder>();
    detail->mFanServiceDetail = service;
    detail->AddScene();
}

// The record of the service that runs; a blank one if the server has left it out.
inline Ref<Service> RunningIn(const Town::TownModel& model) {
    auto& data = model.Data->exec_fan_service->data;
    return data ? data : New<Service>();
}

// A window over the screen of all services, while one runs or waits to be collected. However the window closes, it tells that
// screen how to go on.
template <class Builder, class View>
class SteeringWindow : public Screen<Builder, View> {
protected:
    void Leave(State next) {
        this->CloseWith(this->kNoResult, unbound([goOn = this->mBuilder->mMode, next] { goOn(next); }));
    }
    void OnBack2PreviousScene() override { Leave(State::Back); }
};

}  // namespace Palvo::Scenes::FanService
