#include "engine/ui/ListView.h"

#include "engine/Node.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>

using engine::Layout;

WIDGET(ListView)

void engine::showList(ListView& list, const Ref<ListSource>& source) { list.Show(source); }

void ListView::Show(const Ref<engine::ListSource>& source) {
    mSource = source;
    mHeight = 0;
    mScroll->SetVelocity({});
    mScroll->SetNormalizedPosition({0, 1});
    Refresh();
}

void ListView::Refresh() {
    if (!mSource) return;
    if (mEmpty) mEmpty->SetActive(mSource->count() == 0);
    for (auto& slot : mSlots) slot.index = -1;
    resize();
    OnLateFrame();
}

void ListView::ScrollTo(int index) {
    Vec2 position = mScroll->content()->anchoredPosition();
    float most = mScroll->content()->rect().height - mScroll->viewport()->rect().height;
    position.y = std::clamp(float(index / columns) * pitch(), 0.0f, std::max(most, 0.0f));
    mScroll->content()->SetAnchoredPosition(position);
    OnLateFrame();
}

int ListView::indexOf(const Node& node) const {
    for (auto& slot : mSlots) if (slot.node && node.isBelow(*slot.node)) return slot.index;
    return -1;
}

void ListView::resize() {
    int lines = (mSource->count() + columns - 1) / columns;
    mScroll->content()->SetSizeDelta({0, lines ? float(lines) * pitch() - spacing + 2 * margin : 0});
    for (auto& slot : mSlots) if (slot.index >= 0) place(slot);
}

float ListView::rowWidth() const { return (mScroll->content()->rect().width - 2 * margin + spacing) / float(columns) - spacing; }

void ListView::makeSlots(int count) {
    while (int(mSlots.size()) < count) {
        Slot slot{mRow->Clone(mScroll->content())};
        slot.node->SetActive(true);
        for (auto& c : slot.node->components())
            if (!slot.row) slot.row = mRowType->cast(c.get());
        mSlots.push_back(slot);
    }
}

void ListView::place(Slot& slot) {
    float width = rowWidth(), left = margin + float(slot.index % columns) * (width + spacing);
    float top = mScroll->content()->rect().height - margin - float(slot.index / columns) * pitch();
    Layout::place(*slot.node, {left, top - mHeight, width, mHeight});
    Layout::resized(*slot.node);
}

void ListView::fill(Slot& slot, int index) {
    slot.index = index;
    slot.node->SetActive(true);
    mSource->fill(slot.row, index);
    place(slot);
}

void ListView::OnLateFrame() {
    if (!mSource) return;
    if (float width = rowWidth(); width != std::exchange(mWidth, width)) {
        mHeight = 0;
        for (auto& slot : mSlots) slot.index = -1;
    }
    int count = mSource->count();
    float top = mScroll->content()->anchoredPosition().y - margin;
    int first = std::max(int(std::floor(top / pitch())), 0) * columns;
    int lines = mHeight > 0 ? int(mScroll->viewport()->rect().height / pitch()) + 2 : 1;
    int last = std::min(first + lines * columns, count);
    makeSlots(last - first);

    float wanted = mHeight;
    for (int i = first; i < last; ++i) {
        Slot& slot = mSlots[size_t(i) % mSlots.size()];
        if (slot.index == i) continue;
        fill(slot, i);
        wanted = std::max(wanted, Layout::height(*slot.node, rowWidth()).preferred);
    }
    for (auto& slot : mSlots) slot.node->SetActive(slot.index >= first && slot.index < last);
    // A row that needs more room than those before gives it to all.
    if (wanted > std::exchange(mHeight, wanted)) {
        resize();
        OnLateFrame();
    }
}

void ListView::CopyFrom(const Component& other) {
    auto& from = static_cast<const ListView&>(other);
    columns = from.columns, spacing = from.spacing, margin = from.margin;
    mRowType = from.mRowType;
}
