/*
 * Takes a weighted mean per channel; a purity of 0 or less gives opaque black.
 */
#include "ui/Tint.h"

Color Tint(Color base, float brightness, float purity) {
    if (purity <= 0) return {0, 0, 0, 1};
    // Channel .8, brightness .2 and purity 5 give 4.2 / 6 = .7.
    auto mixed = [&](float channel) { return (channel * purity + brightness) / (purity + 1); };
    return {mixed(base.r), mixed(base.g), mixed(base.b), 1};
}
