#pragma once

#include "chara3d/Sim3DChara.h"
#include "chara3d/Sim3DScene.h"

namespace Palvo::HttpRequest {
struct SSvSkitInfo;
struct SSvSkitRoll;
}  // namespace Palvo::HttpRequest

namespace Palvo::Base::Drama {

// Scripts name these by their numbers.
namespace Define {

enum class Position { None = -1, LeftUp, Left, Center, Right, RightOuter, Top, Bottom };
Vec2 GetPosition(Position position);  // measured from the middle of the stage, where an unknown position lies

// clang-format off
enum class Pose {
    None = -1, Idle, Surprise, Pleasure, Anger, Trouble, TurnRight, TurnLeft, TurnFront, Nod, Persuasion, Rejection, Perplexity,
    GoodPleasure, GreatPleasure, Bow,
};
// clang-format on

}  // namespace Define

// How the actor of a role looks.
Ref<Sim3D::MdlSetting> ModelOf(const HttpRequest::SSvSkitInfo& skit, const HttpRequest::SSvSkitRoll& roll);  // in Roles.cpp

// A role, and the model of the person who plays it. Without a model, nothing is seen to happen. A callback is called once in any
// case: right away if nobody has to appear or vanish.
class ActorController : public Object {
public:
    explicit ActorController(Sim3D::Sim3DChara* model) : m_model(model) {}
    Sim3D::Sim3DChara* model() const { return m_model.get(); }
    void Fade(bool in, const Callback<>& done = {});
    void SetPose(Define::Pose pose);
    void StartTalk();
    void StopTalk();

private:
    Handle<Sim3D::Sim3DChara> m_model;
    Callback<> m_onFaded;
};

enum Place { kLeft, kRight };  // the two places of a stage

// Where one actor stands at a time.
class PlaceController : public Object {
public:
    explicit PlaceController(Sim3D::Sim3DScene* scene) : m_scene(scene) {}
    void SetAttach(const Ref<ActorController>& actor, const Callback<>& done = {});  // without an actor, the place becomes empty
    void SetBright(bool bright);                                                     // lights the place fully, or dims it to half

private:
    void Enter(const Ref<ActorController>& actor, const Callback<>& done);
    Handle<Sim3D::Sim3DScene> m_scene;
    Ref<ActorController> m_currentActor;
    bool m_currentBright = false;  // whether SetBright() has lit the place; only then can it be dimmed
};

}  // namespace Palvo::Base::Drama
