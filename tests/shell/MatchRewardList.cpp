/*
 * Checks when the list of match rewards lets the game go on. With rewards, a request to leave
 * opens them first and the callback follows later; without rewards it follows at once.
 */
#include "shell/match/MatchRewardList.h"

#include "api/GameDef.h"
#include "api/Prize.h"
#include "engine/ui.h"
#include "framework/Localize.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using Palvo::Scenes::Shared::MatchRewardList;

namespace {

struct View : Component {
    ELEMENT(MatchRewardList, mRewards);
};

// Makes prizes of 10, 20, 30 and so on; a count of 0 gives an empty list.
MatchRewardList::Prizes coins(int count) {
    MatchRewardList::Prizes all(0);
    for (int i = 1; i <= count; ++i) {
        all.add(New<SSvPrize>());
        all.last()->type = PALVO::Server::Define::GameDef::PRIZE_TYPE_COIN;
        all.last()->num = i * 10;
    }
    return all;
}

}  // namespace

TEST(MatchRewardList, opensWhatWasWonBeforeItGoesOn) {
    auto& rewards = *CreateFromTemplate<View>("view", Look::Page)->mRewards;
    int left = 0;
    auto goOn = [&] { rewards.HandleNextScene(unbound([&] { ++left; })); };
    rewards.Show(coins(1), coins(3));
    rewards.AnimeInItemIconWin();
    pass(.1f);
    goOn();
    EXPECT_FALSE(rewards.CanAutoClickNext()) << "they are still coming in";

    pass(.3f);
    EXPECT_TRUE(rewards.CanAutoClickNext());
    goOn();
    // Asking three times in all must still call back once: the total is 0 after 10 frames and 1
    // after 70.
    goOn();
    settle(10);
    EXPECT_EQ(left, 0) << "they open first";
    settle(60);
    EXPECT_EQ(left, 1);
}

TEST(MatchRewardList, goesOnAtOnceWithoutAnythingWon) {
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    auto& rewards = *CreateFromTemplate<View>("view", Look::Page)->mRewards;
    rewards.Show(MatchRewardList::Prizes(0));
    EXPECT_EQ(shown("mListContentRoot"), "There are no rewards");
    bool left = false;
    rewards.HandleNextScene(unbound([&] { left = true; }));
    EXPECT_TRUE(left);
}
