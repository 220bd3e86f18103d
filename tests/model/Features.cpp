/*
 * Checks how the screen models turn a server reply into what a screen shows, and how they take in
 * later replies. A test writes the reply as JSON, builds a model from it, then hands further
 * replies to SetResponse on the same model, so later expectations rest on the state that earlier
 * steps left. Master data, server time, game mode and resources are shared by the process and
 * aren't put back at the end of a test, so they have to be set before the step that reads them.
 */
#include "api/ByMode.h"
#include "api/Club.h"
#include "api/Gacha.h"
#include "api/Grow.h"
#include "api/HumanRsrc.h"
#include "api/Kit.h"
#include "api/MasterClub.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "api/Scout.h"
#include "api/Shop.h"
#include "api/TeamEdit.h"
#include "api/Tutorial.h"
#include "api/Views.h"
#include "common/RecordJson.h"
#include "model/Context.h"
#include "model/features/AthleteDevModel.h"
#include "model/features/ClubEditModel.h"
#include "model/features/GachaModel.h"
#include "model/features/Models.h"
#include "model/features/ShopModel.h"
#include "tests/model/GameData.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;
using wire::fromJson;

namespace {

// Skill 2 costs 50 coins and one of item 7.
TEST(AthleteDevModel, saysWhatCanBeLearntNow) {
    useMaster(
        R"({"PlayerSkill": [{"skill_id": 1}, {"skill_id": 2, "cost_coin": 50, "cost_list": [{"type": 2, "id": 7, "num": 1}]}]})");
    // Three pairs in ps_skls and the locked ps_skl_lb make four entries in SkillWorks, in that
    // order. A 0 as the first id means that nothing is learnt in that slot yet.
    auto player = fromJson<SSvPlayerDetail>(
        R"({"ps_skls": [{"ids": [1, 2]}, {"ids": [0, 2]}, {"ids": [1, 1]}], "ps_skl_lb": {"ids": [1, 2], "is_unlock": 0},
        "ps_buffs": [{"ids": [1, 2], "pms": [[4]]}]})");
    auto menu = fromJson<Grow::TeamPlayerGrowMenuResponse>(
        R"({"kld_coin": 50, "item_list": [{"type": 2, "id": 7, "num": 1}], "available_type": 3,
        "awake_info": {"cur_level": 9}, "spcific_level_enhance_info": [{"spcific_lv": 30, "cost_coin": 1}, {"spcific_lv": 30, "cost_coin": 2}]})");

    auto model = New<AthleteDevModel>(player, UniformSettingGroup(), menu, false);
    std::string states;
    // Both slots that lead to skill 2 get a "+", though 50 coins and one item pay for just one of
    // them: a slot is judged against the whole purse, not against what its neighbours would leave.
    for (auto& work : model->SkillWorks) states += std::to_string(int(work.mState)) + (work.mCanUnlockNew ? "+ " : " ");
    EXPECT_EQ(states, "3+ 1+ 3 2 ");  // not awakened: the first one can be learnt, but isn't called better

    EXPECT_EQ(model->BuffWorks[0].mState, AthleteDevModel::WorkState::Enhance);
    // The two skills marked "+" and the buff make three.
    EXPECT_EQ(model->CalcUnlockableCount(), 3);
    EXPECT_TRUE(model->StoragePlayer());
    // Two entries share level 30, so the level alone doesn't decide: 1 gives the second entry,
    // which costs 2, and 3 finds nothing.
    EXPECT_EQ(model->GetMultiEnhanceInfo(1, 30)->cost_coin, 2);
    EXPECT_FALSE(model->GetMultiEnhanceInfo(3, 30));

    int told = 0;
    model->Observers += unbound([&] { ++told; });
    Context::SetResourceInfo(fromJson<SSvResourceInfo>(R"({"coin": 50})"));
    // Builds a new reply for each call, so the second SetResponse doesn't get a record that the
    // model has already taken in.
    auto learnt = [] {
        return fromJson<Grow::TeamPlayerSkillUnlockResponse>(
            R"({"resource": {"coin": 0}, "player_detail": {"aw_lv": 1, "ps_skls": [{"ids": [1, 2]}]}})");
    };

    // This mode has to be tried first. Here the awake_info of the menu outlives a reply that has
    // none, while the same reply under KLD clears it, and then there would be nothing left to
    // compare.
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    model->SetResponse(learnt());
    EXPECT_EQ(model->Data->awake_info->cur_level, 9);
    EXPECT_EQ(Context::GetResourceInfo()->coin, 50);  // until the header counts it

    GameMode::SetCurrentMode(GameMode::Mode::KLD);
    model->SetResponse(learnt());
    EXPECT_FALSE(model->Data->awake_info);
    EXPECT_EQ(model->SkillWorks[0].mState, AthleteDevModel::WorkState::Enhance);
    EXPECT_EQ(model->CalcUnlockableCount(), 0);  // the coins are gone
    EXPECT_TRUE(model->mHasChanges && told == 2);
}

