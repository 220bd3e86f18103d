// The tutorial, whose calls are mostly answered as the ordinary ones.
#include "api/Tutorial.h"
#include "api/Common.h"
#include "api/HumanRsrc.h"
#include "api/Match.h"
#include "api/Skit.h"
#include "api/Team.h"
#include "api/TeamEdit.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Draws.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;
using namespace Palvo::HttpRequest::Tutorial;

namespace sandbox {

// ---- The club is named and dressed

static void answer(World& world, const TutorialTeamEditMenuRequest& request, TutorialTeamEditMenuResponse& reply) {
    // The tutorial's own reply is filled by the ordinary handler, here and in the calls below. A
    // change to the ordinary call therefore changes the tutorial too.
    answerAs<TeamEdit::TeamEditTopRequest>(world, request, reply);
}

static void answer(World& world, const TutorialTeamEditNameSetRequest& request, TutorialTeamEditNameSetResponse& reply) {
    answerAs<TeamEdit::TeamEditNameSetRequest>(world, request, reply);
}

static void answer(World& world, const TutorialTeamEditEmblemSetRequest& request, TutorialTeamEditEmblemSetResponse& reply) {
    answerAs<TeamEdit::TeamEditEmblemSetRequest>(world, request, reply);
}

static void answer(World& world, const TutorialTeamEditUniformSetRequest& request, TutorialTeamEditUniformSetResponse& reply) {
    answerAs<TeamEdit::TeamEditUniformSetRequest>(world, request, reply);
}

static void answer(World& world, const TutorialHometownSetRequest& request, TutorialHometownSetResponse& reply) {
    answerAs<TeamEdit::TeamEditHometownSetRequest>(world, request, reply);
}

// Does in one request what the calls above do singly: name, emblem and both kits, all written
// through the ordinary handlers into the same reply. Only the list of skits is filled here.
static void answer(World& world, const TutorialTeamEditFixRequest& r, TutorialTeamEditFixResponse& reply) {
    using Kit = TeamEdit::TeamEditUniformSetRequest;
    // The first argument of a Kit, which tells the ordinary call which of the two uniforms is
    // meant.
    constexpr int kHome = 1, kAway = 2;
    answerAs<TeamEdit::TeamEditNameSetRequest>(world, r, reply);
    answerAs<TeamEdit::TeamEditEmblemSetRequest>(world, r, reply);
    // This request holds two kits, with h_ and a_ before the names, while the ordinary one holds a
    // single kit. So each is built by position, with 13 values: the kind, then for shirt, pants
    // and socks an id and three colours. Two values in the wrong order would still compile.
    answerAs<Kit>(world,
        Kit(kHome, r.h_shirt_uni_id, r.h_shirt_color_1, r.h_shirt_color_2, r.h_shirt_color_3, r.h_pants_uni_id, r.h_pants_color_1,
            r.h_pants_color_2, r.h_pants_color_3, r.h_sox_uni_id, r.h_sox_color_1, r.h_sox_color_2, r.h_sox_color_3),
        reply);
    answerAs<Kit>(world,
        Kit(kAway, r.a_shirt_uni_id, r.a_shirt_color_1, r.a_shirt_color_2, r.a_shirt_color_3, r.a_pants_uni_id, r.a_pants_color_1,
            r.a_pants_color_2, r.a_pants_color_3, r.a_sox_uni_id, r.a_sox_color_1, r.a_sox_color_2, r.a_sox_color_3),
        reply);
    reply.tutorial_skit_list = tutorialSkits(world);
}

// ---- On the way

// The values of tutorial_seq: the part of the tutorial that comes next. The scout sets one more, kAfterFirstDraw.
enum { Over, Founding, FirstMatch, FirstScout };

static void answer(World& world, const TutorialStepSeqRequest& request, TutorialStepSeqResponse&) {
    // The app names the step itself, by the numbers of the enum: 0 is Over, 1 Founding, 2
    // FirstMatch, 3 FirstScout. After a 0, the call that ends the tutorial brings no rewards.
    world->tutorial_seq = request.seq;
}

static void answer(World& world, const TutorialV3ChoiceRecordRequest& request, TutorialV3ChoiceRecordResponse& reply) {
    if (world->tutorial_seq != Founding) return;  // the user is rewarded for his answers only once
    // Moved on before anything is given, so that a repeated call leaves at the check above with an
    // empty reply. TutorialV3HomeRequest waits for this value.
    world->tutorial_seq = FirstMatch;

    // The answers to two questions decide who joins the club.
    if (request.choices.size() > 1) {
        // Must come before the decks are picked, or the new player could not be among those to
        // choose from. With fewer than two answers nobody joins and the decks stay as they are,
        // but the coins below are still given.
        sign(world, playerFor(world, request.choices[0], request.choices[1]));
        for (auto& deck : world.career().decks) {  // he plays at once
            auto& formation = world.master().formation(deck->formation_id);
            // Picks the whole team anew from all players, for the deck's own formation and
            // tactics. The deck is valued again only after this, because its members have changed.
            setMembers(*deck, pickTeam(world.master(), world.career().players, formation, deck->tactics_id));
            reevaluate(world, *deck);
        }
    }

    auto thanks = prizeOf(GameDef::PRIZE_TYPE_COIN, 0, 10000);
    // Goes straight to the user, not into the present box as the rewards at the tutorial's end do.
    world.give(*thanks);

    reply.question_prize = New<SSvSkitPrize>();
    reply.question_prize->msg = "答えてくれたお礼です。";
    reply.question_prize->prize_list = dialogCells({thanks});
    // This text is written by hand and has to be changed together with the 10000 above, whereas
    // the cells follow the prize itself.
    reply.question_prize->prize_msg_list = {"資金10,000"};
}

// Moves the tutorial on only from FirstMatch to FirstScout, from 2 to 3. At any other step the
// value stays, so coming home again neither skips a part nor goes back.
static void answer(World& world, const TutorialV3HomeRequest& request, TutorialV3HomeResponse& reply) {
    // The user comes home from his first match.
    if (world->tutorial_seq == FirstMatch) world->tutorial_seq = FirstScout;

    answerAs<Common::HomeRequest>(world, request, reply);
}

// Unlike the V3 call, this one leaves the step alone.
static void answer(World& world, const TutorialHomeRequest& request, TutorialHomeResponse& reply) {
    answerAs<Common::HomeRequest>(world, request, reply);
}

static void answer(World& world, const TutorialGachaRequest& request, TutorialGachaResponse& reply) {
    answerAs<HumanRsrc::GachaRequest>(world, request, reply);
}

static void answer(World& world, const TutorialTeamTopRequest& request, TutorialTeamTopResponse& reply) {
    answerAs<Team::TeamTopRequest>(world, request, reply);
}

// This call sets nothing: it only asks for the decks.
static void answer(World& world, const TutorialTeamOrderSetRequest& request, TutorialTeamOrderSetResponse& reply) {
    answerAs<Team::TeamTopRequest>(world, request, reply);
}

static void answer(World& world, const TutorialMatchLeagueMenuRequest& request, TutorialMatchLeagueMenuResponse& reply) {
    // The ordinary menu lists several teams, but this reply has room for one match. So the menu is
    // answered into a reply of its own, and only the needed parts are taken over.
    Match::MatchLeagueMenuResponse menu;
    answerAs<Match::MatchLeagueMenuRequest>(world, request, menu);
    // Entry 0 of both lists is taken as the same match, so neither list may be empty.
    reply.team_info_home = menu.team_info_h_list[0];
    reply.team_info_away = menu.team_info_a_list[0];
}

static void answer(
    World& world, const TutorialMatchLeagueMatchResultRequest& request, TutorialMatchLeagueMatchResultResponse& reply) {
    answerAs<Match::MatchLeagueMatchResultRequest>(world, request, reply);
}

// ---- Its end

static void answer(World& world, const TutorialV3PlayClearRequest&, TutorialV3PlayClearResponse& reply) {
    if (world->tutorial_seq == Over) return;  // the rewards come only once
    // Set before the presents are sent. Every step but Over is accepted here, not just the last
    // one.
    world->tutorial_seq = Over;

    // One list serves for the presents and for the dialog, so that what is shown is what was sent.
    const Array<Ref<SSvPrize>> prizes = {prizeOf(GameDef::PRIZE_TYPE_CP, 0, 100),
        prizeOf(GameDef::PRIZE_TYPE_ITEM, kGachaTicket, 1), prizeOf(GameDef::PRIZE_TYPE_ITEM, kNoteN, 5)};
    // Each prize becomes a present of its own, which the user still has to take from the box.
    for (auto& prize : prizes) present(world, prize, nameOf(world, *prize), "チュートリアルの報酬です。");

    auto fromFans = New<SSvPrizeDialog>();
    fromFans->name = "応援団からの差し入れ";
    fromFans->info = "プレゼントボックスに送りました。";
    fromFans->cell_list = dialogCells(prizes);
    reply.prize_dialog_list = {fromFans};
}

static void answer(World& world, const TutorialPlayClearRequest& request, TutorialPlayClearResponse& reply) {
    // Shares the check for Over with the V3 call: whichever of the two comes first brings the
    // rewards, and the other then brings none.
    answerAs<TutorialV3PlayClearRequest>(world, request, reply);
}

static void answer(World& world, const TutorialSkipActionForDebugRequest&, TutorialSkipActionForDebugResponse&) {
    // Ends the tutorial without its rewards. A later call to clear it finds Over and gives
    // nothing.
    world->tutorial_seq = Over;
}

ANSWERS(CommonCalls, TutorialCalls)

}  // namespace sandbox
