#include "sandbox/server/rules/Organization.h"

#include "api/Team.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Mission.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Strategy.h"
#include "sandbox/server/rules/Strength.h"
#include "sandbox/server/rules/Teams.h"

#include <set>

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Team;

// ---- Line-ups that the user makes

void lineUp(World& world, SSvTeamDeckData& deck, const Array<int64_t>& places) {
    auto members = places.where([](int64_t uid) { return uid != 0; });
    std::set<int64_t> different(members.begin(), members.end());
    bool fits = members.size() >= deck.player_uid_list.size() && members.size() <= kStarters + kBench;
    if (!fits || int(different.size()) != members.size()) refuse("TEAM_PLAYER_ERROR", "この編成はできません。");

    std::set<int> people;
    for (int64_t member : members) {
        int person = world.player(member)->g_id;  // refuses a stranger
        if (people.contains(person)) refuse("TEAM_SAME_PLAYER_GROUP_IN_ORDER", "同じ選手を2人以上編成することはできません。");
        if (person) people.insert(person);  // cards that name no person don't exclude each other
    }
    setMembers(deck, members);
}

// ---- Line-ups that the server makes

// A filter has a bit for each id from 1 on, 32 in a number. One without any bit lets everybody pass.
static bool isChosen(const Array<int>& bits, int id) {
    bool isAny = !bits.find([](int word) { return word != 0; });
    if (isAny) return true;
    if (id < 1) return false;

    int word = bits.get((id - 1) / 32);
    int bit = (id - 1) % 32;
    return word >> bit & 1;
}

static bool passes(const Master& master, const TeamOrderAutoSetRequest& filter, const SSvPlayerDetail& player) {
    constexpr int kUnlisted = 0;  // some clubs abroad can't be chosen in the filter
    auto* club = master.c1->ClubTeam.find([&](auto& row) { return row->club_team == player.club; });
    int tactics = player.tact_attr - TacticsDef::BALANCE;  // the first bit stands for the tactics after BALANCE
    return isChosen({filter.rarity}, player.rarity) && isChosen({filter.tactics}, tactics) &&
           isChosen(filter.country, player.country) && isChosen(filter.club, club ? (*club)->filter_id : kUnlisted);
}

Pick pickOf(int orderType) {
    // The two types that pick the weakest come last.
    return orderType < GameDef::TEAM_ORDER_SET_AUTO_TYPE_TEAM_SCORE_REVERSE ? Pick::Strongest : Pick::Weakest;
}

Wishes prepareOrder(const Master& master, SSvTeamDeckData& deck, int orderType) {
    bool isByCombo = orderType == GameDef::TEAM_ORDER_SET_AUTO_TYPE_FORMATION_COMBO ||
                     orderType == GameDef::TEAM_ORDER_SET_AUTO_TYPE_FORMATION_COMBO_REVERSE;
    int comboId = master.headcoach(deck.hc_id).formation_combo_list.get(0);
    if (!isByCombo || !comboId) return {};

    auto& combo = rowOf(master.c2->FormationCombo, &Common::SSvFormationComboBase::combo_id, comboId);
    if (combo.need_tactics_id) deck.tactics_id = combo.need_tactics_id;
    if (combo.need_formation_type && combo.need_formation_type != deck.formation_id)
        setFormation(deck, master.formation(combo.need_formation_type));

    Wishes wishes;
    for (auto& need : combo.need_player_list)
        wishes[need->pos_idx] = [&master, need](const SSvPlayerDetail& player) {
            return IsFormationComboEffectPlayer(tablesOf(master), player, *need);
        };
    return wishes;
}

