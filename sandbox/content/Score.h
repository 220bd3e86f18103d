#pragma once

#include "sandbox/content/Synth.h"

#include <map>
#include <optional>

namespace content {

// A piece of music as it is written in sandbox/content/scores:
//
//     tempo 116                      beats a minute, four to a bar
//     lead  horn                     who plays the tune
//     shift -5                       half tones, for all that is played
//     with  bgm_title                whose phrases are known here, too
//
//     play  theme: tune pad bass     phrases in their order, and who plays; Music.cpp has all players
//
//     phrase theme                   a line for each bar: chords | tune
//     C+Em | G4/3 C5 B4/2 E5/2       "+" gives each chord half a bar; C5/3 lasts three eighths
//     G/B  | D5/6 -/2                a G major with B in the bass; "-" is a rest
struct Score {
    static constexpr int kEighths = 8;  // of a bar

    struct Chord {
        int root, bass;          // in half tones above any A
        std::vector<int> notes;  // in half tones above the root
    };
    struct Note {
        std::optional<Pitch> pitch;  // none for a rest
        int eighths;
    };
    struct Bar {
        std::vector<Chord> chords;  // one or two
        std::vector<Note> tune;
        const Chord& chordAt(int eighth) const { return chords.size() > 1 && eighth >= kEighths / 2 ? chords[1] : chords[0]; }
    };
    struct Part {
        const std::vector<Bar>* phrase;
        std::vector<std::string> players;
    };

    explicit Score(const std::string& name);  // throws with what is wrong in it
    Score(const Score&) = delete;             // its parts point to its phrases

    double beat = .5;  // seconds
    std::string lead = "keys";
    int shift = 0;
    std::vector<Part> parts;
    std::map<std::string, std::vector<Bar>> phrases;

private:
    void readPhrases(const std::string& name);
};

// Plays the score; in Music.cpp. With Synth::loop(), the piece can be repeated without a seam.
Synth music(const Score& score);

}  // namespace content
