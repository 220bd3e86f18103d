#pragma once

#include "engine/String.h"

namespace engine {

String deviceLanguage();     // that its owner likes best: "ja", "en_US", "zh_TW"

}  // namespace engine
