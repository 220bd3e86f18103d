// The ways to bring an account from another device to this one.
#include "model/open/Options.h"
#include "scenes/options/Account.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "widgets/LitSign.h"

namespace Palvo::Scenes::AccountTakeover {
namespace {

using namespace RORUR::Login;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("option_account_takeover_title"));
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(Label, mInfo, text("option_account_takeover_info"));
    ELEMENT(Label, mCation, text("option_account_takeover_cation_android"));
    ELEMENT(Nested<Button>, mIdBtn, text("option_account_takeover_id"), body, entry);
    ELEMENT(Button, mFacebookBtn, text("option_account_takeover_facebook"), body, entry);
    ELEMENT(Button, mSignInWithAppleBtn, text("option_account_takeover_siwa"), body, entry);
};

class Scene : public Screen<Builder, View> {
    void Load() override { AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse()); }

    void Show() override {
        mView->mSign->Set("mobile", palette::kAccent);
        // The result is ignored, unlike in AccountTakeoverSetting, where it hides the whole group
        // of logins: here the button for the ID stays in any case, so the screen keeps a way to go
        // on.
        ShowLogins(*mView->mFacebookBtn, *mView->mSignInWithAppleBtn);
        // This way needs input first, so it opens a screen of its own. The two logins below ask
        // for nothing here and go straight to TakeOver().
        mView->mIdBtn->onClick = opens<AccountTakeOverID::Builder>();
        // The proof is created inside the lambda, so each tap makes a new one and none is made by
        // merely opening the screen.
        mView->mFacebookBtn->onClick =
            bind(this, [this] { TakeOver(*this, AccountTransferExecFacebook(), "option_account_takeover_fb_success"); });
        mView->mSignInWithAppleBtn->onClick =
            bind(this, [this] { TakeOver(*this, AccountTransferExecSignInWithApple(), "option_account_takeover_siwa_success"); });
    }
};

SCREEN("Prefabs/Option/option_account_takeover", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::AccountTakeover
