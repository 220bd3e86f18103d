#pragma once

#include "engine/ui/Visual.h"

namespace Palvo::Scenes::Shared {

// How a player feels: 1 is best, 5 worst. He jumps for joy, sighs or collapses, and all on the screen do it together; but each sighs to a side of its own.
class IconCondition : public engine::Visual {
public:
    IconCondition();
    // The rim has the colour of his part of the pitch. Who is suspended stands still.
    void SetCondition(int posDetailId, int condition, bool isSuspended);
    void SetEnableDraw(bool enabled) { mEnabled = enabled; }
    bool Framed() const override { return true; }

    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {-1, 72, -1}; }
    engine::Extent Height(float) const override { return {-1, 72, -1}; }

private:
    Color mRim = {1, 1, 1, 1};
    int mCondition = 1;
    uint32_t mSides;  // a bit for each of 32 sighs: whether the arrow leans to the left
    bool mIsSuspended = false, mEnabled = true;
};

}  // namespace Palvo::Scenes::Shared
