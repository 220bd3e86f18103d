#include "sandbox/server/rules/ClubEdit.h"

#include "api/Replay.h"
#include "api/TeamEdit.h"
#include "sandbox/server/rules/Records.h"

#include <cmath>

namespace sandbox {

using namespace Palvo::HttpRequest;

// A new club can choose any emblem up to kLastEmblem, except for two that it has to win.
constexpr int kLastEmblem = 20;
constexpr int kEmblemOfLeague = 7, kEmblemOfCup = 8;
constexpr int kHometown = 102;  // the region around Tokyo

void beginEdits(Career& career, const Master& master) {
    auto edit = career.edit = New<TeamEdit::TeamEditTopResponse>();
    const SSvTeamEditDispUniform& kit = *career.uniform;

    edit->name = career.club->club_name;
    edit->emblem_id = career.club->emblem_id;

    auto home = edit->uni_home = New<SSvTeamEditUniform>();
    home->shirt_id = kit.shirt_id;
    home->shirt_color_list = {kit.shirt_color_1, kit.shirt_color_2, kit.shirt_color_3};
    home->pants_id = kit.pants_id;
    home->pants_color_list = {kit.pants_color_1, kit.pants_color_2, kit.pants_color_3};
    home->sox_id = kit.sox_id;
    home->sox_color_list = {kit.sox_color_1, kit.sox_color_2, kit.sox_color_3};

    auto away = edit->uni_away = clone(home);  // with lists of its own, so that the home kit keeps its colours
    std::swap(away->shirt_color_list[0], away->shirt_color_list[1]);

    for (auto& row : master.c4->ClubEditEmblem) {
        int id = row->emblem_id;
        bool mustBeWon = id == kEmblemOfLeague || id == kEmblemOfCup;
        if (id <= kLastEmblem && !mustBeWon) edit->unlock_emblem_id_list.add(id);
    }

    auto& sets = master.c4->ClubEditUniformSet;
    auto isOfSet = [&](auto& design) { return sets.find([&](auto& set) { return set->h_shirt_asset_id == design->asset_id; }); };

    for (auto& part : master.c4->ClubEditUniform)
        for (auto& design : part->list)
            if (!isOfSet(design)) edit->unlock_uniform_id_list.add(design->uniform_id);

    unlockUniformSet(career, master, sets[0]->uniform_pack_id);  // every club has the first one
    edit->hometown = kHometown;
}

// An official emblem unlocks its set, and the set its emblem. That ends because each is noted before it unlocks the other.
void unlockEmblem(Career& career, const Master& master, int id) {
    auto& unlocked = career.edit->unlock_emblem_id_list;
    if (unlocked.contains(id)) return;
    unlocked.add(id);
    for (auto [emblem, set] : kOfficialLooks)
        if (emblem == id) unlockUniformSet(career, master, set);
}

void unlockUniformSet(Career& career, const Master& master, int id) {
    auto& edit = *career.edit;
    if (edit.unlock_uniform_set_id_list.contains(id)) return;
    edit.unlock_uniform_set_id_list.add(id);
    for (auto [emblem, set] : kOfficialLooks)
        if (set == id) unlockEmblem(career, master, emblem);

    auto& set = rowOf(master.c4->ClubEditUniformSet, &Common::SSvClubEditUniformSetBase::uniform_pack_id, id);
    for (auto& part : master.c4->ClubEditUniform)
        for (auto& design : part->list)
            if (design->asset_id == set.h_shirt_asset_id) edit.unlock_uniform_id_list.add(design->uniform_id);
}

void applyEdits(Career& career) {
    auto& edit = *career.edit;
    auto& home = *edit.uni_home;
    auto& kit = *career.uniform;

    kit.uniform_pack_id = edit.uniform_set_id;
    kit.shirt_id = home.shirt_id;
    kit.pants_id = home.pants_id;
    kit.sox_id = home.sox_id;

    kit.shirt_color_1 = home.shirt_color_list[0];
    kit.shirt_color_2 = home.shirt_color_list[1];
    kit.shirt_color_3 = home.shirt_color_list[2];

    kit.pants_color_1 = home.pants_color_list[0];
    kit.pants_color_2 = home.pants_color_list[1];
    kit.pants_color_3 = home.pants_color_list[2];

    kit.sox_color_1 = home.sox_color_list[0];
    kit.sox_color_2 = home.sox_color_list[1];
    kit.sox_color_3 = home.sox_color_list[2];

    career.club->team_color1_id = kit.shirt_color_1;
    career.club->club_name = edit.name;
    career.club->emblem_id = edit.emblem_id;

    auto& ownRow = *career.league[0]->standing;  // the list begins with the user's club
    ownRow.team_name = edit.name;
    ownRow.emblem_country_id = edit.emblem_id;  // only a national team has the id of a country there
}

bool isAlike(int one, int other) {
    constexpr float kApart = .7f;
    Color a = ColorDef::GetUniformColor(one);
    Color b = ColorDef::GetUniformColor(other);
    return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) < kApart;
}

