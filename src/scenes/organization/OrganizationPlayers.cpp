// What the organisation screen does with one player: his menu, the lists, and the bench window.
#include "api/ByMode.h"
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Views.h"
#include "model/ApplyReply.h"
#include "model/ext/Cards.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/open/Development.h"
#include "model/open/Dialog.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "model/squad/TempDeck.h"
#include "scenes/organization/DeckEdits.h"
#include "scenes/organization/OrganizationTop.h"

namespace Palvo::Scenes::OrganizationTop {

using namespace HttpRequest;
using namespace Organization;
using enum DisplayMode;

// Connects the line-up, the field and the input with this screen. The input comes last, since it
// is built from the line-up and from parts of the view.
void Scene::ListenToPlayers() {
    auto& lineUp = *mLineUp;
    lineUp.mOnClickContextMenuChange = bind(this, &Scene::OnClickContextMenuChange);
    lineUp.mOnClickContextMenuTrain = bind(this, &Scene::OnClickContextMenuTrain);
    lineUp.mOnClickContextMenuDetail = bind(this, [this](const Card& player) { OpenPlayer(player, rules().has(Growth)); });
    lineUp.mOnClickContextMenuHeal = bind(this, [this](const Card& player) { mView->StartRoutine(Heal(player)); });
    lineUp.mOnLongPressPlayer = bind(this, [this](const Card& player) { OpenPlayer(player, !kCanGrow); });  // only to look at him
    // Each change of members redraws the screen without the falling icons. The flag is what
    // CoGuideFormPlayerChange() waits for.
    lineUp.mOnMemberChanged = bind(this, [this] {
        mTutoIsPlayerChanged = true;
        RefreshView(!kIconsFallIn);
    });

    Field& field = *mView->mField;
    // Opened from the field, the window starts with no player selected.
    field.mOpenBenchWindow = bind(this, [this] {
        const Card nobody = nullptr;
        OpenBenchWindow(nobody);
    });
    field.mBenchMoveBtnDel = bind(this, [this] { ShowMarks(mLineUp->contents()); });  // for the players on the bench's other page
    // The hint for the bench window shows only on the ordinary screen while its guide is still to
    // come. OpenBenchWindow() passes the callback that takes it away.
    field.SetBenchWindowTuto(mBuilder->mMode == OrgTop && mModel->HasGameGuide(BenchWindow::Builder::kSceneId));

    mInput = New<PitchInput>(mLineUp, PitchInput::Parts{&field, mView->mSelectMenu.get(), mView->mPanels.get()});
    // Both callbacks are set before Listen(), so that no drag or tap arrives while they are
    // missing.
    mInput->mOnCompare =
        bind(this, [this](const EvaluateGraph* graph, int score) { mView->mInfoButtons->mDeckInfo->CompareRader(graph, score); });
    mInput->mEnableBtns = bind(mView.get(), &View::EnableBtns);
    mInput->Listen();
}

// ---- Another player in his place

static OrganizationReplacePlayerList::DisplayMode candidatesFor(DisplayMode mode, const LineUp::Card& player) {
    using List = OrganizationReplacePlayerList::DisplayMode;
    // In a call-up, the list offers the other side of the team: for a player on the field the
    // bench, for one on the bench the starters. Players outside the team come with both.
    if (mode == SpNationalFirst)
        return ExtIsField_PosIdx(player) ? List::SpNational_BenchAndOther : List::SpNational_StamenAndOther;
    return IsIntlcMode(mode) ? List::StamenBench_MemberChange : List::All_MemberChange_defaultReserve;
}

// The same entry has three meanings. With a reserve waiting to come in, the tapped place is his;
// an empty place is filled from the list of players; otherwise a replacement is looked for.
void Scene::OnClickContextMenuChange(const Card& player) {
    if (mLineUp->bringsInReserve()) return SwapInReserve(player);
    if (player->is_empty) return OpenPlayerList(OrganizationPlayerList::Mode::AddPlayer);
    WithAllPlayers(bind(this, [this, player] {
        auto list = New<OrganizationReplacePlayerList::Builder>();
        list->mMode = candidatesFor(mBuilder->mMode, player);
        list->mModel = mModel;
        list->mPlayerDetail = player;
        list->ChangeScene();
    }));
}

// An empty place has nobody to give up, so the reserve is added. Otherwise the server gets the
// whole list of members with the exchange made in it.
void Scene::SwapInReserve(const Card& player) {
    auto members = mModel->ActiveDeck()->player_uid_list;
    int64_t reserve = mBuilder->mReservePlayerData->mPlayerDetail->uniq_id;
    if (player->is_empty) SendMemberAdded(*this, mModel, reserve);
    else SendMemberChange(*this, mModel, Exchanged(members, player->uniq_id, reserve));
}

// The list gets this screen's builder too, since it needs that to repeat the request when a player
// has changed.
void Scene::OpenPlayerList(OrganizationPlayerList::Mode mode) {
    WithAllPlayers(bind(this, [this, mode] {
        auto list = New<OrganizationPlayerList::Builder>();
        list->mMode = mode;
        list->mModel = mModel;
        list->mOrgTopBuilder = mBuilder;
        list->ChangeScene();
    }));
}

// Saves the line-up, and loads the players in reserve, too: the screen itself may only have those of its decks.
void Scene::WithAllPlayers(const Callback<>& then) {
    // Saving has to come first: the reply brings the decks as the server knows them, and
    // UpdateModel() would put them over changes that were not sent. The callback runs last, when
    // model and plan are up to date.
    CheckMemberChange(bind(this, [this, then] {
        AddIndependentJob(OrgTopRequests(*mBuilder, kAllPlayers), [this, then](auto reply) {
            mModel->UpdateModel(reply, mBuilder->mMode);
            SetPosArrayType();  // reads the plan, A or B, from the new record of the deck
            then();
        });
    }));
}

// ---- All about him

void Scene::OnClickContextMenuTrain(const Card& player) {
    // This guide is told when the user comes back.
    if (auto& guide = mModel->Data->guide_highlight_footer) mBuilder->mCacheBacksceneDrama = guide;
    constexpr int kToTrainHim = 1;  // tells the server why the user has come to the player
    OpenPlayer(player, kCanGrow, kToTrainHim);
}

// The menu and a long press both end here. The line-up is saved before the screen is left, and
// canGrow chooses between the page for training and the one that only shows the player.
void Scene::OpenPlayer(const Card& player, bool canGrow, int sceneFlag) {
    CheckMemberChange(bind(this, [this, player, canGrow, sceneFlag] {
        using namespace AthleteDevelopmentTop2pt2;
        auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
        if (canGrow) {
            auto growth = New<AthleteDevBuilder>();
            growth->mPreScene = GetPreSceneNumByDispMode(mBuilder->mSceneMode, mBuilder->mMode);
            hub = growth;
        }

        // The model's own record is preferred. The card from the line-up serves for a player whom
        // the model doesn't find.
        auto ownPlayer = mModel->GetDetailData(player->uniq_id);
        hub->mPlayerDetail = ownPlayer ? ownPlayer : player;
        hub->mPlayerDetailList = mLineUp->cards();
        hub->mUniformSettingGroup = mModel->mUniformSettingGroup;
        // Free places have negative ids, so the rule of the screen alone isn't enough to call a
        // player the user's own.
        hub->mOwnPlayer = rules().has(OwnPlayers) && player->uniq_id > 0;
        hub->mStarChallengePlayerUid = mBuilder->mStarChallengePlayerUid;
        hub->mSceneFlag = sceneFlag;
        // The user can page through the line-up there. The last player shown is kept in the
        // builder, which outlives this screen, so that his menu can open on the way back.
        hub->mOnSwitch = unbound([builder = mBuilder](const Card& shown) { builder->mLastSelectPlayerDetail = shown; });
        hub->ChangeScene();
    }));
}

// ---- An injury

Routine Scene::Heal(Card player) {
    // Without a price there is nothing to heal for, and the user isn't asked.
    auto cost = CostOfHealing(player);
    if (!cost) co_return;
    String question = T("player_list_heal_confirm_dialog", LocalizedNumberFormat(cost->num), ToLbl(cost));
    Dialog::Cost price = {.resource = ToUIDialogType(cost), .required = cost->num, .turnRed = true};
    // The question comes before the check of the user's means, so he sees the price even if he
    // can't pay it.
    if (!co_await Confirm(Dialog::ArgumentType7(question, price))) co_return;
    if (!HasEnufResources(mModel->Data->item_list, cost)) co_return;  // it has told the user what he lacks

    using PALVO::Server::Define::GameDef;
    int teamTopType = IsIntlcMode(mBuilder->mMode) ? GameDef::TEAM_TOP_TYPE_SP_NATIONAL : GameDef::TEAM_TOP_TYPE_NORMAL;
    auto reply = co_await Job(ByMode<Team::TeamPlayerInjuryRecoveryRequest>::Create(player->uniq_id, teamTopType));
    ApplyReply(*reply);
    // These are the server's new totals, so they replace the old ones and nothing is subtracted
    // here. The items are replaced only if the reply has them.
    mModel->Data->kld_coin = reply->kld_coin;
    mModel->Data->zizav_coin = reply->zizav_coin;
    if (reply->item_list) mModel->Data->item_list = reply->item_list;

    // The line-up is saved first, since TakeHealed() makes the decks anew from what the server has.
    QuickDialog(T("sell_confirm_fully_healed_msg"),
        AfterSaving(bind(this, [this, healed = reply->player_detail] { TakeHealed(healed); })));
}

// The same player can have a card in the full list and another in each deck. All of them are
// updated, or he would still look injured in some places.
void Scene::TakeHealed(const Card& player) {
    if (!player) return;
    auto heal = [&](const LineUp::Cards& cards) {
        for (auto& card : cards) {
            // The search goes on after a match, so a second card of the same player in one list is
            // updated as well.
            if (card->uniq_id != player->uniq_id) continue;
            // Only these two values are copied. The rest of the card stays as it is, including
            // what belongs to its deck.
            card->inj_week = player->inj_week;
            card->cond = player->cond;
        }
    };
    auto& team = *mModel->Data;
    heal(team.all_player_detail_list);
    for (auto& deck : team.deck_list) heal(deck->player_detail_list);
    // The working decks are made from the lists above, so this has to follow the healing, and the
    // redraw has to follow this.
    OrganizationTempDeckData::Instance()->UpdateDeck(team.deck_list, team.all_player_detail_list);
    mBuilder->mLastSelectPlayerDetail = nullptr;  // his menu closes now, and doesn't open again when the user comes back
    RefreshView(!kIconsFallIn);
}

// ---- The bench

void Scene::OpenBenchWindow(const Card& selected) {
    // The menu belongs to a player on the field, so it is closed before the window covers him.
    mInput->RemoveContextMenu();
    auto window = New<BenchWindow::Builder>();
    // The window gets the line-up of this screen, so both work with the same players.
    window->mLineUp = mLineUp;
    // Null if no player was chosen beforehand, as when the field opens the window.
    window->mLastSelectPlayerDetail = selected;
    // The window starts with the display that the field has now.
    window->mPlayerDispMode = int(mView->mField->displayMode());
    window->mEndGuideCb = bind(this, [this] { mView->mField->SetBenchWindowTuto(false); });
    window->AddScene();
}

}  // namespace Palvo::Scenes::OrganizationTop
