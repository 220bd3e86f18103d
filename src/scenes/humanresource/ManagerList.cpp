// The managers whom the club has.
#include "widgets/ManagerList.h"

#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/open/Details.h"
#include "model/sort/GetSortList.h"
#include "scenes/humanresource/Managers.h"
#include "scenes/humanresource/Staff.h"

namespace Palvo::Scenes::ManagerList {
namespace {

// Title, sort button and switch button come from ManagersView; only the list is added here.
struct View : Staff::ManagersView {
    ELEMENT(PlayerList::ManagerList, mManagerList);
    void Dress() override { engine::kit::put(DressPage(), mManagerList); }
};

// Load fetches the club's managers into mOwned, and the list is built from there, at first and
// after each sorting, without asking the server again.
class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        settings.tab = Header::Facilities(mBuilder->mHeaderFacility);
    }

    void Load() override {
        Staff::LoadOffice(*this, mBuilder->flg_StarChallenge);
        constexpr int kBeforeNoMatch = 0;
        // The display mode decides which request is sent; the 0 only matters for the ordinary
        // team's list, as the others take no such argument.
        Staff::LoadOwned(
            *this, mBuilder->mOrgTopDispMode, kBeforeNoMatch, bind(this, [this](Ref<Staff::Owned> owned) { mOwned = owned; }));
    }

    void Show() override {
        mView->mSortBtn->SetOnClick(
            bind(this, [this] { Staff::SortManagers(mBuilder->mSortFilterModeForManager, bind(this, &Scene::Sorted)); }));
        mView->mSwitchBtn->onClick = bind(this, [this] {
            constexpr bool kAlsoAsAssistants = true;  // a manager of the club may be an assistant, too
            mView->mManagerList->NextDispMode(kAlsoAsAssistants);
        });
        // The list is filled before Keep, so that there are cards to go back to.
        PopulateManagerList();
        mView->mManagerList->Keep(mBuilder->mPlace);  // goes to where the list was left
    }

    void PopulateManagerList() {
        auto mode = mBuilder->mSortFilterModeForManager;
        mView->mManagerList->PopulateList(GetSortList(Staff::ManagersOf(mOwned->hc_list), mode), mOwned->hc_id,
            [](const Staff::Manager& manager) { Open::Detail(manager); });
        // Lights the button if a filter is set, without setting off its click handler, which would
        // open the sort window.
        mView->mSortBtn->SetIsOnWithoutNotify(WasSetFilter(mode));
    }

    // Called when the sort window closes. The cards then turn to the side that fits the chosen
    // term: sorting by tactic shows tactics.
    void Sorted(ManagerDetailShield::DisplayMode mode) {
        PopulateManagerList();
        mView->mManagerList->DispModeSet(mode);
    }

    // Must have arrived before Show, since PopulateManagerList reads it unchecked.
    Ref<Staff::Owned> mOwned;
};

SCREEN("Prefabs/ManagerList/manager_list")

}  // namespace
}  // namespace Palvo::Scenes::ManagerList