// Also for those who don't tell red from green: they see a mix of both, and blue.
static bool isAlikeForSome(int one, int other) {
    constexpr float kApart = .3f;
    Color a = ColorDef::GetUniformColor(one);
    Color b = ColorDef::GetUniformColor(other);
    float mix = .35f * (a.r - b.r) + .65f * (a.g - b.g);
    return isAlike(one, other) || std::abs(mix) + std::abs(a.b - b.b) < kApart;
}

int numberColorOf(const SMpTeamEditInfo& kit) {
    constexpr int kPlain = 1, kSleeves = 6;  // the patterns that leave the back in the main colour
    int pattern = kit.uni_id % 1000;         // shirts have the ids from 1001 on
    bool isNumberOnBothColors = pattern != kPlain && pattern != kSleeves;

    // The other colours of the shirt, or else white or black.
    for (int color : {kit.uni_color2, kit.uni_color3, int(ColorDef::UC_Gray1), int(ColorDef::UC_Gray4)}) {
        bool isUnreadable = isAlike(color, kit.uni_color1) || (isNumberOnBothColors && isAlike(color, kit.uni_color2));
        if (!isUnreadable) return color;
    }

    // On a shirt that is light and dark, none of them can be read everywhere. The second colour can be, at least on the first.
    return kit.uni_color2;
}

void changeIntoAwayKit(const Career& club, const SMpTeamEditInfo& hosts, SMpTeamEditInfo& kit) {
    if (!club.is_own || !club.edit) return;

    // While a national team plays, `club.club` has its name, and `club.edit` still that of the user's club. They differ even if
    // the club is named after the country, since verbatim() marks a name that the user has typed.
    bool isNationalTeam = club.club->club_name != club.edit->name;
    if (isNationalTeam) return;

    auto& away = *club.edit->uni_away;
    if (isAlike(away.shirt_color_list[0], hosts.uni_color1)) return;

    auto colorsOf = [](const Array<int>& colors) { return std::tuple(colors[0], colors[1], colors[2]); };
    kit.uni_id = away.shirt_id;
    kit.pants_id = away.pants_id;
    kit.sox_id = away.sox_id;
    std::tie(kit.uni_color1, kit.uni_color2, kit.uni_color3) = colorsOf(away.shirt_color_list);
    std::tie(kit.pants_color1, kit.pants_color2, kit.pants_color3) = colorsOf(away.pants_color_list);
    std::tie(kit.sox_color1, kit.sox_color2, kit.sox_color3) = colorsOf(away.sox_color_list);
    kit.uni_num_color = numberColorOf(kit);

    constexpr int kAwaySide = 2;  // where the kit is one of a set, which has shirts for home and away
    kit.uni_pack_side = kAwaySide;
}

void changeAlikeKits(SMpTeamEditInfo& own, SMpTeamEditInfo& rival) {
    // White shirts, or dark blue ones if the own team is in white, too.
    for (int other : {ColorDef::UC_Gray1, ColorDef::UC_Blue4})
        if (isAlikeForSome(own.uni_color1, rival.uni_color1)) rival.uni_color1 = rival.sox_color1 = other;
    rival.uni_num_color = numberColorOf(rival);

    // By isAlike(), one of kKeeperColors is always unlike both. By the stricter isAlikeForSome(), sometimes none would be.
    auto isUnlikeBoth = [&](int color) { return !isAlike(color, own.uni_color1) && !isAlike(color, rival.uni_color1); };
    for (auto* kit : {&own, &rival})
        if (!isUnlikeBoth(kit->gk_color)) kit->gk_color = *std::ranges::find_if(kKeeperColors, isUnlikeBoth);
}

}  // namespace sandbox
