#pragma once

#include "model/ClWearData.h"
#include "model/sort/SortSetting.h"
#include "widgets/CardGrid.h"
#include "widgets/Tag.h"
#include "widgets/cards/WearDetailShield.h"

class Button;
class ToggleNoReactIsOn;

namespace Palvo::Scenes::Wear {

String PartName(int part);  // 1 is utility, 2 is head, 3 is foot
Array<String> PartNames();
// How many wears of a part there are, of how many there may be.
String ListTitle(int part, int count, const Array<int>& wearCountMax);

// Fills a card, with who wears it.
void ShowWear(
    WearDetailShield& card, const Ref<ClWearData>& wear, WearDetailShield::DisplayMode mode = WearDetailShield::WearType);

// The part of the body that a wear is for.
class WearIconPart : public Tag {
public:
    void SetPartIcon(int part);
};

// Wears to choose from.
class WearList : public Shared::CardGrid<WearDetailShield, ClWearData> {
public:
    using CardGrid::CardGrid;

    bool mFollowsSorting = true;  // whether cards show what they have just been sorted by

    void SetDispMode(WearDetailShield::DisplayMode mode);
    void NextDispMode();
    void SetRemoveMode(bool isOn);  // for taking gear off players: covers what nobody wears
    // Gives the list its two buttons. `sorted` is called when the user has chosen another order or a filter.
    void SetControls(ToggleNoReactIsOn& sortBtn, Button& switchBtn, SortFilterWear::Mode mode, const Callback<>& sorted);

protected:
    void Fill(WearDetailShield& card, const Item& wear) override;
    int64_t IdOf(const ClWearData& wear) const override { return wear.uniqId; }

private:
    void FollowSortTerm(SortFilterWear::SortTerm term);

    WearDetailShield::DisplayMode mDispMode = WearDetailShield::WearType;
    bool mIsRemoveMode = false;
};

}  // namespace Palvo::Scenes::Wear
