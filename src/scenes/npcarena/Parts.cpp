/*
 * Fills and lays out the pieces that the arena screens are built from: the head, the gauges of
 * points and of the fever, the mission lines and the prize rows. The Show methods turn the
 * server's data into texts, colours and fill levels, while the Dress methods place the elements by
 * fixed distances. BonusGauge needs Show before SetValue, which works with the maximum and the
 * text keys kept there. FeverGaugeView keeps the last fever info, and its Play starts from the bar
 * as it stands, so ShowBefore has to come first.
 */
#include "scenes/npcarena/Parts.h"

#include "api/Prize.h"
#include "ui/AbName.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::NpcArena {

using namespace HttpRequest::NpcArena;
using namespace engine::kit;
using namespace Stage;

String Background(bool isEvent, const FeverInfo& fever) {
    using namespace AbName::NpcArenaEvent;
    if (!isEvent) return "bg_match_weekly.png";
    // The test for null comes first, and a true isFever covers the later read of the jackpot flag.
    // With fever_match_cnt at 0, an event gets the Normal picture even if that flag is set.
    bool isFever = fever && fever->fever_match_cnt > 0;
    if (!isFever) return Bg(Normal);
    return Bg(fever->is_fever_jackpot ? SpecialMatch : Fever);
}

void ArenaHead::Show(const SSvNpcArenaInfo& arena, const FeverInfo& fever, const String& points) {
    // The sign depends on the fever info and not on the arena, so without that info it is hidden.
    mSpecialLblObj->SetActive(fever && fever->is_spmatch);
    mDifficultView->Show(arena.arena_grade);
    mMatchNameTxt->SetText(arena.arena_name);
    mTotalPoint->SetText(points);
}

// ---- The gauge of points

void BonusGauge::Show(const GaugePrizes& prizes, int maximum, const char* pointKey, const char* remainKey) {
    mMax = maximum;
    mPointKey = pointKey;
    mRemainKey = remainKey;
    // Begins anew, or a second Show would add its marks to those of the first.
    mCheckPoints = Array<int>(0);
    PrizeRecord special;
    for (auto& prize : prizes) {
        mCheckPoints.add(prize->need_pt);
        // With a maximum of 1000, prizes at 300, 600 and 1000 make three marks, and the first cell
        // of the last prize becomes the special bonus. If no prize needs exactly the maximum, the
        // caption and the missing points are hidden below.
        if (prize->need_pt == maximum) special = prize->prize_cell_list.get(0);
    }
    mSpecialBonus->Show(special);
    mSpecialBonusTxt->SetActive(bool(special));
    mRemainPt->SetActive(bool(special));
}

void BonusGauge::SetValue(int points) {
    mGaugePt->SetText(T(mPointKey, points));
    mRemainPt->SetText(T("npc_arena_stage_remain") + " " + T(mRemainKey, mMax - points));
    constexpr int kMin = 0;
    mCheckPointGauge->Show(kMin, mMax, points, mCheckPoints, mPointKey);
}

// ---- The gauge of the fever

bool FeverGaugeView::hasFeverBegun() const { return mFeverInfo->before_fever_gauge_val > mFeverInfo->fever_gauge_val; }

float FeverGaugeView::rateOf(int value) const {
    // A maximum below 1 counts as an empty gauge, which also avoids a division by zero. Otherwise
    // 30 of 120 gives 0.25, and 150 of 120 is cut to 1.
    return mFeverInfo->fever_max_val < 1 ? 0 : std::clamp(float(value) / float(mFeverInfo->fever_max_val), 0.f, 1.f);
}

void FeverGaugeView::SetMode(int matchesLeft, bool isJackpot) {
    bool isFever = matchesLeft > 0;
    const char* feverKey = isJackpot ? "npc_arena_jackpot" : "npc_arena_fever";
    mFeverModeLbl->SetText(T(isFever ? feverKey : "npc_arena_fever_gauge"));
    mRemainFeverCntTxt->SetText(isFever ? T("npc_arena_match_fever_remain_fever_count", matchesLeft) : String(""));
    node().GetComponent<Image>()->SetColor(isFever ? kBonus : kPlate);
}

void FeverGaugeView::Show(const FeverInfo& fever) {
    mFeverInfo = fever;
    SetActive(bool(fever));
    // hasFeverBegun and rateOf read mFeverInfo without a test, so they, and Play with them, need a
    // fever that isn't null.
    if (!fever) return;
    SetMode(fever->fever_match_cnt, fever->is_fever_jackpot);
    mBar->SetFillAmount(rateOf(fever->fever_gauge_val));
}

void FeverGaugeView::ShowBefore(const FeverInfo& fever) {
    // Show stores the info that the lines below read. The mode it sets stays unless a fever has
    // begun, but its fill is replaced.
    Show(fever);
    if (!fever) return;
    if (hasFeverBegun()) SetMode(fever->before_fever_match_cnt, fever->is_before_fever_jackpot);  // until Play tells of it
    mBar->SetFillAmount(rateOf(fever->before_fever_gauge_val));
}

Routine FeverGaugeView::Fill(float to) {
    constexpr float GAUGE_UPDATE_TIME = 1;  // seconds
    float from = mBar->fillAmount();
    for (float share = 0; share < 1; co_await nextFrame()) {
        // The cut at 1 makes the last step land exactly on the goal. Any distance takes the same
        // second: from 0.2 to 0.8, the bar stands at 0.5 after half of it.
        share = std::min(share + Clock::deltaTime() / GAUGE_UPDATE_TIME, 1.f);
        mBar->SetFillAmount(std::lerp(from, to, share));
    }
}

