/*
 * Looks up each value in the settings whenever it is asked for; nothing is cached here. Only the
 * check code and the login salt name a default of their own.
 */
#include "common/AppSettings.h"

#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/Settings.h"

namespace Palvo::Base {

namespace AppSettings {

// On Linux this path leads to the running program, so the date is when its file was last changed,
// in local time.
String Manager::build_date() const { return DateTime::local(files::changed("/proc/self/exe")).text("yyyyMMdd HH:mm:ss"); }

// Only the exact text JAPAN counts; anything else gives INTERNATIONAL.
Manager::Destination Manager::destination() const { return Settings::Get("destination") == "JAPAN" ? JAPAN : INTERNATIONAL; }
Manager::Porpose Manager::porpose() const { return Settings::Get("build") == "development" ? DEVELOPMENT : DISTRIBUTION; }

String Manager::norrow_schema() const { return Settings::Get("norrow_schema"); }
String Manager::qnib_appid() const { return Settings::Get("qnib_appid"); }
String Manager::qnib_secret_key() const { return Settings::Get("qnib_secret_key"); }
String Manager::attribution_appid() const { return Settings::Get("attribution_appid"); }
String Manager::attribution_dev_key() const { return Settings::Get("attribution_dev_key"); }
String Manager::pellaweb_media_id() const { return Settings::Get("pellaweb_media_id"); }
String Manager::pellaweb_secret_key() const { return Settings::Get("pellaweb_secret_key"); }

}  // namespace AppSettings

// The values for the local game server; another server has its own, in the settings.
String ConstParam::CHECK_CODE() {
    // Version 1.0.0 without a setting gives "1.0.0_localtest".
    return String(BundleVersion::GetBuildVersion()) + "_" + Settings::Get("check_code", "localtest");
}

String ConstParam::s_LOGIN_DIGEST_SALT() { return Settings::Get("login_digest_salt", "LOCALDEV"); }

}  // namespace Palvo::Base
