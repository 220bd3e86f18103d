#include "scenes/organization/PitchInput.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/Player.h"
#include "model/Context.h"
#include "model/open/Development.h"
#include "model/squad/TempDeck.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::OrganizationTop {

using PALVO::Server::Define::GameDef;

void PitchInput::Listen() {
    if (!mOnChange) mOnChange = mLineUp->mOnClickContextMenuChange;
    Field& field = *mParts.field;
    if (mLineUp->isOwn()) {
        field.mIconClick = bind(this, &PitchInput::IconClick);
        field.mIconLongPress = bind(this, &PitchInput::IconLongPress);
    } else {
        field.mIconClick = bind(this, [this](Icon& icon) { EnemyClick(icon, kTap); });
        field.mIconLongPress = bind(this, [this](Icon& icon) { EnemyClick(icon, kLongPress); });
    }
    if (mLineUp->rules().isEditable()) field.mIconDrag = bind(this, &PitchInput::IconDrag);
    field.mFieldClick = bind(this, &PitchInput::RemoveContextMenu);
    ResetParts();
}

PitchInput::Field::Look PitchInput::look() const {
    return {.isNoReactWhenEmpty = !mLineUp->rules().isEditable() && !mLineUp->bringsInReserve(), .showsBadges = mLineUp->isOwn()};
}

void PitchInput::remember(const Card& player, bool isSingleClick) {
    auto& builder = *mLineUp->mSceneBuilder;
    builder.mLastSelectPlayerDetail = player;
    builder.mIsOpenedBenchWindow = mParts.isBenchWindow;
    builder.mIsIconSigleClick = isSingleClick;
}

// ---- Taps

// A tap on an entry first closes the menu, which forgets its player. He is remembered again for the way back.
Callback<> PitchInput::entry(const Callback<const Card&>& action, const Card& player) {
    return bind(this, [this, action, player] {
        remember(player, kTap);
        action(player);
    });
}

PitchInput::Menu PitchInput::menuOf(const Card& player) {
    auto& lineUp = *mLineUp;
    bool isToFill = player->is_empty && !lineUp.bringsInReserve();
    const char* change = isToFill ? "organization_player_list_add" : "organization_player_list_change";
    Menu menu = {{T(change), entry(mOnChange, player)}};
    if (lineUp.bringsInReserve()) return menu;

    if (player->inj_week > 0) menu.add({T("player_list_context_heal_btn"), entry(lineUp.mOnClickContextMenuHeal, player)});
    else menu.add({T("organization_player_list_training"), entry(lineUp.mOnClickContextMenuTrain, player)});
    menu.add({T("organization_player_list_info"), entry(lineUp.mOnClickContextMenuDetail, player)});

    auto& builder = *lineUp.mSceneBuilder;
    bool isNational = lineUp.mode() == DisplayMode::SpNationalFirst || lineUp.mode() == DisplayMode::SpNational ||
                      (builder.mEnterFromMatchTop && IsSpNational(builder.mSceneMode));
    // The second entry trains him or, if he is injured, heals him. Players of a national team can only be healed.
    auto& training = menu[1];
    auto& detail = menu[2];
    training.isOpen = !player->is_empty && (player->inj_week > 0 || !isNational);
    detail.isOpen = !player->is_empty;

    String lock = player->is_empty ? String("") : Context::GetLockMes(GameDef::MENU_LOCK_TYPE_TEAM_GROW);
    if (lock.empty() && lineUp.rules().has(PlayerLocks) && player->f_lock_enha == 1) lock = player->f_lock_enha_msg;
    if (!lock.empty()) training.lock = detail.lock = lock;  // both lead to the screen where he is trained
    return menu;
}

void PitchInput::IconClick(Icon& icon) {
    if (mOnlySwap) return;
    Card player = icon.GetDetailData();
    if (!mLineUp->rules().isEditable() && !mLineUp->bringsInReserve()) return;
    mParts.menu->Open(icon, menuOf(player), bind(this, [this] {
        forget();
        ResetParts();
        mEnableBtns(true);
    }));
    if (!mParts.menu->IsOpened()) return;  // a second tap on him has closed it

    remember(player, kTap);
    mEnableBtns(false);
    if (mLineUp->bringsInReserve()) SetPlayerToMiniDetail(&icon);
    else SetPlayerFromMiniDetail(player);
}

void PitchInput::IconLongPress(Icon& icon) {
    if (icon.IsEmpty() || mOnlySwap) return;
    RemoveContextMenu();
    // On a bench that can't be changed, he is shown as a player of another club would be.
    if (mParts.isBenchWindow && !mLineUp->rules().isEditable()) return EnemyClick(icon, kLongPress);
    remember(icon.GetDetailData(), kLongPress);
    mLineUp->mOnLongPressPlayer(icon.GetDetailData());
}

