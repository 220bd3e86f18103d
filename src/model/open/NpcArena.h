#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest::Common {
struct SSvEventMenu;
}  // namespace Palvo::HttpRequest::Common

// Arenas against computer-run teams.
namespace Palvo::Scenes {

namespace NpcArena::StageSelect {
enum class ArenaType { Daily = 1, Event };
struct Builder : Page<"NpcArena.StageSelect"> {
    ArenaType mArenaType = ArenaType::Daily;
    int mYear = 0, mMonth = 0, mType = 0;  // of a daily one
    int mEventId = 0;
    Ref<HttpRequest::Common::SSvEventMenu> mSSvEventMenu;
};
}  // namespace NpcArena::StageSelect

}  // namespace Palvo::Scenes
