#include "model/open/Town.h"
#include "api/MasterClub.h"
#include "model/BaseData.h"
#include "tools/samples/Sample.h"

namespace Palvo::Samples {

using namespace Scenes;

SAMPLE(RegionSelect::Builder) { builder.mCountry = BaseData::Category5().HomeTown.first()->country; }
SAMPLE(RegionsSelectDetail::Builder) { builder.mHomeTown = BaseData::Category5().HomeTown.first(); }

SAMPLE(RegionSelectConfirm::Builder) {
    builder.mHomeTown = BaseData::Category5().HomeTown.first();
    builder.mRegion = builder.mHomeTown->region_list.first();
}

}  // namespace Palvo::Samples
