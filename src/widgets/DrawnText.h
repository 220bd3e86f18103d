#pragma once

#include "engine/Text.h"

namespace engine {
class DrawList;
}

namespace Palvo::Scenes::Shared {

// Draws bold words in one line, which shrinks until it fits into the area. For what is drawn without a label.
void drawLine(engine::DrawList& list, const String& text, const Rect& area, float size, Color color,
    TextAlign align = TextAlign::MiddleLeft);

}  // namespace Palvo::Scenes::Shared
