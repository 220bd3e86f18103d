/*
 * Small labels and buttons that build their text from a few values. Currencies and tickets go into
 * the text as icon tags, so that one label shows both icon and number. PricedButton creates its
 * price tag when the first price arrives and reuses it afterwards. DotLineLabel keeps its two
 * texts apart for drawing, and joined as its label text for measuring.
 */
#include "widgets/SmallControls.h"

#include "api/Player.h"
#include "engine/Node.h"
#include "engine/ui/Kit.h"
#include "model/ext/Growth.h"
#include "model/ext/Numbers.h"
#include "model/open/Dialog.h"
#include "widgets/Marks.h"
#include "widgets/Tag.h"

WIDGET(Palvo::Scenes::Shared::ResourceConfirmObj)
WIDGET(Palvo::Scenes::Shared::LimitBreakPart)
WIDGET(Palvo::Scenes::Shared::ButtonWithTicket)
WIDGET(Palvo::Scenes::Shared::PricedButton)
WIDGET(Palvo::Scenes::Shared::ModeSpriteSelect)
WIDGET(Palvo::Scenes::Shared::DotLineLabel)

namespace Palvo::Scenes::Shared {

using Dialog::Resource;

constexpr float kPriceHeight = 38;  // of the price on a button

ResourceConfirmObj::IconTypes ResourceConfirmObj::Type(const Ref<HttpRequest::SSvPlayerDetail>& player) {
    return IsZIzav(player) ? ZMoney : Coin;
}

void ResourceConfirmObj::Set(IconTypes type, int num) { Set(type, LocalizedNumberFormat(num)); }

void ResourceConfirmObj::Set(IconTypes type, const String& num) {
    SetText(IconTag(type == ZMoney ? Resource::ZMoney : Resource::Coin) + " " + num);
}

// The stars are set even when they are about to be hidden, so a later SetEnable(true) shows the
// right count.
void LimitBreakPart::SetLb(int count, int max, bool canBreak) {
    mLbStarList->Init(count, max);
    SetEnable(canBreak);
}

void LimitBreakPart::SetEnable(bool canBreak) {
    mLbStarList->SetActive(canBreak);
    mLbNoneTxt->SetActive(!canBreak);
}

void ButtonWithTicket::SetTicket(const String& words, const String& count) {
    SetText(words + "  " + IconTag(Resource::BoxTowerTicket) + " " + count);
}

void PricedButton::Place(Node& button, Node& price) {
    using namespace engine::kit;
    constexpr float kHeight = 104;  // of the button
    constexpr float kFoot = 8;      // below the price
    room(button, {.height = kHeight, .minHeight = kHeight, .growX = 1});
    // With a height of 104, the padding of 6 above and 38 + 8 = 46 below leaves 52 for the
    // button's own contents, clear of the price.
    button.GetComponent<LayoutGroup>()->SetPadding({.top = 6, .bottom = kPriceHeight + kFoot, .x = 10});
    price.SetParent(&button);
    dock(price, {.5f, 0}, {0, kFoot}, {180, kPriceHeight});
    // The price is a child of the button, whose layout group would otherwise move it from its
    // docked place.
    price.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
}

void PricedButton::SetPrice(const String& price, bool canPay) {
    using namespace engine::kit;
    // The search includes inactive nodes, so that a tag made earlier is found again and no second
    // one is added.
    auto* tag = node().GetComponentInChildren<Tag>(Node::kWithInactive);
    if (!tag && price.empty()) return;
    if (!tag) {
        tag = Node::Create("mPriceTxt", &node())->AddComponent<Tag>();
        Place(node(), tag->node());
        TextStyle style = engine::kit::text(26, kWhite, kCenter, engine::kit::kBold);
        style.wrap = false;
        tag->SetStyle(style);
        tag->SetRadius(kPriceHeight / 2);
    }
    tag->SetPlate(canPay ? faded(kNavy, .82f) : kWhite);
    tag->SetText(price);  // without words, the tag isn't seen
}

void ModeSpriteSelect::Set(Type type) {
    // In the order of Type.
    constexpr std::pair<const char*, Color> kMarks[] = {
        {"shield", palette::kAccent},
        {"user-secret", palette::kSpecial},
        {"trophy", palette::kBonus},
    };
    // `type` is the index into the table, so a new Type needs its row at the same position.
    SetColor(kMarks[type].second);
    SetShape({.radius = 14, .icon = kMarks[type].first, .iconColor = palette::kWhite});
}

// As a label it holds both texts, and so is measured by them.
void DotLineLabel::Set(const String& text1, const String& text2) {
    mText1 = text1;
    mText2 = text2;
    SetText(text1 + " " + text2);
}

// The minimum equals the preferred width, so that a layout leaves room for both texts; spare width
// goes to the dots.
engine::Extent DotLineLabel::Width() const { return {.min = preferredWidth(), .preferred = preferredWidth(), .flexible = 1}; }

void DotLineLabel::Draw(engine::DrawList& list) const {
    constexpr float kPadding = 10, kDot = 3;
    constexpr float kStep = 10;  // from one dot to the next
    Rect area = node().rect();

    // Writes a text at one side of the line, and gives the width that it takes.
    auto write = [&](const String& text, TextAlign align) {
        TextStyle line = style();
        line.align = align;
        line.wrap = false;
        auto layout = engine::layoutText(text, line, {area.width, area.height});
        list.text(layout, {area.x, area.y}, mTint);
        return layout.size.x + kPadding;
    };

    float from = area.x + write(mText1, TextAlign::MiddleLeft);
    float to = area.right() - write(mText2, TextAlign::MiddleRight);
    // Both ends already include the padding of 10. With `from` at 100 and `to` at 130, dots stand
    // at 100, 110 and 120; one at 130 would end at 133, past the limit. If the texts meet, there
    // are no dots.
    for (float x = from; x + kDot <= to; x += kStep) list.fill({x, area.center().y - kDot, kDot, kDot}, palette::kOff, kDot / 2);
}

}  // namespace Palvo::Scenes::Shared
