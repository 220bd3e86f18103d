#pragma once

#include "engine/Callback.h"
#include "engine/space/Timeline.h"
#include "matchcore/Codes.h"

class Camera;
class MatchSoundController;
class ZevoriPlayEffectController;
class ZevoriPlayEffectTrigger_SE;

// A highlight: a staged play that is shown once, in place of some steps of the match. It is made from a timeline, each of whose
// tracks brings an actor, the ball, a camera, a sound or an effect.
class MatchZevoriScene : public Component {
public:
    static MatchZevoriScene* Create(const Ref<engine::Timeline>& timeline, Node* parent);  // in ZevoriSceneBuilder.cpp

    void SetMatchSoundController(MatchSoundController* sound);
    void SetTeamSide(MTC_TEAM_SIDE side);        // the team that scores
    void Play(const Callback<>& callback = {});  // calls back when the scene is over, or has been stopped
    void Stop();
    bool IsPlaying() const;
    void StopSE();

    Camera* camera() const;  // the camera of the present shot
    Node* ball() const { return mBall.get(); }
    double time() const { return m_timeline_director->time(); }

    // The main actor scores, and the sub actor has helped him. Ally means their team, which attacks.
    Handle<Node> m_main_actor, m_sub_actor, m_gk_ally, m_gk_enemy;
    std::vector<Handle<Node>> m_actor_ally, m_actor_enemy;

    void OnFrame() override;

private:
    friend class ZevoriSceneBuilder;

    Handle<TimelinePlayer> m_timeline_director;
    Handle<Node> mBall;
    std::vector<Handle<Camera>> m_cameras;
    std::vector<Handle<ZevoriPlayEffectTrigger_SE>> m_SeTriggeis;
    Handle<ZevoriPlayEffectTrigger_SE> m_goalSeTrigger;  // one of them: the cheer for the goal, which depends on the team
    Callback<> m_callback;
    bool m_waiting_end = false;
};
