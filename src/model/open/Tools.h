#pragma once

#include "model/open/Skit.h"

namespace Palvo::DebugMenu {
void SetDebugMenuActive(bool active);  // off: nothing of it gets into a picture. Does nothing without a menu.
}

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
}  // namespace HyphenationChecker::CheckViewer

}  // namespace Palvo::Scenes
