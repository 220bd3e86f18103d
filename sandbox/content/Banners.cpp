// Banners and lettering: pictures with words on them, in the player's language.
#include "sandbox/content/Painters.h"
#include "sandbox/content/Symbols.h"

#include "engine/Format.h"

namespace content {
namespace {

using Words = std::string_view[3];  // Japanese, English and Chinese

// The first row whose `begin` the banner's name begins with.
// clang-format off
constexpr struct {
    // The order of the rows matters where one beginning contains another: "banner_arena_02" also
    // begins with "banner_arena", so the longer one has to stand first or it is never reached.
    // Words hold one line break at most, since write() splits them only once.
    std::string_view begin, words[3];
} kCaptions[] = {
    {"banner_arena_02",           {"アリーナ\nイベント", "ARENA\nEVENT", "競技場\n活動"}},
    {"banner_arena",              {"アリーナ", "ARENA", "競技場"}},
    {"banner_championship_extra", {"エクストラ杯", "EXTRA\nCUP", "特別盃"}},
    {"banner_championship",       {"チャンピオン\nシップ", "CHAMPIONSHIP", "錦標賽"}},
    {"banner_news",               {"クラブ\nニュース", "CLUB\nNEWS", "俱樂部\n消息"}},
    {"banner_star",               {"スター\nチャレンジ", "STAR\nCHALLENGE", "球星挑戰"}},
    {"banner_invite",             {"友達を\n招待", "INVITE\nFRIENDS", "邀請朋友"}},
    {"banner_panel_beginner",     {"はじめの\n一歩", "FIRST\nSTEPS", "新手任務"}},
    {"banner_panel",              {"パネル\nミッション", "PANEL\nMISSIONS", "拼圖任務"}},
    {"banner_pass_1",             {"プレミアム\nパス", "PREMIUM\nPASS", "高級\n通行證"}},
    {"banner_pass_2",             {"育成パス", "TRAINING\nPASS", "培育\n通行證"}},
    {"banner_passes",             {"毎日の特典", "DAILY\nGIFTS", "每日特典"}},
    {"banner_sponsor",            {"新しい\nスポンサー", "NEW\nSPONSOR", "新贊助商"}},
    {"sponsor_banner_01",         {"みなと\n信用金庫", "MINATO\nBANK", "港灣銀行"}},
    {"sponsor_banner_02",         {"あおぞら\n航空", "AOZORA\nAIRWAYS", "青空航空"}},
    {"sponsor_banner_03",         {"はやぶさ\n運輸", "HAYABUSA\nEXPRESS", "隼運輸"}},
    {"sponsor_banner_04",         {"ひので電機", "HINODE\nELECTRIC", "日出電機"}},
    {"sponsor_banner_05",         {"つばめ\n自動車", "TSUBAME\nMOTORS", "燕子汽車"}},
    {"sponsor_banner_06",         {"ぎんが通信", "GINGA\nTELECOM", "銀河通訊"}},
    {"banner_sp_national",        {"ワールド\nナショナルカップ", "WORLD\nNATIONAL CUP", "世界國家盃"}},
    {"banner_gb_agent_05",        {"★3以上\n限定", "3★\nOR MORE", "僅限\n★3以上"}},
    {"banner_gb_agent_06",        {"世界の\nスター", "STARS OF\nTHE WORLD", "世界球星"}},
    {"banner_gb_agent",           {"エージェント", "AGENT", "經紀人"}},
    {"banner_cup_event",          {"カップ\nイベント", "CUP\nEVENT", "盃賽活動"}},
    {"banner_campaign",           {"経験値と収入\n+50%", "XP & INCOME\n+50%", "經驗值與收入\n+50%"}},
    {"banner_dash",               {"スタート\nダッシュ", "FLYING\nSTART", "開局衝刺"}},
    {"banner_photo",              {"フォト選手\n星4以上確定", "PHOTO PLAYERS\n4 STARS OR MORE", "照片球員\n必得4星以上"}},
    {"banner_group_ranking",      {"グループ\nランキング", "GROUP\nRANKING", "小組排名"}},
    {"banner_league_ranking",     {"リーグ\nランキング", "LEAGUE\nRANKING", "聯賽排名"}},
    {"tutorial_mission",          {"ミッション\n達成！", "MISSION\nCOMPLETE!", "任務\n達成！"}},
    {"tutorial_training",         {"選手を\n育てよう！", "TRAIN\nPLAYERS!", "讓球員\n變強！"}},
    {"banner_npc_arena_daily",    {"デイリー\nアリーナ", "DAILY\nARENA", "每日競技場"}},
    {"banner_npc_arena_event",    {"レジェンド\nアリーナ", "LEGEND\nARENA", "傳奇競技場"}},
    {"banner_tower",              {"タワー\nツアー", "TOWER\nTOUR", "高塔巡迴"}},
    {"banner_trial_tower",        {"試練の塔", "TRIAL\nTOWER", "試煉之塔"}},
};
// clang-format on

// Faint rays from the middle to all sides, beyond the edges of the picture.
void rays(Brush& b, Vec2 middle) {
    // Nine steps of .7 make 6.3, just over the full circle of 6.283, so the rays are spread evenly
    // and the last gap is hardly narrower than the others. Change both numbers together.
    constexpr int kRays = 9;
    constexpr float kApart = .7f, kWide = .28f;  // radians
    for (int i = 0; i < kRays; ++i) {
        float from = float(i) * kApart;
        float to = from + kWide;
        // The two outer corners are 1 away from the middle, which is the width of the whole
        // picture.
        b.polygon(
             {middle, {middle.x + std::cos(from), middle.y + std::sin(from)}, {middle.x + std::cos(to), middle.y + std::sin(to)}})
            .fill({1, 1, 1, .08f});
    }
}

// One or two lines of words.
void write(Brush& b, std::string_view words, Vec2 middle, float widest) {
    constexpr float kApart = .06f;  // half the distance of two lines
    size_t end = words.find('\n');
    // A single line can be larger, .13 instead of .11. Two lines are .12 apart, a little more than
    // their size, so they don't touch.
    if (end == words.npos) {
        b.text(words, middle.x, middle.y, .13f, widest);
    } else {
        b.text(words.substr(0, end), middle.x, middle.y - kApart, .11f, widest);
        // Everything after the first break goes here, so a second break would stay inside this
        // text.
        b.text(words.substr(end + 1), middle.x, middle.y + kApart, .11f, widest);
    }
    // Both lines are in the path by now, so one shadow and one fill serve them together.
    b.shadow(.008f);
    b.fill(kWhite, light(kGold, .6f));
}

}  // namespace

// Paints ground, rays, glow, symbol, sparks and strip, and the words last so that nothing covers
// them. A name that fits no row of kCaptions still gets the picture, just without words.
void banner(Brush& b, Dice& dice, std::string_view name) {
    Symbol symbol = symbolOf(name, dice);
    float h = b.height();
    // The width is 1, so `h` is also the ratio of the sides, and a square banner counts as tall.
    bool isTall = h > .9f;  // with the words below the symbol
    Vec2 place = isTall ? Vec2{.5f, h * .36f} : Vec2{.78f, h * .5f};
    // On wide banners the symbol grows with the height up to .32: a height of .4 gives .248, while
    // .6 would give .372 and is cut to .32. This leaves the left side to the words.
    float size = isTall ? h * .5f : std::min(h * .62f, .32f);

    b.rect(0, 0, 1, h).fill(light(symbol.ground, .12f), dark(symbol.ground, .45f));
    rays(b, {.55f, h * .5f});

    // The symbol's size serves as the radius here, so the light reaches well beyond it.
    b.circle(place.x, place.y, size).glow({1, 1, 1, .45f});
    drawSymbol(b, symbol.icon, place.x, place.y, size).shadow(.012f);
    b.fill(kWhite, light(kGold, .5f));

    // The sparks keep .05 from the upper and lower edge, so the height must be more than .1 for
    // their range to run upwards.
    constexpr int kSparks = 14, kPoints = 4;
    constexpr float kInner = .3f;  // the radius between two points of a star, as a share of the outer one
    for (int i = 0; i < kSparks; ++i)
        b.star(dice.between(.03f, .97f), dice.between(.05f, h - .05f), dice.between(.006f, .016f), kPoints, kInner)
            .fill({1, 1, 1, .7f});

    // A pale strip at the lower left.
    if (!isTall) b.polygon({{0, h * .72f}, {.42f, h * .72f}, {.34f, h}, {0, h}}).fill({1, 1, 1, .16f});

    // Stops at the first row that fits, which is why the table puts special names before general
    // ones.
    for (auto& caption : kCaptions) {
        if (!name.starts_with(caption.begin)) continue;
        // On a wide banner the words have .56 around .32, thus from .04 to .6, and the symbol's
        // middle is at .78.
        Vec2 middle = isTall ? Vec2{.5f, h * .79f} : Vec2{.32f, h * .5f};
        return write(b, b.inLanguage(caption.words), middle, isTall ? .9f : .56f);
    }
}

// In place of a name, the words "New star" on a clear ground, or the light behind them.
void playerName(Brush& b, Dice&, std::string_view name) {
    constexpr Words kWords = {"新スター誕生", "NEW STAR", "新星誕生"};
    float middle = b.height() / 2;
    // The light takes the place of the words; a picture has one or the other.
    if (name.find("_eff") != name.npos) {
        // Seven circles, from .2 to .8. The limit lies half a step beyond the last one, so the
        // rounding errors of the repeated addition can't add or drop a circle.
        for (float x = .2f; x < .85f; x += .1f) b.circle(x, middle, middle).glow({1, .85f, .4f, .45f});
        return;
    }
    b.text(b.inLanguage(kWords), .5f, middle, .17f, .95f).shadow(.012f);
    b.fill(kWhite, light(kGold, .2f));
}

// The language is chosen before the number goes in, so each translation can put {0} where its
// grammar wants it. With 3 in the name, the English text is "LEVEL 3".
void divisionName(Brush& b, Dice&, std::string_view name) {
    constexpr Words kWords = {"レベル{0}", "LEVEL {0}", "等級{0}"};
    String text = Format::text(String(b.inLanguage(kWords)), numberIn(name));
    b.text(text, .5f, b.height() / 2, .1f).fill(kWhite);
}

}  // namespace content
