#pragma once

namespace sandbox {

class Master;
struct Career;

// Name, emblem and kits, from what the club already has.
void openClubEdit(Career& career, const Master& master);
// The other way: everybody sees what was edited.
void showEdits(Career& career);

}  // namespace sandbox
