#pragma once

#include "model/open/Page.h"

// Players made from photos.
namespace Palvo::Scenes {

namespace RorizIrodi {
struct RorizIrodiModel : Object {
    bool mIsDataDirty = false;  // something has been bought since the server was asked
};
}  // namespace RorizIrodi

namespace RorizIrodiTop {
struct Builder : Page<"RorizIrodiTop"> {};
}  // namespace RorizIrodiTop

}  // namespace Palvo::Scenes
