#pragma once

#include "model/open/Page.h"

// Players made from photos.
namespace Palvo::Scenes {

namespace RorizIrodiTop {
struct Builder : Page<"RorizIrodiTop"> {};
}  // namespace RorizIrodiTop

}  // namespace Palvo::Scenes
