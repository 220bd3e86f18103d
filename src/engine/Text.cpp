#include "engine/Text.h"

#include "engine/Font.h"
#include "engine/LineEnds.h"

#include <unordered_map>

using namespace std::string_view_literals;

namespace engine {
namespace {

constexpr float kLineHeight = 1.35f;        // em
constexpr float kTightLineHeight = 1.125f;  // em, in the fonts of English and Chinese
constexpr float kSlack = .05f;              // a box made by measure must hold its text, whatever rounding did to it
constexpr float kEndless = 1e9f;            // width or height of a box that any text fits into
constexpr size_t kRemembered = 4096;        // texts

// How narrow letters may become and still be read.
constexpr float kMinRatio = .7f, kMinRatioEnglish = .65f;
float gLeastSqueeze = kMinRatio;
bool gIsJapanese = true;

// How a text was laid out, and for which style and box.
struct PastLayout {
    TextStyle style;
    Vec2 box;
    TextLayout layout;
};

// A text with its letters measured, and its latest layouts.
struct MeasuredText {
    std::string text;
    std::vector<Letter> letters;
    std::vector<PastLayout> layouts;
};

struct Key {
    std::string_view text;
    int kind;  // what else the letters depend on: the FontStyle, and whether the text has tags
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    size_t operator()(const Key& key) const { return std::hash<std::string_view>()(key.text) * 31 + size_t(key.kind); }
};
using Texts = std::unordered_map<Key, std::unique_ptr<MeasuredText>, KeyHash>;

// Texts that were laid out lately, in two halves: what nobody has used while the newer half filled up is forgotten.
Texts gNewer, gOlder;

std::unique_ptr<MeasuredText> takeOlderOrMake(const Key& key, const TextStyle& style) {
    if (auto old = gOlder.extract(key)) return std::move(old.mapped());
    auto made = std::make_unique<MeasuredText>();
    made->text = key.text;
    made->letters = readLetters(key.text, style.rich, style.style);
    findLineEnds(made->letters, gIsJapanese);
    return made;
}

MeasuredText& measured(std::string_view text, const TextStyle& style) {
    Key key = {text, int(style.style) << 1 | int(style.rich)};
    auto found = gNewer.find(key);
    if (found != gNewer.end()) return *found->second;

    if (gNewer.size() >= kRemembered) gOlder = std::exchange(gNewer, {});
    auto made = takeOlderOrMake(key, style);
    key.text = made->text;  // the caller's text may be gone soon
    return *gNewer.emplace(key, std::move(made)).first->second;
}

struct Line {
    int from, to;  // its letters; the spaces at its end don't count
    float width;
    float size;  // the size of its largest letter
};

// Where the lines of a text end.
enum class Flow {
    Full,   // as few as possible, each as long as possible
    Even,   // as few as possible, all about equally long
    Speech  // where a reader pauses, though that may take more lines
};

// One text at one size, broken into lines. If the size is less than the `usual` one, letters that a tag has sized shrink too.
class Paragraph {
public:
    Paragraph(const std::vector<Letter>& letters, float size, float width, float usual, Flow flow = Flow::Full)
        : mLetters(letters), mSize(size), mWidth(width), mShrink(std::min(size / usual, 1.f)) {
        fillLines();
        // Full lines stay if they all end well, unless they are to be equally long.
        bool mayGetBetter = flow == Flow::Even ? mLines.size() > 1 : worstEnd() != LineEnd::Phrase;
        if (mayGetBetter && !mCutsWords) weighLines(flow);  // a word that must be cut leaves nothing to weigh
    }

    const std::vector<Line>& lines() const { return mLines; }
    float height(float spacing, int lines) const;
    float width() const;
    bool fits(Vec2 box, float spacing) const;
    int linesWithin(float height, float spacing) const;  // at least one
    float size() const { return mSize; }
    float sizeOf(const Letter& letter) const { return letter.size > 0 ? letter.size * mShrink : mSize; }
    bool cutsWords() const { return mCutsWords; }  // a word is longer than a line
    LineEnd worstEnd() const;

private:
    void fillLines();            // makes each line as long as it can be
    void weighLines(Flow flow);  // ends the lines where they look and read best
    bool weighLinesBetween(Flow flow, int begin, int stop);
    void addLine(int from, int to);

