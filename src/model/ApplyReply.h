#pragma once

#include "common/Record.h"

namespace Palvo {

// How the header takes over the money that a reply tells.
enum class Money {
    AtOnce,     // at once, without counting it up
    Later,      // when the screen says so; then it is counted up
    CountedUp,  // at once; it is counted up
    Kept,       // not by itself: the screen sees to it
};

// Takes over what most replies change for the whole game: money, the badges of menus and the kit of the club.
void ApplyReply(const wire::Record& reply, Money money = Money::AtOnce);

}  // namespace Palvo
