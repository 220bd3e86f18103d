#pragma once

#include "model/open/Organization.h"

// What each mode of the organisation screen shows and allows.
namespace Palvo::Scenes::OrganizationTop {

// Whose decks they are: the club's, the national team's, those for the championship's final, or those of the star challenge.
// Each has calls of its own.
enum class Squad : uint8_t { Club, National, Final, Nurture };
enum class CoachIconState : uint8_t { CanChange, DetailOnly, Inactive, Hide };
enum class StrategyBtnState : uint8_t { Active, Inactive, Hide };

// What else a mode shows and allows.
enum Trait : unsigned {
    Opponent = 1 << 0,
    OwnPlayers = 1 << 1,   // the screen of a player treats him as the user's
    Growth = 1 << 2,       // the screen of a player leads on to making him better
    AutoSelect = 1 << 3,   // a button lets the server choose the players
    Reserve = 1 << 4,      // a button shows the players outside the deck
    PlanAB = 1 << 5,       // the user can change between plan A and plan B
    DeckTabs = 1 << 6,     // the user can change to another deck
    Presets = 1 << 7,      // buttons save whole line-ups and load them; only in the main career
    Guides = 1 << 8,       // the screen explains itself
    PlayerLocks = 1 << 9,  // a player who can't be made better says so in his menu
    Support = 1 << 10,     // shows the votes for the team
    DeckNote = 1 << 11,    // shows what is said of the other team's deck (mOpDeckInfo)
    OwnBar = 1 << 12,      // in the second career, the header shows the own emblem
    OtherBar = 1 << 13,    // the header shows the other team's emblem
};

struct ModeRules {
    DisplayMode mode;
    Squad squad;
    StrategyBtnState strategy;  // Active also means that the whole deck can be changed
    CoachIconState manager, assistant;
    int preScene;  // the "pre_scene" of its requests, if the screen has no scene mode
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
// Whether the line-up is that of the national team (INTLC). That of the star challenge isn't meant.
bool IsIntlcMode(DisplayMode mode, SceneMode sceneMode = SceneMode::None);
bool IsStarChallengeMode(DisplayMode mode, SceneMode sceneMode = SceneMode::None);

}  // namespace Palvo::Scenes::OrganizationTop
