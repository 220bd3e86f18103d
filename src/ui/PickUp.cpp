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

constexpr float kAround = 10, kHand = 74, kSwing = 10, kSlide = 1, kRest = .5f;
constexpr Color kDark = {0, 0, 0, .5f};

struct Sheet : Component {
    ELEMENT(Button, mBackdrop);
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
    return made;
}

Rect Pointer::frame() const {
    if (!mTarget) return {};
    Rect area = mTarget->boundsIn(node());
    return {area.x - kAround, area.y - kAround, area.width + 2 * kAround, area.height + 2 * kAround};
}

// The hand swings towards what it points at.
Rect Pointer::hand(const Rect& frame) const {
    float swing = kSwing * (1 + float(std::sin(Clock::unscaledTime() * 6)));
    float half = kHand / 2;
    Vec2 place = {frame.right() - half, frame.top() + swing};
    if (mPos == IndicaterPos::TOP_LEFT) place.x = frame.x - half;
    if (frame.height > 2 * kHand) place = {frame.center().x - half, frame.center().y + swing};
    if (mPos == IndicaterPos::MID_RIGHT) place = {frame.right() + swing, frame.center().y - half};
    if (mPos == IndicaterPos::MID_RIGHT_2) place = {frame.right() + swing, frame.center().y + frame.height / 6 - half};
    Rect all = node().rect();
    return {std::clamp(place.x, all.x, all.right() - kHand), std::clamp(place.y, all.y, all.top() - kHand), kHand, kHand};
}

Rect Pointer::slide() const {
    float share = std::min(float(std::fmod(Clock::unscaledTime(), kSlide + kRest)) / kSlide, 1.f);
    Vec2 from = mTarget->boundsIn(node()).center();
    Vec2 to = mTo->boundsIn(node()).center();
    Vec2 place = from + (to - from) * share;
    return {place.x - kHand / 2, place.y - kHand, kHand, kHand};
}

void Pointer::Draw(engine::DrawList& list) const {
    Rect all = node().rect();
    Rect lit = frame();
    if (lit.width <= 0) return;
    if (mTo) return list.icon("hand-o-up", slide(), palette::kGold);
    if (mAlone) {
        list.fill({all.x, lit.top(), all.width, all.top() - lit.top()}, kDark);
        list.fill({all.x, all.y, all.width, lit.y - all.y}, kDark);
        list.fill({all.x, lit.y, lit.x - all.x, lit.height}, kDark);
        list.fill({lit.right(), lit.y, all.right() - lit.right(), lit.height}, kDark);
    }
    list.border(lit, palette::kGold, 6, 6);
    bool above = mPos == IndicaterPos::TOP_RIGHT || mPos == IndicaterPos::TOP_LEFT;
    list.icon(above ? "hand-o-down" : "hand-o-left", hand(lit), palette::kGold);
}

// Of the frame, too: a neighbour may reach into it.
bool Pointer::Catches(Vec2 point) const { return mAlone && mTarget && !mTarget->boundsIn(node()).contains(point); }

void Pointer::Release() {
    mAlone = false;
    if (auto* animator = node().GetComponent<Animator>()) animator->SetBool("MenuOut", true);
    else node().Destroy();
}

bool Pointer::OnMessage(const String& method, const String&) {
    if (method == "AnimOutEnd") node().Destroy();
    return method == "AnimOutEnd" || method == "AnimInEnd";
}

}  // namespace Palvo::Util::UI
