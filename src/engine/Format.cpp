#include "engine/Format.h"

#include "engine/Log.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

// What std::to_chars writes. `how` are its arguments after the value.
template <class T, class... How>
std::string chars(T value, How... how) {
    char buffer[400];  // the largest double has 309 digits when it is written in full
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, how...).ptr;
    return {buffer, end};
}

size_t signLength(std::string_view number) { return number.starts_with('-') ? 1 : 0; }

std::string grouped(std::string digits) {
    auto point = std::min(digits.find('.'), digits.size());
    size_t first = signLength(digits);
    for (size_t at = point; at > first + 3; at -= 3) digits.insert(at - 3, ",");
    return digits;
}

// Halves go away from zero, as people round; to_chars would take the even neighbour.
std::string fixed(double value, int places) {
    if (!std::isfinite(value)) return chars(value);

    std::string exact = chars(std::fabs(value), std::chars_format::fixed);
    auto point = exact.find('.');
    std::string digits;
    if (point == exact.npos || int(exact.size() - point - 1) <= places) {
        digits = chars(std::fabs(value), std::chars_format::fixed, places);
    } else {
        std::string kept = exact.substr(0, point) + exact.substr(point + 1, size_t(places));  // without the point
        if (exact[point + 1 + size_t(places)] >= '5') {
            // Rounds up: nines at the end become zeros, and the digit before them grows by one.
            size_t i = kept.size();
            while (i && kept[i - 1] == '9') kept[--i] = '0';
            if (i) ++kept[i - 1];
            else kept.insert(0, "1");
        }
        digits = kept;
        if (places) digits.insert(digits.size() - size_t(places), ".");
    }

    bool zero = digits.find_first_not_of("0.") == digits.npos;
    return value < 0 && !zero ? "-" + digits : digits;
}

// Writes a value, which isn't below 0, by a pattern such as "#,0.00" or "+#".
std::string byPattern(double value, std::string_view form) {
    auto first = form.find_first_of("0#");
    auto last = form.find_last_of("0#%");
    if (first == form.npos) return std::string(form);
    if (form.find('%') != form.npos) value *= 100;

    std::string_view body = form.substr(first, last - first + 1);
    auto point = std::min(body.find('.'), body.size());
    std::string_view whole = body.substr(0, point);
    std::string_view fraction = body.substr(std::min(point + 1, body.size()));

    // A '0' stands for a digit that is always written, a '#' for one that is left out while it is 0.
    int leastWhole = int(std::count(whole.begin(), whole.end(), '0'));
    int leastPlaces = int(std::count(fraction.begin(), fraction.end(), '0'));
    int mostPlaces = leastPlaces + int(std::count(fraction.begin(), fraction.end(), '#'));

    std::string digits = fixed(value, mostPlaces);
    for (int spare = mostPlaces - leastPlaces; spare > 0 && digits.back() == '0'; --spare) digits.pop_back();
    if (!digits.empty() && digits.back() == '.') digits.pop_back();

    auto dot = std::min(digits.find('.'), digits.size());
    if (leastWhole == 0 && digits.substr(0, dot) == "0") digits.erase(0, dot);
    else if (int(dot) < leastWhole) digits.insert(0, size_t(leastWhole - int(dot)), '0');
    if (whole.find(',') != whole.npos) digits = grouped(digits);

    // What stands around the digits is written as it is, with the percent sign.
    size_t tail = form[last] == '%' ? last : last + 1;
    return std::string(form.substr(0, first)) + digits + std::string(form.substr(tail));
}

// Writes a value by the part of "positive;negative;zero" that is meant for it. Where that is missing or empty, the first one
// counts, with a minus sign before a negative value.
std::string byPatterns(double value, std::string_view form) {
    auto firstSemicolon = form.find(';');
    std::string_view positive = form.substr(0, firstSemicolon);
    std::string_view rest = firstSemicolon == form.npos ? "" : form.substr(firstSemicolon + 1);
    auto secondSemicolon = rest.find(';');
    std::string_view negative = rest.substr(0, secondSemicolon);
    std::string_view zero = secondSemicolon == rest.npos ? "" : rest.substr(secondSemicolon + 1);

    if (value < 0 && !negative.empty()) return byPattern(-value, negative);
    if (value == 0 && !zero.empty()) return byPattern(0, zero);
    return (value < 0 ? "-" : "") + byPattern(std::fabs(value), positive);
}

std::string padded(std::string digits, int length) {
    size_t sign = signLength(digits);
    int missing = length - int(digits.size() - sign);
    if (missing > 0) digits.insert(sign, size_t(missing), '0');
    return digits;
}

std::string upper(std::string digits) {
    for (char& c : digits)
        if (c >= 'a') c = char(c - 'a' + 'A');
    return digits;
}

std::string hexadecimal(int64_t value, bool isUpper) {
    std::string digits = chars(uint64_t(value), 16);
    if (value < 0 && value >= INT32_MIN) digits = digits.substr(8);  // as an int, -1 is FFFFFFFF
    return isUpper ? upper(digits) : digits;
}

// The text without blanks around it and without a plus. "+-5" keeps its plus, since it is no number.
std::string_view trimmed(std::string_view text) {
    while (!text.empty() && std::string_view(" \t\r\n").find(text.front()) != std::string_view::npos) text.remove_prefix(1);
    while (!text.empty() && std::string_view(" \t\r\n").find(text.back()) != std::string_view::npos) text.remove_suffix(1);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-' && text[1] != '+') text.remove_prefix(1);
    return text;
}

template <class T, class... How>
std::optional<T> parsed(std::string_view text, How... how) {
    text = trimmed(text);
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, how...);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}

