#include "match/director/FormationCombos.h"

#include "api/Replay.h"
#include "match/hud/Formation.h"
#include "matchcore/Broadcasting.h"
#include "model/ext/Abilities.h"

#include <algorithm>

using Palvo::HttpRequest::SMpMatchFormCombo;
using Step = FormationComboHistStep;
using Item = MatchUIFormationComboItem;

namespace {

// What the server means by each value of `onoff`.
struct Code {
    int onoff;
    Step::Kind kind;
    Step::Switch how;
    bool support = false;  // as in AbilityData
};

// clang-format off
constexpr Code kCodes[] = {
    {0,  Step::COMBO,    Step::ACTIVATE},       {1,  Step::COMBO,      Step::DEACTIVATE},
    {10, Step::CAP,      Step::ACTIVATE},       {11, Step::CAP,        Step::DEACTIVATE},
    {12, Step::CAP,      Step::ACTIVATE, true}, {13, Step::CAP,        Step::DEACTIVATE, true},
    {20, Step::LANE,     Step::ACTIVATE},       {21, Step::LANE,       Step::DEACTIVATE},
    {30, Step::OFKM,     Step::ACTIVATE},       {31, Step::OFKM,       Step::DEACTIVATE},
    {40, Step::BAND,     Step::ACTIVATE},       {42, Step::BAND_MULTI, Step::ACTIVATE},
    {50, Step::COMBOABI, Step::ACTIVATE},       {51, Step::COMBOABI,   Step::DEACTIVATE}, {52, Step::COMBOABI, Step::CONTINUE},
    {60, Step::DFKM,     Step::ACTIVATE},       {61, Step::DFKM,       Step::DEACTIVATE},
    {70, Step::POL,      Step::ACTIVATE},       {71, Step::POL,        Step::DEACTIVATE},
    {80, Step::NORMAL,   Step::ACTIVATE},       {81, Step::NORMAL,     Step::DEACTIVATE},
    {90, Step::AREA,     Step::ACTIVATE},       {91, Step::AREA,       Step::DEACTIVATE}, {92, Step::AREA,     Step::CONTINUE},
};
// clang-format on

constexpr MTC_TEAM_SIDE kSides[] = {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY};
constexpr Step::Switch kOnOff[] = {Step::ACTIVATE, Step::DEACTIVATE};
static_assert(int(Step::AREA) == int(Item::AREA), "the panel's kinds are the first of ours");

// Whether a team can have several of this kind at a time.
bool isList(Step::Kind kind) {
    return kind == Step::LANE || kind == Step::COMBOABI || kind == Step::NORMAL || kind == Step::AREA;
}

}  // namespace

std::vector<Step> Step::Group(const Array<Ref<SMpMatchFormCombo>>& entries) {
    std::vector<const SMpMatchFormCombo*> sorted;
    for (auto& entry : entries)
        if (entry && entry->step >= 0 && entry->id >= 0 && uint32_t(entry->team_side) < 2) sorted.push_back(entry.get());
    std::ranges::stable_sort(sorted, {}, &SMpMatchFormCombo::step);
    std::vector<Step> steps;
    for (const SMpMatchFormCombo* entry : sorted) {
        if (steps.empty() || steps.back().hist_step != entry->step) steps.emplace_back().hist_step = entry->step;
        steps.back().AddData(*entry);
    }
    for (Step& step : steps) step.SortLane();
    return steps;
}

void Step::AddData(const SMpMatchFormCombo& entry) {
    const Code* code = std::ranges::find(kCodes, entry.onoff, &Code::onoff);
    if (code == std::end(kCodes)) return;
    std::vector<AbilityData>& list = mLists[code->kind][entry.team_side][code->how];
    if (!isList(code->kind)) list.clear();

    // The id of a policy says how many there are.
    if (code->kind == POL && entry.id <= 0) return;
    list.push_back({.abi_id = entry.id,
        .pidx = entry.pidx,
        .view_type_list = entry.view_type_list,
        .area_type = entry.val,
        .support = code->support});
}

void Step::SortLane() {
    for (auto& side : mLists[LANE])
        for (auto& list : side)
            std::ranges::stable_sort(list, {}, [](auto& lane) { return Palvo::HttpRequest::GetLaneTypeFromId(lane.abi_id); });
}

// ---- On the HUD

