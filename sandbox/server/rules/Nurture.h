#pragma once

#include "api/EventNurture.h"
#include "api/SavedNurture.h"
#include "api/SavedOrganization.h"
#include "sandbox/matches/Dice.h"

// The star challenge: a trainee and his companions play a card a day, and then he joins the club. Each step says what is due
// next, and no other is accepted, so that a client can go on after a restart and nothing is given twice.
namespace sandbox {

class Master;
class World;
struct Career;

namespace nurture {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::EventNurture;
using Player = Ref<SSvPlayerDetail>;
using Players = Array<Player>;

constexpr int kTopGuide = 451;  // the guide that explains the first screen
constexpr int kDaysOfShortRun = 30, kDaysOfLongRun = 100;
constexpr int kCellTypes = 11;  // how many kinds of cards there are: a cell is a card on the board
constexpr int kParameters = 16;
constexpr int kFirstRarity = 3;   // how many stars the trainees of a new club have
constexpr int kDayOfStar = 20;    // on this day the trainee gets another star; trainees of later runs have it from the beginning
constexpr int kMostPlayable = 5;  // how many matches a companion can play when he sets out
constexpr int kRecovered = 3;     // how many more he can play after a rest
constexpr int kMostChosen = 3;    // how many companions can rest or eat together on one card
constexpr const char* kBackground = "bg_training_01.png";

// What is left to chance. Each of these has dice of its own, which fall alike whenever they are thrown again on the same day.
// `which` tells apart what has dice of the same kind on one day, such as its cards. `Luck` is for all else that a card may bring.
enum class Chance { Cell, Opponent, Offer, Challenge, Luck };
matches::Dice diceOf(const NurtureRun& run, Chance chance, int day, int which = 0);

// ---- Nurture.cpp: the run

SavedNurture& saved(World& world);
NurtureRun& runOf(World& world);  // refuses when none has begun
// `dest` is the step that must be due, an EVENT_NURTURE_DEST_TYPE. Refuses when another one is, or no run has begun.
NurtureRun& runAt(World& world, int dest);
void backToBoard(World& world);
int lastDayOf(World& world);       // the last day of the run; before a run, that of the next one
Player traineeOf(World& world);    // the player whom the run trains; before a run, the one who is offered
Player nextTrainee(World& world);  // who is offered when this run is over
void raiseRarity(const Master& master, SSvPlayerDetail& player);
Players companionsOf(const NurtureRun& run);
Ref<SSvEventNurtureHeaderInfo> headerOf(World& world);
Ref<SSvSkitInfo> story(World& world, const String& name);  // a story that has a role for the trainee
void beginRun(World& world);

// ---- Nurture.cpp: companions

Players candidatesOf(World& world);
Array<Ref<SSvEventNurturePosPlayerInfo>> slotsOf(World& world);  // for each position, how many can come along, and who does
bool canJoin(World& world, const SSvPlayerDetail& player);       // he is fit, has a slot, and isn't there already
// Adds the best who can still join; those who are preferred come before all others.
void chooseCompanions(World& world, const Array<int64_t>& preferred = Array<int64_t>(0));
int& playableOf(NurtureRun& run, int64_t player);  // how many matches he can still play
bool canFieldTeam(NurtureRun& run);
bool hasTiredStarter(NurtureRun& run, const SSvTeamDeckData& deck);
// The trainee starts, with those who can still play: the best, or as a request's order_type says. Refuses when they are too few.
void fieldTeam(World& world, SSvTeamDeckData& deck, int orderType = 0, bool keepsBench = false);
Players mostTired(NurtureRun& run);  // the most tired of those who have played, as many as may be chosen
void recover(NurtureRun& run, const Players& players);
void bond(World& world, const Players& players);  // they share a meal
void toneUp(NurtureRun& run);                     // everybody gets into better form
// The team that plays the match of today's card: the trainee's, or that of his country.
Ref<Career> teamForMatch(World& world);  // in calls/NurtureMatches.cpp

// ---- NurtureBoard.cpp: the board

Array<Ref<SSvEventNurtureMapCellTbl>> rowsOf(World& world);  // the rows of cards that lie face up
void arrive(World& world, int cellType, bool isAuto);        // begins the next day on a card of this kind
// Every ten days, gives the trainee and the club what they have earned. `view` tells it, and what comes next.
void passMilestone(World& world, EventNurtureMapViewResponse& view);

struct Opponent {
    String name;
    int npcId, emblem, tactics, grade;  // a country has its flag for an emblem
};
// Whom the trainee meets on the card of this kind that lies at this place of the board.
Opponent opponentOf(World& world, int cellType, int day, int place);

// ---- NurtureLessons.cpp: learning. A `kind` is an EVENT_NURTURE_LEARN_TYPE: abilities, skills or buffs.

constexpr int kOwnSlot = 1, kInheritedSlot = 2;  // the categories of slots
Array<Ref<SSvEventNurtureCellLearnInfo>> offersOf(World& world, int kind);
Array<Ref<SSvEventNurtureLearnData>> bonusesOf(World& world);              // what a hard match can teach, one of each kind
Array<Ref<SSvEventNurtureLearnData>> fullSlotsOf(World& world, int kind);  // none while a slot is free
// The lesson takes the place of what is in this slot of this category. If both are left out, it gets a new slot.
void learn(World& world, const SSvEventNurtureLearnData& lesson, int category = 0, int slot = 0);

// What the trainee gains from a challenge that he has won.
Ref<EventNurtureCellChallengeLearnSelectResponse> challengeBonusOf(World& world);
Array<int> challengeAbilitiesOf(World& world, int challenge);
int freeChallengeBonusSlot(World& world);  // counts from 1; 0 when none is free
void keepChallengeBonus(World& world, int slot);

}  // namespace nurture
}  // namespace sandbox
