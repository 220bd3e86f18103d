// How a list moves by itself: to an item, to make room, and to close a gap.
#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListView.h"

#include <algorithm>
#include <cmath>

using engine::Layout;

namespace {

constexpr float kSlide = .3f;    // seconds
constexpr float kExact = .001f;  // a smaller part of a row is no difference

float eased(float share) {
    share = std::clamp(share, 0.0f, 1.0f);
    return share < .5f ? 2 * share * share : 1 - 2 * (1 - share) * (1 - share);
}

}  // namespace

void ListView::Keep(const Ref<ListPlace>& place) {
    LeadTo(place->position);
    mPlace = place;  // each frame will note there where the list stands
    fillSeen();
}

void ListView::Keep(const Ref<ListPlace>& place, int newIndex) {
    bool hasItemMoved = place->item >= 0 && newIndex != place->item;  // the item that the user had opened
    if (!hasItemMoved) return Keep(place);
    if (newIndex >= 0) ScrollTo(newIndex);
    mPlace = place;
}

int ListView::lastStop() const { return int(std::ceil(maxPosition() / stride() - kExact)) * columns; }

void ListView::ScrollTo(int index) {
    mStep = Step::Rest;
    // Except in a list that stops anywhere, LerpForward() goes on from mFocus, so the list must be able to stand there.
    bool isLimited = !loops && stop != Stop::Anywhere;
    mFocus = isLimited ? std::clamp(index, 0, lastStop()) : index;
    mScroll->SetVelocity({});
    LeadTo(float(lineOf(index)));  // to the start of the viewport, or as near as it gets
    fillSeen();
}

void ListView::LerpToIndex(int index) {
    if (stop == Stop::Center) index = std::max(index, 0);  // an item is always in the middle
    if (!loops && index < 0) return;                       // before the first item, or nearest() has found none
    mFocus = loops ? index : std::min(index, lastStop());
    float goal = float(lineOf(mFocus)) * stride();
    mLerpTo = loops ? goal : std::min(goal, maxPosition());
    mStep = Step::Decelerate;  // what is left of a fling slows down first
    restartAutoScroll();
}

void ListView::restartAutoScroll() { mNextAutoScroll = Clock::time() + autoScroll; }

int ListView::currIdx() const {
    int all = count();
    int item = stop == Stop::Center ? nearest() : mFocus;
    return all > 0 ? wrapped(item, all) : 0;
}

bool ListView::IsScroll() const { return mStep != Step::Rest || mScroll->dragging(); }

int ListView::standsAt() const { return stop == Stop::Anywhere ? int(position() / stride() + kExact) * columns : mFocus; }

// Halfway between two lines, the even one counts as the nearest. -1 where the list has been pulled over an edge.
int ListView::nearest() const {
    int line = int(std::nearbyint(position() / stride()));
    if (stop == Stop::Center && !loops) line = std::clamp(line, 0, lines() - 1);
    else if (!loops && (line < 0 || line > int(maxPosition() / stride() + kExact))) return -1;
    return line * columns;
}

// The scroll area may have passed the drag on to another one.
void ListView::OnBeginDrag(PointerEvent&) {
    if (mScroll->dragging()) mStep = Step::Rest;
}

void ListView::OnEndDrag(PointerEvent&) {
    restartAutoScroll();
    if (stop == Stop::Start) LerpToIndex(nearest());
    if (stop == Stop::Center) {
        mStep = Step::Decelerate;
        mLerpTo.reset();
    }
}

void ListView::OnScroll(PointerEvent& event) {
    if (stop != Stop::Anywhere && event.scroll.y != 0) {
        if (event.scroll.y < 0) LerpForward();
        else LerpBackward();
    }
}

void ListView::move() {
    if (autoScroll > 0 && Clock::time() > mNextAutoScroll && !mScroll->dragging()) LerpForward();

    if (mStep == Step::Decelerate) {
        Vec2 speed = mScroll->velocity() * glide.deceleration;
        bool slow = speed.length() < glide.endSpeed;
        mScroll->SetVelocity(slow ? Vec2() : speed);
        if (slow && !mLerpTo) LerpToIndex(nearest());  // sets mLerpTo, to which MoveTo glides
        if (!slow) return;
        mLerp = Vec3Lerp({position(), 0}, glide.type, glide.steepness, glide.speed);
        mStep = Step::MoveTo;
    } else if (mStep == Step::MoveTo) {
        SetPosition(mLerp.Update({*mLerpTo, 0}).x);
        if (mLerp.delta() == 1) {
            SetPosition(*mLerpTo);
            mStep = Step::Rest;
        }
    } else if (loops && !mScroll->dragging() && mScroll->velocity() == Vec2()) {
        unwind();
    }
}

