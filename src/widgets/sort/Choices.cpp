/*
 * Builds what a sort window offers: the terms and directions to sort by, and the pages of groups
 * to filter by. SortGroups and FilterPages are the ways in, and both go by the kind of the list
 * first and by its mode second. FilterPages passes one Book to the function for the kind, which
 * adds a page and then the groups on it. A filter group shares its array of chosen values with the
 * SortSetting. Values that no longer fit must therefore be dropped from the setting before the
 * group is added.
 */
#include "widgets/sort/Choices.h"

#include "api/GameDef.h"
#include "api/MasterClub.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "engine/T.h"
#include "model/ClManagerData.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"
#include "model/ext/ParamTexts.h"
#include "model/open/Sort.h"
#include "model/sort/GetSortList.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::SortWindow {

using namespace HttpRequest;

namespace {

using Choices = Array<Choice>;

// A value, and how the key of its text ends.
struct Named {
    // The explicit cast also takes scoped enums, which don't turn into int by themselves, so enum
    // terms and plain numbers can both be listed.
    template <class Value>
    constexpr Named(Value value, const char* name) : value(int(value)), name(name) {}
    int value;
    const char* name;
};

// The choices keep the order of `values`. Each text key is `key` plus the ending:
// "sort_win_rarity_" and "Gold" give sort_win_rarity_Gold.
Choices named(const char* key, std::initializer_list<Named> values) {
    Choices made(0);
    for (auto& one : values) made.add({one.value, T(String(key) + one.name)});
    return made;
}

// Names for bool arguments, so that a call such as tactics(kForPlayers) says what its true stands
// for.
constexpr bool kWithHighest = true, kForPlayers = true;

Choices rarities(const char* key, bool hasHighest = false) {
    auto made = named(key, {{1, "Common"}, {2, "Uncommon"}, {3, "Bronze"}, {4, "Silver"}, {5, "Gold"}});
    // Value 6 is offered only to callers that ask for it, which here is the filter of managers.
    if (hasHighest) made.add({6, T(String(key) + "UR")});
    return made;
}

Choices positions(const char* key) {
    return named(key, {{1, "GK"}, {2, "LSB"}, {3, "RSB"}, {4, "CB"}, {5, "DMF"}, {6, "LMF"}, {7, "RMF"}, {8, "OMF"}, {9, "LWG"},
                          {10, "RWG"}, {11, "CF"}});
}

Choices states() {
    return named(
        "sort_win_state_", {{SortFilter::FilterState::Organized, "Organized"}, {SortFilter::FilterState::Locked, "Locked"}});
}

// `filter` marks the tactics by which players can be filtered.
Choices tactics(bool isForPlayers = false) {
    Choices made(0);
    // The id is given twice: `value` is what gets chosen, and `tactics` makes the choice show the
    // icon of these tactics.
    for (auto& [id, row] : BaseData::Tactics())
        if (!isForPlayers || row->filter == 1) made.add({.value = id, .text = row->name, .tactics = id});
    return made;
}

// ---- What a list can be sorted by

Choices playerTerms(const Builder& builder, SortFilter::Mode mode) {
    using enum SortFilter::SortTerm;
    bool isInheritance = SortFilter::IsSkillInheritance(mode);
    // mIsRorizirodi changes only the text of the first term. Its value remains ObtainedTime, so
    // `closed` below works on it either way.
    auto made = named("sort_win_term_", {{ObtainedTime, builder.mIsRorizirodi ? "Create" : "ObtainedTime"}, {Rarity, "Rarity"},
                                            {Lv, "Lv"}, {Ability, "Ability"}, {Position, "Position"}, {Name, "Name"}});
    // The terms are added in steps to keep their order: PlayStyle, where it is offered, stands
    // between Name and LimitBreak.
    if (!isInheritance) made.addAll(named("sort_win_term_", {{PlayStyle, "PlayStyle"}}));
    made.addAll(named("sort_win_term_", {{LimitBreak, "LimitBreak"}}));
    // In these lists, Injured stands for the level of a skill.
    if (isInheritance) made.addAll(named("sort_win_term_", {{Injured, "SkillLv"}}));

    // What the user can't sort by while he scouts players for the second career, and for the main one.
    Array<int> closed;
    if (mode == SortFilter::Mode::ZIzavJinji) closed = {int(ObtainedTime), int(Position), int(Name)};
    if (mode == SortFilter::Mode::KLDJinji) closed = {int(ObtainedTime), int(Lv), int(Position), int(Name)};
    // A closed term keeps its place in the list and just can't be chosen. In the other modes
    // `closed` holds nothing, and all terms are open.
    for (auto& choice : made) choice.isOpen = !closed.contains(choice.value);
    return made;
}

Choices terms(const Builder& builder) {
    // The mode is a plain number that means something different for each kind of list. Test the
    // kind first, and only then read the mode as the enum that belongs to it.
    auto list = builder.mList;
    if (list.kind == SortedList::Players) return playerTerms(builder, SortFilter::Mode(list.mode));

    if (list.kind == SortedList::Managers) {
        using enum SortFilterManager::SortTerm;
        auto made = named("sort_mgr_term_", {{ObtainedTime, "ObtainedTime"}, {Rarity, "Rarity"}, {Formation, "Formation"},
                                                {Tactic, "Tactic"}, {Country, "Country"}, {ACLv, "ACLv"}});
        // Taken by its place, so ObtainedTime has to remain the first term in the list above.
        auto& byObtainedTime = made[0];  // closed for managers who are still to be signed
        byObtainedTime.isOpen = list.mode != int(SortFilterManager::Mode::ManagerContract);
        return made;
    }

    if (list.kind == SortedList::Skills) {
        using enum SortFilterSkill::SortTerm;
        return named("sort_skill_term_", {{SkillRank, "SkillRank"}, {SkillLv, "SkillLv"}});
    }

    if (list.kind == SortedList::Wears) {
        using enum SortFilterWear::SortTerm;
        return named("sort_acce_", {{ObtainedTime, "ObtainedTime"}, {Rarity, "Rarity"}, {StatusUp, "StatusUp"},
                                       {Position, "Position"}, {PlayingStyle, "PlayStyle"}, {Improve, "Improve"}});
    }

    if (list.kind == SortedList::Friends) {
        using enum SortFilterFriend::SortTerm;
        bool isOfFollowers = list.mode == int(SortFilterFriend::Mode::FriendFollowerList);
        // The same value is offered in both lists of friends; only its text differs for followers.
        return named("sort_friend_term_", {{follow, isOfFollowers ? "follower" : "follow"}, {login, "login"}, {rank, "rank"}});
    }

    using enum SortFilterRoomMatch::SortTerm;
    return named(
        "sort_room_match_term_", {{time, "time"}, {endtime, "endtime"}, {rank_upper, "rank_upper"}, {rank_lower, "rank_lower"}});
}

// ---- What a list can be filtered by

// Builds the pages one after the other: a group is added to the last page. `columns` says how many of its choices lie side by
// side.
class Book {
public:
    explicit Book(SortSetting& setting) : mSetting(setting) {}
    void AddPage(const String& title) { pages.add({title}); }
    // Needs a page, since the group goes to the last one. The group starts with the rule Any, so
    // several of its choices can be set together. Callers that want another rule, or
    // countsOnlyShown, set it through the reference returned.
    template <class Filter>
    Group& AddGroup(const String& title, Filter filter, const Choices& choices, int columns = 3) {
        // This has to be a reference: the resize below must reach the array in the setting itself,
        // or a null array there would stay apart from the group's.
        auto& chosen = mSetting[filter];
        chosen.resize(chosen.size());  // makes the null array a real one, which the group then shares with the setting
        pages.last().groups.add({title, choices, chosen, Group::Any, columns});
        return pages.last().groups.last();
    }
    Array<Page> pages = Array<Page>(0);

private:
    // The book only refers to the setting, which must exist for as long as groups are being added.
    SortSetting& mSetting;
};

// Whether to offer a value: somebody in the list has it, or it was chosen before. Without a list, every value is offered.
template <class Has>
bool isOffered(const Builder& builder, const Array<int>& chosen, int value, Has has) {
    // The missing list is tested first, because the search at the end runs on that list. A value
    // chosen before stays on offer even if nobody has it now, so the user still sees it and can
    // take it back.
    return !builder.mPlayerList || chosen.contains(value) ||
           builder.mPlayerList.find([&](auto& player) { return has(*player, value); });
}

void addCountries(Book& book, const Builder& builder, const Array<int>& chosen) {
    constexpr int kWithoutPlayers = 136;  // a country that no player is from
    book.AddPage(T("sort_win_nation_ttl"));
    for (auto& [id, area] : BaseData::CountryArea()) {
        Choices found(0);
        for (int country : area->country_list)
            if (country != kWithoutPlayers &&
                isOffered(builder, chosen, country, [](auto& player, int id) { return player.country == id; }))
                found.add({country, GetCountryName(country), AbName::Icon::NationalFlag(country)});
        // An area with nothing to offer gets no group. The groups of all areas stand for the same
        // Country filter and share one array, so countries chosen in different areas add up.
        if (!found.empty()) book.AddGroup(AreaId2Lbl(id), SortFilter::Filter::Country, found, 2);
    }
}

void addClubs(Book& book, const Builder& builder, const Array<int>& chosen) {
    book.AddPage(T("sort_win_club_ttl"));
    if (!Context2::IsEnableClubTeam()) return;  // the page stays, without choices: the callers open or close it
    // Works as for countries, with one group for each club area, headed by the name of the area's
    // country. All these groups share the array of the ClubTeam filter.
    for (auto& area : GetClubTeamAreaList()) {
        Choices found(0);
        for (int club : area.clubteam_list)
            if (isOffered(builder, chosen, club, [](auto& player, int id) { return player.club == id; }))
                found.add({club, GetClubTeamName(club), AbName::Icon::Emblem(GetClubTeamEmblem(club))});
        if (!found.empty()) book.AddGroup(GetCountryName(area.clubteam_country), SortFilter::Filter::ClubTeam, found, 1);
    }
}

Choice styleOf(const Common::SSvPlayerPlaystyleGroup& group) {
    // A group takes its picture from the first style found that belongs to it. If no style does,
    // the choice has only its text.
    for (auto& [id, style] : BaseData::PlayerPlaystyle())
        if (style->group_id == group.group_id) return {group.group_id, group.group_name, AbName::Icon::PlayStyle(id)};
    return {group.group_id, group.group_name};
}

Choices playStyles() {
    Choices made(0);
    Array<Ref<Common::SSvPlayerPlaystyleGroup>> groups(0);
    // The rows are gathered in an array first so that they can be sorted by display_order,
    // whatever the order of the table.
    for (auto& [_, row] : BaseData::PlayerPlaystyleGroup()) groups.add(row);
    auto inOrder = groups.sorted([](auto& a, auto& b) { return a->display_order < b->display_order; });
    for (auto& row : inOrder) made.add(styleOf(*row));
    return made;
}

Choices abilities(const Builder& builder) {
    using enum SortFilter::Mode;
    auto mode = SortFilter::Mode(builder.mList.mode);
    // An empty result is a normal answer, which addPlayerFilters handles. Without a list nothing
    // is offered here, whereas isOffered alone would let all ten attributes through.
    Choices made(0);

    // Players to rent, and those whom the club releases at the end of a year, aren't filtered by ability.
    if (!builder.mPlayerList || mode == ZIzavPlayerScout || mode == ZIzavYearEndPlayerRelease) return made;

    // A player has an attribute if at least one of his abilities shows it. An ability without a
    // base row is passed over.
    auto has = [](auto& player, int attribute) {
        return player.abis.find([&](auto& ability) {
            auto row = GetAbilityBase(ability);
            return row && row->view_attr == attribute;
        });
    };

    // The attributes of abilities, in the order in which they are offered.
    constexpr int kInOrder[] = {4, 8, 5, 2, 1, 6, 7, 3, 10, 9};
    for (int attribute : kInOrder) {
        // Only if somebody has it: that it was chosen before doesn't count here.
        if (isOffered(builder, {}, attribute, has))
            made.add({attribute, T("sort_win_ability_btn" + Format::number(int64_t(attribute)))});
    }
    return made;
}

// The single choice of the assistant's pupils. It is closed, and says why, while there is no assistant.
Choices pupils(const Ref<ClManagerData>& coach) {
    // Exactly one choice is returned on either path, which is why the caller may look at
    // choices[0] without a check.
    if (coach && coach->ManagerBase) return {{1, coach->ManagerBase->name}};
    String lock = Context::GetLockMes(PALVO::Server::Define::GameDef::MENU_LOCK_TYPE_HEADCOACH_ASSISTANT);
    // The message of the menu lock goes first. The general text is used only when that message is
    // empty.
    String reason = lock.empty() ? T("sort_win_children_not_set") : lock;
    return {{.value = 1, .text = T("sort_win_children_none"), .isOpen = false, .reason = reason}};
}

// Makes four pages: status, position, country and club. A page that doesn't suit the mode is
// closed instead of left out, so the places of the pages are the same in every mode.
void addPlayerFilters(Book& book, const Builder& builder, SortSetting& setting) {
    using enum SortFilter::Filter;
    using Mode = SortFilter::Mode;
    auto mode = Mode(builder.mList.mode);

    book.AddPage(T("sort_win_status_ttl"));
    if (SortFilter::IsSkillInheritance(mode)) book.AddGroup("", State, states());
    book.AddGroup(T("sort_win_rarity_ttl"), Rarity, rarities("sort_win_rarity_"));
    book.AddGroup(T("sort_win_level_ttl"), Level, named("sort_win_level_", {{1, "One"}}));
    if (mode == Mode::Org_Reserve || mode == Mode::Org_AllMemberChange || mode == Mode::Org_StamenBench_MemberChange) {
        auto choices = pupils(builder.mAssistantData);
        // Must come before AddGroup, which shares whichever array the setting holds at that
        // moment.
        if (!choices[0].isOpen) setting[Children] = {};  // without an assistant, this filter would leave nobody
        book.AddGroup(T("sort_win_children_ttl"), Children, choices, 1);
    }
    book.AddGroup(T("sort_win_tactics_ttl"), Tactics, tactics(kForPlayers), 2);
    book.AddGroup(T("sort_win_playstyle_ttl"), PlayStyle, playStyles(), 2);
    auto found = abilities(builder);
    // Without choices the group isn't seen. It is there all the same, so that a reset clears what was chosen before.
    book.AddGroup(found.empty() ? "" : T("sort_win_ability_ttl"), Ability, found, 2);

    book.AddPage(T("sort_win_pos_ttl"));
    book.AddGroup("", Pos, positions("sort_win_pos_"));
    // The flag is set on the last page, so this has to follow the page's own groups and come
    // before the next page is added. The same goes for the two pages below.
    book.pages.last().isOpen = mode != Mode::StarChallenge_PlayerList;  // companions have a tab for each position

    // The countries chosen so far are passed along so that isOffered keeps them on offer.
    addCountries(book, builder, setting[Country]);
    book.pages.last().isOpen = !SortFilter::IsSpNational(mode);  // a national team's players are all from one country
    addClubs(book, builder, setting[ClubTeam]);
    book.pages.last().isOpen = !SortFilter::IsSpNational(mode);
}

void addManagerFilters(Book& book, SortFilterManager::Mode mode) {
    using enum SortFilterManager::Filter;

    book.AddPage(T("sort_mgr_fltr_tab_Rare"));
    book.AddGroup("", Rarity, rarities("sort_mgr_rarity_", kWithHighest));
    book.AddPage(T("sort_mgr_fltr_tab_Ability"));
    Choices groups(0);
    // Several abilities can belong to one group. The group is added with the first of them, and
    // later rows with the same group_id are skipped.
    for (auto& [_, row] : BaseData::HeadcoachAbility())
        if (!groups.find([&](auto& choice) { return choice.value == row->group_id; }))
            groups.add({row->group_id, row->group_name});
    book.AddGroup("", Ability, groups, 2);

    book.AddPage(T("sort_mgr_fltr_tab_Status"));
    book.AddGroup(T("sort_mgr_fltr_tactics"), Tactics, tactics(), 2);
    // It is assistants who give buffs, and only these two lists have any.
    if (mode != SortFilterManager::Mode::PlayerList && mode != SortFilterManager::Mode::Assist) return;

    constexpr int kParameters = 16;
    Choices buffs(0);
    // The types count from 1, so the loop runs from 1 to 16 with both ends included. The same
    // number is the value to filter by and the key to the name and the icon.
    for (int type = 1; type <= kParameters; ++type) buffs.add({type, GetParamNameFromType(type), AbName::Icon::Buff(type)});
    book.AddGroup(T("sort_mgr_fltr_abillity"), Buff, buffs, 2);
}

void addSkillFilters(Book& book, const Builder& builder) {
    using enum SortFilterSkill::Filter;
    auto [lowest, highest] = GetRankRange(builder.inheritance_skill_list);
    const char* key = "sort_skill_fltr_skill_";
    auto allRanks = named(
        key, {{8, "RankS"}, {7, "RankA"}, {6, "RankB"}, {5, "RankC"}, {4, "RankD"}, {3, "RankE"}, {2, "RankF"}, {1, "RankG"}});
    // Both ends of the range are kept: with 3 as lowest and 5 as highest, RankC, RankD and RankE
    // remain, the best first. A rank between the ends is offered even if no skill in the list has
    // it.
    auto ranks = allRanks.where([=](auto& rank) { return rank.value >= lowest && rank.value <= highest; });

    book.AddPage(T("sort_skill_fltr_tab_Skill"));
    book.AddGroup("", Slot, named(key, {{1, "SkillSlot1"}, {2, "SkillSlot2"}}), 2);
    // The ranks on offer change with the list, so one that was chosen earlier may be missing now.
    // It stays in the setting, but countsOnlyShown stops it from making the group count as set.
    book.AddGroup("", Rank, ranks).countsOnlyShown = true;
    book.AddGroup("", Lv, named(key, {{3, "Lv3"}, {2, "Lv2"}, {1, "Lv1"}}));
    book.AddGroup("", Chain, named(key, {{1, "Chain"}}));

    book.AddPage(T("sort_skill_fltr_tab_SkillSys"));
    Choices types(0);
    for (auto& [_, row] : BaseData::PlayerSkillFilterType()) types.add({row->filter_type, row->filter_name});
    book.AddGroup("", Sys, types);

    book.AddPage(T("sort_skill_fltr_tab_PlayerStatus"));
    // This group and the next offer the same values and texts as State and Rarity for players, but
    // store them under filters of their own.
    book.AddGroup("", PlayerState, states());
    book.AddGroup(T("sort_skill_player_rarity_ttl"), PlayerRarity, rarities("sort_win_rarity_"));
}

void addWearFilters(Book& book, SortSetting& setting) {
    using enum SortFilterWear::Filter;

    book.AddPage(T("sort_acce_fltr_tab_Rare"));
    Choices frames(0);
    // These choices have no text: the frame drawn for `wearFrame` is what tells the rarities
    // apart.
    for (int rarity : {1, 2, 3, 4}) frames.add({.value = rarity, .wearFrame = rarity});
    book.AddGroup("", Rarity, frames, 2);

    book.AddPage(T("sort_acce_fltr_tab_Pos"));
    book.AddGroup("", Position, positions("sort_acce_pos_"));

    book.AddPage(T("sort_acce_fltr_tab_Style"));
    Choices styles(0);
    // Only groups of play styles that some gear belongs to are offered, each of them once and in
    // the order in which the gear is met. Gear whose group has no row adds nothing.
    for (auto& [_, wear] : BaseData::Wear()) {
        auto group = GetPlayStyleGroupBase(wear->playstyle_group);
        if (group && !styles.find([&](auto& choice) { return choice.value == group->group_id; })) styles.add(styleOf(*group));
    }

    // A style that was chosen before is dropped if no gear is left for it, or the list would be empty.
    auto& chosen = setting[PlayingStyle];
    // With 2 and 5 chosen and only 5 and 7 on offer, 5 remains. The setting gets a new array here,
    // so this must stay ahead of AddGroup, or the group would go on sharing the old one.
    chosen = chosen.where([&](int style) { return styles.find([&](auto& choice) { return choice.value == style; }); });
    // The group is added even without styles, and its title then carries a text for that case.
    book.AddGroup(styles.empty() ? T("sort_acce_not_playstyle") : "", PlayingStyle, styles, 2);
}

void addFriendFilters(Book& book, SortFilterFriend::Mode mode) {
    using enum SortFilterFriend::FriendFilter;
    bool isOfFollowers = mode == SortFilterFriend::Mode::FriendFollowerList;
    book.AddPage("");
    // The underscore in friend_ is needed because friend is a keyword of C++.
    auto choices = named("sort_friend_filter_", {{friend_, "friend"}, {follow, isOfFollowers ? "follower" : "follow"}});
    // AtMostOne lets the user pick one of the two or neither, unlike the rule Any that AddGroup
    // sets.
    book.AddGroup("", SortFilterFriend::Filter::Friend, choices, 2).rule = Group::AtMostOne;
}

void addRoomFilters(Book& book) {
    using enum SortFilterRoomMatch::RoomMatchFilter;
    book.AddPage("");
    auto choices = named(
        "sort_room_match_fillter_btn_", {{lock_off, "lock_off"}, {lock_on, "lock_on"}, {totalrank_upper_on, "totalrank_upper_on"},
                                            {totalrank_lower_on, "totalrank_lower_on"}, {totalrank_off, "totalrank_off"},
                                            {match, "match"}, {match_four, "match_four"}, {match_eight, "match_eight"},
                                            {match_sixteen, "match_sixteen"}, {make_room, "make_room"}});
    // The rule stays Any, so several conditions can be chosen together.
    book.AddGroup("", SortFilterRoomMatch::Filter::RoomMatch, choices, 2);
}

// Takes countries and clubs out of the setting from which there is no candidate: they would leave the line-up empty.
void dropAbsent(const Builder& builder, SortSetting& setting) {
    // Without a list nobody can be shown to be absent, so the setting is left alone.
    if (!builder.mPlayerList) return;
    // The field is passed as a pointer to a member, so one function serves both filters. With
    // countries 10 and 20 chosen and candidates only from 20, the setting keeps 20.
    auto keep = [&](SortFilter::Filter filter, int HttpRequest::SSvPlayerDetail::*field) {
        setting[filter] = setting[filter].where(
            [&](int id) { return bool(builder.mPlayerList.find([&](auto& player) { return (*player).*field == id; })); });
    };
    keep(SortFilter::Filter::Country, &HttpRequest::SSvPlayerDetail::country);
    keep(SortFilter::Filter::ClubTeam, &HttpRequest::SSvPlayerDetail::club);
    // Saved on the spot, while the pupils and play styles dropped above are changed only in the
    // setting at hand.
    setting.Save(builder.mList);
}

// Whom the automatic line-up may take.
void addCandidateFilters(Book& book, const Builder& builder, SortSetting& setting) {
    // Has to run first. isOffered keeps chosen values on offer, so absent countries and clubs
    // would otherwise still appear on the pages below.
    dropAbsent(builder, setting);
    using enum SortFilter::Filter;
    book.AddPage(T("sort_win_status_ttl"));
    book.AddGroup(T("sort_win_rarity_ttl"), Rarity, rarities("sort_win_rarity_"));
    book.AddGroup(T("sort_win_tactics_ttl"), Tactics, tactics(kForPlayers), 2);
    addCountries(book, builder, setting[Country]);
    addClubs(book, builder, setting[ClubTeam]);
    auto mode = Shared::Match::SceneMode(builder.mList.mode);  // for what kind of match the line-up is
    // Places count from 0, which is the status page. A page added ahead of the countries would
    // shift both numbers.
    constexpr int kCountries = 1, kClubs = 2;                  // the places of these pages in the book
    for (int page : {kCountries, kClubs}) book.pages[page].isOpen = !IsSpNational(mode);
}

}  // namespace

