#include "scenes/event/GroupIcon.h"

#include "ui/AbName.h"
#include "ui/LoadAsync.h"

#include <charconv>

namespace Palvo::Scenes::EverybodyPlays {

void GroupIcon::LoadAsync(const String& imgName) {
    ::LoadAsync(*this, AbName::EverybodyPlays::GroupIcon(int(numberIn(imgName))));
}

int64_t numberIn(const String& text) {
    std::string_view digits = text;
    int64_t number = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return end == digits.data() + digits.size() ? number : 0;
}

}  // namespace Palvo::Scenes::EverybodyPlays
