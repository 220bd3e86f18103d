// The matches of the star challenge. The call that plays a match also gives all that it brings. The call for its result only
// tells what was given.
#include "api/Match.h"
#include "api/Skit.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Nurture.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox {

using namespace nurture;

namespace {

constexpr int kChallenges = 3;     // clubs that one can choose from
constexpr int kExpOfMatch = 1500;  // what the trainee gains
constexpr int kNationalBonus = 4;  // the type of the bonus for a match of the national team
constexpr int kCoinsOfWin = 3000;

// Points, with which the user trains the trainee.
constexpr int kPointsOfWin = 30, kPointsOfHardWin = 50;
constexpr int kPointsOfCap = 40;      // for a match of the national team; twice as many for a win
constexpr int kCostOfChallenge = 20;  // the first club costs nothing, each further one so much more

// Team 0 is the user's: he is always at home.
constexpr struct {
    const char* name;
    int points;
    bool (*isDone)(const matches::Match&);
} kTasks[] = {
    {"2得点以上で勝つ", 10, [](const matches::Match& match) { return match.goals[0] >= 2; }},
    {"無失点で勝つ", 10, [](const matches::Match& match) { return match.goals[1] == 0; }},
    {"シュートを7本以上打って勝つ", 5, [](const matches::Match& match) { return match.stats[0]->shoot >= 7; }},
};

bool isWon(const Played& played) { return played.result->match_result == GameDef::MATCH_RESULT_SINGLE_WIN; }
bool isHard(const NurtureRun& run) { return run.cell_type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_HARD; }

Ref<Career> rivalOf(World& world, const Opponent& opponent) {
    auto rival = newRival(world.master(), opponent.name, opponent.emblem, opponent.grade);
    rival->decks[0]->tactics_id = opponent.tactics;
    return rival;
}

Opponent todaysOpponent(World& world) {
    NurtureRun& run = runOf(world);
    return opponentOf(world, run.cell_type, run.day, run.pos_x);
}

Opponent challengedClub(World& world, int challenge) {
    int place = challenge;  // a challenge has no place on the board, but another place means another opponent
    Opponent opponent = opponentOf(world, GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_NORMAL, runOf(world).day, place);
    opponent.grade += challenge;  // each further club is better
    return opponent;
}

String nameOfCountry(World& world) {
    return rowOf(world.master().c1->Country, &Common::SSvCountryBase::country, traineeOf(world)->country).name;
}

// The trainee takes the place of one who plays where he does.
Ref<Career> nationalTeam(World& world) {
    Player trainee = shallowCopy(traineeOf(world));  // a copy, as he also stays in the squad of the run
    int grade = todaysOpponent(world).grade + 1;     // a little better than the other country
    auto team = newRival(world.master(), nameOfCountry(world), trainee->country, grade);

    auto& deck = *team->decks[0];
    auto members = deck.player_uid_list.copy();

    // The search ends at 1 in any case: the keeper, at 0, stays.
    int place = kStarters - 1;
    while (place > 1 && memberOf(*team, members[place])->pos_id != trainee->pos_id) --place;
    members[place] = trainee->uniq_id;

    team->players.add(trainee);
    setMembers(deck, members);
    return asClub(world, *squadOf(*team));  // the user's club, with this squad in place of its own
}

Fixture fixtureOf(World& world) {
    NurtureRun& run = runOf(world);
    int cellType = std::max(run.cell_type, 1);  // it is 0 until the first card has been played
    String title = rowOf(world.master().c3->NurtureCellInfo, &Common::SSvNurtureCellInfoBase::cell_type, cellType).name;
    bool isChallenge = run.cell_type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_CHALLENGE;

    Opponent opponent = isChallenge ? challengedClub(world, run.challenge_id) : todaysOpponent(world);
    Fixture fixture = {rivalOf(world, opponent), kNurtureCategory, title};
    if (run.cell_type != GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_INTERNATIONAL) {
        fixture.own = asClub(world, *run.squad);
        return fixture;
    }

    fixture.own = nationalTeam(world);
    fixture.own->club = shallowCopy(fixture.own->club);  // a copy, as the user's club keeps its own name
    fixture.own->club->club_name = nameOfCountry(world);
    fixture.own->club->emblem_id = traineeOf(world)->country;
    return fixture;
}

template <class Info>
Ref<Info> describe(World& world, const Opponent& opponent, const char* description) {
    auto deck = rivalOf(world, opponent)->decks[0];
    auto info = New<Info>();
    info->npc_team_id = opponent.npcId;
    info->npc_team_score = deck->team_grade_score;
    info->npc_team_grade = deck->team_grade;
    info->team_name = opponent.name;
    info->team_description = description;
    info->tactics_id = opponent.tactics;
    info->emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_EMBLEM;
    info->emblem_country_id = opponent.emblem;
    return info;
}

Ref<SSvEventNurtureCellMatchInfo> trainingInfo(World& world) {
    bool hard = isHard(runOf(world));
    auto info = describe<SSvEventNurtureCellMatchInfo>(
        world, todaysOpponent(world), hard ? "勝てば特別なボーナスがあります。" : "腕試しにちょうどいい相手です。");
    info->win_point = hard ? kPointsOfHardWin : kPointsOfWin;

    constexpr int kNoId = 0;  // coins have none
    int coins = hard ? 2 * kCoinsOfWin : kCoinsOfWin;
    // These are cells of the window with the prizes, and not of the board.
    info->match_prize_list = dialogCells({prizeOf(GameDef::PRIZE_TYPE_COIN, kNoId, coins)});
    return info;
}

// Without a match, none of the tasks is done yet.
Array<Ref<SSvMatchTask>> tasksOf(const Played* played = nullptr) {
    Array<Ref<SSvMatchTask>> tasks(0);
    for (auto& row : kTasks) {
        auto task = New<SSvMatchTask>();
        task->name = row.name;
        task->gain_val = row.points;
        task->clear_flg = played && isWon(*played) && row.isDone(played->match);
        tasks.add(task);
    }
    return tasks;
}

// `proposesDeck`: the user lets the game go on by itself, and choose his deck.
template <class Menu>
void showMenu(World& world, bool proposesDeck, Menu& menu) {
    NurtureRun& run = runOf(world);
    Fixture fixture = fixtureOf(world);
    announce(world, fixture, kActiveDeck, menu);
    menu.event_nurture_match_title = fixture.title;

    menu.flag_player_empty = run.squad->decks.map([&](auto& deck) { return int(hasTiredStarter(run, *deck)); });
    menu.msg_player_empty = "もう出場できない選手が先発にいます。";
    constexpr int kMissing = 3;  // the sign for a starter who can't play
    for (auto& deck : run.squad->decks) {
        if (!hasTiredStarter(run, *deck)) continue;
        auto caution = New<SSvDeckCautionIconInfo>();
        caution->deck_idx = deck->deck_idx;
        caution->icon_type_list = {kMissing};
        menu.deck_caution_icon_info_list.add(caution);
    }

    // The strongest deck whose starters can all play.
    auto worth = [&](auto& deck) { return std::pair(!hasTiredStarter(run, *deck), deck->team_grade_score); };
    if (proposesDeck) menu.active_deck_idx = std::ranges::max(fixture.own->decks, {}, worth)->deck_idx;
}

// Hurt, sent off or booked too often, a companion has still fewer matches left.
void penalize(SSvPlayerDetail& player, const Played& played, int place, SSvMatchResultPlayableInfo& left) {
    using matches::Knock;
    constexpr int kMostBookings = 2;
    constexpr int kLost[] = {0, 1, 1, 2};  // by NURTURE_PENALTY_INFO_TYPE, the worst last
    int worst = GameDef::NURTURE_PENALTY_INFO_TYPE_NONE;
    for (auto& knock : played.match.knocks) {
        if (knock.team != played.own || knock.player != place) continue;
        if (knock.kind == Knock::Hurt) worst = GameDef::NURTURE_PENALTY_INFO_TYPE_INJURY;  // nothing is worse
        if (knock.kind == Knock::SentOff) worst = std::max<int>(worst, GameDef::NURTURE_PENALTY_INFO_TYPE_RED);
        if (knock.kind != Knock::Booked) continue;

        ++player.y_card;
        if (player.y_card < kMostBookings) continue;
        player.y_card = 0;
        worst = std::max<int>(worst, GameDef::NURTURE_PENALTY_INFO_TYPE_YELLOW);
    }
    left.penalty_num = std::min(kLost[worst], left.new_num);

    if (!left.penalty_num) return;
    left.penalty_info = worst;
    left.new_num -= left.penalty_num;
}

// Only the trainee gains experience; each companion who starts has one match less. Then the board is due, unless the caller sets
// another step.
Played& playWithCompanions(World& world, int deck, int exp, wire::Record& reply) {
    NurtureRun& run = runOf(world);
    Fixture fixture = fixtureOf(world);
    auto team = deckOf(*fixture.own, deck);
    if (hasTiredStarter(run, *team)) refuse("MATCH_NOT_ENOUGH_NUMBER_OF_PLAYER", "もう出場できない選手が先発にいます。");

    Played& played = play(world, fixture, deck, reply);
    run.squad->active_deck_idx = team->deck_idx;
    run.outcome = New<NurtureOutcome>();
    run.outcome->event_nurture_match_title = fixture.title;

    for (int place = 0; place < kStarters; ++place) {
        int64_t uid = team->player_uid_list[place];
        SSvPlayerDetail& player = **run.squad->players.find([&](auto& one) { return one->uniq_id == uid; });
        played.result->player_exp_list.add(train(world.master(), player, uid == run.trainee ? exp : 0));

        if (uid == run.trainee) continue;
        auto left = New<SSvMatchResultPlayableInfo>();
        left->uid = uid;
        int& playable = playableOf(run, uid);
        left->cur_num = playable;
        left->new_num = left->cur_num - 1;
        penalize(player, played, place, *left);
        playable = left->new_num;
        run.outcome->player_playable_list.add(left);
    }
    backToBoard(world);
    return played;
}

template <class Result>
void showResult(World& world, Result& result) {
    reportMatch(world, kNurtureCategory, result);
    if (runOf(world).outcome) copySameFields(*runOf(world).outcome, result);
    result.header_info = headerOf(world);
}

}  // namespace

