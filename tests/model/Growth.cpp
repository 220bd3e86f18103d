/*
 * Checks the rules for improving a player: awakening, evolving, and wearing items that work as a
 * set. Both tests load small tables, then change one card step by step, so an expectation depends
 * on the values that the steps before it left in the card. The yes-or-no answers are compared
 * along with the texts that tell the user what is lacking.
 */
#include "model/ext/Growth.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "common/RecordJson.h"
#include "engine/T.h"
#include "framework/Localize.h"
#include "model/ClManagerData.h"
#include "model/ClWearData.h"
#include "model/ext/Lookups.h"
#include "model/ext/Wear.h"
#include "tests/model/GameData.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;

namespace {

// The first awakening costs 100 coins (10 of the second career) and 3 of item 1; skill 20 costs 50 more coins and 2 more.
const char* const kMaster = R"({
    "PlayerAwake": [{"awake_id": 9, "level_list": [{"next_awake_level": 2}, {"next_awake_level": 1, "need_coin": 100, "need_zizav_coin": 10,
        "need_prize_list": [{"type": 2, "id": 1, "num": 3}]}]}],
    "PlayerSkill": [{"skill_id": 20, "cost_coin": 50, "cost_list": [{"type": 2, "id": 1, "num": 2}], "eff_val11": 4, "eff_val12": 6, "grade": 3}]})";

TEST(Growth, awakensWhoHasAllThatItTakes) {
    // The shortage texts are compared word for word, so the language has to be fixed first.
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    // The level list has level 2 before level 1: the row is found by next_awake_level, not by its
    // place.
    useMaster(kMaster);
    auto card = wire::fromJson<SSvPlayerDetail>(
        R"({"aw_id": 9, "aw_lv": 0, "aw_lv_max": 5, "lv": 30, "lv_max": 30, "ps_skls": [{"ids": [20, 20]}]})");
    auto items = [](int num) {
        auto owned = New<SSvPrize>();
        owned->type = 2;
        owned->id = 1;
        owned->num = num;
        return Prizes{owned};
    };

    const String kCoin = "You don't have enough money.\n", kItem = "You don't have enough items.\n",
                 kSkill = "Some skills are still locked.\n";
    const String kLevel = "The player hasn't reached his highest level.\n";
    // A skill of 0 is one not learnt yet. Without including, it blocks the awakening however rich
    // the player is. With it, both are paid together: 100 + 50 = 150 coins and 3 + 2 = 5 items, so
    // 149 coins or 4 items fail. The text names the locked skill even when the awakening is
    // possible.
    struct {
        int skill, coin, num;
        bool including, isPossible;
        String lacks;
    } cases[] = {
        {20, 100, 3, false, true, ""},
        {20, 99, 2, false, false, kCoin + kItem},
        {0, 999, 9, false, false, kSkill},
        {0, 150, 5, true, true, kSkill},  // learning it is paid for as well
        {0, 149, 5, true, false, kCoin + kSkill},
        {0, 150, 4, true, false, kItem + kSkill},
    };

    // Were the skill's price added to the shared table itself, the second round would ask for more
    // than the first and fail.
    for (auto& c : cases)
        for (int twice = 0; twice < 2; ++twice) {  // nothing adds up in the master data
            card->ps_skls[0]->ids[0] = c.skill;
            auto shortage = canBeAwaken(card, c.coin, items(c.num), c.including);
            EXPECT_EQ(shortage.isPossible, c.isPossible) << c.coin;
            EXPECT_EQ(shortage.ShortageText(), c.lacks) << c.coin;
        }

    // The last case left the skill unlearnt, so its own price counts here: 50 coins and 2 items.
    EXPECT_TRUE(ExtHasEnhancement(card, items(2), 50));
    EXPECT_FALSE(ExtHasEnhancement(card, items(1), 50));

    // A card of this d_type pays need_zizav_coin, so 10 coins do where 100 were needed before.
    card->d_type = 4;
    card->ps_skls[0]->ids[0] = 20;
    EXPECT_TRUE(ExtCanBeAwaken(card, 10, items(3), false));
    card->lv = 29;
    EXPECT_EQ(canBeAwaken(card, 10, items(3), false).ShortageText(), kLevel);
    // At 5 of 5 the table has no row for a next level. The coins then count as lacking, the items
    // don't.
    card->aw_lv = 5;
    EXPECT_EQ(canBeAwaken(card, 10, items(3), false).ShortageText(), kCoin + kLevel);

    // An empty lack_type_list means that he can evolve.
    auto evolve = New<Grow::SSvPlayerEvolveInfo>();
    EXPECT_TRUE(ExtCanEvolve(evolve));
    // Four codes give two lines of text, so the number of lines doesn't tell how many things are
    // lacking.
    evolve->lack_type_list = {3, 4, 2, 9};
    EXPECT_FALSE(ExtCanEvolve(evolve));
    EXPECT_EQ(EvolveShortageText(evolve), "He must reach his highest level first.\nYou don't have enough money.\n");
}