// Shows a player of a team that can't be arranged here: an opponent, or the preview of a preset.
void PitchInput::EnemyClick(Icon& icon, bool isSingleClick) {
    if (icon.IsEmpty()) return;
    remember(icon.GetDetailData(), isSingleClick);
    auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
    hub->mPlayerDetail = icon.GetDetailData();
    hub->mPlayerDetailList = mLineUp->cards().copy();  // the hub changes its list
    hub->mUniformSettingGroup = mLineUp->mModel->mUniformSettingGroup;
    hub->mDisableLockForce = true;           // the hub offers no lock, not even for the user's own player
    hub->mOwnPlayer = mLineUp->isPreview();  // a preset has the user's players
    hub->ChangeScene();
}

void PitchInput::RemoveContextMenu() {
    mParts.menu->Hide();
    ResetParts();
}

void PitchInput::Reselect(const Card& player) {
    bool wasTapped = mLineUp->mSceneBuilder->mIsIconSigleClick;
    if (!mLineUp->cards().find([&](auto& card) { return card->uniq_id == player->uniq_id; })) return forget();
    Icon* icon = mParts.field->SelectPlayer(player);  // also turns the bench to the half where he sits
    if (icon && wasTapped && mLineUp->isOwn()) IconClick(*icon);
    else forget();  // his menu wasn't open when the user left
}

// ---- The two panels

void PitchInput::fill(Organization::MiniDetail& panel, const Card& player) {
    panel.SetPlayer(player, mLineUp->deck()->formation_id, Field::ExtraOf(*mLineUp->mModel, player));
    panel.shield().mOnLongPress = bind(this, [this, player] { mLineUp->mOnLongPressPlayer(player); });
}

static String hintOf(const LineUp& lineUp) {
    return T(lineUp.bringsInReserve() ? "organization_top_swap_hint" : "organization_top_drag_hint");
}

void PitchInput::SetPlayerFromMiniDetail(const Card& player) {
    bool isShown = player && !player->is_empty;
    mParts.panels->SetActive(isShown);
    mParts.panels->mSelectPanel->SetEmpty(hintOf(*mLineUp));
    if (isShown) fill(*mParts.panels->mBasePanel, player);
}

// Called every frame of a drag; the trial is only made when another player comes under the finger.
void PitchInput::SetPlayerToMiniDetail(const Icon* icon) {
    auto& select = *mParts.panels->mSelectPanel;
    Card other = icon && !icon->IsEmpty() ? icon->GetDetailData() : nullptr;
    if (other == select.PlayerDetail()) return;
    if (!other) {
        select.SetEmpty(hintOf(*mLineUp));
        return endComparison();
    }

    fill(select, other);
    auto trial = mLineUp->mModel->WorkingDeck()->TryPlayer(mParts.panels->mBasePanel->PlayerDetail(), other);
    mOnCompare(&trial.team.graph, trial.team.teamScore);
}

void PitchInput::ResetParts() {
    endComparison();
    if (mLineUp->bringsInReserve()) SetPlayerFromMiniDetail(mLineUp->mSceneBuilder->mReservePlayerData->mPlayerDetail);
    else SetPlayerFromMiniDetail(nullptr);
}

// ---- Dragging

void PitchInput::BlockForSwap(const Icon& from, const Icon& to) {
    mOnlySwap = {from.GetDetailData()->uniq_id, to.GetDetailData()->uniq_id};
}

bool PitchInput::isBlocked(const Icon* icon) const {
    return icon && mOnlySwap && !mOnlySwap.contains(icon->GetDetailData()->uniq_id);
}

void PitchInput::IconDrag(Icon& icon, Field::DragState state, Icon* over) {
    // Everybody can be dragged, but while a guide asks for one swap, nobody else changes places.
    if (isBlocked(&icon) || isBlocked(over)) over = nullptr;

    if (state == Field::DragState::Begin) {
        mParts.menu->Hide();
        mParts.field->StopCombinations();
        mParts.field->SetCombinationAlpha(0);
        SetPlayerFromMiniDetail(icon.GetDetailData());
        mEnableBtns(false);
    }

    if (state != Field::DragState::End) return SetPlayerToMiniDetail(over);

    mParts.field->SetCombinationAlpha(1);
    mEnableBtns(true);
    ResetParts();
    if (!over) return;

    Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_TAP);
    mLineUp->mModel->WorkingDeck()->ChangePlayer(icon.GetDetailData(), over->GetDetailData());
    RestoreBlock();
    mLineUp->mOnMemberChanged();
}

}  // namespace Palvo::Scenes::OrganizationTop
