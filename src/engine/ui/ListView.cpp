#include "engine/ui/ListView.h"

#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>

using engine::Layout;

static constexpr float kLeastHeight = 60;  // of a sideways list, also while it has no rows
static constexpr float kLeastView = 140;   // to which a list in a dialog may shrink
static constexpr float kEmptyView = 260;   // of a list in a dialog that only says that it is empty

WIDGET(ListView)

void engine::showList(ListView& list, const Ref<ListSource>& source, int focus) { list.Show(source, focus); }
void* engine::rowOf(const ListView& list, int index) { return list.row(index); }

namespace {

// The rows that a list has shown until now. They fade out and end.
struct LeavingRows : Component {
    float fadeTime = 0;  // seconds from fully seen to gone

    void OnLateFrame() override {
        auto& group = *node().GetComponent<GroupAlpha>();
        group.SetAlpha(std::max(group.alpha() - Clock::deltaTime() / fadeTime, 0.f));
        if (group.alpha() == 0) node().Destroy();
    }

    // When the list comes back into sight, they are not seen again.
    void OnDisable() override {
        node().SetActive(false);
        node().Destroy();
    }
};

// Makes a node exactly where the content lies. The old rows move into it and fade out there, and the content is free for new ones.
Node& makeLeaving(const Node& content, float alpha, float fadeTime) {
    Node* made = Node::Create("Leaving", content.parent());
    made->SetAnchorMin(content.anchorMin());
    made->SetAnchorMax(content.anchorMax());
    made->SetPivot(content.pivot());
    made->SetSizeDelta(content.sizeDelta());
    made->SetAnchoredPosition(content.anchoredPosition());
    auto* group = made->AddComponent<GroupAlpha>();
    group->SetAlpha(alpha);
    group->SetBlocksRays(false);
    made->AddComponent<LeavingRows>()->fadeTime = fadeTime;
    return *made;
}

}  // namespace

static int gFrameWithoutFades = -1;

void ListView::SkipFades() { gFrameWithoutFades = Clock::frameCount(); }

// The old rows fade out, if somebody sees them. The new ones are there at once, but can be seen and touched only after that.
void ListView::fadeOutRows() {
    if (gFrameWithoutFades == Clock::frameCount()) {
        mFade = 1;
        return drawCurtain();
    }

    float secondsOut = std::max(-mFade, 0.f) * mFadeTime;  // until all old rows are gone: earlier ones may still be fading
    bool hasRows = std::ranges::any_of(mSlots, [](const Slot& slot) { return slot.node->active(); });
    if (mIsSeen && mFade > 0 && hasRows) {
        float alpha = curtain().alpha();
        secondsOut = alpha * mFadeTime;
        Node& leaving = makeLeaving(*mScroll->content(), alpha, mFadeTime);
        for (auto& slot : mSlots) slot.node->SetParent(&leaving);
        mSlots.clear();
    }

    mFadesWithDialog = false;
    mFadeTime = mIsSeen ? .15f : .3f;  // new rows for a list that is seen already come quicker than a new list
    mFade = -secondsOut / mFadeTime;   // in units of the new mFadeTime
    drawCurtain();
}

void ListView::Show(const Ref<engine::ListSource>& source, int focus) {
    fadeOutRows();
    mSource = source;
    mStep = Step::Rest;
    mHeight = 0;
    mScroll->SetVelocity({});
    SetPosition(0);
    Refresh();
    ScrollTo(focus);
}

void ListView::SetEmptyText(const String& text) { mEmpty->SetText(text); }

void ListView::Refresh() {
    if (!mSource) return;
    endRemoval();
    if (mEmpty) mEmpty->SetActive(count() == 0);
    for (auto& slot : mSlots) slot.cell = kNoCell;
    followSettings();
    resize();
    if (!loops && !mScroll->dragging()) SetPosition(std::min(position(), maxPosition()));
    fillSeen();
    if (fitsItems) Layout::changed(node());
}

// The settings of the list may have changed since it was filled last.
void ListView::followSettings() {
    // The content of a list that moves sideways hangs at the left edge, that of any other at the top.
    bool sideways = isSideways();
    if (mScroll->horizontal != sideways) {
        Node* content = mScroll->content();
        content->SetAnchorMin({0, sideways ? 0.f : 1.f});
        content->SetAnchorMax({sideways ? 0.f : 1.f, 1});
        content->SetPivot({sideways ? 0 : .5f, sideways ? .5f : 1});
        mScroll->horizontal = sideways;
        mScroll->vertical = !sideways;
    }
    if (loops) mScroll->movementType = ScrollRect::Movement::Unrestricted;
    else if (stop == Stop::Center) mScroll->movementType = ScrollRect::Movement::Clamped;
    if (stop != Stop::Anywhere) mScroll->scrollSensitivity = 0;  // the wheel leads from item to item
    if (mNextAutoScroll == 0) restartAutoScroll();               // nobody has counted the seconds of autoScroll yet
}

