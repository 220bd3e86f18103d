#pragma once

#include "engine/Object.h"
#include "engine/String.h"

namespace sandbox {

class Master;
struct Account;

// A club some weeks into its second season; always the same one.
Ref<Account> newAccount(const Master& master, double now);
// Storages, wear, kits and a town; accounts from before there were any get them later.
void furnish(Account& account, const Master& master);

// Another club to play against, an account that nobody has; always the same for an emblem.
Ref<Account> newRival(const Master& master, const String& name, int emblem, int grade);
String strikerOf(int emblem);
int colorOf(int emblem);

}  // namespace sandbox
