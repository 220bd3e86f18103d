#pragma once

#include "engine/device/Services.h"

namespace RORUR::SocialPlatform {

// The player's achievements with the platform's service for players, on devices that have one.
class Manager {
public:
    static bool IsAvailable();
    static bool IsAuthenticated();
    static bool IsAchievementBusy();  // whether the list of achievements is being loaded
    static void Initialize();
    static void Auth(const Callback<bool>& answered = {});
    static void SignOut();

    static bool ReportAchievements(const Array<String>& ids);  // reports them as complete; false when that isn't possible now
    static Array<String> GetCompleteAchievements();
    static void ShowAchievementUI();
};

}  // namespace RORUR::SocialPlatform
