#include "ui/Pagers.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/ListView.h"
#include "ui/EventListener.h"

namespace RORUR::Ui {

void PageView::Setup(int count, Node& viewTemplate) {
    node().GetOrAddComponent<Mask>();
    for (int i = 0; i < 2; ++i) {
        if (mViews[i]) mViews[i]->Destroy();
        mViews[i] = viewTemplate.Clone(&node());
        mViews[i]->Fill();
        mViews[i]->SetActive(i == 0);
        onStart(i, *mViews[i]);
    }
    mCount = count;
    mCurrent = 0;
    mActive = 0;
    mWay = 0;
    mRemaining = 0;
    onChange(0, *mViews[0]);
}

void PageView::Play(bool forward) {
    if (mWay != 0 || mCount < 1) return;
    mWay = forward ? 1 : -1;
    mRemaining = 1;
    mCurrent = (mCurrent + int(mWay) + mCount) % mCount;
    mActive = 1 - mActive;
    mViews[mActive]->SetActive(true);
    place();
    onChange(mCurrent, *mViews[mActive]);
}

void PageView::place() {
    Rect area = node().rect();
    Vec2 toNextPage = direction == Direction::Horizontal ? Vec2{area.width, 0} : Vec2{0, -area.height};
    Vec2 distance = toNextPage * mWay;  // from the old page to the new one
    bool hasArrived = distance.length() * mRemaining < .5f;
    if (hasArrived) {
        mRemaining = 0;
        mWay = 0;  // `distance` still has the direction, and so puts the old page aside
    }
    mViews[mActive]->SetAnchoredPosition(distance * mRemaining);
    mViews[1 - mActive]->SetAnchoredPosition(distance * (mRemaining - 1));
    mViews[1 - mActive]->SetActive(mWay != 0);
}

void PageView::OnFrame() {
    if (mWay == 0) return;
    constexpr float kFrames = 60;  // a second; `scrollSpeed` is the share of the way left that one of these takes
    mRemaining *= std::pow(1 - std::clamp(scrollSpeed, 0.f, 1.f), Clock::deltaTime() * kFrames);
    place();
}

void PageView::OnBeginDrag(PointerEvent&) { mDownAt = Clock::unscaledTime(); }

void PageView::OnEndDrag(PointerEvent& event) {
    constexpr double kLongestFlick = 1;  // seconds
    Vec2 way = event.position - event.pressPosition;
    if (direction == Direction::Vertical) way = {-way.y, way.x};  // x now lies along the pages
    bool isFlick = Clock::unscaledTime() - mDownAt < kLongestFlick && std::abs(way.x) > std::max(std::abs(way.y), scrollDistance);
    if (isFlick) Play(way.x < 0);
}

void FixedScrollRect::OnFrame() {
    constexpr float kFling = 200;  // units a second; a list that is faster has not yet decided where it stops
    auto* list = node().GetComponent<ListView>();
    bool isDragged = list->scroll()->dragging();
    if (isDragged) wasPageIndexDecided = stopNow = false;
    if (isDragged || list->scroll()->velocity().length() > kFling) return;
    if (!std::exchange(wasPageIndexDecided, true)) onPageIndexDecided(list->currIdx());
    if (list->IsScroll()) return;
    if (std::exchange(stopNow, true)) return;
    onScrollStopped(list->currIdx());
}

}  // namespace RORUR::Ui

void SliderBase::Show(const Builder& builder) {
    mData = builder;
    mNowMovement = 0;
    mMoveState = Stop;

    for (auto& old : std::exchange(mViewObjs, {})) old->node->Destroy();
    for (int slot = 0; slot < slots(); ++slot) {
        Node* copy = mViewObjTemp->Clone(mViewObjTemp->parent());
        copy->SetActive(true);
        mViewObjs.push_back(GenerateViewObj(*copy));
        mViewObjs.back()->node = copy;
    }
    mViewObjTemp->SetActive(false);

    EventListener::Get(node()).mOnSwipe = bind(this, [this](Swipe way, Vec2) {
        if (way == Swipe::Lft || way == Swipe::Rgt) Slide(way == Swipe::Lft ? Left : Right);
    });

    FixSlider();
}

// None where few items leave a slot empty. Where there are as many as slots, they go round, even if mIsCircular is false.
SliderBase::DataObj* SliderBase::GetDataObj(int slot) const {
    int index = slot + mData.mCenterItemNum - slots() / 2;
    int count = mData.mDataObjs.size();
    return mData.mDataObjs.get(count < slots() ? index : GetCircularNum(index, count)).get();
}

void SliderBase::FixSlider() {
    mMoveState = Stop;
    for (int slot = 0; slot < slots(); ++slot) place(slot, slot, kAtEnd);
    fill(1, slots() - 2, kAtEnd);
}

void SliderBase::fill(int first, int last, float share) {
    for (auto& data : mData.mDataObjs) data->Disable();
    for (int slot = first; slot <= last; ++slot) {
        DataObj* data = GetDataObj(slot);
        if (!data) continue;
        if (slot == slots() / 2) GetViewObj(slot).Centerize(*data);
        else GetViewObj(slot).Activete(*data);
        SetItemState(share, slot);
    }
}

void SliderBase::Slide(SliderState direction) {
    if (mMoveState != Stop || direction == Stop) return;

    int step = direction == Left ? 1 : -1;
    int next = mData.mCenterItemNum + step;
    int count = mData.mDataObjs.size();
    bool isPastEnd = next < 0 || next >= count;
    if (isPastEnd && !mData.mIsCircular) return;

    mNowMovement = GetCircularNum(mNowMovement - step, slots());
    mData.mCenterItemNum = GetCircularNum(next, count);
    mMoveState = direction;
    mNowTime = 0;

    int cameRound = direction == Left ? slots() - 1 : 0;  // the slot whose view has just lain at the other end
    place(cameRound, cameRound, kAtEnd);
    fill(firstMoving(), lastMoving(), kAtStart);
}

void SliderBase::OnFrame() {
    if (mMoveState == Stop) return;
    mNowTime += Clock::deltaTime();
    if (mNowTime >= mMoveTime) return FixSlider();
    for (int slot = firstMoving(); slot <= lastMoving(); ++slot) SetItemState(mNowTime / mMoveTime, slot);
}

// At rest, an item stands as at the end of a slide to the right.
void SliderBase::SetItemState(float share, int slot) {
    bool isLeft = mMoveState == Left;
    int middle = slots() / 2;
    int besideMiddle = isLeft ? middle - 1 : middle + 1;  // where the view goes that was in the middle
    if (DataObj* data = GetDataObj(slot)) {
        // Where there are few slots, one may be two of these. Then the first counts.
        ViewObj& view = GetViewObj(slot);
        if (slot == firstMoving()) view.UpdateAppear(*data, isLeft ? 1 - share : share);
        else if (slot == middle) view.UpdateCenterize(*data, share);
        else if (slot == besideMiddle) view.UpdateCenterize(*data, 1 - share);
        else if (slot == lastMoving()) view.UpdateAppear(*data, isLeft ? share : 1 - share);
    }
    place(slot, isLeft ? slot + 1 : slot - 1, share);
}

void SliderBase::place(int slot, int from, float share) {
    const TransTemp& a = mTransTemps[size_t(from)];
    const TransTemp& b = mTransTemps[size_t(slot)];
    Node& view = *GetViewObj(slot).node;
    view.SetLocalPosition(a.mPos + (b.mPos - a.mPos) * share);
    view.SetLocalScale({a.mScale + (b.mScale - a.mScale) * share, 1});
}
