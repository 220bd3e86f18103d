// Samples: what each screen of gear needs to be opened on its own.
#include "model/open/Wear.h"
#include "api/MasterWear.h"
#include "api/Team.h"
#include "model/BaseData.h"
#include "model/ClWearData.h"
#include "model/ext/Wear.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
namespace Screens = Scenes::Wear;

static auto closet() { return fetch(Team::UserWearListRequest::Create())->wears; }

// Those of a set that the user has; a new club has none, and is shown what there is.
static Screens::Wears ofASet() {
    auto wears = all_cl_wear_data_list(closet(), {}, 0);
    if (wears.empty())
        for (auto& row : BaseData::Wear()) wears.add(New<ClWearData>(row.id));
    return wears.where([](auto& wear) { return wear->hasSetEffect(); });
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
