#pragma once

#include "engine/ui/Label.h"

// A short note that is stuck on, plain or golden.
class Postit : public Label {
public:
    void ShowNormal(const String& text) { show(text, false); }
    void ShowRare(const String& text) { show(text, true); }
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;

protected:
    void show(const String& text, bool rare);
    Color mPaper;
};

// How a team stands between two divisions, in the colour of where it goes.
class LiftInfomation : public Postit {
public:
    void Show(int status);                                       // up, down or stay, from 1 on
    void Show(int stateColorType, const String& message);        // up, down, or 4: out of it

private:
    void plate(const String& message, Color color);
};
