// The user's players, who are sold, healed, or moved to another list here.
#include "model/open/Players.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/SecondMode.h"
#include "api/ZIzavHumanRsrc.h"
#include "engine/ui/Palette.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Cards.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/ext/Sale.h"
#include "model/ext/Wear.h"
#include "model/features/PlayerListModel.h"
#include "model/open/Development.h"
#include "model/open/Dialog.h"
#include "model/open/SecondCareer.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/Resource.h"
#include "shell/scene/Screen.h"
#include "ui/Afterimage.h"
#include "ui/Buttons.h"
#include "ui/Moves.h"
#include "ui/Tween.h"
#include "widgets/PlayerSelectListBase.h"
#include "widgets/Tag.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::PlayerList {

using namespace HttpRequest;
using namespace HttpRequest::Team;
using PALVO::Server::Define::GameDef;
using Card = PlayerDetailShield;
using Menu = Shared::PlayerSelectListBase::Menu;
using Entry = Shared::ContextMenu::Entry;
using Player = Ref<SSvPlayerDetail>;
using PlayerHub = AthleteDevelopmentTop2pt2::Builder;

bool IsStorage(int listType) { return listType >= GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_STORAGE_1; }

String StorageName(const Storage& storage) {
    return (IsStorage(storage->available_type) ? String("[cus icon=storage] ") : String("")) + storage->name;
}

namespace {

constexpr int kSellMenu = GameDef::MENU_LOCK_TYPE_DUMMY_19;  // with it, the server can lock the sale of players
constexpr int kFromPlayerList = 1;                           // tells the server where a player was healed

// What the server is asked for: the list is filtered and sorted here.
constexpr int kAllPlayers = GameDef::PLAYER_FILTER_TYPE_ALL, kAnyOrder = GameDef::PLAYER_SORT_TYPE_LIFE_HIGH;

struct View : Shared::PlayerSelectListBase {
    ELEMENT(Node, mStorageObj, top);  // which list is shown
    ELEMENT(Label, mStorageTitleText, text("player_list_storage_title"), in(mStorageObj), span(.34f));
    ELEMENT(Label, mStorageNameText, in(mStorageObj), span(.28f));
    ELEMENT(Button, mBtnStorage, text("player_list_storage_btn"), in(mStorageObj), span(.38f));

    ELEMENT(Node, mMoveObj, top);  // where players are moved to
    ELEMENT(Label, mMoveStorageTitle, text("player_list_storage_movelist"), in(mMoveObj));
    ELEMENT(Label, mMoveStorageName, in(mMoveObj));
    ELEMENT(Label, mStorageNumTitle, text("player_list_storage_movelist_count"), in(mMoveObj));
    ELEMENT(Tag, mStorageNum, in(mMoveObj));
    ELEMENT(Button, mMoveAllClearBtn, in(mMoveObj));

    ELEMENT(Node, mMulSelInfoGo, top);  // what a sale brings
    ELEMENT(Label, mSoldAmount, text("sell_complete_zizav_sold_amount"), in(mMulSelInfoGo));
    ELEMENT(Label, mSoldAmountTotalText, in(mMulSelInfoGo));

    ELEMENT(Button, mBtnSellSelected, text("player_list_sell_selected_btn"));
    ELEMENT(Button, mBtnSellAll, text("player_list_sell_all_btn"));
    ELEMENT(Button, mBtnMoveStorage, text("player_list_storage_move_btn"));
    ELEMENT(Button, mBtnConfirm, filled);
    ELEMENT(Button, mBtnCancel, text("player_list_cancel_btn"), wayOut);
};

// What the label says fades out, and only then the new words fade in.
void FadeOver(Label& label, const String& words) {
    constexpr float kFadeOut = .15f;  // seconds
    if (label.text() == words) return;

    auto show = [&label, words] {
        label.SetText(words);
        DaskExtensions::AlphaIn01(label.node());
    };
    if (label.text().empty()) return show();

    // AlphaIn01() uses the same tween, so that one fade ends the other.
    constexpr float kSeen = 1;
    TweenAlpha& fade = TweenAlpha::Get(label.node(), "AlphaIn", kSeen, kSeen);
    fade.SetEndCb(bind(&label, show));
    fade.To(0, kFadeOut);
}

class Scene : public Screen<Builder, View> {
    enum class StorageType { List, Move };  // what the user chooses a list for: to see it, or to move players there
    enum class Mode { Usual, Selling, Moving };

