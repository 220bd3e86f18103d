#include "engine/space/Quality.h"

#include "engine/Gl.h"
#include "engine/Settings.h"

#include <algorithm>
#include <charconv>

namespace engine {
namespace {

// At first, the processor draws as many pixels as a phone's screen has. A slightly smaller picture would save no time, since it
// has to be stretched.
constexpr int kSoftwarePixels = 750 * 1334;
constexpr int kLeastPixels = kSoftwarePixels / 4;

constexpr int kFramesToJudge = 20;
constexpr float kSlow = 1.f / 33;   // seconds of drawing; for 30 frames a second, the rest of the frame needs some time, too
constexpr float kFast = kSlow / 2;  // so that a picture of twice the size is not too slow again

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
    quality.software = std::ranges::any_of(kSoftwareDrivers, [&](auto word) { return driver.find(word) != driver.npos; });
    if (quality.software) {
        quality.samples = 1;
        quality.pixels = kSoftwarePixels;
    }

    int major = 0, minor = 0;
    gl.GetIntegerv(GL_MAJOR_VERSION, &major);
    gl.GetIntegerv(GL_MINOR_VERSION, &minor);
    gl.GetIntegerv(GL_MAX_DRAW_BUFFERS, &quality.renderTargets);
    quality.shaderLevel = major * 10 + minor;
    readSetting("graphics.samples", quality.samples);
    quality.samples = std::max(quality.samples, 1);  // 0 is what somebody writes who wants no smoothing
    readSetting("graphics.pixels", quality.pixels);
    quality.mFollows = quality.software && Settings::Get("graphics.pixels").empty();
}

void Quality::Follow(float seconds) {
    if (!mFollows) return;
    mSeconds += seconds;
    ++mFrames;
    if (mFrames < kFramesToJudge) return;

    float average = mSeconds / float(mFrames);
    mFrames = 0;
    mSeconds = 0;
    if (average > kSlow) pixels = std::max(pixels / 2, kLeastPixels);
    if (average < kFast) pixels = std::min(pixels * 2, kSoftwarePixels);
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
