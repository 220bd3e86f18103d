/*
 * Turns the server's reward and ranking data of an event into rows and shows them in tabs.
 * ShowResult() finds the data by tab type, fills the reward list, hands the ranking to
 * ArenaEventRanking and then opens a tab. The ranking's list is filled only when its tab is opened
 * or the user switches between the top and his own surroundings, so Init() has to come before
 * either. The view type chosen last is kept while other tabs are open.
 */
#include "scenes/match/ArenaEventPanels.h"

#include "api/Prize.h"

namespace Palvo::Scenes::ArenaEventRankingInfo {

using namespace HttpRequest::Event;
using MatchOverallInfo::Reward;

// Title and ranks share one line: "Mine" and "1-10" give "Mine  1-10", and without a title the
// ranks stand alone. A missing band still makes a row, with " - " for its ranks and no prizes set.
static Ref<Reward> rewardOf(const String& title, const Ref<SSvEventPrizeRank>& band) {
    auto reward = New<Reward>();
    String ranks = band && !band->rank_info.empty() ? band->rank_info : String(" - ");
    reward->mRewordName = title.empty() ? ranks : title + "  " + ranks;
    if (band) reward->mPrizes = band->prize_list.map([](auto& prize) { return Shared::MultiIcon2::Argument{prize}; });
    return reward;
}

// Without data the list is empty. Otherwise the rows for the user's own rank and the next one come
// first, even if the server sent neither, so rows[0] is there to take the note.
Array<Ref<Reward>> RewardsOf(const Ref<SSvEventResTabPrizeRank>& prizes) {
    if (!prizes) return Array<Ref<Reward>>(0);
    auto& own = prizes->own_cur_rank_prize;
    Array<Ref<Reward>> rows = {
        rewardOf(T("event_reward_my_ranking"), own), rewardOf(T("event_reward_next_ranking"), prizes->own_next_rank_prize)};
    if (!own || !own->prize_list) rows[0]->mNote = T("event_reward_nothing");
    for (auto& band : prizes->all_rank_prize_list) rows.add(rewardOf(T("event_reward_all_ranking"), band));
    return rows;
}

// Rank and points appear together or not at all: a rank of 0 with "120" points shows "-" for both,
// and so does rank 5 with empty points.
static Shared::RankingRow::Entry entryOf(const SSvEventUserRank& user, bool isOwn) {
    constexpr int kFlag = 2;
    bool isRanked = user.rank > 0 && !user.point.empty();
    return {.rank = isRanked ? String(Format::number(int64_t(user.rank))) : String("-"),
        .name = user.user_name,
        .points = isRanked ? user.point : String("-"),
        .emblem = user.emblem_country_id,
        .isFlag = user.emblem_country_type == kFlag,
        .isOwn = isOwn};
}

void ArenaEventRanking::Init(const Ref<SSvEventResTabRanking>& ranking) {
    // An empty ranking stands in for a missing one, so UpdateRankingInfo() can read mRanking
    // without a check.
    mRanking = ranking ? ranking : New<SSvEventResTabRanking>();
    auto& own = mRanking->own_rank_info;
    mMyRankingTxt->SetActive(bool(own));
    mMyCell->SetActive(bool(own));
    constexpr bool kIsOwn = true;
    if (own) mMyCell->Show(entryOf(*own, kIsOwn));
    SetHeaders("event_index_ranking", "event_index_team_name", "event_index_point");
    mViewTypeBtns->SetTexts(T("event_btn_top"), T("event_btn_my_rank"));
    mViewTypeBtns->mOnChosen = bind(this, &ArenaEventRanking::UpdateRankingInfo);
}

void ArenaEventRanking::SetHeaders(const char* rankKey, const char* nameKey, const char* pointsKey) {
    mRankingHeaders->SetHeadings(rankKey, nameKey, pointsKey);
}

void ArenaEventRanking::UpdateRankingInfo(int type) {
    mViewType = ViewType(type);
    mViewTypeBtns->SetSide(type);
    constexpr int kNobody = -1;
    // Without an own entry, -1 stands for the user, so that no row with an ordinary id is marked
    // as his.
    int own = mRanking->own_rank_info ? mRanking->own_rank_info->user_id : kNobody;
    auto users = type == Top ? mRanking->rank_info_list_top : mRanking->rank_info_list_near_own;
    auto rows = users.map([own](auto& user) { return entryOf(*user, user->user_id == own); });
    bool goesToOwnRow = type == MyRank;
    Shared::RankingRow::ShowAll(mScrollRect, rows, goesToOwnRow);
}

void EventResultView::ShowResult(const EventResultViewResponse& result, int tab) {
    enum TabType { PrizeRank = 1, Rank, Other };
    // Tabs are found by their type, whatever order the server lists them in. A type that isn't
    // there has to be handled as null below.
    auto tabOf = [&](TabType type) { return result.tab_info.where([type](auto& one) { return one->tab_type == type; }).get(0); };
    auto prizes = tabOf(PrizeRank);
    auto ranking = tabOf(Rank);

    auto nameOf = [](auto& tab, const char* usual) { return tab && !tab->tab_name.empty() ? tab->tab_name : T(usual); };
    // The order here is what OnClickedTab() counts by: 0 rewards, 1 ranking, 2 the other tab. A
    // new name must not shift these.
    Array<String> names = {nameOf(prizes, "league_info_reward_tab"), nameOf(ranking, "league_info_ranking_tab")};
    if (auto other = mHasOtherTab ? tabOf(Other) : nullptr) names.add(other->tab_name);

    mEventTitle->SetText(result.event_name);
    mTabBtnPi->SetBtns(names, bind(this, &EventResultView::OnClickedTab), tab);
    mRewardTab.Show(RewardsOf(prizes ? prizes->tab_info_prize_rank : nullptr),
        unbound([](MatchOverallInfo::RewardCell& row, Reward& reward) { row.Show(reward); }));
    mRankingTab->Init(ranking ? ranking->tab_info_ranking : nullptr);
    // Comes last, since opening the ranking tab reads what Init() has just stored.
    OnClickedTab(tab);
}

void EventResultView::OnClickedTab(int tab) {
    constexpr int kRewards = 0, kRanking = 1, kOther = 2;  // the tabs, from left to right
    if (tab == kOther) return;                             // has no panel
    mRewardTab->SetActive(tab == kRewards);
    mRankingTab->SetActive(tab == kRanking);
    // Runs after SetActive() has shown the panel. Passing mViewType back in keeps the side the
    // user chose before.
    if (tab == kRanking) mRankingTab->UpdateRankingInfo(mRankingTab->mViewType);  // a hidden list can't go to a row
}

// ---- Looks

void ArenaEventRanking::Dress() {
    using namespace engine::kit;
    room(column(node()), {.width = 0, .growX = 1, .growY = 1});
    for (auto* title : {&mMyRankingTxt, &mAllRankingTxt}) say(*title, 30, kWhite, kLeft);
    mScrollRect->fitsItems = false;  // it fills the window, even with few clubs
    room(*mScrollRect.node(), {.height = 400, .growX = 1, .growY = 1});
}

}  // namespace Palvo::Scenes::ArenaEventRankingInfo
