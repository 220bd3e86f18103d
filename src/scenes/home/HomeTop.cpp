// The home screen: what it loads, what it shows of the club, and how it is left.
#include "scenes/home/HomeTop.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/MasterMatch.h"
#include "api/Menu.h"
#include "api/Skit.h"
#include "engine/ui/Kit.h"
#include "match/MatchConnection.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/Tutorial.h"
#include "model/ext/Clubs.h"
#include "model/ext/Countdown.h"
#include "model/ext/Lookups.h"
#include "model/ext/Records.h"
#include "model/open/GlobalMenu.h"
#include "model/open/Skit.h"
#include "shell/Context.h"
#include "shell/Destination.h"
#include "shell/StaminaRecovery.h"
#include "shell/StepFlow.h"
#include "shell/auto/Flow.h"
#include "shell/header/BtmTab.h"
#include "shell/skit/Director.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/ModeChangeBlurEffect.h"
#include "ui/PickUp.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::HomeTop {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

constexpr float kOpeningPause = .01f;  // seconds: the screen is drawn once before anything opens over it

static bool isTutorial() {
    return Palvo::Base::Tutorial::Manager::IsTutorial() || Palvo::Base::Tutorial::ZIzav::Manager::IsTutorial();
}

static Array<String> effectsOf(const HomeResponseBase& home) {
    return GetClubhouseBackgroundHomeEffectNames(home.club_info->bg_type_clubhouse).where([](auto& name) {
        return !name.empty();
    });
}

void Scene::Load() {
    attr->clearStack = true;            // no page lies behind this one
    MatchConnection::ClearCacheOnly();  // the last match's replay: only its own pages show it again
    AddJob(CreateHomeRequest(), [this](auto reply) {
        mResponseCache = ToHome(reply);
        TakeOver(*mResponseCache);
        mGuide = GetGameGuide(*mResponseCache);
        SetSceneBG(AbName::Home::Bg());
        AddJob(AbName::Icon::Emblem(mResponseCache->club_info->emblem_id));
        for (auto& effect : effectsOf(*mResponseCache)) AddJob(effect);
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    });
}

void Scene::SetGameMode(GameMode::Mode mode) {
    namespace Tutorial = Palvo::Base::Tutorial::ZIzav::Manager;
    Header::instance().Hide(Header::Exit::SlideBeforePage);  // it would show the other club's money beside this club's crest
    GameMode::SetCurrentMode(mode);
    Context::ClearBadgeInfo();
    if (Tutorial::IsTutorial()) Tutorial::Exec();
    else Context::GoHome();
}

void Scene::Show() {
    ShowLeague();
    ShowButtons();
    ShowBanners();
    mView->mEffectParent->Show(effectsOf(*mResponseCache));
    // A change of career has blurred the picture. As this view comes in, the blur goes.
    if (ModeChangeBlurEffect::IsBlurEffect()) ModeChangeBlurEffect::SetBlurEffect(mView.get());
    mView->mSpeech->SetActive(false);
    UpdateSpeech();
    mView->mSecretary->StandBehind(*mView->mBtnMission.node());  // one of the uppermost buttons
    mView->mSecretary->Load(mResponseCache->secretary_model_id);

    // The server can send the user back from the second career to the main one.
    if (mResponseCache->is_return_kld_home == 1)
        return QuickDialog(T("common_force_return_home"), [] { SetGameMode(GameMode::Mode::KLD); });

    // The routine is kept before it begins, since its first step may already ask mEvents whether it is running.
    auto events = Greet().release();
    mEvents = RunningRoutine(events);
    events->start();
}

Routine Scene::Greet() {
    {  // the end of this block lets taps through again
        StepFlow::Blocker blocker("HomeTopEvent");
        co_await blocker.WaitTap(kOpeningPause);
        if (isTutorial()) co_await Tutorial();
        else co_await EventManager();
    }
    if (!isTutorial()) mView->mSecretary->PlayIdle();  // a tutorial has led on to another screen
}

// ---- What is seen

