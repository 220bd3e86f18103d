#pragma once

#include "api/Championship.h"
#include "model/open/Championship.h"
#include "model/open/Pvp.h"
#include "scenes/match/TournamentList64.h"
#include "widgets/CountDownTimer.h"
#include "widgets/Emblem.h"

// What the screens with a bracket of the championship share.
namespace Palvo::Scenes::MatchPvP::TROVEX {

using namespace HttpRequest;
using MatchOverallInfo::JoinTeam;
using MatchOverallInfo::TournamentList;
using MatchOverallInfo::TournamentList64;
using VoteInfos = Array<Ref<PvPCSFinalVoteInfo>>;  // for each team its record and its votes

// The division, and the time until the next round.
struct SectionTitle : Component, OwnLook {
    ELEMENT(Shared::Logo, mIconPi);
    ELEMENT(Shared::CountDownTimer, mTitleText);
    void Dress() override;
    void Show(const SSvPvPCSInfo& championship, const String& name);  // writes `name` in place of the time
    void ShowCountDown(const SSvPvPCSInfo& championship, const Callback<>& ended);
};

Ref<PvPCSFinalVoteInfo> VoteInfoOf(const VoteInfos& infos, int teamIdx);  // none for a team without one
String RankOf(const Ref<PvPCSFinalVoteInfo>& voteInfo);  // how far the team has come by now; "" when nothing is known

// Shows a bracket as the user has left it, with `name` above it. KeepPlace writes down where he is now.
void ShowBracket(
    TournamentList64& view, const TournamentList::Builder& bracket, const BracketPlace& place, const String& name = {});
void KeepPlace(const TournamentList64& view, BracketPlace& place);

// The screen of a match of the bracket. Its mEventId is left to the caller.
Ref<PvPMatchTop::Builder> MatchOf(
    const TournamentList::NodeData& node, Shared::Match::SceneMode mode, const Ref<SSvPvPCSDivisionInfo>& division, int groupIdx);

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
