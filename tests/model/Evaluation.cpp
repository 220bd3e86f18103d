/*
 * Checks how the graph and score of a player and of a team come from his parameters: scaled by how
 * he fits the place, raised by bonuses, tactics, combos and the assistant coach, and rounded. The
 * rows in kMaster and the cards made by player() are plain enough for the expected numbers to be
 * worked out by hand. The RaderUtil functions near the end do similar sums, but get their tables
 * passed in.
 */
#include "model/ext/Evaluation.h"
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/MatchTeam.h"
#include "api/Player.h"
#include "api/Staff.h"
#include "api/TeamInfo.h"
#include "common/RecordJson.h"
#include "engine/Format.h"
#include "evaluation/RaderUtil.h"
#include "model/ClManagerData.h"
#include "model/ext/Assistant.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "model/ext/TeamEvaluation.h"
#include "tests/model/GameData.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using Palvo::ClManagerData, Palvo::EvaluateGraph;

namespace {

// Formation 1 has a left back, type 2, at place 2, and the goalkeeper's position at place 3. Who fits 3 keeps 90 %.
const char* const kMaster = R"({
    "PositionFitDebuff": [{"fit_val": 3, "debuff": 90}, {"fit_val": 4, "debuff": 100}],
    "PlayerGrade": [{"grade": 1, "score": 0}, {"grade": 2, "score": 100}, {"grade": 3, "score": 200}],
    "Tactics": [{"tactics_id": 10001}, {"tactics_id": 10002}],
    "PlayerPlaystyle": [{"playstyle_id": 101, "group_id": 1}, {"playstyle_id": 201, "group_id": 2}],
    "HcTacticsBuffValue": [{"grade": 5, "buff_val": 99}, {"grade": 5, "buff_val": 10}, {"grade": 6, "buff_val": 20}],
    "Formation": [{"formation_type": 1, "player_num": 11, "name": "4-4-2", "pos_xy_list": [{"pos_detail_id": 2}, {"pos_detail_id": 1}]}],
    "HeadcoachAbility": [{"ability_id": 1, "group_id": 70}, {"ability_id": 2, "group_id": 70}],
    "FormationCombo": [{"combo_id": 31, "need_formation_type": 1,
        "effect_list": [{"type": 1, "id": 4}, {"type": 2, "id": 5}, {"type": 1, "id": 7}],
        "need_player_list": [{"pos_idx": 1, "country": 9}, {"pos_idx": 2, "ps_group_id": 1}, {"pos_idx": 3}, {"pos_idx": 7, "ps_group_id": 2}]}],
    "Headcoach": [{"headcoach_id": 500, "ability_list": [1, 9, 2], "formation_combo_list": [31], "tactics_list": [{"id": 10002, "grade": 5}]},
        {"headcoach_id": 501}]})";

// Loads the rows anew for each test, since one of the tests writes into a row of the combo.
struct Evaluation : testing::Test {
    Evaluation() { useMaster(kMaster); }
};

Ref<SSvParamaterBuff> bonus(int type, int value, int initial = 0) {
    auto made = New<SSvParamaterBuff>();
    made->vals = {type, value, initial};
    return made;
}

// All parameters are the same; he fits everywhere.
Ref<SSvPlayerDetail> player(int value, int fit = 4) {
    auto card = New<SSvPlayerDetail>();
    for (int type = 1; type <= GameDef::PLAYER_PARAM_TYPE_FIT_CF; ++type) {
        auto param = New<SSvParamater>();
        param->pm_type = type;
        // Values are in thousandths. Types after TACTICS say how he fits a position, so the
        // default 4 keeps 100 % and 3 keeps 90 %.
        param->vals = {type > GameDef::PLAYER_PARAM_TYPE_TACTICS ? fit * 1000 : value, 0, 0, 0};
        card->pms.add(param);
    }
    return card;
}