// Group 5 is three wears, 11 to 13, one for each part; 14 belongs to nobody.
TEST(Wear, completesItsSet) {
    useMaster(R"({
        "Wear": [{"id": 11, "part": 1, "group_id": 5, "lv_max": 3, "rarity": 2}, {"id": 12, "part": 2, "group_id": 5},
            {"id": 13, "part": 3, "group_id": 5, "main_eff_direction": -1}, {"id": 14, "part": 3, "pos_id": 2, "playstyle_group": 8}],
        "WearGroup": [{"group_id": 5, "ability_id": [7, 999]}], "PlayerAbility": [{"ability_id": 7}],
        "WearBonusTable": [{"bonus_id": 6, "skill": [{"ids": [19, 20]}, {"ids": [19]}]}],
        "WearRarity": [{"rarity": 2}, {"rarity": 2, "sell_prize": [{"num": 8}]}],
        "PlayerPlaystyle": [{"playstyle_id": 801, "group_id": 8}],
        "PlayerSkill": [{"skill_id": 20, "eff_val11": 4, "eff_val12": 6, "grade": 3}]})");

    // An entry of wears is the item's own id, the id of the wear, its level and its bonus. An
    // empty entry is a part with nothing on.
    auto card = wire::fromJson<SSvPlayerDetail>(R"({"uniq_id": 1, "wears": [[100, 11, 1, 6], [101, 12, 0, 6], []]})");
    auto [utility, head, foot] = GetEquipWears(card);
    // Stops the test here, since the lines below read through these pointers.
    ASSERT_TRUE(utility && head && !foot);
    ASSERT_EQ(utility->buffDataList.size(), 1);
    // The value is the eff_val12 of skill 20.
    EXPECT_EQ(utility->buffDataList[0].mValue, 6);
    EXPECT_TRUE(utility->canImprove());
    // Two rows have rarity 2, and the price comes from the second.
    EXPECT_EQ(GetAccessory_SellPrize(utility)[0]->num, 8);

    // Asks what would happen if the wear were put on: 13 would complete group 5, 14 has no group.
    // Without a candidate just the worn items count, and the foot is still bare.
    EXPECT_TRUE(IsEnableWearSetEffect(card, ssv_wear_data(13)));
    EXPECT_FALSE(IsEnableWearSetEffect(card, ssv_wear_data(14)));
    EXPECT_FALSE(IsEnableWearSetEffect(card));
    // The group is found, and its worn parts count as members, before the set is complete; the
    // empty part 3 doesn't.
    EXPECT_EQ(GetEnableSetEffectWearGroup(card)->group_id, 5);
    EXPECT_TRUE(IsMemberOfEnableWearSetEffect(card, 2));
    EXPECT_FALSE(IsMemberOfEnableWearSetEffect(card, 3));
    card->wears[2] = {102, 13, 0, 0};
    EXPECT_TRUE(IsEnableWearSetEffect(card));
    // A copy, because the card with its full set is needed again below.
    auto odd = clone(card);
    odd->wears[0] = {9, 1, 0};
    EXPECT_FALSE(IsMemberOfEnableWearSetEffect(odd, 1)) << "three numbers describe no item";

    auto boot = New<ClWearData>(14);
    EXPECT_TRUE(CanEquip(boot));
    // Before this call no player limits the wear. Afterwards the wear follows the card itself, so
    // the loop can change the card without setting it again.
    SetPlayerDetail({boot}, card);
    // Player and play style both have to fit: 801 belongs to group 8, which wear 14 asks for, and
    // a fitting pd_id with no style isn't enough.
    struct {
        int detail, style;
        bool can;
    } cases[] = {{4, 801, true}, {5, 801, false}, {4, 0, false}};
    for (auto& c : cases) {
        card->pd_id = c.detail;
        card->ps_id = c.style;
        EXPECT_EQ(CanEquip(boot), c.can) << c.detail;
    }

    auto equip =
        wire::fromJson<SSvWearEquip>(R"({"wear_uid": 100, "player_uid": 1, "player_name": "Minabe", "player_pos_id": 3})");
    // Item 100 has an equip row for player 1, the one asked for, so it counts as his own; item 101
    // has no row and counts as not equipped.
    auto worn = all_cl_wear_data_list(card->wears.map([](auto& ids) { return Array<WearIds>{ids}; }), {equip}, 1);
    ASSERT_EQ(worn.size(), 3);
    EXPECT_TRUE(worn[0]->isEquippedOwn && !worn[1]->isEquipped);
    EXPECT_EQ(worn[0]->equippedPlayer, "Minabe");
    // With too few numbers nothing is filled in, and the questions still have to answer without a
    // master row.
    ClWearData cut(Array<int64_t>{100, 11, 1});
    EXPECT_TRUE(!cut.ssvWear && !cut.canImprove() && !cut.hasSetEffect() && cut.uniqId == ClWearData::kNotSet);
}

}  // namespace
