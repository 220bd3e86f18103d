// What the first win of each special stage of the trial tower brings.

#include "api/Event.h"
#include "api/Prize.h"
#include "engine/ui/ListView.h"
#include "model/open/Tower.h"
#include "scenes/tower/TrialLane.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::EventTrialTower::RewardList {
namespace {

using HttpRequest::Event::SSvEventTrialPrize;

struct RewardRow : NamedPrize {
    void Mark(bool isNext) {
        float border = isNext ? 4 : 0;
        node().GetComponent<Image>()->SetShape({.radius = engine::kit::kRound, .border = border, .borderColor = palette::kGold});
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mRewardTitleText, text("event_trial_tower_top_reward_list"));
    ELEMENT(Label, mCurrentStageText);
    ELEMENT(List<RewardRow>, mRewardScrollList, icon("gift"));
    ELEMENT(Label, mNote, text("reward_warning_word"), note);
    ELEMENT(Button, mCloseButton, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& reply = *mBuilder->mRespCache;
        int lastWon = reply.current_stage_no;  // all stages up to this one are cleared
        mView->mCurrentStageText->SetText(Format::text("{0}<color=#e9ba29>{1}</color>",
            T("event_trial_tower_reward_current_stage"), lastWon < 1 ? String("-") : Format::text("{0}", lastWon)));

        // The highest stage stands on top. The list opens at the next stage to be won, which is marked.
        auto* next = reply.clear_prize_list.find([](auto& entry) { return !entry->is_clear; });
        int markedStage = next ? (*next)->stage_no : -1;
        auto rows = reply.clear_prize_list.copy();
        std::ranges::stable_sort(rows, [](auto& a, auto& b) { return a->stage_no > b->stage_no; });
        auto fill = [lastWon, markedStage](RewardRow& row, SSvEventTrialPrize& entry) {
            bool isReceived = entry.stage_no <= lastWon;
            row.Show(Format::text("{0} {1}", T("event_trial_tower_stage"), entry.stage_no), entry.prize_list.get(0), isReceived);
            row.Mark(markedStage == entry.stage_no);
        };
        mView->mRewardScrollList.Show(rows, unbound(fill), next ? rows.indexOf(*next) : 0);
        mView->mCloseButton->onClick = bind(this, &Scene::Close);
    }

    // Once the user has closed this list, it isn't opened again when he comes back to the tower.
    void OnBack2PreviousScene() override {
        if (auto* top = BuilderFromPreviousScene<Top::Builder>()) top->isShowDialogFlag = false;
        Screen::OnBack2PreviousScene();
    }
};

// ---- Looks

void RewardRow::Dress() {
    NamedPrize::Dress();
    node().GetComponent<Image>()->SetColor(palette::kPanel);
    mStageText->SetColor(palette::kFaint);
    mRewardItemText->SetColor(palette::kInk);
}

SCREEN("Prefabs/EventToweroftrials/event_toweroftrials_rewardlist")

}  // namespace
}  // namespace Palvo::Scenes::EventTrialTower::RewardList
