// One of the user's players is chosen: for a role, to be taken off in a game plan, or to come into the deck.
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Views.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/open/Development.h"
#include "model/open/Strategy.h"
#include "model/squad/DeckCall.h"
#include "scenes/organization/DeckEdits.h"
#include "scenes/organization/OrganizationTop.h"
#include "scenes/organization/PickerView.h"

namespace Palvo::Scenes::OrganizationPlayerList {
namespace {

using namespace HttpRequest;
using namespace Organization;
using OrganizationTop::DisplayMode;
using PALVO::Server::Define::GameDef;
using Player = PickerView::Player;

// SetRole() brings the deck's list of roles to this length before it sends it, so mRoleIdx has to
// lie between 1 and 5.
constexpr int kRoles = 5;

// The list comes from PickerView. This adds the panel at the top, which Preview() fills with the
// player who is selected.
struct View : PickerView {
    ELEMENT(MiniDetail, mPanel, top, tall(116));
};

// One screen serves four purposes: the builder's mode decides which players are listed, how they
// are sorted and what the first entry of the menu does. What has to outlast the scene, such as the
// tab, the snapshot and the stale flag, is kept in the builder.
class Scene : public Screen<Builder, View> {
    OrganizationModel& model() const { return *mBuilder->mModel; }
    // In these two modes somebody is picked from the line-up itself. In the other two the players
    // outside it are listed.
    bool listsStarters() const { return mBuilder->mMode == Mode::StamenFrmRole || mBuilder->mMode == Mode::StamenFromPlan; }
    // Whether players are called up for the national team.
    bool isCallUp() const { return !listsStarters() && model().mDisplayMode == DisplayMode::SpNationalFirst; }
    // Besides the training entry, this decides whether new players are marked and which page
    // OpenPlayer() opens.
    bool isTrainingBtnAvailable() const { return !listsStarters() && !isCallUp(); }

    // Loads the players again only if one of them was changed on the page that OpenPlayer()
    // opened. The flag is cleared as it is read, so one change doesn't cause a second request on
    // the next visit.
    void Load() override {
        SetSceneBG(GetSceneBg(model()));
        bool wasStale = std::exchange(mBuilder->mIsStale, false);
        if (!wasStale || !mBuilder->mOrgTopBuilder) return;
        AddJob(OrganizationTop::OrgTopRequests(*mBuilder->mOrgTopBuilder, OrganizationTop::kAllPlayers), [this](auto reply) {
            auto seen = model().m_newUid_read_dict;  // UpdateModel() forgets which new players the user has seen
            model().UpdateModel(reply, model().mDisplayMode);
            for (auto& [uid, isSeen] : model().m_newUid_read_dict) isSeen = seen.get(uid);
        });
    }

    // Sets the callbacks first and hands the options to mView->Show() last, so that everything is
    // in place when the list is first filled.
    void Show() override {
        // When the user goes back to the game plans, that page is made anew from its builder. It then opens at the plan for which he
        // has come here.
        if (auto* wayBack = BuilderFromPreviousScene<GamePlan::Builder>()) wayBack->mSelectPlanType = mBuilder->mGamePlanType;

        mView->mMenuOf = [this](const Player& player) { return MenuOf(player); };
        mView->mOnSelect = bind(this, &Scene::Preview);
        // Listing and sorting share one handler, so the counter is set anew after either of them.
        mView->mOnListed = mView->mOnSorted = bind(this, [this] {
            using Type = Shared::OrganizationPlayerListType;
            mView->SetCount(listsStarters() ? Type::Stamen : Type::Reserve, model().Data->reserve_max);
        });

        // The panel tells the same of its player as the cards in the list do.
        mView->mOnSwitched = bind(mView->mPanel.get(), &MiniDetail::ShowAs);
        // Called once by hand, so that the panel starts in the display that the snapshot remembers
        // and not only after the first switch.
        mView->mOnSwitched(mBuilder->mSnapshot->mDispMode);
        constexpr auto kNobody = nullptr;
        // Until somebody is selected, the panel asks for a choice.
        Preview(kNobody);

        mView->Show({.model = mBuilder->mModel,
            .tabs = Tabs(),
            .firstTab = firstTab(),
            .sortMode = GetSortFilterMode(),
            .place = mBuilder->mSnapshot,
            .marksNew = isTrainingBtnAvailable()});
    }