TEST(ShopModel, standsForAllOffersOfAThing) {
    // GetEndTime counts from the server time: 1000000 + 3600 = 1003600 for lineup 11.
    Context::SetServerTm(1000000);
    auto list = [] {
        return fromJson<Shop::MarketListResponse>(
            R"({"hold_item_list": [{"id": 5, "num": 3}], "guide_item_exchange_top": {"guide_id": 1}, "market_list": [
            {"market_id": 1, "category": 7, "item_list": [{"lineup_uniq_id": 11, "item": {"id": 500}, "item_surplus_sec": 3600}]},
            {"market_id": 2, "category": 7, "item_list": [{"lineup_uniq_id": 12, "item": {"id": 500}}, {"lineup_uniq_id": 13, "item": {"id": 501}}]},
            {"market_id": 3, "category": 1, "item_list": [{"lineup_uniq_id": 14, "item": {"id": 500}}]}]})");
    };

    auto model = New<ShopModel>(list());
    // Markets 1 and 2 are both of category 7 and both offer item 500, so market 2 is left with one
    // of its two lineups. Market 3 is of category 1 and keeps its own offer of the same item.
    EXPECT_EQ(model->Data->market_list[1]->item_list.size(), 1);
    EXPECT_EQ(model->Data->market_list[2]->item_list.size(), 1);
    EXPECT_EQ(model->ItemId_MarketItem_dict.get(500).size(), 2);
    EXPECT_EQ(model->GetEndTime(1, 11), 1003600);
    // A market that isn't in the list ends at 0.
    EXPECT_EQ(model->GetEndTime(9, 11), 0);
    // An item that isn't held still yields a prize, with num 0, so callers can read it without a
    // null check.
    EXPECT_TRUE(model->Offers(7) && model->GetItemNum(5) == 3 && model->GetItemPrize(6)->num == 0);

    model->Data->guide_item_exchange_top = nullptr;  // it has been shown
    // The list brings guide_item_exchange_top again, yet the model keeps it null. The dictionary
    // still has two entries for item 500, so they don't pile up with a second list.
    model->SetResponse(list());
    EXPECT_FALSE(model->Data->guide_item_exchange_top);
    EXPECT_EQ(model->ItemId_MarketItem_dict.get(500).size(), 2);
    // The reply to a purchase replaces both lists: item 5 drops from 3 to 2, and the empty
    // market_list takes category 7 away.
    model->SetResponse(fromJson<Shop::MarketBuyExecResponse>(R"({"hold_item_list": [{"id": 5, "num": 2}], "market_list": []})"));
    EXPECT_EQ(model->GetItemNum(5), 2);
    EXPECT_FALSE(model->Offers(7));
}

TEST(GachaModel, keepsTheDrawUntilItHasBeenShown) {
    auto model = New<GachaModel>(fromJson<HumanRsrc::GachaResponse>(R"({"gacha_list": [{"gacha_id": 1}],
        "ticket_gacha_list": [{"gacha_id": 2, "button_list": [{"gacha_id": 8}]}, {"gacha_id": 3, "is_box": 1, "button_list": [{"gacha_id": 8}]}]})"));
    EXPECT_EQ(model->GetGacha(2)->gacha_id, 2);
    // Button 8 is in both ticket gachas. The box lookup goes by the button's id and passes over
    // gacha 2, which isn't a box.
    EXPECT_EQ(model->GetBoxGacha(8)->gacha_id, 3);
    EXPECT_FALSE(model->result);
    model->SetResponse(fromJson<HumanRsrc::GachaExecResponse>(R"({"player_now": 4, "skit": {}, "ticket_gacha_list": []})"));
    EXPECT_TRUE(model->result && model->result->skit && model->Data->player_now == 4);
    // A list that the reply leaves out stays as it was, so gacha 1 is still there; an empty list
    // replaces the old one, so gacha 2 is gone.
    EXPECT_TRUE(model->GetGacha(1));
    EXPECT_FALSE(model->GetGacha(2));
}

