#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvSkitDialog;
}

namespace Palvo::Scenes::EventTower::ClearResult {
struct Builder : Overlay<"EventTower.ClearResult"> {
    Ref<HttpRequest::SSvSkitDialog> mSkitDialog;
    Callback<> mClosedCb;
};
}  // namespace Palvo::Scenes::EventTower::ClearResult
