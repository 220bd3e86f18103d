#include "widgets/ContextMenu.h"

#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "ui/Buttons.h"

WIDGET(Palvo::Scenes::Shared::ContextMenu)

namespace Palvo::Scenes::Shared {

static constexpr float kWidth = 320, kEdge = 10;

void ContextMenu::OnCreate() {
    node().GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    node().SetActive(false);
}

void ContextMenu::Show(Node& target, const Array<Entry>& entries, const Callback<>& closed) {
    Hide();
    mTarget = &target;
    mFrom = target.position();
    mClosed = closed;
    FillSlots(mBtns, entries, bind(this, [this](LockableButton& button, Entry& entry) {
        button.SetText(entry.label);
        button.Open(bind(this, [this, click = entry.click] { Hide(), click(); }));
        if (!entry.lock.empty()) button.Lock(entry.lock);
        else if (!entry.isOpen) button.DisableLock(), button.SetInteractable(false);
    }));
    node().SetActive(true);
    Place();
}

// Over all of its view: below the target, or above it where that leaves too little room.
void ContextMenu::Place() {
    Node& view = mTarget->GetComponentInParent<Canvas>()->node();
    node().SetParent(&view);
    node().SetAnchorMin({0, 0});
    node().SetAnchorMax({0, 0});
    node().SetPivot({0, 0});
    float height = engine::Layout::height(node(), kWidth).preferred;
    node().SetSizeDelta({kWidth, height});
    Rect all = view.rect(), beside = mTarget->boundsIn(view);
    float below = beside.y - all.y - height - kEdge;
    float x = std::clamp(beside.center().x - all.x - kWidth / 2, kEdge, all.width - kWidth - kEdge);
    node().SetAnchoredPosition({x, below > kEdge ? below : beside.top() - all.y + kEdge});
}

void ContextMenu::Hide() {
    if (!node().active()) return;
    mTarget = nullptr;
    node().SetActive(false);
    std::exchange(mClosed, {})();
}

static bool lies(Vec2 point, const Node& node) { return node.rect().contains((node.world().inverse() * Vec3(point)).xy()); }

void ContextMenu::OnFrame() {
    if (!mTarget || mTarget->position() != mFrom) return Hide();
    for (auto& touch : Input::touches())
        if (touch.phase == Touch::Began && !lies(touch.position, node()) && !lies(touch.position, *mTarget)) return Hide();
}

}  // namespace Palvo::Scenes::Shared
