/*
 * Opens the screen that a name asks for, and the first match ends the search: the looks, then the
 * showcase, then the table of developers' screens. If none fits, the name is logged with similar
 * ids from the game's screen table, or with the developers' names if nothing is similar.
 */
#include "tools/Screens.h"

#include "engine/Log.h"
#include "shell/scene/ScreenTable.h"

#include <algorithm>

namespace {

struct Row {
    std::string_view name;
    void (*open)();
};
constexpr Row kScreens[] = {
    {"characters", openCharacters},
    {"controls", openControls},
    {"effects", openEffects},
    {"layers", openLayers},
    {"lists", openLists},
    {"match", openMatch},
    {"sample", openSample},
    {"touches", openTouches},
};

// How many letters in a row both words have in common, wherever these stand: 6 for Friends and FriendList.
int sharedLetters(std::string_view a, std::string_view b) {
    int most = 0;
    for (size_t i = 0; i < a.size(); ++i)
        for (size_t j = 0; j < b.size(); ++j) {
            size_t length = 0;
            while (i + length < a.size() && j + length < b.size() && tolower(a[i + length]) == tolower(b[j + length])) ++length;
            most = std::max(most, int(length));
        }
    return most;
}

// The ids of the game's screens that somebody may have meant, the likeliest first.
std::vector<std::string_view> similarScreens(std::string_view name) {
    // A name of three letters or fewer can't reach this, so it gets the developers' names instead.
    constexpr int kFewestLetters = 4;
    constexpr size_t kMostIds = 5;
    std::vector<std::string_view> ids;
    for (auto& screen : Palvo::Scene::allScreens())
        if (sharedLetters(name, screen.id) >= kFewestLetters) ids.push_back(screen.id);

    // The negative count puts the longest match first, and among equals the shorter id wins. For
    // Friends, both FriendList and FriendListSearch share 6 letters, so FriendList leads. Further
    // ties keep the table's order.
    std::ranges::stable_sort(ids, {}, [&](std::string_view id) { return std::pair(-sharedLetters(name, id), id.size()); });
    if (ids.size() > kMostIds) ids.resize(kMostIds);
    return ids;
}

}  // namespace

void openScreen(std::string_view name) {
    if (name.empty()) return openSample();
    if (openLook(name)) return;

    constexpr std::string_view kShowcase = "showcase";
    // What follows the prefix is passed on as wishes: "showcase120,digest" hands over
    // "120,digest".
    if (name.starts_with(kShowcase)) return openShowcase(name.substr(kShowcase.size()));
    for (auto& row : kScreens)
        if (row.name == name) return row.open();

    std::string similar, tools = " showcase";
    for (auto id : similarScreens(name)) similar += " " + std::string(id);
    for (auto& row : kScreens) tools += " " + std::string(row.name);
    if (!similar.empty()) logError("there is no screen ", name, "; similar ones are", similar);
    else logError("there is no screen ", name, "; the developers' own are", tools);
}
