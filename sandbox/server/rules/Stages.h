#pragma once

#include "sandbox/server/rules/Fixture.h"

// For the events that are played stage by stage against computer-run teams: the arenas and the two towers.
namespace sandbox {

using StagePrizes = Array<Ref<Palvo::HttpRequest::SSvPrize>>;
using StageCells = Array<Ref<Palvo::HttpRequest::SSvPrizeDialogCell>>;
StageCells prizeCells(World& world, const StagePrizes& prizes);
void award(World& world, const StagePrizes& prizes);                 // players go to the present box, since the squad may be full
Ref<Palvo::HttpRequest::SSvPrize> starPlayer(int rarity, int pick);  // a player as a prize; another number picks another one

// An opponent's id holds his club and his grade, so that he can be made again from it alone.
int stageTeamId(World& world, int pick, int grade);
bool isStageTeam(int teamId);
Ref<Career> stageTeam(World& world, int teamId);
Ref<Palvo::HttpRequest::SSvSkitInfo> storyBeforeFinal(World& world, int teamId);
std::pair<String, int> nameAndEmblem(World& world, int teamId);

// What a stage asks of a match. Besides Win, each counts only when the match is won, too.
enum class Task { Win, TwoGoals, CleanSheet, WinByTwo, SevenShots, NoCards };
String textOf(Task task);
bool isDone(Task task, const Played& played);

struct Stage {
    int category, teamId;
    String title;
    int energy, exp;
    StagePrizes prizes;     // for playing it
    StagePrizes winPrizes;  // for a win, besides
};
// Fills the menu of the match with both teams and the user's money.
void announceStage(World& world, const Stage& stage, const DeckChoice& choice, wire::Record& menu);
// Takes the energy, gives the prizes.
Played& playStage(World& world, const Stage& stage, const DeckChoice& choice, wire::Record& reply);
// What the user can fill his energy up with, and how much he needs.
Ref<Palvo::HttpRequest::SSvScheEnRecoveryInfo> energyOffer(World& world, int needed);

}  // namespace sandbox
