#include "framework/ScreenResolution.h"

#include "engine/Window.h"

using engine::Window;

namespace RORUR::Common::ScreenResolution {

// Of a phone with 2436 by 1125 pixels.
static Rect besideNotch(float w, float h) {
    if (w < h) return {0, 102 * h / 2436, w, h - 234 * h / 2436};
    return {132 * w / 2436, 63 * h / 1125, w - 264 * w / 2436, h - 63 * h / 1125};
}

Rect Manager::RenderingArea() const { return {0, 0, Window::size().x, Window::size().y}; }

Rect Manager::SafeArea() const {
    Rect all = RenderingArea();
    return iPhoneXEmulation ? besideNotch(all.width, all.height) : all;
}

void Manager::SetResolutionScaleAnisotropic(float widthScale, float heightScale) {
    Vec2 size = Window::nativeSize() * Vec2{widthScale, heightScale};
    Window::SetResolution(int(size.x), int(size.y));
}

void Manager::OnFrame() {
    int width = int(Window::size().x), height = int(Window::size().y);
    if (width == prevScreenWidth && height == prevScreenHeight) return;
    prevScreenWidth = width;
    prevScreenHeight = height;
    onScreenResolutionChanged(width, height);
}

}  // namespace RORUR::Common::ScreenResolution