    // ---- The list

    void Options(Palvo::Scene::ScreenSettings& settings) override {
        if (mBuilder->flg_StarChallenge) settings.tab = Header::None;
    }

    void Load() override {
        if (mBuilder->flg_StarChallenge) SetSceneBG(Context2::GetStarChallengeBg());
        else if (!Context2::IsCurrentBgStarChallengeBg()) SetSceneBG("bg_human_affairs.png");  // the star challenge's stays
        // While players are being moved, the user may look at one and go on. Any other way out ends the move.
        if (!mBuilder->mIsLookingAtPlayer) mBuilder->mMoveStorage = nullptr;
        mBuilder->mIsLookingAtPlayer = false;
        // OpenPlayer() has kept the list for the way back, unless the player has changed meanwhile.
        mModel = std::exchange(mBuilder->mModel, nullptr);
        if (!mModel) AddJob(listRequest(), [this](auto reply) { SetResponse(reply); });
    }

    void SetResponse(const Ref<TeamPlayerListResponse>& reply) {
        mModel = New<PlayerListModel>(reply);
        auto& players = reply->player_detail_list;
        // The reply has new records also for the players who are being moved.
        auto chosen = std::exchange(mBuilder->mMovePlayers, PlayerDetails(0));
        for (auto& before : chosen)
            if (auto* now = players.find([&](auto& one) { return one->uniq_id == before->uniq_id; }))
                mBuilder->mMovePlayers.add(*now);
    }

    Ref<TeamPlayerListRequest> listRequest() const {
        return ByMode<TeamPlayerListRequest>::Create(
            {.filter = kAllPlayers, .sort = kAnyOrder, .available_type = mBuilder->mListType});
    }

    void Show() override {
        mView->mBtnStorage->onClick = bind(this, [this] { ChooseStorage(StorageType::List, bind(this, &Scene::ShowStorage)); });
        mView->mBtnMoveStorage->onClick = bind(this, [this] { ChooseStorage(StorageType::Move, bind(this, &Scene::StartMove)); });
        mView->mMoveAllClearBtn->onClick = bind(this, &Scene::ChooseAll);
        mView->mSortBtn->SetOnClick(bind(this, &Scene::Sort));

        mView->mDispModes = {Card::MixMode, Card::LimitBreak, Card::ConditionGradeRank, Card::PlayStyle, Card::Tactics,
            Card::NationalFlag, Card::Club, Card::Ability};
        mView->mAfterSorting = View::AfterSorting::SortTerm;  // the cards then show the value that sorts them
        // Called again whenever a window has closed: a move keeps its own header.
        mView->onInitHeader = bind(this, [this, usual = mView->onInitHeader] {
            if (isMovingPlayers()) ShowMoveHeader();
            else usual();
        });
        mView->mOnFill = bind(this, &Scene::Fill);
        mView->mMenuOf = [this](const Player& player) { return menuOf(player); };
        mView->mOnSorted = bind(this, &Scene::OnSorted);

        mView->mBtnSellSelected->onClick = bind(this, [this] {
            DaskExtensions::DissolveScreen();
            mIsSelling = true;
            Refresh();
        });
        mView->mBtnSellAll->onClick = bind(this, &Scene::SellAll);
        mView->mBtnConfirm->onClick = bind(this, [this] {
            if (mIsSelling) Sell(mChosenForSale, SellConfirm::Player);
            else ConfirmMove();
        });
        mView->mBtnCancel->onClick = bind(this, [this] {
            DaskExtensions::DissolveScreen();
            StopChoosing();
        });
        ShowList();

        auto guide = std::exchange(mModel->Data->guide_storage, nullptr);  // taken out, since the way back keeps the model
        mView->StartRoutine(PlayGuide(guide));
    }

    void ShowList() {
        mView->Setup(mModel->Data->player_detail_list, sortMode(), mBuilder->mPlace);
        RefreshWithTitles();
    }

