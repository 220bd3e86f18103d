// The small windows of both towers: what has been achieved, what that brings, and what a locked stage asks for.

#include "api/Event.h"
#include "api/GameDef.h"
#include "api/Prize.h"
#include "api/Skit.h"
#include "model/open/Tower.h"
#include "scenes/tower/Fanfare.h"
#include "scenes/tower/StageParts.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "ui/Waits.h"

namespace Palvo::Scenes {
namespace {

using AutoScheduling::AutoStatus;
using PALVO::Server::Define::GameDef;

// Waits as a coroutine, so a Show that starts it returns at once and the window is usable during
// the delay. The delay is in seconds. The scenes here start it on their view.
Routine soundAfter(float delay, se_sys sound) {
    co_await seconds(delay);
    Sound::PalvoSound::PlaySe(sound);
}

}  // namespace

namespace EventTower::ClearResult {
namespace {
// The callback to run after closing is handed to Fanfare as a pointer to a member of the builder,
// because each window's builder has its own name for it. Fanfare supplies the view, and the scene
// only fills it.
class Scene : public Stage::Fanfare<Builder, &Builder::mClosedCb> {
    void Show() override {
        mView->Show("trophy", palette::kGold, mBuilder->mSkitDialog->msg, T("event_tower_area_clear"));
        mView->mRawImage->SetActive(true);
        // The file name is built from the record: an img_name of "north" asks for "north_l.png".
        // Loading runs beside the window, so Show does not wait for the picture.
        LoadAsync(*mView->mRawImage, Format::text("{0}_l.png", mBuilder->mSkitDialog->img_name));
        mView->CloseOnTap(bind(this, &Scene::Close));
        mView->StartRoutine(soundAfter(1.15f, se_sys::SE_SYSTEM_ITEM_GET));
    }
    // Names the one automatic run in which this window is to be tapped. The trial tower's window
    // further down names its own status instead.
    Routine CoAutoScheduling() override { return TapDuring(AutoStatus::TOWER_PROGRESS); }
};
SCREEN("Prefabs/EventTower/event_tower_regional_result", .look = Look::Poster)
}  // namespace
}  // namespace EventTower::ClearResult

namespace TDEventMissionComplete {
namespace {
class Scene : public Stage::Fanfare<Builder, &Builder::mOnCloseClickedCb> {
    void Show() override {
        auto& news = *mBuilder->mCompInfo;
        // Two types are tested by name and the final branch takes all the others, so a newly added
        // type would appear as a conquered area until it gets its own branch. For collected stars,
        // value is passed twice, as the number reached and the number possible: 12 gives 12 and
        // 12, since the window appears when all of them are there.
        if (news.comp_type == GameDef::TOWER_COMPLETE_INFO_TYPE_STAGE_TASK_COMPLETE)
            mView->Show("star", palette::kBoostOnDark, T("event_tower_complete_missions"), news.stage_mapcap);
        else if (news.comp_type == GameDef::TOWER_COMPLETE_INFO_TYPE_AREA_TASK_COMPLETE)
            mView->Show(
                "star", palette::kGold, T("event_tower_complete_stars"), T("event_tower_mission_num", news.value, news.value));
        else mView->Show("trophy", palette::kGold, T("event_tower_area_clear"), T("event_tower_complete_stages", news.value));
        mView->CloseOnTap(bind(this, &Scene::Close));
        // The wait of .7 seconds is counted from Show, not from the moment the window has finished
        // opening.
        mView->StartRoutine(soundAfter(.7f, se_sys::SE_SYSTEM_ITEM_GET));
    }
    Routine CoAutoScheduling() override { return TapDuring(AutoStatus::TOWER_PROGRESS); }
};
SCREEN("Prefabs/EventTower/event_mission_complete_fix", .look = Look::Poster)
}  // namespace
}  // namespace TDEventMissionComplete

namespace TDEventItemGet {
namespace {
constexpr int PRIZE_VIEW_MAX = 8;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Shared::MultiIcon2[PRIZE_VIEW_MAX], mIconList, span(.24f));
    ELEMENT(Button, mCloseBtn, text("common_close"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& prizes = *mBuilder->mPrizeDialog;
        mView->mTitleTxt->SetText(prizes.name);
        mView->mInfoTxt->SetText(prizes.info);
        // The lambda gives the icon a reference to the cell itself, so the icon takes all it shows
        // from that one record.
        FillSlots(mView->mIconList, prizes.cell_list,
            [](Shared::MultiIcon2& icon, HttpRequest::SSvPrizeDialogCell& cell) { icon.SetUp(Ref(&cell)); });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        mView->StartRoutine(soundAfter(.2f, se_sys::SE_SYSTEM_ITEM_GET2));
    }

    Routine CoAutoScheduling() override {
        // Acts in a progress run of the tower only. In a repeat run or without automatic play the
        // window stays until somebody closes it.
        if (AutoScheduling::GetAutoStatus() == AutoStatus::TOWER_PROGRESS) co_await AutoScheduling::Tap(mView->mCloseBtn);
    }

    void OnDestroyScene() override {
        // The base class is done with its part before the callback runs, so the code that opened
        // the window carries on only after that. The callback is called without a test, whichever
        // way the scene ended.
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }
};
SCREEN("Prefabs/EventTower/event_tower_reward_item")
}  // namespace
}  // namespace TDEventItemGet

