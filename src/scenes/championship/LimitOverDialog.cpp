// Why a deck may not play in the user's division.
#include "scenes/championship/Divisions.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::LimitOverDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mCautionTxt, heading);
    ELEMENT(DivisionInfo, mDivisionInfo);
    ELEMENT(SquadLimits, mSquad);
    ELEMENT(Button, mCloseBtnPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The caption is replaced only when there is limit info and mIsTrovexExtend is off;
        // otherwise the label keeps the text it had.
        bool hasCaution = mBuilder->mLimitOverInfo && !mBuilder->mIsTrovexExtend;
        if (hasCaution) mView->mCautionTxt->SetText(mBuilder->mLimitOverInfo->title);
        mView->mDivisionInfo->Set(mBuilder->mDivisionInfo);
        // The limit info is passed on unchecked, so it may be null here, and it goes along even
        // when its title was kept out of the caption.
        mView->mSquad->Show(mBuilder->mIsTrovexExtend, mBuilder->mSquad, mBuilder->mLimitOverInfo);
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/MatchPvP/win_trovex_limit_over")

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::LimitOverDialog