Ref<Career> nurture::teamForMatch(World& world) { return fixtureOf(world).own; }

static void answer(World& world, const EventNurtureOpponentTeamInfoRequest&, EventNurtureOpponentTeamInfoResponse& reply) {
    showSquad(world.master(), *fixtureOf(world).rival, kFirstDeck, reply);
}

// ---- Training

static void answer(World& world, const EventNurtureCellNormalMatchTopRequest&, EventNurtureCellNormalMatchTopResponse& reply) {
    reply.match_info = trainingInfo(world);
    reply.task_list = tasksOf();
    reply.is_special = isHard(runOf(world));
}

static void answer(
    World& world, const EventNurtureCellNormalMatchMenuRequest& request, EventNurtureCellNormalMatchMenuResponse& reply) {
    showMenu(world, request.auto_use_deck_select, reply);
}

static void answer(
    World& world, const EventNurtureCellNormalMatchExecRequest& request, EventNurtureCellNormalMatchExecResponse& reply) {
    NurtureRun& run = runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_MENU);  // refuses at any other step
    auto info = trainingInfo(world);  // what the user was promised before the match
    int exp = isHard(run) ? 2 * kExpOfMatch : kExpOfMatch;

    Played& played = playWithCompanions(world, request.idx, exp, reply);
    run.outcome->match_info = info;
    run.outcome->task_list = tasksOf(&played);

    auto prize = New<SSvMatchResultPrize>();
    played.result->match_prize = prize;
    if (!isWon(played)) return;

    prize->win_prize_list = info->match_prize_list.map([](auto& cell) { return cell->prize; });
    world.give(prize->win_prize_list);
    run.points += info->win_point;
    for (auto& task : run.outcome->task_list) run.points += task->clear_flg * task->gain_val;

    // Auto-progress would wait at the choice for ever.
    run.outcome->is_specialbonus = isHard(run) && !run.is_auto;
    if (run.outcome->is_specialbonus) saved(world).dest = GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_LEARN_SELECT;
}

