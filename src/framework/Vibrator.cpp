/*
 * Brings each kind of vibration down to one waveform, whose times and strengths belong together by
 * index. The switch is checked only where a waveform starts, so cancelling also works when
 * vibration is off.
 */
#include "framework/Vibrator.h"

#include "engine/device/Services.h"

namespace RORUR::Vibrator {

static bool gIsEnabled = true;
static engine::Vibrator* vibrator() { return engine::Device::get().vibrator(); }

// Begins with a rest of no length, since a device without strengths takes the first time for a rest.
SineWave::SineWave(const std::function<float(float)>& curve, int64_t milliseconds, int steps) : timings{0}, amplitudes{0} {
    // The curve is asked at the end of each step: 1000 ms in 4 steps gives 0.25, 0.5, 0.75 and 1.
    // The division drops the remainder, so 100 ms in 3 steps lasts 99.
    for (int i = 1; i <= steps; ++i) {
        int64_t step = milliseconds / steps;
        timings.add(step);
        // A curve that leaves its range is held at the bounds: 1.2 would give 306 and becomes 255.
        amplitudes.add(int(std::clamp(curve(float(step * i) / float(milliseconds)) * 255, 0.f, 255.f)));
    }
}

bool Manager::isEnable() { return gIsEnabled; }

void Manager::SetIsEnable(bool enable) {
    gIsEnabled = enable;
    if (!enable) cancel();
}

void Manager::createCommon(CommonType type) {
    constexpr int kFull = 255;                // the greatest strength
    constexpr int kShort = 150, kLong = 400;  // milliseconds
    constexpr int kRest = 100;                // milliseconds
    if (type == CommonType::TWICE) createWaveform({0, kShort, kRest, kLong}, {0, kFull, 0, kFull});
    else createOneShot(kLong, kFull);
}

void Manager::createOneShot(int64_t milliseconds, int amplitude) { createWaveform({0, milliseconds}, {0, amplitude}); }

void Manager::createWaveform(const Array<int64_t>& timings, const Array<int>& amplitudes, int repeat) {
    if (gIsEnabled && vibrator()) vibrator()->vibrate(timings, vibrator()->hasStrengths() ? amplitudes : nullptr, repeat);
}

void Manager::cancel() {
    if (vibrator()) vibrator()->cancel();
}

}  // namespace RORUR::Vibrator
