/*
 * Checks text layout by comparing sizes, glyph places, colours and line breaks with values worked
 * out by hand. Layouts come from layoutText, which takes a style and a box; linesOf turns the
 * glyphs back into a string with a bar at each break, so that a whole layout can be compared at
 * once. preferredWidth and preferredHeight are held against the same layouts, since a box made
 * from them must take the text unchanged. The text language and the whole words are set by free
 * functions, outside any style, and hold for the calls that follow.
 */
#include "engine/Text.h"

#include "engine/Format.h"
#include "engine/LineEnds.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;

namespace {

// The lines of a text as set, with "|" between them.
std::string linesOf(const std::string& text, const TextStyle& style, Vec2 box) {
    // A glyph's character is an index into the code points of the whole text, tags included, so
    // the text is split the same way before it is indexed. Bytes would do for ASCII only.
    std::u32string points = Format::codePoints(text);
    std::u32string lines;
    const TextGlyph* before = nullptr;
    TextLayout layout = layoutText(text, style, box);
    for (const TextGlyph& glyph : layout.glyphs) {
        // y grows upwards, so a glyph whose top lies below the bottom of the one before it starts
        // a new line. Spaces and empty lines have no glyphs and leave no trace: "一\n\n二\n" comes
        // out as "一|二".
        if (before && glyph.place.top() < before->place.y) lines += U'|';
        lines += points[size_t(glyph.character)];
        before = &glyph;
    }
    return Format::utf8(lines);
}

constexpr Vec2 kWide = {10000, 10000};

}  // namespace

TEST(Text, hasTheWidthsOfItsFont) {
    TextStyle style{.size = 40};
    // A full-width character is as wide as the font size: six of them at 40 make 240.
    EXPECT_FLOAT_EQ(preferredWidth("日本語です。", style), 240);
    EXPECT_FLOAT_EQ(preferredWidth("伺服器", style), 120);
    EXPECT_LT(preferredWidth("illi", style), preferredWidth("WWWW", style) / 2);
    EXPECT_LT(preferredWidth("AVAVAV", style), 6 * preferredWidth("A", style));
    // The widest line counts, not the sum of the lines: four characters of 40 make 160.
    EXPECT_FLOAT_EQ(preferredWidth("短い\n少し長い\n短い", style), 160);
    // The colour tag adds no width, and the size tag holds for its own character: 40 + 80.
    EXPECT_FLOAT_EQ(preferredWidth("<color=#ff0000>赤</color><size=80>い", style), 120);
    EXPECT_GT(preferredWidth("太い A", {.size = 40, .style = FontStyle::Bold}), preferredWidth("太い A", style));
    // Line breakers measure words with the spaces behind them and add up.
    EXPECT_FLOAT_EQ(preferredWidth("one ", style) + preferredWidth("two", style), preferredWidth("one two", style));
    EXPECT_EQ(preferredWidth("", style), 0);
    EXPECT_EQ(preferredHeight("", style, 100), 0);
}

