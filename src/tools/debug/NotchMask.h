#pragma once

#include "engine/ui/Visual.h"

// Covers what a phone with a notch doesn't show, to try layouts.
class dbg_iphoneX_mask : public engine::Visual {
public:
    static dbg_iphoneX_mask& Get();
    void Toggle();  // nothing, the corners, the notch and the home bar as well, and nothing again
    void Draw(engine::DrawList& list) const override;

private:
    enum Step { Off, Outer, OuterAndCenter, Count } mStep = Off;
};
