/*
 * Checks how sort and filter settings are kept in Prefs and how GetSortList orders and thins out
 * cards, managers, skills, gear, users and rooms by them. The setting does not travel as an
 * argument: a test builds it, saves it under the mode of a list, and GetSortList then reads it
 * back by that mode, so Save has to come first. What was saved for one mode stays in force for
 * later calls with that mode until it is overwritten. Results are compared as a string of ids,
 * which shows the order and what was left out at once.
 */
#include "api/ByMode.h"
#include "api/EventNurture.h"
#include "api/Grow.h"
#include "api/MasterCoach.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Scout.h"
#include "api/Staff.h"
#include "api/Tournament.h"
#include "common/Digest.h"
#include "common/RecordJson.h"
#include "engine/Format.h"
#include "engine/Prefs.h"
#include "framework/Localize.h"
#include "model/ClManagerData.h"
#include "model/ClWearData.h"
#include "model/sort/GetSortList.h"
#include "model/sort/Stored.h"
#include "tests/model/GameData.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;

namespace {

// Parses the records in the order given. Tests rely on that order when they change a record by its
// index afterwards.
template <class T>
Array<Ref<T>> listOf(std::initializer_list<const char*> records) {
    Array<Ref<T>> made(0);
    for (auto* json : records) made.add(wire::fromJson<T>(json));
    return made;
}

// The ids of a list: "3 1 2".
template <class T, class Id>
std::string idsOf(const Array<Ref<T>>& items, Id idOf) {
    std::string ids;
    // The blank goes in front of an id once there is something before it, so an empty list gives
    // "" and no blank trails. The cast lets 32-bit and 64-bit ids share one format.
    for (auto& item : items) ids += (ids.empty() ? "" : " ") + Format::number(int64_t(idOf(*item)));
    return ids;
}

// The terms of cards, managers, skills and gear are separate enums, while a setting holds a plain
// number, hence the cast. The filters stay empty, so saving the result also removes a filter that
// was saved for the same mode before.
template <class Term>
SortSetting by(Term term, SortDir dir = SortDir::ASD) {
    SortSetting setting;
    setting.term = int(term);
    setting.dir = dir;
    return setting;
}

TEST(SortSetting, isKeptForEachListAndCareer) {
    using namespace SortFilter;
    // Nothing has been saved yet, so this is the default of the mode.
    auto first = SortSetting::Load(Mode::KLDJinji);
    EXPECT_TRUE(first.term == int(SortTerm::Rarity) && first.dir == SortDir::DESC);
    EXPECT_EQ(SortSetting::Load(SortFilterManager::Mode::ManagerContract).term, int(SortFilterManager::SortTerm::Rarity));

    auto setting = by(SortTerm::Name, SortDir::DESC);
    setting[Filter::Pos] = {1, 11};
    setting[Filter::Children] = {1};
    setting.Save(Mode::PlayerList);
    auto read = SortSetting::Load(Mode::PlayerList);
    EXPECT_TRUE(read.term == int(SortTerm::Name) && read.dir == SortDir::DESC);
    // A filter that was not set comes back as an empty list, not as an error.
    EXPECT_TRUE(read[Filter::Pos].size() == 2 && read[Filter::Pos][1] == 11 && read[Filter::Rarity].empty());
    EXPECT_TRUE(WasSetFilter(Mode::PlayerList));
    // This enum also has a PlayerList, but its settings lie under another key, so the two must not
    // be mixed up.
    EXPECT_FALSE(WasSetFilter(SortFilterSkill::Mode::PlayerList));
    // Settings belong to the career that is being played. After the switch the filter saved above
    // is out of sight, and the Save below writes to the new career.
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    EXPECT_FALSE(WasSetFilter(Mode::PlayerList));

    // With Pos emptied, Children is the one filter left. It counts as a set filter just when the
    // second argument is true.
    setting[Filter::Pos] = {};
    setting.Save(Mode::PlayerList);
    EXPECT_FALSE(WasSetFilter(Mode::PlayerList));
    EXPECT_TRUE(WasSetFilter(Mode::PlayerList, true));
    // The key has a prefix in this career. Text that cannot be decoded gives the default of the
    // mode, and the saved Name is lost.
    Prefs::SetString("j_sort_filter_0", "torn");
    EXPECT_EQ(SortSetting::Load(Mode::PlayerList).term, int(SortTerm::ObtainedTime));
}

TEST(SortSetting, isStoredAsBitsUnderAKeyForEachContainer) {
    using namespace Util::UI;
    // A missing or unreadable entry becomes an empty map, so a failure shows up as a plain
    // difference between two maps.
    auto stored = [](const char* key) { return Deserialize<SettingMap>(Prefs::GetString(key)).value_or(SettingMap()); };

    auto players = by(SortFilter::SortTerm::Rarity, SortDir::DESC);
    players[SortFilter::Filter::Rarity] = {1, 5};
    players[SortFilter::Filter::Tactics] = {10003};
    players[SortFilter::Filter::Ability] = {4};
    players[SortFilter::Filter::Country] = {51};
    players.Save(SortFilter::Mode::SkillInheritance);

    // A choice of several values is one number with a bit for each: rarities 1 and 5 give 2 + 32 =
    // 34. Key 1 is the direction, 2 for descending and 1 for ascending.
    EXPECT_EQ(stored("sort_filter_15"), (SettingMap{{0, 2}, {1, 2}, {2, 34}, {3, 0}}));
    EXPECT_EQ(stored("sort_filter_ext_15"), (SettingMap{{5, 0}, {6, 2}, {8, 0}, {9, 0}, {10, 8}}));
    // Countries are kept as ids in a map of their own instead of bits.
    EXPECT_EQ(Deserialize<SelectionMap>(Prefs::GetString("sort_fltr_ctry30_15")), (SelectionMap{{51, true}}));
    // Automatic assignment keeps a smaller map without term and direction. Rarities 1 and 5 become
    // 1 + 16 = 17 here, not 34, and tactics 10003 is bit 1 because counting starts at 10002.
    players.Save(Scenes::Shared::Match::SceneMode(0));
    EXPECT_EQ(stored("sort_filter_autoassign_0"), (SettingMap{{0, 17}, {1, 2}})) << "there the lowest rarity is bit 0";

    // Removes the saved settings, so the mode is back to having no filter.
    OnDeleteSortFilter();
    EXPECT_FALSE(WasSetFilter(SortFilter::Mode::SkillInheritance));

    auto skills = by(SortFilterSkill::SortTerm::SkillLv);
    // Ranks are counted down from 8: rank 8 is bit 0 and rank 6 is bit 2. Rank therefore holds 1 +
    // 4 = 5 under key 3, and RankChecked, with rank 6 alone, holds 4 under key 8.
    skills[SortFilterSkill::Filter::Rank] = {8, 6};
    skills[SortFilterSkill::Filter::RankChecked] = {6};
    skills.Save(SortFilterSkill::Mode::Storage1);
    SettingMap whole = stored("srtfltr_skill_1");
    EXPECT_EQ(whole, (SettingMap{{0, 2}, {1, 1}, {2, 0}, {3, 5}, {4, 0}, {5, 0}, {6, 0}, {7, 0}, {8, 4}, {9, 0}}));
    EXPECT_TRUE(SortSetting::Load(SortFilterSkill::Mode::Storage1)[SortFilterSkill::Filter::Rank].contains(6));

    // Takes one of the ten keys away. The term SkillLv could still be read from the nine, but an
    // incomplete map of skills is refused as a whole, and Load gives SkillRank.
    SettingMap nine;
    for (auto [key, value] : whole)
        if (key != 8) nine[key] = value;
    Prefs::SetString("srtfltr_skill_0", Serialize(nine));
    EXPECT_EQ(SortSetting::Load(SortFilterSkill::Mode::PlayerList).term, int(SortFilterSkill::SortTerm::SkillRank));
    EXPECT_EQ(stored("srtfltr_skill_0").size(), 10) << "the default has taken the place of what is not whole";

    // Another version number is enough to make the filter of Storage1 count as not set, although
    // nothing here has touched its map.
    Prefs::SetInt("srtfltr_skill_version", 3);
    EXPECT_FALSE(WasSetFilter(SortFilterSkill::Mode::Storage1));
}

// The old numbers would name rarities that no gear has, and the list would seem to be empty.
TEST(SortSetting, forgetsAFilterOfGearThatWasStoredWithOtherNumbers) {
    using namespace Util::UI;
    using namespace SortFilterWear;
    auto setting = by(SortTerm::Improve);
    setting[Filter::Rarity] = {2};
    setting[Filter::Position] = {3};
    setting.Save(Mode::WearList);
    EXPECT_TRUE(SortSetting::Load(Mode::WearList)[Filter::Rarity].contains(2));

    // Written by hand under the same key that Save has just used. Position 3 is bit 3, so 8 is
    // still understood, while the rarity under key 2 is dropped. An empty filter lets gear of any
    // rarity through.
    Prefs::SetString("srtfltr_wear_0", Serialize(SettingMap{{0, 32}, {1, 1}, {2, 4}, {3, 8}}));
    auto old = SortSetting::Load(Mode::WearList);
    EXPECT_TRUE(old[Filter::Rarity].empty());
    EXPECT_TRUE(old[Filter::Position].contains(3) && old.term == int(SortTerm::Improve)) << "the rest still holds";
}

TEST(SortSetting, takesWhatIsDamagedForNothingStored) {
    using namespace Util::UI;
    // Back to raw bytes, so that the map can be lengthened and cut before it is encoded again.
    std::string byLevel = digest::fromBase64(Serialize(SettingMap{{0, 4}}).view());
    // Zero bytes after the map do no harm, so Lv is read. A map that is one byte short, or a list
    // of ids in its place, gives Rarity, the default of this mode. A map that decodes but names an
    // unknown term gives ObtainedTime instead. Key 0 alone is enough here, unlike for skills,
    // where the map must be complete.
    const std::pair<String, SortFilter::SortTerm> kStored[] = {
        {digest::toBase64(byLevel + std::string(7, 0)), SortFilter::SortTerm::Lv},
        {digest::toBase64(byLevel.substr(0, byLevel.size() - 1)), SortFilter::SortTerm::Rarity},
        {Serialize(IdList{0, 4}), SortFilter::SortTerm::Rarity},
        {Serialize(SettingMap{{0, 128}}), SortFilter::SortTerm::ObtainedTime},  // not on offer
    };
    for (auto& [text, term] : kStored) {
        Prefs::SetString("sort_filter_22", text);
        EXPECT_EQ(SortSetting::Load(SortFilter::Mode::KLDJinji).term, int(term)) << text.view();
    }
}

// Three cards that tie on purpose: 1 and 3 share rarity, level and play style, so the order
// between them shows what happens after the chosen term. The member players is built before the
// body of the constructor runs, so parsing the cards must not need the master data.
struct SortPlayers : testing::Test {
    SortPlayers() {
        // Filters look through these tables: a card with ps_id 201 is found under group 2, and one
        // with ability 7 under view_attr 4.
        useMaster(R"({"PlayerPlaystyle": [{"playstyle_id": 101, "group_id": 1}, {"playstyle_id": 201, "group_id": 2}],
            "Tactics": [{"tactics_id": 10002}], "PlayerAbility": [{"ability_id": 7, "view_attr": 4}],
            "PlayerSkill": [{"skill_id": 20, "grade": 3}, {"skill_id": 21, "grade": 5}]})");
    }
    Array<Ref<SSvPlayerDetail>> players = listOf<SSvPlayerDetail>(
        {R"({"uniq_id": 1, "rarity": 3, "lv": 1, "aw_lv": 1, "pd_id": 4, "ps_id": 201, "s_name": "Zorlev", "country": 9, "f_lock": 1, "ps_skls": [{"ids": [20], "lvs": [1]}]})",
            R"({"uniq_id": 2, "rarity": 5, "lv": 30, "pd_id": 1, "ps_id": 101, "s_name": "abe", "abis": [{"vals": [6]}, {"vals": [7]}], "ps_skls": [{"ids": [21], "lvs": [3]}]})",
            R"({"uniq_id": 3, "rarity": 3, "lv": 1, "pd_id": 11, "ps_id": 201, "s_name": "Ábel", "tact_attr": 10002, "ps_skls": [{"ids": [20], "lvs": [1]}]})"});
    // Takes the setting from Prefs, so the caller has to save one for this mode first or gets the
    // default.
    std::string ids(SortFilter::Mode mode, const PlayerListInfo& info = {}) {
        return idsOf(GetSortList(players, mode, info), [](auto& card) { return card.uniq_id; });
    }
};

