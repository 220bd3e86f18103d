#include "scenes/development/Hub.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Grow.h"
#include "api/Player.h"
#include "api/Team.h"
#include "chara3d/MdlSetting.h"
#include "chara3d/PhotoHead.h"
#include "model/ext/Growth.h"
#include "model/features/AthleteDevModel.h"
#include "model/features/RorizIrodiModel.h"
#include "model/open/Players.h"
#include "scenes/development/Background.h"
#include "shell/Guide.h"
#include "shell/StepFlow.h"
#include "shell/Tracking.h"
#include "shell/skit/Director.h"
#include "shell/skit/PointFor.h"
#include "ui/Afterimage.h"
#include "ui/Moves.h"

namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

using namespace HttpRequest;
using namespace HttpRequest::Grow;
using namespace Palvo::Base::Sim3D;
using PALVO::Server::Define::GameDef;

Ref<AthleteDevBuilder> Scene::DevBuilder() const {
    auto dev = mBuilder.as<AthleteDevBuilder>();
    return dev && dev->isEnabled() ? dev : nullptr;
}

AthleteDevModel& Scene::Model() const { return *DevBuilder()->mModel; }

// ---- What the server offers

void Scene::Load() {
    SetDevelopmentBg(*this);
    bool isStale = std::exchange(mBuilder->mReResponse, false);
    if (auto& photo = mBuilder->mRorizIrodiModel) mBuilder->mPlayerDetail = photo->Player;
    if (mBuilder->mStarChallengeFinalInfo) return Request_StarChanllengeFinal();
    auto dev = DevBuilder();
    bool needsMenu = dev && (!dev->mModel || isStale);
    if (!needsMenu) return LoadChara();

    // The screen that opened the hub may have known only the player's number.
    auto byId = mBuilder.as<NoDetailAthleteDevBuilder>();
    auto& held = mBuilder->mPlayerDetail;
    int64_t uniqId = held ? held->uniq_id : byId->mUniqId;
    bool needsPlayer = isStale || !held;
    AddJob(MenuRequest(uniqId, needsPlayer), [this](auto menu) {
        if (menu->player_detail || mBuilder->mPlayerDetail) TakeMenu(menu);  // without a player, Show() gives up
        LoadChara();
    });
}

Ref<TeamPlayerGrowMenuRequest> Scene::MenuRequest(int64_t uniqId, bool needsPlayer) const {
    return ByMode<TeamPlayerGrowMenuRequest>::Create(
        {.uniq_id = uniqId, .is_need_player_detail = needsPlayer, .pre_scene = DevBuilder()->mPreScene});
}

void Scene::TakeMenu(const Ref<TeamPlayerGrowMenuResponse>& menu) {
    auto dev = DevBuilder();
    if (menu->player_detail) dev->mPlayerDetail = menu->player_detail;
    if (menu->uniform) dev->mUniformSettingGroup = UniformSettingGroup(menu->uniform);

    bool hadChanges = dev->mModel && dev->mModel->mHasChanges;
    bool isOnlyPlayStyle = dev->mDisplayState == DisplayState::OnlyPlayStyle;
    dev->SetModel(New<AthleteDevModel>(dev->mPlayerDetail, dev->mUniformSettingGroup, menu, hadChanges, isOnlyPlayStyle));

    // The caller's lists may still have him as he was.
    dev->UpdateDetailList(dev->mPlayerDetail);
    dev->mSetDirty4SkillInheritance();

    dev->mIsNicknameDecided = menu->is_decided_synonym == 1;
    if (GameMode::isMainCareer()) TakeGuides(*menu);  // the second career has none
}

// Each tab has a guide. Of the four for the first tab, only one is played.
void Scene::TakeGuides(const TeamPlayerGrowMenuResponse& menu) {
    Ref<SSvGameGuide> first;
    for (auto& guide : {menu.guide_grow_buff, menu.guide_grow_skill, menu.guide_grow_awake, menu.guide})
        if (!first) first = guide;
    mBuilder->mTopGameGuides = {first, menu.guide_grow_synonym, menu.guide_grow_wear};
}

Ref<MdlSetting> Scene::Figure() const {
    auto player = mBuilder->ConvDetail();
    auto& kit = mBuilder->mUniformSettingGroup.GetDefaultOrGk(player->pd_id);
    auto& photo = mBuilder->mRorizIrodiModel;
    return photo ? WithShowMotions(MdlSettingRorizIrodi(player, kit, photo->Head), player) : MdlSettingShow(player, kit);
}

