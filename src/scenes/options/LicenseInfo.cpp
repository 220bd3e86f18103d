// The terms, the privacy policy and the copyright notices, to be read.
#include "common/AppSettings.h"
#include "engine/device/Device.h"
#include "framework/ConstUrl.h"
#include "model/open/Options.h"
#include "shell/Legal.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::LicenseInfo {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextTitle, text("option_licenseinfo_title_info"));
    ELEMENT(Nested<Button>, mAgreementBtnPi, text("option_licenseinfo_agreement"), body, entry);
    ELEMENT(Nested<Button>, mRorizirodiAgreementBtnPi, text("option_licenseinfo_rorizirodi_agreement"), body, entry);
    ELEMENT(Nested<Button>, mPolicyBtnPi, text("option_licenseinfo_policy"), body, entry);
    ELEMENT(Nested<Button>, mCopylightBtnPi, text("option_licenseinfo_copylight"), body, entry);
    ELEMENT(Nested<Button>, mCancelBtnPi, text("common_cancel"), wayOut);
};

// The edition for Japan shows it in the browser.
void showPrivacyPolicy() {
    using Build = Base::AppSettings::Manager;
    // Looked up on each tap from the settings of the build, so it is the edition that decides
    // here, not the language the player has chosen.
    bool isJapanese = Build::Instance()->destination() == Build::JAPAN;
    if (isJapanese) engine::openUrl(Base::ConstUrl::s_PRIVACY_POLICY_URL);
    else Legal::ShowPrivacyPolicy();
}

// The four buttons for documents use nothing of the scene, so their handlers capture nothing and
// need no bind to it. Closing does touch the scene, hence the bind(this, ...) there.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mAgreementBtnPi->onClick = [] { Legal::ShowTermsOfUse(); };
        mView->mRorizirodiAgreementBtnPi->onClick = [] { Legal::ShowPhotoTerms(); };
        // A free function with no scene behind it, therefore wrapped with unbound() where Close
        // needs bind().
        mView->mPolicyBtnPi->onClick = unbound(showPrivacyPolicy);
        // The notices are a file opened by its name, so renaming that file means changing this
        // line too.
        mView->mCopylightBtnPi->onClick = [] { Webview::ShowFile("copyright_android.html"); };
        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
    }
};

// With the header hidden, the cancel button is the way out that the view itself offers.
SCREEN("Prefabs/Option/dialog_license_info", .hidesHeader = true)

}  // namespace
}  // namespace Palvo::Scenes::LicenseInfo
