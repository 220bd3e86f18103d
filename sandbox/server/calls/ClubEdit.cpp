// Name, emblem, home town and kits.
#include "sandbox/server/rules/ClubEdit.h"
#include "api/ColorDef.h"
#include "api/MasterClub.h"
#include "api/TeamEdit.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Deeds.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::TeamEdit;

namespace sandbox {

constexpr int kNoSet = 0;  // the club wears parts that the user has chosen one by one, and no set of kits

// Takes the reply as its base record, so each answer here can pass its own type of reply.
static void showEdit(World& world, wire::Record& reply) { copySameFields(*world.career().edit, reply); }

// A template, because it needs the field club_info_simple, which wire::Record isn't known to have.
// Callers run it after applyEdits, so that the club is copied with the edits in it.
template <class Reply>
static void showClub(World& world, Reply& reply) {
    showEdit(world, reply);
    reply.club_info_simple = New<SSvClubInfoSimple>();
    copySameFields(*world.career().club, *reply.club_info_simple);
}

static void answer(World& world, const TeamEditTopRequest&, TeamEditTopResponse& reply) { showEdit(world, reply); }

// checkName runs before the first write, with one code for a blank name and another for markup.
// The reply shows the edit alone, without the club.
static void answer(World& world, const TeamEditNameSetRequest& request, TeamEditNameSetResponse& reply) {
    checkName(request.team_name, {.codeOfBlank = "TEAM_EDIT_NAME_EMPTY",
                                     .codeOfMarkup = "TEAM_EDIT_NAME_NG_WORDS_INCLUDED",
                                     .messageOfBlank = "クラブ名を入力してください。"});
    world.career().edit->name = verbatim(request.team_name);
    applyEdits(world.career());
    world.did(Deed::EditedClub);
    showEdit(world, reply);
}

static void answer(World& world, const TeamEditEmblemSetRequest& request, TeamEditEmblemSetResponse& reply) {
    // Nothing but refuse keeps a locked emblem from being stored, so the code below relies on
    // refuse not returning.
    if (!world.career().edit->unlock_emblem_id_list.contains(request.emblem_id))
        refuse("DATA_NOT_EXIST", "このエンブレムはまだ使えません。");

    // An official emblem puts on its kits, too.
    world.career().edit->emblem_id = request.emblem_id;
    // An emblem without a pair in kOfficialLooks matches nothing here, and the club keeps the set
    // it has.
    for (auto [emblem, set] : kOfficialLooks)
        if (emblem == request.emblem_id) world.career().edit->uniform_set_id = set;

    applyEdits(world.career());
    world.did(Deed::EditedClub);
    showClub(world, reply);
}

static void answer(World& world, const TeamEditHometownSetRequest& request, TeamEditHometownSetResponse&) {
    // Cities are nested in areas: an area matches if one of its regions has the wanted id, so the
    // outer find fails only when no area has the city.
    auto hasIt = [&](auto& area) { return area->region_list.find([&](auto& city) { return city->id == request.hometown; }); };
    if (!world.master().c5->HomeTown.find(hasIt)) refuse("DATA_NOT_EXIST", "この都市は選べません。");
    world.career().edit->hometown = request.hometown;
}

static void answer(World& world, const TeamEditUniformPackSetRequest& request, TeamEditUniformPackSetResponse& reply) {
    // kNoSet needs no unlocking, since it stands for the lack of a set. Other ids must be in the
    // user's list.
    bool isKnown = request.uni_set_id == kNoSet || world.career().edit->unlock_uniform_set_id_list.contains(request.uni_set_id);
    if (!isKnown) refuse("DATA_NOT_EXIST", "このユニフォームはまだ使えません。");

    // An official set puts on its emblem, too.
    world.career().edit->uniform_set_id = request.uni_set_id;
    for (auto [emblem, set] : kOfficialLooks)
        if (set == request.uni_set_id) world.career().edit->emblem_id = emblem;

    applyEdits(world.career());
    world.did(Deed::EditedClub);
    showClub(world, reply);
}

// Parts that come as 0 stay as they are.
static void answer(World& world, const TeamEditUniformSetRequest& request, TeamEditUniformSetResponse& reply) {
    constexpr int kAway = 2;
    // Types other than 2 select the home kit. The reference makes the calls of set below write
    // straight into the stored edit.
    auto& kit = request.team_uni_type == kAway ? *world.career().edit->uni_away : *world.career().edit->uni_home;

    // Changes one part of the kit, its id and colors together. With newId 0 it returns before the
    // colors are checked, so they may hold anything. Otherwise each color must lie between 0 and
    // UniformCount - 1.
    auto set = [&](int& id, Array<int>& colors, int newId, const Array<int>& newColors) {
        if (!newId) return;
        bool isOffPalette = newColors.find([](int color) { return color < 0 || color >= ColorDef::UniformCount; });
        if (isOffPalette || !world.career().edit->unlock_uniform_id_list.contains(newId))
            refuse("DATA_NOT_EXIST", "このユニフォームはまだ使えません。");
        id = newId;
        colors = newColors;
    };

    set(kit.shirt_id, kit.shirt_color_list, request.shirt_uni_id,
        {request.shirt_color_1, request.shirt_color_2, request.shirt_color_3});
    set(kit.pants_id, kit.pants_color_list, request.pants_uni_id,
        {request.pants_color_1, request.pants_color_2, request.pants_color_3});
    set(kit.sox_id, kit.sox_color_list, request.sox_uni_id, {request.sox_color_1, request.sox_color_2, request.sox_color_3});

    // One number covers both kits, so changing a part of either one ends the whole set. The emblem
    // stays.
    world.career().edit->uniform_set_id = kNoSet;
    applyEdits(world.career());
    world.did(Deed::EditedClub);
    showClub(world, reply);
}

ANSWERS(TeamEditCalls)

}  // namespace sandbox
