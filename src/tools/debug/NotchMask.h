#pragma once

#include "engine/ui/Visual.h"

// Covers what a phone with a notch doesn't show, to try layouts.
class dbg_iphoneX_mask : public engine::Visual {
public:
    static dbg_iphoneX_mask& Get();
    void Toggle();  // goes from nothing to the corners, then to the notch and the home bar as well, and back to nothing
    void Draw(engine::DrawList& list) const override;

private:
    enum Step { Off, Outer, OuterAndCenter, Count } mStep = Off;
};
