/*
 * Builds the tag that puts an icon into running text: Type::coin gives "[cus icon=icon_coin]".
 */
#include "model/IconTag.h"

#include "engine/Format.h"

namespace Palvo::Scenes::Shared::IconTag {

String Get(Type type) {
    // In the order of Type.
    constexpr const char* kNames[] = {"cp", "coin", "megaphone", "ticket", "medal_gold", "medal_silver", "medal_bronze",
        "ring_10010045", "trophy_bronze", "trophy_silver", "trophy_gold", "z_money", "star_challenge_point", "ticket_11020001",
        "trophy_platinum"};
    // The index isn't checked, so a new Type needs its name at the same place.
    return Format::text("[cus icon=icon_{0}]", kNames[int(type)]);
}

}  // namespace Palvo::Scenes::Shared::IconTag
