#pragma once

#include "engine/Routine.h"

namespace Palvo::Base {

namespace OSSettings {
struct Manager {
    static bool Call();  // opens the system's page about this game; false when there is none
};
}  // namespace OSSettings

namespace Permission {
// The permission to use the camera: run Request, then ask HasPermission.
struct Manager {
    static Routine Request();
    static bool HasPermission();
    static int CheckCameraPermission();  // the system's own code for why the game may not use the camera
};
}  // namespace Permission

namespace DisableSleep {
struct Manager {
    static void SetSleepEnable(bool staysAwake);  // whatever its name says, true keeps the device awake
};

// Also keeps the device awake, as long as it exists, whatever SetSleepEnable was told last.
struct Lock {
    Lock();
    ~Lock();
    Lock(const Lock&) = delete;
    Lock& operator=(const Lock&) = delete;
};
}  // namespace DisableSleep

struct Review {
    static void Open();  // asks the player to rate the game in the store
};

}  // namespace Palvo::Base
