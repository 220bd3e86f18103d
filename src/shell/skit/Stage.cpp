#include "shell/skit/Stage.h"

#include "ui/Tween.h"

using Palvo::Base::Sim3D::Sim3DChara;

namespace Palvo::Base::Drama {

Vec2 Define::GetPosition(Position position) {
    constexpr Vec2 kPositionTbl[] = {{-187.5f, 333.5f}, {-187.5f, 0}, {0, 0}, {187.5f, 0}, {375, 0}, {0, 333.5f}, {0, -333.5f}};
    size_t i = size_t(position);
    return i < std::size(kPositionTbl) ? kPositionTbl[i] : Vec2();
}

// ---- Actors

void ActorController::Fade(bool in, const Callback<>& done) {
    if (!m_model || (!in && !m_model->node().active())) return done();
    Node& node = m_model->node();
    TweenAlpha& fade = TweenAlpha::Get(node, "AlphaCtrl", 0, 1);
    if (in) node.SetActive(true);
    fade.SetEndCb(bind(m_model.get(), [&node, in, done] {
        if (!in) node.SetActive(false);
        done();
    }));
    in ? fade.Play() : fade.Rewind();
}

void ActorController::SetPose(Define::Pose pose) {
    using enum Sim3DChara::Motion;
    // By pose; a turn is no motion.
    constexpr Sim3DChara::Motion kMotions[] = {Idle, Surprise, Pleasure, Anger, Trouble, None, None, None, Nod, Persuasion, Rejection,
        Perplexity, GoodPleasure, GreatPleasure, Bow};
    size_t i = size_t(pose);
    if (m_model && i < std::size(kMotions) && kMotions[i] != None) m_model->SetMotion(kMotions[i]);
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
    auto enter = unbound([self = Ref<PlaceController>(this), actor, done] { self->Enter(actor, done); });
    before ? before->Fade(false, enter) : Callback<>(enter)();
}

void PlaceController::Enter(const Ref<ActorController>& actor, const Callback<>& done) {
    if (!actor || !actor->model() || !m_trans) return done();
    Node& node = actor->model()->node();
    node.SetParent(m_trans.get());
    node.SetAnchoredPosition({0, 0});
    actor->Fade(true, done);
}

}  // namespace Palvo::Base::Drama
