#pragma once

#include "model/open/Skit.h"

class Node;

namespace Palvo::DebugMenu {
bool IsDebugMenuActive();
void SetDebugMenuActive(bool active);  // off: nothing of it gets into a picture. Does nothing without a menu.
}  // namespace Palvo::DebugMenu

// The developers' screens that others open. The rest go by their id.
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
// While a viewer tells its story, it calls the last of these: after the pause, and then at the time that it returns.
void RegTutSkip(float (*callback)(), Node* blocker, float pause);  // the time stands still while the blocker is active
void UnregTutSkip(float (*callback)(), float pause);
}  // namespace HyphenationChecker::CheckViewer

}  // namespace Palvo::Scenes
