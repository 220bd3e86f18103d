// An event's sheets of missions, each of which hides a picture.
#include "api/Event.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/open/Mission.h"
#include "scenes/mission/PanelBoard.h"
#include "scenes/mission/Rewards.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/Sound.h"
#include "widgets/Banner.h"
#include "widgets/CountDownTimer.h"
#include "widgets/PrizeCell.h"

namespace Palvo::Scenes::PanelMission {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Event;
using Sheet = Ref<SSvEventMissionPanel>;

constexpr int kUncoverCue = 19;                                                // of the cue sheet Photo
constexpr int kCompleteCue = 3;                                                // of the cue sheet StarChallenge
constexpr float kUncoverTime = .8f, kCompleteTime = 1.6f, kWindowFade = .15f;  // seconds
constexpr const char* kCompleteTitle = "mission_panel_complete_reward";

// What a complete sheet brings.
struct CompleteReward : Component, OwnLook {
    ELEMENT(Shared::MultiIcon2, mCompleteIcon);
    ELEMENT(Label, mRewardEyeCatchTxt);
    ELEMENT(Label, mPlayerWarningTxt);
    ELEMENT(Shared::CountDownTimer, mEndTsTxt);
    ELEMENT(Image, mCompleteRewardObj);  // the check mark of a complete sheet
    void Dress() override;
};

struct Pager : Component, OwnLook {
    ELEMENT(Button, mBtnPrevPi, say(""));
    ELEMENT(Label, mCurrentSheetTxt);
    ELEMENT(Label, mConfirmInfoTxt);
    ELEMENT(Button, mBtnNextPi, say(""));
    void Dress() override;
};

struct Head : Component, OwnLook {
    ELEMENT(Shared::Banner, mBanner, banner);
    ELEMENT(Button, mBtnCancelPi, text("mission_panel_cansel_btn"), wayOut);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Head, mHead);
    ELEMENT(CompleteReward, mReward);
    ELEMENT(PanelBoard, mBoard);
    ELEMENT(Pager, mPager);
};

bool isComplete(const Sheet& sheet) { return sheet->mission_list.where(isCleared).size() == sheet->mission_list.size(); }

class Scene : public Screen<Builder, View> {
    EventMissionPanelViewResponse& board() const { return *mBuilder->mResp; }
    int& page() const { return mBuilder->mCurrentPage; }
    ViewStatus& status() const { return mBuilder->mViewState; }

    void Load() override {
        AddJobLoadSe(AbName::SE::Photo);
        AddJobLoadSe(AbName::SE::StarChallenge);
        if (mBuilder->mResp) return LoadAb();  // the user comes back from another screen
        AddJob(EventMissionPanelViewRequest::Create(mBuilder->eventId), [this](auto reply) {
            mBuilder->mResp = reply;
            int number = std::min(reply->view_panel_index, reply->panel_list.size());  // counts from 1
            page() = std::max(0, number - 1);

            // Without a new prize there is nothing to celebrate.
            if (reply->prize_list.empty() && reply->comp_prize_list.empty()) status() = ViewStatus::StateEnd;
            LoadAb();
        });
    }

    void LoadAb() {
        for (auto& sheet : board().panel_list)
            if (!sheet->bgimg_name.empty()) AddJob(sheet->bgimg_name);
        SetSceneBG(AbName::PanelMission::Bg(board().bg_name));
    }

    void Show() override {
        using namespace TimeSpanExtentions;
        mView->mHead->mBanner->SetActive(bool(board().banner));
        if (board().banner) mView->mHead->mBanner->Set(board().banner);

        auto& timer = *mView->mReward->mEndTsTxt;
        timer.mFormat = DHHMM;
        String noTimeLeft = ToDisplayFormat(0, DHHMM);
        timer.StartTimer(board().fin_ts, T("mission_panel_end_tm_prefix") + "[time]", noTimeLeft);

        mView->mHead->mBtnCancelPi->onClick = bind(this, &Scene::Close);
        if (board().panel_list.empty()) return mView->mPager->SetActive(false);
        mView->mPager->mBtnPrevPi->onClick = bind(this, [this] { mView->StartRoutine(Turn(-1)); });
        mView->mPager->mBtnNextPi->onClick = bind(this, [this] { mView->StartRoutine(Turn(1)); });

        mBlocker = mView->CloneBlockerGo();
        ShowPanel();
        mView->StartRoutine(Begin());
    }

    // Whether this mission was cleared since the last visit, and Uncover() has still to show its part of the picture.
    bool awaitsUncovering(const Ref<SSvMission>& mission) const {
        return isCleared(mission) && status() == ViewStatus::Start && board().mission_id_list.contains(mission->id);
    }

