// Hands over up to three prizes, and says what they are for.
#include "api/Prize.h"
#include "model/AutoScheduling.h"
#include "model/open/Match.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "widgets/MultiIcon.h"

namespace Palvo::Scenes::MatchDialog {
namespace {

using HttpRequest::SSvPrizeDialogCell;

// By what it is for; the star challenge has words of its own.
constexpr struct {
    const char *title, *subtitle, *info;
} kTexts[] = {
    {"dialog_gauge_max_title", "dialog_gauge_max_subtitle", "dialog_gauge_max_info"},
    {"dialog_clear_title", "dialog_clear_subtitle", "dialog_clear_info"},
    {"dialog_point_max_title", "dialog_point_max_subtitle", "dialog_point_max_info"},
    {"event_arena_support_win_reward_dialog_title", "event_arena_support_win_reward_dialog_subtitle", "dialog_point_max_info"},
    {nullptr, nullptr, "dialog_point_max_info"},
    {"dialog_champion_road_title", "dialog_champion_road_subtitle", "dialog_champion_road_info"},
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText);
    ELEMENT(Label, mSubTiltleText);
    ELEMENT(Label, mInfoText);
    ELEMENT(Shared::MultiIcon2[3], mList, span(.32f));
    ELEMENT(Button, mOKBtnPi, text("dialog_btn_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& texts = kTexts[int(mBuilder->mDialobType)];
        mView->mTitleText->SetText(texts.title ? T(texts.title, mBuilder->mBasePt) : mBuilder->mTitle);
        mView->mSubTiltleText->SetText(texts.subtitle ? T(texts.subtitle, mBuilder->mBasePt) : mBuilder->mInfo);
        mView->mInfoText->SetText(T(texts.info));
        FillSlots(mView->mList, mBuilder->mItemList ? mBuilder->mItemList : Array<Ref<SSvPrizeDialogCell>>(0),
            unbound([](Shared::MultiIcon2& icon, SSvPrizeDialogCell& cell) { icon.SetUp(Ref(&cell)); }));
        mView->mOKBtnPi->onClick = bind(this, &Scene::Close);
    }

    Routine CoAutoScheduling() override {
        using AutoScheduling::AutoStatus;
        AutoStatus run = AutoScheduling::GetAutoStatus();
        if (run == AutoStatus::EVENT_STAR || run == AutoStatus::TRIAL_TOWER_PROGRESS)
            co_await AutoScheduling::Tap(mView->mOKBtnPi);
    }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnClose();
    }
};

SCREEN("Prefabs/EventMatch/win_mevent_item_detail")

}  // namespace
}  // namespace Palvo::Scenes::MatchDialog
