/*
 * Does its work in a frame after the app has come back, and repeats it each frame until
 * AnalyzeCustomScheme returns true.
 */
#include "framework/ResidentProcess.h"

#include "engine/Window.h"
#include "engine/device/Device.h"
#include "framework/CustomScheme.h"

namespace RORUR::Common::ResidentProcess {

void Manager::OnFrame() {
    if (!mDue) return;
    engine::Window::SetUpsideDown(engine::Device::get().turnsScreen());
    mDue = !NativePlugin::CustomScheme::AnalyzeCustomScheme();
}

}  // namespace RORUR::Common::ResidentProcess
