// The trainee has learnt something, or has found his play style.
#include "api/MasterPlayer.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"
#include "scenes/nurture/Lessons.h"
#include "widgets/Icons.h"
#include "widgets/LitSign.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::StarChallenge::EventSkillObtain {
namespace {

// Shows one result in a window: a lesson that was learnt, or a play style that was found. Show()
// takes the case from the builder, where a play style wins over a lesson, and hides the parts that
// belong to the other case. OK ends in OnBack2PreviousScene(), which closes the window or, if the
// builder brings a callback, runs that callback once and leaves the window open.
struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(MultiIconAbility, mIcon);
    ELEMENT(Node, mPlaystyle);
    ELEMENT(PlayStyleIcon, mPlaystyleIcon);
    ELEMENT(Label, mPlaystyleNameTxt);
    ELEMENT(Label, mPlaystyleSystemTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Label, mTipTxt, text("event_starchallenge_skill_obtain_tips_tap_icon"));
    ELEMENT(Button, mOkBtn, text("common_ok"), filled);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& style = mBuilder->mInfoPlaystyle;
        // Stays null beside a play style, so that at most one of the two branches below fills the
        // window.
        Lesson lesson = style ? nullptr : mBuilder->mMultiAbilityInfo;  // a skill, an ability or a buff
        mView->mSign->Set("graduation-cap", palette::kSpecial);
        // With neither a play style nor a lesson no branch sets a title, so the label is hidden.
        mView->mTitleTxt->SetActive(style || lesson);
        mView->mPlaystyle->SetActive(bool(style));
        for (Node* part : {mView->mIcon.node(), mView->mInfoTxt.node(), mView->mTipTxt.node()}) part->SetActive(bool(lesson));

        if (style) ShowPlaystyle(*style);
        if (lesson) {
            mView->mTitleTxt->SetText(T(KindOf(lesson->d_type).learntTitle));
            mView->mInfoTxt->SetText(T(KindOf(lesson->d_type).learntInfo));
            // No click is passed, so a tap on the icon opens the detail just as a long press does.
            ShowLesson(*mView->mIcon, lesson);
        }

        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        PlayFanfare();
    }

    void ShowPlaystyle(const InfoPlaystyle& info) {
        // Null for an id that isn't found. The title still shows then, but the icon is hidden and
        // both names are emptied.
        auto style = ExtGetPlayStyle(info.playstyle_id);
        mView->mTitleTxt->SetText(T("event_starchallenge_skill_obtain_title_get_playstyle"));
        mView->mPlaystyleIcon->SetActive(bool(style));
        if (style) mView->mPlaystyleIcon->UpdateContents(info.playstyle_id, info.playstyle_master_lv);
        mView->mPlaystyleNameTxt->SetText(style ? PlayStyleName(style, info.wasLimitBreak) : String(""));
        mView->mPlaystyleSystemTxt->SetText(style ? style->group_name : String(""));
    }

    // After a choice, OK sends it. This window stays open meanwhile, and the next screen takes it away.
    void OnBack2PreviousScene() override {
        if (!mBuilder->mOnOkClicked) return Screen::OnBack2PreviousScene();
        if (mIsAnswered) return;
        // Set before the callback runs, so that a second tap meanwhile can't send the choice
        // again.
        mIsAnswered = true;
        mBuilder->mOnOkClicked();
    }

    bool mIsAnswered = false;
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    put(Shared::rewardSheet(node(), mTitleTxt), mSign, mIcon, mPlaystyle, mInfoTxt, mTipTxt, mOkBtn);
    room(*mIcon.node(), {.width = 1, .growX = 1});  // as wide as the sheet, whatever it holds
    mInfoTxt->SetStyle(text(28, kWhite, kCenter));
    mTipTxt->SetStyle(text(22, kSoft, kCenter));

    Node& style = column(*mPlaystyle.node());
    put(row(box(style)), mPlaystyleIcon);
    put(style, mPlaystyleNameTxt, mPlaystyleSystemTxt);
    sized(mPlaystyleIcon, 120, 120);
    say(mPlaystyleNameTxt, 34);
    say(mPlaystyleSystemTxt, 24, kSoft);
}

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_getskill")

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::EventSkillObtain