    PickerView::Tabs Tabs() const {
        bool starters = listsStarters();
        bool bench = false;
        bool reserve = !starters;
        // The flags say which ordinary tabs can be opened. For a role they are true, false, false;
        // for a player to add, false, false, true.
        if (!isCallUp()) return PickerView::OrdinaryTabs(starters, bench, reserve);

        return {{{"sp_national_org_player_list_nonselect", PickerView::NonSelected},
            {"sp_national_org_player_list_myclub", PickerView::MyTeam},
            {.label = "sp_national_org_player_list_follow", .group = PickerView::Follow, .isOpen = false}}};
    }

    int firstTab() const {
        // OnNextScene() has stored this tab, so the user comes back to the one he left.
        if (isCallUp()) return mBuilder->mTab;
        return listsStarters() ? PickerView::Stamen : PickerView::Reserve;  // the only tab that can be opened
    }

    // The order of the checks matters. The role comes first, because it ignores the kind of team;
    // the call-up comes before the general case for reserves, which would otherwise catch it.
    SortFilter::Mode GetSortFilterMode() const {
        using enum SortFilter::Mode;
        bool isStar = IsStarChallengeMode(model().mDisplayMode);
        if (mBuilder->mMode == Mode::StamenFrmRole) return Org_StamenFromPlan;  // the same for every kind of team
        if (isCallUp()) return Org_SpNationalReserve;
        if (!listsStarters()) return isStar ? Org_StarChallenge_Reserve : Org_Reserve;
        if (IsIntlcMode(model().mDisplayMode)) return Org_SpNational_StamenFromPlan;
        return isStar ? Org_StarChallenge_StamenFromPlan : Org_StamenFromPlan;
    }

    // Takes null for nobody, and then shows the prompt in place of a player.
    void Preview(const Player& player) {
        if (!player) return mView->mPanel->SetEmpty(T("organization_player_list_select_no_player"));
        mView->mPanel->SetPlayer(player, model().ActiveDeck()->formation_id, Field::ExtraOf(model(), player));
    }

    PickerView::Menu MenuOf(const Player& player) {
        // One row for each Mode, in their order.
        constexpr struct {
            const char* label;
            void (Scene::*action)(const Player&);
        } kChoices[] = {
            {"organization_player_list_dicision", &Scene::SetRole},
            {"organization_player_list_change", &Scene::SwapIn},
            {"organization_player_list_change", &Scene::TakeOff},
            {"organization_player_list_add", &Scene::Add},
        };
        // The mode's number is the index. A mode put in the middle of the enum needs its row at
        // the same place, or the later ones would run the wrong action.
        auto& choice = kChoices[int(mBuilder->mMode)];

        bool isRented = mView->IsRented(player);
        bool canTrain = isTrainingBtnAvailable();
        // A lock on training as a whole goes before the player's own: his message is read only if
        // the first one is empty.
        String lock = canTrain ? Context::GetLockMes(GameDef::MENU_LOCK_TYPE_TEAM_GROW) : String("");
        if (canTrain && lock.empty() && player->f_lock_enha == 1) lock = player->f_lock_enha_msg;

        // The action is copied into the callback, since the table is local and gone by the time
        // the user taps.
        Callback<> choose = bind(this, [this, player, action = choice.action] { (this->*action)(player); });
        Callback<> open = bind(this, [this, player] { OpenPlayer(player); });

        // Where players can be trained, both entries open the page for that, which isn't for players on loan.
        bool canOpen = !canTrain || !isRented;

        // A player on loan can't be chosen in any mode. During a call-up his information still
        // opens, because canTrain is false there and so canOpen is true.
        PickerView::Menu menu = {{.label = T(choice.label), .click = choose, .isOpen = !isRented}};
        if (canTrain)
            menu.add({.label = T("organization_player_list_training"), .click = open, .isOpen = !isRented, .lock = lock});
        menu.add({.label = T("organization_player_list_info"), .click = open, .isOpen = canOpen, .lock = lock});
        return menu;
    }

    // ---- What he is chosen for

