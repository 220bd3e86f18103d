#pragma once

#include "common/Singleton.h"
#include "engine/DateTime.h"

#include <vector>

// The game's time: never the device's clock, but the server's, estimated. Unix times are milliseconds since 1970.
namespace RORUR::Common::Time {

enum class TimeLocale : int { Default = -1, JST, GMT, Local };

struct UnixTime {
    static inline TimeLocale defaultLocale = TimeLocale::JST;
    static DateTime ConvertDateTime(int64_t unixTime, TimeLocale locale = TimeLocale::Default);
};

// Follows the median of the latest server times. Times since the start are in seconds.
class NetworkTime {
public:
    // A reply has come `now`, responseInterval seconds after its request, and the server has written serverTime into it.
    void AddResponseTime(int64_t serverTime, float responseInterval, float now);
    int64_t clientTime(float now) const { return leadResponseTimeInfo_.estimate(now); }

private:
    struct ResponseTimeInfo {
        int64_t serverTime = 0;
        float responseInterval = 0;
        float accesstimeSinceStartup = 0;  // when the reply came
        int64_t estimate(float now) const;
    };
    static constexpr int NUM_INFOS = 5;
    std::vector<ResponseTimeInfo> infos_;
    ResponseTimeInfo leadResponseTimeInfo_;  // the median one
};

class Manager : public Singleton<Manager> {
public:
    static float realtimeSinceStartup();  // as of this frame; runs on while the device sleeps
    static int64_t clientTime();          // the server's time now
    static int64_t clientUnixTime() { return clientTime() / 1000; }
    static DateTime GetDateTime() { return UnixTime::ConvertDateTime(clientTime()); }
    static void AddResponseTime(int64_t serverTime, float responseInterval);

    void OnFrame() override;

protected:
    void OnSingletonAwake() override;

private:
    NetworkTime networkTime_;
    int64_t started_ = 0;
    float realtimeSinceStartup_ = 0;
};

}  // namespace RORUR::Common::Time
