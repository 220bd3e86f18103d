/*
 * Drives the option menus, the web window and the busy sign the way a player would: a scene is
 * opened through its Builder, buttons are pressed by object name or visible text, and the checks
 * read the scene on top or the text shown. Tests that need an account call boot and logIn first.
 * Settings, the Context members and the language are reached statically, not through the scene, so
 * a test sets them before the press or opening that depends on them.
 */
#include "model/open/Options.h"

#include "engine/Settings.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Probe.h"
#include "framework/Localize.h"
#include "model/Context.h"
#include "shell/Webview.h"
#include "shell/connection/Busy.h"
#include "shell/login/Manager.h"
#include "tests/Phone.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;

namespace {

// Each round presses back twice. The second one has to uncover TestStart, so a scene left over
// from an earlier round would be noticed here.
TEST(OptionMenus, leadEverywhereAndBack) {
    boot();
    logIn();
    // Only the first entry names std::pair: the element type is deduced from it, and the bare
    // braces after it convert to that type.
    for (auto [button, scene] :
        {std::pair("mGraphicSetBtnPi", "OptionGraphicSetting"), {"mNotificationSetBtnPi", "OptionNotification"},
            {"mDownloadBtnPi", "OptionDownload"}, {"mLicenseInfoBtnPi", "LicenseInfo"}}) {
        open(New<OptionTop::Builder>());
        press(button);
        EXPECT_EQ(current(), scene);
        press("back");
        EXPECT_EQ(current(), "OptionTop");
        press("back");
        EXPECT_EQ(current(), "TestStart");
    }
}

TEST(OptionMenus, openPagesOfTheGameAndOfTheWeb) {
    boot();
    logIn();
    String pages = Settings::Get("server.root") + "pages/";
    // The address of the support form is put together from these two values: the site ending in
    // pages/ and form 12 must give pages/hc/en-us/requests/new?ticket_form_id=12 and so on.
    Settings::Set("support.site", pages);
    Settings::Set("support.form", "12");
    Palvo::Context::mIsGDPRRestriction = true;
    open(New<OptionTop::Builder>());
    EXPECT_FALSE(usable("mNotificationSetBtnPi"));
    // Has to exist before the press, since taken() reports what the game asked of the device. The
    // exact comparison below also proves that nothing but this one address was opened.
    Phone phone;
    press("mGdprBtnPi");
    String form = pages + "hc/en-us/requests/new?ticket_form_id=12&guid=" + RORUR::Login::Manager::Account() + "&adid=";
    EXPECT_EQ(phone.taken(), "open=" + std::string(form) + " ");

    // A relative address names a document of the game, whose text appears in mContentTxt without
    // the web window.
    Palvo::Context::mGDPRTermsOfUseURL = "GDPR/en/TermsofUse.htm";
    Palvo::Context::mGDPRPrivacyPolicyURL = "../../etc/passwd";
    press("mLicenseInfoBtnPi");
    press("mAgreementBtnPi");
    EXPECT_NE(shown("mContentTxt").find("You may play this game free of charge"), std::string::npos);
    press("back");
    press("mPolicyBtnPi");
    EXPECT_EQ(current(), "LicenseInfo") << "no document of the game";
    // From here the same button hands its address to the Webview, which must report it unchanged.
    Palvo::Context::mGDPROnline = true;
    Palvo::Context::mGDPRPrivacyPolicyURL = pages + "privacy";
    press("mPolicyBtnPi");
    EXPECT_EQ(Webview::address(), pages + "privacy");
}

TEST(Webview, followsLinksAndCallsBackOnceItIsClosed) {
    open(New<OptionTop::Builder>());
    // Static, so that the lambda can count without a capture. It isn't set back between the steps,
    // which makes the expectations running totals: 0, 1, 3 and 4.
    static int closed;
    Callback<> count = [] { ++closed; };

    Webview::ShowHelp(3, count);
    settle();
    EXPECT_EQ(shown("mTitleTxt"), "自動進行");
    press("ヘルプの目次");
    picture("webview");
    EXPECT_EQ(flaws(), "");
    press("アリーナ");
    EXPECT_EQ(shown("mTitleTxt"), "アリーナ");
    EXPECT_EQ(closed, 0);

    press("back");
    EXPECT_EQ(closed, 1);

    // Neither address may leave a window open, yet each still has to call back, which takes the
    // total from 1 to 3. Otherwise a caller waiting for the close would wait forever.
    for (String url : {Settings::Get("server.root") + "pages/none", String("file:///etc/passwd")}) {
        Webview::Show(url, count);
        settle(60);
        EXPECT_FALSE(Webview::isVisible());
    }
    EXPECT_EQ(closed, 3);

    // Nothing settles between the two calls, so both are pending together. One back must end them,
    // and the total rises only from 3 to 4.
    Webview::ShowHelp(3, count);
    Webview::ShowHelp(3, count);
    settle();
    press("back");
    settle();
    EXPECT_EQ(closed, 4);
    EXPECT_FALSE(engine::Probe::find("mButtomBtnPi")) << "two pages asked for at once share the window";
}

TEST(OptionMenus, changeTheLanguageAndBeginAgain) {
    using namespace Palvo::Base::Localize;
    boot();
    logIn();
    // A known language to start from, so that OK without a choice can be told from a real change.
    Manager::SetLanguage(Japanese);
    open(New<TitleOptionTop::Builder>());
    press("mLanguageSetBtnPi");
    press("mOkBtnPi");
    EXPECT_EQ(current(), "TitleOptionTop");
    EXPECT_EQ(Manager::Language(), Japanese) << "nobody has chosen another";
    EXPECT_TRUE(OptionLanguage::IsLanguageSelected());

    press("mLanguageSetBtnPi");
    press("English");
    press("mOkBtnPi");
    EXPECT_EQ(Manager::Language(), English);
    EXPECT_EQ(current(), "Title") << "by way of the server";

    open(New<TitleOptionTop::Builder>());
    EXPECT_EQ(shown("mTitleTxt"), "Options");
    press("back");
    EXPECT_EQ(current(), "Title");
}

TEST(OptionMenus, signInToTheGamesService) {
    open(New<TitleOptionTop::Builder>());
    EXPECT_FALSE(usable("mGooglePlayGamesBtnPi")) << "not on this device";
    press("back");
    Phone phone;
    // Opened anew now that a Phone exists. Signing in and out again must leave isIn false and the
    // sign-in button ready for another go.
    open(New<TitleOptionTop::Builder>());
    press("ゲームサービスにサインイン");
    press("ゲームサービスからサインアウト");
    EXPECT_FALSE(phone.isIn);
    EXPECT_TRUE(usable("ゲームサービスにサインイン"));
}

}  // namespace

