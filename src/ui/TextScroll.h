#pragma once

#include "engine/ui/Label.h"

namespace Palvo::Base::UI {

// A line of text that runs through its place while it is too long for it.
class TextScroll : public Label {
public:
    // Changes the text, and begins its run anew. SetText() doesn't begin anew, so that the names of a list run in step.
    void Set(const String& text);
    float duration = 4;  // seconds that a run takes
    float delay = 2;     // seconds before each run

    void OnCreate() override;
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;

private:
    float moved(float way) const;  // how far the line has run now; `way` is the length of a whole run
    double mBegan = 0;
};

}  // namespace Palvo::Base::UI
