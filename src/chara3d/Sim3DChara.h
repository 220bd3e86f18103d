#pragma once

#include "chara3d/Figure.h"
#include "chara3d/MdlSetting.h"
#include "ui/Tween.h"

namespace Palvo::Base::Sim3D {

class Sim3DScene;

// A person on a screen: loads what he is made from, and shows what he does.
//
//     mChara = Sim3DChara::Create(MdlSettingPlayer(card, kit), bind(this, &View::OnLoaded));
//     mView->m3dModelViewport->Attach(*mChara);
class Sim3DChara : public Figure {
public:
    // `loaded` is called once, also when something of him could not be had.
    static Sim3DChara* Create(const Ref<MdlSetting>& setting, const Callback<>& loaded = {});
    // Loads a person, and shows him in place of the last one.
    void AbLoad(const Ref<MdlSetting>& setting, const Callback<>& loaded = {});
    const Ref<MdlSetting>& MdlSettings() const { return mSetting; }
    bool IsLoadFinished() const { return mIsLoaded; }
    bool IsLoadError() const { return mHasFailed; }

    // `Change(&MdlSetting::HairID, 12, done)`: the rest stays, and so does what he is doing. If the part can't be had, he
    // keeps the old one and `failed` is called instead.
    void Change(int MdlSetting::*what, int id, const Callback<>& done = {}, const Callback<>& failed = {});
    void ApplyUniform(const Callback<>& done = {});  // dresses him anew after his kit has changed

    // He goes over to another motion within some seconds. While he loads, the motion waits for him.
    void SetMotion(Motion motion, float fade = .5f);                                   // begins anew if he is doing that already
    void SetMotion(const MotionFile& body, const MotionFile& face, float fade = .5f);  // only once he is loaded
    void SetMotionWithTalk(Motion motion, float fade = .5f);
    void StartTalk(float fade = .5f);  // his face talks until StopTalk; his body goes on with what it does
    void StopTalk(float fade = .5f);
    void SetRandomMotion();
    void NextMotion(float fade = .5f);  // goes on to the next one of a series of motions
    void StopMotionAll();               // he stands and looks ahead, for a picture
    Motion GetMotion() const { return mMotion; }
    Node* GiveItem(const engine::Model& item);  // puts it into his right hand

    void FadeOutModel(float seconds = .5f);

    void OnLateFrame() override;

private:
    void addBall();
    void load(const Callback<>& done);
    void build();
    void finishHead();
    void dress();
    void startMotion(float fade);
    void play(const Act& act, float fade);
    void playFace(Motion motion, float fade);
    void talk(bool talks, float fade);
    Ref<MdlSetting> mSetting;
    Motion mMotion = Motion::None;
    Handle<MotionPlayer> mBall;
    bool mIsLoaded = false, mHasFailed = false, mTalks = false;
    bool mIsChanged = false;  // whether the setting has changed since he was built
    int mLoads = 0;           // how many loads have begun
};

// Fades a character, with all that he wears.
class TweenAlphaModel : public Tween<TweenAlphaModel, float> {
public:
    // The tween that fades this character, the same for all callers. The first call makes it, and hides him.
    static TweenAlphaModel& Of(Node& character) { return Get(character, "AlphaCtrl", 0, 1); }

    TweenAlphaModel() { mDuration = .5f; }
    float currentValue() const override;
    void SetValue(const float& value) override;
};

}  // namespace Palvo::Base::Sim3D
