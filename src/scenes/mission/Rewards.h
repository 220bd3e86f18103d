#pragma once

// The rewards of missions, for the windows that list them.
#include "model/open/Shop.h"

namespace Palvo::HttpRequest {
struct SSvPrizeDialogCell;
}

namespace Palvo::Scenes::Mission {

using WearList = Array<Array<int64_t>>;  // for each piece of gear the ids that ClWearData is made from

void ListRewards(ReceivedPrizes& window, const char* titleKey, const Array<Ref<HttpRequest::SSvPrizeDialogCell>>& rewards,
    const WearList& wears);

}  // namespace Palvo::Scenes::Mission
