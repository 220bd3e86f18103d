#include "engine/LineEnds.h"

#include "engine/Format.h"
#include "engine/Log.h"

#include <unicode/ubrk.h>
#include <unicode/uchar.h>

#include <algorithm>

namespace engine {
namespace {

constexpr char32_t kEastAsian = 0x2E80;  // the first East Asian character

std::vector<std::u32string> gWholeWords;

bool isHiragana(char32_t c) { return c >= 0x3041 && c <= 0x309F; }
bool isKatakana(char32_t c) { return c >= 0x30A1 && c <= 0x30FF; }
bool isKanji(char32_t c) { return c >= 0x4E00 && c <= 0x9FFF; }

// A text as ICU reads it. Some characters take two of its units.
struct Units {
    std::u16string text;
    std::vector<size_t> letters;  // which letter each unit belongs to

    explicit Units(const std::vector<Letter>& from) {
        for (size_t i = 0; i < from.size(); ++i) {
            char32_t code = from[i].code;
            if (code > 0xFFFF) {  // UTF-16 splits it into two units
                text += U16_LEAD(code);
                text += U16_TRAIL(code);
            } else {
                text += char16_t(code);
            }
            letters.resize(text.size(), i);  // the new units belong to this letter
        }
    }
};

// Finds the places in a text where a line may end, or those where a word or a phrase does.
class Breaker {
public:
    Breaker(UBreakIteratorType type, const char* locale) {
        UErrorCode status = U_ZERO_ERROR;
        mIterator = ubrk_open(type, locale, nullptr, 0, &status);
        if (U_FAILURE(status)) logError("ICU can't break texts: ", u_errorName(status));
    }
    ~Breaker() {
        if (mIterator) ubrk_close(mIterator);
    }

    // Calls `found` with each letter before which something has ended, and with the kind of what has ended.
    template <class F>
    void each(const Units& units, F found) {
        if (!mIterator) return;
        UErrorCode status = U_ZERO_ERROR;
        ubrk_setText(mIterator, units.text.data(), int(units.text.size()), &status);
        for (int at = ubrk_next(mIterator); at != UBRK_DONE && at < int(units.text.size()); at = ubrk_next(mIterator))
            found(units.letters[size_t(at)], ubrk_getRuleStatus(mIterator));
    }

private:
    UBreakIterator* mIterator = nullptr;
};

// Without East Asian characters, lines end at spaces only.
void endAtSpaces(std::vector<Letter>& letters) {
    for (size_t i = 1; i < letters.size(); ++i)
        if (letters[i - 1].code == ' ' && letters[i].code != ' ') letters[i].end = LineEnd::Phrase;
}

// Within the words of setWholeWords(), a line ends as badly as within any other.
void keepWhole(std::vector<Letter>& letters) {
    std::u32string text;
    for (auto& letter : letters) text += letter.code;

    for (auto& word : gWholeWords)
        for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + 1))
            for (size_t i = 1; i < word.size(); ++i) {
                LineEnd& end = letters[at + i].end;
                end = std::max(end, LineEnd::Torn);  // the greater, the worse
            }
}

}  // namespace

void findLineEnds(std::vector<Letter>& letters, bool isJapanese) {
    if (std::none_of(letters.begin(), letters.end(), [](const Letter& letter) { return letter.code >= kEastAsian; }))
        return endAtSpaces(letters);

    static Breaker lines(UBRK_LINE, "ja-u-lb-strict");
    static Breaker words(UBRK_WORD, "ja");
    static Breaker phrases(UBRK_LINE, "ja-u-lb-strict-lw-phrase");
    Units units(letters);

    std::vector<bool> endsPhrase(letters.size());
    if (isJapanese) phrases.each(units, [&](size_t next, int) { endsPhrase[next] = true; });

    // Wherever a line may end at all, it does so badly until the dictionary tells better.
    lines.each(units, [&](size_t next, int) {
        char32_t before = letters[next - 1].code;
        bool isInWord = before < kEastAsian && letters[next].code < kEastAsian && before != ' ';
        if (!isInWord) letters[next].end = LineEnd::Torn;
    });

    words.each(units, [&](size_t next, int kind) {
        Letter& after = letters[next];
        char32_t before = letters[next - 1].code;
        if (after.end == LineEnd::Never) return;

        bool isBehindMark = kind < UBRK_WORD_NONE_LIMIT;  // punctuation or a space
        bool isBeforeMark = u_charType(after.code) == U_START_PUNCTUATION;
        bool isNumber = kind >= UBRK_WORD_NUMBER && kind < UBRK_WORD_NUMBER_LIMIT;
        bool isBesideHiragana = isHiragana(before) || isHiragana(after.code);

        // A number keeps what it counts: 19人. Hiragana, mostly particles and endings, stays with its neighbours until a phrase
        // ends. Words in katakana that follow one another are a compound, which is rather kept together.
        if (isBehindMark || isBeforeMark) after.end = LineEnd::Phrase;
        else if (isNumber || (isBesideHiragana && !endsPhrase[next])) after.end = LineEnd::Torn;
        else if (isHiragana(before) && !isHiragana(after.code)) after.end = LineEnd::Phrase;
        else if (isKatakana(before) && isKatakana(after.code)) after.end = LineEnd::Part;
        else after.end = LineEnd::Word;
    });

    // A person's family name and given name stay together: 佐伯 蓮.
    for (size_t i = 2; i < letters.size(); ++i)
        if (letters[i - 1].code == ' ' && isKanji(letters[i - 2].code) && isKanji(letters[i].code))
            letters[i].end = LineEnd::Word;

    keepWhole(letters);
}

void setWholeWords(std::string_view words) {
    gWholeWords.clear();
    for (auto& word : String(words).split(" "))
        if (!word.empty()) gWholeWords.push_back(Format::codePoints(word));
}

}  // namespace engine
