#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvMission;
struct SSvMissionHomeProgress;
}  // namespace Palvo::HttpRequest

// Missions: deeds of the main career advance them, and the daily ones begin anew each day.
namespace sandbox {

class World;
struct Mission;
enum class Deed : int;

constexpr int kMissionEventDays = 28;  // event missions and panel missions begin anew after so many days

Array<Ref<Mission>>& missionsOf(World& world);
Array<Ref<Palvo::HttpRequest::SSvMission>> missionsOf(World& world, int category);
Array<Ref<Palvo::HttpRequest::SSvMission>> goalsOf(World& world);  // the main missions that are left
bool isFirstStep(const Mission& mission);                          // only a new club has these
bool hasTakenFirstSteps(World& world);
Ref<Palvo::HttpRequest::SSvMissionHomeProgress> progressOf(World& world);  // how many of the main missions are done
bool isTrainingDue(World& world);  // whether somebody should be trained before the next match
// If the flag says yes, the client keeps the user from the next match, and shows him the message.
template <class Reply>
void showTrainingDue(World& world, Reply& reply) {
    reply.flag_disable_step_sche = isTrainingDue(world);
    reply.msg_disable_step_sche =
        "次の試合の前に、選手のスキルを1回強化しましょう。「チーム」を押すと、育てる選手のところへ案内します。";
}
// Counts the deed if the mission runs and is about it. `count` is how often it was done, or the number that was reached.
void advance(Mission& mission, Deed deed, int count);

}  // namespace sandbox