    // Each storage keeps an order and filters of its own.
    SortFilter::Mode sortMode() const {
        using enum SortFilter::Mode;
        if (mBuilder->flg_StarChallenge) return StarChallenge_PlayerList;
        int storage = mBuilder->mListType - GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_STORAGE_1;
        return storage < 0 ? PlayerList : SortFilter::Mode(int(PlayerListStorage1) + storage);
    }

    // The second career has no storages: the server's calls for them always mean those of the main career.
    static bool HasStorages() { return GameMode::isMainCareer(); }

    Storage shownStorage() const {
        auto storage = New<SSvTeamPlayerStorageInfo>();
        storage->available_type = mBuilder->mListType;
        storage->name = mModel->Data->storage_name;
        storage->cur_num = mModel->Data->player_detail_list.size();
        storage->max_num = mModel->Data->player_slot_max;
        return storage;
    }

    // To be called when other players or another list are shown: the titles name the list and count the players.
    void RefreshWithTitles() {
        Refresh();
        String list = StorageName(shownStorage());
        String count = T("player_list_count", mView->Shown().size(), mModel->Data->player_slot_max);
        FadeOver(*mView->mWinTitleTxt, IsStorage(mBuilder->mListType) ? list + " " + count : count);
        FadeOver(*mView->mStorageNameText, list);
    }

    // Fades in the buttons of this mode and, for a sale, what it brings. Refresh() switches between "Cancel" and "Confirm".
    void ShowMode(Mode mode) {
        using DaskExtensions::AlphaIn01;
        constexpr float kAfterButtons = .3f;  // seconds
        if (mMode == mode) return;

        bool hasJustOpened = !mMode;
        Mode before = mMode.value_or(Mode::Usual);
        mMode = mode;
        bool isChoosing = mode != Mode::Usual;
        if (isChoosing) mView->Deselect();  // closes the menu of a card
        mView->mBtnSellSelected->SetActive(!isChoosing);
        mView->mBtnSellAll->SetActive(!isChoosing);
        mView->mBtnMoveStorage->SetActive(!isChoosing && HasStorages());
        if (hasJustOpened) return mView->mMulSelInfoGo->SetActive(mode == Mode::Selling);  // nothing fades then

        // The sums fade, but their room comes and goes at once, so that the cards move with the tap.
        if (mode == Mode::Selling || before == Mode::Selling)
            DaskExtensions::FadeInOrOut(*mView->mMulSelInfoGo, mode == Mode::Selling);
        if (mode == Mode::Selling) AlphaIn01(*mView->mMulSelInfoGo, kAfterButtons);  // the sums come last
        if (isChoosing) return AlphaIn01(mView->mBtnCancel->node());
        for (Button* button : {mView->mBtnSellSelected.get(), mView->mBtnSellAll.get(), mView->mBtnMoveStorage.get()})
            if (button->node().active()) AlphaIn01(button->node());
    }

    void Refresh() {
        bool isMoving = isMovingPlayers();
        bool isChoosing = isMoving || mIsSelling;
        bool isFiltered = WasSetFilter(sortMode());
        mView->mStorageObj->SetActive(!isMoving && HasStorages());
        mView->mBtnStorage->SetInteractable(!mIsSelling);
        mView->mMoveObj->SetActive(isMoving);
        if (isMoving) ShowTarget();
        if (mIsSelling) ShowGain();

        ShowMode(isMoving ? Mode::Moving : mIsSelling ? Mode::Selling : Mode::Usual);
        mView->mBtnSellSelected->SetInteractable(!Context::IsLock(kSellMenu));
        // This button sells all who are shown. Without a filter, that would be the whole team.
        mView->mBtnSellAll->SetInteractable(!Context::IsLock(kSellMenu) && isFiltered && !forSale().empty());
        mView->mBtnConfirm->SetActive(isChoosing && !chosenPlayers().empty());
        mView->mBtnCancel->SetActive(isChoosing && chosenPlayers().empty());
        mView->mBtnConfirm->SetText(T(isMoving ? "player_list_storage_move_act" : "player_list_confirm_btn"));
        mView->Refresh();
    }

    // Sorting clears the choice of players who are to be moved, so the user is asked first.
    void Sort() {
        if (!isMovingPlayers() || chosenPlayers().empty()) return mView->OpenSortWindow();
        QuickDialog2Btn(T("player_list_storage_sor"), bind(this, [this] { mView->OpenSortWindow(); }));
    }

