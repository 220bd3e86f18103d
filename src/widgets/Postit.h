#pragma once

#include "engine/ui/Palette.h"
#include "widgets/Tag.h"

// A short note that is stuck on, plain or golden.
class Postit : public Tag {
public:
    Postit() { mMargin = {16, 8}; }
    void ShowNormal(const String& text) { show(text, palette::kCream); }
    void ShowRare(const String& text) { show(text, palette::kRare); }

private:
    void show(const String& text, Color paper);
};

// Whether a team goes up or down a division, or stays in its own. Each has a colour.
class LiftInfomation : public Tag {
public:
    LiftInfomation() { mMargin = {16, 8}; }
    void Show(int status);                                 // 1: it goes up, 2: it goes down, 3: it stays
    void Show(int stateColorType, const String& message);  // 1: it goes up, 2: it goes down, 4: it falls out

private:
    void write(const String& text, Color color);
};
