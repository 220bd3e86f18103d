#pragma once

#include "engine/Object.h"
#include "engine/String.h"

namespace Palvo::Scene {

// Keeps a loaded cue sheet while this object exists, even if the screen that loaded the sheet has gone. Its sounds play on.
// Defined in Assets.cpp.
class CueSheetUse : public Object {
public:
    explicit CueSheetUse(const String& name);
    ~CueSheetUse() override;

private:
    String mName;
};

}  // namespace Palvo::Scene
