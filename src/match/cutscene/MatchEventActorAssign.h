#pragma once

#include "matchcore/History.h"

#include <array>
#include <vector>

class MatchManager_Core;

// Picks the players of a scene among those on the pitch, each at most once.
class MatchEventActorAssign {
public:
    struct SelectionData {
        int ridx = 0;
        MTC_TEAM_SIDE team = MTC_TEAM_SIDE_HOME;
        Vec3 position;
        bool is_selected = false, is_in_pitch = false;
    };

    explicit MatchEventActorAssign(MatchManager_Core& match) : m_match_manager(match) {}

    // SelectMainPlayer() begins a selection, in which his team are the allies. Each function returns the player whom it picks, or
    // nullptr if there is none or he has been picked already.
    const SelectionData* SelectMainPlayer(const MTC_MatchPlayerIndex& main);
    // The field player who is nearest to that place on the pitch.
    const SelectionData* SelectAlly_NonGK(float x, float z);
    const SelectionData* SelectEnemy_NonGK(float x, float z);
    const SelectionData* SelectAlly_GK();
    const SelectionData* SelectEnemy_GK();
    const SelectionData* SelectAlly(int ridx);
    const std::vector<const SelectionData*>& GetSelection() const { return m_selected_list; }

private:
    void InitSelectionInfo();
    const SelectionData* SelectPlayer(SelectionData* entry);
    SelectionData* GetPlayer(MTC_TEAM_SIDE team, float x, float z);  // the nearest field player who hasn't been picked
    SelectionData* at(MTC_TEAM_SIDE team, int ridx);
    int keeperOf(MTC_TEAM_SIDE team) const;
    MTC_TEAM_SIDE ally() const { return m_is_home_ally ? MTC_TEAM_SIDE_HOME : MTC_TEAM_SIDE_AWAY; }
    MTC_TEAM_SIDE enemy() const { return m_is_home_ally ? MTC_TEAM_SIDE_AWAY : MTC_TEAM_SIDE_HOME; }

    MatchManager_Core& m_match_manager;
    bool m_is_home_ally = true;
    std::array<std::array<SelectionData, 11>, 2> m_players;  // for each team
    std::vector<const SelectionData*> m_selected_list;
};
