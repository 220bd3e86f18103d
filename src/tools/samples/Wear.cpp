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

// The user's gear that belongs to a set. A new club has no gear, so there it is all that exists.
static Screens::Wears gearOfSets() {
    constexpr int kNobody = 0;
    auto wears = all_cl_wear_data_list(closet(), {}, kNobody);
    if (wears.empty())
        for (auto& row : BaseData::Wear()) wears.add(New<ClWearData>(row.id));
    return wears.where([](auto& wear) { return wear->hasSetEffect(); });
}

SAMPLE(Screens::Equip::Builder) { builder.mPlayerDetail = player(); }
SAMPLE(Screens::Detail::Builder) { builder.mWearData = gearOfSets().first(); }
SAMPLE(Screens::Improve::Builder) { builder.mTargetWearUid = gearOfSets().first()->uniqId; }
SAMPLE(Screens::Improve::Confirm::Builder) { builder.mTargetWearData = gearOfSets().first(); }
SAMPLE(Screens::Improve::Warning::Builder) { builder.mTargetWearData = gearOfSets().last(); }
SAMPLE(Screens::Improve::Result::Builder) { builder.mWearData = gearOfSets().last(); }
SAMPLE(Screens::GetConfirm::Builder) { builder.mWears = closet(); }
SAMPLE(Screens::SetEffect::Builder) { builder.mWearData = gearOfSets().first(); }

SAMPLE(Screens::RemoveConfirm::Builder) {
    builder.mWearDataList = {gearOfSets().first()};
    builder.mPlayerDetail = player();
}

}  // namespace Palvo::Samples
