#include "engine/ui/Cover.h"

#include "engine/Node.h"
#include "engine/ui/Graphic.h"

#include <algorithm>

// Each frame, because pictures arrive late and windows change their size.
void Cover::OnFrame() {
    auto& image = *node().GetComponent<RawImage>();
    if (!image.texture()) return;

    Rect area = node().rect();
    float wide = area.width / float(image.texture()->width());
    float high = area.height / float(image.texture()->height());
    float scale = std::max({wide, high, 1e-6f});
    float width = wide / scale;
    float height = high / scale;
    image.SetUvRect({(1 - width) / 2, (1 - height) * mBelow, width, height});
}
