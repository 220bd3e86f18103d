#pragma once

#include "common/Record.h"

namespace Palvo {

// What most replies change for the whole game: money, as `resource`, and the badges of menus.
enum class Money {
    AtOnce,
    Later,    // the header counts it up when the screen says so
    Counted,  // the header counts it up at once
    Kept,     // the screen itself sees to it
};
void ApplyReply(const wire::Record& reply, Money money = Money::AtOnce);

}  // namespace Palvo
