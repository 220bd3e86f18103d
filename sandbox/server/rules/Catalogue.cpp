/*
 * Works out the catalogue's players from their ids alone, so that an id brings the same country,
 * name and position each time. Ids run without gaps from kFirstCatalogueId: first come blocks of
 * kPerCountry for the countries of kNames, in its order, then the players from Japan. setOrigin()
 * writes country, club and nickname into a player who already has his id, stars and position.
 * addTalents() picks players for the national cups and notes them in the master data, where
 * frameOf() looks them up. displayOf() turns a player into the card that is shown.
 */
#include "sandbox/server/rules/Catalogue.h"

#include "api/MasterMatch.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Names.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;

// Countries that share their names. Each of their players has a given name and a family name of his own. Cards show only the latter.
struct Names {
    // The order counts: the first of them gets the first kPerCountry names of the lists, the
    // second gets the next ones, and so on.
    std::vector<int> countries;  // their ids
    // Read at the same index, so a given name always goes with the same family name. Each list
    // needs at least kPerCountry names for every country above.
    std::vector<const char*> given, family;
};
// The order of these entries decides which ids belong to which country. An entry or a country put
// in between would move all players after it to other ids, and those who own them would see other
// names and countries. Whatever is added at the end still moves the players from Japan, who follow
// the last entry.
const Names kNames[] = {
    {{2}, {"ミンソク", "ドユン", "ハジュン", "ジヌ", "スンホ", "ヒョンジュン", "テギョン", "ドゥソク", "チャンミン", "ソンビン"},
        {"ムン", "ピョ", "ナム", "ペク", "シム", "ユン", "クォン", "マ", "ソク", "ミン"}},
    {{3, 24, 42, 61},
        {"オリバー", "カラム", "ネイサン", "エリオット", "トビー", "フィンリー", "クレイグ", "ラルフ", "マルコム", "レナード",
            "ハミッシュ", "メイソン", "ミッチェル", "ローランド", "ウォレス", "リンジー", "エルドン", "コリン", "ランドン",
            "ロドニー", "スペンサー", "キアラン", "クエンティン", "エリス", "ブラッドリー", "ハリソン", "ハワード", "カルヴィン",
            "バジル", "エドマンド", "カーティス", "ベネディクト", "ローレンス", "グラント", "シルヴァン", "ケネス", "プレストン",
            "デズモンド", "クリフォード", "オーウェン"},
        {"アシュビー", "バンクロフト", "バーロウ", "ブラックウェル", "ペンハロウ", "ブラッドベリー", "バージェス", "チャンドラー",
            "クレイトン", "ダルトン", "ドレイパー", "ラドクリフ", "ファーリー", "ガーランド", "グッドウィン", "グリムショー",
            "ハドリー", "ホロウェル", "ハリデー", "ハーディング", "ヒューイット", "イングラム", "キーティング", "ラングフォード",
            "マーチバンク", "ロックウッド", "マーロウ", "ソーンベリー", "メリック", "オズボーン", "エバリー", "ペンバートン",
            "プレスコット", "レッドファーン", "シェルドン", "スタントン", "ティルニー", "ウィットロック", "アンダーヒル",
            "ウォルトン"}},
    {{4}, {"タリク", "ナビル", "ザイド", "ルアイ", "バンダル", "アナス", "アンマール", "マンスール", "ダーウード", "ジャマール"},
        {"ナッジャール", "ハッダード", "ズバイディー", "サッバーグ", "ハーシミー", "バクリー", "ジュハニー", "ムトラク",
            "ワッラーク", "ハッタート"}},
    {{5},
        {"ダリウシュ", "カヴェ", "バハラム", "コウロシュ", "バーバク", "アルシア", "アルマン", "メフルダド", "ビジャン",
            "ジャムシド"},
        {"ファルザン", "カゼミ", "サデギ", "モラディ", "ゴルシャン", "タヘリ", "ロウシャン", "ナセリ", "ダルヤイ", "ソルタニ"}},
    {{12, 18},
        {"バスティアン", "レミ", "ガスパール", "エティエンヌ", "シモン", "ギヨーム", "ジルダ", "アンゲラン", "アルベリック",
            "コンスタン", "ジュスタン", "ステファヌ", "モルガン", "フェルナン", "オーレリアン", "リュドヴィック", "アントナン",
            "アンセルム", "レジス", "ガエタン"},
        {"マルシャン", "ジラール", "フルニエ", "シャルトラン", "ドラマール", "ガルニエ", "ルグラン", "モラン", "ブーシェ",
            "モンフォール", "カルパンティエ", "デュマ", "メルシエ", "ルフェーヴル", "デュクレ", "プレヴォ", "ラヴィーニュ",
            "ヴェルディエ", "バルビエ", "ボーリュー"}},
    {{13},
        {"ヨナス", "アンスガー", "トルステン", "ティル", "ホルガー", "ボド", "ラインハルト", "ベンノ", "バルドゥイン",
            "ヨアヒム"},
        {"ヴィンクラー", "ゼーガー", "リンデマン", "キルヒナー", "ファルケンラート", "アイヒナー", "エンゲル", "シュライバー",
            "ハルトマン", "ハーゼル"}},
    {{14},
        {"エットレ", "ダリオ", "チェーザレ", "サンドロ", "グイド", "ベネデット", "ピエルルイジ", "アッティリオ", "アルナルド",
            "ラザロ"},
        {"ベルナルディ", "カスタルド", "ヴェントゥーリ", "マリアーニ", "サルトーリ", "ベッランディ", "ヴィターリ", "グラッソ",
            "フォルナーリ", "ザネッラ"}},
    {{15, 41, 43, 52, 53, 54},
        {"アベル", "ラミロ", "エステバン", "ガエル", "イスマエル", "レアンドロ", "フェルミン", "ブラウリオ", "パトリシオ",
            "レイナルド", "グスタボ", "ビセンテ", "エドムンド", "ロヘリオ", "エルナン", "ルシオ", "サンティアゴ", "オクタビオ",
            "ホセ", "ティモテオ", "マヌエル", "ナルシソ", "フェルナンド", "サルバドル", "エリセオ", "クレメンテ", "パブロ",
            "フィデル", "アグスティン", "カリスト", "マルセリノ", "エリアス", "マリアノ", "フロレンシオ", "アルバロ", "フランコ",
            "マキシモ", "ヘルマン", "エンリケ", "カミロ", "リカルド", "ラウレアノ", "プラシド", "エウセビオ", "アウレリオ",
            "フリアン", "リサンドロ", "バシリオ", "アニバル", "エミリアノ", "モデスト", "アルトゥーロ", "ラモン", "イポリト",
            "ベニグノ", "オスバルド", "バルタサル", "アルセニオ", "セラフィン", "ヘロニモ"},
        {"アルバラード", "アレジャーノ", "サルセド", "アロヨ", "アビラ", "ブリセーニョ", "カベジョ", "カルデロン", "オリバレス",
            "カスティージョ", "コルテス", "クエバス", "デルガド", "エストラーダ", "ドミンゲス", "キンタナル", "フローレス",
            "フエンテス", "ガルサ", "ゴドイ", "イダルゴ", "セラーダ", "ハラミージョ", "ララ", "ルセーロ", "ルナ", "マシアス",
            "マルドナド", "アルメンドロ", "マンリケ", "メヒア", "メンドサ", "ナランホ", "ナバロ", "ロブレド", "オルティス",
            "パチェコ", "パディージャ", "ピネダ", "ペーニャ", "プラド", "ビジャフエルテ", "キロガ", "ランヘル", "ロサレス",
            "サラサール", "サンドバル", "エスカランテ", "セグラ", "セプルベダ", "セラーノ", "ソリス", "トレド", "トルヒージョ",
            "モンタルボ", "ベガ", "ベラスコ", "ビジェガス", "グラナドス", "メディナ"}},
    {{16},
        {"ヨリス", "セム", "ワウテル", "テウン", "レンデルト", "ボウデウェイン", "ルーベン", "バスティアーン", "バレント",
            "リュート"},
        {"モーレンカンプ", "デッケル", "ハウスマン", "スミッツ", "ザントフリート", "ホーヘフェーン", "ポストマ", "テルホルスト",
            "ブローウェル", "フィッセル"}},
    {{17, 51},
        {"カイオ", "ドゥアルテ", "オタヴィオ", "ヴァスコ", "マルチン", "セルソ", "パウロ", "ジェニヴァル", "ジルベルト", "アマロ",
            "アイルトン", "ブラス", "イラーリオ", "ペドロ", "ジュヴェナル", "フェルディナンド", "アンセルモ", "ジャイール",
            "アルミール", "アルシデス"},
        {"ヴァラダン", "アゼヴェド", "バロス", "ラランジェイラ", "カマルゴ", "ピタンガ", "コレイア", "エステヴェス", "フレイタス",
            "ファリア", "ブリガス", "ラセルダ", "レイチ", "マシャド", "モレイラ", "ペイショト", "セルケイラ", "ピニェイロ",
            "ヴィアナ", "ヴィレラ"}},
    {{19},
        {"ゾラン", "ダヴォル", "ティン", "スラヴェン", "クレシミル", "ブランコ", "ペタル", "ベリスラヴ", "ベルナルト", "リュボ"},
        {"ホルヴァト", "ゴルビッチ", "ブレザク", "リポヴァツ", "ノヴァク", "パヴリッチ", "グルギッチ", "ラディッチ", "ロンチャル",
            "ヤヴォリッチ"}},
    {{20},
        {"アスガー", "トロルス", "エスベン", "イェルゲン", "ビャーネ", "アスビョルン", "アスク", "キェル", "カール", "イーヴァ"},
        {"ルンド", "ビルケダル", "ダール", "ホルム", "クヌセン", "ヴィンター", "ソルゴー", "ホルスト", "エゲルンド",
            "ラウンホルト"}},
    {{31, 32, 33, 34},
        {"コフィ", "チディ", "ラミン", "セク", "フェミ", "ヤオ", "アユブ", "サディブ", "モハメドゥ", "ラサナ", "ガボ", "ニャメ",
            "ンゴロ", "シディ", "ゼイヌ", "マンサ", "チケ", "アヨデジ", "クウェク", "セイドゥ", "トゥンデ", "コジョ", "クワメ",
            "チネドゥ", "アコ", "ゴドウィン", "ハビブ", "アラサン", "アデワレ", "シェイク", "カデル", "アジャニ", "クワシ",
            "エトゥンディ", "ワリ", "コビナ", "パトソン", "ババカル", "アマラ", "オスマン"},
        {"アデレケ", "アデオラ", "オラビシ", "アキンデレ", "チュクウ", "イグウェ", "ンナディ", "オビオラ", "ウゾマ", "オコリエ",
            "ンジョヤ", "フォツォ", "タグネ", "カムガ", "ンゴノ", "ンダオ", "アタンガナ", "バジャン", "ベッサラ", "エッサマ",
            "ワッド", "チャム", "アサモ", "サンブ", "トゥンカラ", "ンバッケ", "シラ", "ディオヌ", "エボレ", "ケベ", "アギェマン",
            "アサンテ", "アドマコ", "アンクラ", "オポク", "ダンクワ", "クワルテイ", "サルポン", "テテー", "ボアディ"}},
};

