// The options, as the game's menu opens them.
#include "common/AppSettings.h"
#include "engine/Settings.h"
#include "engine/device/Device.h"
#include "model/Context.h"
#include "model/open/Options.h"
#include "scenes/options/Menu.h"
#include "shell/login/Manager.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::OptionTop {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("option_title"));
    // Text and icon of an entry are fixed here, while Show() decides what a tap does. A new entry
    // needs both.
    ELEMENT(Nested<Button>, mGraphicSetBtnPi, text("option_graphic_setting_title"), top, entry, icon("television"));
    ELEMENT(Nested<Button>, mSoundSetBtnPi, text("option_sound_title"), top, entry, icon("volume-up"));
    ELEMENT(Nested<Button>, mNotificationSetBtnPi, text("option_notification_main_title"), top, entry, icon("bell"));
    ELEMENT(Nested<Button>, mAccountTransferSetBtnPi, text("option_account_setting_title"), top, entry, icon("user-circle-o"));
    ELEMENT(Nested<Button>, mDownloadBtnPi, text("option_download_title"), top, entry, icon("download"));
    ELEMENT(Nested<Button>, mLicenseInfoBtnPi, text("option_licenseinfo_title"), top, entry, icon("info"));
    ELEMENT(Nested<Button>, mOSSettingsBtnPi, text("option_ossettings_title"), top, entry, icon("cog"));
    ELEMENT(Nested<Button>, mGdprBtnPi, text("option_gdpr_title"), top, entry, icon("shield"));
};

// The address tells the support which account the user is asking about. `adid` is an identifier for advertisements, which this
// device doesn't have.
void OpenGDPRForm() {
    // The address already has its question mark and first parameter, which is why the account is
    // joined on with an ampersand.
    String form = Settings::Get("support.site") + "hc/en-us/requests/new?ticket_form_id=" + Settings::Get("support.form");
    engine::openUrl(form + "&guid=" + RORUR::Login::Manager::Account() + "&adid=");
}

class Scene : public Screen<Builder, View> {
    void Show() override {
        using Build = Palvo::Base::AppSettings::Manager;
        // opens() is called right here, while the screen is being shown. What it returns is the
        // handler that runs at the tap.
        mView->mGraphicSetBtnPi->onClick = opens<OptionGraphicSetting::Builder>();
        mView->mSoundSetBtnPi->onClick = opens<OptionSound::Builder>();
        mView->mNotificationSetBtnPi->onClick = opens<OptionNotification::Builder>();
        // The entry stays in the list but can't be tapped, unlike the one for GDPR below, which is
        // switched off as a whole.
        mView->mNotificationSetBtnPi->SetInteractable(!Context::IsGDPRRestriction());  // who is too young to consent gets none
        // The options of the title open AccountTakeover under the same icon; here, with an account
        // logged in, it is AccountTakeoverSetting.
        mView->mAccountTransferSetBtnPi->onClick = opens<AccountTakeoverSetting::Builder>();
        mView->mDownloadBtnPi->onClick = opens<OptionDownload::Builder>();
        mView->mLicenseInfoBtnPi->onClick = opens<LicenseInfo::Builder>();
        // This handler and the next call free functions and capture nothing, so they aren't bound
        // to the scene.
        mView->mOSSettingsBtnPi->onClick = [] { OpenSystemSettings(); };
        mView->mGdprBtnPi->onClick = [] { OpenGDPRForm(); };
        // Compares with JAPAN alone, so a destination that is added later shows the form unless it
        // is excluded here too. The handler is set in either case.
        mView->mGdprBtnPi->SetActive(Build::Instance()->destination() != Build::JAPAN);
    }
};

SCREEN("Prefabs/Option/option_ingame_top", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::OptionTop
