#pragma once

#include "sandbox/content/Synth.h"

#include <map>

namespace content {

inline constexpr double kForEver = 999;  // the seconds of a cue that plays until it is stopped

// The manner in which a cue is played.
inline constexpr const char* kVaried = "varied";    // a little different each time
inline constexpr const char* kWide = "wide";        // it comes from all sides
inline constexpr const char* kFanfare = "fanfare";  // music makes room for it
inline constexpr const char* kResumed = "resumed";  // it is music, which goes on where it was stopped

// Writes a cue sheet in the form that engine/Sound.h reads.
class Sheet {
public:
    struct Cue {
        int id;
        std::string name;
        const char* category = "SE";
        double seconds = 0;         // 0 for as long as its sound lasts
        const char* controls = "";  // what its volume follows: "Cheer:0.4 Excite:0"
        const char* manner = "";    // one of those above, or nothing special
        double repeatsFrom = 0;     // the second at which its repetition begins
    };
    // `sound` is the name of the samples in the sheet. Cues that sound alike share them by giving the same name.
    void add(const Cue& cue, const std::string& sound, const Synth& samples);
    enum Form { OneFile, SoundsApart };
    // The cues go into a file with the ending ".cue", and SoundsApart puts the sounds into a second one with ".wave".
    void write(const std::string& path, Form form) const;

private:
    std::string mCues;
    std::map<std::string, std::string> mSounds;
};

}  // namespace content
