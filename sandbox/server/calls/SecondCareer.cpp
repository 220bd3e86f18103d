// What only the second career has: its tutorial, agents, rentals, tasks and the end of its year.
#include "sandbox/server/rules/SecondCareer.h"
#include "api/Common.h"
#include "api/HumanRsrc.h"
#include "api/SecondMode.h"
#include "api/TeamEdit.h"
#include "api/Tutorial.h"
#include "api/ZIzavCommon.h"
#include "api/ZIzavHome.h"
#include "api/ZIzavTutorial.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Agents.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Tasks.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;
using namespace Palvo::HttpRequest::Tutorial;
using namespace Palvo::HttpRequest::ZIzavCommon;
using namespace Palvo::HttpRequest::ZIzavHome;
using namespace Palvo::HttpRequest::ZIzavHumanRsrc;
using namespace Palvo::HttpRequest::ZIzavTutorial;

namespace sandbox {

// By these numbers, a career remembers which guides and stories the user has seen.
constexpr int kAgentGuide = 541, kRentalGuide = 542, kTaskGuide = 543, kSalaryGuide = 544, kGuestStory = 545;

// The year ends when the user comes home from its review. If the game closes before that, the review is shown again.
static void answer(World& world, const ZIzavHomeRequest& request, ZIzavHomeResponse& reply) {
    // A non-empty next_tiers marks a year under review. It has to be empty again once endYear is
    // through, or the next visit home would end another year.
    bool isInReview = !secondCareer(world).next_tiers.empty();
    if (isInReview) endYear(world);

    // This comes after endYear, so the home page is built from the new year's state. The two
    // fields below are then set on top of the common answer.
    answerAs<Common::HomeRequest>(world, request, reply);
    reply.is_return_kld_home = !isOpen(world, GameDef::MENU_LOCK_TYPE_ZIZAV);  // sends back whoever comes too early
    reply.mission_comp_num = medalsOf(world);                                  // one for each task that has been done

    // Zero means that no agent has left. Whatever every home reply needs must be set above the
    // return, since the lines after it run only when an agent has been replaced.
    int departed = takeDepartedAgent(world);
    if (!departed) return;
    reply.switch_agent = 1;
    reply.old_agent_info = describe(world, agentOf(departed));
    reply.new_agent_info = describe(world, currentAgent(world));
}

// ---- The tutorial

enum TutorialSeq { Done, ToClub, ToScout, ToEnd };  // the part that comes next

// The tutorial never goes back, nor begins again.
static void advanceTutorial(World& world, TutorialSeq seq) {
    int& now = secondCareer(world).tutorial_seq;
    // The larger number wins: at ToClub (1), a call with ToScout (2) gives 2, while at ToEnd (3)
    // the same call leaves 3. Done is 0, so without the check std::max would start a finished
    // tutorial again.
    if (now != Done) now = std::max<int>(now, seq);
}

// Defines an answer that leaves all the work to the one for another request. Call is given without
// its ending, as the macro appends Request and Response; Other is the full name of a request type.
#define ANSWER_AS(Call, Other)                                                              \
    static void answer(World& world, const Call##Request& request, Call##Response& reply) { \
        answerAs<Other>(world, request, reply);                                             \
    }

// The tutorial's home goes straight to the common one, and so skips what ZIzavHome adds for the
// year's end and a departed agent. The scout list, in contrast, goes through the second career's
// own list below.
ANSWER_AS(ZIzavTutorialHome, Common::HomeRequest)
ANSWER_AS(ZIzavTutorialTeamEditMenu, TutorialTeamEditMenuRequest)
ANSWER_AS(ZIzavTutorialTeamEditNameSet, TutorialTeamEditNameSetRequest)
ANSWER_AS(ZIzavTutorialTeamEditEmblemSet, TutorialTeamEditEmblemSetRequest)
ANSWER_AS(ZIzavTutorialTeamEditUniformSet, TutorialTeamEditUniformSetRequest)
ANSWER_AS(ZIzavTutorialHRPlayerScoutListView, ZIzavHRPlayerScoutListViewRequest)

static void answer(World& world, const ZIzavTutorialTeamEditFixRequest& request, ZIzavTutorialTeamEditFixResponse& reply) {
    // The main career's tutorial does the naming of the club. The skits are fetched last, from a
    // world in which the step to ToScout is already recorded.
    answerAs<TutorialTeamEditFixRequest>(world, request, reply);
    markMenuFound(world, GameDef::MENU_LOCK_TYPE_ZIZAV);  // the user needn't be told any more that there is a second career
    advanceTutorial(world, ToScout);
    reply.tutorial_skit_list = secondTutorialSkits(world);
}

static void answer(
    World& world, const ZIzavTutorialHRPlayerScoutExecRequest& request, ZIzavTutorialHRPlayerScoutExecResponse& reply) {
    // The signing must come first: the end of this method takes the last player of the career for
    // the one just signed.
    answerAs<HRPlayerScoutExecRequest>(world, request, reply);
    advanceTutorial(world, ToEnd);
    reply.tutorial_skit_list = secondTutorialSkits(world);

    constexpr int kAfterSigning = 8;  // a phase
    // The list must have a row of this phase, with a skit in it. The story is held by reference,
    // so introduce works on the very skit that the row points to, not on a copy.
    auto& story = *rowOf(reply.tutorial_skit_list, &SSvTutorialSkit::phase, kAfterSigning).skit;
    introduce(world, story, world.career().players.last()->d_id);
}

static void answer(World& world, const ZIzavTutorialPlayClearRequest&, ZIzavTutorialPlayClearResponse&) {
    // Set directly, because advanceTutorial can't do it: Done is 0, the lowest value, and would
    // lose against any part still running.
    secondCareer(world).tutorial_seq = Done;
}

// ---- Agents

static void answer(World& world, const ZIzavHRTopRequest&, ZIzavHRTopResponse& reply) {
    reply.resource = world.resource();
    reply.menu_badge_list = badges(world);
    reply.total_salary = totalSalary(world);
}

static void answer(World& world, const ZIzavHRPlayerScoutListViewRequest& request, ZIzavHRPlayerScoutListViewResponse& reply) {
    // The main career's answer is the basis, and the lines below correct it. If it came after
    // them, it could bring its guide back. The tutorial's scout list is answered by this method
    // too.
    answerAs<HRPlayerScoutListViewRequest>(world, request, reply);
    reply.agent_info = describe(world, currentAgent(world));
    reply.guide = nullptr;  // it explains the scouts of the main career
}

// Shared by the offer and the hiring, whose replies have the same fields but different classes.
// The agents are split by the currency that pays for them, CP or the second career's coin.
template <class Reply>
static void showAgents(World& world, Reply& reply) {
    reply.resource = world.resource();
    reply.agent_list_gb = agentsFor(world, GameDef::PRIZE_TYPE_CP);
    reply.agent_list_zmcoin = agentsFor(world, GameDef::PRIZE_TYPE_ZIZAV_COIN);
    reply.cur_agent_info = describe(world, currentAgent(world));
}

static void answer(World& world, const ZIzavHRAgentOfferRequest&, ZIzavHRAgentOfferResponse& reply) {
    showAgents(world, reply);
    reply.guide = guideOf(world, kAgentGuide, "guide_agents");
}

static void answer(World& world, const ZIzavHRAgentOfferExecRequest& request, ZIzavHRAgentOfferExecResponse& reply) {
    // Hiring comes before showAgents, so the resources, both lists and the current agent in the
    // reply are those after the deal.
    hireAgent(world, request.id);
    showAgents(world, reply);
}

static void answer(World& world, const ZIzavHRAgentLineupRequest& request, ZIzavHRAgentLineupResponse& reply) {
    // Counts down through 5, 4 and 3, so the best clients head the list. Those of rarity 2 or less
    // are left out.
    constexpr int kBest = 5, kLeastShown = 3;
    for (int rarity = kBest; rarity >= kLeastShown; --rarity)
        for (int id : clientsOf(agentOf(request.agent_id), rarity)) reply.lineup_list.add(displayOf(world, id));
}

static void answer(
    World& world, const ZIzavHRAgentProvisionPercentageRequest& request, ZIzavHRAgentProvisionPercentageResponse& reply) {
    reply.provision_percentage = {oddsOf(world, agentOf(request.agent_id))};
}

// ---- Rentals, both ways

static Ref<SSvSkitInfo> welcomeOfFirstGuest(World& world) {
    // No story means no welcome, and then nothing is marked either. Both careers use this after
    // borrowing, with the same number.
    auto story = guideOf(world, kGuestStory, "guest");
    if (!story) return nullptr;
    world.career().guides_seen.add(kGuestStory);  // marked here, since the client reports only guides as seen, and no stories
    return story->skit;
}

static void answer(World& world, const ZIzavTeamPlayerSlotFromKldListRequest&, ZIzavTeamPlayerSlotFromKldListResponse& reply) {
    // Here the fields fit the reply as they are. The main career's replies need showRentalsInMain
    // instead, because their slots have another class.
    copySameFields(*rentalsToShow(world), reply);
    reply.guide = guideOf(world, kRentalGuide, "guide_rental");
}

static void answer(
    World& world, const ZIzavTeamPlayerSlotFromKldSetRequest& request, ZIzavTeamPlayerSlotFromKldSetResponse& reply) {
    // The loan is made before the list is built, so the reply shows its result. The welcome comes
    // last: should borrow refuse, the story isn't marked as seen for a guest who never came.
    borrow(world, request.uid, request.idx);
    copySameFields(*rentalsToShow(world), reply);
    reply.skit = welcomeOfFirstGuest(world);
}

static void answer(
    World& world, const ZIzavTeamPlayerSlotFromKldResetRequest& request, ZIzavTeamPlayerSlotFromKldResetResponse& reply) {
    sendBack(world, request.uid);
    copySameFields(*rentalsToShow(world), reply);
}

// Turns the common description of the rentals into the main career's form. Its list, set and reset
// calls all end here, so a change of the slots' class concerns only this place.
template <class Reply>
static void showRentalsInMain(World& world, Reply& reply) {
    auto all = rentalsToShow(world);
    // std::exchange takes the slots out and leaves an empty list behind, which is why it must
    // stand before copySameFields.
    auto slots = std::exchange(all->slot_list, {});  // these have another class here, and can't be copied as they are
    copySameFields(*all, reply);
    reply.player_list_zizav = all->player_list_kld;  // whom the other career can lend: here that is the second one
    // Each slot becomes a new row that takes over the fields both classes share. A field that only
    // one of them has is not carried over.
    reply.slot_list = slots.map([](auto& slot) {
        auto same = New<SSvRentalZMPlayer>();
        copySameFields(*slot, *same);
        return same;
    });
}

static void answer(World& world, const TeamPlayerSlotFromZIzavListRequest&, TeamPlayerSlotFromZIzavListResponse& reply) {
    showRentalsInMain(world, reply);
    // The number is the same as in the second career's list, but another guide stands behind it.
    reply.guide = guideOf(world, kRentalGuide, "guide_rental_main");
}

static void answer(World& world, const TeamPlayerSlotFromZIzavSetRequest& request, TeamPlayerSlotFromZIzavSetResponse& reply) {
    borrow(world, request.uid, request.idx);
    showRentalsInMain(world, reply);
    reply.skit = welcomeOfFirstGuest(world);
}

static void answer(
    World& world, const TeamPlayerSlotFromZIzavResetRequest& request, TeamPlayerSlotFromZIzavResetResponse& reply) {
    sendBack(world, request.uid);
    showRentalsInMain(world, reply);
}

// ---- Tasks

static void answer(World& world, const ZIzavMatchLeagueTaskListRequest&, ZIzavMatchLeagueTaskListResponse& reply) {
    showTasks(world, reply);
    reply.guide = guideOf(world, kTaskGuide, "guide_tasks");
}

static void answer(World& world, const ZIzavMatchLeagueTaskReceiveRequest& request, ZIzavMatchLeagueTaskReceiveResponse& reply) {
    // The reward is handed out before the tasks are shown, so the list reflects it. Unlocks below
    // follow the same order.
    receiveTaskReward(world, request.team_id, request.idx);
    showTasks(world, reply);
}

static void answer(World& world, const ZIzavUnlockRequest& request, ZIzavUnlockResponse& reply) {
    claimUnlock(world, request.idx);
    showTasks(world, reply);
}

// ---- The year's end

template <class Reply>
static void showPayroll(World& world, Reply& reply) {
    // Both the first view of the payroll and each release of players end here, so the client gets
    // the whole picture anew every time. Whatever changes money or players has to run before it.
    reply.resource = world.resource();
    reply.player_detail_list = world.career().players;
    reply.rental_list = rentedPlayers(world);
    reply.player_uid_list_in_national = playersInNationalTeam(world);
    // One row for each player, matched by uid. Only coins count towards the price: prizes of 30
    // coins, 20 coins and 5 CP would make it 50. A player whose prizes hold no coins keeps the
    // row's initial value.
    reply.sell_price_list = world.career().players.map([&](auto& player) {
        auto price = New<SSvZMPlayerSellPrice>();
        price->uid = player->uniq_id;
        for (auto& prize : retirePrizes(world, *player))
            if (prize->type == GameDef::PRIZE_TYPE_ZIZAV_COIN) price->zizav_coin += prize->num;
        return price;
    });
}

static void answer(World& world, const ZIzavYearEndPaySalaryListRequest&, ZIzavYearEndPaySalaryListResponse& reply) {
    coverDeficit(world);  // or a club that has nobody to release couldn't end its year
    showPayroll(world, reply);
    reply.club_info_simple = New<SSvClubInfoSimple>();
    copySameFields(*world.career().club, *reply.club_info_simple);
    reply.player_max = kMostPlayers;
    reply.uniform = world.career().uniform;
    reply.guide = guideOf(world, kSalaryGuide, "guide_salary");
}

static void answer(World& world, const ZIzavYearEndPlayerRetireRequest& request, ZIzavYearEndPlayerRetireResponse& reply) {
    // Releasing comes before coverDeficit, so that the deficit is judged by the payroll that is
    // left, and showPayroll comes last to show the outcome of both.
    releasePlayers(world, request.uids);
    coverDeficit(world);  // by now there may be nobody left to release
    showPayroll(world, reply);
}

static void answer(World& world, const ZIzavYearEndPaySalaryExecRequest&, ZIzavYearEndPaySalaryExecResponse& reply) {
    // Has to come before the result view, which reviews the year only when is_paid is set.
    paySalaries(world);
    reply.resource = world.resource();
}

// The review is kept in the career, and the year itself ends only at the next visit home. While
// is_paid stays set, each request runs reviewYear again, so that must bear being repeated.
static void answer(World& world, const ZIzavYearEndResultViewRequest&, ZIzavYearEndResultViewResponse& reply) {
    // The year is over once its salaries are paid. Before that, the review of the last one is shown.
    if (secondCareer(world).is_paid) reviewYear(world);
    // A career without any review yet is turned away here. The next line relies on that, as it
    // dereferences the review.
    if (!secondCareer(world).review) refuse("TEAM_INFO_LEAGUE_DATA_NOT_FOUND", "昨シーズンの記録はありません。");
    copySameFields(*secondCareer(world).review, reply);
}

ANSWERS(HumanRsrcCalls, ZIzavCommonCalls, ZIzavHomeCalls, ZIzavHumanRsrcCalls, ZIzavTutorialCalls)

}  // namespace sandbox
