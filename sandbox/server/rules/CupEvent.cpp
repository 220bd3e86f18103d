#include "sandbox/server/rules/CupEvent.h"

#include "sandbox/master/Items.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/TermRecord.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::EventPvpCup;

const TermEvent kCupEvent = {
    .type = GameDef::BATTLE_EVENT_TYPE_PVP_CUP,
    .banner = "banner_cup_event",
    .slogan = "2試合の合計で勝ち上がろう！",
    .page = "cup",
    .destination = GameDef::DESTINATION_TYPE_PVP_CUP,
    .emblem = "event_emblem_l47000013",
};

namespace {

constexpr int kItem = GameDef::PRIZE_TYPE_ITEM, kCp = GameDef::PRIZE_TYPE_CP, kCoin = GameDef::PRIZE_TYPE_COIN;
constexpr int kArmband = 31;

// Each row begins with its points, or with the last rank that gets it. Then come the type, the id and the number of the prize.
constexpr EventPrize kSteps[] = {{100, kItem, kTpDrink, 3}, {500, kCoin, 0, 20000}, {1000, kItem, kNoteR, 3},
    {2000, kItem, kTpDrink, 5}, {4000, kCp, 0, 50}, {7000, GameDef::PRIZE_TYPE_WEAR, kArmband, 1},
    {10000, kItem, kGachaTicket, 1}, {20000, kCp, 0, 150}};
// After the last step, every further 2000 points bring money.
constexpr PointPrizes kPointPrizes = {.steps = kSteps, .repeating = {2000, kCoin, 0, 30000}};
constexpr EventPrize kTotalPrizes[] = {
    {1, kCp, 0, 300}, {3, kCp, 0, 200}, {10, kCp, 0, 120}, {50, kCp, 0, 60}, {150, kCp, 0, 20}};
constexpr EventPrize kBestDayPrizes[] = {
    {1, kItem, kGachaTicket, 3}, {10, kItem, kGachaTicket, 1}, {50, kItem, kNoteSR, 2}, {150, kItem, kNoteR, 2}};
constexpr EventPrize kDailyPrizes[] = {
    {1, kItem, kTpDrink, 5}, {10, kItem, kTpDrink, 3}, {50, kItem, kTpDrink, 2}, {150, kItem, kTpDrink, 1}};

constexpr int kRivalsBestScore = 3600;     // no other user scores more in one tournament
constexpr int kRivalsTournamentsADay = 2;  // how many tournaments a day count for their total
constexpr int kHeadcoachRate = 10;         // percent more points with a manager who brings a bonus
constexpr int kPlayerRate = 5;             // percent more points for each such player
constexpr int kFinalTrophy = 1;

// Rounds count down to the final.
constexpr int kFinal = GameDef::MATCH_PVP_CUP_ROUND_TYPE_FINAL, kFirstRound = GameDef::MATCH_PVP_CUP_ROUND_TYPE_TOP16_1ST_LEG;
constexpr const char* kRounds[] = {
    "決勝", "準決勝・第2戦", "準決勝・第1戦", "準々決勝・第2戦", "準々決勝・第1戦", "ベスト16・第2戦", "ベスト16・第1戦"};

void beginTie(SavedCupEvent& cup, int round) {
    cup.round = round;
    cup.offered = nullptr;
    cup.chosen = 0;
    cup.first_leg = nullptr;
    if (round == kFirstRound) cup.score = 0;
}

// Whether the next match is the first of a tie that has two. The final is a single match.
bool isFirstLeg(const SavedCupEvent& cup) { return !cup.first_leg && cup.round != kFinal; }

void beginTerm(World& world, SavedCupEvent& cup) {
    cup.day = eventTermOf(world).day;
    cup.total = 0;
    cup.has_seen_bonus = 0;
    cup.days = Array<int64_t>(kEventDays);
    beginTie(cup, kFirstRound);
}

void begin(World& world, SavedCupEvent& cup) {
    cup.tp = kFullTp;
    cup.term = eventTermOf(world).number;
    beginTerm(world, cup);
}

int64_t pointOf(const SavedCupEvent& cup, CupRanking type, int day) {
    if (type == kCupTotal) return cup.total;
    return type == kCupDaily ? cup.days[day] : std::ranges::max(cup.days);
}

void endDay(World& world, SavedCupEvent& cup) {
    int rank = ownRank(cupRanking(cup, kCupDaily, cup.day));

    // presentForRank() pays a prize only once a term. Here, each day counts as a term.
    int dayOfAllTerms = cup.term * kEventDays + cup.day;
    presentForRank(
        world, kDailyPrizes, rank, "カップイベントの日別のベストスコア：{0}位", "カップイベントのデイリー報酬", dayOfAllTerms);
}

void endTerm(World& world, SavedCupEvent& cup) {
    constexpr int kLastDay = kEventDays - 1;
    endDay(world, cup);
    auto pay = [&](EventPrizes prizes, CupRanking type, const char* line) {
        int rank = ownRank(cupRanking(cup, type, kLastDay));
        presentForRank(world, prizes, rank, line, "カップイベントの順位報酬", cup.term);
    };
    pay(kTotalPrizes, kCupTotal, "カップイベントの累計ポイント：{0}位");
    pay(kBestDayPrizes, kCupBestDay, "カップイベントの期間中のベストスコア：{0}位");
    cup.has_ended = 1;
}

constexpr TermRecord<SavedCupEvent> kRecord = {"cup event", &SavedCupEvent::term, beginTerm, endTerm};

}  // namespace

