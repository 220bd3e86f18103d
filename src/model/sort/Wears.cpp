// How lists of gear are sorted and filtered.
#include "api/MasterWear.h"
#include "model/ClManagerData.h"
#include "model/ClWearData.h"
#include "model/ext/Wear.h"
#include "model/sort/GetSortList.h"
#include "model/sort/Order.h"

namespace Palvo {

using namespace HttpRequest;
using SortFilterWear::Filter, SortFilterWear::SortTerm;

namespace {

using Wear = Ref<ClWearData>;

bool isFor(const Common::SSvWear& wear, const Array<int>& positions) {
    bool isForAll = !wear.pos_detail && !wear.pos_id && !wear.pos_base;
    return positions.empty() || isForAll || positions.find([&](int position) { return CheckPosIdx(wear, position); });
}

bool isWanted(const Wear& wear, const SortSetting& setting) {
    auto& row = *wear->ssvWear;
    return setting.allows(Filter::Rarity, row.rarity) && isFor(row, setting[Filter::Position]) &&
           setting.allows(Filter::PlayingStyle, row.playstyle_group);
}

// The more exactly a wear names its position, the later it comes.
int positionOf(const Common::SSvWear& wear) {
    constexpr int kStep = 100;
    if (wear.pos_detail) return 3 * kStep + wear.pos_detail;
    if (wear.pos_base) return 2 * kStep + wear.pos_base;
    return wear.pos_id ? kStep + wear.pos_id : 0;
}

int64_t gainOf(const Wear& wear) {
    int64_t sum = 0;
    for (auto& buff : wear->buffDataList) sum += buff.mValue;
    return sum;
}

// The best one first.
Keys keysOf(const Wear& wear, SortTerm term) {
    auto& row = *wear->ssvWear;
    switch (term) {
        case SortTerm::ObtainedTime: return {-wear->uniqId};
        case SortTerm::Rarity: return {-row.rarity, positionOf(row), row.id};
        // A wear that nobody owns has no list of buffs, and comes before all others.
        case SortTerm::StatusUp: return {wear->buffDataList.isNone() ? 0 : 1, -gainOf(wear), -row.rarity, row.id};
        case SortTerm::Position: return {positionOf(row), -row.rarity, row.id};
        case SortTerm::PlayingStyle: return {row.playstyle_group, positionOf(row), -row.rarity, row.id};
        case SortTerm::Improve: return {-wear->improveLv, positionOf(row), -row.rarity, row.id};
    }
    return {};
}

}  // namespace

Array<Wear> GetSortList(const Array<Wear>& wears, SortFilterWear::Mode mode) {
    auto setting = SortSetting::Load(mode);
    auto wanted = wears.where([&](auto& wear) { return wear->ssvWear && isWanted(wear, setting); });
    return ordered(wanted, [&](const Wear& wear, int i) {
        // The keys put the best one first, and are turned round if the user wants the worst first. Equal wears then change places
        // as well: the last key is the place in the list.
        bool isBestFirst = setting.dir == SortDir::DESC;
        auto dirOfKeys = isBestFirst ? SortDir::ASD : SortDir::DESC;
        return Keys().then(dirOfKeys, keysOf(wear, SortTerm(setting.term)).then({i}));
    });
}

}  // namespace Palvo
