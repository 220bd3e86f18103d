/*
 * Checks which abilities of a squad take effect: those of captains and key men by where the card
 * stands, those of combinations and banners gathered over several cards, and those that a coach's
 * policy puts on a card and takes off again. One small set of master rows is loaded before each
 * test, so an id in an expectation means what that JSON gives it. Lists of rows are compared as
 * strings of ids, which checks their order and repeats too.
 */
#include "api/Deck.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "common/RecordJson.h"
#include "engine/T.h"
#include "framework/Localize.h"
#include "model/ClManagerData.h"
#include "model/ext/Banners.h"
#include "model/ext/Lookups.h"
#include "model/ext/Policy.h"
#include "tests/model/GameData.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;

namespace {

// Abilities: 1 of captains, 4 and 8 of key men, 50 and 30 of combinations, 7 and 9 of banners; 101 and 102 are what the
// coach 500 grants who plays tactics 10002, the second one to a player of group 1 at place 5.
struct Abilities : testing::Test {
    Abilities() {
        // Names expected below, such as "Club legends", are texts of the chosen language and no
        // part of the JSON, so the language has to be fixed.
        Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
        useMaster(R"({
            "PlayerAbility": [{"ability_id": 1, "view_attr": 1}, {"ability_id": 4, "view_attr": 4}, {"ability_id": 8, "view_attr": 8},
                {"ability_id": 11, "view_attr": 1, "name": "second"}, {"ability_id": 50, "view_attr": 7, "tgt_tactics": 10002, "name": "fifty"},
                {"ability_id": 30, "view_attr": 7, "tgt_tactics": 10002}, {"ability_id": 7, "view_attr": 5, "club_team": 70, "country": 3, "name": "seven"},
                {"ability_id": 9, "view_attr": 5}, {"ability_id": 101, "rank": 8}, {"ability_id": 102, "rank": 8}, {"ability_id": 103, "rank": 5}],
            "ClubTeam": [{"club_team": 70, "emblem": 71}], "Tactics": [{"tactics_id": 10002}],
            "PlayerPlaystyle": [{"playstyle_id": 201, "group_id": 1}],
            "HeadcoachAbility": [{"ability_id": 600, "convert_group_id": 3}, {"ability_id": 601, "effect_type": 25, "val_1": 101, "val_2": 102, "convert_group_id": 5}],
            "HeadcoachConvertCondition": [{"convert_group_id": 3, "convert_pos_detail": 4, "icon_type": 1}, {"convert_group_id": 5, "convert_pos_detail": 4, "icon_type": 2}],
            "FormationCombo": [{"combo_id": 31, "need_player_list": [{"pos_idx": 5, "ps_group_id": 1}]}],
            "Headcoach": [{"headcoach_id": 500, "ability_list": [600, 601], "tactics_list": [{"id": 10002}], "formation_combo_list": [31]}]})");
    }
};

Ref<SSvAbility> ability(int id, int isUnlocked = 1, int level = 0) {
    auto made = New<SSvAbility>();
    made->vals = {id, isUnlocked, level};
    return made;
}

// uniq_id and pos_idx start out equal, so the numbers in a deck's rolls and key_mans name the same
// card by either. Playstyle 201 puts him in group 1, which the combo asks for at place 5.
Ref<SSvPlayerDetail> player(int posIdx, const Array<Ref<SSvAbility>>& abilities, int tactics = 10002) {
    auto card = New<SSvPlayerDetail>();
    card->uniq_id = card->pos_idx = posIdx;
    card->tact_attr = tactics;
    card->ps_id = 201;
    card->lv = 50;
    card->abis = abilities;
    return card;
}

std::string idsOf(const Array<AbilityRow>& rows) {
    std::string ids;
    for (auto& row : rows) ids += Format::text("{0} ", row->ability_id);
    return ids;
}

TEST_F(Abilities, ofCaptainsAndKeyMenActOnThePitch) {
    CardList cards = {
        player(3, {ability(1, 0), ability(11), ability(1)}), player(4, {ability(8)}), player(12, {ability(1), ability(4)})};
    // The card holds ability 1 locked, then 11, then 1 unlocked: the first unlocked captain's
    // ability is the one that counts.
    EXPECT_EQ(ExtGetValidCaptainAbilityBase(cards[0])->name, "second");
    auto deck = New<SSvTeamDeckData>();
    EXPECT_FALSE(ExtIsActiveCaptainAbility(deck, cards));
    EXPECT_FALSE(ExtIsActiveKeymanAbility(deck, cards, 2));
    deck->rolls = {3};
    // The third argument counts key men from 1. The first is the card at 12, which has an unlocked
    // key man's ability but sits on the bench, so only the second, at 4, is active.
    deck->key_mans = {12, 4};
    EXPECT_TRUE(ExtIsActiveCaptainAbility(deck, cards));
    EXPECT_FALSE(ExtIsActiveKeymanAbility(deck, cards, 1));
    EXPECT_TRUE(ExtIsActiveKeymanAbility(deck, cards, 2));
    deck->rolls = {12};
    EXPECT_FALSE(ExtIsActiveCaptainAbility(deck, cards));
    EXPECT_TRUE(ExtIsKeymanAbility(ability(4), 3));
}

