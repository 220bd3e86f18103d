#pragma once

#include "engine/Array.h"
#include "model/open/Dialog.h"

namespace Palvo::HttpRequest {
namespace Common {
struct SSvHomeTown;
struct SSvRegion;
}  // namespace Common
namespace Town {
struct SSvClubhouseEquipmentBuild;
struct SSvFanServiceDetail;
}  // namespace Town
}  // namespace Palvo::HttpRequest

// The club's town: the stadium, the clubhouse, events for the fans, and the town itself.
namespace Palvo::Scenes {

namespace Town {
class TownModel;
enum class Type { Stadium, ClubHouse };
struct WithModel {
    Ref<TownModel> mModel;
};
struct OfFacility : WithModel {
    Type mType = Type::Stadium;
};
}  // namespace Town

// The map of the town. With a redirect it only passes the user on to a building.
namespace TownTop {
enum class RedirectScene { None, Stadium, ClubHouse, FanService };
struct Builder : Page<"TownTop"> {
    RedirectScene mRedirectScene = RedirectScene::None;
};
}  // namespace TownTop

// ---- The stadium and the clubhouse

namespace Stadium {
struct Builder : Page<"Stadium">, Town::WithModel {};
}  // namespace Stadium

namespace ClubHouse {
struct Builder : Page<"ClubHouse">, Town::WithModel {};
}  // namespace ClubHouse

// What a building gains from its next level, and what that costs.
namespace ExpansionDialog {
struct Builder : Overlay<"ExpansionDialog">, Town::OfFacility {};
}  // namespace ExpansionDialog

// Ends a construction at once, for CP.
namespace ImmediateConstruction {
struct Builder : Overlay<"ImmediateConstruction">, Town::OfFacility {};
}  // namespace ImmediateConstruction

// What the next level brings the club of the second career, and how it is earned.
namespace Town::ZIzav::ExpansionDialog {
struct Builder : Overlay<"Town.ZIzav.ExpansionDialog">, OfFacility {};
}  // namespace Town::ZIzav::ExpansionDialog

// Lists combos: things in a building that bring more together.
namespace TownCombo {
struct Builder : Overlay<"TownCombo"> {
    Town::Type mType = Town::Type::Stadium;
    Array<int> mComboIds;
};
}  // namespace TownCombo

// ---- Tenants of the stadium and equipment of the clubhouse

// The choice of a tenant or a piece of equipment that the building could still have.
namespace TownStadiumEquipmentAddition {
struct Builder : Overlay<"TownStadiumEquipmentAddition">, Town::OfFacility {};
}  // namespace TownStadiumEquipmentAddition

// Asks whether that one shall be set up, and paid for.
namespace TownEquipmentAdditionComfirm {
struct Builder : Overlay<"TownEquipmentAdditionComfirm">, Town::OfFacility {
    int mId = 0;
    Callback<> mOnFinishedAddition;
};
}  // namespace TownEquipmentAdditionComfirm

namespace EquipmentDetail {
enum class TabType { Eq, Combo };
struct Builder : Overlay<"EquipmentDetail">, Town::OfFacility {
    int mId = 0;
    Ref<HttpRequest::Town::SSvClubhouseEquipmentBuild> mBuild;  // none for a piece that isn't set up yet
    bool mHasComboMark = false;                                 // it is part of a combo that is in effect
    TabType mTabType = TabType::Eq;
};
}  // namespace EquipmentDetail

// ---- Fan services

namespace FanService {
// How the screen of all events goes on: it opens the window of the event that runs or is over, shows its gift, or closes.
enum class State { None, Init, Running, Complete, ItemGet, Back };
struct Builder : Page<"FanService">, Town::WithModel {};
struct Steering : Town::WithModel {
    Callback<State> mMode;  // tells the screen below how to go on, once the window has closed
};
}  // namespace FanService

namespace FanServiceRunning {
struct Builder : Overlay<"FanServiceRunning">, FanService::Steering {};
}  // namespace FanServiceRunning

namespace FanServiceComplete {
struct Builder : Overlay<"FanServiceComplete">, FanService::Steering {};
}  // namespace FanServiceComplete

namespace FanServiceDetail {
struct Builder : Overlay<"FanServiceDetail"> {
    Ref<HttpRequest::Town::SSvFanServiceDetail> mFanServiceDetail;
};
}  // namespace FanServiceDetail

// ---- The hometown. Its pages replace one another: open them with ChangeSceneNoReturn.
// An SSvHomeTown is a country, and an SSvRegion one of its cities or regions.

namespace RegionSelect {
struct Builder : Page<"RegionSelect"> {
    int mCountry = 0;  // the country that is chosen at first
};
}  // namespace RegionSelect

namespace RegionsSelectDetail {
struct Builder : Page<"RegionsSelectDetail"> {
    Ref<HttpRequest::Common::SSvHomeTown> mHomeTown;
};
}  // namespace RegionsSelectDetail

namespace RegionSelectConfirm {
struct Builder : Overlay<"RegionSelectConfirm"> {
    Ref<HttpRequest::Common::SSvHomeTown> mHomeTown;
    Ref<HttpRequest::Common::SSvRegion> mRegion;
    Dialog::Closed mClosed;  // called when the user has answered; not for the back key
    bool mEnableBack = true;
};
}  // namespace RegionSelectConfirm

}  // namespace Palvo::Scenes
