#pragma once

#include "match/actors/MatchHumanModelUtil.h"
#include "match/actors/Smoothing.h"
#include "matchcore/PlayerMotions.h"

// A player on the pitch. The core says which motion shows him; he fits his strides to the way that he really covers.
class MatchPlayer : public MatchHumanModelUtil {
public:
    // MPlaysetPlayer notes here whether he moves freely (PLAYABLE) or has a role in a playset. The other two are never set.
    enum DRAW_MODE : uint8_t { DRAW_MODE_PLAYABLE, DRAW_MODE_PLAYSET, DRAW_MODE_SCENE, DRAW_MODE_FIGURE };
    static inline bool s_CrossFade = false;  // lets free motions blend for longer

    // Each frame: one of these, setMotionFrame, and SetPosition, which draws.
    void SetPlayerMotionOther(PLAYER_MOTION_ID mot_id, bool is_flip);                            // while he moves freely
    void SetPlayerMotionPlayset(int file_id, PLAYSET_ACTORTYPE_ID actor_type_id, bool is_flip);  // his role in a playset
    void SetPlayerMotion(const String& mot_name, bool is_flip);                                  // any other clip
    void SetPosition(float x, float y, float z, float rot);  // as seen from his parent; `rot` is in radians
    Vec3 GetPlayerPos() const { return node().position(); }
    void resetMotion() override;  // the next pose comes without blending

    static bool IsCrossFadeMotion(PLAYER_MOTION_ID last_id, PLAYER_MOTION_ID id);
    void setDrawMode(DRAW_MODE mode) { m_drawMode = mode; }
    DRAW_MODE getDrawMode() const { return m_drawMode; }

private:
    float countFrames();
    void chooseStride(float metres, float seconds);
    PLAYER_MOTION_ID findStride(float speed, float seconds);
    void UpdateDrawMotionClip() override;

    DRAW_MODE m_drawMode = DRAW_MODE_PLAYABLE;
    PLAYER_MOTION_ID m_player_motion_id = PLAYER_MOTION_ID::NONE;  // how he moves freely; NONE while he plays a scene
    PLAYER_MOTION_ID m_last_player_motion_id = PLAYER_MOTION_ID::NONE;
    int m_playset_scene_file_id = PLAYSET_SCENE_FILE_ID_NUM;  // which stands for none
    PLAYSET_ACTORTYPE_ID m_actor_type_id = PLAYSET_ACTORTYPE_ID::INVALID;

    // How he was drawn the last time.
    engine::Motion::Key mPlace;
    const engine::Motion* mShownClip = nullptr;  // nullptr after a cut
    bool mShownFlip = false;
    float mCoreFrame = 0;         // how far the match was then, in its frames
    float mSecondsSinceDraw = 0;  // of the match; 0 again once he is drawn
    float mOvertime = 0;          // seconds that the clip has run on while the core stood still
    bool mJumped = false;         // whether his place or facing has changed by a leap

    PLAYER_MOTION_ID mStride = PLAYER_MOTION_ID::NONE;  // the motion in which he walks or runs; NONE while he stands or acts
    float mStrideShare = 0;                             // how much of the stride is over, from 0 to 1
    float mStandsFor = 0;                               // seconds for which the core has had him stand
    float mCanBackpedalFor = 0;  // seconds for which he has gone back so slowly that he could keep facing the ball
    PoseBlend mBlend;
    Footing mFooting;
};

// Where a player is to be seen. UpdatePos puts his model there.
struct MatchPlayerInfo {
    Handle<MatchPlayer> model;
    Vec3 field_pos;
    Vec3 tgt_pos;  // where UpdatePos has put him last
    float rot_y = 0;
    bool is_flip = false;

    void UpdatePos();
};
