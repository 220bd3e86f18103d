#pragma once

#include "api/SavedSeason.h"
#include "sandbox/server/rules/Season.h"

// How groups and knock-outs are played, whatever the competition. A `Round` holds the matches of a day. The number of a round
// counts from the final, which is 1.
namespace sandbox {

constexpr int kGroupSize = 4;
constexpr int kPassing = 2;  // how many teams of a group go on

// The first four teams are a group, and so are the next four.
Ref<CupStage> newGroups(const Array<Ref<LeagueClub>>& teams);
// The first meets the last, and so on. Where they don't fill the bracket, the first have a bye.
Ref<CupStage> newKnockout(const Array<Ref<LeagueClub>>& teams);

inline bool isKnockout(const CupStage& stage) { return !stage.bracket.empty(); }
int daysOf(const CupStage& stage);
int ownTeamIn(const CupStage& stage);  // the place in `teams` of the user's club, which takes part in every stage

// The matches of a day, that of the own team first if it has one. Of a knock-out only the coming day is known.
Round matchesOf(const CupStage& stage, int day);
// None when the club doesn't play in this round.
Ref<Palvo::HttpRequest::SSvMatchTeamMatching> ownMatchIn(const CupStage& stage, const Round& round);
int winnerOf(const Palvo::HttpRequest::SSvMatchTeamMatching& match);

void playDay(CupStage& stage, const Round& round, uint64_t seed);  // settles by chance what hasn't been played
Array<Ref<LeagueClub>> passersOf(const CupStage& groups);          // first the winners of the groups, then the runners-up

// Tells a view who plays on this day, and how the tables or the bracket stand.
void showStage(const CupStage& stage, int day, const Round& round, StageView& view);

}  // namespace sandbox