TEST_F(Abilities, ofCombinationsAndBannersAreSummedUp) {
    auto thirty = player(2, {ability(30)});
    auto fifty = player(3, {ability(50)});
    auto other = player(4, {ability(50)}, 10001);
    auto both = ExtExtractCombinationInfo({thirty, fifty, other}, 10002);
    EXPECT_EQ(idsOf(both.playerAbilityBaseList), "50 30 ");
    EXPECT_EQ(both.name, "Combination abilities");
    EXPECT_EQ(ExtExtractCombinationInfo({fifty}, 10002).name, "fifty");
    EXPECT_FALSE(ExtExtractCombinationInfo({fifty}, 10001));

    CardList banners = {
        player(2, {ability(9, 0), ability(7)}), player(14, {ability(9)}), player(3, {ability(7)}), player(4, {ability(9, 0)})};
    auto all = ExtExtractBanderiaInfo(banners);
    // Three unlocked slots count: 7 at place 2, 9 at place 14 and 7 at place 3. Banners work from
    // the bench too, unlike captains and key men.
    EXPECT_EQ(all.num, 3);
    EXPECT_EQ(all.name, "Club legends");
    EXPECT_EQ(idsOf(ExtExtractBanderiaBases(banners, false)), "9 7 7 ");
    EXPECT_EQ(idsOf(ExtExtractBanderiaBases(banners, true)), "9 7 ");
    // Plain ids keep the order they are given in. 0 has no row and 1 is a captain's, so both fall
    // out, and the second 7 is a repeat.
    EXPECT_EQ(idsOf(ExtExtractBanderiaBases(Array<int>{7, 0, 1, 9, 7}, true)), "7 9 ");
    auto one = ExtExtractBanderiaInfo(Array<int>{7});
    EXPECT_EQ(one.name, "seven");
    EXPECT_EQ(one.bandieraLists[0].emblem_id, 71);
    EXPECT_FALSE(ExtExtractBanderiaInfo(Array<int>{1, 999}));
}

TEST_F(Abilities, ofAPolicyComeAndGoWithThePlace) {
    auto coach = New<ClManagerData>(500, nullptr);
    auto policy = ExtIsPolicyAbility(coach);
    auto combo = ExtGetFormationComboBase(31);
    auto own = ability(103);
    auto card = player(5, {own});
    auto before = card->abis;

    // Writes each slot as id:level, then the card's score. A granted slot has level -1, his own
    // 103 has 0. The score is 25 for 103 alone and 125 once 101 is there.
    auto slots = [&] {
        std::string text;
        for (auto& slot : card->abis) text += Format::text("{0}:{1} ", slot->ability_id(), slot->need_awake_level());
        return text + Format::text("= {0}", card->o_sc).c_str();
    };

    // The rows run one after another on the same card, so each starts from what the former left.
    // The second repeats the first to show that nothing is granted twice; leaving 5 takes 102 away
    // and keeps 101, even on the bench at 14; place 0 takes both.
    struct {
        int posIdx;
        const char* slots;
    } moves[] = {
        {5, "103:0 101:-1 102:-1 = 125"},  // where the combo needs him; the second one is worth nothing
        {5, "103:0 101:-1 102:-1 = 125"},
        {6, "103:0 101:-1 = 125"},
        {14, "103:0 101:-1 = 125"},
        {5, "103:0 101:-1 102:-1 = 125"},
        {0, "103:0 = 25"},
    };
    for (auto& move : moves) {
        card->pos_idx = move.posIdx;
        UpdatePlayerPolicy(card, coach, policy, combo);
        EXPECT_EQ(slots(), move.slots) << move.posIdx;
    }

    EXPECT_EQ(before.size(), 1);  // other cards may share the list
    // The place is right again, but the grants also need a player of the coach's tactics, so both
    // go.
    card->tact_attr = 10001;
    card->pos_idx = 5;
    UpdatePlayerPolicy(card, coach, policy, combo);
    EXPECT_EQ(slots(), "103:0 = 25");

    auto summary = ExtExtractPolicyInfo(coach, {player(7, {}), player(5, {}), player(5, {})}, 1, 10002, nullptr);
    EXPECT_EQ(idsOf(summary.playerAbilityBaseList), "101 102 ");
    EXPECT_FALSE(ExtExtractPolicyInfo(coach, {card}, 1, 10002, nullptr));
    EXPECT_EQ(GetManagerSpecialPositionForPosition(500, 4), 2);

    // The slot with id 0 has to stay last: grants go in between his own abilities and this one.
    card = player(5, {own, ability(0, 0, 99)});
    card->hc_id = 500;
    UpdatePlayerPolicy(card, coach, policy, combo);
    EXPECT_EQ(slots(), "103:0 101:-1 102:-1 0:99 = 125") << "the last place is that of the coach whom he can become";
}

}  // namespace
