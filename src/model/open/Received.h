#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"

namespace Palvo {
class ClWearData;
}
namespace Palvo::HttpRequest {
struct SSvPrizeDialog;
}

// What the player has just received.
namespace Palvo::Scenes {

// Any number of prizes.
namespace ItemGetMultiAll {
struct Builder : Overlay<"ItemGetMultiAll"> {
    Ref<HttpRequest::SSvPrizeDialog> mPrizeDialog;
    Array<Ref<ClWearData>> mWearDataList;        // of the wears among them, in their order
    bool mPlaySe = true, mShowGetInfo = false;
    Callback<> mOnCloseClickedCb;                // once it has closed
};
}  // namespace ItemGetMultiAll

}  // namespace Palvo::Scenes
