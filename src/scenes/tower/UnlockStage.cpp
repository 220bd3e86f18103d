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

    // Sets colors, icons and text anew for either state, so nothing from an earlier condition
    // remains in the row. The check is hidden while the condition is unmet.
    void Show(const MissionUnlockInfo& condition) {
        constexpr Color kMet = Color::hex(0x20FAC0);
        constexpr Color kUnmet = Color::hex(0xB6B6B6);
        Color color = condition.isLock ? kUnmet : kMet;
        Stage::showIcon(*mIconLock, condition.isLock ? "lock" : "unlock", color);
        Stage::showIcon(*mIconCheck, "check", color);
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
        // Conditions without a text are dropped before the slots are filled, so they take up none
        // of the three rows: if only the second of three is empty, the first and third are passed
        // on.
        FillSlots(mView->mConditionList, mBuilder->mMissionUnlockInfo.where([](auto& one) { return !one.MissionText.empty(); }),
            [](EventStageUnlockConditionListItem& row, MissionUnlockInfo& condition) { row.Show(condition); });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    // The callback hangs on the end of the scene, not on the button, so it also runs when the
    // scene is destroyed in another way. It comes after the base class has done its part, and
    // mBuilder must still be valid then.
    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }
};

// ---- Looks

void EventStageUnlockConditionListItem::Dress() {
    // The card's height of 76 centers its contents: 18 + 40 + 18 for the icons, 8 + 60 + 8 for the
    // text.
    Stage::darkCard(node(), 76);
    Stage::place(mIconLock, {.left = 16, .top = 18, .width = 40, .height = 40});
    Stage::sayAt(mMissionText, {.left = 70, .right = 66, .top = 8, .height = 60}, 26);
    Stage::place(mIconCheck, {.right = 16, .top = 18, .width = 40, .height = 40});
}

SCREEN("Prefabs/EventTower/event_stage_unlock_condition")

}  // namespace
}  // namespace Palvo::Scenes::UnlockStage
