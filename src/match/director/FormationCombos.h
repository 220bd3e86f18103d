#pragma once

#include "engine/Array.h"
#include "matchcore/Codes.h"

#include <vector>

class Broadcasting;
class MatchUIFormationComboPanel;

namespace Palvo::HttpRequest {
struct SMpMatchFormCombo;
}

// One ability that is switched on or off. What it can be (POL, CAP and others) is explained at `Kind` below.
struct AbilityData {
    int abi_id = -1;  // the id of the ability; for POL and BAND_MULTI, how many abilities there are
    int pidx = -1;
    Array<int> view_type_list;  // for each of the other eleven: a bit for each way in which he is weakened
    int area_type = 0;          // for AREA: which third of the own half, from 1 at the goal to 3
    bool support = false;       // for CAP: whether it supports the captain, and isn't his own
};

// The formation combos and team abilities that are switched at one step of a match.
class FormationComboHistStep {
public:
    // COMBO to AREA are the kinds of MatchUIFormationComboItem: a formation combo; the abilities of a captain, of a lane, of the key
    // men in attack (OFKM) and defence (DFKM), of a Bandiera, and of players in combination; a policy; the ability of an area.
    // BAND_MULTI stands for several Bandieras at a time, NORMAL for abilities that the HUD doesn't announce.
    enum Kind { COMBO, CAP, LANE, OFKM, DFKM, BAND, COMBOABI, POL, AREA, BAND_MULTI, NORMAL, KIND_NUM };
    enum Switch { ACTIVATE, DEACTIVATE, CONTINUE, SWITCH_NUM };
    static std::vector<FormationComboHistStep> Group(const Array<Ref<Palvo::HttpRequest::SMpMatchFormCombo>>& entries);

    const std::vector<AbilityData>& of(Kind kind, MTC_TEAM_SIDE side, Switch how) const { return mLists[kind][side][how]; }
    void Announce(MatchUIFormationComboPanel& panel) const;
    void Tell(Broadcasting& commentary) const;

    int hist_step = -1;
    bool is_finish = false;  // the match has come to this step, and has told of it

private:
    void AddData(const Palvo::HttpRequest::SMpMatchFormCombo& entry);
    void SortLane();
    void AnnounceKind(MatchUIFormationComboPanel& panel, Kind kind, MTC_TEAM_SIDE side, Switch how) const;
    // For the kinds of which some abilities may go on from an earlier step (CONTINUE).
    void PlayFormationComboAnimWithContinue(MatchUIFormationComboPanel& panel, Kind kind) const;
    void SetBroadWithContinue(Broadcasting& commentary, Kind kind) const;

    std::vector<AbilityData> mLists[KIND_NUM][2][SWITCH_NUM];
};