void Scene::LoadChara() {
    if (!mBuilder->ConvDetail()) return;
    for (auto& name : Figure()->BundleNames()) AddJob(name);
}

// ---- What is shown

void Scene::Options(Palvo::Scene::ScreenSettings& settings) { settings.back = !mBuilder->isSpecialEntry(); }

void Scene::Show() {
    if (!mBuilder->ConvDetail()) return GiveUp();

    // The second button trains only what the user has chosen in its settings.
    constexpr bool kCustom = true;
    mView->mMultiEnhanceBtn->onClick = bind(this, [this] { ADev_OnRelyBtnClicked(!kCustom); });
    mView->mMultiEnhanceCustomBtn->onClick = bind(this, [this] { ADev_OnRelyBtnClicked(kCustom); });
    mView->mOkBtn->SetActive(mBuilder->isSpecialEntry());
    mView->mOkBtn->SetText(T(mBuilder->mTutorialQuestionInfo ? "common_next" : "common_ok"));
    mView->mOkBtn->onClick = bind(this, &Scene::OnOkBtnClicked);

    SetBackKeyType(Normal);  // in a special entry, which has no back button, the key does what OK does
    SetData();
    BeginSpecialEntry();

    // While the player was becoming a head coach, the user left to look at that coach. He has seen the animation already.
    constexpr bool kSkipsAnimation = true;
    if (mBuilder->mAthleteDevCache) ShowManagerEvolution(kSkipsAnimation);

    // If the user left from the window that explains the coach, that window opens again.
    auto manager = std::exchange(mBuilder->mReopenAbility_ManagerEvo, nullptr);
    if (manager) {
        auto window = New<AthleteDevAbilityDetails::Builder>();
        window->mManagerData = manager;
        window->AddScene();
    }

    Palvo::Base::FirebaseAnalytics::Manager::AnalyticsPlayerDetailScene();
}

// Called when the server hasn't said whom to show.
void Scene::GiveUp() {
    Node* sections = mView->mBasicInfo->node().parent();
    sections->SetActive(false);
    QuickDialog(T("athlete_dev_top_no_player"), [] { Context::GoHome(); });
}

// Called for each player who is shown, and again when the server has sent him anew, with another Model().
void Scene::SetData() {
    if (DevBuilder()) Model().Observers += bind(this, &Scene::Refresh);
    mView->mBasicInfo->ShowFigure(Figure());
    Refresh();

    bool isNicknameDecided = std::exchange(mBuilder->mIsNicknameDecided, false);
    if (isNicknameDecided) CollectNickname();
    else StartGuide();
}

ShowBuilder Scene::Offers() {
    ShowBuilder shown = {
        mBuilder, mBuilder->ConvDetail(), DevBuilder() ? DevBuilder()->mModel : nullptr, mView->mContextMenu.get()};
    shown.mADev_StatusDetailCb = bind(this, &Scene::ADev_OnStatusDetailClicked);
    shown.m3dModelView = bind(this, &Scene::OnClick3dView);
    if (mBuilder->isLockable() && !mBuilder->IsStarChanllengeTrainingPlayer())
        shown.mLockBtnCb = bind(this, &Scene::OnLockBtnClicked);
    if (CanSwitch()) {
        shown.mNextCb = bind(this, [this] { Switch(1); });
        shown.mPrevCb = bind(this, [this] { Switch(-1); });
    }
    OfferGrowth(shown);
    return shown;
}

void Scene::Refresh() {
    ShowBuilder shown = Offers();
    auto& model = shown.mModel;
    mView->mBasicInfo->PopulateData(shown);
    ShowTabs(shown);
    mView->mMultiEnhanceBtn->SetActive(model && !mBuilder->isSpecialEntry());
    mView->mMultiEnhanceCustomBtn->SetActive(model && !mBuilder->isSpecialEntry());
    if (!model) return;
    auto& offer = model->Data->multi_enhance_info;
    mView->mMultiEnhanceBtn->SetInteractable(offer && offer->can_multi_enhance == 1);
    mView->mMultiEnhanceCustomBtn->SetInteractable(model->CanCustomMultiEnhance());
}

std::span<const Scene::Tab> Scene::Tabs() const {
    static constexpr Tab kTabs[] = {
        {"athlete_dev_top_tab_playstyle", View::Growth | View::PlayStyle | View::Abilities},
        {"athlete_dev_top_tab_status", View::Status | View::StudyAbroad | View::Stats},
        {"athlete_dev_top_tab_wear", View::Wear},
    };
    return kTabs;
}

