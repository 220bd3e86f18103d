// How lists of skills are sorted and filtered.
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "model/ext/Lookups.h"
#include "model/sort/GetSortList.h"
#include "model/sort/Order.h"

namespace Palvo {

using namespace HttpRequest;
using SortFilterSkill::Filter, SortFilterSkill::SortTerm;

namespace {

using Skill = Ref<Grow::SSvPlayerSkillFilterWork>;

bool canBeginChain(const Skill& skill) {
    auto row = ExtGetSkillBase(skill);
    return row &&
           std::max({row->chain_skill_activate_type_1, row->chain_skill_activate_type_2, row->chain_skill_activate_type_3}) > 0;
}

// Whether a player of a wanted rarity has the skill. The user may leave out players who stand in a deck or are locked. When
// several holders of the skill are in such a state, the last one alone decides whether it is shown.
bool hasHolder(const Skill& skill, const SortSetting& setting) {
    constexpr int kStates = 2;  // of FilterState
    bool isFound = false, isFree = true;
    for (auto& player : skill->player_info_list)
        for (auto& holders : player->rarity_state_list) {
            if (!setting.allows(Filter::PlayerRarity, holders->rarity)) continue;
            isFound = true;
            for (int state = 0; state < kStates; ++state)
                if (holders->state_list.get(state)) isFree = !setting[Filter::PlayerState].contains(state);
        }
    return isFound && isFree;
}

bool isWanted(const Skill& skill, const SortSetting& setting) {
    if (!hasHolder(skill, setting)) return false;
    constexpr int kSlots = 2;                             // how many slots can be chosen; skills in any other slot always stay
    int slot = skill->player_info_list.last()->slot_idx;  // as above, the last player decides
    return (slot > kSlots || setting.allows(Filter::Slot, slot)) && setting.allows(Filter::RankChecked, skill->rank) &&
           setting.allows(Filter::Lv, skill->level) && setting.allows(Filter::Sys, skill->filter_type) &&
           (setting[Filter::Chain].empty() || canBeginChain(skill));
}

}  // namespace

constexpr int kRanks = 8;

std::pair<int, int> GetRankRange(const Array<Skill>& skills) {
    int lowest = kRanks, highest = 0;
    for (auto& skill : skills)
        if (auto row = ExtGetSkillBase(skill)) {
            lowest = std::min(lowest, row->grade);
            highest = std::max(highest, row->grade);
        }
    return {lowest, highest};
}

Array<int> GetRankChecked(const Array<int>& chosen, const Array<Skill>& skills) {
    auto [lowest, highest] = GetRankRange(skills);
    Array<int> all(0), offered(0);
    for (int rank = 1; rank <= kRanks; ++rank) {
        all.add(rank);
        if (chosen.contains(rank) && rank >= lowest && rank <= highest) offered.add(rank);
    }
    return offered.empty() ? all : offered;
}

Array<Skill> GetSortList(const Array<Skill>& skills, SortFilterSkill::Mode mode) {
    auto setting = SortSetting::Load(mode);
    auto wanted = skills.where([&](auto& skill) { return isWanted(skill, setting); });
    return ordered(wanted, [&](const Skill& skill, int) {
        bool isByRank = setting.term == int(SortTerm::SkillRank);
        Keys keys = isByRank ? Keys{skill->rank, skill->level} : Keys{skill->level, skill->rank};
        keys.then({skill->skill_id});
        return Keys().then(setting.dir, keys);
    });
}

}  // namespace Palvo
