#pragma once

#include "engine/Array.h"
#include "engine/ui/Visual.h"

namespace Palvo::Scenes::HomeTop {

// What moves over the background, by the names that it has: snow, paper, the light of the evening.
class BgEffects : public engine::Visual {
public:
    void Show(const Array<String>& names) { mNames = names; }
    void Draw(engine::DrawList& list) const override;

private:
    Array<String> mNames;
};

}  // namespace Palvo::Scenes::HomeTop
