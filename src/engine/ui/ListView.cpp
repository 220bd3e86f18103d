#include "engine/ui/ListView.h"

#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>

using engine::Layout;

static constexpr float kLeastHeight = 60, kLeastWindow = 140, kEmptyWindow = 260;

WIDGET(ListView)

void engine::showList(ListView& list, const Ref<ListSource>& source, int focus) { list.Show(source, focus); }
void* engine::rowOf(const ListView& list, int index) { return list.row(index); }

namespace {

// The rows that a list has shown until now. They fade out and end.
struct LeavingRows : Component {
    float seconds = 0;  // that the whole way from fully seen takes

    void OnLateFrame() override {
        auto& group = *node().GetComponent<GroupAlpha>();
        group.SetAlpha(std::max(group.alpha() - Clock::deltaTime() / seconds, 0.f));
        if (group.alpha() == 0) node().Destroy();
    }

    // When the list comes back into sight, they are not seen again.
    void OnDisable() override {
        node().SetActive(false);
        node().Destroy();
    }
};

// Takes the place of the content, over which the new rows can be laid out at once.
Node& leave(const Node& content, float alpha, float seconds) {
    Node* made = Node::Create("Leaving", content.parent());
    made->SetAnchorMin(content.anchorMin());
    made->SetAnchorMax(content.anchorMax());
    made->SetPivot(content.pivot());
    made->SetSizeDelta(content.sizeDelta());
    made->SetAnchoredPosition(content.anchoredPosition());
    auto* group = made->AddComponent<GroupAlpha>();
    group->SetAlpha(alpha);
    group->SetBlocksRays(false);
    made->AddComponent<LeavingRows>()->seconds = seconds;
    return *made;
}

}  // namespace

static int gFrameWithoutFades = -1;

void ListView::SkipFades() { gFrameWithoutFades = Clock::frameCount(); }

// Rows that somebody sees fade out over those that come next, which are there at once but are seen and reached only
// afterwards.
void ListView::fadeOutRows() {
    if (gFrameWithoutFades == Clock::frameCount()) {
        mFade = 1;
        return drawCurtain();
    }

    float fadeOut = std::max(-mFade, 0.f) * mFadeTime;  // seconds; those before the last rows may still be leaving
    bool hasRows = std::ranges::any_of(mSlots, [](const Slot& slot) { return slot.node->active(); });
    if (mIsSeen && mFade > 0 && hasRows) {
        float alpha = curtain().alpha();
        fadeOut = alpha * mFadeTime;
        Node& leaving = leave(*mScroll->content(), alpha, mFadeTime);
        for (auto& slot : mSlots) slot.node->SetParent(&leaving);
        mSlots.clear();
    }

    mFadesWithWindow = false;
    mFadeTime = mIsSeen ? .15f : .3f;
    mFade = -fadeOut / mFadeTime;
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
    prepare();
    resize();
    if (!loops && !mScroll->dragging()) SetPosition(std::min(position(), maxPosition()));
    fillSeen();
    if (fitsItems) Layout::changed(node());
}

// Follows the list's settings, which may have changed.
void ListView::prepare() {
    bool sideways = across > 0;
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
    if (mNextStep == 0) goOn();
}

