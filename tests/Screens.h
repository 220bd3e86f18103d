#pragma once

#include "tests/Hand.h"

#include "model/open/Page.h"

// Boots the game once, then opens the screen and settles.
void open(const Ref<Palvo::Open::Builder>& builder);
std::string current();      // the id of the screen in control
