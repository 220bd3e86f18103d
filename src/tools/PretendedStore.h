#pragma once

// Takes the place of the phone's store, so that the shop can be tried: it asks whether to pay, and keeps what was paid for
// until it is consumed, also while the game is closed. The local game server credits it.
void usePretendedStore();
