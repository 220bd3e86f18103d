#include "tools/Screens.h"

#include "engine/Log.h"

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

}  // namespace

void openScreen(std::string_view name) {
    if (name.empty()) return openSample();
    if (openLook(name)) return;
    if (constexpr std::string_view showcase = "showcase"; name.starts_with(showcase))
        return openShowcase(name.substr(showcase.size()));
    for (auto& row : kScreens)
        if (row.name == name) return row.open();
    std::string names = " showcase";
    for (auto& row : kScreens) names += " " + std::string(row.name);
    logError("there is no screen ", name, "; there are", names);
}
