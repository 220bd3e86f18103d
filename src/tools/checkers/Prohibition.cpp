/*
 * Breaks a text wherever the next character would exceed the width, and judges each such break by
 * the characters on its two sides. Breaks that the text already has are kept and not judged. The
 * count of findings grows over the whole text, while the type is overwritten by each new break.
 */
#include "tools/checkers/Prohibition.h"

#include "engine/Format.h"

namespace Palvo::Checkers {
namespace {

// Characters that must not begin a line, and those that must not end one. HYP stands for hyphenation.
constexpr std::u32string_view HYP_FRONT = U"　,)]?）」】、。？ぁぃぅぇぉっゃゅょゎ ァィゥェォッャュョヮヵヶ",
                              HYP_BACK = U"　([（「【";
constexpr std::u32string_view kLatinSigns = U"!\"#$%&'()[]<>{}=~|@:;/?,.-+*`";

bool isIn(std::u32string_view set, char32_t character) { return set.find(character) != set.npos; }
// The limit of 128 comes first because isalnum is undefined for values beyond a byte.
bool isLatin(char32_t character) { return (character < 128 && std::isalnum(int(character))) || isIn(kLatinSigns, character); }

// The order decides where several rules fit: "(" before "a" is BACK and "a" before "," is FRONT,
// though both pairs are Latin.
Prohibition ofBreak(char32_t before, char32_t after) {
    if (isIn(HYP_BACK, before)) return Prohibition::BACK;
    if (isIn(HYP_FRONT, after)) return Prohibition::FRONT;
    return isLatin(before) && isLatin(after) ? Prohibition::LATIN : Prohibition::NONE;
}

}  // namespace

CheckedText CheckProhibition(float width, const String& text, const std::function<float(std::string_view)>& widthOf) {
    CheckedText checked;
    Array<String> lines(0);
    auto widthOfOne = [&](char32_t character) { return character ? widthOf(Format::utf8({&character, 1})) : 0; };

    for (auto& line : text.split("\n")) {
        if (widthOf(line) <= width) {
            lines.add(line);
            // About the whole text. If a later line has to be broken, the type tells of that instead.
            if (text.endsWith("　")) checked.type = Prohibition::EM_SPACE_END;
            continue;
        }

        std::u32string characters = Format::codePoints(line);
        std::u32string broken;
        float used = 0;

        for (size_t i = 0; i < characters.size(); ++i) {
            char32_t character = characters[i];
            char32_t next = i + 1 < characters.size() ? characters[i + 1] : 0;
            broken += character;
            used += widthOfOne(character);
            // Looks one character ahead: at width 100 and 30 for each character, the third makes
            // 90, a fourth would make 120, so the break comes after the third.
            if (used + widthOfOne(next) <= width) continue;

            checked.type = ofBreak(character, next);
            if (checked.isOffending()) ++checked.findings;
            broken += U'\n';
            used = 0;
        }

        lines.add(Format::utf8(broken));
    }

    // Counted after the loop, as each line that fits sets this type again, and the space at the
    // end is one finding.
    if (checked.type == Prohibition::EM_SPACE_END) ++checked.findings;
    checked.broken = String::join("\n", lines);
    return checked;
}

}  // namespace Palvo::Checkers
