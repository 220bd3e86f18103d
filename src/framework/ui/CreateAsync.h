#pragma once

#include "engine/Callback.h"
#include "engine/Routine.h"
#include "framework/ui/Manager.h"

namespace RORUR::Ui {

// Manager::Create in the next frame. The callback gets none when the root has gone meanwhile.
template <class View>
Routine CreateAsync(Callback<View*> created, String path, Place place = {}) {
    Handle<Node> root = place.root;
    co_await nextFrame();
    bool hasGone = place.root && !root;
    created(hasGone ? nullptr : Manager::Create<View>(path, place));
}

}  // namespace RORUR::Ui
