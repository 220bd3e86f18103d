// Draws, the box and the ticket exchanges.
#include "sandbox/server/rules/Gacha.h"
#include "api/Scout.h"
#include "api/Tutorial.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/GachaBox.h"
#include "sandbox/server/rules/GachaExchange.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;
using namespace Palvo::HttpRequest::Tutorial;

namespace sandbox {

static Ref<SSvScoutBannerInfo> scoutBanner(const char* picture, const char* message) {
    auto info = New<SSvScoutBannerInfo>();
    info->scout_message = message;
    info->scout_banner = New<SSvBanner>();
    info->scout_banner->image = picture;
    return info;
}

// The answers to a draw, to a reset of the box and to the tutorial's list run this one too,
// through `answerAs`. A change here therefore reaches their replies as well.
static void answer(World& world, const GachaRequest&, GachaResponse& reply) {
    reply.player_now = world.career().players.size();
    reply.player_max = kMostPlayers;
    reply.resource = world.resource();
    reply.gacha_list = gachasOnOffer(world);
    reply.ticket_gacha_list = gachasForTickets(world);
    // The box is described apart from the other ticket draws and added after them, so it comes
    // last in the list.
    reply.ticket_gacha_list.add(describeBox(world));
    reply.ticket_exchange_list = exchangesOnOffer(world);
    reply.item_list = world.career().items;
    reply.uniform = world.career().uniform;
    reply.menu_badge_list = badges(world);
    reply.banner_player = scoutBanner("gacha_banner_601", "資金で選手と契約できます。");
    reply.banner_headcoach = scoutBanner("gacha_banner_602", "監督にオファーを出せます。");
}

static void answer(World& world, const GachaLineupRequest& request, GachaLineupResponse& reply) {
    reply.lineup_list = lineupOf(world, request.gacha_id);
    reply.note = "同じ人が続けて出ることもあります。";
}

static void answer(World& world, const GachaProvisionPercentageRequest& request, GachaProvisionPercentageResponse& reply) {
    reply.provision_percentage = ratesOf(world, request.gacha_id);
}

static void answer(World& world, const GachaExecRequest& request, GachaExecResponse& reply) {
    // Only the tutorial's own call counts its free draw. Here the user could have it again and again.
    if (request.id == kTutorialGacha) refuse("GACHA_INVALID_ID", "申し訳ありません。見つかりませんでした。");

    // The box has a draw of its own, and only that one takes `clean_box`. Either way the draw must
    // fill `reply.result`, which is read right below.
    if (request.id == kBoxGacha) drawFromBox(world, request.multi, request.clean_box, reply);
    else drawGacha(world, request.id, request.multi, reply);

    // A result may come without a player, so the pointer is tested before the rarity. An SSR
    // player whom the user already had doesn't count as a new star.
    auto isNewStar = [](auto& one) { return one->is_new && one->player && one->player->rarity == GameDef::RARITY_SSR; };
    // One new star among the results is enough, and a multiple draw with several still gives one
    // skit. The exchange below returns the old flag: 0 the first time, which asks for the review,
    // and 1 from then on, which doesn't. Draws without a new star leave the flag alone.
    if (reply.result->result_list.find(isNewStar)) {
        reply.skit = skit(world, "new_star");
        // Now that he is happy, the user is asked for a review of the game, once.
        reply.result->is_open_review = !std::exchange(drawsOf(world).has_been_asked, 1);
    }

    answerAs<GachaRequest>(world, request, reply);  // the money, offers and badges that are left
}

// ---- The box

static void answer(World& world, const GachaBoxLineupRequest& request, GachaBoxLineupResponse& reply) {
    if (request.gacha_id != kBoxGacha) refuse("GACHA_INVALID_ID", "申し訳ありません。見つかりませんでした。");
    showBoxContents(world, reply);
}

static void answer(World& world, const GachaBoxLineupResetRequest& request, GachaBoxLineupResetResponse& reply) {
    // The next box has to be opened first, because the lineup, the list of draws and `new_gacha`
    // below all describe the box as it then is.
    openNextBox(world);
    answerAs<GachaBoxLineupRequest>(world, request, reply);
    answerAs<GachaRequest>(world, request, reply);
    reply.new_gacha = describeBox(world);
}

// ---- Exchanges

static void answer(World& world, const GachaExchangeListRequest& request, GachaExchangeListResponse& reply) {
    showExchange(world, request.exchange_id, reply);
}

static void answer(World& world, const GachaExchangeExecRequest& request, GachaExchangeExecResponse& reply) {
    // The exchange is made before the list is shown, so that the list is built from what is left
    // after it.
    reply.headcoach = exchangeFor(world, request.exchange_id, request.uniq_id, request.num);
    answerAs<GachaExchangeListRequest>(world, request, reply);
}

// ---- The tutorial's draw

static void answer(World& world, const TutorialV3GachaRequest& request, TutorialV3GachaResponse& reply) {
    answerAs<GachaRequest>(world, request, reply);
    // This replaces the ticket draws that the usual list has just filled in, the box included, so
    // that only the tutorial's draw remains there. It has to come after `answerAs`.
    reply.ticket_gacha_list = {describeGacha(world, kTutorialGacha)};
}

static void answer(World& world, const TutorialV3GachaExecRequest&, TutorialV3GachaExecResponse& reply) {
    constexpr bool isMulti = false;
    // `drawGacha` fills a `GachaExecResponse`, so the draw goes into a temporary one, of which
    // only the result is passed on. The usual answer to a draw can't be used here, as it refuses
    // `kTutorialGacha`. Its skit for a new star and its request for a review are therefore left
    // out too.
    GachaExecResponse draw;
    drawGacha(world, kTutorialGacha, isMulti, draw);
    reply.result = draw.result;
    // Resources and items are read after the draw, so that the reply shows them as the draw left
    // them.
    reply.resource = world.resource();
    reply.item_list = world.career().items;
    // Before the tutorial counts this draw: afterwards, the stories are those for a user who comes back to it.
    reply.tutorial_skit_list = tutorialSkits(world);
    world->tutorial_seq = kAfterFirstDraw;
}

ANSWERS(HumanRsrcCalls, TutorialCalls)

}  // namespace sandbox
