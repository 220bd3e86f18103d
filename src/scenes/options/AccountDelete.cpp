// Here the player has his account deleted, after a few days to think it over.
#include "api/Common.h"
#include "api/SignInWithApple.h"
#include "engine/Loop.h"
#include "framework/ConstUrl.h"
#include "model/ext/Countdown.h"
#include "model/open/Options.h"
#include "shell/Webview.h"
#include "shell/login/Apple.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "widgets/LitSign.h"

namespace Palvo::Scenes::AccountDelete {
namespace {

using namespace HttpRequest::Common;
using namespace HttpRequest::SignInWithApple;
using RORUR::SignInWithApple::SignInWithAppleRevokeExtension;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTtlTxt, text("option_account_setting_delete_title"));
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(Label, mInfoTitleTxt, text("option_account_setting_delete_cation_title"));
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Toggle, mCheckTgl, text("option_account_setting_delete_agree"), body, entry);
    ELEMENT(Nested<Button>, mContactBtnPi, text("option_account_setting_delete_contact"), body, entry);
    ELEMENT(Nested<Button>, mOkBtnPi, text("option_account_setting_delete_title"), irreversible);
    ELEMENT(Nested<Button>, mCanselBtnPi, text("common_cancel"), wayOut);
};

// The account is deleted some days later; the text names the day. It may have its line breaks written as "\n".
String withDate(const String& text) {
    return text.replace("\\n", "\n").replace("[date_time]", HttpRequest::GetAccountDeleteDate());
}

class Scene : public Screen<Builder, View> {
    void Load() override { AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse()); }

    void Show() override {
        mView->mSign->Set("trash-o", palette::kBad);
        mView->mInfoTxt->SetText(withDate(T("option_account_setting_delete_cation")));
        mView->mCheckTgl->onValueChanged = bind(this, [this](bool agreed) { mView->mOkBtnPi->SetInteractable(agreed); });
        mView->mOkBtnPi->SetInteractable(false);
        mView->mOkBtnPi->onClick = bind(this, [this] {
            QuickDialog2Btn(T("option_account_setting_delete_confirm"), T("option_account_setting_delete"), T("common_cancel"),
                bind(this, &Scene::Delete));
        });
        mView->mCanselBtnPi->onClick = bind(this, &Scene::Close);
        mView->mContactBtnPi->onClick = [] { Webview::Show(Palvo::Base::ConstUrl::s_DELETE_SUPPORT_URL); };
    }

    // An account that is tied to a login with Apple is untied first. If that fails, nothing is deleted.
    void Delete() {
        AddIndependentJob(CheckSignInWithAppleRequest::Create(), [this](auto reply) {
            if (reply->siwa_status < 1) return EnterDeletion();
            SignInWithAppleRevokeExtension::RequestSIWARevoke(bind(this, [this](int code) {
                if (code == 0) EnterDeletion();
            }));
        });
    }

    void EnterDeletion() {
        AddIndependentJob(AccountDeleteEntryRequest::Create(),
            [] { QuickDialog(withDate(T("option_account_setting_delete_success")), [] { engine::Loop::quit(); }); });
    }
};

SCREEN("Prefabs/Option/option_account_delete", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::AccountDelete