    const std::vector<Letter>& mLetters;
    float mSize, mWidth, mShrink;
    std::vector<Line> mLines;
    bool mCutsWords = false;
};

void Paragraph::fillLines() {
    int count = int(mLetters.size());
    int from = 0;    // the first letter of the line
    int mayEnd = 0;  // the last letter before which the line may end, if that is after `from`
    float width = 0;

    for (int i = 0; i < count; ++i) {
        const Letter& letter = mLetters[size_t(i)];
        float advance = letter.advance * sizeOf(letter);
        if (i > from && letter.end != LineEnd::Never) mayEnd = i;
        bool isFull = i > from && letter.code != ' ' && width + advance > mWidth + kSlack;

        if (letter.code == '\n') {
            addLine(from, i);
            from = i + 1;
            width = 0;
        } else if (isFull) {
            bool isOneWord = mayEnd <= from;  // it has to be cut
            mCutsWords |= isOneWord;
            int next = isOneWord ? i : mayEnd;
            addLine(from, next);
            from = next;
            i = next - 1;  // the letters after the end are measured again, in the next line
            width = 0;
        } else {
            width += advance;
        }
    }

    if (count) addLine(from, count);
}

void Paragraph::weighLines(Flow flow) {
    std::vector<Line> full = std::exchange(mLines, {});
    int count = int(mLetters.size());
    int from = 0;
    while (from <= count) {  // a line feed at the very end begins an empty line
        int to = from;
        while (to < count && mLetters[size_t(to)].code != '\n') ++to;
        bool fits = weighLinesBetween(flow, from, to);
        if (!fits) {
            mLines = full;
            return;
        }
        from = to + 1;
    }
}

// Adds the lines from one line feed to the next, with the ends that together are best. If a letter is wider than a line, it adds
// none and returns false.
bool Paragraph::weighLinesBetween(Flow flow, int begin, int stop) {
    // What each line costs. The ends with the least sum are taken.
    constexpr float kEndCosts[] = {1, 16, 20, 30};  // by LineEnd
    constexpr float kScrapCost = 4;                 // a last line of few letters, which looks left over
    constexpr float kScrapLetters = 4;              // a last line that is narrower than this many letters is a scrap
    const bool isEven = flow == Flow::Even;
    const float lineCost = flow == Flow::Speech ? 4 : 1000;  // only speech may take a line more to spare a bad end
    const float gapCost = isEven ? 12 : 4;                   // times the square of the share by which a line is too short

    float whole = 0;
    for (int i = begin; i < stop; ++i) whole += mLetters[size_t(i)].advance * sizeOf(mLetters[size_t(i)]);

    // How wide a line should be. Even lines share the whole width, and ceil() tells how many they have to be.
    const float ideal = isEven ? whole / std::ceil(whole / mWidth) : mWidth;

    constexpr float kNoWay = std::numeric_limits<float>::max();
    struct Way {
        float cost = kNoWay;
        int from = 0;  // where its last line begins
    };
    std::vector<Way> ways(size_t(stop - begin) + 1);  // for each place where a line may end: the cheapest lines up to there
    ways[0].cost = 0;

    for (int next = begin + 1; next <= stop; ++next) {
        bool isLast = next == stop;
        LineEnd end = isLast ? LineEnd::Phrase : mLetters[size_t(next)].end;
        if (end == LineEnd::Never) continue;

        bool isPause = isLast || U"。！？"sv.find(mLetters[size_t(next) - 1].code) != std::u32string_view::npos;
        float endCost = isPause ? 0 : kEndCosts[int(end)];

        float width = 0;
        for (int from = next - 1; from >= begin; --from) {
            const Letter& first = mLetters[size_t(from)];
            bool isAtEnd = width == 0 && first.code == ' ';  // spaces there don't count
            if (!isAtEnd) width += first.advance * sizeOf(first);
            if (width > mWidth + kSlack) break;

            const Way& before = ways[size_t(from - begin)];
            if (before.cost == kNoWay) continue;

            float gap = 1 - width / ideal;
            float shapeCost = gapCost * gap * gap;
            bool mayBeShort = isLast && !isEven;
            if (mayBeShort) shapeCost = width < kScrapLetters * mSize ? kScrapCost : 0;

            float cost = before.cost + lineCost + endCost + shapeCost;
            Way& best = ways[size_t(next - begin)];
            if (cost < best.cost) best = {cost, from};
        }
    }
    if (ways.back().cost == kNoWay) return false;

    std::vector<int> ends;  // the last one first
    for (int at = stop; at > begin; at = ways[size_t(at - begin)].from) ends.push_back(at);
    if (ends.empty()) addLine(begin, stop);  // an empty line
    for (size_t i = ends.size(); i-- > 0;) addLine(ways[size_t(ends[i] - begin)].from, ends[i]);
    return true;
}

void Paragraph::addLine(int from, int to) {
    while (to > from && mLetters[size_t(to) - 1].code == ' ') --to;
    Line line = {from, to, 0, 0};
    for (int i = from; i < to; ++i) {
        float size = sizeOf(mLetters[size_t(i)]);
        line.width += mLetters[size_t(i)].advance * size;
        line.size = std::max(line.size, size);
    }
    if (line.size == 0) line.size = mSize;  // it has no letters
    mLines.push_back(line);
}

float Paragraph::height(float spacing, int lines) const {
    float height = 0;
    for (int i = 0; i < lines; ++i) {
        float distance = i ? spacing : 1;  // from the line above; the first line has none
        height += mLines[size_t(i)].size * kLineHeight * distance;
    }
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

LineEnd Paragraph::worstEnd() const {
    LineEnd worst = LineEnd::Phrase;
    for (size_t i = 1; i < mLines.size(); ++i) {
        size_t next = size_t(mLines[i].from);
        bool isWanted = next == mLetters.size() || mLetters[next - 1].code == '\n';  // the text itself ends its line there
        if (!isWanted) worst = std::max(worst, mLetters[next].end);
    }
    return worst;
}

// By what factor the letters become narrower or wider.
float squeezeFor(const std::vector<Letter>& letters, const TextStyle& style, float size, float room) {
    if (!style.fitWidth) return 1;
    float width = Paragraph(letters, size, kEndless, style.size).width();
    if (width <= 0 || room <= 0) return 1;
    bool hasRoom = width <= room + kSlack;
    if (hasRoom && !style.extendWidth) return 1;
    return std::max(room / width, style.useMinRatio ? gLeastSqueeze : 0);
}

float lineWidth(const TextStyle& style, float room) { return style.wrap && !style.ellipsis && !style.fitWidth ? room : kEndless; }

// The way from one line to the next, in line heights.
float spacingOf(const TextStyle& style) {
    bool isTight = style.font == "Arial.ttf" || style.font == "Fonts/design-zh-medium";
    return style.lineSpacing * (isTight ? kTightLineHeight / kLineHeight : 1);
}

bool fits(const std::vector<Letter>& letters, const TextStyle& style, float size, Vec2 box) {
    Vec2 room = {box.x / squeezeFor(letters, style, size, box.x), box.y};  // for letters that aren't squeezed yet
    return Paragraph(letters, size, lineWidth(style, box.x), style.size).fits(room, spacingOf(style));
}

float fittingSize(const std::vector<Letter>& letters, const TextStyle& style, Vec2 box) {
    float size = style.maxSize;
    while (size > style.minSize && !fits(letters, style, size, box)) --size;
    return std::max(size, style.minSize);
}

// Centred lines are about equally long: nothing is left over for the last one.
Paragraph paragraphOf(const std::vector<Letter>& letters, const TextStyle& style, float size, float room) {
    float width = lineWidth(style, room);
    bool isCentred = int(style.align) % 3 == 1;  // alignments go from left to right by threes
    return {letters, size, width, style.size, isCentred ? Flow::Even : Flow::Full};
}

// The worst end of a line in a short text, for which smaller letters may be worth it. A long text counts as flawless: it isn't
// made smaller because of one line.
LineEnd flawOf(const Paragraph& paragraph, size_t letterCount) {
    constexpr size_t kName = 12;    // letters of a text that is no more than a name
    constexpr int kFewLetters = 2;  // a last line of no more seems left over
    auto& lines = paragraph.lines();
    bool isShort = lines.size() == 2 || (lines.size() == 3 && letterCount <= kName);
    if (!isShort) return LineEnd::Phrase;

    LineEnd worst = paragraph.worstEnd();
    bool isScrap = lines.back().to - lines.back().from <= kFewLetters;
    // A scrap is as bad as a torn word, unless it is a whole phrase.
    return isScrap && worst != LineEnd::Phrase ? LineEnd::Torn : worst;
}

// A word that is a little too long for its line gets smaller letters rather than being cut or torn. Good ends of lines count more
// than large letters: all sizes are tried before a worse end is allowed.
Paragraph withWholeWords(const std::vector<Letter>& letters, const TextStyle& style, float usual, float room, float minSize = 0) {
    constexpr float kLeast = .7f;  // of the usual size
    float least = std::max(usual * kLeast, minSize);
    for (LineEnd worstAllowed : {LineEnd::Word, LineEnd::Part, LineEnd::Torn})
        for (float size = usual; size >= least; --size) {
            Paragraph paragraph = paragraphOf(letters, style, size, room);
            if (!paragraph.cutsWords() && flawOf(paragraph, letters.size()) <= worstAllowed) return paragraph;
        }
    return paragraphOf(letters, style, usual, room);
}

// Speech fills its box from above, and rather takes a line more than tear a phrase. In English nothing is torn: its lines end at
// spaces.
Paragraph withWholePhrases(const std::vector<Letter>& letters, const TextStyle& style, Vec2 box) {
    bool isSpeech = style.align == TextAlign::UpperLeft;
    if (!isSpeech) return withWholeWords(letters, style, style.size, box.x);

    float width = lineWidth(style, box.x);
    Paragraph large(letters, style.size, width, style.size, Flow::Speech);
    if (large.worstEnd() == LineEnd::Phrase && large.fits(box, spacingOf(style))) return large;

    // Otherwise its letters get as small as whole words need, and whole phrases are kept if there is room for them.
    Paragraph whole = withWholeWords(letters, style, style.size, box.x);
    Paragraph speech(letters, whole.size(), width, style.size, Flow::Speech);
    return speech.fits(box, spacingOf(style)) ? speech : whole;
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
    Paragraph paragraph = style.bestFit ? withWholeWords(letters, style, fittingSize(letters, style, box), box.x, style.minSize)
                                        : withWholePhrases(letters, style, box);

    TextLayout layout;
    layout.fontSize = paragraph.size();
    float squeeze = squeezeFor(letters, style, layout.fontSize, box.x);
    layout.lines = style.clip ? paragraph.linesWithin(box.y, spacingOf(style)) : int(paragraph.lines().size());
    layout.size = {paragraph.width() * squeeze, paragraph.height(spacingOf(style), layout.lines)};

    // Shares of the free room that are left of and above the text. Alignments go from left to right by threes.
    float across = float(int(style.align) % 3) / 2;
    float down = float(int(style.align) / 3) / 2;
    float top = box.y - (box.y - layout.size.y) * down;

    for (int i = 0; i < layout.lines; ++i) {
        const Line& line = paragraph.lines()[size_t(i)];
        float left = (box.x - line.width * squeeze) * across;
        float bottom = top - paragraph.height(spacingOf(style), i + 1);
        float baseline = bottom + line.size * (Font::kBelow + (kLineHeight - 1) / 2);  // half of the line's free height is below
        placeLine(paragraph, letters, line, {left, baseline}, style, squeeze, layout);
    }
    return layout;
}

// Cuts a text that is too long, and ends it in three dots.
std::vector<Letter> cut(std::vector<Letter> letters, const TextStyle& style, float room) {
    float size = style.bestFit ? style.minSize : style.size;
    float width = Paragraph(letters, size, kEndless, style.size).width();
    if (width <= room + kSlack) return letters;
    constexpr bool kRich = true;
    std::vector<Letter> dots = readLetters("...", !kRich, style.style);  // there are no tags
    room -= Paragraph(dots, size, kEndless, style.size).width();
    while (!letters.empty() && Paragraph(letters, size, kEndless, style.size).width() > room + kSlack) letters.pop_back();
    letters.insert(letters.end(), dots.begin(), dots.end());
    return letters;
}

}  // namespace

TextLayout layoutText(std::string_view text, const TextStyle& style, Vec2 box) {
    MeasuredText& known = measured(text, style);
    for (const PastLayout& past : known.layouts)
        if (past.box == box && past.style == style) return past.layout;

    constexpr size_t kKept = 8;  // layouts of each text
    if (known.layouts.size() == kKept) known.layouts.erase(known.layouts.begin());
    TextLayout layout = style.ellipsis ? place(cut(known.letters, style, box.x), style, box) : place(known.letters, style, box);
    return known.layouts.emplace_back(PastLayout{style, box, layout}).layout;
}

// Spaces at the end count, so that the widths of a text's parts add up to that of the whole.
float preferredWidth(std::string_view text, const TextStyle& style) {
    float widest = 0, width = 0;
    for (const Letter& letter : measured(text, style).letters) {
        width = letter.code == '\n' ? 0 : width + letter.advance * (letter.size > 0 ? letter.size : style.size);
        widest = std::max(widest, width);
    }
    return widest;
}

float preferredHeight(std::string_view text, const TextStyle& style, float width) {
    Paragraph paragraph = withWholePhrases(measured(text, style).letters, style, {width, kEndless});
    return paragraph.height(spacingOf(style), int(paragraph.lines().size()));
}

float leastSqueeze() { return gLeastSqueeze; }

void setTextLanguage(std::string_view language) {
    gLeastSqueeze = language.starts_with("en") ? kMinRatioEnglish : kMinRatio;
    gIsJapanese = language.starts_with("ja");
    Font::setLanguage(language);
    gNewer.clear();
    gOlder.clear();
}

}  // namespace engine