TEST_F(Evaluation, ofOneParameter) {
    auto card = player(52500);
    card->tact_attr = 10001;
    using enum CalcParamMode;
    constexpr int kAssistant = GameDef::PLAYER_PARAM_BONUS_TYPE_ASSISTANT_COACH;

    // The first row is 0.9 x 52.5 + 3 = 50.25, rounded up to 51. In the second, 15 % on the 47.25
    // and bonuses of 3, 2 and 1 make 60.34, so 61. Types 3, 15 and 17 add nothing in Player mode.
    struct {
        Array<Ref<SSvParamaterBuff>> buffs;
        EvaluationView view;
        // Empty means that the assistant's bonus on the card counts: 52.5 + 4, up to 57. A number
        // takes its place: 3 gives 56, and 0 takes the bonus away and clears the flag.
        std::optional<int> acBuff;
        int value;
        bool hasAcBuff;
    } cases[] = {
        {{bonus(1, 3000)}, {Player, 0, 0, .9f}, {}, 51, false},
        {{bonus(1, 3000), bonus(15, 0, 2000), bonus(17, 1000)}, {Team, 0, 15, .9f}, {}, 61, false},
        {{bonus(1, 9000), bonus(1, 3000)}, {Player, 0, 0, .9f}, {}, 51, false},                     // the last of a type
        {{bonus(3, 9000), bonus(15, 0, 9000), bonus(17, 9000)}, {Player, 0, 0, 1}, {}, 53, false},  // none of a player's own
        {{bonus(kAssistant, 4000)}, {Player, 0, 0, 1}, {}, 57, true},
        {{bonus(kAssistant, 4000)}, {Player, 0, 0, 1}, 0, 53, false},
        {{bonus(kAssistant, 4000)}, {Player, 0, 0, 1}, 3, 56, true},
        {{}, {Player, 0, 0, 0}, {}, 0, false},
    };

    for (auto& c : cases) {
        card->pms[0]->buffs = c.buffs;
        auto [value, hasAcBuff] = ExtCalcTeamGraphParam(*card, 1, c.view, c.acBuff);
        EXPECT_EQ(value, c.value);
        EXPECT_EQ(hasAcBuff, c.hasAcBuff);
    }

    // Parameter 17 comes back as it is stored, neither divided by 1000 nor scaled by fit, and is 0
    // when the view has other tactics than the card.
    EXPECT_EQ(ExtCalcTeamGraphParam(*card, 17, {.tacticsId = 10001, .fit = .5f}).value, 52500);
    EXPECT_EQ(ExtCalcTeamGraphParam(*card, 17, {.tacticsId = 10002}).value, 0);
    card->pms[1]->pm_type = 5;
    EXPECT_EQ(ExtCalcTeamGraphParam(*card, 2, {}).value, 0);
}