SavedCupEvent& cupEventOf(World& world) {
    auto& cup = world.ofAccount<SavedCupEvent>(begin);
    EventTerm term = eventTermOf(world);

    enterTerm(world, cup, term.number, kRecord);
    if (term.day != cup.day) endDay(world, cup);
    cup.day = term.day;

    if (cup.tp < kFullTp) {
        // How many TP have come back. Below 0 if the clock was put back: `tp_at` follows it, and no TP are lost.
        double returned = std::floor((world.now() - cup.tp_at) / kTpSeconds);
        cup.tp_at += returned * kTpSeconds;
        cup.tp += int(std::clamp<double>(returned, 0, kFullTp - cup.tp));
    }

    return cup;
}

// ---- Rankings

ClubRanking cupRanking(const SavedCupEvent& cup, CupRanking type, int day) {
    auto scoresOf = [&](int when) { return rivalPoints(uint64_t(cup.term * kEventDays + when), kRivalsBestScore); };
    ClubRanking rivals = scoresOf(day);
    int firstDay = type == kCupDaily ? day : 0;  // the daily ranking counts this day alone
    for (int before = firstDay; before < day; ++before) {
        ClubRanking scores = scoresOf(before);
        for (int i = 0; i < rivals.size(); ++i) {
            int64_t& point = rivals[i].point;
            if (type == kCupTotal) point += scores[i].point;
            else point = std::max(point, scores[i].point);
        }
    }
    if (type == kCupTotal)
        for (auto& rival : rivals) rival.point *= kRivalsTournamentsADay;
    return ranked(rivals, pointOf(cup, type, day));
}

Ref<SSvEventPvpCupUserPointInfo> cupStanding(const SavedCupEvent& cup) {
    auto afterLastMatch = cup.gain ? cup.gain->rank_point : nullptr;
    if (!afterLastMatch) afterLastMatch = New<SSvEventPvpCupUserPointInfo>();  // without standings, and so without arrows

    auto standingIn = [&](CupRanking type, const Ref<SSvEventPvpCupRankPointInfo>& earlier) {
        auto own = New<SSvEventPvpCupRankPointInfo>();
        own->point = pointOf(cup, type, cup.day);
        own->rank = ownRank(cupRanking(cup, type, cup.day));
        own->medal = own->rank <= GameDef::PVP_CUP_RANK_MEDAL_BRONZE ? own->rank : 0;

        if (!earlier || !own->point) return own;
        // The arrow stays as it was after the match, unless others have overtaken the user since then.
        own->fluctuation_type = earlier->fluctuation_type;
        if (own->rank > earlier->rank) own->fluctuation_type = GameDef::PVP_CUP_MATCH_RESULT_RANK_FLUCTUATION_TYPE_DOWN;
        return own;
    };

    auto all = New<SSvEventPvpCupUserPointInfo>();
    all->total = standingIn(kCupTotal, afterLastMatch->total);
    all->max_daily = standingIn(kCupBestDay, afterLastMatch->max_daily);
    all->daily = standingIn(kCupDaily, afterLastMatch->daily);
    return all;
}

