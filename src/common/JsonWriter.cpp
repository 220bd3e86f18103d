#include "common/JsonWriter.h"

namespace RORUR::Common::Json {

void WriteString(std::string& to, std::string_view text) {
    to += '"';
    for (char c : text) {
        if (c == '"' || c == '\\') to += '\\';
        bool isControl = uint8_t(c) < 0x20;  // is written by its number, such as \u000a
        if (!isControl) to += c;
        else to += std::string("\\u00") + (c & 0x10 ? '1' : '0') + "0123456789abcdef"[c & 0xF];
    }
    to += '"';
}

}  // namespace RORUR::Common::Json
