#pragma once

#include "engine/engine.h"
#include "engine/ui/Pointer.h"

class ListView;

namespace RORUR::Ui {

// Shows one of any number of pages in its node, with two views; the next slides in on a flick. After the last comes the first.
class PageView : public Component {
public:
    enum class Direction { Horizontal, Vertical };
    Direction direction = Direction::Horizontal;
    float scrollDistance = 100;     // the length of the shortest flick
    float scrollSpeed = .3f;        // the share of the remaining way that it slides in a sixtieth of a second
    Callback<int, Node&> onStart;   // gets the number of a view, 0 or 1, when the view has been made
    Callback<int, Node&> onChange;  // gets the number of a page, and the view that is to show it

    void Setup(int count, Node& viewTemplate);
    void Play(bool forward);
    int current() const { return mCurrent; }

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent&) override {}  // it must be here for drags to reach this node
    void OnEndDrag(PointerEvent& event) override;
    void OnFrame() override;

private:
    void place();
    Handle<Node> mViews[2];
    int mCount = 0, mCurrent = 0;
    int mActive = 0;       // the view that shows the current page
    float mWay = 0;        // the direction in which it slides: 1 or -1; 0 at rest
    float mRemaining = 0;  // the share of the way that it still has to slide
    double mDownAt = 0;    // when the drag began
};

// Tells which page a snapping list on its node is heading for, and where it has come to rest.
class FixedScrollRect : public Component {
public:
    Callback<int> onPageIndexDecided, onScrollStopped;
    void OnFrame() override;

private:
    bool wasPageIndexDecided = false;
    bool stopNow = false;  // whether it has been told that the list rests
};

}  // namespace RORUR::Ui

// A carousel of a fixed number of slots, which slides by one on a swipe. The outer two slots are out of sight.
class SliderBase : public Component {
public:
    enum SliderState { Stop, Left, Right };
    struct TransTemp {  // where a slot lies, and how large it is there
        Vec2 mPos, mScale = {1, 1};
    };
    struct DataObj : Object {
        virtual void Disable() {}  // called for all items before the slots get theirs
    };
    struct ViewObj : Object {
        Handle<Node> node;
        virtual void Activete(DataObj&) {}                          // shows an item at the side
        virtual void Centerize(DataObj&) {}                         // shows the item in the middle
        virtual void UpdateAppear(DataObj&, float /*share*/) {}     // comes into sight or leaves it; 1: it is seen
        virtual void UpdateCenterize(DataObj&, float /*share*/) {}  // comes to the middle or leaves it; 1: it is there
    };
    struct Builder {  // what the carousel shows
        int mCenterItemNum = 0;
        Array<Ref<DataObj>> mDataObjs;
        bool mIsCircular = false;
    };
    float mMoveTime = .3f;
    Handle<Node> mViewObjTemp;           // what the views are copied from
    std::vector<TransTemp> mTransTemps;  // the slots, from left to right

    void Show(const Builder& builder);
    void Slide(SliderState direction);
    int centerItem() const { return mData.mCenterItemNum; }
    DataObj* GetDataObj(int slot) const;
    static int GetCircularNum(int num, int max) { return max ? (num % max + max) % max : num; }
    void OnFrame() override;

protected:
    virtual Ref<ViewObj> GenerateViewObj(Node&) { return New<ViewObj>(); }

private:
    int slots() const { return int(mTransTemps.size()); }
    // The slots whose views slide. One view stays: it has just come round from the other end. When the views slide to the left,
    // it lies in the last slot, else in the first.
    int firstMoving() const { return mMoveState == Left ? 0 : 1; }
    int lastMoving() const { return slots() - (mMoveState == Left ? 2 : 1); }
    ViewObj& GetViewObj(int slot) const { return *mViewObjs[size_t(GetCircularNum(slot - mNowMovement, slots()))]; }
    void FixSlider();
    // `share` is the part of the way that the views have slid.
    static constexpr float kAtStart = 0, kAtEnd = 1;
    void fill(int first, int last, float share);  // gives the views in these slots their items
    void SetItemState(float share, int slot);
    void place(int slot, int from, float share);  // puts the view of `slot` on its way there, which begins at the slot `from`

    Builder mData;
    std::vector<Ref<ViewObj>> mViewObjs;
    SliderState mMoveState = Stop;
    int mNowMovement = 0;  // by how many slots the views have moved to the right; what leaves at one end comes in at the other
    float mNowTime = 0;
};
