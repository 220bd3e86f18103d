// Asks before gear is used up, and shows what the improved piece will add.
#include "scenes/wear/WearViews.h"

#include "api/MasterPlayer.h"
#include "api/MasterWear.h"
#include "model/ClManagerData.h"
#include "model/ext/Wear.h"

namespace Palvo::Scenes::Wear::Improve::Confirm {
namespace {

using namespace HttpRequest;

struct BuffInfo : Component {
    ELEMENT(Shared::PlayStyleBuff, mBuffIconPi, span(.64f));
    ELEMENT(Label, mAfterText, span(.18f));
    ELEMENT(Tag, mDiffText, span(.18f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mInfoText, text("wear_improve_confirm_info"), heading);
    ELEMENT(WearDetailShield[5], mWearDetailShieldPis, span(.2f));
    ELEMENT(Label, mEnhancementSectionTitle, text("wear_common_buff"));
    ELEMENT(BuffInfo[kMostBuffs], mBuffInfoList, span(1));
    ELEMENT(Label, mNoticeText, text("wear_improve_confirm_notice"), note);
    ELEMENT(Button, mExecBtnPi, text("common_ok"));
    ELEMENT(Button, mCancelBtnPi, text("common_cancel"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& target = mBuilder->mTargetWearData;
        Wears materials = mBuilder->mMaterialWearDatas ? mBuilder->mMaterialWearDatas : Wears{target};
        FillSlots(
            mView->mWearDetailShieldPis, materials, [](WearDetailShield& card, ClWearData& wear) { ShowStill(card, &wear); });

        FillSlots(mView->mBuffInfoList, target->buffDataList,
            unbound([target, added = materials.size()](BuffInfo& row, PlayStyleBuffData& buff, int index) {
                row.mBuffIconPi->Set(buff);
                row.mBuffIconPi->SetOnClick({});
                auto next = GetPlayerSkillBase(target->GetWearBonusSkillList().get(index), target->improveLv + added);
                if (!next) return;
                row.mAfterText->SetText(Format::text("→ <b>{0}</b>", next->eff_val12));
                row.mDiffText->SetText(
                    Raised(Format::text("{0}{1}", T("wear_improve_confirm_buff_plus"), next->eff_val12 - buff.mValue)));
            }));

        mView->mExecBtnPi->onClick = bind(this, [this] { CloseWith({}, mBuilder->mExecBtnCb); });
        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_accessory_improvement_detail")

}  // namespace
}  // namespace Palvo::Scenes::Wear::Improve::Confirm
