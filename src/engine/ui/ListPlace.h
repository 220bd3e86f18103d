#pragma once

#include "engine/Object.h"

// Where somebody has left a list. A screen's builder has one, `Ref<ListPlace> mPlace = New<ListPlace>();`, and its list
// keeps to it: `mView->mList->Keep(mBuilder->mPlace);` after Show. So the list is found as it was when people come back.
struct ListPlace : Object {
    float position = 0;  // how far the list was moved, in lines of items
    int item = -1;       // the item that the user opened when he left; -1 for none
};
