#include "api/Catalogue.h"

#include "engine/Format.h"

namespace {

// Calls visit(prefix, digits, first, count, id) for each word, until it returns true. A word stands for `count` names, which are
// `prefix` and a number of so many digits, from `first` on. With 0 digits, the prefix is the whole name. `id` is that of the
// first name.
template <class Visit>
void walk(std::string_view text, Visit visit) {
    const std::string_view blank = " \n";
    int id = 0;
    size_t at = text.find_first_not_of(blank);
    while (at != text.npos) {
        std::string_view word = text.substr(at, text.find_first_of(blank, at) - at);
        at = text.find_first_not_of(blank, at + word.size());

        if (auto number = Format::toWhole(word)) {
            id = int(*number);
            continue;
        }

        size_t run = word.find('#');
        size_t dash = word.find('-');
        int first = 0, count = 1, digits = 0;
        if (run != word.npos) {
            digits = int(dash - run - 1);
            first = int(*Format::toWhole(word.substr(run + 1, digits)));
            count = int(*Format::toWhole(word.substr(dash + 1))) - first + 1;
        }

        if (visit(word.substr(0, run), digits, first, count, id)) return;
        id += count;
    }
}

std::string padded(int number, int digits) {
    std::string text = Format::number(int64_t(number));
    return text.size() < size_t(digits) ? std::string(digits - text.size(), '0') + text : text;
}

}  // namespace

String CatalogueText::nameOf(const char* text, int id) {
    String found;
    walk(text, [&](std::string_view prefix, int digits, int first, int count, int firstId) {
        if (id < firstId || id >= firstId + count) return false;
        found = digits ? String(std::string(prefix) + padded(first + id - firstId, digits)) : String(prefix);
        return true;
    });
    return found;
}

std::optional<int> CatalogueText::idOf(const char* text, std::string_view name) {
    std::optional<int> found;
    walk(text, [&](std::string_view prefix, int digits, int first, int count, int firstId) {
        if (!digits) {
            if (name == prefix) found = firstId;
        } else if (name.starts_with(prefix)) {
            auto number = Format::toWhole(name.substr(prefix.size()));
            if (number && *number >= first && *number < first + count &&
                name.substr(prefix.size()) == padded(int(*number), digits))
                found = firstId + int(*number) - first;
        }
        return found.has_value();
    });
    return found;
}
