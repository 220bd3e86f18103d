#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
namespace Common {
struct SSvPlayerSynonymLineupBase;
}
namespace Grow {
struct SSvTeamPlayerSynonymInfo;
struct SSvTeamPlayerSynonymPointDetail;
}  // namespace Grow
}  // namespace Palvo::HttpRequest

// A player earns points, and a trainer turns them into a nickname.
namespace sandbox {

class Master;
class World;

enum class NicknameDeed { Match, Goal, Awakening };
// Gives a player points for a nickname, if he has been awakened twice, or has evolved.
void earnNicknamePoints(Palvo::HttpRequest::SSvPlayerDetail& player, NicknameDeed deed);
Array<Ref<Palvo::HttpRequest::Grow::SSvTeamPlayerSynonymPointDetail>> pointsOfDeeds();  // the name and the points of each

const Palvo::HttpRequest::Common::SSvPlayerSynonymLineupBase& nicknameOf(const Master& master, int id);
Array<Ref<Palvo::HttpRequest::Grow::SSvTeamPlayerSynonymInfo>> trainers();
// `rateIdx` tells the trainers of a position apart. Here each position has only one, with the number 1.
Ref<Palvo::HttpRequest::Grow::SSvTeamPlayerSynonymInfo> trainerOf(int posId, int rateIdx);

// Returns the new nickname, which waits for the decision of the user. While one waits, it is returned again, and nothing is paid.
int drawNickname(World& world, Palvo::HttpRequest::SSvPlayerDetail& player, int posId, int rateIdx);
bool hasPendingNickname(World& world, const Palvo::HttpRequest::SSvPlayerDetail& player);
void settleNickname(World& world, Palvo::HttpRequest::SSvPlayerDetail& player, bool keeps);  // gives him the new one, or drops it

}  // namespace sandbox
