#pragma once

#include "engine/Sound.h"

namespace RORUR::Sound::SE {

// Short sounds, on a fixed number of channels.
class Player {
public:
    static constexpr int CHANNEL_MAX = 8;
    static void Initialize(Node* parent, int channelNum = CHANNEL_MAX);  // to be called once
    static bool Ready();

    // `useAwb` says that the sheet also has a ".wave" file. With `streamingAssets`, its files come with the program.
    static void AddCueSheet(const String& cueSheetName, bool streamingAssets = false, bool useAwb = false);
    static void AddCueSheetPathName(const String& path, const String& cueSheetName, bool useAwb = false);  // `path` is a folder
    static void RemoveCueSheet(const String& cueSheetName);  // also stops the sounds that come from it
    static void Clear();                                     // removes all that were added here; their sounds play on

    // Plays on this channel, whatever it is doing; for -1, on the first free one. Returns the channel, or -1 when nothing plays.
    static int Play(const String& cueSheetName, int id, int channel = -1);
    static int Play(const String& cueSheetName, const String& name, int channel = -1);
    static void Stop();
    static void Stop(int channel);
    static SoundSource::Status GetStatus(int channel);
    static void SetControl(int index, const String& controlName, float val);  // `index` is a channel
    static void SetSelectorLabel(int index, const String& selector, const String& label);
    static void SetVolume(float volume);  // of all sound effects, now and later
    static void SetVolume(float volume, int channel);
    static float GetVolume();
};

}  // namespace RORUR::Sound::SE
