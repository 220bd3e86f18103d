// The stages of the trial tower, the highest on top. The one at rest in the middle shows its opponent and prizes.

#include "api/Event.h"
#include "api/Prize.h"
#include "engine/ui/ListView.h"
#include "framework/scene/Manager.h"
#include "model/ApplyReply.h"
#include "model/ext/LocalPush.h"
#include "model/open/Tower.h"
#include "scenes/tower/TrialLane.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Background.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"
#include "widgets/Banner.h"
#include "widgets/CountDownTimer.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::EventTrialTower::Top {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Event;
using namespace AutoScheduling;
using namespace engine::kit;
using namespace Stage;
using TrialStage = SSvEventTrialStage;

constexpr int BUTTON_MOVING_DISTANCE = 10;  // stages
constexpr float kLaneWidth = 110, kCellHeight = 84, kCellGap = 36, kPanelHeight = 232;
constexpr float kOverhang = (kPanelHeight - kCellHeight) / 2;  // how far the panel reaches beyond its own row, up and down
constexpr bool kIsSpecial = true;

bool looksSpecial(const TrialStage& stage) { return !stage.clear_prize.empty() && !stage.is_locked; }

struct TrialTowerCell : Component, OwnLook {
    ELEMENT(Node, mParts);  // holds the others, and is moved to make way for the panel
    ELEMENT(Button, mCellButton);
    ELEMENT(Label, mDivisionText);
    ELEMENT(Image, mClearIcon);
    ELEMENT(Image, mLockIcon);

    // `locked` goes from 1 to 0 while the stage opens.
    void PopulateData(const TrialStage& stage, float locked, bool isFocus) {
        mDivisionText->SetText(stage.name);
        mDivisionText->SetColor(locked > .5f ? kOff : isFocus ? kGold : kWhite);
        mClearIcon->SetActive(stage.is_clear == 1);
        showIcon(*mLockIcon, locked < 1 ? "unlock" : "lock", faded(locked < 1 ? kGold : kOff, locked));

        // An opening lock fades while it grows to twice its size.
        float size = 2 - locked;
        mLockIcon.node()->SetLocalScale({size, size, 1});
    }
    void Dress() override;
};

struct SelectTrialTowerCell : Component, OwnLook {
    ELEMENT(Button, mCurrentStageButton);
    ELEMENT(Shared::Emblem, mEmblemIcon);
    ELEMENT(Label, mHighText, text("event_trial_tower_top_high_text"));
    ELEMENT(Label, mTitleText);
    ELEMENT(Image, mStateIcon);
    ELEMENT(Label, mRewardText, text("event_tower_top_reward"));
    ELEMENT(Shared::MultiIcon2[2], mRewardIcons);
    ELEMENT(Label, mFirstRewardText);
    ELEMENT(PrizeSlot, mFirstRewardIcon);

    // `isFormerBest` marks the highest stage that the user has reached in the last trial tower.
    void SetUp(const TrialStage& stage, bool isFormerBest) {
        auto& team = *stage.fighting_team_info;
        Image& sheet = *mCurrentStageButton.node()->GetComponent<Image>();
        sheet.SetColor(stage.is_locked ? kNavy : looksSpecial(stage) ? kSpecialStage : kDusk);
        sheet.SetShape({.radius = kRound, .border = 4, .shadow = 8, .borderColor = stage.is_locked ? kFaint : kGold});

        mEmblemIcon->SetInfo(team.emblem_country_id);
        float emblemTop = isFormerBest ? 24 : 46;  // higher up when mHighText stands below it
        place(mEmblemIcon, {.left = 24, .top = emblemTop, .width = 140, .height = 140});
        mHighText->SetActive(isFormerBest);
        mTitleText->SetText(stage.name);
        showIcon(*mStateIcon,
            stage.is_locked  ? "lock"
            : stage.is_clear ? "check"
                             : "chevron-right",
            stage.is_clear ? kGoodOnDark : kWhite);

        FillSlots(mRewardIcons, team.prize_list, [](Shared::MultiIcon2& icon, SSvPrize& prize) { icon.SetUp(Ref(&prize)); });
        mFirstRewardText->SetText(stage.clear_prize.empty() ? String("") : T("event_trial_tower_top_clear_reward"));
        mFirstRewardIcon->Show(stage.clear_prize.get(0), stage.is_gain_clear_prize_reward == 1);
    }