Array<Ref<PrizeCategory>> cupPrizes() {
    return {kPointPrizes.shown(), shownRankPrizes(GameDef::PVP_CUP_PRIZE_CATEGORY_RANKKING_TOATL, kTotalPrizes),
        shownRankPrizes(GameDef::PVP_CUP_PRIZE_CATEGORY_RANKKING_MAX_DAILY, kBestDayPrizes),
        shownRankPrizes(GameDef::PVP_CUP_PRIZE_CATEGORY_RANKKING_DAILY, kDailyPrizes)};
}

// ---- Bonuses: for coaches and players whom every club has from the start, and for some who must be found

Array<int> bonusHeadcoaches(const SavedCupEvent& cup) {
    constexpr int kFirstId = 101, kOthers = 36;

    // Two of the first coaches, and two of the others. Each term has new ones.
    int one = kFirstId + cup.term % kFirstCoaches;
    int two = kFirstId + (cup.term + kFirstCoaches / 2) % kFirstCoaches;
    int other = kFirstId + kFirstCoaches + cup.term * 2 % kOthers;
    return {one, two, other, other + 1};
}

Array<int> bonusPlayers(const SavedCupEvent& cup) {
    constexpr int kOfEach = 4;
    constexpr int kRarity = 5;  // stars of those who must be found
    Array<int> ids(0);
    Array<int> rare = catalogue(kRarity);

    // Four of the first squad, a quarter of it apart, and four rare ones in a row. Each term has new ones.
    for (int i = 0; i < kOfEach; ++i) ids.add(kFirstPlayerId + (cup.term + i * kSquadSize / kOfEach) % kSquadSize);
    for (int i = 0; i < kOfEach; ++i) ids.add(rare[(cup.term * kOfEach + i) % rare.size()]);
    return ids;
}

namespace {

struct Rate {
    const char* name;
    int count;
    int percentEach;
};

// For a match whose opponent has been chosen.
std::array<Rate, 3> ratesOf(World& world, const SSvTeamDeckData& deck) {
    const SavedCupEvent& cup = cupEventOf(world);
    auto wanted = bonusPlayers(cup);
    auto players = world.career().players.where(
        [&](auto& player) { return deck.player_uid_list.contains(player->uniq_id) && wanted.contains(player->d_id); });
    return {{{"対戦相手ボーナス", 1, kOpponentRates[cup.chosen - 1]},
        {"ボーナス監督", bonusHeadcoaches(cup).contains(deck.hc_id), kHeadcoachRate},
        {"ボーナス選手", players.size(), kPlayerRate}}};
}

}  // namespace

int cupBonusRate(World& world, const SSvTeamDeckData& deck) {
    int sum = 0;
    for (auto& rate : ratesOf(world, deck)) sum += rate.count * rate.percentEach;
    return sum;
}

// ---- Matches

String cupRoundName(const SavedCupEvent& cup) { return kRounds[cup.round - kFinal]; }

// The weakest opponent on offer is at first two grades below the best deck that the club has ever had. Each of the others is a
// grade above the one before. No two have the same players.
const Array<int>& offeredOpponents(World& world) {
    SavedCupEvent& cup = cupEventOf(world);
    if (!cup.offered.empty()) return cup.offered;

    int moreByNow = (kFirstRound - cup.round) / 3;  // grades: 1 in the semi-final, 2 in the final
    int weakest = world.career().best_grade - 2 + moreByNow;

    Array<int> offered(0);
    auto emblemOf = [&](int club) { return profileOf(world, club)->emblem_id; };
    auto seed = uint64_t(world.newUid());  // another one each time
    for (int i = 0; i < int(std::size(kOpponentRates)); ++i) {
        int grade = weakest + i;
        // Whether one on offer has the same players, which follow from a club's emblem.
        auto sharesPlayers = [&](int club) {
            int emblem = emblemOf(club);
            return offered.find([&](int other) { return haveSamePlayers(emblemOf(other), emblem); });
        };

        // All clubs, shuffled. Some are always left: there are more squads of players than opponents on offer.
        auto others = drawRivals(seed, kRivals, grade, grade).where([&](int club) { return !sharesPlayers(club); });
        offered.add(others[0]);
    }
    cup.offered = offered;
    return cup.offered;
}