void Step::Announce(MatchUIFormationComboPanel& panel) const {
    for (MTC_TEAM_SIDE side : kSides)  // which side comes first can't be seen: each has a stack of its own
        for (Kind kind : {POL, COMBO, CAP, LANE})
            for (Switch how : kOnOff) AnnounceKind(panel, kind, side, how);
    PlayFormationComboAnimWithContinue(panel, AREA);
    for (MTC_TEAM_SIDE side : kSides)
        for (Kind kind : {OFKM, DFKM, BAND, BAND_MULTI})
            for (Switch how : kOnOff) AnnounceKind(panel, kind, side, how);
    PlayFormationComboAnimWithContinue(panel, COMBOABI);
}

void Step::AnnounceKind(MatchUIFormationComboPanel& panel, Kind kind, MTC_TEAM_SIDE side, Switch how) const {
    bool isCount = kind == POL || kind == BAND_MULTI;  // abi_id says how many there are, and the panel shows no ability's name
    for (const AbilityData& ability : of(kind, side, how))
        panel.PlayComboAnim(side, {.kind = kind == BAND_MULTI ? Item::BAND : Item::Kind(kind),
                                      .id = ability.abi_id,
                                      .activate = how == ACTIVATE,
                                      .count = isCount ? ability.abi_id : 1,
                                      .isSupport = ability.support});
}

// Shows one line for each side. What ends is shown only when nothing of its kind is left.
void Step::PlayFormationComboAnimWithContinue(MatchUIFormationComboPanel& panel, Kind kind) const {
    for (MTC_TEAM_SIDE side : kSides) {
        std::vector<AbilityData> shown = of(kind, side, ACTIVATE);
        std::ranges::copy(of(kind, side, CONTINUE), std::back_inserter(shown));
        bool isOn = !shown.empty();
        if (!isOn) shown = of(kind, side, DEACTIVATE);
        if (shown.empty()) continue;

        int id = shown.size() == 1 ? shown[0].abi_id : -1;  // several have no name of their own
        panel.PlayComboAnim(side, {.kind = Item::Kind(kind), .id = id, .activate = isOn, .count = int(shown.size())});
    }
}

// ---- In the commentary

void Step::Tell(Broadcasting& commentary) const {
    auto tell = [&](Kind kind, auto addLine) {
        for (MTC_TEAM_SIDE side : kSides)
            for (Switch how : kOnOff)
                for (auto& ability : of(kind, side, how)) (commentary.*addLine)(hist_step, side, how == ACTIVATE, ability.abi_id);
    };

    // Unlike all others, the policies that begin are told for both sides before those that end.
    for (Switch how : kOnOff)
        for (MTC_TEAM_SIDE side : kSides)
            for (auto& policy : of(POL, side, how)) commentary.SetPolicyBroad(hist_step, side, how == ACTIVATE, policy.abi_id);
    tell(COMBO, &Broadcasting::SetFormationComboBroad);
    for (Kind kind : {CAP, LANE}) tell(kind, &Broadcasting::SetCaptainAbilityBroad);  // it also tells of lanes and key men
    SetBroadWithContinue(commentary, AREA);
    for (Kind kind : {OFKM, DFKM}) tell(kind, &Broadcasting::SetCaptainAbilityBroad);
    for (MTC_TEAM_SIDE side : kSides)
        for (Kind kind : {BAND, BAND_MULTI}) {
            bool isSingle = kind == BAND;
            for (auto& bandiera : of(kind, side, ACTIVATE))
                commentary.SetBandieraBroad(hist_step, side, bandiera.abi_id, isSingle);
        }
    SetBroadWithContinue(commentary, COMBOABI);
}

// Tells what begins and what ends. What goes on from an earlier step is no news.
void Step::SetBroadWithContinue(Broadcasting& commentary, Kind kind) const {
    auto addLine = kind == AREA ? &Broadcasting::SetAreaBroad : &Broadcasting::SetCombinationBroad;
    for (MTC_TEAM_SIDE side : kSides)
        for (Switch how : kOnOff) {
            const std::vector<AbilityData>& list = of(kind, side, how);
            if (list.empty()) continue;
            bool isSingle = list.size() == 1;
            int idOrCount = isSingle ? list[0].abi_id : int(list.size());
            (commentary.*addLine)(hist_step, side, idOrCount, isSingle, how == ACTIVATE);
        }
}
