/*
 * Keeps one constant table with a row for each display mode and answers questions about a mode
 * from it: whose deck is shown, what may be changed, which number goes into requests. A row is
 * found by using the mode as an index, so the table must follow the order of the enum, which is
 * checked at compile time. Some callers also have a scene mode. For the request number it takes
 * precedence over the row unless it is None, while the two yes-or-no tests at the end are true if
 * either the display mode or the scene mode fits.
 */
#include "model/squad/DisplayModes.h"

#include <iterator>

namespace Palvo::Scenes::OrganizationTop {

namespace {

using enum DisplayMode;
using enum Squad;

// What the user can do with a deck, by its button for the strategy: change it, look at it, or look at it without such a button.
constexpr auto kEdit = StrategyBtnState::Active, kLook = StrategyBtnState::Inactive, kBare = StrategyBtnState::Hide;
constexpr auto kChange = CoachIconState::CanChange, kDetail = CoachIconState::DetailOnly, kHidden = CoachIconState::Hide;

// These sets build on each other, so a trait added to kArranged also reaches kClub and kNurtured
// and each row that uses one of the three. kRival shares no trait with them.
constexpr unsigned kArranged = OwnPlayers | AutoSelect | PlanAB;
constexpr unsigned kClub = kArranged | Reserve | DeckTabs | Presets;
constexpr unsigned kNurtured = kArranged | Reserve | DeckTabs | Growth;
constexpr unsigned kRival = Opponent | OtherBar;

// clang-format off
constexpr ModeRules kModes[] = {
    // mode                              squad     deck   manager  assistant pre-scene, traits, and the key of the end button
    {OrgTop,                             Club,     kEdit, kChange, kChange,  1, kClub | Growth | Guides | PlayerLocks | OwnBar},
    {MatchPlayer,                        Club,     kEdit, kChange, kChange,  1, kClub | Growth | PlayerLocks | OwnBar},
    {MatchEnemy,                         Club,     kLook, kHidden, kHidden,  1, kRival},
    {OrgCopyDeck,                        Club,     kLook, kDetail, kDetail,  1, PlanAB | Guides | OwnBar, "preset_setting_save_btn"},
    {SpNationalFirst,                    National, kEdit, kDetail, kHidden,  6, kArranged | Reserve | Guides, "sp_national_end_player_select"},
    {SpNational,                         National, kEdit, kDetail, kHidden,  6, kArranged | Guides},
    {SpNationalMatchPlayer,              National, kEdit, kDetail, kHidden,  6, kArranged | Guides},
    {SpNationalEnemy,                    National, kLook, kHidden, kHidden,  6, Opponent | Guides},
    {PvP,                                Club,     kEdit, kChange, kChange,  9, kClub | Growth | Guides | OwnBar},
    {PvPEnemy,                           Club,     kLook, kDetail, kDetail,  9, kRival},
    {PvPCSQualify,                       Club,     kEdit, kChange, kChange, 11, kClub | Growth | Guides | OwnBar},
    {PvPCSQualifyEnemy,                  Club,     kLook, kDetail, kDetail, 11, kRival},
    {PvPCSFinal,                         Final,    kEdit, kChange, kChange, 12, kArranged | Reserve | Growth | Guides},
    {PvPCSFinalTournament,               Club,     kLook, kDetail, kDetail, 12, kRival | DeckNote},
    {PvPCSFinalDeckPick,                 Club,     kLook, kDetail, kDetail, 12, PlanAB | DeckTabs | Guides, "pvp_cs_final_top_overwrite_entry_deck_btn"},
    {PvPCSSupportTournament,             Club,     kLook, kDetail, kDetail, 12, kRival | DeckNote | Support},
    {PvPCSSupport,                       Club,     kLook, kDetail, kDetail, 12, kRival | Support},
    {PvPCSWatch,                         Club,     kLook, kDetail, kDetail, 12, kRival},
    {SwapWzReservePlayer,                Club,     kLook, kDetail, kDetail,  1, OwnPlayers | Guides},
    {StarChallenge_MatchEnemy,           Club,     kBare, kHidden, kHidden, 21, kRival},
    {StarChallenge_DuringCompanionSel,   Club,     kBare, kDetail, kDetail, 20, OwnPlayers | DeckTabs},
    {StarChallenge_CompanionSelConfirm,  Nurture,  kEdit, kChange, kHidden, 20, kNurtured, "common_next"},
    {StarChallenge_DuringCardSel,        Nurture,  kEdit, kChange, kHidden, 21, kNurtured},
    {StarChallenge_MatchPlayer,          Nurture,  kEdit, kChange, kHidden, 21, kNurtured},
    {StarChallenge_National,             Nurture,  kBare, kDetail, kHidden, 22, OwnPlayers | Growth, "common_next"},
    {StarChallenge_National_MatchPlayer, Nurture,  kBare, kDetail, kHidden, 22, OwnPlayers | Growth},
    {StarChallenge_National_MatchEnemy,  Club,     kBare, kHidden, kHidden, 22, kRival},
    {PvPFriendEnemy,                     Club,     kLook, kDetail, kDetail, 10, kRival},
    {PvPRoomRegister,                    Club,     kEdit, kChange, kChange, 24, kClub | PlayerLocks, "room_match_create_deck_registrarion"},
    {PvPRoomResult,                      Club,     kBare, kDetail, kDetail, 24, OtherBar},
    {PvPEventCCTPlayer,                  Club,     kEdit, kChange, kChange, 25, kClub | Growth | PlayerLocks | OwnBar},
    {PvPEventCCTEnemy,                   Club,     kLook, kHidden, kHidden, 25, kRival},
};
// clang-format on

constexpr bool isInOrder() {
    // Row i must hold the mode with the value i, or a lookup would return the rules of another
    // mode.
    for (size_t i = 0; i < std::size(kModes); ++i)
        if (size_t(kModes[i].mode) != i) return false;
    // The loop would not notice rows missing at the end, so the size is compared with the last
    // mode. A mode appended to the enum after PvPEventCCTEnemy needs both a row and its name here.
    return std::size(kModes) == size_t(PvPEventCCTEnemy) + 1;
}
static_assert(isInOrder());

}  // namespace

// The mode is not checked against the size of the table, so it must be one of the listed ones. The
// reference points into static data and stays valid.
const ModeRules& RulesOf(DisplayMode mode) { return kModes[int(mode)]; }

// The number is that of the scene mode plus 1, but from NpcArenaEvent to PvPEventCCT, several modes share one.
int GetPreSceneNum(SceneMode sceneMode) {
    constexpr int kFrom = int(SceneMode::NpcArenaEvent);
    // The length of this list sets where the special range ends. A scene mode inserted within the
    // range needs its number at the same place here, or those after it would get the number of a
    // neighbour.
    constexpr int kNumbers[] = {19, 19, 21, 21, 22, 21, 23, 24, 25};  // in the order of the scene modes
    int number = int(sceneMode);
    // Both bounds are tested before the list is indexed. The scene mode four after NpcArenaEvent
    // gets kNumbers[4], which is 22; one with the value n outside the range gets n + 1.
    return number >= kFrom && number < kFrom + int(std::size(kNumbers)) ? kNumbers[number - kFrom] : number + 1;
}

int GetPreSceneNumByDispMode(SceneMode sceneMode, DisplayMode mode) {
    // PvPEnemy without a scene mode gives 9 from its row; with one, the row is not consulted.
    return sceneMode == SceneMode::None ? RulesOf(mode).preScene : GetPreSceneNum(sceneMode);
}

// The squad tells the two kinds of national line-up apart: StarChallenge_National has the squad
// Nurture, so its row doesn't count here.
bool IsIntlcMode(DisplayMode mode, SceneMode sceneMode) { return RulesOf(mode).squad == National || IsSpNational(sceneMode); }

bool IsStarChallengeMode(DisplayMode mode, SceneMode sceneMode) {
    // The comparison relies on the eight modes of the star challenge standing together in the
    // enum. The squad could not replace it, as three of them have the squad Club.
    return (mode >= StarChallenge_MatchEnemy && mode <= StarChallenge_National_MatchEnemy) || IsStarChallenge(sceneMode);
}

}  // namespace Palvo::Scenes::OrganizationTop
