// Samples: what each screen of the cup event needs to be opened on its own.
#include "model/open/CupEvent.h"
#include "api/EventPvpCup.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest::EventPvpCup;
using namespace Scenes;

// The last match against an opponent. The first sample plays all matches against him, and the others get the same one.
static Ref<MatchTop::MatchRepeatPackage> cupMatch() {
    static Ref<MatchTopModel> menu;
    static Ref<EventPvpCupMatchResultResponse> result;
    if (!result && fetch(EventPvpCupTopRequest::Create())->can_select_opponent) {
        auto opponents = fetch(EventPvpCupMatchOpponentMenuRequest::Create());
        fetch(EventPvpCupMatchOpponentSetRequest::Create(opponents->auto_opponent_idx));
    }

    // Once it is over with this opponent, the next one can be selected.
    while (!result || !result->can_select_opponent) {
        menu = New<MatchTopModel>(fetch(EventPvpCupMatchMenuRequest::Create()), SceneMode::PvPEventCCT);
        fetch(EventPvpCupMatchExecRequest::Create({.idx = menu->activeDeckIdx}));
        result = fetch(EventPvpCupMatchResultRequest::Create());
    }

    auto match = New<MatchTop::MatchRepeatPackage>();
    match->mModel = menu;
    match->mResultModel = New<MatchResultModel>(result, SceneMode::PvPEventCCT, *menu);
    return match;
}

SAMPLE(EventCCT::MatchResult::Builder) {
    builder.mMatch = cupMatch();
    builder.mShowMatchDialog = true;
    builder.mItemGet = true;
}
SAMPLE(EventCCT::MatchResult::MatchEndDialog::Builder) { builder.mEventResultInfo = cupMatch()->mResultModel; }
SAMPLE(EventCCT::MatchResult::PointDetailDialog::Builder) {
    builder.mBonusPointList = cupMatch()->mResultModel->cctPointBonusCategoryList;
}

SAMPLE(EventCCT::RecoverySelectDialog::Builder) {
    builder.mModel = cupMatch()->mModel;
    builder.mResource = builder.mModel->cctResource;
}
SAMPLE(EventCCT::RecoverySelectDialog::ConfirmDialog::Builder) {
    builder.mModel = cupMatch()->mModel;
    builder.mResourceInfo = builder.mModel->cctResource;
}

}  // namespace Palvo::Samples
