#pragma once

#include "model/open/Page.h"

namespace Palvo {
class RorizIrodiModel;
}

// Players made from photos.
namespace Palvo::Scenes {

namespace RorizIrodi {
struct RorizIrodiModel : Object {
    bool mIsDataDirty = false;  // something has been bought since the server was asked
};
}  // namespace RorizIrodi

namespace RorizIrodiTop {
struct Builder : Page<"RorizIrodiTop"> {
    bool mBootTitle = false;  // opened from the title screen
};
}  // namespace RorizIrodiTop

// One who has just been made is kept, or first shown to the press.
namespace SaveConferenceDialog {
struct Builder : Overlay<"SaveConferenceDialog"> {
    String mPlayerName;
    Callback<> mSaveCb, mSnsCb;
};
}  // namespace SaveConferenceDialog

namespace SaveConfirmDialog {
struct Builder : Overlay<"SaveConfirmDialog"> {
    Callback<> mSaveCb, mNoSaveCb;
};
}  // namespace SaveConfirmDialog

namespace PressTakePhoto {
struct Builder : Page<"PressTakePhoto"> {
    Ref<RorizIrodiModel> mModel;
};
}  // namespace PressTakePhoto

}  // namespace Palvo::Scenes
