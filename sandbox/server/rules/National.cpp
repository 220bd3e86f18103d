/*
 * Lets the user lead one country's national team through a cup. What he holds lies in two places:
 * the post (cup, country, coach) belongs to the career, while the squad and the teams with their
 * levels belong to the account. takeNationalPost() fills both, a coach is appointed next, and
 * leaveNationalPost() clears the post and the squad but keeps the teams. Functions that take no
 * country mostly find it through post(), which refuses unless both halves are there. Matches bring
 * experience up to a cap, and an awakening raises that cap.
 */
#include "sandbox/server/rules/National.h"

#include "api/SavedHumanResource.h"
#include "engine/Format.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Competitions.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;
using namespace Palvo::HttpRequest::MatchSpNational;

namespace {

constexpr int kFirstCap = 30;           // the highest level of a team before its first awakening
constexpr int kLevelsOfAwakening = 10;  // how many levels an awakening adds to the highest one
constexpr int kMostAwakened = 2;
constexpr int kAwakeGroup = 1;      // the row of MatchSpNationalAwake, which all teams share
constexpr int kLevelsOfAGrade = 5;  // so many levels make the country's players a grade better
constexpr int kExpOfMatch = 60, kExpOfWin = 80, kExpOfGoal = 20;

const SSvMatchSpNationalExpBase& levelRow(World& world, int level) {
    return rowOf(world.master().c4->MatchSpNationalExp, &SSvMatchSpNationalExpBase::level, level);
}

// 30 at first, 40 after one awakening, 50 after the second and last.
int capOf(const NationalTeam& team) { return kFirstCap + team.awake_level * kLevelsOfAwakening; }
bool canAwaken(const NationalTeam& team) { return team.awake_level < kMostAwakened && team.level >= capOf(team); }

// Who can be called up: players of the main club, also those who are lent to the second one.
Array<Ref<SSvPlayerDetail>> eligible(World& world, int country) {
    // Copied first, since addAll() would otherwise put the second club's players into the main
    // club's own list.
    auto all = world.career(Mode::Main).players.copy();
    all.addAll(world.career(Mode::Second).players);
    return all.where([&](auto& player) {
        return player->country == country && player->d_type != GameDef::PLAYER_DATA_TYPE_ZIZAV && canPlay(*player);
    });
}

// Refuses while the user leads no national team.
SavedNationalPost& post(World& world) {
    // Post and squad are stored apart, so both are checked: neither is of use without the other.
    auto& saved = world.ofCareer<SavedNationalPost>();
    if (!saved.country || !world.ofAccount<SavedNational>().squad) refuse("DATA_NOT_EXIST", "代表監督に就任していません。");
    return saved;
}

}  // namespace

const SSvMatchSpNationalCountryPlayableInfo& playableIn(World& world, int cup, int country) {
    auto& row =
        rowOf(world.master().c4->MatchSpNationalCountryPlayable, &SSvMatchSpNationalCountryPlayableBase::national_cup_id, cup);
    return rowOf(row.country_list, &SSvMatchSpNationalCountryPlayableInfo::country, country);
}

// Makes the team at level 1 when a country is asked for the first time, so even a mere look can
// add to the saved data. The fields below are worked out again on each call; only the level, the
// experience and the awakenings build up over time.
NationalTeam& nationalTeam(World& world, int country) {
    auto& teams = world.ofAccount<SavedNational>().teams;
    auto isIt = [&](auto& team) { return team->country == country; };

    if (!teams.find(isIt)) {
        teams.add(New<NationalTeam>());
        teams.last()->country = country;
        teams.last()->name = rowOf(world.master().c1->Country, &SSvCountryBase::country, country).name;
        teams.last()->level = 1;
        teams.last()->awake_group_id = kAwakeGroup;
    }

    NationalTeam& team = **teams.find(isIt);
    auto& level = levelRow(world, team.level);
    // Experience is counted in total, not per level. If a level begins at 500 and the next needs
    // 200 more, the bar runs from 500 to 700.
    team.min_exp_bar_val = level.total_now;
    team.max_exp_bar_val = level.total_now + level.add_next;
    team.call_player_num = eligible(world, country).size();

    const Honour& honour = honourOf(world, GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY, country);
    team.best_rank = honour.best;
    team.win_count = honour.wins;
    team.is_gain_first_prize_qpass = honour.passes > 0;
    team.is_gain_first_prize_fchamp = honour.wins > 0;
    return team;
}

