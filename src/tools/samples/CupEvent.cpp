// Samples: what each screen of the cup event needs to be opened on its own.
#include "model/open/CupEvent.h"
#include "api/EventPvpCup.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest::EventPvpCup;
using namespace Scenes;

// Plays to the end of a tie, once for all samples. A new opponent can be chosen when it is over.
static Ref<MatchTop::MatchRepeatPackage> cupMatch() {
    static Ref<MatchTopModel> menu;
    static Ref<EventPvpCupMatchResultResponse> result;
    if (!result && fetch(EventPvpCupTopRequest::Create())->can_select_opponent) {
        auto opponents = fetch(EventPvpCupMatchOpponentMenuRequest::Create());
        fetch(EventPvpCupMatchOpponentSetRequest::Create(opponents->auto_opponent_idx));
    }
    while (!result || !result->can_select_opponent) {
        menu = New<MatchTopModel>(fetch(EventPvpCupMatchMenuRequest::Create(0)), SceneMode::PvPEventCCT);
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
    builder.mShowMatchDialog = builder.mItemGet = true;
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
