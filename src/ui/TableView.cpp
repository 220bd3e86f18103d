/*
 * Shows a long list with a few reused cells. UpdateContents() measures the items, sizes the
 * scrolled content and frees the cells; ReuseCells() then works out which items are in view and
 * gives them cells, and does so again late in each frame as the content moves. Both rely on
 * mStarts, which has one entry more than there are items and is empty until UpdateContents() has
 * run.
 */
#include "ui/TableView.h"

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollRect.h"

namespace RORUR::Ui {

void TableViewController::UpdateContents() {
    mStarts = {isVertical() ? padding.top : padding.left};
    for (int i = 0; i < count(); ++i) mStarts.push_back(mStarts.back() + CellSizeAtIndex(i) + spacing);
    // Takes off the gap after the last item. Padding 10 at both ends, sizes 30 and 50 and spacing
    // 5 give the starts 10, 45, 100 and the length 105.
    float length = mStarts.back() - (count() ? spacing : 0) + (isVertical() ? padding.bottom : padding.right);

    auto* scroll = node().GetComponent<ScrollRect>();
    scroll->vertical = isVertical();
    scroll->horizontal = !isVertical();
    Node& content = *scroll->content();

    // No layout may move the cells: UpdateCellForIndex() places them.
    for (auto* layout : content.GetComponents<engine::Visual>())
        if (layout->Arranges()) layout->SetEnabled(false);

    // The content is as long as all cells together. In the other direction it fills the view.
    content.SetAnchorMin({0, isVertical() ? 1.f : 0});
    content.SetAnchorMax({isVertical() ? 1.f : 0, 1});
    content.SetPivot({0, 1});
    content.SetSizeDelta(isVertical() ? Vec2{0, length} : Vec2{length, 0});

    // Cells that keep their index would be skipped by ReuseCells() and go on showing old data.
    for (auto& cell : cells) cell.DataIndex = -1;
    ReuseCells();
}

void TableViewController::Clear() {
    for (auto& cell : std::exchange(cells, {})) cell.node->Destroy();
    mStarts.clear();
}

Node* TableViewController::cellAt(int index) const {
    auto found = std::find_if(cells.begin(), cells.end(), [index](auto& cell) { return cell.DataIndex == index; });
    return found == cells.end() ? nullptr : found->node.get();
}

void TableViewController::ReuseCells() {
    if (mStarts.empty()) return;
    auto* scroll = node().GetComponent<ScrollRect>();

    Vec2 moved = scroll->content()->anchoredPosition();
    // Scrolling on moves the content up, to a greater y, or left, to a smaller x.
    float from = isVertical() ? moved.y : -moved.x;
    float to = from + (isVertical() ? node().rect().height : node().rect().width);

    // How many cells begin before a place. The last entry of mStarts is where one more would begin.
    auto begun = [&](float place) { return int(std::upper_bound(mStarts.begin(), mStarts.end() - 1, place) - mStarts.begin()); };
    // The last item that begins before the view may still reach into it. With the starts 10, 45,
    // 100 and `from` 50, two have begun, so the first is item 1.
    int first = std::max(begun(from) - 1, 0);
    int end = begun(to);

    for (auto& cell : cells)
        if (cell.DataIndex < first || cell.DataIndex >= end) cell.DataIndex = -1;

    for (int index = first; index < end; ++index) {
        if (cellAt(index)) continue;
        auto free = std::find_if(cells.begin(), cells.end(), [](auto& cell) { return cell.DataIndex < 0; });
        if (free == cells.end()) {
            // insert() may move the cells, so `free` takes the iterator that it returns.
            free = cells.insert(cells.end(), {cellBase->Clone(scroll->content())});
            onCreate(*free->node, index);
        }
        UpdateCellForIndex(*free, index);
    }

    for (auto& cell : cells) cell.node->SetActive(cell.DataIndex >= 0);
}

void TableViewController::UpdateCellForIndex(Cell& cell, int index) {
    cell.DataIndex = index;
    Node& shown = *cell.node;
    float start = mStarts[size_t(index)];
    float size = CellSizeAtIndex(index);
    shown.SetActive(true);  // a new cell gets its components only now, and UpdateContent needs them
    shown.SetAnchorMin(shown.parent()->anchorMin());
    shown.SetAnchorMax(shown.parent()->anchorMax());
    shown.SetPivot({0, 1});
    // The anchors span the content crosswise, so a negative size insets the cell by the padding.
    shown.SetSizeDelta(isVertical() ? Vec2{-padding.left - padding.right, size} : Vec2{size, -padding.top - padding.bottom});
    shown.SetAnchoredPosition(isVertical() ? Vec2{padding.left, -start} : Vec2{start, -padding.top});
    UpdateContent(shown, index);
}

}  // namespace RORUR::Ui
