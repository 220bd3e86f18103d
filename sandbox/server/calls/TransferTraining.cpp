// Players who train at other clubs.
#include "sandbox/server/rules/TransferTraining.h"
#include "api/HumanRsrc.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;

namespace sandbox {

// guideOf() knows the guide by this number. With another one, users who have seen it would count
// as new to it.
constexpr int kTransferGuide = 381;

// The items that shorten a training, also those of which the user has none.
static Array<Ref<SSvTimeShorteningInfo>> timeItemsOf(World& world) {
    return world.master()
        .c1->Item.where([&](auto& item) { return secondsSavedBy(world, item->item_id) > 0; })
        .map([&](auto& item) {
            auto info = New<SSvTimeShorteningInfo>();
            // Type and id are compared together, because the career keeps prizes of several types
            // in this list and an id alone could fit another type.
            auto* owned = world.career().items.find(
                [&](auto& one) { return one->type == GameDef::PRIZE_TYPE_ITEM && one->id == item->item_id; });
            // An item that the user lacks is listed with the amount 0 instead of being left out.
            info->item = owned ? *owned : prizeOf(GameDef::PRIZE_TYPE_ITEM, item->item_id, 0);
            info->dec_time = secondsSavedBy(world, item->item_id);
            return info;
        });
}

// Serves the replies that have all three of these fields. Call it after the change that the reply
// is to tell about, since it reads the state as it is now.
template <class Reply>
static void showSlots(World& world, Reply& reply) {
    reply.resource = world.resource();
    reply.item_list = world.career().items;
    reply.loandeal_slot_list = transferSlotsOf(world);
}

// Tells of a player whose training is over. welcomeBack() comes first, because the slot it gives
// names both the player and his result.
template <class Reply>
static void showReturn(World& world, int number, Reply& reply) {
    auto& slot = welcomeBack(world, number);
    reply.player_detail = world.player(slot.player_uniq_id);
    reply.exec_result = slot.result;
    // Decided at compile time for each reply type: those without a field for the skit still
    // compile and simply leave it out.
    if constexpr (requires { reply.skit; }) reply.skit = skit(world, "back_from_loan");
}

static void answer(World& world, const TeamLimitedTransferMenuRequest&, TeamLimitedTransferMenuResponse& reply) {
    markMenuFound(world, GameDef::MENU_LOCK_TYPE_LOANDEAL);  // the user has been here: nothing tells him of this menu any more
    showSlots(world, reply);
    reply.player_detail_list = coached(world.career(), world.career().players, world.master());
    reply.rental_list = rentedPlayers(world);
    reply.player_slot_max = kMostPlayers;
    reply.guide = guideOf(world, kTransferGuide, "loan_guide");
    // The ids of all clubs in the master data, with no choice made among them here.
    reply.loandeal_ids = world.master().c4->Loandeal.map([](auto& club) { return club->loandeal_id; });
    reply.uniform = world.career().uniform;
    reply.menu_badge_list = badges(world);
    reply.caution_player_flg = hasNobodyToSpare(world);
    reply.timeitem_list = timeItemsOf(world);
}

static void answer(
    World& world, const TeamLimitedTransferSlotUnlockRequest& request, TeamLimitedTransferSlotUnlockResponse& reply) {
    unlockSlot(world, request.lidx);
    // showSlots() would also tell the items, for which this reply has no place.
    reply.resource = world.resource();
    reply.loandeal_slot_list = transferSlotsOf(world);
}

static void answer(World& world, const TeamLimitedTransferStartRequest& request, TeamLimitedTransferStartResponse& reply) {
    // The two names differ by one letter: lidx is the slot and lid the club. Swapped, they would
    // still compile, so they get plain names before they go to sendAway().
    int slot = request.lidx;
    int club = request.lid;
    sendAway(world, slot, club, request.puid);
    showSlots(world, reply);
    reply.player_detail = world.player(request.puid);
}

static void answer(World& world, const TeamLimitedTransferUseItemRequest& request, TeamLimitedTransferUseItemResponse& reply) {
    // The items that were not needed come back.
    reply.return_item_list = shortenTraining(world, request.lidx, request.use_item_id);
    // The items may have used up all the time that was left, and then the return is told in this
    // same reply. It comes before showSlots(), so that the slots are shown as welcomeBack() leaves
    // them. Otherwise the player and the result stay unset.
    if (isBack(world, request.lidx)) showReturn(world, request.lidx, reply);
    showSlots(world, reply);
    // Listed after the items were used and the spare ones returned, so the amounts are the new
    // ones.
    reply.timeitem_list = timeItemsOf(world);
}

static void answer(
    World& world, const TeamLimitedTransferFinImmediateRequest& request, TeamLimitedTransferFinImmediateResponse& reply) {
    // The training has to be finished before showReturn() can tell its result. The resource is
    // read last, so that it includes whatever both steps changed.
    finishAtOnce(world, request.lidx);
    showReturn(world, request.lidx, reply);
    reply.resource = world.resource();
}

static void answer(World& world, const TeamLimitedTransferResultRequest& request, TeamLimitedTransferResultResponse& reply) {
    // For a training that needs no finishing: unlike the call above, it changes nothing before the
    // return is shown, and tells no resource.
    showReturn(world, request.lidx, reply);
}

static void answer(World& world, const TeamLimitedTransferFinRequest& request, TeamLimitedTransferFinResponse& reply) {
    int place = request.player_lidx;  // where the player keeps what he has learnt; 0 for the first free place
    bool dropsResult = request.is_cancel;
    // Even when the result is dropped, the player is collected through this call. Breaking off a
    // training is another matter and goes through cancelTraining(). Slots and badges are read
    // afterwards, since collecting may change both.
    reply.player_detail = collectPlayer(world, request.lidx, place, dropsResult);
    reply.loandeal_slot_list = transferSlotsOf(world);
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const TeamLimitedTransferCancelRequest& request, TeamLimitedTransferCancelResponse& reply) {
    cancelTraining(world, request.lidx);
    // The request names only a slot and no player, so the reply tells all players anew.
    reply.player_detail_list = coached(world.career(), world.career().players, world.master());
    reply.loandeal_slot_list = transferSlotsOf(world);
}

ANSWERS(HumanRsrcCalls)

}  // namespace sandbox
