#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvSkitInfo;
}

// Stories that need no server. The secretary tells them.
namespace Palvo::Scenes::DramaManager::DummySkit {

std::string Path();
Ref<HttpRequest::SSvSkitInfo> Create();  // reads the JSON file there; returns none, and warns, when it can't be read
Ref<HttpRequest::SSvSkitInfo> CreateForMessageList(const Array<String>& messages);
Ref<HttpRequest::SSvSkitInfo> CreateForGuideHighlight(const Array<int>& flagIds);  // asks the screen below for each of the flags

}  // namespace Palvo::Scenes::DramaManager::DummySkit
