#include "model/sort/Order.h"

#include "api/Player.h"
#include "engine/Collation.h"
#include "framework/Localize.h"

namespace Palvo {

Keys bonusKeys(const Array<Ref<HttpRequest::SSvBonusRate>>& bonus) {
    constexpr int kTypes = 3;
    int rates = 0;
    for (auto& one : bonus) rates += one->rate;
    bool isTypeCompared = !bonus.empty() && bonus.size() < kTypes;  // whoever has all types is not told apart by them
    return {-bonus.size(), isTypeCompared ? bonus[0]->type : 0, -rates};
}

Array<int> placesByName(const Array<String>& names) {
    return engine::placesInOrder(names, Base::Localize::ConvertLangToCultureName(Base::Localize::Manager::Language()));
}

}  // namespace Palvo
