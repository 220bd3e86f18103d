#include "engine/ui/ScreenArea.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Kit.h"

using engine::Layout;

namespace {

constexpr float kWidest = 900;  // a column that is wider is hard to read

std::vector<ScreenBar*> gBars;
Rect gSafe = {0, 0, 1, 1};

void layAll() {
    for (Canvas* canvas : Canvas::all()) Layout::resized(canvas->node());
}

}  // namespace

void SetSafeArea(const Rect& shares) {
    if (gSafe == shares) return;
    gSafe = shares;
    logInfo("safeArea:", shares.x, shares.y, shares.width, shares.height);
    for (ScreenBar* bar : gBars) bar->Adjust();
    layAll();
}

void ScreenBar::Adjust() {
    float edge = upper ? gSafe.top() : gSafe.y;
    node().SetAnchorMin({gSafe.x, edge});
    node().SetAnchorMax({gSafe.right(), edge});
    layAll();
}

void ScreenBar::Fit() {
    auto* group = node().GetComponent<LayoutGroup>();
    if (!group) return;
    auto padding = group->padding();
    float side = engine::kit::kMargin + std::max(node().rect().width - kWidest, 0.f) / 2;
    if (padding.left == side && padding.right == side) return;  // SetPadding() would ask for another layout, without end
    padding.left = padding.right = side;
    group->SetPadding(padding);
}

void ScreenBar::OnEnable() {
    gBars.push_back(this);
    Adjust();
}

// A bar that was hidden gets its height only after the page that makes room for it has been laid out. So all is laid out again.
void ScreenBar::OnLateFrame() {
    float height = node().rect().height;
    if (height == mHeight) return;
    mHeight = height;
    layAll();
}

void ScreenBar::OnDisable() {
    std::erase(gBars, this);
    layAll();
}

void ScreenBar::CopyFrom(const Component& other) { upper = static_cast<const ScreenBar&>(other).upper; }

void ScreenBar::Draw(engine::DrawList& list) const {
    auto* image = node().GetComponent<Image>();
    float offset = node().anchoredPosition().y;
    float gap = std::max(upper ? -offset : offset, 0.f);  // between the bar and its place, while it moves
    bool isAllSafe = gSafe == Rect{0, 0, 1, 1};
    if ((isAllSafe && gap == 0) || !image) return;

    // The bar's colour fills the whole width of the screen, and what lies beyond the bar.
    Vec2 screen = Canvas::screen();
    Rect area = node().rect();
    float beyond = screen.y * (upper ? 1 - gSafe.top() : gSafe.y) + gap;
    float left = screen.x * gSafe.x;
    list.fill({area.x - left, upper ? area.y : area.y - beyond, screen.x, area.height + beyond}, image->color());
}

void ScreenArea::Fit() {
    float top = 0, bottom = 0;
    for (ScreenBar* bar : gBars) {
        float& edge = bar->upper ? top : bottom;
        edge = std::max(edge, bar->node().rect().height);
    }
    Rect all = node().parent()->rect();
    Rect safe = {gSafe.x * all.width, gSafe.y * all.height, gSafe.width * all.width, gSafe.height * all.height};
    float width = std::min(safe.width, kWidest);
    Layout::place(node(), {safe.x + (safe.width - width) / 2, safe.y + bottom, width, safe.height - top - bottom});
}
