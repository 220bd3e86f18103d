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
    int major = 0, minor = 0;
    gl.GetIntegerv(GL_MAJOR_VERSION, &major);
    gl.GetIntegerv(GL_MINOR_VERSION, &minor);
    gl.GetIntegerv(GL_MAX_DRAW_BUFFERS, &quality.renderTargets);
    quality.shaderLevel = major * 10 + minor;
    readSetting("graphics.samples", quality.samples);
    readSetting("graphics.pixels", quality.pixels);
}

// A multisampled picture can't be stretched while it is resolved.
Vec2 Quality::sizeFor(Vec2 screen) const {
    if (samples > 1 || pixels <= 0 || screen.x * screen.y <= float(pixels)) return screen;
    float scale = std::sqrt(float(pixels) / (screen.x * screen.y));
    return {std::ceil(screen.x * scale), std::ceil(screen.y * scale)};
}

bool IsHardwareSupportVignetteMask() { return Quality::current().shaderLevel >= 30; }
bool IsHardwareSupportPostProcessing() { return IsHardwareSupportVignetteMask() && Quality::current().renderTargets >= 2; }

DrawCount& DrawCount::current() {
    static DrawCount one;
    return one;
}

}  // namespace engine
