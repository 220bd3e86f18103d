#pragma once

#include "common/Singleton.h"

namespace Palvo::Option {

// Type, name, key in the preferences, value at first, and bounds. "Sim" is all of the game but the match on the pitch.
#define PALVO_OPTIONS(OPTION)                                                              \
    OPTION(SettingType, OptionSettingType, "setting_type", int(SettingType::Middle), 0, 3) \
    OPTION(ResolutionType, Resolution, "resolution_type_", int(ResolutionType::Middle))    \
    OPTION(int, FrameRateSim, "framerate_sim_", 30, 1, 60)                                 \
    OPTION(int, FrameRateMatch, "framerate_match_", 30, 1, 60)                             \
    OPTION(int, VolumeBGM, "volume_bgm_", 50, 0, 100)                                      \
    OPTION(int, VolumeSE, "volume_se_", 50, 0, 100)                                        \
    OPTION(int, VolumeCheer, "volume_cheer_", 50, 0, 100)                                  \
    OPTION(int, MatchHighLOD, "match_high_lod", 0)                                         \
    OPTION(int, MatchPostProcess, "match_post_process", 0)                                 \
    OPTION(int, MatchVignette, "match_vignette", 0)                                        \
    OPTION(int, MatchGoalNet, "match_goal_net", 1)                                         \
    OPTION(int, NotificationMain, "notification_main", 1)                                  \
    OPTION(int, NotificationAction, "notification_action", 1)                              \
    OPTION(int, NotificationMonthlyPass, "notification_monthlypass", 1)                    \
    OPTION(int, NotificationBreakthroughItem, "notification_breakthrough_item", 1)         \
    OPTION(int, NotificationTransfers, "notification_transfers", 1)                        \
    OPTION(int, NotificationBuild, "notification_build", 1)                                \
    OPTION(int, NotificationRorizirodi, "notification_rorizirodi", 1)

// The user's options on this device. Switches are 0 or 1.
class Manager : public RORUR::Common::Singleton<Manager> {
public:
    enum class SettingType : int { Custom, Low, Middle, High, Max };  // sets all options of the graphics at once
    enum class ResolutionType : int { High, Middle, Low };
    enum class NotificationType : int { Main, Action, MonthlyPass, BerakthroughItem, Transfers, Build, Rorizirodi, Max };

#define OPTION(Type, Name, ...)                            \
    Type Name() const { return Type(get({__VA_ARGS__})); } \
    void Set##Name(Type value) { set({__VA_ARGS__}, int(value)); }
    PALVO_OPTIONS(OPTION)
#undef OPTION

    float RateBGM() const { return float(VolumeBGM()) / 100; }
    float RateSE() const { return float(VolumeSE()) / 100; }
    float RateCheer() const { return float(VolumeCheer()) / 100; }

    void SetDefaultOption();  // stores all options: as they are, or their first values where there are none
    void Clear();             // forgets all options

    int InitialWidth = 0, InitialHeight = 0;  // the pixels of the screen, before an option made the picture smaller

protected:
    void OnSingletonAwake() override { SetDefaultOption(); }

private:
    struct Row {
        const char* key;
        int first;  // its value until the user chooses another
        int least = INT32_MIN, most = INT32_MAX;
    };
    static const Row kRows[];
    static int get(const Row& row);
    static void set(const Row& row, int value);
};

}  // namespace Palvo::Option
