#pragma once

#include "common/Singleton.h"
#include "engine/Callback.h"
#include "engine/Window.h"

namespace RORUR::Common::ScreenResolution {

// Tells how large the screen is, and chooses how many pixels are drawn for it. Areas are measured in the pixels that are drawn,
// from the lower left corner.
class Manager : public Singleton<Manager> {
public:
    Callback<int, int> onScreenResolutionChanged;  // width and height
    bool iPhoneXEmulation = false;                 // pretends a phone with a notch

    // These are about the screen itself, however large the picture on it is.
    static float OriginalWidth() { return engine::Window::nativeSize().x; }
    static float OriginalHeight() { return engine::Window::nativeSize().y; }
    static bool IsPortraitNow() { return OriginalWidth() < OriginalHeight(); }

    // How many pixels are drawn, as a share of those of the screen.
    static float CurrentWidthScale() { return engine::Window::size().x / OriginalWidth(); }
    static float CurrentHeightScale() { return engine::Window::size().y / OriginalHeight(); }

    Rect RenderingArea() const;
    Rect SafeArea() const;  // where nothing covers the user interface
    void SetResolutionScale(float scale) { SetResolutionScaleAnisotropic(scale, scale); }
    void SetResolutionScaleAnisotropic(float widthScale, float heightScale);  // shares of the resolution that the screen has

    void OnFrame() override;

private:
    int prevScreenWidth = 0, prevScreenHeight = 0;
};

}  // namespace RORUR::Common::ScreenResolution
