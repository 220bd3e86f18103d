/*
 * Runs a list of the user's players: it sorts them, fills their cards, and keeps track of who is
 * chosen. Setup stores the players and the place, ShowSorted makes mShown from them, and the
 * scroll list then calls Fill for its cards. The display mode is kept in mPlace, which the caller
 * shares, and sorting, switching and filling read it there, so Setup has to come before them. A
 * change of the choice ends in SetSelected, which updates the preview, tells the screen and fills
 * the cards again.
 */
#include "widgets/PlayerSelectListBase.h"

#include "api/EventNurture.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "model/ClManagerData.h"
#include "model/Context2.h"
#include "model/ext/Cards.h"
#include "model/ext/Formations.h"
#include "model/ext/Growth.h"
#include "model/open/Details.h"
#include "model/open/Sort.h"
#include "ui/Afterimage.h"
#include "ui/Buttons.h"
#include "widgets/SetScroll.h"
#include "widgets/SkillPanel.h"

namespace Palvo::Scenes::Shared {

using namespace HttpRequest;
using Card = PlayerDetailShield;

void PlayerSelectListBase::OnCreate() {
    ViewBase::OnCreate();
    mDispModes = {Card::Condition, Card::PlayerImg, Card::PlayStyle, Card::Tactics, Card::NationalFlag};
    if (Context2::IsEnableClubTeam()) mDispModes.addAll({Card::Club, Card::Ability});
    mSortBtn->SetOnClick(bind(this, &PlayerSelectListBase::OpenSortWindow));
    mSwitchBtn->onClick = bind(this, &PlayerSelectListBase::SwitchCards);
}

// ---- What is shown

void PlayerSelectListBase::Setup(
    const PlayerDetails& players, SortFilter::Mode mode, const Ref<PlayersPlace>& place, const PlayerListInfo& info) {
    mPlayers = players;
    mMode = mode;
    mPlace = place;
    mInfo = info;
    ShowSorted();
}

void PlayerSelectListBase::ShowSorted() {
    // Comes first, while the cards and the menu still belong to the old list.
    Deselect();
    ForgetFiltersNobodyFits(mPlayers, mMode);
    mShown = GetSortList(mPlayers, mMode, mInfo);
    Open::playersShown = mShown;                // a player's detail leafs through them
    bool hasAssistant = bool(mInfo.assistant);  // only then the filter for an assistant's pupils counts
    mSortBtn->SetIsOnWithoutNotify(WasSetFilter(mMode, hasAssistant));
    mShownAsNew = Array<int64_t>(0);
    mScrollRect.Show(mShown, bind(this, &PlayerSelectListBase::Fill));
    // Has to follow Show(), because Select() does nothing for a player without a row.
    RestoreFromScrollPosSnapshot(*mScrollRect, mPlace, mShown.map([](auto& player) { return player->uniq_id; }),
        bind(this, [this](int index) { Select(mShown.get(index)); }));
}

void PlayerSelectListBase::Refresh() { mScrollRect->Refresh(); }

Card::ExtraInfo PlayerSelectListBase::extraOf(const Player& player) const {
    Card::ExtraInfo extra;
    if (!player) return extra;
    // In the star challenge: how many matches he can still play.
    if (auto playable = mInfo.playable.get(player->uniq_id)) extra.mScModeActPt = playable->num;
    if (mKits) extra.mKit = mKits->GetDefaultOrGk(player->pd_id);
    return extra;
}

void PlayerSelectListBase::Fill(Card& card, SSvPlayerDetail& one) {
    Player player = &one;
    card.PopulateData(player, Card::DisplayMode(mPlace->mDispMode), extraOf(player));
    card.SetCursor(player == mSelected);
    card.mOnClick = bind(this, [this, player] { Select(player); });
    PutMarks(card, player);
    // Comes last, so that what the screen sets on the card wins over the defaults above.
    mOnFill(card, player);
}

void PlayerSelectListBase::PutMarks(Card& card, const Player& player) {
    int64_t id = player->uniq_id;
    // On the first fill, an unread player is set to read and noted in mShownAsNew. When Refresh()
    // fills his card again he counts as read, but the note keeps his mark.
    if (mNewUidRead.contains(id) && !mNewUidRead[id]) {
        mNewUidRead[id] = true;
        mShownAsNew.add(id);
    }
    card.SetIsNew(mShownAsNew.contains(id));

    bool canImprove = false;
    if (mItemList) {
        // Without mPosCoin, the check for the badge reckons with no money.
        int money = mPosCoin ? mPosCoin(IsZIzav(player)) : 0;
        canImprove = ExtHasEnhancement(player, mItemList, money);
    }
    card.SetBadgeActive(canImprove);

    if (ExtIsRented(player, mRentalList)) card.SetCoverLabel(Card::Label::isRental);
    card.SetBlockRay(mInvalid && mInvalid(player));
}

void PlayerSelectListBase::SetPanel(AthleteDevSkillInheritance::SkillPanel& panel, int formationId) {
    mPanel = &panel;
    mFormationId = formationId;
    // Shows the present choice at once; later calls come from SetSelected and SwitchCards.
    Preview();
}

void PlayerSelectListBase::Preview() {
    auto mode = mPlace ? Card::DisplayMode(mPlace->mDispMode) : Card::Condition;  // no place: before Setup()
    if (mPanel) mPanel->SetPlayer(mSelected, mFormationId, mode, extraOf(mSelected));
}

// Counts mShown, so call it after Setup, and again whenever the list has changed.
void PlayerSelectListBase::SetCount(OrganizationPlayerListType type, int reserveMax) {
    constexpr int kBench = 9;
    String title = T("organization_player_list_title");
    auto most = [&] {
        switch (type) {
            using enum OrganizationPlayerListType;
            case ALL:
            case ALL_defaultReserve: return reserveMax + kStarters + kBench;
            case Stamen: return kStarters;
            case Bench: return kBench;
            case Reserve: return reserveMax;
            default: return kStarters + kBench;
        }
    };
    // For Bench with 7 players shown and a reserveMax of 20, the numbers are 7 and 9. A reserveMax
    // of 0 leaves the bare title, even for Stamen or Bench.
    mWinTitleTxt->SetText(reserveMax > 0 ? title + T("organization_player_list_count", mShown.size(), most()) : title);
}

PlayerDetails PlayerSelectListBase::GetList(
    OrganizationPlayerListType type, const PlayerDetails& players, const Array<int64_t>& uidList) {
    constexpr int kStarting = 1, kOnBench = 2, kInReserve = 3;  // answers of ExtGetPosIdxType()
    auto fits = [&](const Player& player) {
        // Places are counted from 1. Who isn't in the deck gets 0, which is a place in reserve.
        int posIdx = uidList ? uidList.indexOf(player->uniq_id) + 1 : player->pos_idx;
        int part = ExtGetPosIdxType(posIdx);
        switch (type) {
            using enum OrganizationPlayerListType;
            case Stamen: return part == kStarting;
            case Bench: return part == kOnBench;
            case Reserve: return part == kInReserve;
            // Takes 1 and 2 together, so it relies on the reserve having the highest number.
            case StamenBench: return part < kInReserve;
            default: return true;
        }
    };
    return players.where(fits);
}

// ---- What the user does

void PlayerSelectListBase::Remember(const Player& player) { mPlace->Remember(mShown.indexOf(player), player->uniq_id); }

void PlayerSelectListBase::Select(const Player& player) {
    Card* card = player ? mScrollRect.row(mShown.indexOf(player)) : nullptr;
    // For no player, or one whose card has no row now, the former choice stays.
    if (!card) return;

    // A second tap lets him go, unless his menu has been closed meanwhile: then it opens again.
    Menu entries = menuOf(player);
    if (player == mSelected && (entries.empty() || mContextMenu->IsOpened())) return Deselect();

    // Closing the menu calls Deselect, so it has to happen before the new player is set, or he
    // would be dropped at once. If the menu of another player was open, mOnSelect hears of nobody
    // first and then of the new one.
    mContextMenu->Hide();
    SetSelected(player);
    if (!entries.empty()) mContextMenu->Show(card->node(), entries, bind(this, &PlayerSelectListBase::Deselect));
}

void PlayerSelectListBase::SetSelected(const Player& player) {
    mSelected = player;
    Preview();
    mOnSelect(player);
    Refresh();
}

// The menu goes when an entry is tapped, but its player stays chosen under the windows that the entry opens.
PlayerSelectListBase::Menu PlayerSelectListBase::menuOf(const Player& player) {
    Menu entries = mMenuOf ? mMenuOf(player) : Menu(0);
    // Each click is copied into its wrapper before the wrapper takes its place, so the wrapper
    // calls the entry's own action and not itself.
    for (auto& entry : entries)
        entry.click = bind(this, [this, player, click = entry.click] {
            // Comes before the action, so that Selected() already gives this player when it runs.
            SetSelected(player);
            click();
        });
    return entries;
}

void PlayerSelectListBase::Deselect() {
    // Ends the inner call that the closing menu makes, so mOnSelect is told only once that nobody
    // is chosen.
    if (!mSelected) return;
    mSelected = nullptr;  // first, since the menu calls Deselect again when it closes
    mContextMenu->Hide();
    SetSelected(nullptr);
}

int SortTermToViewMode(int sortTerm, int current) {
    switch (SortFilter::SortTerm(sortTerm)) {
        using enum SortFilter::SortTerm;
        case Ability: return Card::ConditionGradeRank;
        case Injured: return Card::Skill;  // where skills are inherited, this term sorts by the level of the first one
        case PlayStyle: return Card::PlayStyle;
        case LimitBreak: return Card::LimitBreak;
        case FilterAbility: return Card::Ability;
        case Tactics: return current;
        default: return Card::MixMode;
    }
}

int PlayerSelectListBase::modeAfterSorting(int sortTerm) const {
    if (mAfterSorting == AfterSorting::Same) return mPlace->mDispMode;
    if (mAfterSorting == AfterSorting::SortTerm) return SortTermToViewMode(sortTerm, mPlace->mDispMode);
    // Faces has one exception: after sorting by FilterAbility, the cards show the abilities.
    return sortTerm == int(SortFilter::SortTerm::FilterAbility) ? Card::Ability : Card::MixMode;
}

void PlayerSelectListBase::OpenSortWindow() {
    auto window = New<SortWindow::Builder>();
    window->mList = mMode;
    // The full list and not mShown, so that players whom the present filter leaves out can come
    // back.
    window->mPlayerList = mPlayers;
    window->mAssistantData = mInfo.assistant;
    window->mCloseCb = bind(this, [this](const SortWindow::CloseBuilder& chosen) {
        // The place is changed before ShowSorted(), which reads the display mode and the position
        // from it. mOnSorted comes after, when Shown() gives the new list.
        mPlace->mDispMode = modeAfterSorting(chosen.mSortTerm);
        mPlace->position = 0;  // the list begins at its top again
        mPlace->item = -1;     // nobody is chosen
        mOnSwitched(mPlace->mDispMode);
        ShowSorted();
        mOnSorted();
    });
    window->AddScene();
}

void PlayerSelectListBase::SwitchCards() {
    DaskExtensions::DissolveScreen();
    // Some screens put Card::Club into mDispModes without asking whether clubs are shown.
    auto modes = mDispModes.where([](int mode) { return mode != Card::Club || Context2::IsEnableClubTeam(); });
    int current = modes.indexOf(mPlace->mDispMode);
    if (current < 0 && mPlace->mDispMode == Card::MixMode) current = modes.indexOf(Card::PlayerImg);  // both show the face
    // With the modes from OnCreate, MixMode counts as PlayerImg at 1, so the next is PlayStyle at
    // 2. A mode that isn't in the list has -1 and leads to the first one. At least one mode has to
    // be left, as the remainder needs a divisor other than 0.
    mPlace->mDispMode = modes[(current + 1) % modes.size()];
    mOnSwitched(mPlace->mDispMode);
    // The panel shows its player in the same mode as the cards, so it has to follow the switch
    // too.
    Preview();
    Refresh();
}

}  // namespace Palvo::Scenes::Shared
