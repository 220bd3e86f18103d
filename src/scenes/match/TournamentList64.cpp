#include "scenes/match/TournamentList64.h"

#include "api/MatchTeam.h"
#include "engine/Clock.h"

#include <cmath>

namespace Palvo::Scenes::MatchOverallInfo {

constexpr float mScrollSpeed = 4, kThere = .001f;
constexpr int kBest8 = 3;  // the first of the last rounds

static float topOf(int block) { return block % 2 ? 0.f : 1.f; }

void TournamentList64::ShowTournament(const Builder& builder) {
    mBuilder = builder;
    TournamentList::Builder halves[2] = {builder.mTournament, builder.mTournament}, best = builder.mTournament;
    best.results = best.results.where([](auto& match) { return match->round <= kBest8; });
    for (auto& half : halves) {
        half.results = Tournament(0);
        half.mHasTrophy = false;
    }
    for (auto& match : builder.mTournament.results) {
        if (match->round == 1) {
            // Who has won it all has beaten everybody else, once that may be told.
            for (auto& half : halves) half.mVictoryTeamIdx = match->is_draw_red_line == 1 ? match->team_idx_win : -1;
            continue;
        }
        // The semi-finals are the finals of the halves.
        int inHalf = 1 << (match->round - 2);
        bool isRight = match->match_idx > inHalf;
        auto own = share(match);
        own->round -= 1;
        halves[isRight].results.add(own);
    }
    mTournamentL->Show(halves[0]);
    mTournamentR->Show(halves[1]);
    mTournament8->Show(best);
    mTabBtn->SetBtns({T("pvp_event_watch_tournament_block_a"), T("pvp_event_watch_tournament_block_b"),
                         T("pvp_event_watch_tournament_block_c"), T("pvp_event_watch_tournament_block_d"),
                         T("pvp_event_watch_tournament_best8")},
        bind(this, &TournamentList64::OnSelectTab), builder.mInitTab);
    SetTab(builder.mInitTab);
    mScrollRect->SetNormalizedPosition({0, builder.mScrollPosCache});
}

void TournamentList64::OnSelectTab(int tab) {
    bool isSameHalf = mCurTab != Best8 && tab != Best8 && mCurTab / 2 == tab / 2;
    SetTab(TabType(tab));
    mIsAutoScroll = isSameHalf;
    if (!isSameHalf && tab != Best8) mScrollRect->SetNormalizedPosition({0, topOf(tab)});
    mBuilder.mOnChangeTab(mCurTab);
}

void TournamentList64::SetTab(TabType tab) {
    mCurTab = tab;
    String name = mBuilder.mTournamentName.empty() ? T("event_grade_tournament_label") : mBuilder.mTournamentName;
    mLblTxt->SetText(tab == Best8 ? T("event_grade_tournament_label_best8", name) : name);
    mScrollRect->SetActive(tab != Best8);
    mTournamentL->SetActive(tab == BlockA || tab == BlockB);
    mTournamentR->SetActive(tab == BlockC || tab == BlockD);
    mScroll8->SetActive(tab == Best8);
}

// A finger takes the map over; the tab then follows what is seen.
void TournamentList64::OnFrame() {
    if (mCurTab == Best8) return;
    float now = mScrollRect->normalizedPosition().y, target = topOf(mCurTab);
    if (mScrollRect->dragging()) mIsAutoScroll = false;
    if (mIsAutoScroll) {
        mScrollRect->SetNormalizedPosition({0, now + (target - now) * std::min(mScrollSpeed * Clock::deltaTime(), 1.f)});
        mIsAutoScroll = std::abs(target - now) > kThere;
        return;
    }
    int seen = mCurTab / 2 * 2 + (now < .5f);
    if (seen == mCurTab) return;
    mCurTab = TabType(seen);
    mTabBtn->SetCurrentTab(seen);
}

}  // namespace Palvo::Scenes::MatchOverallInfo
