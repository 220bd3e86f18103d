#pragma once

#include "engine/Array.h"

// How the lists of private tournament rooms are sorted and filtered, as the user last chose, in bits by the places of
// the choices in their window.
namespace Palvo::RoomMatchSort {

enum Mode { RoomTop, RoomResult };
struct Setting { int term = 1, dir = 2, filter = 0; };

Setting Load(Mode mode);
void Save(Mode mode, const Setting& setting);

}  // namespace Palvo::RoomMatchSort

// The same as the server wants it.
namespace Palvo::Context2 {

int GetRoomMatchSortTerm(RoomMatchSort::Mode mode);
int GetRoomMatchSortDir(RoomMatchSort::Mode mode);
Array<int> GetRoomMatchFillter(RoomMatchSort::Mode mode);

}  // namespace Palvo::Context2
