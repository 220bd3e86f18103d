#include "engine/Text.h"

#include "engine/Font.h"
#include "engine/Markup.h"

#include <unordered_map>

using namespace std::string_view_literals;

namespace engine {
namespace {

constexpr float kLineHeight = 1.35f;        // em
constexpr float kCloseLineHeight = 1.125f;  // em
constexpr float kSlack = .05f;              // a box made by measure must hold its text, whatever rounding did to it
constexpr float kUnbroken = 1e9f;           // width of a line that never ends
constexpr char32_t kEastAsian = 0x2E80;     // the first East Asian character; a line may end between any two of them
constexpr size_t kRemembered = 4096;        // texts

constexpr float kMinRatio = .7f, kMinRatioEnglish = .65f;
float gLeastSqueeze = kMinRatio;

struct Setting {
    TextStyle style;
    Vec2 box;
    TextLayout layout;
};

// A text with its letters measured, and the ways in which it was set lately.
struct SetText {
    std::string text;
    std::vector<Letter> letters;
    std::vector<Setting> settings;
};

struct Key {
    std::string_view text;
    int kind;
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    size_t operator()(const Key& key) const { return std::hash<std::string_view>()(key.text) * 31 + size_t(key.kind); }
};
using Texts = std::unordered_map<Key, std::unique_ptr<SetText>, KeyHash>;

// Texts that were set lately, in two halves: what nobody has used while the newer half filled up is forgotten.
Texts gTexts, gOlder;

std::unique_ptr<SetText> takeOrMake(const Key& key, const TextStyle& style) {
    if (auto old = gOlder.extract(key)) return std::move(old.mapped());
    auto made = std::make_unique<SetText>();
    made->text = key.text;
    made->letters = readLetters(key.text, style.rich, style.style);
    return made;
}

SetText& textOf(std::string_view text, const TextStyle& style) {
    Key key = {text, int(style.style) << 1 | int(style.rich)};
    auto found = gTexts.find(key);
    if (found != gTexts.end()) return *found->second;
    if (gTexts.size() >= kRemembered) gOlder = std::exchange(gTexts, {});
    auto made = takeOrMake(key, style);
    key.text = made->text;
    return *gTexts.emplace(key, std::move(made)).first->second;
}

// Whether a line may end between two characters.
bool mayBreak(char32_t before, char32_t after) {
    static constexpr std::u32string_view kNeverFirst =
        U",.!?:;)]}%、。，．・：；？！）」』】〕〉》］｝”’％…‥ー～〜々ゝゞヽヾ゛゜"
        U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
    static constexpr std::u32string_view kNeverLast = U"([{$※（「『【〔〈《［｛“‘￥＄";
    if (after == ' ') return false;
    if (before == ' ') return true;
    bool word = before < kEastAsian && after < kEastAsian;
    return !word && kNeverFirst.find(after) == kNeverFirst.npos && kNeverLast.find(before) == kNeverLast.npos;
}

bool isHiragana(char32_t c) { return c >= 0x3041 && c <= 0x309F; }
bool isKatakana(char32_t c) { return c >= 0x30A1 && c <= 0x30FF; }
bool isKanji(char32_t c) { return c >= 0x4E00 && c <= 0x9FFF; }

// How badly it reads when a line ends here: 0 is between phrases. Japanese has no spaces, but most of its phrases end in
// one of a few particles and endings, and the next begins with another script.
int tearAt(char32_t before, char32_t after) {
    static constexpr std::u32string_view kStops = U" 、。，！？：；・」』】）…を";
    static constexpr std::u32string_view kEndings = U"はがにのもへとでてるたいすくんばかなよねらどだうむぶずぐ";
    if (kStops.find(before) != kStops.npos || U"「『【（"sv.find(after) != std::u32string_view::npos) return 0;
    if (kEndings.find(before) != kEndings.npos && !isHiragana(after)) return 0;
    if (!isKatakana(before) || !isKatakana(after)) return 1;
    if (before == U'ス' && after == U'カ') return 3;                                 // スカウト
    return U"ムルグドトスクラ"sv.find(before) != std::u32string_view::npos ? 2 : 3;  // the parts of compounds often end so
}

struct Line {
    int from, to;  // its letters; the spaces at its end don't count
    float width, size;
};

// One text at one size, broken into lines. Where it is smaller than `usual`, so are the parts with a size of their own.
class Paragraph {
public:
    Paragraph(const std::vector<Letter>& letters, float size, float width, float usual)
        : mLetters(letters), mSize(size), mWidth(width), mShrink(std::min(size / usual, 1.f)) {
        breakLines(false);
        if (!tears()) return;
        auto full = std::exchange(mLines, {});
        breakLines(true);
        if (mLines.size() > full.size()) mLines = full;
    }

