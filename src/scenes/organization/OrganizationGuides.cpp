// The guides and the two lessons of the organisation screen.
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Skit.h"
#include "api/User.h"
#include "api/Views.h"
#include "engine/Log.h"
#include "framework/scene/Manager.h"
#include "model/open/Strategy.h"
#include "model/sort/SortSetting.h"
#include "scenes/organization/OrganizationTop.h"
#include "shell/StepFlow.h"
#include "shell/header/BtmTab.h"
#include "shell/skit/Director.h"
#include "shell/skit/NationalGuide.h"
#include "shell/skit/PointFor.h"
#include "ui/PickUp.h"

namespace Palvo::Scenes::OrganizationTop {

using namespace HttpRequest;
using Palvo::Base::Drama::Director;
using PALVO::Server::Define::GameDef;
using RORUR::Scene::Manager;

static constexpr float kPause = .7f;           // seconds before a guide begins or goes on; with WaitTap(), a tap ends them sooner
static constexpr float kHighlightSeconds = 2;  // how long a hand points at a button
static constexpr float kFingerSeconds = 2.2f;  // how long a finger shows the way to drag a player
static constexpr bool kBlocks = true;          // nothing works but the drag that is shown

// Whether this screen or window is on top, and no other is about to open.
static bool isCurrent(std::string_view sceneId) {
    auto* scene = Manager::CurrentScene();
    return scene && scene->sceneId->name == sceneId && !Manager::NextAddScene();
}

static bool hasAny(const Array<Ref<SSvGameGuide>>& guides) {
    return guides.find([](auto& guide) { return bool(guide); });
}

static Array<Ref<SSvGameGuide>> guide_fcomboV3(const TeamTopResponseBase& team) {
    return {
        team.guide_fcombov3_01, team.guide_fcombov3_02, team.guide_fcombov3_03, team.guide_fcombov3_04, team.guide_fcombov3_05};
}

static Array<Ref<SSvGameGuide>> guide_combo_order_autoV3(const TeamTopResponseBase& team) {
    return {team.guide_combo_order_autov3_01, team.guide_combo_order_autov3_02, team.guide_combo_order_autov3_03,
        team.guide_combo_order_autov3_04, team.guide_combo_order_autov3_05, team.guide_combo_order_autov3_06};
}

// ---- Which guide plays

void Scene::StartGuides() {
    if (mBuilder->mMode == DisplayMode::StarChallenge_CompanionSelConfirm) {
        bool isDue = std::exchange(mBuilder->mStarChallenge_SelConfirmDialogFlag, false);
        if (!isDue) return;

        // Says what the user has to do here. What the server adds to that comes in a second message.
        return QuickDialog(
            T("event_starchallenge_companion_sel_confirm_instruction_dialog"), unbound([more = mBuilder->mStarChallengeDeckMsg] {
                if (!more.empty()) QuickDialog(more);
            }));
    }

    if (!rules().has(Guides) || !mModel->Data) return;
    bool hasLessons = mBuilder->mMode == DisplayMode::OrgTop;
    if (hasLessons && (mBuilder->mInterruptedLesson || hasAny(guide_combo_order_autoV3(*mModel->Data))))
        mView->StartRoutine(Lead(v400FAutoTutorial_ForceGuide()));
    else if (hasLessons && hasAny(guide_fcomboV3(*mModel->Data))) mView->StartRoutine(Lead(v400FComboTutorial_ForceGuide()));
    else if (mModel->HasGameGuide(Builder::kSceneId)) mView->StartRoutine(Lead(PlayScreenGuide()));
    else if (mBuilder->mCacheBacksceneDrama) {  // kept since the user left to train a player
        auto guide = std::exchange(mBuilder->mCacheBacksceneDrama, nullptr);
        mView->StartRoutine(Lead(PlayWhenUncovered(guide, kHideMessagePanel)));
    }
}

// Nobody goes back while a script leads him.
Routine Scene::Lead(Routine script) {
    ++mGuidesRunning;
    co_await std::move(script);
    --mGuidesRunning;
}

Routine Scene::PlayScreenGuide() {
    co_await StepFlow::WaitTap(kPause);
    co_await PlayGuideDrama(mModel->GetGameGuide(Builder::kSceneId));
    mModel->ClearGameGuide(Builder::kSceneId);
}

Routine Scene::PlayWhenUncovered(Guide guide, bool hidePanel) {
    co_await nextFrame();  // a window that has just been added may not lie over the screen yet
    co_await until([this] { return !Manager::IsCovered(*this); });
    co_await StepFlow::WaitTap(kPause);
    co_await PlayGuideDrama(guide, hidePanel);
}

// Plays the story of a guide. Once the user has tapped it away, he is led to the tap that it has asked for.
Routine Scene::PlayGuideDrama(Guide guide, bool hidePanel) {
    if (!guide || !guide->skit) co_return;

    auto isDone = std::make_shared<bool>();
    auto* below = Manager::CurrentScene();
    auto story = New<Overlay_::Argument>();
    story->skit = guide->skit;
    story->hideMsgPanel = hidePanel;
    story->requestCb = bind(this, &Scene::ShowGuideHighlight);
    story->doneCb = unbound([isDone] { *isDone = true; });

    // While players are called up, a panel beside the story shows which step of the way to the national team that is.
    if (mBuilder->mSceneMode == SceneMode::SpNationalLeague) story->checkPanel = Palvo::Base::NationalGuide::CallPlayer;
    story->AddScene();

    // When the story is told, its window still has to close.
    co_await until([isDone, below] { return *isDone && Manager::CurrentScene() == below; });

    mInput->RestoreBlock();  // the story may have allowed one swap only; now everything works again
    co_await ReportGuide(guide);
    auto tap = std::exchange(mForcedTap, nullptr);
    if (tap) co_await tap();
}

// Tells the server that the user has seen a guide. If it refuses, the screen goes on all the same, and the guide plays again on
// the next visit.
Routine Scene::ReportGuide(Guide guide) {
    if (!guide || guide->is_need_request != 1) co_return;
    auto isAnswered = std::make_shared<bool>();
    auto answered = [isAnswered] { *isAnswered = true; };
    AddIndependentJob(
        ByMode<User::UserGuideViewedSetRequest>::Create(guide->guide_id), answered, {.onError = answered, .stays = true});
    co_await until([isAnswered] { return *isAnswered; });
}

// ---- What a guide asks the screen for

static bool forcesTap(const Ref<SSvGameGuide>& guide) { return guide && guide->cl_flag == 1; }

void Scene::ShowGuideHighlight(Director& director, int request, const Ref<SSvSkitClFlagInfo>& flag) {
    auto& view = *mView;
    auto pointAt = [&](Node* target) { Palvo::Base::Drama::PointFor(director, target); };
    auto force = [&](std::function<Routine()> tap) {
        mForcedTap = std::move(tap);
        director.CLRequestDone();
    };
    int64_t player = flag ? flag->val_1 : 0;

    switch (request) {
        case GameDef::SKIT_CL_FLAG_TEAM_SCOUTPLAYER:
        case GameDef::SKIT_CL_FLAG_TEAM_TUTO_GACHA_TO_STAMEN_FINGER:
            return void(view.StartRoutine(CoGuildeTweenPos(&director, flag, !kBlocks)));
        case GameDef::SKIT_CL_FLAG_TUTORIAL_TEAM_COMBO_TO_STAMEN_FINGER:
            return void(view.StartRoutine(CoGuildeTweenPos(&director, flag, kBlocks)));
        // RESERVE stands for the button that switches the display, and SWITCH for the one that opens the bench.
        case GameDef::SKIT_CL_FLAG_TEAM_RESERVE:
        case GameDef::SKIT_CL_FLAG_TUTORIAL_TEAM_VIEW_CHANGE_FINGER: return pointAt(view.mSwitchBtn.node());
        case GameDef::SKIT_CL_FLAG_TEAM_SWITCH: return pointAt(view.mReserveBtn.node());
        case GameDef::SKIT_CL_FLAG_TEAM_GROW_BUFF:
        case GameDef::SKIT_CL_FLAG_TEAM_GROW_SKILL:
        case GameDef::SKIT_CL_FLAG_TEAM_GROW_AWAKE: return force([this, player] { return CoGuideHighlightPlayer_Force(player); });
        case GameDef::SKIT_CL_FLAG_TEAM_FCOMBO: return pointAt(view.mAutoOrgBtn.node());
        case GameDef::SKIT_CL_FLAG_TEAM_MENU_HR: return pointAt(&Header::instance().mTabBtns[Header::Scout]->node());
        // For these three, nothing is pointed at.
        case GameDef::SKIT_CL_FLAG_TUTORIAL_TEAM_COMBO_INFO_FINGER:
        case GameDef::SKIT_CL_FLAG_TUTORIAL_TEAM_COMBO_WINDOW:
        case GameDef::SKIT_CL_FLAG_TEAM_ORDER_AUTO_COMBO: return director.CLRequestDone();
        case GameDef::SKIT_CL_FLAG_TEAM_HC: return pointAt(&view.mInfoButtons->mDeckInfo->HeadcoachIcon().node());
        case GameDef::SKIT_CL_FLAG_TEAM_ORDER_AUTO:
            if (!forcesTap(mModel->Data->guide_combo_order_auto)) return pointAt(view.mAutoOrgBtn.node());
            return force([this] { return CoGuideHighlightAutoOrderbtnV3(); });
        case GameDef::SKIT_CL_FLAG_TEAM_MENU_HOME: {
            Node* home = &Header::instance().mTabBtns[Header::Home]->node();
            if (!forcesTap(mModel->Data->guide_combo_order_auto_03)) return pointAt(home);
            return force([this, home] { return ForceTap(home, [] { return Manager::NextScene() != nullptr; }); });
        }
        case GameDef::SKIT_CL_FLAG_TUTORIAL_TEAM_COMBO_TGT: {
            auto* icon = view.mField->GetIcon(player);
            return pointAt(icon ? &icon->node() : view.mReserveBtn.node());
        }
        default: Palvo::Base::Drama::LogUnknownRequest(request, "編成では"); return director.CLRequestDone();
    }
}

// A finger drags one player onto another. If the guide doesn't name them, they are looked for here.
Routine Scene::CoGuildeTweenPos(Handle<Director> director, Ref<SSvSkitClFlagInfo> flag, bool blocks) {
    auto& field = *mView->mField;
    auto starters = field.Starters();
    Organization::FieldPlayerIcon* from = flag ? field.GetIcon(flag->val_1) : nullptr;
    Organization::FieldPlayerIcon* to = flag ? field.GetIcon(flag->val_2) : nullptr;

    // The last player who is seen: on the bench, if anybody sits there.
    if (!from)
        for (auto& icon : field.GetIcons())
            if (icon->node().active() && !icon->IsEmpty()) from = icon.get();

    // The first starter of his line. If there is none, the second one of all: the first is the keeper.
    for (auto* icon : starters)
        if (from && !to && icon != from && icon->GetDetailData()->pos_id == from->GetDetailData()->pos_id) to = icon;
    if (!to && starters.size() > 1) to = starters[1];

    if (from && to) {
        if (blocks) mInput->BlockForSwap(*from, *to);
        Handle<Util::UI::Pointer> finger = Util::UI::PointAlong(from->node(), to->node());
        co_await seconds(kFingerSeconds);
        if (finger) finger->Release();
    }

    if (director) director->CLRequestDone();
}

// Nothing else can be tapped until the target has done its work. If there is no target, this ends at once.
Routine Scene::ForceTap(Handle<Node> target, std::function<bool()> isDone) {
    if (!target || !target->activeInHierarchy()) co_return;
    Handle<Util::UI::Pointer> pointer = Util::UI::PickUpObject(*target);

    // Only a destructor always releases the pointer: a tap that leaves the screen ends this routine while it waits.
    struct Release {
        Handle<Util::UI::Pointer> pointer;
        ~Release() {
            if (pointer) pointer->Release();
        }
    } release{pointer};

    co_await until([&] { return !target || isDone(); });
}

Routine Scene::CoGuideHighlightPlayer_Force(int64_t uid) {
    auto* icon = mView->mField->GetIcon(uid);
    if (!icon) co_return;
    constexpr int kTraining = 1;  // an entry of the menu
    auto& menu = *mView->mSelectMenu;

    // When a tap beside the menu closes it, the user is led to the player again.
    while (!Manager::NextScene() && !Manager::IsCovered(*this)) {
        co_await ForceTap(&icon->node(), [&] { return menu.IsOpened(); });
        if (!menu.ButtonOf(kTraining).interactable()) co_return;
        co_await ForceTap(&menu.ButtonOf(kTraining).node(), [&] { return !menu.IsOpened(); });

        // The guide is over once the user has tapped an entry. Only then does the screen still know whose menu it was.
        if (mBuilder->mLastSelectPlayerDetail) co_return;
    }
}

// Leads the user to the button that fills the line-up. If the server doesn't insist on the tap, a hand only points there a while.
Routine Scene::CoGuideHighlightAutoOrderbtnV3() {
    if (forcesTap(mModel->Data->guide_combo_order_auto)) {
        co_await ForceTap(mView->mAutoOrgBtn.node(), [this] { return Manager::IsCovered(*this); });
        co_return;
    }
    Handle<Util::UI::Pointer> pointer = Util::UI::PointAt(*mView->mAutoOrgBtn.node(), Util::UI::IndicaterPos::MID_RIGHT);
    mView->mAutoOrgBtn->onClick +=
        bind(pointer.get(), &Util::UI::Pointer::Release);  // or the hand would lie over the next window
    co_await seconds(kHighlightSeconds);
    if (pointer) pointer->Release();
}

// ---- The lessons

Routine Scene::v400FComboTutorial_ForceGuide() {
    auto guides = guide_fcomboV3(*mModel->Data);
    mIsInLesson = true;
    co_await StepFlow::WaitTap(kPause);
    co_await PlayGuideDrama(guides[0]);
    co_await ForceTap(mView->mDetailBtn.node(), [this] { return bool(mDetail); });
    co_await StepFlow::WaitByTimer(kPause);
    co_await PlayGuideDrama(guides[1]);

    // The next tap opens the window of the combo. If the model has a guide for that, it plays first, and the model forgets it.
    bool explainsCombo = mModel->HasGameGuide(FormationComboDetail::Builder::kSceneId);
    if (mDetail) co_await ForceTap(mDetail->infoBtnGo(), [] { return !isCurrent(TeamDetail::Builder::kSceneId); });
    if (explainsCombo) co_await until([] { return isCurrent(Overlay_::Argument::kSceneId); });
    co_await until([] { return !isCurrent(Overlay_::Argument::kSceneId); });
    co_await StepFlow::WaitByTimer(kPause);
    co_await PlayGuideDrama(guides[2]);

    // Closes the two windows that this lesson has opened. If a message from the server lies over them, the user closes that first.
    auto isToClose = [] {
        return isCurrent(FormationComboDetail::Builder::kSceneId) || isCurrent(TeamDetail::Builder::kSceneId);
    };
    while (Manager::IsCovered(*this)) {
        if (isToClose()) {
            static_cast<Palvo::Scene::Base*>(Manager::CurrentScene())->Back2PreviousScene();
            co_await StepFlow::WaitByTimer(kPause);
        }
        co_await nextFrame();
    }

    co_await PlayGuideDrama(guides[3]);
    co_await CoGuideHitSwitchTwice();
    co_await PlayGuideDrama(guides[4]);
    mIsInLesson = false;
}

Routine Scene::CoGuideHitSwitchTwice() {
    auto& field = *mView->mField;
    for (int taps = 0; taps < 2; ++taps)
        co_await ForceTap(mView->mSwitchBtn.node(), [&, before = field.displayMode()] { return field.displayMode() != before; });
}

// The middle of this lesson plays on the screen that changes the manager; the builder keeps the guides for the way back.
Routine Scene::v400FAutoTutorial_ForceGuide() {
    mIsInLesson = true;
    auto guides = std::exchange(mBuilder->mInterruptedLesson, {});
    co_await StepFlow::WaitTap(kPause);
    if (!guides) {
        guides = guide_combo_order_autoV3(*mModel->Data);
        mBuilder->mLastSelectPlayerDetail = nullptr;  // no player's menu opens when the user comes back
        co_await PlayGuideDrama(guides[0]);

        // The best managers come first when the user gets there.
        SortSetting{.term = int(SortFilterManager::SortTerm::Rarity), .dir = SortDir::DESC}.Save(
            SortFilterManager::Mode::ManagerChange);
        mBuilder->mInterruptedLesson = guides;
        co_await ForceTap(
            &mView->mInfoButtons->mDeckInfo->HeadcoachIcon().node(), [] { return Manager::NextScene() != nullptr; });
        co_return;  // this screen closes, and the lesson goes on in a new one when the user is back
    }

    // The screen that changes the manager has told these two.
    co_await ReportGuide(guides[1]);
    co_await ReportGuide(guides[2]);

    // The last two guides are told after the tap to which the user is led now.
    mGuideAutoSelect = guides[4];
    mGuideMenuFooter = guides[5];
    co_await PlayGuideDrama(guides[3]);
    if (!Manager::IsCovered(*this)) co_await CoGuideHighlightAutoOrderbtnV3();
    mIsInLesson = false;
}

// ---- Steps that no lesson takes so far

Routine Scene::CoGuideFormPlayerChange() {
    mTutoIsPlayerChanged = false;
    co_await until([this] { return mTutoIsPlayerChanged; });
    mInput->RestoreBlock();
}

// Nothing can be tapped while the banners play.
Routine Scene::CoGuideFormFCombo() {
    co_await until([this] { return mView->mEyeCatches->IsPlaying(); });
    StepFlow::Blocker blocker;
    co_await until([this] { return !mView->mEyeCatches->IsPlaying(); });
}

}  // namespace Palvo::Scenes::OrganizationTop