    void ShowPanel() {
        Sheet sheet = board().panel_list[page()];

        // A sheet opens when the one before it is complete.
        bool isLocked = page() > 0 && !isComplete(board().panel_list[page() - 1]);
        FillSlots(mView->mBoard->mCells, sheet->mission_list, bind(this, [&](PanelCell& cell, SSvMission& shown, int slot) {
            Ref<SSvMission> mission(&shown);
            cell.Show(mission, isLocked, slot, sheet->bgimg_name,
                bind(this, [this, mission, isLocked] { OnClickPanel(mission, isLocked); }));
            cell.SetUncovered(isCleared(mission) && !awaitsUncovering(mission) ? 1 : 0);
        }));

        auto& reward = *mView->mReward;
        reward.mRewardEyeCatchTxt->SetText(sheet->msg_info);
        reward.mPlayerWarningTxt->SetText(sheet->warning_text);
        reward.mCompleteIcon->SetActive(!sheet->comp_prize_list.empty());
        if (!sheet->comp_prize_list.empty()) {
            reward.mCompleteIcon->SetUp(Shared::IconsOf(sheet->comp_prize_list, sheet->comp_wear_list)[0]);
            reward.mCompleteIcon->SetClickEvent(bind(this, [this, sheet] { OnClickCompleteReward(sheet); }));
        }

        // The board has prizes of its own only when a sheet has just been completed. Celebrate() then shows the check mark.
        bool awaitsCelebration = status() < ViewStatus::CompleteDialog && !board().comp_prize_list.empty();
        reward.mCompleteRewardObj->SetActive(isComplete(sheet) && !awaitsCelebration);

        auto& pager = *mView->mPager;
        pager.mCurrentSheetTxt->SetText(T("mission_panel_current_sheet", sheet->panel_idx, board().panel_list.size()));
        pager.mConfirmInfoTxt->SetText(isComplete(sheet) ? String("") : T("mission_panel_panel_confirm_info"));
        pager.mBtnPrevPi->SetActive(page() > 0);
        pager.mBtnNextPi->SetActive(page() + 1 < board().panel_list.size());
    }

    // ---- Windows, which are there again when the user comes back from where they led

    void OnClickPanel(const Ref<SSvMission>& mission, bool isLocked) {
        auto detail = New<MissionDetail::Builder>();
        detail->mMission = mission;
        detail->mIsPanelLocked = isLocked;
        detail->mIsWearTapDetail = true;
        detail->mBkCb = Remember(detail);
        detail->AddScene();
    }

    void OnClickCompleteReward(const Sheet& sheet) {
        auto list = ListOf(kCompleteTitle, sheet->comp_prize_list, sheet->comp_wear_list);
        list->mPlaySe = false;  // the user only looks at the prizes, and gets none
        list->mUseCloseBtn = true;
        list->mOnBackCb = Remember(list);
        list->AddScene();
    }

    // Remembers an open window, and returns the callback that forgets it. The callback must outlive this scene, but may not hold
    // the builder, because the builder holds the window.
    Callback<> Remember(const Ref<Open::Builder>& window) {
        mBuilder->mOpenWindow = window;
        return bind(mBuilder.get(), [builder = mBuilder.get()] { builder->mOpenWindow = nullptr; });
    }

    static Ref<ItemGetMultiAll::Builder> ListOf(
        const char* title, const Array<Ref<SSvPrizeDialogCell>>& rewards, const Mission::WearList& wears) {
        auto list = New<ItemGetMultiAll::Builder>();
        Mission::ListRewards(*list, title, rewards, wears);
        list->mIsWearTouchable = list->mIsWearTapDetail = true;
        return list;
    }

    // ---- What was cleared since the last visit

    Routine Begin() {
        mBlocker->SetActive(true);

        // Until the screen has come in, the view has a blocker of its own.
        co_await nextFrame();  // the screen begins to come in only after Show()
        co_await until([view = mView] { return !view->isBlockerActive(); });
        if (status() == ViewStatus::Start) co_await Uncover();
        if (status() == ViewStatus::GetDialog) co_await ShowMissionPrizes();
        if (status() == ViewStatus::CompleteAnime) co_await Celebrate();
        if (status() == ViewStatus::CompleteDialog) co_await ShowSheetPrizes();
        mBlocker->SetActive(false);
        if (mBuilder->mOpenWindow) mBuilder->mOpenWindow->AddScene();
    }

    static Routine Animate(float length, std::function<void(float)> pose) {
        for (float time = 0; time < length; time += Clock::deltaTime()) {
            pose(time / length);
            co_await nextFrame();
        }
        pose(1);
    }

    Routine Uncover() {
        auto& missions = board().panel_list[page()]->mission_list;
        Sound::PalvoSound::Play(AbName::SE::Photo, kUncoverCue);
        co_await Animate(kUncoverTime, [&](float share) {
            for (int slot = 0; slot < std::min(missions.size(), mView->mBoard->mCells.size()); ++slot)
                if (awaitsUncovering(missions[slot])) mView->mBoard->mCells[slot]->SetUncovered(share);
        });
        status() = ViewStatus::GetDialog;
    }

