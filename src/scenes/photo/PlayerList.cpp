// All photo players, and the slots by which some of them belong to the club.
#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Team.h"
#include "chara3d/PhotoHead.h"
#include "engine/ui/Kit.h"
#include "model/ApplyReply.h"
#include "model/Context.h"
#include "model/Tutorial.h"
#include "model/ext/Cards.h"
#include "model/ext/Wear.h"
#include "model/open/Development.h"
#include "model/open/Dialog.h"
#include "model/open/Players.h"
#include "model/open/Sort.h"
#include "model/sort/GetSortList.h"
#include "scenes/photo/Flow.h"
#include "shell/Legal.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Buttons.h"
#include "widgets/PlayerGrid.h"

namespace Palvo::Scenes::RorizIrodiPlayerList {
namespace {

using namespace RorizIrodi;
using namespace HttpRequest;
using namespace HttpRequest::Rorizirodi;
using namespace Palvo::Base::PhotoVantu;
using PALVO::Server::Define::GameDef;
using Shared::ContextMenu;
using Player = Ref<SSvPlayerDetail>;
using Slot = Ref<SSvRorizirodiEntryTeamSlot>;

constexpr auto kSortMode = SortFilter::Mode::RorizIrodi;
// Only the first three slots of the reply get a frame. View::Dress() places the frames one by one,
// so a change here needs a change there as well.
constexpr int kFrames = 3;  // slots that are shown

// What the server can lock: to let players into the club, and to sell them.
constexpr int kEntryMenu = GameDef::MENU_LOCK_TYPE_DUMMY_18;
constexpr int kSellMenu = GameDef::MENU_LOCK_TYPE_DUMMY_19;

// What the server is asked for: the list is filtered and sorted here.
constexpr int kAllPlayers = GameDef::PLAYER_FILTER_TYPE_ALL, kAnyOrder = GameDef::PLAYER_SORT_TYPE_LIFE_HIGH;

// A slot: locked, empty, or with a card.
struct PlayerEntryFrame : Component, OwnLook {
    ELEMENT(Button, mBtnLock, say(""));  // stands in for the card, also when the slot is only empty
    ELEMENT(PlayerDetailShield, mCard);

    void Dress() override {
        using namespace engine::kit;
        room(node(), {.width = 165, .height = 220, .minWidth = 165, .minHeight = 220, .growX = 1});
        for (Node* part : {mBtnLock.node(), mCard.node()}) pin(*part, {.5f, .5f}, {165, 220});
    }

