/*
 * Trains players through requests and holds the outcome against what the menu had promised. The
 * pattern is to ask for the menu, keep its preview or offer, carry the training out and compare
 * grade scores and coins in the reply. What a test needs beforehand, such as items, coins, an
 * assistant coach or a preset, is written straight into the career. A menu must therefore be asked
 * for again after such a change, as the one in hand still shows the state before it.
 */
#include "sandbox/server/rules/Development.h"

#include "api/Team.h"
#include "engine/Files.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Grow;
using namespace sandbox;

namespace {

struct Development : testing::Test {
    World world{files::dataFolder() + "/worlds"};
    Development() { world.create(); }

    auto menuOf(int64_t player) { return ask(world, TeamPlayerGrowMenuRequest(player, 1, 0)); }
    // The score that is kept with the first deck, so a rise shows that training a member was
    // carried over to his deck.
    int deckScore() { return world.career().decks[0]->team_grade_score; }
    // Sets the stock to 99 rather than adding to it, inside a transaction of the main club.
    void giveTrainingItems() {
        world.transact(Mode::Main, [&] {
            for (int item = 10010004; item <= 10010007; ++item) world.amount(GameDef::PRIZE_TYPE_ITEM, item) = 99;
        });
    }
};

TEST_F(Development, trainingGivesWhatItsPreviewShowedAndStrengthensTheDeck) {
    int64_t starter = world.career().decks[0]->player_uid_list[0];
    int team = deckScore();
    giveTrainingItems();

    auto preview = menuOf(starter)->skill_param_list.last();
    auto learnt = ask(world, TeamPlayerSkillUnlockRequest({.uniq_id = starter, .idx = preview->slot_idx, .type = 1}));
    EXPECT_EQ(learnt->player_detail->pl_gr_sc, preview->after_grade_score);
    EXPECT_EQ(learnt->player_detail->ps_m_lv, preview->after_playstyle_master_lv);
    EXPECT_GT(deckScore(), team);

    // This offer comes with the reply to the skill that was just learnt, so its score and cost
    // already build on that skill. The coins below are therefore counted from that same reply.
    auto offer = learnt->spcific_level_enhance_info.last();
    auto all = ask(world,
        TeamPlayerMultiEnhanceExecRequest({.uniq_id = starter, .multi_enhance_type = 1, .spcific_level = offer->spcific_lv}));
    EXPECT_EQ(all->player_detail->pl_gr_sc, offer->new_player_grade_score);
    EXPECT_EQ(all->kld_coin, learnt->kld_coin - offer->cost_coin);

    EXPECT_TRUE(all->skill_param_list.empty()) << "more takes an awakening";
    // The slot that was unlocked above can't be unlocked a second time.
    EXPECT_THROW(ask(world, TeamPlayerSkillUnlockRequest({.uniq_id = starter, .idx = preview->slot_idx, .type = 1})), Refusal);
}

TEST_F(Development, trainingAllTakesTheStepsThatCanBePaid) {
    int64_t starter = world.career().decks[0]->player_uid_list[0];
    giveTrainingItems();
    // One coin short leaves the full training out of reach, though a part of it can still be paid.
    int coins = menuOf(starter)->multi_enhance_info->cost_coin - 1;  // not quite enough for all
    world.transact(Mode::Main, [&] { world.amount(GameDef::PRIZE_TYPE_COIN) = coins; });

    // Asked for again, as the price is now that of the steps the coins are enough for. Had all
    // steps cost 1000, the club would hold 999, and the offer could cost no more than that.
    auto offer = menuOf(starter)->multi_enhance_info;
    EXPECT_EQ(offer->can_multi_enhance, 1);
    auto trained = ask(world, TeamPlayerMultiEnhanceExecRequest({.uniq_id = starter}));
    EXPECT_EQ(trained->kld_coin, coins - offer->cost_coin);

    world.transact(Mode::Main, [&] { world.amount(GameDef::PRIZE_TYPE_COIN) = 0; });
    EXPECT_EQ(menuOf(starter)->multi_enhance_info->can_multi_enhance, 0);
}

TEST_F(Development, aPupilKeepsWhatHisAssistantCoachAddsWhenHeIsTrainedOrHealed) {
    Career& club = world.career();
    auto pupil = memberOf(club, club.decks[0]->player_uid_list[7]);
    auto& assistant = *club.headcoaches[0];
    // These three make him a player to whom the assistant's addition applies; without them his
    // score might stay as it is.
    pupil->tact_attr = TacticsDef::BALANCE;
    pupil->pd_id = GameDef::POS_DETAIL_DMF;
    pupil->ps_id = 501;

    // Taken before the deck gets its assistant, as the score to compare with.
    int alone = menuOf(pupil->uniq_id)->player_detail->pl_gr_sc;
    // The deck holds the coach's id and his assistant data side by side, so both are set.
    club.decks[0]->ac_id = assistant.id;
    club.decks[0]->ac_assistant = assistant.assistant;

    auto menu = menuOf(pupil->uniq_id);
    EXPECT_GT(menu->player_detail->pl_gr_sc, alone);
    auto preview = menu->skill_param_list.last();
    EXPECT_GT(preview->after_grade_score, menu->player_detail->pl_gr_sc);

    auto learnt = ask(world, TeamPlayerSkillUnlockRequest({.uniq_id = pupil->uniq_id, .idx = preview->slot_idx, .type = 1}));
    EXPECT_EQ(learnt->player_detail->pl_gr_sc, preview->after_grade_score);
    // The old score in the reply has to include the assistant's share too. Were it the score
    // without him, the training would seem to give more than it did.
    EXPECT_EQ(learnt->player_detail->old_pl_gr_sc, menu->player_detail->pl_gr_sc);

    // Healing replies with the player's details by another way than training, and they must show
    // the same score.
    pupil->inj_week = 1;
    EXPECT_EQ(ask(world, Team::TeamPlayerInjuryRecoveryRequest(pupil->uniq_id, 1))->player_detail->pl_gr_sc,
        learnt->player_detail->pl_gr_sc);
}

TEST_F(Development, whoPassesASkillOnLeavesThePresetsAndMustNotBeNeeded) {
    auto used = playersInDecks(world);
    // Copies, because passing a skill on uses the player up, while his ids are still read
    // afterwards.
    auto source = clone(*world.career().players.find([&](auto& one) { return !used.contains(one->uniq_id); }));
    auto starter = clone(world.player(used[1]));
    // A player outside the decks whose first skill is of no use to used[0], the goalkeeper who
    // receives the skills in this test.
    auto striker = clone(*world.career().players.find([&](auto& one) {
        return !used.contains(one->uniq_id) &&
               !isOfUseTo(*world.player(used[0]), world.master().skill(one->ps_skls[0]->cur_skill_id()));
    }));

    // Passes the first skill of the given player on to the goalkeeper's slot. A refusal reaches
    // the caller.
    auto inherit = [&](const Ref<SSvPlayerDetail>& from, int slot) {
        ask(world,
            TeamPlayerSkillInheritanceExecRequest(
                {.src_uid = from->uniq_id, .dst_uid = used[0], .dst_idx = slot, .skill_id = from->ps_skls[0]->cur_skill_id()}));
    };

    world.transact(Mode::Main, [&] {
        world.career().presets[0]->decks = {clone(world.career().decks[0])};
        // He stands in a preset but in no deck, which must not keep him from being used.
        world.career().presets[0]->decks[0]->player_uid_list[15] = source->uniq_id;
    });

    EXPECT_THROW(inherit(starter, 1), Refusal) << "a deck needs him";
    EXPECT_THROW(inherit(source, 2), Refusal) << "that slot isn't open";
    EXPECT_THROW(inherit(striker, 1), Refusal) << "his skill is of no use to a keeper";

    // Works only if the refusals above have left him in the club.
    inherit(source, 1);
    EXPECT_FALSE(playersInPresets(world).contains(source->uniq_id));
    EXPECT_TRUE(skillIdsOf(*world.player(used[0]), world.master()).contains(source->ps_skls[0]->cur_skill_id()));
    // He is gone now, so the same request finds nobody to take the skill from.
    EXPECT_THROW(inherit(source, 1), Refusal);
}

}  // namespace
