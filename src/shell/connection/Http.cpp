#include "shell/connection/Http.h"

#include "api/ResCode.h"
#include "model/AutoScheduling.h"
#include "shell/connection/Call.h"

namespace Palvo::Connection::Http {

using namespace Scenes::Dialog;

Callback<int> onTrouble;

namespace {

struct GameCall : Call {
    void refused(const Sent& request, int code, const String& msg) override {
        bool isRun = AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE;
        onTrouble(code);
        // The window at the run's end says so as well, and offers more energy.
        if (isRun && code == ResCode::STEP_SCHEDULE_LACK_EN) return mFinished(nullptr, code, msg);
        showRefusal(ArgumentType4(msg), request, code, msg);
    }

    void failed(const Sent& request, const String& text) override {
        onTrouble(CommonResCode::CONNECTION_ERROR);
        showFailure(ArgumentTypeNetError(text, {}), request);
    }
};

}  // namespace

void Request(const Ref<RORUR::Http::Request>& request, const Finished& finished, bool retryRefused) {
    New<GameCall>()->Begin(request, finished, retryRefused);
}

}  // namespace Palvo::Connection::Http
