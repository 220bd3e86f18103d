#pragma once

#include "engine/space/Camera.h"

// What all cameras of a match, and the rigs that carry them, have: a target, and a sense of time.
class MatchCameraBase : public Component {
public:
    Handle<Node> m_tgt_pos;  // what it looks at, or goes along with
    Handle<Camera> m_cam;
    float m_target_height = .5f;  // how high on the screen its target is, as a share from the lower edge
    static inline bool m_is_cam_disable = false;
    static inline float s_pace = 1;  // how much faster than life the match runs; cameras keep up with it

    static void SetAllCameraEnable(bool is_enable) { m_is_cam_disable = !is_enable; }

    virtual void CatchUp();  // goes to where it would be after following its target for a while; for a cut

    // Factors are given for a frame of 1/30 second, so that a camera moves alike at every frame rate.
    static float frames();               // how many of those this frame lasts
    static float shareOf(float factor);  // what such a factor comes to in this frame, however long it is

protected:
    // The field of view that shows about `zoom` metres from bottom to top at this distance, in degrees.
    static float FovFor(float distance, float zoom);
    static void Face(Node& node, Vec3 point);  // turns the node towards the point
};
