#include "framework/ui/MonkeyTest.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"

namespace RORUR::Ui {
namespace {

bool takesClicks(const Ref<Component>& component) {
    return !component->isGone() && component->running() && component->handles(engine::PointerClick);
}

Node* receiverOf(Node* hit) {
    while (hit && std::ranges::none_of(hit->components(), takesClicks)) hit = hit->parent();
    return hit;
}

}  // namespace

Monkey::Monkey() : timer(Clock::realTime()) {}

void Monkey::tapWhenDue(int grid) {
    if (!isPlay || Clock::realTime() < timer + span) return;
    auto pick = [&](float pixels) {
        return grid * std::uniform_int_distribution(0, std::max(int(pixels) / grid - 1, 0))(random);
    };
    int x = pick(engine::Window::size().x);
    int y = pick(engine::Window::size().y);
    tap(x, y);
    timer = Clock::realTime();
}

void Monkey::tap(int x, int y) {
    if (Canvas::all().empty()) return;  // there is no UI yet
    auto event = New<PointerEvent>();
    event->id = LeftButton;
    event->pressPosition = event->position = Vec2{float(x), float(y)} * (1 / Canvas::pixelsPerUnit());
    auto hits = Canvas::hits(event->position);
    if (!hits.empty()) event->hit = hits[0];
    Node* receiver = receiverOf(event->hit.get());
    mLastTarget = receiver ? receiver->path() : String();
    if (receiver) click(*receiver, *event);
    onClick(x, y);
}

void Monkey::click(Node& receiver, PointerEvent& event) {
    for (auto& component : std::vector(receiver.components())) {
        if (!takesClicks(component)) continue;
        OnBeforeClick(*component);
        engine::guarded([&] { component->OnPointerClick(event); });
    }
}

}  // namespace RORUR::Ui
