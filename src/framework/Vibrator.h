#pragma once

#include "engine/Array.h"

#include <functional>

namespace RORUR::Vibrator {

// A vibration in equal steps. It needn't be a sine: any curve gives strengths from 0 to 1 for times from 0 to 1.
struct SineWave {
    SineWave(const std::function<float(float)>& curve, int64_t milliseconds, int steps);
    Array<int64_t> timings;
    Array<int> amplitudes;
};

// Does nothing on a device that can't vibrate; without control over strengths it vibrates at its own.
class Manager {
public:
    enum class CommonType : int { TWICE = 1011, ONCE = 4095 };  // developers choose them by these numbers

    static bool isEnable();
    static void SetIsEnable(bool enable);  // switching it off also ends a vibration that goes on

    static void createCommon(CommonType type);
    static void createOneShot(int64_t milliseconds, int amplitude);  // the amplitude is from 0 to 255
    // Each of the times, in milliseconds, has its strength. A device without strengths rests and vibrates in turn. From the index
    // `repeat` on it repeats until it is cancelled; -1: it plays once.
    static void createWaveform(const Array<int64_t>& timings, const Array<int>& amplitudes, int repeat = -1);
    static void createWaveform(const SineWave& wave, int repeat = -1) { createWaveform(wave.timings, wave.amplitudes, repeat); }
    static void cancel();
};

}  // namespace RORUR::Vibrator
