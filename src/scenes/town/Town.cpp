/*
 * Holds what the screens of the town share: a table of how the two buildings differ, the playing
 * of guides, and small helpers for texts that compare or warn. Screens get their building's row
 * through KindOf() and read pictures, text keys and flags from it. Explain() starts a guide on the
 * calling view; when its script asks for something to be pointed at, highlight() runs as another
 * routine on that view and reports back to the director.
 */
#include "scenes/town/Town.h"

#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Skit.h"
#include "engine/ui/Kit.h"
#include "shell/skit/Director.h"
#include "ui/AbName.h"
#include "ui/PickUp.h"

namespace Palvo::Scenes::Town {

using Palvo::Base::Drama::Director;

// The rows must stand in the order of Type's values, because KindOf() uses the value as the index.
static constexpr Kind kKinds[] = {
    {.building = AbName::Town::Stadium,
        .windowPicture = AbName::Town::StadiumPopup,
        .icon = AbName::Icon::Tennant,
        .prizeType = GameDef::PRIZE_TYPE_TENANT,
        .guide = &Api::TownHomeResponse::guide_stadium,
        .expansionFlag = GameDef::SKIT_CL_FLAG_STADIUM_LVUP,
        .additionFlag = GameDef::SKIT_CL_FLAG_STADIUM_EQUIPMENT,
        .levelKey = "stadium_stadium_name",
        .unitKey = "stadium_capacity_unit",
        .maxCostKey = "stadium_cost_max",
        .questionKey = "eq_add_setup_stadium_comfirm",
        .doneKey = "eq_add_setup_stadium_complete",
        .doneAutoKey = "eq_add_setup_stadium_complete_auto_set",
        .unknownFlagPlace = "スタジアムでは",
        .unknownComboLog = "コンボが発生しないスタジアム設備が存在します."},
    {.building = AbName::Town::ClubHouse,
        .windowPicture = AbName::Town::ClubHousePopup,
        .icon = AbName::Icon::Equipment,
        .prizeType = GameDef::PRIZE_TYPE_EQUIPMENT,
        .guide = &Api::TownHomeResponse::guide_clubhouse,
        .expansionFlag = GameDef::SKIT_CL_FLAG_CLUBHOUSE_LVUP,
        .additionFlag = GameDef::SKIT_CL_FLAG_CLUBHOUSE_EQUIPMENT,
        .levelKey = "clubhouse_clubhouse_name",
        .unitKey = "clubhouse_reserve_unit",
        .maxCostKey = "clubhouse_cost_max",
        .questionKey = "eq_add_setup_clubhouse_comfirm",
        .doneKey = "eq_add_setup_clubhouse_complete",
        .doneAutoKey = "eq_add_setup_clubhouse_complete_auto_set",
        .unknownFlagPlace = "クラブハウスでは",
        .unknownComboLog = "コンボが発生しないクラブハウス設備が存在します."},
};

const Kind& KindOf(Type type) { return kKinds[int(type)]; }

static Routine highlight(Handle<Director> director, Node* target) {
    if (target) {
        Handle<Util::UI::Pointer> pointer = Util::UI::PointAt(*target);
        co_await seconds(2);
        // Pointer and director are handles, tested again after the wait, since either may be gone
        // two seconds later.
        if (pointer) pointer->Release();
    }
    // Without a target this is reached at once, so a request for something unknown is still
    // answered.
    if (director) director->CLRequestDone();
}

void Explain(
    Ref<HttpRequest::SSvGameGuide>& stored, ReportSeen report, Component& view, const std::function<Node*(int flag)>& targetOf) {
    // Empties the caller's reference, so a second call with it finds nothing and returns; that is
    // how a guide plays only once.
    auto guide = std::exchange(stored, nullptr);
    if (!guide) return;
    // Copies targetOf, because the script can ask for targets after this call has returned.
    auto point =
        bind(&view, [&view, targetOf](Director& director, int flag) { view.StartRoutine(highlight(&director, targetOf(flag))); });
    view.StartRoutine(PlayGuide(guide, report, point));
}

// Owning exactly enough is not short: with 5 needed, 4 turns the text red and 5 leaves it
// unchanged.
String RedIfShort(const String& text, int needed, int owned) {
    return owned < needed ? "<color=#ff0000>" + text + "</color>" : text;
}

void BeforeAfter::Set(const String& title, const String& before, const String& after) {
    SetActive(!title.empty());
    Change::Set(title, before, after);
}

// Reads tile and next unchecked, so the facility must have a next level; the same holds for
// SetEffect().
void BeforeAfter::SetCost(const Facility& facility) {
    Set(T("town_expansion_cost"), LocalizedNumberFormat(facility.tile->max_cost), LocalizedNumberFormat(facility.next->max_cost));
}

void BeforeAfter::SetEffect(const Facility& facility) {
    Set(facility.tile->effect_cap, facility.tile->effect_val, facility.next->effect_val);
}

}  // namespace Palvo::Scenes::Town
