/*
 * Fills the title, the bracket and the matches that the championship's bracket screens have in
 * common. SectionTitle writes either a fixed name or a countdown into the same text, so each
 * change goes through Show, which first stops a running timer. ShowBracket and KeepPlace are a
 * pair working on one BracketPlace: the first opens the view from it, the second stores the tab
 * and scroll position back. VoteInfoOf may return null, which RankOf accepts.
 */
#include "scenes/championship/Bracket.h"

#include "engine/ui/Kit.h"
#include "scenes/pvp/Panels.h"
#include "ui/Words.h"

namespace Palvo::Scenes::MatchPvP::TROVEX {

// The countdown is aborted before the text is set, since a timer still running would write over
// the name.
void SectionTitle::Show(const SSvPvPCSInfo& championship, const String& name) {
    mIconPi->SetInfo(championship.division_info);
    mTitleText->AbortCountDown();
    mTitleText->SetText(name);
}

void SectionTitle::ShowCountDown(const SSvPvPCSInfo& championship, const Callback<>& ended) {
    const String& state = championship.remain_time_state;
    // A tournament at round index 0 shows the state alone, without the dashes that stand in for a
    // time.
    bool hasNoRound = IsTournament(championship) && championship.cur_round_idx == 0;

    // This text stays when the section is over: then no timer writes the time in its place.
    Show(championship, hasNoRound ? state : state + " --:--:--");
    // This must follow Show, which would abort the timer again.
    if (!HasSectionEnded(championship)) mTitleText->StartTimer(championship.section_fin_tm, state + " [time]", state, ended);
}

Ref<PvPCSFinalVoteInfo> VoteInfoOf(const VoteInfos& infos, int teamIdx) {
    auto* found = infos.find([teamIdx](auto& info) { return info->team_idx == teamIdx; });
    return found ? *found : nullptr;
}

String RankOf(const Ref<PvPCSFinalVoteInfo>& voteInfo) {
    if (!voteInfo) return "";
    return T(voteInfo->playoff == 1 ? "support_tournament_playoff_rank" : "support_tournament_qualify_last_rank",
        LanguageExtentions::ConvertNumberToOrderFormat(voteInfo->rank));
}

void ShowBracket(TournamentList64& view, const TournamentList::Builder& bracket, const BracketPlace& place, const String& name) {
    view.ShowTournament({bracket, name, TournamentList64::TabType(place.mInitTab), place.mTournamentScrollPosCache});
}

void KeepPlace(const TournamentList64& view, BracketPlace& place) {
    place.mInitTab = view.curTab();
    place.mTournamentScrollPosCache = view.scrollPosCache();
}

Ref<PvPMatchTop::Builder> MatchOf(const TournamentList::NodeData& node, Shared::Match::SceneMode mode,
    const Ref<SSvPvPCSDivisionInfo>& division, int groupIdx) {
    // A half of a bracket of 64 teams has five rounds. Its last one is number 1 there, but number 2 in the whole bracket.
    constexpr int kRoundsOfAHalf = 5;
    bool isOfAHalf = node.startRound == kRoundsOfAHalf;

    auto match = New<PvPMatchTop::Builder>();
    match->mSceneMode = mode;
    match->mDivisionInfo = division;
    match->mDivisionId = division ? division->id : -1;
    match->mGroupIdx = groupIdx;
    // In a half, round 5 becomes 6 and round 1 becomes 2. Brackets with another startRound keep
    // their numbers.
    match->mRound = isOfAHalf ? node.round + 1 : node.round;
    match->mMatchIdx = node.matchIdx;
    return match;
}

// ---- Looks

void SectionTitle::Dress() {
    using namespace engine::kit;
    row(node(), {}, kGap);
    crest(mIconPi, 64);
    say(mTitleText, 32, kWhite, kLeft);
    room(*mTitleText.node(), {.width = 0, .height = 64, .growX = 1});
}

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
