#include "model/sort/SortSetting.h"

#include "api/ByMode.h"
#include "api/MasterIds.h"
#include "engine/Format.h"
#include "engine/Prefs.h"
#include "model/sort/Stored.h"

namespace Palvo {
namespace {

using SortFilter::Mode;
using namespace Util::UI;

// The preferences keep the setting of each list as a map of numbers, the main one; lists of players have an extended one besides.
// A row for each kind of list:
constexpr struct {
    const char* key;           // of the main map
    const char* secondCareer;  // stands before all keys in the second career
    int term;                  // the usual term
    SortDir dir;
} kKinds[] = {
    {"sort_filter_", "j_", int(SortFilter::SortTerm::ObtainedTime), SortDir::ASD},
    {"srtfltr_mgr_", "z_", int(SortFilterManager::SortTerm::ObtainedTime), SortDir::ASD},
    {"srtfltr_skill_", "z_", int(SortFilterSkill::SortTerm::SkillRank), SortDir::DESC},
    {"srtfltr_wear_", "z_", int(SortFilterWear::SortTerm::ObtainedTime), SortDir::ASD},
    {"srtfltr_friend_", "z_", int(SortFilterFriend::SortTerm::follow), SortDir::ASD},
    {"srtfltr_room_match_", "z_", int(SortFilterRoomMatch::SortTerm::time), SortDir::DESC},
    {"sort_filter_autoassign_", "j_", 0, SortDir::ASD},
};
constexpr const char* kExtended = "sort_filter_ext_";  // the key of the extended map

constexpr int kTermKey = 0;  // of the sort term, in the main map
constexpr int kDirKey = 1;   // of its direction
constexpr int kBits = 32;    // in each value of a map

// For lists of skills. Unless a map has this version and all its keys, the default counts.
constexpr int kSkillKeys = 10;  // in a whole map
constexpr int kSaveVersion = 4;

// For lists of gear. The numbers of its rarities have changed: a map without this entry holds the old ones.
constexpr int kRaritiesKey = 4;
constexpr int kNewRarities = 1;

// A filter that is kept as a set of bits in a map.
constexpr struct Mask {
    SortedList::Kind kind;
    int key, filter;
    int first = 0;  // the value of the lowest bit
    int step = 1;   // from the value of one bit to that of the next
    bool isExtended = false;
} kMasks[] = {
    // list, key in its map, filter, value of the lowest bit, step, whether it is in the extended map
    {SortedList::Players, 2, int(SortFilter::Filter::Rarity)},
    {SortedList::Players, 3, int(SortFilter::Filter::Pos)},
    {SortedList::Players, 5, int(SortFilter::Filter::Level), 0, 1, true},
    {SortedList::Players, 6, int(SortFilter::Filter::Tactics), TacticsDef::CENTER_ATTACK, 1, true},
    {SortedList::Players, 8, int(SortFilter::Filter::State), 0, 1, true},
    {SortedList::Players, 9, int(SortFilter::Filter::Children), 0, 1, true},
    {SortedList::Players, 10, int(SortFilter::Filter::Ability), 1, 1, true},
    {SortedList::Managers, 2, int(SortFilterManager::Filter::Rarity)},
    {SortedList::Skills, 2, int(SortFilterSkill::Filter::Slot), 1},
    {SortedList::Skills, 3, int(SortFilterSkill::Filter::Rank), 8, -1},
    {SortedList::Skills, 4, int(SortFilterSkill::Filter::Lv), 3, -1},
    {SortedList::Skills, 5, int(SortFilterSkill::Filter::Chain), 1},
    {SortedList::Skills, 6, int(SortFilterSkill::Filter::Sys), 1},
    {SortedList::Skills, 7, int(SortFilterSkill::Filter::PlayerRarity)},
    {SortedList::Skills, 8, int(SortFilterSkill::Filter::RankChecked), 8, -1},
    {SortedList::Skills, 9, int(SortFilterSkill::Filter::PlayerState)},
    {SortedList::Wears, 2, int(SortFilterWear::Filter::Rarity)},
    {SortedList::Wears, 3, int(SortFilterWear::Filter::Position)},
    {SortedList::Friends, 2, int(SortFilterFriend::Filter::Friend)},
    {SortedList::Rooms, 2, int(SortFilterRoomMatch::Filter::RoomMatch)},
    {SortedList::AutoAssign, 0, int(SortFilter::Filter::Rarity), 1},
    {SortedList::AutoAssign, 1, int(SortFilter::Filter::Tactics), TacticsDef::CENTER_ATTACK},
};

// A filter whose ids are kept under a key of their own.
constexpr struct Ids {
    SortedList::Kind kind;
    const char* key;
    int filter;
    bool isSelection;  // whether it is kept as a map from ids to whether they are chosen, instead of a list
} kIds[] = {
    {SortedList::Players, "sort_fltr_ctry30_", int(SortFilter::Filter::Country), true},
    {SortedList::Players, "sort_fltr_cltm30_", int(SortFilter::Filter::ClubTeam), true},
    {SortedList::Players, "sort_fltr_ps_", int(SortFilter::Filter::PlayStyle), true},
    {SortedList::Managers, "srtfltr_mgr_ablt_", int(SortFilterManager::Filter::Ability), false},
    {SortedList::Managers, "srtfltr_mgr_tac_", int(SortFilterManager::Filter::Tactics), false},
    {SortedList::Managers, "srtfltr_mgr_buff_", int(SortFilterManager::Filter::Buff), false},
    {SortedList::Wears, "srtfltr_wear_style_", int(SortFilterWear::Filter::PlayingStyle), false},
    {SortedList::AutoAssign, "sort_fltr_ctry_autoassign_", int(SortFilter::Filter::Country), true},
    {SortedList::AutoAssign, "sort_fltr_cltm_autoassign_", int(SortFilter::Filter::ClubTeam), true},
};

String prefixOf(SortedList list) { return GameMode::isMainCareer() ? "" : kKinds[list.kind].secondCareer; }
String keyOf(SortedList list, const char* name) { return Format::text("{0}{1}{2}", prefixOf(list), name, list.mode); }
String versionKeyOf(SortedList list) { return prefixOf(list) + kKinds[list.kind].key + "version"; }

template <class Container>
Container stored(SortedList list, const char* name) {
    return Deserialize<Container>(Prefs::GetString(keyOf(list, name))).value_or(Container());
}

// Whether a list shows players who aren't the user's yet. There is no time when he got them.
bool isOffer(SortedList list) {
    return list.kind == SortedList::Players &&
           (list.mode == int(Mode::ZIzavPlayerScout) || list.mode == int(Mode::ZIzavJinji) || list.mode == int(Mode::KLDJinji));
}

SortSetting defaultOf(SortedList list) {
    SortSetting setting;
    setting.term = kKinds[list.kind].term;
    setting.dir = kKinds[list.kind].dir;
    if (isOffer(list)) {
        setting.term = int(SortFilter::SortTerm::Rarity);
        setting.dir = SortDir::DESC;
    }
    // The managers in this list aren't the club's yet, either.
    if (list.kind == SortedList::Managers && list.mode == int(SortFilterManager::Mode::ManagerContract))
        setting.term = int(SortFilterManager::SortTerm::Rarity);
    return setting;
}

// The sort window doesn't offer all terms for all lists of players.
bool isTermOffered(SortedList list, int term) {
    using enum SortFilter::SortTerm;
    if (list.kind != SortedList::Players) return true;
    auto missing = SortFilter::IsSkillInheritance(Mode(list.mode)) ? PlayStyle : Injured;
    return term != int(Tactics) && term != int(missing);
}

// ---- Bits

Array<int> valuesOf(int bits, int first = 0, int step = 1) {
    Array<int> values;
    for (int bit = 0; bit < kBits; ++bit)
        if ((uint32_t(bits) >> bit) & 1) values.add(first + bit * step);
    return values;
}

// The reverse of valuesOf. A step is 1 or -1, so multiplying by it does for dividing.
int bitsOf(const Array<int>& values, int first = 0, int step = 1) {
    uint32_t bits = 0;
    for (int value : values)
        if (int bit = (value - first) * step; bit >= 0 && bit < kBits) bits |= 1u << bit;
    return int(bits);
}

// ---- Ids

Array<int> loadIds(SortedList list, const Ids& row) {
    if (!row.isSelection) return stored<IdList>(list, row.key);
    Array<int> ids;
    for (auto [id, isSelected] : stored<SelectionMap>(list, row.key))
        if (isSelected) ids.add(id);
    return ids;
}

void saveIds(SortedList list, const Ids& row, const Array<int>& ids) {
    SelectionMap selection;
    for (int id : ids) selection[id] = true;
    Prefs::SetString(keyOf(list, row.key), row.isSelection ? Serialize(selection) : Serialize(ids));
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

SortSetting SortSetting::Load(SortedList list) {
    SortSetting setting = defaultOf(list);
    auto main = stored<SettingMap>(list, kKinds[list.kind].key);
    auto extended = list.kind == SortedList::Players ? stored<SettingMap>(list, kExtended) : SettingMap();
    if (list.kind == SortedList::Skills) {
        // An older map isn't replaced here. Save() would store the new version, which all lists of skills share, and the older
        // maps of the other lists would then be read as new ones.
        if (Prefs::GetInt(versionKeyOf(list)) != kSaveVersion || main.empty()) return setting;
        if (main.size() < kSkillKeys) {
            setting.Save(list);
            return setting;
        }
    }

    // Term and direction are one bit each. If a damaged setting has several terms, the last one counts.
    if (list.kind != SortedList::AutoAssign) {
        if (auto terms = valuesOf(main[kTermKey]); !terms.empty())
            setting.term = isTermOffered(list, terms.last()) ? terms.last() : int(SortFilter::SortTerm::ObtainedTime);
        if (auto dirs = valuesOf(main[kDirKey]); !dirs.empty())
            setting.dir = dirs.contains(int(SortDir::DESC)) ? SortDir::DESC : SortDir::ASD;
    }
    for (auto& mask : kMasks) {
        if (mask.kind != list.kind) continue;
        auto& map = mask.isExtended ? extended : main;
        setting[mask.filter] = valuesOf(map[mask.key], mask.first, mask.step);
    }
    for (auto& row : kIds)
        if (row.kind == list.kind) setting[row.filter] = loadIds(list, row);

    // Read by the new numbers, the old ones could name a rarity that no gear has, and the list would seem to be empty.
    if (list.kind == SortedList::Wears && main[kRaritiesKey] != kNewRarities) setting[SortFilterWear::Filter::Rarity] = {};
    return setting;
}

void SortSetting::Save(SortedList list) const {
    SettingMap main, extended;
    if (list.kind != SortedList::AutoAssign) main = {{kTermKey, bitsOf({term})}, {kDirKey, bitsOf({int(dir)})}};
    for (auto& mask : kMasks) {
        if (mask.kind != list.kind) continue;
        auto& map = mask.isExtended ? extended : main;
        map[mask.key] = bitsOf((*this)[mask.filter], mask.first, mask.step);
    }
    if (list.kind == SortedList::Wears) main[kRaritiesKey] = kNewRarities;
    if (list.kind == SortedList::Skills) Prefs::SetInt(versionKeyOf(list), kSaveVersion);

    Prefs::SetString(keyOf(list, kKinds[list.kind].key), Serialize(main));
    if (!extended.empty()) Prefs::SetString(keyOf(list, kExtended), Serialize(extended));
    for (auto& row : kIds)
        if (row.kind == list.kind) saveIds(list, row, (*this)[row.filter]);
}

// Forgets the settings of all lists of a kind. `last` is the one whose mode has the highest number.
static void DeleteSortFilter(SortedList last) {
    Array<String> names = {kKinds[last.kind].key};
    if (last.kind == SortedList::Players) names.add(kExtended);
    for (auto& row : kIds)
        if (row.kind == last.kind) names.add(row.key);
    for (int mode = 0; mode <= last.mode; ++mode)
        for (auto& name : names)
            for (const char* prefix : {"", kKinds[last.kind].secondCareer})
                Prefs::DeleteKey(Format::text("{0}{1}{2}", prefix, name, mode));
}

void OnDeleteSortFilter() {
    DeleteSortFilter(Mode::SkillInheritanceStorage3);
    DeleteSortFilter(SortFilterManager::Mode::Assist);
}

bool WasSetFilter(SortedList list, bool isAssistantUse) {
    auto setting = SortSetting::Load(list);
    if (list.kind == SortedList::Players && !isAssistantUse) setting[SortFilter::Filter::Children] = {};
    if (list.kind == SortedList::Skills) setting[SortFilterSkill::Filter::RankChecked] = {};  // follows from Rank
    return std::any_of(setting.filters.begin(), setting.filters.end(), [](auto& values) { return !values.empty(); });
}

}  // namespace Palvo
