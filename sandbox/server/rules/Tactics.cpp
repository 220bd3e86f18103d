#include "sandbox/server/rules/Tactics.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "api/Replay.h"
#include "evaluation/Abilities.h"
#include "sandbox/master/Master.h"
#include "sandbox/server/rules/Abilities.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Strategy.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using Common::SSvPlayerAbilityBase;
using matches::Effect, matches::Mindset;

namespace {

constexpr int kOwnAbilities = 3;     // how many abilities of the kind Effect::Own count in a match
constexpr int kAbilitiesInLane = 2;  // how many abilities for the same lane do
constexpr float kPerRank = .25f;     // what each rank of an ability adds to a strength of up to 100

// When a plan applies. A lead is in goals, and below 0 when the team trails; 99 stands for any.
struct Situation {
    int type, leastLead, mostLead;
    bool alsoWhenBehind = false;  // whether it also applies when the team trails by as many
};
constexpr bool kAlsoWhenBehind = true;
constexpr Situation kSituations[] = {
    {GameDef::GAMEPLAN_TYPE_MATCH_ALL, -99, 99},
    {GameDef::GAMEPLAN_TYPE_BEHIND_WITHIN_2, -2, -1},
    {GameDef::GAMEPLAN_TYPE_LEAD_WITHIN_2, 1, 2},
    {GameDef::GAMEPLAN_TYPE_DIFF_MORE_3, 3, 99, kAlsoWhenBehind},
    {GameDef::GAMEPLAN_TYPE_EVEN, 0, 0},
};

int placeOf(const SSvTeamDeckData& deck, int64_t uid) {
    auto* found = deck.player_uid_list.find([&](int64_t member) { return member == uid; });
    return found ? int(found - deck.player_uid_list.begin()) : -1;
}

// Where each starter stands once the plan has begun; none when they stay.
std::optional<matches::Formation> formationOf(const Master& master, const SSvTeamDeckData& deck, const SSvGamePlan& plan) {
    if (!plan.form_id && !plan.pos_type) return {};

    // A plan names another formation, or else one of the two ways in which the deck's own is arranged.
    int formation = plan.form_id ? plan.form_id : deck.formation_id;
    auto places = plan.form_id ? placesOf(master.formation(formation)) : deck.pos_list[variantOf(plan.pos_type)];
    places = placesInMatch(master, deck, formation, places);

    auto eleven = elevenOf(deck, plan);  // the starters too, but by their places in the plan
    matches::Formation::Cell cells[kStarters];
    for (int i = 0; i < kStarters; ++i) {
        auto& place = places[eleven.indexOf(deck.player_uid_list[i])];
        cells[i] = {place->pos_x, place->pos_y};
    }
    return matches::Formation(cells);
}

std::vector<matches::GamePlan> plansOf(const Master& master, const SSvTeamDeckData& deck) {
    constexpr int minutes[] = {45, 45, 55, 75, 45};  // by GAMEPLAN_TIMING, whose first and last stand for no choice
    std::vector<matches::GamePlan> plans;
    for (auto& plan : deck.gameplan_list) {
        const Situation* when = std::ranges::find(kSituations, plan->gp_type, &Situation::type);
        if (!plan->f_act || when == std::end(kSituations) || size_t(plan->timing) >= std::size(minutes)) continue;

        auto& made = plans.emplace_back(
            matches::GamePlan{plan->gp_type, minutes[plan->timing], when->leastLead, when->mostLead, when->alsoWhenBehind});
        made.formation = formationOf(master, deck, *plan);

        // The user names both players, or lets tired ones go off. He can choose no other type.
        for (int i = 0; i < plan->types.size(); ++i) {
            int off = placeOf(deck, plan->puids.get(i).get(0));
            int on = placeOf(deck, plan->puids.get(i).get(1));
            if (plan->types[i] == GameDef::GAMEPLAN_PCHANGE_TYPE_USER_SELECT && off >= 0 && on >= 0)
                made.swaps.push_back({off, on});
            if (plan->types[i] == GameDef::GAMEPLAN_PCHANGE_TYPE_TIRED) ++made.tiredSwaps;
        }
    }
    return plans;
}

// The Effect::Code of an ability that the player in this place has; -1 when it doesn't count for him in this deck.
int codeOf(const SSvPlayerAbilityBase& ability, const SSvTeamDeckData& deck, int place) {
    auto ifHeld = [&](int64_t role, int code) { return role == deck.player_uid_list[place] ? code : -1; };
    auto ifFitting = [&](int code) { return !ability.tgt_tactics || ability.tgt_tactics == deck.tactics_id ? code : -1; };

    switch (ability.view_attr) {
        case GameDef::PLAYER_ABILITY_VIEW_ATTR_NONE: return ifFitting(Effect::Own);
        case GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_CAPTAIN: return ifHeld(deck.rolls.get(0), Effect::Captain);
        case GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_CAPTAIN_SUPPORT: return ifFitting(Effect::Support);
        case GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_LANE: return ifFitting(Effect::Lane);
        case GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_FORMATION_COMBO: return deck.formation_combo_lv > 0 ? Effect::Own : -1;
        case GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_OFFENCE_KEYMAN:
            return ifHeld(deck.key_mans.get(0), ifFitting(Effect::AttackKey));
        case GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_DEFENSE_KEYMAN:
            return ifHeld(deck.key_mans.get(1), ifFitting(Effect::DefenceKey));
        case GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_CLUB_BUFF: return Effect::Bandiera;
        case GameDef::PLAYER_ABILITY_VIEW_ATTR_COMBINATION_BUFF: return Effect::Combination;
        case GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_AREA: return Effect::Area;
        default: return -1;
    }
}

// Several Bandieras are told as one, by their number.
void joinBandieras(std::vector<Effect>& effects) {
    int count = int(std::ranges::count(effects, int(Effect::Bandiera), &Effect::code));
    if (count < 2) return;
    std::erase_if(effects, [](const Effect& effect) { return effect.code == Effect::Bandiera; });
    effects.push_back({Effect::BandieraCount, count});
}

// A starter where the line-up shows him. In the match he may stand elsewhere: see placesInMatch().
PlacedCard placedIn(int place, const SSvTeamDeckData& deck, const Array<Ref<SSvPlayerDetail>>& cards) {
    auto& cell = deck.pos_list[variantOf(deck.pos_type)][place];
    return {cards[place], cell->pos_x, cell->pos_y};
}

// Abilities that lift only players who have the ability's tactics. Those of a captain lift them wherever they stand.
bool liftsLikeMinded(int code) {
    constexpr int kCodes[] = {
        Effect::Captain, Effect::Lane, Effect::AttackKey, Effect::DefenceKey, Effect::Combination, Effect::Area};
    return std::ranges::count(kCodes, code);
}

// Such an ability lifts those starters for whom it counts in the line-up.
void findLifted(
    Effect& effect, SSvPlayerAbilityBase& ability, const SSvTeamDeckData& deck, const Array<Ref<SSvPlayerDetail>>& cards) {
    PlacedCard owner = placedIn(effect.player, deck, cards);
    auto areas = AreasInForce(&ability, owner, deck.tactics_id);  // one at most, as none overlap
    auto isLifted = [&](const PlacedCard& one) {
        if (effect.code == Effect::Combination) return ReachesByCombination(&ability, owner, one, deck.tactics_id);
        if (effect.code == Effect::Area) return !areas.empty() && ReachesInArea(&ability, one, areas[0]);

        if (one.card->tact_attr != ability.tgt_tactics) return false;
        int position = one.card->form_pd;
        if (effect.code == Effect::Lane) return LaneOf(position) == ability.lane_type;
        return !ability.tgt_pos_id || positionOf(position) == ability.tgt_pos_id;
    };

    for (int place = 0; place < std::min(kStarters, cards.size()); ++place)
        if (isLifted(placedIn(place, deck, cards))) effect.lifted.add(place);

    // The line-up counts the areas from the attack, which is 0, and the match from the defence, which is 1.
    if (effect.code == Effect::Area && !areas.empty()) effect.area = 3 - areas[0];
}

std::vector<Effect> effectsOf(const Master& master, const SSvTeamDeckData& deck, const Array<Ref<SSvPlayerDetail>>& cards) {
    std::vector<Effect> effects;
    if (deck.formation_combo_id > 0 && deck.formation_combo_lv > 0) effects.push_back({Effect::Combo, deck.formation_combo_id});
    int fromManager = 0;                                           // abilities that the manager grants
    int own = 0;                                                   // abilities of the kind Effect::Own
    int inLane[GameDef::PLAYER_ABILITY_LANE_TYPE_RIGHT + 1] = {};  // abilities of the kind Effect::Lane, by lane

    for (int place = 0; place < std::min(kStarters, cards.size()); ++place) {
        int inSlots[Effect::Area + 1] = {};  // his own abilities for those around him, by kind
        for (auto& ability : abilitiesOf(*cards[place], master)) {
            if (ability->is_unlock() != 1) continue;

            bool isGranted = ability->need_awake_level() == -1;  // by the manager, and unlocked by no level
            if (isGranted) ++fromManager;
            auto& row = rowOf(master.c3->PlayerAbility, &SSvPlayerAbilityBase::ability_id, ability->ability_id());
            int code = codeOf(row, deck, place);
            if (code == Effect::Own) ++own;
            if (code < 0 || (code == Effect::Own && own > kOwnAbilities)) continue;

            if (code == Effect::Lane && ++inLane[row.lane_type] > kAbilitiesInLane) continue;
            // Of those in his own slots, the line-up knows only the first of each kind. His nickname, gear and training may add
            // others.
            bool isForThoseAround = code == Effect::Combination || code == Effect::Area;
            bool isInSlot = cards[place]->abis.contains(ability);
            if (isForThoseAround && isInSlot && ++inSlots[code] > 1) continue;

            Effect effect{.code = code, .id = ability->ability_id(), .player = place};
            if (liftsLikeMinded(code)) {
                findLifted(effect, row, deck, cards);
                if (effect.lifted.empty()) continue;  // the match doesn't tell of it
            }
            effects.push_back(effect);
        }
    }

    if (fromManager) effects.push_back({Effect::Policy, fromManager});
    joinBandieras(effects);
    return effects;
}

void strengthen(matches::Strength& player, float gain) {
    for (float* part : {&player.attack, &player.defence, &player.technique, &player.mental}) *part += gain;
}

// Some are stronger as substitutes. Who is on the bench plays only if he comes on, so he may be stronger from the start.
void strengthenBench(const Master& master, matches::Side& side, const Array<Ref<SSvPlayerDetail>>& cards) {
    for (int place = kStarters; place < cards.size(); ++place)
        for (auto& owned : abilitiesOf(*cards[place], master)) {
            if (owned->is_unlock() != 1) continue;
            auto& ability = rowOf(master.c3->PlayerAbility, &SSvPlayerAbilityBase::ability_id, owned->ability_id());
            if (ability.view_attr == GameDef::PLAYER_ABILITY_VIEW_ATTR_SUBSTITUTE)
                strengthen(side.players[size_t(place)], kPerRank * float(ability.rank));
        }
}

// What a team does more often with this key man, by his play style. The master data tells each of these things only by its name.
Mindset mindsetOf(const Master& master, const SSvPlayerDetail& player, int type) {
    struct Mind {
        std::string_view name;
        float Mindset::*points;
    };
    constexpr Mind kMinds[] = {
        {"パスでの崩し", &Mindset::passing},
        {"サイドへの展開", &Mindset::width},
        {"裏への飛び出し", &Mindset::runsBehind},
        {"クロス", &Mindset::crossing},
        {"ドリブル突破", &Mindset::dribbling},
        {"シュート意識", &Mindset::shooting},
        {"ロングシュート", &Mindset::longShots},
        {"ラインの高さ", &Mindset::lineHeight},
        {"マークの強さ", &Mindset::marking},
        {"プレス", &Mindset::pressing},
    };

    Mindset mindset;
    auto* style = master.c3->PlayerPlaystyle.find([&](auto& row) { return row->playstyle_id == player.ps_id; });

    for (auto& row : master.c3->PlayerPlaystyleKeyman) {
        if (!style || row->group_id != (*style)->group_id || row->keyman_type != type) continue;

        for (auto& listed : row->mind_list)
            if (auto* mind = std::ranges::find(kMinds, listed->name.view(), &Mind::name); mind != std::end(kMinds))
                mindset.*mind->points = float(listed->val);
    }
    return mindset;
}

// What everybody does in a team with these tactics. Nobody sees the marking: it only keeps the balance, so that none of the
// tactics beats another between equal teams.
struct Style {
    int tactics;
    Mindset mindset;
};
// clang-format off
constexpr Style kStyles[] = {
    //                           passing  width  runsBehind  crossing  dribbling  shooting  longShots  lineHeight  marking  pressing
    {TacticsDef::BALANCE,       {0,       0,     0,          0,        0,         0,        0,         0,          2,       0}},
    {TacticsDef::CENTER_ATTACK, {3,       -8,    4,          -8,       0,         0,        0,         0,          0,       0}},
    {TacticsDef::POSESSION,     {12,      0,     -8,         -3,       -4,        -2,       0,         2,          -20,     3}},
    {TacticsDef::SIDE_ATTACK,   {2,       20,    0,          20,       0,         0,        0,         0,          -5,      0}},
    {TacticsDef::COUNTER,       {-3,      0,     7,          0,        0,         0,        0,         -6,         16,      0}},
};
// clang-format on

}  // namespace

