/*
 * Opens the line-up windows from a bare page and checks the requests they send: saving, locking,
 * loading and renaming presets, and filling a deck automatically. Presses go through the same
 * input as a user's, so the typing tests also cover how a text field gives up its focus.
 */
#include "model/open/Organization.h"
#include "api/Menu.h"
#include "engine/Prefs.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes::Organization;

namespace {

struct Bench : Page<"pitch"> {};  // the developers' screen that opens all these windows

}  // namespace

TEST(Organization, decksAreKeptInAPresetAndComeBack) {
    open(New<Bench>());
    press("mPresetBtn");
    EXPECT_EQ(flaws(), "");
    // An empty preset has nothing to load; the button is needed only after the save below.
    EXPECT_FALSE(usable("mLoadDeckBtn"));

    press("mSaveDeckBtn");
    press("OK");
    EXPECT_EQ(lastSent(), "UserPresetDeckSave.do idx=1");
    press("OK");
    press("mPresetBtn");
    press("mLockBtn");
    press("OK");
    // The lock forbids saving over the preset, but loading from it must still work.
    EXPECT_FALSE(usable("mSaveDeckBtn"));

    press("mLoadDeckBtn");
    press("OK");
    EXPECT_EQ(lastSent(), "UserPresetDeckLoad.do idx=1 pre_scene=1");
    press("OK");
    EXPECT_EQ(current(), "pitch");
}

TEST(Organization, aPresetHasAnotherNameWhenTheServerTakesIt) {
    open(New<Bench>());
    press("mPresetBtn");
    press("mEditNameBtn");
    type("mNameInput", "Cup");
    // A tap outside the field ends the typing, and that is what sends the name.
    press("mTitleTxt");
    EXPECT_EQ(lastSent(), "UserPresetNameSet.do idx=1 name=Cup");
    press("OK");
    EXPECT_EQ(shown("mNameInput"), "Cup");
}

TEST(Organization, typingANameEndsWithTheBackKeyOrTheScreen) {
    open(New<Bench>());
    press("mPresetBtn");
    std::string window = current();
    press("mEditNameBtn");
    Input::type("A");
    // The back key is used up by the text field: it sends the name but leaves the window open, as
    // the check on current() confirms.
    press("back");
    EXPECT_TRUE(lastSent().starts_with("UserPresetNameSet.do idx=1")) << lastSent();
    press("OK");
    EXPECT_EQ(current(), window);

    press("mEditNameBtn");
    Input::type("B");
    // The page is replaced in the middle of typing, which must not keep the new one from opening.
    open(New<Bench>());
    EXPECT_EQ(current(), "pitch");
}

TEST(Organization, aTapOnThePencilBeginsTheTypingAndAnotherEndsIt) {
    open(New<Bench>());
    press("mPresetBtn");
    press("mEditNameBtn");
    EXPECT_FALSE(usable("mEditNameBtn"));

    // The button does not count as usable during typing, so it is pressed through the probe. The
    // release must not begin the typing again.
    engine::Probe::press(*engine::Probe::find("mEditNameBtn"));
    settle(1);
    engine::Probe::release();
    settle(1);
    EXPECT_TRUE(usable("mEditNameBtn"));
}

TEST(Organization, theServerFillsTheDeckAsAsked) {
    open(New<Bench>());
    press("mAutoBtn");
    EXPECT_EQ(flaws(), "");
    press("mAllTgl");
    press("mExecFComboBtn");
    press("OK");
    EXPECT_TRUE(lastSent().starts_with("TeamOrderAutoSet.do deck_idx=1 order_type=2 target=2")) << lastSent();
    // The toggle sets the target to 2, which is both sent and remembered for the next time.
    EXPECT_EQ(AutoAssignDialog::Target(), 2);
    press("mEvalRader");
    EXPECT_EQ(current(), "Organization.Evaluation");
    EXPECT_EQ(flaws(), "");
}

TEST(AutoAssign, aGuideHoldsTheBackKeyAndSparesTheQuestion) {
    open(New<Page<"pitch">>());
    // Starts at 0, so the 2 below proves that the callback has run, and without an OK in between.
    int order = 0;
    auto builder = New<Palvo::Scenes::Organization::AutoAssignDialog::Builder>();
    builder->mGuide = New<Palvo::HttpRequest::SSvGameGuide>();
    builder->mActCb = unbound([&order](int chosen) { order = chosen; });
    open(builder);
    press("back");
    EXPECT_EQ(current(), "Organization.AutoAssignDialog");
    press("mExecFComboBtn");
    EXPECT_EQ(order, 2);
}
