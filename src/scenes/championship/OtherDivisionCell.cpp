/*
 * Fills and lays out a cell for one other division and the user's vote in it. Show() keeps the
 * builder and derives the team panel, the status text and its colour from vote_type. A later click
 * hands the kept division to the kept callback, so Show() must have run first. Dress() only places
 * and styles the elements.
 */
#include "scenes/championship/OtherDivisionCell.h"

#include "api/Championship.h"
#include "api/PvPChampionship.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::Support::Top {

constexpr Color kWithVote = {1, 0, 0, 1}, kWithoutVote = {0x0d / 255.f, 0xd0 / 255.f, 0xe7 / 255.f, 1};

// Both closed states share one text; whether the user voted is then told by the colour and the
// team panel that Show() sets.
String StatusText(int voteType) {
    switch (voteType) {
        case VoteOpen: return T("event_arena_support_support");
        case Voted: return T("event_arena_support_to_be_cheering");
        case Over:
        case OverWithVote: return T("event_arena_support_view_results");
        default: return T("event_arena_support_unsupported");  // 0: there is no vote yet
    }
}

void OtherDivisionCell::Show(const Builder& builder) {
    mBuilderCache = builder;
    auto& division = *builder.mDivisionInfo;
    bool hasVoted = HasVoted(division.vote_type);
    mDivisionEmblemPI->LoadWithBase(division.division_info);
    mDivisionTitleTxt->SetText(division.tournament_title);
    mSupportTeamPanel->SetActive(hasVoted);
    // Without a vote the emblem isn't updated. An old one isn't seen, because it lies in the panel
    // that was just hidden.
    if (hasVoted) mTeamEmblemPI->SetInfo(division.emblem_id);
    mTeamNameTxt->SetText(division.team_name);
    mSupportStatusTxt->SetText(StatusText(division.vote_type));
    mSupportStatusTxt->SetColor(hasVoted ? kWithVote : kWithoutVote);
}

void OtherDivisionCell::OnPointerClick(PointerEvent&) { mBuilderCache.mOnClickEvent(mBuilderCache.mDivisionInfo); }

// ---- Looks

void OtherDivisionCell::Dress() {
    using namespace engine::kit;
    paint(node(), kNavy, {.radius = kRound});
    row(node(), {.left = kGap, .right = kMargin, .y = kGap}, kGap);
    sized(mDivisionEmblemPI, 96, 96);

    Node& words = column(box(node()), {}, 4, kLeft);
    put(words, mDivisionTitleTxt, mSupportTeamPanel);
    // Width 0 with growX lets the words take what the emblem and the status leave, instead of the
    // length of the title.
    room(words, {.width = 0, .growX = 1});
    row(*mSupportTeamPanel.node(), {}, 8, kLeft);
    put(*mSupportTeamPanel.node(), mTeamEmblemPI, mTeamNameTxt);
    Node& status = row(box(node()));
    put(status, mSupportStatusTxt);
    crest(mTeamEmblemPI, 44);
    say(mDivisionTitleTxt, 28, kWhite, kLeft);
    say(mTeamNameTxt, 24, kSoft, kLeft);
    room(*mTeamNameTxt.node(), {.width = 0, .height = 44, .growX = 1});
    say(mSupportStatusTxt, 26, kWithoutVote, kRight);
    sized(mSupportStatusTxt, 200, 44);
}

}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Support::Top
