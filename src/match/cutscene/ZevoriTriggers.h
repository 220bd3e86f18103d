#pragma once

#include "engine/Node.h"
#include "match/sound/se_match.h"
#include "matchcore/ZevoriSounds.h"

#include <vector>

class MatchSoundController;
class ZevoriMotionCtrl;
class ZevoriPlayEffectController;

// What a highlight does besides moving. A trigger begins when the timeline switches its node on, and ends when the timeline
// switches its node off. What a trigger without an end() has done stays.
class ZevoriPlayEffectTrigger : public Component {
public:
    // Whether the trigger waits for its node to be switched on, or off. With UNCHANGE it does nothing any more.
    enum TRIGGER_STATUS { UNCHANGE, TRIGGER_ON, TRIGGER_OFF };
    TRIGGER_STATUS m_next_status = TRIGGER_ON;
    Handle<ZevoriPlayEffectController> m_ctrl;

    void OnEnable() override;
    void OnDisable() override;

private:
    virtual void begin() = 0;
    virtual void end() {}
};

class ZevoriPlayEffectTrigger_Timescale : public ZevoriPlayEffectTrigger {
public:
    float m_value = .5f;       // the speed; 1 is full speed
    float m_end_to_value = 0;  // the speed afterwards; 0 stands for full speed

private:
    void begin() override;
    void end() override;
};

class ZevoriPlayEffectTrigger_BG : public ZevoriPlayEffectTrigger {
public:
    float m_value = .7f;  // how dark

private:
    void begin() override;
    void end() override;
};

class ZevoriPlayEffectTrigger_PlayerIllusions : public ZevoriPlayEffectTrigger {
    void begin() override;
    void end() override;
};

// Mirrors an actor once: while the trigger's node is on for the first time.
class ZevoriPlayEffectTrigger_Flip : public ZevoriPlayEffectTrigger {
public:
    Handle<ZevoriMotionCtrl> m_actor;

private:
    void begin() override;
    void end() override;
};

class ZevoriPlayEffectTrigger_StopHeadRotation : public ZevoriPlayEffectTrigger {
public:
    Handle<ZevoriMotionCtrl> m_head_ctrl;

private:
    void begin() override;
};

class ZevoriPlayEffectTrigger_BallRotation : public ZevoriPlayEffectTrigger {
public:
    Handle<Node> m_ball_parent;
    int m_rot_mode = 0;                   // a MatchBallRotation::ROT_MODE
    Vec3 m_direction_factor = {1, 1, 1};  // how much each direction of its way turns the ball

private:
    void begin() override;
};

class ZevoriPlayEffectTrigger_SE : public ZevoriPlayEffectTrigger {
public:
    static Palvo::se_match GetMatchSE(MATCH_ZEVORIPLAY_SE se);

    Handle<MatchSoundController> m_sound_ctrl;
    MATCH_ZEVORIPLAY_SE m_se_zevori = MATCH_ZEVORIPLAY_SE::SE_MATCH_ZEVORI_EFFECTIVE_1;
    bool loop = false;  // true: the sound stops when the trigger ends; false: it plays to its own end
    void StopSE();

private:
    void begin() override;
    void end() override { StopSE(); }
    int tgt_channel = -1;  // the channel of the sound that plays; -1 when none does
};

// Once it has begun, the triggers in its list neither play nor stop a sound. A sound with `loop` then stops with the highlight.
class ZevoriPlayEffectTrigger_SEStopManager : public ZevoriPlayEffectTrigger {
public:
    std::vector<Handle<ZevoriPlayEffectTrigger_SE>> m_Triggeis;

private:
    void begin() override;
};
