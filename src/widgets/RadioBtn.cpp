/*
 * Runs a row of tabs of which one is current. SetBtns() fills the toggles and ties each to
 * Choose(), which moves the light, dissolves the screen if wanted and tells the owner.
 * SetCurrentTab() does the lighting for taps and for code alike, without a notice from the
 * toggles, so it can't set off Choose() again. Locks and badges are child nodes, made when first
 * asked for and used again later.
 */
#include "widgets/RadioBtn.h"

#include "api/ColorDef.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Selectable.h"
#include "ui/Afterimage.h"
#include "ui/BadgeObj.h"
#include "ui/EventListener.h"

WIDGET(Palvo::Scenes::Shared::RadioBtn)

namespace Palvo::Scenes::Shared {

void RadioBtn::Dress() {
    using namespace engine::kit;
    row(plate(node(), kTrough), {.x = 4, .y = 4}, 4);
    for (auto& tab : mBtns) {
        room(*tab.node(), {.width = 64, .height = 64, .minWidth = 64, .minHeight = 64, .growX = 1, .growY = 0});
        tab.node()->GetComponent<Image>()->SetColor(kTrough);
        tab.node()->GetComponent<Image>()->SetShape({.radius = 11});
        tab.node()->GetComponent<LayoutGroup>()->SetPadding({.x = 6});
        plate(*tab.node()->Find("On"), kGold, 11);
    }
}

void RadioBtn::SetBtns(const Array<String>& labels, const Callback<int>& chosen, int current) {
    mChosen = chosen;
    // Else SetCurrentTab() below would write the icon labels of an earlier call over the new
    // words.
    mIconLabels = {};
    FillSlots(mBtns, labels, bind(this, [this](Toggle& tab, String& label, int i) {
        tab.SetText(label);
        // The toggle's new value is ignored: a tap that switches the current tab off also leads to
        // Choose(), which lights it again.
        tab.onValueChanged = bind(this, [this, i](bool) { Choose(i); });
    }));
    SetCurrentTab(current);
}

// The three medals share one word. An unknown type is logged and gets no word, so its tab has just
// what IconTag() gives.
static String labelOf(Dialog::Resource type) {
    switch (type) {
        using enum Dialog::Resource;
        case Coin: return T("selectable_icon_coin");
        case CP: return T("selectable_icon_cp");
        case MedalBronze:
        case MedalSilver:
        case MedalGold: return T("selectable_icon_medal");
        case Ring: return T("selectable_icon_ring");
        case Item: return T("selectable_icon_item");
        default: logError("想定外のResourceTypeが指定されています"); return "";
    }
}

void RadioBtn::SetBtnsWithIcon(const Array<Dialog::Resource>& types, const Callback<int>& chosen, int current) {
    auto labels = types.map([](auto type) { return (IconTag(type) + " " + labelOf(type)).trim(); });
    SetBtns(labels, chosen, current);
    mIconLabels = labels;    // after SetBtns(), which empties them
    SetCurrentTab(current);  // once more: with these labels, it darkens the icon of the golden tab
}

void RadioBtn::SetLock(int tab, const String& message) {
    using namespace engine::kit;
    // The tab itself is off while it is locked, so the cover above it has to take the tap and
    // explain why. An empty message unlocks the tab and hides the cover.
    SetEnable(tab, message.empty());
    Node* cover = mBtns[tab]->node().Find("mLockGo");
    if (!cover) {
        cover = &stretched(mBtns[tab]->node(), "mLockGo");
        cover->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
        cover->AddComponent<Image>()->SetColor(kNothing);  // not seen, but it catches the taps
        paint(
            dock(box(*cover, "Lock"), {1, 1}, {-4, -4}, {24, 24}), kNothing, {.icon = "lock", .iconShare = 1, .iconColor = kInk});
    }

    cover->SetActive(!message.empty());
    // Set anew at each call, so the notice has the latest message. The text is captured by value,
    // as the tap comes long after this method has returned.
    EventListener::Get(*cover).mOnClick = unbound([message] {
        auto notice = Dialog::ArgumentType13(message);
        notice->AddScene();
    });
}

void RadioBtn::Choose(int tab) {
    // Worked out before SetCurrentTab(tab) changes mCurrent. From tab 0, a tap on 2 lights 0,
    // dissolves, lights 2 and calls mChosen(2); a tap on 0 merely lights 0 again.
    bool isNew = tab != mCurrent;
    SetCurrentTab(mCurrent);  // the tap has lit the new tab already, but the screen dissolves from the old one
    if (isNew && mDissolves) DaskExtensions::DissolveScreen();
    SetCurrentTab(tab);
    // Last, so that the owner already reads the new tab from CurrentTab().
    if (isNew) mChosen(tab);
}

void RadioBtn::SetCurrentTab(int tab) {
    // Stored unchecked: an index that no tab has leaves the whole row unlit.
    mCurrent = tab;
    for (int i = 0; i < mBtns.size(); ++i) {
        mBtns[i]->SetIsOnWithoutNotify(i == tab);
        mBtns[i]->label()->SetColor(i == tab ? palette::kInk : palette::kFaint);
        // A golden icon would vanish on the golden tab.
        if (String label = mIconLabels.get(i); !label.empty())
            mBtns[i]->SetText(i == tab ? ColorExt::color(label, palette::kInk) : label);
    }
}

void RadioBtn::SetEnable(int tab, bool enabled) { mBtns[tab]->SetInteractable(enabled); }

BadgeObj& RadioBtn::Badge(int tab) {
    Node& button = mBtns[tab]->node();
    // Looks among inactive nodes too, or a hidden badge would get a second one beside it.
    auto* badge = button.GetComponentInChildren<BadgeObj>(Node::kWithInactive);
    if (badge) return *badge;
    Node* made = Node::Create("mBadge", &button);
    made->SetAnchoredPosition({-12, 0});  // further right, the next tab would cover a part of it
    return *made->AddComponent<BadgeObj>();
}

}  // namespace Palvo::Scenes::Shared
