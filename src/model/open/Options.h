#pragma once

#include "model/open/Page.h"

// The options, from the title and in the game.
namespace Palvo::Scenes {

namespace OptionTop { struct Builder : Page<"OptionTop"> {}; }
namespace TitleOptionTop { struct Builder : Page<"TitleOptionTop"> {}; }
namespace OptionSound { struct Builder : Page<"OptionSound"> {}; }
namespace OptionGraphicSetting { struct Builder : Page<"OptionGraphicSetting"> {}; }
namespace OptionNotification { struct Builder : Page<"OptionNotification"> {}; }

// An account is prepared on the device that has it, and taken over on another one.
namespace AccountTakeoverSetting { struct Builder : Page<"AccountTakeoverSetting"> {}; }
namespace AccountTakeover { struct Builder : Page<"AccountTakeover"> {}; }
namespace AccountTakeOverID { struct Builder : Page<"AccountTakeOverID"> {}; }
namespace AccountDelete { struct Builder : Page<"AccountDelete"> {}; }

}  // namespace Palvo::Scenes
