// Asks whether a player shall awaken: what that brings, and what it costs.
#include "model/open/Training.h"

#include "api/ByMode.h"
#include "api/Grow.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "model/ext/Growth.h"
#include "model/features/AthleteDevModel.h"
#include "model/open/Dialog.h"
#include "scenes/development/AwakeGains.h"
#include "scenes/development/CostPanel.h"
#include "scenes/development/Metamorphosis.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::AthleteDevAwakening {
namespace {

using namespace HttpRequest;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("athlete_dev_top_awake"));
    ELEMENT(Metamorphosis<PlayerDetailShield>, mCards);
    ELEMENT(AwakeGains, mGains);
    ELEMENT(CostPanel, mCost);
    ELEMENT(Label, mUntrainedTxt, note);
    ELEMENT(Button, mBtnConfirm, text("dialog_ok"));
    ELEMENT(Button, mBtnCancel, text("dialog_cancel"), wayOut);
};

// Show leaves the confirm button with one of two jobs: Request if the check passes, or the message
// of Refuse if something is short or he is at the top already.
class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& model = *mBuilder->mModel;
        auto& player = model.Data->player_detail;
        auto& info = model.Data->awake_info;
        // A missing awake_info counts as the top too, so the code after this branch may
        // dereference info without another test.
        bool isMax = !info || info->flag_awake_max == 1;
        ShowCards(player, isMax, info ? info->new_level : player->lv);
        mView->mUntrainedTxt->SetActive(false);
        mView->mBtnCancel->onClick = bind(this, &Scene::Close);

        if (isMax) {
            mView->mGains->SetMax();
            const CostPanel::Prizes noItems = nullptr;
            mView->mCost->Set(model, CostPanel::kNoPrice, noItems);
            return Refuse(T("awaken_max_dialog"));
        }

        constexpr bool kIncludesPlayStyle = true;
        // The skills that his play style still lacks must have been paid for before.
        auto check = canBeAwaken(player, model.PosCoin(), model.Data->item_list, !kIncludesPlayStyle);
        bool isFirst = player->aw_lv == 0;
        mView->mGains->Set(*info, isFirst);
        // The panel gets the prizes that the check itself has judged, so the list on show and the
        // verdict on the button rest on the same needs.
        mView->mCost->Set(model, check.needCoin, check.prizeStates.map([](auto& state) { return state.mRequired; }));

        String missingTraining = check.UntrainedText().trim();
        // The trimmed text decides: if nothing but white space came back, no training is missing
        // and the label stays hidden.
        mView->mUntrainedTxt->SetActive(!missingTraining.empty());
        mView->mUntrainedTxt->SetText(missingTraining);

        if (check.isPossible) mView->mBtnConfirm->onClick = bind(this, &Scene::Request);
        else Refuse(T("awaken_shortage_dialog", check.ShortageText().trim()));
    }

    void ShowCards(const Ref<SSvPlayerDetail>& player, bool isMax, int level) {
        // The raised level goes into a copy, since player is the model's own record, which Request
        // later hands on as the state before. The lists are still shared with it, so they must not
        // be changed through next.
        auto next = shallowCopy(player);  // copies his record, but not its lists
        // The cap keeps the preview within his range: 2 of 5 becomes 3, while 5 of 5 stays 5.
        if (!isMax) next->aw_lv = std::min(player->aw_lv + 1, player->aw_lv_max);
        next->lv = level;
        auto& cards = *mView->mCards;
        cards.mBefore->PopulateData(player);
        cards.mAfter->PopulateData(next);
        cards.mBefore->SetTouchable(false);
        cards.mAfter->SetTouchable(false);
        cards.mBeforeTxt->SetText(T("awaken_level", player->aw_lv));
        cards.mAfterTxt->SetText(T("awaken_level", next->aw_lv));
    }

    // The button looks switched off, but a tap on it says why.
    void Refuse(const String& why) {
        mView->mBtnConfirm->FakeInteractable(false);
        // The text is captured by value, since the tap comes after this call has returned.
        mView->mBtnConfirm->onClick = unbound([why] { QuickDialog(why); });
    }

    Routine Request() {
        if (!co_await Confirm(Dialog::ArgumentType6(T("awaken_awaking_confirm_dialog")))) co_return;
        auto model = mBuilder->mModel;
        auto result = New<AthleteDevResult::AwakeBuilder>();
        // The old record and awake_info must be taken before SetResponse, because the lines after
        // it read the awakened player from the same Data. Taken later, both sides of the result
        // could show the new state.
        result->mDetailBefore = model->Data->player_detail;
        result->mAwakeInfo = model->Data->awake_info;
        model->SetResponse(
            co_await Job(ByMode<Grow::TeamPlayerAwakeRequest>::Create(result->mDetailBefore->uniq_id), {.stays = true}));
        result->mDetail = model->Data->player_detail;
        result->mUniformSetting = model->mUniformSettingGroup.GetDefaultOrGk(result->mDetail->pd_id);
        result->AddScene();
        Close();
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_awakening")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevAwakening
