#include "model/open/Players.h"

#include "api/ByMode.h"
#include "api/Grow.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "model/ext/Growth.h"
#include "model/ext/Numbers.h"
#include "model/features/AthleteDevModel.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::Rely::ResourceCheck {
namespace {

using namespace HttpRequest;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mMessageTitleTxt, text("rely_resource_check_confirm"));
    ELEMENT(CellParts2Steps, mNeededCoin, top);
    ELEMENT(CellParts2Steps, mOwnedCoin, top);
    ELEMENT(IconItemSkillLearning[8], mItems, span(.2f));
    ELEMENT(Button, mOkBtn, text("rely_run"));
    ELEMENT(Button, mCancelBtn, text("dialog_cancel"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mOkBtn->onClick = bind(this, &Scene::Enhance);
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        auto& model = *mBuilder->mModel;
        auto offer = model.GetMultiEnhanceInfo(mBuilder->mEnhanceType, mBuilder->mSpecificLevel);
        int needed = !offer ? 0 : IsZIzav(model.Data->player_detail) ? offer->cost_zizav_coin : offer->cost_coin;
        mView->mNeededCoin->UpdateView(
            T("rely_needed"), T(needed > model.PosCoin() ? "rely_too_much" : "rely_enough", LocalizedNumberFormat(needed)));
        mView->mOwnedCoin->UpdateView(T("rely_owned"), LocalizedNumberFormat(model.PosCoin()));
        FillSlots(
            mView->mItems, offer ? offer->cost_list : nullptr, bind(this, [this](IconItemSkillLearning& icon, SSvPrize& cost) {
                icon.Set(cost.type, cost.id, cost.num, HaveItemNum(mBuilder->mModel->Data->item_list, cost.type, cost.id));
            }));
    }

    void Enhance() {
        auto id = mBuilder->mModel->Data->player_detail->uniq_id;
        AddIndependentJob(
            ByMode<Grow::TeamPlayerMultiEnhanceExecRequest>::Create(
                {.uniq_id = id, .multi_enhance_type = mBuilder->mEnhanceType, .spcific_level = mBuilder->mSpecificLevel}),
            [this](auto reply) {
                mBuilder->mModel->SetResponse(reply);
                auto result = New<Result::Builder>();
                result->mAfterDetail = mBuilder->mModel->Data->player_detail;
                result->mUniformSetting = mBuilder->mModel->mUniformSettingGroup.GetDefaultOrGk(result->mAfterDetail->pd_id);
                mBuilder->mClosed += unbound([result] { result->AddScene(); });
                Close();
            },
            {.onLogicError = [this](int) { Close(); }});
    }

    // The window below closes with it.
    void OnBack2PreviousScene() override { CloseWith({}, std::exchange(mBuilder->mClosed, {})); }
};

SCREEN("Prefabs/AthleteDevelopment/win_resource_check")

}  // namespace
}  // namespace Palvo::Scenes::Rely::ResourceCheck
