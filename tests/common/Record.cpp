/*
 * Checks records whose tables of field names, offsets and kinds let shared code write, read and
 * copy them as JSON or MessagePack. Sample derives from Base and covers the kinds, while Other has
 * a field that clashes with one of Base. Most tests fill a Sample or read into a new one and then
 * compare its JSON text. Rows of input and outcome fix the reading rules, and an outcome may be
 * the text of an error.
 */
#include "common/JsonData.h"
#include "common/RecordBinary.h"
#include "common/RecordJson.h"
#include "tests/Log.h"

#include <gtest/gtest.h>

#include <limits>

#pragma clang diagnostic ignored "-Winvalid-offsetof"

using namespace std::literals;
using wire::Kind;

namespace {

// Declared ahead because GetTable needs them inside the structs, and the fields of Sample refer to
// Sample's own table.
extern const wire::Table kBase, kSample;

struct Base : wire::Record {
    int id = 0;
    // Being virtual, this finds the table of the actual record even behind a reference to its
    // base.
    const wire::Table& GetTable() const override { return kBase; }
};

// One field of every kind.
struct Sample : Base {
    bool flag = false;
    uint8_t byte = 0;
    int8_t sbyte = 0;
    int16_t small = 0;
    int64_t big = 0;
    float single = 0;
    double real = 0, sec = 0, msec = 0;
    String text;
    Ref<Sample> child;
    Array<int> ints;
    Array<String> texts;
    Array<Ref<Sample>> list;
    Array<Array<Ref<Sample>>> lists;
    Array<Array<Array<int64_t>>> deep;
    Array<int16_t> smalls;
    // Marked in the table so that JSON neither writes nor reads it, while the binary form carries
    // it.
    int secret = 0;
    const wire::Table& GetTable() const override { return kSample; }
};

// The empty entry ends the list.
const wire::Field kBaseFields[] = {{"id", offsetof(Base, id), Kind::Int}, {}};
const wire::Table kBase = {"Base", nullptr, kBaseFields, []() -> wire::Record* { return new Base; }};
// After name, offset and kind come the array depth, the table of a nested record and the mark that
// hides a field from JSON. The order matters: JSON is written in it, and binary lists are matched
// to it by position, with the fields of the base first.
const wire::Field kSampleFields[] = {{"flag", offsetof(Sample, flag), Kind::Bool}, {"byte", offsetof(Sample, byte), Kind::Byte},
    {"sbyte", offsetof(Sample, sbyte), Kind::SByte}, {"small", offsetof(Sample, small), Kind::Short},
    {"big", offsetof(Sample, big), Kind::Long}, {"single", offsetof(Sample, single), Kind::Float},
    {"real", offsetof(Sample, real), Kind::Double}, {"sec", offsetof(Sample, sec), Kind::Sec},
    {"msec", offsetof(Sample, msec), Kind::Msec}, {"text", offsetof(Sample, text), Kind::Text},
    {"child", offsetof(Sample, child), Kind::Record, 0, &kSample}, {"ints", offsetof(Sample, ints), Kind::Int, 1},
    {"texts", offsetof(Sample, texts), Kind::Text, 1}, {"list", offsetof(Sample, list), Kind::Record, 1, &kSample},
    {"lists", offsetof(Sample, lists), Kind::Record, 2, &kSample}, {"deep", offsetof(Sample, deep), Kind::Long, 3},
    {"smalls", offsetof(Sample, smalls), Kind::Short, 1}, {"secret", offsetof(Sample, secret), Kind::Int, 0, nullptr, true}, {}};
const wire::Table kSample = {"Sample", &kBase, kSampleFields, []() -> wire::Record* { return new Sample; }};

// Has a field of that name, but with another type.
struct Other : wire::Record {
    String id;
    const wire::Table& GetTable() const override;
};
const wire::Field kOtherFields[] = {{"id", offsetof(Other, id), Kind::Text}, {}};
const wire::Table kOther = {"Other", nullptr, kOtherFields, []() -> wire::Record* { return new Other; }};
const wire::Table& Other::GetTable() const { return kOther; }

// Uses limits and awkward values: the smallest integers, a string with a quote, a backslash and
// control characters, a null inside a list, and arrays of length 0, which must stay distinct from
// arrays that are none.
Ref<Sample> full() {
    auto sample = New<Sample>();
    sample->id = -7;
    sample->flag = true;
    sample->byte = 255;
    sample->sbyte = -128;
    sample->small = -32768;
    sample->big = std::numeric_limits<int64_t>::min();
    sample->single = 0.1f;
    sample->real = 1e300;
    sample->sec = 1700000000;
    sample->msec = 1700000000.123;
    sample->text = "\"選\\\n\x01";

    sample->child = New<Sample>();
    sample->ints = {1, -2};
    sample->texts = {"", "a"};
    sample->list = {New<Sample>(), nullptr};
    sample->lists = {{New<Sample>()}, Array<Ref<Sample>>(0)};
    sample->deep = {{{1, 2}, {3}}, {{}}};
    sample->smalls = {-1, 300, 2, 3, 4, 5};
    sample->list[0]->ints = Array<int>(0);
    return sample;
}

// Flags are written as 1, and msec as whole milliseconds, so 1700000000.123 becomes 1700000000123.
// The real is written as 1.0e+300 because the JSON reader refuses an exponent without a decimal
// point.
TEST(Record, writesWhatReadsBackTheSame) {
    std::string text = wire::toJson(*full());
    EXPECT_TRUE(text.starts_with(
        R"({"id":-7,"flag":1,"byte":255,"sbyte":-128,"small":-32768,"big":-9223372036854775808,"single":0.1,"real":1.0e+300,)"
        R"("sec":1700000000,"msec":1700000000123,"text":"\"選\\\u000a\u0001","child":{"id":0,)"))
        << text;
    EXPECT_TRUE(text.ends_with(R"("deep":[[[1,2],[3]],[[]]],"smalls":[-1,300,2,3,4,5]})")) << text;
    auto read = wire::fromJson<Sample>(text);
    EXPECT_EQ(wire::toJson(*read), text);
    EXPECT_EQ(read->msec, 1700000000.123);
    EXPECT_EQ(read->list.size(), 2);
    EXPECT_FALSE(read->list[1]);
    // An array of length 0 is written as [] and comes back set, while one that is none comes back
    // none.
    EXPECT_TRUE(read->list[0]->ints);
    EXPECT_FALSE(read->child->ints);
}

// What is set in a new record, without what stays 0 or none; or how the reading failed.
template <class F>
std::string set(F read) {
    try {
        auto sample = New<Sample>();
        read(*sample);
        std::string text = wire::toJson(*sample);

        // Cuts every zero field, also inside nested records. The search compares only the first
        // digit, so a row must not expect one of these fields to hold a value like 0.5.
        for (std::string_view zero : {"id", "flag", "byte", "sbyte", "small", "big", "single", "real", "sec", "msec"})
            for (std::string part = "\"" + std::string(zero) + "\":0"; text.find(part) != text.npos;) {
                size_t at = text.find(part);
                size_t end = at + part.size();
                // The comma behind the field goes too. If the field was the last one, the comma
                // before it remains and is removed by the loop below.
                text.erase(at, end - at + (text[end] == ','));
            }
        while (text.find(",}") != text.npos) text.erase(text.find(",}"), 1);
        return text;
    } catch (const std::runtime_error& error) {
        return error.what();
    }
}

TEST(Record, readsByItsRules) {
    // Nesting this deep must end in the ordinary error and not in an exhausted stack.
    std::string bad = "Json Type Mismatch", tooDeep;
    for (int i = 0; i < 100'000; ++i) tooDeep += R"({"child":)";

    // Numbers too big for a field keep their low bits: 4294967297 is 2^32 + 1 and gives 1, as does
    // 257 for a byte. Names must match in case, unknown members are skipped with all they contain,
    // and the last duplicate wins. A null becomes the text "null" in a string but none for a
    // child. A list of records keeps a null place for an unfit item, whereas nested number lists
    // drop it. A scalar where a list belongs leaves the field alone, but an object or list where a
    // scalar belongs is an error.
    struct {
        std::string text, read;
    } cases[] = {
        {"{}", "{}"},
        {R"("small":5,"id":1})", R"({"id":1,"small":5})"},  // begun after the brace
        {R"({"big":3.9})", R"({"big":3})"},
        {R"({"big":-3.9})", R"({"big":-3})"},
        {R"({"id":"42","big":"x","small":true,"byte":null})", R"({"id":42,"small":1})"},
        {R"({"id":4294967297,"byte":257,"flag":2})", R"({"id":1,"flag":1,"byte":1})"},
        {R"({"text":null,"texts":[null,12,"a"]})", R"({"text":"null","texts":["null","12","a"]})"},
        {R"({"id":1e5,"ints":[1e5,2],"small":3})", R"({"small":3,"ints":[0,2]})"},
        {R"({"x":{"id":5,"y":[1,{"id":2}]},"id":1,"":6,"ID":3,"secret":4})", R"({"id":1})"},
        {R"({"id":1,"id":2,"ints":[1],"ints":[2,3]})", R"({"id":2,"ints":[2,3]})"},
        {R"({"ints":[],"texts":null,"list":7,"id":1})", R"({"id":1,"ints":[]})"},
        {R"({"ints":{"id":5,"a":[]},"id":1})", R"({"id":1})"},
        {R"({"child":null,"id":1})", R"({"id":1})"},
        {R"({"child":{},"id":1})", R"({"id":1,"child":{}})"},
        {R"({"child":[{"id":5}],"id":1})", R"({"id":1})"},
        {R"({"list":[{"id":1},null,{"ints":[1]},[{}]]})", R"({"list":[{"id":1},null,{"ints":[1]},null]})"},
        {R"({"deep":[[[1,2]],null,[null,[3],4],{"a":[1]}]})", R"({"deep":[[[1,2]],[[3]]]})"},
        {R"({"id":1} and more)", R"({"id":1})"},
        {R"({"id":{}})", bad},
        {R"({"id":[1]})", bad},
        {R"({"text":{}})", bad},
        {R"({"ints":[1,[2]]})", bad},
        {R"({"ints":[1,?]})", bad},
        {R"({"list":[?]})", bad},
        {R"({"lists":[?]})", bad},
        {R"({"id":?})", bad},
        {R"({"x":?})", bad},
        {R"({"text":"\q","id":1})", bad},
        {"", bad},
        {"null", bad},
        {"[{}]", bad},
        {"<html><body>502</body></html>", bad},
        {tooDeep, bad},
    };
    for (auto& c : cases) EXPECT_EQ(set([&](Sample& to) { wire::readJson(c.text, to); }), c.read) << c.text.substr(0, 200);
}

TEST(Record, refusesEveryCutText) {
    std::string text = wire::toJson(*full());
    // Counted before the loop, so that the check at the end shows whether half-built records were
    // freed when the reading threw.
    int64_t before = engine::liveObjects();
    for (size_t length = 0; length < text.size(); ++length)
        EXPECT_THROW(wire::fromJson<Sample>(text.substr(0, length)), std::runtime_error) << length;
    EXPECT_EQ(engine::liveObjects(), before);
}

TEST(Record, packsWhatUnpacksTheSame) {
    auto from = full();
    auto to = New<Sample>();
    // Set here because the JSON comparison cannot see this field; only the binary form carries it
    // over.
    from->secret = 5;
    std::string bytes = wire::toBinary(*from);
    wire::readBinary(bytes, *to);
    EXPECT_EQ(wire::toBinary(*to), bytes);
    EXPECT_EQ(wire::toJson(*to), wire::toJson(*from));
    EXPECT_EQ(to->secret, 5);
    for (size_t length = 0; length < bytes.size(); ++length)
        EXPECT_THROW(wire::readBinary(bytes.substr(0, length), *New<Sample>()), std::runtime_error) << length;
}

TEST(Record, unpacksByItsRules) {
    // The bytes need the s suffix, as some contain zeros that would end a plain literal. Some
    // literals are split because a following letter such as c or b would be taken as part of the
    // hex escape. A list fills fields by position and a map by name, and nil leaves a field as it
    // was. The child list of 20 items has one more than the 19 fields: 7 goes to id, 9 to secret,
    // and the last is ignored. Unlike in JSON, a number out of range is refused: -129 does not fit
    // sbyte.
    struct {
        std::string bytes, read;
    } cases[] = {
        {"\x90"s, "{}"},
        {"\x92\x05\x01"s, R"({"id":5,"flag":1})"},
        {"\x93\xC0\xC0\xCC\xC8"s, R"({"byte":200})"},
        {"\x82\xA1x\x91\x01\xA2id\x05"s, R"({"id":5})"},
        {"\x82\xA2id\x05\xA2id\x06"s, R"({"id":6})"},
        {"\x83\xA4text\xC0\xA5"
         "child\xC0\xA4ints\xC0"s,
            "{}"},
        {"\x81\xA5"
         "child\xDC\x00\x14\x07\0\0\0\0\0\xC0\xC0\xC0\xC0\xC0\xC0\xC0\xC0\xC0\xC0\xC0\xC0\x09\x01"s,
            R"({"child":{"id":7}})"},
        {"\x81\xA4list\x93\x91\x01\xC0\x90"s, R"({"list":[{"id":1},null,{}]})"},
        {"\xC0"s, "Sample: no list and no map"},
        {"\x05"s, "Sample: no list and no map"},
        {"\x91\xA1x"s, "Int32 id: no number that fits"},
        {"\x91\xCE\x80\x00\x00\x00"s, "Int32 id: out of range"},
        {"\x81\xA5sbyte\xD1\xFF\x7F"s, "SByte sbyte: out of range"},
        {"\x81\xA3"
         "big\xCF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF"s,
            "Int64 big: no number that fits"},
        {"\x81\xA6single\x01"s, "Single single: no floating-point number"},
        {"\x81\xA4text\x01"s, "String text: no text"},
        {"\x81\xA4ints\x01"s, "Int32 ints: no list"},
        {"\x81\xC0\x01"s, "String MemberName: no text"},
        {"\xDC\xFF\xFF\x01"s, "no whole MessagePack item"},
        {std::string(100'000, '\x91'), "no whole MessagePack item"},
        {"<html>"s, "Sample: no list and no map"},
    };

    for (auto& c : cases)
        EXPECT_EQ(set([&](Sample& to) { wire::readBinary(c.bytes, to); }), c.read)
            << testing::PrintToString(c.bytes.substr(0, 50));
}

TEST(Record, copies) {
    Ref<Sample> from = full();
    Ref<Sample> deep = clone(from);
    Ref<Sample> flat = shallowCopy(from);
    EXPECT_EQ(wire::toJson(*deep), wire::toJson(*from));
    EXPECT_EQ(wire::toJson(*flat), wire::toJson(*from));

    // Changes the source at each depth after copying, so anything still shared with the deep copy
    // would show.
    from->ints[0] = 100;
    from->list[0]->id = 100;
    from->lists[0][0]->id = 100;
    from->deep[0][0][0] = 100;
    from->child->id = 100;
    from->id = 100;

    EXPECT_EQ(wire::toJson(*deep), wire::toJson(*full()));
    // The shallow copy owns its plain fields but shares arrays and children with the source.
    EXPECT_EQ(flat->id, -7);
    EXPECT_TRUE(flat->ints.sharesWith(from->ints));
    EXPECT_EQ(flat->child, from->child);
    EXPECT_FALSE(clone(Ref<Sample>()));

    // A derived record behind a reference to its base stays what it is.
    EXPECT_TRUE(clone(Ref<Base>(from)).as<Sample>());

    auto base = New<Base>();
    // Fields are matched by name, so only id, the one field Base has, arrives.
    copySameFields(*from, *base);
    EXPECT_EQ(base->id, 100);
}

TEST(Record, namesAValueThatACopyOfSameFieldsLoses) {
    Base from;
    Other to;
    // Both have an id, once as a number and once as text. The mismatch is reported only when a
    // value would be lost.
    copySameFields(from, to);  // 0 is no loss

    // Must come before the copy that reports the error. The copy itself goes on and leaves the
    // text empty.
    expectError("id of Base has another type in Other");
    from.id = 5;
    copySameFields(from, to);
    EXPECT_TRUE(to.id.empty());
}

TEST(Record, isFilledFromATree) {
    // Values are converted as in direct reading, so "12" fills the number id. The unknown x, the
    // null and the 5 in place of a nested list leave no trace.
    auto read = RORUR::Common::Json::ToObject<Sample>(
        R"({"text":"p","id":"12","x":1,"ints":[1,"2"],"child":{"id":3},"list":[{"id":4}],"big":null,"deep":5})");
    // Copied into a new sample so that set() can strip the zeros.
    EXPECT_EQ(set([&](Sample& to) { copySameFields(*read, to); }),
        R"({"id":12,"text":"p","child":{"id":3},"ints":[1,2],"list":[{"id":4}]})");
    EXPECT_FALSE(RORUR::Common::Json::ToObject<Sample>("[]"));
}

}  // namespace
