#pragma once

#include "engine/ui/Visual.h"

// The safe area: the part of the screen that the phone leaves free of its camera, corners and bars, as shares of the screen.
void SetSafeArea(const Rect& shares);

// A bar along the upper or lower edge of the safe area. Pages leave room for it while it is on.
class ScreenBar : public engine::Visual {
public:
    bool upper = false;
    void Draw(engine::DrawList& list) const override;  // paints beyond the safe area, on to the edge of the screen
    void OnEnable() override;
    void OnDisable() override;
    void CopyFrom(const Component& other) override;
    void Adjust();        // follows a change of the safe area
    void Fit() override;  // makes what is in it as wide as a page
    void OnLateFrame() override;

private:
    float mHeight = 0;  // the height that pages leave free for it
};

// Fills what the bars leave of the screen.
class ScreenArea : public engine::Visual {
public:
    void Fit() override;
    bool Arranges() const override { return true; }
};
