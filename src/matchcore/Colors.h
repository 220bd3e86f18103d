#pragma once

#include "engine/Geometry.h"

#include <algorithm>

constexpr Color CopyColorWithAlpha(Color color, float alpha) { return {color.r, color.g, color.b, std::clamp(alpha, 0.f, 1.f)}; }

// What can't be used is dimmed, not hidden.
constexpr Color SetEnableDraw(Color color, bool enabled) { return CopyColorWithAlpha(color, enabled ? 1.f : 0.25f); }
