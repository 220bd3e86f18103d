// Asks before gear is used up, and shows what the improved piece will add.
#include "scenes/wear/WearViews.h"

#include "api/MasterPlayer.h"
#include "api/MasterWear.h"
#include "engine/ui/Kit.h"
#include "model/ClManagerData.h"
#include "model/ext/Wear.h"
#include "widgets/Change.h"

namespace Palvo::Scenes::Wear::Improve::Confirm {
namespace {

using namespace HttpRequest;

struct Materials : Component, OwnLook {
    ELEMENT(WearDetailShield[5], mWearDetailShieldPis);
    void Dress() override { PutSideBySide(node(), {mWearDetailShieldPis.begin(), mWearDetailShieldPis.end()}); }
};

// What the gear adds now, what it will add, and how much more that is.
struct BuffInfo : Component, OwnLook {
    ELEMENT(Shared::PlayStyleBuff, mBuffIconPi);
    ELEMENT(Image, mArrow);
    ELEMENT(Label, mAfterText);
    ELEMENT(Label, mDiffText);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mInfoText, text("wear_improve_confirm_info"), heading);
    ELEMENT(Materials, mMaterials);
    ELEMENT(Label, mEnhancementSectionTitle, text("wear_common_buff"));
    ELEMENT(BuffInfo[kMostBuffs], mBuffInfoList, span(1));
    ELEMENT(Label, mNoticeText, text("wear_improve_confirm_notice"), note);
    ELEMENT(Button, mExecBtnPi, text("common_ok"));
    ELEMENT(Button, mCancelBtnPi, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& target = mBuilder->mTargetWearData;

        // Without materials, the window shows the gear itself, and what one more level would add.
        Wears materials = mBuilder->mMaterialWearDatas ? mBuilder->mMaterialWearDatas : Wears{target};
        FillSlots(mView->mMaterials->mWearDetailShieldPis, materials,
            [](WearDetailShield& card, ClWearData& wear) { ShowUntappable(card, &wear); });

        int newLevel = target->improveLv + materials.size();  // each piece adds a level
        FillSlots(mView->mBuffInfoList, target->buffDataList,
            unbound([target, newLevel](BuffInfo& row, PlayStyleBuffData& buff, int index) {
                row.mBuffIconPi->Set(buff);
                row.mBuffIconPi->SetOnClick({});  // a tap explains nothing here
                auto improved = GetPlayerSkillBase(target->GetWearBonusSkillList().get(index), newLevel);
                row.mArrow->SetActive(bool(improved));
                if (!improved) return;  // the gear has no such level
                int bonus = improved->eff_val12;
                row.mAfterText->SetText(Format::text("{0}", bonus));
                row.mDiffText->SetText(
                    Emphasized(Format::text("{0}{1}", T("wear_improve_confirm_buff_plus"), bonus - buff.mValue)));
            }));

        mView->mExecBtnPi->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mExecBtnCb); });
        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
    }
};

// ---- Looks

void BuffInfo::Dress() {
    using namespace engine::kit;
    row(plate(node(), kNavy), {.left = 6, .right = 16, .y = 6});
    put(node(), mBuffIconPi, mArrow, mAfterText, mDiffText);
    room(*mBuffIconPi.node(), {.width = 1, .growX = 1});
    Shared::Change::PaintArrow(*mArrow.node());
    sized(mArrow, 44, 44);
    say(mAfterText, 32, kGold);
    sized(mAfterText, 64, 44);
    say(mDiffText, 26, kBoostOnDark);
    sized(mDiffText, 56, 44);
}

SCREEN("Prefabs/AthleteDevelopment/win_accessory_improvement_detail")

}  // namespace
}  // namespace Palvo::Scenes::Wear::Improve::Confirm
