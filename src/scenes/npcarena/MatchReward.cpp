// What an arena match has brought. The gauge fills, and stops at each prize that it reaches.

#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "model/features/MatchModels.h"
#include "model/open/Dialog.h"
#include "model/open/NpcArena.h"
#include "scenes/npcarena/Parts.h"
#include "shell/Resource.h"
#include "shell/match/MatchRewardList.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Background.h"
#include "ui/MatchBg.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::NpcArena::MatchReward {
namespace {

using namespace HttpRequest;
using Sound::PalvoSound;

constexpr bool kAtPrize = true;

struct View : DaskExtensions::ViewBase {
    ELEMENT(ArenaHead, mHead, top);
    ELEMENT(BonusGauge, mBonusGauge, top);
    ELEMENT(FeverGaugeView, mFeverGauge, top);
    ELEMENT(MissionLabelsView, mMissionLabelsView, body);
    ELEMENT(Shared::MatchRewardStage, mRewardList, body);
    ELEMENT(Template<Stage::PrizeRow>, mCheckPointRewardViewPrefab, body);
    ELEMENT(Button, mNextBtnPi, text("common_next"), filled);
};

class Scene : public Screen<Builder, View> {
    MatchResultModel& model() const { return *mBuilder->mModel; }
    const HttpRequest::NpcArena::SSvNpcArenaGaugeInfo& gauge() const { return *model().NpcArena_GaugeInfo; }

    void Load() override {
        AddJobLoadSe(AbName::SE::MatchResult);
        String feverBackground = mBuilder->mPrevBgName;  // kept from before the user opened a player's details
        bool hasFeverBegun = !feverBackground.empty();
        SetSceneBG(hasFeverBegun ? feverBackground : AbName::Match::Bg(model().sceneMode, model().gameEvent, model().bgName));
    }

    void Show() override {
        String points = T("npc_arena_reward_plus_pt_suffix", gauge().add_gauge);
        mView->mHead->Show(*model().npcArenaInfo, model().NpcArena_FeverInfo, points);
        constexpr const char* kPoints = "npc_arena_reward_pt_suffix";  // of the points reached, and of those still missing
        mView->mBonusGauge->Show(model().NpcArena_GaugePrizeList, gauge().view_gauge_max_val, kPoints, kPoints);
        ShowCounted(mBuilder->mCountedPoints);
        if (mBuilder->mIsFeverShown) mView->mFeverGauge->Show(model().NpcArena_FeverInfo);
        else mView->mFeverGauge->ShowBefore(model().NpcArena_FeverInfo);
        ShowMissions();
        ShowPrizes();
        mView->mNextBtnPi->SetInteractable(false);
        mView->mNextBtnPi->onClick = bind(this, &Scene::OnBack2PreviousScene);  // no other page about the match follows
        Util::Resource::ReadyResourceAnim(model().resourceAfter());
        mView->StartRoutine(Celebrate());
    }

    void ShowMissions() {
        MissionLabelsView& missions = *mView->mMissionLabelsView;
        missions.Show(model().NpcArena_TaskList);
        missions.mWinPt->SetText(
            T("npc_arena_reward_win_point_label") + " " + T("npc_arena_reward_plus_pt_suffix", model().npcArenaInfo->win_point));
        missions.mBonusRate->SetActive(model().sceneMode == SceneMode::NpcArenaEvent);
        missions.mBonusRate->SetText(
            T("npc_arena_reward_bonus_label") + " " + T("npc_arena_reward_plus_per_suffix", gauge().bonus_rate));
        missions.mBonusInfoBtn->SetActive(false);  // the bonus is explained before the match
    }

    void ShowPrizes() {
        auto prizes = model().matchPrize ? model().matchPrize : New<SSvMatchResultPrize>();
        mView->mRewardList->SetTitle(T("league_reward_got_item_title"));

        // The prizes for a win are wrapped only the first time, and not when the user comes back.
        bool isFirst = std::exchange(mBuilder->mIsFirstAnimWinItems, false);
        if (isFirst) {
            mView->mRewardList->Show(prizes);
        } else {
            auto unwrapped = prizes->prize_list.copy();
            unwrapped.addAll(prizes->win_prize_list);
            mView->mRewardList->Show(unwrapped);
        }

        ShowCheckPointRewards(mView->mCheckPointRewardViewPrefab, model().NpcArena_GaugePrizeList, gauge().view_gauge_max_val);
    }

    // ---- The gauge

    // Shows the gauge with so many of the match's points. A full gauge starts over, but not while it stops at its last prize.
    void ShowCounted(int counted, bool isAtPrize = false) {
        mBuilder->mCountedPoints = counted;
        int points = gauge().view_gauge_old_val + counted;
        int maximum = gauge().view_gauge_max_val;
        if (maximum > 0) points %= maximum;
        if (isAtPrize && points == 0) points = maximum;
        mView->mBonusGauge->SetValue(points);
    }

