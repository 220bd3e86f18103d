#pragma once

#include "common/Singleton.h"
#include "engine/DateTime.h"

namespace RORUR::PellaPass::Qnib {

// Messages for players who are away: reminders, and what the game's makers send through Qnib, a push service. Each time the game
// has started, the service is told once which device belongs to the user.
class Manager : public Common::Singleton<Manager> {
public:
    void RequestDeviceToken();
    void StartInitialize(const String& accountId);  // tells who is logged in, before or after the token has come

    static void RegisterLocalPush(int pushId, const String& message, const DateTime& pushTime);
    static void UnregisterLocalPush(int pushId);

    bool OnMessage(const String& method, const String& argument) override;

private:
    void Regist();
    String mDeviceToken, mAccountId;
    bool mIsRegisted = false;
};

}  // namespace RORUR::PellaPass::Qnib