void autoOrder(World& world, SSvTeamDeckData& deck, const TeamOrderAutoSetRequest& request) {
    const Master& master = world.master();

    Array<int64_t> kept(0);
    if (request.target == GameDef::TEAM_ORDER_SET_AUTO_TARGET_EXCEPT_BENCH)
        kept = Array<int64_t>(deck.player_uid_list.begin() + kStarters, deck.player_uid_list.end());

    auto players = world.career().players.where([&](auto& player) {
        auto isHe = [&](int64_t uid) { return isSamePerson(*world.player(uid), *player); };
        return passes(master, request, *player) && !kept.find(isHe);
    });

    // A combo may bring another formation. The user finds each formation as he has arranged it.
    rememberArrangement(world, deck);
    Wishes wishes = prepareOrder(master, deck, request.order_type);
    restorePlaces(world, deck);

    auto members =
        pickTeam(master, players, master.formation(deck.formation_id), deck.tactics_id, pickOf(request.order_type), wishes);
    if (members.size() + kept.size() < deck.player_uid_list.size())
        refuse("AUTO_ORDER_PLAYER_SHORTAGE_FILTER", "条件に合う選手が足りません。");

    if (!kept.empty()) members.resize(kStarters);  // drops the bench that pickTeam() has picked as well
    members.addAll(kept);
    setMembers(deck, members);
}

// ---- Guides

namespace {

constexpr int kHomeGuide = 1, kTopGuide = 221, kBenchGuide = 222, kAutoButtonGuide = 223, kHomeButtonGuide = 224,
              kAutoWindowGuide = 225, kTrainGuide = 226, kTrainedGuide = 227, kComboLesson = 228, kAutoLesson = 236,
              kAssistantGuide = 242, kAwakeningGuide = 243;

struct Step {
    Ref<SSvGameGuide> TeamTopResponse::*guide;
    const char* story;
};
// The steps of both lessons, in the order of their guides' ids. The client plays them in an order of its own.
constexpr Step kComboSteps[] = {
    {&TeamTopResponse::guide_fcombov3_03, "lineup_combo_close"},
    {&TeamTopResponse::guide_fcombov3_01, "lineup_combo_1"},
    {&TeamTopResponse::guide_fcombov3_02, "lineup_combo_2"},
    {&TeamTopResponse::guide_fcombo_02, "lineup_combo_window"},
    {&TeamTopResponse::guide_fcombov3_04, "lineup_combo_3"},
    {&TeamTopResponse::guide_fcombov3_05, "lineup_combo_4"},
};
constexpr Step kAutoSteps[] = {
    {&TeamTopResponse::guide_combo_order_autov3_02, "lineup_manager"},
    {&TeamTopResponse::guide_combo_order_autov3_03, "lineup_manager_back"},
    {&TeamTopResponse::guide_combo_order_autov3_05, "lineup_auto_window"},
    {&TeamTopResponse::guide_combo_order_autov3_06, "lineup_auto_home"},
    {&TeamTopResponse::guide_combo_order_autov3_01, "lineup_auto_1"},
    {&TeamTopResponse::guide_combo_order_autov3_04, "lineup_auto_2"},
};

// A lesson is due as a whole until the guide with its highest id has been seen. `lesson` is the lowest id.
template <size_t N>
bool teach(World& world, int lesson, const Step (&steps)[N], TeamTopResponse& reply) {
    int highest = lesson + int(N) - 1;
    if (world.career().guides_seen.contains(highest)) return false;
    for (size_t i = 0; i < N; ++i) reply.*steps[i].guide = guideOf(world, lesson + int(i), steps[i].story);
    return true;
}

// The best starter who can do this at once, such as learn; 0 when nobody can.
int64_t bestStarter(World& world, bool (*can)(World&, SSvPlayerDetail&)) {
    auto& members = deckOf(world.career(), kActiveDeck)->player_uid_list;
    int64_t best = 0;
    for (int64_t uid : Array<int64_t>(members.begin(), members.begin() + kStarters))
        if (can(world, *world.player(uid)) && (!best || world.player(uid)->pl_gr_sc > world.player(best)->pl_gr_sc)) best = uid;
    return best;
}

void pointAt(SSvGameGuide& guide, int request, int64_t player) {
    auto flag = New<SSvSkitClFlagInfo>();
    flag->flag_idx = request;
    flag->val_1 = player;
    guide.skit->cl_flag_info_list = {flag};
}

void leadToTraining(World& world, TeamTopResponse& reply) {
    int64_t player = bestStarter(world, canLearn);
    if (!player) return;

    // A guide usually plays once. This one plays on each visit, since the next match waits until somebody has been trained.
    world.career().guides_seen.remove(kTrainGuide);
    reply.guide_grow_buff = guideOf(world, kTrainGuide, "lineup_train");
    reply.guide_highlight_footer = guideOf(world, kTrainedGuide, "lineup_trained");
    if (reply.guide_grow_buff) pointAt(*reply.guide_grow_buff, GameDef::SKIT_CL_FLAG_TEAM_GROW_BUFF, player);
}

void leadToAwakening(World& world, TeamTopResponse& reply) {
    int64_t player = bestStarter(world, canAwaken);
    if (!player) return;
    reply.guide_grow_awake = guideOf(world, kAwakeningGuide, "lineup_awaken");
    if (reply.guide_grow_awake) pointAt(*reply.guide_grow_awake, GameDef::SKIT_CL_FLAG_TEAM_GROW_AWAKE, player);
}

}  // namespace

