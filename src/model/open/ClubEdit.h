#pragma once

#include "model/open/Page.h"

namespace Palvo::Scenes::ClubEditTop {
struct Builder : Page<"ClubEditTop"> {};
}  // namespace Palvo::Scenes::ClubEditTop
