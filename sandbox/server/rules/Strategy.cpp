#include "sandbox/server/rules/Strategy.h"

#include "api/MasterMatch.h"
#include "api/Match.h"
#include "api/MatchCoachingDef.h"
#include "api/SavedStrategy.h"
#include "api/Team.h"
#include "evaluation/Affinity.h"
#include "sandbox/matches/Match.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Abilities.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using matches::Mindset, matches::Strength;

// ---- Guides

enum { kTacticsGuide = 61, kRolesGuide, kKeyMenGuide, kPositionsGuide, kNumbersGuide, kCombosGuide };

Ref<SSvGameGuide> numbersGuide(World& world) { return guideOf(world, kNumbersGuide, "guide_numbers"); }

void showStrategyGuides(World& world, Team::TeamTopResponse& top) {
    top.guide_tactics = guideOf(world, kTacticsGuide, "guide_tactics");
    top.guide_roll = guideOf(world, kRolesGuide, "guide_roles");
    if (world.mode() != Mode::Main) return;  // the second career's reply has no fields for most of the guides below
    top.guide_keyman = guideOf(world, kKeyMenGuide, "guide_key_men");
    top.guide_posedit_ab = guideOf(world, kPositionsGuide, "guide_positions");
    top.guide_uniform = numbersGuide(world);
    top.guide_fcombo = guideOf(world, kCombosGuide, "guide_combos");
}

// ---- Formations

static Ref<Arrangement> arrangementOf(World& world, const SSvTeamDeckData& deck) {
    auto isIt = [&](auto& one) { return one->deck_idx == deck.deck_idx && one->formation_id == deck.formation_id; };
    return world.ofCareer<SavedStrategy>().arrangements.where(isIt).get(0);
}

void rememberArrangement(World& world, const SSvTeamDeckData& deck) {
    auto kept = arrangementOf(world, deck);
    if (!kept) {
        kept = New<Arrangement>();
        world.ofCareer<SavedStrategy>().arrangements.add(kept);
    }

    kept->deck_idx = deck.deck_idx;
    kept->formation_id = deck.formation_id;
    kept->eleven = Array<int64_t>(deck.player_uid_list.begin(), deck.player_uid_list.begin() + kStarters);
    kept->pos_list = deck.pos_list;
}

Ref<Arrangement> restorePlaces(World& world, SSvTeamDeckData& deck) {
    auto earlier = arrangementOf(world, deck);
    if (earlier) deck.pos_list = earlier->pos_list;
    return earlier;
}

// ---- Instructions

namespace {

constexpr float kGain = 8;      // points, of a hundred
constexpr float kEmphasis = 6;  // points that the whole team's tactics gain

struct Instruction {
    int id, line;  // the starters of this line hear it
    float Strength::*raised;
    const char* gainInWords;
    float Strength::*lowered;
    float loss;  // points; of stamina it takes many, since a single one hardly counts
    const char* lossInWords;
    float Mindset::*emphasis;
};
// clang-format off
constexpr Instruction kInstructions[] = {
    // id                                          who hears it        what rises                                what falls, and how far                   what the team does more
    {MatchCoachingDef::GO_GET_GOAL,                GameDef::POS_ID_FW, &Strength::attack,    "攻撃力アップ",     &Strength::defence, 4,  "守備力ダウン",   &Mindset::shooting},
    {MatchCoachingDef::DEFEND_WITH_FULL_POWER,     GameDef::POS_ID_DF, &Strength::defence,   "守備力アップ",     &Strength::attack,  4,  "攻撃力ダウン",   &Mindset::marking},
    {MatchCoachingDef::FULL_POWER_FROM_FIRST_HALF, GameDef::POS_ID_MF, &Strength::speed,     "スピードアップ",   &Strength::stamina, 30, "スタミナダウン", &Mindset::pressing},
    {MatchCoachingDef::CONDITION_UP,               GameDef::POS_ID_MF, &Strength::technique, "テクニックアップ", &Strength::speed,   4,  "スピードダウン", &Mindset::passing},
};
// clang-format on

// None when the team has been told nothing.
const Instruction* presentInstruction(World& world) {
    auto* told = std::ranges::find(kInstructions, instructionOf(world), &Instruction::id);
    return told == std::end(kInstructions) ? nullptr : told;
}

// Calls `hear` for each starter whom the instruction is about, with his place.
template <class F>
void forListeners(const Instruction& told, const Career& club, const SSvTeamDeckData& deck, F hear) {
    for (int place = 0; place < kStarters; ++place) {
        auto player = memberOf(club, deck.player_uid_list.get(place));
        if (player && player->pos_id == told.line) hear(*player, place);
    }
}

}  // namespace