TEST_F(SortPlayers, byATermThenByTheRest) {
    Base::Localize::Manager::SetLanguage(Base::Localize::Japanese);  // names are sorted by its rules
    using namespace SortFilter;
    constexpr auto ASD = SortDir::ASD, DESC = SortDir::DESC;
    // Descending turns ties round as well: by rarity, 1 comes before 3 going up and 3 before 1
    // going down. By name "abe", "Ábel", "Zorlev" is the right order, while comparing bytes would
    // put the capital Z first. The cards say nothing about injuries, so Injured gives the same
    // order as Rarity descending.
    struct {
        Mode mode;
        SortTerm term;
        SortDir dir;
        const char* ids;
    } cases[] = {
        {Mode::PlayerList, SortTerm::ObtainedTime, ASD, "1 2 3"},
        {Mode::PlayerList, SortTerm::ObtainedTime, DESC, "3 2 1"},
        {Mode::PlayerList, SortTerm::Rarity, ASD, "1 3 2"},
        {Mode::PlayerList, SortTerm::Rarity, DESC, "2 3 1"},
        {Mode::PlayerList, SortTerm::Position, ASD, "2 1 3"},
        {Mode::PlayerList, SortTerm::PlayStyle, DESC, "3 1 2"},
        {Mode::PlayerList, SortTerm::Name, ASD, "2 3 1"},
        {Mode::SkillInheritance, SortTerm::Injured, DESC, "2 3 1"},
    };

    for (auto& c : cases) {
        by(c.term, c.dir).Save(c.mode);
        EXPECT_EQ(ids(c.mode), c.ids) << int(c.term);
    }

    // Who brings an event more comes first, then who can still play.
    auto none = wire::fromJson<EventNurture::SSvEventNurturePlayerPlayableInfo>(R"({"uid": 2})");
    by(SortTerm::Rarity, DESC).Save(Mode::PlayerList);
    // Card 2 has the highest rarity, but its record does not say that it can play, so it falls to
    // the end. Cards 1 and 3 are missing from the map and are not held back by that.
    EXPECT_EQ(ids(Mode::PlayerList, {.playable = {{2, none}}}), "3 1 2");

    // The bonus outweighs the rarity and puts card 1 first. The record is changed in place, so the
    // bonus holds for the two calls below.
    players[0]->bonus = listOf<SSvBonusRate>({R"({"rate": 5})"});
    EXPECT_EQ(ids(Mode::PlayerList, {.playable = {{2, none}}}), "1 3 2");
    // Being able to play now counts after the term: behind card 1 with its bonus, card 2 with
    // rarity 5 is again ahead of card 3 with rarity 3.
    EXPECT_EQ(ids(Mode::PlayerList, {.playable = {{2, none}}, .isPlayableLast = true}), "1 2 3");
}

