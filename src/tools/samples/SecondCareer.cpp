// Samples: what each screen of the second career needs to be opened on its own.
#include "model/open/SecondCareer.h"
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "api/SecondMode.h"
#include "api/TeamInfo.h"
#include "api/ZIzavHome.h"
#include "model/features/Models.h"
#include "model/open/Development.h"
#include "model/open/Match.h"
#include "scenes/secondcareer/TeamPlayerSlotModel.h"
#include "tools/samples/Common.h"
#include "tools/samples/Sample.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace HttpRequest::ZIzavHome;
using namespace HttpRequest::ZIzavHumanRsrc;
using namespace Scenes;

// Turns to the second career, in which alone most of these screens open, and asks the server there. Some samples only need the
// turn, and leave the answer.
template <class Request, class... Fields>
static auto askInSecondCareer(Fields... fields) {
    // Comes before the request, so that the server is asked in the mode that the answer is for.
    // Nothing here turns the mode back, which is why a sample may call this for the turn alone.
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    // The fields go to Create in the order given, and the call returns only when the reply is
    // there; a refused request throws.
    return fetch(Request::Create(fields...));
}

static auto agents() { return askInSecondCareer<ZIzavHRAgentOfferRequest>(); }
// Asks the server again at each call and takes the first agent of the list, which therefore must
// not be empty.
static auto paidAgent() { return agents()->agent_list_gb[0]; }
static auto tasks() { return askInSecondCareer<ZIzavMatchLeagueTaskListRequest>(); }

// The guide has to go before the model is made from the list, so that the model starts without it.
static auto rentals() {
    auto list = askInSecondCareer<ZIzavTeamPlayerSlotFromKldListRequest>();
    list->guide = nullptr;  // it would lie over the screen
    return New<ZIzavHumanResource::TeamPlayerSlotModel>(*list);
}

// The answer is dropped: the builder stays as it is, and the call only serves to switch the mode.
SAMPLE(ZizavHumanResourceTop::Builder) { askInSecondCareer<ZIzavHRTopRequest>(); }
SAMPLE(ZModAgentContract::Builder) { agents(); }
SAMPLE(ZIzavAgentDetails::Builder) { builder.mSSvZMAgentInfo = paidAgent(); }
SAMPLE(ZIzavLineup::Builder) {
    // Two requests, one after the other: the offers are fetched first, as the line-up is asked for
    // by the id of an agent in them.
    builder.scout_list = askInSecondCareer<ZIzavHRAgentLineupRequest>(paidAgent()->agent_id)->lineup_list;
}
SAMPLE(ZIzavTeamPlayerSlot::Builder) { builder.mModel = rentals(); }
SAMPLE(ZIzavMissionList::Builder) { tasks(); }
SAMPLE(ZIzavYearEndPlayerRelease::Builder) { askInSecondCareer<ZIzavYearEndPaySalaryListRequest>(); }
// Needs neither the server nor the turn to the second career: the type of prize is all that is
// filled.
SAMPLE(ZIzavPrizeDetail::Builder) { builder.mType = PALVO::Server::Define::GameDef::PRIZE_TYPE_CP; }

// The agent of today stands before the change, and the first one on offer after it. Each line
// sends its own request for the offers.
SAMPLE(ZIzavAgentConfirm::Builder) {
    builder.mBeforeBaseDate = agents()->cur_agent_info;
    builder.mAfterBaseDate = paidAgent();
}

SAMPLE(ZIzavScoutProvisionPercentage::Builder) {
    builder.mProvisionPercentage = askInSecondCareer<ZIzavHRAgentProvisionPercentageRequest>(paidAgent()->agent_id);
}

SAMPLE(ZIzavPlayerRental::Builder) {
    builder.mModel = rentals();
    builder.mSelectedSlot = 1;
}

SAMPLE(ThreeButtonDialog::Builder) {
    // The dialog carries the builder of another screen, so that one has to be filled here too,
    // with the player it is about.
    builder.mDetailBuilder = New<AthleteDevelopmentTop2pt2::Builder>();
    builder.mDetailBuilder->mPlayerDetail = player();
}

SAMPLE(ZIzavMissionDetail::Builder) {
    builder.mZIzavMissionModel = New<ZIzavMissionModel>(tasks(), ZIzavMissionModel::TabType::Match);
    // Taken from the model's own data and not from a second call of tasks(), so that the mission
    // and the model belong to the same answer.
    builder.mSSvZMMatchMissionInfo = builder.mZIzavMissionModel->Data->match_mission_list[0];
}

SAMPLE(ZIzavMissionInfo::Builder) {
    builder.mSSvZMMatchMissionInfo = tasks()->match_mission_list[0];
    // Changes just the answer held here; the server isn't told. It needs a mission in the list of
    // the first match.
    builder.mSSvZMMatchMissionInfo->mission_list[0]->clear_flg = 1;
    builder.mSSvMatchTeam = New<SSvMatchTeam>();
    // The new team is empty until this line, which fills it from the fields that both types have
    // in common.
    copySameFields(*builder.mSSvZMMatchMissionInfo, *builder.mSSvMatchTeam);
}

SAMPLE(ZIzavSellConfirm::Builder) {
    auto payroll = askInSecondCareer<ZIzavYearEndPaySalaryListRequest>();
    auto& players = payroll->player_detail_list;
    // Indexes 5 and 6 need a payroll of at least seven players.
    builder.mPlayerList = {players[5], players[6]};  // any two
    builder.mSellPrice = payroll->sell_price_list;
}

// Two clubs go up from each tier but the highest, and two go down from each but the lowest. Any clubs will do.
SAMPLE(LiftUpDownResult::Builder) {
    // Supplies names and emblems for all three tiers. The highest index used below is 11, so at
    // least twelve clubs have to be in the list.
    auto clubs = tasks()->match_mission_list;
    builder.mReviewYearModel = New<TeamInfo::TeamInfoLastYearResultFromDramaResponse>();
    constexpr int kLowest = 0, kHighest = 2, kClubsOfTier = 4;
    for (int tier = kLowest; tier <= kHighest; ++tier) {
        auto result = New<SSvZMLeagueResult>();
        // Makes a new team for each call and adds it to the list passed in; the list has to be a
        // reference, or the result would stay empty.
        auto add = [&](auto& list, int rank, int club) {
            auto team = New<SSvZMLeagueResultTeam>();
            team->rank = rank;
            // Only index 0 is not an NPC, and that index comes up once: in the lowest tier, as the
            // first of the two that go up.
            team->is_npc = club > 0;  // the first one stands for the user's
            team->team_name = clubs[club]->name;
            team->emblem_country_id = clubs[club]->emblem_country_id;
            list.add(team);
        };

        // Each tier has four indexes of its own, so no club appears twice. Tier 0 starts at 0 and
        // uses 0 and 1; tier 1 starts at 4 and uses 4 to 7; tier 2 starts at 8 and uses 10 and 11.
        int first = tier * kClubsOfTier;
        if (tier < kHighest) {
            add(result->division_up_list, 1, first);
            add(result->division_up_list, 2, first + 1);
        }
        if (tier > kLowest) {
            add(result->division_down_list, 9, first + 2);
            add(result->division_down_list, 10, first + 3);
        }
        // The loop runs upwards, so the list holds the lowest tier first and the highest last.
        builder.mReviewYearModel->league_result_list.add(result);
    }
}

}  // namespace Palvo::Samples