TEST(Text, breaksLinesWhereReadersExpectIt) {
    // The words are parted by a space. Both turn up below inside longer texts, where no break may
    // cut them.
    setWholeWords("ご確認 紀念幣");
    const struct {
        const char* text;
        float em;
        const char* lines;
    } cases[] = {
        {"選手を売却します。よろしい", 8, "選手を|売却します。|よろしい"},
        {"オファーに応じる監督です。契約金を見ましょう。", 12.4f, "オファーに応じる|監督です。契約金を|見ましょう。"},
        {"來選擇贊助商吧。這裡寫的是簽約後馬上到手的金額。", 17, "來選擇贊助商吧。|這裡寫的是簽約後馬上到手的金額。"},
        {"新しい監督から返事が来ています。", 13, "新しい監督から返事が|来ています。"},
        {"試合終了（再延長）です", 5.1f, "試合終了|（再延長）|です"},
        {"メッセージサーバー", 3, "メッ|セージ|サー|バー"},
        {"クラブ ABCDE", 5, "クラブ|ABCDE"},
        {"記念コイン・銅", 5, "記念|コイン・銅"},
        {"東雲ローヴァーズ", 7, "東雲|ローヴァーズ"},
        {"全2024試合", 2.5f, "全|2024|試合"},
        {"The quick brown fox", 5.5f, "Thequick|brownfox"},
        {"I don’t know", 3, "I|don’t|know"},
        {"Goalkeeper", 3, "Goalk|eeper"},
        {"一\n\n二\n", 9, "一|二"},
        {"一\n二\n", 9, "一|二"},
        {"ご注意\n規約が変わった時は、改めてご確認いただきます。", 21, "ご注意|規約が変わった時は、|改めてご確認いただきます。"},
    };
    // The font size is 10, so c.em is the width of the box in full-width letters: 8 becomes 80
    // units. The alignment is given because centred text, the case further down, is divided into
    // lines of like length instead.
    for (auto& c : cases)
        EXPECT_EQ(linesOf(c.text, {.size = 10, .align = TextAlign::UpperLeft}, {c.em * 10, 500}), c.lines) << c.text;

    EXPECT_EQ(linesOf("次の試合の相手を見る", {.size = 10}, {80, 500}), "次の試合の|相手を見る")
        << "centred lines are equally long";
    EXPECT_EQ(linesOf("選手を売却します。", {.size = 10}, {80, 500}), "選手を|売却します。") << "rather than within a word";
    EXPECT_EQ(linesOf("紀念幣・銅", {.size = 10}, {42, 500}), "紀念幣・|銅") << "rather than within a word";
    EXPECT_EQ(linesOf("超えた分はプレゼントに送られます。", {.size = 10}, {160, 500}), "超えた分はプレゼントに|送られます。");
    EXPECT_EQ(linesOf("大友 海斗、三枝 一輝の連携", {.size = 10}, {100, 500}), "大友海斗、|三枝一輝の連携") << "names stay whole";
    // Here and in the next three cases a word is a little too wide for its box, such as トレーニング
    // with 60 units in 55. The letters shrink so that it stays whole.
    EXPECT_EQ(linesOf("トレーニングノートN", {.size = 10}, {55, 500}), "トレーニング|ノートN");
    EXPECT_EQ(linesOf("プレミアムスカウトチケット", {.size = 10}, {70, 500}), "プレミアム|スカウトチケット");
    EXPECT_EQ(linesOf("スタジアム建設資材", {.size = 10}, {47, 500}), "スタジアム|建設資材") << "in smaller letters";
    EXPECT_EQ(linesOf("ジャイアントキリング", {.size = 10, .align = TextAlign::UpperLeft}, {90, 500}), "ジャイアントキリング");
    // Empty lines count in the layout, also the one after the last line feed, although linesOf
    // can't show them.
    EXPECT_EQ(layoutText("一\n\n二\n", {}, kWide).lines, 4);

    const std::string help = "けがをした選手は資金を使って治療し、出場停止の選手の代わりには控え選手が出場します。";
    TextStyle page{.size = 10, .align = TextAlign::UpperLeft};
    // The 42 letters would go into two lines of 22, but breaking at the pauses takes three.
    // preferredHeight has to count the same breaks, or the box would be a line too low.
    EXPECT_EQ(linesOf(help, page, {220, preferredHeight(help, page, 220)}),
        "けがをした選手は資金を使って治療し、|出場停止の選手の代わりには控え選手が|出場します。")
        << "a box made by measure has room for the pauses";
}

