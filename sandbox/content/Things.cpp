// Items, kits, formations, cards, ribbons and banners.
#include "api/ColorDef.h"
#include "common/ParameterIcons.h"
#include "sandbox/content/Names.h"
#include "sandbox/content/Painters.h"

namespace content {
namespace {

struct Symbol {
    std::string_view begin, icon;
    int color;  // of kStrong; -1: by dice
};
// The first that the name begins with.
constexpr Symbol kSymbols[] = {{"item_ic_flame_cp", "diamond", 4}, {"item_ic_flame_zmoney", "money", 2},
    {"item_ic_flamemoney", "database", 3}, {"item_ic_montly_pass", "id-card-o", 4}, {"item_ic_time_sale", "clock-o", 0},
    {"item_ic_usertitle", "bookmark", 1}, {"item_ic_set_1", "book", 0}, {"item_ic_set_2", "ticket", 0},
    {"item_ic_tennant_00000001", "cutlery", 6}, {"item_ic_tennant_00000003", "child", 9},
    {"item_ic_tennant_00000004", "coffee", 8}, {"item_ic_promo_00000006", "television", 4},
    {"item_ic_ability_00000001", "hand-rock-o", 0}, {"item_ic_ability_00000003", "futbol-o", 1},
    {"item_ic_ability_00000004", "bed", 5}, {"item_ic_ability_00000005", "map-o", 4}, {"item_ic_ability_00000006", "cutlery", 3},
    {"icon_fanservice_1.", "handshake-o", 6}, {"icon_fanservice_2.", "futbol-o", 9}, {"icon_fanservice_3.", "camera", 1},
    {"icon_fanservice_11", "cutlery", 4}, {"item_ic_tennant", "shopping-basket", 6}, {"item_ic_promo", "bullhorn", 5},
    {"item_ic_ability", "heartbeat", 2}, {"item_ic_collabo", "handshake-o", 1}, {"item_ic_10010001", "book", 1},
    {"item_ic_10010002", "book", 4}, {"item_ic_10010003", "book", 3}, {"item_ic_10010004", "crosshairs", 0},
    {"item_ic_10010005", "shield", 1}, {"item_ic_10010006", "magic", 4}, {"item_ic_10010007", "heartbeat", 2},
    {"item_ic_1001003", "certificate", 3}, {"item_ic_10010042", "glass", 5}, {"item_ic_10010043", "flask", 5},
    {"item_ic_10010044", "bus", 2}, {"item_ic_10010045", "circle-o-notch", 3}, {"item_ic_10010046", "circle", 6},
    {"item_ic_10010047", "circle", 10}, {"item_ic_10010048", "circle", 3}, {"item_ic_10010049", "cubes", 6},
    {"item_ic_10010070", "trophy", 5}, {"item_ic_10010052", "trophy", 6}, {"item_ic_10010053", "trophy", 10},
    {"item_ic_10010050", "building", 6}, {"item_ic_10010051", "envelope-open", 1}, {"item_ic_1001005", "trophy", 3},
    {"item_ic_1002", "diamond", 5}, {"item_ic_10030001", "level-up", 4}, {"item_ic_1003", "level-up", -1},
    {"item_ic_10060001", "hourglass-half", 5}, {"item_ic_10060002", "hourglass-half", 4}, {"item_ic_100602", "tag", -1},
    {"item_ic_3001", "plane", -1}, {"item_ic_11010501", "ticket", 6}, {"item_ic_1101", "ticket", 0},
    {"item_ic_11020002", "exchange", 1}, {"icon_ticket_11020002", "exchange", 1}, {"item_ic_1102", "ticket", 1},
    {"item_ic_12000001", "exchange", 3}, {"icon_ticket_12000001", "exchange", 3}, {"item_ic_00", "question", 10},
    {"item_ic_3.", "snowflake-o", 5}, {"item_ic_4.", "trophy", 4}, {"icon_ticket", "ticket", 0}, {"icon_fanservice", "heart", 11},
    {"icon_playstyle", "", -1}, {"playstyle_icon", "bullseye", 10}, {"btn_chainskill", "link", 5}, {"agent", "user-secret", 7},
    {"item_ic_10060101", "bolt", 2}, {"banner_cup_event", "trophy", 4}, {"banner_campaign", "line-chart", 6},
    {"banner_photo", "camera", 6}, {"banner_group_ranking", "users", 2}, {"banner_league_ranking", "list-ol", 1},
    {"ic_everybody_plays_00000001", "fire", 0}, {"ic_everybody_plays_00000002", "tint", 1},
    {"ic_everybody_plays_00000003", "leaf", 2}, {"ic_everybody_plays_00000004", "bolt", 3},
    {"ic_everybody_plays_00000005", "moon-o", 4}, {"ic_everybody_plays", "users", 2}, {"roommatch_tournament_00", "futbol-o", 2},
    {"roommatch_tournament_01", "sitemap", 1}, {"roommatch_tournament_02", "sitemap", 4},
    {"roommatch_tournament_03", "trophy", 3}, {"icon_ph_acce_off", "ban", 10}, {"ch_hir", "scissors", 7},
    {"icon_starchallenge", "calendar-check-o", 4}, {"starchallenge_emblem", "star", 4}, {"banner_gb_agent", "user-secret", 7},
    {"banner_news", "bullhorn", 1}, {"banner_arena", "trophy", 0}, {"banner_star", "star", 4},
    {"banner_championship_extra", "star", 6}, {"banner_championship", "trophy", 4}, {"banner_sp_national", "flag", 0},
    {"banner_sponsor", "handshake-o", 1}, {"sponsor_banner_01", "university", 1}, {"sponsor_banner_02", "plane", 5},
    {"sponsor_banner_03", "truck", 6}, {"sponsor_banner_04", "lightbulb-o", 4}, {"sponsor_banner_05", "car", 0},
    {"sponsor_banner_06", "globe", 7}, {"tutorial_mission", "check-square-o", 2}, {"event_scout", "search", 6},
    {"panel_gb", "diamond", 1}, {"banner_invite", "users", 2}, {"banner_panel", "puzzle-piece", 6},
    {"banner_pass_1", "id-card-o", 4}, {"banner_pass_2", "book", 2}, {"banner_passes", "gift", 1}, {"panel_pass", "id-card-o", 4},
    {"panel_limited", "clock-o", 0}, {"first_month_base", "calendar-o", 1}, {"banner_npc_arena_daily", "calendar-check-o", 5},
    {"banner_npc_arena_event", "fire", 6}, {"banner_tower", "map-o", 9}, {"banner_trial_tower", "fort-awesome", 8}};
constexpr std::string_view kDeeds[] = {
    "crosshairs", "shield", "magic", "bolt", "fire", "bullseye", "rocket", "eye", "heart", "star", "hand-paper-o", "refresh"};

struct Chosen {
    std::string_view icon;
    Color color;
};

// Red for the attack, blue for the defence, green for technique, yellow for keepers, orange for the body.
Chosen symbolOfParameter(int type) {
    constexpr int kColors[] = {4, 0, 0, 2, 1, 1, 1, 3, 3, 3, 2, 2, 0, 6, 6, 6, 6};
    return {parameterIcon(type), kStrong[kColors[type < int(std::size(kColors)) ? type : 0]]};
}

Chosen symbolOf(std::string_view name, Dice& dice) {
    if (name.starts_with("ability_icon")) return symbolOfParameter(numberIn(name) % 100);
    Chosen chosen = {"", dice.pick(kStrong)};
    for (auto& symbol : kSymbols) {
        if (!name.starts_with(symbol.begin)) continue;
        chosen.icon = symbol.icon;
        if (symbol.color >= 0) chosen.color = kStrong[symbol.color];
        break;
    }
    if (chosen.icon.empty()) chosen.icon = dice.pick(kDeeds);
    return chosen;
}

Brush& shirtPath(Brush& b) {
    return b.curve({{.36f, .12f}, {.4f, .2f}, {.6f, .2f}, {.64f, .12f}, {.72f, .14f}, {.8f, .17f}, {.84f, .2f}, {.92f, .3f},
        {.95f, .38f}, {.97f, .47f}, {.9f, .5f}, {.85f, .51f}, {.79f, .52f}, {.78f, .46f}, {.77f, .43f}, {.76f, .41f}, {.75f, .6f},
        {.75f, .75f}, {.76f, .9f}, {.6f, .93f}, {.4f, .93f}, {.24f, .9f}, {.25f, .75f}, {.25f, .6f}, {.24f, .41f}, {.23f, .43f},
        {.22f, .46f}, {.21f, .52f}, {.15f, .51f}, {.1f, .5f}, {.03f, .47f}, {.05f, .38f}, {.08f, .3f}, {.16f, .2f}, {.2f, .17f},
        {.28f, .14f}, {.36f, .12f}});
}

// By the numbers of the patterns in figures/Kits.cpp.
void stripes(Brush& b, int pattern, Color color) {
    switch (pattern) {
        case 1: return;
        case 2:
            for (int i = 0; i < 4; ++i) b.rect(.28f + .13f * float(i), 0, .065f, 1);
            break;
        case 3:
            for (int i = 0; i < 4; ++i) b.rect(0, .26f + .18f * float(i), 1, .09f);
            break;
        case 4: b.polygon({{.2f, .2f}, {.36f, .14f}, {.8f, .78f}, {.76f, .94f}}); break;
        case 5: b.rect(.5f, 0, .5f, 1); break;
        case 6: b.rect(0, 0, .235f, 1).rect(.765f, 0, .3f, 1); break;
        default: b.rect(.43f, 0, .14f, 1); break;
    }
    b.fill(color);
}

// What lies under the picture of an item.
void tile(Brush& b, Color color) {
    b.rect(.06f, .05f, .88f, .88f, .2f).shadow(.04f);
    b.fill(light(color, .75f), light(color, .45f));
    b.rect(.09f, .08f, .82f, .82f, .17f).keep().fill(light(color, .25f), dark(color, .25f));
    b.clip();
    b.circle(.5f, -.12f, .62f).fill({1, 1, 1, .16f});
    b.unclip();
}

void shine(Brush& b) {
    b.shadow(.025f);
    b.fill(kWhite, Color::hex(0xE4EAF2));
    b.star(.77f, .22f, .06f, 4, .3f).fill({1, 1, 1, .9f});
}

}  // namespace

void item(Brush& b, Dice& dice, std::string_view name) {
    auto [icon, color] = symbolOf(name, dice);
    tile(b, color);
    shine(b.icon(icon, .5f, .49f, .46f));
}

void gems(Brush& b, Dice&, std::string_view name) {
    int rows = numberIn(name);
    float size = std::min(.46f, .74f / float(rows));
    float step = size * .8f;
    float top = .49f - step * float(rows - 1) / 2;
    tile(b, kStrong[4]);
    for (int row = 0; row < rows; ++row)
        for (int i = 0; i <= row; ++i) b.icon("diamond", .5f + (float(i) - float(row) / 2) * size, top + step * float(row), size);
    shine(b);
}

// A wristband, a headband or a boot, as the master data have it.
void wear(Brush& b, Dice& dice, std::string_view name) {
    Color color = dice.pick(kStrong);
    Color trim = dice.roll(2) ? kGold : kWhite;
    std::string part = numberIn(name) ? masterText("Wear", "part", numberIn(name)) : "1";
    if (part == "3") {
        b.curve({{.2f, .2f}, {.3f, .24f}, {.4f, .24f}, {.48f, .2f}, {.52f, .4f}, {.6f, .5f}, {.78f, .54f}, {.96f, .58f},
                    {.98f, .72f}, {.94f, .76f}, {.7f, .8f}, {.3f, .8f}, {.14f, .78f}, {.1f, .6f}, {.14f, .4f}, {.2f, .2f}})
            .shadow(.03f);
        b.keep().fill(light(color, .3f), dark(color, .2f));
        b.clip();
        b.polygon({{.3f, .9f}, {.5f, .4f}, {.58f, .4f}, {.4f, .9f}})
            .polygon({{.46f, .9f}, {.62f, .46f}, {.7f, .46f}, {.56f, .9f}})
            .fill(trim);
        b.unclip();
        for (int i = 0; i < 5; ++i) b.rect(.18f + .15f * float(i), .79f, .08f, .07f, .02f).fill(kNavy);
        return;
    }
    float top = part == "2" ? .34f : .22f;
    float foot = part == "2" ? .62f : .78f;
    float side = part == "2" ? .05f : .2f;
    b.curve({{side, top}, {.35f, top + .1f}, {.65f, top + .1f}, {1 - side, top}, {1.02f - side, .45f}, {1.02f - side, .55f},
                {1 - side, foot}, {.65f, foot + .12f}, {.35f, foot + .12f}, {side, foot}, {side - .02f, .55f},
                {side - .02f, .45f}, {side, top}})
        .shadow(.03f);
    b.keep().fill(light(color, .3f), dark(color, .2f));
    b.clip();
    b.rect(0, top + .12f, 1, .035f).rect(0, foot - .01f, 1, .035f).fill(trim);
    b.unclip();
    b.star(.5f, (top + foot) / 2 + .07f, .11f).fill(trim);
}

void badge(Brush& b, Dice& dice, std::string_view name) {
    auto [icon, color] = symbolOf(name, dice);
    b.circle(.5f, .49f, .44f).shadow(.03f);
    b.fill(light(color, .7f), light(color, .3f));
    b.circle(.5f, .49f, .39f).fill(light(color, .15f), dark(color, .3f));
    b.icon(icon, .5f, .49f, .42f).fill(kWhite);
}

void shirt(Brush& b, Dice&, std::string_view name) {
    int pattern = numberIn(name) % 10;
    Color first = kBlue, second = kWhite;
    if (!name.starts_with("tex_ch")) {  // a set, as its home players wear it
        auto cell = [&](const char* column) { return masterText("ClubEditUniformSet", column, numberIn(name)); };
        auto color = [&](const char* column) { return ColorDef::GetUniformSetColor(std::atoi(cell(column).c_str())); };
        if (std::string asset = cell("h_shirt_asset_id"); !asset.empty()) {
            pattern = numberIn(asset) % 10;
            first = color("h_shirt_col_1");
            second = color("h_shirt_col_2");
        }
    }
    shirtPath(b).shadow(.03f);
    b.keep().fill(light(first, .1f), dark(first, .12f));
    b.clip();
    stripes(b, pattern, second);
    b.rect(.2f, 0, .12f, 1).fill({0, 0, 0, .1f});
    b.rect(.7f, 0, .12f, 1).fill({0, 0, 0, .1f});
    b.unclip();
    b.arc(.5f, .11f, .145f, 28, 152).stroke(dark(first, .35f), .03f);
    b.star(.63f, .33f, .035f).fill(kGold);
}

void pants(Brush& b, Dice&, std::string_view name) {
    int pattern = numberIn(name) % 10;
    Color color = kBlue;
    b.polygon({{.2f, .18f}, {.8f, .18f}, {.92f, .8f}, {.56f, .84f}, {.5f, .48f}, {.44f, .84f}, {.08f, .8f}}).shadow(.03f);
    b.fill(light(color, .12f), dark(color, .15f));
    b.rect(.2f, .18f, .6f, .07f).fill(dark(color, .3f));
    if (pattern == 3)
        b.polygon({{.1f, .7f}, {.455f, .74f}, {.445f, .8f}, {.09f, .76f}})
            .polygon({{.9f, .7f}, {.545f, .74f}, {.555f, .8f}, {.91f, .76f}})
            .fill(kGold);
    if (pattern < 2) return;
    b.polygon({{.78f, .25f}, {.82f, .25f}, {.92f, .8f}, {.86f, .81f}})
        .polygon({{.22f, .25f}, {.18f, .25f}, {.08f, .8f}, {.14f, .81f}})
        .fill(kWhite);
}

void socks(Brush& b, Dice&, std::string_view name) {
    int pattern = numberIn(name) % 10;
    Color color = kBlue;
    for (float x : {.14f, .52f}) {
        b.curve({{x, .08f}, {x + .1f, .07f}, {x + .16f, .07f}, {x + .24f, .08f}, {x + .24f, .3f}, {x + .22f, .5f},
                    {x + .23f, .66f}, {x + .4f, .8f}, {x + .38f, .94f}, {x + .2f, .92f}, {x + .05f, .9f}, {x + .02f, .84f},
                    {x + .03f, .7f}, {x + .04f, .5f}, {x, .3f}, {x, .08f}})
            .shadow(.025f);
        b.keep().fill(light(color, .12f), dark(color, .15f));
        b.clip();
        b.rect(0, 0, 1, .15f).fill(kGold);
        for (int i = 0; i < pattern && pattern > 1; ++i) b.rect(0, .21f + .1f * float(i), 1, .05f).fill(kWhite);
        b.unclip();
    }
}

void kit(Brush& b, Dice& dice, std::string_view name) {
    b.rect(.05f, .05f, .9f, .9f, .14f).fill(Color::hex(0xEEF3F9), Color::hex(0xC9D5E4));
    shirt(b, dice, name);
}

// The digits in its name are the rows before the keeper: "4-4-2".
void formation(Brush& b, Dice&, std::string_view name) {
    std::vector<int> rows;
    for (char c : masterText("Formation", "name", numberIn(name)))
        if (c > '0' && c < '9') rows.push_back(c - '0');
    b.rect(.06f, .04f, .88f, .92f, .08f).keep().fill(Color::hex(0x3FA45B), Color::hex(0x26803F));
    b.clip();
    for (int i = 0; i < 5; ++i) b.rect(0, .04f + .2f * float(i), 1, .1f).fill({1, 1, 1, .07f});
    b.unclip();
    b.rect(.12f, .1f, .76f, .8f)
        .circle(.5f, .5f, .12f)
        .rect(.3f, .76f, .4f, .14f)
        .rect(.3f, .1f, .4f, .14f)
        .stroke({1, 1, 1, .5f}, .012f);
    b.circle(.5f, .84f, .05f).fill(kGold);
    for (size_t row = 0; row < rows.size(); ++row)
        for (int i = 0; i < rows[row]; ++i) {
            float x = .5f + .68f / 5 * (float(i) - float(rows[row] - 1) / 2);
            float y = .7f - .52f / float(rows.size() - 1) * float(row);
            b.circle(x, y, .05f).shadow(.015f);
            b.fill(kWhite);
        }
}

// The back of a player's card, by how rare it is: metals, all colours at once for the rarest, and red and gold for
// a hero of his country.
void card(Brush& b, Dice& dice, std::string_view name) {
    constexpr Color kMetals[] = {Color::hex(0x64748A), Color::hex(0x64748A), Color::hex(0x3F8F74), Color::hex(0xB06A38),
        Color::hex(0x8FA3BA), Color::hex(0xE3A51A), Color::hex(0x5B3FD6), Color::hex(0xC2182E)};
    int rank = std::clamp(numberIn(name), 0, 7);
    Color metal = kMetals[rank];
    Color foot = rank == 6 ? Color::hex(0xD8318F) : rank == 7 ? Color::hex(0xD98E14) : metal;
    float h = b.height();
    b.rect(.01f, .01f, .98f, h - .02f, .08f).fill(light(metal, .7f), dark(foot, .25f));
    b.rect(.035f, .035f, .93f, h - .07f, .06f).keep().fill(light(metal, .15f), dark(foot, .35f));
    b.clip();
    b.circle(.5f, .52f, .6f).glow(light(metal, .75f));
    for (int i = 0; i < 12 && rank > 2; ++i)
        b.polygon({{.5f, .5f}, {.5f + 2 * std::cos(float(i) * .524f), .5f + 2 * std::sin(float(i) * .524f)},
                      {.5f + 2 * std::cos(float(i) * .524f + .2f), .5f + 2 * std::sin(float(i) * .524f + .2f)}})
            .fill({1, 1, 1, .1f});
    for (int i = 0; i < 5; ++i)
        b.polygon({{.3f * float(i) - .3f, 0}, {.3f * float(i) - .22f, 0}, {.3f * float(i) - .8f, h}, {.3f * float(i) - .88f, h}})
            .fill({0, 0, 0, .06f});
    for (int i = 0; i < (rank - 3) * 9; ++i) {
        float size = dice.between(.008f, .022f);
        b.star(dice.between(.06f, .94f), dice.between(.06f, h * .72f), size, 4, .25f).fill({1, 1, 1, .85f});
    }
    b.polygon({{0, h * .76f}, {.5f, h * .79f}, {1, h * .76f}, {1, h}, {0, h}}).fill(dark(foot, .55f), dark(foot, .78f));
    b.polygon({{0, h * .76f}, {.5f, h * .79f}, {1, h * .76f}, {1, h * .772f}, {.5f, h * .802f}, {0, h * .772f}})
        .fill(light(metal, .5f));
    b.unclip();
    b.rect(.035f, .035f, .93f, h - .07f, .06f).stroke({1, 1, 1, .55f}, .008f);
}

void boardCard(Brush& b, Dice&, std::string_view name) {
    constexpr std::pair<std::string_view, int> kFaces[] = {{"star", 7}, {"futbol-o", 1}, {"fire", 0}, {"globe", 8}, {"trophy", 3},
        {"graduation-cap", 4}, {"bolt", 11}, {"line-chart", 5}, {"coffee", 9}, {"heartbeat", 2}, {"cutlery", 6},
        {"question", 10}};
    auto [icon, shade] = kFaces[std::clamp(numberIn(name), 0, int(std::size(kFaces)) - 1)];
    Color color = kStrong[shade];
    float h = b.height();
    b.rect(.01f, .01f, .98f, h - .02f, .08f).fill(kWhite, light(color, .7f));
    b.rect(.045f, .045f, .91f, h - .09f, .055f).keep().fill(light(color, .2f), dark(color, .3f));
    b.clip();
    b.circle(.5f, .55f, .55f).glow(light(color, .7f));
    b.rect(0, h * .77f, 1, h).fill(dark(color, .5f), dark(color, .7f));
    b.unclip();
    b.icon(icon, .5f, .55f, .5f).shadow(.012f);
    b.fill(kWhite, light(color, .7f));
}

void shade(Brush& b, Dice&, std::string_view) {
    b.rect(.02f, .02f, .96f, b.height() - .04f, .07f).fill({.05f, .08f, .13f, .45f}, {.05f, .08f, .13f, .7f});
}

void band(Brush& b, Dice&, std::string_view name) {
    Color color = kRanks[std::clamp(numberIn(name) - 1, 0, 6)];
    float h = b.height();
    b.polygon({{.04f, h * .08f}, {.99f, h * .08f}, {.95f, h * .92f}, {0, h * .92f}})
        .keep()
        .fill(light(color, .25f), dark(color, .2f));
    b.clip();
    b.rect(0, 0, 1, h * .5f).fill({1, 1, 1, .2f});
    b.polygon({{.78f, 0}, {.84f, 0}, {.78f, h}, {.72f, h}})
        .polygon({{.88f, 0}, {.9f, 0}, {.84f, h}, {.82f, h}})
        .fill({1, 1, 1, .25f});
    b.unclip();
}

// Lettering on a clear ground, or the light behind it.
void playerName(Brush& b, Dice&, std::string_view name) {
    float middle = b.height() / 2;
    if (name.find("_eff") != name.npos) {
        for (float x = .2f; x < .85f; x += .1f) b.circle(x, middle, middle).glow({1, .85f, .4f, .45f});
        return;
    }
    b.text("NEW STAR", .5f, middle, .17f).shadow(.012f);
    b.fill(kWhite, light(kGold, .2f));
}

// The first that the name begins with, in Japanese, English and Chinese.
// clang-format off
constexpr struct {
    std::string_view begin, words[3];
} kCaptions[] = {
    {"banner_arena_02",           {"アリーナ\nイベント", "ARENA\nEVENT", "競技場\n活動"}},
    {"banner_arena",              {"アリーナ", "ARENA", "競技場"}},
    {"banner_championship_extra", {"エクストラ杯", "EXTRA\nCUP", "特別盃"}},
    {"banner_championship",       {"チャンピオン\nシップ", "CHAMPIONSHIP", "錦標賽"}},
    {"banner_news",               {"クラブ\nニュース", "CLUB\nNEWS", "俱樂部\n消息"}},
    {"banner_star",               {"スター\nチャレンジ", "STAR\nCHALLENGE", "球星挑戰"}},
    {"banner_invite",             {"友達を\n招待", "INVITE\nFRIENDS", "邀請朋友"}},
    {"banner_panel",              {"パネル\nミッション", "PANEL\nMISSIONS", "拼圖任務"}},
    {"banner_pass_1",             {"プレミアム\nパス", "PREMIUM\nPASS", "高級\n通行證"}},
    {"banner_pass_2",             {"育成パス", "TRAINING\nPASS", "培育\n通行證"}},
    {"banner_passes",             {"毎日の特典", "DAILY\nGIFTS", "每日特典"}},
    {"banner_sponsor",            {"新しい\nスポンサー", "NEW\nSPONSOR", "新贊助商"}},
    {"sponsor_banner_01",         {"みなと\n信用金庫", "MINATO\nBANK", "港灣信用社"}},
    {"sponsor_banner_02",         {"あおぞら\n航空", "AOZORA\nAIRWAYS", "青空航空"}},
    {"sponsor_banner_03",         {"はやぶさ\n運輸", "HAYABUSA\nEXPRESS", "隼運輸"}},
    {"sponsor_banner_04",         {"ひので電機", "HINODE\nELECTRIC", "日出電機"}},
    {"sponsor_banner_05",         {"つばめ\n自動車", "TSUBAME\nMOTORS", "燕子汽車"}},
    {"sponsor_banner_06",         {"ぎんが通信", "GINGA\nTELECOM", "銀河通訊"}},
    {"banner_sp_national",        {"ワールド\nナショナルカップ", "WORLD\nNATIONAL CUP", "世界國家盃"}},
    {"banner_gb_agent",           {"エージェント", "AGENT", "經紀人"}},
    {"banner_cup_event",          {"カップ\nイベント", "CUP\nEVENT", "盃賽活動"}},
    {"banner_campaign",           {"リーグ\n+50%", "LEAGUE\n+50%", "聯賽\n+50%"}},
    {"banner_photo",              {"フォト選手", "PHOTO\nPLAYERS", "照片球員"}},
    {"banner_group_ranking",      {"グループ\nランキング", "GROUP\nRANKING", "小組排名"}},
    {"banner_league_ranking",     {"リーグ\nランキング", "LEAGUE\nRANKING", "聯賽排名"}},
    {"tutorial_mission",          {"ミッション\n達成！", "MISSION\nCOMPLETE!", "任務達成！"}},
    {"banner_npc_arena_daily",    {"デイリー\nアリーナ", "DAILY\nARENA", "每日競技場"}},
    {"banner_npc_arena_event",    {"レジェンド\nアリーナ", "LEGEND\nARENA", "傳奇競技場"}},
    {"banner_tower",              {"タワー\nツアー", "TOWER\nTOUR", "高塔巡迴"}},
    {"banner_trial_tower",        {"試練の塔", "TRIAL\nTOWER", "試煉之塔"}},
};
// clang-format on

void banner(Brush& b, Dice& dice, std::string_view name) {
    auto [icon, color] = symbolOf(name, dice);
    float h = b.height();
    bool isTall = h > .9f;  // with the words below the sign
    float x = isTall ? .5f : .78f;
    float y = h * (isTall ? .36f : .5f);
    float size = h * (isTall ? .5f : .62f);
    b.rect(0, 0, 1, h).fill(light(color, .12f), dark(color, .45f));
    for (int i = 0; i < 9; ++i)
        b.polygon({{.55f, h * .5f}, {.55f + std::cos(float(i) * .7f), h * .5f + std::sin(float(i) * .7f)},
                      {.55f + std::cos(float(i) * .7f + .28f), h * .5f + std::sin(float(i) * .7f + .28f)}})
            .fill({1, 1, 1, .08f});
    b.circle(x, y, size).glow({1, 1, 1, .45f});
    b.icon(icon, x, y, size).shadow(.012f);
    b.fill(kWhite, light(kGold, .5f));
    for (int i = 0; i < 14; ++i)
        b.star(dice.between(.03f, .97f), dice.between(.05f, h - .05f), dice.between(.006f, .016f), 4, .3f).fill({1, 1, 1, .7f});
    if (!isTall) b.polygon({{0, h * .72f}, {.42f, h * .72f}, {.34f, h}, {0, h}}).fill({1, 1, 1, .16f});
    for (auto& caption : kCaptions) {
        if (!name.starts_with(caption.begin)) continue;
        x = isTall ? .5f : .32f;
        y = h * (isTall ? .79f : .5f);
        std::string_view words = caption.words[b.language];
        size_t end = words.find('\n');
        float widest = isTall ? .9f : .56f;
        if (end == words.npos) {
            b.text(words, x, y, .13f, widest).shadow(.008f);
        } else {
            b.text(words.substr(0, end), x, y - .06f, .11f, widest);
            b.text(words.substr(end + 1), x, y + .06f, .11f, widest).shadow(.008f);
        }
        b.fill(kWhite, light(kGold, .6f));
        break;
    }
}

}  // namespace content
