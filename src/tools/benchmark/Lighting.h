#pragma once

#include "engine/space/Mesh.h"
#include "tools/benchmark/Resources.h"

namespace RORUR::Benchmark {

// Where the sun stands, by the calendar and the place on earth.
struct Sun {
    int m_Day = 80;                            // of the year, from 1
    float m_Time = 10;                         // the hour
    float m_Longitude = 135, m_Latitude = 35;  // degrees to the east and to the north
    bool m_Auto = false;                       // time goes on by itself
    float m_TimeScale = 60;                    // how many times as fast as real time

    static Vec3 SunDirection(int day, float time, float east, float north);  // x is west, y up, z south
    void Advance(float seconds);
};

// The benchmark's lights, their panels, and the shadows of the first light that casts any. Four lights can shine at once: the
// first four in the list that are on.
class LightingSettings : public Component {
public:
    // How bright a light is at an exposure value. Two calibrations have measured it: 0 is "810", any other number is "500".
    // `isContinuous`: by a curve along the measured values, and not by the nearest one below.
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
        float ev = 6;  // the exposure value, from which the calibration has worked out the intensity
        bool operator==(const Lamp&) const = default;
    };
    void SetSun();
    void SetIntencity();  // sets the chosen light, or all of them
    void SetLamps(Material& material) const;
    std::array<Ref<Material>, kShadowPasses> shadowMaterials() const;

    std::vector<Lamp> mLamps;    // the first is the sun
    std::vector<Lamp> mApplied;  // the lamps as the renderers know them
    Sun mSun;
    int mCurrent = 0;  // the lamp that the panels show and change
    bool mIsContinuous = false, mAppliesToAll = false;
};

}  // namespace RORUR::Benchmark
