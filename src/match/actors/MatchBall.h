#pragma once

#include "engine/Callback.h"
#include "match/LookAt.h"
#include "match/actors/MatchModelUtil.h"

class Trail;

// Spins a ball by how far it has moved.
class MatchBallRotation : public AutoRotation {
public:
    // The direction of the ball, and the axis about which that turns it.
    enum ROT_MODE : uint8_t { POSZ_ROTX, POSZ_ROTY, POSX_ROTY };

    void SetRotMode(ROT_MODE mode) { m_rot_mode = mode; }
    // How much each direction of its way counts; a negative factor turns it the other way.
    void SetDirectionFactor(float x, float y, float z) { m_direction_factor = {x, y, z}; }
    void ResetRotation() { node().SetLocalRotation({}); }
    void UpdateLastPosition() { m_last_pos = node().position(); }
    void OnLateFrame() override;

private:
    ROT_MODE m_rot_mode = POSZ_ROTX;
    Vec3 m_direction_factor = {1, 1, 1}, m_last_pos;
};

MatchBallRotation* AttachBallRotation(Node* ball_obj);  // nullptr when there is no ball

// The ball that the viewer sees. In a scene its node stands at the scene's origin and the clip moves the model.
class MatchBall : public MatchModelUtil {
public:
    // What moves the ball: free play, a playset, or a staged scene.
    enum DRAW_MODE : uint8_t { DRAW_MODE_PLAYABLE, DRAW_MODE_PLAYSET, DRAW_MODE_SCENE, DRAW_MODE_NUM };

    Handle<Node> m_model_parent;      // moved by the clips
    Handle<Node> m_trans_ball_model;  // what cameras look at
    Handle<Node> m_latest_ball_coli;  // where the ball was a moment ago: the director keeps it there for the nets
    Handle<MatchBallRotation> m_ball_auto_rot;
    std::array<Vec3, 11> m_ball_pos_hist;  // where it was drawn in the last frames, newest first

    // `ball_model` is the name of a bundle, which must be loaded; otherwise nobody is called back.
    void SetBallModel(const String& ball_model, bool is_async = false, const Callback<Node*>& on_finish = {});
    void InitializeBall();
    void resetMotion() override;

    static String GetBallMotionName(int file_id);
    void SetBallMotion(const String& mot_name, bool is_flip);
    void UpdateBallDraw();  // turns its node by Rot_Y(), and in free play not at all
    float Rot_Y() const { return m_rot_y; }
    void SetRot_Y(float radians);  // how the playset lies on the pitch; turns the node at once
    Vec3 BallPosition() const { return node().position(); }
    void SetBallPosition(Vec3 position);

    void SetTrailEnable(bool isEnable);
    void UpdateBallTrailTime();
    void FreezeBallTrail();  // lets it stay while the match stands still
    void ResetBallRotation();
    void RemainBallRotation();  // after a jump of the ball: keeps that from spinning it
    void setDrawMode(DRAW_MODE mode) { m_drawMode = mode; }
    DRAW_MODE getDrawMode() const { return m_drawMode; }

    void OnCreate() override;
    void OnLateFrame() override;

private:
    void takeModel(Node& model);
    void setTrailTime(float seconds);

    DRAW_MODE m_drawMode = DRAW_MODE_PLAYABLE;
    Handle<Trail> m_ball_trail;
    float m_rot_y = 0;
};
