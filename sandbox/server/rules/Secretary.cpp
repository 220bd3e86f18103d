#include "sandbox/server/rules/Secretary.h"

#include "api/Menu.h"
#include "api/SavedGlobalMenu.h"
#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Skits.h"

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;

// clang-format off
constexpr Secretary kSecretaries[] = {
    {.id = kSecretary, .model = kSecretaryModel, .name = "藤堂 澪", .birthday = "4月12日", .height = "162cm", .bloodType = "A型",
        .hobby = "付せん集め", .ability = "スカウトで獲得できる選手が1人増える。", .moreSignings = 1},
    {.id = 2, .model = 4000400, .name = "夏目 ひなた", .birthday = "8月3日", .height = "156cm", .bloodType = "O型",
        .hobby = "食べ歩き", .ability = "スカウトした選手の契約金が10%安くなる。", .offPlayers = 10},
    {.id = 3, .model = 4000500, .name = "九条 玲奈", .birthday = "11月27日", .height = "170cm", .bloodType = "AB型",
        .hobby = "チェス", .ability = "監督の契約金が20%安くなる。", .unlock = "オファーで監督と契約すると選べます。",
        .needsHired = 1, .offManagers = 20},
    {.id = 4, .model = 4000600, .name = "森野 翠", .birthday = "2月9日", .height = "165cm", .bloodType = "B型",
        .hobby = "野鳥の観察", .ability = "スカウトの候補が2人増える。", .unlock = "スカウトで選手を3人獲得すると選べます。",
        .needsScouted = 3, .moreCandidates = 2},
};

// The reports that tellSecretary() can add. For a type without a row here it adds nothing, and
// says nothing about it.
constexpr struct {
    int type, destination;
    const char* message;
} kReports[] = {
    {GameDef::SECRETARY_INFO_TYPE_PLAYER_SCOUTLIST_UPDATE, GameDef::DESTINATION_TYPE_HR_PLAYER_SCOUTLIST,    "スカウトの候補リストが新しくなりました。"},
    {GameDef::SECRETARY_INFO_TYPE_HEADCOACH_OFFER_UPDATE,  GameDef::DESTINATION_TYPE_HR_HEADCOACH_OFFERLIST, "監督の候補リストが新しくなりました。"},
    {GameDef::SECRETARY_INFO_TYPE_LOANDEAL_PLAYER_FIN,     GameDef::DESTINATION_TYPE_LOANDEAL_TOP,           "留学を終えた選手が帰ってきました。"},
    {GameDef::SECRETARY_INFO_TYPE_STADIUM_TENANT_FIN,      GameDef::DESTINATION_TYPE_TOWN_STADIUM,           "テナントの契約が終わりました。"},
    {GameDef::SECRETARY_INFO_TYPE_CLUBHOUSE_EQUIPMENT_FIN, GameDef::DESTINATION_TYPE_TOWN_CLUBHOUSE,         "使えなくなった設備があります。"},
    {GameDef::SECRETARY_INFO_TYPE_STADIUM_LVUP_FIN,        GameDef::DESTINATION_TYPE_TOWN_STADIUM,           "スタジアムの工事が終わりました。"},
    {GameDef::SECRETARY_INFO_TYPE_CLUBHOUSE_LVUP_FIN,      GameDef::DESTINATION_TYPE_TOWN_CLUBHOUSE,         "クラブハウスの工事が終わりました。"},
    {GameDef::SECRETARY_INFO_TYPE_FANSERVICE_FIN,          GameDef::DESTINATION_TYPE_TOWN_TOP,               "ファンサービスが終わりました。"},
};
// clang-format on

bool isLocked(const Secretary& secretary, const SavedSecretary& saved) {
    // A need of 0 is met from the start. With needsScouted = 3, a count of 2 still locks her and 3
    // opens her, provided that needsHired is met too.
    return saved.scouted < secretary.needsScouted || saved.hired < secretary.needsHired;
}

// A secretary without an unlock text is never new, as she has been there from the beginning.
bool isNew(const Secretary& secretary, const SavedSecretary& saved) {
    bool hasToBeEarned = secretary.unlock[0] != '\0';
    return hasToBeEarned && !isLocked(secretary, saved) && !saved.introduced.contains(secretary.id);
}

// Only counts the new ones and doesn't mark them as introduced, so the badge stays until
// secretaries() has listed them.
void addBadges(World& world, Badges& badges) {
    auto& saved = savedSecretary(world);
    auto news = std::ranges::count_if(kSecretaries, [&](auto& secretary) { return isNew(secretary, saved); });
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HR_SECRETARY, int(news)));
}

}  // namespace

SavedSecretary& savedSecretary(World& world) { return world.ofAccount<SavedSecretary>(); }

