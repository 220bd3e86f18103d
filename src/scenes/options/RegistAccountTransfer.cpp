// For developers: sets the password with which this account can be taken over.
#include "engine/Log.h"
#include "model/open/Options.h"
#include "shell/login/Manager.h"
#include "shell/login/Transfer.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::RegistAccountTransfer {
namespace {

using namespace RORUR::Login;

struct View : DaskExtensions::ViewBase {
    // Has no text of its own, because Show() fills it with the identifiers of the account.
    ELEMENT(Label, text_);
    ELEMENT(InputField, inputPassword, text("option_account_takeover_id_pass"));
    ELEMENT(Button, btnRegistTransfer, text("option_account_setting_pass_pos"));
    ELEMENT(Button, btnBackScene, text("common_back"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The numbers in braces stand for the arguments in their order. The text is put together
        // once, so it doesn't follow a later change of the identifiers.
        mView->text_->SetText(Format::text(
            "Account ID : {0}\nUUID : {1}\nTransfer ID : {2}", Manager::Account(), Manager::Uuid(), Manager::TransferId()));
        mView->btnRegistTransfer->onClick = bind(this, &Scene::Register);
        mView->btnBackScene->onClick = bind(this, &Scene::Close);
    }

    // The log tells how it went.
    void Register() {
        // The password is read at the tap, so what counts is the text in the field at that moment.
        auto proof = AccountTransferRegistPassword(Manager::TransferId(), mView->inputPassword->text());
        // The answer comes later, in the callback. Code 0 means success, and other codes are
        // logged together with the error text. The screen stays open either way, so the player can
        // register again.
        Manager::RequestAccountTransferAsync(proof, bind(this, [](Ref<RORUR::Http::Response>, int code, String error) {
            if (code != 0) logWarning("引継ぎパスワード登録失敗\n", error);
            else logInfo("引継ぎパスワード登録完了");
        }));
    }
};

SCREEN("Prefabs/UI/AccountTransfer/RegistAccountTransfer")

}  // namespace
}  // namespace Palvo::Scenes::RegistAccountTransfer
