// What a locked stage of the tower asks for.
#include "engine/ui/Kit.h"
#include "model/open/Tower.h"
#include "scenes/tower/StageParts.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::UnlockStage {
namespace {

struct EventStageUnlockConditionListItem : Component, OwnLook {
    ELEMENT(Image, mIconLock);
    ELEMENT(Label, mMissionText);
    ELEMENT(Image, mIconCheck);

    void Show(const MissionUnlockInfo& condition) {
        constexpr Color kMet = Color::hex(0x20FAC0);
        constexpr Color kUnmet = Color::hex(0xB6B6B6);
        Color color = condition.isLock ? kUnmet : kMet;
        Stage::sign(*mIconLock, condition.isLock ? "lock" : "unlock", color);
        Stage::sign(*mIconCheck, "check", color);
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
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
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
}  // namespace Palvo::Scenes::UnlockStage
