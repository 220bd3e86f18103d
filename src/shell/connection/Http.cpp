/*
 * Sends requests through a Call that reports each refusal or failure to onTrouble before it opens
 * the dialog.
 */
#include "shell/connection/Http.h"

#include "api/ResCode.h"
#include "shell/connection/Call.h"

namespace Palvo::Connection::Http {

using namespace Scenes::Dialog;

Callback<int> onTrouble;

namespace {

struct GameCall : Call {
    void refused(const Sent& request, int code, const String& msg) override {
        onTrouble(code);
        showRefusal(ArgumentType4(msg), request, code, msg);
    }

    void failed(const Sent& request, const String& text) override {
        onTrouble(CommonResCode::CONNECTION_ERROR);
        showFailure(ArgumentTypeNetError(text, {}), request);
    }
};

}  // namespace

void Request(const Ref<RORUR::Http::Request>& request, const Finished& finished, bool retryRefused) {
    // Nobody here keeps the call: the handlers that Begin() puts on the request hold it for as
    // long as they stay there.
    New<GameCall>()->Begin(request, finished, retryRefused);
}

}  // namespace Palvo::Connection::Http