TEST(Text, fitsABoxMadeByMeasure) {
    for (const char* text : {"残り 3 回です。", "The quick brown fox jumps.", "Wave ABC、VAT　伺服器"}) {
        TextStyle style{.size = 27.3f};
        float width = preferredWidth(text, style);
        // The box is exactly as wide as the measured text, and at a size of 27.3 the widths are
        // not whole numbers. A rounding error between measuring and breaking would show as a
        // second line.
        EXPECT_EQ(layoutText(text, style, {width, 100}).lines, 1) << text;
        style.clip = style.bestFit = true;
        style.maxSize = style.size;
        EXPECT_EQ(layoutText(text, style, {width, preferredHeight(text, style, width)}).fontSize, style.size) << text;
    }
    const char* longWord = "The Goalkeepers";
    // A tenth too narrow for the long word, which makes the letters shrink. Measuring must shrink
    // them too, or the two heights below would differ.
    float room = preferredWidth("Goalkeepers", {}) * .9f;
    EXPECT_LT(layoutText(longWord, {}, {room, 500}).fontSize, TextStyle().size);
    EXPECT_EQ(layoutText(longWord, {}, {room, 500}).size.y, preferredHeight(longWord, {}, room));
}

TEST(Text, honoursTagsAndCountsThem) {
    const char* text = "a<color=#ff000080>b<size=60>c<color=lime>d</color></size>e</color> <b><i>f</i></b>";
    TextLayout layout = layoutText(text, {.size = 20, .color = {0, 0, 0, .5f}}, kWide);
    ASSERT_EQ(layout.glyphs.size(), 6);
    auto glyph = [&](int i) { return layout.glyphs[i]; };
    // The index counts the characters of the tags, so it leads back to the right place in the
    // source text.
    EXPECT_EQ(std::string_view(text)[size_t(glyph(5).character)], 'f');
    EXPECT_EQ(glyph(0).color, (Color{0, 0, 0, .5f}));
    // The alphas multiply: 0x80 is about .5, times the .5 of the style gives .25.
    EXPECT_NEAR(glyph(1).color.a, .25f, .01f);  // a faded label fades its tagged parts too
    EXPECT_EQ(glyph(3).color, (Color{0, 1, 0, .5f}));
    // A closing tag brings back the colour around it, here that of the outer tag and not that of
    // the style.
    EXPECT_EQ(glyph(4).color, glyph(1).color);
    EXPECT_EQ(glyph(2).place.height, 60);
    EXPECT_EQ(glyph(4).place.height, 20);
    EXPECT_NE(layoutText("f", {}, kWide).glyphs[0].shape, glyph(5).shape);

    // What is no tag is text; so is everything when tags are off.
    EXPECT_EQ(linesOf("</b>1<2>3 <b=><color=#12>x", {}, kWide), "</b>1<2>3<b=><color=#12>x");
    EXPECT_EQ(linesOf("<b>x</b>", {.rich = false}, kWide), "<b>x</b>");
}

TEST(Text, standsWhereItsAlignmentSays) {
    const Vec2 box = {300, 200};
    for (int align = 0; align < 9; ++align) {
        TextLayout layout = layoutText("上下\n左", {.size = 20, .align = TextAlign(align)}, box);
        Rect first = layout.glyphs[0].place;
        Rect second = layout.glyphs[2].place;
        // The remainder by 3 is the column, from left to right, and the quotient is the row, from
        // top to bottom. With "上下" 40 units wide, the middle column starts at (300 - 40) / 2 =
        // 130, while the shorter second line is placed by its own width at 140.
        float left = float(align % 3) * (box.x - 40) / 2;
        float top = box.y - float(align / 3) * (box.y - layout.size.y) / 2;
        EXPECT_FLOAT_EQ(first.x, left) << align;
        EXPECT_FLOAT_EQ(second.x, float(align % 3) * (box.x - 20) / 2) << align;
        EXPECT_NEAR(first.top() + second.y, 2 * top - layout.size.y, .01f) << align;  // the same room above and below
        EXPECT_LT(second.top(), first.y);
    }
}

