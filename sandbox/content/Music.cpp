#include "sandbox/content/Brush.h"
#include "sandbox/content/Synth.h"

#include <cstring>

namespace content {
namespace {

// Chords are named by the white key that they stand on. The tune keeps to the five keys that sound well over all of them.
constexpr int kWhiteKeys[] = {0, 2, 3, 5, 7, 8, 10};
constexpr int kTune[] = {0, 3, 5, 7, 10};

// Two bars of eighths, in which the tune strikes its notes.
constexpr const char* kRhythms[] = {
    "x.x.x..xx.......", "x..x..x.x.x.....", "x...x.x.x...x...", "xx.x.x..x...x...", "..x.x.x.x.......", "x.xx..x.x..x...."};

struct Mood {
    double beat;                        // seconds
    const char *theme, *bridge, *rise;  // four bars each
    Synth::Shape lead;
    bool drums;
};
constexpr Mood kBright = {.46, "CGAF", "FGEA", "DFCG", Synth::Soft, true};
constexpr Mood kCalm = {.56, "FCGA", "DGCA", "FGAC", Synth::Bell, true};
constexpr Mood kTense = {.38, "AFEG", "FGAA", "DFAE", Synth::Soft, true};
constexpr Mood kSad = {.7, "AFDE", "FCDA", "DAFE", Synth::Bell, false};
constexpr Mood kFunny = {.4, "CAFG", "FCDG", "ADGC", Synth::Triangle, true};

const Mood& moodOf(std::string_view name) {
    auto has = [&](std::string_view word) { return name.find(word) != name.npos; };
    if (has("bad")) return kSad;
    if (has("comical")) return kFunny;
    if (has("rival") || has("pvp") || has("star")) return kTense;
    return has("main") || has("normal") ? kCalm : kBright;
}

struct Chord {
    int root, notes[3];  // all near the middle, so that one chord glides into the next
    explicit Chord(char name) : root(kWhiteKeys[name - 'A']) {
        for (int i = 0; i < 3; ++i) notes[i] = (kWhiteKeys[(name - 'A' + 2 * i) % 7] + 5) % 12 - 5;
    }
    int nearest(int note) const {
        for (int away = 0;; away = away > 0 ? -away : 1 - away)
            for (int mine : notes)
                if ((note + away - mine) % 12 == 0) return note + away;
    }
};

class Composer {
public:
    Composer(std::string_view name, std::string_view form)
        : mName(name), mMood(moodOf(name)), mKey(Dice(name).roll(5) - 2), mForm(form), mSong(4 * bar() * double(form.size())) {}

    Synth compose() {
        for (size_t part = 0; part < mForm.size(); ++part) {
            char letter = mForm[part];
            const char* chords = letter == 'a' ? mMood.theme : letter == 'b' ? mMood.bridge : mMood.rise;
            // The theme comes in alone, and everybody has joined by its return.
            int players = part == 0 ? 0 : letter == 'b' ? 1 : 2;
            for (int i = 0; i < 4; ++i) accompany(Chord(chords[i]), 4 * part + size_t(i), players, i == 3);
            sing(letter, chords, 4 * part);
        }
        return mSong.loop();
    }

private:
    double bar() const { return 4 * mMood.beat; }

    void accompany(const Chord& chord, size_t bars, int players, bool last) {
        double at = bar() * double(bars), beat = mMood.beat;
        for (int note : chord.notes) mSong.tone(at, bar() * 1.2, mKey + note, .08, Synth::Soft, .12);
        int bass = mKey + chord.root - (chord.root > 5 ? 36 : 24);
        for (int i : {0, 3, 4, 6})
            mSong.tone(at + beat * i / 2, beat * (i ? .8 : 1.4), bass + (i == 6 ? 7 : 0), .2, Synth::Triangle);
        if (players > 0)
            for (int i = 0; i < 8; ++i)
                mSong.tone(at + beat * i / 2, beat * .7, mKey + 12 + chord.notes[i % 4 == 3 ? 1 : i % 4], .035, Synth::Triangle);
        if (!mMood.drums) return;
        for (int i = 0; i < 4; ++i) mSong.noise(at + beat * (i + .5), .05, 7000, .5, .04);
        if (players < 2) return;
        for (double i : {0., 2., 2.5}) mSong.drum(at + beat * i, .3);
        for (double i : {1., 3., 3.5, 3.75})
            if (i <= 3 || last) mSong.noise(at + beat * i, .13, 1900, .9, .16, .001).drum(at + beat * i, .08);
    }

    // A phrase of two bars, and its answer, which is the same but comes to rest.
    void sing(char letter, const char* chords, size_t bars) {
        Dice dice(mName + letter);
        const char* rhythm = dice.pick(kRhythms);
        int steps[16];
        for (int& step : steps) step = dice.pick({-2, -1, -1, 1, 1, 2});
        for (int half = 0; half < 2; ++half) {
            int rung = letter == 'c' ? 8 : 6;  // of the ladder that kTune makes
            for (int i = 0; i < 16; ++i) {
                if (rhythm[i] != 'x') continue;
                int step = steps[i];
                rung += rung + step < 4 || rung + step > 10 ? -step : step;
                const char* next = std::strchr(rhythm + i + 1, 'x');
                int note = kTune[rung % 5] + 12 * (rung / 5);
                Chord chord(chords[2 * half + i / 8]);
                if (i % 4 == 0 || !next) note = chord.nearest(note);
                if (half && !next) note = 12 + chord.root;
                double length = next ? double(next - rhythm - i) / 2 + .4 : 3;
                strike(bar() * double(bars + size_t(2 * half)) + mMood.beat * i / 2, length * mMood.beat, mKey + note);
            }
        }
    }

    void strike(double at, double length, int note) {
        mSong.tone(at, length, note, .15, mMood.lead, .01);
        mSong.tone(at + .75 * mMood.beat, length, note, .035, Synth::Sine, .02);  // from the far end of the hall
    }

    std::string mName;
    const Mood& mMood;
    int mKey;
    std::string_view mForm;
    Synth mSong;
};

}  // namespace

Synth music(std::string_view name) { return Composer(name, name.find("drama") == name.npos ? "aabaca" : "aaba").compose(); }

}  // namespace content
