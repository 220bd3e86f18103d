/*
 * Turns what a listener reports into short texts that vanish by themselves: a mark is stored with
 * the time at which it runs out, and whoever reads it compares that with the clock.
 * PointerDnInspector() opens a press under the number mDownIdx, and PointerUpInspector() closes it
 * and moves on to the next number, so the two are meant to come in turn. EventSystemInspector()
 * compares the nodes in mEvtDataCache with the listener's own, and keeps mWasOver from call to
 * call to notice a finger that enters or leaves. summary() puts the marks and presses into two
 * lines.
 */
#include "tools/EventListenerScouter.h"

#include "engine/Format.h"
#include "engine/ui/Canvas.h"

using Scouter = EventListenerScouter;

static constexpr double kMarkTime = .5, kPressTime = 1;
static constexpr const char *kYes = "✓", *kNo = "☓";

static double now() { return Clock::unscaledTime(); }
static String yellow(const String& mark) { return "<color=yellow>" + mark + "</color>"; }
static String nameOf(const Handle<Node>& node) { return node ? node->name() : "null"; }

void Scouter::Mark::set(const String& text) {
    mText = text;
    // A new text starts the half second again: set at 10.0 and once more at 10.3, the mark is
    // there until 10.8.
    mUntil = now() + kMarkTime;
}

String Scouter::Mark::text() const { return now() < mUntil ? mText : String(); }

String Scouter::ClickNode::beginState() const {
    // For a press at 10.0 the number is plain until 11.0. After that it is red as long as no end
    // is known, and gone once there is one.
    if (now() < mBeginTimer) return Format::text("{0}", mIdx);
    return mEndTimer < 0 ? Format::text("<color=red>{0}</color>", mIdx) : String();
}

String Scouter::ClickNode::endState() const { return now() < mEndTimer ? Format::text("{0}", mIdx) : String(); }

void Scouter::ClickInspector() { clickState.set(kYes); }
void Scouter::LongPressInspector() { longPressState.set(kYes); }

void Scouter::SwipeInspector(Swipe way) {
    // Indexed by the value of Swipe, so the arrows have to keep the order of that enum.
    constexpr const char* kArrows[] = {"↑", "↓", "←", "→"};
    swipeState.set(kArrows[int(way)]);
}

void Scouter::DragInspector(EventListener::DragState state) {
    constexpr const char* kNames[] = {"Begin", "Dragging", "End"};
    dragState.set(kNames[int(state)]);
}

void Scouter::PointerDnInspector() {
    pressState.set("Dn");
    // mEndTimer keeps its -1, which marks the press as open and keeps CleanUp() from dropping it.
    mOnClickEvts.push_back({mDownIdx, now() + kPressTime});
    CleanUp();
}

void Scouter::PointerUpInspector() {
    pressState.set("Up");
    // When no press with this number is open, no end is noted, but the number still goes up.
    auto open = std::find_if(mOnClickEvts.begin(), mOnClickEvts.end(), [this](auto& press) { return press.mIdx == mDownIdx; });
    if (open != mOnClickEvts.end()) open->mEndTimer = now() + kPressTime;
    ++mDownIdx;
    CleanUp();
}

void Scouter::CleanUp() {
    // Runs at each down and up. In between, a press that is over can stay in the list, but then
    // both of its texts are empty.
    std::erase_if(mOnClickEvts, [](auto& press) { return press.mEndTimer >= 0 && now() >= press.mEndTimer; });
}

String Scouter::IsMeOrChildStr(const Node& me, const Node* other) {
    if (!other) return "-";
    if (other == &me) return kYes;
    // Only a direct child counts as "C". A node further down gets an "X".
    return other->parent() == &me ? "C" : "X";
}

void Scouter::EventSystemInspector(const Node& node) {
    if (!mEvtDataCache) {
        // The marks of what was dragged and pressed last stay.
        evtPtrCurCast = evtRawPtrPress = evtSysIsPointerOver = evtSysRayCast = "-";
        return;
    }

    const PointerEvent& event = *mEvtDataCache;
    // {1} stands there twice, since the node that a finger has entered is always the one under it.
    mDbg = Format::text("hvd({0})\ncurRCast({1}), ptrDrag({2})\nptrEetr({1}), ptrPrs({3}), rwPtrPrs({4})",
        String::join(", ", event.hovered.map(nameOf)), nameOf(event.hit), nameOf(event.dragTarget), nameOf(event.pressTarget),
        nameOf(event.rawPressTarget));

    auto isMe = [&](const Handle<Node>& other) { return other.get() == &node; };
    auto target = [&](const Handle<Node>& other) { return yellow(!other ? "-" : isMe(other) ? kYes : "X"); };
    evtPtrCurCast = yellow(event.hit ? IsMeOrChildStr(node, event.hit.get()) : "!");
    evtPtrDrag = target(event.dragTarget);
    evtPtrPress = target(event.pressTarget);
    evtRawPtrPress = yellow(IsMeOrChildStr(node, event.rawPressTarget.get()));
    evtSysIsPointerOver = yellow(event.hit ? kYes : kNo);
    // Looks through the nodes under the finger, so the listener's own is found even when another
    // one lies in front of it.
    evtSysRayCast = yellow(std::ranges::any_of(Canvas::hits(event.position), isMe) ? kYes : kNo);

    bool isOver = event.hit && event.hit->isBelow(node);
    // Only a change sets a mark. While the finger stays, nothing is set, and the mark runs out.
    if (isOver && !mWasOver) pntEnterState.set(kYes);
    if (!isOver && mWasOver) pntExitState.set(kYes);
    mWasOver = isOver;
}

String Scouter::summary() const {
    String presses = "";
    for (auto& press : mOnClickEvts) presses = presses + Format::text("{0}/{1} ", press.beginState(), press.endState());
    return Format::text("click {0} long {1} swipe {2} drag {3} in {4} out {5} {6} {7}\n", clickState.text(),
               longPressState.text(), swipeState.text(), dragState.text(), pntEnterState.text(), pntExitState.text(),
               pressState.text(), presses) +
           Format::text("hit {0} drag {1} press {2} raw {3} over {4} ray {5}", evtPtrCurCast, evtPtrDrag, evtPtrPress,
               evtRawPtrPress, evtSysIsPointerOver, evtSysRayCast);
}
