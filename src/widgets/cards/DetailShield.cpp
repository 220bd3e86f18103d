#include "widgets/cards/DetailShield.h"

#include "api/MasterClub.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Format.h"
#include "engine/Markup.h"
#include "engine/ui/Palette.h"
#include "model/Context2.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "ui/TextScroll.h"
#include "widgets/Tag.h"

#include <algorithm>
#include <cmath>

namespace Palvo::Common::UI {

constexpr float kUsual = .9f;      // how wide a card wants to be, in times its own size
constexpr float kLargest = 1.35f;  // how large it may become, in times its own size
constexpr float kRim = 4;          // the edge of the card, which the lights of its frame don't reach
constexpr Color kShade = {.05f, .08f, .13f, .6f};

namespace {

// A picture that is nothing, instead of white, until it has been loaded.
struct Cutout : RawImage {
    void Draw(engine::DrawList& list) const override {
        if (texture()) RawImage::Draw(list);
    }
};

}  // namespace

// Made when it is needed: a card may be filled before it is first seen.
Node& DetailShield::sheet() {
    if (mSheet) return *mSheet;
    // A card that was cloned begins with a copy of the other one's sheet, of whose parts it knows nothing.
    if (Node* copied = node().Find("Sheet")) copied->DestroyNow();
    mSheet = Node::Create("Sheet", &node());
    mSheet->SetAnchorMin({.5f, .5f});
    mSheet->SetAnchorMax({.5f, .5f});
    mSheet->SetSizeDelta(size());
    return *mSheet;
}

void DetailShield::OnCreate() {
    auto& finger = EventListener::Get(node());
    finger.mOnClick = bind(this, [this] {
        if (mBlocked || !mOnClick) return;
        mOnClick();
        if (!Sound::PalvoSound::HasPlayedNow()) Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_TAP);
    });
    finger.mOnLongPress = bind(this, [this] {
        if (mOnLongPress) mOnLongPress();
        else ShowDetail();
    });
}

bool DetailShield::Catches(Vec2 point) const { return mTouchable && node().rect().contains(point); }

void DetailShield::Arrange() {
    Rect area = node().rect();
    float scale = std::min(area.width / size().x, area.height / size().y);
    sheet().SetLocalScale({scale, scale, 1});
}

engine::Extent DetailShield::Width() const { return {.min = 60, .preferred = size().x * kUsual}; }

engine::Extent DetailShield::Height(float width) const {
    float height = std::min(width / size().x, kLargest) * size().y;
    return {.min = height, .preferred = height};
}

void DetailShield::SetShine(int renderingId) {
    mShines = true;
    if (mLights && renderingId == mRenderingId) return;
    mRenderingId = renderingId;
    mLights = New<CardShaderPropertySetter>();
    MaterialSetter::SetBaseMaterial(*mLights, renderingId);
    AnimatorSetter::SetBaseAnimator(*mLights, renderingId);
}

// The card fades in as a whole, with the palest of the pictures that it waits for: no words or pieces of clothing are seen
// before the face.
float DetailShield::alpha() const {
    float share = 1;
    for (const Part& part : mParts) {
        auto* picture = part.node->active() && waitsFor(part.number) ? part.node->GetComponent<RawImage>() : nullptr;
        if (picture) share = std::min(share, ArrivedShare(*picture));
    }
    return share;
}

// A card that is seen doesn't vanish for one more picture, such as that of a cover or of another view.
void DetailShield::OnLateFrame() {
    if (mWaitsForAll && alpha() == 1) mWaitsForAll = false;
}

void DetailShield::End(engine::DrawList& list) const {
    float scale = mSheet->localScale().x;
    Vec2 all = size();
    list.pushTransform({{scale, 0}, {0, scale}, node().rect().center() - all * (scale / 2)});

    if (mShines) {
        Rect inside = {kRim, kRim, all.x - 2 * kRim, all.y - 2 * kRim};
        list.pushClip(inside);
        mLights->Draw(list, inside);
        list.popClip();
    }

    // The shade lies a little within the card, and the cursor juts out a little.
    constexpr float kShadeRadius = 14, kCursorRadius = 16, kCursorWidth = 7;
    if (mBlocked || mDimmed) list.fill({2, 2, all.x - 4, all.y - 4}, kShade, kShadeRadius);
    if (mChosen) list.border({-1, -1, all.x + 2, all.y + 2}, mCursorColor, kCursorRadius, kCursorWidth);
    if (mCanEnhance) {
        // Square and with two chevrons, so that it isn't taken for the arrow of a player's condition.
        float side = all.x * .18f;
        Rect badge = {all.x - side - 5, all.y * .5f, side, side};
        list.panel(badge, palette::kBoost, {1, 1, 1, 1}, side / 4, 2);
        list.icon("angle-double-up", {badge.x + side * .1f, badge.y + side * .1f, side * .8f, side * .8f}, {1, 1, 1, 1});
    }

    auto mark = [&list](const Rect& place, Color color, const String& words, float size) {
        TextStyle style;
        style.size = size;
        style.style = FontStyle::Bold;
        style.color = {1, 1, 1, 1};
        list.panel(place, color, {1, 1, 1, 1}, std::min(place.height / 2, size * .9f), 2);
        list.text(engine::layoutText(words, style, {place.width, place.height}), {place.x, place.y}, {});
    };

    if (mIsNew) mark({middleOfNewSign() - 23, all.y - 20, 46, 26}, palette::kBad, "NEW", 15);
    if (mNumber > 0) mark({-6, all.y - 40, 46, 46}, palette::kBad, Format::number(int64_t(mNumber)), 26);
    if (mShirt > 0) mark({all.x - 56, all.y * .46f, 52, 40}, palette::kAccent, Format::number(int64_t(mShirt)), 26);

    list.popTransform();
}

