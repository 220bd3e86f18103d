#pragma once

#include "api/ColorDef.h"

namespace Palvo::HttpRequest {
struct SMpTeamEditInfo;
}

namespace sandbox {

class Master;
struct Career;

// `career.edit` is what the user edits of his club: name, emblem and kits.
void beginEdits(Career& career, const Master& master);  // makes career.edit, from what a new club has
void applyEdits(Career& career);                        // copies career.edit into what everybody sees
// In an official look, the emblem and the set of kits belong together: choosing one also puts on the other.
struct OfficialLook {
    int emblem, set;
};
constexpr OfficialLook kOfficialLooks[] = {{1001, 2}};
void unlockEmblem(Career& career, const Master& master, int id);
void unlockUniformSet(Career& career, const Master& master, int id);  // and its shirt alone, to be worn with other parts
bool isAlike(int color, int other);  // whether players in these two colours could be taken for each other
int numberColorOf(const Palvo::HttpRequest::SMpTeamEditInfo& kit);  // a colour that can be read on the shirt
// The visitors of a match change, unless that makes them look like their hosts. Only the user's clubs have a second kit.
void changeIntoAwayKit(
    const Career& club, const Palvo::HttpRequest::SMpTeamEditInfo& hosts, Palvo::HttpRequest::SMpTeamEditInfo& kit);
// Whatever the two teams wear, one of these colours is unlike both.
constexpr int kKeeperColors[] = {ColorDef::UC_Yellow3, ColorDef::UC_Violet2, ColorDef::UC_LightGreen3};
// Where both teams look alike, the rival puts on other shirts. A goalkeeper who looks like either team changes, too.
void changeAlikeKits(Palvo::HttpRequest::SMpTeamEditInfo& own, Palvo::HttpRequest::SMpTeamEditInfo& rival);

}  // namespace sandbox
