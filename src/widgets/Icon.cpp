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
constexpr Color kCursorColor = palette::kGold;

// The caption of a usual icon. On a larger one it grows, and on a smaller one it stays as it is.
constexpr float kUsualSide = 100;
constexpr float kCaptionHeight = 22;
constexpr float kCaptionMargin = 5;  // on both sides of its words

// Words on a plate that is as wide as they are.
class Icon::Caption : public Label {
public:
    Color mPlate = palette::kPlate;

    void Draw(engine::DrawList& list) const override {
        if (text().empty()) return;
        constexpr float kPlateRound = 8;
        Rect area = node().rect();
        float width = std::min(preferredWidth(), area.width) + 2 * kCaptionMargin;
        list.fill({area.right() + kCaptionMargin - width, area.y, width, area.height}, mPlate, kPlateRound);
        Label::Draw(list);
    }
};

// An icon without a picture shows this shape.
Icon::Icon() { SetShape({.radius = kRound, .fill = palette::kPale, .icon = "picture-o", .iconColor = palette::kAccent}); }

// Makes the caption when it is first needed, and not in OnStart(): an icon may be filled before that.
Icon::Caption& Icon::caption() {
    if (mCaption) return *mCaption;
    Node* corner = node().Find("mNumTxt");  // there already if this icon is a clone of another one
    if (!corner) corner = Node::Create("mNumTxt", &node());
    corner->SetPivot({0, 0});
    corner->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    mCaption = corner->GetOrAddComponent<Caption>();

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

// Puts the caption at the lower edge of the picture, in the size that suits it.
void Icon::Arrange() {
    if (!mCaption) return;
    Rect area = node().rect();
    float scale = std::max(std::min(area.width, area.height) / kUsualSide, 1.f);

    // A picture has a transparent edge, which grows with it.
    constexpr float kEdge = 8;
    float inset = (scale - 1) * kEdge;

    float room = (area.width - 2 * inset) / scale;  // in the units of the caption
    engine::Layout::place(mCaption->node(), {inset + kCaptionMargin * scale, inset, room - 2 * kCaptionMargin, kCaptionHeight});
    mCaption->node().SetLocalScale({scale, scale, 1});
}

void Icon::Load(const String& picture) { LoadAsync(*this, picture); }
void Icon::SetCaption(const String& text) { caption().SetText(text); }
void Icon::SetCaptionActive(bool shown) { caption().SetActive(shown); }
void Icon::SetCaptionPlate(Color color) { caption().mPlate = color; }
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
    constexpr float kCursorWidth = 5;
    if (mChosen) list.border(node().rect(), kCursorColor, kRound, kCursorWidth);
}

}  // namespace Palvo::Common::UI
