/*
 * Ends a player's rental from the second career: finds him by uid, refuses unless his d_type marks
 * him as rented, removes him from the players and replies with the resources, whose coins kld_coin
 * repeats.
 */
#include "api/HumanRsrc.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/World.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;

namespace sandbox {

// He goes back to the club of the second career.
static void answer(
    World& world, const TeamPlayerSlotFromZIzavResetRequest& request, TeamPlayerSlotFromZIzavResetResponse& reply) {
    auto player = world.player(request.uid);
    if (player->d_type != PALVO::Server::Define::GameDef::PLAYER_DATA_TYPE_ZIZAV)
        refuse("DATA_NOT_EXIST", "この選手はレンタル中ではありません。");
    world->players.remove(player);
    reply.resource = world.resource();
    reply.kld_coin = reply.resource->coin;
}

ANSWERS(HumanRsrc)

}  // namespace sandbox
