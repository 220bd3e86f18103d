// Asks whether a player shall evolve into a rarer card, and says what is still missing.
#include "model/open/Growth.h"

#include "api/ByMode.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Skit.h"
#include "model/ext/Growth.h"
#include "model/features/AthleteDevModel.h"
#include "model/open/Dialog.h"
#include "scenes/development/CostPanel.h"
#include "scenes/development/GrowthViews.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Evolution {
namespace {

using namespace HttpRequest;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("evolve_title"));
    ELEMENT(CardChange, mCards);
    ELEMENT(CostPanel, mCost);
    ELEMENT(Button, mConfirmBtnPi, text("dialog_decide"));
    ELEMENT(Button, mCancelBtnPi, text("common_cancel"), wayOut);
};

// Builds the preview of the card after the step from the values in info; nothing is sent for it.
// The work is done on a clone, so the model's player keeps his old values, which the first card
// and later mBeforeDetail need. His awakening level starts again at 0.
PlayerRef evolved(const PlayerRef& player, const Grow::SSvPlayerEvolveInfo& info) {
    auto after = clone(player);
    after->rarity = info.new_rarity;
    after->pl_gr = info.new_grade;
    after->pl_gr_sc = info.new_player_score;
    after->lv = info.new_level;
    after->aw_lv = 0;
    ++after->evol_cnt;
    return after;
}

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& model = *mBuilder->mModel;
        auto& player = model.Data->player_detail;
        auto& info = model.Data->evolve_info;
        // Without evolve_info there is no price either: both cards then show the same player, and
        // the cost panel is hidden.
        auto price = info ? ExtGetEvolveBase(player, info->base_rarity) : nullptr;
        mView->mCards->Set(player, info ? evolved(player, *info) : player);
        mView->mCost->SetActive(bool(price));
        // What Set returns is not used here, as the look of the button follows ExtCanEvolve.
        if (price) mView->mCost->Set(model, IsZIzav(player) ? price->zizav_coin : price->coin, price->need_prize_list);
        mView->mConfirmBtnPi->FakeInteractable(ExtCanEvolve(info));  // looks switched off, but a tap says what is missing
        // One handler serves both looks of the button. It tests ExtCanEvolve itself, so a tap on
        // the dimmed button ends in the message.
        mView->mConfirmBtnPi->onClick = bind(this, [this] { OnClickedConfirmBtn(); });
        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
    }

    Routine OnClickedConfirmBtn() {
        auto model = mBuilder->mModel;
        if (auto info = model->Data->evolve_info; !ExtCanEvolve(info))
            co_return Dialog::ArgumentType13(T("evolve_shortage", EvolveShortageText(info)))->AddScene();
        if (!co_await Confirm(Dialog::ArgumentType14(T("evolve_confirm")))) co_return;

        auto result = New<EvolutionResult::Builder>();
        // The old record has to be taken before SetResponse gives the model the reply. The new one
        // comes straight from the reply.
        result->mBeforeDetail = model->Data->player_detail;
        auto reply = co_await Job(ByMode<Grow::TeamPlayerEvolveRequest>::Create(result->mBeforeDetail->uniq_id), {.stays = true});
        model->SetResponse(reply);
        result->mAfterDetail = reply->player_detail;
        result->mUniformSetting = model->mUniformSettingGroup.GetDefaultOrGk(reply->player_detail->pd_id);
        // The skit may be absent: the result screen then goes on to its close callback instead of
        // a story.
        result->mSkit = reply->skit;
        result->AddScene();
        Close();
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_evolution")

}  // namespace
}  // namespace Palvo::Scenes::Evolution
