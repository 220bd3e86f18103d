#include "match/director/MatchManager.h"

#include "api/Replay.h"
#include "engine/space/Quality.h"
#include "framework/InstanciateAsync.h"
#include "framework/Options.h"
#include "match/AbPackage.h"
#include "match/DigestController.h"
#include "match/actors/MPlaysetPlayer.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchLodCtrl.h"
#include "match/actors/MatchOffsideLine.h"
#include "match/actors/MatchPlayer.h"
#include "match/camera/MatchCameras.h"
#include "match/cutscene/MEventScenePlayer.h"
#include "match/cutscene/MatchCast.h"
#include "match/cutscene/MatchEventScenes.h"
#include "match/cutscene/MatchHighlights.h"
#include "match/director/MatchDebugOverlay.h"
#include "match/effects/MatchPlaysetShow.h"
#include "match/effects/MatchSkillControll.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/LoadingMask.h"
#include "match/hud/MainPanel.h"
#include "match/hud/Players.h"
#include "match/sound/MatchSoundController.h"
#include "match/stadium/MatchStadium.h"
#include "model/Tutorial.h"
#include "shell/BackgroundDownload.h"
#include "shell/LoadBar.h"
#include "ui/Background.h"
#include "ui/Waits.h"

namespace Tutorial = Palvo::Base::Tutorial::Manager;

namespace {

constexpr float kLoadingEstimate = 280;  // seconds until the loading bar would be full; loading is over long before
constexpr float kVersusShown = 3;        // seconds that the teams are still shown once all is loaded, unless the user goes on
constexpr const char* kIllusionModel = "ch_bdy_skillaura.prefab";
constexpr int kTutorialLoadSteps = 29;  // of the loading bar

}  // namespace

MatchManager::MatchManager() : MatchManagerBase(std::make_unique<MPlaysetPlayer>()) {}

MatchBall* MatchManager::GetMatchBall() { return mCast ? mCast->ball() : nullptr; }
MatchPlayer* MatchManager::GetMatchPlayer(MTC_TEAM_SIDE team, int ridx) { return mCast ? mCast->player(team, ridx) : nullptr; }
bool MatchManager::IsRequestingScenePlay() const { return mScenes && mScenes->IsRequestingScenePlay(); }

Routine MatchManager::InitMatchLoad() {
    co_await MatchInfoRequest();
    if (!m_res_init_param) co_return;  // there is no replay, and OnMatchInfoResponse() leads away from here
    m_ui_ctrl->m_ui_loading_mask->StartFakeLoadingBar(kLoadingEstimate, GetMatchTopModel());  // with the emblem of the match
    SetActiveBlackMask(false);

    co_await until(FirstDownloadController::IsSoundDownloadFinish);
    co_await InitAndLoadMatchSound({.is_tutorial = Tutorial::IsTutorial()});

    SetupMatchInfo(*m_res_init_param);
    if (m_force_digest) PrepareDigest();  // before CreateParts(), which asks whether there is a digest
    CreateParts();
    ApplyOptions();

    co_await mStadium->LoadMatchStadium();
    co_await mStadium->DressStadium(m_res_init_param);
    if (m_force_pitch_only) mStadium->ShowPitchOnly();
    mCameras->SetGrass(mStadium->m_grass);
    Palvo::Base::BG::Manager::Hide();  // the picture behind the menus

    LoadMatch2DUI();  // the HUD
    SetMatchUICallback();

    // The teams are introduced while the rest is loaded.
    m_ui_ctrl->m_versus_ui->SetMode(MatchUIVersusPanel::TEAM_INFO);
    m_ui_ctrl->m_versus_ui->SetSkippable(!beginsAtOnce());
    m_ui_ctrl->m_versus_ui->Show(true);
    if (m_force_on_gui || MatchDebugOverlay::m_match_ongui_dbg) MatchDebugOverlay::Create(*this);
    m_AfterMatchInitCb();

    co_await DaskExtensions::Answered(
        [this](const Callback<>& gone) { m_ui_ctrl->m_ui_loading_mask->ReqEndFakeLoadingBar(gone); });
    m_ui_ctrl->SetActiveLoadMark(true);
    co_await WaitBackgroundDownload();

    co_await mCast->PrepareModelMaterials();
    co_await mCast->LoadMatchModels();
    co_await LoadAbPackage(kIllusionModel);
    co_await mShow->skills().LoadIllusionModel(kIllusionModel);

    mStadium->SetMatchBallToStadiumCloth(GetMatchBall());
    mCameras->PlayerCameraResetPos();

    co_await LoadMatchLogic();
    co_await LoadHistoryAssets();
    constexpr bool kFromAbove = true;
    MatchEffect::AddEffectList(!kFromAbove);
    co_await MatchEffect::LoadSkillEffects();
    co_await mHighlights->DownloadZevoriScene();
    co_await mScenes->DownloadScenes();

    m_ui_ctrl->SetActiveLoadMark(false);
    OnAfterDownload();
    co_await Palvo_MatchMain();
}

