// A league match of the local server, seen from above, with all that lies over one; then what was said of it.
#include "api/Match.h"
#include "api/Replay.h"
#include "framework/scene/Manager.h"
#include "framework/ui/Manager.h"
#include "match/AbPackage.h"
#include "match/CommentarySummary.h"
#include "match/Match2D.h"
#include "match/MatchConnection.h"
#include "match/Substitutions.h"
#include "match/hud/DebugPanel.h"
#include "match/hud/LoadingMask.h"
#include "match/hud/MainPanel.h"
#include "match/hud/MatchUIController.h"
#include "match/hud/PausePanel.h"
#include "match/hud/Players.h"
#include "match/hud/PopUps.h"
#include "match/hud/Scenes.h"
#include "matchcore/LogicTableFile.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/Predicates.h"
#include "model/ext/Clubs.h"
#include "model/features/MatchModels.h"
#include "shell/scene/Base.h"
#include "tools/Screens.h"

using namespace Palvo;
using namespace HttpRequest::Match;

namespace {

// The scene is registered, entered and started again under this one id, so the three uses must
// keep sharing it.
constexpr const char* kId = "MatchFromAbove";

// It is both a component, which gets a call each frame, and the match logic, whose events it
// overrides to show them. The way leads from Load() over Prepare(), Introduce() and KickOff() to
// OnFrame(), and ends in Leave(). Whatever interrupts play sets its own m_is_pause flag, so
// interruptions can overlap without ending each other.
class ShownMatch : public Component, public MatchManager_Core {
public:
    // Has to be set before Load(). Leave() calls it, both after the final whistle and when the
    // player exits from the pause menu.
    Callback<> onEnd;

    Routine Load(Ref<MatchTopModel> menu, Ref<MatchLeagueMatchExecResponse> played) {
        mHud = MatchUIController::Create(&node());
        mHud->m_ui_loading_mask->StartFakeLoadingBar(5, menu.get());
        mConnection->GetAnimRequest(1, MatchExecMode::LEAGUE, played->match_category, played->match_log_uid, {}, false);
        // The following steps read what this request has put in the cache, so nothing may touch
        // the cache before it finishes.
        co_await until([this] { return mConnection->IsReqFinish(); });
        co_await LoadAbPackage(MATCH_LOGIC_PACKAGE);
        // The logic tables come after the package has been loaded and before the history is cached
        // and the match prepared.
        HistoryDataLoader::InitLogicTables();
        HistoryDataLoader::CacheSMpHistory(MatchConnection::GetHistoryFromCache());
        // Without a header there is no match to prepare: mView stays null and OnFrame() keeps
        // returning at once.
        if (auto header = MatchConnection::GetInitInfoFromCache()) Prepare(*header);
    }

    void OnFrame() override {
        // The view is created late in Prepare(), so a view that is set also means that the match
        // and the HUD are ready to be drawn.
        if (!mView) return;
        // Only the logic depends on mIsRunning. Drawing goes on before kick-off and after the end.
        if (mIsRunning) Palvo_ExecUpdate();
        mHud->DrawUpdate();
        mView->DrawUpdate();
        // The exchange makes this happen once: in the first frame after the end it returns true
        // and clears the flag, and in later frames it returns false. It stands after the && so
        // that the flag isn't cleared while the match still runs.
        if (m_palvo_match_end && std::exchange(mIsRunning, false)) Tell(MatchUITextAnim::TIME_UP, bind(this, &ShownMatch::Leave));
    }

private:
    // ---- Before kick-off

    void Prepare(const HttpRequest::SMpMatchHeader& header) {
        mSubstitutions = Substitutions(MatchConnection::GetGamePlan());
        SetupMatchInfo(header);
        MatchInit();
        MainMatchStart();
        Palvo_ExecUpdate_Once();                     // they take their places
        mHud->SetMatch(*this, header, SceneMode::Normal);
        CreateFromTemplate<MatchUIDebugPanel>("Prefabs/FootballMatch/DebugPanel", Look::Panel, &mHud->node())->DrawTxtRandomSvSeed(header.rand_seed);
        mView = Match2DController::Create(mHud->node());
        mView->Load(*this, mHud->colors(), ExtGetPitchId(MatchConnection::GetInitInfoFromCache()) + ".png");
        ConnectButtons();
        // The introduction waits for the loading bar to finish, by which time the buttons have
        // their handlers.
        mHud->m_ui_loading_mask->ReqEndFakeLoadingBar(bind(this, &ShownMatch::Introduce));
    }

