// The band that plays the scores.
#include "sandbox/content/Score.h"

#include <algorithm>
#include <stdexcept>

namespace content {
namespace {

constexpr int kOctave = 12;

// Who can lead, or take over the tune for a phrase. A struck note rings on, the others end when the next one begins.
constexpr struct Lead {
    std::string_view name;
    Synth::Timbre timbre;
    bool isStruck;
    double volume, attack;
    double length;  // times what is written
} kLeads[] = {
    {"keys", Synth::Keys, true, .2, .008, 1.6},
    {"musicbox", Synth::Harp, true, .2, .003, 2.5},
    {"flute", Synth::Triangle, false, .15, .05, .97},
    {"reed", Synth::Reed, false, .15, .035, .97},
    {"bassoon", Synth::Reed, false, .24, .015, .6},
    {"horn", Synth::Horn, false, .18, .04, .95},
    {"strings", Synth::Strings, false, .17, .09, 1.04},
};

// What bass and chords play in the eighths of a bar, which never begins with -:
// 1 5 8    the bass note of the chord, its fifth or its octave
// a b c d  a note of the chord, counted from below
// *        the whole chord
// -        the last one rings on, or is struck again with a new chord
// .        silence
constexpr struct Figure {
    std::string_view name, bar;
    Synth::Timbre timbre;
    bool isStruck;
    double volume, attack;
    double length = 1;  // times what is written
} kFigures[] = {
    {"bass", "1--15---", Synth::Soft, true, .17, .008, 1.4},
    {"long-bass", "1-------", Synth::Soft, true, .15, .02, 1.3},
    {"half-bass", "1---5---", Synth::Soft, true, .17, .01, 1.3},
    {"march-bass", "1-5-1-5-", Synth::Soft, true, .17, .008, 1.2},
    {"short-bass", "1...5...", Synth::Soft, true, .25, .005, 1},
    {"fast-bass", "11811181", Synth::Soft, true, .17, .005, 1.3},
    {"pad", "*-------", Synth::Strings, false, .045, .25, 1.1},
    {"harp", "abcdcbcb", Synth::Harp, true, .1, .003, 3},
    {"slow-harp", "a-c-d-c-", Synth::Harp, true, .11, .003, 2.5},
    {"piano", "*--*--*-", Synth::Keys, true, .065, .006, 1.5},
    {"chops", "..*...*.", Synth::Harp, true, .2, .003, .8},
    {"guitar", ".*.*.*.*", Synth::Harp, true, .15, .003, .8},
    {"pulse", "********", Synth::Harp, true, .12, .003, .7},
    {"brass", "*..*..*.", Synth::Horn, false, .08, .02, .7},
    {"tutti", "*-------", Synth::Horn, false, .08, .03, .95},
};

// A bar of drums in sixteenths: x is a stroke, o a soft one.
constexpr struct Drums {
    std::string_view name, low, high, cymbal;
    std::string_view lastHigh = high;  // at the end of a phrase
} kDrums[] = {
    {"march", "x.......x.o.....", "....x..o....x.oo", "..o...o...o...o.", "....x..ox.o.xxxx"},
    {"groove", "x.....o.x.......", "....x.......x...", "o.o.o.o.o.o.o.o.", "....x.......x.oo"},
    {"light", "o.......o.o.....", "................", "..o...o...o...o."},
    {"chase", "x..o..x.x..o..x.", "....x.......x...", "x.o.x.o.x.o.x.o.", "....x.......xoxx"},
    {"tick", "................", "................", "x...o...x...o..."},
    {"clock", "................", "................", "o.......o......."},
    {"heart", "x.o.............", "................", "................"},
};

template <class Row, size_t N>
const Row* find(const Row (&rows)[N], std::string_view name) {
    const Row* row = std::ranges::find(rows, name, &Row::name);
    return row == std::end(rows) ? nullptr : row;
}

class Band {
public:
    explicit Band(const Score& score) : mScore(score), mEighth(score.beat / 2), mSong(lengthOf(score)) {
        mLead = find(kLeads, score.lead);
        if (!mLead) throw std::runtime_error("nobody plays the " + score.lead);
    }

    Synth play() {
        for (auto& [phrase, players] : mScore.parts) {
            for (const Score::Bar& bar : *phrase) {
                bool isLast = &bar == &phrase->back();
                for (auto& player : players) perform(player, bar, isLast);
                mAt += Score::kEighths * mEighth;
            }
        }
        constexpr double kEcho = .3;  // the share of the sound that comes back from the walls
        return mSong.hall(kEcho);
    }

private:
    static double lengthOf(const Score& score) {
        size_t bars = 0;
        for (auto& part : score.parts) bars += part.phrase->size();
        return double(bars) * Score::kEighths * score.beat / 2;
    }

    enum Voice { First, Second };

    void perform(const std::string& player, const Score::Bar& bar, bool isLast) {
        if (player == "tune") sing(bar, *mLead, First);
        else if (player == "second") sing(bar, *mLead, Second);
        else if (auto* soloist = find(kLeads, player)) sing(bar, *soloist, First);
        else if (auto* figure = find(kFigures, player)) accompany(*figure, bar);
        else if (auto* drums = find(kDrums, player)) beat(*drums, isLast);
        else throw std::runtime_error("nobody plays " + player);
    }

    // ---- The tune, and a second voice that follows it in thirds and sixths