TEST_F(Evaluation, ofAPlayerWhereHeStands) {
    auto formation = ExtGetFormationBase(1, 11);
    auto card = player(50000, 3);
    int values[] = {51, 40, 45, 10, 20, 30, 1, 2, 3, 70, 60, 61, 80};
    // Fills the parameters that a field player's slots read. The keeper's own keep 50, which is
    // why def turns to 45 at 90 % in his place.
    for (int slot = 0; slot < 13; ++slot) card->pms[paramOfSlot(slot, false) - 1]->vals = {values[slot] * 1000};
    card->o_sc = 1000;
    card->s_sc = 200;
    card->pd_id = GameDef::POS_DETAIL_CB;

    // On the bench nothing is taken off him; at 2 he keeps 90 %; the keeper's place asks for other parameters.
    struct {
        // Each slot is scaled and rounded up, and half the sum of the 13 slots is added to o_sc +
        // s_sc. On the bench that is 1200 + 473 / 2, so 1437; at 2 the slots add up to 427, which
        // makes 1414. There off is (46 + 36 + 41) / 3 = 41.
        int posIdx, off, def, phy, score;
    } cases[] = {{14, 46, 20, 61, 1437}, {2, 41, 18, 55, 1414}, {1, 41, 45, 55, 1454}, {3, 41, 45, 55, 1454}};
    for (auto& c : cases) {
        auto [graph, score] = CalcPlayerEvalGraph(card, c.posIdx, formation, nullptr);
        EXPECT_EQ(graph.off, c.off) << c.posIdx;
        EXPECT_EQ(graph.def, c.def) << c.posIdx;
        EXPECT_EQ(graph.phy, c.phy) << c.posIdx;
        EXPECT_EQ(score, c.score) << c.posIdx;
    }

    // A keeper on the bench is measured by the keeper's parameters, but at place 4 by those of a
    // field player: 20 at 90 % is 18.
    card->pd_id = GameDef::POS_DETAIL_GK;
    EXPECT_EQ(CalcPlayerEvalGraph(card, 14, formation, nullptr).graph.def, 50);
    EXPECT_EQ(ExtCalcEvoGraph4Player(card, 4, nullptr).ToArray().get(1), 18);

    // The highest grade whose score is reached; a score below the first still gets grade 1.
    int grades[][2] = {{0, 1}, {99, 1}, {150, 2}, {200, 3}, {99999, 3}, {-5, 1}};
    for (auto [score, grade] : grades) EXPECT_EQ(ExtScore2Grade(score), grade) << score;

    card->pms.resize(12);  // as a foreign server may send it
    EXPECT_EQ(CalcPlayerEvalGraph(card, 2, formation, nullptr).graph.men, 0);
    EXPECT_EQ(CalcPlayerEvalGraph(nullptr, 2, formation, nullptr).gradeScore, 0);
}

// The rate of the combo is 100 x (15 + 10) / 10000 = 0.25 of the dribbling of all.
TEST_F(Evaluation, ofATeamWithACombo) {
    auto combo = wire::fromJson<Common::SSvFormationComboBase>(
        R"({"hosei_val": 1.0, "bonus_country": 9, "bonus_club_team": 77, "bonus_val": 5,
        "effect_list": [{"type": 1, "id": 1, "val": 10}, {"type": 1, "id": 1, "val": 10}, {"type": 2, "id": 2, "val": 10}]})");
    auto rate = New<Common::SSvFormationComboEffectRate>();
    rate->val = 100;

    auto keeper = player(200000);
    auto back = player(200000);
    auto third = player(200000);
    auto bench = player(900000);

    keeper->country = back->country = 9;
    third->club = 77;
    back->tact_attr = 10002;
    back->buff_pl_tact = 5;
    Palvo::HttpRequest::TeamView view{.formation = ExtGetFormationBase(1, 11)};

    keeper->pos_idx = 1;
    back->pos_idx = 2;
    third->pos_idx = 4;
    bench->pos_idx = 12;
    Array<Ref<SSvPlayerDetail>> squad = {keeper, back, third, bench};

    auto plain = CalcTeamEvalGraph(squad, view);
    // 13 slots of 200, halved, make 1300 for each of the three; the one at 12 is on the bench and
    // adds nothing.
    EXPECT_EQ(plain.teamScore, 3 * 1300);
    EXPECT_EQ(plain.graph.off, 600);
    view.combo = combo;
    view.comboRate = rate;
    // A quarter of 200 is 50 more in one slot, halved 25, and 75 for three players. Asked twice,
    // because the first calculation must not leave anything behind that raises the second.
    EXPECT_EQ(CalcTeamEvalGraph(squad, view).teamScore, 3 * 1300 + 75);
    EXPECT_EQ(CalcTeamEvalGraph(squad, view).teamScore, 3 * 1300 + 75);
    combo->effect_list[0]->id = 4;  // a keeper's tackling counts as well
    combo->effect_list[1]->type = 2;
    EXPECT_EQ(CalcTeamEvalGraph(squad, view).teamScore, 3 * 1300 + 75);

    // The coach's tactics are worth 10 % for everybody, and 5 % more for who suits them.
    view = {.tacticsId = 10002, .formation = view.formation, .headcoach = GetHeadCoachBase(500)};
    // Grade 5 has two rows, 99 and 10, and the last one holds, so 200 becomes 220. The back suits
    // the tactics and has buff_pl_tact 5, hence 230.
    EXPECT_EQ(CalcTeamEvalGraph(squad, view).graph.men, 220 + 230 + 220);
    EXPECT_EQ(CalcTeamEvalGraph({bench, player(50000)}, view).teamScore, 0);
}

