#include "model/open/Options.h"

#include "engine/Settings.h"
#include "framework/ConstUrl.h"
#include "model/Context.h"
#include "shell/login/Manager.h"
#include "tests/Phone.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;

namespace {

TEST(OptionMenus, LeadEverywhereAndBack) {
    boot();
    logIn();
    for (auto [button, scene] : {std::pair("mGraphicSetBtnPi", "OptionGraphicSetting"), {"mNotificationSetBtnPi", "OptionNotification"},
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

TEST(OptionMenus, OpenPagesOfTheGameAndOfTheWeb) {
    boot();
    logIn();
    Phone phone;
    Settings::Set("support.site", "https://help.example/");
    Settings::Set("support.form", "12");
    Palvo::Context::mIsGDPRRestriction = true;
    open(New<OptionTop::Builder>());
    EXPECT_FALSE(usable("mNotificationSetBtnPi"));
    press("mGdprBtnPi");
    EXPECT_EQ(phone.taken(), std::string("open=https://help.example/hc/en-us/requests/new?ticket_form_id=12&guid=" + RORUR::Login::Manager::Account() + "&adid= "));

    Palvo::Context::mGDPRTermsOfUseURL = "GDPR/en/TermsofUse.htm";
    Palvo::Context::mGDPRPrivacyPolicyURL = "../../etc/passwd";
    press("mLicenseInfoBtnPi");
    press("mAgreementBtnPi");
    EXPECT_NE(shown("mContentTxt").find("<b>2. Your account</b>"), std::string::npos);
    press("back");
    press("mPolicyBtnPi");
    EXPECT_EQ(current(), "LicenseInfo") << "no document of the game";
    Palvo::Context::mGDPROnline = true;
    Palvo::Context::mGDPRPrivacyPolicyURL = "https://legal.example/pp";
    press("mPolicyBtnPi");
    EXPECT_EQ(phone.taken(), "open=https://legal.example/pp ");
}

TEST(OptionMenus, SignInToTheGamesService) {
    open(New<TitleOptionTop::Builder>());
    EXPECT_FALSE(usable("mGooglePlayGamesBtnPi")) << "not on this device";
    press("back");
    Phone phone;
    open(New<TitleOptionTop::Builder>());
    press("ゲームサービスにサインイン");
    press("ゲームサービスからサインアウト");
    EXPECT_FALSE(phone.isIn);
    EXPECT_TRUE(usable("ゲームサービスにサインイン"));
}

}  // namespace
