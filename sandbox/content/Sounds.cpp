// The music, and the sound effects of the screens.
#include "sandbox/content/Brush.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Sheet.h"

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

// What a screen's own effects sound like: a few short notes each, which their names decide.
Sheet effectSheet(const std::string& name) {
    Sheet sheet;
    for (int id = 0; id <= 32; ++id) {
        std::string cue = name + "_" + std::to_string(id);
        Dice dice(cue);
        static constexpr int kScale[] = {12, 15, 17, 19, 22, 24, 27, 31};
        S sound(.9);
        int first = dice.roll(5);
        for (int i = 0, notes = 1 + dice.roll(4); i < notes; ++i)
            sound.tone(.09 * i, i + 1 == notes ? .5 : .2, kScale[std::min(first + i, 7)], .3, dice.roll(2) ? S::Bell : S::Soft);
        sheet.add(id, cue, "SE", 0, cue, sound);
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
