#include "engine/ui/Cover.h"

#include "engine/Node.h"
#include "engine/ui/Graphic.h"

#include <algorithm>

// Each frame, because pictures arrive late and windows change their size.
void Cover::OnFrame() {
    auto& image = *node().GetComponent<RawImage>();
    if (!image.texture()) return;

    // The picture is scaled until it fills its place both ways. `width` and `height` are the shares of it that are seen then.
    Rect area = node().rect();
    float scaleAcross = area.width / float(image.texture()->width());
    float scaleDown = area.height / float(image.texture()->height());
    float scale = std::max({scaleAcross, scaleDown, 1e-6f});
    float width = scaleAcross / scale;
    float height = scaleDown / scale;
    image.SetUvRect({(1 - width) / 2, (1 - height) * mBelow, width, height});
}
