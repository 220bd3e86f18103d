#pragma once

#include "engine/space/Camera.h"
#include "engine/space/Model.h"

namespace sandbox {

// A pitch with figures of two teams on it, running, and a camera over the side line.
struct Stage {
    explicit Stage(int figures);
    Camera* camera;
    std::vector<Node*> figures;
};

}  // namespace sandbox
