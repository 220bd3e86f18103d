#pragma once

#include "sandbox/server/rules/Draws.h"

// The box gacha: a fixed set of prizes, each of which can be drawn once. Every new box has other players.
namespace sandbox {

constexpr int kBoxGacha = 400;

Ref<Palvo::HttpRequest::SSvGacha> describeBox(World& world);  // as it stands among all gachas: name, banner and buttons
// Lists the prizes, and how many of each are left.
void showBoxContents(World& world, Palvo::HttpRequest::HumanRsrc::GachaBoxLineupResponse& reply);
// A multiple draw takes fewer when the tickets or the box run out. Fills the result, the box and the next button.
void drawFromBox(World& world, bool isMulti, bool takesAll, Palvo::HttpRequest::HumanRsrc::GachaExecResponse& reply);
void openNextBox(World& world);

}  // namespace sandbox
