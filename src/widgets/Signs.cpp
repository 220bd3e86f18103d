#include "widgets/Signs.h"

#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"

WIDGET(Palvo::Scenes::Shared::UpDownSp)
WIDGET(Palvo::Scenes::Shared::HistorySp)

namespace Palvo::Scenes::Shared {

static void show(Image& image, const char* icon, Color color) {
    image.SetColor({0, 0, 0, 0});
    image.SetShape({.icon = icon, .iconShare = .8f, .iconColor = color});
}

void UpDownSp::Set(int newVal, int oldVal) {
    if (oldVal < 1) return SetShape({});
    if (newVal == oldVal) return show(*this, "arrow-right", palette::kOff);
    if (newVal < oldVal) show(*this, "arrow-up", palette::kGood);
    else show(*this, "arrow-down", palette::kBad);
}

void HistorySp::Set(int type) {
    // By type, from 1: a goal, a yellow card, a red one, a player who goes off, one who comes on, an injury.
    constexpr std::pair<const char*, Color> kEvents[] = {
        {"futbol-o", palette::kInk},
        {"card", palette::kYellowCard},
        {"card", palette::kBad},
        {"arrow-down", palette::kBad},
        {"arrow-up", palette::kGood},
        {"medkit", palette::kBad},
    };
    if (type < 1 || type > int(std::size(kEvents))) return SetShape({});
    show(*this, kEvents[type - 1].first, kEvents[type - 1].second);
}

}  // namespace Palvo::Scenes::Shared
