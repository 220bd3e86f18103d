#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvZMAgentInfo;
}

// People who work for the club.
namespace Palvo::Scenes {

// The agent of the second mode has been replaced.
namespace AgentAutoChange {
struct Builder : Overlay<"AgentAutoChange"> {
    Ref<HttpRequest::SSvZMAgentInfo> mOldAgentInfo, mNewAgentInfo;
    Callback<> mCloseStepNext;
};
}  // namespace AgentAutoChange

}  // namespace Palvo::Scenes
