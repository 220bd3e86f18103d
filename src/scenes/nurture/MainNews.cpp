// What the board tells before a card can be played. Each piece is taken out of the reply, so that a return doesn't repeat it.
#include "api/Menu.h"
#include "api/Prize.h"
#include "framework/scene/Manager.h"
#include "model/Context2.h"
#include "model/ext/Prizes.h"
#include "model/open/Dialog.h"
#include "model/open/Growth.h"
#include "model/open/Match.h"
#include "model/open/Skit.h"
#include "model/open/Training.h"
#include "scenes/nurture/Main.h"
#include "shell/Guide.h"
#include "shell/auto/Rewards.h"

namespace Palvo::Scenes::StarChallenge::Main {
namespace {

using RORUR::Scene::Manager;

// Waits until no window lies over the board, or the board has gone.
Routine untilUncovered(Handle<Scene> board) {
    co_await until([board] { return !board || (Manager::CurrentScene() == board.get() && !Manager::IsCovered(*board)); });
}

// Opens a window and waits until it has closed.
Routine show(Scene& board, Ref<Open::Builder> window) {
    window->AddScene();
    co_await nextFrame();  // so that the window is there
    co_await untilUncovered(&board);
}

Ref<Open::Builder> overlay(const Skit& skit) {
    auto window = New<Overlay_::Argument>();
    window->skit = skit;
    return window;
}

Ref<Open::Builder> prizeWindow(const Array<Ref<SSvPrize>>& prizes) {
    auto window = New<MatchDialog::Builder>();
    window->mDialobType = MatchDialog::GetTxtID::STAR_CHALLENGE;
    window->mTitle = T("event_starchallenge_main_win_item_title");
    window->mInfo = T("event_starchallenge_main_win_item_bot");
    window->mItemList = PrizeCellsOf(prizes);
    return window;
}

}  // namespace

void Scene::LockBoard(bool isLocked) {
    mView->mCardPanel->SetTapBlock(isLocked);
    mView->mPlate->GetOrAddComponent<GroupAlpha>()->SetInteractable(!isLocked);
    mView->mButtons->GetOrAddComponent<GroupAlpha>()->SetInteractable(!isLocked);
    Header::instance().SetInteractable(!isLocked);
}

Routine Scene::StartActions() {
    LockBoard(true);
    co_await UntilViewIsIn(*mView);
    co_await untilUncovered(this);

    // Auto-progress reads no stories: it waits here until the user has.
    auto story = std::exchange(board().skit_no_bgimg, nullptr);
    if (story) co_await show(*this, overlay(story));

    auto guide = std::exchange(board().guide_map, nullptr);
    if (guide && guide->skit) {
        co_await show(*this, overlay(guide->skit));
        RequestingGuideIsViewed(guide);
    }

    auto prizes = std::exchange(board().reach_prize_list, nullptr);
    if (!prizes.empty()) {
        AutoScheduling::AddRewardItems(prizes, AutoScheduling::RewardMatch);
        AutoScheduling::EnableDisplayPrizes(AutoScheduling::RewardMatch);
        co_await show(*this, prizeWindow(prizes));
    }

    bool isMilestone = std::exchange(board().is_prize_reach, 0) == 1;
    if (isMilestone) {
        auto days = New<Days::Builder>();
        days->mPlayerDetail = Trainee();
        days->mDays = board().reach_day;
        co_await show(*this, days);
        // The window about the days doesn't bring the header back by itself.
        mView->onInitHeader();
    }

    co_await ShowGrowth();
    if (board().reach_mission) {
        auto window = New<MissionReward::Builder>();
        window->mReachMission = std::exchange(board().reach_mission, nullptr);
        co_await show(*this, window);
    }

    if (board().map_cell_tbl.empty()) co_return ToResult(board().result_info);  // without cards, the run is over
    String caution = std::exchange(board().info_text, "");
    if (!caution.empty()) {
        mIsCautionShown = true;
        co_await show(*this, Scenes::Dialog::ArgumentType4(caution));
        mIsCautionShown = false;
    }

    mIsReady = true;
    LockBoard(false);
    if (mBuilder->mRestartAutoSettingDialog) OnClickAutoConfig();
}

Routine Scene::ShowGrowth() {
    using NationalMatch::SpecialBonus::RewardType;
    auto rarity = std::exchange(board().rarity_up_info, nullptr);
    auto limit = std::exchange(board().breakthrough_info, nullptr);
    auto awakening = std::exchange(board().awake_info, nullptr);
    if (!rarity && !limit && !awakening) co_return;

    // RewardType::Evolution stands for the awakening. EvolutionResult, below, presents the higher rarity.
    auto notice = New<NationalMatch::SpecialBonus::Builder>();
    notice->mType = rarity ? RewardType::RarityUp : limit ? RewardType::LimitBreak : RewardType::Evolution;
    notice->mDays = board().reach_day;
    co_await show(*this, notice);

    if (rarity) {
        auto window = New<EvolutionResult::Builder>();
        window->mType = EvolutionResult::Builder::StarChallenge;
        window->mBeforeDetail = rarity->cur_player_detail;
        window->mAfterDetail = rarity->new_player_detail;
        window->mUniformSetting = KitOf(rarity->new_player_detail);
        co_await show(*this, window);
    }

    if (limit) {
        auto window = New<LimitBreak::Confirm::BuilderStarChallenge>();
        window->mLimitBreakInfo = limit;
        window->mUniformGroup = UniformSettingGroup(Context2::GetStarChallengeUniform());
        co_await show(*this, window);
    }

    if (awakening) {
        auto window = New<AthleteDevResult::AwakingStarChallengeBuilder>();
        window->mAwakeInfo = awakening;
        window->mDetail = awakening->new_player_detail;
        window->mUniformSetting = KitOf(awakening->new_player_detail);
        co_await show(*this, window);
    }
}

}  // namespace Palvo::Scenes::StarChallenge::Main