    // Forgets who has been chosen, since he may not be in sight any more. A sale ends then, a move goes on.
    void OnSorted() {
        chosenPlayers().clear();
        mIsSelling = false;
        RefreshWithTitles();
    }

    // ---- Cards and what can be done with them

    void Fill(Card& card, const Player& player) {
        bool isChoosing = isMovingPlayers() || mIsSelling;
        card.SetCoverLabel(labelOf(player, isChoosing), mModel->Data->trovex_player_icon_label);
        card.SetBlockRay(isChoosing && !canBeChosen(player));
        card.SetNumber(chosenPlayers().indexOf(player) + 1);  // 0, which shows none, for all others
        card.SetIsNew(!isChoosing && mModel->IsNew(player));
        card.SetBadgeActive(!isChoosing && mModel->CanEnhance(player));
        card.mOnLongPress = bind(this, [this, player] { OpenPlayer(player, New<PlayerHub>()); });
        if (!isChoosing) return;  // the view has set the cursor, and lets a tap open the menu

        card.SetCursor(chosenPlayers().contains(player));
        card.mOnClick = bind(this, [this, player] { Choose(player); });
    }

    Card::Label labelOf(const Player& player, bool isChoosing) const {
        using enum Card::Label;
        if (mModel->IsINTLC(player)) return isINTLC;
        if (mModel->IsTROVEX(player)) return isTROVEX;
        if (isChoosing && mModel->IsOrganized(player)) return isOrganized;
        return mModel->IsRental(player) ? isRental : None;
    }

    Menu menuOf(const Player& player) {
        bool canLeave = !Context::IsLock(kSellMenu) && player->f_lock_sys != 1;
        String lock = Context::GetLockMes(GameDef::MENU_LOCK_TYPE_TEAM_GROW);
        if (lock.empty() && player->f_lock_enha == 1) lock = player->f_lock_enha_msg;
        auto act = [&](auto action) { return bind(this, [this, action, player] { (this->*action)(player); }); };

        Entry heal = {.label = T("player_list_context_heal_btn"), .click = act(&Scene::Heal)};
        Entry grow = {.label = T("player_list_context_strengthen_btn"), .click = act(&Scene::Grow), .lock = lock};
        Entry endRental = {
            .label = T("human_rsrc_zizav_kld_transferfinish"), .click = act(&Scene::EndRental), .isOpen = canLeave};
        Entry sell = {.label = T("player_list_context_sale_btn"), .click = act(&Scene::SellOne), .isOpen = canLeave};
        Menu menu = {player->inj_week > 0 ? heal : grow, SSvExt::IsRental(player) ? endRental : sell};
        if (HasStorages())
            menu.add(
                {.label = T("player_list_storage_move_act"), .click = act(&Scene::MoveOne), .isOpen = mModel->CanMove(player)});
        menu.add({.label = T("player_list_context_detail_btn"), .click = act(&Scene::ShowDetail)});
        return menu;
    }

    void ShowDetail(const Player& player) { OpenFromMenu(player, New<PlayerHub>()); }
    void Grow(const Player& player) { OpenFromMenu(player, New<AthleteDevelopmentTop2pt2::AthleteDevBuilder>()); }

    void OpenFromMenu(const Player& player, const Ref<PlayerHub>& hub) {
        mView->Remember(player);
        OpenPlayer(player, hub);
    }

    void OpenPlayer(const Player& player, const Ref<PlayerHub>& hub) {
        mBuilder->mModel = mModel;
        mBuilder->mIsLookingAtPlayer = true;
        hub->mPlayerDetail = player;
        hub->mPlayerDetailList = mView->Shown().copy();  // the hub changes its list
        hub->mUniformSettingGroup = UniformSettingGroup(mModel->Data->uniform);
        hub->mOnChanged = unbound([list = mBuilder] { list->mModel = nullptr; });
        // On the way back, the list chooses the player whom the user has looked at last.
        hub->mOnSwitch = unbound([place = mBuilder->mPlace, shown = hub->mPlayerDetailList](
                                     const Player& other) { place->Remember(shown.indexOf(other), other->uniq_id); });
        hub->ChangeScene();
    }