Array<Ref<SSvPosition>> placesInMatch(
    const Master& master, const SSvTeamDeckData& deck, int formation, const Array<Ref<SSvPosition>>& places) {
    int deeper = gainFromManager(master, deck, CoachEffect::FalseNine);
    if (!deeper) return places;

    auto moved = places.map([](auto& place) { return clone(place); });
    auto& outfield = master.formation(formation).pos_xy_list;
    for (int i = 0; i < outfield.size(); ++i) {
        int place = i + 1;  // in `places`, the goalkeeper comes first
        if (outfield[i]->pos_detail_id == GameDef::POS_DETAIL_CF) moved[place]->pos_y += deeper;
    }
    return moved;
}

void addTactics(
    matches::Side& side, const Master& master, const SSvTeamDeckData& deck, const Array<Ref<SSvPlayerDetail>>& cards) {
    if (auto* style = std::ranges::find(kStyles, deck.tactics_id, &Style::tactics); style != std::end(kStyles))
        side.tactics = style->mindset;
    side.plans = plansOf(master, deck);

    // Role 0 is the captain's. Those who take free kicks, corners and penalties follow.
    side.takers = {placeOf(deck, deck.rolls.get(1)), placeOf(deck, deck.rolls.get(2)), placeOf(deck, deck.rolls.get(3))};
    side.effects = effectsOf(master, deck, cards);
    strengthenBench(master, side, cards);

    // The key man of the attack, and that of the defence.
    for (int kind : {0, 1}) {
        int place = placeOf(deck, deck.key_mans.get(kind));
        int type = GameDef::TEAM_KEY_MAN_TYPE_OFFENCE + kind;
        if (place >= 0) side.keyMen[size_t(kind)] = {place, mindsetOf(master, *cards[place], type)};
    }
}

