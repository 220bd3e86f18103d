/*
 * Moves players between the user's two careers and remembers which slot each borrowed one fills.
 * rentalsToShow() builds the list to choose from, borrow() checks a choice against the same
 * candidates() and neededAtHome(), and sendBack() returns the player to his owner. The lists in
 * SavedRentals, one for each borrowing career, are read through rentalsTo(), which first drops
 * entries whose player is no longer in that club. So a rental ends by the player's move alone, and
 * a new one may be noted only after he has arrived.
 */
#include "sandbox/server/rules/Rentals.h"

#include "api/SavedSecondCareer.h"
#include "evaluation/Bonuses.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Photo.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "sandbox/server/rules/Strategy.h"
#include "sandbox/server/rules/Tasks.h"
#include "sandbox/server/rules/Teams.h"
#include "sandbox/server/rules/Wear.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::ZIzavHumanRsrc;

namespace {

constexpr int kSalariesOfFee = 4;  // to borrow a player costs so many of his salaries

Mode otherThan(Mode mode) { return mode == Mode::Main ? Mode::Second : Mode::Main; }

// A slot whose player has left the club some other way is free again.
Array<Ref<Rental>>& rentalsTo(World& world, Mode mode) {
    auto& saved = world.ofAccount<SavedRentals>();
    auto& rentals = mode == Mode::Main ? saved.to_main : saved.to_second;
    // The shortened list is stored, so a dropped entry doesn't revive if the player joins this
    // club again later.
    rentals = rentals.where([&](auto& rental) { return bool(memberOf(world.career(mode), rental->uid)); });
    // A reference to the saved list itself: what borrow() adds to it is kept.
    return rentals;
}

bool isRented(World& world, Mode mode, int64_t uid) {
    return rentalsTo(world, mode).find([&](auto& rental) { return rental->uid == uid; });
}

// The players of the other career, but for those whom it has borrowed itself.
Array<Ref<SSvPlayerDetail>> candidates(World& world) {
    Mode lender = otherThan(world.mode());
    return world.career(lender).players.where([&](auto& player) { return !isRented(world, lender, player->uniq_id); });
}

// The ids that can't be lent now, gathered from the lender's duties. The same id may come up
// twice, which does no harm, since the list is only searched or shown.
Array<int64_t> neededAtHome(World& world) {
    Array<int64_t> needed(0);
    needed.addAll(playersInNationalTeam(world));
    needed.addAll(playersInFinal(world));
    needed.addAll(photosOf(world).slots);  // players made from photos, who each fill a slot of their own
    for (auto& deck : world.career(otherThan(world.mode())).decks) needed.addAll(deck->player_uid_list);
    for (auto& player : candidates(world))
        if (player->is_loan) needed.add(player->uniq_id);  // he trains abroad
    return needed;
}

// With a salary of 500, the fee is 2000. The screen shows it in both careers, but borrow() charges
// it only in the second.
int feeFor(const SSvPlayerDetail& player) { return player.salary * kSalariesOfFee; }

// Moves a player between the careers. His gear, and what the clubhouse's equipment gave him, stay with the club that he leaves.
void transfer(World& world, int64_t uid, Mode to) {
    // `to` must be the career that he isn't in, because he is taken out of the opposite one.
    // Borrowing and sending back both go this way, so he loses his gear and clubhouse bonus each
    // time.
    Career& club = world.career(to);
    auto player = takeOut(world.career(otherThan(to)), world.master(), uid);
    SetBonus(*player, GameDef::PLAYER_PARAM_BONUS_TYPE_CLUBHOUSE, {});
    undress(*player, world.master());
    player->pos_idx = 0;  // he stands in no line-up yet
    join(club, player);
}

int openSlots(World& world) {
    int open = 0;
    for (int slot = 1; slot <= kRentalSlots; ++slot) open += isSlotOpen(world, slot);
    return open;
}

// What has opened since the user last looked.
void addBadges(World& world, Badges& badges) {
    if (!isOpen(world, GameDef::MENU_LOCK_TYPE_ZIZAV)) return;
    bool isMain = world.mode() == Mode::Main;
    // With three slots open and one seen, the badge counts two. rentalsToShow() sets the seen
    // number to the open one, which brings this back to zero.
    badges.add(badge(isMain ? GameDef::MENU_BADGE_TYPE_HR_ZIZAV_PLAYER : GameDef::MENU_BADGE_TYPE_ZIZAV_KLD_PLAYER,
        openSlots(world) - world.ofCareer<SeenSlots>().number));
}

}  // namespace

Array<int64_t> rentedPlayers(World& world) {
    return rentalsTo(world, world.mode()).map([](auto& rental) { return rental->uid; });
}