    // ---- Players who are chosen, to be moved or sold

    bool isMovingPlayers() const { return bool(mBuilder->mMoveStorage); }
    PlayerDetails& chosenPlayers() { return isMovingPlayers() ? mBuilder->mMovePlayers : mChosenForSale; }

    bool canBeChosen(const Player& player) const { return mIsSelling ? mModel->CanSell(player) : mModel->CanMove(player); }

    // Chooses him, or takes that back.
    void Choose(const Player& player) {
        auto& chosen = chosenPlayers();
        int most = mModel->Data->selected_retirement_num_at_once;  // in one sale; 0 is no limit
        bool wasChosen = chosen.remove(player);
        if (wasChosen) return Refresh();

        if (isMovingPlayers() && chosen.size() >= roomLeft()) return QuickDialog(T("player_list_storage_move_over"));
        if (mIsSelling && most > 0 && chosen.size() >= most) return;  // the tap does nothing
        chosen.add(player);
        Refresh();
    }

    void StopChoosing() {
        bool wasMoving = isMovingPlayers();
        chosenPlayers().clear();  // first of all: which players these are depends on the lines below
        mIsSelling = false;
        mBuilder->mMoveStorage = nullptr;
        if (wasMoving) mView->onInitHeader();  // brings the usual header back
        Refresh();
    }

    void OnBack2PreviousScene() override {
        if (isMovingPlayers()) StopChoosing();
        else Screen::OnBack2PreviousScene();
    }

    // For players who have been sold, moved or given back.
    void TakeOffList(const PlayerDetails& players) {
        mModel->Remove(players);
        ShowList();
        StopChoosing();  // only now: the old cards fade out with the marks of the choice on them
    }

    // ---- Other lists

    void ChooseStorage(StorageType type, const Callback<const Storage&>& chosen) {
        AddIndependentJob(TeamPlayerStorageListRequest::Create(), [this, type, chosen](auto reply) {
            auto window = New<StorageSelect::Builder>();
            window->mIsMove = type == StorageType::Move;
            window->mCurrentType = mBuilder->mListType;
            window->mList = reply->list;
            window->mOnClickCell = chosen;
            window->mOnEditStorageName = bind(this, &Scene::Rename);
            window->AddScene();
        });
    }

    void Rename(const Storage& storage) {
        if (storage->available_type != mBuilder->mListType) return;
        mModel->Data->storage_name = storage->name;
        RefreshWithTitles();
    }

    void ShowStorage(const Storage& storage) {
        mBuilder->mListType = storage->available_type;
        AddIndependentJob(listRequest(), [this](auto reply) {
            mModel = New<PlayerListModel>(reply);
            // The new list begins at its top, with nobody chosen.
            mBuilder->mPlace->position = 0;
            mBuilder->mPlace->item = -1;
            ShowList();
        });
    }

    void StartMove(const Storage& target) {
        mBuilder->mMoveStorage = target;
        mBuilder->mMovePlayers = PlayerDetails(0);
        ShowMoveHeader();
        RefreshWithTitles();
    }

    // While players are being moved, the way back only ends the move, and no tab leads elsewhere.
    void ShowMoveHeader() { Header::instance().Register({.footer = false, .back = bind(this, &Scene::Close)}); }

    int roomLeft() const { return mBuilder->mMoveStorage->max_num - mBuilder->mMoveStorage->cur_num; }
    PlayerDetails movable() const {
        return mView->Shown().where([&](auto& player) { return mModel->CanMove(player); });
    }
    // Whether all are chosen who can be moved, or as many of them as there is room for.
    bool areAllChosen() { return !chosenPlayers().empty() && chosenPlayers().size() >= std::min(roomLeft(), movable().size()); }

