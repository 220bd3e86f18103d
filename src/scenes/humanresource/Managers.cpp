/*
 * Turns the server's managers and offers into the data that cards show, and holds the steps which
 * the manager screens share. LoadOwned picks a request by display mode and hands its reply to the
 * caller; the conversions leave out managers without master data. For a signing, ConfirmContract
 * looks up the offer and opens the confirmation window. The name of the signed manager may then
 * wait in the list's builder until WelcomeManager takes it.
 */
#include "scenes/humanresource/Managers.h"

#include "api/EventNurture.h"
#include "api/HumanRsrc.h"
#include "api/MasterCoach.h"
#include "api/MatchSpNational.h"
#include "api/PvPChampionship.h"
#include "api/Staff.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/ReplyModel.h"
#include "model/open/Sort.h"
#include "model/squad/DisplayModes.h"

namespace Palvo::Scenes::Staff {

using namespace HttpRequest;

// Only the default request uses preScene; the two event squads ignore it.
static Ref<RORUR::Http::Request> listRequest(OrganizationTop::DisplayMode mode, int preScene) {
    switch (RulesOf(mode).squad) {
        case OrganizationTop::Squad::Final: return PvPChampionship::PvPCSFinalTeamHCListRequest::Create();
        case OrganizationTop::Squad::Nurture: return EventNurture::EventNurtureTeamHeadcoachListRequest::Create();
        default: return Team::TeamHeadcoachListRequest::Create(preScene);
    }
}

void LoadOwned(Palvo::Scene::Base& scene, OrganizationTop::DisplayMode mode, int preScene, const Callback<Ref<Owned>>& loaded) {
    // The callback is copied into the job, as the reply comes after this method has returned.
    // Whichever request was sent, its reply is read as Owned, and it is applied before the caller
    // sees it.
    scene.AddJob(listRequest(mode, preScene), [loaded](auto reply) {
        ApplyReply(*reply);
        loaded(ReplyAs<Owned>(reply));
    });
}

// Managers whom the master data don't know can't be shown.
static Array<Manager> known(const Array<Manager>& managers) {
    // The result can be shorter than the input, so positions in the two don't match; OfferOf
    // therefore searches by id.
    return managers.where([](auto& manager) { return bool(manager->ManagerBase); });
}

Array<Manager> ManagersOf(const Array<Ref<SSvHeadcoach>>& headcoaches) {
    return known(headcoaches.map([](auto& headcoach) { return New<ClManagerData>(headcoach); }));
}

Array<Manager> ManagersOf(const Offers& offers) {
    return known(offers.map([](auto& offer) { return New<ClManagerData>(offer); }));
}

// Takes only the id from each offer, with an empty Assistant. Callers who need the terms must keep
// the offers and ask OfferOf.
Array<Manager> PlainManagersOf(const Offers& offers) {
    return known(offers.map([](auto& offer) { return New<ClManagerData>(offer->headcoach_id, ClManagerData::Assistant()); }));
}

// Null if there is no offer for him, as for candidates of the national team, whose screen holds no
// offers.
Ref<HumanRsrc::SSvOfferHeadcoach> OfferOf(const Offers& offers, const Manager& manager) {
    auto* offer = offers.find([&](auto& one) { return one->headcoach_id == manager->ManagerId; });
    return offer ? *offer : nullptr;
}

// Terms without a card side of their own fall back to the face.
static ManagerDetailShield::DisplayMode GetManagerDispMode(SortFilterManager::SortTerm term) {
    using Term = SortFilterManager::SortTerm;
    switch (term) {
        case Term::Formation: return ManagerDetailShield::Formation;
        case Term::Tactic: return ManagerDetailShield::Tactics;
        case Term::Country: return ManagerDetailShield::NationalFlag;
        case Term::ACLv: return ManagerDetailShield::AssistantCoach;
        default: return ManagerDetailShield::Face;
    }
}

void SortManagers(SortFilterManager::Mode mode, const Callback<ManagerDetailShield::DisplayMode>& sorted) {
    auto window = New<SortWindow::Builder>();
    window->mList = mode;
    window->mCloseCb = unbound([sorted](const SortWindow::CloseBuilder& chosen) {
        sorted(GetManagerDispMode(SortFilterManager::SortTerm(chosen.mSortTerm)));
    });
    window->AddScene();
}

// The offers must include one for this manager, since the window reads its cost as soon as it
// shows.
void ConfirmContract(const Manager& manager, const Offers& offers) {
    auto window = New<ManagerConfirmation::Builder>();
    window->mManagerData = manager;
    window->mOfferManager = OfferOf(offers, manager);
    window->AddScene();
}

void WelcomeManager(ManagerOffers& list) {
    // Taking the name also empties it, so he is welcomed once and not at each return to the list.
    String name = std::exchange(list.mSignedName, {});
    if (name) Palvo::Scene::Base::QuickDialog(T("manager_contract_joined_the_club_dialog", name));
}

// The manager is taken by value, because the routine pauses for the dialog and the server and must
// not depend on the caller's reference. If the user declines, nothing is sent; the team page opens
// only after the server has answered.
Routine OfferNationalTeam(Palvo::Scene::Base& scene, Manager manager) {
    if (!co_await scene.Confirm(T("sp_national_manager_confirm", manager->ManagerBase->name))) co_return;
    co_await scene.Job(MatchSpNational::MatchSpNationalHeadcoachSetRequest::Create(manager->ManagerId));
    auto team = New<OrganizationTop::Builder>();
    team->mSceneMode = Shared::Match::SceneMode::SpNationalLeague;
    team->mMode = OrganizationTop::DisplayMode::SpNationalFirst;
    team->ChangeScene();
}

// ---- Looks

Node& ManagersView::DressPage() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());
    put(titleLine(all, mWinTitleTxt), mSortBtn, mSwitchBtn);
    // Equal width and minimum, with no growth, keep the button's size whatever the title's length.
    room(*mSortBtn.node(), {.width = 150, .height = 68, .minWidth = 150, .minHeight = 68, .growX = 0});
    room(*mSwitchBtn.node(), {.width = 200, .height = 68, .minWidth = 200, .minHeight = 68, .growX = 0});
    return all;
}

}  // namespace Palvo::Scenes::Staff
