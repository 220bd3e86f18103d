/*
 * Draws players from the gacha and checks rates, prices, buttons and where the players end up. The
 * usual way is a request through draw(), which takes the tickets or cp and returns the cards with
 * the button for the next draw. For the rates, drawGacha is called directly, many times over, and
 * the counts are held against the table that is shown to the user. The random seed is set after
 * the career is created, so a run gives the same draws each time.
 */
#include "sandbox/server/rules/Gacha.h"

#include "engine/Files.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/GachaBox.h"
#include "sandbox/server/rules/GachaExchange.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace sandbox;
using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;

namespace {

struct Draws : testing::Test {
    Draws() {
        world.create();
        drawsOf(world).seed = 7;
    }
    // Returns a reference, so the tests set a stock through it as well as read it.
    int& held(int item) { return world.amount(GameDef::PRIZE_TYPE_ITEM, item); }
    Ref<GachaExecResponse> draw(int id, int multi, int cleansBox = 0) {
        return ask(world, GachaExecRequest(id, multi, cleansBox));
    }

    World world{files::dataFolder() + "/worlds"};
};

// The card is in one of three places: with the player who was signed, in the present box, or with
// a ring. The last is taken for granted when the other two are empty.
int rarityIn(const SSvGachaPrizeResult& entry) {
    return (entry.player ? entry.player : entry.player_inbox ? entry.player_inbox : entry.ring_player->player)->rarity;
}

TEST_F(Draws, followTheRatesThatAreShown) {
    constexpr int kRounds = 300;
    auto tables = ratesOf(world, kPremiumGacha);
    // Exactly enough for 300 rounds at 300 each, so the check for zero below confirms the price.
    world->cp = 300 * kRounds;
    int counts[2][6] = {};  // in the guaranteed place, and in the nine others
    for (int round = 0; round < kRounds; ++round) {
        GachaExecResponse reply;
        constexpr bool isMulti = true;
        drawGacha(world, kPremiumGacha, isMulti, reply);
        // The comparison serves as an index: places 0 to 8 count in row 1, and place 9, the
        // guaranteed one, in row 0.
        for (int i = 0; i < 10; ++i) ++counts[i < 9][rarityIn(*reply.result->result_list[i])];
    }
    EXPECT_EQ(world->cp, 0);

    for (int table : {0, 1}) {
        int whole = 0;
        int draws = table ? 9 * kRounds : kRounds;
        for (auto& rarity : tables[table]->rarity_list) {
            for (auto& player : rarity->player_list) whole += player->rate_m1000;
            // Rates are in thousandths of a percent, so 100,000 is certain and 5,000 would be a
            // chance of 0.05.
            double chance = rarity->rate_total_m1000 / 1e5;
            // Allows four standard deviations. For a chance of 0.05 in the 2,700 ordinary draws
            // that is 135, give or take about 45.
            EXPECT_NEAR(counts[table][rarity->rarity], draws * chance, 4 * std::sqrt(draws * chance * (1 - chance)));
        }
        EXPECT_EQ(whole, 100'000);
    }
    // The guaranteed place never gives the lowest rarity.
    EXPECT_EQ(counts[0][3], 0);
}

TEST_F(Draws, fromTheBoxTakeAsManyAsTheButtonSays) {
    constexpr int kSeveral = 1;
    auto offered = [this] {
        auto shown = describeBox(world);
        std::vector<int> draws;
        for (auto& button : shown->button_list) draws.push_back(button->multi_num);
        return draws;
    };
    // Of 17 tickets the large button takes 10. The 7 that are left make it a button for 7, and
    // after that only the single draw is offered.
    held(kBoxTicket) = 17;
    EXPECT_EQ(offered(), std::vector<int>({1, 10}));

    auto drawn = draw(kBoxGacha, kSeveral);
    EXPECT_EQ(held(kBoxTicket), 7);
    EXPECT_EQ(drawn->onemore_button->multi_num, 7);
    EXPECT_EQ(offered(), std::vector<int>({1, 7}));

    draw(kBoxGacha, kSeveral);
    EXPECT_EQ(held(kBoxTicket), 0);
    EXPECT_EQ(offered(), std::vector<int>({1}));
}

TEST_F(Draws, askForAReviewWithTheFirstStar) {
    std::string asked;
    // Goes on until three draws have brought a skit, and notes for each whether it asked for a
    // review. Only the first may.
    for (world->cp = 100'000; asked.size() < 3;) {
        auto reply = draw(kPremiumGacha, 1);
        if (reply->skit) asked += std::to_string(reply->result->is_open_review);
        else EXPECT_EQ(reply->result->is_open_review, 0);
        // Both are undone after each draw: a full club would send the cards elsewhere, and players
        // who are already known might not bring a skit again.
        world.career().players.resize(40);  // there is room for more
        drawsOf(world).known_players.clear();
    }
    EXPECT_EQ(asked, "100");
}

TEST_F(Draws, sendToThePresentBoxWhoFindsNoRoom) {
    while (world.career().players.size() < kMostPlayers) sign(world, playerOf(world.master(), kFirstPlayerId));
    // Counted once the club is full, so the draw alone accounts for the one present more.
    int presents = world->presents.size();
    auto drawn = draw(kPremiumGacha, 0)->result->result_list[0];
    ASSERT_TRUE(drawn->player_inbox);
    EXPECT_EQ(world.career().players.size(), kMostPlayers);
    ASSERT_EQ(world->presents.size(), presents + 1);
    EXPECT_EQ(world->presents.last()->prize->id, drawn->player_inbox->d_id);
}

TEST_F(Draws, stepsComeInOrderOnceADay) {
    world->cp = 1000;
    // The second step is refused as long as the first hasn't been taken.
    EXPECT_THROW(draw(kStepUpGacha + 2, 1), Refusal);
    EXPECT_EQ(draw(kStepUpGacha + 1, 1)->next_gacha->gacha_id, kStepUpGacha + 2);

    // A new day begins at the first step again, but going back to the day before finds the second
    // one still open.
    world.advance(kDay);
    EXPECT_THROW(draw(kStepUpGacha + 2, 1), Refusal);
    world.advance(-kDay);  // the clock was wrong
    draw(kStepUpGacha + 2, 1);

    auto last = draw(kStepUpGacha + 3, 1);
    EXPECT_EQ(rarityIn(*last->result->result_list[9]), 5);
    EXPECT_FALSE(last->next_gacha);
    EXPECT_EQ(last->onemore_button->gacha_id, 0);
    // The 500 that are gone paid for the second and third steps.
    EXPECT_EQ(world->cp, 500) << "the first step ever is free";
    EXPECT_THROW(draw(kStepUpGacha + 1, 1), Refusal);
    world.advance(kDay);
    EXPECT_NO_THROW(draw(kStepUpGacha + 1, 1));
}

TEST_F(Draws, areCountedOnTheirTabWhileTheyAreFree) {
    auto free = [&] {
        auto marks = badges(world);
        // There may be no such badge at all, which counts as zero.
        auto* mark = marks.find([](auto& one) { return one->menu_badge_type == GameDef::MENU_BADGE_TYPE_HR_GACHA; });
        return mark ? (*mark)->info->num : 0;
    };
    // Two draws are free at first: the one of the day and the first step. Taking either lowers the
    // number by one.
    EXPECT_EQ(free(), 2);
    draw(kDailyGacha + 1, 0);
    EXPECT_EQ(free(), 1);
    draw(kStepUpGacha + 1, 1);
    EXPECT_EQ(free(), 0);
}

TEST_F(Draws, aManagerGetsBetterUntilHeIsSold) {
    int id = world.career().headcoaches[2]->id;
    int highest = world.master().headcoach(id).ac_max_lv;
    held(kManagerExchangeTicket) = 1000;
    auto exchange = [&] { return ask(world, GachaExchangeExecRequest(kManagerExchange, id, 1))->headcoach; };
    // Exchanging for a manager the club already has raises him by one level, so the first exchange
    // gives level 2.
    for (int level = 2; level <= highest; ++level) EXPECT_EQ(exchange()->headcoach->assistant->ac_lv, level);
    auto sold = exchange();
    // At the highest level there is nothing to raise, so the exchange pays an item instead and his
    // level stays.
    EXPECT_EQ(sold->pre_level, highest);
    EXPECT_EQ(held(sold->prize_list[0]->id), 1);
}

TEST_F(Draws, haveTheirWordsInEveryLanguage) {
    world.setLanguage(sandbox::kEnglish);
    String said = wire::toJson(*translated(*ask(world, GachaRequest()), kEnglish));
    // A sample of common Japanese characters, not a complete check. A failure prints the text from
    // the place where one was found.
    for (const char* kana : {"ス", "の", "ン", "回"})
        EXPECT_FALSE(said.contains(kana)) << said.substr(said.indexOf(kana), 40).view();
}

}  // namespace
