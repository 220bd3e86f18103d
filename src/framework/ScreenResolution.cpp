#include "framework/ScreenResolution.h"

#include "engine/device/Device.h"

using engine::Window;

namespace RORUR::Common::ScreenResolution {

// What the notch of a phone leaves free of a picture of this size.
static Rect besideNotch(float w, float h) {
    constexpr float kLong = 2436, kShort = 1125;     // the pixels of the phone
    constexpr float kNotch = 132;                    // at one of its short sides; when it lies, the other one stays free as well
    constexpr float kBelow = 102, kBelowLying = 63;  // at the lower edge of the picture
    bool isUpright = w < h;
    if (isUpright) return {0, kBelow * h / kLong, w, h - (kNotch + kBelow) * h / kLong};
    return {kNotch * w / kLong, kBelowLying * h / kShort, w - 2 * kNotch * w / kLong, h - kBelowLying * h / kShort};
}

Rect Manager::RenderingArea() const { return {0, 0, Window::size().x, Window::size().y}; }

Rect Manager::SafeArea() const {
    Rect all = RenderingArea();
    if (iPhoneXEmulation) return besideNotch(all.width, all.height);
    Rect safe = engine::Device::get().safeArea();
    return {safe.x * all.width, safe.y * all.height, safe.width * all.width, safe.height * all.height};
}

void Manager::SetResolutionScaleAnisotropic(float widthScale, float heightScale) {
    Window::SetResolution(int(OriginalWidth() * widthScale), int(OriginalHeight() * heightScale));
}

void Manager::OnFrame() {
    int width = int(Window::size().x);
    int height = int(Window::size().y);
    if (width == prevScreenWidth && height == prevScreenHeight) return;
    prevScreenWidth = width;
    prevScreenHeight = height;
    onScreenResolutionChanged(width, height);
}

}  // namespace RORUR::Common::ScreenResolution