static void answer(
    World& world, const EventNurtureCellNormalMatchResultRequest&, EventNurtureCellNormalMatchResultResponse& reply) {
    showResult(world, reply);
}

// ---- Challenges

static int costOf(int challenge) { return (challenge - 1) * kCostOfChallenge; }

static void answer(
    World& world, const EventNurtureCellChallengeSelectListRequest&, EventNurtureCellChallengeSelectListResponse& reply) {
    constexpr const char* kDescriptions[kChallenges] = {"基本を教えてくれるクラブ", "実力のあるクラブ", "名門クラブ"};
    for (int id = 1; id <= kChallenges; ++id) {
        auto info = describe<SSvEventNurtureCellChallengeInfo>(world, challengedClub(world, id), kDescriptions[id - 1]);
        info->challenge_id = id;
        info->need_nurture_point = costOf(id);
        info->param_info = "勝つと2つの能力が上がります。";
        info->gain_exp = kExpOfMatch * id;
        info->gain_ability_list = challengeAbilitiesOf(world, id);
        info->result_emblem_ids = runOf(world).taught_by;
        reply.challenge_info_list.add(info);
    }
}

static void answer(
    World& world, const EventNurtureCellChallengeSelectExecRequest& request, EventNurtureCellChallengeSelectExecResponse&) {
    NurtureRun& run = runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_SELECT_LIST);
    if (request.id < 1 || request.id > kChallenges) refuseUnknown();
    int cost = costOf(request.id);
    if (run.points < cost) refuse("NURTURE_POINT_NOT_ENOUGH", "育成ポイントが足りません。");
    run.points -= cost;
    run.challenge_id = request.id;
    saved(world).dest = GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_MATCH_MENU;
}

