#pragma once

namespace sandbox {

class Master;
struct Account;

// Name, emblem and kits, from what the club already has.
void openClubEdit(Account& account, const Master& master);
// The other way: everybody sees what was edited.
void showEdits(Account& account);

}  // namespace sandbox
