/*
 * Checks that a file which is only half written never takes the place of the old one, and that a
 * path passes through a shell unchanged.
 */
#include "engine/Files.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

TEST(Files, halfOfAFileIsGoneWithTheGameThatWroteIt) {
    std::string folder = files::dataFolder() + "/saved";
    std::string path = folder + "/file";
    files::write(path, "old");
    pid_t game = fork();
    if (game == 0) {
        files::Writer file(path);
        // _exit runs no destructors, so the writer is left as if the game had been killed before
        // it was done.
        _exit(file.add("ne") ? 0 : 1);
    }
    int status = 1;
    waitpid(game, &status, 0);
    EXPECT_EQ(status, 0);
    EXPECT_EQ(String::join(" ", files::list(folder)), "file");
    EXPECT_EQ(files::read(path), "old");
}

TEST(Files, aShellTakesEveryPathAsOneWord) {
    std::string path = "/Anna's \"5$\" games/$HOME `id` \\ * ğ";
    FILE* shell = popen(("printf '<%s>' " + files::shellWord(path)).c_str(), "r");
    // One byte less than the size is read, so the text still ends with a zero.
    char output[100] = "";
    fread(output, 1, sizeof output - 1, shell);
    pclose(shell);
    EXPECT_EQ(output, "<" + path + ">");
}
