#include "scenes/town/FanServices.h"

namespace Palvo::Scenes::FanServiceDetail {
namespace {

using namespace FanService;

constexpr int kRatePerPercent = 100;

struct AvailableItem : Component {
    ELEMENT(Label, mAvailableItem, span(.75f));
    ELEMENT(Label, mRate, span(.25f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Summary, mSummary);
    ELEMENT(Label, mAvailableItemText, text("fan_service_available_item"), note, span(.72f));
    ELEMENT(Label, mRateText, text("fan_service_rate"), note, span(.28f));
    ELEMENT(List<AvailableItem>, mScrollView);
    ELEMENT(Button, mCloseBtn, text("common_close"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        Service& service = *mBuilder->mFanServiceDetail;
        mView->mSummary->UpdateView(service);
        mView->mScrollView.Show(service.prize_list, [](AvailableItem& row, Town::Api::SSvFanServicePrize& prize) {
            row.mAvailableItem->SetText(PrizeLine(prize));
            row.mRate->SetText(T("fan_service_rate_value", prize.rate / kRatePerPercent));
        });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/Town/town_fanservice_service_details")

}  // namespace
}  // namespace Palvo::Scenes::FanServiceDetail