void MatchManager::CreateParts() {
    InstanciateAsyncManager::CreateInstance(node());
    m_3d_parent = Node::Create("Match3D");
    mCast = m_3d_parent->AddComponent<MatchCast>();
    mScenes = m_3d_parent->AddComponent<MatchEventScenes>();
    mHighlights = m_3d_parent->AddComponent<MatchHighlights>();
    mStadium = Node::Create("Stadium", m_3d_parent.get())->AddComponent<MatchStadium>();
    mCameras = Node::Create("Cameras", m_3d_parent.get())->AddComponent<MatchCameras>();
    mShow = Node::Create("Effects", m_3d_parent.get())->AddComponent<MatchPlaysetShow>();
    m_offside_line = Node::Create("OffsideLine", m_3d_parent.get())->AddComponent<MatchOffsideLine>();

    mStadium->SetStadiumName(m_res_init_param->stadium_id);
    mShow->Init(*this, *mCameras, *m_ui_ctrl, *m_sound_ctrl);  // before the cameras, to hear of the first one
    mCameras->Init(*this, *m_ui_ctrl);
    if (IsDigestOn()) mCameras->ExecCameraChange(CAMERA_TYPE::CONSTANT_TOP);  // while it runs ahead to the first highlight
    mCast->Init(*this, m_res_init_param, mStadium->m_stadium_type);
    mScenes->Init(*this, *mCast, *mStadium, *m_ui_ctrl, *m_sound_ctrl);
    mHighlights->Init(*this, *mCast, *mScenes, *m_ui_ctrl, *m_sound_ctrl);

    ConnectScenes();
}

void MatchManager::ConnectScenes() {
    mScenes->onCamera = mHighlights->onCamera = bind(mCameras.get(), &MatchCameras::SetSceneCamera);
    mScenes->onBegin = mHighlights->onBegin = bind(mStadium.get(), &MatchStadium::ResetStadium3DEffs);

    mHighlights->onBall = bind(this, [this](Node* ball) {
        if (!ball) return mStadium->SetMatchBallToStadiumCloth(GetMatchBall());  // the highlight is over
        mStadium->SetZevoriBallToStadiumCloth(ball, GetMatchBall());

        // While the nets of a highlight move, the crowd and the boards rest.
        if (!mStadium->m_stadium_ctrl || Palvo::Option::Manager::Instance()->MatchGoalNet() <= 0) return;
        mStadium->m_stadium_ctrl->EnableZevoriPlaySolver();
        mStadium->SetActiveStadiumAnim(false);
    });

    mHighlights->onEnd = bind(this, [this] {
        mStadium->SetActiveStadiumAnim(true);

        // After a highlight comes the scene of its goal, and then the referee's whistle.
        mScenes->m_OnPlayEventSceneEnd = bind(this, [this] {
            PlayMatchSE(se_match::SE_MATCH_REFEREE_1);
            m_sound_ctrl->SetControlExcite_AfterShoot();
        });
    });
}

void MatchManager::ApplyOptions() {
    const Palvo::Option::Manager& options = *Palvo::Option::Manager::Instance();
    if (options.MatchHighLOD() > 0) MatchLodCtrl::SetLodForHighend();
    else MatchLodCtrl::SetLodForLowend();

    bool postProcess = options.MatchPostProcess() > 0 && engine::IsHardwareSupportPostProcessing();
    mCameras->SetPostProcessActive(postProcess, options.MatchVignette() > 0 && engine::IsHardwareSupportVignetteMask());
    MatchPlayer::s_CrossFade = postProcess;  // the same option also lets motions blend for longer
}

Routine MatchManager::LoadHistoryAssets() {
    co_await LoadAbPackage(MATCH_MOTION_PACKAGE);
    co_await LoadAbPackage(MATCH_BALL_MOTION_PACKAGE);
    HistoryDataLoader::LoadAiMotionList();
}

