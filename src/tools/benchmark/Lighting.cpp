#include "tools/benchmark/Lighting.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/space/Vectors.h"
#include "tools/debug/FitGUI.h"

#include <unordered_set>

namespace RORUR::Benchmark {
namespace {

namespace FitGUI = Common::FitGUI;
using engine::kDegreesPerRadian;

// How bright a light is at each exposure value (EV), as two calibrations have measured it: "810" and "500".
constexpr float kLeastEv = 6, kMostEv = 10;
constexpr struct {
    float steps[5];       // for each whole EV
    float slope, offset;  // of the curve between them, over the logarithm of the EV
} kCalibrations[] = {{{.87f, .63f, .48f, .33f, .24f}, -1.234f, 3.0554f}, {{.69f, .5f, .37f, .27f, .07f}, -1.15f, 2.7519f}};

constexpr int kShiningLamps = 4;
constexpr float kShadowDarkness = .4f;
constexpr float kPenumbra = .06f;  // a soft shadow is cast from several places, this far apart for each metre to the lamp
constexpr float kTimeZone = 135;   // the degree of longitude by whose sun the clock goes
constexpr float kDegreesAnHour = 15;

// A text that is no number changes nothing.
void numberField(const String& name, float& value) {
    String shown = Format::number(value);
    String typed = FitGUI::TextFieldLabel(name, shown, 80);
    if (auto number = Format::toReal(typed); number && typed != shown) value = float(*number);
}

void threeFields(const String& name, const char* letters, float& a, float& b, float& c) {
    for (int i = 0; float* value : {&a, &b, &c}) {
        if (i > 0) FitGUI::Beside();
        numberField(name + String(letters + i, 1), *value);
        ++i;
    }
}

float slider(const String& name, float value, float min, float max) {
    FitGUI::Label(Format::text("{0} {1:0.#}", name, value), 180);
    FitGUI::Beside();
    return FitGUI::HorizontalSlider(name, value, min, max);
}

}  // namespace

// The sun's declination and the equation of time are sums of waves over the year, as almanacs give them.
Vec3 Sun::SunDirection(int day, float time, float east, float north) {
    using std::cos, std::sin;
    double w = .017214207 * (day + .5);  // how much of the year has passed, as an angle
    double latitude = north / kDegreesPerRadian;
    double declination = (.33281 - 22.984 * cos(w) - .3499 * cos(2 * w) - .1398 * cos(3 * w) + 3.7872 * sin(w) +
                             .0325 * sin(2 * w) + .07187 * sin(3 * w)) /
                         kDegreesPerRadian;
    double sundialAhead =  // how many hours a sundial is ahead of a clock
        .0072 * cos(w) - .0528 * cos(2 * w) - .0012 * cos(3 * w) - .1229 * sin(w) - .1565 * sin(2 * w) - .0041 * sin(3 * w);
    double sundial = (east - kTimeZone) / kDegreesAnHour + time + sundialAhead;
    double sinceNoon = (sundial * kDegreesAnHour - 180) / kDegreesPerRadian;  // as an angle
    double up = sin(latitude) * sin(declination) + cos(latitude) * cos(declination) * cos(sinceNoon);
    double west = cos(declination) * sin(sinceNoon);
    double south = (up * sin(latitude) - sin(declination)) / cos(latitude);
    return {float(west), float(up), float(south)};
}

void Sun::Advance(float seconds) {
    m_Time += seconds * m_TimeScale / 3600;
    if (m_Time < 24) return;
    m_Time -= 24;
    m_Day = m_Day % 365 + 1;
}

float LightingSettings::Intencity(float ev, int calibration, bool isContinuous) {
    auto& curve = kCalibrations[calibration == 0 ? 0 : 1];
    ev = std::clamp(ev, kLeastEv, kMostEv);
    return isContinuous ? curve.slope * std::log(ev) + curve.offset : curve.steps[int(ev - kLeastEv)];
}

void LightingSettings::OnCreate() {
    constexpr int k810 = 0;
    constexpr bool kInWholeSteps = true;
    mLamps = {{.name = "Sun",
        .type = Directional,
        .shadows = Hard,
        .position = {0, 20, 0},
        .intensity = Intencity(kLeastEv, k810, !kInWholeSteps)}};
    SetSun();
}

void LightingSettings::SetSun() {
    Vec3 direction = Sun::SunDirection(mSun.m_Day, mSun.m_Time, mSun.m_Longitude, mSun.m_Latitude);
    float distance = mLamps[0].position.length();  // stays as the developer has set it
    mLamps[0].position = direction * distance;
    mLamps[0].angles = engine::anglesOf(-direction);
}

void LightingSettings::OnFrame() {
    if (mSun.m_Auto) {
        mSun.Advance(Clock::deltaTime());
        SetSun();
    }
    if (mLamps != mApplied) Apply();
}

// A mesh has its own part, and one for each pass of its shadow. Where there is no shadow, these get nullptr as material, and
// draw nothing. If the list simply ended, they would use its last material, and draw the mesh itself again.
void LightingSettings::Apply() {
    mApplied = mLamps;
    auto shadows = shadowMaterials();
    std::unordered_set<Material*> lit;
    for (auto* renderer : node().GetComponentsInChildren<MeshRenderer>(Node::kWithInactive)) {
        if (renderer->node().layer() == kTransparentFX) continue;  // smoke isn't lit and casts no shadow

        Ref<Material> own = renderer->materials[0];
        bool isNew = lit.insert(own.get()).second;  // many copies share a material
        if (isNew) SetLamps(*own);

        bool isGround = renderer->node().name() == "ground";  // where the shadows fall; it has none itself
        renderer->materials = {own};
        for (auto& shadow : shadows) renderer->materials.add(isGround ? nullptr : shadow);
    }
}

// The shader takes three colours for each lamp: its place, with its range, which is 0 for a sun; the way in which it shines, with
// the cosine at which its cone ends; and its light.
void LightingSettings::SetLamps(Material& material) const {
    auto shining = Array<Lamp>(mLamps.begin(), mLamps.end()).where([](auto& lamp) { return lamp.isOn; });
    for (int i = 0; i < kShiningLamps; ++i) {
        Lamp lamp = i < shining.size() ? shining[i] : Lamp{.intensity = 0};
        Vec3 at = lamp.position;
        float range = lamp.type == Directional ? 0 : lamp.range;
        Vec3 way = Quat::euler(lamp.angles) * Vec3(0, 0, 1);

        float cone = -1;                  // shines all around
        if (lamp.type == Area) cone = 0;  // shines to the front
        if (lamp.type == Spot) cone = std::cos(lamp.spotAngle / 2 / kDegreesPerRadian);

        material.SetColor(Format::text("_Place{0}", i), {at.x, at.y, at.z, range});
        material.SetColor(Format::text("_Way{0}", i), {way.x, way.y, way.z, cone});
        material.SetColor(Format::text("_Light{0}", i), lamp.color * Color{lamp.intensity, lamp.intensity, lamp.intensity, 1});
    }
}

// A soft shadow is several faint ones, from a little apart.
std::array<Ref<Material>, kShadowPasses> LightingSettings::shadowMaterials() const {
    std::array<Ref<Material>, kShadowPasses> passes;
    auto lamp = std::ranges::find_if(mLamps, [](auto& lamp) { return lamp.isOn && lamp.shadows != NoShadows; });
    if (lamp == mLamps.end()) return passes;

    Vec3 from = lamp->type == Directional ? Quat::euler(lamp->angles) * Vec3(0, 0, -1) : lamp->position;
    if (from.y <= 0) return passes;  // it shines from below

    constexpr Vec3 kApart[kShadowPasses] = {{0, 0, 0}, {1, 0, 0}, {0, 0, 1}};
    int count = lamp->shadows == Soft ? kShadowPasses : 1;
    for (int i = 0; i < count; ++i) {
        Vec3 place = from + kApart[i] * kPenumbra * from.length();
        auto& pass = passes[size_t(i)] = New<Material>();
        pass->shader = "Benchmark/Shadow";
        pass->transparent = true;
        pass->SetColor("_Color", {0, 0, 0, kShadowDarkness / float(count)});
        float w = lamp->type == Directional ? 0 : 1;  // 0: not a place, but a direction
        pass->SetColor("_From", {place.x, place.y, place.z, w});
    }
    return passes;
}

void LightingSettings::OnLightGUI() {
    auto names = Array<Lamp>(mLamps.begin(), mLamps.end()).map([](auto& lamp) { return lamp.name; });
    int chosen = FitGUI::DropDown("Light", mCurrent, names);
    if (chosen != mCurrent) {
        mCurrent = chosen;
        SetIntencity();  // "Continuous" may have been switched since this light was set
    }

    if (FitGUI::Button("Add Light", 200, 44)) {
        mCurrent = int(mLamps.size());
        mLamps.push_back({Format::text("NewLight_{0}", mCurrent)});
    }

    Lamp& lamp = mLamps[size_t(mCurrent)];
    FitGUI::Beside();
    if (FitGUI::Button("Random Color", 200, 44)) lamp.color = randomColor();
    FitGUI::Beside();
    lamp.isOn = FitGUI::Toggle(lamp.isOn, "Enable");
    lamp.type = FitGUI::SelectionGrid(lamp.type, {"Directional", "Point", "Spot", "Area"}, 4);
    lamp.shadows = FitGUI::SelectionGrid(lamp.shadows, {"None", "Hard", "Soft"}, 3);

    threeFields("Color", "RGB", lamp.color.r, lamp.color.g, lamp.color.b);
    threeFields("Position", "XYZ", lamp.position.x, lamp.position.y, lamp.position.z);
    threeFields("Rotation", "XYZ", lamp.angles.x, lamp.angles.y, lamp.angles.z);

    if (lamp.type != Directional) numberField("Range", lamp.range);
    if (lamp.type == Spot) numberField("SpotAngle", lamp.spotAngle);
}

void LightingSettings::OnExposureGUI() {
    Lamp& lamp = mLamps[size_t(mCurrent)];
    auto before = std::tuple(lamp.calibration, lamp.ev, mIsContinuous);
    FitGUI::Label(lamp.name);
    lamp.calibration = FitGUI::SelectionGrid(lamp.calibration, {"810", "500"}, 2);
    mIsContinuous = FitGUI::Toggle(mIsContinuous, "Continuous");
    FitGUI::Beside();
    mAppliesToAll = FitGUI::Toggle(mAppliesToAll, "All lights");
    lamp.ev = FitGUI::HorizontalSlider("EV", lamp.ev, kLeastEv, kMostEv);
    if (!mIsContinuous) lamp.ev = std::round(lamp.ev);
    float magnification = std::exp2(8 - lamp.ev);  // each EV halves it; it is 1 at 8
    FitGUI::Label(Format::text("倍率:x{0}\nEV(露出):{1}\nIntencity:{2}", magnification, lamp.ev, lamp.intensity));
    if (before != std::tuple(lamp.calibration, lamp.ev, mIsContinuous)) SetIntencity();
}

void LightingSettings::SetIntencity() {
    Lamp& lamp = mLamps[size_t(mCurrent)];
    for (Lamp& other : mLamps) {
        if (&other != &lamp && !mAppliesToAll) continue;
        other.calibration = lamp.calibration;
        other.ev = lamp.ev;
        other.intensity = Intencity(lamp.ev, lamp.calibration, mIsContinuous);
    }
}

void LightingSettings::OnSunGUI() {
    auto before = std::tuple(mSun.m_Day, mSun.m_Time, mSun.m_Longitude, mSun.m_Latitude);
    mSun.m_Day = int(slider("Day", float(mSun.m_Day), 1, 365));
    mSun.m_Time = slider("Time", mSun.m_Time, 0, 24);
    mSun.m_Longitude = slider("Longitude", mSun.m_Longitude, -180, 180);
    mSun.m_Latitude = slider("Latitude", mSun.m_Latitude, -89, 89);  // at a pole, SunDirection() would divide by 0
    mSun.m_TimeScale = slider("Time scale", mSun.m_TimeScale, 1, 7200);
    mSun.m_Auto = FitGUI::Toggle(mSun.m_Auto, "Auto");
    if (before != std::tuple(mSun.m_Day, mSun.m_Time, mSun.m_Longitude, mSun.m_Latitude)) SetSun();
}

}  // namespace RORUR::Benchmark