// How many bytes follow the first one of a character; -1 where no character begins with that byte.
int bytesAfter(uint8_t first) {
    if (first < 0x80) return 0;
    if (first < 0xC2) return -1;
    if (first < 0xE0) return 1;
    if (first < 0xF0) return 2;
    return first < 0xF5 ? 3 : -1;
}

}  // namespace

std::string Format::Argument::plain() const {
    switch (mKind) {
        case Whole: return chars(mWhole);
        case Bool: return mWhole ? "True" : "False";
        case Real: return chars(mReal);
        case Single: return chars(float(mReal));
        default: return std::string(mText);
    }
}

std::string Format::Argument::as(std::string_view form) const {
    if (form.empty() || mKind == Text || mKind == Bool) return plain();

    bool isWhole = mKind == Whole;
    double real = isWhole ? double(mWhole) : mReal;
    auto whole = [&] { return isWhole ? mWhole : int64_t(mReal); };

    // A standard form is a letter and perhaps a number of digits. Any other is a pattern.
    bool beginsWithLetter = std::string_view("NnDdXxFfPpG").find(form[0]) != form.npos;
    std::optional<int64_t> digits = -1;  // as many as the form usually has
    if (form.size() > 1) digits = toWhole(form.substr(1));
    if (!beginsWithLetter || !digits || form.size() > 3) return byPatterns(real, form);

    int precision = int(*digits);
    int places = precision < 0 ? 2 : precision;
    switch (form[0] | 0x20) {  // in lower case
        case 'd': return padded(chars(whole()), precision);
        case 'x': return padded(hexadecimal(whole(), form[0] == 'X'), precision);
        case 'n':
            // As a real number, a large whole one would lose digits.
            if (isWhole) return grouped(chars(mWhole) + (places ? "." + std::string(size_t(places), '0') : ""));
            return grouped(fixed(real, places));
        case 'f': return fixed(real, places);
        case 'g': return upper(chars(real, std::chars_format::general, precision));
        default: return grouped(fixed(real * 100, places)) + "%";  // 'p'
    }
}

std::optional<std::string> Format::tryText(std::string_view form, std::initializer_list<Argument> arguments) {
    return tryText(form, arguments.begin(), int(arguments.size()));
}

std::optional<std::string> Format::tryText(std::string_view form, const Argument* arguments, int count) {
    std::string text;
    for (size_t i = 0; i < form.size(); ++i) {
        char c = form[i];
        if (c != '{' && c != '}') {
            text += c;
        } else if (i + 1 < form.size() && form[i + 1] == c) {
            text += c;
            ++i;
        } else {
            auto close = form.find('}', i);
            if (c == '}' || close == form.npos) return {};

            std::string_view inner = form.substr(i + 1, close - i - 1);  // such as "0,6:D2"
            auto colon = inner.find(':');
            std::string_view how = colon == inner.npos ? "" : inner.substr(colon + 1);
            std::string_view indexAndWidth = inner.substr(0, colon);

            auto comma = indexAndWidth.find(',');
            auto index = toWhole(indexAndWidth.substr(0, comma));
            if (!index || *index < 0 || *index >= count) return {};

            std::string value = arguments[*index].as(how);
            if (comma != indexAndWidth.npos) {
                auto width = toWhole(indexAndWidth.substr(comma + 1));
                constexpr int kWidest = 1000;  // whoever asks for more has made a mistake
                if (!width || std::abs(*width) > kWidest) return {};
                size_t wide = size_t(std::abs(*width));
                size_t have = codePoints(value).size();
                // Blanks fill it up, in front or, for a negative width, behind.
                if (have < wide) value.insert(*width < 0 ? value.size() : 0, wide - have, ' ');
            }
            text += value;
            i = close;
        }
    }
    return text;
}

String Format::text(std::string_view form, std::initializer_list<Argument> arguments) {
    if (auto made = tryText(form, arguments)) return *made;
    logWarning("can't be filled in: ", form);
    return form;
}

std::string Format::number(int64_t value) { return chars(value); }
std::string Format::number(double value) { return chars(value); }
std::string Format::number(float value) { return chars(value); }

std::optional<int64_t> Format::toWhole(std::string_view text) { return parsed<int64_t>(text); }
std::optional<int64_t> Format::hexToWhole(std::string_view text) { return parsed<int64_t>(text, 16); }
std::optional<double> Format::toReal(std::string_view text) { return parsed<double>(text); }

std::u32string Format::codePoints(std::string_view text) {
    std::u32string points;
    for (size_t i = 0; i < text.size();) {
        uint8_t lead = uint8_t(text[i++]);
        int more = bytesAfter(lead);
        char32_t point = more <= 0 ? lead : lead & (0x3F >> more);  // without the bits that tell how many bytes follow
        auto hasNext = [&] { return i < text.size() && (text[i] & 0xC0) == 0x80; };  // whether another byte of it is there
        for (; more > 0 && hasNext(); --more) {
            point = point << 6 | (text[i] & 0x3F);
            ++i;
        }

        constexpr char32_t kLast = 0x10FFFF;  // four bytes could tell of more
        bool isBroken = more != 0 || point > kLast;
        points += isBroken ? char32_t(0xFFFD) : point;
    }
    return points;
}

std::string Format::utf8(std::u32string_view points) {
    std::string text;
    for (char32_t point : points) appendUtf8(text, point);
    return text;
}

void Format::appendUtf8(std::string& text, char32_t point) {
    if (point < 0x80) {
        text += char(point);
        return;
    }

    // The first byte tells by its upper bits how many follow; each of those carries six bits.
    constexpr int kFirst[] = {0xC0, 0xE0, 0xF0};
    int following = point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
    text += char(kFirst[following - 1] | point >> 6 * following);
    for (int left = following - 1; left >= 0; --left) text += char(0x80 | (point >> 6 * left & 0x3F));
}
