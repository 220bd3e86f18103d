/*
 * Turns the maps and lists into texts and back. Maps are first laid out as key, value, key, value,
 * so that encode and decode deal with plain numbers alone. The first byte tells the containers
 * apart, and decode gives nothing if it isn't the expected one.
 */
#include "model/sort/Stored.h"

#include "common/Digest.h"

namespace Palvo::Util::UI {
namespace {

// Whatever is neither of the first two gets the letter of a SelectionMap, so another container
// needs one of its own here.
template <class Container>
constexpr char kKind = std::is_same_v<Container, IdList>       ? 'L'
                       : std::is_same_v<Container, SettingMap> ? 'M'
                                                               : 'S';
constexpr size_t kWord = 4;  // bytes of a number

String encode(char kind, const Array<int>& numbers) {
    std::string bytes(1, kind);
    auto put = [&](int number) {
        for (size_t i = 0; i < kWord; ++i) bytes += char(uint32_t(number) >> 8 * i);
    };
    put(numbers.size());
    for (int number : numbers) put(number);
    return digest::toBase64(bytes);
}

std::optional<Array<int>> decode(char kind, const String& text) {
    std::string bytes = digest::fromBase64(text.view());
    // Nine bytes give two words: the count and one number. Even an empty container has its count,
    // so a text without words is damaged.
    size_t words = bytes.empty() ? 0 : (bytes.size() - 1) / kWord;  // behind the byte for the kind
    if (words == 0 || bytes[0] != kind) return {};
    auto word = [&](size_t index) {
        uint32_t number = 0;
        // Without uint8_t, a byte from 128 on could turn negative and set the higher bits too.
        for (size_t i = 0; i < kWord; ++i) number |= uint32_t(uint8_t(bytes[1 + index * kWord + i])) << 8 * i;
        return number;
    };

    size_t count = word(0);
    if (1 + count > words) return {};
    Array<int> numbers(0);
    for (size_t i = 1; i <= count; ++i) numbers.add(int(word(i)));
    return numbers;
}

template <class Container>
String encodePairs(const Container& pairs) {
    Array<int> numbers(0);
    for (auto [key, value] : pairs) numbers.addAll({key, int(value)});
    return encode(kKind<Container>, numbers);
}

}  // namespace

String Serialize(const SettingMap& settings) { return encodePairs(settings); }
String Serialize(const SelectionMap& selection) { return encodePairs(selection); }
String Serialize(const IdList& ids) { return encode(kKind<IdList>, ids); }

template <class Container>
std::optional<Container> Deserialize(const String& text) {
    auto numbers = decode(kKind<Container>, text);
    if constexpr (std::is_same_v<Container, IdList>) {
        return numbers;
    } else {
        if (!numbers || numbers->size() % 2) return {};
        Container pairs;
        for (int i = 0; i < numbers->size(); i += 2) pairs[(*numbers)[i]] = (*numbers)[i + 1];
        return pairs;
    }
}

// The template's body is only in this file, so each container that others read needs a line here.
template std::optional<SettingMap> Deserialize(const String&);
template std::optional<SelectionMap> Deserialize(const String&);
template std::optional<IdList> Deserialize(const String&);

}  // namespace Palvo::Util::UI