// ---- What lies on it

DetailShield::Filling::Filling(DetailShield& card, int64_t shownId) : card(card) {
    if (card.mShownId != shownId) card.mWaitsForAll = true;
    card.mShownId = shownId;

    card.mShines = false;
    for (Part& part : card.mParts) part.isUsed = false;
}

DetailShield::Filling::~Filling() {
    for (Part& part : card.mParts) part.node->SetActive(part.isUsed);
}

Node& DetailShield::place(int number) {
    const Spot& spot = this->spot(number);
    auto at =
        std::lower_bound(mParts.begin(), mParts.end(), number, [](const Part& part, int wanted) { return part.number < wanted; });
    if (at == mParts.end() || at->number != number) {
        Node* made = Node::Create(spot.name, &sheet());
        made->SetAnchorMin({0, 0});
        made->SetAnchorMax({0, 0});
        made->SetPivot({0, 0});
        made->SetSiblingIndex(int(at - mParts.begin()));
        at = mParts.insert(at, Part{.number = number, .node = made, .isUsed = true});
    }

    at->isUsed = true;
    at->node->SetActive(true);
    at->node->SetAnchoredPosition({spot.area.x, spot.area.y});
    at->node->SetSizeDelta({spot.area.width, spot.area.height});
    return *at->node;
}

void DetailShield::setStyle(Label& label, int part) {
    const Spot& spot = this->spot(part);
    if (label.style().size == spot.letters) return;  // this has been done before
    TextStyle style;
    style.size = style.maxSize = spot.letters;
    style.minSize = spot.letters * .7f;
    style.bestFit = style.ellipsis = true;
    style.wrap = false;
    style.style = FontStyle::Bold;
    style.align = spot.align;
    style.color = {1, 1, 1, 1};
    label.SetStyle(style);
}

Label& DetailShield::Write(int part, const String& text, Color color) {
    Label& label = Put<Label>(part);
    label.SetColor(color);
    label.SetText(text);
    return label;
}

void DetailShield::WriteTag(int part, const String& text, Color plate, Color color) {
    Tag& tag = Put<Tag>(part);
    tag.SetColor(color);
    tag.SetPlate(plate);
    tag.SetText(text);
}

void DetailShield::WriteScrolling(int part, const String& text) {
    auto& line = Put<Base::UI::TextScroll>(part);
    TextStyle style = line.style();
    style.bestFit = style.ellipsis = false;
    line.SetStyle(style);
    if (line.text() != text) line.Set(text);  // Set() begins to scroll anew
}

Color DetailShield::NameColor(const Ref<HttpRequest::Common::SSvIconFrameBase>& frame) {
    return frame ? engine::readColor(frame->name_color).value_or(palette::kWhite) : palette::kWhite;
}

bool DetailShield::Shines(int rarity) {
    constexpr int kSixStars = 6;
    return rarity == kSixStars && Context2::IsHcRenderingValid();
}

bool DetailShield::waitsFor(int part) const {
    constexpr int kFrame = 0;
    return mWaitsForAll || part == kFrame;
}

void DetailShield::Picture(int part, const String& name) { LoadAsync(Put<Cutout>(part), name); }

void DetailShield::Sign(int part, const char* icon, Color color, Color plate) {
    Image& image = Put<Image>(part);
    bool plain = plate.a == 0;
    image.SetColor(plate);
    image.SetShape({.radius = spot(part).area.width / 2, .icon = icon, .iconShare = plain ? 1 : .5f, .iconColor = color});
}

void DetailShield::Remove(int number) {
    for (Part& part : mParts) {
        if (part.number != number) continue;
        part.isUsed = false;
        part.node->SetActive(false);
    }
}

}  // namespace Palvo::Common::UI
