#pragma once

#include "engine/ui/Graphic.h"

namespace Palvo::Scenes::Shared {

// Of a club, or the flag of a nation.
class Emblem : public RawImage {
public:
    void SetInfo(int emblemID, bool nationalFlag = false);     // none for a negative id
    void SetEnableDraw(bool isEnabled);                        // or dimmed

private:
    int mPrevEmblemID = -1;
    bool mIsFlag = false;
};

}  // namespace Palvo::Scenes::Shared
