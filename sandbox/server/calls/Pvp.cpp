// The hub of all matches against other users, and the arena.
#include "sandbox/server/rules/Pvp.h"
#include "api/Event.h"
#include "api/PvPArena.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/AutoPlay.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/EventRankings.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/LeagueRanking.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Event;
using namespace Palvo::HttpRequest::PvPArena;

namespace sandbox {

constexpr int kNoId = 0;                    // coins have none
constexpr int kMatchCost = 1;               // in battle points
constexpr int kFreeChanges = 3;             // so often a day, the user may have another opponent for nothing
enum ChangeType { ForCoins = 1, ForFree };  // how the user may get another opponent

static int& ringsOf(World& world) { return world.amount(GameDef::PRIZE_TYPE_ITEM, ItemDef::RING_ARENA); }

// There is something to do, to look forward to, or to hear of.
static bool concernsUser(const Championship& cup) {
    return cup.section() == EntryPeriod || cup.isVoteTerm() || cup.isUserIn() || cup.saved.vote_news;
}

static void answer(World& world, const PvPTopRequest&, PvPTopResponse& reply) {
    Championship main(world, Championship::kWeekly);
    Championship extended(world, Championship::kExtended);
    markMenuFound(world, GameDef::MENU_LOCK_TYPE_PVP);
    reply.arena_info = arenaInfo(world);
    reply.cs_info = main.info();
    reply.cs_extend_info = extended.info();
    reply.flag_force_to_arena_tab = !concernsUser(main) && !concernsUser(extended);
    reply.cur_pvp_ring_num = ringsOf(world);
    reply.flag_view_vote_result = bool(main.saved.vote_news);  // the client asks this only of the main championship
    showTrophies(world, reply);
}

static void answer(World& world, const PvPArenaTopRequest&, PvPArenaTopResponse& reply) {
    const SavedArena& arena = arenaOf(world);
    reply.arena_info = arenaInfo(world);
    reply.arena_point_down = lowerBorder(arena);
    reply.arena_point_up = upperBorder(arena);
    reply.chain_win_num = arena.chain;
    reply.need_match_remain = std::max(kNeededMatches - arena.played, 0);
    reply.need_match_en = kMatchCost;
    reply.cur_pvp_ring_num = ringsOf(world);
    for (int division = 1; division <= kArenaDivisions; ++division) reply.division_list.add(arenaDivision(division));
    constexpr const char* kNoExplanation = "";
    reply.auto_info = autoPlayInfo<SSvPvpArenaAutoInfo>(world, kArenaCategory, kNoExplanation);
    reply.auto_info->is_release_dialog = tellAutoPlayOnce(world, kArenaCategory);
}

static void answer(World& world, const PvPArenaRecoverEnRequest&, PvPArenaRecoverEnResponse& reply) {
    SavedArena& arena = arenaOf(world);
    if (arena.en >= kMaxBattlePoints) refuse("PVP_ARENA_RECOVERY_EN_ALREADY_FULL", "BPはすでに満タンです。");
    if (arena.refills >= kRefillsADay) refuse("PVP_ARENA_RECOVERY_EN_IN_DAY", "今日はこれ以上BPを回復できません。");
    world.pay(GameDef::PRIZE_TYPE_COIN, kNoId, arenaDivision(arena.division)->need_recovery_coin);
    arena.en = kMaxBattlePoints;
    ++arena.refills;
    copySameFields(*arenaInfo(world), reply);
    reply.resource = world.resource();
}

static void answer(World& world, const PvPArenaDivisionResultRequest&, PvPArenaDivisionResultResponse& reply) {
    reply.division_result_info = std::exchange(arenaOf(world).result, nullptr);
}

// ---- Matches

// The opponent in the arena, who is drawn if there is none. He is about as strong as the best deck that the club has ever had,
// and stronger in the upper divisions.
static int opponentOf(World& world) {
    SavedArena& arena = arenaOf(world);
    if (arena.opponent) return arena.opponent;

    constexpr int kDivisionsPerGrade = 3;  // after so many divisions, opponents are a grade better
    int grade = world.career().best_grade + (arena.division - 1) / kDivisionsPerGrade;
    int lowest = grade - 2;
    int highest = grade + 1;

    auto seed = uint64_t(world.newUid());  // another one for each draw
    constexpr int kOpponents = 1;
    arena.opponent = drawRivals(seed, kOpponents, lowest, highest)[0];
    return arena.opponent;
}

static Fixture arenaMatch(World& world) {
    return {rivalClub(world, opponentOf(world)), kArenaCategory, arenaDivision(arenaOf(world).division)->name};
}

static bool isGiant(const SSvMatchTeam& own, const SSvMatchTeam& other) { return other.grade > own.grade; }

static Ref<ArenaGain> gainOf(World& world, const Match::MatchLeagueMatchResultResponse& result, int chain) {
    enum GiantKilling { Done = 1, Failed, NoGiant };
    bool won = result.match_result == GameDef::MATCH_RESULT_SINGLE_WIN;
    bool lost = result.match_result == GameDef::MATCH_RESULT_SINGLE_LOSE;

    // In the arena, the user always plays at home.
    bool isAgainstGiant = isGiant(*result.team_info_home, *result.team_info_away);
    auto gain = New<ArenaGain>();
    gain->giant_killing_state = won ? Done : Failed;
    if (!isAgainstGiant) gain->giant_killing_state = NoGiant;

    // So many percent more come from a win over a better team, from the wins just before this one, and from the pass.
    gain->giant_killing_rate = gain->giant_killing_state == Done ? 50 : 0;
    gain->chain_win_num = won ? chain + 1 : 0;
    constexpr int kForEachWin = 10, kMostWins = 5;
    gain->chain_win_rate = won ? kForEachWin * std::min(chain, kMostWins) : 0;
    gain->premium_pass_state = runningPass(world, kPremiumPass) != nullptr;
    gain->premium_pass_rate = gain->premium_pass_state ? 20 : 0;

    int points = won ? 20 : lost ? -10 : 5;
    int rings = won ? 30 : 10;

    // The pass brings more rings, but no more points.
    gain->bonus_arena_point = points * (gain->giant_killing_rate + gain->chain_win_rate) / 100;
    gain->bonus_pvp_ring_num = rings * (gain->giant_killing_rate + gain->chain_win_rate + gain->premium_pass_rate) / 100;
    gain->add_arena_point = points + gain->bonus_arena_point;
    gain->add_pvp_ring_num = rings + gain->bonus_pvp_ring_num;

    if (gain->bonus_pvp_ring_num) gain->bonus_info = Format::text("リング +{0}", gain->bonus_pvp_ring_num);
    return gain;
}

// What a win would bring beyond the usual.
static String bonusOfWin(World& world, const Ref<SSvMatchTeam>& own, const Ref<SSvMatchTeam>& other) {
    Match::MatchLeagueMatchResultResponse win;
    win.match_result = GameDef::MATCH_RESULT_SINGLE_WIN;
    win.team_info_home = own;
    win.team_info_away = other;
    int rings = gainOf(world, win, arenaOf(world).chain)->bonus_pvp_ring_num;
    return rings ? Format::text("勝利ボーナス：リング +{0}", rings) : String("");
}

static void answer(World& world, const PvPArenaMatchMenuRequest& request, PvPArenaMatchMenuResponse& reply) {
    const SavedArena& arena = arenaOf(world);
    Fixture fixture = arenaMatch(world);
    announce(world, fixture, request, reply);

    // The lists have an entry for each deck that the user could play with.
    for (int i = 0; i < reply.team_info_h_list.size(); ++i) {
        auto& own = reply.team_info_h_list[i];
        auto& other = reply.team_info_a_list[i];
        reply.is_giant_killing_list.add(isGiant(*own, *other));
        reply.bonus_info_list.add(bonusOfWin(world, own, other));
    }

    reply.arena_division = arena.division;
    reply.division_name = fixture.title;
    reply.title_name_home = world.master().title(world->title_id).name;
    reply.title_name_away = profileOf(world, arena.opponent)->award_name;

    reply.chain_win_num = arena.chain;
    reply.remain_change_user_num = std::max(kFreeChanges - arena.changes, 0);
    reply.change_user_type = reply.remain_change_user_num ? ForFree : ForCoins;
    reply.need_change_user_coin = arenaDivision(arena.division)->need_rematch_coin;
    reply.menu_timestamp = world.today();  // comes back as `auto_start_timestamp`
}

static void answer(World& world, const PvPArenaMatchOpponentChangeRequest& request, PvPArenaMatchOpponentChangeResponse& reply) {
    SavedArena& arena = arenaOf(world);
    ++arena.changes;
    if (arena.changes > kFreeChanges)
        world.pay(GameDef::PRIZE_TYPE_COIN, kNoId, arenaDivision(arena.division)->need_rematch_coin);
    arena.opponent = 0;  // so the menu draws another
    answerAs<PvPArenaMatchMenuRequest>(world, request, reply);
    reply.active_deck_idx = deckOf(world.career(), request.idx)->deck_idx;
    reply.resource = world.resource();
}

static void answer(World& world, const PvPArenaMatchExecRequest& request, PvPArenaMatchExecResponse& reply) {
    SavedArena& arena = arenaOf(world);

    // A run that has begun yesterday isn't to spend the new day's points.
    reply.is_en_natural_recoveried = request.is_auto && request.auto_start_timestamp != world.today();
    if (reply.is_en_natural_recoveried) return;

    // With a new term, the opponent of the menu is gone.
    if (!arena.opponent)
        refuse(request.is_auto ? "PVP_ARENA_FIN_TO_HOME" : "PVP_ARENA_OLD_TERM_MATCHING", "アリーナの集計期間が終わりました。");
    if (arena.en < kMatchCost) refuse("PVP_ARENA_LACK_EN", "BPが足りません。");

    if (arena.en == kMaxBattlePoints) arena.en_at = std::floor(world.now());  // the wait for the next point begins only now
    arena.en -= kMatchCost;

    Played& played = play(world, arenaMatch(world), request, reply);
    arena.gain = gainOf(world, *played.result, arena.chain);
    ArenaGain& gain = *arena.gain;
    gain.opponent = std::exchange(arena.opponent, 0);
    gain.add_arena_point = std::max(gain.add_arena_point, -arena.point);  // nobody falls below 0
    arena.point += gain.add_arena_point;
    arena.chain = gain.chain_win_num;
    ++arena.played;
    ringsOf(world) += gain.add_pvp_ring_num;

    world.did(Deed::PlayedArenaMatch);
}

static void answer(World& world, const PvPArenaMatchResultRequest&, PvPArenaMatchResultResponse& reply) {
    // arenaInfo() comes before reportMatch(), since it begins the present term. That may not be the term of the match, if a wrong
    // clock has been put right meanwhile: reportMatch() then refuses.
    auto info = arenaInfo(world);
    reportMatch(world, kArenaCategory, reply);
    const ArenaGain& gain = *arenaOf(world).gain;
    copySameFields(gain, reply);
    reply.arena_division = info->arena_division;
    reply.division_name = info->arena_name;
    reply.new_arena_point = info->arena_point;

    // In a term that is an event, points bring a place in its ranking, and nobody changes his division.
    bool isEvent = info->event_id != 0;
    reply.arena_trophy = isEvent;  // another icon beside the points
    reply.arena_status = isEvent ? 0 : info->arena_status;
    reply.opponent_follow_info = profileToFollow(world, gain.opponent);
}

// The user comes here from the result of a match, too. So the last opponent is shown until the next one is drawn.
static void answer(World& world, const PvPArenaOpponentTeamInfoRequest&, PvPArenaOpponentTeamInfoResponse& reply) {
    const SavedArena& arena = arenaOf(world);
    bool showsLast = !arena.opponent && arena.gain;
    int opponent = showsLast ? arena.gain->opponent : opponentOf(world);
    showSquad(world.master(), *rivalClub(world, opponent), kFirstDeck, reply);
}

// ---- The ranking of an event

static void answer(World& world, const EventResultViewRequest& request, EventResultViewResponse& reply) {
    bool isOfLeagues = showLeagueRanking(world, request.event_id, reply);
    if (isOfLeagues) return;

    ClubRanking ranking(0);
    for (auto& one : arenaRanking(*arenaEvent(world))) ranking.add({one.club, one.point, ranking.size() + 1});
    Array<RankBand> bands(0);
    for (int last : kArenaBands) bands.add({last, arenaBandPrizes(bands.size())});
    reply.event_name = "アリーナイベント";
    showResultTabs(world, ranking, rankPrizeTab(bands, ownRank(ranking)), reply);
}

ANSWERS(PvPArenaCalls, EventCalls)

}  // namespace sandbox
