#pragma once

#include "engine/Sound.h"

namespace RORUR::Sound::Voice {

// A few slots for spoken voices. Operations on a slot that is not there do nothing, or give -1, none or 0.
class Slots {
public:
    static constexpr int PLAYER_MAX = 2;
    bool Ready() const { return !node.empty(); }
    void Stop();
    void Stop(int idx);
    SoundSource* GetPlayer(int idx) const;
    float GetRms(int idx) const;  // how loud it is now
    bool IsPlaying(int idx) const;
    void Dispose();                       // stops all voices and gives up the slots for good
    static void SetVolume(float volume);  // of all voices
    static float GetVolume();

protected:
    void create(const char* name, Node* parent, int playerMax);
    int choose(int idx) const;  // the slot to play on: for -1 the first free one, or -1 when there is none

    std::vector<Handle<SoundSource>> node;  // the slots
    Handle<Node> go;                        // the node on which their sources stand
};

// Voices from cue sheets. `Play` takes a slot, or the first free one for -1. It returns the slot, or -1 when it can't play.
// With `streamingAssets`, the files come with the program and are not fetched.
class CuePlayer : public Slots {
public:
    void Initialize(Node* parent, int playerMax = PLAYER_MAX) { create("voice_source", parent, playerMax); }
    void AddCueSheet(const String& cueSheetName, bool streamingAssets = false);
    void RemoveCueSheet(const String& cueSheetName);
    void Clear();  // removes all sheets that were added here; their voices go on
    int Play(const String& cueSheetName, int id, int idx = -1);
    int Play(const String& cueSheetName, const String& cueName, int idx = -1);

private:
    template <class Cue>
    int play(const String& sheet, const Cue& cue, int idx);
    Array<String> cueSheetList{Array<String>(0)};
};

// Voices from files of their own, "<hca>.voice". Apart from that, `Play` does the same as above.
class FilePlayer : public Slots {
public:
    void Initialize(Node* parent, int playerMax = PLAYER_MAX) { create("voice_hca_player", parent, playerMax); }
    int Play(const String& hca, int idx = -1, bool streamingAssets = false);
};

extern CuePlayer Player;
extern FilePlayer VoiceFilePlayer;

// Opens a mouth as far as a voice is loud.
class LipSync : public Component {
public:
    float rmsOffset = 0;                   // a voice that is no louder than this leaves the mouth closed
    float rmsAmp = 3;                      // multiplies how loud the voice is
    float bias = 1;                        // multiplies how far the mouth opens
    float Value() const { return value; }  // from 0, closed, to 1, open
    bool IsPlaying() const;
    void Play(int idx, bool isVoiceFile = false);
    void Stop() { source = nullptr; }
    void OnFrame() override;
    void CopyFrom(const Component& other) override;

private:
    Handle<SoundSource> source;
    float rms = 0, rms1 = 0;                     // how loud the voice was in the last two frames, the newest first
    float lipout = 0, lipout1 = 0, lipout2 = 0;  // the smoothed loudness of the last three frames, the newest first
    float open = 0;                              // seconds until a closing mouth has its full speed; .5 when it begins to close
    float value = 0;
};

}  // namespace RORUR::Sound::Voice