    Routine CountTo(int target, bool isAtPrize = false) {
        constexpr int kLeastStep = 5;      // points in a frame
        constexpr int kFrames = 60;        // that it takes to count many points
        constexpr int kFramesOfSound = 5;  // from one sound to the next
        int step = std::max(kLeastStep, gauge().add_gauge / kFrames);
        int channel = -1;  // of the last sound
        for (int frame = 1; !mIsHurried && mBuilder->mCountedPoints + step < target; ++frame) {
            ShowCounted(mBuilder->mCountedPoints + step);
            bool isSounding = channel >= 0 && PalvoSound::GetStat(channel) == SoundSource::Status::Playing;
            if (frame % kFramesOfSound == 0 && !isSounding) channel = PalvoSound::PlaySe(se_sys::SE_SYSTEM_RISE);
            co_await nextFrame();
        }
        ShowCounted(target, isAtPrize);
    }

    Routine Celebrate() {
        co_await until([this] { return Stage::IsInFront(*this); });
        Util::Resource::PlayResourceAnim();
        if (model().NpcArena_IsFirstClear == 1 && model().npcArenaInfo->first_prize) {
            constexpr int kNoPoints = 0;
            Array<Stage::PrizeRecord> cells = {model().npcArenaInfo->first_prize};
            co_await ShowReward(DialogAnime::CLEAR, kNoPoints, cells);
            model().NpcArena_IsFirstClear = 0;  // celebrated only once, even if the user comes back to this page
        }

        int counted = 0;  // points of this match up to the prize
        int position = gauge().view_gauge_old_val;
        int index = 0;
        for (auto& prize : model().NpcArena_GainGaugePrizeList) {
            // A prize that doesn't lie ahead is reached in the next round.
            bool isNextRound = prize->need_pt <= position;
            counted += prize->need_pt - position + (isNextRound ? gauge().view_gauge_max_val : 0);
            position = prize->need_pt;
            ++index;

            bool wasShown = index <= mBuilder->mShownPrizes;  // before a player's details were opened
            bool isReached = counted <= gauge().add_gauge;
            if (wasShown || !isReached) continue;
            co_await CountTo(counted, kAtPrize);
            auto type = position == gauge().view_gauge_max_val ? DialogAnime::MAX : DialogAnime::STEP;
            co_await ShowReward(type, position, prize->prize_cell_list);
            mBuilder->mShownPrizes = index;
        }

        co_await CountTo(gauge().add_gauge);
        if (model().NpcArena_FeverInfo && !mBuilder->mIsFeverShown && !mIsHurried)
            co_await mView->mFeverGauge->Play(bind(this, &Scene::OnFeverStart));
        mBuilder->mIsFeverShown = true;

        mView->mRewardList->AnimeInItemIconWin();
        co_await until([this] { return mView->mRewardList->CanAutoClickNext(); });
        mView->mNextBtnPi->SetInteractable(true);
        if (mIsHurried) OnBack2PreviousScene();
    }

    // A window celebrates, and a second one shows the prizes. From there the user can go to a player's details.
    // When he comes back, only the window with the prizes opens again.
    Routine ShowReward(DialogAnime::ANIME_ID type, int points, Array<Stage::PrizeRecord> cells) {
        auto isInFront = [this] { return Stage::IsInFront(*this); };
        if (!mBuilder->mIsDialogOpen) {
            auto news = New<DialogAnime::Builder>();
            news->mBacePt = points;
            news->mAnimeType = type;
            news->AddScene();
            co_await until(isInFront);
        }

        auto prizes = New<MatchDialog::Builder>();
        prizes->mBasePt = points;
        prizes->mDialobType = MatchDialog::GetTxtID(type);  // both windows have the same three types
        prizes->mItemList = cells;
        prizes->AddScene();
        mBuilder->mIsDialogOpen = true;
        co_await until(isInFront);
        mBuilder->mIsDialogOpen = false;
    }

    void OnFeverStart() {
        constexpr bool kIsEvent = true;  // only the arena of the event has a fever
        mBuilder->mPrevBgName = Background(kIsEvent, model().NpcArena_FeverInfo);
        Palvo::Base::BG::Manager::Load(mBuilder->mPrevBgName);
    }

    // A user who leaves by the back key before all is told is still shown each prize. Celebrate then comes back here.
    void OnBack2PreviousScene() override {
        mIsHurried = true;
        if (mView->mNextBtnPi->interactable())
            mView->mRewardList->HandleNextScene(bind(this, [this] { Screen::OnBack2PreviousScene(); }));
    }

    bool mIsHurried = false;  // the user wants to leave: points aren't counted up any more
};

SCREEN("Prefabs/EventMatch/event_match_reward", .footer = false, .canTopUp = false, .backButton = false)

}  // namespace
}  // namespace Palvo::Scenes::NpcArena::MatchReward