    void ConnectButtons() {
        mHud->m_main_ui->m_btn_camera->SetActive(false);
        // The remainder makes the speeds go round: 0, 1, 2 and then 0 again.
        mHud->m_main_ui->m_btn_match_speed->onClick = bind(this, [this] { SetSpeed((getWorkMatch().speed + 1) % 3); });
        mHud->m_main_ui->m_btn_pause->onClick = bind(this, [this] { Pause(true); });
        mHud->m_pause_ui->m_btn_resume->onClick = bind(this, [this] { Pause(false); });
        mHud->m_pause_ui->m_btn_exit->onClick = bind(this, &ShownMatch::Leave);
        mHud->m_ui_touch_2d->m_btn_skip->onClick = bind(this, [this] { mHud->m_ui_event_2d->Hide(); });
        // HalfTime() opened this panel. Hiding it and requesting the next sequence is what lets
        // the match continue.
        mHud->m_interval_ui->onResume = bind(this, [this] {
            mHud->m_interval_ui->Hide();
            changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);
        });
    }

    void Introduce() {
        mHud->m_versus_ui->SetMode(MatchUIVersusPanel::RADAR_CHART);
        mHud->m_versus_ui->Show(true);
        // KickOff() is reached only through this button's callback, so play can't start behind the
        // versus panel.
        mHud->m_versus_ui->m_btn_skip->Show(MatchUINextButton::Skip, bind(this, &ShownMatch::KickOff), 5);
    }

    void KickOff() {
        mHud->m_versus_ui->Hide();
        mHud->SetMatchUIMode(MatchUIController::MATCH_INPLAY);
        SetSpeed(MTC_MATCH_SPEED_HIGH);
        // From here OnFrame() advances the match. Tell() then raises its pause flag in the same
        // call, before a frame can pass between the two.
        mIsRunning = true;
        Tell(MatchUITextAnim::KICK_OFF);
    }

    // ---- While play goes on

    void SetSpeed(int speed) {
        getWorkMatch().setMatchSpeed(MTC_MATCH_SPEED(speed));
        // Reads the speed back from the match instead of using the argument, so the display shows
        // what the match really has.
        mHud->m_main_ui->SetMatchSpeed(getWorkMatch().speed);
    }

    void Pause(bool isOn) {
        m_is_pause_menu = isOn;
        // The players' data is set before the panel is shown, and only on opening, as closing has
        // no use for it.
        if (isOn) mHud->m_pause_ui->SetPauseUIPlayerInfo(*GetTeamData(MTC_TEAM_SIDE_HOME), *GetTeamData(MTC_TEAM_SIDE_AWAY));
        mHud->m_pause_ui->Show(isOn);
    }

    // Play waits meanwhile.
    void Tell(MatchUITextAnim::MATCH_UI_TEXT_ANIM_SPRITE what, Callback<> then = {}) {
        m_is_pause_text_anim = true;
        // The callback runs after Tell() has returned, so it holds its own copy of then. The flag
        // is cleared before then() is called, which lets that set a pause of its own, as
        // ShowEvent() does.
        mHud->m_text_anim->Play(what, bind(this, [this, then] {
            m_is_pause_text_anim = false;
            then();
        }));
    }

