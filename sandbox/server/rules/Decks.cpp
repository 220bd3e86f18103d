#include "sandbox/server/rules/Decks.h"

#include "evaluation/Tasks.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Strategy.h"
#include "sandbox/server/rules/Strength.h"

#include <set>
#include <tuple>

namespace sandbox {

using namespace Palvo::HttpRequest;

// ---- Who plays

// How well he does in a detailed position, up to 100, as the small pitch on his card shows it.
static int fitAt(const SSvPlayerDetail& player, int detail) {
    if (!detail) return 0;  // a place on the bench that is for anybody
    int type = GameDef::PLAYER_PARAM_TYPE_FIT_GK + detail - GameDef::POS_DETAIL_GK;
    return player.pms[type - 1]->init_m1000() / 1000;
}

// How much he is wanted there. In the strongest team, that is what he adds to its score. In the others, everybody plays in his
// own place first of all.
static int worthAt(const Master& master, const Ref<SSvPlayerDetail>& player, int detail, int tactics, Pick pick) {
    int shownFit = fitAt(*player, detail);
    if (pick != Pick::Strongest) {
        constexpr int kScoreOfFit = 150 * kParameterScale;  // so much that the player's own score rarely outweighs it
        return shownFit * kScoreOfFit + (pick == Pick::Weakest ? -player->pl_gr_sc : player->pl_gr_sc);
    }

    float kept = ExtCalcDebuff(tablesOf(master), player, detail);  // the part of his parameters that he keeps there
    EvaluationView there = {.mode = CalcParamMode::Team,
        .tacticsId = tactics,
        .tacticsBonus = player->tact_attr == tactics ? player->buff_pl_tact : 0,
        .fit = kept};
    bool isKeeper = player->pd_id == GameDef::POS_DETAIL_GK;
    int worth = player->o_sc + player->s_sc + ExtCalcPlayerEval(*player, isKeeper, there).gradeScore();

    // Whoever knows football wants to see everybody in his place, or at least in his line, unless somebody else does much better.
    constexpr int kPlace = 100, kLine = 80;
    int advantage = shownFit == kPlace ? 30 : shownFit == kLine ? 15 : 0;  // in percent of his worth
    return worth + worth / 100 * advantage;
}

bool canPlay(const SSvPlayerDetail& player) { return !player.inj_week && !player.sus_match && !player.is_loan; }

bool isSamePerson(const SSvPlayerDetail& one, const SSvPlayerDetail& other) {
    return one.uniq_id == other.uniq_id || (one.g_id && one.g_id == other.g_id);
}

Array<int64_t> pickTeam(const Master& master, const Array<Ref<SSvPlayerDetail>>& players, const SSvFormationBase& formation,
    int tactics, Pick pick, const Wishes& wishes) {
    // The detailed position that each place of the deck needs. On the bench, each position of the eleven has one substitute; the
    // places that are left are for anybody.
    Array<int> details = {GameDef::POS_DETAIL_GK};
    for (auto& place : formation.pos_xy_list) details.add(place->pos_detail_id);
    int starters = details.size();
    for (int place = 0; place < starters; ++place) {
        bool isFirstInPosition = details.indexOf(details[place]) == place;
        if (isFirstInPosition) details.add(details[place]);
    }
    details.resize(kStarters + kBench);

    auto isWished = [&](int place, const SSvPlayerDetail& player) {
        auto wish = wishes.find(place + 1);
        return wish != wishes.end() && wish->second(player);
    };

    struct Option {
        std::tuple<bool, bool, bool, bool, int> rank;  // an earlier value outweighs all that follow
        int place;
        Ref<SSvPlayerDetail> player;
    };
    std::vector<Option> options;
    for (int place = 0; place < details.size(); ++place)
        for (auto& player : players) {
            // Nobody but a goalkeeper belongs in goal, however good he is, and no goalkeeper elsewhere.
            bool belongsThere = (player->pd_id == GameDef::POS_DETAIL_GK) == (details[place] == GameDef::POS_DETAIL_GK);
            int worth = worthAt(master, player, details[place], tactics, pick);
            options.push_back(
                {{place < starters, isWished(place, *player), canPlay(*player), belongsThere, worth}, place, player});
        }
    std::ranges::stable_sort(options, std::greater(), &Option::rank);

    // The best come first, each where he is worth most.
    Array<Ref<SSvPlayerDetail>> members(details.size());
    for (auto& [rank, place, player] : options) {
        auto isHe = [&](auto& other) { return other && isSamePerson(*other, *player); };
        if (!members[place] && !members.find(isHe)) members[place] = player;
    }

    // Two of the outfield may still do better in each other's place, as when both can play on the left and one on the right.
    auto gainOfSwap = [&](int a, int b) {
        if (!members[a] || !members[b] || isWished(a, *members[a]) || isWished(b, *members[b])) return 0;
        auto worth = [&](int place, int who) { return worthAt(master, members[who], details[place], tactics, pick); };
        return worth(a, b) + worth(b, a) - worth(a, a) - worth(b, b);
    };
    bool mayImprove = pick == Pick::Strongest;
    while (mayImprove) {  // ends, since each swap raises what the eleven are worth together
        mayImprove = false;
        for (int a = 1; a < starters; ++a)
            for (int b = a + 1; b < starters; ++b)
                if (gainOfSwap(a, b) > 0) {
                    std::swap(members[a], members[b]);
                    mayImprove = true;
                }
    }

    return members.where([](auto& player) { return bool(player); }).map([](auto& player) { return player->uniq_id; });
}

static bool starts(const Array<int64_t>& members, int64_t uid) {
    return members.contains(uid) && members.indexOf(uid) < kStarters;
}

// Clears the substitutions that can't happen with these members, and switches a plan off that has nothing else to do.
static void mendPlan(SSvGamePlan& plan, const Array<int64_t>& members) {
    std::set<int64_t> changed;
    for (int i = 0; i < plan.types.size(); ++i) {
        if (plan.types[i] != GameDef::GAMEPLAN_PCHANGE_TYPE_USER_SELECT) continue;
        int64_t off = plan.puids[i][0];
        int64_t on = plan.puids[i][1];
        bool sitsOnBench = members.contains(on) && !starts(members, on);
        bool isPossible = starts(members, off) && sitsOnBench && !changed.contains(off) && !changed.contains(on);

        if (isPossible) {
            changed.insert({off, on});
        } else {
            plan.types[i] = GameDef::GAMEPLAN_PCHANGE_TYPE_NONE;
            plan.puids[i] = {0, 0};
        }
    }

    bool changesPlayers = plan.types.find([](int type) {
        return type != GameDef::GAMEPLAN_PCHANGE_TYPE_NONE && type != GameDef::GAMEPLAN_PCHANGE_TYPE_NO_SETTING;
    });
    if (!changesPlayers && !plan.form_id && !plan.pos_type) plan.f_act = 0;
}

void setMembers(SSvTeamDeckData& deck, const Array<int64_t>& members) {
    PassTasksOn(deck, members);

    // Where a plan takes the leaving player off, it takes off his heir.
    for (auto& plan : deck.gameplan_list) {
        for (auto& substitution : plan->puids) substitution[0] = HeirOf(substitution[0], deck, members);
        mendPlan(*plan, members);
    }

    deck.player_uid_list = members;  // only now: HeirOf() needs the former ones
}

// Replaces all who don't stay, and leaves the others at their places, but for substitutes who start now.
static void replaceUnless(
    bool (*stays)(const SSvPlayerDetail&), SSvTeamDeckData& deck, const Career& club, const Master& master) {
    Wishes staying;
    for (auto& player : club.players) {
        int place = deck.player_uid_list.indexOf(player->uniq_id);
        bool isMember = place >= 0;
        if (isMember && stays(*player)) staying[place + 1] = [uid = player->uniq_id](auto& one) { return one.uniq_id == uid; };
    }

    auto& formation = master.formation(deck.formation_id);
    setMembers(deck, pickTeam(master, club.players, formation, deck.tactics_id, Pick::Strongest, staying));
}

void replaceUnavailable(SSvTeamDeckData& deck, const Career& club, const Master& master) {
    replaceUnless(canPlay, deck, club, master);
}

void replaceLeavers(SSvTeamDeckData& deck, const Career& club, const Master& master) {
    auto hasLeft = [&](int64_t uid) { return !club.players.find([&](auto& player) { return player->uniq_id == uid; }); };
    auto stays = [](const SSvPlayerDetail&) { return true; };  // asked only about those who are still in the squad
    if (deck.player_uid_list.find(hasLeft)) replaceUnless(stays, deck, club, master);
}

void notePlacesOnCards(Career& career) {
    auto& active = *career.decks.find([&](auto& deck) { return deck->deck_idx == career.active_deck_idx; });
    for (auto& player : career.players) {
        player->pos_idx = active->player_uid_list.indexOf(player->uniq_id) + 1;
        player->number = numberIn(career, active->deck_idx, *player);
    }
}

// ---- Where they play

Array<Ref<SSvPosition>> placesOf(const SSvFormationBase& formation) {
    auto goal = New<SSvPosition>();
    goal->pos_x = 10;  // the middle; columns are 0 to 20
    goal->pos_y = 19;  // the last row
    Array<Ref<SSvPosition>> places = {goal};
    for (auto& place : formation.pos_xy_list) places.add(clone(place->pos_list[0]));  // the first in its list is where it lies
    return places;
}

void setFormation(SSvTeamDeckData& deck, const SSvFormationBase& formation) {
    deck.formation_id = formation.formation_type;
    deck.pos_list = {placesOf(formation), placesOf(formation)};
}

int variantOf(int positionType) { return positionType == GameDef::FORMATION_POSITION_TYPE_B ? 1 : 0; }

void setPlaces(SSvTeamDeckData& deck, int variant, const SSvFormationBase& formation) {
    deck.pos_list[variant] = placesOf(formation);
}

// ---- Decks

static Ref<SSvGamePlan> unusedPlan(int type) {
    auto plan = New<SSvGamePlan>();
    plan->gp_type = type;
    plan->timing = GameDef::GAMEPLAN_TIMING_NO_SETTING;

    constexpr int kSubstitutions = 5;  // as many as a plan can have
    plan->types = Array<int>(kSubstitutions);
    for (int i = 0; i < kSubstitutions; ++i) plan->puids.add({0, 0});  // nobody goes off, and nobody comes on

    plan->change_player_uids = Array<int64_t>(0);
    return plan;
}

Ref<SSvTeamDeckData> newDeck(Career& career, const Master& master, int index, const SSvFormationBase& formation) {
    auto deck = New<SSvTeamDeckData>();
    deck->flag_own_deck = 1;
    deck->deck_idx = index;

    // Each deck has tactics and a manager of its own.
    deck->tactics_id = TacticsDef::BALANCE + index - 1;
    deck->hc_id = career.headcoaches[index - 1]->id;
    deck->hc_assistant = career.headcoaches[index - 1]->assistant;

    setFormation(*deck, formation);
    deck->pos_type = GameDef::FORMATION_POSITION_TYPE_A;

    deck->player_uid_list = pickTeam(master, career.players, formation, deck->tactics_id, Pick::InPlace);
    auto& members = deck->player_uid_list;
    // Members stand in the order of their places: the goalkeeper is 0, and a striker 10.
    // The captain; the takers of free kicks, corners and penalties; and the player who learns the most.
    deck->rolls = {members[5], members[9], members[8], members[10], members[6]};
    deck->key_mans = {members[10], members[2]};  // of attack and of defence

    for (int type = GameDef::GAMEPLAN_TYPE_MATCH_ALL; type <= GameDef::GAMEPLAN_TYPE_EVEN; ++type)
        deck->gameplan_list.add(unusedPlan(type));

    evaluate(*deck, career, master);
    return deck;
}

Ref<SSvTeamDeckData> withCards(const Career& club, const SSvTeamDeckData& deck) {
    auto shown = New<SSvTeamDeckData>(deck);
    shown->player_detail_list = Array<Ref<SSvPlayerDetail>>(0);

    for (int i = 0; i < deck.player_uid_list.size(); ++i) {
        auto* player = club.players.find([&](auto& p) { return p->uniq_id == deck.player_uid_list[i]; });
        if (!player) continue;

        shown->player_detail_list.add(clone(*player));
        shown->player_detail_list.last()->pos_idx = i + 1;
        shown->player_detail_list.last()->number = numberIn(club, deck.deck_idx, **player);
    }

    shown->gameplan_list = deck.gameplan_list.map([&](auto& stored) {
        auto plan = shallowCopy(stored);
        plan->change_player_uids = elevenOf(deck, *stored);
        return plan;
    });
    return shown;
}

Ref<SSvTeamDeckData> reevaluate(World& world, SSvTeamDeckData& deck) {
    evaluate(deck, world.career(), world.master());
    notePlacesOnCards(world.career());
    auto shown = withCoachedCards(world.career(), deck, world.master());
    markBonuses(world, *shown);
    return shown;
}

Array<Ref<SSvPlayerCondition>> conditionsOf(const Career& club) {
    constexpr int kStrangers = 20, kBestFriends = 100;
    return club.players.map([&](auto& player) {
        // Who has played long for the club understands the others. Of a rival's players, the level tells how long.
        int experience = club.is_own ? player->stats->totals[Matches] : player->lv;
        auto condition = New<SSvPlayerCondition>();
        condition->uniq_id = player->uniq_id;
        condition->condition = player->cond;
        condition->combi_score = std::min(kStrangers + experience, kBestFriends);
        return condition;
    });
}

}  // namespace sandbox
