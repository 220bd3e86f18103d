// The options that the title offers, before anybody has logged in.
#include "common/AppSettings.h"
#include "engine/device/Device.h"
#include "framework/ConstUrl.h"
#include "model/Context.h"
#include "model/open/Options.h"
#include "model/open/Start.h"
#include "scenes/options/Menu.h"
#include "shell/Achievement.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::TitleOptionTop {
namespace {

using Palvo::Base::ConstUrl;
using Build = Palvo::Base::AppSettings::Manager;
using Games = Palvo::Base::Achievement::Manager;
using Palvo::Base::Achievement::InitResult;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("option_title"));
    ELEMENT(Nested<Button>, mGraphicSetBtnPi, text("option_graphic_setting_title"), top, entry, icon("television"));
    ELEMENT(Nested<Button>, mAccountTransferSetBtnPi, text("option_account_takeover_title"), top, entry, icon("user-circle-o"));
    ELEMENT(Nested<Button>, mDownloadBtnPi, text("option_download_title"), top, entry, icon("download"));
    ELEMENT(Nested<Button>, mHelpBtnPi, text("option_other_contact"), top, entry, icon("question"));
    ELEMENT(Nested<Button>, mLicenseInfoBtnPi, text("option_licenseinfo_title"), top, entry, icon("info"));
    ELEMENT(Nested<Button>, mHomepageBtnPi, text("option_other_website"), top, entry, icon("home"));
    ELEMENT(Nested<Button>, mLanguageSetBtnPi, text("option_other_language"), top, entry, icon("globe"));
    ELEMENT(Nested<Button>, mOSSettingsBtnPi, text("option_ossettings_title"), top, entry, icon("cog"));
    // The only entry without a fixed text: its label depends on whether the player is signed in,
    // and ShowGamesService() sets it.
    ELEMENT(Nested<Button>, mGooglePlayGamesBtnPi, top, entry, icon("gamepad"));
};

// Keeps no fields of its own. Whether the player is signed in is asked of Games whenever it
// matters, so label and handler can't go by an outdated copy.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mGraphicSetBtnPi->onClick = opens<OptionGraphicSetting::Builder>();
        mView->mAccountTransferSetBtnPi->onClick = opens<AccountTakeover::Builder>();
        mView->mDownloadBtnPi->onClick = opens<OptionDownload::Builder>();
        mView->mHelpBtnPi->onClick = [] { engine::openUrl(ConstUrl::s_SUPPORT_URL); };
        mView->mLicenseInfoBtnPi->onClick = opens<LicenseInfo::Builder>();
        mView->mHomepageBtnPi->onClick = [] { engine::openUrl(ConstUrl::s_OFFICIAL_URL); };

        // Shown for the INTERNATIONAL destination alone. A new destination has no choice of
        // language until it is added here.
        mView->mLanguageSetBtnPi->SetActive(Build::Instance()->destination() == Build::INTERNATIONAL);
        // The builder is made by hand instead of with opens(), because mBackFlag has to be set on
        // it before ChangeScene() is called.
        mView->mLanguageSetBtnPi->onClick = [] {
            auto builder = New<OptionLanguage::Builder>();
            builder->mBackFlag = true;
            builder->ChangeScene();
        };
        mView->mOSSettingsBtnPi->onClick = [] { OpenSystemSettings(); };

        // Both conditions must hold: with the service available but the player under the GDPR
        // restriction, the entry is hidden.
        mView->mGooglePlayGamesBtnPi->SetActive(Games::IsAvailable() && !Context::IsGDPRRestriction());
        // The state is checked at the tap and not when the screen is shown, so one handler serves
        // both directions: after a sign-out, the next tap signs in.
        mView->mGooglePlayGamesBtnPi->onClick = bind(this, [this] {
            if (Games::IsAuth()) SignOut();
            else SignIn();
        });
        ShowGamesService();
    }

    // Takes the label from the current state, so it has to be called again after a change of it,
    // as SignOut() and SignIn() do.
    void ShowGamesService() {
        mView->mGooglePlayGamesBtnPi->SetText(T(Games::IsAuth() ? "option_gpgs_sign_out" : "option_gpgs_title"));
    }

    // The label is renewed right after the call, without waiting for an answer as SignIn() does.
    void SignOut() {
        Games::SignOut();
        ShowGamesService();
    }

    // Until the answer, neither the screen nor the header takes a tap.
    void SignIn() {
        // Both blocks are set before the sign-in starts, so the callback that lifts them can't
        // come first.
        mView->SendBlock(true);
        Header::instance().SetInteractable(false);
        Games::ManualSignIn(bind(this, [this](InitResult result) {
            // Both blocks are lifted before the result is looked at. If that were done for SUCCESS
            // alone, a failed sign-in would leave the player on a screen that takes no taps.
            Header::instance().SetInteractable(true);
            mView->SendBlock(false);
            // Results other than SUCCESS share one message, and the label stays as it was.
            if (result == InitResult::SUCCESS) ShowGamesService();
            else QuickDialog(T("option_gpgs_error"));
        }));
    }

    // The title starts afresh.
    void OnBack2PreviousScene() override {
        // Doesn't call the base class, so the usual way back isn't taken: the header is hidden,
        // and a newly built Title takes the place of this screen.
        Header::instance().Hide();
        New<Title::Builder>()->ChangeSceneNoReturn();
    }
};

SCREEN("Prefabs/Option/option_top", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::TitleOptionTop
