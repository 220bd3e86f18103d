#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/ScrollRect.h"

class Label;

// Any number of items in as many rows as can be seen. Rows that leave on one side come back on the other.
class ListView : public Component {
public:
    int columns = 1;
    float spacing = 12, margin = 12;

    void Show(const Ref<engine::ListSource>& source);
    void Refresh();                                 // fills what is seen again; items may have come or gone
    void ScrollTo(int index);                       // as near to the upper end as it gets
    int count() const { return mSource ? mSource->count() : 0; }
    int indexOf(const Node& node) const;            // of the item that this or what it lies in shows, or -1
    ScrollRect* scroll() const { return mScroll; }
    void SetRowType(const engine::ComponentType& type) { mRowType = &type; }

    void OnLateFrame() override;
    void CopyFrom(const Component& other) override;

protected:
    ELEMENT(ScrollRect, mScroll);
    ELEMENT(Node, mRow);                            // what the rows are copied from
    ELEMENT(Label, mEmpty);                         // seen while there are no items

private:
    struct Slot {
        Handle<Node> node;
        void* row = nullptr;
        int index = -1;                             // of the item that it shows
    };
    float pitch() const { return mHeight + spacing; }
    float rowWidth() const;
    void makeSlots(int count);
    void fill(Slot& slot, int index);
    void place(Slot& slot);
    void resize();

    Ref<engine::ListSource> mSource;
    const engine::ComponentType* mRowType = nullptr;
    std::vector<Slot> mSlots;
    float mWidth = 0, mHeight = 0;                  // of the rows: as high as the highest seen so far
};
