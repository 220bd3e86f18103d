#include "shell/match/MatchRewardList.h"

#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "engine/Draw.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "model/AutoScheduling.h"
#include "shell/auto/Rewards.h"
#include "ui/AbName.h"
#include "ui/Cues.h"
#include "ui/Sound.h"
#include "widgets/PrizeCell.h"

#include <algorithm>

WIDGET(Palvo::Scenes::Shared::MatchRewardList)
WIDGET(Palvo::Scenes::Shared::MatchRewardStage)

namespace Palvo::Scenes::Shared {

using namespace HttpRequest;
using Sound::PalvoSound;

// All in seconds.
constexpr float WAIT_TIME_ANIME_IN = .24f;    // from the moment when the wrapped prizes come, until the user can go on
constexpr float WAIT_TIME_FIRST = .9f;        // from the same moment, until the first prize opens
constexpr float WAIT_TIME_GRADUALLY = .425f;  // from one prize to the next
constexpr float WAIT_TIME_FULL = .425f;       // from when all have opened at once, until the next screen comes
constexpr float kWrappingTime = .3f;          // in which the wrapping of a prize comes or vanishes

// Cues count from 1, the names of a sheet from 0.
constexpr int kComeCue = int(Palvo::se_match_result::SE_MATCH_RESULT_ITEM_GET_A) + 1;
constexpr int kOpenCue = int(Palvo::se_match_result::SE_MATCH_RESULT_ITEM_GET_B) + 1;

// ---- One prize

void RewardIcon::SetState(State state, double since) {
    mState = state;
    mSince = since;
}

float RewardIcon::progress() const {
    return mSince < 0 ? 1 : std::clamp(float(Clock::time() - mSince) / kWrappingTime, 0.f, 1.f);
}
void RewardIcon::Begin(engine::DrawList& list) const { list.pushAlpha(mState == Open ? progress() : 0); }

void RewardIcon::End(engine::DrawList& list) const {
    list.popAlpha();
    float seen = 0;  // how much of the wrapping
    if (mState == Wrapped) seen = progress();
    if (mState == Open) seen = 1 - progress();
    if (seen <= 0) return;
    Rect area = node().rect();

    // The wrapping grows while it comes, and also while it vanishes.
    float size = mState == Open ? 1.3f - .3f * seen : .7f + .3f * seen;
    float side = std::min(area.width, area.height) * size;
    Rect box = {area.center().x - side / 2, area.center().y - side / 2, side, side};
    list.pushAlpha(seen);
    list.panel(box, palette::kAccent, palette::kGold, 16, 4);
    list.icon("gift", {box.x + side * .2f, box.y + side * .2f, side * .6f, side * .6f}, palette::kCream);
    list.popAlpha();
}

void RewardCell::SetState(RewardIcon::State state, double since) {
    mIcon->SetState(state, since);
    mNameTxt.node()->GetOrAddComponent<GroupAlpha>()->SetAlpha(state == RewardIcon::Open ? 1.f : 0.f);
}

// ---- The list of prizes

void MatchRewardList::SetTitle(const String& title) { mTitleTxt->SetText(title); }

void MatchRewardList::add(const MultiIcon2::Argument& prize, RewardIcon::State state) { mEntries.add({prize, state}); }

void MatchRewardList::Show(const Ref<SSvMatchResultPrize>& prize) { Show(prize->prize_list, prize->win_prize_list); }

void MatchRewardList::Show(const Prizes& prizes, const Prizes& winPrizes) {
    mEntries = Array<Entry>(0);
    for (auto& prize : prizes) add({prize}, RewardIcon::Open);
    for (auto& prize : winPrizes) add({prize}, RewardIcon::Unseen);
    mFirstWon = mNextToOpen = prizes.size();

    // The screen with these prizes has come, so the list at the end of auto-progress may have them, too.
    if (AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE)
        AutoScheduling::EnableDisplayPrizes(AutoScheduling::RewardMatch);
    fillList();
}

void MatchRewardList::Show(const Cells& cells, const Array<Array<int64_t>>& wears) {
    mEntries = Array<Entry>(0);
    for (auto& prize : IconsOf(cells, wears)) add(prize, RewardIcon::Open);
    mFirstWon = mNextToOpen = mEntries.size();
    fillList();
}

void MatchRewardList::fillList() {
    mCanGoOn = mFirstWon == mEntries.size();  // at once if no prize has to open first
    mIsLeaving = false;
    mListContentRoot.Show(mEntries, bind(this, [this](RewardCell& cell, Entry& entry) {
        cell.mIcon->SetUp(entry.prize);
        cell.mNameTxt->SetActive(tellsNames());
        cell.mNameTxt->SetText(nameBelow(entry.prize.mPrize));
        cell.SetState(entry.state, entry.since);
    }));
}

// ---- What was won opens

void MatchRewardList::setState(int index, RewardIcon::State state) {
    mEntries[index].state = state;
    mEntries[index].since = Clock::time();
    if (RewardCell* cell = mListContentRoot.row(index)) cell->SetState(state, Clock::time());
}

void MatchRewardList::AnimeInItemIconWin() {
    if (mCanGoOn) return;
    for (int i = mFirstWon; i < mEntries.size(); ++i) setState(i, RewardIcon::Wrapped);
    PalvoSound::Play(AbName::SE::MatchResult, kComeCue);
    StartRoutine("reveal", reveal());
}

Routine MatchRewardList::reveal() {
    co_await seconds(WAIT_TIME_ANIME_IN);
    mCanGoOn = true;
    co_await seconds(WAIT_TIME_FIRST - WAIT_TIME_ANIME_IN);
    while (mNextToOpen < mEntries.size()) {
        setState(mNextToOpen, RewardIcon::Open);
        PalvoSound::Play(AbName::SE::MatchResult, kOpenCue);
        ++mNextToOpen;
        if (mNextToOpen < mEntries.size()) co_await seconds(WAIT_TIME_GRADUALLY);
    }
}

void MatchRewardList::HandleNextScene(const Callback<>& next) {
    if (!mCanGoOn || std::exchange(mIsLeaving, true)) return;
    StopRoutine("reveal");
    if (mNextToOpen == mEntries.size()) return next();
    StartRoutine("open all", openAll(next));
}

Routine MatchRewardList::openAll(Callback<> next) {
    PalvoSound::Play(AbName::SE::MatchResult, kOpenCue);
    for (; mNextToOpen < mEntries.size(); ++mNextToOpen) setState(mNextToOpen, RewardIcon::Open);
    co_await seconds(WAIT_TIME_FULL);
    next();
}

// ---- Looks

void RewardCell::Dress() {
    using namespace engine::kit;
    put(column(node(), {}, 4), mIcon, mNameTxt);
    mNameTxt->SetStyle(text(20, kSoft, kCenter));
}

void MatchRewardStage::Dress() {
    using namespace engine::kit;
    paint(column(node(), {.x = kMargin, .y = 16}), kPlate, {.radius = kRound, .border = 3, .borderColor = kGold});
    say(mTitleTxt, 30, kGold);

    // An empty list has a sign above its words. On so low a plate, that sign would stand in the title.
    if (Node* empty = node().FindBelow("Empty")) empty->SetAnchorMax({1, .45f});
}

}  // namespace Palvo::Scenes::Shared
