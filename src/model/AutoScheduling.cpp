#include "model/AutoScheduling.h"

#include "engine/Log.h"
#include "engine/Prefs.h"
#include "framework/OsServices.h"
#include "model/Context2.h"

#include <array>

namespace Palvo::AutoScheduling {

Callback<int> onEnabled;
Callback<REASON> onDisabling;
int s_AUTO_AREA_ID = 0, s_AUTO_STAGE_ID = 0, s_AUTO_STAGE_NO = 0;

namespace {

constexpr int kRuns = int(AutoStatus::EVENT_ARENA) + 1;
constexpr int kKinds = int(Kind::Arena) + 1;
constexpr float kArenaDelay = 0.01f;  // seconds; always the same, whatever delay the replies of the arena name

// For each run, its kind and how the names of its options begin. Without a run, the league's are meant.
struct Run {
    Kind kind;
    const char* prefix;
};
constexpr Run kTable[kRuns] = {
    /* DISABLE              */ {Kind::League, ""},
    /* KLD_LEAGUE           */ {Kind::League, ""},
    /* EVENT_DAILY_MATCH    */ {Kind::EventMatch, "event_daily_"},
    /* EVENT_MATCH          */ {Kind::EventMatch, "event_"},
    /* TOWER_PROGRESS       */ {Kind::Tower, "tower_"},
    /* TOWER_REPEAT         */ {Kind::Tower, "tower_"},
    /* EVENT_CCT            */ {Kind::EventCCT, "cct_"},
    /* EVENT_STAR           */ {Kind::EventStarChallenge, "star_"},
    /* TRIAL_TOWER_PROGRESS */ {Kind::TrialTower, "trial_tower_"},
    /* TRIAL_TOWER_REPEAT   */ {Kind::TrialTower, "trial_tower_"},
    /* EVENT_ARENA          */ {Kind::Arena, "arena_"},
};

// In the order of `Option`.
constexpr const char* kOptions[] = {"auto_use_deck_select", "auto_vibration_notice", "auto_stop_progress", "auto_stop_wcc",
    "auto_stop_intlc_final", "auto_stop_cup_select", "auto_cup_id", "auto_stop_r5_scout", "auto_stop_special", "auto_stop_days",
    "auto_select_card", "auto_stop_card", "auto_recovery_point"};

std::array<AutoStatus, kKinds> gModes{};
std::array<float, kRuns> gDelays{};
int64_t gArenaStart = 0;

String keyOf(AutoStatus run, Option option) { return String(kTable[int(run)].prefix) + kOptions[int(option)]; }

// A list among the options of the star challenge.
struct StoredList {
    const char* key;      // in the preferences
    const char* trouble;  // what the log says of a damaged list
    int size;
};
constexpr StoredList kPriority{"star_auto_select_card_priority", "カード選択優先順位 フォーマットエラー", 5};
constexpr StoredList kTargets{"star_auto_stop_card_target", "停止対象カード指定 フォーマットエラー", 11};

// A damaged list counts as one in which nothing is chosen.
Array<int> refused(const StoredList& list) {
    logWarning(list.trouble);
    return Array<int>(list.size);
}

Array<int> checked(const StoredList& list, const Array<int>& values) {
    return values.size() == list.size ? values : refused(list);
}

Array<int> read(const StoredList& list) {
    if (!Prefs::HasKey(list.key)) return Array<int>(list.size);
    Array<int> values(0);
    for (auto& text : Prefs::GetString(list.key).split(",")) {
        auto value = Format::toWhole(text);
        if (!value || *value != int(*value)) return refused(list);
        values.add(int(*value));
    }
    return checked(list, values);
}

void write(const StoredList& list, const Array<int>& values) {
    auto texts = checked(list, values).map([](int value) { return String(Format::number(int64_t(value))); });
    Prefs::SetString(list.key, String::join(",", texts));
}

}  // namespace

// The panel shows what GetAutoStatus tells, so the run is on before the panel comes and until the panel has gone.
void EnableAutoScheduling(AutoStatus run, int feverCount) {
    SetCurrentMode(KindOf(run), run);
    if (run == AutoStatus::EVENT_ARENA) SetServerDelay(run, kArenaDelay);
    onEnabled(feverCount);
    Base::DisableSleep::Manager::SetSleepEnable(true);  // which keeps the device awake, whatever the name says
}

void DisableAutoScheduling(Kind kind, REASON reason) {
    onDisabling(reason);
    SetCurrentMode(kind, AutoStatus::DISABLE);
    Base::DisableSleep::Manager::SetSleepEnable(false);
    if (kind == Kind::Arena) gArenaStart = 0;
}

Kind KindOf(AutoStatus run) { return kTable[int(run)].kind; }
AutoStatus CurrentMode(Kind kind) { return gModes[size_t(kind)]; }
void SetCurrentMode(Kind kind, AutoStatus run) { gModes[size_t(kind)] = run; }

AutoStatus GetAutoStatus() {
    auto only = AutoStatus::DISABLE;
    for (auto mode : gModes) {
        if (mode == AutoStatus::DISABLE) continue;
        if (only != AutoStatus::DISABLE) return AutoStatus::DISABLE;
        only = mode;
    }
    return only;
}

float ServerDelay(AutoStatus run) { return gDelays[size_t(run)]; }
void SetServerDelay(AutoStatus run, float seconds) { gDelays[size_t(run)] = seconds; }
int64_t AutoStartTimestamp() { return gArenaStart; }
void SetAutoStartTimestamp(int64_t timestamp) {
    if (!gArenaStart) gArenaStart = timestamp;
}

int Get(AutoStatus run, Option option) {
    if (option == Option::UseDeckSelect && Context2::IsLockAutoDeckSelect) return 0;
    int usual = option == Option::StopProgress ? 1 : 0;
    return Prefs::GetInt(keyOf(run, option), usual);
}

void Set(AutoStatus run, Option option, int value) { Prefs::SetInt(keyOf(run, option), value); }

Array<int> StarAutoSelectCardPriority() { return read(kPriority); }
void SetStarAutoSelectCardPriority(const Array<int>& types) { write(kPriority, types); }
Array<int> StarAutoStopCardTarget() { return read(kTargets); }
void SetStarAutoStopCardTarget(const Array<int>& marks) { write(kTargets, marks); }

}  // namespace Palvo::AutoScheduling
