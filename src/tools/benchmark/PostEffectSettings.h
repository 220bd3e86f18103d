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
    void LoadEffect(int effect, const String& setting);  // "Low", "Middle", "High" or "Preset"
    void Apply();

    static constexpr int kEffects = 4;
    Handle<PostEffects> mEffects;  // what is drawn
    Handle<PostEffects> mWanted;   // what each effect is set to while it is on
    bool mIsEnabled[kEffects] = {};
    int mSelected = 0;  // the effect that can be set now
    int mPressed = 0;   // the button that was last pressed for its setting; 0 for none
};

// Lets smoke throw shadows on itself. A camera on its node, which looks down on the smoke, draws how much of it lies at which
// depth. The smoke's shader reads that from two textures, which are called Fourier opacity maps.
class FOMManager : public Component {
public:
    bool m_FOMDebug = false;  // the smoke shows the first of these textures
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Handle<Camera> mCamera;
    Ref<engine::Texture> mTextures[2];
};

}  // namespace RORUR::Benchmark
