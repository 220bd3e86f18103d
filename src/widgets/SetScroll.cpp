#include "widgets/SetScroll.h"

#include "engine/engine.h"
#include "engine/ui/ListView.h"
#include "ui/PickUp.h"

namespace Palvo::Scenes::Shared {
namespace {

constexpr float kReplayDelay = .6f;  // seconds: the list fades in, and rests as long again

// Keeps taps away while a routine holds it, however that routine ends.
struct Blocker {
    Handle<Node> node = Util::UI::CreateFullScreenButton();
    ~Blocker() {
        if (node) node->Destroy();
    }
};

Routine WaitAndFireClickEvt(int index, Callback<int> tap) {
    Blocker blocker;
    co_await seconds(kReplayDelay);
    tap(index);
}

}  // namespace

void RestoreFromScrollPosSnapshot(
    ListView& list, const Ref<ScrollPosSnapshot>& snapshot, const Array<int64_t>& uniqueIds, const Callback<int>& tap) {
    int index = snapshot->item < 0 ? -1 : uniqueIds.indexOf(snapshot->anchor);
    list.Keep(snapshot, index);
    snapshot->item = -1;  // the tap is replayed only once
    if (index >= 0) list.StartRoutine(WaitAndFireClickEvt(index, tap));
}

}  // namespace Palvo::Scenes::Shared
