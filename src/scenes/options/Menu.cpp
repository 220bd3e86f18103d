/*
 * Opens the system's settings, or shows a toast where that fails.
 */
#include "scenes/options/Menu.h"

#include "engine/T.h"
#include "framework/OsServices.h"
#include "shell/Toast.h"

void Palvo::Scenes::OpenSystemSettings() {
    if (!Base::OSSettings::Manager::Call()) Toast::Show(T("option_no_device_settings"));
}
