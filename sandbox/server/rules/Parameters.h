#pragma once

#include <map>

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
}

namespace sandbox {

using ParameterGains = std::map<int, int>;  // by type of parameter, in the points that the client shows

// Replaces what one source, a PLAYER_PARAM_BONUS_TYPE, adds to his parameters. `evaluate` adds them up.
void setBonus(Palvo::HttpRequest::SSvPlayerDetail& player, int bonusType, const ParameterGains& gains);
void setTrainingBonus(Palvo::HttpRequest::SSvPlayerDetail& player);  // from what he has learnt at other clubs

}  // namespace sandbox