// First legs are away.
Fixture cupFixture(World& world) {
    const SavedCupEvent& cup = cupEventOf(world);
    if (!cup.chosen) refuse("EVENT_PVP_CUP_FIN", "このトーナメントは終了しました。");
    Fixture fixture = {rivalClub(world, cup.offered[cup.chosen - 1]), GameDef::MATCH_CATEGORY_PVP_CUP, cupRoundName(cup)};
    fixture.isOwnHome = !isFirstLeg(cup);
    if (fixture.isOwnHome) fixture.kind = matches::Kind::Cup;  // it needs a winner; a first leg may end in a draw
    if (cup.round == kFinal) fixture.trophy = kFinalTrophy;
    if (cup.first_leg) {
        fixture.firstLeg[0] = cup.first_leg->own;
        fixture.firstLeg[1] = cup.first_leg->opponent;
    }
    return fixture;
}

namespace {

void countPoints(World& world, const Played& played, CupEventGain& gain) {
    auto beginCategory = [&](const char* name) {
        gain.bonus_category_list.add(New<SSvEventPvpCupPointBonusCategory>());
        gain.bonus_category_list.last()->msg = name;
    };
    auto earn = [&](const char* name, int count, int64_t each) {
        auto line = New<SSvEventPvpCupPointBonus>();
        line->msg = name;
        line->count = count;
        line->point = count * each;
        gain.match_point += line->point;
        gain.bonus_category_list.last()->bonus_list.add(line);
    };

    auto& stats = *played.match.stats[played.own];
    int outcome = played.result->match_result;

    beginCategory("試合結果");
    earn("勝利", outcome == GameDef::MATCH_RESULT_SINGLE_WIN, 300);
    earn("引き分け", outcome == GameDef::MATCH_RESULT_SINGLE_DRAW, 150);
    earn("敗北", outcome == GameDef::MATCH_RESULT_SINGLE_LOSE, 100);

    beginCategory("試合内容");
    earn("ゴール", stats.goal, 30);
    earn("無失点", played.match.goals[1 - played.own] == 0, 50);
    earn("フェアプレー", stats.yellow + stats.red == 0, 20);

    int64_t plain = gain.match_point;
    beginCategory("ボーナス");
    for (auto& rate : ratesOf(world, *played.result->deck)) earn(rate.name, rate.count, plain * rate.percentEach / 100);
    gain.bonus_rate = cupBonusRate(world, *played.result->deck);

    // The player sees only what has brought him points, so a category without any would be an empty heading.
    gain.bonus_category_list = gain.bonus_category_list.where(
        [](auto& one) { return one->bonus_list.find([](auto& line) { return line->point > 0; }); });
}

Ref<SSvEventPvpCupMatchResultGoalNum> goalNum(int goals) {
    auto number = New<SSvEventPvpCupMatchResultGoalNum>();
    number->goal = goals;
    return number;
}

// How many goals a team has in the tie. After a first leg, there is no shoot-out to tell of.
Ref<SSvEventPvpCupMatchResultGoal> goalsOf(const SavedCupEvent& cup, const Played& played, int team) {
    auto goals = New<SSvEventPvpCupMatchResultGoal>();
    int inThisMatch = played.match.goals[team];
    goals->total = inThisMatch;
    if (cup.first_leg) {
        int inFirstLeg = team == played.own ? cup.first_leg->own : cup.first_leg->opponent;
        goals->goal_1st_leg = goalNum(inFirstLeg);
        goals->goal_2nd_leg = goalNum(inThisMatch);
        goals->total = inFirstLeg + inThisMatch;
    }
    if (!isFirstLeg(cup)) goals->pk = goalNum(played.match.shootOut[team]);
    return goals;
}

// Brings the cup to the user's next match. Returns how the tie stands after this one.
Ref<SSvEventPvpCupMatchResultDetail> advance(SavedCupEvent& cup, const Played& played) {
    auto own = goalsOf(cup, played, played.own);
    auto other = goalsOf(cup, played, 1 - played.own);

    auto tie = New<SSvEventPvpCupMatchResultDetail>();
    tie->own = own;
    tie->opponent = other;
    tie->dialog_type = GameDef::PVP_CUP_MATCH_RESULT_DIALOG_NORMAL;
    if (isFirstLeg(cup)) {
        cup.first_leg = New<SSvEventPvpCupGoal1stLeg>();
        cup.first_leg->own = own->total;
        cup.first_leg->opponent = other->total;
        --cup.round;
        return tie;
    }

    // Goals decide, then those that each team has scored away, then the shoot-out. The user's first leg was away.
    int lead = own->total - other->total;
    int awayLead = cup.first_leg ? own->goal_1st_leg->goal - other->goal_2nd_leg->goal : 0;
    tie->is_away_goal = lead == 0 && awayLead != 0;
    if (lead == 0) lead = awayLead;
    if (lead == 0) lead = own->pk->goal - other->pk->goal;
    bool hasWon = lead > 0;

    bool isFinal = cup.round == kFinal;
    bool isOver = isFinal || !hasWon;
    tie->is_final_win = isFinal && hasWon;
    if (isFinal) tie->result_detail_msg = hasWon ? "優勝！" : "準優勝";
    else tie->result_detail_msg = hasWon ? "次のラウンドへ進出！" : "トーナメント敗退";
    if (isOver) tie->dialog_type = GameDef::PVP_CUP_MATCH_RESULT_DIALOG_FINISH_TOURNAMENT;

    beginTie(cup, isOver ? kFirstRound : cup.round - 1);
    return tie;
}

// A match only adds points, so nobody has a worse rank after it.
void showTrend(SSvEventPvpCupRankPointInfo& now, const SSvEventPvpCupRankPointInfo& before) {
    now.fluctuation_type = now.rank == before.rank ? GameDef::PVP_CUP_MATCH_RESULT_RANK_FLUCTUATION_TYPE_STAY
                                                   : GameDef::PVP_CUP_MATCH_RESULT_RANK_FLUCTUATION_TYPE_UP;
}

}  // namespace

