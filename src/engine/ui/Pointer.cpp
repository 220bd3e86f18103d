#include "engine/ui/Pointer.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/space/Vectors.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Inputs.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr float kLeastSwipe = 30;  // so far a swiping finger moves in one frame

struct Report {
    enum Kind : uint8_t { Finger, Wheel, KeyPress, Typed, Composed } kind;
    Touch touch;  // of a finger; or of the wheel, and then `delta` is how far it was turned
    Key key;
    String text;
    Composition composition;
};

std::vector<Report> gReports;
std::vector<Ref<PointerEvent>> gFingers;  // those that are down
std::vector<Touch> gTouches;              // the same fingers and those lifted in this frame, for Input::touches()
bool gMultiTouch = true;
std::vector<Key> gKeys;  // the keys of this frame, while nobody types
Handle<Typist> gTypist;

bool takes(const Node& node, PointerCall call) {
    return std::ranges::any_of(node.components(), [&](auto& c) { return c->running() && c->handles(call); });
}

// The nearest node, from here up, that takes the call.
Node* taker(Node* node, PointerCall call) {
    while (node && !takes(*node, call)) node = node->parent();
    return node;
}

using Hook = void (Component::*)(PointerEvent&);
constexpr Hook kHooks[] = {&Component::OnPointerDown, &Component::OnPointerUp, &Component::OnPointerClick,
    &Component::OnInitializePotentialDrag, &Component::OnBeginDrag, &Component::OnDrag, &Component::OnEndDrag,
    &Component::OnScroll};  // by PointerCall

void tell(const Handle<Node>& node, PointerCall call, PointerEvent& event) {
    if (!node) return;
    Hook hook = kHooks[call - PointerDown];
    for (auto& c : std::vector(node->components()))  // a copy, since a hook may add components
        if (!c->isGone() && c->running() && c->handles(call)) guarded([&] { (c.get()->*hook)(event); });
}

void findHit(PointerEvent& event) {
    auto hits = Canvas::hits(event.position);
    event.hit = hits.empty() ? nullptr : hits[0];
    event.hovered = Array<Handle<Node>>(0);
    for (Node* n = event.hit.get(); n; n = n->parent()) event.hovered.add(n);
}

// A press on anything but the text field ends the typing. If it is on the button that has opened the field, no click follows: it
// would open the field again.
void endTyping(PointerEvent& event) {
    auto* typist = dynamic_cast<Component*>(gTypist.get());
    if (!typist || (event.hit && event.hit->isBelow(typist->node()))) return;

    auto* field = dynamic_cast<InputField*>(typist);
    Node* pressed = taker(event.hit.get(), PointerClick);
    event.clicks = !(field && field->opener && pressed == &field->opener->node());
    Input::SetTypist(nullptr);
}

void press(PointerEvent& event) {
    findHit(event);
    endTyping(event);
    event.rawPressTarget = event.hit;

    // Only what was pressed can be clicked. So an icon that takes clicks is pressed, and not a cell around it that takes presses.
    Node* pressed = taker(event.hit.get(), PointerDown);
    Node* clicked = taker(event.hit.get(), PointerClick);
    event.pressTarget = clicked && (!pressed || clicked->isBelow(*pressed)) ? clicked : pressed;

    event.dragTarget = taker(event.hit.get(), Drag);

    // The wheel is easily pressed while it is turned. So the mouse's other buttons press nothing, and drag only what can't be
    // pressed: a list, or the camera of a viewer.
    if (event.id == MiddleButton || event.id == RightButton) {
        event.pressTarget = nullptr;
        if (event.dragTarget && takes(*event.dragTarget, PointerDown)) event.dragTarget = nullptr;
    }
    tell(event.pressTarget, PointerDown, event);
    tell(event.dragTarget, PotentialDrag, event);
}

void move(PointerEvent& event) {
    findHit(event);
    if (!event.dragTarget) return;
    if (!event.dragging) {
        if (event.useDragThreshold && (event.position - event.pressPosition).length() < kDragThreshold) return;
        tell(event.dragTarget, BeginDrag, event);
        event.dragging = true;
    }
    // A node that was pressed, but isn't the one that is dragged, is let go.
    if (event.pressTarget && event.pressTarget != event.dragTarget) event.letGo();
    tell(event.dragTarget, Drag, event);
}

void release(PointerEvent& event, bool cancelled) {
    findHit(event);
    bool dragged = std::exchange(event.dragging, false);
    if (dragged) tell(event.dragTarget, EndDrag, event);
    Handle<Node> pressed = event.pressTarget;
    tell(pressed, PointerUp, event);
    if (!cancelled && !dragged && event.clicks && pressed && taker(event.hit.get(), PointerClick) == pressed.get())
        tell(pressed, PointerClick, event);
}

