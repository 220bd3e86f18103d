#include "engine/ui/ScreenArea.h"

#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

using engine::Layout;

namespace {

constexpr float kWidest = 900;     // a column that is wider is hard to read

std::vector<ScreenBar*> gBars;

void layAll() {
    for (Canvas* canvas : Canvas::all()) Layout::resized(canvas->node());
}

}  // namespace

void ScreenBar::OnEnable() {
    gBars.push_back(this);
    layAll();
}

void ScreenBar::OnDisable() {
    std::erase(gBars, this);
    layAll();
}

void ScreenBar::CopyFrom(const Component& other) { upper = static_cast<const ScreenBar&>(other).upper; }

void ScreenArea::Fit() {
    float top = 0, bottom = 0;
    for (ScreenBar* bar : gBars) {
        float& edge = bar->upper ? top : bottom;
        edge = std::max(edge, bar->node().rect().height);
    }
    Rect all = node().parent()->rect();
    float width = std::min(all.width, kWidest);
    Layout::place(node(), {(all.width - width) / 2, bottom, width, all.height - top - bottom});
}