// The catalogue has more players from Japan than there are family names. Whoever would share his with another gets one from here.
constexpr struct MoreAtHome {
    int index;  // among the catalogue's players from Japan
    const char* family;
} kMoreAtHome[] = {{0, "杉浦"}, {3, "梶原"}, {9, "笠井"}, {13, "堀川"}, {16, "宮下"}, {84, "白石"}, {85, "水谷"}, {87, "浜田"},
    {88, "塚本"}, {89, "小池"}, {90, "藤沢"}, {91, "秋山"}, {93, "滝沢"}, {94, "沢村"}, {95, "藤森"}, {97, "栗山"}, {98, "竹内"}};

// Players with this many stars have a nickname, and the winners of a national cup find one of
// them.
constexpr int kMostStars = 5;
constexpr int kPositions[] = {
    11, 4, 8, 1, 5, 9, 2, 4, 6, 11, 3, 5, 10, 1, 7, 4, 8};  // as POS_DETAIL_…; given out in this order, again and again

// Deals the country's clubs out in turn, in the order of the master table. setOrigin() passes the
// player's id as `index`, so neighbouring ids of a country go to different clubs if it has more
// than one. The result is 0 for a country without clubs.
int clubIn(const Master& master, int country, int index) {
    auto clubs = master.c1->ClubTeam.where([&](auto& club) { return club->country == country; });
    return clubs.empty() ? 0 : clubs[index % clubs.size()]->club_team;
}

// The list that this player's name is in, and its place there. For players from Japan there is no list, only a place among them.
std::pair<const Names*, int> namesFor(int id) {
    // Counts down through the lists until the index falls into one. An offset of 2 * kPerCountry +
    // 3 passes the first entry, which has one country, and lands in the second at kPerCountry + 3.
    // The id must not be below kFirstCatalogueId, as a negative index would count as part of the
    // first list.
    int index = id - kFirstCatalogueId;
    for (auto& names : kNames) {
        int count = int(names.countries.size()) * kPerCountry;
        if (index < count) return {&names, index};
        index -= count;
    }
    // What is left after all lists is the place among the players from Japan, from 0.
    return {nullptr, index};
}

}  // namespace

// Starts again after 17 ids: the player 19 after the first gets the entry at index 2, which is 8.
int cataloguePosDetail(int id) { return kPositions[size_t(id - kFirstCatalogueId) % std::size(kPositions)]; }

int catalogueCountry(int id) {
    auto [names, index] = namesFor(id);
    // Index kPerCountry + 3 in the second list gives 1, and so its second country, 24.
    return names ? names->countries[size_t(index / kPerCountry)] : kJapan;
}

String catalogueName(int id) {
    auto [names, index] = namesFor(id);
    // The index runs through the whole entry and not through one country, so countries that share
    // lists don't share names.
    if (names) return fullName(catalogueCountry(id), names->given[size_t(index)], names->family[size_t(index)]);

    // In the lists of nameAtHome(), the names of the squads come first. All squads have the same given names; the family names
    // go on from one squad to the next.
    int given = kSquadSize + index;
    // Skips one family name for each place in each squad, as those are taken.
    int family = kSquads * kSquadSize + index;
    String name = nameAtHome(given, family);
    auto* other = std::ranges::find(kMoreAtHome, index, &MoreAtHome::index);
    // Only the family name is exchanged. The player at index 0 becomes a 杉浦 and keeps his given
    // name.
    return other == std::end(kMoreAtHome) ? name : name.replace(familyOf(name), other->family);
}

Array<int> catalogue(int rarity) {
    // Empty rather than none, even if no player has this rarity.
    Array<int> ids(0);
    // Stops at the first id that isn't in the catalogue. The ids come out in rising order, and
    // callers count on that: scoutNotice() goes through the stars from the end.
    for (int id = kFirstCatalogueId; isInCatalogue(id); ++id)
        if (!rarity || catalogueRarity(id) == rarity) ids.add(id);
    return ids;
}

// Needs d_id, rarity and pos_id to be set already. Country comes before club, which is chosen by
// it.
void setOrigin(SSvPlayerDetail& player, const Master& master) {
    player.country = catalogueCountry(player.d_id);
    player.club = clubIn(master, player.country, player.d_id);
    // Below five stars, the nickname's fields stay as they are.
    if (player.rarity < kMostStars) return;

    // Four for goalkeepers, and as many for defenders, midfielders and forwards.
    constexpr const char* kNicks[][4] = {{"港の灯台", "石の門番", "空飛ぶ鍵", "最後の一枚"},
        {"石橋", "鉄の錨", "見えない壁", "静かな嵐"}, {"羅針盤", "小さな指揮者", "時計職人", "風を読む男"},
        {"夜の流星", "黄金の左足", "ゴール前の狐", "赤い稲妻"}};
    player.has_nick = 1;
    // The position picks the row, so the ids of the four positions have to follow each other from
    // POS_ID_GK on. The player's id picks the column: 10 % 4 gives 2, which for a goalkeeper is
    // 空飛ぶ鍵. Ids that are a multiple of 4 apart share a nickname within a position.
    player.nick = kNicks[player.pos_id - GameDef::POS_ID_GK][player.d_id % 4];
}

// Depends on addTalents() having filled master.talents; before that, everybody gets 0.
int frameOf(const Master& master, int id) {
    constexpr int kFrameOfTalents = 7;
    return master.talents.contains(id) ? kFrameOfTalents : 0;
}

// For each country: whom the scouts can find once it has passed the national cup's qualifiers, and whom once it has won the cup.
void addTalents(Master& master) {
    auto addTalent = [&](int country, int rarity) {
        // Takes the lowest id that fits, so a country gets the same player each time. The result
        // of find() is used unchecked: the catalogue must have a player with four stars and one
        // with five for every country of the cups. It is copied at once, as the list it points
        // into is gone after this statement.
        int id = *catalogue(rarity).find([&](int one) { return catalogueCountry(one) == country; });
        master.talents.add(id);
        return Array<Ref<SSvPlayerDetailDisplay>>{displayOf(*playerOf(master, id))};
    };
    for (auto& cup : master.c4->MatchSpNationalCountryPlayable)
        for (auto& country : cup->country_list) {
            // Four stars for passing the qualifiers, five for the cup itself. Each list holds a
            // single player.
            country->first_qpass_scout_player_list = addTalent(country->country, kMostStars - 1);
            country->first_fchamp_scout_player_list = addTalent(country->country, kMostStars);
        }
}

Ref<SSvPlayerDetailDisplay> displayOf(const SSvPlayerDetail& player) {
    auto card = New<SSvPlayerDetailDisplay>();
    copySameFields(player, *card);
    return card;
}

Ref<SSvPlayerDetailDisplay> displayOf(World& world, int id) {
    auto player = playerOf(world.master(), id);
    // Has to happen before the card is made, as the card takes its names from the player.
    nameAsInClub(world.career(), *player);
    return displayOf(*player);
}

}  // namespace sandbox
