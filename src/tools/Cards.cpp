// Cards of all that the local server has, in every mode and state.
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "api/Staff.h"
#include "api/Team.h"
#include "model/BaseData.h"
#include "model/ClManagerData.h"
#include "model/ClWearData.h"
#include "model/open/Page.h"
#include "shell/scene/Screen.h"
#include "widgets/cards/ManagerDetailShield.h"
#include "widgets/cards/PlayerDetailShield.h"
#include "widgets/cards/WearDetailShield.h"

using namespace Palvo::HttpRequest;
using PALVO::Server::Define::GameDef;
using Palvo::BaseData, Palvo::ClManagerData, Palvo::ClWearData;

namespace {

// Shows the players, managers and kits of the local server as cards, one kind at a time, beside
// one large player card. Show() wires the two buttons and asks for the team's players; the reply
// reaches ShowAll(), which varies the players, builds managers and wears from the master data and
// hands each list its filler. After that, a button or a tap on a player's card only changes mKind,
// mMode or mChosen and calls Refresh(), which draws everything from these three. mMode counts on
// without wrapping, so whoever reads it must take it modulo the number of modes of its own kind.
constexpr int kPlayerModes = 12, kManagerModes = 5, kWearModes = 3;  // how many DisplayModes each kind of card has

struct Builder : Page<"cards"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("cards_title"));
    ELEMENT(PlayerDetailShield, mLargeCard);
    ELEMENT(List<PlayerDetailShield>, mPlayers, columns(4), icon("user"));
    ELEMENT(List<ManagerDetailShield>, mManagers, columns(4), icon("user"));
    ELEMENT(List<WearDetailShield>, mWears, columns(4), icon("suitcase"));
    ELEMENT(Button, mKindBtn, text("cards_kind"));
    ELEMENT(Button, mModeBtn, text("cards_mode"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mModeBtn->onClick = bind(this, [this] {
            ++mMode;
            Refresh();
        });
        // Another kind begins with its first mode again, wherever the last one had got to.
        mView->mKindBtn->onClick = bind(this, [this] {
            mKind = (mKind + 1) % kKinds;
            mMode = 0;
            Refresh();
        });
        AddIndependentJob(Team::TeamPlayerListRequest::Create(), [this](auto reply) { ShowAll(reply->player_detail_list); });
    }

    void ShowAll(const Array<Ref<SSvPlayerDetail>>& players) {
        // This changes the objects of the reply themselves. It comes before the list and the large
        // card get them, so both show the altered state.
        for (int i = 0; i < players.size(); ++i) Vary(*players[i], i);

        Array<Ref<ClManagerData>> managers(0);
        for (auto& [id, _] : BaseData::Headcoach()) {
            auto assistant = New<SSvAssistantDetail>();
            // The size is read before the manager is added, so levels run 0, 1, 2 and so on: the
            // third manager gets 2.
            assistant->ac_lv = managers.size();  // each has another level
            managers.add(New<ClManagerData>(id, assistant));
        }

        Array<Ref<ClWearData>> wears(0);
        for (auto& [id, _] : BaseData::Wear()) {
            constexpr int kBonus = 1;
            int uniqueId = wears.size() + 1;
            int level = wears.size() % 4;
            // The four numbers are told apart by their position alone. Unique ids count from 1
            // while levels go round from 0 to 3, so the fifth wear has unique id 5 and level 0.
            wears.add(New<ClWearData>(Array<int>{uniqueId, id, level, kBonus}));
        }

        mView->mPlayers.Show(players, bind(this, &Scene::FillPlayer));
        mView->mManagers.Show(managers, bind(this, &Scene::FillManager));
        mView->mWears.Show(wears, bind(this, &Scene::FillWear));
        mView->mLargeCard->PopulateData(players[0]);
        Refresh();
    }

    // Only the list of the current kind is visible, but all three are refreshed. The large card
    // stays in sight for every kind and follows the player modes: at mMode 7 it has mode 7,
    // managers have 7 % 5 = 2 and wears 7 % 3 = 1.
    void Refresh() {
        mView->mPlayers->SetActive(mKind == Players);
        mView->mManagers->SetActive(mKind == Managers);
        mView->mWears->SetActive(mKind == Wears);
        mView->mPlayers->Refresh();
        mView->mManagers->Refresh();
        mView->mWears->Refresh();
        mView->mLargeCard->ChangeMode(PlayerDetailShield::DisplayMode(mMode % kPlayerModes));
    }

    // Gives each player another state: injured, on loan, suspended and so on. FillPlayer() adds those that only a card has.
    static void Vary(SSvPlayerDetail& player, int i) {
        // Made for every player, but only the one at index 1 receives it. Indices 0, 8, 10 and 12
        // are left as the server sent them; FillPlayer() marks the last three on their cards.
        auto bonus = New<SSvBonusRate>();
        bonus->rate = 20;
        bonus->img = "event_emblem_l20000001";

        if (i == 1) {
            player.f_lock = 1;
            player.bonus = {bonus};
        }
        if (i == 2) {
            player.inj_week = 3;
            player.sus_match = 1;
        }
        if (i == 3) player.is_loan = 1;
        if (i == 4) player.club = 0;  // he has no club
        if (i == 5) {
            player.y_card = 1;
            player.evol_cnt = 1;
        }
        if (i == 6) {
            player.lb_cnt = 2;
            player.d_type = GameDef::PLAYER_DATA_TYPE_TRAINING;
        }
        if (i == 7) player.r_card = 1;
        if (i == 9) player.rarity = GameDef::RARITY_UR;
        if (i == 11) player.d_type = GameDef::PLAYER_DATA_TYPE_EDIT;
    }

    void FillPlayer(PlayerDetailShield& card, SSvPlayerDetail& player, int i) {
        PlayerDetailShield::ExtraInfo extra;
        if (i == 6) extra.mScModeActPt = 3;     // the matches that he has left
        // At mMode 11 the large card has mode 11 and these have (11 + 2) % 12 = 1.
        int mode = (mMode + 2) % kPlayerModes;  // another one than on the large card
        card.PopulateData(Ref<SSvPlayerDetail>(&player), PlayerDetailShield::DisplayMode(mode), extra);

        // These four are set on every card, with false for the others too. So after a tap the card
        // chosen before loses its cursor.
        card.SetIsNew(i == 4);
        card.SetBadgeActive(i == 9);
        card.SetCursor(i == mChosen);
        card.SetBlockRay(i == 10);
        if (i == 8) card.SetCoverLabel(PlayerDetailShield::Label::isOrganized);
        if (i == 12) card.SetCoverLabel(PlayerDetailShield::Label::isRental);
        // The index is captured by value, because the tap comes long after this call has ended.
        card.mOnClick = bind(this, [this, i] {
            mChosen = i;
            Refresh();
        });
    }

    void FillManager(ManagerDetailShield& card, ClManagerData& manager) {
        card.PopulateData(Ref<ClManagerData>(&manager), ManagerDetailShield::DisplayMode(mMode % kManagerModes));
    }

    void FillWear(WearDetailShield& card, ClWearData& wear, int i) {
        card.PopulateData(Ref<ClWearData>(&wear), WearDetailShield::DisplayMode(mMode % kWearModes));
        if (i == 1) card.SetEquipCover();
        if (i == 2) card.SetNameCover("佐伯", GameDef::POS_ID_MF);
        if (i == 3) card.SetRemoveCover();
    }

    // kKinds must stay last, as it is the number of kinds that the kind button wraps at. A new
    // kind also needs its list and a line in Refresh().
    enum { Players, Managers, Wears, kKinds };
    int mKind = Players, mMode = 0, mChosen = 0;
};

SCREEN("Tools/cards", .top = Header::NoTop, .footer = false)

}  // namespace