TEST_F(SortPlayers, leavesOutWhomTheUserDoesNotWant) {
    using enum SortFilter::Filter;
    // Values of most filters widen the choice, as positions 1 and 11 do. State works the other
    // way, each value leaving cards out: 1 drops card 1, which is locked, and 0 drops card 2,
    // which is in organizedUids, so {0, 1} leaves card 3. Level 1 passes over card 1 although its
    // lv is 1, because it also has an aw_lv. Children changes nothing here.
    struct {
        SortFilter::Filter filter;
        Array<int> chosen;
        const char* ids;
    } cases[] = {
        {Rarity, {3}, "1 3"},
        {Pos, {1, 11}, "2 3"},
        {Country, {9}, "1"},
        {Level, {1}, "3"},
        {Tactics, {10002}, "3"},
        {PlayStyle, {2}, "1 3"},
        {Ability, {4}, "2"},
        {State, {1}, "2 3"},
        {State, {0, 1}, "3"},
        {Children, {1}, "1 2 3"},
    };

    for (auto& c : cases) {
        // A new setting for each round, so the filter of the round before is not still active.
        SortSetting setting;
        setting[c.filter] = c.chosen;
        setting.Save(SortFilter::Mode::PlayerList);
        EXPECT_EQ(ids(SortFilter::Mode::PlayerList, {.organizedUids = {2}}), c.ids) << int(c.filter);
    }

    // An offer is sorted by the card inside it. Nothing is saved for this mode, so its default
    // applies, the highest rarity first.
    auto offers = listOf<SSvScoutPlayer>(
        {R"({"lineup_id": 8, "player_detail": {"rarity": 2}})", R"({"lineup_id": 9, "player_detail": {"rarity": 4}})"});
    EXPECT_EQ(idsOf(GetSortList(offers, SortFilter::Mode::KLDJinji), [](auto& offer) { return offer.lineup_id; }), "9 8");
}

