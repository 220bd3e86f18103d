// Lists the skills that a player has.
#include "model/open/Inheritance.h"

#include "api/Player.h"
#include "shell/scene/Screen.h"
#include "widgets/PlayerPanels.h"

namespace Palvo::Scenes::AthleteDevSkillPossession {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("skill_inheritance_possession_title"));
    ELEMENT(PlayerDetailTop::PanelSkill, mPanelSkill);
    ELEMENT(Button, mBtnDenial, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The panel is filled from the detail that the builder carries, and this is dereferenced
        // at once, so whoever opens the window must have set mDetail. Nothing is loaded here: the
        // skills shown are those in that detail.
        mView->mPanelSkill->Set(*mBuilder->mDetail);
        mView->mBtnDenial->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_skill_Possession")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevSkillPossession
