/*
 * Checks what the game learns from the device and leaves on it: screen size and safe area, links
 * that arrive from outside, the country, and the folder for pictures. Most steps change one
 * outside state, such as the window, Prefs or an environment variable, and then read it back
 * through the framework. Changes to the screen and to links need a frame, and links also a return
 * of focus, before they show.
 */
#include "engine/device/Device.h"
#include "engine/Files.h"
#include "engine/Loop.h"
#include "engine/Prefs.h"
#include "engine/Window.h"
#include "framework/CustomScheme.h"
#include "framework/NativePlugin.h"
#include "framework/ResidentProcess.h"
#include "framework/ScreenResolution.h"

#include <gtest/gtest.h>

using engine::Window;
using RORUR::Common::NativePlugin::CustomScheme;

TEST(Device, aSmallerPictureFillsTheSameScreen) {
    Window::openUnseen(1080, 1920);
    auto* screen = Node::Create("screen")->AddComponent<RORUR::Common::ScreenResolution::Manager>();
    std::string changes;
    screen->onScreenResolutionChanged =
        unbound([&](int w, int h) { changes += std::to_string(w) + "x" + std::to_string(h) + " "; });
    Window::frame(0);
    Vec2 units = Node::SceneRoot()->rect().center();
    screen->SetResolutionScale(0.5f);
    Window::frame(0);
    Window::frame(0);
    EXPECT_EQ(changes, "1080x1920 540x960 ");
    // The picture has half the pixels, but the layout keeps its units, so nothing on the screen
    // moves.
    EXPECT_EQ(Node::SceneRoot()->rect().center(), units);

    struct Notched : engine::Device {
        // Puts itself in place of the real device for as long as phone lives; the destructor gives
        // the place back.
        Notched() { replace(this); }
        ~Notched() override { replace(nullptr); }
        Rect safeArea() override { return {0, .25f, 1, .5f}; }
    } phone;
    // The fractions are taken of the smaller picture: .25 * 960 = 240 and .5 * 960 = 480.
    EXPECT_EQ(screen->SafeArea(), (Rect{0, 240, 540, 480}));
    EXPECT_EQ(screen->CurrentHeightScale(), .5f);

    screen->iPhoneXEmulation = true;
    Window::SetResolution(1125, 2436);
    // The emulation goes before phone, whose quarter would give 609. It keeps 102 free at one end
    // and 132 at the other: 2436 - 102 - 132 = 2202.
    EXPECT_EQ(screen->SafeArea(), (Rect{0, 102, 1125, 2202}));
    Window::SetResolution(2436, 1125);
    // On its side, 132 are free at both ends, 2436 - 264 = 2172, and 63 along one edge, 1125 - 63
    // = 1062.
    EXPECT_EQ(screen->SafeArea(), (Rect{132, 63, 2172, 1062}));
}

TEST(Device, linksAreKeptUntilSomebodyHasDealtWithThem) {
    Prefs::SetString("RorurCustomScheme", ";club://old;");
    CustomScheme::Open("clubs://a");
    Node::Create("resident")->AddComponent<RORUR::Common::ResidentProcess::Manager>();
    EXPECT_FALSE(CustomScheme::IsReady());

    engine::Loop::frame(0);
    EXPECT_TRUE(CustomScheme::IsReady());
    // Holds the separator of the stored list, even doubled, and a backslash, so it comes back
    // whole only if it is escaped when it is stored.
    CustomScheme::Open("club://new;a=1;;b=\\s");
    EXPECT_FALSE(CustomScheme::IsReady());

    engine::Loop::frame(0);
    EXPECT_EQ(CustomScheme::GetURLSchemeList().size(), 2);
    engine::Loop::focus(true);
    engine::Loop::frame(0);
    CustomScheme::EraseURLScheme("club://old");

    // No call can carry the long ones, and one is still there from an earlier version.
    std::string tooLong = "club://" + std::string(25'000, '/');
    Prefs::SetString("RorurCustomScheme", Prefs::GetString("RorurCustomScheme") + ";" + tooLong);
    CustomScheme::Open(tooLong);
    engine::Loop::focus(true);
    engine::Loop::frame(0);
    EXPECT_EQ(CustomScheme::FindURLScheme("club"), "club://new;a=1;;b=\\s");
    EXPECT_EQ(CustomScheme::GetURLSchemeList().size(), 2);
    EXPECT_TRUE(CustomScheme::FindURLScheme("clu").isNone());
}

TEST(Device, knowsItsCountryAndWherePicturesBelong) {
    setenv("LANG", "ja_JP.UTF-8", 1);
    EXPECT_EQ(RORUR::Common::NativePlugin::DeviceInfo::GetDeviceCountryCode(), "JP");
    setenv("LANG", "C", 1);
    EXPECT_EQ(RORUR::Common::NativePlugin::DeviceInfo::GetDeviceCountryCode(), "");

    std::string home = std::getenv("HOME");
    // The reader must skip the comment and the music line, and put the home folder in for $HOME.
    files::write(home + "/user-dirs.dirs", "# user folders\nXDG_MUSIC_DIR=\"$HOME/音楽\"\nXDG_PICTURES_DIR=\"$HOME/画像\"\n");
    files::write(home + "/press.png", "picture");
    String kept = engine::Device::get().keepPicture(home + "/press.png");
    EXPECT_TRUE(kept.startsWith(home + "/画像/palvo ")) << kept.c_str();
    EXPECT_EQ(files::read(std::string(kept)), "picture");
    EXPECT_TRUE(engine::Device::get().keepPicture(home + "/missing.png").isNone());
}
