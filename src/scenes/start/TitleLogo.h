#pragma once

#include "engine/Text.h"
#include "engine/ui/Visual.h"

namespace Palvo::Scenes::Title {

// The name of the game over its crest. It comes flying in.
class TitleLogo : public engine::Visual {
public:
    float progress() const;  // how far it has arrived, from 0 to 1
    void Arrive();           // ends its arrival at once

    void OnCreate() override;
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {.preferred = 690}; }
    engine::Extent Height(float) const override { return {.preferred = 420}; }

private:
    TextLayout mName, mSubtitle;
};

}  // namespace Palvo::Scenes::Title
