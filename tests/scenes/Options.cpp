/*
 * Drives the option screens for graphics, sound and notifications, and checks three things against
 * each other: the texts shown, the values in the option Manager, and what reaches the engine or
 * the server. The tests press rows by index, where index 0 is the first row. Leaving with back
 * asks a question first when something has changed, and confirming it drops the changes.
 */
#include "model/open/Options.h"
#include "engine/space/Quality.h"

#include "engine/Clock.h"
#include "engine/Sound.h"
#include "engine/ui/Probe.h"
#include "framework/Options.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;
using Palvo::Option::Manager;

namespace {

Manager& options() { return *Manager::Instance(); }

// What the detail rows of the graphics screen show: steps first, then switches.
std::string details() {
    // Starts at 1 because row 0 shows the preset itself. Each text is followed by a space, so the
    // expected strings end in one too.
    std::string all;
    for (int i = 1; i < 5; ++i) all += shown("mTextLevel", i) + " ";
    return all;
}

TEST(GraphicOptions, presetsSetTheDetailsAndTheUsersOwnAreRemembered) {
    open(New<OptionGraphicSetting::Builder>());
    EXPECT_EQ(shown("mTextLevel"), "標準");
    EXPECT_EQ(details(), "中 30 FPS 30 FPS 低 ");
    press("mSides", 0);
    EXPECT_EQ(shown("mTextLevel"), "標準") << "it was off already";

    press("mBtnPlus");
    EXPECT_EQ(details(), "高 60 FPS 60 FPS 高 ");
    EXPECT_FALSE(usable("mBtnPlus"));

    // Row 2 is the frame rate of matches: it alone falls from 60 to 30, and the preset's name
    // turns into the one for custom settings.
    press("mBtnMinus", 2);
    EXPECT_EQ(shown("mTextLevel"), "カスタム");
    EXPECT_EQ(details(), "高 30 FPS 60 FPS 高 ") << "the others stay as they are";

    press("mSides", 4);
    press("mBtnPlus");
    press("mBtnMinus");
    EXPECT_EQ(details(), "中 30 FPS 30 FPS 低 ") << "only what the user has chosen himself is his own";

    press("back");
    press("キャンセル");
    EXPECT_EQ(current(), "OptionGraphicSetting");
    // Row 3 is the frame rate outside matches, raised from 30 to 60. That is why the two stored
    // rates differ below and the clock runs at 60.
    press("mBtnPlus", 3);
    press("mBtnOk");
    EXPECT_EQ(current(), "TestStart");
    EXPECT_EQ(options().OptionSettingType(), Manager::SettingType::Custom);
    EXPECT_EQ(options().Resolution(), Manager::ResolutionType::Middle);
    EXPECT_EQ(options().FrameRateMatch(), 30);
    EXPECT_EQ(options().FrameRateSim(), 60);
    EXPECT_EQ(Clock::targetFrameRate(), 60);
    EXPECT_EQ(options().MatchGoalNet(), 0);
}

TEST(GraphicOptions, keepOffWhatTheDeviceLacks) {
    // Has to be set before the screen opens. The post process is then refused with a dialog and
    // stays off, while the vignette can still be switched on.
    engine::Quality::current().renderTargets = 1;
    open(New<OptionGraphicSetting::Builder>());
    press("mSides", 1);
    EXPECT_EQ(current(), "Dialog");
    press("OK");
    press("mSides", 3);
    press("mBtnOk");
    EXPECT_EQ(options().MatchPostProcess(), 0);
    EXPECT_EQ(options().MatchVignette(), 1);
}

TEST(GraphicOptions, areLeftWithoutStoringAfterAQuestion) {
    open(New<OptionGraphicSetting::Builder>());
    press("mBtnInit");
    press("OK");
    press("back");
    EXPECT_EQ(current(), "Dialog") << "a reset is a change";
    press("OK");
    EXPECT_EQ(current(), "TestStart");
    open(New<OptionGraphicSetting::Builder>());
    press("mBtnPlus");
    press("back");
    press("OK");
    // The raised preset was never confirmed, so the stored one is still the middle one.
    EXPECT_EQ(options().OptionSettingType(), Manager::SettingType::Middle);
}

// Read from the sound engine and not from the options, to show that a change is heard before it is
// confirmed. Level 49 corresponds to .49.
float volume(const char* category) { return SoundSource::CategoryVolume(category); }

TEST(SoundOptions, areHeardAtOnceAndCanBeTakenBack) {
    open(New<OptionSound::Builder>());
    press("mBtnMinus", 0);
    press("mBtnPlus", 2);
    EXPECT_EQ(shown("mTextLevel", 0), "49");
    EXPECT_EQ(options().VolumeCheer(), 51);
    EXPECT_FLOAT_EQ(volume("BGM"), .49f);
    EXPECT_FLOAT_EQ(volume("AUDIENCE"), .51f);

    // Pressed and released by hand, since the button has to stay down while time passes. After the
    // release the value must stand still.
    Node* plus = engine::Probe::find("mBtnPlus", 1);
    engine::Probe::press(*plus);
    settle(90);
    engine::Probe::release();
    int held = options().VolumeSE();
    EXPECT_GT(held, 55) << "a held button goes on by itself";
    settle();
    EXPECT_EQ(options().VolumeSE(), held);

    press("mBtnInit");
    press("OK");
    EXPECT_EQ(options().VolumeSE(), 50);
    // Changed behind the screen's back, so that leaving has something to undo: 30 must return to
    // 50.
    options().SetVolumeSE(30);
    press("back");
    press("OK");
    EXPECT_EQ(current(), "TestStart");
    EXPECT_EQ(options().VolumeSE(), 50) << "as it was when the screen opened";
    EXPECT_FLOAT_EQ(volume("BGM"), .5f);
}

TEST(NotificationOptions, areStoredAndSent) {
    boot();
    logIn();
    open(New<OptionNotification::Builder>());
    // The single switch comes before the main one, because nothing else can be chosen once that is
    // off.
    press("mSides", 6);
    press("mSides", 0);
    EXPECT_FALSE(usable("mSides", 2)) << "nothing to choose while all are off";

    // Only the first attempt is refused, which keeps the screen open. The second press on OK gets
    // through and closes it.
    answer("NotificationSet", R"({"res_code":5,"msg":"No."})");
    press("mOkBtn");
    press("OK");
    EXPECT_EQ(current(), "OptionNotification");
    EXPECT_EQ(options().NotificationMain(), 0);

    press("mOkBtn");
    EXPECT_EQ(current(), "TestStart");
    EXPECT_EQ(
        lastSent(), "NotificationSet.do main=0 action=1 rorizirodi=1 build=1 tranfers=1 premium_pass=1 breakthrough_item=0");
}

}  // namespace
