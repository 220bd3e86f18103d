// How lists of managers are sorted and filtered.
#include "api/MasterCoach.h"
#include "api/Staff.h"
#include "model/ClManagerData.h"
#include "model/ext/Lookups.h"
#include "model/ext/Policy.h"
#include "model/sort/GetSortList.h"
#include "model/sort/Order.h"

namespace Palvo {

using namespace HttpRequest;
using SortFilterManager::Filter, SortFilterManager::Mode, SortFilterManager::SortTerm;

namespace {

using Manager = Ref<ClManagerData>;

// An ability that stands for several others counts as each of them.
bool hasAbility(const Manager& manager, const Array<int>& groups) {
    auto isChosen = [&](int group) { return groups.contains(group); };
    if (manager->AbilityGroupIds.find(isChosen)) return true;

    return GetManagerAbilityGroupBase(manager->ManagerId).find([&](auto& row) {
        auto ability = GetManagerAbilityBaseFromId(row->headcoach_ability_ability_id);
        return ability && isChosen(ability->group_id);
    });
}

bool isWanted(const Manager& manager, const SortSetting& setting) {
    auto& groups = setting[Filter::Ability];
    auto& buffs = setting[Filter::Buff];
    return setting.allows(Filter::Rarity, manager->ManagerBase->rarity) && (groups.empty() || hasAbility(manager, groups)) &&
           setting.allows(Filter::Tactics, manager->TacticsId) &&
           (buffs.empty() || manager->AssistantBuffList.find([&](auto& buff) { return buffs.contains(buff.mType); }));
}

constexpr struct {
    SortTerm term;
    int (*value)(const Manager& manager);
} kTerms[] = {
    {SortTerm::Rarity, [](const Manager& manager) { return manager->ManagerBase->rarity; }},
    {SortTerm::Tactic, [](const Manager& manager) { return manager->TacticsId; }},
    {SortTerm::Country, [](const Manager& manager) { return manager->ManagerBase->country; }},
    {SortTerm::ACLv, [](const Manager& manager) { return manager->AssistantDetail ? manager->AssistantDetail->ac_lv : 0; }},
};

}  // namespace

Array<Manager> GetSortList(const Array<Manager>& managers, Mode mode) {
    auto setting = SortSetting::Load(mode);
    auto term = SortTerm(setting.term);
    auto wanted = managers.where([&](auto& manager) { return manager->ManagerBase && isWanted(manager, setting); });
    auto placesOfNames =
        term == SortTerm::Formation ? placesByName(wanted.map([](auto& manager) { return manager->FormationName; })) : nullptr;
    return ordered(wanted, [&](const Manager& manager, int i) {
        // What a manager brings an event counts for nothing while he is only an assistant.
        Keys keys = mode == Mode::Assist ? Keys() : bonusKeys(manager->ManagerBonus);
        if (term == SortTerm::ObtainedTime) return keys.then(setting.dir, {i});  // the server lists them by that time
        keys.then(setting.dir, {placesOfNames.get(i)});                          // 0 for all, except with the term Formation
        for (auto& row : kTerms)
            if (row.term == term) keys.then(setting.dir, {row.value(manager)});

        // The rarest come first among equals, except among assistants of the same level.
        int rarity = term == SortTerm::ACLv ? 0 : manager->ManagerBase->rarity;
        return keys.then({-rarity, -manager->ManagerBase->headcoach_id});
    });
}

}  // namespace Palvo
