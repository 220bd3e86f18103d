// Players and staff who come and go.
#include "sandbox/server/rules/HumanResource.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Tutorial.h"
#include "api/ZIzavHumanRsrc.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Photo.h"
#include "sandbox/server/rules/Secretary.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;
using namespace Palvo::HttpRequest::Tutorial;
using namespace Palvo::HttpRequest::ZIzavHumanRsrc;

namespace sandbox {

// Home passes its own lesson numbers to the same guideOf, so a new guide needs a number that
// neither place uses.
constexpr int kAbroadGuide = 360, kScoutGuide = 361, kOfferGuide = 362, kRentalGuide = 363;

static void answer(World& world, const HRTopRequest&, HRTopResponse& reply) {
    reply.resource = world.resource();
    reply.menu_badge_list = badges(world);
    reply.campaign_end_ts = photoCampaignEnd(world);
    constexpr int kAbroad = GameDef::MENU_LOCK_TYPE_LOANDEAL;
    // True only between the opening of the menu and the user's finding it: before that there is
    // nothing to show, and afterwards he knows the way.
    bool isAbroadNews = isOpen(world, kAbroad) && !isMenuFound(world, kAbroad);
    if (isAbroadNews) reply.guide_lmtransfer = guideOf(world, kAbroadGuide, "guide_hr");
    // The players of the second club are pointed out to a user who has already been there.
    if (isMenuFound(world, GameDef::MENU_LOCK_TYPE_ZIZAV)) reply.guide_zizav = guideOf(world, kRentalGuide, "guide_hr_rental");
}

// ---- Scouting, in both careers and their tutorials

template <class Reply>
static void showScouting(World& world, Reply& reply) {
    // A template because the replies that share these three fields are separate types. Handlers
    // that change something call it afterwards, so that the resources and the list are the new
    // ones.
    reply.resource = world.resource();
    reply.scout_info = scoutInfo(world);
    reply.scout_list = showScouts(world);
}

static void answer(World& world, const HRPlayerScoutListViewRequest&, HRPlayerScoutListViewResponse& reply) {
    showScouting(world, reply);
    reply.uniform = world.career().uniform;
    reply.menu_badge_list = badges(world);
    reply.guide = guideOf(world, kScoutGuide, "guide_scout");
}

static void answer(World& world, const HRPlayerScoutLineupViewRequest& request, HRPlayerScoutLineupViewResponse& reply) {
    auto scouts = showScouts(world);
    // The id in the request is a scout's, not a player's. The reference points into the list built
    // one line above, which therefore has to be kept in a variable until the players are copied
    // out.
    auto& found = rowOf(scouts, &SSvScout::scout_id, request.id).lineup_list;
    // Passes on only the player of each lineup entry and drops whatever else the entry holds.
    reply.lineup_player_list = found.map([](auto& one) { return one->player_detail; });
}

static void answer(World& world, const HRPlayerScoutExecRequest& request, HRPlayerScoutExecResponse& reply) {
    // Signing comes first: the scouting data that follows then shows what is left after it.
    signCandidate(world, request.luid);
    showScouting(world, reply);
    reply.skit = skit(world, "signed");
}

static void answer(World& world, const ZIzavHRPlayerScoutExecRequest& request, ZIzavHRPlayerScoutExecResponse& reply) {
    // Runs the handler for HRPlayerScoutExecRequest, so a change to signing there also reaches the
    // second career.
    answerAs<HRPlayerScoutExecRequest>(world, request, reply);
}

static void answer(
    World& world, const TutorialHRPlayerScoutListViewRequest& request, TutorialHRPlayerScoutListViewResponse& reply) {
    // The tutorial sees the same list as the usual screen, built by the same handler.
    answerAs<HRPlayerScoutListViewRequest>(world, request, reply);
}

static void answer(World& world, const TutorialHRPlayerScoutExecRequest& request, TutorialHRPlayerScoutExecResponse& reply) {
    // The signing is a real one, made by the usual handler. Only the tutorial's own skits are
    // added to its reply afterwards.
    answerAs<HRPlayerScoutExecRequest>(world, request, reply);
    reply.tutorial_skit_list = tutorialSkits(world);
}

// ---- Managers

template <class Reply>
static void showManagers(World& world, Reply& reply) {
    reply.resource = world.resource();
    reply.offer_list = showOffers(world);
    // The manager of the active deck alone: other decks may have other managers, and this reply
    // doesn't mention them.
    reply.hc_id = deckOf(world.career(), world.career().active_deck_idx)->hc_id;
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const HRHeadcoachOfferRequest&, HRHeadcoachOfferResponse& reply) {
    showManagers(world, reply);
    reply.guide = guideOf(world, kOfferGuide, "guide_offer");
}

static void answer(World& world, const HRHeadcoachOfferExecRequest& request, HRHeadcoachOfferExecResponse& reply) {
    // Returns the id of the manager taken on, which the lookup below needs, since the request
    // names only the offer. It runs before showManagers so that offers and resources are read
    // after the change.
    int manager = takeOffer(world, request.id);
    // Tells just the first formation combo in the manager's master data, even if he has several.
    reply.formation_combo_id = world.master().headcoach(manager).formation_combo_list.get(0);
    showManagers(world, reply);
    reply.skit = skit(world, "hired");
}

// ---- The secretary

static void answer(World& world, const SecretarySelectListRequest&, SecretarySelectListResponse& reply) {
    reply.secretary_list = secretaries(world);
    // The list doesn't mark who is serving now, so her id and model go beside it.
    reply.cur_secretary_id = secretaryOf(world).id;
    reply.cur_secretary_model_id = secretaryOf(world).model;
}

static void answer(World& world, const SecretarySelectExecRequest& request, SecretarySelectExecResponse&) {
    appointSecretary(world, request.secretary_id);
}

ANSWERS(HumanRsrcCalls, TutorialCalls, ZIzavHumanRsrcCalls)

}  // namespace sandbox
