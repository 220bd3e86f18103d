#pragma once

#include "match/director/MatchManagerBase.h"

class DigestController;

// Directs a match in 3D: loads stadium and people, has the core play, draws what it says, and stages what happens.
class MatchManager : public MatchManagerBase {
public:
    bool IsDigestOn() const;
    bool IsDigestSkipMode() const;

    void SetMatchStart();  // when the teams have come in
    void DrawPlayerInfo(const MTC_OutOfPlayInfo& info);
    void setMatchSpeed_3D(MTC_MATCH_SPEED speed);
    void restoreCurrentMatchSpeed_3D();
    void SkipReplayIfExist();

    Handle<Node> m_3d_parent;  // of all models
    bool m_force_digest = false, m_force_skip_scene = false, goal_replay = false;
};
