/*
 * Counts events with two services, one for advertising and one for analytics, each behind a flag
 * of its own. All calls reach a service through advertising() or analytics(), which give null
 * while the flag is off or the device has none, so such calls do nothing.
 */
#include "shell/Tracking.h"

#include "common/AppSettings.h"
#include "common/Time.h"
#include "engine/Prefs.h"
#include "engine/device/Services.h"
#include "framework/Localize.h"

namespace Palvo::Base {

using engine::Device;

// ---- EventTrack

static bool gIsInited = false;
static engine::Counter* advertising() { return gIsInited ? Device::get().advertising() : nullptr; }

void EventTrack::Manager::Init() {
    // Must be set first, since advertising() gives null without it and nothing would be started.
    gIsInited = true;
    auto* settings = AppSettings::Manager::Instance();
    if (advertising()) advertising()->start(settings->attribution_appid(), settings->attribution_dev_key());
}

void EventTrack::Manager::TrackEvent(const String& name, const Values& values) {
    if (advertising()) advertising()->count(name, values);
}

void EventTrack::Manager::TrackEventOnceADay(const String& name, const Values& values) {
    DateTime now = RORUR::Common::Time::Manager::GetDateTime();
    int today = now.year() * 10000 + now.month() * 100 + now.day();  // such as 20241231
    // Without the service this returns before the day is stored, so the event can still be sent
    // later that day.
    if (!advertising() || Prefs::GetInt(name) == today) return;
    Prefs::SetInt(name, today);
    TrackEvent(name, values);
}

String EventTrack::Manager::getAttributionId() { return advertising() ? advertising()->deviceId() : ""; }

void EventTrack::Manager::setCustomerUserID(const String& id) {
    if (advertising()) advertising()->setUser(id);
}

// ---- FirebaseAnalytics

static bool gIsEnabled = false;
static engine::Counter* analytics() { return gIsEnabled ? Device::get().analytics() : nullptr; }

void FirebaseAnalytics::Manager::SetEnable(bool isEnable) {
    // Set before analytics() is asked, so true starts the service, while false only keeps later
    // events from being sent.
    gIsEnabled = isEnable;
    constexpr const char *kNoApp = "", *kNoKey = "";
    if (analytics()) analytics()->start(kNoApp, kNoKey);
}

void FirebaseAnalytics::Manager::Send(const char* event) {
    if (analytics()) analytics()->count(event, {});
}

void FirebaseAnalytics::Manager::SendOnce(const char* event) {
    // The event's own name is the key of its mark, and a mark other than 0 means that it has been
    // sent.
    if (!analytics() || Localize::Manager::Language() != Localize::Japanese || Prefs::GetInt(event)) return;
    Send(event);
    Prefs::SetInt(event, 1);
}

}  // namespace Palvo::Base
