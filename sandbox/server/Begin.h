#pragma once

#include "engine/Object.h"

namespace sandbox {

class Master;
struct Account;

// A club some weeks into its first season; always the same one.
Ref<Account> newAccount(const Master& master, double now);

}  // namespace sandbox
