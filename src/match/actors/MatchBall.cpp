#include "match/actors/MatchBall.h"

#include "engine/Clock.h"
#include "engine/space/Model.h"
#include "engine/space/Trail.h"
#include "framework/InstanciateAsync.h"
#include "framework/ab/Manager.h"
#include "match/effects/MatchEffect.h"
#include "matchcore/Bones.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"
#include "matchcore/Playset.h"

namespace {

constexpr float kTrailSeconds = .3f, kForEver = 999999;  // seconds that the trail is long
constexpr float kShadowRadius = 1.5f * Pitch::kBallRadius, kTrailWidth = 1.5f * Pitch::kBallRadius;

// Degrees a second, for each metre that the ball moves in a thirtieth of a second: somewhat slower than a ball that rolls.
constexpr float kSpin = 8192;

// Every corner of a ball is as far from its middle as the first one.
float radiusOf(const Node& model) {
    auto* renderer = model.GetComponentInChildren<MeshRenderer>(Node::kWithInactive);
    return renderer && !renderer->mesh->vertices.empty() ? renderer->mesh->vertices[0].place.length() : Pitch::kBallRadius;
}

}  // namespace

void MatchBallRotation::OnLateFrame() {
    Vec3 now = node().position();
    Vec3 way = now - m_last_pos;
    if (way.length() <= .001f || Clock::deltaTime() <= 0) return;  // m_last_pos stays, so that small steps add up
    Vec3 d = way * m_direction_factor;
    // By ROT_MODE: how fast it turns about x, y and z.
    const Vec3 spins[] = {{d.z, d.y, -d.x}, {d.y, d.z, -d.x}, {d.y, d.x, -d.z}};
    float frames = MTC_SECOND(Clock::deltaTime());  // thirtieths of a second
    m_rot_spd = spins[m_rot_mode] * (kSpin / frames);
    m_last_pos = now;
    AutoRotation::OnLateFrame();
}

MatchBallRotation* AttachBallRotation(Node* ball_obj) {
    if (!ball_obj) return nullptr;
    auto* spin = ball_obj->GetOrAddComponent<MatchBallRotation>();
    spin->UpdateLastPosition();
    return spin;
}

void MatchBall::OnCreate() {
    Node* holder = Node::Create("ball_anim", &node());
    m_model_parent = Node::Create(kBallBone, holder);
    m_latest_ball_coli = Node::Create("latest_ball_coli", &node());
    SetModelAnim(holder);
    CreateShadow(kShadowRadius);
}

void MatchBall::SetBallModel(const String& ball_model, bool is_async, const Callback<Node*>& on_finish) {
    auto model = ball_model.empty() || !m_model_parent ? nullptr : RORUR::Ab::Manager::LoadAsset<engine::Model>(ball_model);
    if (!model) return;
    Callback<> make = bind(this, [this, model, on_finish] {
        Node* made = model->Instantiate(m_model_parent.get());
        if (!made) return;
        takeModel(*made);
        on_finish(m_model_parent.get());
    });
    if (is_async) InstanciateAsyncManager::InstanciateRequest(make);
    else make();
}

void MatchBall::takeModel(Node& model) {
    m_trans_ball_model = &model;
    model.SetLocalScale(Vec3(1, 1, 1) * (Pitch::kBallRadius / radiusOf(model)));
    m_ball_auto_rot = AttachBallRotation(&model);
    m_shadow->SetTgtPos(&model);
    m_ball_trail = Node::Create("ball_trail", m_model_parent.get())->AddComponent<Trail>();
    m_ball_trail->node().AddComponent<BallTrailReset>();  // clears the trail whenever it is shown again
    m_ball_trail->startWidth = kTrailWidth;
    m_ball_trail->endWidth = 0;
    m_ball_trail->startColor = {1, 1, 1, .45f};
    m_ball_trail->endColor = {1, 1, 1, 0};
    SetTrailEnable(false);
}

void MatchBall::InitializeBall() {
    Initialize();
    m_ball_pos_hist = {};
}

void MatchBall::resetMotion() {
    MatchModelUtil::resetMotion();
    if (m_model_parent) m_model_parent->SetLocalPosition({});
}

String MatchBall::GetBallMotionName(int file_id) { return MPlayset::getMotionName(file_id, PLAYSET_ACTORTYPE_ID::BAL); }

void MatchBall::SetBallMotion(const String& mot_name, bool is_flip) {
    SetMotion(mot_name, is_flip);
    UpdateMotionDraw();
    UpdateBallDraw();
}

void MatchBall::UpdateBallDraw() {
    node().SetEulerAngles({0, m_drawMode == DRAW_MODE_PLAYABLE ? 0 : MTC_RAD_TO_DEG(m_rot_y), 0});
}

void MatchBall::SetRot_Y(float radians) {
    m_rot_y = radians;
    Vec3 angles = node().eulerAngles();
    node().SetEulerAngles({angles.x, MTC_RAD_TO_DEG(radians), angles.z});
}

void MatchBall::SetBallPosition(Vec3 position) {
    node().SetPosition(position);
    std::shift_right(m_ball_pos_hist.begin(), m_ball_pos_hist.end(), 1);
    m_ball_pos_hist[0] = m_model_parent ? m_model_parent->position() : position;
}

void MatchBall::setTrailTime(float seconds) {
    if (m_ball_trail) m_ball_trail->time = seconds;
}

void MatchBall::SetTrailEnable(bool isEnable) {
    if (isEnable) return UpdateBallTrailTime();
    setTrailTime(0);
    if (m_ball_trail) m_ball_trail->Clear();
}

void MatchBall::UpdateBallTrailTime() {
    // The faster the match, the smaller the factor. So the trail fades sooner, and always covers as many metres.
    float factor = m_match_mng ? m_match_mng->GetCurrentMatchTimeFactor_Ext() : 1;
    setTrailTime(kTrailSeconds * factor);
}

void MatchBall::FreezeBallTrail() { setTrailTime(kForEver); }

void MatchBall::ResetBallRotation() {
    if (m_ball_auto_rot) m_ball_auto_rot->ResetRotation();
    RemainBallRotation();
}

void MatchBall::RemainBallRotation() {
    if (m_ball_auto_rot) m_ball_auto_rot->UpdateLastPosition();
}

void MatchBall::OnLateFrame() { m_shadow->UpdateShadowDraw(); }
