#pragma once

#include "engine/Text.h"
#include "engine/ui/Visual.h"

namespace Palvo::Scenes::Drama {

// The card with a skit's title. It comes in from the side.
class Title : public engine::Visual {
public:
    // `titleType`: a GameDef::DRAMA_TITLE_TYPE_…, which gives the card its colour. Without a title there is no card.
    void Show(const String& title, int titleType);
    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {.min = 0, .preferred = 0, .flexible = 1}; }
    engine::Extent Height(float) const override { return {.preferred = 90}; }

private:
    String mTitle;
    Color mPlate;
    float mTime = -1;  // seconds since the title was asked for; -1 before
};

}  // namespace Palvo::Scenes::Drama
