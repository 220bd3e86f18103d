#pragma once

#include "model/open/Page.h"

// The player-nurture event.
namespace Palvo::Scenes {

namespace StarChallenge::Main {
struct Builder : Page<"StarChallenge.Main"> {};
}  // namespace StarChallenge::Main

}  // namespace Palvo::Scenes
