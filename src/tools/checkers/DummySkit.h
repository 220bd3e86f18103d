#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvSkitInfo;
}

// Stories that need no server. The secretary tells them.
namespace Palvo::Scenes::DramaManager::DummySkit {

std::string Path();                      // where a developer puts a story of his own, as a JSON file
Ref<HttpRequest::SSvSkitInfo> Create();  // reads that file; returns none, and warns, when it can't be read
Ref<HttpRequest::SSvSkitInfo> CreateForMessageList(const Array<String>& messages);
// Asks the screen below to point at its elements, one after the other. Each flag is the number of such a request.
Ref<HttpRequest::SSvSkitInfo> CreateForGuideHighlight(const Array<int>& flagIds);

}  // namespace Palvo::Scenes::DramaManager::DummySkit
