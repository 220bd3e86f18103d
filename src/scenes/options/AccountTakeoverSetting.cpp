// What the player needs to take his account to another device: its ID, a password, or an outside login.
#include "engine/Prefs.h"
#include "framework/NativePlugin.h"
#include "model/open/Options.h"
#include "scenes/options/Account.h"
#include "shell/scene/Screen.h"

#include <algorithm>

namespace Palvo::Scenes::AccountTakeoverSetting {
namespace {

using namespace RORUR::Login;

constexpr int kShortestPassword = 8, kLongestPassword = 16;

// The key of the text that says what is wrong with a new password; none if it can be used.
const char* faultOf(const String& password) {
    auto isPlain = [](char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    if (!std::ranges::all_of(password.view(), isPlain)) return "option_account_setting_pass_char_error";
    if (password.size() < kShortestPassword || password.size() > kLongestPassword)
        return "option_account_setting_pass_length_error";
    return nullptr;
}

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("option_account_setting_title"));
    ELEMENT(Node, mIdObj, top);
    ELEMENT(Label, mIdTitle, text("option_account_setting_id_title"), in(mIdObj));
    ELEMENT(Label, mId, in(mIdObj), span(.6f));
    ELEMENT(Button, mIdCopyButton, text("option_account_setting_id_copy"), in(mIdObj), span(.4f));
    ELEMENT(Label, mIdInfo, text("option_account_setting_id_cation"), in(mIdObj));
    ELEMENT(Node, mPassObj, top);
    ELEMENT(Label, mPassTitle, text("option_account_setting_pass_title"), in(mPassObj));
    ELEMENT(InputField, mPassInputField, in(mPassObj), span(.6f));
    ELEMENT(Button, mDecideButton, text("option_account_setting_pass_pos"), in(mPassObj), span(.4f));
    ELEMENT(Label, mPassCation, text("option_account_setting_pass_cation"), in(mPassObj));
    ELEMENT(Node, mLinkBtnBase, top);
    ELEMENT(Label, mFbTitle, text("option_account_setting_fb_title"), in(mLinkBtnBase));
    ELEMENT(Label, mFbInfo, text("option_account_setting_fb_info"), in(mLinkBtnBase));
    ELEMENT(Button, mFbButton, text("option_account_takeover_facebook"), in(mLinkBtnBase));
    ELEMENT(Button, mAppleButton, text("option_account_takeover_siwa"), in(mLinkBtnBase));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mId->SetText(Manager::TransferId());
        mView->mIdCopyButton->onClick = [] { RORUR::Common::NativePlugin::Clipboard::SetTextToClipboard(Manager::TransferId()); };

        // Stars stand for the password that was set last.
        int length = std::max(Prefs::GetInt(kPasswordLength), 0);  // a damaged file could hold a negative length
        String stars = std::string(size_t(length), '*');
        mView->mPassInputField->SetText(stars);
        mView->mPassInputField->onValueChanged =
            bind(this, [this](const String&) { mView->mDecideButton->SetInteractable(true); });
        mView->mDecideButton->SetInteractable(false);
        mView->mDecideButton->onClick = bind(this, &Scene::SetPassword);

        bool hasLogins = ShowLogins(*mView->mFbButton, *mView->mAppleButton);
        mView->mLinkBtnBase->SetActive(hasLogins);
        mView->mFbButton->onClick =
            bind(this, [this] { Register(AccountTransferRegistFacebook(), "option_account_setting_fb_success"); });
        mView->mAppleButton->onClick =
            bind(this, [this] { Register(AccountTransferRegistSignInWithApple(), "option_account_setting_siwa_success"); });

        // Warns, on every visit, that club and photos are kept on this device only.
        QuickDialog(T("option_account_setting_photo_cation"), T("common_ok"));
    }

    void SetPassword() {
        String password = mView->mPassInputField->text();
        if (const char* fault = faultOf(password)) return QuickDialog(T(fault));
        Register(AccountTransferRegistPassword(Manager::TransferId(), password), "option_account_setting_id_succsess",
            password.size());
    }

    // From now on, this proof opens the account on another device. `passwordLength` is 0 when the proof is no password.
    void Register(const Ref<RORUR::Login::AccountTransfer>& proof, const char* message, int passwordLength = 0) {
        auto registered = bind(this, [this, message, passwordLength](Ref<RORUR::Http::Response>, int code, String) {
            if (code != 0) return;  // the user has been told of a refusal, or has given up himself
            if (passwordLength) Prefs::SetInt(kPasswordLength, passwordLength);
            Prefs::Save();  // writes nothing if nothing has changed
            QuickDialog(T(message), bind(this, &Scene::Close));
        });
        Manager::RequestAccountTransferAsync(proof, registered);
    }
};

SCREEN("Prefabs/Option/option_account_takeover_setting", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::AccountTakeoverSetting
