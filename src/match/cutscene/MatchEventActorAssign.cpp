/*
 * Casts a scene from a snapshot of both elevens. SelectMainPlayer() has to come first: it refills
 * the snapshot, empties the selection and settles which team counts as the allies. Later picks,
 * whether by index, by nearness or as keeper, end in SelectPlayer(), which marks the entry so that
 * nobody gets two roles.
 */
#include "match/cutscene/MatchEventActorAssign.h"

#include "engine/Log.h"
#include "matchcore/MatchManager_Core.h"

#include <limits>

using SelectionData = MatchEventActorAssign::SelectionData;

// Entries are overwritten in place, so pointers from an earlier selection then show the new state.
void MatchEventActorAssign::InitSelectionInfo() {
    for (auto team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx)
            *at(team, ridx) = {.ridx = ridx,
                .team = team,
                .position = m_match_manager.getWorkPlayer(team, ridx)->position,
                .is_in_pitch = m_match_manager.GetTeamData(team)->isInPitch(ridx)};
    m_selected_list.clear();
}

SelectionData* MatchEventActorAssign::at(MTC_TEAM_SIDE team, int ridx) {
    // As unsigned, an index of -1 becomes huge, so one comparison rejects both ends.
    return uint32_t(ridx) < TEAM_DATA::kRegulars ? &m_players[team][size_t(ridx)] : nullptr;
}

int MatchEventActorAssign::keeperOf(MTC_TEAM_SIDE team) const { return m_match_manager.GetTeamData(team)->gk_ridx; }

const SelectionData* MatchEventActorAssign::SelectMainPlayer(const MTC_MatchPlayerIndex& main) {
    InitSelectionInfo();
    // The index names a side of the pitch, not a team, so it is compared with where the home team
    // plays now.
    m_is_home_ally = m_match_manager.getWorkMatch().getCurrentPositionSide(MTC_TEAM_SIDE_HOME) == main.pos_side;
    return SelectAlly(main.ridx);
}

const SelectionData* MatchEventActorAssign::SelectPlayer(SelectionData* entry) {
    // Null comes from an index outside the eleven, or when no field player is left.
    if (!entry) return nullptr;
    if (entry->is_selected) {
        logWarning("SelectPlayer::Player(", entry->ridx, ") Selected!\n");
        return nullptr;
    }
    entry->is_selected = true;
    m_selected_list.push_back(entry);
    return entry;
}

SelectionData* MatchEventActorAssign::GetPlayer(MTC_TEAM_SIDE team, float x, float z) {
    SelectionData* best = nullptr;
    float leastSquared = std::numeric_limits<float>::max();
    for (auto& entry : m_players[team]) {
        if (!entry.is_in_pitch || entry.is_selected || entry.ridx == keeperOf(team)) continue;
        float dx = entry.position.x - x;
        float dz = entry.position.z - z;
        float distanceSquared = dx * dx + dz * dz;
        // Squares order like distances, so no root is needed. On a tie the lower ridx stays: from
        // (0, 0), both (3, 4) and (0, 5) give 25.
        if (distanceSquared >= leastSquared) continue;
        leastSquared = distanceSquared;
        best = &entry;
    }
    return best;
}

const SelectionData* MatchEventActorAssign::SelectAlly(int ridx) { return SelectPlayer(at(ally(), ridx)); }
const SelectionData* MatchEventActorAssign::SelectAlly_NonGK(float x, float z) { return SelectPlayer(GetPlayer(ally(), x, z)); }
const SelectionData* MatchEventActorAssign::SelectEnemy_NonGK(float x, float z) { return SelectPlayer(GetPlayer(enemy(), x, z)); }
const SelectionData* MatchEventActorAssign::SelectAlly_GK() { return SelectAlly(keeperOf(ally())); }
const SelectionData* MatchEventActorAssign::SelectEnemy_GK() { return SelectPlayer(at(enemy(), keeperOf(enemy()))); }
