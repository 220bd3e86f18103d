/*
 * Pins down the rules that the engine's basic value types keep: none against empty, sharing
 * against copying, the order of walking, what a box gives back, how callbacks add and drop
 * targets, and how numbers turn into text. Each test makes its own values and leaves nothing
 * behind for the next. The constness of the two global containers is proved while compiling,
 * before a test runs.
 */
#include "engine/engine.h"

#include <gtest/gtest.h>

namespace {

struct Record : Object {
    int id = 0;
    Array<int> list;
};
struct Special : Record {};

// The using line makes endLife public, so a test can end a listener that its own Ref still holds
// and see how a callback treats it.
struct Listener : Object {
    std::string heard;
    void OnTap(int n) { heard += "tap" + std::to_string(n) + " "; }
    using Object::endLife;
};

// Whoever gets a const array or map can't change what is in it.
const Array<int> kArray;
const Map<int, int> kMap;
template <class... Given>
constexpr bool areConst = (std::is_const_v<std::remove_reference_t<Given>> && ...);
// decltype names a type without running the expression, so [0] and last() on a none array throw
// nothing here.
static_assert(areConst<decltype(kArray[0]), decltype(kArray.last()), decltype(*kArray.begin()), decltype(*kArray.data()),
    decltype(*kArray.find(0)), decltype(*kMap.find(0)), decltype(*kMap.begin())>);

}  // namespace

TEST(Values, noneIsNotEmpty) {
    String none, empty = "";
    EXPECT_FALSE(none == empty);
    EXPECT_TRUE(none.empty() && empty.empty());
    EXPECT_EQ(none + "a", "a");
    Array<int> nothing, no(0);
    EXPECT_TRUE(nothing.isNone());
    EXPECT_FALSE(no.isNone());
    for (int i : nothing) FAIL() << i;
    EXPECT_THROW((void)Ref<Record>()->id, NoneError);
    EXPECT_THROW(no[0], NoneError);
    EXPECT_EQ(no.get(-1), 0);
}

TEST(Values, arraysShareAndCopy) {
    Array<String> a = {"c", "a", "b"};
    Array<String> same = a;
    Array<String> other = a.copy();
    // Traced: c,a,b gets d, then z in front, which makes z,c,a,b,d, and removeAt(1) takes c. The
    // copy sees none of it.
    same.add("d");
    a.insert(0, "z");
    a.removeAt(1);
    EXPECT_EQ(String::join(",", same), "z,a,b,d");
    EXPECT_EQ(String::join(",", other.sorted()), "a,b,c");
    EXPECT_EQ(String("a,,b").split(",").size(), 3);
    Array<std::string> texts;
    // Inserting in the middle leaves the lengths as 1, 3, 5 up to 99 and then 98 down to 0, so
    // texts[0] is one x. The second number of removeAt is a count: 50 go, 50 stay.
    for (int i = 0; i < 100; ++i) texts.insert(i / 2, std::string(size_t(i), 'x'));
    texts.removeAt(10, 50);
    EXPECT_EQ(texts.size(), 50);
    EXPECT_EQ(texts[0], "x");
}

