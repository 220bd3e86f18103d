// Making players better.
#include "sandbox/server/rules/Development.h"
#include "api/Grow.h"
#include "sandbox/server/Answers.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Grow;

namespace sandbox {

static void answer(World& world, const TeamPlayerMultiEnhanceExecRequest& request, TeamPlayerMultiEnhanceExecResponse& reply) {
    auto player = world.player(request.uniq_id);
    enhance(world, *player, request.spcific_level);
    reply.player_detail = player;
    reply.resource = world.resource();
    reply.kld_coin = reply.resource->coin;
    reply.item_list = world.career().items;
    reply.multi_enhance_info = enhancementOf(world, *player, 0);
    reply.spcific_level_enhance_info = enhancementsOf(world, *player);
}

ANSWERS(GrowCalls)

}  // namespace sandbox