// The files of the tutorial's match have been on their way since the title.
Routine MatchManager::WaitBackgroundDownload() {
    if (Tutorial::IsTutorialChapter(Tutorial::Match_Auto))
        LoadBar::ShowDownloadBar(LoadBar::MODE::TUTORIAL_MATCH, kTutorialLoadSteps);
    while (BackgroundDownload::IsDownloading()) co_await nextFrame();
    bool isThere = BackgroundDownload::IsSuccess();
    BackgroundDownload::DisposeInstanceIfExist();
    if (isThere) co_return;
    co_await DaskExtensions::Answered([this](const Callback<>& read) { ShowDialog(T("match_load_failed"), read); });
    Palvo_Finalize();  // also ends InitMatchLoad(), which waits for this routine
}

void MatchManager::PrepareDigest() {
    m_digest_controller = node().AddComponent<DigestController>();
    m_digest_controller->onSpeed = bind(this, &MatchManager::setMatchSpeed_3D);
    m_digest_controller->onUsualSpeed = bind(this, &MatchManager::restoreCurrentMatchSpeed_3D);
    m_digest_controller->onSound = bind(this, [this](se_match se) { PlayMatchCheerSE(se); });
    m_digest_controller->onCamera = bind(this, [this](bool skips) {
        if (!mCameras) return;  // the match may have been left meanwhile
        if (skips) mCameras->ChangeCameraSystemMode(MatchCameras::UnchangeableCamera, CAMERA_TYPE::CONSTANT_TOP);
        else mCameras->ChangeCameraSystemMode(MatchCameras::DynamicCamera, CAMERA_TYPE::CONSTANT_MID);
    });
    m_digest_controller->Init(*this, *m_ui_ctrl, MatchConnection::GetDigest());
}

bool MatchManager::IsDigestSkipMode() const { return m_digest_controller && m_digest_controller->IsSkip(); }

void MatchManager::SetMatchUICallback() {
    MatchUIMainPanel& main = *m_ui_ctrl->m_main_ui;
    main.m_btn_camera->SetActive(!IsDigestOn());
    main.m_btn_camera->onClick = bind(mCameras.get(), &MatchCameras::OnChangeMatchCameraBtn);
    main.m_btn_match_speed->onClick = bind(this, &MatchManager::OnChangeMatchSpeedBtn);
    m_ui_ctrl->m_ui_event_2d->m_btn_skip->onClick = bind(this, &MatchManager::SkipEventPlay);
    m_ui_ctrl->m_ui_touch_2d->m_btn_skip->onClick = bind(this, &MatchManager::SkipEventPlay);
    m_ui_ctrl->m_interval_ui->onResume = bind(this, &MatchManager::ExitInterval);
}

bool MatchManager::beginsAtOnce() const {
    return IsDigestOn() || skip_step >= 0 || Tutorial::IsTutorialChapter(Tutorial::Match_Auto);
}

void MatchManager::OnAfterDownload() {
    LoadBar::DisposeInstanceIfExist();
    Callback<> begin = bind(this, [this] {
        m_ui_ctrl->m_versus_ui->HideAtOnce();
        if (beginsAtOnce()) SetMatchStart();
        else mScenes->StartEnterEventScene();
    });
    if (beginsAtOnce()) begin();
    else m_ui_ctrl->m_versus_ui->m_btn_skip->Show(MatchUINextButton::Skip, begin, kVersusShown);
}

void MatchManager::SetMatchStart() {
    m_HistorySkipMode = skip_step > 0;  // a skip_step of 0 only leaves out how the teams come in
    MatchInit();
    MainMatchStart();
    mCameras->RequestCameraChange_HistoryFirst();
    Palvo_ExecUpdate_Once();  // prepares the first scenes
    SetMatchUIMode(MatchUIController::MATCH_INPLAY);
    m_is_playing = true;
}

void MatchManager::ExitMatch() {
    GoToMatch2D = !goal_replay;  // the rest of the match is then seen from above
    m_sound_ctrl->CheerBeatStop();
    MatchManagerBase::ExitMatch();
}

void MatchManager::release() {
    LoadBar::DisposeInstanceIfExist();
    if (m_3d_parent) {
        m_3d_parent->SetActive(false);  // at once, while Destroy() waits for the end of the frame
        m_3d_parent->Destroy();
    }
    for (const char* package : {MATCH_MOTION_PACKAGE, MATCH_BALL_MOTION_PACKAGE, kIllusionModel}) UnloadAbPackage(package);
    MatchManagerBase::release();
}
