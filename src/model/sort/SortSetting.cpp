#include "model/sort/SortSetting.h"

#include "api/ByMode.h"
#include "engine/Format.h"
#include "engine/Prefs.h"

namespace Palvo {
namespace {

using SortFilter::Mode;

struct Row {
    const char *key, *second;  // in the preferences; before it in the second career
    int term;
    SortDir dir;
};
constexpr Row kKinds[] = {
    {"sort_filter_", "j_", int(SortFilter::SortTerm::ObtainedTime), SortDir::ASD},
    {"srtfltr_mgr_", "z_", int(SortFilterManager::SortTerm::ObtainedTime), SortDir::ASD},
    {"srtfltr_skill_", "z_", int(SortFilterSkill::SortTerm::SkillRank), SortDir::DESC},
    {"srtfltr_wear_", "z_", int(SortFilterWear::SortTerm::ObtainedTime), SortDir::ASD},
    {"srtfltr_friend_", "z_", int(SortFilterFriend::SortTerm::follow), SortDir::ASD},
    {"srtfltr_room_match_", "z_", int(SortFilterRoomMatch::SortTerm::time), SortDir::DESC},
    {"sort_filter_autoassign_", "j_", 0, SortDir::ASD},
};

String keyOf(SortedList list) {
    auto& kind = kKinds[list.kind];
    return Format::text("{0}{1}{2}", GameMode::Current() == GameMode::Mode::DEvazad ? kind.second : "", kind.key, list.mode);
}

// These players aren't the user's yet: there is no time when he got them.
bool isOffer(SortedList list) {
    return list.kind == SortedList::Players &&
           (list.mode == int(Mode::ZIzavPlayerScout) || list.mode == int(Mode::ZIzavJinji) || list.mode == int(Mode::KLDJinji));
}

SortSetting defaultOf(SortedList list) {
    SortSetting setting;
    setting.term = kKinds[list.kind].term;
    setting.dir = kKinds[list.kind].dir;
    if (isOffer(list)) setting.term = int(SortFilter::SortTerm::Rarity), setting.dir = SortDir::DESC;
    if (list.kind == SortedList::Managers && list.mode == int(SortFilterManager::Mode::ManagerContract))
        setting.term = int(SortFilterManager::SortTerm::Rarity);
    return setting;
}

bool isTermOffered(SortedList list, int term) {
    using enum SortFilter::SortTerm;
    if (list.kind != SortedList::Players) return true;
    return term != int(Tactics) && term != int(SortFilter::IsSkillInheritance(Mode(list.mode)) ? PlayStyle : Injured);
}

Array<int> numbersIn(const String& text) {
    Array<int> numbers;
    for (auto& part : text.split(","))
        if (auto number = Format::toWhole(part)) numbers.add(int(*number));
    return numbers;
}

String textOf(const Array<int>& numbers) {
    return String::join(",", numbers.map([](int number) { return String(Format::number(int64_t(number))); }));
}

}  // namespace

bool SortFilter::IsSkillInheritance(Mode mode) {
    return mode == Mode::SkillInheritance || mode >= Mode::SkillInheritanceStorage1;
}

bool SortFilter::IsSpNational(Mode mode) {
    using enum Mode;
    constexpr Mode kModes[] = {Org_SpNational_StamenFromPlan, Org_SpNationalReserve, Org_SpNational_StamenBench_MemberChange,
        Org_SpNational_Bench_GamePlan, Org_SpNational_BenchAndOther, Org_SpNational_StamenAndOther, SpNational_UniformNumber};
    return std::find(std::begin(kModes), std::end(kModes), mode) != std::end(kModes);
}

// "term,direction" and the values of each filter, with semicolons between them.
SortSetting SortSetting::Load(SortedList list) {
    auto parts = Prefs::GetString(keyOf(list)).split(";");
    auto order = numbersIn(parts.get(0));
    SortSetting setting = defaultOf(list);
    if (order.size() != 2) return setting;
    setting.term = isTermOffered(list, order[0]) ? order[0] : int(SortFilter::SortTerm::ObtainedTime);
    setting.dir = order[1] == int(SortDir::DESC) ? SortDir::DESC : SortDir::ASD;
    for (int i = 1; i < parts.size() && i <= int(setting.filters.size()); ++i)
        setting.filters[size_t(i - 1)] = numbersIn(parts[i]);
    return setting;
}

void SortSetting::Save(SortedList list) const {
    Array<String> parts = {textOf({term, int(dir)})};
    for (auto& values : filters) parts.add(textOf(values));
    Prefs::SetString(keyOf(list), String::join(";", parts));
}

bool WasSetFilter(SortedList list, bool isAssistantUse) {
    auto setting = SortSetting::Load(list);
    if (list.kind == SortedList::Players && !isAssistantUse) setting[SortFilter::Filter::Children] = {};
    return std::any_of(setting.filters.begin(), setting.filters.end(), [](auto& values) { return !values.empty(); });
}

}  // namespace Palvo
