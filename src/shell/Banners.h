#pragma once

namespace Palvo::HttpRequest {
struct SSvBanner;
}

namespace Palvo::Scenes::Shared {

void ExecActType(const HttpRequest::SSvBanner& banner);        // what a tap on it does

}  // namespace Palvo::Scenes::Shared
