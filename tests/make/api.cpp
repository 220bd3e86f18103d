/*
 * Runs the make-api program that lies beside the test binary on small tables, and checks either
 * its messages or which files it writes anew. A test first writes its tables to a temporary folder
 * and then calls make, which hands over just the names written through the same Tables object.
 * Silence and exit status zero go together, so an empty string stands for success.
 */
#include "engine/Files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {

struct Tables {
    fs::path folder = fs::temp_directory_path() / "tables";
    std::string names;

    void write(const std::string& name, const std::string& text) {
        fs::create_directories(folder);
        std::ofstream(folder / name) << text;
        // A table that is written again keeps its one place in the command line.
        if (names.find(name) == names.npos) names += " " + name;
    }
    // What it says against them.
    std::string make() {
        std::string program = fs::canonical("/proc/self/exe").parent_path() / "make-api";
        // Changing into the folder makes messages begin with the bare file name and puts gen
        // beside the tables. Error output is joined in, since popen reads standard output alone.
        std::string command = "cd " + files::shellWord(folder) + " && " + files::shellWord(program) + names + " --out gen 2>&1";
        FILE* pipe = popen(command.c_str(), "r");
        std::string output(10000, 0);
        output.resize(fread(output.data(), 1, output.size(), pipe));
        EXPECT_EQ(pclose(pipe) == 0, output.empty());
        return output;
    }
};

const char* const kHttp = "namespace RORUR.Http\nrecord Response\n  int res_code\n";

// The checks come in stages, and errors in one keep the next from running. The first table names
// an unknown Two as well, yet only its form is reported, so each further table is right in what
// was tested before it.
TEST(Api, saysWhatIsWrongInTheTables) {
    Tables tables;
    tables.write("Http.api", kHttp);
    tables.write("Bad.api", R"(namespace A.B   # the area
  int lost
record One : Two
  int
  int a b
  int a = b c
call Go fast
  int a
call Come 5s key=none post
reply
  text x
what is this
)");
    EXPECT_EQ(tables.make(),
        "Bad.api:2: this field belongs to nothing\n"
        "Bad.api:4: a field is a type and a name\n"
        "Bad.api:5: a field is a type and a name\n"
        "Bad.api:6: only places in a list or in its lists have names\n"
        "Bad.api:7: a call has no option fast\n"
        "Bad.api:7: this call has no reply\n"
        "Bad.api:12: not understood: what is this\n");

    tables.write("Bad.api", R"(namespace A.B
record One : Two
  Three[] list
record One
  int a
  int a
call Go twin=Come
  int a
reply None
)");
    EXPECT_EQ(tables.make(), "Bad.api:4: One is there already, in Bad.api\n");

    tables.write("Bad.api", R"(namespace A.B
record One : Two
  Three[] list
record Four : Five
record Five
call Go twin=Come
reply None
)");
    EXPECT_EQ(tables.make(),
        "Bad.api:2: there is no Two\n"
        "Bad.api:3: there is no Three\n"
        "Bad.api:4: Five must stand above\n"
        "Bad.api:6: there is no None\n"
        "Bad.api:6: there is no ComeRequest\n");

    tables.write("Bad.api", R"(namespace A.B
record One
  int a
  int a
call Go twin=Come
  One one
reply
  int[] list = other key
  int res_code
  int key
call Come
  int more
reply
  text key
)");
    // Twins are compared last, so a message for the fifth line of the table follows one for the
    // tenth. The places named after = count as fields of the reply, so key clashes there, and
    // res_code clashes with the one from Http.api.
    EXPECT_EQ(tables.make(),
        "Bad.api:4: a is there already\n"
        "Bad.api:6: a call sends numbers, texts and lists of them only\n"
        "Bad.api:9: res_code is there already\n"
        "Bad.api:10: key is there already\n"
        "Bad.api:5: its twin sends more, which this call lacks\n"
        "Bad.api:10: key is another type in the twin's reply: text\n");
}

// One line more rebuilds one file and those that use it.
TEST(Api, leavesFilesAloneThatStayTheSame) {
    Tables tables;
    tables.write("Http.api", kHttp);
    tables.write("One.api", "namespace A\nrecord One\n  int a\n");
    tables.write("Two.api", "namespace A\nrecord Two : One\n  One[][] b\n");
    EXPECT_EQ(tables.make(), "");
    fs::path gen = tables.folder / "gen";
    // One fixed time marks the files; a file that is written again loses it.
    for (auto& file : fs::directory_iterator(gen)) fs::last_write_time(file, fs::file_time_type());
    tables.write("One.api", "namespace A\nrecord One\n  int a\n  int more\n");
    EXPECT_EQ(tables.make(), "");
    std::string changed;
    for (const char* name : {"Http.h", "Http.cpp", "One.h", "One.cpp", "Two.h", "Two.cpp", "Tables.cpp"})
        if (fs::last_write_time(gen / name) != fs::file_time_type()) changed += std::string(name) + " ";
    EXPECT_EQ(changed, "One.h One.cpp ");
}

}  // namespace
