#pragma once

#include "engine/Array.h"
#include "engine/String.h"

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

// The only place where numbers become text and text numbers. It knows no locale.
class Format {
public:
    // A value to be put into a text.
    class Argument {
    public:
        template <class T>
            requires(std::is_integral_v<T> || std::is_enum_v<T>)
        Argument(T value) : mKind(std::is_same_v<T, bool> ? Bool : Whole), mWhole(int64_t(value)) {}
        Argument(double value) : mKind(Real), mReal(value) {}
        Argument(float value) : mKind(Single), mReal(value) {}
        Argument(const char* text) : mKind(Text), mText(text ? text : "") {}
        Argument(std::string_view text) : mKind(Text), mText(text) {}
        Argument(const std::string& text) : mKind(Text), mText(text) {}
        Argument(const String& text) : mKind(Text), mText(text.view()) {}

        std::string plain() const;
        // Writes the argument in a form: "N0" as 1,234, "D7" as 0001234, "X2" as 0F, "F1" as 1.5, "P0" as 50%, "G7" with at most
        // 7 digits. Or by a pattern, such as "0.00", "#,0" or "+#;-#;".
        std::string as(std::string_view form) const;

    private:
        enum Kind { Whole, Bool, Real, Single, Text } mKind;
        union {
            int64_t mWhole;
            double mReal;
        };
        std::string_view mText;
    };

    // Fills in "{0}", "{1:N0}" and "{0,6:D2}", which becomes at least 6 characters wide; "{{" is a brace. None when the form is
    // broken or names a missing argument.
    static std::optional<std::string> tryText(std::string_view form, std::initializer_list<Argument> arguments);
    static std::optional<std::string> tryText(std::string_view form, const Argument* arguments, int count);
    // Like tryText, but a broken form is logged and returned as it stands.
    template <class... A>
    static String text(std::string_view form, const A&... arguments) {
        return text(form, {Argument(arguments)...});
    }

    static std::string number(int64_t value);
    static std::string number(double value);  // the shortest that reads back the same
    static std::string number(float value);

    // The whole text must be a number; blanks around it and a leading + are fine.
    static std::optional<int64_t> toWhole(std::string_view text);
    static std::optional<double> toReal(std::string_view text);
    static std::optional<int64_t> hexToWhole(std::string_view text);

    // UTF-8 to code points and back; broken bytes become U+FFFD.
    static std::u32string codePoints(std::string_view text);
    static std::string utf8(std::u32string_view text);
    static void appendUtf8(std::string& text, char32_t point);

private:
    static String text(std::string_view form, std::initializer_list<Argument> arguments);
};
