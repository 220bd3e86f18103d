#pragma once

#include "engine/ui/Visual.h"

// A bar along the upper or lower edge of the screen. Pages leave it free while it is seen.
class ScreenBar : public engine::Visual {
public:
    bool upper = false;
    void OnEnable() override;
    void OnDisable() override;
    void CopyFrom(const Component& other) override;
};

// Fills what the bars leave of the screen.
class ScreenArea : public engine::Visual {
public:
    void Fit() override;
    bool Arranges() const override { return true; }
};