namespace UnlockStage {
namespace {
struct EventStageUnlockConditionListItem : Component, OwnLook {
    ELEMENT(Image, mIconLock);
    ELEMENT(Label, mMissionText);
    ELEMENT(Image, mIconCheck);

    // One flag decides the whole row: a locked condition gets a grey padlock and grey words, a met
    // one an open padlock, green words and the check mark. Both signs are set on each call, so a
    // row can be shown again with another condition.
    void Show(const MissionUnlockInfo& condition) {
        Color color = condition.isLock ? Color::hex(0xB6B6B6) : Color::hex(0x20FAC0);
        Stage::sign(*mIconLock, condition.isLock ? "lock" : "unlock", color);
        Stage::sign(*mIconCheck, "check", color);
        // The check mark has been given its colour in either case, but it is visible only when the
        // condition is met.
        mIconCheck->SetActive(!condition.isLock);
        mMissionText->SetText(condition.MissionText);
        mMissionText->SetColor(color);
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText, text("event_tower_unlock_stage_title"));
    ELEMENT(Label, mInfoText, text("event_tower_unlock_stage_info"));
    ELEMENT(EventStageUnlockConditionListItem[3], mConditionList, span(1));
    ELEMENT(Button, mCloseBtn, text("common_close"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Conditions without a text are dropped before the rows are filled, so they take up no
        // row: the texts "A", "" and "B" hand over a list of two. The view has three rows.
        FillSlots(mView->mConditionList, mBuilder->mMissionUnlockInfo.where([](auto& one) { return !one.MissionText.empty(); }),
            [](EventStageUnlockConditionListItem& row, MissionUnlockInfo& condition) { row.Show(condition); });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }
};

// ---- Looks

void EventStageUnlockConditionListItem::Dress() {
    Stage::darkCard(node(), 76);
    Stage::place(mIconLock, 16, 18, 40, 40);
    Stage::words(mMissionText, {70, 8, -66, 60}, 26);
    Stage::place(mIconCheck, -56, 18, 40, 40);
}

SCREEN("Prefabs/EventTower/event_stage_unlock_condition")
}  // namespace
}  // namespace UnlockStage

namespace EventTrialTower::Top::SpecialStage {
namespace {
class Scene : public Stage::Fanfare<Builder, &Builder::mCloseCb> {
    // The sounds are requested in Load because Show plays one of them straight away.
    void Load() override { AddJobLoadSe("se_match"); }
    void Show() override {
        constexpr int kCue = 170;
        mView->Show("diamond", palette::kBadOnDark, T("event_trial_tower_special"), T("event_trial_tower_special_info"));
        Sound::PalvoSound::Play("se_match", kCue);
        // No tap handler is set here and the screen is declared without a way back, so this timer
        // is what ends the announcement. Without it the window would stay.
        mView->StartRoutine(CloseByItself(.5f));
    }
};
SCREEN("Prefabs/EventToweroftrials/event_toweroftrials_specialstage", .look = Look::Poster, .back = false)
}  // namespace
}  // namespace EventTrialTower::Top::SpecialStage

namespace EventTrialTower::Top::AllStageComplete {
namespace {
class Scene : public Stage::Fanfare<Builder, &Builder::mOnCloseClickedCb> {
    void Show() override {
        // The number of the last stage serves as the count of stages: a last stage 50 is announced
        // as 50 stages.
        mView->Show("trophy", palette::kGold, T("event_trial_tower_complete"),
            T("event_tower_complete_stages", mBuilder->mLastStageNumber));
        mView->CloseOnTap(bind(this, &Scene::Close));
        mView->StartRoutine(soundAfter(.2f, se_sys::SE_SYSTEM_VICTORY));
    }
    // The trial tower has a progress status of its own. With TOWER_PROGRESS here, an automatic run
    // of the trial tower would not get its tap.
    Routine CoAutoScheduling() override { return TapDuring(AutoStatus::TRIAL_TOWER_PROGRESS); }
};
SCREEN("Prefabs/EventToweroftrials/event_toweroftrials_complete", .look = Look::Poster)
}  // namespace
}  // namespace EventTrialTower::Top::AllStageComplete

}  // namespace Palvo::Scenes
