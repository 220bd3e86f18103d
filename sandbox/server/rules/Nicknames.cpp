/*
 * Turns a player's deeds into points, and 1000 points plus a trainer's item into a nickname. The
 * points and the nickname in use are kept on the player; a drawn one waits in the career's saved
 * list until settleNickname() gives it to him or drops it. The tables below hold what deeds earn,
 * what each trainer costs and which nicknames he gives.
 */
#include "sandbox/server/rules/Nicknames.h"

#include "api/SavedNicknames.h"
#include "sandbox/matches/Dice.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Development.h"

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;
using Trainer = Grow::SSvTeamPlayerSynonymInfo;

// League matches alone take 50 appearances to get there; an awakening brings 350 at once.
constexpr int kNeededPoints = 1000, kNeededAwakening = 2;

// What a player does for a nickname, in the order of NicknameDeed.
constexpr struct {
    const char* name;
    int points;
} kEarnings[] = {{"リーグ戦に出場する", 20}, {"リーグ戦で得点する", 30}, {"覚醒する", 350}};

// Each trainer needs two different nicknames: drawNickname() leaves out the one that the player
// has, and something must remain to draw from.
constexpr struct {
    int posId;
    int item;          // what one pays him with
    int nicknames[2];  // ids of those that he gives
    const char* info;
} kTrainers[] = {
    {GameDef::POS_ID_FW, 10060201, {1, 5}, "ゴールに迫る選手の二つ名"},
    {GameDef::POS_ID_MF, 10060211, {2, 6}, "試合を組み立てる選手の二つ名"},
    {GameDef::POS_ID_DF, 10060221, {3, 7}, "相手を止める選手の二つ名"},
    {GameDef::POS_ID_GK, 10060231, {4, 8}, "ゴールを守る選手の二つ名"},
};

// Null if nothing waits. A player has at most one entry, since drawNickname() adds none while it
// finds one.
Ref<PendingNickname> pendingOf(World& world, const SSvPlayerDetail& player) {
    auto* found = world.ofCareer<SavedNicknames>().pending.find([&](auto& one) { return one->uniq_id == player.uniq_id; });
    return found ? *found : nullptr;
}

}  // namespace

// The deed is the index into kEarnings, so both must keep the same order. The awakening level
// counts as it stands at the call: the awakening that lifts him to 2 earns points only if the
// level was raised before. What goes over 1000 is lost: 990 and a goal make 1000, not 1020.
void earnNicknamePoints(SSvPlayerDetail& player, NicknameDeed deed) {
    bool hasEvolved = player.evol_cnt > 0;  // which has set `aw_lv` back to 0
    if (player.aw_lv >= kNeededAwakening || hasEvolved)
        player.syn_p = std::min(player.syn_p + kEarnings[int(deed)].points, kNeededPoints);
}

Array<Ref<Grow::SSvTeamPlayerSynonymPointDetail>> pointsOfDeeds() {
    Array<Ref<Grow::SSvTeamPlayerSynonymPointDetail>> lines;
    for (auto& earning : kEarnings) {
        lines.add(New<Grow::SSvTeamPlayerSynonymPointDetail>());
        // Taken after the line was added, so the ids run from 1, one more than the deed's own
        // number.
        lines.last()->id = lines.size();
        lines.last()->name = earning.name;
        lines.last()->point = earning.points;
    }
    return lines;
}

const Common::SSvPlayerSynonymLineupBase& nicknameOf(const Master& master, int id) {
    return rowOf(master.c3->PlayerSynonymLineup, &Common::SSvPlayerSynonymLineupBase::synonym_id, id);
}

Array<Ref<Trainer>> trainers() {
    Array<Ref<Trainer>> all;
    for (auto& row : kTrainers) {
        auto trainer = New<Trainer>();
        trainer->pos_id = row.posId;
        trainer->rate_idx = 1;
        // drawNickname() pays with this same prize, so the price on show is the price taken.
        trainer->item = prizeOf(GameDef::PRIZE_TYPE_ITEM, row.item, 1);
        trainer->synonym_id_list = {row.nicknames[0], row.nicknames[1]};
        trainer->info = row.info;
        all.add(trainer);
    }
    return all;
}

Ref<Trainer> trainerOf(int posId, int rateIdx) {
    for (auto& trainer : trainers())
        if (trainer->pos_id == posId && trainer->rate_idx == rateIdx) return trainer;
    refuseUnknown();
}

int drawNickname(World& world, SSvPlayerDetail& player, int posId, int rateIdx) {
    // Comes before all else: while a nickname waits, the trainer asked for doesn't matter, and
    // neither points nor item are touched.
    if (auto waiting = pendingOf(world, player)) return waiting->synonym_id;
    auto trainer = trainerOf(posId, rateIdx);
    if (player.syn_p < kNeededPoints) refuse("TEAM_PLAYER_ERROR", "二つ名ポイントが足りません。");
    world.pay({trainer->item});
    player.syn_p -= kNeededPoints;

    // A forward who has nickname 1 is sure to get 5 here; one who has neither may get 1 or 5.
    auto others = trainer->synonym_id_list.where([&](int id) { return id != player.syn_id; });
    auto drawn = New<PendingNickname>();
    drawn->uniq_id = player.uniq_id;
    matches::Dice dice(uint64_t(world.newUid()));  // each id is new, and so is each throw
    drawn->synonym_id = others[dice.below(others.size())];
    world.ofCareer<SavedNicknames>().pending.add(drawn);
    return drawn->synonym_id;
}

bool hasPendingNickname(World& world, const SSvPlayerDetail& player) { return bool(pendingOf(world, player)); }

void settleNickname(World& world, SSvPlayerDetail& player, bool keeps) {
    auto waiting = pendingOf(world, player);
    if (!waiting) refuseUnknown();
    // Removed whichever way he decides, and a dropped nickname gives back neither points nor item.
    // `waiting` still holds the entry, so its id can be read afterwards.
    world.ofCareer<SavedNicknames>().pending.remove(waiting);
    if (keeps) player.syn_id = waiting->synonym_id;
    updateWorth(world, player);
}

}  // namespace sandbox
