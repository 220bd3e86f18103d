#pragma once

#include "engine/space/Camera.h"
#include "engine/space/PostEffects.h"

namespace RORUR::Benchmark {

// Switches the effects of the camera on its node, one by one or by presets.
class PostEffectSettings : public Component {
public:
    void OnCreate() override;
    void OnGUI();
    void LoadPreset();  // loads the stored preset of each effect
    String OutputLog() const;

private:
    void LoadPreset(int effect, const String& setting);
    void Apply();

    static constexpr int kEffects = 4;
    Handle<PostEffects> mEffects;  // what is drawn
    Handle<PostEffects> mWanted;   // what each effect is set to while it is on
    bool mIsEnabled[kEffects] = {};
    int mSelected = 0, mPreset = 0;
};

// Draws the smoke as the camera on its node sees it into Fourier opacity maps, from which the smoke shades itself.
class FOMManager : public Component {
public:
    bool m_FOMDebug = false;
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Handle<Camera> mCamera;
    Ref<engine::Texture> mTextures[2];
};

}  // namespace RORUR::Benchmark
