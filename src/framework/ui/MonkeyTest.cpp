/*
 * Picks random points on the screen and sends a click to whatever takes clicks there. Once the
 * span has passed, tapWhenDue draws its candidate points, asks timesTapped about each and hands
 * the least used one to tap. Both look up the node through receiverOf and share the counts by node
 * path, which tap raises and timesTapped reads.
 */
#include "framework/ui/MonkeyTest.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"

#include <climits>

namespace RORUR::Ui {
namespace {

bool takesClicks(const Ref<Component>& component) {
    return !component->isGone() && component->running() && component->handles(engine::PointerClick);
}

// Climbs from the node that was hit to the nearest one, itself included, with a component that
// takes clicks; null if there is none.
Node* receiverOf(Node* hit) {
    while (hit && std::ranges::none_of(hit->components(), takesClicks)) hit = hit->parent();
    return hit;
}

Vec2 fromPixels(int x, int y) { return Vec2{float(x), float(y)} * (1 / Canvas::pixelsPerUnit()); }

}  // namespace

Monkey::Monkey() : timer(Clock::realTime()) {}

void Monkey::tapWhenDue(int grid) {
    if (!isPlay || Clock::realTime() < timer + span) return;

    auto pick = [&](float pixels) {
        // With 1080 pixels and a grid of 50 it draws from 0 to 20, so the result is at most 1000.
        // A screen smaller than the grid gives 0.
        return grid * std::uniform_int_distribution(0, std::max(int(pixels) / grid - 1, 0))(random);
    };
    int x = 0, y = 0;
    int fewest = INT_MAX;

    for (int i = 0; i < choices; ++i) {
        int otherX = pick(engine::Window::size().x);
        int otherY = pick(engine::Window::size().y);
        int times = choices > 1 ? timesTapped(otherX, otherY) : 0;
        if (i > 0 && times >= fewest) continue;  // the first point is taken in any case
        fewest = times;
        x = otherX;
        y = otherY;
    }

    tap(x, y);
    timer = Clock::realTime();
}

int Monkey::timesTapped(int x, int y) const {
    auto hits = Canvas::hits(fromPixels(x, y));
    Node* receiver = hits.empty() ? nullptr : receiverOf(hits[0].get());
    if (!receiver) return INT_MAX;
    auto known = mTapped.find(std::string(receiver->path()));
    return known == mTapped.end() ? 0 : known->second;
}

void Monkey::tap(int x, int y) {
    if (Canvas::all().empty()) return;  // there is no UI yet
    auto event = New<PointerEvent>();
    event->id = LeftButton;
    event->pressPosition = event->position = fromPixels(x, y);
    auto hits = Canvas::hits(event->position);
    if (!hits.empty()) event->hit = hits[0];
    Node* receiver = receiverOf(event->hit.get());
    // The path is read and counted before the click, since a handler may destroy the receiver.
    mLastTarget = receiver ? receiver->path() : String();
    if (receiver) {
        ++mTapped[std::string(mLastTarget)];
        click(*receiver, *event);
    }
    onClick(x, y);
}

void Monkey::click(Node& receiver, PointerEvent& event) {
    auto components = receiver.components();  // a copy: a tap may add or remove some
    for (auto& component : components) {
        // Asked again here, since the handler of an earlier component may have stopped or removed
        // this one.
        if (!takesClicks(component)) continue;
        OnBeforeClick(*component);
        engine::guarded([&] { component->OnPointerClick(event); });
    }
}

}  // namespace RORUR::Ui
