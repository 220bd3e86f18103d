// Samples: what each screen of managers, assistants and secretaries needs to be opened on its own.
#include "model/open/HumanResource.h"
#include "api/Deck.h"
#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "api/MasterMatch.h"
#include "api/MatchSpNational.h"
#include "api/Scout.h"
#include "api/SecondMode.h"
#include "api/Staff.h"
#include "api/Team.h"
#include "api/ZIzavHumanRsrc.h"
#include "common/RecordJson.h"
#include "model/ext/Assistant.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"
#include "model/features/Models.h"
#include "model/open/SecondCareer.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

// Fills the builders of the manager and scout screens, mostly with replies of the server. The
// small helpers at the top each make a request and hand on the part that the samples share; they
// keep nothing between calls, so a sample that needs matching values holds the reply in a
// variable. Only the national team sample puts its records together by hand, on top of the base
// data. Lists are indexed without a check, so the account needs scouts, an offer and managers.
static auto scouting() { return fetch(HumanRsrc::HRPlayerScoutListViewRequest::Create()); }
static auto offer() { return fetch(HumanRsrc::HRHeadcoachOfferRequest::Create())->offer_list[0]; }
static auto managers() {
    constexpr int kBeforeNoMatch = 0;
    return fetch(Team::TeamHeadcoachListRequest::Create(kBeforeNoMatch))->hc_list;
}

static Ref<SSvTeamDeckData> activeDeck() {
    auto top = fetch(Team::TeamTopRequest::Create({}));
    return DeckOf(top->deck_list, top->active_deck_idx);
}

SAMPLE(ScoutLevel::Builder) { builder.mExpects = scouting()->scout_info->expect; }
SAMPLE(ManagerDetail::Builder) {
    // Index 4 is the fifth entry, so the list must hold at least five managers.
    constexpr int kWithPolicy = 4;  // the first one who has a policy, which the window explains
    builder.mManagerData = New<ClManagerData>(managers()[kWithPolicy]);
}
SAMPLE(ManagerCoachChange::Builder) { builder.mOrgTopDeck = activeDeck(); }

SAMPLE(ScoutAgreementDetail::Builder) {
    builder.mScout = scouting()->scout_list[0];
    // Taken from the scout already in the builder, so the player surely belongs to that scout's
    // line-up.
    builder.mScoutPlayer = builder.mScout->lineup_list[0];
}

SAMPLE(HumanRsrcLineup::Builder) {
    auto scout = scouting()->scout_list[0];
    // The window takes gacha entries, not scout candidates, so each candidate is wrapped in one.
    // The scout's recommendation becomes the mark for new players.
    builder.mLineupList = scout->lineup_list.map([](auto& candidate) {
        auto entry = New<SSvGachaLineupPlayer>();
        entry->player = candidate->player_detail;
        entry->is_new = candidate->recommend;
        return entry;
    });

    // The list can have managers, too.
    builder.mLineupList.add(New<SSvGachaLineupPlayer>());
    // This entry gets a manager and no player, the reverse of the mapped ones, so that both kinds
    // of row appear.
    builder.mLineupList.last()->headcoach = managers()[0];
    builder.mNote = T("scout_player_caution");
}

SAMPLE(ManagerChange::Builder) {
    builder.mOrgTopDeck = activeDeck();
    // The change goes from the manager of the active deck to the last one in the list.
    builder.mBeforeBaseData = GetHeadCoachBase(builder.mOrgTopDeck->hc_id);
    builder.mAfterBaseData = GetHeadCoachBase(managers().last());
}

SAMPLE(ManagerConfirmation::Builder) {
    builder.mOfferManager = offer();
    builder.mManagerData = New<ClManagerData>(builder.mOfferManager);
}

SAMPLE(InaugurationRequest::Builder) {
    using namespace MatchSpNational;
    constexpr int kCup = 1;
    auto cup = New<SSvMatchSpNationalCupInfo>();
    cup->sp_national_cup_id = kCup;
    cup->intlc_banner_name = "banner_sp_national_0000001";
    // Each playable country of the cup gets the same made-up progress, 120 of 300 points at level
    // 3, and then its own id and name.
    cup->country_list = ExtGetCountryPlayableBase(kCup)->country_list.map([](auto& playable) {
        auto country = wire::fromJson<SSvMatchSpNationalCountry>(
            R"({"level": 3, "cur_exp_bar_val": 120, "max_exp_bar_val": 300, "call_player_num": 23, "win_count": 1})");
        country->country = playable->country;
        country->name = GetCountryName(playable->country);
        return country;
    });
    // The model starts from an empty reply, so the cup has to be set on it afterwards.
    builder.mModel = New<NationModel>(New<MatchSpNationalCountryListResponse>());
    builder.mModel->UseInfo = cup;
}

SAMPLE(AgentAutoChange::Builder) {
    auto agents = fetch(ZIzavHumanRsrc::ZIzavHRAgentOfferRequest::Create());
    // The agent now in office goes in as the new one, and the first on offer as the old one.
    builder.mOldAgentInfo = agents->agent_list_gb[0];
    builder.mNewAgentInfo = agents->cur_agent_info;
}

}  // namespace Palvo::Samples
