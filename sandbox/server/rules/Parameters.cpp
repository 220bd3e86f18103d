#include "sandbox/server/rules/Parameters.h"

#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

void setBonus(SSvPlayerDetail& player, int bonusType, const ParameterGains& gains) {
    for (auto& parameter : player.pms) {
        parameter->buffs = parameter->buffs.where([&](auto& bonus) { return bonus->buff_type() != bonusType; });
        auto gain = gains.find(parameter->pm_type);
        if (gain == gains.end() || gain->second == 0) continue;
        parameter->buffs.add(New<SSvParamaterBuff>());
        parameter->buffs.last()->vals = {bonusType, gain->second * 1000, gain->second * 1000};
    }
}

void setTrainingBonus(SSvPlayerDetail& player) {
    ParameterGains gains;
    for (auto& one : player.loan_ress)
        for (auto& parameter : one->pms) gains[parameter.get(0)] += parameter.get(1);
    setBonus(player, GameDef::PLAYER_PARAM_BONUS_TYPE_LOANDEAL_RESULT, gains);
}

}  // namespace sandbox
