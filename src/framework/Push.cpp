#include "framework/Push.h"

#include "common/AppSettings.h"
#include "engine/device/Services.h"
#include "framework/SessionReminders.h"

namespace RORUR::PellaPass::Qnib {

using engine::Device;

void Manager::RequestDeviceToken() {
    // The service sends the token to the node of this name, where OnMessage() gets it.
    if (auto* push = Device::get().push()) push->requestDeviceToken(node().name());
}

void Manager::StartInitialize(const String& accountId) {
    mAccountId = accountId;
    Regist();
}

bool Manager::OnMessage(const String& method, const String& argument) {
    if (method != "OnDeviceTokenReceived") return false;
    mDeviceToken = argument;
    Regist();
    return true;
}

void Manager::Regist() {
    if (mIsRegisted || !mDeviceToken || !mAccountId) return;
    mIsRegisted = true;

    // There is a push service, since the token came from it.
    auto* settings = Palvo::Base::AppSettings::Manager::Instance();
    Device::get().push()->registDevice(mDeviceToken, settings->qnib_appid(), settings->qnib_secret_key(), mAccountId);
}

void Manager::RegisterLocalPush(int pushId, const String& message, const DateTime& pushTime) {
    Device::get().remind(pushId, message, pushTime.unixMilliseconds());
    SessionReminders::Keep(pushId, message, pushTime.unixMilliseconds());  // in case the game has ended by then
}

void Manager::UnregisterLocalPush(int pushId) {
    Device::get().forget(pushId);
    SessionReminders::Forget(pushId);
}

}  // namespace RORUR::PellaPass::Qnib
