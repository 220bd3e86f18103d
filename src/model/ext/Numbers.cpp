/*
 * Writes numbers and colours as the screens show them. The localized variants for costs and signs
 * all end in LocalizedNumberFormat, which decides about the hyphen for 0.
 */
#include "model/ext/Numbers.h"

#include "engine/Format.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Palvo {

String LocalizedNumberFormat(int64_t value, bool useHyphen) {
    return value == 0 && useHyphen ? String("-") : Format::text("{0:N0}", value);
}

String LocalizedNumberFormat4Cost(int64_t cost, bool useHyphen) {
    return LocalizedNumberFormat(cost > 0 ? -cost : cost, useHyphen);
}

String LocalizedNumberFormat4RedCost(int64_t cost, bool useHyphen) {
    // A cost of 0 or less stays uncoloured and isn't negated, so -5 remains "-5".
    if (cost < 1) return LocalizedNumberFormat(cost, useHyphen);
    return "<color=#ff0000>" + LocalizedNumberFormat(-cost) + "</color>";
}

String LocalizedNumberWithSign(int64_t value, bool useHyphen) {
    String number = LocalizedNumberFormat(value, useHyphen);
    return value >= 0 && !useHyphen ? "+" + number : number;
}

String NumberWithSign(int value) { return Format::text(value >= 0 ? "+{0}" : "{0}", value); }

String AddPngSuffix(const String& name) { return name + ".png"; }

String ApplyRichTextColor(const String& text, int color) {
    // 12034005 splits into red 12, green 34 and blue 5.
    return color < 1 ? text : ApplyRichTextColor(text, color / 1000000, color / 1000 % 1000, color % 1000);
}

String ApplyRichTextColor(const String& text, int red, int green, int blue) {
    if (text.empty()) return text;
    int rgb = 0;
    // Each part takes one byte, and the clamp keeps it from spilling into the next: 300, 128, 0
    // becomes ff8000.
    for (int part : {red, green, blue}) rgb = rgb * 256 + std::clamp(part, 0, 255);
    return Format::text("<color=#{0:x6}>{1}</color>", rgb, text);
}

}  // namespace Palvo
