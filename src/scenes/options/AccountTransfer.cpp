// For developers: takes an account over from the title.
#include "model/open/Options.h"
#include "shell/login/Manager.h"
#include "shell/login/Transfer.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::AccountTransfer {
namespace {

using namespace RORUR::Login;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mainText, text("option_account_takeover_title"));
    ELEMENT(InputField, inputTransferId, text("option_account_takeover_id_id"));
    ELEMENT(InputField, inputPassword, text("option_account_takeover_id_pass"));
    ELEMENT(Button, btnAccountTransfer, text("option_account_takeover_id_ok"));
    ELEMENT(Button, btnCancel, text("common_back"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->inputPassword->password = true;
        mView->btnAccountTransfer->onClick = bind(this, &Scene::Transfer);
        mView->btnCancel->onClick = bind(this, &Scene::Close);
    }

    // Asks the server directly with the fields as they stand when the button is tapped. The screen
    // stays open after either result, so another try can follow at once.
    void Transfer() {
        auto proof = AccountTransferExecPassword(mView->inputTransferId->text(), mView->inputPassword->text());
        // Code 0 means success. Since + binds more tightly than ?:, the error is appended to the
        // failure text alone, on a line of its own. The result takes the place of the title in
        // mainText, and a later try overwrites it.
        Manager::RequestAccountTransferAsync(proof, bind(this, [this](Ref<RORUR::Http::Response>, int code, String error) {
            mView->mainText->SetText(
                code == 0 ? T("option_account_transfer_done") : T("option_account_transfer_failed") + "\n" + error);
        }));
    }
};

SCREEN("Prefabs/UI/Title/AccountTransfer")

}  // namespace
}  // namespace Palvo::Scenes::AccountTransfer
