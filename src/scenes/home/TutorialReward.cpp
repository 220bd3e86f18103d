// Hands over what the secretary has for a newcomer, or what a story brings.
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/Tutorial.h"
#include "model/ext/Prizes.h"
#include "model/open/Home.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/ItemIcon.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::TutorialReward {
namespace {

using HttpRequest::SSvPrize;
using Palvo::Base::Tutorial::Manager::Chapter;

struct ItemView : Component, OwnLook {
    ELEMENT(ItemIcon, mItemIcon);
    ELEMENT(Label, mName);
    ELEMENT(Label, mDescription);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitle);
    ELEMENT(Label, mMesseage);
    ELEMENT(ItemView[4], mItemView);
    ELEMENT(Nested<Button>, mConfirmBtn, text("common_confirm"), filled);

    void Dress() override;

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET2);
    }
};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        // While the tutorial explains the first draw, only the button leads on.
        settings.back = !Palvo::Base::Tutorial::Manager::IsTutorialChapter(Chapter::Home_Before_Gacha);
    }

    void Show() override {
        bool isDrama = mBuilder->mType == Type::Drama;
        const char* title = mBuilder->mType == Type::Limited ? "tutorial_reward_title_limited" : "tutorial_reward_title";
        bool hasOwnTitle = isDrama && !mBuilder->mUpdateTitle.empty();  // only a story may replace the title
        mView->mTitle->SetText(hasOwnTitle ? mBuilder->mUpdateTitle : T(title));
        mView->mMesseage->SetText(mBuilder->mUpdateInfo.empty() ? T("tutorial_reward_mes") : mBuilder->mUpdateInfo);
        auto prizes = isDrama ? ConvertSSvPrize(mBuilder->mPrizeDialog_list) : mBuilder->mPrizeList;
        FillSlots(mView->mItemView, prizes, bind(this, &Scene::SetItem));
        mView->mConfirmBtn->onClick = bind(this, &Scene::Close);
    }

    void SetItem(ItemView& slot, SSvPrize& prize, int index) {
        String info = mBuilder->mOrigenItemInfoText.get(index);
        slot.mItemIcon->UpdateContents(&prize);
        slot.mItemIcon->SetCatchesRays(false);  // a tap opens no detail: the words about it stand below
        slot.mName->SetText(GetPrizeName(&prize));
        slot.mDescription->SetText(info.empty() ? GetPrizeInfo(&prize) : info);
        Shared::LandInTurn(slot.node(), index);
    }

    // While the game goes on by itself, a screen below may wait for this window, and closes it. Otherwise it taps its own button.
    bool AutoTapSet() override {
        Close();
        return true;
    }
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mConfirmBtn); }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mBtnEndCb();
    }
};

// ---- Looks

void ItemView::Dress() {
    using namespace engine::kit;
    constexpr float kWidth = 300;
    column(node(), {.y = 10}, 6);
    put(row(box(node(), "Icon")), mItemIcon).SetSiblingIndex(0);  // above the words, which are in the column already
    room(node(), {.width = kWidth, .minWidth = kWidth, .growY = 0});
    sized(mItemIcon, 150, 150);
    say(mName, 26);
    sized(mName, kWidth, 36);
    mDescription->SetStyle(text(21, kSoft, kCenter));
    room(*mDescription.node(), {.width = kWidth});
}

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = Shared::rewardSheet(node(), mTitle);
    put(sheet, mMesseage);
    mMesseage->SetStyle(text(24, kSoft, kCenter));

    Node& prizes = box(sheet, "Prizes");
    arrange<FlowLayoutGroup>(prizes, {.y = 10}, kGap, kCenter);
    room(prizes, {.width = 640, .growX = 1});
    for (auto& item : mItemView) put(prizes, item);
    put(sheet, mConfirmBtn);
}

SCREEN("Prefabs/tutorial/tuto_compensation")

}  // namespace
}  // namespace Palvo::Scenes::TutorialReward
