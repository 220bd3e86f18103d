/*
 * Makes counted bodies of text and derives new texts from old ones. A body starts with a count of
 * 1, copies raise it, and drop() lowers it and frees the body at 0. Operations that alter text
 * build the result apart and put it in a new body, so others that share the old one keep what they
 * had.
 */
#include "engine/String.h"

#include "engine/Array.h"

#include <cstdlib>
#include <cstring>
#include <new>

String::String(const char* text) {
    if (text) *this = String(std::string_view(text));
}

// Header, text and closing 0 share one block: 4 bytes of text take 8 + 4 + 1 = 13. An empty view
// also gets a body, so it becomes "" and not none.
String::String(std::string_view text) {
    mBody = static_cast<Body*>(std::malloc(offsetof(Body, text) + text.size() + 1));
    if (!mBody) throw std::bad_alloc();
    mBody->refs = 1;
    mBody->length = uint32_t(text.size());
    // An empty view may hold a null pointer, which memcpy must not be given even for 0 bytes.
    if (!text.empty()) std::memcpy(mBody->text, text.data(), text.size());
    mBody->text[text.size()] = 0;
}

String::String(const String& other) : mBody(other.mBody) {
    if (mBody) ++mBody->refs;
}

String& String::operator=(const String& other) {
    if (other.mBody) ++other.mBody->refs;  // first, since the body that is dropped may be the same one
    drop(std::exchange(mBody, other.mBody));
    return *this;
}

// Emptying `other` first keeps a move onto itself harmless: mBody is null by then, so nothing is
// dropped and the body returns.
String& String::operator=(String&& other) noexcept {
    Body* taken = std::exchange(other.mBody, nullptr);
    drop(std::exchange(mBody, taken));
    return *this;
}

void String::drop(Body* body) {
    if (body && --body->refs == 0) std::free(body);
}

bool String::operator==(const String& other) const {
    if (mBody == other.mBody) return true;
    return mBody && other.mBody && view() == other.view();
}

int String::indexOf(std::string_view part, int from) const {
    auto at = view().find(part, size_t(from < 0 ? 0 : from));
    return at == std::string_view::npos ? -1 : int(at);
}

int String::lastIndexOf(std::string_view part) const {
    auto at = view().rfind(part);
    return at == std::string_view::npos ? -1 : int(at);
}

// The start is clamped, since view().substr() throws beyond the end. At the end this gives "",
// while none stays none.
String String::substr(int from, int length) const {
    if (!mBody) return {};
    int start = std::clamp(from, 0, size());
    return String(view().substr(size_t(start), length < 0 ? std::string_view::npos : size_t(length)));
}

// An empty `what` would be found at 0 again and again without end. What was put in isn't searched:
// "aba" with "a" to "aa" gives "aabaa".
String String::replace(std::string_view what, std::string_view with) const {
    if (!mBody || what.empty() || !contains(what)) return *this;
    std::string text;
    std::string_view rest = view();
    for (size_t at = rest.find(what); at != rest.npos; at = rest.find(what)) {
        text += rest.substr(0, at);
        text += with;
        rest.remove_prefix(at + what.size());
    }
    text += rest;
    return String(text);
}

String String::trim() const {
    if (!mBody) return {};
    std::string_view text = view();
    auto first = text.find_first_not_of(" \t\r\n");
    auto last = text.find_last_not_of(" \t\r\n");
    // Blanks alone leave "", not none.
    return first == text.npos ? String("") : String(text.substr(first, last - first + 1));
}

String String::lower() const {
    if (!mBody) return {};
    std::string text(view());
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}

String String::upper() const {
    if (!mBody) return {};
    std::string text(view());
    for (char& c : text)
        if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
    return text;
}

// Empty parts are kept: "a,,b" gives "a", "" and "b", and "" gives one empty part. An empty
// separator would never use up the rest, so the text stays whole.
Array<String> String::split(std::string_view separator) const {
    if (!mBody) return {};
    Array<String> parts(0);
    std::string_view rest = view();
    size_t at = separator.empty() ? rest.npos : rest.find(separator);
    while (at != rest.npos) {
        parts.add(rest.substr(0, at));
        rest.remove_prefix(at + separator.size());
        at = rest.find(separator);
    }
    parts.add(rest);
    return parts;
}

String String::join(std::string_view separator, const Array<String>& parts) {
    std::string text;
    for (int i = 0; i < parts.size(); ++i) {
        if (i) text += separator;
        text += parts[i].view();
    }
    return text;
}

// The sum is complete before the old body is dropped, so `more` may point into this very text.
String& String::operator+=(std::string_view more) { return *this = *this + more; }

String operator+(const String& a, std::string_view b) {
    std::string text;
    text.reserve(size_t(a.size()) + b.size());
    return text.append(a.view()).append(b);
}
String operator+(const String& a, const String& b) { return a + b.view(); }
String operator+(const String& a, const char* b) { return a + std::string_view(b ? b : ""); }
String operator+(const char* a, const String& b) { return String(a ? a : "") + b.view(); }