int instructionOf(World& world) {
    // Older saved clubs hold the ids that the instructions had then.
    constexpr std::pair<int, int> kSuccessors[] = {{2, MatchCoachingDef::GO_GET_GOAL},
        {3, MatchCoachingDef::DEFEND_WITH_FULL_POWER}, {4, MatchCoachingDef::FULL_POWER_FROM_FIRST_HALF},
        {5, MatchCoachingDef::CONDITION_UP}};

    int id = world.ofCareer<SavedStrategy>().coaching_id;
    for (auto [old, successor] : kSuccessors)
        if (id == old) return successor;

    bool isKnown = world.master().c4->MatchCoaching.find([id](auto& row) { return row->id == id; });
    return isKnown ? id : int(MatchCoachingDef::NOT_INSTRUCTION);
}

Array<Ref<Match::SSvCoachingEffectResult>> giveInstruction(
    World& world, int id, const Career& club, const SSvTeamDeckData& deck) {
    bool isNone = id == 0;
    if (!isNone) rowOf(world.master().c4->MatchCoaching, &Common::SSvMatchCoachingBase::id, id);  // refuses what doesn't exist
    world.ofCareer<SavedStrategy>().coaching_id = id;

    Array<Ref<Match::SSvCoachingEffectResult>> effects(0);
    const Instruction* told = presentInstruction(world);
    if (!told) return effects;

    forListeners(*told, club, deck, [&](const SSvPlayerDetail& player, int) {
        effects.add(New<Match::SSvCoachingEffectResult>());
        auto& effect = *effects.last();
        effect.target = player.name;
        effect.effect_posi = told->gainInWords;
        effect.effect_nega = told->lossInWords;
        effect.effect_posi_flag = effect.effect_nega_flag = 1;
    });
    return effects;
}

void followInstruction(World& world, matches::Side& side, const Career& club, const SSvTeamDeckData& deck) {
    const Instruction* told = presentInstruction(world);
    if (!told) return;

    side.tactics.*told->emphasis += kEmphasis;
    forListeners(*told, club, deck, [&](const SSvPlayerDetail&, int place) {
        side.players[place].*told->raised += kGain;
        side.players[place].*told->lowered -= told->loss;
    });
}

// ---- Affinity

namespace {

constexpr int kByTactics = 2;  // points that the better tactics gain

struct Edge {
    int tactics, formation;  // points that a team gains over the other, by its tactics and by its formation
    int applied;             // how many of the points by tactics it can use
};

int backsOf(const Master& master, int formation) {
    return master.formation(formation)
        .pos_xy_list.where([](auto& place) { return positionOf(place->pos_detail_id) == GameDef::POS_ID_DF; })
        .size();
}

// What the better formation gains. With more men at the back, fewer attack: such a formation gains more, to make up for it.
int gainByBacks(int backs) {
    constexpr int kGains[] = {1, 3, 5};  // with three, four and five
    return kGains[backs - 3];
}

// A manager who doesn't know the tactics makes half of their advantage.
Edge edgeOver(const Master& master, const SSvTeamDeckData& deck, const SSvTeamDeckData& other) {
    int tactics = 0;
    if (BeatsTactics(deck.tactics_id, other.tactics_id))
        tactics = kByTactics + gainFromManager(master, deck, CoachEffect::Affinity);

    bool isKnown = master.headcoach(deck.hc_id).tactics_list.find([&](auto& known) { return known->id == deck.tactics_id; });
    int backs = backsOf(master, deck.formation_id);
    bool beatsFormation = Beats(kBacksCycle, backs, backsOf(master, other.formation_id));
    return {
        .tactics = tactics,
        .formation = beatsFormation ? gainByBacks(backs) : 0,
        .applied = isKnown ? tactics : tactics / 2,
    };
}

int advantage(int gain, int loss) {
    if (gain) return GameDef::ADVANTAGE_TYPE_ADVANTAGE;
    return loss ? GameDef::ADVANTAGE_TYPE_DISADVANTAGE : GameDef::ADVANTAGE_TYPE_NONE;
}

}  // namespace