    void ShowTarget() {
        auto& target = mBuilder->mMoveStorage;
        int total = target->cur_num + chosenPlayers().size();
        constexpr const char* kFull = "#FF0000FF";          // red
        constexpr const char* kNobodyChosen = "#616161FF";  // grey
        constexpr const char* kSomeChosen = "#0DD0E7FF";    // light blue
        const char* color = total >= target->max_num ? kFull : chosenPlayers().empty() ? kNobodyChosen : kSomeChosen;

        mView->mMoveStorageName->SetText(StorageName(target));
        mView->mStorageNum->SetPlate(chosenPlayers().empty() ? palette::kNothing : palette::kNavy);
        mView->mStorageNum->SetColor(chosenPlayers().empty() ? palette::kInk : palette::kWhite);
        mView->mStorageNum->SetText(
            T("player_list_storage_num", T("player_list_storage_num_color", color, total), target->max_num));
        mView->mMoveAllClearBtn->SetText(
            T(areAllChosen() ? "player_list_storage_move_all_clear" : "player_list_storage_move_all"));
    }

    // The same button chooses all, and then nobody again.
    void ChooseAll() {
        auto& chosen = chosenPlayers();
        if (areAllChosen()) chosen.clear();
        else if (roomLeft() < 1) return QuickDialog(T("player_list_storage_move_over"));
        else
            for (auto& player : movable())
                if (chosen.size() < roomLeft() && !chosen.contains(player)) chosen.add(player);
        Refresh();
    }

    void MoveOne(const Player& player) {
        auto move = bind(this, [this, player](const Storage& target) {
            if (target->max_num <= target->cur_num) return QuickDialog(T("player_list_storage_move_over"));
            StartMove(target);
            Choose(player);
            ConfirmMove(bind(this, &Scene::StopChoosing));
        });
        ChooseStorage(StorageType::Move, move);
    }

    void ConfirmMove(const Callback<>& cancelled = {}) {
        auto window = New<MoveConfirm::Builder>();
        window->mPlayerList = chosenPlayers();
        window->mIsAll = chosenPlayers().size() >= movable().size();
        window->mFromListInfo = shownStorage();
        window->mToListInfo = mBuilder->mMoveStorage;
        window->mOkBtnClick = bind(this, &Scene::Move);
        window->mCancelBtnClick = cancelled;
        window->AddScene();
    }

    void Move() {
        auto players = chosenPlayers().copy();  // TakeOffList() empties the list of those who are chosen
        auto ids = players.map([](auto& player) { return player->uniq_id; });
        AddIndependentJob(TeamPlayerMoveRequest::Create({.filter = kAllPlayers,
                              .sort = kAnyOrder,
                              .src_available_type = mBuilder->mListType,
                              .dst_available_type = mBuilder->mMoveStorage->available_type,
                              .uids = ids}),
            [this, players] { TakeOffList(players); });
    }

    // ---- Sale

    void ShowGain() {
        auto gain = GainOfSale(mChosenForSale);
        mView->mSoldAmountTotalText->SetText(
            T("player_list_gain", LocalizedNumberFormat(gain.coin), gain.gold, gain.silver, gain.bronze));
    }

    // The most precious ones are sold one by one.
    static bool IsPrecious(const Player& player) { return player->rarity >= int(Rarity::Gold); }
    PlayerDetails forSale() const {
        return mView->Shown().where([&](auto& player) { return mModel->CanSell(player) && !IsPrecious(player); });
    }

    String whyNotForSale(const Player& player) const {
        if (IsRorizirodi(player)) return T("rorizirodi_dialog_text_not_sale");
        if (player->f_lock == 1) return T("player_list_sell_chk_is_locked");
        if (player->is_loan == 1) return T("player_list_sell_chk_is_lend");
        if (mModel->IsRental(player)) return T("player_list_sell_chk_is_star");
        if (!mModel->IsOrganized(player)) return "";

        // Nothing tells the line-ups of the second career and the championship: for them, the message names the player.
        auto decks = mModel->DecksOf(player).map([](int deck) { return T("sell_confirm_deck_number", deck); });
        return T("sell_confirm_is_in_deck", decks.empty() ? GetShortOfDefaultName(player) : String::join("\n", decks));
    }

    void SellOne(const Player& player) {
        String why = whyNotForSale(player);
        if (why.empty()) Sell({player}, SellConfirm::Player);
        else QuickDialog(why);
    }

    Routine SellAll() {
        auto players = forSale();
        int most = mModel->Data->limit_player_retire_num_at_once;  // 0 is no limit
        if (most > 0 && players.size() > most) {
            players.resize(most);
            if (!co_await Confirm(T("sell_confirm_sell_all_limit_warning", most))) co_return;
        }
        Sell(players, SellConfirm::PlayerAll);
    }