TEST_F(SortPlayers, forgetsWhatNobodyHasAnyMore) {
    using namespace SortFilter;
    // Of these values the cards have country 9 and view_attr 4. Country 12, ability 8 and position
    // 3 fit nobody.
    SortSetting setting;
    setting[Filter::Country] = {9, 12};
    setting[Filter::Ability] = {4, 8};
    setting[Filter::Pos] = {3};
    const Mode modes[] = {
        Mode::PlayerList, Mode::LimitBreak, Mode::RorizIrodi, Mode::PlayerListStorage2, Mode::SkillInheritanceStorage2};

    // One digit for each mode, in the order of modes: how many countries its saved filter still
    // has. 2 means untouched, 1 means that country 12 is gone.
    auto left = [&] {
        std::string sizes;
        for (auto mode : modes) sizes += Format::number(int64_t(SortSetting::Load(mode)[Filter::Country].size()));
        return sizes;
    };

    for (auto mode : modes) setting.Save(mode);
    // A call for this mode leaves the five saved filters as they are.
    ForgetFiltersNobodyFits(players, Mode::TransferTraining);
    EXPECT_EQ(left(), "22222");

    ForgetFiltersNobodyFits(players, Mode::PlayerListStorage2);
    EXPECT_EQ(left(), "22211") << "others show other players";
    // Cleans LimitBreak along with PlayerList, but not RorizIrodi, which keeps both countries.
    ForgetFiltersNobodyFits(players, Mode::PlayerList);
    EXPECT_EQ(left(), "11211");
    auto now = SortSetting::Load(Mode::PlayerList);
    // Position 3 stays although no card plays there: countries and abilities are forgotten,
    // positions are not.
    EXPECT_TRUE(now[Filter::Ability].size() == 1 && now[Filter::Ability][0] == 4 && now[Filter::Pos].size() == 1);
}

