#include "scenes/home/EventMenu.h"

#include "api/Common.h"
#include "api/GameDef.h"
#include "api/Skit.h"
#include "framework/sound/BGM.h"
#include "model/open/CupEvent.h"
#include "model/open/Event.h"
#include "model/open/NpcArena.h"
#include "model/open/Pvp.h"
#include "model/open/Tower.h"
#include "scenes/nurture/EventDestUtil.h"
#include "shell/Destination.h"

namespace Palvo::Scenes::Home::EventSelect {
namespace {

using HttpRequest::Common::SSvEventMenu;
using PALVO::Server::Define::GameDef;
using Shared::DestinationUtil::OpenAfter;
using Event = Ref<SSvEventMenu>;
using BuilderRef = Ref<Palvo::Open::Builder>;

// For a screen that needs to know nothing about the event.
template <class Builder>
BuilderRef builderOf(const Event&) {
    return New<Builder>();
}

BuilderRef arena(const Event& event) {
    auto stages = New<NpcArena::StageSelect::Builder>();
    bool isDaily = event->view_type == GameDef::EVENT_MENU_VIEW_TYPE_NPC_ARENA_DAILY;
    stages->mArenaType = isDaily ? NpcArena::StageSelect::NpcArenaType::Daily : NpcArena::StageSelect::NpcArenaType::Event;
    stages->mYear = event->npc_arena_daily_year;
    stages->mMonth = event->npc_arena_daily_month;
    stages->mType = event->npc_arena_daily_type;
    stages->mEventId = event->event_id;
    stages->mSSvEventMenu = event;
    return stages;
}

BuilderRef ranking(const Event& event) {
    auto leagues = New<EventRankingLeagueList::Builder>();
    leagues->mEventMenu = event;
    return leagues;
}

// For each type of event: its screen, and whether a story comes first.
constexpr struct {
    int type;
    BuilderRef (*open)(const Event&);
    bool hasStory;
} kEvents[] = {
    {GameDef::BATTLE_EVENT_TYPE_TOWER, builderOf<EventTower::Top::Builder>, true},
    {GameDef::BATTLE_EVENT_TYPE_EVENT_ARENA, arena, true},
    {GameDef::BATTLE_EVENT_TYPE_TRIAL_TOWER, builderOf<EventTrialTower::Top::Builder>, true},
    {GameDef::BATTLE_EVENT_TYPE_LEAGUE_RANKING, ranking, false},
    {GameDef::BATTLE_EVENT_TYPE_PVP_CUP, builderOf<EventCCT::Top::Builder>, false},
    {GameDef::BATTLE_EVENT_TYPE_GROUP_RANKING_TOTAL, builderOf<EverybodyPlays::Top::Builder>, false},
    {GameDef::BATTLE_EVENT_TYPE_GROUP_RANKING_GROUP, builderOf<EverybodyPlays::Top::Builder>, false},
};

void openArena(const Event& event, bool isDivisionDue) {
    // The tag of an arena event turns blue when only its result is left to see.
    bool isOver = event->topic_type == GameDef::EVENT_MENU_TOPIC_COLOR_BLUE;
    if (isOver) {
        auto result = New<ArenaEventRankingInfo::Builder>();
        result->event_id = event->event_id;
        return result->ChangeScene();
    }

    // First the arena tells who has gone up and who has gone down.
    if (isDivisionDue) {
        auto update = New<ArenaDivisionUpdate::Builder>();
        update->mIsForceToArena = true;
        constexpr bool kFades = true;
        constexpr float kSeconds = 1;
        RORUR::Sound::BGM::Player::Stop(kFades, kSeconds);
        return update->ChangeSceneNoReturn();
    }

    New<MatchPvP::Arena::Top::Builder>()->ChangeScene();
}

}  // namespace

bool IsChampionship(int eventType) {
    switch (eventType) {
        case GameDef::BATTLE_EVENT_TYPE_PVP_CS_QUALIFY:
        case GameDef::BATTLE_EVENT_TYPE_PVP_CS_QUALIFY_LAST:
        case GameDef::BATTLE_EVENT_TYPE_PVP_CS_FINAL:
        case GameDef::BATTLE_EVENT_TYPE_PVP_CS_ENTRY:
        case GameDef::BATTLE_EVENT_TYPE_PVP_CS_PLAYOFF: return true;
        default: return false;
    }
}

void OnClickEvent(const Event& event, HomeTop::Versus versus) {
    if (event->view_type == GameDef::EVENT_MENU_VIEW_TYPE_NPC_ARENA_DAILY) return OpenAfter(event->intro_skit, arena(event));
    if (event->view_type != GameDef::EVENT_MENU_VIEW_TYPE_BATTLE_EVENT) return;

    // The championship and the arena: others are met there.
    versus.pvpcs_view_event_id = event->pvpcs_view_event_id;
    if (IsChampionship(event->event_type)) return versus.Enter();
    if (event->event_type == GameDef::BATTLE_EVENT_TYPE_ARENA_POINT) return openArena(event, versus.isDivisionDue);

    // All other events.
    for (auto& row : kEvents)
        if (row.type == event->event_type) return OpenAfter(row.hasStory ? event->intro_skit : nullptr, row.open(event));
    // The star challenge opens on the screen where the user left it.
    if (event->event_type == GameDef::BATTLE_EVENT_TYPE_NURTURE) StarChallenge::EventDestUtil::Enter(event->intro_skit);
}

}  // namespace Palvo::Scenes::Home::EventSelect
