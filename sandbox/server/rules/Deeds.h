#pragma once

namespace sandbox {

// What a user has done, told by World::did. Deeds.inc has a line for each: its counts add up (Sum), or the highest holds (Best).
enum class Deed : int {
#define DEED(Name, counting) Name,
#include "sandbox/server/rules/Deeds.inc"
#undef DEED
};

}  // namespace sandbox
