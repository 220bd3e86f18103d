#pragma once

#include "engine/Node.h"

#include <vector>

// Moves its node between two local positions. It counts a fixed step a frame, however long that took.
class ObjectTransformer : public Component {
public:
    enum OBJ_STATE { POS_DEFAULT, POS_TARGET, TRANSFORMING };
    Vec3 m_trans_default, m_trans_target;
    bool m_strait_move = false;  // moves at an even pace; else slowly at both ends
    float m_estimate_time = 1;   // seconds

    void SetPosToDefault_cb() { jump(POS_DEFAULT); }
    void SetPosToTarget_cb() { jump(POS_TARGET); }
    void TransformToDefault_cb() { move(POS_DEFAULT); }
    void TransformToTarget_cb() { move(POS_TARGET); }
    void TransformToAnother_cb() { move(m_obj_goto_pos == POS_DEFAULT ? POS_TARGET : POS_DEFAULT); }
    bool IsTransforming() const { return m_obj_state == TRANSFORMING; }
    bool IsInDefaultPosition(bool orOnItsWay = false) const { return isAt(POS_DEFAULT, orOnItsWay); }
    bool IsInTargetPosition(bool orOnItsWay = false) const { return isAt(POS_TARGET, orOnItsWay); }

    void OnFrame() override;

private:
    void jump(OBJ_STATE to);
    void move(OBJ_STATE to);
    bool isAt(OBJ_STATE place, bool orOnItsWay) const { return (orOnItsWay ? m_obj_goto_pos : m_obj_state) == place; }
    Vec3 destination() const { return m_obj_goto_pos == POS_DEFAULT ? m_trans_default : m_trans_target; }
    OBJ_STATE m_obj_state = POS_DEFAULT, m_obj_goto_pos = POS_DEFAULT;
    Vec3 m_startPos;
    float m_elapsed_time = 0;
};

// Several nodes that move together.
class ObjectGroupTransformer {
public:
    void AddObject(Node& object, Vec3 home, Vec3 target);
    void SetAllPosToDefault_cb() { all(&ObjectTransformer::SetPosToDefault_cb); }
    void SetAllPosToTarget_cb() { all(&ObjectTransformer::SetPosToTarget_cb); }
    void TransformAllToDefault_cb() { all(&ObjectTransformer::TransformToDefault_cb); }
    void TransformAllToTarget_cb() { all(&ObjectTransformer::TransformToTarget_cb); }
    bool IsAnyObjMoving_cb() const;
    // Only objects that are shown count; true when none is.
    bool IsAnyObjInDefault_cb() const { return isAny(&ObjectTransformer::IsInDefaultPosition); }
    bool IsAnyObjInTarget_cb() const { return isAny(&ObjectTransformer::IsInTargetPosition); }

private:
    void all(void (ObjectTransformer::*action)());
    bool isAny(bool (ObjectTransformer::*isThere)(bool) const) const;
    std::vector<Handle<ObjectTransformer>> m_objs;
};