Ref<ZIzavTeamPlayerSlotFromKldListResponse> rentalsToShow(World& world) {
    // Must come before the badges are gathered below, or this reply would still announce slots
    // that the user is looking at.
    world.ofCareer<SeenSlots>().number = openSlots(world);
    auto all = New<ZIzavTeamPlayerSlotFromKldListResponse>();

    all->resource = world.resource();
    all->kld_coin = world.career(Mode::Main).resource->coin;
    all->zizav_coin = world.career(Mode::Second).resource->coin;
    all->exp_up_rate = kRentalExpUp;

    all->uniform = world.career().uniform;
    all->menu_badge_list = badges(world);
    all->player_uid_list_in_national = playersInNationalTeam(world);
    all->un_rental_u_ids = neededAtHome(world);

    all->player_list_kld = candidates(world);
    // candidates() covers only the lender's club, and those already borrowed have left it. They
    // are added from this one, so that they get a cost entry below as well.
    for (auto& rental : rentalsTo(world, world.mode())) all->player_list_kld.add(world.player(rental->uid));

    for (auto& player : all->player_list_kld) {
        all->need_cost_list.add(New<SSvZMRentalCostFromKLD>());
        all->need_cost_list.last()->uid = player->uniq_id;
        all->need_cost_list.last()->zizav_coin = feeFor(*player);
    }

    // The game offers presets only in the main career.
    for (auto& preset : world.career(Mode::Main).presets)
        for (auto& deck : preset->decks) all->preset_player_uid_list.addAll(deck->player_uid_list);

    // Slots are numbered from 1. Each gets an entry, open or not, and player_detail is set only
    // where a rental names that number.
    for (int number = 1; number <= kRentalSlots; ++number) {
        auto slot = New<SSvZMRentalKLDPlayer>();
        slot->slot = number;
        slot->is_unlock = isSlotOpen(world, number);
        slot->unlock_medal = medalsForSlot(number);
        for (auto& rental : rentalsTo(world, world.mode()))
            if (rental->slot == number) slot->player_detail = world.player(rental->uid);
        all->slot_list.add(slot);
    }
    return all;
}

// All checks stand before the payment, and the payment before the move, so a refused request costs
// nothing and moves nobody.
void borrow(World& world, int64_t uid, int slot) {
    bool isTaken = rentalsTo(world, world.mode()).find([&](auto& rental) { return rental->slot == slot; });
    if (!isOpen(world, GameDef::MENU_LOCK_TYPE_ZIZAV) || !isSlotOpen(world, slot) || isTaken)
        refuse("DATA_NOT_EXIST", "このレンタル枠は使えません。");

    auto offered = candidates(world);
    // The search is among candidates() only. A player whom the lender has himself on loan from
    // this career isn't there: he comes home through sendBack().
    const SSvPlayerDetail& player = rowOf(offered, &SSvPlayerDetail::uniq_id, uid);
    if (neededAtHome(world).contains(uid)) refuse("PLAYER_MOVE_NOT_RESERVE", "編成に入っている選手です。");
    requireRoom(world.career());

    // The main career borrows for free.
    if (world.mode() == Mode::Second) world.pay(GameDef::PRIZE_TYPE_ZIZAV_COIN, 0, feeFor(player));
    // The move must precede the note below: rentalsTo() drops each rental whose player isn't in
    // the borrowing club, and would drop this one too.
    transfer(world, uid, world.mode());

    auto rental = New<Rental>();
    rental->slot = slot;
    rental->uid = uid;
    rentalsTo(world, world.mode()).add(rental);
}

void sendBack(World& world, int64_t uid) {
    if (playersInNationalTeam(world).contains(uid)) refuse("PLAYER_MOVE_NOT_RESERVE", "代表チームに招集されている選手です。");
    if (playersInFinal(world).contains(uid)) refuse("PLAYER_MOVE_NOT_RESERVE", "大会に登録されている選手です。");
    // The caller needn't know who borrowed him, nor does the career being played matter. At most
    // one of the two lists can hold him, as rentalsTo() keeps only players who are in the
    // borrower's club.
    for (Mode borrower : {Mode::Main, Mode::Second}) {
        if (!isRented(world, borrower, uid)) continue;

        Mode owner = otherThan(borrower);
        // The owner may have filled the place in the meantime. This is asked before the transfer,
        // which has no check of its own.
        if (world.career(owner).players.size() >= kMostPlayers)
            refuse("PLAYER_MOVE_OVER_PLAYER_NUM", "もう一つのクラブの人数が上限に達しています。先にそちらの枠を空けてください。");
        return transfer(world, uid, owner);  // which frees the slot, see rentalsTo()
    }
    refuse("DATA_NOT_EXIST", "この選手はレンタル中ではありません。");
}

FEATURE(.addBadges = addBadges)

}  // namespace sandbox
