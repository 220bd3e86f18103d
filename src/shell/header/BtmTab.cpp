/*
 * Draws a footer tab with its badge, its note and the mark of a sale. The setters for notes and
 * offers only store words and end times; OnFrame() compares these with the server's clock and
 * decides each frame what is seen, a countdown going before words. Colours depend on two flags,
 * selected and free, and are repainted when either is set. OnCreate() has to run before the
 * painting and the frames, as it makes the parts they use.
 */
#include "shell/header/BtmTab.h"

#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "ui/BadgeObj.h"
#include "ui/Words.h"
#include "widgets/Postit.h"

WIDGET(BtmTab)

using namespace Palvo;

constexpr Color kUnselected = Color::hex(0xB6B6B6), kUnselectedFree = Color::hex(0x0DD0E7);
constexpr std::pair<const char*, const char*> kIcons[] = {{"Home", "home"}, {"HumanAffair", "handshake-o"},
    {"TeamFormation", "users"}, {"Scout", "user-plus"}, {"Shop", "shopping-cart"}, {"Menu", "bars"}};
constexpr Vec2 kBadge = {-10, -36};  // lower than the notes, since those of the neighbours may reach over here

// Both anchors are the same point, the middle of the tab's top edge, so the node keeps its own
// size when the tab's width changes. It ignores the layout, or it would push the tab's icon and
// label aside.
static Node& atTop(Node& tab, const char* name) {
    Node* made = Node::Create(name, &tab);
    made->AddComponent<LayoutElement>()->SetIgnoreLayout(true);
    made->SetAnchorMin({.5f, 1});
    made->SetAnchorMax({.5f, 1});
    return *made;
}

static Postit* postit(Node& place) {
    auto* made = place.AddComponent<Postit>();
    made->SetStyle({.size = 18, .style = FontStyle::Bold, .color = palette::kInk, .wrap = false});
    made->SetMargin({8, 8});
    place.AddComponent<ContentSizeFitter>()->horizontal = true;
    return made;
}

void BtmTab::OnCreate() {
    // The node's name picks both the text and the icon: "Scout" gives the key footer_Scout and the
    // icon user-plus. Renaming a node therefore changes both.
    label()->SetKey("footer_" + node().name());
    for (auto& [facility, icon] : kIcons)
        if (node().name() == facility) engine::kit::setIcon(node(), icon);

    mBadge = atTop(node(), "mBadge").AddComponent<BadgeObj>();
    mBadge->node().SetAnchoredPosition(kBadge);

    mNote = postit(atTop(node(), "mNote"));
    mNote->ShowNormal("");

    // A child of the note, fixed by its left side to the note's right edge, so it moves along as
    // the words get longer or shorter.
    Node* besideNote = Node::Create("mSale", &mNote->node());
    besideNote->AddComponent<LayoutElement>()->SetIgnoreLayout(true);
    besideNote->SetAnchorMin({1, .5f});
    besideNote->SetAnchorMax({1, .5f});
    besideNote->SetPivot({0, .5f});
    mSale = postit(*besideNote);
    mSale->ShowRare(T("home_shop_sale"));
}

void BtmTab::OnSelect(bool isSelected) {
    mIsSelected = isSelected;
    paint();
}

void BtmTab::SetFree(bool isFree) {
    mIsFree = isFree;
    // INT64_MAX keeps the note up until it is replaced, and 0 takes it down. This uses the same
    // fields as SetNote(), so the later of the two calls wins.
    SetNote(isFree ? INT64_MAX : 0, T("footer_free_scout"));
    paint();
}

void BtmTab::paint() {
    Color unselected = mIsFree ? kUnselectedFree : kUnselected;
    label()->SetColor(mIsSelected ? palette::kWhite : unselected);

    auto* icon = node().Find("Icon")->GetComponent<Image>();
    Shape shape = icon->shape();
    shape.iconColor = mIsSelected ? palette::kGold : unselected;
    icon->SetShape(shape);
}

void BtmTab::SetBadge(int badgeKey) {
    if (mBadge) mBadge->SetKey(badgeKey);  // a tab that was never shown has no badge yet
}

void BtmTab::SetNote(int64_t until, const String& words) {
    mNoteEnd = until;
    mWords = words;
}

void BtmTab::SetOffers(int64_t until, int64_t saleUntil) {
    mOffersEnd = until;
    mSaleEnd = saleUntil;
}

void BtmTab::OnFrame() {
    // When a sale is over, the countdown ends with it.
    int64_t now = Context::serverTm();
    bool isSaleOver = mSaleEnd > 0 && mSaleEnd < now;
    // With offers until 5000 and a sale until 3000, both are cleared at 3001. A saleUntil of 0
    // means no sale and leaves the countdown alone.
    if (isSaleOver) mOffersEnd = mSaleEnd = 0;

    // The panel of auto-progress covers the footer, but not the notes, which stand out above it.
    bool isCovered = AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE;
    // The end belongs to the note's time: words until 3000 still show at 3000 and are gone at
    // 3001.
    bool hasWords = mNoteEnd > 0 && mNoteEnd >= now;
    // Stays true after the offers have ended, when `left` is held at 0, until SetOffers() or the
    // end of a sale clears it.
    bool countsDown = mOffersEnd > 0;
    mNote->SetActive(!isCovered && (hasWords || countsDown));
    mSale->SetActive(mSaleEnd > 0);

    // The largest unit that is left, and in the end a clock at zero.
    int64_t left = std::max<int64_t>(mOffersEnd - now, 0);
    auto format = left > 0 ? TimeSpanExtentions::REMAIN_TIME_ALL : TimeSpanExtentions::DHHMMSS;
    mNote->SetText(countsDown ? TimeSpanExtentions::ToDisplayFormat(left, format) : mWords);
}