    // Hides the node without switching it off, so that a drag which began on it goes on.
    void SetSeen(bool isSeen) {
        auto& group = *node().GetOrAddComponent<GroupAlpha>();
        group.SetAlpha(isSeen ? 1 : 0);
        group.SetBlocksRays(isSeen);
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Shared::Banner, mBanner, banner);
    ELEMENT(Label, mCurrentStageText);
    ELEMENT(Shared::CountDownTimer, mTimerText);
    ELEMENT(Button, mRewardButton, text("event_trial_tower_top_reward_list"));
    ELEMENT(TrialTowerLaneAnimation, mLaneAnimator);
    ELEMENT(Label[3], mStageTexts);
    ELEMENT(List<TrialTowerCell>, mStageList);
    ELEMENT(SelectTrialTowerCell, mSelectTrialTowerCell);
    ELEMENT(Button, mUpListButton);
    ELEMENT(Button, mDownListButton);

    Callback<> onFrame;
    void OnFrame() override { onFrame(); }
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJobLoadSe(AbName::SE::Photo);
        SetSceneBG(Background(!kIsSpecial));
        AddJob(Background(kIsSpecial));  // for when a special stage comes into focus
        AddJob(EventTrialTowerTopRequest::Create(), [this](auto reply) {
            mReply = reply;
            mStages = reply->stages.copy();
            std::ranges::stable_sort(mStages, [](auto& a, auto& b) { return a->stage_no > b->stage_no; });
            ApplyReply(*reply, Money::CountedUp);
            PerformLocalPush(reply->notification, *reply);
            OfferEnergyInHeader(reply->sche_en_recovery_info);
            SetServerDelay(AutoStatus::TRIAL_TOWER_PROGRESS, float(reply->auto_delay_progress) * .001f);  // from milliseconds
        });
    }

    void Show() override {
        using TimeSpanExtentions::ToDisplayFormat, TimeSpanExtentions::D_OR_HHMM;
        auto& view = *mView;
        view.mBanner->SetActive(bool(mReply->banner));
        if (mReply->banner) view.mBanner->Set(mReply->banner);
        String whenOver = ToDisplayFormat(0, D_OR_HHMM);
        view.mTimerText->StartTimer(mReply->fin_ts, T("human_rsrc_limit_time_title") + " [time]", whenOver);
        view.mCurrentStageText->SetText(Format::text("{0}/{1}", mReply->arrival_stage_no, mStages.size()));
        view.mRewardButton->onClick = bind(this, &Scene::OnRewardButtonClick);

        view.mSelectTrialTowerCell->SetActive(!mStages.empty());
        if (mStages.empty()) return;

        view.mUpListButton->onClick = bind(this, [this] { SetSnapShot(mFocus + BUTTON_MOVING_DISTANCE); });
        view.mDownListButton->onClick = bind(this, [this] { SetSnapShot(mFocus - BUTTON_MOVING_DISTANCE); });
        view.mSelectTrialTowerCell->mCurrentStageButton->onClick = bind(this, &Scene::OnPanelClick);

        mLockOfNewest = mReply->unlock_stage_flag == 1 ? 1 : 0;
        CreateScrollList();
        constexpr bool kIsFirst = true;
        SetupFocus(kIsFirst);
        view.onFrame = bind(this, &Scene::FollowList);
        mGreeting = view.StartRoutine(Greet());
    }

    // ---- The list

    // Stages count from 1, from the bottom up; the list begins at the top.
    int indexOf(int stage) const { return std::clamp(mStages.size() - stage, 0, mStages.size() - 1); }
    TrialStage& focused() const { return *mStages[indexOf(mFocus)]; }

    int firstFocus() const {
        int stage = mBuilder->mFocusStageNo ? mBuilder->mFocusStageNo : mReply->current_stage_no;
        if (mReply->unlock_stage_flag == 1) return stage - 1;  // the list moves on to the new stage once it has been seen to open

        // The run by itself goes on with the stage after the one that it has played last.
        return GetAutoStatus() == AutoStatus::TRIAL_TOWER_PROGRESS ? s_AUTO_STAGE_NO + 1 : stage;
    }

    void CreateScrollList() {
        ListView& list = *mView->mStageList;
        list.stop = ListView::Stop::Center;
        list.spacing = kCellGap;
        list.margin = 24;
        list.glide = {.type = Vec3Lerp::Sigmoid, .steepness = 6, .speed = 1.5f, .deceleration = .85f, .endSpeed = 150};
        UpdateStageReel(std::clamp(firstFocus(), 1, mStages.size()));  // sets mFocus
        mView->mStageList.Show(mStages, bind(this, &Scene::Fill), indexOf(mFocus));
        // A drag that begins on the panel moves the list, too.
        EventListener::Get(*mView->mSelectTrialTowerCell->mCurrentStageButton.node(), list.scroll());
    }

    void Fill(TrialTowerCell& cell, TrialStage& stage) {
        bool isNewest = stage.stage_no == mReply->current_stage_no && !stage.is_locked;
        cell.PopulateData(stage, isNewest ? mLockOfNewest : float(stage.is_locked == 1), stage.stage_no == mFocus);
        bool isCovered = stage.stage_no == mFocus && mIsPanelSeen;
        cell.mParts->SetActive(!isCovered);
        // The rows above the panel move up, those below it down, and its own one stays.
        int direction = std::clamp(stage.stage_no - mPanelStage, -1, 1);
        cell.mParts->SetAnchoredPosition({0, float(direction) * mWayMade * kOverhang});
        cell.mCellButton->onClick = bind(this, [this, number = stage.stage_no] { SetSnapShot(number); });
    }

    void ShowPanel(bool isSeen) {
        mIsPanelSeen = isSeen;
        if (isSeen) mPanelStage = mFocus;
        mView->mSelectTrialTowerCell->SetSeen(isSeen);
        mView->mStageList->Refresh();
    }

    // The panel is higher than the row in whose place it stands. The others glide apart for it, and together when it goes.
    void MakeWay() {
        constexpr float kSeconds = .15f;
        float goal = mIsPanelSeen ? 1 : 0;
        if (mWayMade == goal) return;
        float step = Clock::deltaTime() / kSeconds;
        mWayMade = std::clamp(goal, mWayMade - step, mWayMade + step);  // as near to the goal as one step leads
        mView->mStageList->Refresh();
    }

    // Moves the list to this stage.
    void SetSnapShot(int stage) {
        if (indexOf(stage) != indexOf(mFocus)) mView->mStageList->LerpToIndex(indexOf(stage));
    }

    void FollowList() {
        ListView& list = *mView->mStageList;

        // The list's middle moves with its height, which is known only once the page is laid out.
        float height = list.node().rect().height;
        if (height != mListHeight) {
            mListHeight = height;
            list.Refresh();
            list.ScrollTo(indexOf(mFocus));
        }

        int stage = mStages.size() - list.currIdx();
        bool hasMoved = stage != mFocus;

        // As soon as the list moves, the panel goes, and the light on the lane sinks.
        if ((hasMoved || list.IsScroll()) && !mIsScrolling) {
            mIsScrolling = true;
            ShowPanel(false);
            mView->mLaneAnimator->PlayReverse();
        }
        if (hasMoved) {
            UpdateStageReel(stage);
            list.Refresh();
        }

        // When the list has come to rest, the panel shows the stage in the middle.
        if (mIsScrolling && !list.IsScroll()) {
            mIsScrolling = false;
            SetupFocus();
        }
        MakeWay();
    }

    // Brings this stage into focus, and moves the lane beside the list, with its three numbers, to it.
    void UpdateStageReel(int stage) {
        mFocus = stage;
        mView->mLaneAnimator->SetFocus(stage, mStages.size());
        for (int i = 0; i < mView->mStageTexts.size(); ++i) {
            int number = stage + 1 - i;  // the stage above, the one in focus, and the one below
            mView->mStageTexts[i]->SetText(number >= 1 && number <= mStages.size() ? Format::text("{0}", number) : String(""));
        }
    }

    void SetupFocus(bool isFirst = false) {
        TrialStage& stage = focused();
        mView->mSelectTrialTowerCell->SetUp(stage, stage.stage_no == mReply->prev_event_max_stage);
        ShowPanel(true);
        mView->mLaneAnimator->Play(mReply->arrival_stage_no, stage.is_clear == 1, looksSpecial(stage));
        mView->mUpListButton->SetActive(mFocus <= mStages.size() - BUTTON_MOVING_DISTANCE);
        mView->mDownListButton->SetActive(mFocus > BUTTON_MOVING_DISTANCE);

        // Only the first picture fades in. A screen that is about to open has a picture of its own, which must stay.
        String background = Background(looksSpecial(stage));
        if (isFirst) Palvo::Base::BG::Manager::Load(background);
        else if (!RORUR::Scene::Manager::NextScene()) Palvo::Base::BG::Manager::SetBgImage(background);
    }

    // ---- What has happened since the last visit

    Routine Greet() {
        auto isInFront = [this] { return IsInFront(*this); };
        co_await Explain(*this, mReply->guide, ReportSeen::Always);
        if (mReply->unlock_stage_flag == 1) co_await PlayUnlockAnimation();
        if (mReply->stage_complete_flag == 1) {
            auto news = New<AllStageComplete::Builder>();
            news->mLastStageNumber = mStages.size();
            news->AddScene();
        }
        co_await until(isInFront);
        if (mBuilder->isShowDialogFlag) OnRewardButtonClick();  // the list of rewards was open when the user went elsewhere
    }

    Routine PlayUnlockAnimation() {
        constexpr int kUnlockCue = 19;
        constexpr float kLocked = 1, kOpening = .6f, kOpened = .5f, kWayUp = 1;  // seconds
        SetViewInteractable(false);
        co_await seconds(kLocked);
        ShowPanel(false);
        Sound::PalvoSound::Play(AbName::SE::Photo, kUnlockCue);
        while (mLockOfNewest > 0) {
            mLockOfNewest = std::max(mLockOfNewest - Clock::deltaTime() / kOpening, 0.f);
            mView->mStageList->Refresh();
            co_await nextFrame();
        }
        co_await seconds(kOpened);
        SetSnapShot(mReply->current_stage_no);
        mIsScrolling = true;  // brings the panel back, even if the list has no way to go
        co_await seconds(kWayUp);
        SetViewInteractable(true);
        if (!mStages[indexOf(mReply->current_stage_no)]->clear_prize.empty()) New<SpecialStage::Builder>()->AddScene();
    }

    void SetViewInteractable(bool isActive) {
        Header::instance().SetInteractable(isActive);
        mView->SendBlock(!isActive);
        SetBackKeyType(isActive ? Normal : Disable);
    }

    // ---- Where it leads

    void OnRewardButtonClick() {
        AddIndependentJob(EventTrialTowerPrizeInfoRequest::Create(), [this](auto reply) {
            mBuilder->isShowDialogFlag = true;  // until the user closes the list
            auto rewards = New<RewardList::Builder>();
            rewards->mRespCache = reply;
            rewards->AddScene();
        });
    }

    void OnPanelClick() {
        if (focused().is_locked) return QuickDialog(T("event_trial_tower_top_not_clear", focused().stage_no - 1));
        auto detail = New<Detail::Builder>();
        detail->mEventCellData = Ref(&focused());
        detail->mRecoveryInfo = mReply->sche_en_recovery_info;
        detail->mIsBlockAutoProgress = mReply->is_lock_auto_progress == 1;
        detail->ChangeScene();
    }

    Routine CoAutoScheduling() override {
        if (GetAutoStatus() != AutoStatus::TRIAL_TOWER_PROGRESS) co_return;
        if (mReply->is_lock_auto_progress == 1) co_return OnTerminateRequest(REASON::AUTO_STOP);
        co_await until([this] { return !mGreeting && !mIsScrolling; });
        if (s_AUTO_STAGE_NO >= mStages.size()) co_return OnTerminateRequest(REASON::TRIAL_TOWER_PROGRESS_END);
        if (focused().is_locked) co_return OnTerminateRequest(REASON::OBJECT_NOT_FOUND);
        co_await WaitByTimer();
        co_await Tap(mView->mSelectTrialTowerCell->mCurrentStageButton);
    }

    Ref<EventTrialTowerTopResponse> mReply;
    Array<Ref<TrialStage>> mStages;
    int mFocus = 1;           // the stage in the middle of the list
    int mPanelStage = 1;      // the stage that the panel shows, or has shown last
    float mWayMade = 0;       // the share of the way that the other rows have made for the panel
    float mLockOfNewest = 0;  // from 1 to 0 while the newest stage opens
    float mListHeight = 0;
    bool mIsScrolling = false;
    bool mIsPanelSeen = false;
    RunningRoutine mGreeting;
};

