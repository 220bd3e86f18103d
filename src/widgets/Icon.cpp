#include "widgets/Icon.h"

#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"

WIDGET(Palvo::Common::UI::Icon)

namespace Palvo::Common::UI {

constexpr float kRound = 14;  // the radius of a corner
constexpr float kCaptionHeight = 22;
constexpr float kCaptionMargin = 5;  // on both sides of its words
constexpr Color kChosen = palette::kGold;

// An icon without a picture shows this shape.
Icon::Icon() { SetShape({.radius = kRound, .fill = palette::kPale, .icon = "picture-o", .iconColor = palette::kAccent}); }

// Makes the caption when it is first needed, and not in OnStart(): an icon may be filled before that.
Label& Icon::caption() {
    if (mCaption) return *mCaption;
    Node* corner = node().Find("mNumTxt");  // there already if this icon is a clone of another one
    if (!corner) corner = Node::Create("mNumTxt", &node());
    mCaption = corner->GetOrAddComponent<Label>();

    corner->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    corner->SetAnchorMin({0, 0});
    corner->SetAnchorMax({1, 0});
    corner->SetPivot({.5f, 0});
    corner->SetAnchoredPosition({0, 0});
    corner->SetSizeDelta({-2 * kCaptionMargin, kCaptionHeight});

    TextStyle style;
    style.size = style.maxSize = 17;
    style.minSize = 11;
    style.bestFit = true;
    style.wrap = false;
    style.style = FontStyle::Bold;
    style.color = palette::kWhite;
    style.align = TextAlign::MiddleRight;
    mCaption->SetStyle(style);

    return *mCaption;
}

void Icon::Load(const String& picture) { LoadAsync(*this, picture); }
void Icon::SetCaption(const String& text) { caption().SetText(text); }
void Icon::SetCaptionActive(bool shown) { caption().SetActive(shown); }
void Icon::SetEnableDraw(bool enabled) { SetTint(enabled ? palette::kWhite : Color{.78f, .78f, .78f, .5f}); }

void Icon::SetInteractable(bool interactable) {
    mInteractable = interactable;
    SetEnableDraw(interactable);
}

void Icon::SetLongPress(const Callback<>& longPress) { EventListener::Get(node()).mOnLongPress = longPress; }

bool Icon::takesTaps() const { return mInteractable && mTouchable; }

void Icon::OnPointerClick(PointerEvent&) {
    if (takesTaps()) mOnClick();
}

void Icon::Draw(engine::DrawList& list) const {
    RawImage::Draw(list);
    Rect area = node().rect();
    constexpr float kCursorWidth = 5;
    if (mChosen) list.border(area, kChosen, kRound, kCursorWidth);

    // The ground of the caption, as wide as its words.
    if (!mCaption || mCaption->text().empty() || !mCaption->node().active()) return;
    float width = std::min(mCaption->preferredWidth() + 2 * kCaptionMargin, area.width);
    list.fill({area.right() - width, area.y, width, kCaptionHeight}, palette::kPlate, 8);
}

}  // namespace Palvo::Common::UI
