/*
 * Sends requests through a Call that sorts refusals: maintenance and an outdated client lead away
 * without reaching mFinished, while other refusals and all failures go to the shared dialogs of
 * Call.
 */
#include "shell/connection/HttpLogin.h"

#include "api/ResCode.h"
#include "engine/T.h"
#include "engine/device/Device.h"
#include "framework/ConstUrl.h"
#include "model/open/Start.h"
#include "shell/Header.h"
#include "shell/connection/Call.h"
#include "shell/scene/Base.h"

namespace Palvo::Connection::HttpLogin {
namespace {

using namespace Scenes::Dialog;
using Base::ConstUrl;

struct LoginCall : Call {
    void refused(const Sent& request, int code, const String& msg) override {
        // Maintenance is tested first, so it wins even when a newer client is needed too.
        if (code == CommonResCode::MAINTENANCE_NOW) return showMaintenance(msg);
        // Once s_IS_NEED_VERSION_UP is above 0, any other refusal leads to the update as well,
        // whatever its code.
        if (code == CommonResCode::CLIENT_VERSION_UPDATE || ConstUrl::s_IS_NEED_VERSION_UP > 0) return OnResClientUpdateExec();
        auto dialog = ArgumentType4(msg);
        dialog->buttons[0].text = T("gamestart_geturl_other_err_retry_btn");
        showRefusal(dialog, request, code, msg);
    }

    void failed(const Sent& request, const String& text) override { showFailure(ArgumentType4(text), request); }

    static void showMaintenance(const String& msg) {
        // Without a message there is nothing to read, so the screen changes at once; otherwise it
        // changes when the dialog is answered.
        if (msg.empty()) OnResMaintainanceExec();
        else Palvo::Scene::Base::QuickDialog(msg, T("common_ok"), [] { OnResMaintainanceExec(); });
    }
};

}  // namespace

void Request(const Ref<RORUR::Http::Request>& request, const Finished& finished, bool retryRefused) {
    New<LoginCall>()->Begin(request, finished, retryRefused);
}

void OnResClientUpdateExec() {
    // The text may have its line breaks written as "\n".
    String message = T("gamestart_geturl_client_version_up_msg").replace("\\n", "\n");
    Palvo::Scene::Base::QuickDialog(message, T("gamestart_geturl_client_version_up_btn"), [] {
        OnResClientUpdateExec();  // the question is there again when the user comes back from the store
        engine::openUrl(ConstUrl::s_APP_UPDATE_URL);
    });
}

void OnResMaintainanceExec() {
    Header::instance().Hide();
    New<Scenes::Maintainance::Builder>()->ChangeSceneNoReturn();
}

}  // namespace Palvo::Connection::HttpLogin
