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

static constexpr Kind kKinds[] = {
    {AbName::Town::Stadium, AbName::Town::StadiumPopup, AbName::Icon::Tennant, GameDef::PRIZE_TYPE_TENANT,
        &Api::TownHomeResponse::guide_stadium, GameDef::SKIT_CL_FLAG_STADIUM_LVUP, GameDef::SKIT_CL_FLAG_STADIUM_EQUIPMENT,
        "stadium_stadium_name", "stadium_capacity_unit", "stadium_cost_max", "eq_add_setup_stadium_comfirm",
        "eq_add_setup_stadium_complete", "eq_add_setup_stadium_complete_auto_set",
        "スタジアムでは想定していないSKIT_CL_FLAGです.{0}", "コンボが発生しないスタジアム設備が存在します."},
    {AbName::Town::ClubHouse, AbName::Town::ClubHousePopup, AbName::Icon::Equipment, GameDef::PRIZE_TYPE_EQUIPMENT,
        &Api::TownHomeResponse::guide_clubhouse, GameDef::SKIT_CL_FLAG_CLUBHOUSE_LVUP, GameDef::SKIT_CL_FLAG_CLUBHOUSE_EQUIPMENT,
        "clubhouse_clubhouse_name", "clubhouse_reserve_unit", "clubhouse_cost_max", "eq_add_setup_clubhouse_comfirm",
        "eq_add_setup_clubhouse_complete", "eq_add_setup_clubhouse_complete_auto_set",
        "クラブハウスでは想定していないSKIT_CL_FLAGです.{0}", "コンボが発生しないクラブハウス設備が存在します."},
};

const Kind& KindOf(Type type) { return kKinds[int(type)]; }

static Routine highlight(Handle<Director> director, Node* target) {
    if (target) {
        Handle<Util::UI::Pointer> pointer = Util::UI::PointAt(*target);
        co_await seconds(2);
        if (pointer) pointer->Release();
    }
    if (director) director->CLRequestDone();
}

void Explain(
    Ref<HttpRequest::SSvGameGuide>& stored, GuideReport report, Component& view, const std::function<Node*(int flag)>& targetOf) {
    auto guide = std::exchange(stored, nullptr);
    if (!guide) return;
    auto point =
        bind(&view, [&view, targetOf](Director& director, int flag) { view.StartRoutine(highlight(&director, targetOf(flag))); });
    view.StartRoutine(PlayGuide(guide, report, point));
}

String RedIfShort(const String& text, int needed, int owned) {
    return owned < needed ? "<color=#ff0000>" + text + "</color>" : text;
}

void BeforeAfter::Set(const String& title, const String& before, const String& after) {
    SetActive(!title.empty());
    Change::Set(title, before, after);
}

void BeforeAfter::SetCost(const Facility& facility) {
    Set(T("town_expansion_cost"), LocalizedNumberFormat(facility.tile->max_cost), LocalizedNumberFormat(facility.next->max_cost));
}

void BeforeAfter::SetEffect(const Facility& facility) {
    Set(facility.tile->effect_cap, facility.tile->effect_val, facility.next->effect_val);
}

}  // namespace Palvo::Scenes::Town