TEST_F(Evaluation, withAnAssistantCoach) {
    auto detail = New<SSvAssistantDetail>();
    detail->buff_val = 6;
    detail->belong_list = {2};
    auto assistant = New<ClManagerData>(500, detail);

    // Ability 9 has no row and is skipped; 1 and 2 share group 70, which is listed twice.
    EXPECT_EQ(assistant->AbilityGroupIds.size(), 2);
    EXPECT_EQ(assistant->TacticsId, 10002);
    EXPECT_EQ(assistant->FormationName, "4-4-2");
    ASSERT_EQ(assistant->AssistantBuffList.size(), 2);
    EXPECT_EQ(assistant->AssistantBuffList[1].mValue, 6);

    // Place, position and whether it is active, in the reverse order of need_player_list. Place 3
    // asks for nothing and is left out, 7 has no position in the formation's list, hence -1, and
    // only 2 is in belong_list.
    std::string places;
    for (auto& p : assistant->ChildrenInfoList)
        places += Format::text("{0}:{1}:{2} ", p.mPlayerInfo->pos_idx, p.mPosDetail, p.mIsActive);
    EXPECT_EQ(places, "7:-1:False 2:2:True 1:1:False ");
    EXPECT_EQ(New<ClManagerData>(501, detail)->TacticsId, ClManagerData::kNone);
    EXPECT_FALSE(New<ClManagerData>(999, detail)->ManagerBase);

    auto pupil = player(50000);
    auto other = player(50000);
    for (auto& card : {pupil, other}) {
        card->tact_attr = 10002;
        card->pd_id = 2;
        card->ps_id = 101;
        card->pms[9]->buffs = {bonus(16, 30000)};
    }
    other->ps_id = 201;
    EXPECT_TRUE(ExtIsChildrenPlayer(pupil, assistant));
    EXPECT_FALSE(ExtIsChildrenPlayer(other, assistant));

    // Tackling and saving share a slot, the last one counts; what is on the cards doesn't.
    Palvo::HttpRequest::TeamView view{.formation = ExtGetFormationBase(1, 11),
        .assistantBuffs = [&](auto& card) { return ExtCalcExtAcBuffs(card, assistant); }};
    pupil->pos_idx = 2;
    other->pos_idx = 4;
    auto graph = CalcTeamEvalGraph({pupil, other}, view).graph;
    // The 6 go to one of three slots: (56 + 50 + 50) / 3 = 52. The 30 of type 16 on the cards
    // would show in tec, which stays at 100.
    EXPECT_EQ(graph.def, 52 + 50);
    EXPECT_EQ(graph.tec, 100);
    EXPECT_EQ(graph.acBuffFlgs, (AcBuffFlgs{false, true}));

    EXPECT_EQ(ExtGetAcBuffFlgs4Player(pupil), (AcBuffFlgs{false, false, true}));
    auto deck = New<SSvTeamDeckData>();
    deck->ac_id = 500;
    EXPECT_EQ(ExtGetAcBuffFlgs4Team(deck), AcBuffFlgs());
    deck->ac_assistant = detail;
    EXPECT_EQ(team_evaluation(deck).acBuffFlgs, (AcBuffFlgs{false, true}));
}

