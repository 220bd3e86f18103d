/*
 * Adds up what a player's loans have gained him, parameter by parameter, into a single bonus.
 */
#include "sandbox/server/rules/Parameters.h"

#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

void setTrainingBonus(SSvPlayerDetail& player) {
    ParameterGains gains;
    // Results that raise the same parameter by 3 and by 2 give 5.
    for (auto& one : player.loan_ress)
        for (auto& typeAndGain : one->pms) gains[typeAndGain.get(0)] += typeAndGain.get(1);
    SetBonus(player, GameDef::PLAYER_PARAM_BONUS_TYPE_LOANDEAL_RESULT, gains);
}

}  // namespace sandbox
