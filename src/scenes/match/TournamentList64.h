#pragma once

#include "scenes/match/TournamentList.h"
#include "ui/ViewBase.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::MatchOverallInfo {

// A knockout competition of up to 64 teams, for views that derive from this one: four blocks, which lie above each other in
// two halves, and the last eight.
//
//   mView->ShowTournament({{teams, results}, "Championship"});
class TournamentList64 : public DaskExtensions::ViewBase {
public:
    enum TabType { BlockA, BlockB, BlockC, BlockD, Best8 };
    struct Builder {
        TournamentList::Builder mTournament;
        String mTournamentName;     // none: any
        TabType mInitTab = BlockA;  // where the user was when he left
        float mScrollPosCache = 1;  // the same, from 1 at the top to 0
        Callback<TabType> mOnChangeTab;
    };
    void ShowTournament(const Builder& builder);
    TabType curTab() const { return mCurTab; }
    float scrollPosCache() const { return mScrollRect->normalizedPosition().y; }

    void OnFrame() override;

protected:
    ELEMENT(Label, mLblTxt, top);
    ELEMENT(Shared::RadioBtn, mTabBtn, top);
    ELEMENT(ScrollRect, mScrollRect);
    ELEMENT(TournamentList, mTournamentL, in(mScrollRect));
    ELEMENT(TournamentList, mTournamentR, in(mScrollRect));
    ELEMENT(ScrollRect, mScroll8);
    ELEMENT(TournamentList, mTournament8, in(mScroll8));

private:
    void OnSelectTab(int tab);
    void SetTab(TabType tab);

    Builder mBuilder;
    TabType mCurTab = BlockA;
    bool mIsAutoScroll = false;  // on the way to the block that was chosen
};

}  // namespace Palvo::Scenes::MatchOverallInfo
