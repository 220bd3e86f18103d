/*
 * Runs one list of players for several purposes, which mListType tells apart: everybody, the
 * companions, or those who need rest. UpdateList filters and sorts the roster for a tab, turns the
 * players into mSlots and hands these to the view, which has Fill dress each cell. Refresh keeps
 * the slots and only shows them and the counts anew. Taps on tabs and cards go out through
 * callbacks, and the owner answers them with UpdateList, Refresh or OpenContextMenu.
 */
#include "scenes/nurture/StarChallengePlayerList.h"

#include "engine/Clock.h"
#include "engine/ui/Kit.h"
#include "model/Context2.h"
#include "model/UniformSetting.h"
#include "model/ext/Cards.h"
#include "model/open/Details.h"
#include "model/open/Sort.h"
#include "model/sort/GetSortList.h"
#include "ui/Afterimage.h"

#include <cmath>

namespace Palvo::Scenes::StarChallenge {

using Card = PlayerDetailShield;

constexpr auto kSortMode = SortFilter::Mode::StarChallenge_PlayerList;
constexpr Vec2 kCardSize = {159, 212};
constexpr float kDeckMarkHeight = 34;  // below a card
// Bounds the loop in UpdateList that adds free slots.
constexpr int kMostPlaces = 1000;      // of a position, whatever the server says
// The order must match the values of TabType, because ShowTabsAndCount casts between them and the
// index of a tab.
constexpr const char* kTabs[] = {"event_starchallenge_common_pos_fw", "event_starchallenge_common_pos_mf",
    "event_starchallenge_common_pos_df", "event_starchallenge_common_pos_gk"};

void PlayerCell::SetDeckMark(bool hasRoom, const String& mark) {
    // The height is 212 without a mark and 246 with room for one. Fill asks for the room whenever
    // there is a deck, even for players outside it, so that all cells are equally high.
    float height = kCardSize.y + (hasRoom ? kDeckMarkHeight : 0);
    engine::kit::room(node(), {.height = height, .minHeight = height});
    mDeckTxt->SetText(mark);
}

// The clock drives the blinking, so that all marks blink in step.
void PlayerCell::OnFrame() {
    // One blink takes 2 pi / 4, about 1.6 seconds.
    constexpr double kSpeed = 4;   // radians a second
    constexpr double kMean = .65;  // the alpha goes from .3 to 1
    double alpha = kMean + (1 - kMean) * std::cos(Clock::time() * kSpeed);
    mDeckTxt.node()->GetOrAddComponent<GroupAlpha>()->SetAlpha(float(alpha));
}

StarChallengePlayerList::StarChallengePlayerList(
    PlayerListView& view, const Ref<Roster>& roster, ListType type, const Array<int64_t>& picks)
    : mView(&view), mRoster(roster), mListType(type), mPicks(picks) {}

// A position that the roster doesn't list gives an empty info, so callers can read its fields
// without a check.
static Ref<SSvEventNurturePosPlayerInfo> slotsAt(const StarChallengePlayerList::Roster& roster, TabType tab) {
    auto* slots = roster.join_player_list.find([&](auto& one) { return one->pos_id == StarChallengePlayerList::GetPosId(tab); });
    return slots ? *slots : New<SSvEventNurturePosPlayerInfo>();
}

Array<int64_t> StarChallengePlayerList::companionsAt(TabType tab) const { return slotsAt(*mRoster, tab)->player_uid_list; }
Array<int64_t> StarChallengePlayerList::shownCompanions() const {
    // Reads the slots, not the roster, so it covers just the current tab after sorting and
    // filtering, and it needs an UpdateList first. Free slots have no player and are passed over.
    auto shown = mSlots.where([this](auto& slot) { return slot.player && isCompanion(slot.player); });
    return shown.map([](auto& slot) { return slot.player->uniq_id; });
}

int StarChallengePlayerList::GetPosSlotMax(TabType tab) const { return slotsAt(*mRoster, tab)->slot_max; }

// No value means that the server sent no count for this player, which is not the same as 0.
// Callers who don't care use value_or(0), while Fill hands the difference on to the card.
std::optional<int> StarChallengePlayerList::playableOf(int64_t player) const {
    auto* left = mRoster->pl_remain_match_list.find([&](auto& one) { return one->uid == player; });
    return left ? std::optional((*left)->num) : std::nullopt;
}

Array<Player> StarChallengePlayerList::picked() const {
    Array<Player> players(0);
    // Going through the picks first keeps the order in which they were picked. A pick that isn't
    // in the roster is left out.
    for (int64_t uid : mPicks) players.addAll(mRoster->player_detail_list.where([&](auto& one) { return one->uniq_id == uid; }));
    return players;
}

// Another card of the same person is the trainee, a companion or picked.
bool StarChallengePlayerList::isDuplicated(const Player& player) const {
    // g_id stands for the person and uniq_id for the single card. A companion or a picked player
    // also matches himself here, so isBarred lets those through before it asks.
    return player->g_id == mRoster->event_player_gid || mRoster->player_detail_list.find([&](auto& other) {
        return other->g_id == player->g_id && (isCompanion(other) || mPicks.contains(other->uniq_id));
    });
}

bool StarChallengePlayerList::isBarred(const Player& player) const {
    if (mListType == ListType::Recovery) return playableOf(player->uniq_id).value_or(0) >= PLAYABLE_NUM_MAX;
    // Companions and picked players are let through before the places are counted, or a full
    // position would bar the very players who fill it.
    if (mListType != ListType::PlayerAll || isCompanion(player) || mPicks.contains(player->uniq_id)) return false;
    // With 5 places, 3 companions and 2 picks, 3 + 2 reaches 5 and the remaining players are
    // barred.
    return isDuplicated(player) || companionsAt(mTabType).size() + mPicks.size() >= GetPosSlotMax(mTabType);
}

void StarChallengePlayerList::UpdateList(TabType tab) {
    // Set first, because ShowTabsAndCount and isBarred read the tab from here.
    mTabType = tab;
    bool isForRest = mListType == ListType::Recovery;
    PlayerListInfo info = {.isPlayableLast = isForRest};  // the tired come first
    for (auto& left : mRoster->pl_remain_match_list) info.playable.insert(left->uid, left);
    bool showsEverybody = mListType == ListType::None || mListType == ListType::PlayerAll;  // not only the companions
    auto players = GetSortList(mRoster->player_detail_list, kSortMode, info).where([&](auto& player) {
        return ext_pdId_to_posId(player) == GetPosId(tab) && (showsEverybody || isCompanion(player));
    });
    bool isDuringRun = bool(mRoster->pl_remain_match_list);  // before a run, the server sends no such list
    bool areOwn = !isDuringRun;                              // the companions of a run are copies of the user's players
    Open::SetPlayersShown(players, UniformSettingGroup(mRoster->uniform), areOwn);

    mSlots = players.map([](auto& player) { return Slot{player}; });
    bool showsFreeSlots = mListType == ListType::Companion;
    // With 5 places and 3 companions shown, two empty slots follow them. For other types places is
    // 0, and none are added.
    int places = showsFreeSlots ? std::min(GetPosSlotMax(tab), kMostPlaces) : 0;
    while (mSlots.size() < places) mSlots.add({});

    // The menu was opened at a card of the old list, which may now show somebody else.
    mView->mContextMenu->Hide();
    mView->mSortBtn->SetIsOnWithoutNotify(WasSetFilter(kSortMode));
    mView->mSortBtn->SetOnClick(bind(this, &StarChallengePlayerList::OnClickSort));
    mView->mSwitchBtn->onClick = bind(this, &StarChallengePlayerList::OnClickSwitch);
    mView->mList.Show(mSlots, bind(this, &StarChallengePlayerList::Fill));
    ShowTabsAndCount();
}

// The roster is shared, so its other holders see the new companions as well. The slots depend on
// them and have to be built again.
void StarChallengePlayerList::RefreshList(const Array<Ref<SSvEventNurturePosPlayerInfo>>& companions) {
    mRoster->join_player_list = companions;
    UpdateList(mTabType);
}

void StarChallengePlayerList::Refresh() {
    mView->mList->Refresh();
    ShowTabsAndCount();
}

void StarChallengePlayerList::ShowTabsAndCount() {
    Array<String> labels = {T(kTabs[0]), T(kTabs[1]), T(kTabs[2]), T(kTabs[3])};
    int current = int(mTabType) % labels.size();  // for TabType::All the first one, as in GetPosId()
    // A tap doesn't switch the list by itself. It only tells the owner, who calls UpdateList once
    // the change is allowed, and a tap on the current tab does nothing more.
    auto open = [this, current](int tab) {
        mView->mTabs->SetCurrentTab(current);  // the old tab again, until UpdateList is called
        if (tab != current) onClickTab(TabType(tab));
    };
    mView->mTabs->SetBtns(labels, bind(this, open), current);

    auto companions = companionsAt(mTabType);
    // A companion without a count is taken to have none left: with counts of 2, 0 and a missing
    // one, this gives 1 of 3 companions.
    int withMatchesLeft = companions.where([&](int64_t uid) { return playableOf(uid).value_or(0) > 0; }).size();
    if (mListType == ListType::Companion)
        mView->mCountTxt->SetText(T("event_starchallenge_companion_list_title", companions.size(), GetPosSlotMax(mTabType)));
    else if (mListType == ListType::Confirm)
        mView->mCountTxt->SetText(T("event_starchallenge_companion_confirm_list_title", withMatchesLeft, companions.size()));
    else if (mListType == ListType::PlayerAll)
        mView->mTitleTxt->SetText(T("player_list_count", mSlots.size(), mRoster->player_slot_max));
}

// Sets each property both ways, on and off, since a cell may have shown another slot before.
void StarChallengePlayerList::Fill(PlayerCell& cell, Slot& slot) {
    Player player = slot.player;
    Card& card = *cell.mShield;
    card.SetActive(bool(player));
    cell.mPlayerBlank->SetActive(!player);
    // On a free slot the player is null, and onClickIcon gets that null when the blank is tapped.
    card.mOnClick = bind(this, [this, player] { onClickIcon(player); });
    cell.mPlayerBlank->onClick = card.mOnClick;

    bool isInDeck = player && mRoster->deck_player_uids.contains(player->uniq_id);
    const char* markKey =
        mListType == ListType::PlayerAll ? "player_list_is_organized_label_in_use" : "player_list_is_organized_label";
    cell.SetDeckMark(!mRoster->deck_player_uids.empty(), isInDeck ? T(markKey) : String(""));
    if (!player) return;

    int pick = mPicks.indexOf(player->uniq_id) + 1;  // 1 for the first who was picked, 0 for a player who wasn't
    Ref<UniformSetting> kit = UniformSettingGroup(mRoster->uniform).GetDefaultOrGk(player->pd_id);
    card.PopulateData(player, mDispMode, {.mScModeActPt = playableOf(player->uniq_id), .mKit = kit});
    card.SetCoverUpperHalf(isBarred(player));
    // A player in transfer training is dimmed but not covered, while a barred one is both.
    card.SetDimmed(isBarred(player) || ExtIsTransferTraining(player));
    card.SetCursor(pick > 0 || (mListType == ListType::PlayerAll && isCompanion(player)));
    card.SetNumber(pick);
    card.SetIsNew(mRoster->new_player_u_ids.contains(player->uniq_id));
}

void StarChallengePlayerList::OpenContextMenu(const Player& player, const Array<Shared::ContextMenu::Entry>& entries) {
    auto& menu = *mView->mContextMenu;
    // A second tap on the same card closes the menu. If it has been closed in another way since,
    // the tap opens it again.
    bool isAgain = player == mLastClicked;
    mLastClicked = player;
    if (isAgain && menu.IsOpened()) return menu.Hide();
    auto* slot = mSlots.find([&](auto& one) { return one.player == player; });  // there is one: his card has been tapped
    // The slot's distance from the first one is its row. When the list has no cell for that row,
    // no menu opens.
    if (auto* cell = mView->mList.row(int(slot - mSlots.begin()))) menu.Show(cell->node(), entries);
}

void StarChallengePlayerList::OnClickSort() {
    auto window = New<SortWindow::Builder>();
    window->mList = kSortMode;
    window->mPlayerList = mRoster->player_detail_list;
    window->mCloseCb = bind(this, [this](const SortWindow::CloseBuilder& chosen) {
        bool hasFilteredByAbility = chosen.mSortTerm == int(SortFilter::SortTerm::FilterAbility);
        // Chosen before UpdateList, so that the cards are filled in the new mode at once.
        mDispMode = hasFilteredByAbility ? Card::Ability : Card::MixMode;
        mSortMenuClosedCb();
        UpdateList(mTabType);
    });
    window->AddScene();
}

void StarChallengePlayerList::OnClickSwitch() {
    DaskExtensions::DissolveScreen();
    Array<Card::DisplayMode> modes = {
        Card::MixMode, Card::ConditionGradeRank, Card::PlayStyle, Card::Tactics, Card::NationalFlag, Card::Club, Card::Ability};
    if (!Context2::IsEnableClubTeam()) modes.remove(Card::Club);
    // Goes round: without Club six modes remain, and after Ability at 5 comes 6 % 6 = 0, MixMode.
    // A mode that isn't in the list has index -1 and leads to MixMode too.
    mDispMode = modes[(modes.indexOf(mDispMode) + 1) % modes.size()];
    Refresh();
}

// ---- Looks

void PlayerCell::Dress() {
    using namespace engine::kit;
    // The cells share the width of the row, while the card inside keeps its own size.
    room(node(), {.width = kCardSize.x, .minWidth = 1, .growX = 1, .growY = 0});
    dock(*mShield.node(), {.5f, 1}, {}, kCardSize);
    dock(*mPlayerBlank.node(), {.5f, 1}, {}, kCardSize);
    Image& frame = *mPlayerBlank.node()->GetComponent<Image>();
    frame.SetColor(kPlate);
    frame.SetShape({.radius = kRound, .border = 2, .borderColor = kSoft});

    // The mark sits at the opposite end from the card, in the 34 that SetDeckMark adds: 2 from the
    // edge and 28 high, which leaves 4 between them.
    dock(*mDeckTxt.node(), {.5f, 0}, {0, 2}, {kCardSize.x, 28});
    say(mDeckTxt, 18);
    mDeckTxt->SetPlate(kDusk);
    mDeckTxt->SetRadius(14);
    mDeckTxt->SetMargin({14, 2});
}

}  // namespace Palvo::Scenes::StarChallenge
