#include "evaluation/Player.h"

#include "api/BaseData.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "evaluation/Rounding.h"

namespace Palvo {

EvaluateGraph::EvaluateGraph(const Array<int>& values, const Array<int>& acBuffs)
    : off(values.get(0)), def(values.get(1)), tec(values.get(2)), men(values.get(3)), phy(values.get(4)), sta(values.get(5)) {
    for (int i = 0; i < int(acBuffFlgs.size()); ++i) acBuffFlgs[size_t(i)] = acBuffs.get(i) > 0;
}

namespace HttpRequest {
inline namespace SSvExt {
namespace {

// The types of parameters from this one on say how well a player fits each detailed position, in the order of the positions.
constexpr int kFirstFit = GameDef::PLAYER_PARAM_TYPE_FIT_GK;
constexpr int kDetailedPositions = GameDef::POS_DETAIL_CF;  // how many there are
constexpr int kTacticsSlot = kEvaluationSlots - 1;

bool isPosition(int posDetailId) { return posDetailId >= 1 && posDetailId <= kDetailedPositions; }

// A player's record of one parameter; none when his card has another one in its place.
const SSvParamater* paramOf(const SSvPlayerDetail& card, int type) {
    if (type < 1 || type > card.pms.size()) return nullptr;
    const SSvParamater* param = card.pms[type - 1].get();
    return param && param->pm_type == type ? param : nullptr;
}

// Bonuses on a parameter, times 1000. Of several of one type the last one counts.
struct Bonuses {
    float playstyle = 0, loandeal = 0, limitBreak = 0, wear = 0, assistant = 0, cooperation = 0, club = 0;
    bool hasAcBuff = false;

    void take(const SSvParamaterBuff& buff, float fit, bool skipsAssistant) {
        auto value = float(buff.buff_value_m1000());
        switch (buff.buff_type()) {
            case GameDef::PLAYER_PARAM_BONUS_TYPE_PLAYSTYLE: playstyle = value; break;
            case GameDef::PLAYER_PARAM_BONUS_TYPE_LOANDEAL_RESULT: loandeal = value; break;
            case GameDef::PLAYER_PARAM_BONUS_TYPE_LIMIT_BREAK_RESULT: limitBreak = value; break;
            case GameDef::PLAYER_PARAM_BONUS_TYPE_WEAR: wear = value; break;
            case GameDef::PLAYER_PARAM_BONUS_TYPE_HC_COOPERATION_AVERAGE:
                // The card shows the other bonuses as weakened already.
                cooperation = fit * float(buff.init_value_m1000());
                break;
            case GameDef::PLAYER_PARAM_BONUS_TYPE_PLAYER_ABILITY_CLUB_PARAM_UP: club = value; break;
            case GameDef::PLAYER_PARAM_BONUS_TYPE_ASSISTANT_COACH:
                if (skipsAssistant) break;
                assistant = value;
                hasAcBuff = true;
        }
    }
};

int meanRoundedUp(int sum, int count) { return Ceil(float(sum) / float(count)); }

}  // namespace

int ExtPosIdx2PosDetailId(int posIdx, const Ref<Common::SSvFormationBase>& formation, bool isSpecialGk) {
    if (posIdx == GameDef::POS_IDX_G_0 || isSpecialGk) return GameDef::POS_DETAIL_GK;
    if (posIdx < 1 || !formation) return -1;
    auto place = formation->pos_xy_list.get(posIdx - 2);  // the list lacks the keeper, and so begins with place 2
    return place ? place->pos_detail_id : -1;
}

float ExtCalcDebuff(const EvaluationTables& tables, const Ref<SSvPlayerDetail>& card, int posDetailId) {
    if (!card || !isPosition(posDetailId)) return 1;
    int fitType = kFirstFit + posDetailId - 1;
    auto param = card->pms.get(fitType - 1);  // the list begins with type 1
    int fit = param ? param->init_m1000() / 1000 : 0;
    auto* row = tables.grades.PositionFitDebuff.find([&](auto& one) { return one->fit_val == fit; });
    return row ? float((*row)->debuff) / 100 : 0;  // a debuff is what he keeps, in percent
}

bool DependsOnFit(int buffType) {
    switch (buffType) {
        case GameDef::PLAYER_PARAM_BONUS_TYPE_PLAYSTYLE:
        case GameDef::PLAYER_PARAM_BONUS_TYPE_LOANDEAL_RESULT:
        case GameDef::PLAYER_PARAM_BONUS_TYPE_LIMIT_BREAK_RESULT:
        case GameDef::PLAYER_PARAM_BONUS_TYPE_WEAR:
        case GameDef::PLAYER_PARAM_BONUS_TYPE_ASSISTANT_COACH:
        case GameDef::PLAYER_PARAM_BONUS_TYPE_PLAYER_ABILITY_CLUB_PARAM_UP: return true;
        default: return false;
    }
}

int GetParamRoughType(int paramType) {
    // By type of parameter, from NONE to STAMINA: 1 attack, 2 defence, 3 technique, 4 mentality, 5 physique, 6 stamina.
    constexpr int kTypes[] = {0, 1, 1, 1, 2, 2, 2, 2, 2, 2, 3, 3, 3, 4, 5, 5, 6};
    return paramType >= 0 && paramType < int(std::size(kTypes)) ? kTypes[paramType] : 0;
}

int GetParamTypeIndex(int paramType) {
    if (paramType < 1 || paramType > GameDef::PLAYER_PARAM_TYPE_STAMINA) return kTacticsSlot;
    // Types begin with 1 and slots with 0. A keeper's own three types share the slots of the three before them.
    return paramType < GameDef::PLAYER_PARAM_TYPE_SAVING ? paramType - 1 : paramType - 4;
}

// The reverse of GetParamTypeIndex: slots 3 to 5 are those that a keeper and the others use for different parameters.
int paramOfSlot(int slot, bool isKeeper) {
    if (slot < 3) return slot + 1;
    return slot < 6 && !isKeeper ? slot + 1 : slot + 4;
}

ParamValue ExtCalcTeamGraphParam(
    const SSvPlayerDetail& card, int paramType, const EvaluationView& view, const std::optional<int>& acBuff) {
    const SSvParamater* param = paramOf(card, paramType);
    if (!param) return {};
    // Tactics stay as they are stored, times 1000. Neither the radar nor the grade counts them.
    if (paramType == GameDef::PLAYER_PARAM_TYPE_TACTICS) return {card.tact_attr == view.tacticsId ? param->init_m1000() : 0};

    Bonuses bonus;
    bool skipsAssistant = acBuff.has_value();  // `acBuff` counts instead of what is on the card
    for (auto& buff : param->buffs)
        if (buff) bonus.take(*buff, view.fit, skipsAssistant);
    if (acBuff && *acBuff > 0) {
        bonus.assistant = view.fit * float(*acBuff * 1000);
        bonus.hasAcBuff = true;
    }

    // Always in this order, since it decides how sums of floats are rounded.
    float sum = view.fit * float(param->init_m1000());
    sum = sum + bonus.playstyle + bonus.loandeal + bonus.limitBreak + bonus.wear + bonus.assistant;
    int own = Truncate(sum);
    if (view.mode == CalcParamMode::Player) return {Ceil(float(own) / 1000), bonus.hasAcBuff};

    int tactics = Truncate(float(view.tacticsBonus) / 100 * float(own));
    float inTeam = float(own) + float(tactics) + bonus.cooperation + bonus.club;
    return {Ceil(inTeam / 1000), bonus.hasAcBuff};
}

int PlayerEvaluation::gradeScore() const {
    int sum = 0;
    for (int i = 0; i < kTacticsSlot; ++i) sum += values[size_t(i)];
    return Ceil(float(sum) * 0.5f);  // each point of a parameter counts half
}

PlayerEvaluation ExtCalcPlayerEval(
    const SSvPlayerDetail& card, bool isKeeper, const EvaluationView& view, const AcBuffs& acBuffs) {
    PlayerEvaluation made;
    auto& v = made.values;
    auto& graph = made.graph;
    for (int slot = 0; slot < kEvaluationSlots; ++slot) {
        int type = paramOfSlot(slot, isKeeper);
        auto [value, hasAcBuff] = ExtCalcTeamGraphParam(card, type, view, acBuffs[size_t(slot)]);
        v[size_t(slot)] = value;
        // Tactics, which have no axis, never have such a bonus.
        if (hasAcBuff) graph.acBuffFlgs[size_t(GetParamRoughType(type) - 1)] = true;
    }

    // paramOfSlot() tells which parameter has which slot.
    graph.off = meanRoundedUp(v[0] + v[1] + v[2], 3);
    graph.def = meanRoundedUp(v[3] + v[4] + v[5], 3);
    graph.tec = meanRoundedUp(v[6] + v[7] + v[8], 3);
    graph.men = v[9];
    graph.phy = meanRoundedUp(v[10] + v[11], 2);
    graph.sta = v[12];
    return made;
}

int ExtScore2Grade(const EvaluationTables& tables, int gradeScore) {
    int grade = 1;
    if (gradeScore < 1) return grade;
    for (auto& row : tables.grades.PlayerGrade) {
        if (row->score > gradeScore) break;
        grade = row->grade;
    }
    return grade;
}

}  // namespace SSvExt
}  // namespace HttpRequest
}  // namespace Palvo