// ---- Looks

void TrialTowerCell::Dress() {
    room(node(), {.width = 400, .height = kCellHeight, .growX = 1, .growY = 0});
    mParts->Fill();
    put(*mParts.node(), mCellButton, mLockIcon, mDivisionText, mClearIcon);
    layUnderCard(mCellButton, kPlate);
    place(mLockIcon, {.left = 24, .top = 20, .width = 44, .height = 44});
    sayAt(mDivisionText, {.left = 80, .right = 80, .top = 12, .height = 60}, 32, kWhite, kCenter);
    place(mClearIcon, {.right = 24, .top = 20, .width = 44, .height = 44});
    showIcon(*mClearIcon, "check", kGoodOnDark);
}

void SelectTrialTowerCell::Dress() {
    layUnderCard(mCurrentStageButton, kDusk);
    mEmblemIcon->SetCatchesRays(false);
    sayAt(mHighText, {.left = 10, .top = 174, .width = 168, .height = 36}, 22, kGold, kCenter);

    shout(mTitleText, 46);
    place(mTitleText, {.left = 180, .right = 76, .top = 12, .height = 68});
    place(mStateIcon, {.right = 22, .top = 24, .width = 44, .height = 44});

    sayAt(mRewardText, {.left = 186, .top = 88, .width = 180, .height = 30}, 20, kSoft);
    for (int i = 0; i < mRewardIcons.size(); ++i)
        place(mRewardIcons[i], {.left = 186 + 98.f * float(i), .top = 122, .width = 90, .height = 90});
    sayAt(mFirstRewardText, {.right = 20, .top = 88, .width = 176, .height = 30}, 20, kGold, kRight);
    place(mFirstRewardIcon, {.right = 20, .top = 122, .width = 90, .height = 90});
}

