#pragma once

#include "engine/ui/Visual.h"

namespace Palvo::Scenes::Shared {

// A row of dots that tells which of several pages is seen.
class CursorSet : public engine::Visual {
public:
    void CreateCursor(int num);
    void SetCursor(int idx);  // does nothing when there is no such dot
    int cursor() const { return mIndex; }
    bool mFadesIn = false;  // whether the dot of a new page lights up slowly

    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;

private:
    int mCount = 0, mIndex = 0;
    double mChangedAt = 0;  // when the page was last set
};

}  // namespace Palvo::Scenes::Shared
