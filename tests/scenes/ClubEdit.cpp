/*
 * Edits a club's name, emblem, uniform and hometown through the editor and compares the result
 * with what the server has stored. Most tests go through openEditor(), press their way to a
 * confirmation and then read the state back with saved(). The last one sets another game mode and
 * a tutorial step first, because founding a club uses the same page.
 */
#include "model/open/ClubEdit.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/Kit.h"
#include "api/Skit.h"
#include "api/TeamEdit.h"
#include "engine/ui/Pointer.h"
#include "model/Context.h"
#include "model/Tutorial.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/samples/Sample.h"

#include <gtest/gtest.h>

using namespace Palvo;

namespace {

// Asks for the data of the edit page again, so a check sees what was stored and not what the
// screen still shows.
auto saved() { return Samples::fetch(ByMode<HttpRequest::TeamEdit::TeamEditTopRequest>::Create()); }

void openEditor() {
    openHome();
    openBundles();
    open(New<Scenes::ClubEditTop::Builder>());
}

// Types the name and lets go of the keyboard, but leaves the question open: the caller decides
// with OK or キャンセル.
void rename(std::string_view name) {
    press("mTeamNameEditBtn");
    type("mInputField", name);
    Input::SetTypist(nullptr);
    settle();
}

TEST(ClubEdit, keepsOnlyANameThatWasConfirmed) {
    openEditor();
    std::string before = shown("mInputField");
    rename("Спартак 東雲");
    press("キャンセル");
    EXPECT_EQ(shown("mInputField"), before);

    // The emoji at the end is several code points joined into one sign. All of it has to go, while
    // Cyrillic and Japanese letters stay.
    rename("Спартак 東雲👨‍👩‍👧");
    press("OK");
    press("OK");
    EXPECT_EQ(saved()->name, "Спартак 東雲");
}

TEST(ClubEdit, showsTheChosenEmblemInTheHeader) {
    openEditor();
    press("mEmblemEditBtn");
    // Places count from 0, so icon 4 is the fifth and is sent as emblem_id=5.
    press("mIcon", 4);
    press("mDecisionButton");
    EXPECT_EQ(current(), "ClubEditTop");
    EXPECT_EQ(lastSent(), "TeamEditEmblemSet.do emblem_id=5") << "the way back asks nothing";
    EXPECT_EQ(Context::GetClubInfo()->emblem_id, 5);
}

TEST(ClubEdit, sendsOnlyThePartsThatChanged) {
    openEditor();
    auto before = saved();

    press("mUniformEditBtn");
    press("mBtnChangeAway");
    press("mIcon", 4);  // comes with a set that the club lacks
    press("カラー1");
    picture("clubedit-colours");
    press("ソックス");
    press("mIcon", 2);

    press("back");
    press("キャンセル");
    press("mBtnDecide");
    press("OK");

    EXPECT_EQ(current(), "UniformEdit");
    // A part that is not to change goes out as 0. Only the away socks arrive, and the home kit
    // keeps its own.
    EXPECT_NE(lastSent().find("shirt_uni_id=0"), std::string::npos);
    EXPECT_EQ(saved()->uni_away->sox_id, 3003);
    EXPECT_EQ(saved()->uni_home->sox_id, before->uni_home->sox_id);

    press("mBtnUniformSet");
    EXPECT_FALSE(usable("mBtnDecision"));
    press("mIcon");
    picture("clubedit-set");
    press("mBtnDecision");
    press("OK");
    press("OK");
    EXPECT_EQ(current(), "UniformEdit");
    EXPECT_EQ(saved()->uniform_set_id, 1);
}

TEST(ClubEdit, movesToAnotherHometown) {
    openEditor();
    press("mRegionEditBtn");
    press("mIcon", 2);
    press("mDecideButtonPi");
    press("mRegionDropdown");
    press("南仏");
    press("mDecideButtonPi");
    press("mOkBtn");
    EXPECT_EQ(current(), "ClubEditTop");
    EXPECT_EQ(shown("mRegionName"), "南仏");
}

TEST(ClubEdit, foundsTheSecondClubWithOneRequest) {
    namespace Lessons = Base::Tutorial::ZIzav::Manager;
    openHome();
    openBundles();
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    Lessons::Create(1, {});
    while (Lessons::CurrentState() < Lessons::ClubEdit) Lessons::NextState();
    open(New<Scenes::ClubEditTop::Builder>());
    settle(60);
    EXPECT_EQ(Lessons::CurrentSubState(), 1);

    press("mOmakaseBtn");
    press("OK");
    picture("clubedit-founding");
    rename("Harbour");
    // Neither the automatic choice nor the new name has sent anything yet; the last request is
    // still the one that loaded the page.
    EXPECT_TRUE(lastSent().find("TeamEditMenu") != std::string::npos);

    press("mPositiveBtn");
    press("OK");
    EXPECT_EQ(saved()->name, "Harbour");
}

}  // namespace
