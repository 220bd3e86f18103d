#pragma once

#include "model/open/Skit.h"

class Node;

// Defined in tools/debug/Tools.cpp.
namespace Palvo::DebugMenu {
bool IsDebugMenuActive();
void SetDebugMenuActive(bool active);  // hides it from pictures of the screen; without a menu, nothing happens
}  // namespace Palvo::DebugMenu

// The developers' screens that other files open. The remaining ones are opened by their id.
namespace Palvo::Scenes {

namespace TitleDebug {
struct Builder : Overlay<"TitleDebug"> {};
}  // namespace TitleDebug

// Tells the checker's findings as a story, and then opens its log.
namespace HyphenationChecker::CheckViewer {
struct Builder : Drama::Argument {
    static constexpr const char* kSceneId = "HyphenationChecker.CheckViewer";
    const char* sceneId() const override { return kSceneId; }
    String outputName;
};
// Registers a callback for a viewer that tells its story. The one that was registered last is called after the pause. It returns
// the time of its next call. While the blocker is active, no call is made.
void RegTutSkip(float (*callback)(), Node* blocker, float pause);
void UnregTutSkip(float (*callback)(), float pause);
}  // namespace HyphenationChecker::CheckViewer

}  // namespace Palvo::Scenes
