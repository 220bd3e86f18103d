#pragma once

// What the samples of several groups are made of.

#include "api/Player.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "tools/samples/Sample.h"

namespace Palvo {
class OrganizationModel;
}

namespace Palvo::Samples {

Array<Ref<HttpRequest::SSvPlayerDetail>> squad();
Ref<HttpRequest::SSvPlayerDetail> player();  // one of the squad
// A player of the club with this rarity. If the club has none, one of its players gets this rarity for the picture.
Ref<HttpRequest::SSvPlayerDetail> player(int rarity);
Ref<OrganizationModel> team();
Array<Ref<HttpRequest::SSvPrizeDialogCell>> prizes();  // coins, CP and an item

}  // namespace Palvo::Samples