    // Four cases: no slot gives a lock that can't be clicked; a locked slot gives one that can; an
    // unlocked slot without a player shows the user icon, also not clickable; a player hides the
    // button and shows his card.
    void UpdateView(const Slot& slot, const Player& player) {
        using namespace engine::kit;
        bool isLocked = !slot || !slot->is_unlock;
        mBtnLock.node()->GetComponent<Image>()->SetShape({.radius = kRound,
            .border = 3,
            .fill = kPlate,
            .borderColor = kSoft,
            .icon = isLocked ? "lock" : "user-o",
            .iconShare = .4f,
            .iconColor = isLocked ? kGold : kSoft});
        mBtnLock->SetInteractable(slot && isLocked);  // where the server has no slot, there is nothing to unlock
        mBtnLock->SetActive(!player);
        mCard->SetActive(bool(player));
        if (player) mCard->PopulateData(player, PlayerDetailShield::PlayerImg);
    }
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mEntryTitle, text("rorizirodi_player_list_entry_list"));
    ELEMENT(Label, mEntryCount);
    ELEMENT(PlayerEntryFrame[kFrames], mEntryPlayers);
    ELEMENT(Label, mListTitle, text("rorizirodi_player_list_create_list"));
    ELEMENT(Label, mListCount);
    ELEMENT(List<PlayerDetailShield>, mScroll, text("rorizirodi_player_list_none"), columns(4), icon("user"));
    ELEMENT(ToggleNoReactIsOn, mSortBtn, text("player_list_sort_btn"));
    ELEMENT(ContextMenu, mContextMenu);
    void Dress() override;
};

// mResponse is the state behind everything on this screen. The replies to setting a slot,
// unlocking one and selling a player are merged into it, and UpdateViews() then draws lists,
// counters and slots anew from it.
class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(RorizirodiPlayerListRequest::Create({.filter = kAllPlayers, .sort = kAnyOrder}),
            [this](auto reply) { mResponse = reply; });
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        AddJobLoadSe(kSounds);
    }

    void Show() override {
        if (!mResponse) return;  // it could not be loaded, and home comes next
        mGrid = New<Shared::PlayerGrid>(mView->mScroll, mView->mContextMenu);
        mGrid->mDispMode = PlayerDetailShield::PlayerImg;
        // Only cards in the list offer the sale. OpenEntryMenu() calls MenuOf() without the flag,
        // so the menu of a card in a slot has no such entry.
        mGrid->mMenuOf = [this](const Player& player) { return MenuOf(player, kOffersSale); };
        mGrid->mOnDetail = bind(this, [this](const Player& player) {
            mGrid->KeepSelectedForReturn();  // if a menu is open now, it is open again on the way back
            OpenPlayer(player);
        });
        mGrid->mOnFill = bind(this, [this](PlayerDetailShield& card, const Player& player) {
            if (SlotOf(player)) card.SetCoverLabel(PlayerDetailShield::Label::isJoined);
        });
        mView->mSortBtn->SetOnClick(bind(this, &Scene::OnClickedSort));
        UpdateViews();

        // The snapshot belongs to the builder and is made only if there is none yet, so showing
        // the screen again with the same builder goes on with the position kept there.
        if (!mBuilder->mInitScrollPos) mBuilder->mInitScrollPos = New<ScrollPosSnapshot>();
        mGrid->Keep(mBuilder->mInitScrollPos);

        // Taking the value also resets it to -1, so the menu is reopened once and not at every
        // later Show(). Zero can't mean "none", because it is the index of the first slot.
        int slot = std::exchange(mBuilder->mLastSlot, -1);
        if (slot >= 0) mView->StartRoutine(ReopenEntryMenu(slot));
    }

    void OnBack2PreviousScene() override { BackToTop(mBuilder->mModel); }

    // ---- What is shown

    Slot SlotOf(const Player& player) const {
        // Null means that the player is not in the club. The menu, the joined label and the
        // player's own screen all use this as their test for membership.
        auto* slot =
            mResponse->entry_team_slot_list.find([&](auto& one) { return one->entry_player_uniq_id == player->uniq_id; });
        return slot ? *slot : nullptr;
    }

    // Null for a missing slot and for one whose player id matches nobody in the list. A slot
    // without a player carries the id 0, as OnClickedEntry() and kNobody show.
    Player PlayerIn(const Slot& slot) const {
        if (!slot) return nullptr;
        auto* player =
            mResponse->rorizirodi_player_list.find([&](auto& one) { return one->uniq_id == slot->entry_player_uniq_id; });
        return player ? *player : nullptr;
    }

    // Must be called after each change to mResponse, since the views don't follow it by
    // themselves. It is also what the sort window calls when it closes.
    void UpdateViews() {
        auto& reply = *mResponse;
        mView->mEntryCount->SetText(Format::text("{0}/{1}", reply.cur_entry_team_num, reply.max_entry_team_num));
        mView->mListCount->SetText(Format::text("{0}/{1}", reply.cur_player_num, reply.max_player_num));

        // Comes before the sorting and before the state of mSortBtn is read, so that the list and
        // the button both go by the filters that are left.
        ForgetFiltersNobodyFits(reply.rorizirodi_player_list, kSortMode);
        mGrid->Show(GetSortList(reply.rorizirodi_player_list, kSortMode));
        mView->mSortBtn->SetIsOnWithoutNotify(WasSetFilter(kSortMode));

        for (int i = 0; i < kFrames; ++i) {
            PlayerEntryFrame& frame = *mView->mEntryPlayers[i];
            // If the server sends fewer slots than there are frames, the rest get a null slot.
            // With two slots, the frame at index 2 shows a lock that can't be clicked.
            Slot slot = reply.entry_team_slot_list.get(i);
            frame.UpdateView(slot, PlayerIn(slot));
            // The button keeps the slot object of this refresh and is bound again at the next one.
            // The card below keeps only its index, and OpenEntryMenu() looks up the slot and its
            // player at the time of the click.
            frame.mBtnLock->onClick = bind(this, [this, slot] { mView->StartRoutine(OpenConfirmationUnlock(slot)); });
            frame.mCard->mOnClick = bind(this, [this, i] { OpenEntryMenu(i); });
        }
    }

    void OnClickedSort() {
        auto window = New<SortWindow::Builder>();
        window->mList = kSortMode;
        // The window gets the whole list, not the filtered one that is on the screen.
        window->mPlayerList = mResponse->rorizirodi_player_list;
        window->mIsRorizirodi = true;
        window->mCloseCb = bind(this, &Scene::UpdateViews);
        window->AddScene();
    }

    // ---- Menus

    static constexpr bool kOffersSale = true;
    // Builds the entries from the state at the time of the call. Joining or withdrawing comes
    // first, then the face, the sale if it is offered, and the details.
    Array<ContextMenu::Entry> MenuOf(const Player& player, bool offersSale = false) {
        auto run = [&](Routine (Scene::*action)(Player)) -> Callback<> {
            // The action and the player are captured by value, because the callback runs after
            // MenuOf() has returned, when its parameters and the helper are gone.
            return bind(this, [this, action, player] { mView->StartRoutine((this->*action)(player)); });
        };

        bool isInClub = bool(SlotOf(player));

        // From the title screen, no player can join the club before the tutorial is over.
        bool isInTutorial = mBuilder->mModel->IsBootTitle && Palvo::Base::Tutorial::Manager::IsTutorial();
        // Applies to joining alone. A player who is in the club can still be withdrawn while
        // kEntryMenu is locked or the tutorial runs.
        bool mayEnter = !isInTutorial && !Context::IsLock(kEntryMenu);
        // These conditions are settled before the menu opens. The player's own lock, f_lock, and a
        // transfer training are checked only on the click, where OnClickedSale() tells the user
        // the reason.
        bool maySell = !isInClub && !Context::IsLock(kSellMenu) && player->f_lock_sys != 1;
        // The stored icon decides which entry appears. That doesn't prove that the head can be
        // loaded too, so OnClickedAppearance() handles that failure itself.
        bool hasFace = bool(Icon::Load(player->uniq_id));

        Array<ContextMenu::Entry> menu(0);
        if (isInClub) menu.add({T("player_list_context_withdraw_btn"), run(&Scene::OnClickedWithdraw)});
        else menu.add({T("player_list_context_entry_btn"), run(&Scene::OnClickedEntry), mayEnter});
        if (hasFace) menu.add({T("player_list_context_appearance_btn"), run(&Scene::OnClickedAppearance)});
        else menu.add({T("player_list_context_takephoto_btn"), run(&Scene::OnClickedTakePhoto)});
        if (offersSale)
            menu.add({T("player_list_context_sell_btn"), bind(this, [this, player] { OnClickedSale(player); }), maySell});
        menu.add({T("player_list_context_detail_btn"), bind(this, [this, player] { OnClickedDetail(player); })});
        return menu;
    }

    // Index is the place in the slot list and in mEntryPlayers, not the server's slot_idx. An
    // empty slot opens nothing, which also covers a reopening after the player has left it.
    void OpenEntryMenu(int index) {
        Player player = PlayerIn(mResponse->entry_team_slot_list.get(index));
        if (!player) return;
        PlayerDetailShield& card = *mView->mEntryPlayers[index]->mCard;
        // A second click on the same card closes its menu. The callback given to Show() then takes
        // the cursor away and clears mCardWithMenu.
        if (mCardWithMenu == &card) return mView->mContextMenu->Hide();
        // The list and the slots share one menu, so a card selected in the list must lose its mark
        // before a card in a slot gets one.
        mGrid->Deselect();
        // Show() first closes the menu of another card, so mCardWithMenu must still be that card.
        mView->mContextMenu->Show(card.node(), MenuOf(player), bind(this, [this] {
            mCardWithMenu->SetCursor(false);
            mCardWithMenu = nullptr;
        }));
        // Set only after Show(). With the menu of slot 0 open and a click on slot 2, Show() first
        // runs the old callback, which clears slot 0 and sets null; then slot 2 is noted here. The
        // other way round, slot 2 would be cleared at once.
        mCardWithMenu = &card;
        card.SetCursor(true);
    }

    Routine ReopenEntryMenu(int index) {
        co_await seconds(.5f);  // until the card stands still: the menu closes when it moves
        OpenEntryMenu(index);
    }

    // Whoever comes back finds the menu open from which he left, in the list or in a slot.
    void NoteLeavingFor(const Player& player) {
        // A player in the club has a card in the list and one in a slot, so the selection in the
        // grid tells which was used. If he was opened from the second slot, nothing is selected in
        // the grid and mLastSlot becomes 1, which Show() later passes to ReopenEntryMenu().
        if (mGrid->Selected() == player || !SlotOf(player)) mGrid->Remember(player);
        else mBuilder->mLastSlot = mResponse->entry_team_slot_list.indexOf(SlotOf(player));
    }

    // ---- Slots

    Routine SetSlot(int64_t uniqId, int slot, String message) {
        // Serves both directions: a player's id puts him into the slot, and the id 0 empties it.
        // Filter and order are the same as in Load(), so the server is asked for the same kind of
        // list.
        auto request = RorizirodiSlotPlayerSetRequest::Create(
            {.uniq_id = uniqId, .slot_idx = slot, .filter = kAllPlayers, .sort = kAnyOrder});
        auto reply = co_await Job(request, {.stays = true});
        // The reply is merged into mResponse rather than put in its place, because it is of
        // another type. This must be done before UpdateViews(), which reads only mResponse.
        copySameFields(*reply, *mResponse);
        UpdateViews();
        QuickDialog(message);
    }

    Routine OnClickedEntry(Player player) {
        // Finds the first slot that is unlocked and holds nobody. What is sent is that slot's own
        // slot_idx, not its place in the list.
        auto* free =
            mResponse->entry_team_slot_list.find([](auto& slot) { return slot->is_unlock == 1 && !slot->entry_player_uniq_id; });
        int slot = free ? (*free)->slot_idx : mResponse->max_entry_team_num;  // a locked slot: the server says that none is free
        co_await SetSlot(player->uniq_id, slot, T("rorizirodi_dialog_text_complete_entry", player->name));
    }

    // Two refusals come first, each with a message, then up to two questions. Nothing is sent to
    // the server until all of them are passed, so a "no" leaves the slot as it was.
    Routine OnClickedWithdraw(Player player) {
        if (ExtIsTransferTraining(player)) co_return QuickDialog(T("player_list_sell_chk_is_withdraw"));

        // Whoever stands in the line-up must leave that first.
        if (!ExtIsReserve_PosIdx(player)) co_return QuickDialog(T("rorizirodi_dialog_text_warn_withdraw", player->name));
        // Remaining in a preset doesn't forbid the withdrawal, as the line-up does; it only needs
        // the user's consent.
        bool isInPreset = mResponse->preset_player_uid_list.contains(player->uniq_id);
        if (isInPreset && !co_await Confirm(T("preset_setting_rorizirodi_release_confirm_msg"))) co_return;
        if (IsEquipWearEvenOne(player) && !co_await Confirm(T("wear_quick_dialog_withdraw_rorizirodi"))) co_return;

        constexpr int64_t kNobody = 0;
        // The player must be in a slot, since the result of SlotOf() is used without a test.
        // MenuOf() offers this action only to such players.
        co_await SetSlot(kNobody, SlotOf(player)->slot_idx, T("rorizirodi_dialog_text_complete_withdraw", player->name));
        // Keeps the local list in step, so that the question about presets isn't asked again if
        // the same player joins and is withdrawn once more.
        mResponse->preset_player_uid_list.remove(player->uniq_id);
    }

    // Needs a slot that exists. UpdateView() makes the button clickable only for a slot that is
    // there and still locked.
    Routine OpenConfirmationUnlock(Slot slot) {
        int cost = slot->unlock_cp;
        Dialog::Closed noCallback;  // Confirm() gives the answer
        auto question = Dialog::ArgumentType7(
            T("rorizirodi_dialog_text_ask_confirm_unlock", cost), {Dialog::Resource::CP, cost}, noCallback, Legal::CpNotice());
        question->isCostNum = true;
        if (!co_await Confirm(question)) co_return;
        constexpr bool kTells = true;
        // Whoever came from the title screen is not offered the way to the shop when the CP don't
        // suffice.
        bool mayGoToShop = !mBuilder->mModel->IsBootTitle;
        // Checked after the user has agreed to the cost and before the request is sent. The user
        // is told within this call, so the routine can simply end.
        if (!HasEnufCp(cost, kTells, mayGoToShop)) co_return;

        auto reply = co_await Job(RorizirodiSlotUnlockRequest::Create(slot->slot_idx), {.stays = true});
        // ApplyReply() isn't given mResponse, so this screen's own data is brought up to date
        // separately by the next call. Both come before UpdateViews().
        ApplyReply(*reply);
        copySameFields(*reply, *mResponse);
        PlayCue(kUnlock);
        UpdateViews();
        QuickDialog(T("rorizirodi_dialog_text_complete_unlock"));
    }

    // ---- One player

    Routine OnClickedAppearance(Player player) {
        auto model = mBuilder->mModel;
        // The model carries the player and his head to the next screen, so both are set before the
        // change of scene.
        model->Player = player;
        model->Head = New<Head>();
        // The tone is taken from the player's record once the head is loaded. If it can't be
        // loaded, the user is asked, and a yes goes on as if he had chosen to take a photo.
        if (model->Head->LoadForEdit(player->uniq_id)) {
            model->Head->SetTone({int(player->skin_bri), int(player->skin_con), int(player->skin_hue), int(player->skin_chr)});
            // No return: the menu itself leads back to this list.
            With<RorizIrodiAppearanceMenu::Builder>(model, EditMode::Adjust)->ChangeSceneNoReturn();
        } else if (co_await Confirm(T("rorizirodi_dialog_error_load_face"))) co_await OnClickedTakePhoto(player);
    }

    Routine OnClickedTakePhoto(Player player) {
        // Everything happens in the callback, so if the camera can't be used, neither the place to
        // return to nor the model's player is changed.
        co_await ValidateWebCamera(bind(this, [this, player] {
            NoteLeavingFor(player);
            mBuilder->mModel->Player = player;
            With<TakePhoto::Builder>(mBuilder->mModel, EditMode::Adjust)->ChangeScene();
        }));
    }

    void OnClickedDetail(const Player& player) {
        // Reached from the menu of either kind of card, so it has to find out which one it was.
        // The grid's mOnDetail concerns the list alone and keeps the grid's selection instead.
        NoteLeavingFor(player);
        OpenPlayer(player);
    }

    void OpenPlayer(const Player& player) {
        using AthleteDevelopmentTop2pt2::JoinedState;
        auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
        hub->mPlayerDetail = player;
        hub->mUniformSettingGroup = mBuilder->mModel->mUniformSettingGroup;
        // Membership is worked out at the moment of leaving, from the slots as they are now.
        hub->mIsJoined = SlotOf(player) ? JoinedState::Joined : JoinedState::NotJoined;
        hub->ChangeScene();
    }

    void OnClickedSale(const Player& player) {
        if (player->f_lock == 1) return QuickDialog(T("player_list_sell_chk_is_locked"));
        if (ExtIsTransferTraining(player)) return QuickDialog(T("player_list_sell_chk_is_lend"));

        auto window = New<SellConfirm::Builder>();
        window->mPlayerList = {player};
        window->mItemList = mResponse->item_list;
        window->mIsRorizirodi = true;
        // Called with the reply to the sale, so nothing is removed here before the server has
        // answered.
        window->mOnSold = bind(this, [this, player](const Ref<wire::Record>& reply) {
            ApplyReply(*reply);
            copySameFields(*reply, *mResponse);
            // The player is taken out by hand, and the count then follows from the size of the
            // list: with 12 players before, it becomes 11. Both must be right before UpdateViews()
            // shows them.
            mResponse->rorizirodi_player_list.remove(player);
            mResponse->cur_player_num = mResponse->rorizirodi_player_list.size();
            // The face is stored under the player's id, so it goes together with him.
            Head::Delete(player->uniq_id);
            UpdateViews();
            QuickDialog(T("sell_complete_rorizirodi_msg"));
        });
        window->AddScene();
    }

    // Null until the list has arrived. Show() returns early in that case, before it binds any of
    // the callbacks that read this.
    Ref<RorizirodiPlayerListResponse> mResponse;
    Ref<Shared::PlayerGrid> mGrid;
    Handle<PlayerDetailShield> mCardWithMenu;  // the card in a slot whose menu is open
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());

    // Returns the line so that more can be put on it: the heading of the list also takes the sort
    // button, while that of the slots stays as it is.
    auto addHeading = [&](const auto& title, const auto& count) -> Node& {
        Node& line = put(titleLine(all, title, 32), count);
        say(count, 30, kGold, kRight);
        sized(count, 120, 50);
        return line;
    };

    addHeading(mEntryTitle, mEntryCount);
    Node& entries = row(plate(box(all)), {.x = 12, .y = 12});
    room(entries, {.width = 300, .height = 244, .growX = 1, .growY = 0});
    put(entries, mEntryPlayers[0], mEntryPlayers[1], mEntryPlayers[2]);

    put(addHeading(mListTitle, mListCount), mSortBtn);
    sized(mSortBtn, 150, 68);
    put(all, mScroll);
    // The list alone grows in height; the row of slots has growY 0 and keeps its 244.
    room(*mScroll.node(), {.width = 300, .height = 200, .growX = 1, .growY = 1});

    mContextMenu.node()->SetSiblingIndex(int(node().children().size()) - 1);  // over all else
}

SCREEN("Prefabs/RorizIrodi/photo_vanto_playerlist", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::RorizIrodiPlayerList
