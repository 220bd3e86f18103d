#pragma once

#include "engine/engine.h"

namespace RORUR::Ui {

// Rows or columns of individual sizes in the ScrollRect of its node; only those that are seen have a cell.
// A list whose rows are alike is a List element instead.
class TableViewController : public Component {
public:
    enum class Direction { Vertical, Horizontal };
    Direction direction = Direction::Vertical;
    struct {
        float left = 0, right = 0, top = 0, bottom = 0;
    } padding;
    float spacing = 0;
    Handle<Node> cellBase;
    Callback<Node&, int> onCreate;  // gets a new cell, and the index of the item that it will show

    void UpdateContents();  // call it when the data has changed
    void Clear();
    Node* cellAt(int index) const;  // nullptr while the cell is not seen
    void OnLateFrame() override { ReuseCells(); }

protected:
    virtual int count() const = 0;
    virtual float CellSizeAtIndex(int index) const = 0;
    virtual void UpdateContent(Node& cell, int index) = 0;

private:
    struct Cell {
        Handle<Node> node;
        int DataIndex = -1;  // the item that it shows; -1 when it is free
    };
    bool isVertical() const { return direction == Direction::Vertical; }
    void ReuseCells();
    void UpdateCellForIndex(Cell& cell, int index);

    std::vector<float> mStarts;  // where each item begins, and where one more would begin
    std::vector<Cell> cells;
};

}  // namespace RORUR::Ui
