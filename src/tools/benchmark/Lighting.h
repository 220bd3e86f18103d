#pragma once

#include "engine/space/Mesh.h"
#include "tools/benchmark/Resources.h"

namespace RORUR::Benchmark {

// Where the sun stands, by the calendar and the place on earth.
struct Sun {
    int m_Day = 80;
    float m_Time = 10, m_Longitude = 135, m_Latitude = 35;
    bool m_Auto = false;
    float m_TimeScale = 60;

    static Vec3 SunDirection(int day, float time, float east, float north);  // x is west, y up, z south
    void Advance(float seconds);
};

// The benchmark's lights, their panels, and the shadows of the first one that casts any. The first four that are on shine.
class LightingSettings : public Component {
public:
    static float Intencity(float ev, int calibration, bool isContinuous);

    void OnCreate() override;
    void OnFrame() override;
    void Apply();  // passes the values on to all renderers of the benchmark
    void OnLightGUI();
    void OnExposureGUI();
    void OnSunGUI();

private:
    enum Type { Directional, Point, Spot, Area };
    enum Shadows { NoShadows, Hard, Soft };
    struct Lamp {
        String name;
        int type = Point, shadows = NoShadows;
        Vec3 position = {0, 3, 0}, angles = {90, 0, 0};
        Color color;
        float intensity = 1, range = 10, spotAngle = 60;
        bool isOn = true;
        int calibration = 0;
        float ev = 6;
        bool operator==(const Lamp&) const = default;
    };
    void SetSun();
    void SetIntencity();  // sets the chosen light, or all of them
    void light(Material& material) const;
    std::array<Ref<Material>, kShadowPasses> shadowMaterials() const;

    std::vector<Lamp> mLamps, mApplied;
    Sun mSun;
    int mCurrent = 0;
    bool mIsContinuous = false, mAppliesToAll = false;
};

}  // namespace RORUR::Benchmark
