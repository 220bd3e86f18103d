/*
 * Drops the device's reminders by type number, then registers those in the list that have a time.
 * The order matters, as dropping afterwards would remove the new ones too.
 */
#include "model/ext/LocalPush.h"

#include "api/Http.h"
#include "api/Menu.h"
#include "api/http/Manager.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "framework/Push.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

using RORUR::PellaPass::Qnib::Manager;

void PerformLocalPush(const Array<Ref<SSvNotification>>& notifications, const RORUR::Http::Response& reply) {
    // A list names each type of reminder once, and the types are numbered from 1.
    for (int id = 1; id <= notifications.size(); ++id) Manager::UnregisterLocalPush(id);

    for (auto& one : notifications) {
        if (!one || one->time < 1) continue;
        // Only the time left is carried over, because the device's clock may differ from the
        // server's: 90 seconds left become 90000 ms from the device's now.
        double secondsLeft = one->time - double(serverSeconds(reply));
        auto moment = DateTime::local(Clock::wallMilliseconds() + int64_t(secondsLeft * 1000));
        Manager::RegisterLocalPush(one->msg_type, one->msg, moment);
        logInfo("PUSH : type = ", one->msg_type, " TIME = ", moment.text("yyyy/MM/dd HH:mm:ss"));
    }
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
