#include "model/open/Wear.h"
#include "api/MasterWear.h"
#include "api/Team.h"
#include "model/ClWearData.h"
#include "model/ext/Wear.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
namespace Screens = Scenes::Wear;

static auto closet() { return fetch(Team::UserWearListRequest::Create())->wears; }

// Those of the first set that the user has.
static Screens::Wears ofASet() {
    return all_cl_wear_data_list(closet(), {}, 0).where([](auto& wear) { return wear->hasSetEffect(); });
}

SAMPLE(Screens::Equip::Builder) { builder.mPlayerDetail = player(); }
SAMPLE(Screens::Detail::Builder) { builder.mWearData = ofASet().first(); }
SAMPLE(Screens::Improve::Builder) { builder.mTargetWearUid = ofASet().first()->uniqId; }
SAMPLE(Screens::Improve::Confirm::Builder) { builder.mTargetWearData = ofASet().first(); }
SAMPLE(Screens::Improve::Warning::Builder) { builder.mTargetWearData = ofASet().last(); }
SAMPLE(Screens::Improve::Result::Builder) { builder.mWearData = ofASet().last(); }
SAMPLE(Screens::GetConfirm::Builder) { builder.mWears = closet(); }
SAMPLE(Screens::SetEffect::Builder) { builder.mWearData = ofASet().first(); }

SAMPLE(Screens::RemoveConfirm::Builder) {
    builder.mWearDataList = {ofASet().first()};
    builder.mPlayerDetail = player();
}

}  // namespace Palvo::Samples