static void answer(
    World& world, const EventNurtureCellChallengeMatchMenuRequest& request, EventNurtureCellChallengeMatchMenuResponse& reply) {
    showMenu(world, request.auto_use_deck_select, reply);
}

static void learnFromChallenge(World& world, int slot) {
    keepChallengeBonus(world, slot);
    NurtureRun& run = runOf(world);
    while (run.taught_by.size() < slot) run.taught_by.add(0);
    run.taught_by[slot - 1] = challengedClub(world, run.challenge_id).emblem;
}

static void answer(
    World& world, const EventNurtureCellChallengeMatchExecRequest& request, EventNurtureCellChallengeMatchExecResponse& reply) {
    NurtureRun& run = runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_MATCH_MENU);
    Played& played = playWithCompanions(world, request.idx, kExpOfMatch * run.challenge_id, reply);
    if (!isWon(played)) return;

    int slot = freeChallengeBonusSlot(world);  // 0 when none is free
    run.outcome->is_specialbonus = 1;
    run.outcome->is_overwrite = !slot;
    if (slot) learnFromChallenge(world, slot);
    else saved(world).dest = GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_LEARN_SELECT;
}

static void answer(
    World& world, const EventNurtureCellChallengeMatchResultRequest&, EventNurtureCellChallengeMatchResultResponse& reply) {
    copySameFields(*challengeBonusOf(world), reply);
    showResult(world, reply);
}

