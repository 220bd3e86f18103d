/*
 * A small handle to a counted, unchanging body of text, with cheap copies and views into it. A
 * null mBody is none, and "" has a body of length 0; reading functions treat both as empty, while
 * == tells them apart. Views and c_str() point into the body, so they hold only as long as some
 * String keeps it.
 */
#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

template <class T>
class Array;

// UTF-8 text or none; it never changes, so copying shares it. None is not "".
class String {
public:
    String() = default;
    String(std::nullptr_t) {}
    String(const char* text);
    // The length counts, so the text may contain a 0, at which readers of c_str() would stop.
    String(const char* text, size_t length) : String(std::string_view(text, length)) {}
    String(std::string_view text);
    String(const std::string& text) : String(std::string_view(text)) {}
    String(const String& other);
    // Takes over the other's share, so the count stays and the other is none afterwards.
    String(String&& other) noexcept : mBody(std::exchange(other.mBody, nullptr)) {}
    String& operator=(const String& other);
    String& operator=(String&& other) noexcept;
    ~String() { drop(mBody); }

    bool isNone() const { return !mBody; }
    bool empty() const { return !mBody || mBody->length == 0; }
    // True for "" as well; empty() tells whether there is any text.
    explicit operator bool() const { return mBody != nullptr; }
    int size() const { return mBody ? int(mBody->length) : 0; }
    const char* c_str() const { return mBody ? mBody->text : ""; }
    std::string_view view() const { return mBody ? std::string_view(mBody->text, mBody->length) : std::string_view(); }
    operator std::string_view() const { return view(); }

    bool operator==(const String& other) const;
    bool operator==(std::string_view other) const { return mBody && view() == other; }
    // A null pointer equals only none, and "" equals only an empty text that has a body.
    bool operator==(const char* other) const { return other ? mBody && view() == other : !mBody; }
    bool operator==(std::nullptr_t) const { return !mBody; }
    // In an order, none stands where "" does.
    std::strong_ordering operator<=>(const String& other) const { return view() <=> other.view(); }

    bool contains(std::string_view part) const { return view().find(part) != std::string_view::npos; }
    bool startsWith(std::string_view part) const { return view().starts_with(part); }
    bool endsWith(std::string_view part) const { return view().ends_with(part); }
    int indexOf(std::string_view part, int from = 0) const;  // -1 when missing
    int lastIndexOf(std::string_view part) const;
    String substr(int from, int length = -1) const;  // counts bytes; -1 takes all up to the end
    String replace(std::string_view what, std::string_view with) const;
    String trim() const;
    String lower() const;  // ASCII letters only
    String upper() const;
    Array<String> split(std::string_view separator) const;
    static String join(std::string_view separator, const Array<String>& parts);

    String& operator+=(std::string_view more);

private:
    struct Body {
        // How many Strings hold this body.
        uint32_t refs;
        // Bytes, without the closing 0.
        uint32_t length;
        char text[1];  // followed by the rest of the text and a 0
    };
    static void drop(Body* body);
    Body* mBody = nullptr;
};

String operator+(const String& a, std::string_view b);
String operator+(const String& a, const String& b);
String operator+(const String& a, const char* b);
inline String operator+(const String& a, const std::string& b) { return a + std::string_view(b); }
String operator+(const char* a, const String& b);

// None and "" get the same hash though they differ, which a hash may do; equal texts must never
// get different ones.
template <>
struct std::hash<String> {
    size_t operator()(const String& text) const { return std::hash<std::string_view>()(text.view()); }
};
