#pragma once

#include "engine/String.h"

// Icons that stand in running text.
namespace Palvo::Scenes::Shared::IconTag {

enum class Type {
    cp,
    coin,
    megaphone,
    ticket,
    medal_gold,
    medal_silver,
    medal_bronze,
    ring_10010045,  // of the arena
    trophy_bronze,
    trophy_silver,
    trophy_gold,
    z_money,
    star_challenge_point,
    ticket_11020001,  // for a manager
    trophy_platinum,
};

String Get(Type type);

}  // namespace Palvo::Scenes::Shared::IconTag