TEST(SortAutoAssign, isAskedForInBits) {
    useMaster(R"({"Country": [{"country": 1}, {"country": 33}], "ClubTeam": [{"club_team": 1001, "filter_id": 2}]})");
    SortSetting setting;
    // Rarity 1 is bit 0 and rarity 5 is bit 4, which gives 0b10001. Tactics count from 10002, so
    // 10005 is bit 3.
    setting[SortFilter::Filter::Rarity] = {1, 5};
    setting[SortFilter::Filter::Tactics] = {10002, 10005};
    // Countries fill several numbers of 32 bits: 1 is bit 0 of the first and 33 is bit 0 of the
    // second, so both are 1. Club 1001 is sent by its filter_id, and 1002, which is not in the
    // master data, adds nothing.
    setting[SortFilter::Filter::Country] = {1, 33};
    setting[SortFilter::Filter::ClubTeam] = {1001, 1002};
    setting.Save(Scenes::Shared::Match::SceneMode::Normal);
    auto request = GetAutoAssignRequest(Scenes::Shared::Match::SceneMode::Normal);
    EXPECT_TRUE(request.rarity == 0b10001 && request.tactics == 0b1001);
    EXPECT_TRUE(request.country.size() == 2 && request.country[0] == 1 && request.country[1] == 1);
    EXPECT_TRUE(request.club.size() == 1 && request.club[0] == 2);
    // Nothing is saved for this mode, and the list still has one element instead of being empty.
    EXPECT_EQ(GetAutoAssignRequest(Scenes::Shared::Match::SceneMode::PvPRoom).country.size(), 1);
}

