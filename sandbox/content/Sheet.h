#pragma once

#include "sandbox/content/Synth.h"

#include <map>

namespace content {

inline constexpr double kForEver = 999;

// Writes a cue sheet in the form that engine/Sound.h reads.
class Sheet {
public:
    void add(int id, const std::string& name, const char* category, double seconds, const std::string& sound,
        const Synth& samples, const char* controls = "");
    void write(const std::string& path, bool apart) const;  // the sounds in a file of their own, or in that of the cues

private:
    std::string mCues;
    std::map<std::string, std::string> mSounds;
};

}  // namespace content
