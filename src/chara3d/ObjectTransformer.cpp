/*
 * A move notes its start and goal, OnFrame() interpolates until the time is up, and jump() then
 * sets the exact goal and ends the move. A group passes calls on, skipping empty handles.
 */
#include "chara3d/ObjectTransformer.h"

#include "engine/Clock.h"

#include <algorithm>
#include <cmath>
#include <numbers>

void ObjectTransformer::jump(OBJ_STATE to) {
    m_obj_state = m_obj_goto_pos = to;
    node().SetLocalPosition(destination());
}

void ObjectTransformer::move(OBJ_STATE to) {
    m_obj_goto_pos = to;
    m_obj_state = TRANSFORMING;
    // Starting from the present place lets a move turn back midway without a leap.
    m_startPos = node().localPosition();
    m_elapsed_time = 0;
}

void ObjectTransformer::OnFrame() {
    if (!IsTransforming()) return;
    m_elapsed_time += Clock::fixedDeltaTime;
    // Checking the time first also keeps an m_estimate_time of 0 out of the division below.
    bool isThere = m_elapsed_time >= m_estimate_time || m_startPos == destination();
    if (isThere) return jump(m_obj_goto_pos);

    float share = m_elapsed_time / m_estimate_time;
    // Half a cosine wave: a share of 0.25 becomes about 0.15, while 0.5 stays 0.5.
    if (!m_strait_move) share = (1 - std::cos(share * std::numbers::pi_v<float>)) / 2;
    node().SetLocalPosition(m_startPos + (destination() - m_startPos) * share);
}

void ObjectGroupTransformer::AddObject(Node& object, Vec3 home, Vec3 target) {
    auto* one = object.AddComponent<ObjectTransformer>();
    one->m_trans_default = home;
    one->m_trans_target = target;
    one->SetPosToDefault_cb();
    m_objs.emplace_back(one);
}

void ObjectGroupTransformer::all(void (ObjectTransformer::*action)()) {
    for (auto& one : m_objs)
        if (one) (*one.*action)();
}

bool ObjectGroupTransformer::IsAnyObjMoving_cb() const {
    return std::any_of(m_objs.begin(), m_objs.end(), [](auto& one) { return one && one->IsTransforming(); });
}

bool ObjectGroupTransformer::isAny(bool (ObjectTransformer::*isThere)(bool) const) const {
    bool isAnyShown = false;
    for (auto& one : m_objs) {
        if (!one || !one->node().activeInHierarchy()) continue;
        // With false, an object still on its way counts for neither place.
        if ((*one.*isThere)(false)) return true;
        isAnyShown = true;
    }
    return !isAnyShown;
}
