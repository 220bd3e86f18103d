#pragma once

#include "scenes/match/TournamentList.h"
#include "widgets/RadioBtn.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::MatchOverallInfo {

// Both halves of a competition on one sheet, with the final between them.
struct TournamentMap : Component, OwnLook {
    void Dress() override;
    void Show(const TournamentList::Builder& whole);
    void Highlight(int block);  // marks a block in the overview

    ELEMENT(ScrollRect, mScrollRect);
    ELEMENT(TournamentList, mTournamentL);
    ELEMENT(TournamentList, mFinalNode);
    ELEMENT(TournamentList, mTournamentR);
    ELEMENT(Tag[4], mMapLblTxts);  // the overview: a letter for each block
};

// A knockout competition of up to 64 teams: a map with a block in each corner, and a tree of the last eight.
//
//   mView->mBracket->ShowTournament({{teams, results}, "Championship"});
class TournamentList64 : public Component {
public:
    enum TabType { BlockA, BlockB, BlockC, BlockD, Best8 };
    struct Builder {
        TournamentList::Builder mTournament;
        String mTournamentName;         // without one, it is just called a tournament
        TabType mInitTab = BlockA;      // where it opens
        Vec2 mScrollPosCache = {0, 1};  // how far the map is scrolled then; {0, 1} is its upper left corner
        Callback<TabType> mOnChangeTab;
    };
    void ShowTournament(const Builder& builder);  // called again, it stays where the user is
    TabType curTab() const { return mCurTab; }
    Vec2 scrollPosCache() const { return mMap->mScrollRect->normalizedPosition(); }

    void OnFrame() override;

protected:
    ELEMENT(Label, mLblTxt, heading);
    ELEMENT(Shared::RadioBtn, mTabBtn);
    ELEMENT(TournamentMap, mMap);
    ELEMENT(TournamentList, mTournament8);

private:
    void OnSelectTab(int tab);
    void SetTab(TabType tab);

    Builder mBuilder;
    TabType mCurTab = BlockA;
    bool mIsPlaced = false;      // false until the first layout, since the map has no extent before
    bool mIsAutoScroll = false;  // whether the map is on its way to the block that was chosen
};

}  // namespace Palvo::Scenes::MatchOverallInfo
