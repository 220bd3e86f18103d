#include "engine/space/Quality.h"

#include "engine/Gl.h"
#include "engine/Settings.h"

#include <algorithm>
#include <charconv>

namespace engine {
namespace {

constexpr int kSoftwarePixels = 800'000;
constexpr std::string_view kSoftwareDrivers[] = {"llvmpipe", "softpipe", "SwiftShader", "Software"};

void readSetting(const char* name, int& value) {
    String text = Settings::Get(name);
    std::from_chars(text.view().begin(), text.view().end(), value);
}

}  // namespace

Quality& Quality::current() {
    static Quality one;
    return one;
}

void Quality::detect() {
    auto* name = reinterpret_cast<const char*>(gl.GetString(GL_RENDERER));
    std::string_view driver = name ? name : "";
    Quality& quality = current();
    quality = {};
    if (std::ranges::any_of(kSoftwareDrivers, [&](auto word) { return driver.find(word) != driver.npos; }))
        quality = {true, 1, kSoftwarePixels};
    readSetting("graphics.samples", quality.samples);
    readSetting("graphics.pixels", quality.pixels);
}

// A multisampled picture can't be stretched while it is resolved.
Vec2 Quality::sizeFor(Vec2 screen) const {
    if (samples > 1 || pixels <= 0 || screen.x * screen.y <= float(pixels)) return screen;
    float scale = std::sqrt(float(pixels) / (screen.x * screen.y));
    return {std::ceil(screen.x * scale), std::ceil(screen.y * scale)};
}

DrawCount& DrawCount::current() {
    static DrawCount one;
    return one;
}

}  // namespace engine