// Once the user has been shown around the home screen, each visit explains one thing to him. The lessons wait until the club has
// signed a manager.
void showLineUpGuides(World& world, TeamTopResponse& reply) {
    if (world.mode() != Mode::Main || !world.career().guides_seen.contains(kHomeGuide)) return;

    // These two wait until their windows are opened.
    reply.guide_bench_window = guideOf(world, kBenchGuide, "lineup_bench");
    reply.guide_assistant = guideOf(world, kAssistantGuide, "guide_assistant");

    auto& club = world.career();
    if (isTrainingDue(world)) return leadToTraining(world, reply);

    auto& seen = club.guides_seen;
    bool isBackFromTraining = seen.contains(kTrainGuide) && !seen.contains(kTrainedGuide);
    if (isBackFromTraining) return seen.add(kTrainedGuide);  // the client has got this guide already, and plays it now

    // In a new club, the player whom the tutorial has brought is still a reserve. The user learns how the automatic line-up
    // brings him into the team, and has to tap the buttons for it himself.
    bool isWaiting = !club.decks[0]->player_uid_list.contains(club.players.last()->uniq_id);
    if (club.seasons.empty() && isWaiting) reply.guide_combo_order_auto = guideOf(world, kAutoButtonGuide, "lineup_best");
    if (reply.guide_combo_order_auto) {
        reply.guide_combo_order_auto_02 = guideOf(world, kAutoWindowGuide, "lineup_best_window");
        reply.guide_combo_order_auto_03 = guideOf(world, kHomeButtonGuide, "lineup_home");
        for (auto& guide : {reply.guide_combo_order_auto, reply.guide_combo_order_auto_03})
            if (guide) guide->cl_flag = 1;  // waits for the tap; the guide between them only explains a window
        return;
    }

    reply.guide_top = guideOf(world, kTopGuide, "lineup");
    if (reply.guide_top) return;

    bool hasManager = club.headcoaches.size() > kFirstCoaches;
    if (hasManager && teach(world, kComboLesson, kComboSteps, reply)) return;
    if (hasManager && teach(world, kAutoLesson, kAutoSteps, reply)) return;
    leadToAwakening(world, reply);
}

static void addBadges(World& world, Badges& all) {
    auto& club = world.career();
    auto members = deckOf(club, kActiveDeck)->player_uid_list;
    int reserves = club.new_players.where([&](int64_t uid) { return memberOf(club, uid) && !members.contains(uid); }).size();
    all.add(badge(GameDef::MENU_BADGE_TYPE_TEAM_PLAYERLIST, reserves));
    all.add(badge(GameDef::MENU_BADGE_TYPE_TEAM_PLAYERLIST_TAB_RESERVE, reserves));
}

FEATURE(.addBadges = addBadges)

}  // namespace sandbox