PointerEvent* finger(int id) {
    for (auto& event : gFingers)
        if (event->id == id) return event.get();
    return nullptr;
}

void handle(const Touch& touch) {
    Ref<PointerEvent> event = finger(touch.id);

    if (touch.phase == Touch::Began) {
        if (event || (!gMultiTouch && !gFingers.empty())) return;
        event = New<PointerEvent>();
        event->id = touch.id;
        event->pressPosition = event->position = touch.position;
        gFingers.push_back(event);
        gTouches.push_back(touch);
        return press(*event);
    }

    if (!event) return;
    event->delta = event->delta + touch.position - event->position;
    event->position = touch.position;
    for (auto& t : gTouches)
        if (t.id == touch.id) t = {touch.id, touch.phase, touch.position, event->delta};

    if (touch.phase == Touch::Moved) return move(*event);

    // The finger was lifted or cancelled, since one that rests isn't reported.
    std::erase(gFingers, event);
    release(*event, touch.phase == Touch::Cancelled);
}

void turnWheel(const Touch& wheel) {
    auto event = New<PointerEvent>();
    event->position = wheel.position;
    event->scroll = wheel.delta;
    findHit(*event);
    tell(taker(event->hit.get(), Scroll), Scroll, *event);
}

}  // namespace

void PointerEvent::letGo() {
    tell(pressTarget, PointerUp, *this);
    pressTarget = rawPressTarget = nullptr;
}

void PointerEvent::dragOutside(const Node& inner) {
    dragTarget = taker(inner.parent(), Drag);
    tell(dragTarget, PotentialDrag, *this);
}

void PointerEvent::dragInstead(Node& node) {
    dragTarget = &node;
    tell(dragTarget, PotentialDrag, *this);
    tell(dragTarget, BeginDrag, *this);
}

Swipe PointerEvent::swipe(float distance) const {
    Vec2 back = pressPosition - position;
    if (delta.length() < kLeastSwipe || back.length() <= distance) return Swipe::None;
    float angle = std::atan2(back.y, back.x) * engine::kDegreesPerRadian;  // of the way back, which leads down after a swipe up
    if (angle < 0) angle += 360;
    if (angle > 225 && angle <= 315) return Swipe::Up;
    if (angle > 135 && angle <= 225) return Swipe::Rgt;
    return angle > 45 && angle <= 135 ? Swipe::Dn : Swipe::Lft;
}

void Input::touch(int id, Touch::Phase phase, Vec2 position) {
    // Of many movements within a frame the last one counts.
    if (phase == Touch::Moved && !gReports.empty() && gReports.back().touch.phase == phase && gReports.back().touch.id == id)
        gReports.pop_back();
    gReports.push_back({Report::Finger, {id, phase, position, {}}});
}

void Input::scroll(Vec2 position, Vec2 notches) {
    constexpr int kNoFinger = 0;  // nobody reads the id of a wheel
    gReports.push_back({Report::Wheel, {kNoFinger, Touch::Stationary, position, notches}});
}
void Input::key(Key key) { gReports.push_back({Report::KeyPress, {}, key}); }
void Input::type(const String& text) { gReports.push_back({Report::Typed, {}, {}, text}); }
void Input::compose(const Composition& composition) { gReports.push_back({Report::Composed, {}, {}, {}, composition}); }
void Input::SetMultiTouch(bool on) { gMultiTouch = on; }
const std::vector<Touch>& Input::touches() { return gTouches; }
bool Input::pressed(Key key) { return std::ranges::count(gKeys, key) > 0; }
bool Input::isTyping() { return caret() != Rect(); }  // an open list of choices takes keys, too, but no letters
Rect Input::caret() { return gTypist ? gTypist->caret() : Rect(); }

void Input::SetTypist(Typist* typist) {
    Handle<Typist> before = std::exchange(gTypist, Handle<Typist>(typist));
    if (before && before != typist) before->OnLeave();
}

void Input::dispatch() {
    // The keys and the lifted fingers of the frame before are over. The other fingers rest until they are reported again.
    gKeys.clear();
    std::erase_if(gTouches, [](const Touch& t) { return t.phase == Touch::Ended || t.phase == Touch::Cancelled; });
    for (auto& touch : gTouches) {
        touch.phase = Touch::Stationary;
        touch.delta = {};
    }
    for (auto& event : gFingers) event->delta = {};

    for (auto& report : std::exchange(gReports, {})) {
        if (report.kind == Report::Finger) handle(report.touch);
        else if (report.kind == Report::Wheel) turnWheel(report.touch);
        else if (report.kind == Report::KeyPress && !gTypist) gKeys.push_back(report.key);
        else if (report.kind == Report::KeyPress) gTypist->OnKey(report.key);
        else if (gTypist && report.kind == Report::Composed) gTypist->OnCompose(report.composition);
        else if (gTypist) gTypist->OnType(report.text);
    }
}