// Two kinds of players can be called up: those of the user's club who come from the country, and others who are made for this
// team. The higher the team's level, the better are the others.
void takeNationalPost(World& world, int cup, int country) {
    // Stands before the first change, so that a refusal leaves an earlier post as it was.
    playableIn(world, cup, country);  // refuses others
    auto& taken = world.ofCareer<SavedNationalPost>();
    taken.cup_id = cup;
    taken.country = country;
    taken.hc_id = 0;

    // The best of both kinds are called up.
    const NationalTeam& team = nationalTeam(world, country);
    // Whole steps of five levels count: levels 1 to 4 add nothing to the league's grade, 5 to 9
    // add 1, and level 30 adds 6.
    auto pool = newRival(world.master(), team.name, country, currentLeague(world).grade + team.level / kLevelsOfAGrade);
    // Must run before the club's players join the pool, or they would be marked as made-up ones
    // too. Those join as clones, so the squad has its own copies, still known by the ids they have
    // in the club.
    for (auto& player : pool->players) player->d_type = GameDef::PLAYER_DATA_TYPE_NATIONAL_DUMMY;
    for (auto& player : eligible(world, country)) pool->players.add(clone(player));

    auto& deck = *pool->decks[0];
    setMembers(deck, pickTeam(world.master(), pool->players, world.master().formation(deck.formation_id), deck.tactics_id));

    auto& saved = world.ofAccount<SavedNational>();
    saved.is_called_up = 0;  // until the user has been through the line-up
    saved.squad = squadOf(*pool);

    // The numbers on the shirts follow the line-up.
    auto shirts = New<SSvDecks>();
    // The place in the list plus one: the first player wears 1, the twelfth 12. Squad members
    // outside the line-up get no number here.
    shirts->deck_idx = kFirstDeck;
    for (int i = 0; i < deck.player_uid_list.size(); ++i) giveShirt(*shirts, deck.player_uid_list[i], i + 1);
    saved.squad->shirts = {shirts};
}

// The coach is kept twice: nationalEntryAction() looks at the post to see whether one is chosen,
// and the deck carries him into the line-up. Change both together.
void appointNationalManager(World& world, int id) {
    post(world).hc_id = id;
    nationalSquad(world).decks[0]->hc_id = id;
}

// Doesn't refuse when there is no post. The team's level and experience stay for the next cup.
void leaveNationalPost(World& world) {
    auto& saved = world.ofCareer<SavedNationalPost>();
    saved.cup_id = saved.country = saved.hc_id = 0;
    world.ofAccount<SavedNational>().squad = nullptr;
}

// The steps are country, coach, players, then the menu. The squad is tested first because post()
// would refuse without one, instead of sending the user to choose a country.
int nationalEntryAction(World& world) {
    auto& saved = world.ofAccount<SavedNational>();
    if (!saved.squad) return GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_COUNTRY_SELECT;
    if (!post(world).hc_id) return GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_HEADCOACH_SELECT;
    return saved.is_called_up ? GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_EDIT_MENU
                              : GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_PLAYER_SELECT;
}

NationalTeam& nationalTeam(World& world) { return nationalTeam(world, post(world).country); }

SideSquad& nationalSquad(World& world) {
    post(world);  // refuses while there is no team
    return *world.ofAccount<SavedNational>().squad;
}

Ref<Career> nationalClub(World& world) {
    auto club = asClub(world, nationalSquad(world));
    club->club = shallowCopy(club->club);  // otherwise the user's own club would get this name
    club->club->club_name = nationalTeam(world).name;
    // The country's id serves as the id of the emblem.
    club->club->emblem_id = nationalTeam(world).country;
    club->club->team_color1_id = club->uniform->shirt_color_1;
    return club;
}

