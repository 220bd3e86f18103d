// The combos of equipment that are in effect.
#include "scenes/town/Town.h"

#include "widgets/Icons.h"

namespace Palvo::Scenes::TownCombo {
namespace {

using namespace Town;

// One combo in the list. The four icons take a quarter of the width each, so together they fill
// one row.
struct ComboCell : Component {
    ELEMENT(Label, mNameLbl, text("combo_name_lbl"));
    ELEMENT(Label, mName);
    ELEMENT(Label, mEffectLbl, text("combo_eff_lbl"));
    ELEMENT(Label, mEffect);
    ELEMENT(Label, mConditionLbl, text("combo_cond_lbl"), note);
    ELEMENT(EquipmentIcon[4], mIcons, span(.25f), tall(110));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("combo_list_title"));
    ELEMENT(List<ComboCell>, mComboList, text("combo_list_empty"));
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        Array<ComboInfo> combos(0);
        for (int id : mBuilder->mComboIds) {
            // An id that ComboOf() answers with a combo whose own id is 0 is logged and left out,
            // so the list can be shorter than mComboIds.
            if (ComboInfo combo = ComboOf(mBuilder->mType, id); combo.id) combos.add(combo);
            else logWarning(KindOf(mBuilder->mType).unknownComboLog);
        }
        mView->mComboList.Show(combos, bind(this, &Scene::Fill));
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    // Bound as the callback of the list, which hands it a cell and the combo to write into it.
    void Fill(ComboCell& cell, ComboInfo& combo) {
        cell.mName->SetText(combo.name);
        cell.mEffect->SetText(combo.info);
        // The members are ids of things; the building's row in the table turns each into the name
        // of its picture, so one screen serves tenants and equipment alike.
        FillSlots(cell.mIcons, combo.members, bind(this, [this](EquipmentIcon& icon, int& id) {
            icon.UpdateContents(KindOf(mBuilder->mType).icon(id), kNoCaption);
        }));
    }
};

SCREEN("Prefabs/Town/town_stadium_combo")

}  // namespace
}  // namespace Palvo::Scenes::TownCombo
