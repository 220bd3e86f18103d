#pragma once

#include "engine/Callback.h"
#include "engine/Routine.h"

namespace DaskExtensions {

// Calls once the wait is over, as long as the host lives: `After(*mView, nextFrame(), bind(this, &Scene::Restore))`.
// Whoever waits several times writes a routine.
Routine After(Component& host, engine::WaitFor wait, Callback<> call);

// Opens something, and waits until it calls back or nobody has the callback any more:
//   co_await Answered([&](const Callback<>& closed) { Webview::Show(url, closed); });
Routine Answered(std::function<void(const Callback<>&)> open);

// What the templates below call, with the id of a screen.
engine::WaitFor sceneWait(const char* id, bool opened);
bool sceneLetsBack(const char* id);

// Waits until the screen of this builder is in control, but three seconds at most.
template <class Builder>
engine::WaitFor WaitSceneOpened() {
    constexpr bool kOpened = true;
    return sceneWait(Builder::kSceneId, kOpened);
}
// Waits until that screen isn't in control, but three seconds at most.
template <class Builder>
engine::WaitFor WaitSceneClose() {
    constexpr bool kClosed = false;
    return sceneWait(Builder::kSceneId, kClosed);
}

// False while that screen is in control and can't be left just now.
template <class Builder>
bool isSceneBackFlagEnabled() {
    return sceneLetsBack(Builder::kSceneId);
}

}  // namespace DaskExtensions