void TeamRank::Show(int place) {
    constexpr Color kMedals[] = {Color::hex(0xE5B22E), Color::hex(0xA9B2BD), Color::hex(0xB9773F)};
    bool hasMedal = place >= 1 && place <= int(std::size(kMedals));
    mMedal->SetActive(hasMedal);
    if (hasMedal) mMedal->SetColor(kMedals[place - 1]);
    mRankTxt->SetActive(!hasMedal);
    for (auto* label : {&mMedalTxt, &mRankTxt}) (*label)->SetText(place > 0 ? Format::text("{0}", place) : String("--"));
}

void Scene::ShowLeague() {
    auto& club = mResponseCache->club_info;
    TeamRank& rank = *mView->mTeamRank;
    int id = club->league_id;
    bool isMain = GameMode::isMainCareer();
    auto league = GetMatchLeague(id);

    rank.mJoinLeagueLogo->SetActive(id != 0);
    if (id) {
        bool hasNamedLogo = isMain && league;  // the logos of the second career's leagues have numbers
        rank.mJoinLeagueLogo->Load(hasNamedLogo ? league->emblem_name + ".png" : AbName::Icon::DEvazad(id));
    }
    rank.Show(club->league_rank);

    rank.mLeagueButton->SetInteractable(id && !mResponseCache->is_lock_league_ranking);
    rank.mLeagueButton->onClick = [] {
        String lock = Context::GetLockMes(GameDef::MENU_LOCK_TYPE_HOME_RANKING);
        if (lock.empty()) New<GlobalMenu::SubMenu::LeagueInfo::Builder>()->ChangeScene();
        else LockableButton::OpenLockDialog(lock);
    };
}

void Scene::ShowBanners() {
    int here = GameMode::isMainCareer() ? GameDef::BANNER_DISP_TYPE_HOME : GameDef::BANNER_DISP_TYPE_ZIZAV_HOME;
    Array<Ref<SSvBanner>> banners(0);
    for (auto& [id, banner] : GetBannerDic(mResponseCache->banner_list, here)) banners.add(banner);
    mView->mBannerGo->SetActive(!banners.empty());
    mView->mSecretaryViewport->SetActive(!banners.empty());  // alone, this empty element would be a gap among the buttons
    mView->mBannerGo->Show(banners, unbound(&Shared::DestinationUtil::ExecActType));
}

void Scene::UpdateSpeech() {
    auto& missions = mResponseCache->mission_list;
    if (missions.empty()) return;
    auto& first = missions[0];
    if (IsCleard(first)) return;  // EventManager() tells of a mission that is done
    mView->mSpeech->Set(first, bind(this, [this] {
        auto mission = New<Home::BeginnerMissonDialog::Builder>();
        mission->mResponseCache = mResponseCache;
        mission->AddScene();
    }));
}

Callback<> Scene::destination(int type, int64_t value, const String& url, const Ref<SSvSkitInfo>& story) const {
    if (type == GameDef::DESTINATION_TYPE_NONE) return {};  // stays here
    return Shared::DestinationUtil::GetNextScene(
        {.type = type, .value = value, .url = url, .skit = story, .isDivisionUpdate = mResponseCache->division_result_flg == 1});
}

// ---- Stories

Routine Scene::PlayHomeDrama(Ref<SSvSkitInfo> skit) {
    if (!skit) co_return;
    mView->mSpeech->AnimOut();
    co_await DaskExtensions::Answered([&](const Callback<>& done) {
        auto story = New<DramaHome::Argument>();
        story->skit = skit;
        story->secretary = mView->mSecretary->mCharaMdl();
        story->doneCb = done;
        story->requestCb = bind(this, &Scene::OnCLRequest);
        story->AddScene();
    });
    UpdateSpeech();
}

