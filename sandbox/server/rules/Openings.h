#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvMenuLock;
}

namespace sandbox {

class World;

// What a club can't do yet, and why. After each of its first league matches, a new club learns of something more.
Array<Ref<Palvo::HttpRequest::SSvMenuLock>> locksOf(World& world);
bool isOpen(World& world, int menu);         // for any MENU_LOCK_TYPE; 0 is always open
int menuOf(int destination);                 // the menu that leads there; 0 when that is always open
void markMenuFound(World& world, int menu);  // from now on, nobody tells the user of it
bool isMenuFound(World& world, int menu);    // whether the user has read of it or been there
void markRead(World& world, int notice);     // by its notice_dialog_id

}  // namespace sandbox
