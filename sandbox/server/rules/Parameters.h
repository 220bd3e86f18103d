#pragma once

#include "evaluation/Bonuses.h"

namespace sandbox {

void setTrainingBonus(Palvo::HttpRequest::SSvPlayerDetail& player);  // what he has learnt at other clubs

}  // namespace sandbox
