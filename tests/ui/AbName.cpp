/*
 * Compares the picture names for good and bad ids in one table. An id without a picture of its own
 * gets the usual one of its kind, as division 99 gets icon_division00.png, while an empty name
 * stays empty unless a default is given.
 */
#include "ui/AbName.h"

#include "api/GameDef.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace AbName;
using PALVO::Server::Define::GameDef;

TEST(AbName, givesWayToTheUsualPicture) {
    // The table calls the naming functions while it is being built, so the bundles have to be open
    // before it.
    openBundles();
    const struct {
        String name, expected;
    } cases[] = {
        {Icon::ArenaDivisionIcon(1), "icon_division01.png"},
        {Icon::ArenaDivisionIcon(99), "icon_division00.png"},
        {Icon::PlayerFace_S(99999999, 0), "player_ic_s_0000.png"},
        {Icon::PlayerFace_S(1, GameDef::PLAYER_DATA_TYPE_ZIZAV_VIEW_MASK), "player_ic_s_0000.png"},
        {Icon::Item(GameDef::PRIZE_TYPE_COIN, 0), "item_ic_flamemoney.png"},
        {Icon::Item(GameDef::PRIZE_TYPE_ITEM, -5), "item_ic_00.png"},
        {Icon::Item(GameDef::PRIZE_TYPE_EQUIPMENT, -5), "item_ic_00.png"},
        {PlayerDetail::Rank::Ability(7), "characteristic_band7.png"},
        {PlayerDetail::Rank::Ability(99), "characteristic_band2.png"},
        {Icon::PngImg(""), ""},
        {GetAbNameOrDefault("", "usual"), "usual"},
    };

    for (auto& c : cases) EXPECT_EQ(c.name, c.expected);
}