bool Scene::IsTabOpen(const Tab& tab) const { return tab.sections != View::Wear || mBuilder->canEqAccessory(); }

void Scene::ShowTabs(const ShowBuilder& shown) {
    auto tabs = Tabs();
    int& selected = mBuilder->mSelectedTabIndex;
    bool exists = selected >= 0 && selected < int(tabs.size());
    if (!exists || !IsTabOpen(tabs[size_t(selected)])) selected = 0;

    Array<String> labels;
    for (auto& tab : tabs) labels.add(T(tab.label));
    mView->mTab->SetBtns(labels, bind(this, &Scene::SelectTab), selected);

    for (int i = 0; i < int(tabs.size()); ++i) {
        auto& tab = tabs[size_t(i)];
        mView->mTab->SetEnable(i, IsTabOpen(tab));

        // The badge tells of a nickname that he can learn, or of the number of lessons.
        bool canGetNickname = (tab.sections & View::Status) && ExtHasEnhancement_DetailStStatusTab(shown.mPlayer);
        int lessons = shown.mModel && (tab.sections & View::PlayStyle) ? shown.mModel->CalcUnlockableCount() : 0;
        mView->mTab->Badge(i).Set(shown.mModel && canGetNickname, lessons);
    }

    int bit = 1;  // the View::Section of the section below
    for (TabContents* section : mView->sections()) {
        bool isShown = tabs[size_t(selected)].sections & bit;
        section->SetActive(isShown);
        if (isShown) section->SetContents(shown);
        bit <<= 1;
    }
}

void Scene::SelectTab(int tab) {
    mBuilder->mSelectedTabIndex = tab;
    mView->mContextMenu->Hide();
    ShowTabs(Offers());

    // All tabs lie in one scrolled area, which begins at its top again.
    if (auto* scroll = mView->mTabWear->node().GetComponentInParent<ScrollRect>()) scroll->SetNormalizedPosition({0, 1});
    StartGuide();
}

void Scene::ADev_OnStatusDetailClicked() {
    auto window = New<PlayerDetail::Parameter::Builder>();
    window->mDetail = mBuilder->ConvDetail();
    window->AddScene();
}

void Scene::OnClick3dView() {
    auto page = New<PlayerZoom::Builder>();
    page->mDetail = mBuilder->ConvDetail();
    page->mMdlSetting = Figure();
    if (auto& photo = mBuilder->mRorizIrodiModel) page->mRorizIrodiPlayerTex = photo->IconTex;
    page->ChangeScene();
}

// ---- Leafing through the caller's list

// The place of the player who is shown, or -1.
static int placeIn(const Builder& hub) {
    if (hub.mPlayerDetail) {
        auto& players = hub.mPlayerDetailList;
        for (int i = 0; i < players.size(); ++i)
            if (players[i] && players[i]->uniq_id == hub.mPlayerDetail->uniq_id) return i;
        return -1;
    }

    // A line-up may hold two cards of the same player, so the very card that is shown comes before any other of him.
    auto& cards = hub.mPlayerDetailDispList;
    int place = cards.indexOf(hub.mPlayerDetailDisp);
    if (place >= 0) return place;
    for (int i = 0; i < cards.size(); ++i)
        if (cards[i]->d_id == hub.mPlayerDetailDisp->d_id) return i;
    return -1;
}

static bool isSomebody(const Player& player) { return player && !player->is_empty; }

bool Scene::CanSwitch() const {
    if (mBuilder->mTopGameGuides.get(0)) return false;  // the guide of the first tab is still to be heard
    if (!mBuilder->mPlayerDetail) return mBuilder->mPlayerDetailDispList.size() > 1;
    return mBuilder->mPlayerDetailList.where(isSomebody).size() > 1 && placeIn(*mBuilder) >= 0;
}

