#pragma once

#include "api/HumanRsrc.h"
#include "api/SavedHumanResource.h"

namespace Palvo::HttpRequest {
struct SSvSecretaryInfo;
}

// The secretaries: each helps with something, and some have to be earned.
namespace sandbox {

class World;
struct StandIn;

struct Secretary {
    int id, model;
    const char *name, *birthday, *height, *bloodType, *hobby, *ability;
    const char* unlock = "";  // says how she is earned; "" when she is there from the start
    int needsScouted = 0;     // how many players the user must have scouted
    int needsHired = 0;       // how many managers he must have signed

    // How much she helps.
    int moreSignings = 0, moreCandidates = 0;
    int offPlayers = 0, offManagers = 0;  // how much cheaper they are, in percent
};

SavedSecretary& savedSecretary(World& world);
const Secretary& secretaryOf(World& world);                                         // the one who is in office
Array<Ref<Palvo::HttpRequest::HumanRsrc::SSvSecretary>> secretaries(World& world);  // marks one as new only the first time
void appointSecretary(World& world, int id);
void tellSecretary(World& world, int infoType);  // adds the report of this type to hers, unless it is there

// Reports who has stood in for others in the last match; nobody has when the user's own eleven has played.
void reportStandIns(World& world, const Array<Ref<StandIn>>& standIns);
String linesOn(const World& world, const Array<Ref<StandIn>>& standIns);   // a line for each, in the client's language
Array<Ref<Palvo::HttpRequest::SSvSecretaryInfo>> reportsOf(World& world);  // all of her reports

}  // namespace sandbox
