#include "framework/Localize.h"

#include "engine/T.h"

namespace Palvo::Base::Localize {

int Manager::Language() {
    String language = engine::language();
    return language == "en" ? 1 : language == "zh" ? 3 : 0;
}

}  // namespace Palvo::Base::Localize
