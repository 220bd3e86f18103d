#include "model/sort/Order.h"

#include "api/Player.h"
#include "engine/Collation.h"
#include "framework/Localize.h"

namespace Palvo {

Keys bonusKeys(const Array<Ref<HttpRequest::SSvBonusRate>>& bonus) {
    constexpr int kTypes = 3;  // of bonuses that there are at one time
    int rates = 0;
    for (auto& row : bonus) rates += row->rate;

    // The type of the first bonus brings those with the same bonus together. Those who have all types are alike in any case.
    bool isTypeCompared = !bonus.empty() && bonus.size() < kTypes;
    int type = isTypeCompared ? bonus[0]->type : 0;
    return {-bonus.size(), type, -rates};
}

Array<int> placesByName(const Array<String>& names) {
    return engine::placesInOrder(names, Base::Localize::ConvertLangToCultureName(Base::Localize::Manager::Language()));
}

}  // namespace Palvo