TEST(ClubEditModel, wearsASetOrItsOwnKits) {
    useMaster(
        R"({"ClubEditUniformSet": [{"uniform_pack_id": 12, "h_shirt_asset_id": "home", "a_gk_shirt_asset_id": "keeper", "a_gk_shirt_col_4": 7}],
        "HomeTown": [{"hometown": 1, "region_list": [{"id": 40}]}, {"hometown": 2, "region_list": [{"id": 41}, {"id": 42}]}]})");
    auto model = New<ClubEditModel>(fromJson<TeamEdit::TeamEditTopResponse>(
        R"({"name": "A", "hometown": 42, "uni_home": {"shirt_color_list": [3]}, "uni_away": {}})"));
    // The 42 in the reply is the id of a region, and the home town is the one whose region_list
    // has it.
    EXPECT_TRUE(model->homeTown->hometown == 2 && model->region->id == 42);
    EXPECT_EQ(model->uniHomeSetting->Sht.Colors[0], 3);
    // A pack changes the look without new colours in the reply: the texture is the asset id of set
    // 12 with ".psd" added.
    model->SetResponse(fromJson<TeamEdit::TeamEditUniformPackSetResponse>(R"({"uniform_set_id": 12, "emblem_id": 5})"));
    EXPECT_TRUE(model->uniHomeSetting->UseUniformSet() && model->uniHomeSetting->Sht.TexName == "home.psd");
    EXPECT_EQ(model->Data->emblem_id, 5);
    // Kits of one's own end the use of the set, and their colours count again.
    model->SetResponse(
        fromJson<TeamEdit::TeamEditUniformSetResponse>(R"({"uni_home": {"shirt_color_list": [4]}, "uni_away": {}})"));
    EXPECT_FALSE(model->uniHomeSetting->UseUniformSet());
    EXPECT_EQ(model->uniHomeSetting->Sht.Colors[0], 4);

    auto kit = fromJson<SSvTeamEditDispUniform>(R"({"uniform_pack_id": 12, "sponser_id": 3, "gk_color": 9, "shirt_color_1": 1})");
    // While the set exists it wins over the kit: texture and fourth colour, 7, come from the
    // master data, and the keeper has no sponsor in spite of sponser_id 3.
    auto keeper = UniformSetting::AwayGk(kit);
    EXPECT_TRUE(keeper->Sht.TexName == "keeper.psd" && keeper->Sht.Colors[3] == 7 && !keeper->UseSpn());
    // Has to be changed before the group is built from the kit. Without a matching set the kit's
    // own colours are used: 1 for the shirt of a field player, 9 for the keeper.
    kit->uniform_pack_id = 13;  // there is no such set
    UniformSettingGroup squad(kit);
    // The inner parentheses keep the macro from splitting the array at its commas.
    EXPECT_EQ(squad.GetDefaultOrGk(1)->Pnt.Colors, (std::array{9, 9, 9, 0}));
    EXPECT_EQ(squad.GetDefaultOrGk(2)->Sht.Colors[0], 1);
    // Without a kit the away shirt gets colour 15.
    EXPECT_EQ(UniformSetting::Away()->Sht.Colors[0], 15);
}

TEST(FeatureModels, takeLaterReplies) {
    auto arena =
        New<ArenaModel>(fromJson<PvPArena::PvPArenaTopResponse>(R"({"arena_info": {"arena_en": 1, "arena_en_reflesh_tm": 77}})"));
    // Just the energy is taken from this reply; the time stays 77 although the reply says 99.
    arena->SetResponse(fromJson<PvPArena::PvPArenaRecoverEnResponse>(R"({"arena_en": 5, "arena_en_reflesh_tm": 99})"));
    EXPECT_TRUE(arena->Data->arena_info->arena_en == 5 && arena->Data->arena_info->arena_en_reflesh_tm == 77);

    auto trovex =
        New<TROVEXModel>(fromJson<PvPChampionship::PvPCSQualifyLastTopResponse>(R"({"points": 8, "is_edited_deck": 1})"));
    EXPECT_TRUE(trovex->Data->points == 8 && trovex->Data->is_edited_deck == 1);
    trovex->SetResponse(fromJson<PvPChampionship::PvPCSQualifyLastRankingResponse>(R"({"playoff_border": 4})"));
    EXPECT_EQ(trovex->Data->playoff_border, 4);
    // This ranking sets playoff_border back to -1, so the 4 of the other ranking doesn't linger,
    // while the points of the top reply stay.
    trovex->SetResponse(fromJson<PvPChampionship::PvPCSQualifyPreRankingResponse>(R"({"rank_border": 6})"));
    EXPECT_TRUE(trovex->Data->playoff_border == -1 && trovex->Data->rank_border == 6 && trovex->Data->points == 8);

    auto limit = New<LimitBreakModel>(
        fromJson<Grow::TeamPlayerBreakthroughMenuResponse>(R"({"base_player_detail": {"lb_cnt": 4, "lb_max": 4},
        "breakthrough_info_list": [{"breakthrough_level": 1, "skill_id": 1}, {"breakthrough_level": 4, "skill_id": 4}]})"));
    EXPECT_EQ(limit->breakthroughInfo->skill_id, 4);
    // A level without an entry leaves the former choice, level 4, in place instead of clearing it.
    limit->Set_breakthroughInfo(2);  // which nobody tells of
    EXPECT_EQ(limit->breakthroughInfo->skill_id, 4);
}

}  // namespace
