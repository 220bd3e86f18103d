/*
 * Takes players through the large changes: limit breaks, evolution, awakening, becoming a coach,
 * training at a school, gear, and the growth of the national team. Requests are checked by their
 * replies and by isRefused, and what a menu promises is compared with what the following request
 * gives. Saves of older games are imitated by spoiling fields by hand, after which catchUp has to
 * mend them, once and not again on the next day. Changes made by hand go mostly through
 * world.transact, whose mode decides whether the main or the second club is meant.
 */
#include "sandbox/server/rules/Growth.h"
#include "api/Grow.h"
#include "api/HumanRsrc.h"
#include "api/Match.h"
#include "api/MatchSpNational.h"
#include "api/SavedGrowth.h"
#include "api/SavedSecondCareer.h"
#include "api/Team.h"
#include "api/Wear.h"
#include "engine/Files.h"
#include "evaluation/Player.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Wear.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Grow;
using namespace Palvo::HttpRequest::HumanRsrc;
using namespace sandbox;

namespace {

struct LargeSteps : testing::Test {
    // Places in the new career's list of players, not ids.
    static constexpr int kVeteran = 16, kForward = 36;
    World world{files::dataFolder() + "/worlds"};
    LargeSteps() { world.create(); }

    SSvPlayerDetail& player(int index) { return *world.career().players[index]; }
    // Turns a Refusal into true and lets other exceptions through. A request that isn't refused
    // has been carried out, so a false answer also means that the world has changed.
    template <class Request>
    bool isRefused(const Request& request) {
        try {
            ask(world, request);
            return false;
        } catch (const Refusal&) {
            return true;
        }
    }
};

TEST(LimitBreak, teachesAGoalkeeperNoFreeKicks) {
    // The tables alone are enough here, so no world is created.
    Master master;
    constexpr int kOfOthers[] = {GameDef::PLAYER_PARAM_TYPE_DRIBBLE, GameDef::PLAYER_PARAM_TYPE_SHOOT,
        GameDef::PLAYER_PARAM_TYPE_TACKLE, GameDef::PLAYER_PARAM_TYPE_PLACEKICK};
    for (int id : catalogue()) {
        auto player = playerOf(master, id);
        if (!player->can_lb || player->pd_id != GameDef::POS_DETAIL_GK) continue;
        // Asks for the skill of the first limit break and looks at the parameter it raises. Kicks
        // and tackles are for outfield players, so a goalkeeper would gain nothing from them.
        auto& skill = master.skill(limitBreakOf(master, *player, 1)->skill_id);
        EXPECT_EQ(std::ranges::count(kOfOthers, skill.eff_val11), 0) << id << " " << skill.name.view();
    }
}

TEST_F(LargeSteps, aLimitBreakUsesUpOnlyAnotherCardOfHim) {
    int64_t him = player(kVeteran).uniq_id;
    auto isOffered = [&] { return ask(world, TeamPlayerGrowMenuRequest(him, 1, 0))->can_limitbreak != 0; };
    int64_t copy = 0;
    // Another card of the same player, which has two limit breaks of its own already.
    world.transact(Mode::Main, [&] {
        auto card = sign(world, playerOf(world.master(), player(kVeteran).d_id));
        card->lb_cnt = 2;
        copy = card->uniq_id;
    });
    EXPECT_TRUE(isOffered());
    // In turn: the card itself as its own material, a different player, an item by itself, nothing
    // at all, and a card together with an item.
    for (auto [material, item] :
        {std::pair<int64_t, int>{him, 0}, {player(0).uniq_id, 0}, {0, 10010001}, {0, 0}, {copy, 10030001}})
        EXPECT_TRUE(isRefused(TeamPlayerBreakthroughRequest(him, material, item))) << material << " " << item;

    // The limit breaks of both cards are added up and one more comes on top: 0 + 2 + 1 = 3. The
    // promise for the third is at index 2.
    auto promised = ask(world, TeamPlayerBreakthroughMenuRequest(him))->breakthrough_info_list[2];
    auto known = ask(world, TeamPlayerGrowMenuRequest(him, 1, 0))->player_detail->ps_skl_lb;
    // While it is locked, the skill is shown as the one to come. After the limit break the same id
    // has to be the current one.
    EXPECT_FALSE(known->is_unlock);
    EXPECT_EQ(known->new_skill_id(), promised->skill_id);
    auto reply = ask(world, TeamPlayerBreakthroughRequest(him, copy, 0));
    EXPECT_EQ(reply->player_detail->lb_cnt, 3);
    EXPECT_EQ(reply->player_detail->ps_skl_lb->cur_skill_id(), promised->skill_id);
    EXPECT_EQ(reply->player_detail->ps_skl_lb->max_skill_level(), promised->max_skill_level);
    EXPECT_TRUE(isRefused(TeamPlayerBreakthroughRequest(him, copy, 0))) << "the copy is gone";
    // With the copy used and the items gone, neither kind of material is left.
    world.transact(Mode::Main, [&] { world.career().items = {}; });
    EXPECT_FALSE(isOffered()) << "neither a card nor an item is left for the next one";
    EXPECT_TRUE(isRefused(TeamPlayerEvolveRequest(him))) << "with four stars, it is one or the other";
}

TEST_F(LargeSteps, aRentedPlayerIsShownAsSuchAndStays) {
    auto used = playersInDecks(world);
    // Players outside the decks, so that the refusals below come from the rental and not from a
    // deck that needs the man.
    auto spare = world.career().players.where([&](auto& one) { return !used.contains(one->uniq_id); });
    int64_t heir = player(0).uniq_id;
    int64_t rented = spare[0]->uniq_id;

    // Enters the rental in the account's save directly; the player himself stays in the club's
    // list.
    world.transact(Mode::Main, [&] {
        auto& rentals = world.ofAccount<SavedRentals>().to_main;
        rentals.add(New<Rental>());
        rentals.last()->uid = rented;
    });

    auto list = ask(world, TeamPlayerSkillInheritanceListRequest({.dst_uid = heir, .dst_idx = 1}));
    EXPECT_TRUE(list->rental_list.contains(rented));
    EXPECT_EQ(ask(world, TeamPlayerGrowMenuRequest(rented, 1, 0))->is_rental, 1);
    EXPECT_TRUE(ask(world, Team::TeamPlayerListRequest(1, 0, 1, 0))->rental_list.contains(rented));

    // He is listed in all the places above, but he can neither be used up for his skill nor be
    // sent to a training.
    EXPECT_TRUE(isRefused(TeamPlayerSkillInheritanceExecRequest(
        {.src_uid = rented, .dst_uid = heir, .dst_idx = 1, .skill_id = spare[0]->ps_skls[0]->cur_skill_id()})));
    EXPECT_TRUE(isRefused(TeamLimitedTransferStartRequest(1, 7, rented)));
}

TEST_F(LargeSteps, aPlayerFromTheSecondCareerCostsTheMoneyThatIsShownForHim) {
    // This type is what makes him a player of the second career, whose club then pays for his
    // evolution.
    player(kVeteran).d_type = GameDef::PLAYER_DATA_TYPE_ZIZAV;
    world.career(Mode::Second).resource->coin = 500000;
    auto before = ask(world, TeamPlayerGrowMenuRequest(player(kVeteran).uniq_id, 1, 0));
    auto after = ask(world, TeamPlayerEvolveRequest(player(kVeteran).uniq_id));
    // Of the 500,000 coins in the second club 400,000 are taken, and the main club's coins stay as
    // they were.
    EXPECT_EQ(after->zizav_coin, before->zizav_coin - 400000);
    EXPECT_EQ(after->kld_coin, before->kld_coin);
}

TEST_F(LargeSteps, anEvolutionGivesWhatItsPreviewShowed) {
    int64_t him = player(kVeteran).uniq_id;
    // Has to be asked for before the evolution, as afterwards there is none left to preview.
    auto preview = ask(world, TeamPlayerGrowMenuRequest(him, 1, 0))->evolve_info;
    auto after = ask(world, TeamPlayerEvolveRequest(him))->player_detail;
    EXPECT_GT(preview->new_player_score, preview->cur_player_score);
    EXPECT_EQ(after->pl_gr_sc, preview->new_player_score);
    EXPECT_EQ(after->lv, preview->new_level);
    EXPECT_TRUE(isRefused(TeamPlayerEvolveRequest(him)));
}

TEST_F(LargeSteps, aPlayerWhoWasDrawnCanBecomeACoach) {
    int64_t him = 0;
    // Given twice, before the evolution and again after the awakenings, since those leave him with
    // new levels to gain.
    auto grow = [&](SSvPlayerDetail& player) { gainExperience(player, world.master(), 10'000'000); };

    world.transact(Mode::Main, [&] {
        auto card = sign(world, playerOf(world.master(), catalogue(GameDef::RARITY_SSR)[0]));
        grow(*card);
        him = card->uniq_id;
        world.give({prizeOf(GameDef::PRIZE_TYPE_ITEM, 10020001, 5)});
    });

    ask(world, TeamPlayerEvolveRequest(him));
    // Kept as a copy, because the player himself becomes the coach and can't be asked afterwards.
    String name = world.player(him)->name;
    world.transact(Mode::Main, [&] {
        auto player = world.player(him);
        while (player->aw_lv < player->aw_lv_max) awaken(*player, world.master());
        grow(*player);
    });

    ask(world, TeamPlayerHeadcoachEvolveRequest(him));
    // The new coach is the last in the list, and he is recognised by the player's name.
    EXPECT_EQ(world.master().headcoach(world.career().headcoaches.last()->id).name, name);
}

TEST_F(LargeSteps, aSquadOfAnOlderGameKeepsItsNamesAndGetsThePlacesOfItsCoaches) {
    auto* coach = world.career().players.find([](auto& player) { return player->hc_id != 0; });
    ASSERT_TRUE(coach);
    // A reference to the list inside the career, so the loop below sees what catchUp does to it
    // without looking it up again.
    auto& abilities = (*coach)->abis;
    int count = abilities.size();
    // Makes him look like a player from an older save: the place of the coach is missing and he
    // bears another name.
    abilities.removeAt(count - 1);
    (*coach)->name = "佐伯 湊";
    (*coach)->s_name = "佐伯";

    // The first day has to bring the place back, and the second must not add another.
    for (int day = 0; day < 2; ++day) {
        world.advance(kDay);
        world.transact(Mode::Main, [&] { world.catchUp(); });
        EXPECT_EQ(abilities.size(), count);
        EXPECT_EQ(abilities.last()->ability_id(), kPlaceOfCoach);
        EXPECT_EQ((*coach)->name, "佐伯 湊");
    }

    world.transact(Mode::Main, [&] {
        // A further card of him takes over the name that the club already uses, not the one in the
        // tables.
        auto another = sign(world, playerOf(world.master(), (*coach)->d_id));
        EXPECT_EQ(another->name, "佐伯 湊");
        EXPECT_EQ(another->s_name, "佐伯");
    });
    EXPECT_EQ(displayOf(world, (*coach)->d_id)->name, "佐伯 湊") << "where he is offered";
}

TEST_F(LargeSteps, nobodyInTheSecondClubIsPromisedThatHeCanBecomeACoach) {
    auto* coach = world.career().players.find([](auto& player) { return player->hc_id != 0; });
    ASSERT_TRUE(coach);
    Ref<SSvPlayerDetail> ofOlderGame = clone(*coach);
    // The clone still carries the promise in hc_id, as an older save of the second club would.
    ofOlderGame->d_type = GameDef::PLAYER_DATA_TYPE_ZIZAV;

    Ref<SSvPlayerDetail> signedNow;
    world.transact(Mode::Second, [&] {
        // One comes in as he is and has to be mended by catchUp; the other is signed and must not
        // get the promise to begin with.
        world.career().players.add(ofOlderGame);
        signedNow = sign(world, playerOf(world.master(), (*coach)->d_id));
    });
    world.advance(kDay);
    world.transact(Mode::Second, [&] { world.catchUp(); });

    for (auto& player : {ofOlderGame, signedNow}) {
        EXPECT_EQ(player->hc_id, 0);
        EXPECT_FALSE(player->abis.find([](auto& ability) { return ability->ability_id() == kPlaceOfCoach; }));
    }
    // Only the clone was changed, so the player he was copied from still has his.
    EXPECT_NE((*coach)->hc_id, 0) << "the main club's players keep the promise";
}

TEST_F(LargeSteps, aTraineeOfAnOlderGameGetsTheLimitBreaksAndLevelsOfHisStars) {
    struct Trainee {
        int rarity, highestLevel, mended;
    };
    // With 65 levels to begin with, three stars are right as they are, four get 75 and five get
    // 85. Limit breaks are for more than three stars.
    for (auto [rarity, highestLevel, mended] : {Trainee{3, 65, 65}, Trainee{4, 65, 75}, Trainee{5, 65, 85}}) {
        // The same player serves for all three cases, so each sets every field it depends on.
        auto player = world.career().players.last();
        world.transact(Mode::Main, [&] {
            player->rarity = rarity;
            player->lv_max = highestLevel;
            player->can_lb = 0;
        });

        // If the levels were added instead of set, four stars would have 85 on the second day.
        for (int day = 0; day < 2; ++day) {
            world.advance(kDay);
            world.transact(Mode::Main, [&] { world.catchUp(); });
            EXPECT_EQ(player->lv_max, mended);
            EXPECT_EQ(player->can_lb, rarity > 3);
        }
    }
}

TEST_F(LargeSteps, aTrainingRunsByTheClockAcrossARestartAndPaysOnce) {
    int64_t him = player(0).uniq_id;
    int score = world.career().decks[0]->team_grade_score;
    ask(world, TeamLimitedTransferStartRequest(1, 7, him));
    // The first place is taken by now, so another player can't start there.
    EXPECT_TRUE(isRefused(TeamLimitedTransferStartRequest(1, 7, player(1).uniq_id)));
    EXPECT_TRUE(isRefused(TeamLimitedTransferResultRequest(1)));
    EXPECT_TRUE(isRefused(Match::MatchLeagueMatchExecRequest(1, 0, 0))) << "he is in the deck";

    // A second world opens the same account from the same folder, as after a restart, and so knows
    // the training only from what was saved.
    World later(files::dataFolder() + "/worlds");
    ASSERT_TRUE(later.open(world->account_id));
    // One more than three hours, so that the training is over beyond doubt.
    later.advance(3 * kHour + 1);

    auto first = ask(later, TeamLimitedTransferResultRequest(1));
    // Looking at the result again must not work it out anew: the whole text of both replies is
    // compared, which includes what was learnt and the experience.
    auto again = ask(later, TeamLimitedTransferResultRequest(1));
    EXPECT_EQ(later.career().secretary_infos.last()->dest_type, GameDef::DESTINATION_TYPE_LOANDEAL_TOP);
    EXPECT_EQ(first->exec_result->new_exp, first->exec_result->cur_exp + 700);
    EXPECT_EQ(wire::toJson(*again->exec_result), wire::toJson(*first->exec_result));
    // What is over by itself can't be finished early for a price.
    EXPECT_THROW(ask(later, TeamLimitedTransferFinImmediateRequest(1)), Refusal);
    EXPECT_EQ(ask(later, TeamLimitedTransferFinRequest(1, 0, 0))->player_detail->is_loan, 0);
    EXPECT_GT(later.career().decks[0]->team_grade_score, score);

    int learnt = first->exec_result->ability_id;
    // The ability has to be there and unlocked in the list that matches use, not just in the
    // reply.
    auto inMatches = abilitiesOf(*later.player(him), later.master());
    EXPECT_TRUE(inMatches.find([&](auto& ability) { return ability->ability_id() == learnt && ability->is_unlock(); }));
    // The training has been paid out and its place is empty, so it can't be finished twice.
    EXPECT_THROW(ask(later, TeamLimitedTransferFinRequest(1, 0, 0)), Refusal);
}

TEST_F(LargeSteps, whoIsCalledBackFromATrainingHasLearntNothing) {
    int exp = player(0).exp;
    ask(world, TeamLimitedTransferStartRequest(1, 7, player(0).uniq_id));
    EXPECT_EQ(ask(world, TeamLimitedTransferCancelRequest(1))->loandeal_slot_list[0]->player_uniq_id, 0);
    EXPECT_EQ(player(0).exp, exp);
    // Neither flag is negative, so a sum of zero means that he is neither away nor locked.
    EXPECT_EQ(player(0).is_loan + player(0).f_lock_enha, 0);
    EXPECT_TRUE(isRefused(TeamLimitedTransferCancelRequest(1)));
}

TEST_F(LargeSteps, theSchoolThatTeachesEverythingTeachesWhatThePlayerCanUse) {
    // What is taught can differ from stay to stay, so many of them are looked at.
    constexpr int kSchool = 8, kStays = 30;
    for (bool isKeeper : {false, true}) {
        auto* pupil = world.career().players.find(
            [&](auto& one) { return (one->pd_id == GameDef::POS_DETAIL_GK) == isKeeper && one->aw_lv > 0; });
        ASSERT_TRUE(pupil);
        int64_t uid = (*pupil)->uniq_id;

        for (int stay = 0; stay < kStays; ++stay) {
            // Filled up before each stay, so that a start is never refused for want of the item.
            world.transact(Mode::Main, [&] { world.amount(GameDef::PRIZE_TYPE_ITEM, 30010001) = 9; });
            ask(world, TeamLimitedTransferStartRequest(1, kSchool, uid));
            world.advance(kDay);
            auto result = ask(world, TeamLimitedTransferResultRequest(1))->exec_result;
            ask(world, TeamLimitedTransferFinRequest(1, 0, 1));

            EXPECT_NE(result->param_type_1, result->param_type_2);
            // Goalkeepers and outfield players share the slots for their parameters. Going from
            // the type to its slot and back gives the same type only if it belongs to his kind.
            for (int type : {result->param_type_1, result->param_type_2})
                EXPECT_EQ(paramOfSlot(GetParamTypeIndex(type), isKeeper), type);
        }
    }
}

TEST_F(LargeSteps, aWholeSetOfGearBringsItsSkill) {
    constexpr int kSetSkill = 1181;
    for (int part = 1; part <= 3; ++part) {
        // The kinds 11, 12 and 13 are the three parts of the set. A piece is a row of numbers,
        // with its id first and its kind second.
        int64_t piece = (*world.career().wears.find([&](auto& one) { return one[1] == 10 + part; }))[0];
        EXPECT_TRUE(isRefused(Wear::WearEquipRequest(player(0).uniq_id, piece, part))) << "it is for forwards";
        int skills = skillIdsOf(player(kForward), world.master()).size();
        ask(world, Wear::WearEquipRequest(player(kForward).uniq_id, piece, part));
        // The first two parts add no skill; the third completes the set and adds one.
        EXPECT_EQ(skillIdsOf(player(kForward), world.master()).size(), skills + (part == 3));
    }
    EXPECT_EQ(skillIdsOf(player(kForward), world.master()).last(), kSetSkill);
}

TEST_F(LargeSteps, somebodyCanWearEachWholeSet) {
    const Master& master = world.master();
    for (auto& set : master.c3->WearGroup) {
        // Dresses a new card of the player in all parts of the set. One refusal is enough to rule
        // him out.
        auto wearsAll = [&](int id) {
            auto player = playerOf(master, id);
            for (auto& kind : master.c3->Wear) {
                if (kind->group_id != set->group_id) continue;
                try {
                    putOn(world, *player, newPiece(master, 1, *kind));
                } catch (const Refusal&) {
                    return false;
                }
            }
            // Compares addresses, which works because the set that is returned is the row in the
            // tables itself.
            return wholeSetOf(*player, master) == set.get();
        };
        // It is enough that one player in the whole catalogue can wear the set.
        EXPECT_TRUE(catalogue().find(wearsAll)) << set->group_id;
    }
}

TEST_F(LargeSteps, gearBringsNothingThatOnlyOthersHaveUseFor) {
    using D = GameDef;
    const Master& master = world.master();
    auto parameterOf = [&](int skill) {
        return rowOf(master.c3->PlayerSkill, &Common::SSvPlayerSkillBase::skill_id, skill).eff_val11;
    };

    // The bonus of a piece follows from its id, so a range of ids is tried on each kind to see
    // different bonuses.
    for (auto& kind : master.c3->Wear)
        for (int64_t id = 1; id <= D::PLAYER_PARAM_TYPE_STAMINA; ++id) {
            int bonus = int(newPiece(master, id, *kind).last());
            for (auto& skill : rowOf(master.c3->WearBonusTable, &Common::SSvWearBonusTable::bonus_id, bonus).skill) {
                int parameter = parameterOf(skill->ids[0]);
                // Both ranges rely on the parameter types of a kind being numbered one after the
                // other, and their ends are included.
                bool isKeepers = parameter >= D::PLAYER_PARAM_TYPE_SAVING && parameter <= D::PLAYER_PARAM_TYPE_SMOTHER;
                bool isOthers = parameter >= D::PLAYER_PARAM_TYPE_TACKLE && parameter <= D::PLAYER_PARAM_TYPE_MARK;
                // Gear for goalkeepers must not raise what only outfield players use, and other
                // gear must not raise what only goalkeepers use.
                EXPECT_FALSE(kind->pos_detail == D::POS_DETAIL_GK ? isOthers : isKeepers)
                    << "gear " << kind->id << ", parameter " << parameter;
            }
        }
}

TEST_F(LargeSteps, theNationalTeamAwakensAtEachOfItsLimits) {
    MatchSpNational::MatchSpNationalTeamAwakeRequest awaken;
    // An awakening is due at level 30 and another at 40. Level 39 still has one, and 50 brings no
    // third.
    for (auto [level, awakenings] : {std::pair{29, 0}, {30, 1}, {39, 1}, {40, 2}, {50, 2}}) {
        // The level is captured under its own name because not every compiler lets a lambda
        // capture a structured binding directly.
        world.transact(Mode::Main, [&, level = level] {
            takeNationalPost(world, 1, 1);
            nationalTeam(world).level = level;
        });
        int before = nationalTeam(world).awake_level;
        auto told = badges(world);
        bool isTold = rowOf(told, &SSvMenuBadge::menu_badge_type, GameDef::MENU_BADGE_TYPE_SP_NATIONAL_AWAKE).info->num;
        // The answer is left aside: below a limit a refusal is right, and the number of awakenings
        // tells what happened.
        isRefused(awaken);
        EXPECT_EQ(nationalTeam(world).awake_level, awakenings) << level;
        // The badge must be there exactly when the request had something to awaken. It was read
        // before the request, which would have used it up.
        EXPECT_EQ(isTold, awakenings > before) << level;
    }
}

TEST_F(LargeSteps, theNationalTeamIsToldOnlyTheExperienceThatCounts) {
    world.transact(Mode::Main, [&] { takeNationalPost(world, 1, 1); });
    // A match put together by hand, a win by 3:0 for side 0.
    Played played;
    played.own = 0;
    played.result = New<Match::MatchLeagueMatchResultResponse>();
    played.result->match_result = GameDef::MATCH_RESULT_SINGLE_WIN;
    played.match.goals[0] = 3;
    Ref<MatchSpNational::SSvMatchSpResultNationalExp> gain;
    // The same win is counted until it brings nothing more, which happens when the team stands at
    // a limit.
    do {
        gain = gainNationalExp(world, played);
        int told = 0;
        for (auto& cause : gain->gain_detail_list) told += cause->add_exp;
        // This also has to hold for the match that reaches the limit: if only a part of the
        // experience fits, the causes must add up to that part. A failure ends the loop as well.
        ASSERT_EQ(told, gain->new_exp - gain->cur_exp);
    } while (!gain->gain_detail_list.empty());
    // At the limit the way on is an awakening, and the last reply has to offer it.
    EXPECT_EQ(gain->flag_enable_awake, 1);
}

}  // namespace
