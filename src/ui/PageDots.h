#pragma once

#include "engine/ui/Visual.h"

// A dot for each page, of which the current one is lit.
class PageDots : public engine::Visual {
public:
    void Set(int count, int current);
    int current() const { return mCurrent; }
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;

private:
    int mCount = 0, mCurrent = 0;
};
