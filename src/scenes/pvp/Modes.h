#pragma once

#include "model/SceneMode.h"
#include "model/open/Organization.h"

namespace Palvo::HttpRequest {
struct SSvMatchJoinTeam;
struct SSvMatchTeam;
}  // namespace Palvo::HttpRequest
namespace Palvo::Scene {
class Base;
}

// What differs between the kinds of match among users: music, background, and how teams are looked at.
namespace Palvo::Scenes::MatchPvP {

using Shared::Match::SceneMode;
using LineUp = Ref<OrganizationTop::Builder>;  // opens the page that shows a team

String MusicOf(SceneMode mode, bool isTrovexExtend = false);  // `isTrovexExtend`: for the second championship
void SetBackground(Palvo::Scene::Base& scene, SceneMode mode);

LineUp OwnTeamOf(SceneMode mode);
// Works for either side of a watched match too. `graphType` is the scale of the radars.
LineUp OpponentOf(SceneMode mode, const HttpRequest::SSvMatchTeam& team, int graphType);
LineUp EntrantOf(SceneMode mode, const HttpRequest::SSvMatchJoinTeam& team);  // a team in a bracket

}  // namespace Palvo::Scenes::MatchPvP
