#include "widgets/RadioBtn.h"

#include "engine/Node.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Selectable.h"
#include "ui/BadgeObj.h"

WIDGET(Palvo::Scenes::Shared::RadioBtn)

namespace Palvo::Scenes::Shared {

void RadioBtn::SetBtns(const Array<String>& labels, const Callback<int>& chosen, int current) {
    mChosen = chosen;
    FillSlots(mBtns, labels, bind(this, [this, share = 1.f / float(labels.size())](Toggle& tab, String& label, int i) {
        tab.SetText(label);
        auto& room = *tab.node().GetOrAddComponent<LayoutElement>();
        room.SetSpan(share);
        room.SetMin({-1, room.preferred().y});
        tab.onValueChanged = bind(this, [this, i](bool) { Choose(i); });
    }));
    SetCurrentTab(current);
}

void RadioBtn::Choose(int tab) {
    bool isNew = tab != mCurrent;
    SetCurrentTab(tab);
    if (isNew) mChosen(tab);
}

void RadioBtn::SetCurrentTab(int tab) {
    mCurrent = tab;
    for (int i = 0; i < mBtns.size(); ++i) mBtns[i]->SetIsOnWithoutNotify(i == tab);
}

void RadioBtn::SetEnable(int tab, bool enabled) { mBtns[tab]->SetInteractable(enabled); }

BadgeObj& RadioBtn::Badge(int tab) {
    Node& button = mBtns[tab]->node();
    auto* badge = button.GetComponentInChildren<BadgeObj>(true);
    return badge ? *badge : *Node::Create("mBadge", &button)->AddComponent<BadgeObj>();
}

}  // namespace Palvo::Scenes::Shared
