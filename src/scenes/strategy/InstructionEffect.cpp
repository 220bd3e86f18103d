// What an instruction does to whom. However the window closes, the match follows.
#include "api/MasterMatch.h"
#include "api/Match.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/open/Match.h"
#include "shell/scene/Screen.h"
#include "ui/LimitTimeCounter.h"

namespace Palvo::Scenes::InstructionEffect {
namespace {

using HttpRequest::Match::SSvCoachingEffectResult;

// Shows whom an instruction affects and how, then goes on by itself unless the user is quicker.
// Show() starts the countdown and fills the view from the reply in the builder, with one cell for
// each effect. The button and the end of the countdown share the same Close(), while
// OnBack2PreviousScene() stops the counter and hands over the callback that leads to the match.
constexpr float m_BTN_RESUME_COUNT_DOWN_TIME = 4;  // seconds

struct InstructionCell : Component, OwnLook {
    ELEMENT(Label, mPlayerNameText);
    ELEMENT(Label, mPositiveText);
    ELEMENT(Label, mNegativeText);

    // The flags, not the texts, decide which lines are seen: with effect_posi_flag = 1 and
    // effect_nega_flag = 0, only the ▲ line shows. Both lines are set on each call, so a cell that
    // is filled again keeps nothing of its former effect.
    void Set(const SSvCoachingEffectResult& effect) {
        mPlayerNameText->SetText(effect.target);
        mPositiveText->SetText(Format::text("▲ {0}", effect.effect_posi));
        mNegativeText->SetText(Format::text("▼ {0}", effect.effect_nega));
        mPositiveText->SetActive(effect.effect_posi_flag == 1);
        mNegativeText->SetActive(effect.effect_nega_flag == 1);
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText, text("league_top_instruction_title"));
    ELEMENT(Label, mNameText, large, top);
    ELEMENT(Label, mMessageText, text("league_top_instruction_message"), top);
    ELEMENT(Label, mEffectText, text("league_top_instruction_effect"), heading, top);
    ELEMENT(List<InstructionCell>, mCells);
    ELEMENT(LimitTimeCounter, mTimerResume, note, bottom);
    ELEMENT(Button, mOkBtn, text("dialog_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        mView->mTimerResume->DefaultText = " ";  // not empty, so that the line keeps its height when the countdown has ended
        mView->mTimerResume->TimeTextReplace = T("league_top_instruction_auto_skip");
        mView->mTimerResume->SetRemainTime(m_BTN_RESUME_COUNT_DOWN_TIME, bind(this, &Scene::Close));
        auto& reply = mBuilder->mResInfo;
        // The button and the countdown have to be set up before this return. Without a reply the
        // window has no name and no effects, but it can still be left.
        if (!reply) return;
        // An id that the master data doesn't know leaves the name unset, and the effects are
        // listed all the same.
        if (auto instruction = BaseData::MatchCoaching().get(reply->coaching_id)) mView->mNameText->SetText(instruction->name);
        mView->mCells.Show(reply->effect_result_list, [](InstructionCell& cell, SSvCoachingEffectResult& one) { cell.Set(one); });
    }

    void OnBack2PreviousScene() override {
        mView->mTimerResume->ResetTimeCounter();  // so that it doesn't run on while the window closes
        CloseWith(kNoResult, mBuilder->mToMatchCb);
    }
};

// ---- Looks

void InstructionCell::Dress() {
    using namespace engine::kit;
    row(plate(node(), kPanel), {.x = 18, .y = 10});
    say(mPlayerNameText, 26, kInk, kLeft);
    room(*mPlayerNameText.node(), {.width = 260, .height = 68, .growX = 1});
    // This box is added after the name, so the effects stand to its right. The two labels then
    // move into it, the gain above the loss.
    Node& effects = column(box(node()), {}, 0, kLeft);
    room(effects, {.width = 300});
    put(effects, mPositiveText, mNegativeText);
    say(mPositiveText, 23, kGood, kLeft);
    say(mNegativeText, 23, kBad, kLeft);
}

SCREEN("Prefabs/Match/win_instruction_effect")

}  // namespace
}  // namespace Palvo::Scenes::InstructionEffect
