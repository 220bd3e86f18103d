#include "widgets/TownTopConstruction.h"

#include "api/Club.h"
#include "api/MasterTown.h"
#include "common/DaskExt.h"
#include "engine/ui/Label.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "ui/Moves.h"

using namespace Palvo;

WIDGET(TownTopConstruction)

constexpr int kGround = 30000, kExpansion = 30001;  // types of tiles; the ground has no icon

void TownTopConstruction::Update(const Ref<HttpRequest::SSvBuildSchedule>& data, const Callback<>& endCb) {
    mEndCb = endCb;
    mEndTime = int64_t(data->sche_end_tm);
    DaskExtensions::AlphaIn(node());
    auto tile = HttpRequest::ExtGetBase(data);
    int type = tile ? tile->tile_type : kGround;
    mName->SetText(tile ? tile->name : String());
    mTime->SetText(DaskExtensions::SecToStr(Context::GetTimeEstimate(mEndTime)));
    mExpansionIcon->SetActive(type == kExpansion);
    mConstructionIcon->SetActive(type != kExpansion && type != kGround);
}

void TownTopConstruction::OnFrame() {
    if (!mEndTime) return;
    constexpr bool kClampAt0 = false;  // the work is done only once its last second is over
    int64_t left = Context::GetTimeEstimate(mEndTime, kClampAt0);
    mTime->SetText(DaskExtensions::SecToStr(std::max<int64_t>(left, 0)));
    if (left >= 0) return;
    mEndTime = 0;
    DaskExtensions::AlphaOut(node());

    auto endCb = std::exchange(mEndCb, {});  // taken out first: it may call Update(), which sets the next one
    endCb();
}
