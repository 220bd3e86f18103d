#include "shell/header/BtmTab.h"

#include "engine/ui.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "ui/BadgeObj.h"
#include "ui/Words.h"
#include "widgets/Postit.h"

WIDGET(BtmTab)

using namespace Palvo;

constexpr Color kChosen = palette::kGold, kOther = palette::kSoft;
constexpr Vec2 kBadge = {-10, -36};  // under the notes, the neighbours' too

static Node& atTop(Node& tab, const char* name) {
    Node* made = Node::Create(name, &tab);
    made->AddComponent<LayoutElement>()->SetIgnoreLayout(true);
    made->SetAnchorMin({.5f, 1});
    made->SetAnchorMax({.5f, 1});
    return *made;
}

void BtmTab::OnCreate() {
    label()->SetKey("footer_" + node().name());
    mBadge = atTop(node(), "mBadge").AddComponent<BadgeObj>();
    mBadge->node().SetAnchoredPosition(kBadge);
    mNote = atTop(node(), "mNote").AddComponent<Postit>();
    mNote->SetStyle({.size = 18, .style = FontStyle::Bold, .color = palette::kInk, .wrap = false});
    mNote->node().AddComponent<ContentSizeFitter>()->horizontal = true;
}

void BtmTab::OnSelect(bool isSelected) {
    Color color = isSelected ? kChosen : kOther;
    label()->SetColor(color);
    auto* icon = node().Find("Icon")->GetComponent<Image>();
    Shape shape = icon->shape();
    shape.iconColor = color;
    icon->SetShape(shape);
}

void BtmTab::SetBadge(int badgeKey) {
    if (mBadge) mBadge->SetKey(badgeKey);  // not before it has been seen
}

void BtmTab::SetNote(int64_t until, const String& words) {
    mUntil = until;
    mWords = words;
}

void BtmTab::OnFrame() {
    int64_t left = Context::GetTimeEstimate(mUntil, false);
    bool isCovered = AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE;  // the footer is, up to its notes
    bool shows = mUntil > 0 && left >= 0 && !isCovered;
    mNote->SetActive(shows);
    if (!shows) return;
    if (mWords) return mNote->ShowNormal(mWords);

    bool isSale = mSaleUntil > 0 && Context::GetTimeEstimate(mSaleUntil, false) >= 0;
    String rest = TimeSpanExtentions::ToDisplayFormat(left, TimeSpanExtentions::REMAIN_TIME_ALL);
    mNote->ShowNormal(T(isSale ? "home_shop_sale" : "home_shop_offer", rest));
}
