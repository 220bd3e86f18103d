// Samples: what each screen of missions needs to be opened on its own.
#include "model/open/Mission.h"
#include "api/Common.h"
#include "api/Home.h"
#include "api/Menu.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

SAMPLE(MissionDetail::Builder) {
    builder.mMission = fetch(Home::MissionListViewRequest::Create())->category_list.last()->mission_list[0];
}

SAMPLE(PanelMission::Builder) {
    auto home = fetch(HttpRequest::Common::HomeRequest::Create());
    // Only one of the two is open; the id of the other is 0.
    builder.eventId = std::max(home->panel_mission_event_id, home->beginner_panel_mission_event_id);
}

}  // namespace Palvo::Samples
