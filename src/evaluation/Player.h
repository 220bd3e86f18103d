#pragma once

#include "engine/Array.h"

#include <array>
#include <optional>

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
namespace Common {
struct SSvBaseDataCategory2;
struct SSvBaseDataCategory3;
struct SSvBaseDataCategory5;
struct SSvFormationBase;
}  // namespace Common
}  // namespace Palvo::HttpRequest

// What a player is worth. The client and the local server share these formulas; each brings its own master data.
namespace Palvo {

// The six axes of a radar, and those in which an assistant coach has a part.
struct EvaluateGraph {
    EvaluateGraph() = default;
    explicit EvaluateGraph(const Array<int>& values, const Array<int>& acBuffs = {});
    Array<int> ToArray() const { return {off, def, tec, men, phy, sta}; }

    int off = 0, def = 0, tec = 0, men = 0, phy = 0, sta = 0;
    std::array<bool, 6> acBuffFlgs{};
};

namespace HttpRequest {
inline namespace SSvExt {

struct EvaluationTables {
    const Common::SSvBaseDataCategory2& teams;
    const Common::SSvBaseDataCategory3& players;
    const Common::SSvBaseDataCategory5& grades;
};

// ---- Positions and parameters

// The detailed position of a place, such as POS_DETAIL_GK; -1 for the bench, the reserve and what the formation lacks. A special
// keeper is a field player who had to go in goal.
int ExtPosIdx2PosDetailId(int posIdx, const Ref<Common::SSvFormationBase>& formation, bool isSpecialGk = false);
// The part of his parameters that a player keeps at a detailed position; 1 where there is no such position.
float ExtCalcDebuff(const EvaluationTables& tables, const Ref<SSvPlayerDetail>& card, int posDetailId);
// Whether a bonus is weaker where the player fits badly. The card of a starter already shows such a bonus as weakened.
bool DependsOnFit(int buffType);

// The axis of the radar that a parameter belongs to, from 1 for attack to 6 for stamina; 0 for none.
int GetParamRoughType(int paramType);
// The slot of a parameter: its place among the values of a PlayerEvaluation. A keeper's own three parameters share slots with
// three that only the others have.
int GetParamTypeIndex(int paramType);

// ---- One player

enum class CalcParamMode { Player, Team };  // in a team, its tactics, its head coach and Bandiera abilities count as well

// How a player is looked at: by himself, or as one of a team.
struct EvaluationView {
    CalcParamMode mode = CalcParamMode::Player;
    int tacticsId = 0;     // of the team
    int tacticsBonus = 0;  // percent, in a team
    float fit = 1;         // the part of his parameters that he keeps at his position, as ExtCalcDebuff() tells
};

constexpr int kEvaluationSlots = 14;
// What an assistant coach adds, by slot, in place of what is on the card.
using AcBuffs = std::array<std::optional<int>, kEvaluationSlots>;

struct ParamValue {
    int value = 0;
    bool hasAcBuff = false;  // whether an assistant coach has a part in it
};
// What one of his parameters counts, with all bonuses on it.
ParamValue ExtCalcTeamGraphParam(
    const SSvPlayerDetail& card, int paramType, const EvaluationView& view, const std::optional<int>& acBuff = {});

struct PlayerEvaluation {
    std::array<int, kEvaluationSlots> values{};  // one for each slot; tactics, the last one, counts for nothing
    EvaluateGraph graph;
    int gradeScore() const;  // a card shows more, since the server adds what abilities and skills are worth
};
// What all his parameters count together.
PlayerEvaluation ExtCalcPlayerEval(
    const SSvPlayerDetail& card, bool isKeeper, const EvaluationView& view, const AcBuffs& acBuffs = {});
int paramOfSlot(int slot, bool isKeeper);  // the type of the parameter: the way back from GetParamTypeIndex()

int ExtScore2Grade(const EvaluationTables& tables, int gradeScore);

}  // namespace SSvExt
}  // namespace HttpRequest
}  // namespace Palvo
