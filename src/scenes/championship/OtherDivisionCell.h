/*
 * Declares a clickable cell for another division's vote, and the vote states that decide what it
 * shows. The cell keeps a copy of the builder given to Show(), and a click reads the division and
 * the callback from there.
 */
#pragma once

#include "engine/ui.h"
#include "widgets/Emblem.h"

namespace Palvo::HttpRequest::PvPChampionship {
struct SSvPvPCSFinalVoteOtherDivisionInfo;
}

namespace Palvo::Scenes::MatchPvP::TROVEX::Support::Top {

// Compared with the vote_type of the reply, so the numbers must stay: Voted is 2, Over 3 and
// OverWithVote 4. A 0 matches none, so HasVoted() is false for it.
enum VoteType { VoteOpen = 1, Voted, Over, OverWithVote };

inline bool HasVoted(int voteType) { return voteType == Voted || voteType == OverWithVote; }
String StatusText(int voteType);

// How the user's vote stands in one of the other divisions.
struct OtherDivisionCell : Component, OwnLook {
    using Division = Ref<HttpRequest::PvPChampionship::SSvPvPCSFinalVoteOtherDivisionInfo>;
    struct Builder {
        Division mDivisionInfo;
        Callback<Division> mOnClickEvent;
    };

    ELEMENT(Shared::ArenaDivisionIcon, mDivisionEmblemPI);
    ELEMENT(Label, mDivisionTitleTxt);
    ELEMENT(Node, mSupportTeamPanel);
    ELEMENT(Shared::Emblem, mTeamEmblemPI);
    ELEMENT(Label, mTeamNameTxt);
    ELEMENT(Label, mSupportStatusTxt);
    void Dress() override;
    void Show(const Builder& builder);
    void OnPointerClick(PointerEvent& event) override;

private:
    Builder mBuilderCache;
};

}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Support::Top
