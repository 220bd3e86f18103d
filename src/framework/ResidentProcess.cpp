#include "framework/ResidentProcess.h"

#include "engine/device/Device.h"
#include "framework/CustomScheme.h"
#include "framework/NativePlugin.h"

namespace RORUR::Common::ResidentProcess {

void Manager::OnFrame() {
    if (std::exchange(mDue, false)) {
        engine::Device::get().allowUpsideDown(NativePlugin::DeviceRotationChecker::GetAutorotateSetting());
        mIsAnalyzing = true;
    }
    if (mIsAnalyzing) mIsAnalyzing = !NativePlugin::CustomScheme::AnalyzeCustomScheme();
}

}  // namespace RORUR::Common::ResidentProcess
