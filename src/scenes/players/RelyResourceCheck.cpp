// What the training in one go costs.
#include "model/open/Players.h"

#include "api/ByMode.h"
#include "api/Grow.h"
#include "api/Player.h"
#include "model/ext/Growth.h"
#include "model/features/AthleteDevModel.h"
#include "scenes/development/CostPanel.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Rely::ResourceCheck {
namespace {

using namespace HttpRequest;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mMessageTitleTxt, text("rely_resource_check_confirm"));
    ELEMENT(CostPanel, mCost);
    ELEMENT(Button, mOkBtn, text("rely_run"));
    ELEMENT(Button, mCancelBtn, text("dialog_cancel"), wayOut);
};

// Show works out the price of the offer, and Enhance sends the order with the same type and level,
// so what is paid for is what was shown.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mOkBtn->onClick = bind(this, &Scene::Enhance);
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        auto& model = *mBuilder->mModel;
        auto offer = model.GetMultiEnhanceInfo(mBuilder->mEnhanceType, mBuilder->mSpecificLevel);
        // Without an offer the panel gets a price of 0 and no cost list. Otherwise IsZIzav picks
        // which of the offer's two coin prices counts.
        int needed = 0;
        if (offer) needed = IsZIzav(model.Data->player_detail) ? offer->cost_zizav_coin : offer->cost_coin;
        // What the user lacks is shown in red. He may try all the same: the server decides.
        mView->mCost->Set(model, needed, offer ? offer->cost_list : nullptr);
    }

    // Success stores the reply, opens the result window and then closes this one. A logic error
    // closes it without a result.
    void Enhance() {
        auto id = mBuilder->mModel->Data->player_detail->uniq_id;
        AddIndependentJob(
            ByMode<Grow::TeamPlayerMultiEnhanceExecRequest>::Create(
                {.uniq_id = id, .multi_enhance_type = mBuilder->mEnhanceType, .spcific_level = mBuilder->mSpecificLevel}),
            [this](auto reply) {
                // Must come first: the player and his uniform are read from the model below, and
                // the result window needs them as they are after the training.
                mBuilder->mModel->SetResponse(reply);
                auto result = New<Result::Builder>();
                result->mAfterDetail = mBuilder->mModel->Data->player_detail;
                result->mUniformSetting = mBuilder->mModel->mUniformSettingGroup.GetDefaultOrGk(result->mAfterDetail->pd_id);
                result->AddScene();
                Close();
            },
            {.onLogicError = [this](int) { Close(); }});
    }

    void OnBack2PreviousScene() override {
        CloseWith(kNoResult);
        // The callback is taken out of the builder before it is called, so nothing that happens
        // during the call can find it there again.
        auto closeBelow = std::exchange(mBuilder->mClosed, {});  // only once, also when the back key is pressed twice
        closeBelow();
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_resource_check")

}  // namespace
}  // namespace Palvo::Scenes::Rely::ResourceCheck
