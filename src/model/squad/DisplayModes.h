#pragma once

#include "model/open/Organization.h"

// What each mode of the organisation screen shows and allows.
namespace Palvo::Scenes::OrganizationTop {

// Whose decks they are; each has calls of its own.
enum class Squad : uint8_t { Club, National, Final, Nurture };
enum class CoachIconState : uint8_t { CanChange, DetailOnly, Inactive, Hide };
enum class StrategyBtnState : uint8_t { Active, Inactive, Hide };

enum Trait : unsigned {
    Opponent = 1 << 0,
    OwnPlayers = 1 << 1,  // the screens of a player treat them as the user's
    Growth = 1 << 2,      // their details lead on to making them better
    AutoSelect = 1 << 3,
    Reserve = 1 << 4,
    PlanAB = 1 << 5,
    DeckTabs = 1 << 6,
    Presets = 1 << 7,  // only in the main career
    Guides = 1 << 8,
    PlayerLocks = 1 << 9,  // a player who can't be made better says so in his menu
    Support = 1 << 10,     // shows the votes for the team
    DeckNote = 1 << 11,    // shows mOpDeckInfo
    OwnBar = 1 << 12,      // the second career's emblem stays on top
    OtherBar = 1 << 13,    // the other team's emblem is on top
};

struct ModeRules {
    DisplayMode mode;
    Squad squad;
    StrategyBtnState strategy;
    CoachIconState manager, assistant;
    int preScene;  // where the screen was opened from, as requests have it; a scene mode has its own
    unsigned traits;
    const char* endButton = nullptr;  // the key of its words; nullptr when there is no such button

    bool has(Trait trait) const { return traits & trait; }
    bool isEditable() const { return strategy == StrategyBtnState::Active; }
};
const ModeRules& RulesOf(DisplayMode mode);

using Shared::Match::SceneMode;
// The "pre_scene" of a request: before what kind of match a deck is changed.
int GetPreSceneNum(SceneMode sceneMode);
int GetPreSceneNumByDispMode(SceneMode sceneMode, DisplayMode mode);
// Whether it is about a national team of the special matches.
bool IsIntlcMode(DisplayMode mode, SceneMode sceneMode = SceneMode::None);
bool IsStarChallengeMode(DisplayMode mode, SceneMode sceneMode = SceneMode::None);

}  // namespace Palvo::Scenes::OrganizationTop
