#pragma once

#include "engine/Array.h"
#include "engine/ui.h"
#include "engine/ui/Visual.h"

#include <vector>

namespace Palvo::HttpRequest {
struct SSvMatchJoinTeam;
struct SSvMatchTournamentResult;
namespace ZIzavMatch {
struct SSvZMTournamentBlockInfo;
}
}  // namespace Palvo::HttpRequest
namespace Palvo::Scenes::Shared {
class Emblem;
}
class Tag;

namespace Palvo::Scenes::MatchOverallInfo {

using JoinTeam = Ref<HttpRequest::SSvMatchJoinTeam>;
using Tournament = Array<Ref<HttpRequest::SSvMatchTournamentResult>>;

// A place in the first round: the team that has it, or a few words while that isn't known.
class TournamentCell : public Component, public OwnLook {
public:
    struct Shown {
        JoinTeam team;
        String undecidedName, rank;
        bool isLose = false;
        bool isSupported = false;  // whether the user has voted for the team
        Callback<> onClick;
    };
    void Show(const Shown& shown);
    void Dress() override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Tag, mRankTxt);

private:
    Callback<> mOnClick;
};

// A knockout competition as a tree: teams on the left, the final on the right. The winners' ways are coloured.
//
//   mView->mTournamentList->Show({teams, results});
class TournamentList : public engine::Visual, public OwnLook {
public:
    struct NodeData {  // a match
        // The upper and the lower team, except in a final that joins two trees.
        JoinTeam left, right;
        int round = 1, matchIdx = 1;  // rounds count from the final, which is 1
        int startRound = 1;           // the first round that this tree has
        int win = -1;                 // the index of the winning team; -1 while there is none, or it may not be told
        bool isSeed = false;          // whether there is only one team, which has a bye
        bool canWatch = false;
    };
    struct TeamBtnArg {
        String mRankStr;
        bool mIsSupported = false;
        Callback<> mOnClick;
    };
    struct Builder {
        Array<JoinTeam> teams;
        Tournament results;  // the final is round 1, the semi-finals are round 2
        // If it is set, matches can be watched, and their results are not told before.
        Callback<const NodeData&> mOnClickWatch = {};
        Query<TeamBtnArg, const JoinTeam&> mGetTeamBtnArg = {};
        bool mIsPlayoff = false;  // whether only the best mPassFinalTNum go on
        int mPassFinalTNum = 0;
        int mVictoryTeamIdx = -1;   // the winner of the whole competition, if this is a part of it
        bool mHasSeeds = false;     // whether a team that is alone in a match of the first round has a bye
        bool mHasTrophy = true;     // without one, the last winner's way leads on to the edge
        bool mIsMirrored = false;   // whether the teams stand on the right
        bool mJoinsHalves = false;  // whether it is only the final, which joins two other trees and shows no teams
    };
    static constexpr int kMostRounds = 10;  // with 1,024 teams; matches of any further round are left out
    void Show(const Builder& builder);      // hidden when there are no matches
    const std::vector<std::vector<NodeData>>& nodes() const { return mNodes; }  // for each round, the final first

    // One block of the second career's cup; its rounds begin with 1 again.
    static Tournament BlockOf(
        const Tournament& results, const Array<Ref<HttpRequest::ZIzavMatch::SSvZMTournamentBlockInfo>>& blocks, int viewBlock);

    void Dress() override;
    void Draw(engine::DrawList& list) const override;
    bool Arranges() const override { return true; }
    void Arrange() override;
    engine::Extent Width() const override { return {.min = 300, .preferred = 640, .flexible = 1}; }
    engine::Extent Height(float width) const override;

protected:
    ELEMENT(Template<TournamentCell>, mCellTemp);
    ELEMENT(Template<Button>, mWatchBtnPi, text("tournament_watch"));

private:
    void DrawWays(engine::DrawList& list, int round, int index, bool isWon) const;
    int depth() const { return int(mNodes.size()); }
    bool isLose(const JoinTeam& team, const Builder& builder) const;
    void makeCells(const Builder& builder);
    void makeWatchButtons(const Builder& builder);
    float heightOf(int round, int place) const;  // where the middle of a match is, measured from above
    float columnOf(int round) const;             // where the middle of its matches is, measured from the side with the teams
    float fromLeft(float fromTeams) const;       // the same distance, measured from the left

    std::vector<std::vector<NodeData>> mNodes;
    std::vector<Handle<TournamentCell>> mCells;  // two for each match of the first round
    struct Watch {
        Handle<Button> button;
        int round, place;
    };
    std::vector<Watch> mWatches;
    bool mHasTrophy = true, mIsMirrored = false, mJoinsHalves = false;
};

}  // namespace Palvo::Scenes::MatchOverallInfo
