// Hands over up to three prizes, and says what they are for.
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/AutoScheduling.h"
#include "model/open/Match.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "widgets/MultiIcon.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::MatchDialog {
namespace {

using HttpRequest::SSvPrizeDialogCell;

// What the window says, for each GetTxtID: PT_MAX, CLEAR and so on. The star challenge brings its own title and subtitle.
constexpr struct {
    // Rows are picked by position, so their order must match the values of the dialog type. A null
    // title or subtitle means that the builder's own text is used; `info` has no such substitute
    // and must be set in every row.
    const char *title, *subtitle, *info;
} kTexts[] = {
    {"dialog_gauge_max_title", "dialog_gauge_max_subtitle", "dialog_gauge_max_info"},
    {"dialog_clear_title", "dialog_clear_subtitle", "dialog_clear_info"},
    {"dialog_point_max_title", "dialog_point_max_subtitle", "dialog_point_max_info"},
    {"event_arena_support_win_reward_dialog_title", "event_arena_support_win_reward_dialog_subtitle", "dialog_point_max_info"},
    {nullptr, nullptr, "dialog_point_max_info"},
    {"dialog_champion_road_title", "dialog_champion_road_subtitle", "dialog_champion_road_info"},
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleText);
    ELEMENT(Label, mSubTiltleText);
    ELEMENT(Label, mInfoText);
    // Three slots, which Dress() also places one by one. A change of their number has to be made
    // in both places.
    ELEMENT(Shared::MultiIcon2[3], mList);
    ELEMENT(Button, mOKBtnPi, text("dialog_btn_ok"), filled);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The type is used as an index as it is, so a new type needs a row of its own here; with
        // six rows, the valid values are 0 to 5.
        auto& texts = kTexts[int(mBuilder->mDialobType)];
        // Texts from the table are translated with mBasePt as their argument, while the builder's
        // title is shown just as it was given. The subtitle follows the same rule, with mInfo in
        // place of mTitle.
        mView->mTitleText->SetText(texts.title ? T(texts.title, mBuilder->mBasePt) : mBuilder->mTitle);
        mView->mSubTiltleText->SetText(texts.subtitle ? T(texts.subtitle, mBuilder->mBasePt) : mBuilder->mInfo);
        mView->mInfoText->SetText(T(texts.info));
        // Each cell is handed to the icon in its slot, and the slot's place also goes to
        // LandInTurn, which makes the prizes arrive one after another.
        FillSlots(mView->mList, mBuilder->mItemList, unbound([](Shared::MultiIcon2& icon, SSvPrizeDialogCell& cell, int place) {
            icon.SetUp(Ref(&cell));
            Shared::LandInTurn(icon.node(), place);
        }));
        mView->mOKBtnPi->onClick = bind(this, &Scene::Close);
    }

    Routine CoAutoScheduling() override {
        using AutoScheduling::AutoStatus;
        // A run in an arena waits for the user here, as on the screen below.
        AutoStatus run = AutoScheduling::GetAutoStatus();
        // Only these two runs press the button by themselves. Under any other status the window
        // stays open until it is closed by hand.
        if (run == AutoStatus::EVENT_STAR || run == AutoStatus::TRIAL_TOWER_PROGRESS)
            co_await AutoScheduling::Tap(mView->mOKBtnPi);
    }

    // The caller is told here and not in the button's handler, so mOnClose follows from the
    // scene's end, whatever has closed it. The base class finishes its own part first.
    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnClose();
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    // The sheet already holds the title. What is put into it next follows in reading order:
    // subtitle, prizes, info and button.
    Node& sheet = put(Shared::rewardSheet(node(), mTitleText), mSubTiltleText);
    mSubTiltleText->SetStyle(text(28, kWhite, kCenter));
    put(row(box(sheet, "Prizes"), {.y = 16}, 20), mList[0], mList[1], mList[2]);
    for (auto& prize : mList) sized(prize, 180, 220);
    put(sheet, mInfoText, mOKBtnPi);
    mInfoText->SetStyle(text(24, kSoft, kCenter));
}

SCREEN("Prefabs/EventMatch/win_mevent_item_detail")

}  // namespace
}  // namespace Palvo::Scenes::MatchDialog
