// Rewards for opening the game by a link.
#include "api/FwBrelo.h"
#include "api/FwNorrow.h"
#include "sandbox/server/Answers.h"

using namespace Palvo::HttpRequest;
using namespace RORUR::HttpRequest::Brelo;
using namespace RORUR::HttpRequest::Norrow;

namespace sandbox {

// Rewards a link, but only once. Returns whether it has done so now.
static bool rewardLink(World& world, const String& link) {
    // Links are compared as whole strings, and both reward calls share this list. A link rewarded
    // through one call therefore counts as claimed in the other.
    if (world->claimed.contains(link)) return false;
    world->claimed.add(link);
    // The messages of both reward calls name this number, 10, in their text, so they have to
    // change along with it.
    world.give(*prizeOf(GameDef::PRIZE_TYPE_CP, 0, 10));
    return true;
}

static void answer(World& world, const BreloRewardRequest& request, BreloRewardResponse& reply) {
    // A repeated link is no error here: the reply only says so, and reward_id is filled in either
    // way.
    reply.already_acquired = !rewardLink(world, request.url_scheme);
    reply.reward_id = 1;
    reply.info_msg = reply.already_acquired ? "この報酬は受け取り済みです。" : "報酬としてCPを10個受け取りました。";
}

static void answer(World& world, const NorrowInviteRequest&, NorrowInviteResponse& reply) {
    reply.invite_url = world.pages + "invite-" + std::string(world->transfer_id);
}

static void answer(World& world, const NorrowRewardRequest& request, NorrowRewardResponse& reply) {
    // Unlike the call above, this one refuses a link that has been rewarded before.
    if (!rewardLink(world, request.url_scheme)) refuse("NORROW_SERVER_PARAMETER_NG", "この招待の報酬は受け取り済みです。");
    reply.reward_id = 1;
    reply.info_msg = "招待の報酬としてCPを10個受け取りました。";
}

ANSWERS(FwBreloCalls, FwNorrowCalls)

}  // namespace sandbox
