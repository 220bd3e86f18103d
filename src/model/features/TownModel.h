#pragma once

#include "api/Club.h"
#include "api/Town.h"
#include "model/ReplyModel.h"
#include "model/open/Town.h"

namespace Palvo::Scenes::Town {

namespace Api = HttpRequest::Town;

// What the master data say of a tenant of the stadium or a piece of equipment of the clubhouse; blank when they don't have it.
struct Thing {
    String name = "", info = "", effect = "";
    int cost = 0, coin = 0;
    int life = 0;  // how often it works: a tenant for so many home matches, a piece of equipment for so many uses
};
Thing ThingOf(Type type, int id);

// Things that do more when all of them stand together. Its id is 0 when there is no such combo.
struct ComboInfo {
    int id = 0;
    String name, info;
    Array<int> members = Array<int>(0);
};
ComboInfo ComboOf(Type type, int comboId);
ComboInfo FindComboWith(Type type, int thingId);

// The stadium or the clubhouse, as it stands now. Tenants are put into records of equipment, so that screens treat both alike.
struct Facility {
    int tileId;
    Ref<Api::SSvTownTile> tile;
    Ref<Api::SSvTownTileNextLevel> next;          // none at the limit
    Ref<HttpRequest::SSvBuildSchedule> schedule;  // none unless it is being built
    bool isCompleted;                             // the work is done, and the user hasn't looked yet
    Array<Ref<Api::SSvClubhouseEquipmentBuild>> built;
    Array<Ref<Api::SSvClubhouseEquipmentHold>> held;
    int usedCost;  // what all that is built there costs together; the tile sets a limit
    Array<int> comboIds;
    int missionsNeeded;  // how many tasks its next level needs, in the second career

    bool HasBuild(int id) const;
};

// The town, which the map loads and hands to all screens that it opens.
class TownModel : public ReplyModel<Api::TownHomeResponse> {
public:
    explicit TownModel(const Ref<wire::Record>& home);  // the reply of either career
    void SetResponse(const Ref<wire::Record>& reply, Money money = Money::AtOnce);
    // Tells no observer, since the window that has asked the server goes on by itself.
    void SetRunningFanService(const Ref<wire::Record>& reply);

    Facility Get(Type type) const;
    bool IsFanServiceRunning() const { return bool(Data->exec_fan_service); }
    bool IsFanServiceCompleted() const;

    // The second career's: how many tasks have been done, and how many the next level of each facility needs.
    int ZIzavMissionNum = 0, ZIzavStadiumMissionNum = 0, ZIzavClubHouseMissionNum = 0;

private:
    void UpdateClubInfo() const;
    Ref<HttpRequest::SSvBuildSchedule> FindBuildSchedule(const Api::SSvTownTile& tile) const;
};

}  // namespace Palvo::Scenes::Town
