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
    float scrollDistance = 100;  // the length of the shortest flick
    float scrollSpeed = .3f;     // how much of the way that is left it goes in a sixtieth of a second
    Callback<int, Node&> onStart, onChange;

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
    int mCount = 0, mCurrent = 0, mActive = 0;
    float mWay = 0;   // the direction in which it slides: 1 or -1
    float mLeft = 0;  // the share of the way that is left
    double mDownAt = 0;
};

// Tells which page a snapping list on its node is heading for, and where it has come to rest.
class FixedScrollRect : public Component {
public:
    Callback<int> onPageIndexDecided, onScrollStopped;
    void OnFrame() override;

private:
    bool wasPageIndexDecided = false, stopNow = false;
};

}  // namespace RORUR::Ui

// A carousel of a fixed number of slots, which slides by one on a swipe. The outer two slots are out of sight.
class SliderBase : public Component {
public:
    enum SliderState { Stop, Left, Right };
    struct TransTemp {
        Vec2 mPos, mScale = {1, 1};
    };
    struct DataObj : Object {
        virtual void Disable() {}
    };
    struct ViewObj : Object {
        Handle<Node> node;
        virtual void Activete(DataObj&) {}
        virtual void Centerize(DataObj&) {}
        virtual void UpdateAppear(DataObj&, float /*share*/) {}
        virtual void UpdateCenterize(DataObj&, float /*share*/) {}
    };
    struct Builder {
        int mCenterItemNum = 0;
        Array<Ref<DataObj>> mDataObjs;
        bool mIsCircular = false;
    };
    float mMoveTime = .3f;
    Handle<Node> mViewObjTemp;
    std::vector<TransTemp> mTransTemps;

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
    ViewObj& GetViewObj(int slot) const { return *mViewObjs[size_t(GetCircularNum(slot - mNowMovement, slots()))]; }
    void FixSlider();
    void fill(int first, int last, float value);
    void SetItemState(float value, int slot);
    void place(int slot, int from, float value);

    Builder mData;
    std::vector<Ref<ViewObj>> mViewObjs;
    SliderState mMoveState = Stop;
    int mNowMovement = 0;
    float mNowTime = 0;
};
