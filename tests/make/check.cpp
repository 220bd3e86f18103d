/*
 * Runs build/check on small source trees and compares its whole report, order included. Each test
 * hands check a map from paths to texts; it writes them below a temporary folder, runs the program
 * on that folder and returns what it printed. Most trees mix faults with look-alikes that must
 * pass, so a message too many fails a test just like a missing one. The program's path is
 * relative, so the tests have to start where build lies.
 */
#include "engine/Files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>

namespace {

std::string check(const std::map<std::string, std::string>& files) {
    auto top = std::filesystem::temp_directory_path() / "house";
    for (auto& [name, text] : files) {
        // A stream creates a file but not its folders. The call needs no namespace, because its
        // argument is a filesystem path.
        create_directories((top / name).parent_path());
        std::ofstream(top / name) << text;
    }
    FILE* pipe = popen(("build/check " + files::shellWord(top)).c_str(), "r");
    std::string output(10000, 0);
    // fread goes on until the program closes its output or 10000 bytes are full; the string is
    // then cut to what came.
    output.resize(fread(output.data(), 1, output.size(), pipe));
    int status = pclose(pipe);
    // The exit status has to agree with the report: zero with no message, anything else with at
    // least one.
    EXPECT_EQ(status == 0, output.empty());
    return output;
}

// Floors are listed from the lowest up, and a file may include its own floor and those below. So
// ui may use engine, but engine may not use ui. Sandbox is stricter: matchcore passes there, while
// ui is refused although it is built earlier. Spaces around # hide nothing, whereas includes in
// angle brackets or in comments are left alone.
TEST(Check, reportsIncludesThatRunUp) {
    EXPECT_EQ(
        check({
            {"make/floors", "engine\nmatchcore\nui\nsandbox\n"},
            {"src/engine/A.cpp", "#include <ui/B.h>\n#include \"engine/A.h\"\n  # include \"ui/B.h\"\n// #include \"ui/B.h\"\n"},
            {"src/ui/B.h", "#include \"engine/A.h\"\n#include \"C.h\"\n#include \"sandbox/S.h\"\n#include \"../engine/A.h\"\n"},
            {"src/iu/B.cpp", ""},
            {"sandbox/S.cpp", "#include \"sandbox/S.h\"\n#include \"matchcore/M.h\"\n#include \"ui/B.h\"\n"},
        }),
        "src/engine/A.cpp:3: engine may not include \"ui/B.h\": it is built before ui\n"
        "src/iu/B.cpp:1: make/floors names no floor iu, so nobody builds this\n"
        "sandbox/S.cpp:3: sandbox may not include \"ui/B.h\"\n"
        "src/ui/B.h:3: ui may not include \"sandbox/S.h\": it is built before sandbox\n"
        "src/ui/B.h:4: write \"../engine/A.h\" as seen from src\n");
}

// A method called Open_Init needs a state Open in the STATES list of its class or of a base, which
// is how Scene may have Open_Proc. Mian in a comment or in another enum makes no state. Calls
// inside bodies, free functions and classes without states, such as Row, are not judged.
TEST(Check, reportsHandlersThatNameNoState) {
    EXPECT_EQ(check({
                  {"make/floors", "engine\nui\n"},
                  {"src/engine/Base.h", R"(
            #define STATES(Name, ...) enum class Name { __VA_ARGS__ };
            namespace engine {
            template <class T> class Base : public Object {
                STATES(State, None, Open);
                void Open_Init();
                void Opne_Init();
            };
            })"},
                  {"src/ui/A.h", R"(
            #include "engine/Base.h"
            struct Scene final : private Mixin<int, void()>, engine::Base<Scene> {
                STATES(Step, None,
                    Main /* , Mian */, Finish)
                void Main_Init() override { Camera_Init(); if (a < b) { Mian_Proc(); } }
                void Open_Proc();
                enum class Kind { Mian };
                struct Row { void Camera_Init() {} } mRow{1};
                void Mian_Term(int) {}
            };)"},
                  {"src/ui/A.cpp", R"(
            #include "ui/A.h"
            void Scene::Finish_Proc() { Other::Wrong_Init(); }
            void ui::Scene::Finsih_Proc() {}
            void Free_Init() {})"},
              }),
        "src/engine/Base.h:7: Base::Opne_Init: the class has no state Opne\n"
        "src/ui/A.cpp:4: Scene::Finsih_Proc: the class has no state Finsih\n"
        "src/ui/A.h:10: Scene::Mian_Term: the class has no state Mian\n");
}

// Only keys that can reach T or an element's text are looked up. Both outcomes of ?: count, but
// neither the name it compares with nor a second argument. A key put together at run time is
// judged by its fixed beginning: skill_ fits skill_1, while skull_ fits nothing. The row for lost
// fails because its English is empty.
TEST(Check, reportsTextsThatNoTableHas) {
    EXPECT_EQ(check({
                  {"make/floors", "ui\n"},
                  {"sandbox/content/texts/common.tsv", "ok\tOK\tOK\t確定\nskill_1\t技\tSkill\t技能\nlost\t迷子\t\t走失\n"},
                  {"src/ui/A.cpp", R"(
            ELEMENT(Label, mTitle, text("title"), span(.5f));   // T("comment")
            String a = T("ok", "argument") + T(x == "name" ? "ok" : "okay");
            String b = T(Format::text("skill_{0}", id)) + T("skull_" + kind) + Format::text("{0}", 1);)"},
              }),
        "sandbox/content/texts/common.tsv:3: a row is a key and its words in 3 languages, with tabs between\n"
        "src/ui/A.cpp:2: no table in sandbox/content/texts has a text for title\n"
        "src/ui/A.cpp:3: no table in sandbox/content/texts has a text for okay\n"
        "src/ui/A.cpp:4: no table in sandbox/content/texts has a text for skull_\n");
}

// Exposed is reported because other files could define the same name. Impl passes since the header
// declares it, as do nested, local and unnamed types. Screen ids are compared across base
// templates and SCENE_CLASS alike, and table keys across all tables of the folder.
TEST(Check, reportsWhatCouldBeMixedUp) {
    EXPECT_EQ(check({
                  {"make/floors", "ui\n"},
                  {"sandbox/content/texts/a.tsv", "ok\tOK\tOK\tOK\n"},
                  {"sandbox/content/texts/b.tsv", "no\tNo\tNo\tNo\nok\tYes\tYes\tYes\n"},
                  {"src/ui/A.h", R"(struct Impl; struct Builder : Page<"Top"> {}; using Other = Window<"Other", int>;)"},
                  {"src/ui/A.cpp", R"(#include "ui/A.h"
            namespace A { namespace { namespace B { struct Hidden { struct Row {}; }; } }
            struct Exposed : B::Hidden {};
            struct Impl {}; struct Outer::Inner {}; constexpr struct { int a; } kRows[] = {{1}};
            void f() { struct Local {}; }
            namespace { struct Builder : Overlay<"Top"> {}; }
            SCENE_CLASS(kOne) = {"Other", make, nullptr}; })"},
              }),
        "sandbox/content/texts/b.tsv:2: the key ok is there already\n"
        "src/ui/A.cpp:3: put Exposed into an anonymous namespace\n"
        "src/ui/A.h:1: the screen id Top is there already, in src/ui/A.cpp\n"
        "src/ui/A.h:1: the screen id Other is there already, in src/ui/A.cpp\n");
}

// Words struck out with ~~ are forbidden in the language of their column: 編成 is right in Japanese
// and wrong in Chinese. English is compared by whole words in either case, so Decks is found but
// Decking passes. Chinese is found inside longer words, as in 編成中.
TEST(Check, reportsWordsThatTheGlossaryStrikes) {
    EXPECT_EQ(check({
                  {"make/floors", ""},
                  {"sandbox/content/texts/README.md", "| 編成 ~~デッキ~~ | Line-up ~~deck, decks~~ | 陣容 ~~編成~~ | |\n"},
                  {"sandbox/content/texts/a.tsv", "deck_1\t編成1\tTwo Decks, undecked\t陣容\ndeck_2\t編成\tDecking\t編成中\n"},
                  {"sandbox/content/skits/a.rows", "texts: id ja en zh\n  1 \"デッキ\" \"A line-up\" \"陣容\"\n"},
              }),
        "sandbox/content/texts/a.tsv:1: sandbox/content/texts/README.md has another word for decks\n"
        "sandbox/content/texts/a.tsv:2: sandbox/content/texts/README.md has another word for 編成\n"
        "sandbox/content/skits/a.rows:2: sandbox/content/texts/README.md has another word for デッキ\n");
}

// Right.cpp holds the commas and ?: that must pass: in arguments, initializers, template lists,
// the head of a for, and wherever the value of ?: is used. Wrong.cpp uses them to pack several
// statements or values into one line. Its Map<int, Box> passes, since that comma parts template
// arguments.
TEST(Check, reportsWhatTheHouseWritesDifferently) {
    EXPECT_EQ(check({
                  {"make/floors", "ui\n"},
                  {"src/ui/Right.cpp", R"(
            #define BOTH(a, b) a = 1, b = 2;
            template <class A, class B> class Outer::C : D<A, B> { C() : a(1), b(2) {} int a, b; std::array<int, N + 1> all; };
            enum Side { Home, Away };
            Box rows[] = {{1, 2}, isOpen ? 3 : 4}, *last = &rows[1];
            int f(int a, int b) {
                T* to = isOpen ? begin() : end();
                for (a = 0, b = 1; a < b; ++a, ++b) low = isOpen ? 1 : 2;
                co_await (isOpen ? close() : open());
                return isOpen ? f<A, B>(a, b) : low;
            })"},
                  {"tests/ui/Names.cpp", "TEST(Names, beginSmall) {}\nTEST_F(Names, NeverLarge) {}\n"},
                  {"src/ui/Wrong.cpp", R"(void f() {
            isOpen ? close() : open();
            if (isOpen) a->low = 0, high[1] = {1, 2};
            for (int i = 0, j = 1; i < j; ++i, --j) ++i, ++j;
            run([&] { x == y ? left() : right(); });
            if (isOpen) a = Map<int, Box>();
            else return close(), true;
            co_await job(), done = true;
            int low = begin(), high = end();
        })"},
              }),
        "src/ui/Wrong.cpp:2: ?: gives a value: as a statement, write if and else\n"
        "src/ui/Wrong.cpp:3: these are several statements: end each with ;\n"
        "src/ui/Wrong.cpp:4: these are several statements: end each with ;\n"
        "src/ui/Wrong.cpp:5: ?: gives a value: as a statement, write if and else\n"
        "src/ui/Wrong.cpp:7: these are several statements: end each with ;\n"
        "src/ui/Wrong.cpp:8: these are several statements: end each with ;\n"
        "src/ui/Wrong.cpp:9: give each value that is computed a line of its own\n"
        "tests/ui/Names.cpp:2: the name of a test begins lower-case: NeverLarge\n");
}

}  // namespace
