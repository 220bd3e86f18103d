// What a match sounds like: ball, referee, effects, the crowd, and its chants.
#include "matchcore/DebugSeExtensions.h"
#include "sandbox/content/Brush.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Sheet.h"

namespace content {
namespace {

using S = Synth;

constexpr double kLoopSeconds = 14;

// ---- On the pitch

S kick(double strength) {
    return S(.5)
        .slide(0, .07 + .07 * strength, 2 - 8 * strength, -26, .5 + .4 * strength, S::Sine)
        .noise(0, .03 + .04 * strength, 900 + 1500 * strength, .7, .3 + .5 * strength, .001)
        .echo(.25 * strength);
}

S thud(double note, double slap, double volume) {
    return S(.3).slide(0, .11, note, note - 14, volume).noise(0, .04, slap, .8, volume * .6, .001);
}

// Blasts of these lengths; the pea makes the trill.
S whistle(std::initializer_list<double> blasts) {
    constexpr double kPause = .18, kTrill = .028;
    double all = .4, begin = 0;
    for (double blast : blasts) all += blast + kPause;
    S sound(all);
    for (double blast : blasts) {
        for (int i = 0; i * kTrill < blast; ++i) sound.tone(begin + i * kTrill, .06, 44 + i % 2 * .7, .26, S::Sine, .008);
        sound.noise(begin, blast, 2900, .2, .05, .02);
        begin += blast + kPause;
    }
    return sound.echo(.2);
}

S skill(int rank) {
    S sound(1.1 + .25 * rank);
    sound.slide(0, .35, 5, 24 + 3 * rank, .22).noise(0, .4, 3000, .5, .12, .3);
    constexpr int kNotes[] = {27, 31, 34, 39};
    for (int i = 0; i <= rank; ++i) sound.tone(.32 + .07 * i, .7 + .15 * rank, kNotes[i], .25, S::Bell);
    return sound;
}

S impact(double depth) {
    return S(1.2).slide(0, .9, -10 - 6 * depth, -36, .8).noise(0, .35, 1800 - 600 * depth, .9, .5, .002).echo(.3);
}
S wind(double length, double hertz) { return S(length).noise(0, length, hertz, .5, 1, length * .45); }
S heart(double pause) { return S(pause + .5).slide(0, .2, -18, -32, .8).slide(pause, .2, -20, -34, .6); }

S fanfare(int key) {
    constexpr struct {
        double at, length;
        int note;
    } kTune[] = {{0, .3, 0}, {.25, .3, 0}, {.5, .3, 4}, {.75, 1, 7}, {1.5, .3, 5}, {1.75, .3, 9}, {2, .6, 7}, {2.5, 2.4, 12}};
    S sound(5.2);
    for (auto [at, length, note] : kTune)
        for (int below : {0, 5, 12}) sound.tone(at, length * 1.3, key + note - below, .2, S::Soft, .03);
    return sound.drum(0, .5).drum(.75, .5).drum(2.5, .7).noise(2.5, 2, 6000, .9, .12).echo(.25);
}

// ---- In the stands

// A loop of overlapping shouts around a note.
S din(const char* seed, double note, double volume, std::initializer_list<S::Vowel> vowels) {
    Dice dice(seed);
    S sound(kLoopSeconds);
    for (double at = 0; at < kLoopSeconds; at += .7) {
        double from = note + dice.between(-2, 2);
        sound.voices(at, 2.8, volume * dice.between(.7f, 1),
            {vowels.begin()[dice.roll(int(vowels.size()))], from, from + dice.between(-2, 2), 7, .9});
    }
    return sound;
}

S jubilation() {
    return din("goal", 1, .3, {S::Ah, S::Eh}).voices(0, 5, .6, {S::Ah, 0, 4, 6, .12}).claps(1, kLoopSeconds, 60, .2).fadeOut(5);
}

// The crowd rises with the play, then sinks back.
S swell(double length, double volume, S::Vowel vowel, double rise) {
    return S(length)
        .voices(0, length * .6, volume, {vowel, -6, -6 + rise, 6, length * .3})
        .voices(length * .3, length * .7, volume, {vowel, -6 + rise, -8, 6, length * .15});
}

S groan(double volume) {
    return S(5.3)
        .voices(0, .9, volume, {S::Ah, -3, 3, 4, .15})
        .voices(.5, 3, volume, {S::Oh, 2, -11, 3, .2})
        .claps(2.2, 3, 40, .2);
}

S boos(double length, double volume) {
    Dice dice("boos");
    S sound(length);
    for (double at = 0; at + 2.5 < length; at += 1.1) {
        sound.voices(at, 2.5, volume, {S::Oo, -9, -12, 2.5, .35});
        sound.slide(at + dice.between(0, 1), .7, dice.between(38, 43), dice.between(41, 46), volume * .1);
    }
    return sound;
}

S applause(double length, double volume) { return S(length).claps(0, length - .1, 220, volume); }

S beat() {
    constexpr double kBar = 2;
    S sound(6 * kBar);
    for (int bar = 0; bar < 6; ++bar) {
        for (double at : {0., .5, 1., 1.25, 1.5}) sound.drum(bar * kBar + at, .45).claps(bar * kBar + at, .07, 300, .25);
        sound.voices(bar * kBar + 1.5, .45, .4, {S::Eh, -2, -4, 3, .04});
    }
    return sound.echo(.3).loop();
}

struct MatchSound {
    std::vector<int> cues;
    S samples;
    const char* controls = nullptr;  // only the crowd has them
};

// The two idle loops and the beat. Nobody stops the other cheers, so they end by themselves.
bool isLoop(int cue) { return cue == 50 || cue == 51 || cue == 71; }

constexpr const char* kCrowd = "Cheer:0.55";

// clang-format off
std::vector<MatchSound> matchSounds() {
    return {
        {{17}, S(1).noise(0, .6, 1800, .7, .25, .4).tone(.4, .6, 19, .3, S::Soft).tone(.4, .6, 24, .3, S::Bell)},
        {{18, 188, 151, 152}, kick(.15)},
        {{19, 189, 153, 154, 203}, kick(.55)},
        {{20, 190, 155, 156, 204}, kick(1)},
        {{21, 191, 157}, thud(2, 1100, .5)},
        {{22, 192, 158}, thud(-1, 1500, .75)},
        {{23, 193, 163}, thud(-10, 500, .5)},
        {{24, 194, 159}, thud(-5, 800, .4)},
        {{25, 195, 160}, thud(0, 2400, .8)},
        {{26, 196, 161}, thud(-8, 2000, .6).noise(.03, .12, 3200, .9, .15)},
        {{27, 197, 162}, S(1.3).tone(0, 1.1, 17, .4, S::Bell).tone(0, .6, 23.4, .25, S::Bell).drum(0, .5).echo(.25)},
        {{28}, S(1.1).noise(0, .7, 3600, .9, .35, .02).noise(.12, .8, 1700, .9, .2, .08).slide(0, .12, -12, -24, .3)},
        {{29}, S(.8).tone(0, .3, -7, .5, S::Bell).noise(0, .3, 420, .4, .8, .002).echo(.3)},
        {{30, 198}, thud(-7, 600, .3)},
        {{164, 165}, thud(-16, 350, .8).noise(.02, .25, 2600, .9, .12)},
        {{31, 199}, whistle({.7})},
        {{32}, whistle({.45, 1.4})},
        {{33}, whistle({.45, .45, 1.8})},
        {{34, 200, 83, 201}, whistle({.22})},
        {{84, 202}, whistle({.12, .5})},
        {{36, 166, 167}, skill(0)},
        {{37, 168, 169}, skill(1)},
        {{35}, skill(2)},
        {{38, 170}, skill(3)},
        {{171}, impact(0)},
        {{172, 173}, impact(1)},
        {{174, 175, 176, 184}, wind(.5, 1900)},
        {{177, 178, 179}, wind(1, 1100)},
        {{180, 181, 182, 183}, wind(1.8, 600)},
        {{185}, heart(.3)},
        {{186, 187}, heart(.2)},
        {{81}, fanfare(10)},
        {{82}, fanfare(15)},
        {{101, 102, 103, 104, 105, 106, 107, 108}, S(0)},  // these only tell the mixer where the camera is

        // The murmur is always there; the second loop rises over it with the excitement.
        {{50}, din("idle", -9, .16, {S::Oh, S::Eh, S::Ah}).loop(), "Cheer:0.45"},
        {{51}, din("excited", -2, .3, {S::Ah, S::Oh}).loop(), "Cheer:0.55 Excite:0"},
        {{71}, beat(), "Cheer:0.5 Situation:0.1"},
        {{52, 74, 56}, jubilation(), kCrowd},
        {{53}, S(10.9).voices(0, 4, .4, {S::Oh, -3, -12, 4, .2}).voices(.3, 10.5, .15, {S::Ah, 3, 1, 6, .4}), kCrowd},
        {{54, 75}, groan(.6), kCrowd},
        {{55}, swell(3, .3, S::Oo, 5).claps(1, 2, 60, .15), kCrowd},
        {{57}, din("draw", -7, .14, {S::Oh}).claps(0, kLoopSeconds, 70, .2).fadeOut(5), kCrowd},
        {{58}, din("lose", -12, .16, {S::Oo, S::Oh}).claps(0, kLoopSeconds, 12, .15).fadeOut(5), kCrowd},
        {{59, 76}, swell(7, .35, S::Ah, 5), kCrowd},
        {{60, 62, 64}, swell(3.6, .22, S::Oo, 2), kCrowd},
        {{61, 77}, swell(3.8, .5, S::Ah, 8), kCrowd},
        {{63, 78}, swell(6.6, .4, S::Oh, 7), kCrowd},
        {{65}, applause(6.6, .3), kCrowd},
        {{66, 79}, boos(7, .4), kCrowd},
        {{67}, swell(4, .3, S::Eh, 3), kCrowd},
        {{68, 80}, boos(kLoopSeconds, .5), kCrowd},
        {{69}, applause(6.6, .22).voices(0, 2.5, .4, {S::Eh, -1, 1}), kCrowd},
        {{70}, applause(5.3, .25).voices(0, 3, .6, {S::Oh, -5, 4, 3, .3}), kCrowd},
        {{72}, applause(10, .25).voices(0, 10, .4, {S::Ah, -4, 0, 6, 2}), kCrowd},
        {{73}, S(6).tone(0, 2.5, -2, .2, S::Soft, .05).tone(0, 2.5, 2, .2, S::Soft, .05).claps(0, 5.9, 120, .2).echo(.4), kCrowd},
    };
}

constexpr const char* kChants[] = {
    "chant_eu_1", "chant_eu_2", "chant_eu_3", "chant_eu_4", "chant_eu_5", "chant_eu_6", "chant_eu_7", "chant_eu_8", "chant_eu_9",
    "chant_eu_10", "chant_sa_1", "chant_nma_1", "chant_af_1", "chant_asia_1", "chant_arb_1", "chant_jpn_1",
};
// clang-format on

// Eight bars that a stand sings to its drum: a call of two bars, twice, then an answer and the call again. Its name picks
// tune, rhythm and pace.
S chant(const std::string& name, double volume, double haste) {
    // A bar in eighths: x begins a syllable or beats the drum.
    constexpr std::string_view kSyllables[] = {"x-x-x---", "x--xx-x-", "xxx-x---", "x---x-x-", "x-xxx---"};
    constexpr std::string_view kDrums[] = {"x-x-x-x-", "x--x--x-", "x-xxx-x-", "x---xx--"};
    constexpr int kScale[] = {0, 2, 4, 7, 9, 12};
    Dice dice(name);
    double eighth = dice.between(.22f, .27f) / haste, key = -10 + dice.roll(4);
    std::string_view drum = kDrums[dice.roll(std::size(kDrums))];
    S sound(64 * eighth);
    for (int bar = 0; bar < 8; ++bar) {
        Dice phrase(name + std::to_string(bar / 2 == 2 ? bar : bar % 2));
        std::string_view syllables = kSyllables[phrase.roll(std::size(kSyllables))];
        for (int i = 0, step = phrase.roll(4); i < 8; ++i) {
            double at = (bar * 8 + i) * eighth;
            if (drum[i] == 'x') sound.drum(at, .35).claps(at, .06, 200, .12);
            if (syllables[i] != 'x') continue;
            double length = double(std::min(syllables.find('x', i + 1), syllables.size()) - i) * eighth;
            sound.voices(at, length * 1.25, volume, {S::Vowel(phrase.roll(4)), key + kScale[step], key + kScale[step], .45, .05});
            step = std::clamp(step + phrase.roll(5) - 2, 0, 5);
        }
    }
    return sound.echo(.35).loop();
}

}  // namespace

void makeMatchSounds(const std::string& folder) {
    Sheet match;
    for (auto& [cues, samples, controls] : matchSounds()) {
        for (int id : cues) {
            float length = 0;
            std::string name(DebugSeExtensions::GetMatchSeNameFromId(id, length));
            match.add(id, name, controls ? "AUDIENCE" : "SE", isLoop(id) ? kForEver : 0, std::to_string(cues[0]), samples,
                controls ? controls : "");
        }
    }
    match.write(folder + "/se_match", false);

    for (std::string name : kChants) {
        Sheet sheet;
        sheet.add(1, "CHANT_REPEAT", "AUDIENCE", kForEver, "repeat", chant(name, .22, 1), "Cheer:0.4 Situation:0.5");
        sheet.add(101, "CHANT_GOAL", "AUDIENCE", 0, "goal", chant(name, .4, 1.4), kCrowd);
        sheet.write(folder + "/" + name, false);
    }
}

}  // namespace content
