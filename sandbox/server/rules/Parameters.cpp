#include "sandbox/server/rules/Parameters.h"

#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

void setTrainingBonus(SSvPlayerDetail& player) {
    ParameterGains gains;
    for (auto& one : player.loan_ress)
        for (auto& parameter : one->pms) gains[parameter.get(0)] += parameter.get(1);
    SetBonus(player, GameDef::PLAYER_PARAM_BONUS_TYPE_LOANDEAL_RESULT, gains);
}

}  // namespace sandbox
