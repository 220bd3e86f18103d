#pragma once

#include "engine/ui/Visual.h"

namespace Palvo::HttpRequest {
struct SSvMatchResultPlayerExp;
}

namespace Palvo::Scenes::MatchExp {

// Lies over a player on the pitch: his experience fills up from level to level.
class ExpGauge : public engine::Visual {
public:
    void Set(const HttpRequest::SSvMatchResultPlayerExp& gain, int levelMax, bool atOnce);
    bool isEnd() const { return mNow >= mTo; }

    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {0, 0, 0}; }
    engine::Extent Height(float) const override { return {0, 0, 0}; }

private:
    float mFrom = 0, mNow = 0, mTo = 0;              // levels, and the share of the next one
    int mLevelMax = 0;
    float mPause = 0;                                // after a new level
    double mRisen = -1;
};

}  // namespace Palvo::Scenes::MatchExp
