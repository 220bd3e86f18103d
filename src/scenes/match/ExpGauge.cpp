/*
 * Animates a player's experience as one number, whose whole part is the level and whose fraction
 * is the progress to the next. Set() turns the gain into a start and an end on this scale,
 * OnFrame() moves the shown value between them and rests at each new level, and Draw() paints the
 * bar and a badge from it.
 */
#include "scenes/match/ExpGauge.h"

#include "api/MasterPlayer.h"
#include "api/MatchTeam.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/Text.h"
#include "model/ext/Lookups.h"

#include <algorithm>
#include <cmath>

namespace Palvo::Scenes::MatchExp {

using namespace HttpRequest;

constexpr float kShare = .05f, kLeast = .05f, kMost = .1f, kPauseTime = .3f;      // a frame, of a level; seconds

// Level 5 that starts at 1000 and needs 200 more gives 5.25 for 1050 points. The cap of .999 keeps
// surplus points from passing for the next level. Without a usable row in the table, the bare
// level is returned.
static float levels(int rarity, int level, int exp) {
    auto table = GetPlayerExpBase(rarity);
    auto* step = table ? table->level_list.find([level](auto& row) { return row->level == level; }) : nullptr;
    if (!step || (*step)->add_next <= 0) return float(level);
    return float(level) + std::clamp(float(exp - (*step)->total_now) / float((*step)->add_next), 0.f, .999f);
}

void ExpGauge::Set(const SSvMatchResultPlayerExp& gain, int levelMax, bool atOnce) {
    mLevelMax = levelMax;
    mTo = levels(gain.rarity, gain.new_level, gain.new_exp);
    mFrom = levels(gain.rarity, gain.cur_level, gain.cur_exp);
    // At once means that isEnd() holds immediately and OnFrame() does nothing; the badge still
    // shows if a level was gained.
    mNow = atOnce ? mTo : mFrom;
}

void ExpGauge::OnFrame() {
    if (isEnd() || (mPause -= Clock::deltaTime()) > 0) return;
    float before = std::floor(mNow);
    // The step shrinks with the distance: 3 levels to go move it by .1, 1.4 by .07, and less than
    // 1 by .05. As no step exceeds .1, no level is skipped.
    mNow = std::min(mNow + std::clamp((mTo - mNow) * kShare, kLeast, kMost), mTo);
    if (std::floor(mNow) == before) return;
    // Falls back to the exact level, from 5.03 to 5 for example, so the bar starts empty and rests
    // there during the pause.
    mNow = std::floor(mNow);
    mPause = kPauseTime;
    mRisen = Clock::time();
}

void ExpGauge::Draw(engine::DrawList& list) const {
    constexpr Color kTrough = {.05f, .09f, .17f, .85f}, kFill = Color::hex(0x35D07F), kGold = Color::hex(0xFFCB3D), kInk = Color::hex(0x24324A);
    constexpr float kBar = 10, kBadge = 22;
    Rect area = node().rect();
    bool isFull = mLevelMax > 0 && mNow >= float(mLevelMax);
    Rect bar{area.x + 4, area.y - 2, area.width - 8, kBar};
    list.fill(bar, kTrough, kBar / 2);
    // Never narrower than it is high, which leaves room for the round ends even at no progress.
    bar.width = std::max(bar.width * (isFull ? 1 : mNow - std::floor(mNow)), kBar);
    list.fill(bar, isFull ? kGold : kFill, kBar / 2);
    if (std::floor(mNow) <= std::floor(mFrom)) return;
    // A new level: the badge comes in with a jump.
    float grown = mRisen < 0 ? 0 : std::max(0.f, 8 * (1 - float(Clock::time() - mRisen) * 4));
    // The badge starts 8 units larger on each side and shrinks to its size within a quarter of a
    // second. With no rise recorded, it has its final size from the start.
    Rect badge{area.x + 10 - grown, area.top() - kBadge - grown, area.width - 20 + 2 * grown, kBadge + 2 * grown};
    list.fill(badge, kGold, badge.height / 2);
    TextStyle style;
    style.size = style.maxSize = 17, style.bestFit = true, style.wrap = false, style.style = FontStyle::Bold, style.color = kInk;
    String words = isFull ? String("LEVEL MAX") : String("LEVEL UP");
    list.text(engine::layoutText(words, style, {badge.width, badge.height}), {badge.x, badge.y}, {});
}

}  // namespace Palvo::Scenes::MatchExp
