// Samples: what each screen of the stadium, the clubhouse and fan events needs to be opened on its own.
#include "model/open/Town.h"
#include "api/Club.h"
#include "api/MasterClub.h"
#include "model/BaseData.h"
#include "model/Context.h"
#include "model/features/TownModel.h"
#include "tools/samples/Sample.h"

namespace Palvo::Samples {

using namespace Scenes;

namespace Api = HttpRequest::Town;

// Asks the server at each call and makes a new model, so what the two functions below change in
// theirs doesn't show up in the other samples.
static Ref<Town::TownModel> town() { return New<Town::TownModel>(fetch(Api::TownHomeRequest::Create())); }

// The next two pretend that something is built, and that there is a fan event. The account stays as it is.
static Ref<Town::TownModel> townUnderConstruction() {
    auto model = town();
    auto work = New<HttpRequest::SSvBuildSchedule>();
    // The work has to name a tile that exists, so it takes the stadium's, and the level is read
    // from the same building.
    work->view_tile_id = model->Data->stadium_tile_id;
    // The work leads to the next level: a stadium at level 2 is shown as being built up to 3.
    work->view_tile_lv = model->Get(Town::Type::Stadium).tile->cur_level + 1;
    model->Data->tile_sche_list->list.add(work);
    return model;
}

static Ref<Town::TownModel> townWithFans() {
    auto model = town();
    // The model and the local name refer to the same new object, so the fields set below are seen
    // through the model.
    auto running = model->Data->exec_fan_service = New<Api::SSvFanServiceExec>();
    // Takes the first of the normal fan events on display, so that list must not be empty. The
    // length below is read from it.
    running->data = model->Data->disp_fan_service_list->nomal_list.first();
    running->immediate_cp = 10;
    // The length is in minutes and the clock in seconds: an event of 30 minutes ends 1800 seconds
    // from now. The time is the server's, not that of the device.
    running->end_tm = double(Context::serverTm() + running->data->minutes * 60);
    return model;
}

SAMPLE(Stadium::Builder) { builder.mModel = town(); }
SAMPLE(ClubHouse::Builder) { builder.mModel = town(); }
SAMPLE(ExpansionDialog::Builder) { builder.mModel = town(); }
SAMPLE(ImmediateConstruction::Builder) { builder.mModel = townUnderConstruction(); }
SAMPLE(Town::ZIzav::ExpansionDialog::Builder) { builder.mModel = town(); }
SAMPLE(TownCombo::Builder) { builder.mComboIds = {1, 2}; }
SAMPLE(TownStadiumEquipmentAddition::Builder) { builder.mModel = town(); }
SAMPLE(FanService::Builder) { builder.mModel = town(); }
SAMPLE(FanServiceRunning::Builder) { builder.mModel = townWithFans(); }
SAMPLE(FanServiceComplete::Builder) { builder.mModel = townWithFans(); }
// Needs just the description of the event, so only that part of the model is handed on.
SAMPLE(FanServiceDetail::Builder) { builder.mFanServiceDetail = townWithFans()->Data->exec_fan_service->data; }

SAMPLE(TownEquipmentAdditionComfirm::Builder) {
    builder.mModel = town();
    builder.mId = 1;
}

SAMPLE(EquipmentDetail::Builder) {
    builder.mModel = town();
    builder.mId = 1;
}

// Home towns come from the master data, so the three region samples send no request. Here only the
// country of the first town is needed.
SAMPLE(RegionSelect::Builder) { builder.mCountry = BaseData::Category5().HomeTown.first()->country; }
SAMPLE(RegionsSelectDetail::Builder) { builder.mHomeTown = BaseData::Category5().HomeTown.first(); }

SAMPLE(RegionSelectConfirm::Builder) {
    builder.mHomeTown = BaseData::Category5().HomeTown.first();
    // The region has to lie in the chosen town, so it is read from the town set on the line above.
    builder.mRegion = builder.mHomeTown->region_list.first();
}

}  // namespace Palvo::Samples