void showAffinity(const Master& master, SSvMatchTeam& team, const SSvTeamDeckData& deck, const SSvTeamDeckData& other) {
    Edge gain = edgeOver(master, deck, other);
    Edge loss = edgeOver(master, other, deck);
    team.advantage_type = advantage(gain.tactics, loss.tactics);
    team.tactics_affinity_base_val = gain.tactics;
    team.tactics_affinity_val = gain.applied;
    team.formation_advantage_type = advantage(gain.formation, loss.formation);
    team.formation_affinity_val = gain.formation;
}

void useAffinity(const Master& master, matches::Side& side, const SSvTeamDeckData& deck, const SSvTeamDeckData& other) {
    Edge edge = edgeOver(master, deck, other);
    for (Strength& player : side.players) {
        player.attack += float(edge.applied + edge.formation);
        player.defence += float(edge.applied + edge.formation);
    }
}

// ---- Game plans

Array<int64_t> elevenOf(const SSvTeamDeckData& deck, const SSvGamePlan& plan) {
    auto starters = deck.player_uid_list.copy();
    starters.resize(kStarters);
    if (!plan.form_id) return starters;  // the plan keeps the deck's formation, and everybody his place

    // The goalkeeper stays. The plan names others for their places, if they are still among the starters.
    Array<int64_t> eleven = {starters[0]};
    starters.removeAt(0);
    for (int place = 1; place < kStarters; ++place) {
        int64_t wanted = plan.change_player_uids.get(place);
        bool isStarter = starters.remove(wanted);  // whoever stays in `starters` still needs a place
        eleven.add(isStarter ? wanted : 0);
    }

    // Whoever is left fills the free places.
    for (int64_t newcomer : starters)
        if (int place = eleven.indexOf(0); place >= 0) eleven[place] = newcomer;
    return eleven;
}

// ---- Shirt numbers

// Who has been given no shirt wears what his card says, unless somebody else has been given that.
int numberIn(const Career& club, int deck, const SSvPlayerDetail& player) {
    auto* shirts = club.shirts.find([&](auto& one) { return one->deck_idx == deck; });
    if (!shirts) return player.number;
    auto& given = (*shirts)->player_number_list;
    if (auto* his = given.find([&](auto& one) { return one->uniq_id == player.uniq_id; })) return (*his)->number;
    return given.find([&](auto& one) { return one->number == player.number; }) ? 0 : player.number;
}

static int lowestFree(const Array<int>& taken) {
    for (int number = GameDef::PLAYER_UNIFORM_NUMBER_MIN; number <= GameDef::PLAYER_UNIFORM_NUMBER_MAX; ++number)
        if (!taken.contains(number)) return number;
    return 0;
}

void giveFreeShirts(Career& club, SSvPlayerDetail& player) {
    for (auto& shirts : club.shirts) {
        int number = lowestFree(club.players.map([&](auto& other) { return numberIn(club, shirts->deck_idx, *other); }));
        giveShirt(*shirts, player.uniq_id, number);
    }
    player.number = numberIn(club, club.active_deck_idx, player);  // cards always tell the number in the active deck
}

Array<int> numbersForMatch(const Career& club, const SSvTeamDeckData& deck) {
    auto numbers = deck.player_uid_list.map([&](int64_t uid) { return numberIn(club, deck.deck_idx, *memberOf(club, uid)); });
    for (int place = 0; place < numbers.size(); ++place) {
        bool isTaken = numbers.indexOf(numbers[place]) < place;  // by somebody before him
        if (!numbers[place] || isTaken) numbers[place] = lowestFree(numbers);
    }
    return numbers;
}

}  // namespace sandbox
