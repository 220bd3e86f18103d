/*
 * Shows what an event pays, either for points or for the ranks in one of three rankings.
 * ShowRewards keeps the data and opens the remembered tab; OnTabClick then leads to ShowPointList
 * or UpdateList, which pick the rewards, mark the one that matters to the user and scroll close to
 * it. The chosen tabs are written back into the shared RewardTabs. Both lists are built from the
 * kept data, so ShowRewards has to run before a tab is used.
 */
#include "scenes/event/RewardView.h"

#include "api/GameDef.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"
#include "shell/match/MatchRewardList.h"
#include "widgets/PrizeCell.h"

namespace Palvo::Scenes::Shared {

using namespace engine::kit;
using PALVO::Server::Define::GameDef;

constexpr int kRowsAboveMark = 3;
constexpr float kIconSize = 100, kIconGap = 6, kIconsWidth = 4 * (kIconSize + kIconGap);  // more than four icons get smaller

void RewardRow::Show(const String& title, const RankPrize& reward, State state) {
    mTitleTxt->SetText(title);
    mGetItemText->SetActive(state == Received);
    Image& ground = *node().GetComponent<Image>();
    ground.SetColor(state == Marked ? kCream : state == Received ? kLine : kWhite);
    ground.SetShape({.radius = kRound, .border = state == Marked ? 6.f : 0, .borderColor = kGold});

    auto prizes = IconsOf(reward.prize_list, reward.wear_list);
    // Up to four icons keep the full 100. Five get 424 / 5 - 6 = 78.8 each, so that the row stays
    // as wide. max() keeps an empty list from dividing by 0.
    float size = std::min(kIconSize, kIconsWidth / float(std::max(prizes.size(), 1)) - kIconGap);
    while (mIcons.size() < prizes.size()) mIcons.add(mIcon.Clone());
    // Icons are cloned but not removed. A row that is filled again with fewer prizes hides the
    // surplus ones.
    for (int i = 0; i < mIcons.size(); ++i) {
        mIcons[i]->SetActive(i < prizes.size());
        if (i >= prizes.size()) continue;
        room(mIcons[i]->node(), {.width = size, .height = size, .minWidth = size, .minHeight = size, .growX = 0, .growY = 0});
        mIcons[i]->SetUp(prizes[i]);
    }
}

void OwnResult::Show(const String& caption, const String& value) {
    mPeriodTxt->SetText(caption);
    mValueTxt->SetText(value);
}

void RewardView::ShowRewards(const Keys& keys, const Categories& categories, const Standing& own, const Ref<RewardTabs>& tabs) {
    // Only the address is kept, so the keys must live as long as the view uses them.
    mKeys = &keys;
    mCategories = categories;
    mOwn = own;
    mTabs = tabs;
    mRadio2Btn->SetTexts(T(keys.pointTab), T(keys.rankTab));
    mRadio2Btn->mOnChosen = bind(this, &RewardView::OnTabClick);
    mRadio2Btn->mTellsAgain = true;  // a tap on the chosen side scrolls back to the marked reward
    Array<String> names(0);
    for (auto& ranking : keys.rankings) names.add(T(ranking.tab));
    mRadioBtn->SetBtns(names, bind(this, &RewardView::UpdateList), tabs->mRankingTab);
    OnTabClick(tabs->mTab);
}

void RewardView::OnTabClick(int tab) {
    mTabs->mTab = RewardTabs::Tab(tab);
    mRadio2Btn->SetSide(tab);
    mRadioBtn->SetActive(tab == RewardTabs::Ranking);
    // All parts of the points tab are hidden first; ShowPointList turns on those that it needs.
    for (Node* part : {mTotalPtRewardTxt.node(), mTotalPtRewardList.node(), mCatDividerTxt.node()}) part->SetActive(false);
    if (tab == RewardTabs::Ranking) UpdateList(mTabs->mRankingTab);
    else ShowPointList();
}

static void showCaption(Label& caption, const char* key) {
    caption.SetActive(key != nullptr);
    if (key) caption.SetText(T(key));
}

void RewardView::ShowPointList() {
    Array<Ref<RankPrize>> all(0);
    for (auto& category : mCategories)
        if (category->category == GameDef::PVP_CUP_PRIZE_CATEGORY_TOATL_POINT) all.addAll(category->category_list);

    // The highest reward comes first, so the next one to reach is the last that asks for more points than the user has.
    auto fixed = all.where([](auto& one) { return !one->is_loop; }).sorted([](auto& a, auto& b) { return a->from > b->from; });
    // With rewards for 500, 300 and 100 points and 200 points of his own, two ask for more, so
    // `next` is 1, the one for 300. Exactly 300 points would count as reached. If all are reached,
    // it is -1.
    int next = fixed.where([this](auto& one) { return one->from > mOwn.point; }).size() - 1;

    mOwnResult->Show(T(mKeys->ownPoints), mOwn.takesPart ? T(mKeys->points, LocalizedNumberFormat(mOwn.point)) : T(mKeys->none));
    // Of several repeating rewards, only the first is shown.
    if (auto repeating = all.where([](auto& one) { return one->is_loop != 0; }).get(0)) {
        showCaption(*mTotalPtRewardTxt, mKeys->aboveRepeating);
        mTotalPtRewardList->SetActive(true);

        bool isNext = next < 0;  // all others are reached
        mTotalPtRewardList->Show(T(mKeys->repeating, LocalizedNumberFormat(repeating->from)), *repeating,
            isNext ? RewardRow::Marked : RewardRow::Open);
    }

    showCaption(*mCatDividerTxt, mKeys->aboveOthers);
    auto fill = [next, key = mKeys->points](RewardRow& row, RankPrize& reward, int index) {
        // A `next` of -1 lies before every index, so all rows are then Received.
        auto state = index == next ? RewardRow::Marked : index > next ? RewardRow::Received : RewardRow::Open;
        row.Show(T(key, LocalizedNumberFormat(reward.from)), reward, state);
    };
    // Three rows above the marked one stay in view: with `next` 5 the list begins at 2.
    mScrollRect.Show(fixed, unbound(fill), std::max(next - kRowsAboveMark, 0));
}

// `ranking` is a place in both mKeys->rankings and mOwn.ranks, so the two must have the same
// order. It isn't the server's category number, which is looked up below.
void RewardView::UpdateList(int ranking) {
    mTabs->mRankingTab = ranking;
    int rank = mOwn.ranks[ranking];
    int ownBand = -1;  // the place of the reward for this rank
    Array<Ref<RankPrize>> bands(0);
    for (auto& category : mCategories)
        if (category->category == mKeys->rankings[ranking].category) bands = category->category_list;
    // Both ends belong to a band: rank 10 lies in 6 to 10, not in 11 to 20. Without a match,
    // ownBand stays -1, no row is marked and the list begins at the top.
    for (int i = 0; i < bands.size(); ++i)
        if (bands[i]->from <= rank && rank <= bands[i]->to) ownBand = i;

    mOwnResult->Show(T(mKeys->rankings[ranking].ownRank), rank < 1 ? T(mKeys->none) : T(mKeys->oneRank, rank));
    auto fill = [ownBand, keys = mKeys](RewardRow& row, RankPrize& band, int index) {
        String title = band.from < band.to ? T(keys->fromTo, band.from, band.to) : T(keys->oneRank, band.from);
        row.Show(title, band, index == ownBand ? RewardRow::Marked : RewardRow::Open);
    };
    mScrollRect.Show(bands, unbound(fill), std::max(ownBand - kRowsAboveMark, 0));
}

// ---- Looks

void RewardRow::Dress() {
    row(card(node()), {.left = kMargin, .right = 14, .y = 10}, 8);
    room(node(), {.width = 0, .height = 124, .growX = 1, .growY = 0});

    Node& words = column(box(node()), {}, 6, kLeft);
    put(words, mTitleTxt);
    room(words, {.width = 0, .minWidth = 160, .growX = 1});

    Node& mark = row(box(words), {}, 0, kLeft);
    put(mark, mGetItemText);
    room(mark, {.width = 0, .growX = 1});
    say(mTitleTxt, 30, kInk, kLeft);
    mGetItemText->SetStyle(text(22, kWhite, kCenter, kBold));
    mGetItemText->SetPlate(kGood);

    Node& icons = row(box(node()), {}, kIconGap);
    put(icons, mIcon);
    sized(mIcon, kIconSize, kIconSize);
    // mIcon is only the pattern that Show clones, so it stays hidden itself.
    mIcon->SetActive(false);
}

void OwnResult::Dress() {
    row(plate(node()), {.x = kMargin, .y = 6});
    room(node(), {.width = 0, .height = 68, .growX = 1, .growY = 0});
    say(mPeriodTxt, 26, kSoft, kLeft);
    room(*mPeriodTxt.node(), {.width = 0, .minWidth = 60, .growX = 1});
    say(mValueTxt, 36, kGold, kRight);
}

}  // namespace Palvo::Scenes::Shared
