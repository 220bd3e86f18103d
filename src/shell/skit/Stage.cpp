#include "shell/skit/Stage.h"

#include "chara3d/Rotation.h"

using namespace Palvo::Base::Sim3D;

namespace Palvo::Base::Drama {

Vec2 Define::GetPosition(Position position) {
    // In the order of Position.
    constexpr Vec2 kPositionTbl[] = {{-187.5f, 333.5f}, {-187.5f, 0}, {0, 0}, {187.5f, 0}, {375, 0}, {0, 333.5f}, {0, -333.5f}};
    size_t i = size_t(position);
    return i < std::size(kPositionTbl) ? kPositionTbl[i] : Vec2();
}

// ---- Actors

constexpr float kTurn = 10;  // degrees by which an actor turns to a side
constexpr float kTurnSeconds = .1f;

void ActorController::Fade(bool in, const Callback<>& done) {
    std::exchange(m_onFaded, {})();  // whoever waits for a fade that this one cuts short goes on now
    if (!m_model || (!in && !m_model->node().active())) return done();
    m_onFaded = done;
    if (in) m_model->SetActive(true);
    auto& fade = TweenAlphaModel::Of(m_model->node());
    fade.SetEndCb(unbound([self = Ref<ActorController>(this), in] {
        if (!in) self->m_model->SetActive(false);
        std::exchange(self->m_onFaded, {})();
    }));
    if (in) fade.Play();
    else fade.Rewind();
}

void ActorController::SetPose(Define::Pose pose) {
    using enum Motion;
    // In the order of Pose. For a pose with None he only turns.
    constexpr Motion kMotions[] = {Idle, Surprise, Pleasure, Anger, Trouble, None, None, None, Nod, Persuasion, Rejection,
        Perplexity, GoodPleasure, GreatPleasure, Bow};
    size_t i = size_t(pose);
    if (!m_model || i >= std::size(kMotions)) return;
    if (kMotions[i] != None) return m_model->SetMotion(kMotions[i]);

    float yaw = 0;
    if (pose == Define::Pose::TurnRight) yaw = -kTurn;
    if (pose == Define::Pose::TurnLeft) yaw = kTurn;
    auto* turn = m_model->node().GetOrAddComponent<Sim3DChara_Rotation>();
    turn->turnSpeed = kTurn / kTurnSeconds;
    bool immediately = !m_model->node().activeInHierarchy();  // nobody sees him yet
    turn->Rotate(yaw, immediately);
}

void ActorController::StartTalk() {
    if (m_model) m_model->StartTalk();
}

void ActorController::StopTalk() {
    if (m_model) m_model->StopTalk();
}

// ---- Places

void PlaceController::SetAttach(const Ref<ActorController>& actor, const Callback<>& done) {
    if (actor == m_currentActor) return done();
    auto before = std::exchange(m_currentActor, actor);
    Callback<> enter = unbound([self = Ref<PlaceController>(this), actor, done] { self->Enter(actor, done); });
    if (before) before->Fade(false, enter);
    else enter();
}

void PlaceController::SetBright(bool bright) {
    if (!m_scene || bright == m_currentBright) return;
    m_currentBright = bright;

    constexpr float kHalf = .73f;  // a colour of half the light: .5 ^ (1 / 2.2)
    auto& light = TweenColor::Get(m_scene->node(), "IntensityCtrl", {kHalf, kHalf, kHalf, 1}, {1, 1, 1, 1});
    if (bright) light.Play();
    else light.Rewind();
}

void PlaceController::Enter(const Ref<ActorController>& actor, const Callback<>& done) {
    if (!actor || !actor->model() || !m_scene) return done();
    Node& node = actor->model()->node();
    node.SetParent(m_scene->m_AttachTransform());
    node.SetLocalPosition({});  // he stays turned as he is
    actor->Fade(true, done);
}

}  // namespace Palvo::Base::Drama