int ListView::itemAt(int cell) const {
    int all = lines() * columns;
    if (loops && all > 0) cell = wrapped(cell, all);
    return cell >= 0 && cell < count() ? cell : -1;
}

int ListView::indexOf(const Node& node) const {
    for (auto& slot : mSlots)
        if (slot.cell != kNoCell && slot.node && node.isBelow(*slot.node)) return itemAt(slot.cell);
    return -1;
}

void* ListView::row(int index) const {
    for (auto& slot : mSlots)
        if (slot.cell != kNoCell && slot.node->active() && itemAt(slot.cell) == index) return slot.row;
    return nullptr;
}

float ListView::viewLength() const {
    Rect area = mScroll->viewport()->rect();
    return isSideways() ? area.width : area.height;
}

float ListView::sizeIn(float viewLength) const {
    return isSideways() ? (viewLength - 2 * margin + spacing) / across - spacing : mHeight;
}
float ListView::edgeRoom() const { return stop == Stop::Center ? (viewLength() - size()) / 2 : margin; }
float ListView::maxPosition() const {
    return std::max(float(lines()) * stride() - spacing + 2 * edgeRoom() - viewLength(), 0.0f);
}

float ListView::position() const {
    Vec2 moved = mScroll->content()->anchoredPosition();
    return isSideways() ? -moved.x : moved.y;
}

void ListView::SetPosition(float position) {
    Vec2 now = mScroll->content()->anchoredPosition();
    mScroll->content()->SetAnchoredPosition(isSideways() ? Vec2{-position, now.y} : Vec2{now.x, position});
}

void ListView::LeadTo(float line) {
    mLedTo = line;
    float position = line * stride();
    SetPosition(loops ? position : std::clamp(position, 0.f, maxPosition()));
}

float ListView::normalizedPosition() const { return maxPosition() > 0 ? position() / maxPosition() : 0; }

void ListView::resize() {
    Rect seen = mScroll->viewport()->rect();
    mViewSize = {seen.width, seen.height};
    float length = lines() ? std::max(maxPosition() + viewLength(), 1.f) : 0;  // at 0, the rows would never be laid out
    mScroll->content()->SetSizeDelta(isSideways() ? Vec2{length, 0} : Vec2{0, length});
    for (auto& slot : mSlots)
        if (slot.cell != kNoCell) place(slot);
}

float ListView::rowWidth() const {
    return isSideways() ? size() : (mScroll->content()->rect().width - 2 * margin + spacing) / float(columns) - spacing;
}

// Where a row lies, as seen from the lower left corner of the content.
Rect ListView::area(int cell) const {
    Rect all = mScroll->content()->rect();
    float start = edgeRoom() + float(lineOf(cell)) * stride();
    float width = rowWidth();
    if (isSideways()) return {start, margin, width, all.height - 2 * margin};

    // A single line that isn't full stands in the middle of a dialog.
    float indent = fitsItems && count() < columns ? float(columns - count()) / 2 : 0;
    float column = indent + float(cell - lineOf(cell) * columns);
    float bottom = all.height - start - mHeight;
    return {margin + column * (width + spacing), bottom, width, mHeight};
}

void ListView::makeSlots(int count) {
    while (int(mSlots.size()) < count) {
        Slot slot{mRow->Clone(mScroll->content())};
        slot.node->SetActive(true);
        for (auto& c : slot.node->components())
            if (!slot.row) slot.row = mRowType->cast(c.get());
        mSlots.push_back(slot);
    }
}

void ListView::fill(Slot& slot, int cell) {
    slot.cell = cell;
    slot.node->SetActive(true);
    place(slot);  // before its contents: a list within the row must know its width
    mSource->fill(slot.row, itemAt(cell));
    Layout::resized(*slot.node);
}

void ListView::fillSeen() {
    int first = int(std::floor((position() - edgeRoom()) / stride())) * columns;
    if (!loops) first = std::clamp(first, 0, count());
    int seenLines = int(viewLength() / stride()) + 2;           // one may be cut off at each end
    int last = first + (size() > 0 ? seenLines : 1) * columns;  // while the height of rows isn't known, one line tells it
    if (!loops) last = std::min(last, count());
    makeSlots(last - first);

    // The slots take turns, so that a cell keeps its own while the list moves. When there are more slots than before, some cells
    // come to another slot, and are filled again.
    float wanted = mHeight;
    for (int cell = first; cell < last; ++cell) {
        Slot& slot = mSlots[size_t(wrapped(cell, int(mSlots.size())))];
        if (slot.cell == cell || itemAt(cell) < 0) continue;
        fill(slot, cell);
        wanted = std::max(wanted, Layout::height(*slot.node, rowWidth()).preferred);
    }
    for (auto& slot : mSlots) slot.node->SetActive(slot.cell >= first && slot.cell < last);

    // A row that needs more room than those before gives it to all.
    bool needsMore = wanted > mHeight;
    mHeight = wanted;
    if (needsMore) {
        if (isSideways() || fitsItems) Layout::changed(node());
        resize();
        fillSeen();
    }
}