void useAbilities(const Master& master, matches::Side& side, matches::Side& rival) {
    for (Effect& effect : side.effects) {
        // The players' strength already contains what effects of other kinds do.
        bool isForTeam = effect.code == Effect::Support;
        if (!isForTeam && !liftsLikeMinded(effect.code) && effect.code != Effect::Own) continue;

        auto& ability = rowOf(master.c3->PlayerAbility, &SSvPlayerAbilityBase::ability_id, effect.id);
        // An ability of this kind that names a position is against the rivals who play there.
        bool weakens = effect.code == Effect::Own && ability.tgt_pos_id;
        float gain = (weakens ? -kPerRank : kPerRank) * float(ability.rank);
        matches::Side& reached = weakens ? rival : side;
        if (weakens) effect.weakened = Array<int>(kStarters);  // for each rival, a bit for the player who weakens him
        auto reaches = [&](int player) {
            if (liftsLikeMinded(effect.code)) return effect.lifted.contains(player);
            if (!isForTeam && !weakens) return player == effect.player;
            int position = positionOf(reached.info->player_list[player]->edit_info->pos_detail);
            return !ability.tgt_pos_id || ability.tgt_pos_id == position;
        };

        for (int i = 0; i < int(reached.players.size()); ++i) {
            if (!reaches(i)) continue;

            matches::Strength& player = reached.players[size_t(i)];
            strengthen(player, gain);
            if (weakens && i < kStarters) effect.weakened[i] = 1 << effect.player;
        }
    }
}

}  // namespace sandbox
