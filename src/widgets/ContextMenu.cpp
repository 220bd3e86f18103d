#include "widgets/ContextMenu.h"

#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenArea.h"
#include "ui/Buttons.h"
#include "ui/EventListener.h"
#include "ui/Moves.h"
#include "ui/Sound.h"

WIDGET(Palvo::Scenes::Shared::ContextMenu)

namespace Palvo::Scenes::Shared {

static constexpr float kWidth = 320;
static constexpr float kEdge = 10;  // the least distance from the menu to its target, and to the edges of the screen

void ContextMenu::OnCreate() {
    node().GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);

    // Where the engine lays out the view, it has made the menu a card. A view with a Dress() of its own has left the menu bare.
    bool isCard = node().GetComponent<Image>();
    if (!isCard) engine::kit::card(node()).GetComponent<LayoutGroup>()->SetPadding({.x = 12, .y = 12});

    mDeaf = &engine::kit::stretched(node(), "Deaf");
    mDeaf->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    mDeaf->AddComponent<Image>()->SetColor(palette::kNothing);
    node().SetActive(false);
}

void ContextMenu::Show(Node& target, const Array<Entry>& entries, const Callback<>& closed) {
    Hide();
    mIsOpened = true;
    RORUR::Scene::BackKey::Mount(this);
    mTarget = &target;
    mFrom = target.position();
    mClosed = closed;

    FillSlots(mBtns, entries, bind(this, [this](LockableButton& button, Entry& entry) {
        button.SetText(entry.label);
        // Also takes away what an earlier entry has left on this button: its lock, or that it was dim.
        button.Open(bind(this, [this, click = entry.click] {
            Hide();
            click();
        }));
        if (!entry.lock.empty()) button.Lock(entry.lock);
        else if (!entry.isOpen) button.SetInteractable(false);
    }));

    DaskExtensions::AlphaIn01(node());
    Place();
}

// While the menu fades out, taps reach what lies below it.
bool ContextMenu::CanBeTouched(Vec2) const { return IsOpened(); }

// What neither header nor footer covers.
static Rect freeOf(const Node& view) {
    float bottom = view.rect().y;
    float top = view.rect().top();
    for (auto* bar : Node::KeptRoot()->GetComponentsInChildren<ScreenBar>()) {
        if (!bar->enabled()) continue;
        Rect covered = bar->node().boundsIn(view);
        if (bar->upper) top = std::min(top, covered.y);
        else bottom = std::max(bottom, covered.top());
    }
    return {view.rect().x, bottom, view.rect().width, top - bottom};
}

// Puts the menu on top of everything in its view: below the target, or above it if there is too little room below and enough
// above.
void ContextMenu::Place() {
    Node& view = mTarget->GetComponentInParent<Canvas>()->node();
    node().SetParent(&view);
    node().SetSiblingIndex(view.childCount() - 1);
    node().SetAnchorMin({0, 0});
    node().SetAnchorMax({0, 0});
    node().SetPivot({0, 0});

    // Asked of the layout, since the menu itself is still as high as it was for the last target.
    float height = node().GetComponent<LayoutGroup>()->Height(kWidth).preferred;
    node().SetSizeDelta({kWidth, height});

    Rect all = view.rect();
    Rect free = freeOf(view);
    float lowest = free.y + kEdge;
    if (mControl) lowest = std::max(lowest, mControl->boundsIn(view).top() + kEdge);

    Rect target = mTarget->boundsIn(view);
    float below = target.y - kEdge - height;
    float above = target.top() + kEdge;
    bool fitsBelow = below > lowest;
    bool fitsAbove = above + height <= free.top();

    float x = std::clamp(target.center().x - all.x - kWidth / 2, kEdge, all.width - kWidth - kEdge);
    float y = fitsBelow ? below : fitsAbove ? above : lowest;  // where it fits neither below nor above, it covers the target
    node().SetAnchoredPosition({x, y - all.y});
}

void ContextMenu::Hide() {
    if (!mIsOpened) return;
    mIsOpened = false;
    RORUR::Scene::BackKey::Unmount(this);
    DaskExtensions::AlphaOut(node());
    std::exchange(mClosed, {})();
}

static bool isWithin(Vec2 point, const Node& node) { return node.rect().contains((node.world().inverse() * Vec3(point)).xy()); }

bool ContextMenu::closesAt(Vec2 point) const { return !mPanel || !isWithin(point, *mPanel); }

// Whether something lies there that makes a sound of its own when it is tapped.
static bool isTappable(Vec2 point) {
    auto below = Canvas::hits(point);
    return !below.empty() && (below[0]->GetComponent<Button>() || below[0]->GetComponent<EventListener>());
}

// A finger that comes down beside the menu closes it at once. The sound of that follows when the finger lifts, unless it has dragged
// meanwhile.
static Routine soundTap(Touch pressed) {
    for (;;) {
        co_await nextFrame();
        auto& touches = Input::touches();
        auto now = std::ranges::find(touches, pressed.id, &Touch::id);
        if (now == touches.end() || now->phase == Touch::Cancelled) co_return;
        if ((now->position - pressed.position).length() >= kDragThreshold) co_return;
        if (now->phase == Touch::Ended) break;
    }
    Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_CANCEL);
}

void ContextMenu::OnFrame() {
    if (IsOpened() && (!mTarget || mTarget->position() != mFrom)) Hide();
    if (!IsOpened()) return;
    mDeaf->SetActive(DaskExtensions::IsFading(node()));
    for (auto& touch : Input::touches()) {
        if (touch.phase != Touch::Began || isWithin(touch.position, node()) || isWithin(touch.position, *mTarget)) continue;
        if (!closesAt(touch.position)) continue;
        // Run by the view: the menu may have faded out, which ends its own routines, before the finger lifts.
        if (!isTappable(touch.position)) node().GetComponentInParent<Canvas>()->StartRoutine(soundTap(touch));
        return Hide();
    }
}

}  // namespace Palvo::Scenes::Shared
