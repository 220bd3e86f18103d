/*
 * Checks that translated leaves no Japanese in the English and Chinese forms of the master data
 * and of a new account, and that it keeps different names different. For the first two, records
 * are written as JSON and searched for kana, so a failure shows the very string that lacks a
 * translation. The last test goes through single texts with numbers, joined names and unknown
 * words.
 */
#include "sandbox/server/host/Words.h"

#include "api/MasterCoach.h"
#include "api/SavedMission.h"
#include "api/Town.h"
#include "common/RecordJson.h"
#include "engine/Files.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Friends.h"
#include "sandbox/server/rules/Mission.h"
#include "sandbox/server/rules/Names.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Town.h"

#include <gtest/gtest.h>

#include <map>

using namespace sandbox;

constexpr int kTranslated[] = {kEnglish, kChinese};

// Kana, which only Japanese has; its kanji may be Chinese as well. Signs between words stand among the same letters.
static bool isKana(std::string_view letter) {
    constexpr std::string_view kSigns[] = {"。", "、", "・", "「", "」"};
    // In UTF-8 the letters U+3000 to U+30FF start with E3 and a second byte from 80 to 83: あ is E3
    // 81 82 and counts, while the kanji 佐 starts with E4 and does not. The sign 。 is E3 80 82,
    // inside the range, hence the list.
    return uint8_t(letter[0]) == 0xE3 && (uint8_t(letter[1]) & 0xFC) == 0x80 && !std::ranges::count(kSigns, letter);
}

constexpr const char* kRemedy = "it needs a line in sandbox/server/translations.tsv";

// The first text that is still Japanese, "" when there is none.
static std::string firstJapanese(const std::string& json) {
    // Going byte by byte is enough, because E3 cannot occur inside another UTF-8 letter.
    for (size_t i = 0; i + 3 <= json.size(); ++i) {
        if (!isKana(std::string_view(json).substr(i, 3))) continue;
        size_t from = json.rfind('"', i);
        size_t to = json.find('"', i);
        return json.substr(from, to - from + 1);
    }
    return "";
}

TEST(Words, ofMasterDataAreThereInEveryLanguage) {
    Master master;
    // The untranslated data must contain kana, or the empty results below would prove nothing.
    EXPECT_NE(firstJapanese(wire::toJson(*master.c1)), "");
    for (int language : kTranslated)
        for (auto* document : master.documents())
            EXPECT_EQ(firstJapanese(wire::toJson(*translated(*document, language))), "") << kRemedy;
}

TEST(Words, ofANewAccountAreThereInEveryLanguage) {
    World world(files::dataFolder() + "/worlds");
    world.create();
    std::vector<Ref<wire::Record>> records = {&*world, &world.career(Mode::Second), &friendsOf(world), townOf(world)};
    for (auto& mission : missionsOf(world)) records.push_back(mission);

    for (int language : kTranslated)
        for (auto& record : records) EXPECT_EQ(firstJapanese(wire::toJson(*translated(*record, language))), "") << kRemedy;
}

TEST(Words, tellPeopleApartInEveryLanguage) {
    Array<String> names(0);
    for (int squad = 0; squad < kSquads; ++squad)
        for (int player = 0; player < kSquadSize; ++player) names.add(nameIn(squad, player));
    for (int id : catalogue()) names.add(catalogueName(id));
    Master master;
    for (auto& manager : master.c2->Headcoach) names.add(manager->name);
    constexpr int kLastCountry = 200, kClubs = 7;
    // One counter runs through all clubs of a country: the quotient is the club, the remainder the
    // place in its squad. A country without names ends the inner loop at once.
    for (int country = 1; country < kLastCountry; ++country)
        for (int player = 0; player < kClubs * kSquadSize && hasNames(country); ++player)
            names.add(nameOfRival(country, player / kSquadSize, player % kSquadSize));

    for (int language : kTranslated) {
        std::map<std::string, std::string> people;
        for (auto& name : names) {
            // emplace keeps an entry that is already there, so known holds the first Japanese name
            // with this translation. The same name coming twice passes; two different names with
            // one translation fail.
            auto known = people.emplace(translated(name, language).view(), name.view()).first;
            EXPECT_EQ(known->second, name.view()) << known->first;
        }
    }
}

TEST(Words, areCountedAndJoined) {
    // A text without a translation comes back unchanged, as does any text asked for in Japanese.
    struct {
        const char* japanese;
        int language;
        const char* said;
    } cases[] = {
        {"12日目", kEnglish, "Day 12"},
        {"総合力70,000以下", kEnglish, "Strength up to 70,000"},
        {"佐伯 蓮", kEnglish, "Ren Saeki"},
        {"佐伯 蓮", kChinese, "佐伯蓮"},
        {"東雲ローヴァーズ", kChinese, "東雲流浪者"},
        {"ヴァルドーロ・ウルブズ", kEnglish, "Valdoro Wolves"},
        {"佐伯 蓮", kJapanese, "佐伯 蓮"},
        {"私のクラブ", kEnglish, "私のクラブ"},
        {"", kEnglish, ""},
    };

    for (auto& one : cases) EXPECT_EQ(translated(one.japanese, one.language), one.said);
}
