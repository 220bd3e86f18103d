// Players who come and go.
#include "api/HumanRsrc.h"
#include "sandbox/server/Answers.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;

namespace sandbox {

// He goes back to the club of the second career.
static void answer(
    World& world, const TeamPlayerSlotFromZIzavResetRequest& request, TeamPlayerSlotFromZIzavResetResponse& reply) {
    auto player = world.player(request.uid);
    if (player->d_type != PALVO::Server::Define::GameDef::PLAYER_DATA_TYPE_ZIZAV)
        refuse("DATA_NOT_EXIST", "この選手はレンタル中ではありません。");
    world.career().players.remove(player);
    reply.resource = world.resource();
    reply.kld_coin = reply.resource->coin;
}

ANSWERS(HumanRsrcCalls)

}  // namespace sandbox
