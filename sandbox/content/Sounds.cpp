// The music, and the sound effects of the screens.
#include "sandbox/content/Brush.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Score.h"
#include "sandbox/content/Sheet.h"

#include "engine/Files.h"

namespace content {
namespace {

// S(2) is two seconds of silence, to which its functions add sounds. They take when a sound begins, its length, its pitch and its
// volume; noise() has its breadth before the volume. Last may come the timbre, and the time in which the sound rises.
using S = Synth;

constexpr double kMusic = -20;  // how loud all music is, in decibels

struct Effect {
    int id;  // within its file
    const char* name;
    S sound;
    const char* manner = "";  // kFanfare, or nothing special
};

// ---- Everywhere, in the order of src/framework/sound/se_sys.h. All of it is in C major, which goes with the music.

struct SystemSound {
    const char* name;
    S sound;
    const char* manner = "";
};

std::vector<SystemSound> systemSounds() {
    return {
        // What the user does.
        {"SE_SYSTEM_TAP", S(.09).tone(0, .08, "C6", .5, S::Triangle)},
        {"SE_SYSTEM_CANCEL", S(.16).tone(0, .08, "G5", .4, S::Triangle).tone(.06, .09, "C5", .4, S::Triangle)},
        {"SE_SYSTEM_OK", S(.3).tone(0, .12, "E5", .4, S::Bell).tone(.07, .22, "B5", .4, S::Bell)},
        {"SE_SYSTEM_ERROR", S(.3).tone(0, .12, "C4", .4, S::Soft).tone(.13, .16, "B3", .4, S::Soft)},
        {"SE_SYSTEM_RISE", S(.12).slide(0, .11, "B4", "A5", .4, S::Triangle)},
        {"SE_SYSTEM_MAX",
            S(.8).tone(0, .5, "C5", .3, S::Bell).tone(.08, .5, "E5", .3, S::Bell).tone(.16, .6, "C6", .35, S::Bell)},
        {"SE_SYSTEM_SLIDE", S(.16).noise(0, .15, 2400, .6, .3, .06)},
        {"SE_SYSTEM_DIALOG", S(.26).tone(0, .14, "C5", .3).tone(.05, .2, "G5", .35)},

        // What happens to the club.
        {"SE_SYSTEM_RECOVERY", S(.7).slide(0, .3, "G4", "G5", .3).tone(.2, .5, "B5", .3, S::Bell)},
        {"SE_SYSTEM_COIN_DECREASE", S(.08).tone(0, .07, "G6", .35, S::Bell)},
        {"SE_SYSTEM_COIN_DECISION", S(.5).tone(0, .2, "E6", .35, S::Bell).tone(.07, .42, "A6", .4, S::Bell)},
        {"SE_SYSTEM_SCHEDULE_PROGRESS", S(.2).tone(0, .08, "D5", .35, S::Triangle).tone(.08, .11, "G5", .35, S::Triangle)},
        {"SE_SYSTEM_ITEM_GET",
            S(.8).tone(0, .3, "D5", .3, S::Bell).tone(.09, .3, "G5", .3, S::Bell).tone(.18, .6, "B5", .35, S::Bell)},
        {"SE_SYSTEM_LEVEL_UP",
            S(1.2)
                .tone(0, .3, "C5", .3, S::Soft)
                .tone(.12, .3, "E5", .3, S::Soft)
                .tone(.24, .3, "G5", .3, S::Soft)
                .tone(.36, .8, "C6", .4, S::Bell),
            kFanfare},
        {"SE_SYSTEM_ITEM_GET2",
            S(.9).tone(0, .3, "E5", .3, S::Bell).tone(.08, .3, "A5", .3, S::Bell).tone(.16, .7, "E6", .35, S::Bell)},
        {"SE_SYSTEM_UNLOCK",
            S(.7).noise(0, .06, 3000, .4, .5).tone(.08, .2, "G4", .3, S::Soft).tone(.16, .5, "G5", .35, S::Bell)},
        {"SE_SYSTEM_VICTORY",
            S(1.8)
                .tone(0, .25, "G4", .3, S::Soft)
                .tone(.2, .25, "G4", .3, S::Soft)
                .tone(.4, .25, "C5", .3, S::Soft)
                .tone(.6, 1.2, "E5", .35, S::Soft)
                .tone(.6, 1.2, "G5", .3, S::Bell),
            kFanfare},
        {"SE_SYSTEM_START", S(1.1)
                                .noise(0, .5, 1800, .7, .2, .3)
                                .tone(.3, .7, "C5", .3, S::Soft)
                                .tone(.3, .7, "G5", .3, S::Soft)
                                .tone(.3, .8, "C6", .3, S::Bell)},
    };
}

// ---- After a match

// The motif of the club climbs to its highest note, in brass.
S won() {
    constexpr struct {
        double at, length;
        const char *tune, *second;
    } kMotif[] = {
        {0, .19, "G4", "G3"}, {.2, .19, "C5", "E4"}, {.4, .19, "B4", "G4"}, {.6, .28, "E5", "C5"}, {.9, 1.6, "G5", "E5"}};

    S sound(3);
    for (auto& [at, length, tune, second] : kMotif)
        sound.held(at, length, tune, .22, S::Horn).held(at, length, second, .13, S::Horn);
    sound.chord(.9, 2, "C3 G3 C4 E4 G4 C5", .12, S::Soft);
    sound.drum(0, .3).drum(.6, .3).drum(.9, .6).noise(.9, 1.6, 6500, .9, .12, .002);
    return sound.hall(.3).fadeOut(.3).loudness(-20);
}

// The motif falls instead of rising, and nobody drums.
S lost() {
    return S(3.2)
        .held(0, .34, "E5", .2, S::Triangle)
        .held(.35, .34, "B4", .2, S::Triangle)
        .held(.7, .34, "C5", .2, S::Triangle)
        .held(1.05, .34, "G4", .2, S::Triangle)
        .held(1.4, 1.5, "A4", .2, S::Triangle)
        .chord(1.4, 1.8, "A2 E3 C4", .14, S::Soft, .05)
        .hall(.3)
        .fadeOut(.3)
        .loudness(-22);
}

// Begins like a victory and stays open.
S drawn() {
    return S(2.2)
        .held(0, .28, "G4", .2, S::Soft)
        .held(.3, .28, "C5", .2, S::Soft)
        .held(.6, 1.3, "D5", .2, S::Soft)
        .chord(.6, 1.6, "G2 G3 C4 D4", .1, S::Soft, .03)
        .hall(.3)
        .fadeOut(.3)
        .loudness(-22);
}

std::vector<Effect> resultSounds() {
    return {
        {1, "JIN_MATCH_RESULT_WIN", won(), kFanfare},
        {2, "JIN_MATCH_RESULT_LOSE", lost(), kFanfare},
        {3, "JIN_MATCH_RESULT_DRAW", drawn(), kFanfare},
        {4, "SE_MATCH_RESULT_ITEM_GET_A", S(1).noise(0, .4, 1500, .7, .35, .3).tone(.3, .7, "C4", .4, S::Bell)},
        {5, "SE_MATCH_RESULT_ITEM_GET_B",
            S(1).noise(0, .05, 1400, .6, .5, .001)
                .tone(.05, .4, "C5", .25, S::Harp)
                .tone(.11, .4, "E5", .25, S::Harp)
                .tone(.17, .4, "G5", .25, S::Harp)
                .tone(.23, .7, "C6", .3, S::Harp)},
    };
}

// ---- Players get better

// A run up to a chord; the larger, the further it climbs and the longer it rings.
S fanfare(int size) {
    constexpr const char* kRun[] = {"G4", "C5", "E5", "G5", "C6", "E6"};
    constexpr const char* kChords[] = {"C4 E4 G4 C5", "C3 G3 E4 G4 C5", "C3 G3 C4 E4 G4 C5 E5"};
    constexpr double kStep = .11;

    int steps = 2 + size;
    double arrives = steps * kStep;
    S sound(arrives + .8 + .5 * size);
    for (int i = 0; i < steps; ++i) sound.held(i * kStep, kStep, kRun[i], .2, S::Horn, .01);
    sound.held(arrives, .4 + .4 * size, kRun[steps], .22, S::Horn);
    sound.chord(arrives, .7 + .5 * size, kChords[size - 1], .12, S::Soft);
    if (size > 1) sound.drum(arrives, .5).noise(arrives, 1, 6500, .9, .08, .002);
    return sound.hall(.25).fadeOut(.2).loudness(-22 + size / 2.);
}

std::vector<Effect> trainingSounds() {
    return {
        {25, "SE_TRAINING_KAKUSEI", fanfare(3), kFanfare},
        {26, "SE_TRAINING_SKILL_GET", fanfare(1), kFanfare},
        {27, "SE_TRAINING_SKILL_INHERIT", fanfare(2), kFanfare},
    };
}

std::vector<Effect> abroadSounds() {
    return {
        // The first two notes of the club's motif: the player goes away, and he comes home.
        {28, "SE_ABROAD_GO",
            S(2.2).held(0, .4, "G4", .3, S::Horn).held(.4, .8, "C5", .14, S::Horn).noise(.3, 1.6, 900, .7, .15, .3).echo(.4)},
        {29, "SE_ABROAD_RETURN",
            S(2).noise(0, .7, 900, .7, .12, .6)
                .held(.3, .4, "G4", .14, S::Horn)
                .held(.7, .9, "C5", .3, S::Horn)
                .chord(.7, 1.3, "C4 E4 G4", .12, S::Soft)},

        {30, "SE_ABROAD_ABILITY_UP",
            S(1).tone(0, .3, "G4", .3, S::Soft)
                .tone(.1, .3, "C5", .3, S::Soft)
                .tone(.2, .3, "B4", .3, S::Soft)
                .tone(.3, .7, "E5", .4, S::Bell)},
    };
}

// ---- The star challenge

// Notes at an even pace, `step` seconds apart.
S notes(std::initializer_list<const char*> names, double step, double volume, S::Timbre timbre) {
    S sound(step * double(names.size()) + 1);
    double at = 0;
    size_t left = names.size();
    for (const char* name : names) {
        --left;
        sound.tone(at, left == 0 ? 1 : step * 2.5, name, volume, timbre);  // the last one rings on
        at += step;
    }
    return sound;
}

std::vector<Effect> challengeSounds() {
    S tenDays = notes({"G4", "C5", "E5", "G5"}, .12, .25, S::Soft);
    S hundredDays(2.6);  // a drum roll grows, and then bells join the same notes
    for (int i = 0; i < 14; ++i) hundredDays.noise(.05 * i, .06, 1900, .9, .08 + .02 * i, .001).drum(.05 * i, .02 * i);
    hundredDays.add(.7, tenDays).add(.7, notes({"G5", "C6", "E6", "G6"}, .12, .12, S::Bell));
    hundredDays.drum(1.06, .6);  // with the last note

    return {
        {1, "SE_STAR_CHALLENGE_SELECT", S(.4).noise(0, .12, 2200, .7, .3, .05).tone(.09, .3, "G4", .35, S::Harp)},
        {2, "JIN_STAR_CHALLENGE_10DAYS", tenDays},
        {3, "JIN_STAR_CHALLENGE_100DAYS", hundredDays},
        {4, "JIN_STAR_CHALLENGE_R_SUCCESS", notes({"C5", "E5", "G5", "C6"}, .13, .35, S::Soft), kFanfare},
        {5, "JIN_STAR_CHALLENGE_R_GOOD", notes({"E5", "C5", "A4"}, .22, .25, S::Triangle), kFanfare},  // for a failure
        {6, "SE_STAR_CHALLENGE_DECREASE", S(.35).tone(0, .12, "G5", .3, S::Triangle).tone(.1, .2, "E5", .3, S::Triangle)},
        {7, "JIN_STAR_CHALLENGE_COMPLETE", won(), kFanfare},
        {8, "SE_STAR_CHALLENGE_COMPLETE_FIN", S(1.6).chord(0, 1.6, "C4 E4 G4 C5 G5", .16, S::Keys)},
    };
}

// ---- Photos, press and staff

S click(double hertz) { return S(.05).noise(0, .04, hertz, .6, .5, .001); }

std::vector<Effect> photoSounds() {
    return {
        {19, "SE_PHOTO_UNLOCK", S(.9).add(0, click(2200)).add(.09, click(1500)).chord(.12, .7, "C5 E5 G5", .18, S::Harp)},
        {20, "SE_PHOTO_FOCUS", S(.16).tone(0, .05, "C7", .25).tone(.08, .05, "C7", .25)},
        {21, "SE_PHOTO_SHUTTER", S(.14).add(0, click(3600)).add(.05, click(2200))},
        {25, "SE_PHOTO_PLAYER_CONFIRM", notes({"C5", "G5", "E5"}, .1, .28, S::Harp)},
    };
}

// Many cameras at a press conference.
S shutters() {
    Dice dice("shutters");
    S sound(2.6);
    for (double at = 0; at < 2.4; at += .06 + .04 * dice.roll(5))
        sound.noise(at, .02, 3600, .6, .35).noise(at + .05, .03, 2000 + 200 * dice.roll(5), .6, .3);
    return sound;
}

std::vector<Effect> staffSounds() {
    return {
        {17, "SE_PERSONNEL_REPORT", S(1.4).noise(0, .25, 2600, .9, .3, .12).add(.15, notes({"E5", "G5"}, .12, .25, S::Keys))},
        {18, "SE_PERSONNEL_SHUTTER", shutters()},
    };
}

// ---- Scouting

// A drum roll under a rising chord while the scout's binder lands, and a peal as it opens. A better one climbs higher, and the
// best has a choir.
S buildUp(int height) {
    constexpr double kOpens = 1, kBeat = .12;
    constexpr const char* kChord[] = {"C4", "E4", "G4", "C5", "E5", "G5", "C6", "E6", "G6"};
    int beats = 6 * (height - 1);
    int steps = 3 * height;
    int lowestBell = height + 2;  // the note of kChord with which the peal begins

    S sound(kOpens + 1 + .6 * height);
    sound.drum(.3, .5);  // the binder lands
    for (int i = 0; i < beats; ++i) sound.drum(.4 + .6 * i / beats, .1 + .3 * i / beats);
    for (int i = 0; i < steps; ++i) sound.tone(kOpens * i / steps, .4, kChord[i], .2, S::Soft);
    for (int i = 0; i <= height; ++i) sound.tone(kOpens + kBeat * i, .7 + .3 * height, kChord[lowestBell + i], .22, S::Bell);

    // The choir slides up; `from` and `to` are half tones.
    if (height == 3) sound.voices(kOpens, 1.7, .3, {.vowel = S::Oh, .from = -2, .to = 3});
    return sound;
}

std::vector<Effect> scoutingSounds() {
    return {
        {4, "SE_GACHA_SHEET", S(.5).noise(0, .4, 2600, .9, .35, .2).noise(.38, .08, 1400, .7, .3)},
        {5, "SE_GACHA_STAR", S(.45).tone(0, .4, "E6", .3, S::Bell).tone(.03, .4, "B6", .2, S::Bell)},
        {6, "SE_GACHA_STAMP",
            S(.5).slide(0, .12, "C#4", "F#2", .8, S::Triangle).noise(0, .07, 900, .8, 1.6, .001).tone(0, .3, "G2", .25, S::Soft)},
        {7, "SE_GACHA_APPROACH", S(.6).noise(0, .55, 1200, .8, .25, .4).slide(0, .5, "C4", "G5", .15, S::Soft)},
        {8, "SE_GACHA_SIGNATURE",
            S(.5).noise(0, .1, 4800, .5, .25, .04).noise(.12, .08, 5600, .5, .25, .03).noise(.22, .22, 4200, .5, .25, .05)},
    };
}

// After its build-up, a binder has music for as long as it lies on the desk.
void addBinder(Sheet& sheet, int id, const char* name, const S& buildUp, const char* score) {
    constexpr double kBehindEffects = -8;  // decibels
    constexpr double kRingsOn = 2.4;       // seconds until the end of the piece has died away

    S piece = music(Score(score));
    S whole = S(piece.seconds() + kRingsOn).add(0, piece).loudness(kMusic + kBehindEffects);

    // The piece begins a second time while its end still rings. Once that has died away, the cue jumps back to the same moment of
    // the first time, which sounds alike.
    double begins = buildUp.seconds();
    double beginsAgain = begins + piece.seconds();
    S sound(beginsAgain + kRingsOn);
    sound.add(0, buildUp).add(begins, whole).add(beginsAgain, whole);
    sheet.add({.id = id, .name = name, .category = "BGM", .seconds = kForEver, .repeatsFrom = begins + kRingsOn}, name, sound);
}

// ---- The town

S hammerBlow() { return S(.25).noise(0, .03, 2800, .5, .6, .001).tone(0, .2, "E5", .25, S::Bell).slide(0, .08, "A3", "A2", .5); }

// Strokes of a saw, there and back.
S saw() {
    S sound(1);
    for (int stroke = 0; stroke < 4; ++stroke) sound.noise(.22 * stroke, .2, stroke % 2 ? 2300 : 3100, .35, .4, .06);
    return sound;
}

// Walls fall into their own dust.
S collapse() {
    Dice dice("collapse");
    S sound(1.9);
    sound.noise(0, 1.2, 170, .8, 2, .02).noise(.2, 1.6, 1100, .9, .25, .3);
    for (int stone = 0; stone < 14; ++stone) {
        double at = dice.between(0, .9f);
        double hertz = dice.between(300, 1300);
        sound.noise(at, .09, hertz, .5, .5 * (1 - at), .001);
    }
    return sound;
}

std::vector<Effect> townSounds() {
    S blow = hammerBlow();
    return {
        {15, "SE_TOWN_CONSTRUCTION", S(1.7).add(0, blow).add(.24, blow, .8).add(.48, blow).add(.78, saw())},
        {16, "SE_TOWN_REMOVAL", collapse()},
    };
}

// ---- Files

// `sheet` may hold other sounds already.
void writeEffects(const std::string& path, const std::vector<Effect>& effects, Sheet sheet = {}) {
    for (auto& [id, name, sound, manner] : effects) sheet.add({.id = id, .name = name, .manner = manner}, name, sound);
    sheet.write(path, Sheet::OneFile);
}

void writeScouting(const std::string& path) {
    Sheet sheet;
    addBinder(sheet, 1, "JIN_GACHA_RARITY3", buildUp(1), "scouting_bronze");
    addBinder(sheet, 2, "JIN_GACHA_RARITY4", buildUp(2), "scouting");
    addBinder(sheet, 3, "JIN_GACHA_RARITY5", buildUp(3), "scouting_gold");
    writeEffects(path, scoutingSounds(), sheet);
}

// The club's own music is heard so often that it goes on where it was stopped. All other music begins at its first bar.
const char* mannerOf(const std::string& music) {
    constexpr const char* kOfSecondCareer = "bgm_tarnel02";
    bool isOfClub = music.starts_with("bgm_main_") || music == kOfSecondCareer;
    return isOfClub ? kResumed : "";
}

void writeMusic(const std::string& folder, const std::string& name) {
    Sheet sheet;
    S piece = music(Score(name)).loop().loudness(kMusic);
    sheet.add({.id = 0, .name = name, .category = "BGM", .seconds = kForEver, .manner = mannerOf(name)}, name, piece);
    sheet.write(folder + "/" + name, Sheet::SoundsApart);
}

constexpr const char* kTitle = "bgm_title";  // comes with the program, unlike all other music

}  // namespace

void makeSystemSounds(const std::string& folder) {
    Sheet sheet;
    int id = 1;
    for (auto& [name, sound, manner] : systemSounds()) {
        sheet.add({.id = id, .name = name, .manner = manner}, name, sound);
        ++id;
    }
    sheet.write(folder + "/se_sys", Sheet::OneFile);
    writeMusic(folder, kTitle);
}

void makeSounds(const std::string& folder) {
    for (const String& file : files::list("sandbox/content/scores")) {
        std::string name(file.substr(0, file.indexOf(".")));
        if (name.starts_with("bgm_") && name != kTitle) writeMusic(folder, name);
    }
    writeEffects(folder + "/se_match_result", resultSounds());
    writeEffects(folder + "/se_training", trainingSounds());
    writeEffects(folder + "/se_abroad", abroadSounds());
    writeEffects(folder + "/se_star_challenge", challengeSounds());
    writeEffects(folder + "/se_photo", photoSounds());
    writeEffects(folder + "/se_personnel", staffSounds());
    writeScouting(folder + "/se_gacha");
    writeEffects(folder + "/se_town", townSounds());
}

}  // namespace content
