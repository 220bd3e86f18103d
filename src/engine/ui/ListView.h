#pragma once

#include "engine/Vec3Lerp.h"
#include "engine/ui/Element.h"
#include "engine/ui/ListPlace.h"
#include "engine/ui/ScrollRect.h"

#include <optional>

class GroupAlpha;
class Label;

// Any number of items in as many rows as can be seen. Rows that leave on one side come back on the other.
class ListView : public engine::Visual {
public:
    enum class Stop : uint8_t { Anywhere, Start, Center };  // where an item comes to rest in the viewport
    struct Glide {
        Vec3Lerp::LerpType type = Vec3Lerp::Legacy;
        float steepness = 0;       // of the S-curve, if the type is Sigmoid
        float speed = .3f;         // 1 / speed is the longest time that a glide takes, in seconds
        float deceleration = .5f;  // the share of a fling's speed that each frame leaves
        float endSpeed = .5f;      // once a fling is slower than this, the list glides to the nearest item
    };
    int columns = 1;
    float across = 0;  // how many items a list that moves sideways shows side by side; 0 for one that moves up and down
    bool isSideways() const { return across > 0; }
    float spacing = 12, margin = 0;
    Stop stop = Stop::Anywhere;
    bool loops = false;
    bool fitsItems = false;  // in a dialog: the list is only as high as its items
    float maxHeight = 640;   // the greatest height of a list that fits its items
    float autoScroll = 0;    // seconds after which it moves on by one; 0: never
    Glide glide;

    void Show(const Ref<engine::ListSource>& source, int focus = 0);
    static void SkipFades();                 // lists that are filled in this frame don't fade: the whole screen does
    void SetEmptyText(const String& text);   // replaces the text of its hint, for a list whose items change with a tab
    void Refresh();                          // fills what is seen again; items may have come or gone
    void Keep(const Ref<ListPlace>& place);  // goes to where the list was left, and notes there where it stands from now on
    // The same for a list whose items have changed. `newIndex`: where the item that the user had opened is now; -1 if it is gone.
    void Keep(const Ref<ListPlace>& place, int newIndex);
    // An item has come or gone since the list was filled:
    void ItemInserted(int index);                    // the list glides to the new item, unless a finger drags it
    void ItemRemoved(int index);                     // its row slides away, and those after it close the gap
    bool busy() const { return mRemovedCell >= 0; }  // a row is sliding away, and nobody can touch the list

    void ScrollTo(int index);  // at once, and as near to the start of the viewport as it gets
    void LerpToIndex(int index);
    void LerpForward() { LerpToIndex(standsAt() + columns); }
    void LerpBackward() { LerpToIndex(standsAt() - columns); }
    void JumpForward() { ScrollTo(standsAt() + columns); }
    void JumpBackward() { ScrollTo(standsAt() - columns); }
    int currIdx() const;               // the item that the list stands at or glides to; with Stop::Center, the one in the middle
    bool IsScroll() const;             // it is being moved by a finger, or is on its way to an item
    float normalizedPosition() const;  // 0 the start, 1 the end

    int count() const { return mSource ? mSource->count() : 0; }
    int indexOf(const Node& node) const;  // the item whose row has this node in it, or -1
    void* row(int index) const;           // the row that shows this item now, or none
    ScrollRect* scroll() const { return mScroll; }
    void SetRowType(const engine::ComponentType& type) { mRowType = &type; }

    void OnBeginDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;
    void OnLateFrame() override;
    void OnEnable() override { mViewSize = {}; }  // lets OnLateFrame measure anew: rows that were filled unseen had no size
    void OnDisable() override;
    engine::Extent Height(float width) const override;
    void CopyFrom(const Component& other) override;

protected:
    ELEMENT(ScrollRect, mScroll);
    ELEMENT(Node, mRow);     // what the rows are copied from
    ELEMENT(Label, mEmpty);  // seen while there are no items

private:
    // A cell is a place in the list. One that loops has cells without end: of 10 items, item 2 lies in the cells 2, 12, 22 and -8.
    static constexpr int kNoCell = INT32_MIN;
    struct Slot {
        Handle<Node> node;
        void* row = nullptr;
        int cell = kNoCell;
    };
    enum class Step : uint8_t { Rest, Decelerate, MoveTo };

    int lines() const { return (count() + columns - 1) / columns; }
    static int wrapped(int number, int count) { return (number % count + count) % count; }  // from 0 to count - 1, also below 0
    int lineOf(int cell) const { return (cell - wrapped(cell, columns)) / columns; }        // rounds down, also below 0
    int itemAt(int cell) const;                                                             // the item that a cell shows, or -1
    float viewLength() const;              // the length of the viewport, in the direction of the list
    float sizeIn(float viewLength) const;  // the length of an item in a viewport of this length
    float strideIn(float viewLength) const { return std::max(sizeIn(viewLength) + spacing, 1.0f); }
    float size() const { return sizeIn(viewLength()); }
    float stride() const { return strideIn(viewLength()); }  // from one line of items to the next
    float edgeRoom() const;                                  // the room before the first item, and behind the last
    float maxPosition() const;
    int lastStop() const;    // the first item that is seen whole when the list stands at its end
    float position() const;  // how far the list has been moved
    void SetPosition(float position);
    void LeadTo(float line);  // moves this line to the start of the viewport, or as near as it gets
    float rowWidth() const;
    Rect area(int cell) const;

    void followSettings();
    void resize();
    void makeSlots(int count);  // until there are so many in all
    void fill(Slot& slot, int cell);
    void place(Slot& slot);
    void fillSeen();

    // ---- ListMoves.cpp, with all that is public and moves the list
    void move();               // what a frame adds to a glide, or to a fling that slows down
    int nearest() const;       // the item that a fling should end at
    int standsAt() const;      // the item from which LerpForward goes on
    void unwind();             // puts a loop that has gone round back to its first round
    void restartAutoScroll();  // counts the seconds of autoScroll anew

    GroupAlpha& curtain() const;  // fades all rows
    void fadeOutRows();
    void fadeIn();
    void drawCurtain();
    void closeGap();
    void endRemoval();

    Ref<engine::ListSource> mSource;
    Ref<ListPlace> mPlace;
    const engine::ComponentType* mRowType = nullptr;
    std::vector<Slot> mSlots;
    float mHeight = 0;  // the height of every row: the greatest that one of them has needed so far
    Vec2 mViewSize;     // the size of the viewport for which the rows were placed

    Step mStep = Step::Rest;
    Vec3Lerp mLerp;
    std::optional<float> mLerpTo;  // the position that it glides to; none while a fling has not slowed down yet
    int mFocus = 0;                // the cell that it stands at or glides to
    float mLedTo = 0;  // the line to which LeadTo went last; while the list fades in, a new size can't move it from there
    double mNextAutoScroll = 0;     // when the list moves on by itself
    float mFade = 1;                // the share of the fading in that is done; below 0 while the former rows fade out
    float mFadeTime = .3f;          // seconds that the fading in takes
    bool mIsSeen = false;           // whether its rows have been drawn since it last appeared
    bool mFadesWithDialog = false;  // the dialog around the list is fading in, so that its rows needn't

    int mRemovedCell = -1;    // whose row is sliding away; -1 when none is
    float mSinceRemoval = 0;  // seconds
    Handle<Node> mLeaving;    // the row that slides away
};
