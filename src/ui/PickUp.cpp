#include "ui/PickUp.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Palette.h"
#include "engine/ui/Selectable.h"
#include "framework/ui/Manager.h"
#include "ui/ViewBase.h"

using RORUR::Ui::Layer, RORUR::Ui::Manager;

namespace Palvo::Util::UI {
namespace {

constexpr float kAround = 10;  // how far the frame reaches beyond its target on each side
constexpr float kSwing = 10;   // how far the hand moves to either side
constexpr float kRest = .3f;   // seconds that the hand waits before it drags something
constexpr float kSlide = .5f;  // seconds that the hand drags
constexpr Color kDark = {0, 0, 0, .5f};

constexpr float kHandLength = 84, kHandWidth = 40, kOutline = 4;
constexpr Vec2 kUpwards = {0, 1}, kDownwards = {0, -1}, kLeftwards = {-1, 0};

// A hand with its forefinger stretched out. `side` and `back` lead from the tip of that finger to a part: across the hand, and
// back along the arm.
constexpr struct {
    float side, back;
    float width, length;
    float radius;
    Color color;
    float seam = 0;  // a thin line around it, towards its neighbours
} kHandParts[] = {
    {.side = -12, .back = 66, .width = 42, .length = 18, .radius = 4, .color = palette::kAccent},  // the sleeve
    {.side = -24, .back = 38, .width = 17, .length = 28, .radius = 8, .color = palette::kWhite},   // the thumb
    {.side = -14, .back = 32, .width = 46, .length = 38, .radius = 12, .color = palette::kWhite},  // the palm
    {.side = -8, .back = 0, .width = 16, .length = 50, .radius = 8, .color = palette::kWhite},
    {.side = 7, .back = 24, .width = 13, .length = 26, .radius = 6, .color = palette::kWhite, .seam = 2},
    {.side = 19, .back = 28, .width = 13, .length = 24, .radius = 6, .color = palette::kWhite, .seam = 2},
};

// All outlines first: the parts then flow into one another, and the hand can be seen on any ground.
void drawHand(engine::DrawList& list, Vec2 tip, Vec2 ahead) {
    Vec2 side = {ahead.y, -ahead.x};
    for (float outline : {kOutline, 0.f})
        for (auto& part : kHandParts) {
            Vec2 from = tip + side * part.side - ahead * part.back;
            Vec2 to = from + side * part.width - ahead * part.length;
            Rect area = {std::min(from.x, to.x), std::min(from.y, to.y), std::abs(to.x - from.x), std::abs(to.y - from.y)};
            Rect grown = {area.x - outline, area.y - outline, area.width + 2 * outline, area.height + 2 * outline};
            list.fill(grown, outline > 0 ? palette::kNight : part.color, part.radius + outline);
            if (outline == 0 && part.seam > 0) list.border(area, palette::kSoft, part.radius, part.seam);
        }
}

struct Sheet : Component {
    ELEMENT(Button, mBackdrop, behind);
    Handle<Component> yieldsTo;
    void OnFrame() override { mBackdrop->SetActive(!yieldsTo); }
};

}  // namespace

Node* CreateFullScreenButton(const Callback<>& onClick, const String& group) {
    auto* sheet = Manager::Create<Sheet>("Prefabs/Tutorial/FullScreenButton", {.group = group, .look = Look::Panel});
    sheet->mBackdrop->onClick = onClick;
    DaskExtensions::raiseOverWindows(sheet->node());
    return &sheet->node();
}

void YieldFullScreenButtonsTo(Component& other) {
    for (auto& child : Manager::Root()->children())
        if (auto* sheet = child->GetComponent<Sheet>(); sheet && !sheet->yieldsTo) sheet->yieldsTo = &other;
}

Pointer* PointAt(Node& target, IndicaterPos pos) {
    auto* made = Manager::Create<Pointer>(
        "Prefabs/Tutorial/tuto_point", {.group = "Tutorial", .layer = Layer::Overlay, .look = Look::Panel});
    made->mTarget = &target;
    made->mPos = pos;
    return made;
}

Pointer* PickUpObject(Node& target, IndicaterPos pos) {
    Pointer* made = PointAt(target, pos);
    made->mAlone = true;
    return made;
}

Pointer* PointAlong(Node& from, Node& to) {
    Pointer* made = PointAt(from);
    made->mTo = &to;
    made->mSince = Clock::unscaledTime();
    return made;
}

Rect Pointer::frame() const {
    if (!mTarget) return {};
    Rect area = mTarget->boundsIn(node());
    return {area.x - kAround, area.y - kAround, area.width + 2 * kAround, area.height + 2 * kAround};
}

// The hand stands beside the frame and points at its edge, so that it hides nothing of what is inside. It swings.
Pointer::Hand Pointer::handAt(const Rect& frame) const {
    Rect all = node().rect();
    constexpr double kTempo = 6;                                                  // radians a second
    float away = kSwing * (1 + float(std::sin(Clock::unscaledTime() * kTempo)));  // from the frame to the tip
    if (mPos == IndicaterPos::MID_RIGHT || mPos == IndicaterPos::MID_RIGHT_2) {
        float height = mPos == IndicaterPos::MID_RIGHT ? frame.center().y : frame.center().y + frame.height / 6;
        return {{std::min(frame.right() + away, all.right() - kHandLength), height}, kLeftwards};
    }

    // Near a corner of the frame, but never beyond the middle of a narrow one.
    float x = mPos == IndicaterPos::TOP_LEFT ? std::min(frame.center().x, frame.x + kHandWidth)
                                             : std::max(frame.center().x, frame.right() - kHandWidth);
    bool fitsAbove = frame.top() + kHandLength + 2 * kSwing < all.top();
    if (fitsAbove) return {{x, frame.top() + away}, kDownwards};
    return {{x, std::max(frame.y - away, all.y + kHandLength)}, kUpwards};
}

Pointer::Hand Pointer::draggingHand() const {
    auto seconds = float(std::fmod(Clock::unscaledTime() - mSince, kRest + kSlide));
    float share = std::max(seconds - kRest, 0.f) / kSlide;
    Vec2 from = mTarget->boundsIn(node()).center();
    Vec2 to = mTo->boundsIn(node()).center();
    return {from + (to - from) * share, kUpwards};
}

void Pointer::Draw(engine::DrawList& list) const {
    Rect all = node().rect();
    Rect lit = frame();
    if (lit.width <= 0) return;

    if (mTo) {
        Hand hand = draggingHand();
        return drawHand(list, hand.tip, hand.ahead);
    }

    if (mAlone) {
        list.fill({all.x, lit.top(), all.width, all.top() - lit.top()}, kDark);
        list.fill({all.x, all.y, all.width, lit.y - all.y}, kDark);
        list.fill({all.x, lit.y, lit.x - all.x, lit.height}, kDark);
        list.fill({lit.right(), lit.y, all.right() - lit.right(), lit.height}, kDark);
    }

    constexpr float kRadius = 6, kWidth = 6;
    list.border(lit, palette::kGold, kRadius, kWidth);
    Hand hand = handAt(lit);
    drawHand(list, hand.tip, hand.ahead);
}

// Only the target itself can be tapped, and not all that lies in the frame: a neighbour may reach into it.
bool Pointer::Catches(Vec2 point) const { return mAlone && mTarget && !mTarget->boundsIn(node()).contains(point); }

void Pointer::Release() {
    mAlone = false;  // everything can be tapped while it fades out
    if (auto* animator = node().GetComponent<Animator>()) animator->SetBool("MenuOut", true);
    else node().Destroy();
}

bool Pointer::OnMessage(const String& method, const String&) {
    if (method == "AnimOutEnd") node().Destroy();
    return method == "AnimOutEnd" || method == "AnimInEnd";
}

}  // namespace Palvo::Util::UI
