#include "tools/Screens.h"

#include "engine/Log.h"

namespace {

struct Row {
    std::string_view name;
    void (*open)();
};
constexpr Row kScreens[] = {
    {"sample", openSample},
};

}  // namespace

void openScreen(std::string_view name) {
    if (openLook(name)) return;
    for (auto& row : kScreens) if (row.name == name || name.empty()) return row.open();
    std::string names;
    for (auto& row : kScreens) names += " " + std::string(row.name);
    logError("there is no screen ", name, "; there are", names);
}