    void sing(const Score::Bar& bar, const Lead& singer, Voice voice) {
        constexpr double kSecondVolume = .6;  // times that of the first voice
        int eighth = 0;
        for (auto& [pitch, length] : bar.tune) {
            if (pitch) {
                Pitch note = voice == Second ? below(*pitch, bar.chordAt(eighth)) : *pitch;
                double volume = singer.volume * accent(eighth) * (voice == Second ? kSecondVolume : 1);
                strike(eighth, length * singer.length, note.halfTones + mScore.shift, volume, singer);
            }
            eighth += length;
        }
    }

    // The next note of the chord that is at least a third lower.
    static Pitch below(Pitch pitch, const Score::Chord& chord) {
        int note = int(pitch.halfTones) - 3;
        auto isIn = [&](int other) { return (note - chord.root - other) % kOctave == 0; };
        while (std::ranges::none_of(chord.notes, isIn)) --note;
        return note;
    }

    // ---- Bass and chords

    void accompany(const Figure& figure, const Score::Bar& bar) {
        for (int eighth = 0; eighth < Score::kEighths;) {
            const Score::Chord& chord = bar.chordAt(eighth);
            // What is struck here: for a "-", which a new chord strikes again, the sign before it.
            size_t struck = size_t(eighth);
            while (figure.bar[struck] == '-') --struck;

            // It lasts as long as only "-" and the same chord follow.
            int end = eighth + 1;
            while (end < Score::kEighths && figure.bar[size_t(end)] == '-' && &bar.chordAt(end) == &chord) ++end;

            for (int note : notesOf(figure.bar[struck], chord))
                strike(eighth, (end - eighth) * figure.length, note, figure.volume * accent(eighth), figure);
            eighth = end;
        }
    }

    // All chords lie near the middle, so that one glides into the next. The bass stays where small loudspeakers can play it.
    std::vector<int> notesOf(char sign, const Score::Chord& chord) const {
        constexpr int kLowestBass = -17;          // E2, in half tones above the A below middle C
        constexpr int kLowestChord = -5;          // E3
        constexpr int kHighEnough = 4 * kOctave;  // to leave no negative remainder
        // The same note in the lowest octave that doesn't go below `lowest`.
        auto above = [&](int lowest, int note) { return lowest + (note + mScore.shift - lowest + kHighEnough) % kOctave; };
        if (sign == '.') return {};
        int bass = above(kLowestBass, chord.bass);
        if (sign == '1') return {bass};
        if (sign == '8') return {bass + kOctave};
        if (sign == '5') return {bass + fifthOf(chord)};

        std::vector<int> notes;
        for (int other : chord.notes) notes.push_back(above(kLowestChord, chord.root + other));
        std::ranges::sort(notes);
        if (sign == '*') return notes;

        // A chord of three notes has no fourth one: "d" is its first, an octave higher.
        size_t place = size_t(sign - 'a');
        return {notes[place % notes.size()] + kOctave * int(place / notes.size())};
    }

    // How far the note for the fifth lies above the bass. Where the bass isn't the root, it is the next best note of the chord.
    static int fifthOf(const Score::Chord& chord) {
        for (int above : {7, 5, 8, 9})  // half tones: the fifth, the fourth, the minor and the major sixth
            for (int other : chord.notes)
                if ((chord.bass + above - chord.root - other) % kOctave == 0) return above;
        return kOctave;
    }

    template <class Player>
    void strike(double eighth, double eighths, Pitch pitch, double volume, const Player& player) {
        double at = mAt + eighth * mEighth;
        double length = eighths * mEighth;
        if (player.isStruck) mSong.tone(at, length, pitch, volume, player.timbre, player.attack);
        else mSong.held(at, length, pitch, volume, player.timbre, player.attack);
    }

    // The first beat of a bar is the loudest, and the third is louder than those between.
    static double accent(double eighth) { return eighth == 0 ? 1 : eighth == Score::kEighths / 2 ? .93 : .85; }

    // ---- Drums

    // The low drum is a falling tone with a click, the high one a noise with a short tone, and the cymbal a high hiss.
    // Their arguments: slide(at, length, from, to, volume), with from and to in half tones above the A below middle C, and
    // noise(at, length, hertz, breadth, volume, attack), which is the more a tone, the lower its breadth is.
    void beat(const Drums& drums, bool isLast) {
        std::string_view high = isLast ? drums.lastHigh : drums.high;
        for (size_t i = 0; i < high.size(); ++i) {
            double at = mAt + double(i) * mEighth / 2;
            if (double volume = strength(drums.low[i]))
                mSong.slide(at, .15, 4, -15, .28 * volume, Synth::Triangle).noise(at, .02, 1500, .8, .12 * volume, .001);
            if (double volume = strength(high[i]))
                mSong.noise(at, .14, 2200, .9, .13 * volume, .001).slide(at, .08, 2, -5, .1 * volume, Synth::Triangle);
            if (double volume = strength(drums.cymbal[i])) mSong.noise(at, .05, 7500, .5, .13 * volume, .001);
        }
    }

    static double strength(char sign) { return sign == 'x' ? 1 : sign == 'o' ? .45 : 0; }

    const Score& mScore;
    const Lead* mLead;
    double mEighth;  // seconds
    double mAt = 0;  // where the bar begins that is played
    Synth mSong;
};

}  // namespace

Synth music(const Score& score) { return Band(score).play(); }

}  // namespace content
