#pragma once

#include "model/open/HumanResource.h"
#include "shell/scene/Screen.h"
#include "ui/Buttons.h"
#include "widgets/cards/ManagerDetailShield.h"

namespace Palvo::HttpRequest::Team {
struct TeamHeadcoachListResponse;
}

// What the screens of managers do alike.
namespace Palvo::Scenes::Staff {

using Manager = Ref<ClManagerData>;
using Offers = Array<Ref<HttpRequest::HumanRsrc::SSvOfferHeadcoach>>;
using Owned = HttpRequest::Team::TeamHeadcoachListResponse;

// A page with a list of managers below its title, and the buttons that sort and turn their cards.
struct ManagersView : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mWinTitleTxt, text("player_list_manager_list_win_ttl"));
    ELEMENT(ToggleNoReactIsOn, mSortBtn, text("player_list_sort_btn"));
    ELEMENT(Button, mSwitchBtn, text("player_list_switch_btn"));

protected:
    Node& DressPage();  // returns the column of the page, which has the line of the title in it
};

// Loads the managers who can lead the decks of this mode, before the screen opens.
void LoadOwned(Palvo::Scene::Base& scene, OrganizationTop::DisplayMode mode, int preScene, const Callback<Ref<Owned>>& loaded);
Array<Manager> ManagersOf(const Array<Ref<HttpRequest::SSvHeadcoach>>& headcoaches);
Array<Manager> ManagersOf(const Offers& offers);
Array<Manager> PlainManagersOf(const Offers& offers);  // with what the master data say of them, and nothing from the offers
// The first offer of this manager, or none.
Ref<HttpRequest::HumanRsrc::SSvOfferHeadcoach> OfferOf(const Offers& offers, const Manager& manager);

// `sorted` gets what the cards should show for the chosen order.
void SortManagers(SortFilterManager::Mode mode, const Callback<ManagerDetailShield::DisplayMode>& sorted);

void ConfirmContract(const Manager& manager, const Offers& offers);  // opens the window that asks before he is signed
void WelcomeManager(ManagerOffers& list);  // says that a manager has joined, if the story of his signing has just been told
// Asks whether he shall lead the national team, and then opens its line-up.
Routine OfferNationalTeam(Palvo::Scene::Base& scene, Manager manager);

}  // namespace Palvo::Scenes::Staff