TEST(Values, mapsAreWalkedInInsertionOrderAndReuseTheLastPlace) {
    Map<String, int> map;
    for (int i = 0; i < 5; ++i) map[String(std::string(1, char('a' + i)))] = i;
    map.remove("b");
    map.remove("d");
    // d was removed last, so x takes its place between c and e; the place of b stays free.
    map["x"] = 7;
    std::string walked;
    for (auto& [key, value] : map) walked += std::string(key) + std::to_string(value);
    EXPECT_EQ(walked, "a0c2x7e4");
    EXPECT_FALSE(map.insert("a", 3));
    EXPECT_EQ(map.get("q", -1), -1);

    Map<int, int> many;
    for (int i = 0; i < 10'000; ++i) many[i * 7] = i;
    for (int i = 0; i < 10'000; i += 2) EXPECT_TRUE(many.remove(i * 7));
    EXPECT_EQ(many.size(), 5'000);
    EXPECT_EQ(many.get(7 * 4999), 4999);
}

TEST(Values, boxesGiveBackWhatFits) {
    enum class Kind : uint8_t { A, B };
    EXPECT_EQ(Box(Kind::B).get<int>(), 1);
    EXPECT_EQ(Box(1).get<Kind>(), Kind::B);
    EXPECT_FALSE(Box(300).get<Kind>());
    EXPECT_FALSE(Box("text").get<int>());
    EXPECT_EQ(Box("text").get<String>(), "text");
    Ref<Special> special = New<Special>();
    EXPECT_EQ(Box(special).get<Record>(), special);
    EXPECT_FALSE(Box(New<Record>()).get<Special>());
    EXPECT_EQ(Box(Array<int>{4}).get<Array<int>>().size(), 1);
    EXPECT_FALSE(Box(Ref<Record>()));
}

TEST(Values, callbacksKeepTheirRules) {
    auto a = New<Listener>();
    auto b = New<Listener>();
    Callback<int> call = bind(a.get(), &Listener::OnTap);
    call += bind(b.get(), &Listener::OnTap);
    call += bind(b.get(), [l = b.get()] { l->heard += "plain "; });
    call(1);
    EXPECT_EQ(a->heard, "tap1 ");
    EXPECT_EQ(b->heard, "tap1 plain ");

    call -= bind(b.get(), &Listener::OnTap);
    call(2);
    EXPECT_EQ(b->heard, "tap1 plain plain ");
    // A target added while it fires waits for the next time; one that is gone is skipped.
    call = bind(a.get(), [&call, b] { call += bind(b.get(), &Listener::OnTap); });
    b->heard.clear();
    call(3);
    EXPECT_EQ(b->heard, "");

    // This call adds b's target a second time, but the new one waits again, so tap4 is heard once.
    call(4);
    EXPECT_EQ(b->heard, "tap4 ");
    a->endLife();
    b->endLife();
    EXPECT_FALSE(call);

    call(5);
    EXPECT_EQ(b->heard, "tap4 ");
    Query<int, int> twice = [](int n) { return n * 2; };
    EXPECT_EQ(twice(4), 8);
}

TEST(Values, numbersBecomeTextTheSameEverywhere) {
    // F1 rounds the half in 2.25 away from zero. An empty part for negative numbers or for zero
    // falls back to the first part: -5 under {0:0;;none} stays -5, and 0 under {0:+#;-#;} gives a
    // bare +, as # writes no digit for zero.
    struct {
        const char* form;
        Format::Argument value;
        const char* text;
    } cases[] = {
        {"{0}", 0.1f, "0.1"},
        {"{0:N0}", 1234567, "1,234,567"},
        {"{0:N0}", -1234, "-1,234"},
        {"{0:D7}", 42, "0000042"},
        {"{0:X2}", 10, "0A"},
        {"{0:X2}", 10., "0A"},
        {"{0:F1}", 2.25, "2.3"},
        {"{0:0.00}", 3.14159, "3.14"},
        {"{0:+#;-#;}", 5, "+5"},
        {"{0:+#;-#;}", 0, "+"},
        {"{0:+#;-#;}", -5, "-5"},
        {"{0:0;;none}", -5, "-5"},
        {"{0:0;;none}", 0, "none"},
        {"{0:#,0}", 1e6, "1,000,000"},
        {"{0:0.#}", 2.0, "2"},
        {"{0,4}|", 7, "   7|"},
        {"{{{0}}}", "x", "{x}"},
        {"{0:P0}", 0.5, "50%"},
        {"{0:F0}", 9.5, "10"},
        {"{0:0%}", .25, "25%"},
    };
    for (auto& c : cases) EXPECT_EQ(Format::tryText(c.form, {c.value}), c.text) << c.form;

    EXPECT_FALSE(Format::tryText("{1}", {1}));
    EXPECT_FALSE(Format::tryText("{0", {1}));
    EXPECT_EQ(Format::toWhole(" +12 "), 12);
    EXPECT_FALSE(Format::toWhole("12a"));
    EXPECT_EQ(Format::utf8(Format::codePoints("日本\xFF語")), "日本\uFFFD語");
    // The four bytes would make U+110000, one past the last code point U+10FFFF; together they
    // become a single U+FFFD.
    EXPECT_EQ(Format::utf8(Format::codePoints("\xF4\x90\x80\x80語")), "\uFFFD語") << "beyond the last character";
}