TEST(BusySign, saysThatItIsLoading) {
    open(New<Palvo::Scenes::OptionTop::Builder>());
    // The sign is wanted for as long as a Busy lives. The optional lets the test end one with
    // reset and begin another with emplace at exact moments.
    std::optional<Palvo::Connection::Busy> busy(std::in_place);
    auto* group = engine::Probe::find("mLoading")->GetComponentInParent<GroupAlpha>();
    pass(.2f);
    EXPECT_EQ(group->alpha(), 0) << "quick replies are over before it is seen";
    pass(.2f);
    EXPECT_NEAR(group->alpha(), 1, .01);
    picture("busy");
    EXPECT_TRUE(shown("mLoading").starts_with("読み込み中"));

    // No time passes between the end and the new beginning, so the sign must stay at full alpha
    // instead of going through its delay again.
    busy.reset();
    busy.emplace();
    pass(.02f);
    EXPECT_NEAR(group->alpha(), 1, .01) << "it doesn't blink between two requests";
    EXPECT_FALSE(usable("mGraphicSetBtnPi"));
    busy.reset();
    EXPECT_TRUE(usable("mGraphicSetBtnPi")) << "while it fades out";
    // Buttons work as soon as the last Busy ends, but the sign itself needs this time to go. Since
    // group was found through mLoading, it isn't read after this.
    pass(.2f);
    EXPECT_FALSE(engine::Probe::find("mLoading"));

    // Two beginnings and two ends, three of these steps without a frame between them. They must
    // cancel out, or the menu would stay blocked.
    busy.emplace();
    busy.reset();
    busy.emplace();
    pass(.02f);
    busy.reset();
    EXPECT_TRUE(usable("mGraphicSetBtnPi")) << "where quick requests have followed each other in one frame";
}
