#pragma once

#include "common/Record.h"

namespace Palvo {

// What most replies change for the whole game: money, as `resource`, and the badges of menus.
enum class Money {
    AtOnce,
    Later,    // when the screen lets the header count it
    Counted,  // by the header, now
    Kept,     // the screen sees to it
};
void ApplyReply(const wire::Record& reply, Money money = Money::AtOnce);

}  // namespace Palvo
