/*
 * Plays league matches and follows what they do to the players: bursts, cards, suspensions and
 * injuries, in the squad and outside it. The first test works the expected state out again from
 * the scorers and knocks in world.played and from copies made before the match. The others set up
 * a state by hand and look at what a match, the strengths or the talks at home make of it. There
 * is no shared fixture, so each test creates a world of its own.
 */
#include "api/Match.h"
#include "api/SavedForm.h"
#include "api/Skit.h"
#include "api/User.h"
#include "engine/Files.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Photo.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Strength.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;
using sandbox::matches::Knock;

// Week after week, cards and bursts follow from what the players did.
TEST(Form, followsFromTheMatches) {
    sandbox::World world(files::dataFolder() + "/worlds");
    world.create();
    auto& players = world.career().players;

    // Counted over all weeks, so that the test can't pass without a burst or a booking having
    // happened.
    int bursts = 0, bookings = 0;
    for (int week = 0; week < 9; ++week) {
        world.advance(sandbox::kDay);  // energy
        // Clones, since the match changes the players in place and plain references would show the
        // new values.
        auto before = players.map([](auto& player) { return clone(player); });
        ask(world, MatchLeagueMatchExecRequest(1, 0, 1));
        auto& played = *world.played;

        for (int i = 0; i < players.size(); ++i) {
            auto& player = *players[i];
            // Goals and knocks name a player by his place in the deck, not by his id. The team has
            // to be compared too, as the opponents have the same places.
            int place = played.result->deck->player_uid_list.indexOf(player.uniq_id);
            int goals = 0, booked = 0;
            bool isHurt = false;
            for (auto& goal : played.match.scorers) goals += goal.team == played.own && goal.scorer == place;
            for (auto& knock : played.match.knocks) {
                if (knock.team != played.own || knock.player != place) continue;
                booked += knock.kind == Knock::Booked;
                isHurt |= knock.kind == Knock::Hurt;  // that may be over by now, but not when it was decided who bursts
            }

            auto& style =
                sandbox::rowOf(world.master().c3->PlayerPlaystyle, &Common::SSvPlayerPlaystyleBase::playstyle_id, player.ps_id);
            constexpr int kGoals = 1;
            // Only styles that burst by goals can be worked out from the scorers. If such a style
            // asks for two goals, a player with one must not have met the condition, and one with
            // two must have, provided that he can play.
            if (style.c1_explosion_id == kGoals && !isHurt)
                EXPECT_EQ(player.ps_expl_acts.contains(1), goals >= style.c1_explosion_val && sandbox::canPlay(player));
            EXPECT_EQ(player.ps_expl_act, player.ps_expl_acts.size());
            for (int met : player.ps_expl_acts) EXPECT_TRUE(player.ps_expl_unlocks.contains(met));
            // A new level raises the score as well, so only players who kept theirs show what the
            // burst adds.
            if (player.lv == before[i]->lv && player.ps_expl_act > before[i]->ps_expl_act)
                EXPECT_GT(player.pm_sc, before[i]->pm_sc);
            // A suspension that is served wipes out the yellow cards before it. One card and a
            // booking make two, but two cards with a suspension and no booking make none.
            EXPECT_EQ(player.y_card, (before[i]->sus_match ? 0 : before[i]->y_card) + booked);
            bursts += player.ps_expl_act;
            bookings += booked;
        }
    }

    EXPECT_GT(bursts, 0);
    EXPECT_GT(bookings, 0);
}

// Somebody in a storage, and somebody among the photo players.
TEST(Form, alsoChangesOutsideTheSquad) {
    sandbox::World world(files::dataFolder() + "/worlds");
    world.create();
    // Looked up anew at each call, so that the checks read what is stored after the match and not
    // an earlier object.
    auto stored = [&] { return world.career().storages[0]->players.get(0); };
    auto photographed = [&] { return sandbox::photosOf(world).players.get(0); };
    world.transact(sandbox::Mode::Main, [&] {
        // Players without a place in the squad, so that the two can be moved away.
        auto reserves = world.career().players.where([](auto& player) { return !player->pos_idx; });
        for (int i : {0, 1}) {
            reserves[i]->inj_week = 2;
            reserves[i]->sus_match = reserves[i]->r_card = reserves[i]->ps_expl_act = 1;
            reserves[i]->ps_expl_acts = {1};
        }
        sandbox::move(world, {reserves[0]->uniq_id}, 0, GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_STORAGE_1);
        // He has to be in the slot first, as the withdrawal takes whoever is there and puts him
        // among the photo players.
        sandbox::photosOf(world).slots[0] = reserves[1]->uniq_id;
        sandbox::withdrawPhotoPlayer(world, 0);
    });

    // Two weeks of injury become one after the first match and none after the second, while the
    // suspension, the red card and the burst are over after the first.
    for (int weeksLeft : {1, 0}) {
        ask(world, MatchLeagueMatchExecRequest(1, 0, 1));
        for (auto& player : {stored(), photographed()}) {
            EXPECT_EQ(player->inj_week, weeksLeft);
            EXPECT_EQ(player->sus_match + player->r_card, 0);
            EXPECT_EQ(player->ps_expl_act, 0);
        }
    }
}

TEST(Form, whoseArrowPointsUpTiresLater) {
    sandbox::World world(files::dataFolder() + "/worlds");
    world.create();
    auto& club = world.career();
    // Gives the whole club the same condition and takes the stamina of the first in the deck, so
    // nothing but the condition differs between two calls.
    auto staminaWhen = [&](int condition) {
        for (auto& player : club.players) player->cond = condition;
        auto cards = sandbox::withCoachedCards(club, *club.decks[0], world.master())->player_detail_list;
        return sandbox::strengthsOf(world.master(), *club.decks[0], cards)[0].stamina;
    };
    // Condition 1 is the arrow that points up and 5 the one that points down, so the smaller
    // number must give more stamina.
    EXPECT_GT(staminaWhen(1), staminaWhen(5));
}

TEST(Form, aWholeBurstIsToldOnceAtHome) {
    sandbox::World world(files::dataFolder() + "/worlds");
    world.create();
    world.transact(sandbox::Mode::Main, [&] {
        // Gives the talk at home something to tell: the name that is kept here is the one the
        // dialog has to say.
        world.ofCareer<sandbox::SavedForm>().burst = "Kato";
        world.career().seasons = {sandbox::recordOf(world.career(), world.master())};
        // Two talks at home are due, and there is a last season to speak of. The burst takes the
        // first, so the look back has to wait for the second.
        world.career().drama_play_phases = {GameDef::DRAMA_PLAY_PHASE_HOME, GameDef::DRAMA_PLAY_PHASE_HOME};
    });
    auto told = ask(world, User::UserDramaPlayRequest(0, GameDef::DRAMA_PLAY_PHASE_HOME));
    EXPECT_EQ(told->play_drama->skit->skit_dialog[0]->msg_list[0], "Kato");
    EXPECT_EQ(told->is_call_lastyear_result, 0);
    EXPECT_EQ(ask(world, User::UserDramaPlayRequest(0, GameDef::DRAMA_PLAY_PHASE_HOME))->is_call_lastyear_result, 1);
}
