/*
 * Declares the call that opens the sample page of players.
 */
#pragma once

void openSample();
