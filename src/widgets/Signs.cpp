#include "widgets/Signs.h"

#include "engine/ui/Element.h"

WIDGET(Palvo::Scenes::Shared::UpDownSp)
WIDGET(Palvo::Scenes::Shared::HistorySp)

namespace Palvo::Scenes::Shared {

static void show(Image& image, const char* icon, uint32_t color) {
    image.SetColor({0, 0, 0, 0});
    image.SetShape({.icon = icon, .iconShare = .8f, .iconColor = Color::hex(color)});
}

void UpDownSp::Set(int newVal, int oldVal) {
    if (oldVal < 1) return SetShape({});
    if (newVal == oldVal) return show(*this, "arrow-right", 0x8D97A6);
    newVal < oldVal ? show(*this, "arrow-up", 0x12B886) : show(*this, "arrow-down", 0xE03A4B);
}

void HistorySp::Set(int type) {
    constexpr std::pair<const char*, uint32_t> kEvents[] = {
        {"futbol-o", 0x24324A},
        {"square", 0xF0B400},
        {"square", 0xE03A4B},
        {"arrow-down", 0xE03A4B},
        {"arrow-up", 0x12B886},
        {"medkit", 0xE03A4B},
    };
    if (type < 1 || type > int(std::size(kEvents))) return SetShape({});
    show(*this, kEvents[type - 1].first, kEvents[type - 1].second);
}

}  // namespace Palvo::Scenes::Shared