Routine Scene::Switch(int direction) {
    StepFlow::Blocker blocker;
    co_await CheckDirties();
    auto& players = mBuilder->mPlayerDetailList;
    int count = mBuilder->mPlayerDetail ? players.size() : mBuilder->mPlayerDetailDispList.size();

    // A player whom no club owns may be missing in the list. From him, the way leads to its first or last one: forwards from
    // place -1, backwards from 0.
    int place = placeIn(*mBuilder);
    if (place < 0 && direction < 0) place = 0;
    do {
        place = (place + direction + count) % count;
    } while (mBuilder->mPlayerDetail && !isSomebody(players[place]));

    if (mBuilder->mPlayerDetail) {
        // DevBuilder() asks whether the player in the builder can be made better, so the next one stands there for a moment.
        Player before = std::exchange(mBuilder->mPlayerDetail, players[place]);
        constexpr bool kNeedsPlayer = true;
        auto request = DevBuilder() ? MenuRequest(players[place]->uniq_id, !kNeedsPlayer) : nullptr;  // the list has him already
        mBuilder->mPlayerDetail = before;  // the former player stays if the server refuses

        Ref<TeamPlayerGrowMenuResponse> menu;
        if (request) menu = co_await Job(request);

        mBuilder->mPlayerDetail = players[place];
        if (menu) TakeMenu(menu);
        mBuilder->mOnSwitch(mBuilder->mPlayerDetail);
    } else {
        mBuilder->mPlayerDetailDisp = mBuilder->mPlayerDetailDispList[place];
        mBuilder->mOnSwitchDisp(place);
    }

    co_await mView->mBasicInfo->ChangePlayer(direction);
    DaskExtensions::DissolveScreen({mView->mBasicInfo.node()});  // once the pictures of the next player are there
    SetData();
}

// ---- The lock, which the server learns of before anything else happens

void Scene::OnLockBtnClicked() {
    int& lock = mBuilder->mPlayerDetail->f_lock;
    if (!mBuilder->mSentLock) mBuilder->mSentLock = lock;
    lock = lock == 0 ? 1 : 0;
    mView->mBasicInfo->PopulateData(Offers());
}

Routine Scene::CheckDirties() {
    Player player = mBuilder->mPlayerDetail;
    if (mBuilder->mSentLock && *mBuilder->mSentLock != player->f_lock) {
        co_await Job(ByMode<Team::TeamPlayerLockRequest>::Create(player->uniq_id, player->f_lock), {.stays = true});
        mBuilder->mOwnPlayerDetailKeyLockCb(player);
        mBuilder->mSetDirty4SkillInheritance();
    }
    mBuilder->mSentLock.reset();
}

void Scene::OnBack2PreviousScene() {
    if (mBuilder->mAthleteDevCache) return;  // he is becoming a head coach
    if (mBuilder->isSpecialEntry()) OnOkBtnClicked();
    else Leave();
}

Routine Scene::Leave() {
    co_await CheckDirties();
    Screen::OnBack2PreviousScene();
}

// ---- Guides

Routine Scene::StartGuide() {
    int tab = mBuilder->mSelectedTabIndex;
    auto guide = mBuilder->mTopGameGuides.get(tab);
    if (!guide) co_return;
    SetBackKeyType(Disable);
    auto highlight = bind(this, [this](Palvo::Base::Drama::Director& director, int id, const Ref<SSvSkitClFlagInfo>&) {
        ShowGuideHighlight(&director, id);
    });
    co_await PlayGuide(guide, ReportSeen::IfNeeded, highlight);
    mBuilder->mTopGameGuides[tab] = nullptr;
    SetBackKeyType(Normal);
}

// Called when what lay over the hub has closed. After a guide, the arrows to other players appear then.
void Scene::OnResumeScene() {
    if (mBuilder->ConvDetail()) mView->mBasicInfo->PopulateData(Offers());
}

Routine Scene::ShowGuideHighlight(Handle<Palvo::Base::Drama::Director> director, int id) {
    constexpr float kScrolling = .3f;  // seconds
    Handle<Node> target;
    if (mBuilder->mSelectedTabIndex != 0) logWarning("プレースタイルタブが選択されていないため強調表示できません.");
    else if (id == GameDef::SKIT_CL_FLAG_GROW_PLAYSTYLE) target = mView->mTab->Badge(0).node().parent();  // the tab
    else if (id < GameDef::SKIT_CL_FLAG_GROW_PS_BUFF || id > GameDef::SKIT_CL_FLAG_GROW_PS_AWAKE)
        Palvo::Base::Drama::LogUnknownRequest(id, "育成画面_プレースタイルタブでは");
    else
        for (TabContents* section : mView->sections())
            if (!target) target = section->GetGuideHighlightRt(id);

    if (auto* scroll = target ? target->GetComponentInParent<ScrollRect>() : nullptr) {
        DaskExtensions::SnapScrollRectToGo(*scroll, *target, kScrolling);
        co_await seconds(kScrolling);
    }
    if (director) Palvo::Base::Drama::PointFor(*director, target.get());
}

SCREEN("Prefabs/HumanResources/player_details_v220", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