// Falls back on the first row when the saved id matches none, so callers get a valid secretary in
// any case. The reference leads into the constant table and doesn't expire.
const Secretary& secretaryOf(World& world) {
    auto* chosen = std::ranges::find(kSecretaries, savedSecretary(world).secretary_id, &Secretary::id);
    return chosen == std::end(kSecretaries) ? kSecretaries[0] : *chosen;
}

// Asking for the list changes the record: whoever is shown as new here isn't new in the next call,
// and drops out of the badge's count.
Array<Ref<HumanRsrc::SSvSecretary>> secretaries(World& world) {
    auto& saved = savedSecretary(world);
    Array<Ref<HumanRsrc::SSvSecretary>> all(0);

    for (auto& secretary : kSecretaries) {
        auto made = New<HumanRsrc::SSvSecretary>();
        made->secretary_id = secretary.id;
        made->secretary_model_id = secretary.model;

        made->name = secretary.name;
        made->birthday = secretary.birthday;
        made->height = secretary.height;
        made->blood_type = secretary.bloodType;
        made->hobby = secretary.hobby;
        made->ability_info = secretary.ability;
        made->ability_help_url = "secretary";

        made->is_lock = isLocked(secretary, saved);
        made->unlock_txt = secretary.unlock;
        made->is_new = isNew(secretary, saved);
        // Has to come after is_new is set, since isNew() looks at this same list.
        if (made->is_new) saved.introduced.add(secretary.id);

        all.add(made);
    }
    return all;
}

void appointSecretary(World& world, int id) {
    auto* chosen = std::ranges::find(kSecretaries, id, &Secretary::id);
    auto& saved = savedSecretary(world);
    // The search has to be checked first: for an unknown id there is no row that isLocked() could
    // look at.
    if (chosen == std::end(kSecretaries) || isLocked(*chosen, saved)) refuse("SECRETARY_LOCKED", "この秘書はまだ選べません。");
    saved.secretary_id = id;
}

// The new report goes to the end and raises the unread count by one. reportStandIns() relies on
// this: the last `unread` entries of the list are the unread ones.
static void addReport(World& world, int type, const String& message, int destination) {
    auto news = New<SSvSecretaryInfo>();
    news->type = type;
    news->msg = message;
    news->dest_type = destination;
    world.career().secretary_infos.add(news);
    ++world.ofCareer<SavedReports>().unread;
}

void tellSecretary(World& world, int infoType) {
    // A report of this type that is already there stays where it is, read or not, and the unread
    // count doesn't rise.
    if (world.career().secretary_infos.find([&](auto& one) { return one->type == infoType; })) return;
    for (auto& [type, destination, message] : kReports)
        if (type == infoType) addReport(world, type, message, destination);
}

constexpr int kStandIns = 100;  // a type of our own: the client doesn't look at it, and only sends it back
constexpr const char* kStandInsMessage = "前の試合では、出場できない選手の代わりに、控えの選手が出場しました。";

// Keeps at most one report of this kind. The old one is removed and a new one appended, rather
// than changed in place, so that it counts as unread again. With an empty list the old report goes
// and none replaces it.
void reportStandIns(World& world, const Array<Ref<StandIn>>& standIns) {
    auto& saved = world.ofCareer<SavedReports>();
    saved.stand_ins = standIns;

    auto& reports = world.career().secretary_infos;
    if (auto* old = reports.find([](auto& one) { return one->type == kStandIns; })) {
        // Position and unread state are worked out before the removal, which changes the size.
        // With 5 reports of which 2 are unread, those at 3 and 4 are unread; if the old one is at
        // 3, the count falls to 1, and 4 reports remain.
        int index = int(old - reports.begin());
        bool isUnread = index >= reports.size() - saved.unread;  // the newest reports are the unread ones
        if (isUnread) --saved.unread;
        reports.removeAt(index);
    }
    if (!standIns.empty()) addReport(world, kStandIns, kStandInsMessage, GameDef::DESTINATION_TYPE_TEAM_TOP);
}

String linesOn(const World& world, const Array<Ref<StandIn>>& standIns) {
    return String::join(
        "\n", standIns.map([&](auto& one) { return world.say("{0}（{1}の代わり）", one->name, one->stands_for); }));
}

// The names of stand-ins are added each time, as the user may have changed the language since the match.
Array<Ref<SSvSecretaryInfo>> reportsOf(World& world) {
    auto& standIns = world.ofCareer<SavedReports>().stand_ins;
    return world.career().secretary_infos.map([&](auto& info) {
        if (info->type != kStandIns) return info;
        if (standIns.empty()) return info;  // a report from an older game, which was saved with the names
        auto named = shallowCopy(info);
        named->msg = world.sentence(kStandInsMessage, linesOn(world, standIns));
        return named;
    });
}

// addBadges() is local to this file and called nowhere in it; it is reached through this entry.
FEATURE(.addBadges = addBadges)

}  // namespace sandbox