TEST_F(Evaluation, comesWithRecords) {
    auto card = wire::fromJson<SSvPlayerDetail>(
        R"({"pl_evals": [10, 20, 30, 40, 50, 61], "pms": [{"pm_type": 1, "vals": [0, 1000, 7], "buffs": [{"vals": [16]}]}]})");
    EXPECT_EQ(player_evaluation(card).acBuffFlgs, AcBuffFlgs{true});
    // pl_evals add up to 211, half of which, rounded down, is 105; 1000 and 7 are from the
    // parameter's vals.
    EXPECT_EQ(ExtGetOverallScore(card), 1000 + 105 + 7);
    auto team =
        team_evaluation(wire::fromJson<SSvMatchTeam>(R"({"team_evaluation": [1, 2, 3], "team_evaluation_buff": [0, 1]})"));
    EXPECT_TRUE(team.tec == 3 && team.men == 0 && team.acBuffFlgs == (AcBuffFlgs{false, true}));
    EXPECT_EQ(team_evaluation(wire::fromJson<TeamInfo::TeamInfoHistoryDetailResponse>(R"({"team_evaluation": [1]})")).off, 1);
}

TEST_F(Evaluation, rescalesFromTheFirstKnownPosition) {
    auto buff = bonus(1, 45000);
    EXPECT_EQ(ExtGetInitBuffValue(*buff, .9f), 50000);
    // The same buff still gives 50000, which is 45000 / 0.9, where a new division by 0.5 would
    // give 90000. A fit of 0 leaves the value as it is.
    EXPECT_EQ(ExtGetInitBuffValue(*buff, .5f), 50000);
    EXPECT_EQ(ExtGetInitBuffValue(*bonus(1, 45000), 0), 45000);
    EXPECT_EQ(ExtCalcParamVal(52500, .9f), 48);
}

// Combo 31 asks something of the places 1, 2 and 7, and raises how they tackle.
TEST_F(Evaluation, ofTheParametersAlone) {
    auto cards = Array<Ref<SSvPlayerDetail>>{player(50000), player(30500, 3), player(90000)};
    for (int i = 0; i < 3; ++i) {
        cards[i]->uniq_id = i + 1;
        cards[i]->pos_idx = i < 2 ? i + 1 : 0;
        cards[i]->pd_id = i + 1;
        cards[i]->fcom_eff_rate = 100;
    }
    cards[1]->pms[0]->buffs.add(bonus(1, 2000));
    Palvo::BaseData::Category2().FormationCombo[0]->effect_list[0]->val = 12;

    using namespace Palvo::RaderUtil;
    using Axes = std::vector<int>;
    auto axes = [](const EvaluateGraph& graph) {
        auto values = graph.ToArray();
        return Axes(values.begin(), values.end());
    };
    auto tables = ClientTables();
    // The second keeps 90 %: 28 of 30.5, 2 of his bonus, and 11 of the combo. The keeper's defence is no tackling.
    EXPECT_EQ(axes(CulcTeamEvaluate(tables, cards, 0)), Axes({40, 39, 39, 39, 39, 39}));
    // The second's def is (28 + 28 + 39) / 3 = 31.67, and the mean with the keeper's 50 is 40.8,
    // rounded up to 41.
    EXPECT_EQ(axes(CulcTeamEvaluate(tables, cards, 31)), Axes({40, 41, 39, 39, 39, 39}));
    // Card 3 comes in for card 2, so the mean is that of 50 and 90.
    EXPECT_EQ(axes(CulcTeamEvaluate_playerChange(tables, cards, {2, 3}, 1, 0, {})), Axes({70, 70, 70, 70, 70, 70}));
    EXPECT_EQ(axes(CulcTeamEvaluate(tables, {}, nullptr)), Axes(6));
    EXPECT_EQ(axes(CulcPlayerEvaluate(tables, {cards[0], 12}, nullptr)), Axes(6));
}

}  // namespace
