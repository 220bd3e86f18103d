#pragma once

#include "model/open/Page.h"

// The options, from the title and in the game.
namespace Palvo::Scenes {

namespace OptionTop { struct Builder : Page<"OptionTop"> {}; }
namespace TitleOptionTop { struct Builder : Page<"TitleOptionTop"> {}; }
namespace OptionSound { struct Builder : Page<"OptionSound"> {}; }
namespace OptionGraphicSetting { struct Builder : Page<"OptionGraphicSetting"> {}; }
namespace OptionNotification { struct Builder : Page<"OptionNotification"> {}; }

}  // namespace Palvo::Scenes
