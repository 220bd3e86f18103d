#pragma once

#include "match/director/MatchManagerBase.h"

class Match2DController;

// Directs a match that is seen from above. It runs through in a few seconds, and stops only for goals and plans.
class MatchManager2D : public MatchManagerBase {
public:
    bool from_3d_match = false;
    float bgm_volume = 0;  // the volume that the music had before the 3D match

    Routine InitMatchLoad(int skip_step);  // loads the match and shows it to its end, beginning after this step

private:
    Routine Palvo_MatchMain();
    Routine ZevoriStopTimer(MTC_MatchPlayerIndex player);  // holds the match for a moment, to show whose highlight begins
    // Adds to `debuffs` how the abilities weaken each of the opponents.
    void showAbilities(const FormationComboHistStep& combos, MTC_TEAM_SIDE side, Array<int>& debuffs);

    void HalfTime() override;
    void OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) override;
    void OnExecStackList(float frames) override;
    void OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) override;
    void execFormationComboIfExist(int step) override;
    void OutofPlayTextAnim(const MTC_OutOfPlayInfo& info) override;
    void Palvo_DrawUpdate() override;
    void SetPKUIPlayerInfo(MTC_TEAM_SIDE, int) override {}  // the shoot-out's board stands where the kicker's panel would
    void PlayMatchSE(se_match se) override;

    Handle<Match2DController> m_2d_ctrl;
};
