// What an event for the fans can bring, and how likely.
#include "engine/ui/Table.h"
#include "scenes/town/FanServices.h"

namespace Palvo::Scenes::FanServiceDetail {
namespace {

using namespace FanService;

// Rates come in hundredths of a percent: 2500 / 100 is shown as 25.
constexpr int kRatePerPercent = 100;
// Used by the headings and by the rows alike, so that the rates stay in line below their title.
constexpr float kRateWidth = 120;

struct AvailableItem : Component, OwnLook {
    ELEMENT(Label, mAvailableItem);
    ELEMENT(Label, mRate);

    void Dress() override {
        engine::kit::tableRow(node(), {{.element = mAvailableItem, .align = engine::kit::kLeft}, {mRate, kRateWidth}});
    }
};

struct Titles : Component, OwnLook {
    ELEMENT(Label, mAvailableItemText, text("fan_service_available_item"));
    ELEMENT(Label, mRateText, text("fan_service_rate"));

    void Dress() override {
        engine::kit::tableRow(node(), {{.element = mAvailableItemText, .align = engine::kit::kLeft}, {mRateText, kRateWidth}},
            engine::kit::kHeadings);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(FanService::Summary, mSummary);
    ELEMENT(Titles, mTitles);
    ELEMENT(List<AvailableItem>, mScrollView);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

// Shows the one service that the opener has put into mFanServiceDetail. It is dereferenced at
// once, so it must be set before AddScene(), as OpenDetail() does.
class Scene : public Screen<Builder, View> {
    void Show() override {
        Service& service = *mBuilder->mFanServiceDetail;
        mView->mSummary->UpdateView(service);
        engine::kit::asTable(*mView->mScrollView);
        // Sets both texts of the row for its prize, so nothing in a row depends on what it showed
        // before.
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
