#pragma once

#include "engine/Archive.h"
#include "engine/Component.h"
#include "engine/Map.h"

#include <cstring>
#include <memory>
#include <vector>

namespace engine {

inline constexpr int kSampleRate = 22050;

// A sound of one channel, with kSampleRate samples a second, which is read where it lies in its file.
class Samples {
public:
    Samples(std::string_view bytes, std::shared_ptr<const void> file, size_t repeatsFrom = 0)
        : mBytes(bytes), mFile(std::move(file)), mRepeatsFrom(repeatsFrom < size() ? repeatsFrom : 0) {}
    size_t size() const { return mBytes.size() / 2; }
    bool empty() const { return !size(); }
    size_t repeatsFrom() const { return mRepeatsFrom; }  // where it goes on after its end, when it is repeated
    size_t placeAt(size_t moment) const {                // which sample is heard after so many others, repetitions counted
        return moment < size() ? moment : mRepeatsFrom + (moment - mRepeatsFrom) % (size() - mRepeatsFrom);
    }
    float operator[](size_t at) const {  // from -1 to 1
        int16_t sample;
        std::memcpy(&sample, mBytes.data() + at * 2, 2);  // in the file, it may lie at an odd address
        return float(sample) / 32768;
    }

private:
    std::string_view mBytes;
    std::shared_ptr<const void> mFile;  // keeps the bytes in memory
    size_t mRepeatsFrom;
};

// What is special about how a cue is played.
enum class Manner : uint8_t {
    Plain,
    Varied,   // each time it sounds a little higher or lower, louder or softer
    Wide,     // a loop that the right ear hears half its length ahead, as if it came from all around
    Fanfare,  // while it is heard, the music makes room for it
    Resumed,  // endless music that goes on where it was stopped the last time
};

// A sound that can be played by its name, and how.
struct Cue {
    int id;
    String name;
    String category;  // "BGM", "SE", "AUDIENCE" or "VOICE"
    double seconds;   // how long it is heard, repeated if need be; 0: once; from 999 on: for ever
    std::shared_ptr<const Samples> samples;
    // The controls that its volume follows, each with the share of the volume that is left while the control is at 0.
    std::vector<std::pair<String, float>> controls;
    Manner manner = Manner::Plain;
};

// Cues by name and number, for all who play. A sheet is a bundle. Its asset "cues" has a line for each cue: id, name, category,
// seconds, sound, controls ("Cheer:0.4 Excite:0"), manner ("varied") and the second from which it repeats. The sounds are assets
// of the same bundle or of a second one.
class CueSheets {
public:
    static bool Has(const String& name);
    static bool Add(const String& name, const MappedArchive& cues, const MappedArchive& waves = {});  // false without any sound
    static void Remove(const String& name);
    static const Cue* Find(const String& sheet, int id);
    static const Cue* Find(const String& sheet, const String& name);
};

struct Voice;  // a sound that is being heard

}  // namespace engine

// Plays one cue at a time. Its time is that of the frames, whether there is anything to hear it with or not.
class SoundSource : public Component {
public:
    enum class Status : uint8_t { Stopped, Preparing, Playing, PlayEnd, Error };

    String cueSheet;
    bool loop = false;  // repeats even a cue that would end by itself
    void Play(int id);
    void Play(const String& name);
    void Stop();
    Status status() const { return mStatus; }

    float volume() const { return mVolume; }
    void SetVolume(float volume);
    void SetControl(const String& name, float value);                    // from 0 to 1; cues can make their sound depend on it
    void SetSelectorLabel(const String& selector, const String& label);  // plays "cue@label" instead, where the sheet has it

    float Level() const;  // how loud it is now: the root of the mean square
    std::vector<float> Spectrum(int bands) const;

    static void SetCategoryVolume(const String& category, float volume);
    static float CategoryVolume(const String& category);
    static void Rewind(const String& cue);  // lets a resumed cue begin anew the next time

    void OnFrame() override;
    void OnPause(bool paused) override;
    void OnDestroy() override { Stop(); }

private:
    void play(const engine::Cue* cue);
    void addVoice(const engine::Cue& cue, double speed);
    void apply();  // passes the volume on to the sound that is heard
    float controlledVolume() const;
    std::vector<float> heardNow() const;  // the samples of this moment and the next few

    Status mStatus = Status::Stopped;
    float mVolume = 1;
    double mTime = 0;  // seconds that it has been played
    Map<String, float> mControls;
    std::vector<std::pair<String, float>> mFollowed;  // the `controls` of its cue
    float mStrength = 1;                              // how loud it is this time, when the cue is varied
    float mRisen = 1;                                 // the share of its volume that a resumed cue has come back to
    String mResumed;                                  // the name of the cue whose place is remembered, or none
    String mLabel;
    String mCategory;
    double mDuration = 0;  // seconds that it plays in all, or INFINITY
    std::shared_ptr<const engine::Samples> mSamples;
    std::shared_ptr<engine::Voice> mVoice;
};

// What sounds are heard with. Without it everything plays unheard.
class Speaker {
public:
    static bool Open();
    // Where no device could be opened, or its sound server has ended since, this tries again; music and other loops are heard
    // from then on. To be called about once a second.
    static void KeepOpen();
    static void Pause(bool paused);
};
