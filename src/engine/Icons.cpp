#include "engine/Icons.h"

#include "engine/String.h"

namespace engine {
namespace {

// Where a name holds several keywords the earlier row wins: "team_emblem" becomes "users", as
// "team" stands before "emblem". Check the rows above and below when adding a key.
constexpr std::pair<const char*, const char*> kIcons[] = {
    {"storage", "archive"}, {"money", "money"}, {"coin", "money"}, {"price", "money"}, {"salary", "money"}, {"stone", "diamond"},
    {"gem", "diamond"}, {"diamond", "diamond"}, {"icon_cp", "diamond"}, {"megaphone", "bullhorn"}, {"ticket", "ticket"},
    {"present", "gift"}, {"reward", "gift"}, {"prize", "gift"}, {"trophy", "trophy"}, {"icon_ring", "circle-o"},
    {"item", "cube"}, {"player", "user"}, {"manager", "user"}, {"coach", "user"}, {"face", "user"}, {"user", "user"}, {"chara", "user"},
    {"team", "users"}, {"member", "users"}, {"club", "shield"}, {"emblem", "shield"}, {"rank", "trophy"}, {"league", "trophy"},
    {"cup", "trophy"}, {"medal", "trophy"}, {"lock", "lock"}, {"new", "star"}, {"star", "star"}, {"check", "check"}, {"select", "check"},
    {"clear", "check"}, {"comp", "check"}, {"calendar", "calendar"}, {"schedule", "calendar"}, {"time", "clock-o"}, {"limit", "clock-o"},
    {"stamina", "bolt"}, {"injury", "medkit"}, {"match", "futbol-o"}, {"ball", "futbol-o"}, {"photo", "camera"}, {"flag", "flag"},
    {"nation", "flag"}, {"wear", "suitcase"}, {"uniform", "suitcase"}, {"tactic", "sitemap"}, {"formation", "sitemap"}, {"info", "info"},
    {"help", "question"}, {"mission", "check-square-o"}, {"panel", "th"}, {"notice", "bullhorn"}, {"banner", "bullhorn"}, {"room", "comments"},
    {"pvp", "bolt"}, {"exchange", "exchange"}, {"grow", "line-chart"}, {"train", "line-chart"}, {"skill", "magic"}, {"ability", "magic"},
    {"setting", "cog"}, {"option", "cog"}, {"home", "home"}, {"menu", "bars"}, {"scout", "user-plus"}, {"event", "calendar"},
    {"arrow", "arrow-right"}, {"back", "chevron-left"}, {"next", "chevron-right"}, {"prev", "chevron-left"},
    {"sort", "sort-amount-desc"}, {"search", "search"}, {"edit", "pencil"}, {"share", "share-alt"}, {"sound", "volume-up"},
    {"mail", "envelope"}, {"message", "comment"}, {"shop", "shopping-cart"}, {"gauge", "tachometer"}, {"spin", "refresh"}, {"load", "refresh"},
};

// Metals come before the things made of them, so "silver_coin" gets 0x8B98A9 rather than the
// coin's 0xE09A12.
constexpr std::pair<const char*, uint32_t> kColors[] = {
    {"silver", 0x8B98A9}, {"bronze", 0xB4703A}, {"platinum", 0x5FA8B8}, {"gold", 0xE09A12}, {"coin", 0xE09A12}, {"money", 0xE09A12},
    {"ring", 0xE09A12}, {"star", 0xE09A12}, {"cp", 0x2F9BE0}, {"ticket", 0x3FA66A}, {"megaphone", 0xD9534F},
};

template <class Table>
auto* find(const Table& table, std::string_view name) {
    // Keys are compared with the lowered name, so a key with a capital letter would never match.
    String lower = String(name).lower();
    for (auto& row : table) if (lower.contains(row.first)) return &row;
    // A typed null, because a plain nullptr would clash with the return type deduced from &row.
    return decltype(&table[0])();
}

}  // namespace

const char* iconOf(std::string_view name) {
    auto* row = find(kIcons, name);
    // Points to a string literal, so callers may keep it and must not free it.
    return row ? row->second : nullptr;
}

std::optional<Color> iconColorOf(std::string_view name) {
    auto* row = find(kColors, name);
    return row ? std::optional(Color::hex(row->second)) : std::nullopt;
}

}  // namespace engine
