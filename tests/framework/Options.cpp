/*
 * Checks the limits and first values of the options, and that the preferences behind them outlive
 * damage, lost files and a killed process. Prefs keeps what it has read in memory, so the tests of
 * the files do their saving and reading in forked children and leave the parent to spoil the files
 * or judge the exit codes.
 */
#include "framework/Options.h"
#include "engine/Files.h"
#include "engine/Prefs.h"

#include <gtest/gtest.h>

#include <sys/wait.h>
#include <unistd.h>
#include <csignal>
#include <filesystem>

using Palvo::Option::Manager;

static Manager& options() {
    if (!Manager::Instance()) Node::Create("options")->AddComponent<Manager>();
    return *Manager::Instance();
}

TEST(Options, beginWithTheirFirstValuesAndKeepWithinBounds) {
    // Values out of bounds, set before the manager is first made. The getters bring three of them
    // back to the nearest bound, while the resolution type comes through as the unknown 7.
    Prefs::SetInt("framerate_sim_", 0);
    Prefs::SetInt("volume_se_", -5);
    Prefs::SetInt("setting_type", 4);
    Prefs::SetInt("resolution_type_", 7);
    Manager& o = options();
    EXPECT_EQ(o.FrameRateSim(), 1);
    EXPECT_EQ(o.VolumeSE(), 0);
    EXPECT_EQ(o.OptionSettingType(), Manager::SettingType::High);
    EXPECT_EQ(int(o.Resolution()), 7);

    // The manager lives already, so it takes its first values only when SetDefaultOption is
    // called.
    Prefs::DeleteAll();
    o.SetDefaultOption();
    EXPECT_EQ(o.OptionSettingType(), Manager::SettingType::Middle);
    EXPECT_EQ(o.Resolution(), Manager::ResolutionType::Middle);
    EXPECT_EQ(o.FrameRateMatch(), 30);
    EXPECT_EQ(o.RateBGM(), 0.5f);
    EXPECT_EQ(o.MatchHighLOD() + o.MatchPostProcess() + o.MatchVignette(), 0);
    EXPECT_EQ(o.MatchGoalNet() + o.NotificationMain() + o.NotificationRorizirodi(), 3);
    EXPECT_EQ(Prefs::GetInt("notification_monthlypass"), 1);
    o.SetFrameRateMatch(120);
    EXPECT_EQ(o.FrameRateMatch(), 60);
    o.Clear();
    EXPECT_FALSE(Prefs::HasKey("match_goal_net"));
}

// Another process does the work, so that each round reads the file anew.
static int inChild(int (*work)()) {
    pid_t child = fork();
    // _exit leaves without the parent's exit handlers and buffered output, which fork has copied.
    // The result travels as an exit code, so it has to fit into 0 to 255.
    if (child == 0) _exit(work());
    int status = 0;
    waitpid(child, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

TEST(Options, surviveTheLossOfOneFile) {
    std::string places[] = {files::configFolder() + "/preferences", files::dataFolder() + "/preferences.copy"};
    auto save = [] {
        Prefs::SetString("rorur_login_account_1", "0a1b2c");
        // Each child has its own number, so each save has something new to write.
        Prefs::SetInt("changed_by", int(getpid()));
        return int(Prefs::Save());
    };
    auto isThere = [] { return int(Prefs::GetString("rorur_login_account_1") == "0a1b2c"); };

    for (auto& place : places) {
        ASSERT_EQ(inChild(save), 1);
        std::string whole = *files::read(place);
        std::string changed = whole;
        // Same length and still readable, but with "1a1b2c" as the account. Only a check of the
        // content can tell that this file is the wrong one of the two.
        changed[whole.find("0a1b2c")] = '1';
        for (const std::string& damaged : {std::string(), whole.substr(0, whole.size() / 2), changed}) {
            files::write(place, damaged);
            EXPECT_TRUE(inChild(isThere)) << damaged;
        }
        // Nothing was changed in this child, yet Save has to rewrite the damaged file. The next
        // round damages the other one.
        ASSERT_TRUE(inChild([] { return int(Prefs::Save()); }));
        EXPECT_TRUE(files::readSealed(place).isWhole) << "mended before the other is lost too";

        files::remove(place);
        EXPECT_TRUE(inChild(isThere));

        // A folder in its place can't be written.
        files::makeFolder(place + "/x");
        EXPECT_TRUE(inChild(save));
        EXPECT_TRUE(inChild(isThere));
        std::filesystem::remove_all(place);
    }
}

TEST(Options, surviveAKillInTheMiddleOfWriting) {
    for (int round = 0; round < 30; ++round) {
        int pipes[2];
        ASSERT_EQ(pipe(pipes), 0);
        pid_t writer = fork();
        if (writer == 0) {
            for (int i = 1;; ++i) {
                // Both get the same number from 51 to 100. Two different values mean a torn save,
                // and 50 or less means that the saved ones were lost.
                options().SetVolumeBGM(i % 50 + 51);
                options().SetVolumeSE(i % 50 + 51);
                Prefs::Save();
                if (write(pipes[1], "x", 1) != 1) _exit(1);
            }
        }

        char saved;
        // A byte comes after each finished save. Waiting for one to five of them makes sure that
        // something was saved, and lets the kill fall into different moments of the following
        // rounds.
        for (int i = 0; i <= round % 5; ++i) ASSERT_EQ(read(pipes[0], &saved, 1), 1);
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        close(pipes[0]);
        close(pipes[1]);

        auto faults = [] {
            Manager& o = options();
            return int(o.VolumeBGM() != o.VolumeSE() || o.VolumeBGM() <= 50);
        };
        EXPECT_EQ(inChild(faults), 0);
    }
}
