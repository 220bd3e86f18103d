#pragma once

#include "engine/ui/Visual.h"
#include "widgets/cards/CardShader.h"

// A row of equal signs, such as stars: some in one colour, then some in another.
class Marks : public engine::Visual {
public:
    struct Run {
        int count = 0;
        Color color;
    };
    void Set(const char* icon, const Run& first, const Run& second);
    void Set(const char* icon, const Run& all) { Set(icon, all, {}); }
    // To be called after Set: lets lights move over the signs, as over the stars of a six-star card.
    void SetSparkle(bool sparkles);
    // To be called after Set: the first `count` signs of the second run blink, since they are about to be gained.
    void SetLimUp(int count);
    int count() const { return mRuns[0].count + mRuns[1].count; }

    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;

private:
    const char* mIcon = "star";
    Run mRuns[2];
    int mBlinking = 0;
    double mBlinksSince = 0;
    bool mSparkles = false;
    std::vector<Ref<Palvo::Common::UI::CardShaderPropertySetter>> mLights;  // a light for each sign
};

namespace Palvo::Scenes::Shared {

// How far a player has awakened, of how far he can.
class AwakeStarList : public Marks {
public:
    void Init(int awakeLevel, int awakeLevelMax);
};

}  // namespace Palvo::Scenes::Shared
