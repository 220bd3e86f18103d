#include "tools/benchmark/PostEffectSettings.h"

#include "engine/Format.h"
#include "engine/space/Mesh.h"
#include "tools/benchmark/Resources.h"
#include "tools/debug/FitGUI.h"

namespace RORUR::Benchmark {
namespace {

namespace FitGUI = Common::FitGUI;

enum Effect { Bloom, ColorCorrection, Tonemapping, Vignette };
constexpr const char* kEffectNames[] = {"Bloom", "ColorCorrection", "Tonemapping", "Vignette"};
constexpr const char* kSettingNames[] = {"----", "Low", "Middle", "High"};

// What a preset sets in each effect, and the value with which the effect changes nothing.
constexpr struct {
    Effect effect;
    const char* name;  // in a preset
    float PostEffects::*value;
    float whenOff;
} kFields[] = {
    {Bloom, "intensity", &PostEffects::bloom, 0},
    {Bloom, "threshold", &PostEffects::threshold, .9f},
    {ColorCorrection, "saturation", &PostEffects::saturation, 1},
    {ColorCorrection, "contrast", &PostEffects::contrast, 1},
    {Tonemapping, "exposureAdjustment", &PostEffects::exposure, 1},
    {Vignette, "intensity", &PostEffects::vignette, 0},
};

constexpr float kExposureMin = .001f, kExposureMax = 10000;  // on the first slider for the exposure
constexpr float kBrightMin = 15.625f, kBrightMax = 32000;    // on the second one

constexpr int kMapSize = 512;                   // pixels
constexpr float kMapReach = 6, kMapDepth = 16;  // metres

// A text field and two sliders for the same exposure. The first slider reaches all exposures, by their logarithm; the second only
// bright ones, from the brightest down.
float exposureControl(float exposure) {
    String shown = Format::number(exposure);
    String typed = FitGUI::TextFieldLabel("Tonemap:", shown, 120);
    if (typed != shown) return float(Format::toReal(typed).value_or(0));
    FitGUI::Beside();
    float power = std::log10(std::max(exposure, kExposureMin));
    float moved = FitGUI::HorizontalSlider("Exposure", power, std::log10(kExposureMin), std::log10(kExposureMax));
    if (moved != power) return std::pow(10.f, moved);
    float bright = std::clamp(exposure, kBrightMin, kBrightMax);
    moved = FitGUI::HorizontalSlider("Bright exposure", bright, kBrightMax, kBrightMin);
    return moved == bright ? exposure : moved;
}

}  // namespace

void PostEffectSettings::OnCreate() {
    mEffects = node().AddComponent<PostEffects>();
    mWanted = Node::Create("Wanted", &node())->AddComponent<PostEffects>();
    Apply();
}

void PostEffectSettings::OnGUI() {
    int selected = FitGUI::DropDown("Effect", mSelected, {std::begin(kEffectNames), std::end(kEffectNames)});
    if (selected != mSelected) mPressed = 0;
    mSelected = selected;
    int pressed =
        FitGUI::SelectionGrid(mPressed, {std::begin(kSettingNames), std::end(kSettingNames)}, int(std::size(kSettingNames)));
    bool isNew = pressed > 0 && pressed != mPressed;  // 0 is "----", which loads nothing
    mPressed = pressed;
    if (isNew) LoadEffect(mSelected, kSettingNames[pressed]);
    mIsEnabled[mSelected] = FitGUI::Toggle(mIsEnabled[mSelected], "Enable");
    if (mSelected == Tonemapping) mWanted->exposure = exposureControl(mWanted->exposure);
    Apply();
}

void PostEffectSettings::LoadPreset() {
    for (int effect = 0; effect < kEffects; ++effect) LoadEffect(effect, "Preset");
    mPressed = 0;
    Apply();
}

void PostEffectSettings::LoadEffect(int effect, const String& setting) {
    auto preset = loadPreset(setting + "_" + kEffectNames[effect]);
    if (!preset) return;
    mIsEnabled[effect] = (*preset)["m_ComponentEnabled"]->GetBool();

    PostEffects& wanted = *mWanted;
    for (auto& field : kFields) {
        if (field.effect != effect) continue;
        auto value = (*preset)["m_JsonData"]->Find(field.name);
        if (value) wanted.*field.value = float(value->GetDouble());
    }
}

void PostEffectSettings::Apply() {
    PostEffects& drawn = *mEffects;
    PostEffects& wanted = *mWanted;
    for (auto& field : kFields) drawn.*field.value = mIsEnabled[field.effect] ? wanted.*field.value : field.whenOff;
    mEffects->SetEnabled(std::ranges::count(mIsEnabled, true) > 0);
}

String PostEffectSettings::OutputLog() const {
    String lines = "";
    for (int i = 0; i < kEffects; ++i) lines += Format::text("{0}:{1}\n", kEffectNames[i], mIsEnabled[i] ? "True" : "False");
    return lines;
}

void FOMManager::OnCreate() {
    mCamera = node().AddComponent<Camera>();
    mCamera->SetEnabled(false);  // draws only when OnLateFrame calls Render()
    mCamera->layers = 1 << kTransparentFX;
    mCamera->orthographic = true;
    mCamera->orthographicSize = kMapReach;
    mCamera->farPlane = kMapDepth;
    for (auto& texture : mTextures) texture = engine::Texture::target(kMapSize, kMapSize);
}

void FOMManager::OnLateFrame() {
    std::vector<Material*> smokes;
    for (auto* renderer : node().parent()->GetComponentsInChildren<MeshRenderer>())
        if (renderer->node().layer() == kTransparentFX) smokes.push_back(renderer->materials[0].get());
    if (smokes.empty()) return;

    // Leads from the world into the maps: x and y go from 0 to 1 across a texture, whose first row is on top, and z goes from 0
    // to 1 with the depth.
    Vec3 toMap = {.5f / kMapReach, -.5f / kMapReach, 1 / kMapDepth};
    Matrix m = Matrix::of({.5f, .5f, 0}, {}, toMap) * node().world().inverse();
    // A row of the matrix, whose columns are m.x, m.y, m.z and m.origin.
    auto row = [&m](float Vec3::*axis) { return Color{m.x.*axis, m.y.*axis, m.z.*axis, m.origin.*axis}; };

    // `term` is the term of the Fourier series that the shader draws; 0 when it reads them all.
    auto setShader = [&](const char* shader, int term) {
        for (Material* smoke : smokes) {
            smoke->shader = shader;
            smoke->additive = term > 0;
            smoke->SetFloat("_FOMTerm", float(term));
            smoke->SetFloat("_FOMDebug", m_FOMDebug);
            smoke->SetColor("_FOMRow0", row(&Vec3::x));
            smoke->SetColor("_FOMRow1", row(&Vec3::y));
            smoke->SetColor("_FOMRow2", row(&Vec3::z));
            smoke->SetTexture("_FOMTex1", mTextures[0]);
            smoke->SetTexture("_FOMTex2", mTextures[1]);
        }
    };

    for (int term : {1, 2}) {
        setShader("Benchmark/SmokeDensity", term);
        mCamera->target = mTextures[term - 1];
        mCamera->Render();
    }
    setShader("Benchmark/Smoke", 0);  // as the benchmark's own camera draws it
}

}  // namespace RORUR::Benchmark
