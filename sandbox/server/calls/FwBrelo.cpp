/*
 * Answers a request to redeem a reward link, telling the client whether the reward is granted now
 * or had already been collected.
 */
#include "api/FwBrelo.h"

#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Shared.h"

using namespace RORUR::HttpRequest::Brelo;

namespace sandbox {

static void answer(World& world, const BreloRewardRequest& request, BreloRewardResponse& reply) {
    reply.already_acquired = !rewardLink(world, request.url_scheme);
    reply.reward_id = 1;
    reply.info_msg = reply.already_acquired ? "この報酬は受け取り済みです。" : "報酬としてCPを10個受け取りました。";
}

ANSWERS(FwBrelo)

}  // namespace sandbox
