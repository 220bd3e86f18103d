/*
 * Ends a call by throwing a Refusal, and checks typed names by the same means.
 */
#include "sandbox/server/Refusal.h"

#include "api/ResCode.h"
#include "engine/Format.h"

#include <unicode/uchar.h>
#include <algorithm>
#include <stdexcept>

namespace sandbox {

void refuse(int code, const String& message) { throw Refusal{code, message}; }

// A name in both lists gets its common code. An unknown name throws invalid_argument, which a
// handler for Refusal doesn't catch.
void refuse(const char* code, const String& message) {
    auto known = CommonResCode::Find(code);
    if (!known) known = ResCode::Find(code);
    if (!known) throw std::invalid_argument(std::string("no result code is called ") + code);
    refuse(*known, message);
}

void refuseUnknown() { refuse("DATA_NOT_EXIST", "申し訳ありません。見つかりませんでした。"); }

void checkName(const String& name, const NameRefusal& refusal) {
    // Tags with a value stop at the equals sign, so <color=red> is found too.
    constexpr const char* kMarkup[] = {"<b>", "<i>", "<color=", "<size=", "</b>", "</i>", "</color>", "</size>", "[cus "};
    auto isBlank = [](char32_t point) { return u_isUWhiteSpace(UChar32(point)); };
    // all_of also holds for no characters, so an empty name counts as blank.
    if (std::ranges::all_of(Format::codePoints(name), isBlank)) refuse(refusal.codeOfBlank, refusal.messageOfBlank);

    bool hasMarkup = std::ranges::any_of(kMarkup, [&](auto* tag) { return name.contains(tag); });
    if (hasMarkup) refuse(refusal.codeOfMarkup, "この名前は使えません。");
}

}  // namespace sandbox
