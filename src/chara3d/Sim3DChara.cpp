#include "chara3d/Sim3DChara.h"

#include "chara3d/KitMaterials.h"
#include "chara3d/PhotoHead.h"
#include "common/Gathering.h"
#include "engine/space/Model.h"
#include "framework/ab/Manager.h"
#include "ui/AbName.h"

#include <random>

namespace Palvo::Base::Sim3D {

using RORUR::Ab::Data, RORUR::Ab::Manager;

constexpr float kAtOnce = 0;  // seconds in which he goes over to another motion

Sim3DChara* Sim3DChara::Create(const Ref<MdlSetting>& setting, const Callback<>& loaded) {
    auto* made = Node::Create("Sim3DChara")->AddComponent<Sim3DChara>();
    made->AbLoad(setting, loaded);
    return made;
}

void Sim3DChara::AbLoad(const Ref<MdlSetting>& setting, const Callback<>& loaded) {
    mSetting = setting;
    mIsLoaded = mTalks = false;
    mMotion = setting->DefaultMotion;
    mIsChanged = true;
    load(bind(this, [this, loaded] {
        mIsLoaded = true;
        loaded();
    }));
}

// Each call ends with `done`, but he is only built or dressed after the latest one.
void Sim3DChara::load(const Callback<>& done) {
    mHasFailed = false;

    int number = ++mLoads;
    auto loading = New<Gathering>(bind(this, [this, done, number] {
        if (number == mLoads) {
            bool isChanged = std::exchange(mIsChanged, false);
            if (isChanged) build();
            else dress();
        }
        done();
    }));

    for (auto& data : Manager::GetData(mSetting->BundleNames())) {
        if (!data) continue;
        Manager::Load(data, bind(this, [this, arrived = loading->expectOne()](const Ref<Data>& loaded) {
            mHasFailed |= !loaded->IsLoaded();
            arrived();
        }));
    }

    loading->done();
}

void Sim3DChara::build() {
    auto& s = *mSetting;
    Build({s.BodyMdlName(), s.FaceMdlName(), s.HairMdlName(), s.AcceMdlName(),
        s.RorizIrodiHead ? s.RorizIrodiHead->GetModel() : nullptr, s.IsGK});
    if (auto skin = Manager::LoadAsset<Material>(s.SkinMatName())) SetSkin(skin->Copy());
    finishHead();
    dress();
    startMotion(kAtOnce);
}

void Sim3DChara::finishHead() {
    SetHairColor(mSetting->HairColor);
    SetLight(STADIUM_SHADER_TYPE::DAY);
    constexpr int kFinest = 0;  // the level of detail of his body
    KeepLevel(kFinest, mSetting->HeadLevel);
}

void Sim3DChara::dress() {
    constexpr int kNoNumber = -1;
    int number = mSetting->UniformNumber > 0 ? mSetting->UniformNumber : kNoNumber;
    if (mSetting->Uniform) Wear(*New<KitMaterials>(mSetting->Uniform), number);
    SetAlpha(alpha());  // also for the new clothes
}

void Sim3DChara::Change(int MdlSetting::*what, int id, const Callback<>& done, const Callback<>& failed) {
    if ((*mSetting).*what == id) return done();

    // The setting has the new id only to name the bundles. It keeps the old one until the new part is there.
    int old = std::exchange((*mSetting).*what, id);
    auto needed = Manager::GetData(mSetting->BundleNames()).where([](auto& data) { return bool(data); });
    (*mSetting).*what = old;
    auto loading = New<Gathering>(bind(this, [this, what, id, needed, done, failed] {
        mHasFailed = bool(needed.find([](auto& data) { return !data->IsLoaded(); }));
        if (mHasFailed) return failed();
        (*mSetting).*what = id;

        // Hair and accessory are exchanged alone. With any other part he is built anew.
        bool isHair = what == &MdlSetting::HairID;
        bool isAcce = what == &MdlSetting::AcceID;
        if (!isHair && !isAcce) {
            mIsChanged = true;
            return load(done);
        }
        if (isHair) ChangeHair(mSetting->HairMdlName());
        else ChangeAcce(mSetting->AcceMdlName());
        finishHead();
        done();
    }));
    for (auto& data : needed) Manager::Load(data, bind(this, [arrived = loading->expectOne()](const Ref<Data>&) { arrived(); }));
    loading->done();
}

void Sim3DChara::ApplyUniform(const Callback<>& done) { load(done); }

// ---- Motions

void Sim3DChara::play(const Act& act, float fade) {
    auto begin = [&](MotionPlayer* player, const MotionFile& file) {
        if (!player || !file) return;
        // A file mostly has the beginning of a motion and then its loop, but it may have only one of them.
        if (file.first) player->Play(file.first, fade, file.second);
        else player->Play(file.second, fade);
    };

    begin(bodyMotion(), act.body);
    if (act.ball && Body() && !mBall) addBall();  // the ball doesn't come before him
    if (!mBall) return;
    mBall->SetActive(bool(act.ball));
    begin(mBall.get(), act.ball);
}

void Sim3DChara::addBall() {
    auto ball = Manager::LoadAsset<engine::Model>(kBallBundle);
    if (!ball) return;
    Node* made = ball->Instantiate(&node());
    mBall = made->AddComponent<MotionPlayer>();
    auto trail = mSetting->Motions->UseBallTrailEff() ? Manager::LoadAsset<engine::Model>(kBallTrailBundle) : nullptr;
    if (auto* mesh = made->GetComponentInChildren<MeshRenderer>(Node::kWithInactive); mesh && trail)
        trail->Instantiate(&mesh->node());
}

// The ball is seen only while something is done with it.
void Sim3DChara::OnLateFrame() {
    if (mBall && !mBall->motion()) mBall->SetActive(false);
}

void Sim3DChara::startMotion(float fade) {
    play(mSetting->Motions->GetMotion(mMotion), fade);
    playFace(mMotion, fade);
}

void Sim3DChara::playFace(Motion motion, float fade) {
    auto face = mSetting->Motions->GetFaceMotion(motion, mTalks).first;  // there is never a second one
    if (faceMotion() && face) faceMotion()->Play(face, fade);
}

void Sim3DChara::SetMotion(Motion motion, float fade) {
    mMotion = motion;
    mTalks = false;
    if (mIsLoaded) startMotion(fade);
}

void Sim3DChara::SetMotion(const MotionFile& body, const MotionFile& face, float fade) {
    MotionFile noBall;
    play({body, noBall}, fade);
    if (faceMotion() && face.first) faceMotion()->Play(face.first, fade, face.second);
}

void Sim3DChara::SetMotionWithTalk(Motion motion, float fade) {
    SetMotion(motion, fade);
    StartTalk(fade);
}

void Sim3DChara::StartTalk(float fade) { talk(true, fade); }
void Sim3DChara::StopTalk(float fade) { talk(false, fade); }

// Whoever lifts a trophy has only a face that shouts for joy. To talk, he takes the idle one, and keeps it afterwards.
void Sim3DChara::talk(bool talks, float fade) {
    mTalks = talks;
    if (mIsLoaded) playFace(mMotion == Motion::Torphy ? Motion::Idle : mMotion, fade);
}

void Sim3DChara::SetRandomMotion() {
    static std::minstd_rand dice{std::random_device()()};
    constexpr unsigned kMotions = unsigned(Motion::Torphy);  // all but the last one, which is for winners
    SetMotion(Motion(dice() % kMotions));
}

void Sim3DChara::NextMotion(float fade) { play(mSetting->Motions->Next(), fade); }

void Sim3DChara::StopMotionAll() {
    SetMotion(Motion::Idle, kAtOnce);
    for (auto* player : {bodyMotion(), faceMotion()})
        if (player) player->Stop();
}

Node* Sim3DChara::GiveItem(const engine::Model& item) { return rightHand() ? item.Instantiate(rightHand()) : nullptr; }

// ---- Fading

void Sim3DChara::FadeOutModel(float seconds) { TweenAlphaModel::Of(node()).FromTo(1, 0, seconds); }

float TweenAlphaModel::currentValue() const { return node().GetComponent<Sim3DChara>()->alpha(); }
void TweenAlphaModel::SetValue(const float& value) { node().GetComponent<Sim3DChara>()->SetAlpha(value); }

}  // namespace Palvo::Base::Sim3D
