#pragma once

#include "engine/Callback.h"
#include "framework/scene/Attribute.h"

namespace Palvo::Transition {

// The usual transition: the views of the screen that is left play themselves out.
class Manager : public Component, public RORUR::Scene::ITransition {
public:
    bool IsDone() const override { return isDoneAnim && isDoneBG; }
    Node& gameObject() override { return node(); }
    bool IsStable() const override { return isStable; }
    void SetIsStable(bool stable) override { isStable = stable; }
    void Play(bool forward) override;  // `forward`: the old screen leaves; otherwise, the new one has come

private:
    bool isDoneAnim = true, isDoneBG = true;
    bool isStable = true;  // serves one change of the screen after the other
};

// A black sheet that comes before the change and goes after it, for the changes that ask for it.
class Fade : public Component, public RORUR::Scene::ITransition {
public:
    static constexpr float TIME = 0.25f;
    static Fade* Create();

    bool IsDone() const override { return mRun.done && isDoneAnim; }
    Node& gameObject() override { return node(); }
    bool IsStable() const override { return isStable; }
    void SetIsStable(bool stable) override { isStable = stable; }
    void Play(bool forward) override;  // `forward`: the sheet comes; otherwise, it goes

    Callback<> onDone;  // called at the end of a fade that took time
    void Run(Color from, Color to, float time);
    void Pause() { mRun.pause = true; }
    void Play() { mRun.pause = false; }  // only ends a Pause()
    void SetColor(Color color);
    Color GetColor() const;
    void OnCreate() override;
    void OnFrame() override;

private:
    struct {
        Color from, to;
        float time = 0, elapsed = 0;
        bool done = true, pause = false;
    } mRun;
    bool isDoneAnim = true;
    bool isStable = false;  // made for one change of the screen, and destroyed after it
};

}  // namespace Palvo::Transition
