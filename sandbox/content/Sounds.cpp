// Cue sheets: lines of id, name, category, seconds and sound; see engine/Sound.h.
#include "engine/Bundle.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "matchcore/DebugSeExtensions.h"
#include "sandbox/content/Brush.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Synth.h"

#include <map>
#include <stdexcept>

namespace content {
namespace {

constexpr double kForEver = 999;

class Sheet {
public:
    void add(
        int id, const std::string& name, const char* category, double seconds, const std::string& sound, const Synth& samples) {
        mCues += std::to_string(id) + "\t" + name + "\t" + category + "\t" + Format::number(seconds) + "\t" + sound + "\n";
        mSounds.try_emplace(sound, samples.bytes());
    }
    // The sounds in a file of their own, or in that of the cues.
    void write(const std::string& path, bool apart) const {
        std::vector<engine::Bundle::Asset> sounds, cues = {{"cues", engine::AssetKind::Data, mCues}};
        for (auto& [name, bytes] : mSounds) (apart ? sounds : cues).push_back({name, engine::AssetKind::Sound, bytes});
        bool good = files::write(path + ".cue", engine::Bundle::pack(cues)) &&
                    (!apart || files::write(path + ".wave", engine::Bundle::pack(sounds)));
        if (!good) throw std::runtime_error(path);
    }

private:
    std::string mCues;
    std::map<std::string, std::string> mSounds;
};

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

Synth whistle(double seconds) {
    S sound(seconds + .05);
    for (double at = 0; at < seconds; at += .04) sound.tone(at, .07, 42 + (int(at / .04) % 2) * .6, .3, S::Sine, .01);
    return sound;
}

Synth crowd(double pitch, bool chants) {
    S sound(3);
    for (int i = 0; i < 6; ++i) sound.noise(i * .5, 1.4, pitch + 90 * (i % 3), .8, .4, .5);
    for (int i = 0; chants && i < 5; ++i)
        for (int beat : {0, 1, 2}) sound.noise(.6 * i + .18 * beat, .14, 1500, .5, beat == 2 ? .5 : .35);
    return sound.loop();
}

struct MatchSound {
    std::string_view word;
    const char* sound;
    S samples;
};
// The first whose word is in the cue's name.
std::vector<MatchSound> matchSounds() {
    return {
        {"REFEREE", "whistle", whistle(.6)},
        {"START", "whistle", whistle(.6)},
        {"NET", "net", S(.5).noise(0, .45, 3200, .9, .4, .02)},
        {"POST", "post", S(.9).tone(0, .8, 20, .4, S::Bell)},
        {"KICK", "kick", S(.3).drum(0, .8).noise(0, .05, 1400, .6, .5)},
        {"HEAD", "head", S(.2).slide(0, .12, 0, -14, .6)},
        {"TRAP", "trap", S(.2).slide(0, .1, -6, -18, .5)},
        {"BALL", "ball", S(.25).slide(0, .14, -2, -20, .6).noise(0, .05, 900, .8, .3)},
        {"BODY", "trap", S(.2).slide(0, .1, -6, -18, .5)},
        {"SKILL", "skill", S(1.2).slide(0, .4, 5, 29, .25).tone(.35, .8, 31, .3, S::Bell)},
        {"GOAL_FAIL", "sigh", S(1.8).noise(0, 1.7, 420, .7, .6, .15)},
        {"GOAL", "cheer", crowd(900, false)},
        {"WIN", "cheer", crowd(900, false)},
        {"BEAT", "beat", crowd(500, true)},
        {"APPLAUSE", "beat", crowd(500, true)},
        {"CHEER", "crowd", crowd(520, false)},
        {"STADIUM", "crowd", crowd(520, false)},
        {"VICTORY", "cheer", crowd(900, false)},
        {"HEARTBEAT", "heart", S(.9).drum(0, .7).drum(.22, .5)},
        {"WIND", "wind", S(1).noise(0, .95, 1100, .5, .4, .4)},
        {"", "whoosh", S(.5).noise(0, .45, 1900, .6, .35, .2)},
    };
}

void addMatchSound(Sheet& sheet, const std::vector<MatchSound>& sounds, int id) {
    float length = 0;
    std::string name(DebugSeExtensions::GetMatchSeNameFromId(id, length));
    auto sound = std::find_if(sounds.begin(), sounds.end(), [&](auto& row) { return name.find(row.word) != name.npos; });
    bool isCrowd = name.find("CHEER") != name.npos || name.find("STADIUM") != name.npos;
    sheet.add(id, name, isCrowd ? "AUDIENCE" : "SE", isCrowd ? double(length) : 0, sound->sound, sound->samples);
}

Sheet matchSheet() {
    Sheet sheet;
    auto sounds = matchSounds();
    for (auto [from, to] : {std::pair(17, 38), {50, 84}, {101, 108}, {151, 204}})
        for (int id = from; id <= to; ++id) addMatchSound(sheet, sounds, id);
    return sheet;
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

Sheet chantSheet(const std::string& name) {
    Sheet sheet;
    Dice dice(name);
    S chant = crowd(480, true);
    for (int i = 0; i < 6; ++i) chant.tone(.5 * i, .6, -12 + dice.roll(4) * 2, .25, S::Soft, .1);
    sheet.add(1, "CHANT_REPEAT", "AUDIENCE", kForEver, "repeat", chant.loop());
    sheet.add(101, "CHANT_GOAL", "AUDIENCE", 8, "goal", crowd(850, true));
    return sheet;
}

Sheet musicSheet(const std::string& name) {
    Sheet sheet;
    sheet.add(0, name, "BGM", kForEver, name, music(name));
    return sheet;
}

constexpr const char* kMusic[] = {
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
// clang-format off
constexpr const char* kChants[] = {
    "chant_eu_1", "chant_eu_2", "chant_eu_3", "chant_eu_4", "chant_eu_5", "chant_eu_6", "chant_eu_7", "chant_eu_8", "chant_eu_9", "chant_eu_10",
    "chant_sa_1", "chant_nma_1", "chant_af_1", "chant_asia_1", "chant_arb_1", "chant_jpn_1",
};
// clang-format on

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
    for (std::string name : kChants) chantSheet(name).write(folder + "/" + name, false);
    matchSheet().write(folder + "/se_match", false);
}

}  // namespace content
