// Tells of a manager's ability that consists of several.
#include "model/open/Development.h"

#include "api/MasterCoach.h"
#include "model/ext/Lookups.h"
#include "model/ext/Policy.h"
#include "shell/scene/Screen.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::AthleteDevEssenceAbilityDetails {
namespace {

using namespace HttpRequest;

struct AbilityCellData : Component {
    ELEMENT(Label, mTitleText, heading);
    ELEMENT(Label, mInfoText);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("common_ability"));
    ELEMENT(Shared::Ability, mAbility);
    ELEMENT(Template<AbilityCellData>, mAbilityCellData);
    ELEMENT(Button, mBtnBack, text("common_back"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& essence = mBuilder->mManagerAbility;
        mView->mBtnBack->onClick = bind(this, &Scene::Close);
        mView->mAbility->SetActive(bool(essence));
        // Without an ability the window still has its title and the back button, which is why that
        // button is bound before this return.
        if (!essence) return;
        mView->mAbility->SetManager(essence, mBuilder->mManagerId);
        mView->mAbility->SetOnClick({});  // a tap would open this window again

        // The ability stands for a group. Each member names an ability by its number, and that one
        // gets a cell with its name and text, in the order of the group.
        for (auto& member : GetManagerAbilityGroupBaseFromId(mBuilder->mManagerId, essence->ability_id)) {
            auto ability = GetManagerAbilityBaseFromId(member->headcoach_ability_ability_id);
            // A member whose ability isn't found is passed over before Clone, so no blank cell is
            // left in the list.
            if (!ability) continue;
            auto* cell = mView->mAbilityCellData.Clone();
            cell->mTitleText->SetText(ability->name);
            cell->mInfoText->SetText(ability->info);
        }
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_special_details_essence")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevEssenceAbilityDetails
