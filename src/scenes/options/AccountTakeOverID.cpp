// Here a player brings his account to this device with its transfer ID and password.
#include "api/Common.h"
#include "framework/Localize.h"
#include "model/open/Options.h"
#include "scenes/options/Account.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "widgets/LitSign.h"

namespace Palvo::Scenes::AccountTakeOverID {
namespace {

using HttpRequest::Common::AccountTransferLanguageSetRequest;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("option_account_takeover_title"));
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(Label, mInfo, text("option_account_takeover_id_info"));
    ELEMENT(Label, mIdInputFieldTitle, text("option_account_takeover_id_id"));
    ELEMENT(InputField, mIdInputField);
    ELEMENT(Label, mPassInputFieldTitle, text("option_account_takeover_id_pass"));
    ELEMENT(InputField, mPassInputField);
    ELEMENT(Label, mCation, text("option_account_takeover_id_cation"));
    ELEMENT(Nested<Button>, mPositiveBtnPI, text("option_account_takeover_id_ok"), filled);
};

// Transfer() works in steps that must keep their order: check both fields, send the language
// request, and start the takeover only from that request's callback.
class Scene : public Screen<Builder, View> {
    void Load() override { AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse()); }

    void Show() override {
        mView->mSign->Set("mobile", palette::kAccent);
        // Set before the player can type, so the field treats its text as a password from the
        // first character.
        mView->mPassInputField->password = true;
        mView->mPositiveBtnPI->onClick = bind(this, &Scene::Transfer);
    }

    void Transfer() {
        String id = mView->mIdInputField->text();
        String password = mView->mPassInputField->text();
        // The ID is checked first, so with both fields empty only the ID's message appears. Either
        // message ends the method before anything is sent. Only emptiness is tested here: an ID of
        // one character goes on to the server.
        if (id.empty()) return QuickDialog(T("option_account_takeover_id_id_notinput"));
        if (password.empty()) return QuickDialog(T("option_account_takeover_id_pass_notinput"));

        // First the server learns in which language to answer.
        AddIndependentJob(AccountTransferLanguageSetRequest::Create(id, Palvo::Base::Localize::Manager::Language()),
            [this, id, password] {
                // Runs as the callback of the language request, so moving it out would lose the
                // order of the two requests. The ID and password are captured by value because
                // they are locals of Transfer(), which may have returned by then.
                TakeOver(*this, RORUR::Login::AccountTransferExecPassword(id, password), "option_account_takeover_id_success");
            },
            {.stays = true});
    }
};

SCREEN("Prefabs/Option/option_account_takeover_idpw", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::AccountTakeOverID
