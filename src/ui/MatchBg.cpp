/*
 * Picks the file name of a picture by the club or the mode of the match, mostly with a second name
 * to fall back on.
 */
#include "ui/MatchBg.h"

#include "api/Club.h"
#include "engine/Format.h"
#include "model/Context.h"
#include "ui/AbName.h"

namespace AbName::Match {

using enum Palvo::Scenes::Shared::Match::SceneMode;
using Palvo::Scenes::MatchTop::GameEvent;

String MatchTopBg() {
    auto& club = Palvo::Context::GetClubInfo();
    // A bg_type_stadium of 3 gives "bg_lockerroom_lv03.png"; without club data it is level 1.
    return GetAbNameOrDefault(
        Format::text("bg_lockerroom_lv{0:D2}.png", club ? club->bg_type_stadium : 1), "bg_before_the_match.png");
}

String Bg(Palvo::Scenes::Shared::Match::SceneMode mode, GameEvent event, const String& name) {
    constexpr const char* kUsual = "bg_match_result.png";
    // An empty name stays empty, instead of turning into ".png".
    String own = name.empty() ? name : name + ".png";
    // These two checks come before the switch, so such modes never use the event's own name.
    if (IsSPSceneMode(mode)) return GetAbNameOrDefault("bg_match_special.png", kUsual);
    if (IsStarChallenge(mode)) return EventStarChallenge::Bg();
    switch (mode) {
        case EventTower: return EventTower::Bg(own);
        case NpcArenaEvent: return GetAbNameOrDefault(own, kUsual);
        case EventTrialTower: return ChampionRoad::ChampionRoadBg(own);
        case NpcArenaDaily: return GetAbNameOrDefault("bg_match_weekly.png", kUsual);
        case PvPEventCCT: return EventCCT::BG();
        default: return GetAbNameOrDefault(event == GameEvent::League ? kUsual : "bg_match_cup.png", kUsual);
    }
}

}  // namespace AbName::Match
