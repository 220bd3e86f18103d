#include "common/JsonWriter.h"

namespace RORUR::Common::Json {

static bool isControl(char c) { return uint8_t(c) < 0x20; }

void WriteString(std::string& to, std::string_view text) {
    to += '"';
    size_t written = 0;  // how much of the text; what needs no escape is written in one piece, which is most of it
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        bool isEscaped = c == '"' || c == '\\' || isControl(c);
        if (!isEscaped) continue;

        to.append(text, written, i - written);
        written = i + 1;
        if (isControl(c)) to += std::string("\\u00") + (c & 0x10 ? '1' : '0') + "0123456789abcdef"[c & 0xF];  // such as \u000a
        else to += {'\\', c};
    }
    to.append(text, written);
    to += '"';
}

}  // namespace RORUR::Common::Json