void awakenNationalTeam(World& world) {
    NationalTeam& team = nationalTeam(world);
    if (!canAwaken(team)) refuse("TEAM_PLAYER_ERROR", "覚醒の条件を満たしていません。");
    auto& steps = rowOf(world.master().c4->MatchSpNationalAwake, &SSvMatchSpNationalAwakeBase::group_id, team.awake_group_id);
    // Read before the counter goes up: entry 0 is the price of the first awakening, entry 1 that
    // of the second. The level itself stays; only the cap moves, say from 30 to 40.
    auto& step = *steps.level_list[team.awake_level];
    ++team.awake_level;
    world.pay(GameDef::PRIZE_TYPE_COIN, 0, step.need_coin);
    world.pay(step.need_prize_list);
}

// Looks at the line-up, not the whole squad. Made-up players drop out because neither club knows
// their ids.
Array<int64_t> playersInNationalTeam(World& world) {
    auto& squad = world.ofAccount<SavedNational>().squad;
    if (!squad) return Array<int64_t>(0);
    return squad->decks[0]->player_uid_list.where(
        [&](int64_t uid) { return memberOf(world.career(Mode::Main), uid) || memberOf(world.career(Mode::Second), uid); });
}

Ref<SSvMatchSpResultNationalExp> gainNationalExp(World& world, const Played& played) {
    NationalTeam& team = nationalTeam(world);
    auto gain = New<SSvMatchSpResultNationalExp>();

    gain->country = team.country;
    gain->cur_level = team.level;
    gain->new_exp = gain->cur_exp = team.cur_exp_bar_val;

    bool hasWon = played.result->match_result == GameDef::MATCH_RESULT_SINGLE_WIN;
    // A win with two goals earns 60 + 80 + 40 = 180.
    const std::pair<const char*, int> earned[] = {{"試合出場", kExpOfMatch}, {"勝利ボーナス", hasWon ? kExpOfWin : 0},
        {"得点ボーナス", played.match.goals[played.own] * kExpOfGoal}};

    int most = levelRow(world, capOf(team)).total_now;  // a team that has reached its cap gains no more
    for (auto [cause, exp] : earned) {
        // Each cause gets only the room that the earlier ones have left. With 50 to go, the match
        // counts 50 instead of 60, and the rest brings nothing. Causes worth 0 get no line, such
        // as the bonus for a win after a defeat.
        exp = std::min(exp, most - gain->new_exp);
        if (exp <= 0) continue;
        gain->gain_detail_list.add(New<SSvMatchSpResultNationalExpDetail>());
        gain->gain_detail_list.last()->msg_cause = cause;
        gain->gain_detail_list.last()->add_exp = exp;
        gain->new_exp += exp;
    }

    team.cur_exp_bar_val = gain->new_exp;
    // One match may bring several levels. The cap is tested first, so no row beyond it is looked
    // up. The ends of the bar aren't moved here; the next call of nationalTeam() does that.
    while (team.level < capOf(team) && team.cur_exp_bar_val >= levelRow(world, team.level + 1).total_now) {
        ++team.level;
        gain->level_up_result_list.add(Format::text("代表レベルが{0}になりました。", team.level));
        // Only takeNationalPost() uses the grade, so the present squad stays as strong as it is.
        if (team.level % kLevelsOfAGrade == 0) gain->level_up_result_list.add("次の大会から代表選手が強くなります。");
    }

    gain->new_level = team.level;
    if (canAwaken(team)) gain->flag_enable_awake = team.awake_level + 1;  // 1 for the first awakening, 2 for the second
    return gain;
}

static void addBadges(World& world, Badges& all) {
    // Reads the country directly, as post() would refuse for users without a team. With 0 the test
    // stops early, and no team is made for a country that doesn't exist.
    int country = world.ofCareer<SavedNationalPost>().country;
    all.add(badge(GameDef::MENU_BADGE_TYPE_SP_NATIONAL_AWAKE, country && canAwaken(nationalTeam(world, country))));
}

SQUAD(.prefix = "MatchSpNational", .of = nationalSquad)
FEATURE(.addBadges = addBadges)

}  // namespace sandbox
