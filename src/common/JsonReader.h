#pragma once

#include "engine/String.h"

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

namespace RORUR::Common::Json {

// Thrown where a value should be, and there is a brace, a bracket or the end of the text.
struct TypeMismatch : std::runtime_error {
    TypeMismatch();
};

// A small value; the text of a String lives until the reader's next token.
struct Token {
    enum class Type : uint8_t {
        Invalid,
        ObjectBegin,
        ObjectEnd,
        ArrayBegin,
        ArrayEnd,
        Floating,
        Integer,
        String,
        Boolean,
        Null,
        End
    };

    int64_t GetLong() const;
    double GetDouble() const;
    bool GetBool() const;
    ::String GetString() const;

    Type type = Type::Invalid;
    union {
        int64_t longValue = 0;
        double doubleValue;
        bool boolValue;
    };
    // An Invalid token may hold the characters of a number that can't be read. That counts as 0, and reading goes on behind it.
    std::string_view stringValue;
};

// Turns a text into tokens, one at a time and without a tree. It is lenient: commas and colons count as blanks, comments
// are passed over, and 'A' is the number 65. The text must outlive it.
class Reader {
public:
    explicit Reader(std::string_view text);

    Token GetToken();
    void SkipValue() { SkipValue(GetToken()); }  // skips the next value, with all that is nested in it
    void SkipValue(Token first);                 // skips the rest of the value that began with this token
    bool IsError() const { return mIsError; }
    // Goes past blanks and then past this character, if it is the next one.
    bool Pass(char separator);

private:
    bool SkipComment();
    Token Failed(std::string_view number = {});
    Token Take(Token::Type type) {
        ++mAt;
        return {type};
    }
    Token ReadNumber();
    Token ReadString();
    Token ReadEscapedString(const char* from);
    Token ReadCharacter();
    Token ReadLiteral();
    bool ReadEscape();
    int ReadHex();

    const char* mAt;
    const char* mEnd;
    std::string mBuffer;  // holds a string that had escapes
    bool mIsError = false;
};

}  // namespace RORUR::Common::Json
