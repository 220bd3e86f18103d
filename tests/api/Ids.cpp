/*
 * Checks the lookups between ids and their names in both directions, and the colours that the game
 * finds by id. The first test runs one table of rows through the Name and Find functions of
 * several classes, then tries ids and names that must not be found. The second one compares
 * palette colours, the fallback for ids outside the palette, and the helpers that format or change
 * a colour.
 */
#include "api/ColorDef.h"
#include "api/MasterIds.h"
#include "api/ResCode.h"

#include <gtest/gtest.h>

TEST(Ids, areFoundByIdAndByName) {
    struct {
        // Ids written as numbers pin the value itself, while those written as constants only prove
        // that both lookups agree with the constant. In numbered names the id carries the number:
        // 12000064 ends in the 64 of its ticket, and 20109 goes with 00109, padded to five digits.
        int id;
        const char* name;
        // Pointers to the static functions let classes without a common base share the loop below.
        String (*byId)(int);
        std::optional<int> (*byName)(std::string_view);
    } rows[] = {
        {0, "SUCCESS", CommonResCode::Name, CommonResCode::Find},
        {CommonResCode::CLIENT_VERSION_UPDATE, "CLIENT_VERSION_UPDATE", CommonResCode::Name, CommonResCode::Find},
        {CommonResCode::NORROW_REWARD_GIFTBOX_FULL, "NORROW_REWARD_GIFTBOX_FULL", CommonResCode::Name, CommonResCode::Find},
        {10000, "ILLEGAL_ARGUMENT", ResCode::Name, ResCode::Find},
        {ResCode::MATCH_NOT_ENOUGH_NUMBER_OF_PLAYER, "MATCH_NOT_ENOUGH_NUMBER_OF_PLAYER", ResCode::Name, ResCode::Find},
        {ResCode::EVENT_PVP_CUP_FIN, "EVENT_PVP_CUP_FIN", ResCode::Name, ResCode::Find},
        {ResCode::PTOURNAMENT_CREATE_TEAM_LIMIT_OVER, "PTOURNAMENT_CREATE_TEAM_LIMIT_OVER", ResCode::Name, ResCode::Find},
        {9999999, "DUMMY_ERROR", ResCode::Name, ResCode::Find},
        {ItemDef::TROPHY_PLATINUM, "TROPHY_PLATINUM", ItemDef::Name, ItemDef::Find},
        {12000064, "GACHA_EXCHANGE_TICKET_64", ItemDef::Name, ItemDef::Find},
        {12000066, "GACHA_EXCHANGE_TICKET_66", ItemDef::Name, ItemDef::Find},
        {11040007, "GACHA_PREMIUM_EH7", ItemDef::Name, ItemDef::Find},
        {19008, "MATCH_COMMENT_TEAM_00008", MessageDef::Name, MessageDef::Find},
        {20109, "MATCH_COMMENT_PLAYER_00109", MessageDef::Name, MessageDef::Find},
        {30016, "PVP_ARENA_AUTO_RELEASE_CONFIRMED_FLAG", UserFlagDef::Name, UserFlagDef::Find},
        {208, "SPONSER_CUP_ANY_RESULT", MissionConditionDef::Name, MissionConditionDef::Find},
    };
    for (auto& row : rows) {
        EXPECT_EQ(row.byId(row.id), row.name);
        EXPECT_EQ(row.byName(row.name), row.id) << row.name;
    }

    EXPECT_TRUE(ResCode::Name(50005).isNone());
    // A gap in a numbered series: the tickets 64 and 66 on either side have names.
    EXPECT_TRUE(ItemDef::Name(12000065).isNone());

    // Near misses of a numbered name. EH7 is found above, but a missing number, a leading zero, a
    // number beyond the series, a written range or an id in digits must not be.
    for (const char* name :
        {"", "GACHA_PREMIUM_EH", "GACHA_PREMIUM_EH07", "GACHA_PREMIUM_EH101", "GACHA_PREMIUM_EH#1-100", "12000001"})
        EXPECT_FALSE(ItemDef::Find(name)) << name;
}

TEST(Palette, outsideIsBlack) {
    const Color black = {0, 0, 0, 1};
    // Zero is not treated like an id outside the palette: it gives a default Color.
    EXPECT_EQ(ColorDef::GetUniformColor(0), Color());
    EXPECT_EQ(ColorDef::GetUniformColor(ColorDef::UC_Cyan4), (Color{15 / 255.f, 56 / 255.f, 62 / 255.f, 1}));
    for (Color c :
        {ColorDef::GetUniformColor(33), ColorDef::GetUniformColor(-1), ColorDef::GetSkinColor(7), ColorDef::GetHairColor(17),
            ColorDef::GetUniformSetColor(0), ColorDef::GetUniformSetDefaultColor(ColorDef::BASE_COLOR)})
        EXPECT_EQ(c, black);
    // The id itself spells the colour, three decimal digits to a channel: 1002003 is 1, 2, 3. By
    // the same reading 0 is black, as expected above.
    EXPECT_EQ(ColorDef::GetUniformSetColor(1002003), (Color{1 / 255.f, 2 / 255.f, 3 / 255.f, 1}));
    EXPECT_EQ(ColorDef::GetPosColor(7), ColorDef::PosColor_GK);
    EXPECT_EQ(ColorExt::color(12, ColorDef::TextColor_Blue), "<color=#0DD0E7FF>12</color>");
    // The expected values fit largest plus smallest minus the channel: .2 + .6 - .2 = .6 for red
    // and .8 - .6 = .2 for blue. Plain inversion would give .8 and .4.
    Color complement = ColorDefExtensions::GetComplementaryColor({.2f, .4f, .6f, .5f});
    EXPECT_FLOAT_EQ(complement.r, .6f);
    EXPECT_FLOAT_EQ(complement.b, .2f);
    // The result is opaque although the given colour was half transparent.
    EXPECT_EQ(complement.a, 1);
}