    Routine Sell(PlayerDetails players, SellConfirm::SellType type) {
        bool isPreset = players.find([&](auto& player) { return mModel->IsPreset(player); });
        if (isPreset && !co_await Confirm(T("preset_setting_sell_confirm_msg"))) co_return;
        if (!GameMode::isMainCareer()) co_return SellInSecondCareer(players);
        auto window = New<SellConfirm::Builder>();
        window->mPlayerList = players;
        window->mItemList = mModel->Data->item_list;
        window->mStorage_type = mBuilder->mListType;
        window->mSellType = type;
        window->mHasUnsalableSSR = type == SellConfirm::PlayerAll && mView->Shown().find(IsPrecious);
        window->mOnSold = bind(this, [this, players](auto& reply) { FinishSale(T("sell_complete_msg"), players, reply); });
        window->AddScene();
    }

    void SellInSecondCareer(const PlayerDetails& players) {
        auto window = New<ZIzavSellConfirm::Builder>();
        window->mPlayerList = players;
        window->mSellPrice = players.map([](auto& player) {
            auto price = New<SSvZMPlayerSellPrice>();
            price->uid = player->uniq_id;
            price->zizav_coin = int(GainOfSale({player}).coin);
            return price;
        });
        window->mOnSold = bind(this, [this, players](auto& message, auto& reply) { FinishSale(message, players, reply); });
        window->AddScene();
    }

    void FinishSale(const String& message, const PlayerDetails& players, const Ref<wire::Record>& reply) {
        mModel->SetResponse(reply);
        Tell(message, bind(this, [this, players] { TakeOffList(players); }));
    }

    // The header counts the money only when the message has been read.
    void Tell(const String& message, const Callback<>& then) {
        QuickDialog(message, unbound([then] {
            Util::Resource::PlayResourceAnim();
            then();
        }));
    }

    // ---- Injuries, and players of the other career

    Routine Heal(Player player) {
        auto cost = CostOfHealing(player);
        if (!cost) co_return;
        String question = T("player_list_heal_confirm_dialog", LocalizedNumberFormat(cost->num), ToLbl(cost));
        Dialog::Cost price = {.resource = ToUIDialogType(cost), .required = cost->num, .turnRed = true};
        if (!co_await Confirm(Dialog::ArgumentType7(question, price))) co_return;
        if (!HasEnufResources(mModel->Data->item_list, cost)) co_return;
        auto reply = co_await Job(ByMode<TeamPlayerInjuryRecoveryRequest>::Create(player->uniq_id, kFromPlayerList));
        mModel->SetResponse(reply);
        mModel->Replace(reply->player_detail);
        Tell(T("sell_confirm_fully_healed_msg"), bind(this, &Scene::ShowList));
    }

    Routine EndRental(Player player) {
        if (mModel->IsPreset(player) && !co_await Confirm(T("preset_setting_kld_release_confirm_msg"))) co_return;
        if (IsEquipWearEvenOne(player) && !co_await Confirm(T("wear_quick_dialog_move_to_zizav"))) co_return;
        if (!co_await Confirm(T("human_rsrc_zizav_ask_kld_transferfinish"))) co_return;
        Ref<wire::Record> reply;
        if (GameMode::isMainCareer())
            reply = co_await Job(HumanRsrc::TeamPlayerSlotFromZIzavResetRequest::Create(player->uniq_id));
        else reply = co_await Job(ZIzavHumanRsrc::ZIzavTeamPlayerSlotFromKldResetRequest::Create(player->uniq_id));
        mModel->SetResponse(reply);
        String club = Context::GetClubInfo()->club_name;
        Tell(T("human_rsrc_zizav_exec_kld_transferfinish", player->name, club),
            bind(this, [this, player] { TakeOffList({player}); }));
    }

    Ref<PlayerListModel> mModel;
    PlayerDetails mChosenForSale = PlayerDetails(0);
    bool mIsSelling = false;
    std::optional<Mode> mMode;  // whose buttons are shown; none before the page opens
};

SCREEN("Prefabs/PlayerList/player_list", .tab = Header::HumanAffair)

}  // namespace
}  // namespace Palvo::Scenes::PlayerList