TEST(SortManagers, bestOfTheSameFormationFirst) {
    Base::Localize::Manager::SetLanguage(Base::Localize::Japanese);  // names are sorted by its rules
    // No manager has a formation here, so the rest must decide. Manager 1 gets ability 5 from his
    // own list, manager 3 gets ability 6 from the separate table, and manager 2 has none.
    useMaster(
        R"({"Headcoach": [{"headcoach_id": 1, "rarity": 3, "country": 7, "ability_list": [5]}, {"headcoach_id": 2, "rarity": 5}, {"headcoach_id": 3, "rarity": 5}],
        "HeadcoachAbility": [{"ability_id": 5, "group_id": 50}, {"ability_id": 6, "group_id": 60}],
        "HeadcoachAbilityGroup": [{"headcoach_id": 3, "headcoach_ability_ability_id": 6}]})");

    using namespace SortFilterManager;
    Array<Ref<ClManagerData>> managers;
    for (int id = 1; id <= 3; ++id) managers.add(New<ClManagerData>(id, nullptr));
    auto ids = [&](Mode mode) { return idsOf(GetSortList(managers, mode), [](auto& one) { return one.ManagerId; }); };

    // Managers who tie are not turned round by the direction, unlike cards: 3 and 2 with rarity 5
    // stay ahead of 1 with rarity 3 both ways.
    for (auto dir : {SortDir::ASD, SortDir::DESC}) {
        by(SortTerm::Formation, dir).Save(Mode::PlayerList);
        EXPECT_EQ(ids(Mode::PlayerList), "3 2 1");
    }
    by(SortTerm::Country, SortDir::ASD).Save(Mode::PlayerList);
    // Managers 2 and 3 have no country, which sorts before country 7 when ascending.
    EXPECT_EQ(ids(Mode::PlayerList), "3 2 1");

    managers[0]->ManagerBonus = listOf<SSvBonusRate>({R"({"rate": 5})"});
    EXPECT_EQ(ids(Mode::PlayerList), "1 3 2");
    // Assist reads its own setting, so the one saved for PlayerList has no effect on it.
    EXPECT_EQ(ids(Mode::Assist), "1 2 3");
    SortSetting setting;
    // The filter takes the group ids of abilities, and one match is enough. Both sources are
    // searched: 50 finds manager 1 through his list and 60 finds manager 3 through the table.
    setting[Filter::Ability] = {60, 50};
    setting.Save(Mode::Assist);
    EXPECT_EQ(ids(Mode::Assist), "1 3");
}

