#include "shell/auto/Panel.h"

#include "api/Prize.h"
#include "engine/ui.h"
#include "engine/ui/Animator.h"
#include "framework/scene/Manager.h"
#include "framework/ui/Manager.h"
#include "model/open/Dialog.h"
#include "model/open/Shop.h"
#include "shell/Context.h"
#include "shell/auto/Flow.h"
#include "shell/auto/Rewards.h"
#include "ui/Tween.h"

namespace Palvo::AutoScheduling::Panel {
namespace {

using RORUR::Scene::Manager;

constexpr int kMostPrizes = 100;  // in the list of what a run has won

// How far the player has read the windows at the end of a run.
struct Ending : Object {
    Handle<RORUR::Scene::Base> window;  // reads as none before it opens, and again when it has gone
    bool hasOpened = false, isAnswered = false;
    bool hasRestarted = false;  // the game has restarted, and nothing is opened any more
};

struct AutoSchedulingPanel : Component {
    ELEMENT(Label, mAutoTxt, text("auto_common_running"), bottom);
    ELEMENT(Label, mRemainFeverCntTxt, bottom);
    ELEMENT(Button, mStopBtn, text("auto_common_stop_btn"), bottom, icon("stop-circle"));
};
Handle<AutoSchedulingPanel> gPanel;
RunningRoutine gTellingEnd;

constexpr std::pair<AutoStatus, const char*> kRunNames[] = {
    {AutoStatus::EVENT_DAILY_MATCH, "auto_common_event_match"},
    {AutoStatus::EVENT_MATCH, "auto_common_event_match"},
    {AutoStatus::TOWER_PROGRESS, "auto_common_tower_progress"},
    {AutoStatus::TOWER_REPEAT, "auto_common_tower_repeat"},
    {AutoStatus::TRIAL_TOWER_PROGRESS, "auto_common_trial_tower_progress"},
    {AutoStatus::TRIAL_TOWER_REPEAT, "auto_common_trial_tower_repeat"},
};

using enum REASON;
constexpr std::pair<REASON, const char*> kReasons[] = {
    {RES_ERROR, "auto_common_stop_cause_error"},
    {STAMINA, "auto_common_stop_cause_ap"},
    {COIN, "auto_common_stop_cause_money"},
    {PLAYER_UNAVAILABLE, "auto_common_stop_cause_player_unavalable"},
    {MISSION_BLOCK, "auto_common_stop_cause_mission_block"},
    {CUP_SELECT, "auto_common_stop_cause_cup"},
    {LEAGUE_END, "auto_common_stop_cause_league"},
    {CANCEL_CLICK, "auto_common_stop_cause_stopbtn"},
    {AUTO_STOP, "auto_common_stop_cause_stop"},
    {SCOUT_RARITY_MAX, "auto_common_stop_cause_scout_r5"},
    {WCC, "auto_common_stop_cause_wcc"},
    {INTLC, "auto_common_stop_cause_intlc"},
    {TOWER_PROGRESS_MATCH_LOSE, "auto_common_stop_cause_tower_progress_match_lose"},
    {TRIAL_TOWER_PROGRESS_MATCH_LOSE, "auto_common_stop_cause_tower_progress_match_lose"},
    {TOWER_PROGRESS_END, "auto_common_stop_cause_tower_complete"},
    {TOWER_PROGRESS_FEVER_SELECT, "auto_common_stop_cause_tower_fever_select"},
    {CUP_SELECT_ID, "auto_common_cup_unknown"},
    {LACK_TP, "auto_common_stop_cause_tp"},
    {STAR_END, "auto_common_stop_star_end"},
    {STAR_DAY, "auto_common_stop_star_day"},
    {STAR_CARD, "auto_common_stop_star_card"},
    {INTLC_FINAL, "auto_common_stop_cause_intlc_final"},
    {TRIAL_TOWER_PROGRESS_END, "auto_common_stop_cause_trial_tower_complete"},
    {LACT_BP_ARENA, "auto_common_stop_cause_bp"},
    {DAY_CROSSING, "auto_common_stop_day_crossing"},
    {PVP_ARENA_FIN_TO_HOME, "auto_common_stop_day_crossing"},
    {OCCURED_SPECIAL, "auto_common_stop_occured_special"},
};

template <class Key, size_t N>
const char* textOf(const std::pair<Key, const char*> (&table)[N], Key key, const char* usual) {
    for (auto& row : table)
        if (row.first == key) return row.second;
    return usual;
}

// Opens a window, and opens it anew as long as a change of screen takes it away before it is answered.
Routine keepOpen(Ref<Open::Builder> window, Ref<Ending> ending) {
    auto hasGone = [&] { return ending->hasOpened && !ending->window; };

    ending->isAnswered = false;
    while (!ending->isAnswered && !ending->hasRestarted) {
        ending->hasOpened = false;
        Manager::AddScene(window->sceneId(), window, unbound([ending](Ref<RORUR::Scene::Base> scene) {
            ending->window = scene.get();
            ending->hasOpened = true;
        }));

        // If a change of screen has taken it, it can open anew once the next screen is there.
        while (!hasGone() || Manager::NextScene()) {
            if (Context::isRestarting()) ending->hasRestarted = true;  // kept, since it can only be asked during the change
            if (ending->isAnswered) co_return;
            co_await nextFrame();
        }
        co_await nextFrame();  // or a window that goes at once would be opened again and again in the same frame
    }
}

Ref<Open::Builder> listOf(Rewards won, const Callback<>& closed) {
    won.cells.resize(std::min(won.cells.size(), kMostPrizes));
    auto window = New<Scenes::ItemGetMultiAll::Builder>();
    window->mPrizeDialog = New<HttpRequest::SSvPrizeDialog>();
    window->mPrizeDialog->name = T("auto_common_reward_dialog_title");
    window->mPrizeDialog->info = T("auto_common_reward_dialog_txt");
    window->mPrizeDialog->cell_list = won.cells;
    window->mWearDataList = won.wears;
    window->mIsWearTouchable = window->mIsWearTapDetail = true;
    window->mOnCloseClickedCb = closed;
    return window;
}

// Why the run has ended, then what it has won.
Routine tellEnd(AutoStatus run, REASON reason) {
    auto ending = New<Ending>();
    String name = T(textOf(kRunNames, run, "auto_common_kld_league"));
    String cause = T(textOf(kReasons, reason, "auto_common_stop_cause_unknown"), name);
    auto dialog = Scenes::Dialog::ArgumentType19(
        T("auto_common_stop_dialog_title", name), cause, unbound([ending] { ending->isAnswered = true; }));
    dialog->buttons = {{T("common_confirm")}};
    co_await keepOpen(dialog, ending);

    Rewards won = TakeRewards();
    // A change of screen closes the list, too. Then the player hasn't answered it yet, and it opens anew.
    Callback<> closed = unbound([ending] { ending->isAnswered = !Manager::NextScene(); });
    if (!won.cells.empty()) co_await keepOpen(listOf(won, closed), ending);

    // The arena's day has changed: its screen must be read anew.
    if (!ending->hasRestarted && reason == DAY_CROSSING && run == AutoStatus::EVENT_ARENA)
        Manager::ChangeSceneNoReturn("MatchPvP.Arena.Top");
}

constexpr float kSeen = 1, kGone = 0;
TweenAlpha& fadeOf(Node& node) { return TweenAlpha::Get(node, "Fade", kSeen, kGone); }

void fadeOut(Node& node, const Callback<>& gone) {
    TweenAlpha& fade = fadeOf(node);
    fade.SetEndCb(gone);
    fade.Play();
}

}  // namespace

void Show(int feverCount) {
    // In the highest layer, above the busy sign. That sign keeps taps from all below it while the server is asked, but a run can
    // be stopped at any time.
    if (!gPanel)
        gPanel = RORUR::Ui::Manager::Create<AutoSchedulingPanel>(
            "Prefabs/Home/autoplay", {.group = "AutoScheduling", .layer = RORUR::Ui::Layer::Debug, .look = Look::Panel});
    gPanel->mStopBtn->onClick = [] { OnTerminateRequest(CANCEL_CLICK); };
    UpdateFeverMode(feverCount);
}

void UpdateFeverMode(int remain) {
    if (!gPanel) return;
    Label& badge = *gPanel->mRemainFeverCntTxt;
    bool isShown = remain > 0 && GetAutoStatus() == AutoStatus::EVENT_MATCH;  // no other run has fevers
    if (!isShown) return fadeOut(badge.node(), bind(&badge, [&badge] { badge.SetText(""); }));
    badge.SetText(T("npc_arena_match_fever_remain_fever_count", remain));
    TweenAlpha& fade = fadeOf(badge.node());
    fade.SetEndCb({});  // the badge may be on its way out, which would empty it
    fade.Init(kSeen);
}

void Hide(REASON reason) {
    if (!gPanel) return;

    // Another run may begin while this panel fades out. It has a panel of its own, and isn't stopped by the button of this one.
    gPanel->mStopBtn->onClick = {};
    Node& panel = std::exchange(gPanel, nullptr)->node();
    panel.GetComponent<Animator>()->SetEnabled(false);  // it would hold the panel in full light
    fadeOut(panel, bind(&panel, [&panel] { panel.Destroy(); }));

    if (reason == APPLICATION_RESTART) {
        TakeRewards();  // what has been won is told to nobody, and forgotten
        return;
    }
    gTellingEnd = Manager::InstanceGet()->StartRoutine(tellEnd(GetAutoStatus(), reason));
}

bool isTellingEnd() { return bool(gTellingEnd); }

}  // namespace Palvo::AutoScheduling::Panel
