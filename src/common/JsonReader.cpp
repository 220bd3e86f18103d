#include "common/JsonReader.h"

#include "engine/Format.h"

namespace RORUR::Common::Json {

using Type = Token::Type;

TypeMismatch::TypeMismatch() : std::runtime_error("Json Type Mismatch") {}

// ---- Values

// Without its decimals; 0 when an int64_t can't hold it, which ends at 9.2e18.
static int64_t truncated(double value) { return value > -9e18 && value < 9e18 ? int64_t(value) : 0; }

int64_t Token::GetLong() const {
    switch (type) {
        case Type::Integer: return longValue;
        case Type::Floating: return truncated(doubleValue);
        case Type::Boolean: return boolValue;
        case Type::String: return Format::toWhole(stringValue).value_or(0);
        case Type::Invalid:
        case Type::Null: return 0;
        default: throw TypeMismatch();
    }
}

double Token::GetDouble() const {
    switch (type) {
        case Type::Integer: return double(longValue);
        case Type::Floating: return doubleValue;
        case Type::Boolean: return boolValue;
        case Type::String: return Format::toReal(stringValue).value_or(0);
        case Type::Invalid:
        case Type::Null: return 0;
        default: throw TypeMismatch();
    }
}

bool Token::GetBool() const {
    if (type == Type::String) return ::String(stringValue).trim().lower() == "true";
    return GetDouble() != 0;
}

::String Token::GetString() const {
    switch (type) {
        case Type::String: return stringValue;
        case Type::Integer: return Format::number(longValue);
        case Type::Floating: return Format::number(doubleValue);
        case Type::Boolean: return boolValue ? "true" : "false";
        case Type::Null: return "null";
        case Type::Invalid: return "";
        default: throw TypeMismatch();
    }
}

// ---- Tokens

Reader::Reader(std::string_view text) : mAt(text.data()), mEnd(text.data() + text.size()) {
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    if (text.starts_with(kByteOrderMark)) mAt += kByteOrderMark.size();
}

Token Reader::Failed(std::string_view number) {
    mIsError = true;
    Token token;
    token.stringValue = number;
    return token;
}

static bool isBlank(char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; }
static bool isDigit(char c) { return c >= '0' && c <= '9'; }

Token Reader::GetToken() {
    for (; mAt < mEnd; ++mAt) {
        char c = *mAt;
        if (isBlank(c) || c == ',' || c == ':') continue;
        if (isDigit(c) || c == '-') return ReadNumber();

        switch (c) {
            case '{': return Take(Type::ObjectBegin);
            case '}': return Take(Type::ObjectEnd);
            case '[': return Take(Type::ArrayBegin);
            case ']': return Take(Type::ArrayEnd);
            case '"': return ReadString();
            case '\'': return ReadCharacter();
            case '/':
                if (!SkipComment()) return Failed();
                continue;
            default: return ReadLiteral();
        }
    }
    return {Type::End};
}

void Reader::SkipValue(Token first) {
    int objects = 0, arrays = 0;
    for (Type type = first.type;; type = GetToken().type) {
        switch (type) {
            case Type::ObjectBegin: ++objects; break;
            case Type::ObjectEnd: --objects; break;
            case Type::ArrayBegin: ++arrays; break;
            case Type::ArrayEnd: --arrays; break;
            case Type::Invalid:  // the reader may have stood still, and would do so for ever
            case Type::End: return;
            default: break;
        }
        if (objects <= 0 && arrays <= 0) return;
    }
}

bool Reader::Pass(char separator) {
    for (; mAt < mEnd; ++mAt) {
        if (*mAt == separator) {
            ++mAt;
            return true;
        }
        if (isBlank(*mAt)) continue;
        if (*mAt != '/' || !SkipComment()) return false;
    }
    return false;
}

// Goes to the last character of a comment, from where the caller's loop goes on. False when there is none.
bool Reader::SkipComment() {
    std::string_view rest(mAt, size_t(mEnd - mAt));
    bool isLine = rest.starts_with("//");
    if (!isLine && !rest.starts_with("/*")) return false;
    size_t end = rest.find(isLine ? "\n" : "*/", 2);
    size_t last = isLine ? end : end + 1;
    mAt = end == rest.npos ? mEnd - 1 : mAt + last;
    return true;
}

// Here and below, `| 32` makes a letter lower-case.
static bool isOfNumber(char c) { return isDigit(c) || c == '.' || c == '-' || c == '+' || (c | 32) == 'e'; }

// A run of all characters that a number may hold. Only a point makes it Floating: 1e5 is no number.
Token Reader::ReadNumber() {
    const char* from = mAt;
    bool minus = *mAt == '-';
    uint64_t digits = 0;
    if (minus) ++mAt;
    for (; mAt < mEnd && isDigit(*mAt); ++mAt) digits = digits * 10 + uint64_t(*mAt - '0');

    // Most numbers are read by now. Longer ones might not fit, and those with a point are slower to read.
    constexpr size_t kAlwaysFits = 18;  // characters
    Token token{Type::Integer};
    size_t length = size_t(mAt - from);
    bool hasDigits = length > size_t(minus);
    bool isComplete = mAt == mEnd || !isOfNumber(*mAt);
    if (hasDigits && isComplete && length <= kAlwaysFits) {
        token.longValue = int64_t(minus ? 0 - digits : digits);
        return token;
    }

    while (mAt < mEnd && isOfNumber(*mAt)) ++mAt;
    std::string_view run(from, size_t(mAt - from));
    if (run.find('.') == run.npos) {
        auto value = Format::toWhole(run);
        if (!value) return Failed(run);
        token.longValue = *value;
    } else {
        auto value = Format::toReal(run);
        if (!value) return Failed(run);
        token.type = Type::Floating;
        token.doubleValue = *value;
    }

    return token;
}

Token Reader::ReadString() {
    const char* from = ++mAt;
    while (mAt < mEnd && *mAt != '"' && *mAt != '\\') ++mAt;
    if (mAt < mEnd && *mAt == '\\') return ReadEscapedString(from);
    if (mAt == mEnd) return Failed();
    Token token{Type::String};
    token.stringValue = {from, size_t(mAt - from)};
    ++mAt;  // the closing quote
    return token;
}

Token Reader::ReadEscapedString(const char* from) {
    mBuffer.assign(from, mAt);
    while (mAt < mEnd) {
        char c = *mAt++;
        if (c == '"') {
            Token token{Type::String};
            token.stringValue = mBuffer;
            return token;
        }
        if (c != '\\') mBuffer += c;
        else if (!ReadEscape()) return Failed();
    }
    return Failed();
}

// The character that a letter after a backslash stands for; 0 when it stands for none.
static char escaped(char letter) {
    switch (letter) {
        case '"':
        case '/':
        case '\\': return letter;
        case 'b': return '\b';
        case 'f': return '\f';
        case 'n': return '\n';
        case 'r': return '\r';
        case 't': return '\t';
        default: return 0;
    }
}

bool Reader::ReadEscape() {
    if (mAt == mEnd) return false;
    char letter = *mAt++;
    if (letter != 'u') {
        char c = escaped(letter);
        if (c) mBuffer += c;
        return c != 0;
    }

    int unit = ReadHex();
    if (unit < 0) return false;
    char32_t point = char32_t(unit);
    // A character beyond the first 65536 is written as two such units, the high one first.
    bool isHigh = unit >= 0xD800 && unit < 0xDC00;
    std::string_view rest(mAt, size_t(mEnd - mAt));
    if (isHigh && rest.starts_with("\\u")) {
        const char* second = mAt;
        mAt += 2;
        int low = ReadHex();
        if (low >= 0xDC00 && low < 0xE000) point = 0x10000 + char32_t((unit - 0xD800) << 10) + char32_t(low - 0xDC00);
        else mAt = second;
    }

    // Half a character can't be written, and gets the sign for an unknown one.
    bool lone = point >= 0xD800 && point < 0xE000;
    Format::appendUtf8(mBuffer, lone ? 0xFFFD : point);
    return true;
}

// Reads four hexadecimal digits; -1 when there is something else.
int Reader::ReadHex() {
    if (mEnd - mAt < 4) return -1;
    int unit = 0;
    for (const char* end = mAt + 4; mAt < end; ++mAt) {
        char c = char(*mAt | 32);
        if (isDigit(*mAt)) unit = unit * 16 + *mAt - '0';
        else if (c >= 'a' && c <= 'f') unit = unit * 16 + c - 'a' + 10;
        else return -1;
    }
    return unit;
}

// What the first byte of a character in UTF-8 holds of it: the more bytes follow, the fewer bits.
static int64_t bitsOfFirst(uint8_t byte) {
    if (byte < 0x80) return byte;
    if (byte < 0xE0) return byte & 0x1F;
    if (byte < 0xF0) return byte & 0x0F;
    return byte & 0x07;
}

// A character between two apostrophes, as a number. Of several, the last one counts.
Token Reader::ReadCharacter() {
    Token token{Type::Integer};
    for (++mAt; mAt < mEnd;) {
        uint8_t c = uint8_t(*mAt++);
        if (c == '\'') return token;
        if (c == '\\') {
            c = mAt < mEnd ? uint8_t(escaped(*mAt++)) : 0;
            if (!c) return Failed();
        }

        bool goesOn = c >= 0x80 && c < 0xC0;  // a further byte of the same character, with six more bits
        if (goesOn) token.longValue = token.longValue << 6 | (c & 0x3F);
        else if (c) token.longValue = bitsOfFirst(c);  // a zero byte is passed over
    }
    return Failed();
}

Token Reader::ReadLiteral() {
    std::string_view rest(mAt, size_t(mEnd - mAt));
    Token token{Type::Boolean};
    if (rest.starts_with("null")) token.type = Type::Null;
    else if (rest.starts_with("true")) token.boolValue = true;
    else if (!rest.starts_with("false")) return Failed();
    bool isFalse = token.type == Type::Boolean && !token.boolValue;
    mAt += isFalse ? 5 : 4;  // letters
    return token;
}

}  // namespace RORUR::Common::Json