void ListView::OnLateFrame() {
    if (!mSource) return;
    Rect seen = mScroll->viewport()->rect();
    bool rewraps = seen.width != mViewSize.x;  // texts break elsewhere

    // While the list fades in, it stays at the line to which it was led.
    bool keepsLine = mFade < 1 && stop == Stop::Anywhere && mLedTo > 0;

    // The line at which the list stands. Its position was set for the old width of the viewport, on which the stride of a
    // sideways list depends.
    float oldWidth = mViewSize.x > 0 ? mViewSize.x : seen.width;
    float line = keepsLine ? mLedTo : position() / strideIn(oldWidth);

    if (rewraps) {
        // A glide ends at its item at once. A fling has none until it slows down, and goes on.
        bool hasGoal = mStep != Step::Rest && mLerpTo;
        if (hasGoal) {
            mStep = Step::Rest;
            mScroll->SetVelocity({});
            line = float(lineOf(mFocus));
        }

        mHeight = 0;
        for (auto& slot : mSlots) slot.cell = kNoCell;
        // Where the list stood, there may be no item that tells the new height. A loop has items everywhere.
        if (!loops) SetPosition(0);
    }

    bool resized = mViewSize != Vec2{seen.width, seen.height};
    if (resized) {
        constexpr float kRounding = 1;                                     // a list that fits may be moved by less than this
        float oldMaxPosition = maxPosition() + seen.height - mViewSize.y;  // the higher the viewport, the less there is to move
        bool stoodAtEnd = !isSideways() && !loops && seen.width == mViewSize.x && position() > kRounding &&
                          position() > oldMaxPosition - kRounding;
        resize();
        if (stoodAtEnd) SetPosition(maxPosition());  // a header or footer that appears later must not cover the last rows
    }

    if (busy()) closeGap();
    else if (!rewraps) move();  // with another width, the list has no right position before it is led to its line
    fillSeen();

    // How far a line lies from the start is known only now, since the rows may have become higher as they were filled.
    bool mayHaveStoppedShort = keepsLine && !loops;  // before the page was laid out, the end lay nearer; a loop has none
    if (resized && (rewraps || mayHaveStoppedShort)) {
        LeadTo(line);
        fillSeen();
    }

    // fadeOutRows() has asked for this, too, but a list may be filled in an earlier frame than the one in which it appears.
    bool isWithoutFade = !mIsSeen && gFrameWithoutFades == Clock::frameCount();
    if (isWithoutFade) {
        mFade = 1;
        drawCurtain();
    }
    fadeIn();
    mIsSeen = true;
    if (mPlace) mPlace->position = position() / stride();
}

// A list that moves sideways is as high as its rows. One in a dialog takes the room that is left over.
engine::Extent ListView::Height(float) const {
    if (!isSideways() && !fitsItems) return {};  // a list on a page asks for nothing: it gets the height that is free

    bool onlySaysThatItIsEmpty = fitsItems && count() == 0 && mEmpty && !mEmpty->text().empty();
    if (onlySaysThatItIsEmpty) return {.min = kEmptyView, .preferred = kEmptyView, .flexible = 1};
    if (fitsItems) {
        float itemsHeight = count() > 0 ? float(lines()) * stride() - spacing + 2 * margin : kLeastView;
        return {.min = std::min(itemsHeight, kLeastView), .preferred = std::min(itemsHeight, maxHeight), .flexible = 1};
    }
    float height = std::max(mHeight, kLeastHeight) + 2 * margin;
    return {.min = height, .preferred = height};
}

void ListView::OnDisable() {
    mIsSeen = false;
    mFade = std::max(mFade, 0.f);  // rows that were fading out have ended
    mStep = Step::Rest;
    endRemoval();
}

void ListView::CopyFrom(const Component& other) {
    auto& from = static_cast<const ListView&>(other);
    columns = from.columns;
    across = from.across;
    spacing = from.spacing;
    margin = from.margin;
    stop = from.stop;
    loops = from.loops;
    fitsItems = from.fitsItems;
    maxHeight = from.maxHeight;
    autoScroll = from.autoScroll;
    glide = from.glide;
    mRowType = from.mRowType;
}
