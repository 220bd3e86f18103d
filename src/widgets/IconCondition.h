#pragma once

#include "engine/ui/Visual.h"

#include <bitset>

namespace Palvo::Scenes::Shared {

// How a player feels: 1 is best, 5 worst. The arrow jumps for joy, sighs or collapses. All arrows on the screen do so together,
// but each chooses to which side it sighs.
class IconCondition : public engine::Visual {
public:
    IconCondition();
    // The rim has the colour of his part of the pitch. The arrow of a suspended player stands still.
    void SetCondition(int posDetailId, int condition, bool isSuspended);
    // False makes the icon pale; it is still drawn.
    void SetEnableDraw(bool enabled) { mEnabled = enabled; }
    bool Framed() const override { return true; }  // by its own rim

    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {.preferred = 72}; }
    engine::Extent Height(float) const override { return {.preferred = 72}; }

private:
    Color mRim = {1, 1, 1, 1};
    int mCondition = 1;
    std::bitset<32> mSighsLeftwards;  // a bit for each sigh, one after the other
    bool mIsSuspended = false, mEnabled = true;
};

}  // namespace Palvo::Scenes::Shared