    const std::vector<Line>& lines() const { return mLines; }
    float height(float spacing, int lines) const;
    float width() const;
    bool fits(Vec2 box, float spacing) const;
    int linesWithin(float height, float spacing) const;  // at least one
    float size() const { return mSize; }
    float sizeOf(const Letter& letter) const { return letter.size > 0 ? letter.size * mShrink : mSize; }
    bool cutsWords() const { return mCutsWords; }
    int tears() const;            // how badly its lines end
    void endAtPauses();           // where a reader pauses, though it may take more lines
    bool isTorn(int most) const;  // a single line would have been better

private:
    void breakLines(bool byPhrases);
    bool endAtPauses(int begin, int stop);
    void end(int from, int to);
    int tearBefore(int next) const;  // how badly it reads when a line ends before this letter

    const std::vector<Letter>& mLetters;
    float mSize, mWidth, mShrink;
    std::vector<Line> mLines;
    bool mCutsWords = false;
};

void Paragraph::breakLines(bool byPhrases) {
    int count = int(mLetters.size());
    int from = 0, mayEnd = 0, partEnd = 0, wordEnd = 0, phraseEnd = 0;
    float width = 0;

    for (int i = 0; i < count; ++i) {
        const Letter& letter = mLetters[size_t(i)];
        float advance = letter.advance * sizeOf(letter);
        if (i > from && mayBreak(mLetters[size_t(i) - 1].code, letter.code)) {
            mayEnd = i;
            int tear = tearBefore(i);
            if (tear < 3) partEnd = i;
            if (tear < 2) wordEnd = i;
            if (!tear) phraseEnd = i;
        }

        if (letter.code == '\n') {
            end(from, i);
            from = i + 1;
            width = 0;
        } else if (i > from && letter.code != ' ' && width + advance > mWidth + kSlack) {
            mCutsWords |= mayEnd <= from;
            int next = mayEnd > from ? mayEnd : i;
            if (byPhrases && phraseEnd - from > (i - from) / 2) next = phraseEnd;
            else if (byPhrases && wordEnd - from > (i - from) / 4) next = wordEnd;
            else if (byPhrases && partEnd - from > (i - from) / 3) next = partEnd;
            end(from, next);
            from = next;
            i = next - 1;
            width = 0;
        } else {
            width += advance;
        }
    }

    if (count) end(from, count);
}

void Paragraph::endAtPauses() {
    std::vector<Line> usual = std::exchange(mLines, {});
    int count = int(mLetters.size());
    for (int from = 0, to = 0; from <= count; from = to + 1) {
        to = from;
        while (to < count && mLetters[size_t(to)].code != '\n') ++to;
        if (endAtPauses(from, to)) continue;
        mLines = usual;
        return;
    }
}

// Weighs all ends of lines together, from one line feed to the next. False where a letter is wider than the line.
bool Paragraph::endAtPauses(int begin, int stop) {
    constexpr float kLine = 4, kGap = 4, kScrap = 4;  // what a line costs, how ragged it is, and a last one of few letters
    constexpr float kTears[] = {1, 16, 20, 30};       // by tearBefore()
    struct Way {
        float cost = std::numeric_limits<float>::max();
        int from = 0;
    };
    std::vector<Way> ways(size_t(stop) + 1);  // the best line that ends before each letter
    ways[size_t(begin)].cost = 0;

    for (int next = begin + 1; next <= stop; ++next) {
        const Letter& last = mLetters[size_t(next) - 1];
        bool isEnd = next == stop;
        if (!isEnd && !mayBreak(last.code, mLetters[size_t(next)].code)) continue;

        bool isPause = isEnd || U"。！？"sv.find(last.code) != std::u32string_view::npos;
        float tear = isPause ? 0 : kTears[tearBefore(next)];

        float width = 0;
        for (int from = next - 1; from >= begin; --from) {
            const Letter& first = mLetters[size_t(from)];
            if (width > 0 || first.code != ' ') width += first.advance * sizeOf(first);
            if (width > mWidth + kSlack) break;
            if (ways[size_t(from)].cost == Way().cost) continue;

            float gap = 1 - width / mWidth;
            float shape = !isEnd ? kGap * gap * gap : width < 4 * mSize ? kScrap : 0;
            float cost = ways[size_t(from)].cost + kLine + tear + shape;
            if (cost < ways[size_t(next)].cost) ways[size_t(next)] = {cost, from};
        }
    }
    if (ways.back().cost == Way().cost) return false;

    std::vector<int> ends;
    for (int at = stop; at > begin; at = ways[size_t(at)].from) ends.push_back(at);
    if (ends.empty()) end(begin, stop);
    for (size_t i = ends.size(); i-- > 0;) end(ways[size_t(ends[i])].from, ends[i]);
    return true;
}

int Paragraph::tearBefore(int next) const {
    auto code = [&](int i) { return mLetters[size_t(i)].code; };
    if (next == int(mLetters.size()) || code(next - 1) == '\n') return 0;  // the text ends its line there itself

    // A person's family name and given name stay together: 佐伯 蓮. A number after a space (第) is no name.
    bool isInName = next > 1 && code(next - 1) == ' ' && isKanji(code(next - 2)) && isKanji(code(next)) && code(next) != U'第';
    return isInName ? 1 : tearAt(code(next - 1), code(next));
}

void Paragraph::end(int from, int to) {
    while (to > from && mLetters[size_t(to) - 1].code == ' ') --to;
    Line line = {from, to, 0, 0};
    for (int i = from; i < to; ++i) {
        float size = sizeOf(mLetters[size_t(i)]);
        line.width += mLetters[size_t(i)].advance * size;
        line.size = std::max(line.size, size);
    }
    if (line.size == 0) line.size = mSize;
    mLines.push_back(line);
}

float Paragraph::height(float spacing, int lines) const {
    float height = 0;
    for (int i = 0; i < lines; ++i) height += mLines[size_t(i)].size * kLineHeight * (i ? spacing : 1);
    return height;
}

float Paragraph::width() const {
    float width = 0;
    for (const Line& line : mLines) width = std::max(width, line.width);
    return width;
}

int Paragraph::linesWithin(float limit, float spacing) const {
    int lines = int(mLines.size());
    while (lines > 1 && height(spacing, lines) > limit + kSlack) --lines;
    return lines;
}

bool Paragraph::fits(Vec2 box, float spacing) const {
    return !mCutsWords && width() <= box.x + kSlack && height(spacing, int(mLines.size())) <= box.y + kSlack;
}

int Paragraph::tears() const {
    int tears = 0;
    for (size_t i = 1; i < mLines.size(); ++i) tears += tearBefore(mLines[i].from);
    return tears;
}

bool Paragraph::isTorn(int most) const {
    constexpr int kScrap = 2, kCutWord = 3;
    constexpr size_t kName = 12;
    // A name may take three lines, but its words stay whole.
    if (mLines.size() == 3 && mLetters.size() <= kName)
        return tearBefore(mLines[1].from) == kCutWord || tearBefore(mLines[2].from) == kCutWord;
    if (mLines.size() != 2) return false;
    int torn = tears();
    return torn > most || (torn && mLines[1].to - mLines[1].from <= kScrap);
}

// How much narrower or wider the letters get.
float squeezeFor(const std::vector<Letter>& letters, const TextStyle& style, float size, float room) {
    if (!style.fitWidth) return 1;
    float width = Paragraph(letters, size, kUnbroken, style.size).width();
    if (width <= 0 || room <= 0 || (width <= room + kSlack && !style.extendWidth)) return 1;
    return std::max(room / width, style.useMinRatio ? gLeastSqueeze : 0);
}

float lineWidth(const TextStyle& style, float room) {
    return style.wrap && !style.ellipsis && !style.fitWidth ? room : kUnbroken;
}

// The way from one line to the next, in line heights.
float spacingOf(const TextStyle& style) {
    bool close = style.font == "Arial.ttf" || style.font == "Fonts/design-zh-medium";
    return style.lineSpacing * (close ? kCloseLineHeight / kLineHeight : 1);
}

bool fits(const std::vector<Letter>& letters, const TextStyle& style, float size, Vec2 box) {
    float squeeze = squeezeFor(letters, style, size, box.x);
    return Paragraph(letters, size, lineWidth(style, box.x), style.size).fits({box.x / squeeze, box.y}, spacingOf(style));
}

float fittingSize(const std::vector<Letter>& letters, const TextStyle& style, Vec2 box) {
    float size = style.maxSize;
    while (size > style.minSize && !fits(letters, style, size, box)) --size;
    return std::max(size, style.minSize);
}

// Centred lines are about equally long: nothing is left over for the last one.
float evenWidth(const std::vector<Letter>& letters, const TextStyle& style, float size, float room) {
    Paragraph usual(letters, size, room, style.size);
    if (usual.lines().size() < 2 || usual.cutsWords()) return room;

    float least = room / 2;
    float enough = room;
    while (enough - least > size / 4) {
        float between = (least + enough) / 2;
        Paragraph narrower(letters, size, between, style.size);
        (narrower.lines().size() > usual.lines().size() || narrower.cutsWords() ? least : enough) = between;
    }

    float best = enough;
    int fewest = Paragraph(letters, size, enough, style.size).tears();
    for (float width = enough + size / 2; fewest && width < room; width += size / 2)
        if (int tears = Paragraph(letters, size, width, style.size).tears(); tears < fewest) {
            fewest = tears;
            best = width;
        }

    return best;
}

Paragraph paragraphOf(const std::vector<Letter>& letters, const TextStyle& style, float size, float room) {
    float width = lineWidth(style, room);
    bool centred = int(style.align) % 3 == 1;
    return {letters, size, centred && width < kUnbroken ? evenWidth(letters, style, size, width) : width, style.size};
}

// A word that is a little too long for its line gets smaller letters rather than being cut or torn.
Paragraph withWholeWords(const std::vector<Letter>& letters, const TextStyle& style, float usual, float room, float minSize = 0) {
    constexpr float kLeast = .7f;
    float least = std::max(usual * kLeast, minSize);
    for (int mayTear : {1, 2, 3})
        for (float size = usual; size >= least; --size) {
            Paragraph paragraph = paragraphOf(letters, style, size, room);
            if (!paragraph.cutsWords() && (mayTear == 3 || !paragraph.isTorn(mayTear))) return paragraph;
        }
    return paragraphOf(letters, style, usual, room);
}

// Speech fills its box from above. In Japanese and Chinese it rather takes a line more than tear a phrase.
Paragraph withWholePhrases(const std::vector<Letter>& letters, const TextStyle& style, Vec2 box) {
    Paragraph usual = withWholeWords(letters, style, style.size, box.x);
    auto isEastAsian = [](const Letter& letter) { return isHiragana(letter.code) || isKanji(letter.code); };
    bool hasSpaces = std::none_of(letters.begin(), letters.end(), isEastAsian);
    if (style.align != TextAlign::UpperLeft || hasSpaces || !usual.tears()) return usual;

    Paragraph pausing = usual;
    pausing.endAtPauses();
    return pausing.fits(box, spacingOf(style)) ? pausing : usual;
}

void placeLine(const Paragraph& paragraph, const std::vector<Letter>& letters, const Line& line, Vec2 pen, const TextStyle& style,
    float squeeze, TextLayout& layout) {
    for (int i = line.from; i < line.to; ++i) {
        const Letter& letter = letters[size_t(i)];
        float size = paragraph.sizeOf(letter);
        float width = letter.advance * size * squeeze;
        Color color = letter.colored ? letter.color : style.color;
        if (letter.colored) color.a *= style.color.a;
        if (letter.code != ' ')
            layout.glyphs.add(
                {letter.character, {pen.x, pen.y - Font::kBelow * size, width, size}, color, letter.shape, squeeze});
        pen.x += width;
    }
}

TextLayout place(const std::vector<Letter>& letters, const TextStyle& style, Vec2 box) {
    TextLayout layout;
    Paragraph paragraph = style.bestFit ? withWholeWords(letters, style, fittingSize(letters, style, box), box.x, style.minSize)
                                        : withWholePhrases(letters, style, box);
    layout.fontSize = paragraph.size();
    float squeeze = squeezeFor(letters, style, layout.fontSize, box.x);
    layout.lines = style.clip ? paragraph.linesWithin(box.y, spacingOf(style)) : int(paragraph.lines().size());
    layout.size = {paragraph.width() * squeeze, paragraph.height(spacingOf(style), layout.lines)};

    // Shares of the free room that are left of and above the text.
    float across = float(int(style.align) % 3) / 2;
    float down = float(int(style.align) / 3) / 2;
    float top = box.y - (box.y - layout.size.y) * down;
    for (int i = 0; i < layout.lines; ++i) {
        const Line& line = paragraph.lines()[size_t(i)];
        float bottom = top - paragraph.height(spacingOf(style), i + 1);
        float baseline = bottom + line.size * (Font::kBelow + (kLineHeight - 1) / 2);
        placeLine(paragraph, letters, line, {(box.x - line.width * squeeze) * across, baseline}, style, squeeze, layout);
    }
    return layout;
}

// Cuts a text that is too long, and ends it in three dots.
std::vector<Letter> cut(std::vector<Letter> letters, const TextStyle& style, float room) {
    float size = style.bestFit ? style.minSize : style.size;
    float width = Paragraph(letters, size, kUnbroken, style.size).width();
    if (width <= room + kSlack) return letters;
    std::vector<Letter> dots = readLetters("...", false, style.style);
    room -= Paragraph(dots, size, kUnbroken, style.size).width();
    while (!letters.empty() && Paragraph(letters, size, kUnbroken, style.size).width() > room + kSlack) letters.pop_back();
    letters.insert(letters.end(), dots.begin(), dots.end());
    return letters;
}

}  // namespace

TextLayout layoutText(std::string_view text, const TextStyle& style, Vec2 box) {
    SetText& set = textOf(text, style);
    for (const Setting& setting : set.settings)
        if (setting.box == box && setting.style == style) return setting.layout;
    constexpr size_t kSettings = 8;
    if (set.settings.size() == kSettings) set.settings.erase(set.settings.begin());
    TextLayout layout = style.ellipsis ? place(cut(set.letters, style, box.x), style, box) : place(set.letters, style, box);
    return set.settings.emplace_back(Setting{style, box, layout}).layout;
}

// Spaces at the end count, so that the widths of a text's parts add up to that of the whole.
float preferredWidth(std::string_view text, const TextStyle& style) {
    float widest = 0, width = 0;
    for (const Letter& letter : textOf(text, style).letters) {
        width = letter.code == '\n' ? 0 : width + letter.advance * (letter.size > 0 ? letter.size : style.size);
        widest = std::max(widest, width);
    }
    return widest;
}

float preferredHeight(std::string_view text, const TextStyle& style, float width) {
    Paragraph paragraph = withWholePhrases(textOf(text, style).letters, style, {width, kUnbroken});
    return paragraph.height(spacingOf(style), int(paragraph.lines().size()));
}

float leastSqueeze() { return gLeastSqueeze; }

void setTextLanguage(std::string_view language) {
    gLeastSqueeze = language.starts_with("en") ? kMinRatioEnglish : kMinRatio;
    Font::setLanguage(language);
    gTexts.clear();
    gOlder.clear();
}

}  // namespace engine
