#pragma once

namespace Palvo::HttpRequest {
struct SMpTeamEditInfo;
}

namespace sandbox {

class Master;
struct Career;

// Name, emblem and kits, from what the club already has.
void openClubEdit(Career& career, const Master& master);
// The other way: everybody sees what was edited.
void showEdits(Career& career);
// For the visitors of a match; only the user's clubs have a second kit.
void changeIntoAwayKit(const Career& club, Palvo::HttpRequest::SMpTeamEditInfo& kit);

}  // namespace sandbox
