// What a match sounds like: ball, referee, effects, the crowd, and its chants.
#include "matchcore/DebugSeExtensions.h"
#include "sandbox/content/Brush.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Score.h"
#include "sandbox/content/Sheet.h"

#include <cmath>
#include <map>
#include <sstream>

namespace content {
namespace {

// What Synth's functions take. Times are seconds, and pitches half tones above the A below middle C, or names such as "E5".
//     tone(begin, length, pitch, volume, timbre, how soon it is at its loudest)
//     slide(begin, length, first pitch, last pitch, volume, timbre)
//     noise(begin, length, pitch in Hz, breadth, volume, how soon it is at its loudest)
//     voices(begin, length, volume, {vowel, first pitch, last pitch, spread, how soon they are at their loudest})
//     claps(begin, length, claps a second, volume)
using S = Synth;

constexpr double kBar = 2;  // seconds that a bar takes of what the stands drum and sing
constexpr double kEighth = kBar / 8;
constexpr double kCheer = 14;  // seconds that a long cheer takes

// ---- On the pitch

// A dull blow and the slap of leather, which small loudspeakers can play as well.
S kick(double strength) {
    return S(.5)
        .slide(0, .06 + .05 * strength, 14 - 4 * strength, -12, .45 + .25 * strength, S::Triangle)
        .noise(0, .04 + .04 * strength, 650 + 750 * strength, .8, .9 + .5 * strength, .001)
        .echo(.25 * strength);
}

// The ball meets a body: a dull note, and a slap whose pitch is in Hz.
S thud(double note, double slap, double volume) {
    return S(.3).slide(0, .07, note + 12, note, volume, S::Triangle).noise(0, .04, slap, .8, volume * 1.6, .001);
}

// One blast after another, each as long as `blasts` says. It trills, because two tones take turns.
S whistle(std::initializer_list<double> blasts, double volume = 1) {
    constexpr double kPause = .18, kTrill = .028;  // seconds
    double length = .4;                            // for the echo
    for (double blast : blasts) length += blast + kPause;
    S sound(length);
    double begin = 0;
    for (double blast : blasts) {
        for (int i = 0; i * kTrill < blast; ++i)
            sound.tone(begin + i * kTrill, .06, 44 + i % 2 * .7, .26 * volume, S::Sine, .008);
        sound.noise(begin, blast, 2900, .2, .05 * volume, .02);
        begin += blast + kPause;
    }
    return sound.echo(.2);
}

// A skill begins: a rise, and then bells, more of them for a higher rank.
S skill(int rank) {
    S sound(1.1 + .25 * rank);
    sound.slide(0, .35, 5, 24 + 3 * rank, .22).noise(0, .4, 3000, .5, .12, .3);
    constexpr int kNotes[] = {27, 31, 34, 39};
    for (int i = 0; i <= rank; ++i) sound.tone(.32 + .07 * i, .7 + .15 * rank, kNotes[i], .25, S::Bell);
    return sound;
}

// A blow with an echo, for highlights. With a `depth` of 1 instead of 0 it is lower and duller.
S impact(double depth) {
    return S(1.2).slide(0, .9, -10 - 6 * depth, -36, .5).noise(0, .35, 1800 - 600 * depth, .9, .38, .002).echo(.3);
}
S wind(double length, double hertz) { return S(length).noise(0, length, hertz, .5, 1, length * .45); }

// One beat of a heart: a dull blow, and over it a rustle that small loudspeakers can play.
S heartbeat(double volume) { return S(.2).slide(0, .16, 2, -16, volume, S::Triangle).noise(0, .06, 260, .8, volume * .8, .004); }
S twoHeartbeats(double pause) { return S(pause + .5).add(0, heartbeat(.6)).add(pause, heartbeat(.45)); }

// For the trophy. `key` is how many half tones above C it is played.
S fanfare(int key) {
    Score score("trophy");
    score.shift = key;
    return S(6).add(0, music(score)).noise(3.3, 2, 6000, .9, .1).echo(.25).loudness(-18);
}

// ---- In the stands

S::Vowel anyVowel(Dice& dice) { return S::Vowel(dice.roll(S::Eh + 1)); }  // Eh is the last one

// Shouts around a note. The next ones begin while one is still heard, so there is never a pause.
S din(const char* seed, double seconds, double note, double volume, std::initializer_list<S::Vowel> vowels) {
    constexpr double kShout = 2.8, kNextAfter = .7;  // seconds
    Dice dice(seed);
    S sound(seconds);
    int shouts = int(std::lround(seconds / kNextAfter));
    for (int i = 0; i < shouts; ++i) {
        double from = note + dice.between(-2, 2);
        double to = from + dice.between(-2, 2);
        double strength = volume * dice.between(.7f, 1);
        S::Vowel vowel = vowels.begin()[dice.roll(int(vowels.size()))];
        sound.voices(i * kNextAfter, kShout, strength, {vowel, from, to, 7, .9});
    }
    return sound;
}

// Single people who can be told from the din: a shout every second or two, some clapping, a whistle far away.
S people(const char* seed, double seconds, double volume) {
    Dice dice(seed);
    S sound(seconds);
    for (double at = .4; at < seconds - .6; at += dice.between(1, 2)) {
        double from = dice.between(-4, 5);
        double to = from + dice.between(-4, 3);
        double strength = volume * dice.between(.4f, 1);
        S::Vowel vowel = anyVowel(dice);
        sound.voices(at, .5, strength, {vowel, from, to, .3, .05});
    }
    sound.claps(0, seconds, 5, volume * .5);
    double whistleAt = dice.between(.3f, .7f) * seconds;
    sound.slide(whistleAt, .25, 38, 43, volume * .06).slide(whistleAt + .3, .5, 43, 39, volume * .06);
    return sound.echo(.3);
}

// The crowd roars for three seconds and then leaves room for the song.
S goal() {
    return S(kCheer)
        .add(0, din("goal", 2.8, 1, .3, {S::Ah, S::Eh}))
        .add(0, din("after", kCheer, -2, .07, {S::Ah, S::Eh}))
        .voices(0, 4, .6, {S::Ah, 0, 4, 6, .12})
        .claps(1, kCheer - 1, 50, .12)
        .fadeOut(4);
}

// After the final whistle nobody sings, so this roar goes on.
S jubilation() {
    return din("goal", kCheer, 1, .3, {S::Ah, S::Eh}).voices(0, 5, .6, {S::Ah, 0, 4, 6, .12}).claps(1, kCheer, 60, .2).fadeOut(5);
}

// The crowd rises with the play, then sinks back.
S swell(double length, S::Vowel vowel, double rise) {
    return S(length)
        .voices(0, length * .6, .5, {vowel, -6, -6 + rise, 6, length * .3})
        .voices(length * .3, length * .7, .5, {vowel, -6 + rise, -8, 6, length * .15});
}

// A chance is missed: the shout breaks off and sinks, and some applaud.
S groan() {
    return S(5.3).voices(0, .9, .6, {S::Ah, -3, 3, 4, .15}).voices(.5, 3, .6, {S::Oh, 2, -11, 3, .2}).claps(2.2, 3, 40, .2);
}

// The crowd boos and whistles at the referee.
S boos(double length) {
    constexpr double kVoices = .5, kWhistles = .05;  // volumes
    constexpr double kBoo = 2.5, kNextAfter = 1.1;   // seconds
    Dice dice("boos");
    S sound(length);
    for (double at = 0; at + kBoo < length; at += kNextAfter) {
        double whistleAt = at + dice.between(0, 1);
        double from = dice.between(38, 43);
        double to = dice.between(41, 46);
        sound.voices(at, kBoo, kVoices, {S::Oo, -9, -12, 2.5, .35}).slide(whistleAt, .7, from, to, kWhistles);
    }
    return sound;
}

S applause(double length, double volume) { return S(length).claps(0, length - .1, 220, volume); }

// Some fans drum, clap and shout.
S beat() {
    constexpr int kBars = 6;
    S sound(kBars * kBar);
    for (int bar = 0; bar < kBars; ++bar) {
        double begin = bar * kBar;
        for (int eighth : {0, 2, 4, 5, 6}) {
            double at = begin + eighth * kEighth;
            sound.add(at, heartbeat(.25)).claps(at, .07, 300, .1);
        }
        sound.voices(begin + 6 * kEighth, .45, .16, {S::Eh, -2, -4, 3, .04});
    }
    return sound.echo(.3).loop();
}

// The teams come out to the anthem of the title, from loudspeakers.
S opening() {
    S anthem = music(Score("stadium_opening")).loudspeakers().loudness(-23).echo(.4);
    return applause(10, .2).voices(0, 10, .3, {S::Ah, -4, 0, 6, 2}).add(0, anthem).fadeOut(.7);
}

// ---- The cues

struct MatchSound {
    std::string cues;  // their names without "SE_MATCH_"; se_match.h says what these mean
    S samples;
};
struct Cheer {
    double loudness;  // in decibels
    std::string cues;
    S samples;
};

// clang-format off
std::vector<MatchSound> ballSounds() {
    return {
        {"BALL_KICK1 BALL_KICK1_H ZEVORI_BALL_1 ZEVORI_BALL_2", kick(.15)},
        {"BALL_KICK2 BALL_KICK2_H ZEVORI_BALL_3 ZEVORI_BALL_4 ZEVORI_BALL_3_DRY", kick(.55)},
        {"BALL_KICK3 BALL_KICK3_H ZEVORI_BALL_5 ZEVORI_BALL_6 ZEVORI_BALL_5_DRY", kick(1)},
        {"BALL_HEAD1 BALL_HEAD1_H ZEVORI_BALL_7", thud(2, 1100, .5)},
        {"BALL_HEAD2 BALL_HEAD2_H ZEVORI_BALL_8", thud(-1, 1500, .75)},
        {"BALL_TRAP_BODY BALL_TRAP_BODY_H ZEVORI_BODY_1", thud(-10, 500, .65)},
        {"BALL_TRAP_FOOT BALL_TRAP_FOOT_H ZEVORI_BALL_9", thud(-5, 800, .55)},
        {"BALL_PUNCHING BALL_PUNCHING_H ZEVORI_BALL_10", thud(0, 2400, .8)},
        {"BALL_CATCH BALL_CATCH_H ZEVORI_BALL_11", thud(-8, 2000, .6).noise(.03, .12, 3200, .9, .15)},
        {"BALL_BOUND BALL_BOUND_H", thud(-7, 600, .48)},
    };
}

std::vector<MatchSound> otherEffects() {
    return {
        {"START", S(1).noise(0, .6, 1800, .7, .25, .4).tone(.4, .6, "E5", .3, S::Soft).tone(.4, .6, "A5", .3, S::Bell)},
        {"BALL_POST BALL_POST_H ZEVORI_BALL_12", S(1.3).tone(0, 1.1, "D5", .35, S::Bell).tone(0, .6, 23.4, .22, S::Bell).drum(0, .4).echo(.25)},
        {"BALL_NET", S(1.1).noise(0, .7, 3600, .9, .35, .02).noise(.12, .8, 1700, .9, .2, .08).slide(0, .12, -12, -24, .3)},
        {"BALL_SIGNBOARD", S(.8).tone(0, .3, "D3", .5, S::Bell).noise(0, .3, 420, .4, .8, .002).echo(.3)},
        {"ZEVORI_BODY_2 ZEVORI_BODY_3", thud(-16, 350, .8).noise(.02, .25, 2600, .9, .12)},

        {"REFEREE_1 REFEREE_1_H", whistle({.7})},
        {"REFEREE_2", whistle({.45, 1.4})},
        {"REFEREE_3", whistle({.45, .45, 1.8})},
        {"REFEREE_4 REFEREE_4_H", whistle({.22})},
        // Only the view from above plays this one, about twice a second, so it is short and hardly rises above the crowd.
        {"REFEREE_5_1 REFEREE_5_1_H", whistle({.1}, .12)},
        {"REFEREE_5_2 REFEREE_5_2_H", whistle({.12, .5})},

        {"SKILL_S ZEVORI_EFFECTIVE_1 ZEVORI_EFFECTIVE_2", skill(0)},
        {"SKILL_M ZEVORI_EFFECTIVE_3 ZEVORI_EFFECTIVE_4", skill(1)},
        {"SKILL", skill(2)},
        {"SKILL_L ZEVORI_EFFECTIVE_5", skill(3)},
        {"ZEVORI_EFFECTIVE_6", impact(0)},
        {"ZEVORI_EFFECTIVE_7 ZEVORI_EFFECTIVE_8", impact(1)},

        {"ZEVORI_WIND_1 ZEVORI_WIND_2 ZEVORI_WIND_3 TRANSITION", wind(.5, 1900)},
        {"ZEVORI_WIND_4 ZEVORI_WIND_5 ZEVORI_WIND_6", wind(1, 1100)},
        {"ZEVORI_WIND_7 ZEVORI_WIND_8 ZEVORI_WIND_9 ZEVORI_WIND_10", wind(1.8, 600)},
        {"ZEVORI_HEARTBEAT1", twoHeartbeats(.3)},
        {"ZEVORI_HEARTBEAT2 ZEVORI_HEARTBEAT3", twoHeartbeats(.2)},

        {"JIN_MATCH_STADIUM_VICTORY_CLUB", fanfare(-5)},
        {"JIN_MATCH_STADIUM_VICTORY_NATIONAL", fanfare(0)},
        // These only tell the mixer where the camera is.
        {"CTRL_CAMERA_MODE1 CTRL_CAMERA_MODE2 CTRL_CAMERA_MODE3 CTRLL_CAMERA_ZOOM CTRL_CAMERA_HALFTIME CTRLL_CAMERA_LOAD "
         "CTRL_CAMERA_MATCH_2D CTRLL_CAMERA_MATCH_DIGEST", S(0)},
    };
}

// Nobody stops these, so they end by themselves. Those that come every few seconds leave room for the ball, and for the roar
// at a goal. How loud each is to the ear stands before it, in decibels.
std::vector<Cheer> cheers() {
    return {
        {-19, "CHEER_GOAL CHEER_GOAL_NEU", goal()},
        {-16, "CHEER_WIN STADIUM_GOAL", jubilation()},
        {-25, "CHEER_GOAL_AWAY", S(10.9).voices(0, 4, .4, {S::Oh, -3, -12, 4, .2}).voices(.3, 10.5, .15, {S::Ah, 3, 1, 6, .4})},
        {-23, "CHEER_GOAL_FAIL CHEER_GOAL_FAIL_NEU", groan()},
        {-27, "CHEER_GOAL_FAIL_AWAY", swell(3, S::Oo, 5).claps(1, 2, 60, .3)},

        {-27, "CHEER_DRAW", din("draw", kCheer, -7, .14, {S::Oh}).claps(0, kCheer, 70, .2).fadeOut(5)},
        {-28, "CHEER_LOSE", din("lose", kCheer, -12, .16, {S::Oo, S::Oh}).claps(0, kCheer, 12, .15).fadeOut(5)},

        {-31, "CHEER_DRIBBLE CHEER_DRIBBLE_NEU", swell(7, S::Ah, 5)},
        {-33, "CHEER_DRIBBLE_AWAY CHEER_P_AREA_AWAY CHEER_CENTER_AWAY", swell(3.6, S::Oo, 2)},
        {-27, "CHEER_P_AREA CHEER_P_AREA_NEU", swell(3.8, S::Ah, 8)},
        {-28, "CHEER_CENTER CHEER_CENTER_NEU", swell(6.6, S::Oh, 7)},
        {-30, "CHEER_APPLAUSE", applause(6.6, .3)},

        {-27, "CHEER_FOUL CHEER_FOUL_NEU", boos(7)},
        {-31, "CHEER_FOUL_AWAY", swell(4, S::Eh, 3)},
        {-25, "CHEER_CARD CHEER_CARD_NEU", boos(kCheer)},
        {-29, "CHEER_CARD_AWAY", applause(6.6, .22).voices(0, 2.5, .4, {S::Eh, -1, 1})},

        {-30, "CHEER_SUPER", applause(5.3, .25).voices(0, 3, .6, {S::Oh, -5, 4, 3, .3})},
        {-20, "STADIUM_OPENING", opening()},
    };
}

constexpr const char* kChants[] = {
    "chant_eu_1", "chant_eu_2", "chant_eu_3", "chant_eu_4", "chant_eu_5", "chant_eu_6", "chant_eu_7", "chant_eu_8", "chant_eu_9",
    "chant_eu_10", "chant_sa_1", "chant_nma_1", "chant_af_1", "chant_asia_1", "chant_arb_1", "chant_jpn_1",
};
// clang-format on

// The ids of the cues by their names, without "SE_MATCH_".
std::map<std::string, int> cueIds() {
    constexpr int kMostIds = 999;  // more than there are: an id without a cue gives a text that no cue is called by
    constexpr std::string_view kPrefix = "SE_MATCH_";
    std::map<std::string, int> ids;
    float length = 0;  // the function below also tells how long each cue is, which isn't needed here
    for (int id = 1; id <= kMostIds; ++id) {
        std::string name(DebugSeExtensions::GetMatchSeNameFromId(id, length));
        ids[name.starts_with(kPrefix) ? name.substr(kPrefix.size()) : name] = id;
    }
    return ids;
}

// The cues of a sound share its samples, which get the name of the first cue.
void add(Sheet& sheet, const MatchSound& sound, Sheet::Cue how) {
    static const std::map<std::string, int> ids = cueIds();
    std::string first = sound.cues.substr(0, sound.cues.find(' '));
    std::istringstream names(sound.cues);
    for (std::string name; names >> name;) {
        how.id = ids.at(name);
        how.name = name;
        sheet.add(how, first, sound.samples);
    }
}

// Eight bars that a stand sings to its drum: the call twice, the answer, and the call again. Its name picks key and drum.
S chant(const std::string& name, double volume, double pace) {
    // A bar in eighths: x beats the drum.
    constexpr std::string_view kDrums[] = {"x-x-x-x-", "x--x--x-", "x-xxx-x-", "x---xx--"};
    constexpr int kBars[] = {0, 1, 0, 1, 2, 3, 0, 1};
    constexpr int kLowerForMen = 13;  // half tones below what is written

    static const Score chants("chants");
    const std::vector<Score::Bar>& song = chants.phrases.at(name);
    Dice dice(name);
    double eighth = kEighth / pace;
    double key = dice.roll(4) - kLowerForMen;
    std::string_view drum = kDrums[dice.roll(std::size(kDrums))];

    S sound(std::size(kBars) * drum.size() * eighth);
    double at = 0;
    for (int bar : kBars) {
        for (size_t i = 0; i < drum.size(); ++i) {
            double beat = at + double(i) * eighth;
            if (drum[i] == 'x') sound.drum(beat, .24).claps(beat, .06, 200, .1);
        }

        for (auto& [pitch, eighths] : song[size_t(bar)].tune) {
            double length = eighths * eighth;
            S::Vowel vowel = anyVowel(dice);
            if (pitch) {
                double note = pitch->halfTones + key;
                sound.voices(at, length * 1.1 + .05, volume, {vowel, note, note, .45, .05});
            }
            at += length;
        }
    }
    return sound.echo(.35);
}

// A chant after a goal: it is sung once, and the stands give back its last note.
S goalChant(const std::string& name) {
    constexpr double kEcho = .5;  // seconds
    constexpr double kLoud = .44, kFast = 1.4;
    S song = chant(name, kLoud, kFast);
    return S(song.seconds() + kEcho).add(0, song).fadeOut(.4);
}

}  // namespace

void makeMatchSounds(const std::string& folder) {
    Sheet match;
    for (auto& sound : ballSounds()) add(match, sound, {.manner = kVaried});
    for (auto& sound : otherEffects()) add(match, sound, {});

    // The volume follows controls of the game: how large the crowd is ("Cheer"), what has just happened ("Excite") and what is at
    // stake ("Situation"). "Cheer:0.55" leaves 55 % of it when "Cheer" is 0.
    for (auto& [loudness, cues, samples] : cheers())
        add(match, {cues, samples.loudness(loudness)}, {.category = "AUDIENCE", .controls = "Cheer:0.55"});

    // The murmur is always there; a second loop rises over it with the excitement. Their lengths differ, so that they never
    // repeat together.
    Sheet::Cue loop{.category = "AUDIENCE", .seconds = kForEver, .controls = "Cheer:0.65", .manner = kWide};
    S murmur = din("idle", 14, -9, .2, {S::Oh, S::Eh, S::Ah}).add(0, people("idle", 14, .25)).loop().loudness(-25);
    add(match, {"CHEER_IDLE", murmur}, loop);

    loop.controls = "Cheer:0.55 Excite:0";
    S excitement = din("excited", 17.5, -2, .3, {S::Ah, S::Oh}).add(0, people("excited", 17.5, .3)).loop().loudness(-24);
    add(match, {"CHEER_IDLE2", excitement}, loop);

    loop.controls = "Cheer:0.5 Situation:0.1";
    add(match, {"CHEER_BEAT", beat().loudness(-25)}, loop);
    match.write(folder + "/se_match", Sheet::OneFile);

    // The fans sing, and then let the murmur and the drum be heard. A length of whole bars keeps the drums together.
    constexpr double kSongAndRest = 18 * kBar;
    constexpr double kSoft = .28, kUsualPace = 1;
    constexpr int kRepeatId = 1, kGoalId = 101;  // by which the match plays the two chants of a sheet
    for (std::string name : kChants) {
        Sheet sheet;
        sheet.add({.id = kRepeatId,
                      .name = "CHANT_REPEAT",
                      .category = "AUDIENCE",
                      .seconds = kForEver,
                      .controls = "Cheer:0.65 Situation:0.5"},
            "repeat", S(kSongAndRest).add(0, chant(name, kSoft, kUsualPace)).loop());
        sheet.add(
            {.id = kGoalId, .name = "CHANT_GOAL", .category = "AUDIENCE", .controls = "Cheer:0.55"}, "goal", goalChant(name));
        sheet.write(folder + "/" + name, Sheet::OneFile);
    }
}

}  // namespace content