// The captions are static, so the reference returned stays valid after the call.
const Captions& CaptionsOf(SortedList list) {
    static constexpr Captions kOfPlayers = {"sort_win_sort_tab", "sort_win_filter_tab", "sort_win_confirm_btn",
        "sort_win_cancel_btn", "sort_win_reset_btn", "sort_win_all_reset", "sort_win_term_ttl", "sort_win_dir_ttl",
        "sort_win_dir_"};
    static constexpr Captions kOfManagers = {"sort_mgr_sort_tab", "sort_mgr_filter_tab", "sort_mgr_confirm_btn",
        "sort_mgr_cancel_btn", "sort_mgr_reset_btn", "sort_mgr_all_reset", "sort_win_term_ttl", "sort_win_dir_ttl",
        "sort_mgr_dir_"};
    static constexpr Captions kOfWears = {"sort_acce_sort_tab", "sort_acce_filter_tab", "sort_acce_confirm_btn",
        "sort_acce_cancel_btn", "sort_acce_reset_btn", "sort_acce_all_reset", "sort_acce_term_ttl", "sort_acce_dir_ttl",
        "sort_acce_dir_"};
    static constexpr Captions kOfFriends = {"sort_friend_sort_tab", "sort_friend_filter_tab", "sort_friend_confirm_btn",
        "sort_mgr_cancel_btn", "sort_friend_reset_btn", nullptr, "sort_friend_term_ttl", "sort_friend_dir_ttl",
        "sort_friend_dir_"};
    static constexpr Captions kOfRooms = {"sort_room_match_sort_tab", "sort_room_match_filter_tab", "sort_room_match_confirm_btn",
        "sort_room_match_cancel_btn", "sort_room_match_reset_btn", nullptr, "sort_room_match_term_ttl", "sort_room_match_dir_ttl",
        "sort_room_match_dir_"};

    // In the order of SortedList::Kind.
    static constexpr const Captions* kByKind[] = {
        &kOfPlayers, &kOfManagers, &kOfManagers, &kOfWears, &kOfFriends, &kOfRooms, &kOfPlayers};
    // The kind is the index, so a new kind needs an entry at its own place in the table. Skills
    // use the captions of managers, and AutoAssign those of players.
    return *kByKind[list.kind];
}

