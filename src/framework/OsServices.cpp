/*
 * Passes the game's wishes on to the device: its settings page, staying awake, the camera, and a
 * rating in the store. The flag and the count of locks feed one decision, which is made anew after
 * each change. The answer about the camera stays in a static until the next request clears it.
 */
#include "framework/OsServices.h"

#include "common/AppSettings.h"
#include "engine/Callback.h"
#include "engine/T.h"
#include "engine/device/Device.h"

namespace Palvo::Base {

using engine::Device;

bool OSSettings::Manager::Call() { return Device::get().openOwnSettings(); }

// Why the device stays awake. Either reason is enough.
static bool gIsAsked = false;  // by SetSleepEnable
// A count, since locks may overlap: with two alive, the end of one leaves 1, and the device stays
// awake.
static int gLocks = 0;

static void keepAwakeIfNeeded() { Device::get().keepAwake(gIsAsked || gLocks > 0); }

void DisableSleep::Manager::SetSleepEnable(bool staysAwake) {
    gIsAsked = staysAwake;
    keepAwakeIfNeeded();
}

DisableSleep::Lock::Lock() {
    ++gLocks;
    keepAwakeIfNeeded();
}

DisableSleep::Lock::~Lock() {
    --gLocks;
    keepAwakeIfNeeded();
}

static bool gHasPermission = false;

Routine Permission::Manager::Request() {
    // An earlier answer must not pass for this one while the player decides.
    gHasPermission = false;
    auto isAnswered = std::make_shared<bool>(false);  // shared, since the answer may come when this routine has been ended
    Device::get().askForCamera(unbound([isAnswered](bool isGiven) {
        gHasPermission = isGiven;
        *isAnswered = true;
    }));
    co_await until([isAnswered] { return *isAnswered; });
}

bool Permission::Manager::HasPermission() { return gHasPermission; }
int Permission::Manager::CheckCameraPermission() { return Device::get().cameraStatus(); }

void Review::Open() {
    String page = String("market://details?id=") + BundleVersion::GetBundleIdentifier() + "&reviewId=0";
    Device::get().askForReview(T("review_title"), T("review_msg"), T("review_btn_ok"), T("review_btn_cancel"), page);
}

}  // namespace Palvo::Base