// Whole rounds are taken back at rest: far out, places would lose their exactness.
void ListView::unwind() {
    int round = lines() * columns;
    int turns = round ? int(std::floor(position() / (float(lines()) * stride()))) : 0;
    if (turns == 0) return;
    SetPosition(position() - float(turns * lines()) * stride());
    mFocus -= turns * round;
    for (auto& slot : mSlots) slot.cell = kNoCell;  // the cells in sight have other numbers now
}

GroupAlpha& ListView::curtain() const { return *mScroll->content()->GetOrAddComponent<GroupAlpha>(); }

static bool isFadingIn(const Node& node) {
    for (const Node* n = &node; n; n = n->parent())
        if (auto* group = n->GetComponent<GroupAlpha>(); group && group->alpha() < 1) return true;
    return false;
}

// In a dialog that is fading in itself, the rows are there from the start: it would be seen empty before they came.
void ListView::fadeIn() {
    if (mFade >= 1) return;
    bool isNewInDialog = !mIsSeen && fitsItems;  // only lists in dialogs fit their items
    if (isNewInDialog) mFadesWithDialog = isFadingIn(node());
    mFade += Clock::deltaTime() / mFadeTime;
    drawCurtain();
}

// Nobody can touch rows that have only just come, or that are sliding: the second tap of a double tap would choose one. The list can
// still be dragged.
void ListView::drawCurtain() {
    float alpha = mFadesWithDialog ? 1 : eased(mFade);
    curtain().SetAlpha(alpha);
    curtain().SetBlocksRays(mFade >= 1 && !busy());
    if (mEmpty) mEmpty->node().GetOrAddComponent<GroupAlpha>()->SetAlpha(alpha);
}

void ListView::ItemInserted(int index) {
    float before = position();
    bool isOnItsWay = mStep == Step::MoveTo && mFocus == index;
    Refresh();

    // What was seen stays where it is until the list glides.
    bool isGrid = columns > 1;  // where a new item moves the others by one place, and not by a line
    bool pushesOthers = !isGrid && float(lineOf(index)) * stride() <= before;
    if (pushesOthers) {
        mScroll->Shift(isSideways() ? Vec2{-stride(), 0} : Vec2{0, stride()});
        mLerp.Shift({stride(), 0});
    }
    fillSeen();

    // A finger that drags the list keeps the rows that it holds. A glide to the same place goes on: if it began anew each time,
    // the list would fall far behind items that come quickly.
    if (!mScroll->dragging() && !isOnItsWay) LerpToIndex(index);
}

void ListView::ItemRemoved(int index) {
    endRemoval();
    if (loops) {  // the item lies in several places, so there is no single gap to close
        fadeOutRows();
        return Refresh();
    }

    auto leaving = std::ranges::find_if(mSlots, [&](const Slot& slot) { return slot.cell == index && slot.node->active(); });
    bool isSeen = leaving != mSlots.end() && running();
    if (!isSeen) return Refresh();

    mLeaving = leaving->node;
    mSlots.erase(leaving);
    for (auto& slot : mSlots) slot.cell = kNoCell;  // later items have new numbers now, so the rows are filled again
    mRemovedCell = index;
    mSinceRemoval = 0;
    mStep = Step::Rest;
    mScroll->SetEnabled(false);
    drawCurtain();
}

// First the row slides away, then those after it close the gap. Each takes kSlide seconds.
void ListView::closeGap() {
    mSinceRemoval += Clock::deltaTime();

    Rect leavingRow = area(mRemovedCell);
    float way = eased(mSinceRemoval / kSlide);
    if (isSideways()) leavingRow.y -= way * leavingRow.height;
    else leavingRow.x += way * leavingRow.width;
    if (mLeaving) Layout::place(*mLeaving, leavingRow);
    if (mSinceRemoval >= kSlide && mLeaving) mLeaving->Destroy();

    for (auto& slot : mSlots)
        if (slot.cell != kNoCell) place(slot);

    if (mSinceRemoval < 2 * kSlide) return;
    endRemoval();
    if (mEmpty) mEmpty->SetActive(count() == 0);
    resize();
}

void ListView::place(Slot& slot) {
    Rect to = area(slot.cell);
    if (busy() && slot.cell >= mRemovedCell) {
        Rect from = area(slot.cell + 1);                  // where it lay before the removal
        float share = eased(mSinceRemoval / kSlide - 1);  // 0 until the removed row has slid away
        to = {from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share, to.width, to.height};
    }
    Layout::place(*slot.node, to);
    Layout::resized(*slot.node);  // place() doesn't tell what lies in the row that it may have another size
}

void ListView::endRemoval() {
    if (mRemovedCell < 0) return;
    mRemovedCell = -1;
    if (mLeaving) mLeaving->Destroy();
    mScroll->SetEnabled(true);
    drawCurtain();
    restartAutoScroll();
}