TEST(SortSkills, byThoseWhoHaveThem) {
    useMaster(
        R"({"PlayerSkill": [{"skill_id": 1, "grade": 5, "chain_skill_activate_type_2": 3}, {"skill_id": 2, "grade": 5}, {"skill_id": 3, "grade": 7}]})");
    using namespace SortFilterSkill;
    // Skill 4 has the highest rank but is in no expected list: no player has it, and the master
    // data does not know it.
    auto skills = listOf<Grow::SSvPlayerSkillFilterWork>(
        {R"({"skill_id": 1, "rank": 5, "level": 3, "player_info_list": [{"slot_idx": 1, "rarity_state_list": [{"rarity": 3, "state_list": [1, 0]}]}]})",
            R"({"skill_id": 2, "rank": 5, "level": 1, "player_info_list": [{"slot_idx": 1, "rarity_state_list": [{"rarity": 4, "state_list": [0, 0]}]}, {"slot_idx": 2}]})",
            R"({"skill_id": 3, "rank": 7, "level": 1, "player_info_list": [{"slot_idx": 3, "rarity_state_list": [{"rarity": 4, "state_list": [0, 1]}]}]})",
            R"({"skill_id": 4, "rank": 8, "player_info_list": []})"});

    // With slot 1 chosen, skill 2 goes, the one with an entry for slot 2, while skill 3 with slot
    // 3 stays, so the value is not simply the slot_idx wanted. PlayerState names places in
    // state_list that must be 0: {0} drops skill 1 with [1, 0], and {0, 1} also drops skill 3 with
    // [0, 1].
    struct {
        Filter filter;
        Array<int> chosen;
        const char* ids;
    } cases[] = {
        {Filter::Slot, {}, "3 1 2"},
        {Filter::Slot, {1}, "3 1"},
        {Filter::RankChecked, {5}, "1 2"},
        {Filter::Lv, {1}, "3 2"},
        {Filter::Chain, {1}, "1"},
        {Filter::PlayerRarity, {3}, "1"},
        {Filter::PlayerState, {0}, "3 2"},
        {Filter::PlayerState, {0, 1}, "2"},
    };

    for (auto& c : cases) {
        auto setting = by(SortTerm::SkillRank, SortDir::DESC);
        setting[c.filter] = c.chosen;
        setting.Save(Mode::Storage1);
        EXPECT_EQ(idsOf(GetSortList(skills, Mode::Storage1), [](auto& skill) { return skill.skill_id; }), c.ids) << int(c.filter);
    }
}

TEST(SortWears, theBestFirstWhenDescending) {
    useMaster(
        R"({"Wear": [{"id": 11, "rarity": 2, "pos_base": 9}, {"id": 12, "rarity": 4, "pos_detail": 1, "playstyle_group": 5}, {"id": 13, "rarity": 2}]})");
    using namespace SortFilterWear;
    Array<Ref<ClWearData>> wears;
    // The first number is the uniqId, the second the id in the master data, and the third is what
    // Improve sorts by: it falls from 3 to 1 while the ids rise.
    for (int64_t i = 1; i <= 3; ++i) wears.add(New<ClWearData>(Array<int64_t>{i, 10 + i, 4 - i, 0}));
    auto ids = [&] { return idsOf(GetSortList(wears, Mode::WearList), [](auto& wear) { return wear.uniqId; }); };

    // Ascending is the exact reverse of descending, ties included. Gear without a position or play
    // style group, such as 3, counts as the highest and so comes last when ascending.
    struct {
        SortTerm term;
        const char *descending, *ascending;
    } cases[] = {
        {SortTerm::ObtainedTime, "3 2 1", "1 2 3"},
        {SortTerm::Rarity, "2 3 1", "1 3 2"},
        {SortTerm::Position, "3 1 2", "2 1 3"},
        {SortTerm::PlayingStyle, "3 1 2", "2 1 3"},
        {SortTerm::Improve, "1 2 3", "3 2 1"},
    };
    for (auto& c : cases) {
        by(c.term, SortDir::DESC).Save(Mode::WearList);
        EXPECT_EQ(ids(), c.descending) << int(c.term);
        by(c.term, SortDir::ASD).Save(Mode::WearList);
        EXPECT_EQ(ids(), c.ascending) << int(c.term);
    }

    SortSetting setting;
    // Gear 2 is bound to pos_detail 1 and goes. Gear 1 names just pos_base 9, which takes in
    // position 11, and gear 3 names no position and so suits everybody.
    setting[Filter::Position] = {11};
    setting.Save(Mode::WearList);
    EXPECT_EQ(ids(), "1 3");
}

