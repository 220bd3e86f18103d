// The music, and the sound effects of the screens.
#include "sandbox/content/Brush.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Sheet.h"

#include <map>

namespace content {
namespace {

using S = Synth;

std::vector<std::pair<const char*, S>> systemSounds() {
    return {
        {"SE_SYSTEM_TAP", S(.09).tone(0, .08, 27, .5, S::Triangle)},
        {"SE_SYSTEM_CANCEL", S(.16).tone(0, .08, 22, .4, S::Triangle).tone(.06, .09, 15, .4, S::Triangle)},
        {"SE_SYSTEM_OK", S(.3).tone(0, .12, 19, .4, S::Bell).tone(.07, .22, 26, .4, S::Bell)},
        {"SE_SYSTEM_ERROR", S(.3).tone(0, .12, 3, .4, S::Soft).tone(.13, .16, 2, .4, S::Soft)},
        {"SE_SYSTEM_RISE", S(.12).slide(0, .11, 14, 24, .4, S::Triangle)},
        {"SE_SYSTEM_MAX", S(.8).tone(0, .5, 15, .3, S::Bell).tone(.08, .5, 19, .3, S::Bell).tone(.16, .6, 27, .35, S::Bell)},
        {"SE_SYSTEM_SLIDE", S(.16).noise(0, .15, 2400, .6, .3, .06)},
        {"SE_SYSTEM_DIALOG", S(.26).tone(0, .14, 15, .3, S::Sine).tone(.05, .2, 22, .35, S::Sine)},
        {"SE_SYSTEM_RECOVERY", S(.7).slide(0, .3, 10, 22, .3).tone(.2, .5, 26, .3, S::Bell)},
        {"SE_SYSTEM_COIN_DECREASE", S(.08).tone(0, .07, 34, .35, S::Bell)},
        {"SE_SYSTEM_COIN_DECISION", S(.5).tone(0, .2, 31, .35, S::Bell).tone(.07, .42, 36, .4, S::Bell)},
        {"SE_SYSTEM_SCHEDULE_PROGRESS", S(.2).tone(0, .08, 15, .35, S::Triangle).tone(.08, .11, 20, .35, S::Triangle)},
        {"SE_SYSTEM_ITEM_GET", S(.8).tone(0, .3, 15, .3, S::Bell).tone(.09, .3, 20, .3, S::Bell).tone(.18, .6, 24, .35, S::Bell)},
        {"SE_SYSTEM_LEVEL_UP", S(1.2)
                                   .tone(0, .3, 12, .3, S::Soft)
                                   .tone(.12, .3, 16, .3, S::Soft)
                                   .tone(.24, .3, 19, .3, S::Soft)
                                   .tone(.36, .8, 24, .4, S::Bell)},
        {"SE_SYSTEM_ITEM_GET2",
            S(.9).tone(0, .3, 19, .3, S::Bell).tone(.08, .3, 24, .3, S::Bell).tone(.16, .7, 31, .35, S::Bell)},
        {"SE_SYSTEM_UNLOCK", S(.7).noise(0, .06, 3000, .4, .5).tone(.08, .2, 12, .3, S::Soft).tone(.16, .5, 24, .35, S::Bell)},
        {"SE_SYSTEM_VICTORY", S(1.8)
                                  .tone(0, .25, 12, .3, S::Soft)
                                  .tone(.2, .25, 12, .3, S::Soft)
                                  .tone(.4, .25, 16, .3, S::Soft)
                                  .tone(.6, 1.2, 19, .35, S::Soft)
                                  .tone(.6, 1.2, 24, .3, S::Bell)},
        {"SE_SYSTEM_START", S(1.1)
                                .noise(0, .5, 1800, .7, .2, .3)
                                .tone(.3, .7, 12, .3, S::Soft)
                                .tone(.3, .7, 19, .3, S::Soft)
                                .tone(.3, .8, 24, .3, S::Bell)},
    };
}

// A drum roll under a rising chord while the scout's binder lands, and a peal as it opens. A better one climbs higher.
S buildUp(int height) {
    constexpr double kOpens = 1, kBeat = .12;
    constexpr int kChord[] = {3, 7, 10, 15, 19, 22, 27, 31, 34};
    S sound(kOpens + 1 + .6 * height);
    sound.drum(.3, .5);
    for (int i = 0, beats = 6 * (height - 1); i < beats; ++i) sound.drum(.4 + .6 * i / beats, .1 + .3 * i / beats);
    for (int i = 0; i < 3 * height; ++i) sound.tone(kOpens * i / (3 * height), .4, kChord[i], .2, S::Soft);
    for (int i = 0; i <= height; ++i) sound.tone(kOpens + kBeat * i, .7 + .3 * height, kChord[height + 2 + i], .22, S::Bell);
    if (height == 3) sound.voices(kOpens, 1.7, .3, {.vowel = S::Oh, .from = -2, .to = 3});
    return sound;
}

// Many cameras at a press conference.
S shutters() {
    Dice dice("shutters");
    S sound(2.6);
    for (double at = 0; at < 2.4; at += .06 + .04 * dice.roll(5))
        sound.noise(at, .02, 3600, .6, .35).noise(at + .05, .03, 2000 + 200 * dice.roll(5), .6, .3);
    return sound;
}

// By the name of the sheet and the id of the cue.
std::map<std::string, S> composedEffects() {
    return {
        {"se_gacha_1", buildUp(1)},
        {"se_gacha_2", buildUp(2)},
        {"se_gacha_3", buildUp(3)},
        {"se_gacha_4", S(.5).noise(0, .4, 2600, .9, .35, .2).noise(.38, .08, 1400, .7, .3)},       // a page turns
        {"se_gacha_5", S(.45).tone(0, .4, 31, .3, S::Bell).tone(.03, .4, 38, .2, S::Bell)},        // a star
        {"se_gacha_6", S(.5).drum(0, .9).noise(0, .07, 900, .8, .5).tone(0, .3, -14, .4)},         // the stamp
        {"se_gacha_7", S(.6).noise(0, .55, 1200, .8, .25, .4).slide(0, .5, 3, 22, .15, S::Soft)},  // something comes nearer
        {"se_gacha_8", S(.5)
                           .noise(0, .1, 4800, .5, .25, .04)
                           .noise(.12, .08, 5600, .5, .25, .03)
                           .noise(.22, .22, 4200, .5, .25, .05)},  // a pen
        {"se_personnel_18", shutters()},
    };
}

// A few short notes, which the name decides.
S chime(const std::string& cue) {
    constexpr int kScale[] = {12, 15, 17, 19, 22, 24, 27, 31};
    Dice dice(cue);
    S sound(.9);
    int first = dice.roll(5);
    for (int i = 0, notes = 1 + dice.roll(4); i < notes; ++i)
        sound.tone(.09 * i, i + 1 == notes ? .5 : .2, kScale[std::min(first + i, 7)], .3, dice.roll(2) ? S::Bell : S::Soft);
    return sound;
}

// A screen's own effects.
Sheet effectSheet(const std::string& name) {
    static const auto composed = composedEffects();
    Sheet sheet;
    for (int id = 0; id <= 32; ++id) {
        std::string cue = name + "_" + std::to_string(id);
        sheet.add(id, cue, "SE", 0, cue, composed.contains(cue) ? composed.at(cue) : chime(cue));
    }
    return sheet;
}

Sheet musicSheet(const std::string& name) {
    Sheet sheet;
    sheet.add(0, name, "BGM", kForEver, name, music(name));
    return sheet;
}

constexpr const char* kMusic[] = {
    "bgm_association",
    "bgm_main_1",
    "bgm_main_2",
    "bgm_main_3",
    "bgm_pvp_1",
    "bgm_pvp_2",
    "bgm_star_challenge",
    "bgm_tarnel02",
    "bgm_drama_normal",
    "bgm_drama_good",
    "bgm_drama_bad",
    "bgm_drama_comical",
    "bgm_drama_choice",
    "bgm_drama_rival_1",
    "bgm_drama_rival_2",
    "bgm_drama_rival_3",
};
constexpr const char* kEffects[] = {
    "se_match_result", "se_training", "se_gacha", "se_personnel", "se_abroad", "se_photo", "se_star_challenge", "se_town"};
}  // namespace

void makeSystemSounds(const std::string& folder) {
    Sheet sheet;
    for (int id = 1; auto& [name, sound] : systemSounds()) sheet.add(id++, name, "SE", 0, name, sound);
    sheet.write(folder + "/se_sys", false);
    musicSheet("bgm_title").write(folder + "/bgm_title", true);
}

void makeSounds(const std::string& folder) {
    for (std::string name : kMusic) musicSheet(name).write(folder + "/" + name, true);
    for (std::string name : kEffects) effectSheet(name).write(folder + "/" + name, false);
}

}  // namespace content
