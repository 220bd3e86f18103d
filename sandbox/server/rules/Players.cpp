/*
 * Holds the rules for who is in the club: players come in through sign() and join(), change lists
 * through move(), and go out through retire() or takeOut(). A player is in the squad, in a storage
 * or among the photo players, and playersIn() hands out the real list of the first two kinds, so a
 * change to it changes the career. move() and retire() both go through release(), which refuses
 * whoever is still needed somewhere. takeOut() instead lets him go and fills his places in the
 * decks and presets. Those who have played leave a copy in `leavers`, from which join() restores
 * their season.
 */
#include "sandbox/server/rules/Players.h"

#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Photo.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Strategy.h"

#include <set>

namespace sandbox {

using namespace Palvo::HttpRequest;

constexpr int kStorages = 3, kMostStored = 50, kPresets = 5;

// The squad is copied first, so that adding the stored players leaves `career.players` as it was.
Array<Ref<SSvPlayerDetail>> playersOf(const Career& career) {
    auto all = career.players.copy();
    for (auto& storage : career.storages) all.addAll(storage->players);
    return all;
}

// Needs the players and decks of the career to be there already, as the shirt numbers are made
// from them. Everything is appended, so a second call would double the storages and presets.
void makeSquadRecords(Career& career) {
    career.new_players = Array<int64_t>(0);  // those with whom a club begins aren't marked as new
    for (int i = 0; i < kStorages; ++i) {
        auto storage = New<Storage>();
        // The types of the storages follow one another, and storageOf() finds a storage by this
        // number, not by its position.
        storage->available_type = GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_STORAGE_1 + i;
        storage->name = Format::text("倉庫{0}", i + 1);
        storage->max_num = kMostStored;
        storage->players = Array<Ref<SSvPlayerDetail>>(0);
        career.storages.add(storage);
    }

    for (int i = 1; i <= kPresets; ++i) {
        auto preset = New<Preset>();
        preset->idx = i;
        preset->name = Format::text("プリセット{0}", i);
        preset->is_lock = i == kPresets;  // only the last one
        preset->lock_info = "プレミアムパスで使えます。";
        preset->destination_type = GameDef::DESTINATION_TYPE_PREMIUM_PASS_SHOP;
        career.presets.add(preset);
    }

    // Each deck has its own list of numbers, which starts with those on the cards. If two cards
    // have number 10, the later one gets it and the earlier one is left with 0, since the later
    // one had no number to give in exchange.
    for (auto& deck : career.decks) {
        auto shirts = New<SSvDecks>();
        shirts->deck_idx = deck->deck_idx;
        for (auto& player : career.players) giveShirt(*shirts, player->uniq_id, player->number);
        career.shirts.add(shirts);
    }
}

// ---- Storages

static Storage* storageOf(World& world, int type) {
    // Gives null for the squad as well as for an unknown type; the callers tell the two apart.
    auto* storage = world.career().storages.find([&](auto& s) { return s->available_type == type; });
    return storage ? storage->get() : nullptr;
}

// Returns the list itself, not a copy: release() and move() change the career through this
// reference.
Array<Ref<SSvPlayerDetail>>& playersIn(World& world, int type) {
    Storage* storage = storageOf(world, type);
    bool isSquad = type == 0;
    if (!storage && !isSquad) refuse("TEAM_PLAYER_INVALID_TYPE", "この倉庫は見つかりませんでした。");
    return storage ? storage->players : world.career().players;
}

Ref<Team::SSvTeamPlayerStorageInfo> describe(World& world, int type) {
    // The squad has no Storage record, so its name and limit are filled in here. An unknown type
    // also gets into that branch, but is refused by playersIn() when the players are counted.
    auto info = New<Team::SSvTeamPlayerStorageInfo>();
    if (Storage* storage = storageOf(world, type)) copySameFields(*storage, *info);
    else {
        info->name = "チーム";
        info->max_num = kMostPlayers;
    }
    info->cur_num = playersIn(world, type).size();
    return info;
}

// Storages come first, then photo players; whoever is in neither is left to world.player().
SSvPlayerDetail& playerAnywhere(World& world, int64_t uniqId) {
    for (auto& storage : world.career().storages)
        for (auto& player : storage->players)
            if (player->uniq_id == uniqId) return *player;
    if (auto* photo = photosOf(world).players.find([&](auto& player) { return player->uniq_id == uniqId; })) return **photo;
    return *world.player(uniqId);
}

// Takes players out of their list, and refuses when one of them is needed, such as in a deck.
static Array<Ref<SSvPlayerDetail>> release(World& world, const Array<int64_t>& uniqIds, Array<Ref<SSvPlayerDetail>>& players) {
    // Comparing the sizes finds more than strangers. An id given twice is refused too: {7, 7} has
    // two entries but matches one player.
    auto leaving = players.where([&](auto& player) { return uniqIds.contains(player->uniq_id); });
    if (leaving.size() != uniqIds.size()) refuse("DATA_NOT_EXIST", "この選手は在籍していません。");
    if (leaving.find([](auto& player) { return player->is_loan; })) refuse("PLAYER_MOVE_IN_LOANDEAL", "留学中の選手です。");
    if (leaving.find([&](auto& player) { return photosOf(world).slots.contains(player->uniq_id); }))
        refuse("PLAYER_MOVE_NOT_IN_USE_RORIZIRODI_PLAYER", "登録枠に入っている選手です。");

    auto calledUp = playersInNationalTeam(world);
    if (leaving.find([&](auto& player) { return calledUp.contains(player->uniq_id); }))
        refuse("PLAYER_MOVE_NOT_RESERVE", "代表チームに招集されている選手です。");
    for (auto& deck : world.career().decks)
        for (auto& player : leaving)
            if (deck->player_uid_list.contains(player->uniq_id)) refuse("PLAYER_MOVE_NOT_RESERVE", "編成に入っている選手です。");

    // Comes after all the checks, so a refusal leaves the list as it was. `players` is the
    // caller's reference, so this assignment is what takes them out of the career.
    players = players.where([&](auto& player) { return !uniqIds.contains(player->uniq_id); });
    return leaving;
}

// Counts the squad alone, not the storages. With 99 players there is room for one more; with 100
// there is none.
void requireRoom(const Career& club, const char* refusal) {
    if (club.players.size() >= kMostPlayers)
        refuse(refusal, "チームの人数が上限に達しています。先に選手を売却するなどして、枠を空けてください。");
}

// Doesn't check for room; sign() does so before it calls this. Only a player who keeps his
// `uniq_id` can be recognised as a leaver.
void join(Career& career, const Ref<SSvPlayerDetail>& player) {
    auto isHe = [&](auto& leaver) { return leaver->uniq_id == player->uniq_id; };
    forgetSeason(*player);
    if (auto* earlier = career.leavers.find(isHe)) {
        player->stats->seasons = (*earlier)->stats->seasons;
        // His yellow cards from before count again, unless there was a ban: serving it wipes them out.
        bool hasHadBan = (*earlier)->sus_match || player->sus_match;
        if (!hasHadBan) player->y_card = (*earlier)->y_card;
        // The position is worked out from the pointer. This has to be the last use of `earlier`,
        // as the removal takes away what it points to.
        career.leavers.removeAt(int(earlier - career.leavers.begin()));
    }

    giveFreeShirts(career, *player);
    career.players.add(player);
}

// Keeps a clone, so that later changes to the card don't reach the record. Without a match there
// is nothing to keep, and join() will then treat him as a newcomer.
void rememberLeaver(Career& career, const Ref<SSvPlayerDetail>& player) {
    if (player->stats->totals[Matches]) career.leavers.add(clone(player));
}

void nameAsInClub(const Career& career, SSvPlayerDetail& card) {
    // A photo player has the number of the card that lent him its abilities, but is somebody else.
    auto isHe = [&](auto& player) { return player->d_id == card.d_id && player->d_type != GameDef::PLAYER_DATA_TYPE_EDIT; };
    // Kept in a variable because `known` points into this array.
    auto everybody = everybodyOf(career);
    auto* known = everybody.find(isHe);
    if (!known) return;
    card.name = (*known)->name;
    card.s_name = (*known)->s_name;
}

// The card itself goes into the squad, not a copy. Room is checked before anything on it changes.
// The new `uniq_id` must be set before join(), which uses it to look for an earlier stay, and
// before it is noted in `new_players`.
Ref<SSvPlayerDetail> sign(World& world, const Ref<SSvPlayerDetail>& card) {
    Career& career = world.career();
    requireRoom(career);
    nameAsInClub(career, *card);
    card->uniq_id = world.newUid();
    if (world.mode() == Mode::Second) {
        card->d_type = GameDef::PLAYER_DATA_TYPE_ZIZAV;
        updateCoachPromise(*card);  // in this club nobody can become a coach
    }
    join(career, card);
    career.new_players.add(card->uniq_id);
    world.did(Deed::SignedPlayer);
    return card;
}

// Room and destination are checked before release() takes anybody out, so nobody can end up in
// neither list. A storage for 50 that holds 48 takes two more players, but refuses three.
void move(World& world, const Array<int64_t>& uniqIds, int from, int to) {
    if (playersIn(world, to).size() + uniqIds.size() > describe(world, to)->max_num)
        refuse("PLAYER_MOVE_OVER_PLAYER_NUM", "移動先がいっぱいです。");
    for (int64_t rented : rentedPlayers(world))
        if (uniqIds.contains(rented)) refuse("TEAM_PLAYER_ERROR", "レンタル中の選手です。");
    auto moving = release(world, uniqIds, playersIn(world, from));
    playersIn(world, to).addAll(moving);
}

// Of the rows that fit, the one with the highest `min_level` wins: with rows from levels 1, 50 and
// 80, a player of level 60 gets the row of 50. If no row fits, he brings nothing.
Array<Ref<SSvPrize>> retirePrizes(World& world, const SSvPlayerDetail& player) {
    Ref<Common::SSvPlayerRetirePrizeBase> best;
    for (auto& row : world.master().c3->PlayerRetirePrize) {
        bool fits = row->rarity == player.rarity && row->retire_player_type == player.retire_type && row->min_level <= player.lv;
        if (fits && (!best || row->min_level > best->min_level)) best = row;
    }

    // A row has the money of both careers.
    int otherCoin = world.mode() == Mode::Main ? GameDef::PRIZE_TYPE_ZIZAV_COIN : GameDef::PRIZE_TYPE_COIN;
    return best ? best->prize_list.where([&](auto& prize) { return prize->type != otherCoin; }) : Array<Ref<SSvPrize>>(0);
}

// The price in the table is for one week: at 200 a week, an injury of three weeks costs 600.
Ref<SSvPrize> costOfHealing(World& world, const SSvPlayerDetail& player) {
    auto& rows = world.master().c5->PlayerInjuryRecoveryCost;  // one for each rarity and career
    auto& row = **rows.find(
        [&](auto& one) { return one->is_in_zizav == (world.mode() == Mode::Second) && one->rarity == player.rarity; });
    return prizeOf(row.cost->type, row.cost->id, row.cost->num * player.inj_week);
}

void heal(World& world, SSvPlayerDetail& player) {
    // Has to come before the weeks are cleared, as the price depends on them. If the payment is
    // refused, he stays injured.
    world.pay({costOfHealing(world, player)});
    player.inj_week = 0;
}

// Refuses at exactly kFewest too, because the squad would be one short afterwards. Players in
// storages don't count.
Ref<SSvPlayerDetail> takeOut(Career& career, const Master& master, int64_t uniqId) {
    constexpr int kFewest = kStarters + kBench;
    if (career.players.size() <= kFewest)
        refuse("TEAM_PLAYER_ERROR", Format::text("クラブには少なくとも{0}人の選手が必要です。", kFewest));
    // This reference keeps the card for the caller after the squad has dropped it.
    Ref<SSvPlayerDetail> player = &rowOf(career.players, &SSvPlayerDetail::uniq_id, uniqId);
    rememberLeaver(career, player);
    // Must come before the replacements: replaceLeavers() isn't told who has left, so it can only
    // know that from the career.
    career.players.remove(player);

    // Others take his places in the presets and in the decks.
    vacatePlaces(career, master, uniqId);
    // Each deck is evaluated after its gap is filled, so that the result is that of the new
    // line-up. The places are noted on the cards once, when all decks are final.
    for (auto& deck : career.decks) {
        replaceLeavers(*deck, career, master);
        evaluate(*deck, career, master);
    }
    notePlacesOnCards(career);
    return player;
}

// Forgets his shirt numbers, and that he is new.
static void forgetPlayer(Career& career, int64_t player) {
    career.new_players.remove(player);
    for (auto& deck : career.shirts)
        deck->player_number_list = deck->player_number_list.where([&](auto& shirt) { return shirt->uniq_id != player; });
}

// To be called when he is no longer in the squad, or replaceLeavers() would have nobody to
// replace. It changes the presets but not the decks in use, which takeOut() sees to itself.
void vacatePlaces(Career& career, const Master& master, int64_t player) {
    forgetPlayer(career, player);
    for (auto& preset : career.presets)
        for (auto& deck : preset->decks) replaceLeavers(*deck, career, master);
}

void retire(World& world, const Array<int64_t>& uniqIds, int from) {
    // Players made from photos are in a list of their own. They are sold by themselves: release() refuses a mixture.
    auto& photos = photosOf(world).players;
    // One match is enough to choose the photo players' list; `from` then has no effect.
    bool arePhotoPlayers = photos.find([&](auto& player) { return uniqIds.contains(player->uniq_id); });
    auto leaving = release(world, uniqIds, arePhotoPlayers ? photos : playersIn(world, from));
    for (auto& player : leaving) {
        if (player->f_lock) refuse("TEAM_PLAYER_ERROR", "ロックされている選手です。");
        if (rentedPlayers(world).contains(player->uniq_id) || playersInFinal(world).contains(player->uniq_id))
            refuse("TEAM_PLAYER_ERROR", "この選手は売却できません。");
        // A photo player has left the squad before, and was remembered then.
        if (!arePhotoPlayers) rememberLeaver(world.career(), player);
        // He is already out of his list, but the shirt numbers and the mark for new players are
        // kept by id elsewhere and would outlast him.
        forgetPlayer(world.career(), player->uniq_id);
        world.give(retirePrizes(world, *player));
        world.did(Deed::RetiredPlayer);
    }
}

// ---- Decks

Array<Ref<Team::SSvTeamDeckPresetInfo>> presetsOf(const Career& career) {
    // Makes new records with the fields that both types share, so a reply doesn't hold the saved
    // presets themselves.
    return career.presets.map([](auto& preset) {
        auto info = New<Team::SSvTeamDeckPresetInfo>();
        copySameFields(*preset, *info);
        return info;
    });
}

// If A wears 10 and B wears 7, giving 10 to B leaves A with 7. If B had no number, A is left with
// 0. With `number` 0 nobody else changes, and the player stays in the list with 0.
void giveShirt(SSvDecks& deck, int64_t player, int number) {
    auto* worn = deck.player_number_list.find([&](auto& shirt) { return shirt->uniq_id == player; });
    // Read before his entry is removed, since the exchange below needs it. The removal also keeps
    // the loop from finding the player himself.
    int before = worn ? (*worn)->number : 0;
    deck.player_number_list = deck.player_number_list.where([&](auto& shirt) { return shirt->uniq_id != player; });
    for (auto& shirt : deck.player_number_list)
        if (number && shirt->number == number) shirt->number = before;

    auto shirt = New<SSvPlayerNumber>();
    shirt->number = number;
    shirt->uniq_id = player;
    deck.player_number_list.add(shirt);
}

}  // namespace sandbox
