#pragma once

#include "model/open/Page.h"

namespace Palvo::Scenes::HomeTop { struct Builder : Page<"HomeTop"> {}; }