TEST(Text, shrinksAndLeavesOutLinesToFit) {
    const std::string text = "所持上限を超えた分は、プレゼントに送ります。";
    TextStyle style{.bestFit = true, .minSize = 10, .maxSize = 40};
    TextLayout layout = layoutText(text, style, {220, 60});
    EXPECT_LT(layout.fontSize, 40);
    EXPECT_LE(layout.size.y, 60.1f);
    // One unit larger would already be too high, so the size found is the largest that fits, to
    // within one unit.
    EXPECT_GT(preferredHeight(text, {.size = layout.fontSize + 1}, 220), 60);
    EXPECT_EQ(layoutText("短い", style, {220, 60}).fontSize, 40);
    TextStyle name{.align = TextAlign::MiddleLeft, .bestFit = true, .minSize = 16, .maxSize = 24};
    // In one line the eight letters would have to be smaller than 16. Two lines of four would
    // allow larger letters, but the break belongs between the words, where six letters in 105
    // units leave at most 17.5.
    EXPECT_EQ(linesOf("朝霧ファルコンズ", name, {105, 52}), "朝霧|ファルコンズ") << "rather than larger letters";
    EXPECT_EQ(linesOf("ホームユニフォーム", name, {105, 52}), "ホーム|ユニフォーム");
    // When even the smallest size overflows, the search stops at minSize.
    EXPECT_EQ(layoutText(text, style, {20, 20}).fontSize, 10);
    EXPECT_LT(layoutText("Goalkeeper", style, {100, 500}).fontSize, 25);  // no word is cut for it
    float width = preferredWidth("Goalkeeper", {.size = 20});
    // Also without bestFit a word that is only a little too wide shrinks instead of being cut. In
    // a box of 3 em, in the cases further up, the same word is cut in two.
    EXPECT_EQ(layoutText("Goalkeeper", {.size = 20}, {width * .9f, 500}).lines, 1);
    auto letters = layoutText("Goalkeeper <size=10>a</size>", {.size = 20}, {width * .9f, 500}).glyphs;
    EXPECT_FLOAT_EQ(letters.last().place.height * 2, letters[0].place.height) << "the small print shrinks too";

    TextStyle clipped{.size = 20, .clip = true};
    EXPECT_EQ(linesOf("一\n二\n三", clipped, {100, 60}), "一|二");
    // The first line is kept even if the box is too low for it, so clipping never leaves a text
    // empty here.
    EXPECT_EQ(linesOf("一\n二", clipped, {100, 5}), "一");
    EXPECT_EQ(linesOf("一\n二\n三", {.size = 20, .lineSpacing = 2, .clip = true}, {100, 60}), "一");
}

TEST(Text, squeezesALineToSpareABreak) {
    TextStyle style{.size = 20, .align = TextAlign::MiddleLeft, .fitWidth = true, .useMinRatio = true};
    TextLayout layout = layoutText("十文字で書かれた名前", style, {160, 50});
    EXPECT_EQ(layout.lines, 1);
    EXPECT_FLOAT_EQ(layout.size.x, 160);
    // Ten letters of 20 are pressed from 200 into 160 units, 16 for each, so the last one starts
    // at 9 * 16 = 144.
    EXPECT_FLOAT_EQ(layout.glyphs[9].place.x, 144);
    // Measuring knows of the squeeze as well: the height is that of a single line.
    EXPECT_EQ(preferredHeight("十文字で書かれた名前", style, 160), preferredHeight("十", style, 160));
    EXPECT_FLOAT_EQ(layoutText("短い", style, {160, 50}).size.x, 40);

    auto widthIn = [&](float room) { return layoutText("十文字で書かれた名前", style, {room, 80}).size.x; };
    // The squeeze stops at .7 of the natural 200 units, even though the line then sticks out of
    // its 100. For English the limit is .65, which gives 130.
    EXPECT_FLOAT_EQ(widthIn(100), 140) << "narrower would not be read";
    engine::setTextLanguage("en-US");
    EXPECT_FLOAT_EQ(widthIn(100), 130);

    style.useMinRatio = false;
    EXPECT_FLOAT_EQ(widthIn(100), 100);
    style.extendWidth = true;
    EXPECT_FLOAT_EQ(widthIn(400), 400);
}

