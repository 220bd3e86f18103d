#pragma once

#include "shell/Header.h"

// Where the header leads to.
namespace Palvo::Navigation {

void GoTo(Header::Facilities tab);  // asks the screen whether it can be left; the menu opens and closes over it
void GoTo(const char* sceneId);     // says so when there is no such screen yet

}  // namespace Palvo::Navigation
