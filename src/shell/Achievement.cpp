#include "shell/Achievement.h"

#include "api/Menu.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Prefs.h"
#include "engine/Settings.h"
#include "shell/SocialPlatform.h"

namespace Palvo::Base::Achievement {

using Platform = RORUR::SocialPlatform::Manager;

constexpr const char* AutoSingInKey = "GPGSAutoSignIn";  // the setting: whether to sign in at every start
constexpr double kTimeout = 30;                          // seconds that the title screen waits for the platform at most

static double gBusyUntil = 0;
static InitResult gResult = InitResult::SUCCESS;

static void signIn(const Callback<InitResult>& finished) {
    // Without the service, nothing has failed either: the title would show a message about a failure.
    if (!Platform::IsAvailable() || Platform::IsAuthenticated()) return finished(InitResult::SUCCESS);
    Platform::Initialize();
    Platform::Auth(unbound([finished](bool isIn) {
        logInfo("Achievement auth:", isIn ? "True" : "False");
        Prefs::SetInt(AutoSingInKey, isIn);
        finished(isIn ? InitResult::SUCCESS : InitResult::FAILURE);
    }));
}

void Manager::BeginAutoSignIn() {
    AutoSignInClearResult();
    gBusyUntil = 0;
    constexpr int kOnAtFirst = 1;
    if (!Prefs::GetInt(AutoSingInKey, kOnAtFirst)) return;

    gBusyUntil = Clock::unscaledTime() + kTimeout;
    signIn([](InitResult result) {
        gResult = result;
        gBusyUntil = 0;
    });
}

bool Manager::IsBusyAutoSignIn() { return Clock::unscaledTime() < gBusyUntil; }
InitResult Manager::GetAutoSignInResult() { return gResult; }
void Manager::AutoSignInClearResult() { gResult = InitResult::SUCCESS; }

void Manager::ManualSignIn(const Callback<InitResult>& finished) { signIn(finished); }

void Manager::SignOut() {
    if (!IsAuth()) return;
    Prefs::SetInt(AutoSingInKey, 0);
    Platform::SignOut();
}

bool Manager::IsAvailable() { return Platform::IsAvailable(); }
bool Manager::IsAuth() { return Platform::IsAuthenticated(); }

// The platform has ids of its own for achievements. A setting tells the id for each.
void Manager::Report(const Array<Ref<HttpRequest::SSvAchievement>>& reached) {
    Array<String> ids(0);
    for (auto& achievement : reached) {
        String id = Settings::Get("achievement." + Format::number(int64_t(achievement->id)));
        if (!id.empty()) ids.add(id);
    }
    if (!ids.empty() && !Platform::ReportAchievements(ids)) logInfo("achievements can't be reported now");
}

}  // namespace Palvo::Base::Achievement