// What a story can point at here.
static Node* pointedAt(View& view, int request) {
    auto& tabs = Header::instance().mTabBtns;
    switch (request) {
        case GameDef::SKIT_CL_FLAG_HOME_MISSION: return &view.mSpeech->node();
        case GameDef::SKIT_CL_FLAG_HOME_SCHEDULE: return &view.mCalendarIcon->node();
        case GameDef::SKIT_CL_FLAG_HOME_PVP: return &view.mPvPIcon->node();
        case GameDef::SKIT_CL_FLAG_HOME_ZIZAV: return &view.mBtnModeChange->node();
        case GameDef::SKIT_CL_FLAG_HOME_MENU_TEAM: return &tabs[Header::TeamFormation]->node();
        case GameDef::SKIT_CL_FLAG_HOME_MENU_HR:
        case GameDef::SKIT_CL_FLAG_HOME_MENU_TOWN: return &tabs[Header::HumanAffair]->node();  // leads to the town as well
        case GameDef::SKIT_CL_FLAG_HOME_MENU_SCOUT: return &tabs[Header::Scout]->node();
        default: return nullptr;
    }
}

void Scene::OnCLRequest(Palvo::Base::Drama::Director& director, int request) {
    if (request == GameDef::SKIT_CL_FLAG_HOME_MISSION) UpdateSpeech();  // brings the bubble back, which stories hide
    PointFor(director, pointedAt(*mView, request));
}

// ---- Control

void Scene::OnStartControl() {
    Screen::OnStartControl();
    if (!mView) return;  // the request for what it shows has failed
    UpdateBadges();
    Callback<> recover;
    if (auto& offer = mResponseCache->sche_en_recovery_info) recover = unbound([offer] { Shared::RecoverStamina(offer); });
    Header::instance().SetRecovery(recover);  // none in the second career's tutorial
    Header::instance().SetShopLimitedOffer(mResponseCache->limited_offer, mResponseCache->sale_cp_shop);
    Header::instance().mTabBtns[Header::HumanAffair]->SetNote(int64_t(mResponseCache->campaign_end_ts), T("home_photo_campaign"));
}

// A quick finger may leave before the first thing is told, which would then open over the next page.
void Scene::OnNextScene() {
    StopEvents();
    Screen::OnNextScene();
}

void Scene::OnBack2PreviousScene() {
    if (!mEvents && !isTutorial()) Context::OpenTitleReturnDialog();
}

static constexpr auto kNoReason = AutoScheduling::REASON::UNKNOWN;

// The league goes on by itself, unless the player or the server wants it to stop here.
static AutoScheduling::REASON reasonToStop(const HomeResponseBase& home) {
    using namespace AutoScheduling;
    auto wants = [](Option option) { return Get(AutoStatus::KLD_LEAGUE, option) != 0; };
    if (home.auto_enable == GameDef::AUTO_BUTTON_STATUS_IN_LOCK || home.is_lock_auto) return REASON::AUTO_STOP;
    // Only the user can choose what comes next, mostly for the national team.
    if (home.auto_enable == GameDef::AUTO_BUTTON_STATUS_DISABLE) return REASON::INTLC;
    if (wants(Option::StopWcc) && home.auto_wcc) return REASON::WCC;
    if (wants(Option::StopIntlcFinal) && home.auto_intlc_final) return REASON::INTLC_FINAL;
    return kNoReason;
}

Routine Scene::CoAutoScheduling() {
    using namespace AutoScheduling;
    if (GetAutoStatus() != AutoStatus::KLD_LEAGUE) co_return;
    REASON reason = reasonToStop(*mResponseCache);
    if (reason != kNoReason) co_return OnTerminateRequest(reason);

    // The pauses let the player see each step, and stop the run.
    co_await WaitByTimer();
    co_await until([this] { return !mEvents; });
    co_await WaitByTimer();
    OpenCalendar();
}

// ---- Looks

void TeamRank::Dress() {
    using namespace engine::kit;
    constexpr float kMedal = 52;
    row(card(node()), {.x = kGap, .y = kGap}, kGap);
    sized(mJoinLeagueLogo, kControl, kControl);
    sized(mMedal, kMedal, kMedal);
    mMedal->SetShape({.radius = kMedal / 2});
    put(*mMedal.node(), mMedalTxt);
    mMedalTxt.node()->Fill();
    say(mMedalTxt, 36);
    say(mRankTxt, 44, kInk);
    sized(mRankTxt, 52, kControl);
    room(*mLeagueButton.node(), {.width = 150, .height = 68, .growX = 1});
}

SCREEN("Prefabs/Home/home", .tab = Header::Home)

}  // namespace Palvo::Scenes::HomeTop