    void OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) override {
        MatchManager_Core::OnInplayToOutofPlay(info);
        bool isGoal = IS_OUTOFPLAY_NONPK_GOAL(info.outofplayID), hasCard = !IS_FOUL_NO_CARD(info.foulDegree);
        // The event scene follows the text, and doesn't run beside it. As info is only a reference
        // that belongs to the caller, the lambda copies it for later.
        if (isGoal) Tell(MatchUITextAnim::GOAL, bind(this, [this, info] { ShowEvent(info.lastTouchPlayer, true); }));
        // A foul without a card gets the text alone. With a card, the scene of the player who
        // committed it follows.
        if (IS_OUTOFPLAY_FOUL(info.outofplayID)) Tell(MatchUITextAnim::FOUL, bind(this, [this, info, hasCard] {
            if (hasCard) ShowEvent(info.foulPlayer, false);
        }));
        if (info.outofplayID == MTC_OUTOFPLAY_OFFSIDE) Tell(MatchUITextAnim::OFFSIDE);
    }

    // A goal, or else a card.
    Routine ShowEvent(MTC_MatchPlayerIndex who, bool isGoal) {
        MTC_TEAM_SIDE team = getWorkMatch().getCurrentTeamSide(who.pos_side);
        // The player may be null. A card's details are then left out, but the scene still runs its
        // course and releases the pause.
        auto player = GetPlayerData_Ridx(team, who.ridx);
        m_is_pause_event_scene = true;
        mHud->SetMatchUIMode(MatchUIController::EVENT_SCENE);
        mHud->ShowPlayerEvent(team, who.ridx);
        if (isGoal) mHud->m_ui_event_2d->SetInfoGoal(GetCurrentPlayerGoalsToday_Ridx(team, who.ridx));
        else if (player) mHud->m_ui_event_2d->SetInfoCard(player->card_yellow, player->card_red);
        mHud->m_ui_event_2d->ShowFor(2.5f);
        if (isGoal) mHud->m_score_ui->ShowFor(2.5f);
        // Waits for the panel's state and not for 2.5 seconds, because the skip button can hide it
        // earlier.
        co_await until([this] { return mHud->m_ui_event_2d->state() == MatchUIBehaviour::OUT; });
        mHud->SetMatchUIMode(MatchUIController::MATCH_INPLAY);
        m_is_pause_event_scene = false;
    }

    void OnReqRestartJudgement() override {
        // Several substitutions in one break share a panel: the first opens it, and while the flag
        // is set the others only add their line. Opening comes before adding because
        // ShowSubstitutions() clears the lines.
        mSubstitutions.makeUntil(m_req_restart_oopstep, *this, bind(this, [this](MTC_TEAM_SIDE team, int out, int in) {
            if (!m_is_pause_substitution) ShowSubstitutions();
            mHud->AddSubstitutionInfo(team, out, in);
        }));
        // The base is called last, unlike in the other overrides, so that substitutions are made
        // before the restart is judged.
        MatchManager_Core::OnReqRestartJudgement();
    }

    Routine ShowSubstitutions() {
        m_is_pause_substitution = true;
        mHud->m_substitution->ClearSubstitutionInfo();
        mHud->m_substitution->Show(true);
        co_await seconds(3);
        mHud->m_substitution->Hide();
        m_is_pause_substitution = false;
    }

    void HalfTime() override {
        MatchManager_Core::HalfTime();
        auto phases = MatchConnection::GetIntervalInfoFromCache();
        // Looks for the interval whose last phase is the one on the clock. If there is none, the
        // panel gets a null pointer but is shown all the same, since its button is what resumes
        // play.
        auto phase = phases.find([this](auto& data) { return data->last_phase == getWorkMatch().clock.phase; });
        mHud->m_interval_ui->SetIntervalInfo(phase ? phase->get() : nullptr);
        mHud->m_interval_ui->Show(true);
    }

    void Leave() {
        mHud->SetMatchUIMode(MatchUIController::DISABLE);
        mView->Disable2DDraw();
        // Stands last because it hands over to the scene, which reads this match for its summary.
        // The component therefore has to stay alive.
        onEnd();
    }

    MatchUIController* mHud = nullptr;
    Match2DController* mView = nullptr;
    Ref<MatchConnection> mConnection = New<MatchConnection>();
    Substitutions mSubstitutions;
    bool mIsRunning = false;
};

class Scene : public Palvo::Scene::Base {
    void OnInitScene() override {
        Base::OnInitScene();
        // The second request needs the active deck from the first reply, so it is added only
        // inside that reply's handler.
        AddJob(MatchLeagueMenuRequest::Create(0), [this](Ref<MatchLeagueMenuResponse> menu) {
            mMenu = New<MatchTopModel>(menu, SceneMode::Normal);
            AddJob(MatchLeagueMatchExecRequest::Create(mMenu->activeDeckIdx, 0, 0), [this](Ref<MatchLeagueMatchExecResponse> played) { mPlayed = played; });
        });
    }
    void OnStartControl() override {
        Base::OnStartControl();
        Node* all = Node::Create("Match", RORUR::Ui::Manager::Root());
        all->Fill();
        mMatch = all->AddComponent<ShownMatch>();
        // Set before Load(), so the match has someone to tell when it ends.
        mMatch->onEnd = bind(this, &Scene::ShowResult);
        mMatch->Load(mMenu, mPlayed);
    }
    void ShowResult() {
        AddIndependentJob(MatchLeagueMatchResultRequest::Create(mMenu->leagueYear, mMenu->leagueScheduleIdx), [this](Ref<MatchLeagueMatchResultResponse> reply) {
            // The summary is created under the match's node, so it goes when OnDestroyScene()
            // destroys that node.
            auto* summary = CreateFromTemplate<CommentarySummary>("Prefabs/FootballMatch/CommentarySummary", Look::Panel, &mMatch->node());
            // Closing the summary changes to the same scene id, which starts a new match. The
            // handler captures nothing and so doesn't depend on the scene it replaces.
            summary->onClosed = unbound([] { RORUR::Scene::Manager::ChangeSceneNoReturn(kId); });
            summary->Init(Commentary::GetResultDataList(*mMatch), MatchConnection::GetInitInfoFromCache()->match_info,
                          MatchResultModel(reply, SceneMode::Normal, *mMenu));
        });
    }

    void OnDestroyScene() override { mMatch->node().Destroy(); }

    Ref<MatchTopModel> mMenu;
    Ref<MatchLeagueMatchExecResponse> mPlayed;
    Handle<ShownMatch> mMatch;
};

SCENE_CLASS(kSceneClass) = {kId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }, nullptr};

}  // namespace

void openMatch() { enterAt(kId); }
