#include "framework/Localize.h"

#include "engine/Prefs.h"

namespace Palvo::Base::Localize {

int Manager::Language() { return Prefs::GetInt("language_"); }

}  // namespace Palvo::Base::Localize
