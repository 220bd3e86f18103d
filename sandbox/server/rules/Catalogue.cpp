#include "sandbox/server/rules/Catalogue.h"

#include "api/MasterMatch.h"
#include "sandbox/server/rules/Names.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;

// Countries that share their names. There are enough pairs for all their players.
struct Names {
    std::vector<int> countries;
    std::vector<const char*> given, family;
};
const Names kNames[] = {
    {{2}, {"ミンソク", "ドユン", "ハジュン"}, {"ピョ", "ソク", "マ", "ヨム"}},
    {{3, 24, 42, 61}, {"オリバー", "カラム", "ネイサン", "エリオット", "トビー", "フィンリー"},
        {"ウィットロック", "ソーンベリー", "ペンハロウ", "ラドクリフ", "ホロウェル", "マーチバンク", "エバリー"}},
    {{4}, {"タリク", "ナビル", "ザイド"}, {"サッバーグ", "ワッラーク", "ハッタート", "ナッジャール"}},
    {{5}, {"ダリウシュ", "カヴェ", "バハラム"}, {"ゴルシャン", "ファルザン", "ロウシャン", "ダルヤイ"}},
    {{12, 18}, {"バスティアン", "レミ", "ガスパール", "エティエンヌ"},
        {"ボーリュー", "シャルトラン", "モンフォール", "ラヴィーニュ", "デュクレ"}},
    {{13}, {"ヨナス", "アンスガー", "ティル"}, {"アイヒナー", "ファルケンラート", "リンデマン", "ハーゼル"}},
    {{14}, {"エットレ", "ダリオ", "チェーザレ"}, {"ベッランディ", "フォルナーリ", "カスタルド", "ヴェントゥーリ"}},
    {{15, 41, 43, 52, 53, 54}, {"アベル", "ラミロ", "エステバン", "ガエル", "イスマエル", "レアンドロ", "フェルミン"},
        {"オリバレス", "キンタナル", "セラーダ", "アルメンドロ", "ロブレド", "ビジャフエルテ", "エスカランテ", "モンタルボ",
            "サルセド"}},
    {{16}, {"ヨリス", "セム", "ワウテル"}, {"ホーヘフェーン", "ザントフリート", "モーレンカンプ", "テルホルスト"}},
    {{17, 51}, {"カイオ", "ドゥアルテ", "オタヴィオ", "ヴァスコ"},
        {"セルケイラ", "ヴァラダン", "ピタンガ", "ラランジェイラ", "ブリガス"}},
    {{19}, {"ゾラン", "ダヴォル", "ティン"}, {"ヤヴォリッチ", "ブレザク", "ゴルビッチ", "リポヴァツ"}},
    {{20}, {"アスガー", "トロルス", "エスベン"}, {"ビルケダル", "ソルゴー", "ラウンホルト", "エゲルンド"}},
    {{31, 32, 33, 34}, {"コフィ", "チディ", "ラミン", "セク", "フェミ", "ヤオ"},
        {"オコリエ", "ンダオ", "アサモ", "エボレ", "ダンクワ", "バジャン", "オラビシ"}},
};

constexpr int kMostStars = 5;
constexpr int kDetails[] = {11, 4, 8, 1, 5, 9, 2, 4, 6, 11, 3, 5, 10, 1, 7, 4, 8};

int clubIn(const Master& master, int country, int index) {
    auto clubs = master.c1->ClubTeam.where([&](auto& club) { return club->country == country; });
    return clubs.empty() ? 0 : clubs[index % clubs.size()]->club_team;
}

// Whose names he has, and which of them; none: a Japanese one's.
std::pair<const Names*, int> namesFor(int id) {
    int index = id - kFirstCatalogueId;
    for (auto& names : kNames) {
        int count = int(names.countries.size()) * kPerCountry;
        if (index < count) return {&names, index};
        index -= count;
    }
    return {nullptr, index};
}

}  // namespace

int catalogueDetail(int id) { return kDetails[size_t(id - kFirstCatalogueId) % std::size(kDetails)]; }

int catalogueCountry(int id) {
    auto [names, index] = namesFor(id);
    return names ? names->countries[size_t(index / kPerCountry)] : kJapan;
}

String catalogueName(int id) {
    auto [names, index] = namesFor(id);
    if (!names) return nameIn(kSquads, index);
    // Each round through the given names begins at the next family name, so no pair comes twice.
    size_t given = size_t(index) % names->given.size();
    size_t round = size_t(index) / names->given.size();
    return fullName(catalogueCountry(id), names->given[given], names->family[(given + round) % names->family.size()]);
}

Array<int> catalogue(int rarity) {
    Array<int> ids(0);
    for (int id = kFirstCatalogueId; isInCatalogue(id); ++id)
        if (!rarity || catalogueRarity(id) == rarity) ids.add(id);
    return ids;
}

void setOrigin(SSvPlayerDetail& player, const Master& master) {
    player.country = catalogueCountry(player.d_id);
    player.name = catalogueName(player.d_id);
    player.s_name = familyOf(player.name);
    player.club = clubIn(master, player.country, player.d_id);
    if (player.rarity < kMostStars) return;
    constexpr const char* kNicks[][4] = {{"港の灯台", "石の門番", "空飛ぶ鍵", "最後の一枚"},
        {"石橋", "鉄の錨", "見えない壁", "静かな嵐"}, {"羅針盤", "小さな指揮者", "時計職人", "風を読む男"},
        {"夜の流星", "黄金の左足", "ゴール前の狐", "赤い稲妻"}};
    player.has_nick = 1;
    player.nick = kNicks[player.pos_id - GameDef::POS_ID_GK][player.d_id % 4];
}

int frameOf(const Master& master, int id) {
    constexpr int kHeroes = 7;
    return master.talents.contains(id) ? kHeroes : 0;
}

void addTalents(Master& master) {
    auto from = [&](int country, int rarity) {
        int id = *catalogue(rarity).find([&](int one) { return catalogueCountry(one) == country; });
        master.talents.add(id);
        return Array<Ref<SSvPlayerDetailDisplay>>{displayOf(master, id)};
    };
    for (auto& cup : master.c4->MatchSpNationalCountryPlayable)
        for (auto& country : cup->country_list) {
            country->first_qpass_scout_player_list = from(country->country, kMostStars - 1);
            country->first_fchamp_scout_player_list = from(country->country, kMostStars);
        }
}

Ref<SSvPlayerDetailDisplay> displayOf(const SSvPlayerDetail& player) {
    auto card = New<SSvPlayerDetailDisplay>();
    copySameFields(player, *card);
    return card;
}

Ref<SSvPlayerDetailDisplay> displayOf(const Master& master, int id) { return displayOf(*playerOf(master, id)); }

}  // namespace sandbox
