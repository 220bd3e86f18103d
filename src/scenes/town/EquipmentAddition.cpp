// What the stadium or the clubhouse could still have: one piece is chosen, and set up.
#include "scenes/town/Things.h"

#include "engine/ui/Kit.h"
#include "shell/Resource.h"
#include "widgets/EmptyPlace.h"

namespace Palvo::Scenes::TownStadiumEquipmentAddition {
namespace {

using namespace Town;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTtlTxt, text("eq_add_ttl"));
    ELEMENT(Node, mTop);
    ELEMENT(Shared::EmptyPlace, mEmptyPlace);
    ELEMENT(EqDetail, mEqDetail);
    ELEMENT(Label, mCostTxt);
    ELEMENT(List<ThingCell>, mScrollRect, columns(4), text("eq_add_no_item"), icon("cube"));
    ELEMENT(Shared::ContextMenu, mContextMenu);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    using Item = Ref<ThingItem>;

    // How much of the building is taken up by what stands there and, if there is one, by this item.
    int costWith(const Item& item) const { return mFacility.usedCost + (item ? ThingOf(mBuilder->mType, item->id).cost : 0); }

    void Show() override {
        mGrid = New<ThingGrid>(mView->mScrollRect, mView->mContextMenu, mBuilder->mModel, mBuilder->mType);
        mGrid->mOnSelect = bind(this, [this](const Item& item) {
            mView->mEqDetail->UpdateView(mBuilder->mType, item);
            UpdateCostTxt(item);
        });
        mGrid->mMenuOf = [this](const Item& item) -> ThingGrid::Menu {
            bool fits = costWith(item) <= mFacility.tile->max_cost;
            return {{T("eq_add_context_menu_setup"), bind(this, [this, item] { SetUp(item->id); }), fits},
                {T("eq_add_context_menu_detail"), bind(this, [this, item] { mGrid->OpenDetail(item); })}};
        };
        mView->mEmptyPlace->Say("building-o", T("eq_add_hint"));
        mView->mEqDetail->SetActive(false);
        DataRefresh();
    }

    // After a cancelled question about an item, its menu opens again.
    void OnResumeScene() override { mGrid->ReopenMenu(); }

    void DataRefresh() {
        mFacility = mBuilder->mModel->Get(mBuilder->mType);
        mGrid->Update(mFacility.held.map([](auto& hold) {
            auto item = New<ThingItem>();
            item->id = hold->equipment_id;
            item->stock = hold->num;
            return item;
        }));
        mView->mScrollRect->Keep(mPlace);
        UpdateCostTxt(nullptr);
    }

    void UpdateCostTxt(const Item& added) {
        int cost = costWith(added);
        int most = mFacility.tile->max_cost;
        mView->mCostTxt->SetText(T("eq_add_total_cost_min_max", RedIfShort(LocalizedNumberFormat(cost), cost, most), most));
    }

    void SetUp(int id) {
        auto question = With<TownEquipmentAdditionComfirm::Builder>(mBuilder->mModel, mBuilder->mType);
        question->mId = id;
        question->mOnFinishedAddition = bind(this, [this] {
            DataRefresh();
            Util::Resource::PlayResourceAnim();
        });
        question->AddScene();
    }

    Facility mFacility;
    Ref<ThingGrid> mGrid;
    Ref<ListPlace> mPlace = New<ListPlace>();
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    plate(node(), kNavy, 0);  // the facility's page must not shine through
    Node& all = page(node());
    titleLine(all, mTtlTxt);
    put(all, mTop);

    // The panel on top is as high without a piece as with one, or the list would slide away under the finger that taps it.
    put(column(*mTop.node(), {}, 0), mEmptyPlace, mEqDetail);
    room(*mTop.node(), {.width = 1, .height = 250, .growX = 1, .growY = 0});
    mEmptyPlace->CoverPanel();  // mEqDetail lies over it, once a piece is chosen

    Node& cost = row(plate(box(all)), {.x = 20, .y = 10});
    put(cost, mCostTxt);
    say(mCostTxt, 30);
    put(all, mScrollRect);
    room(*mScrollRect.node(), {.width = 1, .height = 200, .growX = 1, .growY = 1});
    mScrollRect->fitsItems = false;  // a single row with few items begins at the left edge
}

SCREEN("Prefabs/Town/town_stadium_equipment_addition", .tab = Header::HumanAffair)

}  // namespace
}  // namespace Palvo::Scenes::TownStadiumEquipmentAddition