int ListView::itemAt(int cell) const {
    int all = lines() * columns;
    if (loops && all > 0) cell = (cell % all + all) % all;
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

float ListView::window() const {
    Rect area = mScroll->viewport()->rect();
    return across > 0 ? area.width : area.height;
}

float ListView::sizeIn(float window) const { return across > 0 ? (window - 2 * margin + spacing) / across - spacing : mHeight; }
float ListView::lead() const { return stop == Stop::Center ? (window() - size()) / 2 : margin; }
float ListView::maxPosition() const { return std::max(float(lines()) * pitch() - spacing + 2 * lead() - window(), 0.0f); }

float ListView::position() const {
    Vec2 moved = mScroll->content()->anchoredPosition();
    return across > 0 ? -moved.x : moved.y;
}

void ListView::SetPosition(float position) {
    Vec2 now = mScroll->content()->anchoredPosition();
    mScroll->content()->SetAnchoredPosition(across > 0 ? Vec2{-position, now.y} : Vec2{now.x, position});
}

void ListView::LeadTo(float line) {
    mLedTo = line;
    float position = line * pitch();
    SetPosition(loops ? position : std::clamp(position, 0.f, maxPosition()));
}

float ListView::normalizedPosition() const { return maxPosition() > 0 ? position() / maxPosition() : 0; }

void ListView::resize() {
    Rect seen = mScroll->viewport()->rect();
    mWindow = {seen.width, seen.height};
    float length = lines() ? std::max(maxPosition() + window(), 1.f) : 0;  // without any width it would never be laid out
    mScroll->content()->SetSizeDelta(across > 0 ? Vec2{length, 0} : Vec2{0, length});
    for (auto& slot : mSlots)
        if (slot.cell != kNoCell) place(slot);
}

float ListView::rowWidth() const {
    return across > 0 ? size() : (mScroll->content()->rect().width - 2 * margin + spacing) / float(columns) - spacing;
}

// Where a row lies, as seen from the lower left corner of the content.
Rect ListView::area(int cell) const {
    Rect all = mScroll->content()->rect();
    float start = lead() + float(lineOf(cell)) * pitch();
    float width = rowWidth();
    if (across > 0) return {start, margin, width, all.height - 2 * margin};
    float indent = fitsItems && count() < columns ? float(columns - count()) / 2 : 0;
    return {margin + (indent + float(cell - lineOf(cell) * columns)) * (width + spacing), all.height - start - mHeight, width,
        mHeight};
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
    place(slot);  // a list in it must know its width
    mSource->fill(slot.row, itemAt(cell));
    Layout::resized(*slot.node);
}

void ListView::fillSeen() {
    int first = int(std::floor((position() - lead()) / pitch())) * columns;
    if (!loops) first = std::clamp(first, 0, count());
    int last = first + (size() > 0 ? int(window() / pitch()) + 2 : 1) * columns;
    if (!loops) last = std::min(last, count());
    makeSlots(last - first);

    float wanted = mHeight;
    for (int cell = first; cell < last; ++cell) {
        int all = int(mSlots.size());
        Slot& slot = mSlots[size_t((cell % all + all) % all)];
        if (slot.cell == cell || itemAt(cell) < 0) continue;
        fill(slot, cell);
        wanted = std::max(wanted, Layout::height(*slot.node, rowWidth()).preferred);
    }
    for (auto& slot : mSlots) slot.node->SetActive(slot.cell >= first && slot.cell < last);

    // A row that needs more room than those before gives it to all.
    bool needsMore = wanted > mHeight;
    mHeight = wanted;
    if (needsMore) {
        if (across > 0 || fitsItems) Layout::changed(node());
        resize();
        fillSeen();
    }
}

void ListView::OnLateFrame() {
    if (!mSource) return;
    Rect seen = mScroll->viewport()->rect();
    bool rewraps = seen.width != mWindow.x;
    bool opens = mFade < 1 && stop == Stop::Anywhere && mLedTo > 0;
    float line = opens ? mLedTo : position() / pitchIn(mWindow.x > 0 ? mWindow.x : window());

    if (rewraps) {  // texts break elsewhere
        // A glide ends at its item at once. A fling has none until it slows down, and goes on.
        bool hasGoal = mStep != Step::Rest && mLerpTo;
        if (hasGoal) {
            mStep = Step::Rest;
            mScroll->SetVelocity({});
            line = float(lineOf(mFocus));
        }

        mHeight = 0;
        for (auto& slot : mSlots) slot.cell = kNoCell;
        if (!loops) SetPosition(0);
    }

    bool resized = mWindow != Vec2{seen.width, seen.height};
    if (resized) {
        constexpr float kRounding = 1;  // a list that fits may be moved by less than this
        float lastExtent = maxPosition() + seen.height - mWindow.y;
        bool stoodAtEnd =
            across <= 0 && !loops && seen.width == mWindow.x && position() > kRounding && position() > lastExtent - kRounding;
        resize();
        if (stoodAtEnd) SetPosition(maxPosition());  // the header and the footer may come after the list
    }

    if (busy()) closeGap();
    else if (!rewraps) move();  // until it is led back to its line, its position is that of the old width
    fillSeen();

    if (resized && (rewraps || (opens && !loops))) {
        LeadTo(line);
        fillSeen();
    }

    bool isLedOverTo = !mIsSeen && gFrameWithoutFades == Clock::frameCount();
    if (isLedOverTo) {
        mFade = 1;
        drawCurtain();
    }
    fadeIn();
    mIsSeen = true;
    if (mPlace) mPlace->position = position() / pitch();
}

// One that moves sideways is as high as its rows.
engine::Extent ListView::Height(float) const {
    if (across <= 0 && !fitsItems) return {};
    if (fitsItems && count() == 0 && mEmpty && !mEmpty->text().empty()) return {kEmptyWindow, kEmptyWindow, 1};
    if (fitsItems) {
        float items = count() > 0 ? float(lines()) * pitch() - spacing + 2 * margin : kLeastWindow;
        return {std::min(items, kLeastWindow), std::min(items, maxHeight), 1};
    }
    float height = std::max(mHeight, kLeastHeight) + 2 * margin;
    return {height, height, -1};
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
