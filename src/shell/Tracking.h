#pragma once

#include "engine/Callback.h"
#include "engine/Map.h"

// What the makers of the game learn of its players. Nothing goes out before Init and SetEnable, which are for those who
// agreed.
namespace Palvo::Base {

// Asks whether advertisements may recognise the device. This platform has no such question, so the answer comes at once.
namespace IDFA {
struct Manager {
    static constexpr int kNotAsked = 0;
    static void RequestIDFA(const Callback<int>& finished) { finished(kNotAsked); }
};
}  // namespace IDFA

// Which advertisement brought the player, and what became of him.
namespace EventTrack {
struct Manager {
    using Values = Map<String, String>;
    static void Init();
    static void TrackEvent(const String& name, const Values& values = {});
    static void TrackEventOnceADay(const String& name, const Values& values = {});
    static String getAttributionId();  // names this device; empty before Init
    static void setCustomerUserID(const String& id);
};
}  // namespace EventTrack

namespace FirebaseAnalytics {
struct Manager {
    static void SetEnable(bool isEnable);
    static void TutorialBegin() { Send("eventTutorialBegin"); }
    static void TutorialComplete() { Send("eventTutorialComplete"); }
    static void AnalyticsPlayerDetailScene() { SendOnce("eventPlayerDetailScene"); }
    static void AnalyticsPlayerDetailAbilityBurst() { SendOnce("eventAbilityBurstClick"); }
    static void AnalyticsSkill() { SendOnce("eventSkillScene"); }
    static void AnalyticsSkillTabPlayer() { SendOnce("eventSkillTabClick"); }

private:
    static void Send(const char* event);
    static void SendOnce(const char* event);  // only for players who play in Japanese
};
}  // namespace FirebaseAnalytics

}  // namespace Palvo::Base
