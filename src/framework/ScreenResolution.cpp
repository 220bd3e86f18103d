#include "framework/ScreenResolution.h"

#include "engine/device/Device.h"

using engine::Window;

namespace RORUR::Common::ScreenResolution {

// The insets of a phone with 2436 by 1125 pixels.
static Rect besideNotch(float w, float h) {
    if (w < h) return {0, 102 * h / 2436, w, h - 234 * h / 2436};
    return {132 * w / 2436, 63 * h / 1125, w - 264 * w / 2436, h - 63 * h / 1125};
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