TEST(SortUsers, friendsAndRooms) {
    // The team_grade serves as the id here. User 1 follows and is followed, 2 only follows the
    // user, and 3 is only followed.
    auto users = listOf<SSvFollowUser>({R"({"team_grade": 1, "flag_following": 1, "flag_follower": 1, "last_access_ts": 5000})",
        R"({"team_grade": 2, "flag_follower": 1, "last_access_ts": 9000})",
        R"({"team_grade": 3, "flag_following": 1, "last_access_ts": 7000})"});
    using Friends = SortFilterFriend::Mode;
    auto friends = [&](Friends mode) { return idsOf(GetSortList(users, mode), [](auto& user) { return user.team_grade; }); };
    EXPECT_EQ(friends(Friends::FriendFollowList), "3 2 1");
    // The direction is ascending, and still the latest login comes first: 9000, 7000, 5000.
    auto setting = by(SortFilterFriend::SortTerm::login);
    setting.Save(Friends::FriendFollowList);
    EXPECT_EQ(friends(Friends::FriendFollowList), "2 3 1");
    // Keeps those where it goes one way, so user 1, where both follow, drops out of both lists.
    setting[SortFilterFriend::Filter::Friend] = {int(SortFilterFriend::FriendFilter::follow)};
    setting.Save(Friends::FriendFollowList);
    setting.Save(Friends::FriendFollowerList);
    EXPECT_EQ(friends(Friends::FriendFollowList), "3");
    EXPECT_EQ(friends(Friends::FriendFollowerList), "2");

    using Rooms = SortFilterRoomMatch::Mode;
    auto rooms = listOf<Tournament::SSvPrivateTournament>(
        {R"({"room_id": 1, "max_num": 4, "out_time": 9})", R"({"room_id": 2, "max_num": 8, "is_set_pass": 1, "out_time": 3})"});
    auto inOrder = [&] { return idsOf(GetSortList(rooms, Rooms::RoomTop), [](auto& room) { return room.room_id; }); };
    EXPECT_EQ(inOrder(), "1 2");
    auto byEnd = by(SortFilterRoomMatch::SortTerm::endtime);
    byEnd.Save(Rooms::RoomTop);
    EXPECT_EQ(inOrder(), "2 1");
    // Both values must hold: 8 asks for the size and 0 for a room without a password. Room 2 has
    // the size but also a password, and room 1 is open but has 4 places, so nothing is left.
    byEnd[SortFilterRoomMatch::Filter::RoomMatch] = {8, 0};
    byEnd.Save(Rooms::RoomTop);
    EXPECT_EQ(inOrder(), "");
    // The request is made from the same saved setting as the list above, so the server gets the
    // same term, direction and filters.
    auto request = GetRoomListRequest(Rooms::RoomTop);
    EXPECT_TRUE(request.sort_type == 2 && request.is_desc == 0 && request.filter[0] == 2 && request.filter[1] == 1);
}

}  // namespace