Routine FeverGaugeView::Play(Callback<> onFeverStart) {
    // With a maximum of 100, a value of 80 before the match and 15 now, the bar rises from 0.8 to
    // 1, drops to 0 and climbs to 0.15. Without a new fever, the last Fill alone runs.
    if (hasFeverBegun()) {
        constexpr float kFall = .6f;  // seconds
        co_await Fill(1);
        SetMode(mFeverInfo->fever_match_cnt, mFeverInfo->is_fever_jackpot);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_MAX);

        // The name of the new mode falls into its place: it shrinks from three times its size.
        for (float left = 1; left > 0; co_await nextFrame()) {
            left = std::max(left - Clock::deltaTime() / kFall, 0.f);
            // The square makes the fall fast at first and gentle at the end: the scale is 3 at the
            // start, 1.5 at half time and exactly 1 when left reaches 0.
            float scale = 1 + 2 * left * left;
            mFeverModeLbl.node()->SetLocalScale({scale, scale, 1});
        }

        // Fill starts from the present level, so without this the bar would sink from full to its
        // new value instead of rising from empty.
        mBar->SetFillAmount(0);
        onFeverStart();
    }
    co_await Fill(rateOf(mFeverInfo->fever_gauge_val));
}

// ---- Missions and prizes

void MissionLabelsView::Show(const Array<Ref<SSvNpcArenaTask>>& tasks) {
    FillSlots(mViewItems, tasks, [](MissionLine& line, SSvNpcArenaTask& task) {
        line.Show(task.name, task.clear_flg == 1, T("npc_arena_bonus_mission_plus_pt", task.gain_val));
    });
}

void ShowCheckPointRewards(const engine::Element<Template<PrizeRow>>& row, const GaugePrizes& prizes, int maximum) {
    for (auto& prize : prizes)
        if (prize->need_pt != maximum && !prize->prize_cell_list.empty())
            row.Clone()->Show(T("npc_arena_bonus_mission_pt_reward", prize->need_pt), prize->prize_cell_list);
}

// ---- Looks

void ArenaHead::Dress() {
    darkCard(node(), 112);
    sayAt(mDifficultView, {.left = 20, .top = 12, .width = 140, .height = 36}, 22, kWhite);
    sayAt(mSpecialLblObj, {.left = 170, .top = 12, .width = 280, .height = 36}, 22, kWhite);
    mSpecialLblObj->SetPlate(kSpecial);
    // The name ends 300 from the right edge, clear of the total, which takes up 20 + 270 = 290
    // there.
    sayAt(mMatchNameTxt, {.left = 20, .right = 300, .top = 52, .height = 50}, 32);
    shout(mTotalPoint, 60);
    place(mTotalPoint, {.right = 20, .top = 14, .width = 270, .height = 84});
}

void BonusGauge::Dress() {
    darkCard(node(), 164);
    plate(node(), kWhite);  // unlike the others, this card is white
    sayAt(mGaugePt, {.left = 20, .top = 14, .width = 220, .height = 60}, 44, kInk);
    sayAt(mRemainPt, {.left = 244, .right = 176, .top = 24, .height = 44}, 24, kFaint, kRight);
    place(mCheckPointGauge, {.left = 24, .right = 196, .top = 86, .height = 62});
    sayAt(mSpecialBonusTxt, {.right = 10, .top = 6, .width = 156, .height = 30}, 20, kSpecial, kCenter);
    place(mSpecialBonus, {.right = 30, .top = 38, .width = 116, .height = 116});
}

void FeverGaugeView::Dress() {
    darkCard(node(), 84);
    shout(mFeverModeLbl, 32);
    place(mFeverModeLbl, {.left = 12, .top = 14, .width = 200, .height = 56});
    sayAt(mRemainFeverCntTxt, {.left = 224, .right = 20, .top = 2, .height = 30}, 22, kWhite, kRight);
    constexpr float kBarHeight = 22, kBarRadius = kBarHeight / 2;
    plate(place(mTrough, {.left = 224, .right = 20, .top = 32, .height = kBarHeight}), faded(kWhite, .25f), kBarRadius);
    // The bar has the same rectangle as the trough, so that its fill reads as a share of it.
    // Change both together.
    plate(place(mBar, {.left = 224, .right = 20, .top = 32, .height = kBarHeight}), kGold, kBarRadius);
}

void MissionLabelsView::Dress() {
    darkCard(node(), 214);
    sayAt(mWinPt, {.left = 20, .top = 10, .width = 300, .height = 52}, 28, kGold);
    sayAt(mBonusRate, {.left = 324, .right = 80, .top = 10, .height = 52}, 26, kBoostOnDark, kRight);
    face(mBonusInfoBtn, "question", 56);
    place(mBonusInfoBtn, {.right = 12, .top = 8, .width = 56, .height = 56});
    for (int i = 0; i < mViewItems.size(); ++i)
        place(mViewItems[i], {.left = 20, .right = 20, .top = 68 + 46.f * float(i), .height = 44});
}

}  // namespace Palvo::Scenes::NpcArena
