#pragma once

#include "model/open/Players.h"

namespace Palvo {
class RorizIrodiModel;
}

// Players made from photos.
namespace Palvo::Scenes {

namespace RorizIrodi {
enum class EditMode { Create, Adjust };  // a new player, or one who has been kept
}

namespace RorizIrodiTop {
struct Builder : Page<"RorizIrodiTop"> {
    Ref<RorizIrodiModel> mModel;  // what the user had chosen when he was here before
    bool mBootTitle = false;      // opened from the title screen
};
}  // namespace RorizIrodiTop

namespace RorizIrodiItem {
struct Builder : Page<"RorizIrodiItem"> {
    Ref<RorizIrodiModel> mModel;
};
}  // namespace RorizIrodiItem

namespace RorizIrodiPlayerList {
struct Builder : Page<"RorizIrodiPlayerList"> {
    Ref<RorizIrodiModel> mModel;

    // What the list finds again when the user comes back to it.
    Ref<ScrollPosSnapshot> mInitScrollPos;
    int mLastSlot = -1;  // the player from whose menu the user left
};
}  // namespace RorizIrodiPlayerList

namespace TakePhoto {
struct Builder : Page<"TakePhoto"> {
    Ref<RorizIrodiModel> mModel;
    RorizIrodi::EditMode mEditMode = RorizIrodi::EditMode::Create;
};
}  // namespace TakePhoto

namespace RorizIrodiReview {
struct Builder : Overlay<"RorizIrodiReview"> {
    Ref<RorizIrodiModel> mModel;
    RorizIrodi::EditMode mEditMode = RorizIrodi::EditMode::Create;
    Callback<> mRetryTakePhotoCb;
};
}  // namespace RorizIrodiReview

namespace RorizIrodiAppearanceMenu {
struct Builder : Page<"RorizIrodiAppearanceMenu"> {
    Ref<RorizIrodiModel> mModel;
    RorizIrodi::EditMode mEditMode = RorizIrodi::EditMode::Create;
};
}  // namespace RorizIrodiAppearanceMenu

// Shows a player who has just been made, and leads on to keeping him.
namespace PlayerDetailTop {
struct RorizIrodiBuilder : Builder {
    Ref<RorizIrodiModel> mModel;
    bool mStartOpenSaveConferenceDialog = false;
};
}  // namespace PlayerDetailTop

// A player who has just been made is kept, or first shown to the press. The window calls back once it has closed.
namespace SaveConferenceDialog {
struct Builder : Overlay<"SaveConferenceDialog"> {
    String mPlayerName;
    Callback<> mOnClickedSaveBtn;
    Callback<> mOnClickedSnsBtn;  // for the press
};
}  // namespace SaveConferenceDialog

// Asks whether a player is kept. It calls back while it is still open, since the user may yet think again.
namespace SaveConfirmDialog {
struct Builder : Overlay<"SaveConfirmDialog"> {
    Callback<> mOnClickedSaveBtn, mOnClickedNoSaveBtn;
};
}  // namespace SaveConfirmDialog

// A player who has just been made poses for the press.
namespace PressTakePhoto {
struct Builder : Page<"PressTakePhoto"> {
    Ref<RorizIrodiModel> mModel;
};
}  // namespace PressTakePhoto

}  // namespace Palvo::Scenes