void settleCupMatch(World& world, const Played& played) {
    SavedCupEvent& cup = cupEventOf(world);
    auto before = cupStanding(cup);
    cup.gain = New<CupEventGain>();
    CupEventGain& gain = *cup.gain;
    gain.match_name = cupRoundName(cup);
    gain.is_own_home = played.own == 0;
    countPoints(world, played, gain);

    // A prize only names a kind of gear. The pieces that the club gets for it are told as well.
    auto prizes = kPointPrizes.between(cup.total, cup.total + gain.match_point);
    auto& wears = world.career().wears;
    int ownedBefore = wears.size();
    world.give(prizes);
    for (int i = ownedBefore; i < wears.size(); ++i) gain.point_wear_list.add(wears[i]);
    gain.point_prize_list = dialogCells(prizes);

    cup.total += gain.match_point;
    cup.score += gain.match_point;
    gain.match_tournament_point = cup.score;
    if (cup.score > before->max_daily->point) gain.point_type = GameDef::PVP_CUP_TOURNAMENT_POINT_TYPE_ALL_TIME_BEST;
    else if (cup.score > before->daily->point) gain.point_type = GameDef::PVP_CUP_TOURNAMENT_POINT_TYPE_TODAYS_BEST;
    cup.days[cup.day] = std::max(cup.days[cup.day], cup.score);

    gain.rank_point = cupStanding(cup);
    showTrend(*gain.rank_point->total, *before->total);
    showTrend(*gain.rank_point->max_daily, *before->max_daily);
    showTrend(*gain.rank_point->daily, *before->daily);
    gain.match_result_detail = advance(cup, played);
}

// ---- In other calls

static void catchUp(World& world) { cupEventOf(world); }
static void addEvents(World& world, EventMenus& events) { events.add(kCupEvent.menu(world)); }

static void addBonuses(World& world, int preScene, const Person& person, Bonuses& bonuses) {
    if (preScene != kAnyMatch && preScene != GameDef::PRE_SCENE_TYPE_EVENT_PVP_CUP) return;
    const SavedCupEvent& cup = cupEventOf(world);
    if ((person.isCoach ? bonusHeadcoaches(cup) : bonusPlayers(cup)).contains(person.id))
        bonuses.add(kCupEvent.bonus(person.isCoach ? kHeadcoachRate : kPlayerRate));
}

static void showAtHome(World& world, Common::HomeResponse& home) {
    if (!kCupEvent.isNews(world)) return;
    auto notice = noticeOf(*kCupEvent.menu(world), kCupEvent.id(world));
    notice->view_phase = GameDef::EVENT_NOTICE_DIALOG_PHASE_GACHA_DIALOG_AFTER;
    notice->dest_type = kCupEvent.destination;
    home.event_notice_dialog_list.add(notice);
}

FEATURE(.catchUp = catchUp, .addEvents = addEvents, .addBonuses = addBonuses, .showAtHome = showAtHome)

}  // namespace sandbox
