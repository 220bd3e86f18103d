#include "evaluation/Rounding.h"

#include <cmath>
#include <limits>

namespace Palvo {

// What fits no int becomes the nearest that does.
static int toInt(float whole) {
    using Limits = std::numeric_limits<int>;
    if (whole >= 2147483648.f) return Limits::max();
    return whole < -2147483648.f ? Limits::min() : std::isnan(whole) ? 0 : int(whole);
}

int Ceil(float value) { return toInt(std::ceil(value)); }
int Floor(float value) { return toInt(std::floor(value)); }
int Truncate(float value) { return toInt(value); }

}  // namespace Palvo
