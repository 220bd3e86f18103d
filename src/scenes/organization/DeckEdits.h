#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "model/open/Organization.h"

namespace Palvo {
class OrganizationModel;
}
namespace Palvo::Scene {
class Base;
struct JobOptions;
}  // namespace Palvo::Scene
namespace Palvo::HttpRequest {
struct SSvGamePlan;
}

// Changes to the active deck that several screens send. Each puts the reply into the model.
namespace Palvo::Scenes::Organization {

using GamePlanRef = Ref<HttpRequest::SSvGamePlan>;

// A copy of the active deck's plan of this type, to be changed and sent. It has room for all five changes.
GamePlanRef CopyOfGamePlan(const OrganizationModel& model, int type);
// Sets the plan's change with this number, from 1: the player `on` comes on for the player `off`.
void SetSubstitution(const GamePlanRef& plan, int number, int64_t off, int64_t on);
bool ValidateChanges(const GamePlanRef& plan);  // whether nobody takes part in two substitutions
// Sends the plan, or tells the user that it is invalid.
void ValidateChangesBeforeRequest(Palvo::Scene::Base& scene, const Ref<OrganizationModel>& model, const GamePlanRef& plan,
    int preSceneNum, const Callback<>& onSuccess);

// Sends a new line-up; then the scene goes back. After a refusal that the user can mend, it stays. `posType` is 1 for the positions
// of plan A and 2 for those of plan B; 0 changes nothing about them.
void SendMemberChange(
    Palvo::Scene::Base& scene, const Ref<OrganizationModel>& model, const Array<int64_t>& uIds, int posType = 0);

// Sends that a reserve gets the first free place; when there is none, the user is told so.
void SendMemberAdded(Palvo::Scene::Base& scene, const Ref<OrganizationModel>& model, int64_t uid);
Array<int64_t> Exchanged(const Array<int64_t>& uIds, int64_t one, int64_t other);  // one of the two may be in reserve

// The refusals of a deck that breaks the limits of the championship's final.
Array<int> FinalLimitCodes();
// What happens when the server refuses to change a deck. In the championship's final, the scene goes back, to the deck as it stands.
// Elsewhere the user stays on the scene after the refusals in `stayAfter`, and any other leads home.
Palvo::Scene::JobOptions AfterRefusal(
    Palvo::Scene::Base& scene, OrganizationTop::DisplayMode mode, Array<int> stayAfter = Array<int>(0));

}  // namespace Palvo::Scenes::Organization
