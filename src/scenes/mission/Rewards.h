#pragma once

// The rewards of missions, for icons and for the windows that list them.
#include "model/open/Shop.h"
#include "widgets/MultiIcon.h"

namespace Palvo::Scenes::Mission {

using WearList = Array<Array<int64_t>>;  // as the server sends them

Array<Ref<ClWearData>> WearsOf(const WearList& wears);
Shared::MultiIcon2::Argument IconOf(const HttpRequest::SSvPrizeDialogCell& reward, const WearList& wears);
void ListRewards(ReceivedPrizes& window, const char* titleKey, const Array<Ref<HttpRequest::SSvPrizeDialogCell>>& rewards,
    const WearList& wears);

}  // namespace Palvo::Scenes::Mission
