#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvPrizeDialogCell;
struct SSvSkitRanking;
}

// Matches, and what comes of them.
namespace Palvo::Scenes {

namespace FootballMatch { struct Builder : Page<"FootballMatch"> {}; }

namespace MatchConfirmResult { struct Builder : Overlay<"MatchConfirmResult"> { Ref<HttpRequest::SSvSkitRanking> mSkitRanking; }; }

namespace MatchDialog {
enum class GetTxtID { PT_MAX, CLEAR, STEP, SUPPORT, STAR_CHALLENGE, CHAMPION_ROAD };
struct Builder : Overlay<"MatchDialog"> {
    int mBasePt = 0;
    GetTxtID mDialobType = GetTxtID::PT_MAX;
    Array<Ref<HttpRequest::SSvPrizeDialogCell>> mItemList;
};
}  // namespace MatchDialog

}  // namespace Palvo::Scenes
