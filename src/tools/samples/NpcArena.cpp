// Samples: what each screen of the arena against the computer needs to be opened on its own.
#include "model/open/NpcArena.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/NpcArena.h"
#include "model/features/MatchModels.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest::NpcArena;
using namespace Scenes::NpcArena;

// Opens the arena screens on the event that the server lists at present. The event is picked from
// the common event menu by its type, and its first arena serves the samples that need one. The
// menu must list an arena event with at least one arena, since neither lookup is checked.
static int eventId() {
    auto events = fetch(HttpRequest::Common::EventCommonMenuRequest::Create())->battle_event_menu_list;
    auto* arena =
        events.find([](auto& one) { return one->event_type == PALVO::Server::Define::GameDef::BATTLE_EVENT_TYPE_EVENT_ARENA; });
    return (*arena)->event_id;
}

static int firstArena() { return fetch(NpcArenaEventTopRequest::Create(eventId()))->event_arena_list[0]->arena_id; }

SAMPLE(StageSelect::Builder) {
    builder.mArenaType = StageSelect::NpcArenaType::Event;
    builder.mEventId = eventId();
}

SAMPLE(BonusMission::Builder) {
    builder.mArenaType = StageSelect::NpcArenaType::Event;
    builder.mArenaId = firstArena();
}

SAMPLE(MatchReward::Builder) {
    // Kept in a variable so that both requests below name the same arena, without asking for the
    // event again.
    int arena = firstArena();
    // The match has to be played before its result can be fetched. Nothing is remembered, so each
    // use of this sample plays another one.
    fetch(NpcArenaEventMatchExecRequest::Create({.arena_id = arena}));
    auto result = fetch(NpcArenaEventMatchResultRequest::Create(arena));
    result->is_first_clear = 0;  // its window would hide the screen
    builder.mModel = New<MatchResultModel>(result, SceneMode::NpcArenaEvent);
}

}  // namespace Palvo::Samples
