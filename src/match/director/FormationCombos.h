#pragma once

#include "engine/Array.h"
#include "matchcore/Codes.h"

#include <vector>

class Broadcasting;
class MatchUIFormationComboPanel;

namespace Palvo::HttpRequest {
struct SMpMatchFormCombo;
}

// One ability that is switched on or off.
struct AbilityData {
    int abi_id = -1;  // of a policy, or of several flag-bearers: how many
    int pidx = -1;
    Array<int> view_type_list;  // by regular slot of the other team: a bit for each way it weakens him
    int area_type = 0;
    bool support = false;  // a captain's ability, of the player who supports him
};

// The formation combos and team abilities that are switched at one step of a match.
class FormationComboHistStep {
public:
    enum Kind { COMBO, CAP, LANE, OFKM, DFKM, BAND, COMBOABI, POL, AREA, BAND_MULTI, NORMAL, KIND_NUM };
    enum Switch { ACTIVATE, DEACTIVATE, CONTINUE, SWITCH_NUM };
    static std::vector<FormationComboHistStep> Group(const Array<Ref<Palvo::HttpRequest::SMpMatchFormCombo>>& entries);

    const std::vector<AbilityData>& of(Kind kind, MTC_TEAM_SIDE side, Switch how) const { return mLists[kind][side][how]; }
    void Announce(MatchUIFormationComboPanel& panel) const;
    void Tell(Broadcasting& commentary) const;

    int hist_step = -1;
    bool is_finish = false;

private:
    void AddData(const Palvo::HttpRequest::SMpMatchFormCombo& entry);
    void SortLane();
    void announce(MatchUIFormationComboPanel& panel, Kind kind, MTC_TEAM_SIDE side, Switch how) const;
    void PlayFormationComboAnimWithContinue(MatchUIFormationComboPanel& panel, Kind kind) const;
    void SetBroadWithContinue(Broadcasting& commentary, Kind kind) const;

    std::vector<AbilityData> mLists[KIND_NUM][2][SWITCH_NUM];
};
