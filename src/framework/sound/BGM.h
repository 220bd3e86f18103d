#pragma once

#include "engine/Sound.h"

namespace RORUR::Sound::BGM {

// Background music: one piece at a time, or two while they cross over. Durations are seconds of game time.
class Player {
public:
    static constexpr float DefaultDuration = 1;
    // To be called once. GetSpectrum works only with `isUseAnalyzer`, and then gives the levels of `analyzeBands` bands.
    static void Initialize(Node* parent, bool isUseAnalyzer = false, int analyzeBands = 8, bool loop = true);
    static bool Ready();
    static bool Playing();

    // Music that plays already goes on, unless `reset`. `cid` is the number of the cue in its sheet. With `streamingAssets`, the
    // files come with the program.
    static void Play(const String& name, bool reset = false, int cid = 0, bool streamingAssets = false);
    static void PlayPathName(const String& path, const String& name, bool reset = false, int cid = 0);  // from the folder `path`
    static void CrossFade(const String& name, float duration = DefaultDuration, bool reset = false, bool streamingAssets = false);
    static void Fade(float from, float to, float duration = DefaultDuration);
    static void Stop(bool fade = false, float duration = DefaultDuration);
    static void Clear();  // the same as Stop() without a fade

    static void SetVolume(float volume);  // of all music, now and later
    static float GetVolume();
    static std::vector<float> GetSpectrum();  // of the music that plays now; empty unless it is analysed
};

}  // namespace RORUR::Sound::BGM
