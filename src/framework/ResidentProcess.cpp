#include "framework/ResidentProcess.h"

#include "framework/CustomScheme.h"

namespace RORUR::Common::ResidentProcess {

void Manager::OnFrame() {
    if (mDue) mDue = !NativePlugin::CustomScheme::AnalyzeCustomScheme();
}

}  // namespace RORUR::Common::ResidentProcess