Array<Group> SortGroups(const Builder& builder, const Array<int>& term, const Array<int>& dir) {
    auto& captions = CaptionsOf(builder.mList);
    int termColumns = builder.mList.kind == SortedList::Rooms ? 2 : 3;
    constexpr int kDirColumns = 2;
    auto directions = named(captions.dir, {{SortDir::ASD, "ASD"}, {SortDir::DESC, "DESC"}});
    // Each group has the rule One, as a list is sorted by one term in one direction. The arrays go
    // in as they are: nothing here makes a null array real, as Book does, so they must already
    // hold their values.
    return {{T(captions.termTitle), terms(builder), term, Group::One, termColumns},
        {T(captions.dirTitle), directions, dir, Group::One, kDirColumns}};
}

Array<Page> FilterPages(const Builder& builder, SortSetting& setting) {
    Book book(setting);
    auto list = builder.mList;
    // There is no default case, which lets a compiler warn about a kind that was forgotten. Such a
    // kind would get no pages at all.
    switch (list.kind) {
        case SortedList::Players: addPlayerFilters(book, builder, setting); break;
        case SortedList::Managers: addManagerFilters(book, SortFilterManager::Mode(list.mode)); break;
        case SortedList::Skills: addSkillFilters(book, builder); break;
        case SortedList::Wears: addWearFilters(book, setting); break;
        case SortedList::Friends: addFriendFilters(book, SortFilterFriend::Mode(list.mode)); break;
        case SortedList::Rooms: addRoomFilters(book); break;
        case SortedList::AutoAssign: addCandidateFilters(book, builder, setting); break;
    }
    return book.pages;
}

}  // namespace Palvo::Scenes::SortWindow
