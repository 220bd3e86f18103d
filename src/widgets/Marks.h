#pragma once

#include "engine/ui/Visual.h"
#include "widgets/cards/CardShader.h"

// A row of equal signs, such as stars: so many in one colour, then so many in another.
class Marks : public engine::Visual {
public:
    struct Run {
        int count = 0;
        Color color;
    };
    void Set(const char* icon, const Run& first, const Run& second);
    void Set(const char* icon, const Run& all) { Set(icon, all, {}); }
    void SetSparkle(bool sparkles);  // adds the lights of six stars; to be called after Set
    void SetLimUp(int count);  // lets so many marks of the second run blink, which are about to be gained; to be called after Set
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
