#include "api/Catalogue.h"

#include "engine/Format.h"

namespace {

// A word of the text: one name, or several that count up, as NAME01 to NAME12 do in "NAME#01-12".
struct Word {
    std::string_view name;     // without the numbers
    int digits = 0;            // as many as each number has at least; 0 for a single name
    int first = 0, count = 1;  // the first number, and how many names there are
    int id = 0;                // of the first name
};

Word wordOf(std::string_view text, int id) {
    size_t mark = text.find('#');
    if (mark == text.npos) return {.name = text, .id = id};

    size_t dash = text.find('-');
    int digits = int(dash - mark - 1);
    int first = int(*Format::toWhole(text.substr(mark + 1, digits)));
    int last = int(*Format::toWhole(text.substr(dash + 1)));
    return {.name = text.substr(0, mark), .digits = digits, .first = first, .count = last - first + 1, .id = id};
}

template <class Fits>
std::optional<Word> findWord(std::string_view text, Fits fits) {
    const std::string_view blank = " \n";
    int id = 0;
    size_t at = text.find_first_not_of(blank);
    while (at != text.npos) {
        std::string_view part = text.substr(at, text.find_first_of(blank, at) - at);
        at = text.find_first_not_of(blank, at + part.size());

        if (auto number = Format::toWhole(part)) {
            id = int(*number);
            continue;
        }

        Word word = wordOf(part, id);
        if (fits(word)) return word;
        id += word.count;
    }
    return {};
}

std::string padded(int number, int digits) {
    std::string text = Format::number(int64_t(number));
    return text.size() < size_t(digits) ? std::string(digits - text.size(), '0') + text : text;
}

// How many names of the word stand before this one; none if it isn't among them.
std::optional<int> placeOf(std::string_view name, const Word& word) {
    if (!word.digits) return name == word.name ? std::optional(0) : std::nullopt;
    if (!name.starts_with(word.name)) return {};

    std::string_view digits = name.substr(word.name.size());
    auto number = Format::toWhole(digits);
    if (!number || *number < word.first || *number >= word.first + word.count) return {};
    if (digits != padded(int(*number), word.digits)) return {};  // NAME1 isn't NAME01
    return int(*number) - word.first;
}

}  // namespace

String CatalogueText::nameOf(const char* text, int id) {
    auto word = findWord(text, [id](const Word& one) { return id >= one.id && id < one.id + one.count; });
    if (!word) return {};
    if (!word->digits) return String(word->name);
    return String(std::string(word->name) + padded(word->first + id - word->id, word->digits));
}

std::optional<int> CatalogueText::idOf(const char* text, std::string_view name) {
    auto word = findWord(text, [name](const Word& one) { return placeOf(name, one).has_value(); });
    if (!word) return {};
    return word->id + *placeOf(name, *word);
}
