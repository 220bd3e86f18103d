/*
 * Cuts a JSON string that holds three texts down to one of them: language 1 takes the second, 3
 * the third, any other number the first. For 1, {"a":"x | y | z"} becomes {"a":"y"}.
 */
#include "sandbox/server/Languages.h"

#include <string_view>

namespace sandbox {

constexpr std::string_view kBetween = " | ";

std::string inLanguage(std::string json, int language) {
    size_t first = json.find(kBetween);
    if (first == std::string::npos) return json;
    std::string out;
    size_t done = 0;
    for (; first != std::string::npos; first = json.find(kBetween, done)) {
        size_t begin = json.rfind('"', first) + 1, end = json.find('"', first), second = json.find(kBetween, first + kBetween.size());
        size_t inEnglish = first + kBetween.size(), inChinese = second + kBetween.size();
        // Without another separator in the same string, `second` lies past `end`, or is npos,
        // which is greater than any index.
        if (second > end || end == std::string::npos) {      // means something else
            out.append(json, done, inEnglish - done);
            done = inEnglish;
            continue;
        }
        out.append(json, done, begin - done);
        if (language == 1) out.append(json, inEnglish, second - inEnglish);
        else if (language == 3) out.append(json, inChinese, end - inChinese);
        else out.append(json, begin, first - begin);
        done = end;
    }
    return out.append(json, done);
}

}  // namespace sandbox
