// Announces that the next match of the event's arenas is a special one.

#include "engine/ui/Palette.h"
#include "model/open/NpcArena.h"
#include "scenes/tower/Fanfare.h"

namespace Palvo::Scenes::NpcArena::SPMatchAnim {
namespace {

class Scene : public Stage::Fanfare<Builder, &Builder::mCloseCb> {
    void Show() override {
        constexpr float kRest = .5f;  // seconds from the end of the animation until the window closes
        mView->Show("bolt", palette::kBonus, T("npc_arena_special_match"), T("npc_arena_special_match_info"));
        mView->StartRoutine(CloseByItself(kRest));
    }
};

SCREEN("Prefabs/EventMatch/event_match_SPmatch", .look = Look::Poster, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::NpcArena::SPMatchAnim
