#pragma once

#include "sandbox/content/Synth.h"

#include <map>

namespace content {

inline constexpr double kForEver = 999;

// Writes a cue sheet in the form that engine/Sound.h reads.
class Sheet {
public:
    struct Cue {
        int id;
        std::string name;
        const char* category = "SE";
        double seconds = 0;         // 0: as long as its sound
        const char* controls = "";  // that its volume follows
        const char* manner = "";    // "varied" or "wide"
    };
    // Cues that share a sound name the same one.
    void add(const Cue& cue, const std::string& sound, const Synth& samples);
    void write(const std::string& path, bool apart) const;  // the sounds in a file of their own, or in that of the cues

private:
    std::string mCues;
    std::map<std::string, std::string> mSounds;
};

}  // namespace content