TEST(Text, endsInDotsWhereItsBoxDoes) {
    TextStyle style{.size = 20, .ellipsis = true};
    EXPECT_EQ(linesOf("短い", style, {100, 50}), "短い");
    TextLayout layout = layoutText("十文字で<b>書かれた</b>名前", style, {130, 50});
    EXPECT_EQ(layout.lines, 1);
    EXPECT_LE(layout.size.x, 130);
    // Five letters take 100 of the 130 units, and a sixth would leave too little for the dots. The
    // three dots are glyphs of their own, and the cut falls inside the bold tag.
    EXPECT_EQ(layout.glyphs.size(), 5 + 3);
    // With no room for a single letter the dots are still drawn, wider than the box.
    EXPECT_EQ(layoutText("長い", style, {1, 50}).glyphs.size(), 3);
}

TEST(Text, carriesIcons) {
    TextStyle style{.size = 20, .align = TextAlign::MiddleLeft};
    TextLayout layout = layoutText("[cus icon=icon_coin] 500[cus color=red]円[cus color=end]。", style, kWide);
    // The icon is one glyph, followed by three digits, 円 and the full stop; the space has none.
    ASSERT_EQ(layout.glyphs.size(), 6);
    EXPECT_GT(layout.glyphs[0].place.width, 15);
    EXPECT_EQ(layout.glyphs[4].color, Color::hex(0xFF0000));
    EXPECT_EQ(layout.glyphs[5].color, style.color);
    EXPECT_GT(preferredWidth("[cus icon=icon_coin]", style), 15);
    TextLayout red = layoutText("<color=#FF0000>[cus icon=icon_coin]</color>", style, kWide);
    EXPECT_EQ(red.glyphs[0].color, Color::hex(0xFF0000)) << "the colour around an icon holds over its own";
    for (const char* text : {"[cus color=nobody]", "[arg 1]", "[cus icon=x", "[cus x=y]"})
        EXPECT_EQ(linesOf(text, style, kWide), std::string(String(text).replace(" ", ""))) << "it is no keyword";
}

TEST(Text, drawsTheLettersOfEuropeanNames) {
    // No font has the first one, which is a box. Any other that were missing would have its shape, or that of the plain letter.
    const std::string letters =
        "กAaCcDdEeGgIiLlNnOoRrSsTtUuWwZzĄąĆćČčĎďĘęĚěĞğİıŁłŃńŇňŐőŘřŚśŞşȘșŠšŤťȚțŮůŰűŴŵŹźŻżŽžẞƏəІіЇїЄєҐґЖжЂђΏώΩωՀհქ";
    for (FontStyle style : {FontStyle::Normal, FontStyle::Bold, FontStyle::BoldAndItalic}) {
        // Two letters with the same shape make the set smaller than the text, so one comparison
        // covers all the letters of a style.
        std::set<uint32_t> shapes;
        for (const TextGlyph& glyph : layoutText(letters, {.style = style}, kWide).glyphs) shapes.insert(glyph.shape);
        EXPECT_EQ(shapes.size(), Format::codePoints(letters).size());
    }
}

TEST(Text, drawsHanCharactersAsTheLanguageDoes) {
    auto shapes = [](const char* language) {
        setTextLanguage(language);
        std::vector<uint32_t> all;
        for (const TextGlyph& glyph : layoutText("骨直A", {}, kWide).glyphs) all.push_back(glyph.shape);
        return all;
    };
    auto japanese = shapes("ja-JP");
    auto chinese = shapes("zh-TW");
    // The same code point has another shape in each language, whereas the Latin letter, at index
    // 2, is shared. English text takes the Japanese shapes.
    EXPECT_NE(japanese[0], chinese[0]);
    EXPECT_EQ(japanese[2], chinese[2]);
    EXPECT_EQ(japanese, shapes("en-US"));
}
