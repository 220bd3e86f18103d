#pragma once

#include "engine/Component.h"

namespace Palvo::Scenes::Shared {

// A row of dots that tells which of several pages is seen.
class CursorSet : public Component {
public:
    void CreateCursor(int num);
    void SetCursor(int idx);         // one that isn't there changes nothing

private:
    int mIndex = 0;
};

}  // namespace Palvo::Scenes::Shared