    // Waits until the user closes the list. It is not closed while he looks at a card's detail.
    static Routine Read(Ref<ItemGetMultiAll::Builder> list) {
        auto isClosed = std::make_shared<bool>(false);
        list->mOnBackCb = unbound([isClosed] { *isClosed = true; });
        list->AddScene();
        co_await until([isClosed] { return *isClosed; });
    }

    Routine ShowMissionPrizes() {
        Mission::WearList wears(0);
        for (auto& sheet : board().panel_list)
            for (auto& mission : sheet->mission_list)
                if (board().mission_id_list.contains(mission->id)) wears.addAll(mission->wear_list);
        auto list = ListOf("home_mission_reward_recipt_dialog_context", board().prize_list, wears);
        list->mShowGetInfo = true;  // says that the user has received them
        if (!board().prize_list.empty()) co_await Read(list);
        status() = board().comp_prize_list.empty() ? ViewStatus::StateEnd : ViewStatus::CompleteAnime;
    }

    Routine Celebrate() {
        Label& words = *mView->mBoard->mCompleatAnime;
        words.SetText(T(page() + 1 < board().panel_list.size() ? "mission_panel_sheet_clear" : "mission_panel_all_clear"));
        words.SetActive(true);
        mView->mReward->mCompleteRewardObj->SetActive(true);
        Sound::PalvoSound::Play(AbName::SE::StarChallenge, kCompleteCue);
        co_await Animate(kCompleteTime, [&](float share) {
            float scale = std::min(share * 6, 1.f);  // the words grow in the first sixth of the time, and stay
            words.node().SetLocalScale({scale, scale, 1});
        });
        words.SetActive(false);
        status() = ViewStatus::CompleteDialog;
    }

    Routine ShowSheetPrizes() {
        auto& gear = board().panel_list[page()]->comp_wear_list;  // only the sheet tells which gear is among the prizes
        auto list = ListOf(kCompleteTitle, board().comp_prize_list, gear);
        list->mIsSpecialReward = true;
        co_await Read(list);
        status() = ViewStatus::StateEnd;

        // Turn() takes a picture of the page. The window must not be in it, but still fades out when the page is free again.
        co_await until([view = mView] { return !view->isBlockerActive(); });
        co_await seconds(kWindowFade);
        co_await Turn(1);
    }

    Routine Turn(int by) {
        if (!board().panel_list.get(page() + by)) co_return;
        page() += by;
        DaskExtensions::DissolveScreen({mView->mReward.node(), mView->mBoard.node()});
        ShowPanel();
        mBlocker->SetActive(true);
        co_await until([] { return DaskExtensions::ScreenCover() == 0; });
        mBlocker->SetActive(false);
    }

    Handle<Node> mBlocker;  // keeps taps away while a routine plays; routines wait for the view's own blocker to go
};

// ---- Looks

void CompleteReward::Dress() {
    using namespace engine::kit;
    row(plate(node()), {.x = 16, .y = 6}, 16, kLeft);
    sized(mCompleteIcon, 100, 120);
    Node& texts = put(column(box(node(), "Texts"), {}, 2, kLeft), mRewardEyeCatchTxt, mPlayerWarningTxt, mEndTsTxt);
    room(texts, {.width = 1, .growX = 1});
    texts.SetSiblingIndex(1);  // between the icon and the check mark
    say(mRewardEyeCatchTxt, 28, kGold, kLeft);
    say(mPlayerWarningTxt, 20, kBadOnDark, kLeft);
    say(mEndTsTxt, 22, kSoft, kLeft);
    sized(mCompleteRewardObj, 80, 80);
    mCompleteRewardObj->SetShape({.radius = 40, .fill = kGood, .icon = "check", .iconColor = kWhite});
}

void Pager::Dress() {
    using namespace engine::kit;
    room(node(), {.width = 1, .height = 84, .growX = 1, .growY = 0});
    face(mBtnPrevPi, "chevron-left");
    face(mBtnNextPi, "chevron-right");
    dock(*mBtnPrevPi.node(), {0, .5f}, {16, 0}, {76, 76});
    dock(*mBtnNextPi.node(), {1, .5f}, {-16, 0}, {76, 76});
    dock(*mCurrentSheetTxt.node(), {.5f, 1}, {}, {480, 46});
    dock(*mConfirmInfoTxt.node(), {.5f, 0}, {0, 4}, {480, 32});
    say(mCurrentSheetTxt, 32);
    say(mConfirmInfoTxt, 22, kSoft);
}

void Head::Dress() {
    using namespace engine::kit;
    room(row(node(), {}, kGap, TextAlign::UpperRight), {.width = 1, .growX = 1, .growY = 0});
    room(*mBanner.node(), {.width = 1, .growX = 1});
    Node& corner = put(column(box(node(), "Corner")), mBtnCancelPi);
    room(corner, {.width = 140, .minWidth = 140, .growX = 0});
}

SCREEN("Prefabs/Home/panel_mission", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::PanelMission
