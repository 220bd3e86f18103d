#include "shell/skit/PointFor.h"

#include "engine/Clock.h"
#include "shell/skit/Director.h"
#include "ui/PickUp.h"

namespace Palvo::Base::Drama {

constexpr float kDuration = 2;  // seconds that the hand points

static Routine point(Handle<Node> target, Handle<Node> also, Handle<Director> director) {
    Handle<Util::UI::Pointer> pointers[] = {Util::UI::PointAt(*target), also ? Util::UI::PointAt(*also) : nullptr};
    co_await seconds(kDuration);
    for (auto& pointer : pointers)
        if (pointer) pointer->Release();
    if (director) director->CLRequestDone();  // the guide may have been skipped meanwhile
}

void PointFor(Director& director, Node* target, Node* also) {
    if (target && target->activeInHierarchy()) director.StartRoutine(point(target, also, &director));
    else director.CLRequestDone();
}

static Routine offer(Handle<Node> target, Handle<Director> director, Callback<> taken) {
    enum Tap { None, Beside, OnTarget };
    auto tap = std::make_shared<Tap>(None);
    Handle<Util::UI::Pointer> pointer = Util::UI::PointAt(*target);
    pointer->onTap = unbound([tap](bool isOnTarget) { *tap = isOnTarget ? OnTarget : Beside; });
    Util::UI::YieldFullScreenButtonsTo(*pointer);

    double end = Clock::time() + kDuration;
    co_await until([tap, end] { return *tap != None || Clock::time() >= end; });
    if (pointer) pointer->Release();
    if (!director) co_return;

    if (*tap != OnTarget) co_return director->CLRequestDone();
    taken();
    director->End();
}

void OfferFor(Director& director, Node* target, const Callback<>& taken) {
    if (target && target->activeInHierarchy()) director.StartRoutine(offer(target, &director, taken));
    else director.CLRequestDone();
}

}  // namespace Palvo::Base::Drama
