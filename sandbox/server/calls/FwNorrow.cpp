/*
 * Hands out the address of an invitation page, made from the account's transfer id, and answers
 * claims for an invitation's reward, which `rewardLink` accepts or turns down by the given
 * `url_scheme`.
 */
#include "api/FwNorrow.h"

#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Shared.h"

using namespace RORUR::HttpRequest::Norrow;

namespace sandbox {

static void answer(World& world, const NorrowInviteRequest&, NorrowInviteResponse& reply) {
    reply.invite_url = world.root + "pages/invite-" + std::string(world->transfer_id);
}

static void answer(World& world, const NorrowRewardRequest& request, NorrowRewardResponse& reply) {
    if (!rewardLink(world, request.url_scheme)) refuse("NORROW_SERVER_PARAMETER_NG", "この招待の報酬は受け取り済みです。");
    reply.reward_id = 1;
    reply.info_msg = "招待の報酬としてCPを10個受け取りました。";
}

ANSWERS(FwNorrow)

}  // namespace sandbox
