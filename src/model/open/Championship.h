#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvSkitPvPCSFinalVoteResult;
struct SSvSkitPvPCSInfo;
}

// The championship.
namespace Palvo::Scenes::MatchPvP::TROVEX {

// Its result, told as a story.
namespace ResultDrama {
struct Builder : Page<"MatchPvP.TROVEX.ResultDrama"> { int mEventId = 0, mOpenAllResult = 0; };
}

namespace ResultDrama::Effect {
struct Builder : Overlay<"MatchPvP.TROVEX.ResultDrama.Effect"> { Ref<HttpRequest::SSvSkitPvPCSInfo> mSkitPvPCSInfo; };
}

namespace Support::ResultDrama::Effect {
struct Builder : Overlay<"MatchPvP.TROVEX.Support.ResultDrama.Effect"> {
    Ref<HttpRequest::SSvSkitPvPCSFinalVoteResult> mSkitPvPCSFinalVoteResult;
    Callback<> mNextDialog;                      // it has closed, and there are prizes
};
}  // namespace Support::ResultDrama::Effect

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
