#pragma once

#include "model/AutoScheduling.h"

// Lies over every screen while the game goes on by itself, and tells in the end why it has stopped and what it has won.
namespace Palvo::AutoScheduling::Panel {

void Show(int feverCount);  // how many fever matches are left; -1 when the run has none
void UpdateFeverMode(int remain);
void Hide(REASON reason);
bool isTellingEnd();  // the player still reads why the run has ended, or what it has won

}  // namespace Palvo::AutoScheduling::Panel
