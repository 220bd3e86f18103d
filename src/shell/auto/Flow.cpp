#include "shell/auto/Flow.h"

#include "api/ResCode.h"
#include "engine/Clock.h"
#include "engine/ui/Selectable.h"
#include "framework/Vibrator.h"
#include "framework/scene/Manager.h"
#include "shell/auto/Panel.h"
#include "shell/connection/Http.h"
#include "shell/scene/Base.h"
#include "ui/Sound.h"

namespace Palvo::AutoScheduling {
namespace {

constexpr double kTimeout = 30;  // seconds that a run waits for a button which can't be used yet

std::vector<RunningRoutine> gSteps;

constexpr std::pair<int, REASON> kCauses[] = {
    {ResCode::MATERIAL_LACK_MATERIAL, REASON::COIN},
    {ResCode::MATCH_NOT_ENOUGH_NUMBER_OF_PLAYER, REASON::PLAYER_UNAVAILABLE},
    {ResCode::MATCH_SUSPENDED_PLAYER_IN_TEAMORDER_STAMEN, REASON::PLAYER_UNAVAILABLE},
    {ResCode::PVP_ARENA_FIN_TO_HOME, REASON::PVP_ARENA_FIN_TO_HOME},
};

constexpr uint32_t bitsOf(std::initializer_list<REASON> reasons) {
    uint32_t bits = 0;
    for (REASON reason : reasons) bits |= 1u << int(reason);
    return bits;
}

using enum REASON;
constexpr uint32_t kTowerEnds = bitsOf({TOWER_PROGRESS_MATCH_LOSE, TOWER_PROGRESS_END, TOWER_PROGRESS_FEVER_SELECT});
constexpr uint32_t kTrialEnds = bitsOf({TRIAL_TOWER_PROGRESS_MATCH_LOSE, TRIAL_TOWER_PROGRESS_END});
constexpr uint32_t kLeagueEnds = bitsOf({STAMINA, CUP_SELECT, LEAGUE_END, SCOUT_RARITY_MAX, WCC, INTLC, LACK_TP, INTLC_FINAL});

// For each run: the reasons to stop that vibrate in single pulses, since they are no surprise, and those that don't
// vibrate. All others vibrate in double pulses.
constexpr struct {
    uint32_t single, none;
} kVibrations[] = {
    /* DISABLE              */ {0, 0},  // no run: the row only keeps those below in their places
    /* KLD_LEAGUE           */ {kLeagueEnds, 0},
    /* EVENT_DAILY_MATCH    */ {bitsOf({STAMINA}), 0},
    /* EVENT_MATCH          */ {bitsOf({STAMINA, OCCURED_SPECIAL}), 0},
    /* TOWER_PROGRESS       */ {bitsOf({STAMINA, LACK_TP}) | kTowerEnds, 0},
    /* TOWER_REPEAT         */ {bitsOf({STAMINA, LACK_TP}), kTowerEnds},
    /* EVENT_CCT            */ {bitsOf({STAMINA, LACK_TP}), kTowerEnds},  // as above; kTowerEnds don't come up here
    /* EVENT_STAR           */ {bitsOf({STAMINA, STAR_END, STAR_DAY, STAR_CARD}), 0},
    /* TRIAL_TOWER_PROGRESS */ {bitsOf({STAMINA}) | kTrialEnds, 0},
    /* TRIAL_TOWER_REPEAT   */ {bitsOf({STAMINA}), kTrialEnds},
    /* EVENT_ARENA          */ {bitsOf({LACT_BP_ARENA, DAY_CROSSING, PVP_ARENA_FIN_TO_HOME}), 0},
};
constexpr uint32_t kOwnWish = bitsOf({CANCEL_CLICK, APPLICATION_RESTART});

void stopSteps() {
    for (auto& step : std::exchange(gSteps, {})) step.Stop();
}

// A pause, and then two vibrations of this type.
Routine vibrate(RORUR::Vibrator::Manager::CommonType type) {
    using RORUR::Vibrator::Manager;
    co_await seconds(.55);
    Manager::createCommon(type);

    bool isDouble = type == Manager::CommonType::TWICE;
    co_await seconds(isDouble ? .8 : .55);
    Manager::createCommon(type);
}

}  // namespace

void Initialize() {
    onEnabled = [](int fever) { Panel::Show(fever); };
    onDisabling = [](REASON reason) {
        stopSteps();
        Panel::Hide(reason);
    };
    Connection::Http::onTrouble = [](int code) { OnTerminateRequest(RES_ERROR, code); };
}

RunningRoutine Start(Routine step) {
    Ref<engine::Task> task = step.release();
    gSteps.emplace_back(task);  // before it starts: it may end the run at once, and all its steps
    task->start();
    std::erase_if(gSteps, [](auto& one) { return !one; });  // those that have ended
    return RunningRoutine(task);
}

engine::WaitFor WaitByTimer(double seconds) { return unscaledSeconds(seconds + double(ServerDelay(GetAutoStatus()))); }

Routine Tap(Button* button, bool withSound) {
    Handle<Button> tapped = button;
    double deadline = Clock::unscaledTime() + kTimeout;
    co_await WaitByTimer();
    co_await until([&] { return !tapped || tapped->usable() || Clock::unscaledTime() > deadline; });
    if (!tapped || !tapped->usable()) co_return OnTerminateRequest(OBJECT_NOT_FOUND);
    if (auto* sound = tapped->node().GetComponent<Base::SE::ClickSE>(); sound && withSound) sound->PlayClickSE();
    tapped->onClick();
}

Routine AcceptMessage() {
    co_await WaitByTimer();
    Handle<Scene::Base> window = dynamic_cast<Scene::Base*>(RORUR::Scene::Manager::CurrentScene());
    bool closesItself = window && window->AutoTapSet();  // a message closes, other windows stay
    if (!closesItself) co_return;
    co_await until([&] { return !window; });
}

void OnTerminateRequest(REASON reason, int resCode) {
    AutoStatus run = GetAutoStatus();
    if (run == AutoStatus::DISABLE) return;
    for (auto& [code, cause] : kCauses)
        if (reason == RES_ERROR && code == resCode) reason = cause;
    Kind kind = KindOf(run);  // such as Tower, which has two runs
    DisableAutoScheduling(kind, reason);
    ExecVibration(reason, run);
}

void ExecVibration(REASON reason, AutoStatus run) {
    auto& row = kVibrations[int(run)];
    uint32_t bit = 1u << int(reason);
    bool isSilent = bit & (row.none | kOwnWish);
    if (!Get(run, Option::VibrationNotice) || isSilent) return;

    // A vibration that still goes on gives way to the new one.
    static RunningRoutine latest;
    latest.Stop();
    using Type = RORUR::Vibrator::Manager::CommonType;
    Ref<engine::Task> task = vibrate(bit & row.single ? Type::ONCE : Type::TWICE).release();
    latest = RunningRoutine(task);
    task->start();
}

}  // namespace Palvo::AutoScheduling
