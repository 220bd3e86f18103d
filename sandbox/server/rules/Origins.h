#pragma once

#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Names.h"
#include "sandbox/server/rules/Squad.h"

// Where the players of the squads come from, and how any player looks. The content's portraits go by it too.
namespace sandbox {

// Colours by their numbers in ColorDef, for a player's model and for the picture on his card alike.
struct Complexion {
    int skin, hair;
};

// Every squad has one player of each.
constexpr struct Origin {
    int country;
    Complexion complexion;
    const char* ofFirstSquad;  // the name of the first squad's player
    // Those of the other squads take these names in turn. As 2 and 5 have no common divisor, all ten pairs come before one is
    // repeated.
    const char *given[2], *family[5];
} kOrigins[] = {
    {14, {3, 4}, "マルコ・リナルディ", {"チーロ", "ガブリエーレ"},  // Italy
        {"モンテヴェッキ", "サルトレッリ", "ブルナッチ", "ガルデッラ", "トスカネッリ"}},
    {51, {4, 4}, "ルカス・アルベス", {"マノエル", "フロリアーノ"},  // Brazil
        {"ジャトバ", "カジュエイロ", "セレージョ", "タクアラ", "ベルモンテ"}},
    {12, {1, 11}, "ピエール・ヴァロン", {"ブノワ", "エミール"},  // France
        {"ロシュブラン", "ダルヴィル", "フォントネル", "ブリソー", "モルヴァル"}},
    {13, {1, 10}, "ハンス・ケラー", {"クレメンス", "ハルトムート"},  // Germany
        {"ブルンホーファー", "ヴァイデナー", "エルレバッハ", "ローデック", "タンナー"}},
    {52, {3, 12}, "ディエゴ・サラス", {"クリストバル", "ゴンサロ"},  // Argentina
        {"アランダル", "ペドレガル", "オルメダ", "カルデナル", "リベラス"}},
    {24, {1, 9}, "トム・アシュフォード", {"ガレス", "ローガン"},  // England
        {"ブラックソーン", "ケンドリー", "フェアウェザー", "ラングミード", "オークリッジ"}},
    {16, {1, 10}, "ヤン・デ・フリース", {"コルネリス", "カレル"},  // the Netherlands
        {"ダイケマ", "ローゼンダール", "ヴェステルホフ", "ブリンクハイス", "エルゼンハ"}},
    {19, {2, 12}, "イヴァン・コヴァチ", {"ダミル", "ヨシプ"},  // Croatia
        {"ドレノヴィッチ", "ヤセニッチ", "トポルコ", "ヴルバネク", "ルディナ"}},
    {17, {3, 11}, "ジョアン・モラエス", {"アルリンド", "エジマール"},  // Portugal
        {"アゼヴィーニョ", "ソブレイロ", "ペネダ", "アルヴェラ", "フラゴーゾ"}},
    {33, {6, 4}, "アマドゥ・ディオプ", {"エベネゼル", "モディボ"},  // Senegal
        {"ンディアガ", "サンバレ", "ケベナ", "ティアムベ", "バルデレ"}},
};

// The id of a club abroad begins with its country; those of England begin with 11. All others are at home.
constexpr int kEngland = 24, kClubsOfEngland = 11;
constexpr int countryOfClub(int id) {
    constexpr int kFirstAbroad = 1101;
    constexpr int kOnlyInLeagues = 20;  // 2001 and so on: clubs at home that are only met in leagues
    if (id < kFirstAbroad || id / 100 == kOnlyInLeagues) return kJapan;
    return id / 100 == kClubsOfEngland ? kEngland : id / 100;
}
constexpr int firstClubOf(int country) { return (country == kEngland ? kClubsOfEngland : country) * 100 + 1; }

// None for players from home.
constexpr const Origin* originIn(int squad, int player) {
    constexpr int kEvery = kSquadSize / int(std::size(kOrigins));  // every fourth player comes from abroad
    if (squad >= kSquads || player % kEvery != kEvery - 1) return nullptr;
    return &kOrigins[size_t(player / kEvery + squad) % std::size(kOrigins)];
}

// How players from abroad in the catalogue look. Countries that share their names there share these looks, too.
constexpr struct {
    int countries;        // how many, in the order of the catalogue
    Complexion looks[3];  // in turn
} kCatalogueLooks[] = {
    {1, {{2, 4}, {2, 4}, {2, 12}}},   // Korea
    {4, {{1, 10}, {5, 4}, {1, 12}}},  // Australia, England, the United States, New Zealand
    {2, {{3, 4}, {4, 4}, {3, 12}}},   // Saudi Arabia, Iran
    {2, {{1, 12}, {6, 4}, {1, 11}}},  // France, Belgium
    {1, {{1, 10}, {1, 12}, {1, 9}}},  // Germany
    {1, {{3, 4}, {1, 12}, {3, 12}}},  // Italy
    {6, {{3, 12}, {4, 4}, {3, 4}}},   // Spain and those who speak as it does
    {1, {{1, 6}, {5, 4}, {1, 10}}},   // the Netherlands
    {2, {{4, 11}, {5, 4}, {3, 4}}},   // Portugal, Brazil
    {2, {{1, 12}, {1, 9}, {1, 11}}},  // Croatia, Denmark
    {4, {{6, 4}, {5, 4}, {6, 4}}},    // Africa
};

constexpr Complexion complexionOf(int id) {
    constexpr Complexion kAtHome = {2, 4};
    if (isInCatalogue(id)) {
        int index = id - kFirstCatalogueId;
        int country = index / kPerCountry;
        for (auto& [countries, looks] : kCatalogueLooks) {
            if (country < countries) return looks[size_t(index) % std::size(looks)];
            country -= countries;
        }
        return kAtHome;
    }
    auto* origin = originIn((id - kFirstPlayerId) / kSquadSize, (id - kFirstPlayerId) % kSquadSize);
    return origin ? origin->complexion : kAtHome;
}

constexpr int faceIdOf(int id) {  // of the models; the hundreds tell the skin
    constexpr int kBearded = 3;
    auto [skin, hair] = complexionOf(id);
    int faces = skin == 2 ? 12 : 4;   // how many there are with this skin
    int person = 1 + id * 5 % faces;  // all in turn, but not in their order
    bool isBlond = hair == 6 || hair == 9 || hair == 10;
    if (isBlond && person == kBearded) ++person;  // all beards are dark
    return skin * 100 + person;
}
constexpr int hairstyleOf(int id) { return 1 + id * 7 % 11; }  // of the models: the 11 for men, in turn

}  // namespace sandbox
