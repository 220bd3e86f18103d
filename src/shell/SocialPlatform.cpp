/*
 * Wraps the device's games service, which may be absent, and keeps a copy of its achievements. A
 * successful login loads the copy; reports are compared with it, and it is loaded again after
 * something was sent. While a load runs, reports are refused, because the copy may be out of date.
 */
#include "shell/SocialPlatform.h"

namespace RORUR::SocialPlatform {

using engine::Achievement;

static Array<Achievement> gAchievements;
static bool gIsBusy = false;

static engine::GamesService* service() { return engine::Device::get().games(); }

// Uses the service unchecked, so callers must make sure that there is one.
static void load() {
    gIsBusy = true;
    service()->load([](Array<Achievement> achievements) {
        gAchievements = achievements;
        gIsBusy = false;
    });
}

bool Manager::IsAvailable() { return service() != nullptr; }
bool Manager::IsAuthenticated() { return IsAvailable() && service()->isLoggedIn(); }
bool Manager::IsAchievementBusy() { return gIsBusy; }

void Manager::Initialize() {
    if (IsAvailable()) service()->activate();
}

void Manager::Auth(const Callback<bool>& answered) {
    if (!IsAvailable()) return answered(false);
    service()->logIn(unbound([answered](bool isIn) {
        // The load begins before the caller hears of the login, so a report made straight from
        // `answered` is refused unless the list has already arrived.
        if (isIn) load();
        answered(isIn);
    }));
}

void Manager::SignOut() {
    if (IsAvailable()) service()->logOut();
}

bool Manager::ReportAchievements(const Array<String>& ids) {
    // False means that nothing was sent and the ids can be reported again later. True also covers
    // ids that were all complete already.
    if (!IsAuthenticated() || gIsBusy) return false;
    constexpr int kComplete = 100;  // percent
    bool isNews = false;
    for (auto& id : ids) {
        // With "a" complete, the ids "a" and "b" send only "b", followed by one load.
        if (GetCompleteAchievements().contains(id)) continue;
        service()->report(id, kComplete);
        isNews = true;
    }
    if (isNews) load();  // so that the list has them as complete
    return true;
}

Array<String> Manager::GetCompleteAchievements() {
    Array<String> ids(0);
    for (auto& achievement : gAchievements)
        if (achievement.completed) ids.add(achievement.id);
    return ids;
}

void Manager::ShowAchievementUI() {
    if (IsAuthenticated()) service()->show();
}

}  // namespace RORUR::SocialPlatform
