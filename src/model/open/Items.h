/*
 * Carries what the prize overlay is opened with, and a callback for its closing.
 */
#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
// Enough for the Ref below; reading its fields needs the full definition.
struct SSvPrizeDialog;
}

namespace Palvo::Scenes::ItemGetMulti {
struct Builder : Overlay<"ItemGetMulti"> {
    int mId = 0;
    bool mIsAuto = false;
    Ref<HttpRequest::SSvPrizeDialog> mPrizeDialog;
    Callback<> mOnCloseClickedCb;                // once it has closed
};
}  // namespace Palvo::Scenes::ItemGetMulti
