#pragma once

#include "common/Singleton.h"

namespace Palvo::Base {

namespace AppSettings {

// What is fixed when the app is built or installed.
class Manager : public RORUR::Common::Singleton<Manager> {
public:
    enum Destination : int { JAPAN = 1, INTERNATIONAL };
    enum Porpose : int { DEVELOPMENT = 1, DISTRIBUTION };

    bool isInited() const { return mInited; }
    String build_date() const;  // "yyyyMMdd HH:mm:ss"
    Destination destination() const;
    Porpose porpose() const;                                          // DEVELOPMENT if the settings say "build = development"
    int RomType() const { return porpose() == DEVELOPMENT ? 1 : 3; }  // the purpose, as the server numbers it

    // Names and keys of the services that the app reports to; empty where the installation has none.
    String norrow_schema() const;
    String qnib_appid() const;  // Qnib delivers push notifications
    String qnib_secret_key() const;
    String attribution_appid() const;
    String attribution_dev_key() const;
    String pellaweb_media_id() const;
    String pellaweb_secret_key() const;

    void OnStart() override { mInited = true; }

private:
    bool mInited = false;
};

}  // namespace AppSettings

// Values that the client and its game server must have in common.
struct ConstParam {
    static String CHECK_CODE();           // the client's version and a secret part; the server refuses any other client
    static String s_LOGIN_DIGEST_SALT();  // goes into the digest with which a login proves whose account it is
};

}  // namespace Palvo::Base

struct BundleVersion {
    static constexpr const char* GetBuildVersion() { return "1.0.0"; }
    static constexpr const char* GetBundleIdentifier() { return "palvo.client"; }
};
