/*
 * Checks JSON reading at three levels: the token reader, the conversion of single tokens, and the
 * Data tree. The shown() overloads turn tokens and trees into short strings, so that one table row
 * describes a whole result. The reader ignores misplaced punctuation and can go on after a bad
 * token, while a tree needs a well-formed value or is not made at all.
 */
#include "common/JsonData.h"
#include "engine/Format.h"

#include <gtest/gtest.h>

using namespace RORUR::Common::Json;
namespace {

namespace Json = RORUR::Common::Json;

std::string shown(const Token& token) {
    // Indexed by the number of the token type, so the order must follow the enum. The four empty
    // entries belong to the types that have their own case.
    static const char* const signs[] = {"?", "{", "}", "[", "]", "", "", "", "", "null", "End"};
    switch (token.type) {
        // The f keeps floating numbers apart from integers, since both may print the same digits.
        case Token::Type::Floating: return "f" + Format::number(token.doubleValue);
        case Token::Type::Integer: return Format::number(token.longValue);
        case Token::Type::String: return "'" + std::string(token.stringValue) + "'";
        case Token::Type::Boolean: return token.boolValue ? "true" : "false";
        default: return signs[int(token.type)];
    }
}

// Up to the end, or to a second failure in a row: that reader would stand still for ever.
std::string tokens(std::string_view text) {
    Reader reader(text);
    std::string all;
    for (int failed = 0; failed < 2;) {
        Token token = reader.GetToken();
        if (token.type == Token::Type::End) break;
        // Any good token resets the count, so a single failure such as the one in "1e5 3" still
        // lets the 3 be read.
        failed = token.type == Token::Type::Invalid ? failed + 1 : 0;
        all += (all.empty() ? "" : " ") + shown(token);
    }
    // The error state stays set even when good tokens follow the bad one.
    EXPECT_EQ(reader.IsError(), all.find('?') != all.npos) << text;
    return all;
}

// An exponent needs a decimal point: 1.0e5 is a number, 1e5 is not. Integers beyond 64 bits fail
// instead of wrapping. Half a surrogate pair becomes U+FFFD. Single quotes give the code of a
// character as an integer, 65 for A; several characters give the last one, and none gives 0.
TEST(Json, readsTokens) {
    struct {
        std::string_view text, read;
    } cases[] = {
        {R"({"a":1,"b":[2,3.5],"c":"x\u0041"})", "{ 'a' 1 'b' [ 2 f3.5 ] 'c' 'xA' }"},
        {R"({"a" 1 "b" 2})", "{ 'a' 1 'b' 2 }"},
        {",:[,,]:", "[ ]"},
        {"-0.5 10 1.0e5 -7 007", "f-0.5 10 f1e+05 -7 7"},
        {"1e5 3", "? 3"},
        {"- 1", "? 1"},
        {"1.2.3 4-5 6", "? ? "},
        {"9223372036854775807 -9223372036854775808", "9223372036854775807 -9223372036854775808"},
        {"9223372036854775808 1", "? 1"},
        {R"("\"\/\\\b\f\n\r\t")", "'\"/\\\b\f\n\r\t'"},
        {R"("\uD83D\uDE00\u9078")", "'😀選'"},
        {R"("\uD83D!\uD83D\u0041\uDE00")",
            "'\uFFFD!\uFFFD"
            "A\uFFFD'"},
        {R"("a\qb")", "? ?"},
        {R"("\ug000")", "? ?"},
        {R"("open)", "?"},
        {R"("open\)", "?"},
        {"\"a\nb\"", "'a\nb'"},
        {R"('A' '\n' '' 'xyz' '選')", "65 10 0 122 36984"},
        {"'A", "?"},
        {"true false null", "true false null"},
        {"nullx", "null ? ?"},
        {"nul", "? ?"},
        {"True", "? ?"},
        {"\xEF\xBB\xBF[]", "[ ]"},
        {" // 1\n 2 /* 3 \n */ 4 /**/ /* 5", "2 4"},
        {"// only", ""},
        {"1 / 2", "1 ? ?"},
        {"<html>", "? ?"},
        {"", ""},
    };

    for (auto& c : cases) {
        // Joined tokens never end in a space, so one in the expected text must go before the
        // comparison.
        std::string want(c.read);
        while (want.ends_with(' ')) want.pop_back();
        EXPECT_EQ(tokens(c.text), want) << c.text;
    }
}

// Reals are cut toward zero, and 1.0e300, too big for an integer, gives 0. A string counts as an
// integer only if it holds a whole one, so "2.5" is 0 as long but 2.5 as double. As a bool, a
// string is true for the word true in any case, with spaces around it allowed, and "12" is not. An
// invalid token yields 0, false and the empty string.
TEST(Json, convertsValues) {
    struct {
        std::string_view text;
        int64_t whole;
        double real;
        bool yes;
        std::string_view string;
    } cases[] = {
        {"12", 12, 12, true, "12"},
        {"3.9", 3, 3.9, true, "3.9"},
        {"-3.9", -3, -3.9, true, "-3.9"},
        {"1.0e300", 0, 1e300, true, "1e+300"},
        {R"(" +12 ")", 12, 12, false, " +12 "},
        {R"("2.5")", 0, 2.5, false, "2.5"},
        {R"("x")", 0, 0, false, "x"},
        {R"(" TRUE ")", 0, 0, true, " TRUE "},
        {"true", 1, 1, true, "true"},
        {"false", 0, 0, false, "false"},
        {"null", 0, 0, false, "null"},
        {"?", 0, 0, false, ""},
    };

    for (auto& c : cases) {
        // The reader is gone after this line, so the token must stay usable without it.
        Token token = Reader(c.text).GetToken();
        EXPECT_EQ(token.GetLong(), c.whole) << c.text;
        EXPECT_EQ(token.GetDouble(), c.real) << c.text;
        EXPECT_EQ(token.GetBool(), c.yes) << c.text;
        EXPECT_EQ(token.GetString(), c.string) << c.text;
    }

    // Brackets and the end of the text have no value at all, so each getter throws, unlike for an
    // invalid token.
    for (std::string_view text : {"{", "}", "[", "]", ""}) {
        Token token = Reader(text).GetToken();
        EXPECT_THROW(token.GetLong(), TypeMismatch) << text;
        EXPECT_THROW(token.GetDouble(), TypeMismatch) << text;
        EXPECT_THROW(token.GetBool(), TypeMismatch) << text;
        EXPECT_THROW(token.GetString(), TypeMismatch) << text;
    }
}

// One call passes a whole nested value, leaving 5 as the next token. An unclosed value runs to the
// end.
TEST(Json, skipsOneValue) {
    struct {
        std::string_view text;
        std::string_view next;
    } cases[] = {
        {R"({"x":{"y":[1,{"z":2}]}} 5)", "5"},
        {"[[],[[]]] 5", "5"},
        {"4 5", "5"},
        {R"({"x":[1,)", "End"},
        {"[1,?]", "?"},
    };

    for (auto& c : cases) {
        Reader reader(c.text);
        reader.SkipValue();
        EXPECT_EQ(shown(reader.GetToken()), c.next) << c.text;
    }
}

std::string shown(const Ref<Data>& node) {
    if (!node) return "none";
    std::string all;
    switch (node->JsonType()) {
        case Json::Type::Dictionary:
            for (auto& [key, child] : node->Dict()) all += (all.empty() ? "" : " ") + std::string(key) + ":" + shown(child);
            return "{" + all + "}";
        case Json::Type::Array:
            for (auto& child : node->List()) all += (all.empty() ? "" : " ") + shown(child);
            return "[" + all + "]";
        case Json::Type::Invalid: return "?";
        default: return shown(node->Scalar());
    }
}

// Commas and colons, which the reader alone skips over, are checked here, though one comma before
// a closing bracket is allowed. The last of two equal keys wins. Text after the first value is not
// looked at, so "1 2" gives 1. A hundred thousand open brackets must give none without exhausting
// the stack.
TEST(JsonData, isMadeOfWholeTextsOnly) {
    struct {
        std::string text, tree;
    } cases[] = {
        {R"({"a":[1,2.5,"x",true,null],"b":{}})", "{a:[1 f2.5 'x' true ?] b:{}}"},
        {R"({"a":1,"a":2,})", "{a:2}"},
        {" /**/ [ 1 , 2 , ] ", "[1 2]"},
        {"1 2", "1"},
        {"\xEF\xBB\xBF[]", "[]"},
        {"", "none"},
        {R"({"a":1 "b":2})", "none"},
        {R"({"a" 1})", "none"},
        {"{1:1}", "none"},
        {"{,}", "none"},
        {"[1 2]", "none"},
        {"[,]", "none"},
        {"[1,,2]", "none"},
        {",1", "none"},
        {"[1e5]", "none"},
        {"[[1}", "none"},
        {R"({"a":[1,{"b":)", "none"},
        {std::string(100'000, '['), "none"},
        {"<html>", "none"},
    };

    for (auto& c : cases) EXPECT_EQ(shown(Data::CreateFromJsonText(c.text)), c.tree) << c.text.substr(0, 100);
}

// A new node is invalid and takes its type from its first use: a key makes it a dictionary, an
// index an array.
TEST(JsonData, becomesWhatItIsUsedAs) {
    auto node = New<Data>();
    EXPECT_TRUE(Data::IsNullOrInvalid(node));
    // Find only looks, while the index operator below creates the missing child.
    EXPECT_FALSE(node->Find("k"));
    EXPECT_EQ(node->Count(), 0);

    (*node)["k"];
    EXPECT_EQ(shown(node), "{k:?}");
    (*(*node)["k"])[2]->SetString("x");
    // Writing to index 2 fills places 0 and 1 with invalid nodes.
    EXPECT_EQ(shown(node), "{k:[? ? 'x']}");

    node->Add("n", New<Data>());
    node->Find("n")->SetLong(5).SetDouble(0.5);
    EXPECT_EQ(shown(node->Pickout("n")), "f0.5");
    // Pickout took "n" out of the dictionary, leaving "k".
    EXPECT_EQ(node->Count(), 1);
    EXPECT_THROW(node->List(), TypeMismatch);
    EXPECT_THROW(node->GetLong(), TypeMismatch);
    EXPECT_EQ(New<Data>()->SetString("12").GetLong(), 12);
    EXPECT_EQ(New<Data>()->SetNull().GetString(), "null");
    EXPECT_EQ(New<Data>()->GetString(), "");
}

}  // namespace
