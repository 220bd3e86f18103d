// Limit break and evolution.
#include "sandbox/server/rules/Growth.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Grow;

namespace sandbox {

static void answer(World& world, const TeamPlayerBreakthroughMenuRequest& request, TeamPlayerBreakthroughMenuResponse& reply) {
    SSvPlayerDetail& player = playerAnywhere(world, request.uniq_id);
    Career& career = world.career();
    // The same test picks from the players at hand and from those in storages, so both lists in
    // the reply follow one rule.
    auto isMaterial = [&](auto& other) { return isMaterialFor(player, *other); };

    reply.base_player_detail = coached(career, player, world.master());
    reply.player_detail_list = career.players.where(isMaterial);
    for (auto& storage : career.storages) reply.player_detail_storage_list.addAll(storage->players.where(isMaterial));
    reply.item_list = career.items.where([&](auto& item) {
        // A stack can be down to 0 and still be in the list, so the number is checked as well as
        // the type.
        return item->type == GameDef::PRIZE_TYPE_ITEM && item->num > 0 && isMaterialFor(world, player, item->id);
    });
    reply.caution_item_txt = "限界突破アイテムがありますが、選手を素材にしますか？";

    showWhoIsNeeded(world, reply);
    reply.uniform = career.uniform;

    // With lb_cnt 2 and lb_max 5 this lists levels 3, 4 and 5. A player who is already at lb_max
    // gets no entries.
    for (int level = player.lb_cnt + 1; level <= player.lb_max; ++level)
        reply.breakthrough_info_list.add(limitBreakOf(world.master(), player, level));

    // By how many levels another player raises him, for each number of limit breaks that the other player has had.
    for (int breaks = 0; breaks <= player.lb_max; ++breaks) {
        // One row for each count from 0 up to and including lb_max, so an lb_max of 5 gives six
        // rows. The row is added first and then filled through last().
        reply.breakthrough_count.add(New<SSvBreakthroughAddCountWork>());
        reply.breakthrough_count.last()->material_break_count = breaks;
        reply.breakthrough_count.last()->add_break_count = levelsOfMaterial(breaks);
    }
}

static void answer(World& world, const TeamPlayerBreakthroughRequest& request, TeamPlayerBreakthroughResponse& reply) {
    SSvPlayerDetail& player = playerAnywhere(world, request.uniq_id);
    // Has to come before showGrowth, which describes the player as he is after the limit break.
    breakLimit(world, player, request.use_uniq_id, request.use_item_id);
    showGrowth(world, player, reply);
    // Copies a field of the reply, so it must stay below showGrowth.
    reply.is_limitbreak = reply.can_limitbreak;  // this reply tells twice whether he can have another one
}

static void answer(World& world, const TeamPlayerEvolveRequest& request, TeamPlayerEvolveResponse& reply) {
    SSvPlayerDetail& player = playerAnywhere(world, request.uniq_id);
    // The player is held by reference, so the rarity tested below is the one he has after
    // evolving. Whoever ends below SSR gets a reply without a story.
    evolve(world, player);
    showGrowth(world, player, reply);

    // A story celebrates whoever has become one of the best.
    if (player.rarity < GameDef::RARITY_SSR) return;
    reply.skit = skit(world, "evolved");
    // Needs the skit from the line before, since it puts the player into the drama role of that
    // very object.
    cast(*reply.skit, GameDef::SKIT_ROLL_DRAMA_PLAYER, player);
}

ANSWERS(GrowCalls)

}  // namespace sandbox