static void answer(
    World& world, const EventNurtureCellChallengeLearnSelectRequest&, EventNurtureCellChallengeLearnSelectResponse& reply) {
    copySameFields(*challengeBonusOf(world), reply);

    // What challenges teach him stands in the slots for training abroad. Only those that are open can be chosen. They come first,
    // so that leaving out the others changes no number.
    reply.player_detail = shallowCopy(traineeOf(world));
    reply.player_detail->loan_ress = reply.player_detail->loan_ress.where([](auto& slot) { return slot->is_unlock() == 1; });
    reply.is_overwrite = saved(world).dest == GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_LEARN_SELECT;
}

static void answer(
    World& world, const EventNurtureCellChallengeLearnExecRequest& request, EventNurtureCellChallengeLearnExecResponse&) {
    runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_LEARN_SELECT);
    int slot = request.player_lidx;  // what it held is lost
    if (!request.is_cancel) learnFromChallenge(world, slot);
    backToBoard(world);
}

// ---- For his country

static Ref<SSvEventNurtureNationalCountry> countryOf(World& world) {
    auto country = New<SSvEventNurtureNationalCountry>();
    country->country = traineeOf(world)->country;

    // Each match for it raises its level.
    country->level = std::max(1, runOf(world).played[GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_INTERNATIONAL - 1]);

    // A country gains no experience here. Its bar shows how much of the run is over.
    country->cur_exp_bar_val = runOf(world).day;
    country->max_exp_bar_val = lastDayOf(world);

    country->name = nameOfCountry(world);
    return country;
}

static void showFlags(SSvMatchTeam& home, SSvMatchTeam& away) {
    home.emblem_country_type = away.emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_FLAG;
}

static void answer(
    World& world, const EventNurtureCellNationalTeamInfoRequest&, EventNurtureCellNationalTeamInfoResponse& reply) {
    auto team = nationalTeam(world);
    reply.country = countryOf(world);
    reply.deck_data = withCoachedCards(*team, *team->decks[0], world.master());
    reply.all_player_detail_list = reply.deck_data->player_detail_list;
    reply.combo_list = Array<int>(0);
    reply.condition_list = conditionsOf(*team);
    reply.uniform = team->uniform;
}

static void answer(
    World& world, const EventNurtureCellNationalMatchMenuRequest&, EventNurtureCellNationalMatchMenuResponse& reply) {
    Fixture fixture = fixtureOf(world);
    announce(world, fixture, kActiveDeck, reply);
    showFlags(*reply.team_info_h_list[0], *reply.team_info_a_list[0]);
    reply.country = countryOf(world);
    reply.event_nurture_match_title = fixture.title;
    reply.flag_graph_change =
        graphTypeOf(std::max(reply.team_info_h_list[0]->grade_score, reply.team_info_a_list[0]->grade_score));
}

static int pointsOfCap(const Played& played) { return isWon(played) ? 2 * kPointsOfCap : kPointsOfCap; }

static void answer(
    World& world, const EventNurtureCellNationalMatchExecRequest&, EventNurtureCellNationalMatchExecResponse& reply) {
    NurtureRun& run = runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NATIONAL_TEAM_INFO);
    Fixture fixture = fixtureOf(world);
    Played& played = play(world, fixture, kFirstDeck, reply);
    showFlags(*played.result->team_info_home, *played.result->team_info_away);
    run.points += pointsOfCap(played);

    run.outcome = New<NurtureOutcome>();
    run.outcome->event_nurture_match_title = fixture.title;
    run.outcome->specialbonus_type = kNationalBonus;
    backToBoard(world);
}

static void answer(
    World& world, const EventNurtureCellNationalMatchResultRequest&, EventNurtureCellNationalMatchResultResponse& reply) {
    showResult(world, reply);
    reply.dialog_title = "代表戦ボーナス";
    reply.dialog_info = Format::text("育成ポイントを{0}獲得しました。", pointsOfCap(*world.played));
    reply.skit = story(world, "nurture_evening");
}

ANSWERS(EventNurtureCalls)

}  // namespace sandbox
