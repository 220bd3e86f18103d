#pragma once

#include "engine/Object.h"
#include "engine/String.h"

namespace Palvo::Scene {

// Whoever holds one keeps a cue sheet that is loaded, with the sounds that it is playing, also when the screen has gone that loaded it.
class CueSheetUse : public Object {
public:
    explicit CueSheetUse(const String& name);
    ~CueSheetUse() override;

private:
    String mName;
};

}  // namespace Palvo::Scene