    void SetRole(const Player& player) {
        auto deck = model().ActiveDeck();
        // Works on a copy, so the model keeps the old roles until the server has answered.
        auto roles = deck->rolls.copy();
        roles.resize(kRoles);
        // The last role brings experience, which nobody gains in a national team.
        if (model().mDisplayMode == DisplayMode::SpNationalFirst || model().mDisplayMode == DisplayMode::SpNational)
            roles[kRoles - 1] = 0;
        // Roles count from 1 and the array from 0: role 3 is written to roles[2].
        roles[mBuilder->mRoleIdx - 1] = player->uniq_id;
        AddIndependentJob(DeckCall<Team::TeamRollSetRequest>(model().mDisplayMode, {.deck_idx = deck->deck_idx, .r_ids = roles}),
            [this](auto reply) {
                // The model takes the reply before the screen closes, so the screen behind it
                // finds the new roles.
                model().SetResponse(reply);
                Close();
            });
    }

    // Makes the first half of a substitution. It is tried on a copy of the plan, and nothing is
    // sent yet.
    void TakeOff(const Player& player) {
        auto plan = CopyOfGamePlan(model(), mBuilder->mGamePlanType);
        constexpr int64_t kNobodyYet = 0;  // who comes on is chosen next
        SetSubstitution(plan, mBuilder->mGamePlanIdx, player->uniq_id, kNobodyYet);
        // Checked now, so that the user doesn't choose a second player for a change that can't be
        // made.
        if (!ValidateChanges(plan)) return QuickDialog(T("gameplan_invalid_request"));

        // The copy of the plan isn't passed on. The next list gets the player, the plan and the
        // place in it, and has to make the substitution from these.
        auto list = New<OrganizationReplacePlayerList::Builder>();
        list->mMode = OrganizationReplacePlayerList::DisplayMode::Bench_GamePlan;
        list->mModel = mBuilder->mModel;
        list->mPlayerDetail = player;
        list->mGamePlanType = mBuilder->mGamePlanType;
        list->mGamePlanIdx = mBuilder->mGamePlanIdx;
        list->mPreSceneNum = mBuilder->mPreSceneNum;
        list->ChangeScene();
    }

    void Add(const Player& player) { SendMemberAdded(*this, mBuilder->mModel, player->uniq_id); }

    // Opens the organisation screen for the user to tap the player who makes room. Its own mode is
    // then the swap, so the kind of team travels separately in mBaseOrgTopMode.
    void SwapIn(const Player& player) {
        auto team = New<OrganizationTop::Builder>();
        team->mMode = DisplayMode::SwapWzReservePlayer;
        team->mSceneMode = model().mSceneMode;
        team->mReservePlayerData = New<OrganizationTop::ReservePlayerData>();
        team->mReservePlayerData->mPlayerDetail = player;
        team->mReservePlayerData->mModel = mBuilder->mModel;
        team->mReservePlayerData->mBaseOrgTopMode = model().mDisplayMode;
        team->ChangeScene();
    }

    void OpenPlayer(const Player& player) {
        auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
        bool isPlayer = player->uniq_id >= 0;  // free places have negative ids
        // With the plain builder the page only shows the player. The one for growth is used where
        // training is offered, and not for a free place such as id -1.
        if (isTrainingBtnAvailable() && isPlayer) {
            auto growth = New<AthleteDevelopmentTop2pt2::AthleteDevBuilder>();
            if (auto& team = mBuilder->mOrgTopBuilder)
                growth->mPreScene = GetPreSceneNumByDispMode(team->mSceneMode, team->mMode);
            hub = growth;
        }
        // Holds the builder and not the scene, which may be gone when the player changes. Load()
        // reads the flag on the way back.
        hub->mOnChanged = unbound([builder = mBuilder] { builder->mIsStale = true; });
        mView->OpenPlayer(hub, player);
    }

    // The tab is stored before the base class goes on, while the view can still be asked. There
    // may be no view yet.
    void OnNextScene() override {
        if (mView) mBuilder->mTab = mView->selectTab();
        Screen::OnNextScene();
    }

    // The view gets the base class's step as a callback, so it can finish its own work before the
    // screen is left.
    void OnBack2PreviousScene() override {
        mView->Leave(*this, bind(this, [this] { Screen::OnBack2PreviousScene(); }));
    }
};

SCREEN("Prefabs/SpecialMatch/specialmatch_player_list", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::OrganizationPlayerList
