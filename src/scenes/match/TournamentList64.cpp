#include "scenes/match/TournamentList64.h"

#include "api/MatchTeam.h"
#include "engine/Clock.h"
#include "engine/ui/Kit.h"
#include "ui/Moves.h"
#include "ui/Waits.h"

#include <cmath>

namespace Palvo::Scenes::MatchOverallInfo {

constexpr float mScrollSpeed = 4;                     // the map's speed, as a multiple of the way that is left
constexpr float kThere = .001f;                       // how near to its goal the map stops
constexpr float kHalfWidth = 940, kFinalWidth = 200;  // of the map's parts
constexpr float kLeastMap = 556;                      // the least height of the map: eight teams are seen at once
constexpr const char* kBlocks[] = {"pvp_event_watch_tournament_block_a", "pvp_event_watch_tournament_block_b",
    "pvp_event_watch_tournament_block_c", "pvp_event_watch_tournament_block_d"};
constexpr int kFinal = 1;  // the number of its round; the round before it is 2
constexpr int kBest8 = 3;  // the round of the last eight teams

// Where a block lies on the map: A and B on the left, A and C above.
static Vec2 cornerOf(int block) { return {block / 2 ? 1.f : 0.f, block % 2 ? 0.f : 1.f}; }

// ---- The map

void TournamentMap::Highlight(int block) {
    for (int i = 0; i < mMapLblTxts.size(); ++i) mMapLblTxts[i]->SetPlate(i == block ? palette::kDusk : palette::kOff);
}

void TournamentMap::Show(const TournamentList::Builder& whole) {
    TournamentList::Builder halves[2] = {whole, whole};
    TournamentList::Builder finalOnly = whole;
    finalOnly.results = whole.results.where([](auto& match) { return match->round == kFinal; });
    finalOnly.mJoinsHalves = true;

    // The winner of the final has won his half as well. That is shown as soon as the result of the final may be seen.
    auto final = finalOnly.results.get(0);
    bool isTold = final && final->is_draw_red_line == 1;
    for (auto& half : halves) {
        half.results = Tournament(0);  // empty: its matches are added below
        half.mHasTrophy = false;
        half.mVictoryTeamIdx = isTold ? final->team_idx_win : -1;
    }
    halves[1].mIsMirrored = true;

    for (auto& match : whole.results) {
        bool isTooEarly = match->round > TournamentList::kMostRounds;  // no tree shows such a round
        if (match->round <= kFinal || isTooEarly) continue;

        // The semi-finals are the finals of the halves.
        auto own = shallowCopy(match);  // a copy, whose round can be changed
        own->round -= 1;

        int matchesInHalf = 1 << (own->round - 1);
        bool isOnRight = match->match_idx > matchesInHalf;
        halves[isOnRight ? 1 : 0].results.add(own);
    }

    mTournamentL->Show(halves[0]);
    mFinalNode->Show(finalOnly);
    mTournamentR->Show(halves[1]);

    // The height of a tree doesn't depend on the width that Height() is given.
    auto heightOf = [](TournamentList& tree) { return tree.Height(0).preferred; };
    float height = std::max({heightOf(*mTournamentL), heightOf(*mFinalNode), heightOf(*mTournamentR)});
    mScrollRect->content()->SetSizeDelta({2 * kHalfWidth + kFinalWidth, height});
    engine::kit::dock(mTournamentL->node(), {0, 1}, {}, {kHalfWidth, height});
    engine::kit::dock(mFinalNode->node(), {.5f, .5f}, {}, {kFinalWidth, heightOf(*mFinalNode)});
    engine::kit::dock(mTournamentR->node(), {1, 1}, {}, {kHalfWidth, height});
}

// ---- The view

namespace {

// Tells when a finger comes down anywhere on the map, on a team too: a drag may begin there.
struct Brake : Component {
    Callback<> onPress;
    void OnInitializePotentialDrag(PointerEvent&) override { onPress(); }
};

}  // namespace

void TournamentList64::ShowTournament(const Builder& builder) {
    Builder before = std::exchange(mBuilder, builder);
    bool wasShown = bool(before.mTournament.results);
    if (wasShown) {
        mBuilder.mInitTab = mCurTab;
        mBuilder.mScrollPosCache = mIsPlaced ? scrollPosCache() : before.mScrollPosCache;
    }
    mIsPlaced = false;

    TournamentList::Builder best = builder.mTournament;
    best.results = best.results.where([](auto& match) { return match->round <= kBest8; });
    mMap->Show(builder.mTournament);
    mTournament8->Show(best);
    mTabBtn->mDissolves = false;  // OnSelectTab() scrolls or fades by itself
    mTabBtn->SetBtns({T(kBlocks[0]), T(kBlocks[1]), T(kBlocks[2]), T(kBlocks[3]), T("pvp_event_watch_tournament_best8")},
        bind(this, &TournamentList64::OnSelectTab), mBuilder.mInitTab);
    SetTab(mBuilder.mInitTab);
    mMap->mScrollRect.node()->GetOrAddComponent<Brake>()->onPress = bind(this, [this] { mIsAutoScroll = false; });
    DaskExtensions::SetShown(*mMap.node(), mCurTab != Best8);
    DaskExtensions::SetShown(*mTournament8.node(), mCurTab == Best8);
}

void TournamentList64::OnSelectTab(int tab) {
    mIsAutoScroll = mCurTab != Best8 && tab != Best8;
    if (mCurTab == Best8) {
        // The map comes back, and OnFrame() places it at the chosen block as soon as it has a size.
        mBuilder.mScrollPosCache = cornerOf(tab);
        mIsPlaced = false;
    }
    SetTab(TabType(tab));

    // The map and the tree of the last eight share their place.
    Node& map = *mMap.node();
    Node& last8 = *mTournament8.node();
    if (tab == Best8) DaskExtensions::GiveWay(map, last8);
    else if (!mIsAutoScroll) DaskExtensions::GiveWay(last8, map);
    mBuilder.mOnChangeTab(mCurTab);
}

void TournamentList64::SetTab(TabType tab) {
    mCurTab = tab;
    String name = mBuilder.mTournamentName.empty() ? T("event_grade_tournament_label") : mBuilder.mTournamentName;
    mLblTxt->SetText(tab == Best8 ? T("event_grade_tournament_label_best8", name) : name);
    mMap->Highlight(tab);
}

void TournamentList64::OnFrame() {
    if (mCurTab == Best8 || !mMap->node().active()) return;
    ScrollRect& map = *mMap->mScrollRect;
    if (!mIsPlaced) {
        mIsPlaced = map.node().rect().height > 0;
        return map.SetNormalizedPosition(mBuilder.mScrollPosCache);
    }

    Vec2 now = map.normalizedPosition();
    Vec2 way = cornerOf(mCurTab) - now;
    if (mIsAutoScroll) {
        map.SetNormalizedPosition(now + way * std::min(mScrollSpeed * Clock::deltaTime(), 1.f));
        mIsAutoScroll = std::abs(way.x) > kThere || std::abs(way.y) > kThere;
        return;
    }

    // A finger has taken the map over, so the tab follows what is seen.
    int seen = (now.x >= .5f ? 2 : 0) + (now.y < .5f ? 1 : 0);  // the block whose corner is nearest
    if (seen == mCurTab) return;
    mCurTab = TabType(seen);
    mTabBtn->SetCurrentTab(seen);
    mMap->Highlight(seen);
}

// ---- Looks

constexpr Vec2 kBlockSize = {30, 30};  // in the overview

void TournamentMap::Dress() {
    using namespace engine::kit;
    column(node());
    room(*mScrollRect.node(),
        {.width = kHalfWidth, .height = kLeastMap, .minWidth = 200, .minHeight = kLeastMap, .growX = 1, .growY = 1});
    plate(*mScrollRect.node(), kWhite);
    put(board(mScrollRect, {2 * kHalfWidth + kFinalWidth, 0}), mTournamentL, mFinalNode, mTournamentR);

    constexpr float kBetween = 4;
    Vec2 all = kBlockSize * 2 + Vec2{kBetween, kBetween};
    Node& foot = row(box(node(), "Foot"), {}, 0, kCenter);
    Node& overview = box(foot, "Overview");
    room(overview, {.width = all.x, .height = all.y, .minWidth = all.x, .minHeight = all.y});
    for (int block = 0; block < mMapLblTxts.size(); ++block) {
        put(overview, mMapLblTxts[block]);
        dock(*mMapLblTxts[block].node(), cornerOf(block), {}, kBlockSize);
        mMapLblTxts[block]->SetStyle(text(20, kWhite, kCenter, kBold));
        mMapLblTxts[block]->SetKey(kBlocks[block]);
    }
}

}  // namespace Palvo::Scenes::MatchOverallInfo
