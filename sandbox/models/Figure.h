#pragma once

#include "engine/space/Model.h"

namespace sandbox {

// A footballer of simple shapes, 1.8 m tall, looking along z. His materials: skin, hair, shirt, pants, socks, shoes.
// Motions: "idle", "run".
Ref<engine::Model> makeFigure();
Ref<engine::Model> makePitch();

}  // namespace sandbox