void View::Dress() {
    veil(node());
    Node& all = put(page(node()), mBanner);
    put(row(box(all)), mCurrentStageText, mTimerText, mRewardButton);
    shout(mCurrentStageText, 48);
    room(*mCurrentStageText.node(), {.width = 150, .height = 68, .growX = 0, .growY = 0});
    say(mTimerText, 22, kSoft);
    room(*mTimerText.node(), {.width = 200, .height = 68, .growX = 1, .growY = 0});
    sized(mRewardButton, 220, 68);

    Node& tower = box(all, "Tower");
    room(tower, {.width = 600, .height = 400, .growX = 1, .growY = 1});

    Node& lane = put(stretched(tower, "Lane"), mLaneAnimator, mUpListButton, mDownListButton);
    lane.SetAnchorMax({0, 1});
    lane.SetOffsetMax({kLaneWidth, 0});
    mLaneAnimator.node()->Fill();

    // The numbers beside their discs on the lane: the one in focus, in the middle, is larger.
    constexpr int kStagesOnLane = 2 * TrialTowerLaneAnimation::STOP_STAGE_MAX + 1;  // as many above the one in focus as below it
    for (int i = 0; i < mStageTexts.size(); ++i) {
        put(lane, mStageTexts[i]);
        say(mStageTexts[i], i == 1 ? 42 : 22);
        pin(*mStageTexts[i].node(), {.5f, .5f + float(1 - i) / kStagesOnLane}, {76, 54});
    }

    face(mUpListButton, "angle-double-up");
    face(mDownListButton, "angle-double-down");
    dock(*mUpListButton.node(), {.5f, 1}, {}, {76, 76});
    dock(*mDownListButton.node(), {.5f, 0}, {}, {76, 76});

    Node& stages = put(stretched(tower, "Stages"), mStageList, mSelectTrialTowerCell);
    stages.SetOffsetMin({kLaneWidth + kGap, 0});
    mStageList.node()->Fill();
    Node& panel = *mSelectTrialTowerCell.node();
    panel.SetAnchorMin({0, .5f});
    panel.SetAnchorMax({1, .5f});
    panel.SetOffsetMin({0, -kPanelHeight / 2});
    panel.SetOffsetMax({0, kPanelHeight / 2});
}

SCREEN("Prefabs/EventToweroftrials/event_toweroftrials_top")

}  // namespace
}  // namespace Palvo::Scenes::EventTrialTower::Top
