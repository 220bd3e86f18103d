#include "shell/skit/PointFor.h"

#include "shell/StepFlow.h"
#include "shell/skit/Director.h"
#include "ui/PickUp.h"

namespace Palvo::Base::Drama {

static Routine point(Handle<Node> target, Handle<Node> also, Handle<Director> director, Pointing how) {
    constexpr float kSeconds = 2;
    Handle<Util::UI::Pointer> pointers[] = {Util::UI::PointAt(*target), also ? Util::UI::PointAt(*also) : nullptr};
    if (how == Pointing::UntilTap) co_await StepFlow::WaitTap(kSeconds);
    else co_await seconds(kSeconds);
    for (auto& pointer : pointers)
        if (pointer) pointer->Release();
    if (director) director->CLRequestDone();  // the skit may have been skipped meanwhile
}

void PointFor(Director& director, Node* target, Pointing how, Node* also) {
    if (target && target->activeInHierarchy()) director.StartRoutine(point(target, also, &director, how));
    else director.CLRequestDone();
}

}  // namespace Palvo::Base::Drama
