#pragma once

#include "engine/String.h"
#include "evaluation/Rounding.h"

#include <cstdint>

// Numbers and texts as the screens write them.
namespace Palvo {

inline float Div(int value, float divisor) { return divisor == 0 ? 0 : float(value) / divisor; }
inline float Div1000(int value) { return float(value) / 1000; }
inline float Avg(int sum, int count) { return count == 0 ? 0 : float(sum) / float(count); }

String LocalizedNumberFormat(int64_t value, bool useHyphen = false);         // "1,234"; with useHyphen, 0 is "-"
String LocalizedNumberFormat4Cost(int64_t cost, bool useHyphen = false);     // "-1,234"
String LocalizedNumberFormat4RedCost(int64_t cost, bool useHyphen = false);  // the same in red
String LocalizedNumberWithSign(int64_t value, bool useHyphen = false);       // "+1,234"; with useHyphen, there is no plus
String NumberWithSign(int value);                                            // "+1234"

String AddPngSuffix(const String& name);
String ApplyRichTextColor(const String& text, int color);  // `color`: R * 1000000 + G * 1000 + B; below 1, the text gets none
String ApplyRichTextColor(const String& text, int red, int green, int blue);

}  // namespace Palvo
