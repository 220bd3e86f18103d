// Which symbol stands for each item, play style, attribute, event and sponsor.
#include "sandbox/content/Symbols.h"

#include "common/ParameterIcons.h"
#include "sandbox/content/Painters.h"

namespace content {
namespace {

constexpr Color kBronze = Color::hex(0xB4703A), kSilver = Color::hex(0x8B98A9);
constexpr Color kMoney = Color::hex(0xE09A12), kCp = Color::hex(0x22B4EC);  // as in the game's header

// A picture gets the symbol of the first prefix with which its name begins. The items with their numbers are in
// sandbox/master/items.rows.
// clang-format off
constexpr struct {
    std::string_view prefix;
    Symbol symbol;
} kSymbols[] = {
    // What one pays with
    {"item_ic_flamemoney",             {"money", kMoney}},
    {"item_ic_flame_zmoney",           {"money", kMoney}},  // the second club's
    {"item_ic_flame_cp",               {"diamond", kCp}},
    {"item_ic_10010045",               {"circle-o", kMoney}},
    {"item_ic_10010046",               {"coin", kBronze}},
    {"item_ic_10010047",               {"coin", kSilver}},
    {"item_ic_10010048",               {"coin", kMoney}},
    {"item_ic_10010052",               {"trophy", kBronze}},
    {"item_ic_10010053",               {"trophy", kSilver}},
    {"item_ic_10010054",               {"trophy", kMoney}},
    {"item_ic_10010070",               {"trophy", kTeal}},

    // What makes players better
    {"item_ic_10010001",               {"book", kSea, "N"}},
    {"item_ic_10010002",               {"book", kPurple, "R"}},
    {"item_ic_10010003",               {"book", kAmber, "SR"}},
    {"item_ic_10010004",               {"crosshairs", kRed}},
    {"item_ic_10010005",               {"shield", kSea}},
    {"item_ic_10010006",               {"magic", kPurple}},
    {"item_ic_10010007",               {"heartbeat", kGreen}},
    {"item_ic_10010032",               {"certificate", kBronze}},
    {"item_ic_10010033",               {"certificate", kSilver}},
    {"item_ic_10010034",               {"certificate", kMoney}},
    {"item_ic_10020001",               {"snowflake-o", kTeal}},
    {"item_ic_10030001",               {"level-up", kPurple}},
    {"item_ic_10030004",               {"level-up", kAmber, "GK"}},
    {"item_ic_10030005",               {"level-up", kSea, "DF"}},
    {"item_ic_10030006",               {"level-up", kGreen, "MF"}},
    {"item_ic_10030007",               {"level-up", kRed, "FW"}},
    {"item_ic_10060201",               {"tag", kRed, "FW"}},
    {"item_ic_10060211",               {"tag", kGreen, "MF"}},
    {"item_ic_10060221",               {"tag", kSea, "DF"}},
    {"item_ic_10060231",               {"tag", kAmber, "GK"}},

    // What refreshes, and what shortens a wait
    {"item_ic_10010042",               {"bottle", kTeal}},
    {"item_ic_10010043",               {"bottle", kPurple, "star"}},
    {"item_ic_10010044",               {"bus", kGreen}},
    {"item_ic_10060101",               {"bottle", kGreen, "TP"}},
    {"item_ic_10060001",               {"hourglass-half", kTeal, "1H"}},
    {"item_ic_10060002",               {"hourglass-half", kPurple, "3H"}},

    // Tickets and letters
    {"item_ic_11010001",               {"ticket", kGreen, "star"}},
    {"item_ic_11010501",               {"ticket", kOrange, "cube"}},
    {"item_ic_11020001",               {"ticket", kSea, "black-tie"}},
    {"item_ic_11020002",               {"exchange", kSea, "black-tie"}},
    {"item_ic_12000001",               {"exchange", kAmber, "user"}},
    {"item_ic_15010001",               {"thumbs-up", kGreen}},
    {"item_ic_20010001",               {"camera", kRed, "FW"}},
    {"item_ic_20010002",               {"camera", kGreen, "MF"}},
    {"item_ic_20010003",               {"camera", kSea, "DF"}},
    {"item_ic_20010014",               {"camera", kAmber, "GK"}},
    {"item_ic_30010001",               {"plane", kPurple}},
    {"item_ic_30010101",               {"plane", kRed, "FW"}},
    {"item_ic_30010201",               {"plane", kGreen, "MF"}},
    {"item_ic_30010301",               {"plane", kSea, "DF"}},
    {"item_ic_30010401",               {"plane", kAmber, "GK"}},
    {"item_ic_10010051",               {"envelope-open", kSea}},
    {"icon_ticket",                    {"ticket", kGreen}},

    // The town
    {"item_ic_10010049",               {"cubes", kOrange}},
    {"item_ic_10010050",               {"building", kOrange}},
    {"item_ic_tennant_00000001",       {"cutlery", kOrange}},
    {"item_ic_tennant_00000003",       {"child", kLeaf}},
    {"item_ic_tennant_00000004",       {"coffee", kWine}},
    {"item_ic_tennant",                {"shopping-basket", kOrange}},
    {"item_ic_promo_00000006",         {"television", kPurple}},
    {"item_ic_promo",                  {"bullhorn", kTeal}},
    {"item_ic_ability_00000001",       {"hand-rock-o", kRed}},
    {"item_ic_ability_00000003",       {"futbol-o", kSea}},
    {"item_ic_ability_00000004",       {"bed", kTeal}},
    {"item_ic_ability_00000005",       {"map-o", kPurple}},
    {"item_ic_ability_00000006",       {"cutlery", kAmber}},
    {"item_ic_ability",                {"heartbeat", kGreen}},
    {"item_ic_collabo",                {"handshake-o", kSea}},
    {"icon_fanservice_1.",             {"handshake-o", kOrange}},  // with the dot, since 11 is another one
    {"icon_fanservice_2.",             {"futbol-o", kLeaf}},
    {"icon_fanservice_3.",             {"camera", kSea}},
    {"icon_fanservice_11",             {"cutlery", kPurple}},
    {"icon_fanservice",                {"heart", kPink}},

    // The shop
    {"item_ic_montly_pass",            {"id-card-o", kPurple}},
    {"item_ic_time_sale1",             {"clock-o", kPink}},
    {"item_ic_time_sale2",             {"clock-o", kMoney}},
    {"item_ic_time_sale3",             {"clock-o", kSilver}},
    {"item_ic_time_sale4",             {"clock-o", kBronze}},
    {"item_ic_set_1",                  {"book", kRed}},
    {"item_ic_set_2",                  {"ticket", kRed}},
    {"item_ic_usertitle",              {"bookmark", kSea}},
    {"item_ic_00",                     {"question", kCoal}},

    // Play styles. A row is for both styles of a kind, and its colour says where they play
    {"icon_playstyle_00001",           {"hand-paper-o", kAmber}},       // guardian
    {"icon_playstyle_00002",           {"shield", kSea}},               // stopper
    {"icon_playstyle_00003",           {"arrows-v", kSea}},             // up and down the wing
    {"icon_playstyle_00004",           {"share-alt", kGreen}},          // conductor
    {"icon_playstyle_00005",           {"hand-rock-o", kGreen}},        // destroyer
    {"icon_playstyle_00006",           {"battery-full", kGreen}},       // dynamo
    {"icon_playstyle_00007",           {"magic", kGreen}},              // playmaker
    {"icon_playstyle_00008",           {"random", kGreen}},             // dribbler
    {"icon_playstyle_00009",           {"paper-plane", kRed}},          // winger
    {"icon_playstyle_00010",           {"bolt", kRed}},                 // fast forward
    {"icon_playstyle_00011",           {"futbol-o", kRed}},             // goalscorer
    {"icon_playstyle_00012",           {"angle-double-up", kRed}},      // king of the air
    {"playstyle_icon",                 {"bullseye", kCoal}},
    {"btn_chainskill",                 {"link", kTeal}},

    // Events and campaigns
    {"ic_everybody_plays_00000001",    {"fire", kRed}},
    {"ic_everybody_plays_00000002",    {"tint", kSea}},
    {"ic_everybody_plays_00000003",    {"leaf", kGreen}},
    {"ic_everybody_plays_00000004",    {"bolt", kAmber}},
    {"ic_everybody_plays_00000005",    {"moon-o", kPurple}},
    {"ic_everybody_plays",             {"users", kGreen}},
    {"roommatch_tournament_00",        {"futbol-o", kGreen}},  // one match
    {"roommatch_tournament_01",        {"sitemap", kSea, "4"}},
    {"roommatch_tournament_02",        {"sitemap", kPurple, "8"}},
    {"roommatch_tournament_03",        {"sitemap", kAmber, "16"}},
    {"icon_starchallenge",             {"calendar-check-o", kPurple}},
    {"starchallenge_emblem",           {"star", kPurple}},
    {"banner_arena",                   {"trophy", kRed}},
    {"banner_campaign",                {"line-chart", kOrange}},
    {"banner_championship_extra",      {"star", kOrange}},
    {"banner_championship",            {"trophy", kPurple}},
    {"banner_cup_event",               {"trophy", kPurple}},
    {"banner_dash",                    {"rocket", kOrange}},
    {"banner_gb_agent_05",             {"star", kAmber}},
    {"banner_gb_agent_06",             {"globe", kSea}},
    {"banner_gb_agent",                {"black-tie", kDusk}},
    {"banner_group_ranking",           {"users", kGreen}},
    {"banner_invite",                  {"users", kGreen}},
    {"banner_league_ranking",          {"list-ol", kSea}},
    {"banner_news",                    {"bullhorn", kSea}},
    {"banner_npc_arena_daily",         {"calendar-check-o", kTeal}},
    {"banner_npc_arena_event",         {"fire", kOrange}},
    {"banner_panel_beginner",          {"graduation-cap", kOrange}},
    {"banner_panel",                   {"puzzle-piece", kOrange}},
    {"banner_pass_1",                  {"id-card-o", kPurple}},
    {"banner_pass_2",                  {"book", kGreen}},
    {"banner_passes",                  {"gift", kSea}},
    {"banner_photo",                   {"camera", kOrange}},
    {"banner_sp_national",             {"flag", kRed}},
    {"banner_sponsor",                 {"handshake-o", kSea}},
    {"banner_star",                    {"star", kPurple}},
    {"banner_tower",                   {"map-o", kLeaf}},
    {"banner_trial_tower",             {"fort-awesome", kWine}},
    {"event_scout",                    {"search", kOrange}},
    {"first_month_base",               {"calendar-o", kSea}},
    {"panel_gb",                       {"diamond", kSea}},
    {"panel_limited",                  {"clock-o", kRed}},
    {"panel_pass",                     {"id-card-o", kPurple}},
    {"tutorial_mission",               {"check-square-o", kGreen}},
    {"tutorial_training",              {"line-chart", kGreen}},

    // Sponsors
    {"sponsor_banner_01",              {"university", kSea}},
    {"sponsor_banner_02",              {"plane", kTeal}},
    {"sponsor_banner_03",              {"truck", kOrange}},
    {"sponsor_banner_04",              {"lightbulb-o", kPurple}},
    {"sponsor_banner_05",              {"car", kRed}},
    {"sponsor_banner_06",              {"globe", kDusk}},
};
// clang-format on

// Red for the attack, blue for the defence, green for technique, yellow for keepers, orange for the body.
Symbol symbolOfParameter(int type) {
    // By the number of the parameter. The first one is for anything else.
    constexpr Color kColors[] = {kPurple, kRed, kRed, kGreen, kSea, kSea, kSea, kAmber, kAmber, kAmber, kGreen, kGreen, kRed,
        kOrange, kOrange, kOrange, kOrange};
    return {parameterIcon(type), kColors[type < int(std::size(kColors)) ? type : 0]};
}

// A bottle with a spout to drink from. The flash on its belly is a hole, because its corners run the other way round.
Brush& bottle(Brush& b, float x, float y, float size) {
    auto at = [&](float side, float down) { return Vec2{x + side * size, y + down * size}; };
    auto piece = [&](float top, float wide, float tall, float round) {
        b.rect(x - wide / 2 * size, y + top * size, wide * size, tall * size, round * size);
    };
    piece(-.6f, .17f, .16f, .04f);
    piece(-.46f, .4f, .15f, .05f);
    piece(-.28f, .6f, .86f, .15f);
    return b.polygon({at(.06f, -.13f), at(-.16f, .19f), at(-.01f, .19f), at(-.06f, .45f), at(.16f, .11f), at(.01f, .11f)});
}

}  // namespace

Symbol symbolOf(std::string_view name, Dice& dice) {
    if (name.starts_with("ability_icon")) return symbolOfParameter(numberIn(name) % 100);  // 7 in "ability_icon_1000007.png"

    // Rolled even for what has a symbol, so that a new row above changes nothing else that the dice decide in its picture.
    Symbol unknown = {"question", dice.pick(kStrong)};

    // A ticket looks alike on a button and among the items.
    constexpr std::string_view kOnButton = "icon_ticket_";
    std::string listed(name);  // the name that it has in the table
    if (name.starts_with(kOnButton) && numberIn(name)) listed = "item_ic_" + listed.substr(kOnButton.size());

    for (auto& [prefix, symbol] : kSymbols) {
        if (!listed.starts_with(prefix)) continue;
        Symbol found = symbol;
        constexpr int kBetter = 2;  // the last digits of the better style of its kind
        found.isStrong = listed.starts_with("icon_playstyle") && numberIn(listed) % 100 == kBetter;
        return found;
    }
    return unknown;
}

Brush& drawSymbol(Brush& b, std::string_view icon, float x, float y, float size) {
    if (icon == "bottle") return bottle(b, x, y, size);
    if (icon != "coin") return b.icon(icon, x, y, size);
    b.circle(x, y, size * .5f);
    return b.icon("star-o", x, y, size * .62f);
}

}  // namespace content
