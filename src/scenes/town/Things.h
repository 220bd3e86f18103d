#pragma once

// Lists of the tenants of the stadium and the equipment of the clubhouse.

#include "scenes/town/Town.h"
#include "widgets/CardGrid.h"
#include "widgets/Icons.h"

namespace Palvo::Scenes::Town {

// A thing that is placed, or some in stock. With neither, the item is the free place for the next one.
struct ThingItem : Object {
    int id = 0, stock = 0;
    Ref<Api::SSvClubhouseEquipmentBuild> build;
    bool hasComboMark = false;
};

struct ThingCell : Component, OwnLook {
    ELEMENT(EquipmentIcon, mIcon);
    ELEMENT(Label, mRemain, say(""));  // how long a placed thing stays, or the name of one in stock
    ELEMENT(Node, mUseAutoSet);        // marks a placed thing that is renewed from stock by itself
    ELEMENT(Label, mUseAutoSetTxt, text("eq_list_auto_mark"));
    ELEMENT(Button, mAdditionButton, text("eq_add_add_btn"));
    Callback<> mOnClick;

    void SetCursor(bool isChosen) { mIcon->SetCursor(isChosen); }
    void Dress() override;
};

class ThingGrid : public Shared::CardGrid<ThingCell, ThingItem> {
public:
    ThingGrid(ListView* list, Shared::ContextMenu* menu, const Ref<TownModel>& model, Type type)
        : CardGrid(list, menu), mModel(model), mType(type) {}
    void OpenDetail(const Item& item) const;
    Callback<> mOnAddition;

private:
    void Fill(ThingCell& cell, const Item& item) override;
    int64_t IdOf(const ThingItem& item) const override { return item.id; }
    Ref<TownModel> mModel;
    Type mType;
};

// Describes the thing that is chosen, and covers what its parent shows.
struct EqDetail : Component, OwnLook {
    ELEMENT(EquipmentIcon, mIcon);
    ELEMENT(Label, mEqNameTXt);
    ELEMENT(Label, mCostTxt);
    ELEMENT(Label[3], mTitles);
    ELEMENT(Label[3], mValues);

    void UpdateView(Type type, const Ref<ThingItem>& item);  // no item fades it out
    void Dress() override;

private:
    Ref<ThingItem> mShown;
};

}  // namespace Palvo::Scenes::Town
