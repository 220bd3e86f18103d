// The ways into leagues, cups and special matches, and the matches of their stages.
#include "sandbox/server/rules/Competitions.h"
#include "api/Match.h"
#include "api/MatchSpClub.h"
#include "api/MatchSpLoser.h"
#include "api/MatchSpNational.h"
#include "api/TeamInfo.h"
#include "api/User.h"
#include "api/ZIzavMatch.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Schedule.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Sponsors.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Stories.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;
using namespace Palvo::HttpRequest::MatchSpClub;
using namespace Palvo::HttpRequest::MatchSpLoser;
using namespace Palvo::HttpRequest::MatchSpNational;
using namespace Palvo::HttpRequest::User;
using namespace Palvo::HttpRequest::ZIzavMatch;

namespace sandbox {

constexpr int kLeagueGuide = 531, kCupGuide = 532, kSponsorGuide = 535;  // ids of guides

// ---- Leagues

static String wayInto(World& world, const Common::SSvMatchLeagueBase& league) {
    // Needs at least one entry in unlock_list, and tells only the first: val1 is the level, val2
    // the rank. With 3 and 2 the text asks for second place or better in the league of level 3.
    int level = league.unlock_list[0]->val1;
    int rank = league.unlock_list[0]->val2;
    return world.say("レベル{0}のリーグで{1}位以上になる", level, rank);
}

// Shows the leagues that are open and the next one, which is locked. Of the one after that, it tells only how to get there.
static void answer(World& world, const MatchLeagueListRequest&, MatchLeagueListResponse& reply) {
    reply.resource = world.resource();
    reply.guide_league = guideOf(world, kLeagueGuide, "guide_league");
    reply.guide_sponser = guideOf(world, kSponsorGuide, "guide_sponsor");

    // Refers to the list in the reply itself. While the loop runs it is in the order of the master
    // data, lowest league first, so last() is the league handled just before.
    auto& shown = reply.league_category_list;
    for (auto& league : world.master().c4->MatchLeague) {
        String name = Format::text("レベル{0}", league->league_id);
        // If 1 and 2 are open and 3 is locked, 3 is still added. At 4 the last one shown is
        // locked, so 4 goes into next_league_info and the loop ends. The reply then lists 3, 2, 1.
        // If the locked league is the last in the master data, next_league_info stays unset.
        bool isAfterLocked = !shown.empty() && !shown.last()->league_list[0]->is_unlock;
        if (isAfterLocked) {
            reply.next_league_info = New<SSvLeagueNextGradeInfo>();
            reply.next_league_info->is_valid = 1;
            reply.next_league_info->category_name = name;
            reply.next_league_info->unlock_info = wayInto(world, *league);
            break;
        }

        const Honour& honour = honourOf(world, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, league->league_id);
        auto info = New<SSvLeagueInfo>();
        info->league_id = league->league_id;
        info->is_unlock = isOpen(world.career(), *league);
        info->best_rank = honour.best;
        // best tells the best rank so far, but the first prize depends on the number of wins.
        info->is_gain_first_prize = honour.wins > 0;
        info->sponser_id_list = sponsorsIn(world.master(), league->league_id);

        // Each category holds exactly one league. The test for a locked league reads
        // league_list[0], so a category must not stay empty.
        shown.add(New<SSvLeagueCategoryInfo>());
        shown.last()->category_name = name;
        shown.last()->league_list = {info};
    }

    // The highest league comes first.
    std::reverse(shown.begin(), shown.end());
}

static void answer(World& world, const MatchLeagueEntryRequest& request, MatchLeagueEntryResponse& reply) {
    // The schedule must be waiting for this action. Checked first, before the sponsor, the league
    // or the season is touched.
    requireAction(world, GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_ENTRY);
    // Both halves matter: the league has to be open to this career, and the sponsor has to be one
    // that this league offers, as in the list sent by MatchLeagueListRequest.
    if (!isOpen(world.career(), world.master().league(request.league_id)) ||
        !sponsorsIn(world.master(), request.league_id).contains(request.sponser_id))
        refuse("DATA_NOT_EXIST", "この大会には参加できません。");

    dropStoryOfSeason(world);  // the story that ended the last season, if the user hasn't heard it
    signSponsor(world, request.sponser_id);

    world.career().club->league_id = request.league_id;
    auto rivals = rivalsIn(world, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, request.league_id);
    rivals.resize(kLeagueClubs - 1);  // with the user's club, the league is full
    beginSeason(world.career(), rivals, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, kSeasonWeeks);
    // Read last, so that the reply includes what the sponsor and the new season have changed.
    reply.resource = world.resource();
}

// Shows all leagues of the second career, and which sponsors each has: a higher league has one more.
static void answer(World& world, const ZIzavMatchLeagueListRequest&, ZIzavMatchLeagueListResponse& reply) {
    // In the second career, league_id of the club holds its tier, from 1 to kTiers.
    int ownTier = world.career().club->league_id;
    reply.resource = world.resource();
    reply.league_category_list = {New<SSvZMLeagueCategoryInfo>()};

    // Counts down, so the highest league comes first without reversing the list.
    for (int tier = kTiers; tier >= 1; --tier) {
        auto info = New<SSvZMLeagueInfo>();
        info->league_id = tier;
        // Only the club's own tier can be entered. Lower ones are locked as well, which is why
        // there are two texts.
        info->is_lock = tier != ownTier;
        info->lock_info = tier > ownTier ? "下のリーグで2位以内に入ると昇格します。" : "上のリーグに所属しています。";
        info->is_gain_first_prize = honourOf(world, GameDef::MATCH_CATEGORY_ZIZAV_SCHE_LEAGUE, tier).wins > 0;

        info->join_npc_team_list = joinNpcTeamsOf(rivalsOfTier(world, tier));
        for (int tierOfSponsor = 1; tierOfSponsor <= kTiers; ++tierOfSponsor) {
            auto lock = New<SSvZMSponsorLock>();
            // Ids of these sponsors follow each other: kSecondCareerSponsors + 1 belongs to tier
            // 1, and so on up to kTiers. The entry below subtracts the same base to get the tier
            // back.
            lock->sponsor_id = kSecondCareerSponsors + tierOfSponsor;
            // Compared with the league being listed, not with the club's own. The league of tier 2
            // shows the sponsors of tiers 1 and 2 as unlocked and the higher ones as locked.
            lock->is_unlock = tierOfSponsor <= tier;
            lock->unlock_condition = "上のリーグに昇格すると契約できます。";
            info->sponsor_lock_list.add(lock);
        }

        // All tiers go into the single category made above, unlike the first career, where each
        // league has its own.
        reply.league_category_list[0]->league_list.add(info);
    }
}

static void answer(World& world, const ZIzavMatchLeagueEntryRequest& request, ZIzavMatchLeagueEntryResponse& reply) {
    requireAction(world, GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_LEAGUE_ENTRY);
    int ownTier = world.career().club->league_id;
    int tierOfSponsor = request.sponser_id - kSecondCareerSponsors;
    // With ownTier 2, base + 1 and base + 2 pass, while base + 3 is refused. The lower bound turns
    // away ids at or below the base, which would give a tier of 0 or less.
    bool isSponsorOpen = tierOfSponsor >= 1 && tierOfSponsor <= ownTier;
    // The league must be the club's own tier exactly, which matches is_lock in the list.
    if (request.league_id != ownTier || !isSponsorOpen) refuse("DATA_NOT_EXIST", "この大会には参加できません。");
    // Signed before the season begins, as in the first career.
    signSponsor(world, request.sponser_id);
    beginSeasonOfSecondCareer(world);
    reply.resource = world.resource();
}

// ---- Cups

static Array<Ref<SSvCupInfo>> cupsOf(World& world) {
    // Offers the cups of the club's current league only. MatchCupEntryRequest checks against the
    // same cup_id_list, so a change to one must be made in the other, or users see cups that they
    // can't enter.
    return leagueOf(world.career(), world.master()).cup_id_list.map([&](int id) {
        const Honour& honour = honourOf(world, GameDef::MATCH_CATEGORY_SCHE_CUP, id);
        auto cup = New<SSvCupInfo>();
        cup->cup_id = id;
        cup->best_cup_result = honour.best;
        cup->is_gain_first_prize = honour.wins > 0;
        cup->join_npc_team_list = entrantsOf(world, GameDef::MATCH_CATEGORY_SCHE_CUP, id);
        return cup;
    });
}

static void answer(World& world, const MatchCupListRequest&, MatchCupListResponse& reply) {
    reply.cup_info_list = cupsOf(world);
    reply.guide = guideOf(world, kCupGuide, "guide_cup");
    reply.is_skippable = 1;
}

static void answer(World& world, const MatchCupListForAutoSettingRequest&, MatchCupListForAutoSettingResponse& reply) {
    reply.cup_info_list = cupsOf(world);
}

static void answer(World& world, const MatchCupEntryRequest& request, MatchCupEntryResponse&) {
    if (!leagueOf(world.career(), world.master()).cup_id_list.contains(request.cup_id))
        refuse("DATA_NOT_EXIST", "この大会には参加できません。");
    enterCompetition(world, GameDef::MATCH_CATEGORY_SCHE_CUP, request.cup_id);
}

// The user enters no cup.
static void answer(World& world, const UserEntrySkipStepMatchIdxRequest&, UserEntrySkipStepMatchIdxResponse& reply) {
    // Must come before passWeek, which moves the career on, so that a week is passed only while
    // the schedule waits for a cup entry.
    requireAction(world, GameDef::SCHEDULE_ACTION_TYPE_CUP_ENTRY);
    passWeek(world);
}

// ---- Special matches of the club

static void answer(World& world, const MatchSpClubQualifyListRequest&, MatchSpClubQualifyListResponse& reply) {
    reply.sp_club_cup_info_list =
        world.master().c4->MatchSpClubCup.map([&](auto& cup) { return clubCupInfo(world, cup->sp_club_cup_id); });
}

static void answer(World& world, const MatchSpClubQualifyEntryRequest& request, MatchSpClubQualifyEntryResponse& reply) {
    // Asks the same clubCupInfo that fills the list, so the entry follows the flag that the user
    // was shown.
    if (!clubCupInfo(world, request.id)->is_enable_entry) refuse("DATA_NOT_EXIST", "この大会には参加できません。");
    enterCompetition(world, GameDef::MATCH_CATEGORY_SP_CLUB_QUALIFY, request.id);
}

static void answer(World& world, const MatchSpLoserCupListRequest&, MatchSpLoserCupListResponse& reply) {
    constexpr int kCategory = GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE;
    reply.loser_cup_info = New<SSvMatchSpLoserCupInfo>();
    auto& info = *reply.loser_cup_info;
    // Only the first row of the table is used, so it must have one. Its id is the one that the
    // honours, the grade and the entrants are looked up by.
    int id = world.master().c4->MatchSpLoserCup[0]->sp_loser_cup_id;
    info.sp_loser_cup_id = id;
    info.best_rank = honourOf(world, kCategory, id).best;
    info.is_gain_first_prize = honourOf(world, kCategory, id).wins > 0;
    info.ave_grade = competitionOf(world, kCategory, id).grade;
    info.join_npc_team_list = entrantsOf(world, kCategory, id);
    reply.is_skippable = 1;
}

static void answer(World& world, const MatchSpLoserCupEntryRequest& request, MatchSpLoserCupEntryResponse& reply) {
    enterCompetition(world, GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE, request.id);
}

static void answer(World& world, const UserEntrySkipSpMatchRequest& request, UserEntrySkipSpMatchResponse& reply) {
    constexpr int kToSeasonsEnd = 2;
    requireAction(world, GameDef::SCHEDULE_ACTION_TYPE_SPLOSER_ENTRY);
    // One week passes whatever the type is; the type only decides whether more follow.
    passWeek(world);
    // For the season's end, weeks go on passing until the counter is back at 0. If the week passed
    // above has already brought it to 0, the loop doesn't run, and the new season isn't skipped.
    if (request.type != kToSeasonsEnd) return;
    while (world.career().week > 0) passWeek(world);  // the next season begins with week 0
}

// ---- The matches

#define STAGE(Name, category)                                                                                 \
    static void answer(World& world, const Name##MenuRequest& request, Name##MenuResponse& reply) {           \
        announceCupStage(world, GameDef::MATCH_CATEGORY_##category, request, reply);                          \
    }                                                                                                         \
    static void answer(World& world, const Name##MatchExecRequest& request, Name##MatchExecResponse& reply) { \
        playCupStage(world, GameDef::MATCH_CATEGORY_##category, request, reply);                              \
    }                                                                                                         \
    static void answer(World& world, const Name##MatchResultRequest&, Name##MatchResultResponse& reply) {     \
        reportMatch(world, GameDef::MATCH_CATEGORY_##category, reply);                                        \
    }

// Each line defines three answers, for the menu, the match and its result. The first name is glued
// to the types of requests and replies, the second to the category: MatchCup and SCHE_CUP give
// MatchCupMenuRequest and GameDef::MATCH_CATEGORY_SCHE_CUP. The compiler can't tell whether the
// two belong together, so a wrong category would build and run the matches of another competition.
// The result takes nothing from its request; reportMatch gets only the world and the category to
// find the match by.
STAGE(MatchCup, SCHE_CUP)
STAGE(MatchSpClubQualify, SP_CLUB_QUALIFY)
STAGE(MatchSpClubFinalLeague, SP_CLUB_FINAL_LEAGUE)
STAGE(MatchSpClubFinalCup, SP_CLUB_FINAL_CUP)
STAGE(MatchSpNationalQualify, SP_NATIONAL_QUALIFY)
STAGE(MatchSpNationalFinalLeague, SP_NATIONAL_FINAL_LEAGUE)
STAGE(MatchSpNationalFinalCup, SP_NATIONAL_FINAL_CUP)
STAGE(MatchSpLoserCup, SP_LOSER_LEAGUE)
STAGE(ZIzavMatchCrownsCup, ZIZAV_CROWNS)
STAGE(ZIzavMatchZevazaQualify, ZIZAV_ZEVAZA_QUALIFY)
STAGE(ZIzavMatchZevazaFinalCup, ZIZAV_ZEVAZA_FINAL)

ANSWERS(MatchCalls, MatchSpClubCalls, MatchSpLoserCalls, MatchSpNationalCalls, UserCalls, ZIzavMatchCalls)

}  // namespace sandbox
