/*
 * Checks the tools that look through the game's texts for bad line breaks and missing glyphs. Most
 * tests write a small check file, open a checker screen on it and read its labels or the log it
 * leaves. A row of such a file has four quoted fields, the first of them the key. The break rule
 * itself is tested without a screen.
 */
#include "api/Skit.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/Settings.h"
#include "model/open/Tools.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/Screens.h"
#include "tools/checkers/CheckFile.h"
#include "tools/checkers/DummySkit.h"
#include "tools/checkers/Prohibition.h"

#include <gtest/gtest.h>

using namespace Palvo::Checkers;

namespace {

void openWith(const char* screen, const std::string& checkFile) {
    // The folder has to be set first, because checkFolder() is used right after it, and the file
    // must exist before the screen opens.
    Settings::Set("debug.check_folder", files::dataFolder() + "/checks");
    files::write(checkFolder() + "message_SKIT_check.txt", checkFile);
    settle(1);
    server();
    enterAt(screen);
    settle(60);
}

TEST(Checkers, tellsEachKindOfBadBreak) {
    // Each character is one wide, however many bytes it takes, so the limit of 3 below means three
    // characters a line.
    auto widthOf = [](std::string_view text) { return float(Format::codePoints(text).size()); };
    struct {
        const char *text, *broken;
        // Can be NONE although a break was bad: in "あいう。えおか" the first line break is wrong and the
        // second is fine. Only the number of findings tells that.
        Prohibition type;
        // Not every broken line counts: cutting the word "abcd" gives the type LATIN but no
        // finding.
        int findings;
    } cases[] = {
        {"あい「", "あい「", Prohibition::NONE, 0},
        {"あいう。", "あいう\n。", Prohibition::FRONT, 1},
        {"あい「ゃ", "あい「\nゃ", Prohibition::BACK, 1},
        {"abcd", "abc\nd", Prohibition::LATIN, 0},
        {"あいう。えおか", "あいう\n。えお\nか", Prohibition::NONE, 1},
        {"あ\nい　", "あ\nい　", Prohibition::EM_SPACE_END, 1},
    };

    for (auto& row : cases) {
        CheckedText checked = CheckProhibition(3, row.text, widthOf);
        EXPECT_EQ(checked.broken, row.broken);
        EXPECT_EQ(checked.type, row.type) << row.text;
        EXPECT_EQ(checked.findings, row.findings) << row.text;
    }
}

TEST(Checkers, pagesThroughTheTextsOfClientAndServer) {
    openWith("TextChecker", "");
    // The comma inside quotes belongs to its field, rows may end in either kind of line break, and
    // the row with two fields is skipped.
    files::write(checkFolder() + "message_SKIT_check_5.txt",
        "\"k1\",\"あ\",\"a\",\"甲,乙\"\r\n\"short\",\"あ\"\n\"k2\",\"い\",\"b\",\"\"\n");
    EXPECT_EQ(shown("mShowServerTitleText"), "athlete_dev");
    press("mPrevServerTitleBtn");
    EXPECT_EQ(shown("mShowServerTitleText"), "wear");
    press("mChangeModeBtn");
    EXPECT_EQ(shown("mShowServerTitleText") + shown("mShowKeyText"), "message_NEGOTIATE_check文字が見当たりません");
    press("mPrevServerTitleBtn");
    EXPECT_EQ(shown("mShowServerTitleText") + shown("mShowValueText"), "message_SKIT_check_5甲,乙");
    press("-1");
    // Going back from the first text leads round to the last. Read together, the labels are the
    // key "k2", an empty value and "1 / 2", where the position counts from zero and the skipped
    // row is not in the total.
    EXPECT_EQ(shown("mShowKeyText") + shown("mShowValueText") + shown("mShowNumberText"), "k21 / 2");
}

TEST(Checkers, findsAMissingGlyph) {
    openWith("TextDrawChecker", "\"k1\",\"ああい\",\"a\",\"甲\"\n\"k2\",\"いก\",\"b\",\"乙\"\n");
    press("mChangeJpBtn");
    // Each character is shown once, in the order it first appears, while the count goes over all
    // five: three in the first text and two in the second.
    EXPECT_EQ(shown("mShowValueText"), "あいก");
    EXPECT_EQ(shown("mCountText"), "Ja : 5 / 5");
    EXPECT_EQ(shown("mMissingText"), "No glyph: U+0E01");
}

TEST(Checkers, findsABadBreakAndOpensItsLog) {
    // With thirty full stops in a row, a line that breaks among them has to begin with one. The
    // same run inside #{...} gives no finding, which is why "good" stays out of the log.
    std::string stops;
    for (int i = 0; i < 30; ++i) stops += "。";
    openWith("HyphenationChecker", "\"good\",\"あ#{" + stops + "}\",\"a\",\"甲\"\n\"bad\",\"" + stops + "\",\"b\",\"乙\"\n");
    Phone phone;
    press("mSkitBtn");
    settle(400);
    ASSERT_EQ(current(), "HyphenationChecker.CheckViewer");
    std::string name(files::list(hyphenationLogFolder())[0]);
    String log = *files::read(hyphenationLogFolder() + name);
    EXPECT_TRUE(log.contains("\nbad,\"。") && log.endsWith("\",FRONT\n") && !log.contains("good")) << log.c_str();
    // The number of taps is limited, so a viewer that does not move on fails the test instead of
    // hanging it.
    for (int taps = 0; taps < 10 && current() != "DramaLog"; ++taps) press("btnText");
    EXPECT_TRUE(shown("text_talk").starts_with("[bad]"));
    EXPECT_TRUE(phone.taken().ends_with(name + " "));
}

int gSkips = 0;
// Counts its calls and returns the largest float; with that value the viewer calls it just once in
// the time the test waits.
float skipOnce() {
    ++gSkips;
    return std::numeric_limits<float>::max();
}

TEST(Checkers, theViewerCallsASkipAndSavesItsChoice) {
    auto viewer = New<Palvo::Scenes::HyphenationChecker::CheckViewer::Builder>();
    viewer->skit = Palvo::Scenes::DramaManager::DummySkit::CreateForMessageList({"a", "b"});
    viewer->skit->is_send_result = 1;
    open(viewer);
    Node* blocker = Node::Create("blocker");
    Palvo::Scenes::HyphenationChecker::CheckViewer::RegTutSkip(skipOnce, blocker, .5f);
    settle(60);
    EXPECT_EQ(gSkips, 0);
    // The registered skip is held back as long as the blocker is active.
    blocker->SetActive(false);
    settle(60);
    EXPECT_EQ(gSkips, 1);
    // The skit asks for its result to be sent, so skipping it saves the choice before the viewer
    // closes.
    press("btnSkip");
    EXPECT_EQ(lastSent(), "EventTowerSaveChoice.do uniq_id=0 idx=0");
    EXPECT_NE(current(), "HyphenationChecker.CheckViewer");
}

}  // namespace
