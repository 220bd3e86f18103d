#include "common/JsonReader.h"

#include "engine/Format.h"

#include <gtest/gtest.h>

using namespace RORUR::Common::Json;
using Type = Token::Type;

namespace {

std::string shown(const Token& token) {
    static const char* const signs[] = {"?", "{", "}", "[", "]", "", "", "", "", "null", "End"};
    switch (token.type) {
        case Type::Floating: return "f" + Format::number(token.doubleValue);
        case Type::Integer: return Format::number(token.longValue);
        case Type::String: return "'" + std::string(token.stringValue) + "'";
        case Type::Boolean: return token.boolValue ? "true" : "false";
        default: return signs[int(token.type)];
    }
}

// Up to the end, or to a second failure in a row: that reader would stand still for ever.
std::string tokens(std::string_view text) {
    Reader reader(text);
    std::string all;
    for (int failed = 0; failed < 2;) {
        Token token = reader.GetToken();
        if (token.type == Type::End) break;
        failed = token.type == Type::Invalid ? failed + 1 : 0;
        all += (all.empty() ? "" : " ") + shown(token);
    }
    EXPECT_EQ(reader.IsError(), all.find('?') != all.npos) << text;
    return all;
}

TEST(Json, ReadsTokens) {
    struct { std::string_view text, read; } cases[] = {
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
        {R"("\uD83D!\uD83D\u0041\uDE00")", "'\uFFFD!\uFFFD" "A\uFFFD'"},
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
        std::string want(c.read);
        while (want.ends_with(' ')) want.pop_back();
        EXPECT_EQ(tokens(c.text), want) << c.text;
    }
}

TEST(Json, ConvertsValues) {
    struct { std::string_view text; int64_t whole; double real; bool yes; std::string_view string; } cases[] = {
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
        Token token = Reader(c.text).GetToken();
        EXPECT_EQ(token.GetLong(), c.whole) << c.text;
        EXPECT_EQ(token.GetDouble(), c.real) << c.text;
        EXPECT_EQ(token.GetBool(), c.yes) << c.text;
        EXPECT_EQ(token.GetString(), c.string) << c.text;
    }
    for (std::string_view text : {"{", "}", "[", "]", ""}) {
        Token token = Reader(text).GetToken();
        EXPECT_THROW(token.GetLong(), TypeMismatch) << text;
        EXPECT_THROW(token.GetDouble(), TypeMismatch) << text;
        EXPECT_THROW(token.GetBool(), TypeMismatch) << text;
        EXPECT_THROW(token.GetString(), TypeMismatch) << text;
    }
}

TEST(Json, SkipsOneValue) {
    struct { std::string_view text; std::string_view next; } cases[] = {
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

}  // namespace
