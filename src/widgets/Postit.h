#pragma once

#include "engine/ui/Palette.h"
#include "widgets/Tag.h"

// A short note that is stuck on, plain or golden.
class Postit : public Tag {
public:
    Postit() { mMargin = {16, 8}; }
    void ShowNormal(const String& text) { show(text, palette::kCream); }
    void ShowRare(const String& text) { show(text, palette::kRare); }

protected:
    void show(const String& text, Color paper);
};

// How a team stands between two divisions, in the colour of where it goes.
class LiftInfomation : public Postit {
public:
    void Show(int status);                                 // up, down or stay, from 1 on
    void Show(int stateColorType, const String& message);  // up, down, or 4: out of it
};
