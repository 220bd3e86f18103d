/*
 * Checks the player list both through direct calls and by pressing what is on the page. Most tests
 * hand a squad and a PlayersPlace to Setup, press a player or button by its text or node name,
 * then look at the selection, the menu or the title. Callbacks and the map of new players are
 * assigned before Setup. The PlayersPlace is made outside the view, so it can carry the display
 * mode and the remembered player beyond it.
 */
#include "widgets/PlayerSelectListBase.h"

#include "api/Player.h"
#include "engine/ui.h"
#include "framework/Localize.h"
#include "tests/Hand.h"
#include "widgets/cards/PlayerDetailShield.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;
using Shared::PlayerSelectListBase;
using Type = Shared::OrganizationPlayerListType;

namespace {

// Their ids are 1 to 25; they say that they stand in this order.
PlayerDetails squad() {
    PlayerDetails all(0);
    for (int i = 1; i <= 25; ++i) {
        auto player = New<Palvo::HttpRequest::SSvPlayerDetail>();
        player->uniq_id = player->pos_idx = i;
        player->s_name = "P" + std::to_string(i);
        all.add(player);
    }
    return all;
}

}  // namespace

TEST(PlayerSelectList, knowsWhoStandsWhereInADeck) {
    Array<int64_t> deck(0);
    for (int i = 25; i >= 5; --i) deck.add(i);  // 25 to 15 start, 14 to 6 are on the bench
    const struct {
        Type type;
        int own, inDeck;
    } cases[] = {
        {Type::ALL, 25, 25},
        {Type::Stamen, 11, 11},
        {Type::Bench, 9, 9},
        {Type::Reserve, 5, 5},
        {Type::StamenBench, 20, 20},
        {Type::UniformNumber, 25, 25},
    };
    for (auto& c : cases) {
        // Without a deck the players' own places count: 1 to 11 start, 12 to 20 are on the bench,
        // 21 to 25 are in reserve.
        EXPECT_EQ(PlayerSelectListBase::GetList(c.type, squad()).size(), c.own);
        // Id 5 is 21st in the deck, after 11 starters and 9 on the bench, so it joins 1 to 4 in
        // reserve.
        EXPECT_EQ(PlayerSelectListBase::GetList(c.type, squad(), deck).size(), c.inDeck);
    }

    // The deck names 14 first among the bench, but the result begins with 6, as the squad does.
    EXPECT_EQ(PlayerSelectListBase::GetList(Type::Bench, squad(), deck)[0]->uniq_id, 6);
}

TEST(PlayerSelectList, choosesOneAtATime) {
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    auto& view = *CreateFromTemplate<PlayerSelectListBase>("view", Look::Page);
    // The name in the label tells whose menu is open; the empty action leaves only the menu's own
    // behaviour to check.
    view.mMenuOf = [](auto& player) { return PlayerSelectListBase::Menu{{"Take " + player->s_name, {}}}; };
    view.Setup(squad(), Palvo::SortFilter::Mode::UniformNumber, New<PlayersPlace>());
    view.SetCount(Type::ALL, 30);
    EXPECT_EQ(shown("mWinTitleTxt"), "Players 25/50");
    press("P1");
    EXPECT_TRUE(usable("Take P1"));
    press("P4");
    EXPECT_TRUE(usable("Take P4"));
    press("Take P4");
    EXPECT_FALSE(usable("Take P4"));
    ASSERT_TRUE(view.Selected()) << "a question about him may follow";
    EXPECT_EQ(view.Selected()->uniq_id, 4);

    press("P4");
    EXPECT_TRUE(usable("Take P4"));
    // A second press on the same player, with his menu open, takes the selection back.
    press("P4");
    EXPECT_FALSE(view.Selected());
    EXPECT_FALSE(usable("Take P4"));
}

TEST(PlayerSelectList, switchesOnFromTheMixedCards) {
    auto place = New<PlayersPlace>();
    auto& view = *CreateFromTemplate<PlayerSelectListBase>("view", Look::Page);
    view.Setup(squad(), Palvo::SortFilter::Mode::UniformNumber, place);
    press("mSwitchBtn");
    EXPECT_EQ(place->mDispMode, PlayerDetailShield::PlayStyle);
}

TEST(PlayerSelectList, comesBackToThePlayerThatItWasLeftFor) {
    auto place = New<PlayersPlace>();
    auto show = [&](const PlayerDetails& players) -> auto& {
        auto& view = *CreateFromTemplate<PlayerSelectListBase>("view", Look::Page);
        view.mMenuOf = [](auto& player) { return PlayerSelectListBase::Menu{{"Take " + player->s_name, {}}}; };
        view.Setup(players, Palvo::SortFilter::Mode::UniformNumber, place);
        settle(90);
        return view;
    };
    auto& first = show(squad());
    // Taken from the list as shown, so the test needn't know how equal uniform numbers are sorted.
    int64_t last = first.Shown()[24]->uniq_id;
    first.Remember(first.Shown()[24]);
    first.node().DestroyNow();

    // With 10 gone there are 24 players, so index 24 no longer exists: he must be found by id.
    auto& second = show(squad().where([&](auto& player) { return player->uniq_id != 10; }));  // he has moved up
    ASSERT_TRUE(second.Selected());
    EXPECT_EQ(second.Selected()->uniq_id, last);
    // Nobody was pressed in this view; restoring the selection opens his menu too.
    EXPECT_TRUE(usable("Take P" + std::to_string(last)));
    second.Remember(second.Selected());
    second.node().DestroyNow();

    EXPECT_FALSE(show(squad().where([&](auto& player) { return player->uniq_id != last; })).Selected());
}

TEST(PlayerSelectList, notesWhoHasBeenSeenAndBlocksWhoIsInvalid) {
    auto& view = *CreateFromTemplate<PlayerSelectListBase>("view", Look::Page);
    Map<int64_t, bool> read = {{2, false}};
    view.mNewUidRead = read;
    view.mInvalid = [](auto& player) { return player->uniq_id == 1; };
    view.Setup(squad().where([](auto& player) { return player->uniq_id < 4; }), Palvo::SortFilter::Mode::UniformNumber,
        New<PlayersPlace>());
    press("P1");
    EXPECT_FALSE(view.Selected());
    // Being listed is enough to mark 2 as read, and the mark reaches this map through the view's
    // copy. Players 1 and 3 gain no entry.
    EXPECT_TRUE(read[2]);
    EXPECT_EQ(read.size(), 1);
}
