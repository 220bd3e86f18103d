/*
 * Keeps one list of receivers for the whole program and, once a frame, passes a press to the last
 * of them.
 */
#include "framework/scene/BackKey.h"

#include "engine/ui/Pointer.h"

#include <algorithm>

namespace RORUR::Scene {
namespace {

Handle<BackKey> instance;
std::vector<IBackKey*> backKeyList;
bool isInput = false;  // whether Entry has been called since the last frame

}  // namespace

void BackKey::Mount(IBackKey* backKey) {
    // Mounting again moves a receiver to the top.
    Unmount(backKey);
    backKeyList.push_back(backKey);
}

void BackKey::Unmount(IBackKey* backKey) { std::erase(backKeyList, backKey); }

void BackKey::Entry() { isInput = true; }

void BackKey::OnCreate() {
    if (instance) return Destroy();
    instance = this;
}

void BackKey::OnFrame() {
    if (instance.get() != this) return;
    // Clears the flag first: after the ||, a real press would skip that and count again next
    // frame.
    bool pressed = std::exchange(isInput, false) || Input::pressed(Key::Back);
    if (!pressed) return;
    if (!backKeyList.empty()) backKeyList.back()->OnBackKey();
}

}  // namespace RORUR::Scene
