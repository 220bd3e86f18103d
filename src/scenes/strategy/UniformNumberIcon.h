#pragma once

#include "engine/ui/Label.h"

namespace Palvo::Scenes::UniformNumberEditTop {

// The back of a shirt, as large as its place, with a number on it.
class UniformNumberIcon : public Label {
public:
    enum Type { Unuse, Use };           // a grey shirt, a coloured one
    void SetUp(int number, Type type);  // 0 shows a blank shirt
    void Draw(engine::DrawList& list) const override;

private:
    Type mType = Unuse;
};

}  // namespace Palvo::Scenes::UniformNumberEditTop
