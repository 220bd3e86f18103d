#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"

namespace RORUR::Ab {
class Data;
}

// The options, from the title and in the game.
namespace Palvo::Scenes {

namespace OptionTop {
struct Builder : Page<"OptionTop"> {};
}  // namespace OptionTop
namespace TitleOptionTop {
struct Builder : Page<"TitleOptionTop"> {};
}  // namespace TitleOptionTop
namespace OptionSound {
struct Builder : Page<"OptionSound"> {};
}  // namespace OptionSound
namespace OptionGraphicSetting {
struct Builder : Page<"OptionGraphicSetting"> {};
}  // namespace OptionGraphicSetting
namespace OptionNotification {
struct Builder : Page<"OptionNotification"> {};
}  // namespace OptionNotification

namespace OptionLanguage {
struct Builder : Page<"OptionLanguage"> {
    bool mBackFlag = false;  // whether it can be left without a choice
};
bool IsLanguageSelected();  // whether the user has chosen, or the game for him
void ClearLanguageSelectFlag();
void Select(int language);         // one of Base::Localize; counts as the user's choice
void InitializeLanguageNoScene();  // takes the device's language, when the user has not been asked
}  // namespace OptionLanguage

// Fetches files before they are needed. One of its two callbacks is called when the user has read how it ended.
namespace OptionDownloading {
struct Builder : Overlay<"OptionDownloading"> {
    Array<Ref<RORUR::Ab::Data>> downloadData;
    Callback<> endDownloading, error;
    bool dont_hide_header = false;  // leaves the header in sight
};
}  // namespace OptionDownloading
// Offers to fetch all files at once.
namespace OptionDownload {
struct Builder : Page<"OptionDownload"> {};
}  // namespace OptionDownload

namespace LicenseInfo {
struct Builder : Overlay<"LicenseInfo"> {};
}  // namespace LicenseInfo

// Tells and sets what the account needs to be taken to another device.
namespace AccountTakeoverSetting {
struct Builder : Page<"AccountTakeoverSetting"> {};
}  // namespace AccountTakeoverSetting
// Offers the ways to bring an account from another device to this one.
namespace AccountTakeover {
struct Builder : Page<"AccountTakeover"> {};
}  // namespace AccountTakeover
// Brings an account here by its transfer ID and password.
namespace AccountTakeOverID {
struct Builder : Page<"AccountTakeOverID"> {};
}  // namespace AccountTakeOverID
// For developers: brings an account here.
namespace AccountTransfer {
struct Builder : Overlay<"AccountTransfer"> {};
}  // namespace AccountTransfer
// For developers: sets the password with which another device can take this account over.
namespace RegistAccountTransfer {
struct Builder : Overlay<"RegistAccountTransfer"> {};
}  // namespace RegistAccountTransfer

namespace AccountDelete {
struct Builder : Page<"AccountDelete"> {};
}  // namespace AccountDelete

}  // namespace Palvo::Scenes
