/*
 * Points a hand at one or two nodes for two seconds and then tells the director that the request
 * is done; with no visible target it reports this at once.
 */
#include "shell/skit/PointFor.h"

#include "shell/skit/Director.h"
#include "ui/PickUp.h"

namespace Palvo::Base::Drama {

constexpr float kDuration = 2;  // seconds that the hand points

// Takes handles, not plain pointers, because the nodes and the director may vanish during the
// wait.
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

Node* LogUnknownRequest(int request, const char* where) {
    logError(where, "想定していないSKIT_CL_FLAGです.", request);
    return nullptr;
}

}  // namespace Palvo::Base::Drama
