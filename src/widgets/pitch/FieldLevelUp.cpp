// What players have learnt in a match: a gauge that fills, level by level.
#include "api/MasterPlayer.h"
#include "api/MatchTeam.h"
#include "api/Player.h"
#include "common/Record.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/T.h"
#include "engine/ui/Palette.h"
#include "model/ext/Players.h"
#include "ui/Sound.h"
#include "widgets/DrawnText.h"
#include "widgets/pitch/Field.h"

#include <algorithm>
#include <cmath>

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using Sound::PalvoSound;

namespace {

constexpr double kPause = .3;  // seconds after each level
constexpr double kTurn = 1.6;  // seconds for which the words are shown, and then the gauge without them
constexpr Color kTrough = {.05f, .1f, .2f, .85f};
constexpr Color kFill = palette::kGood;
constexpr Color kFull = palette::kGold;

// How much of the way to the next level is done, from 0 to 1.
float amountOf(int rarity, int level, int exp) {
    auto step = GetPlayerExp(rarity, level);
    if (!step) return 0;
    return step->add_next < 1 ? 1 : float(exp - step->total_now) / float(step->add_next);
}

}  // namespace

Growth::Growth(const SSvPlayerDetail& player, const SSvMatchResultPlayerExp& exp, bool isFilled)
    : isShown(true),
      isEnd(isFilled || exp.cur_level >= player.lv_max),
      isFinished(exp.is_nurture_end_player > 0),
      from(exp.cur_level),
      to(exp.new_level),
      level(isFilled ? exp.new_level : exp.cur_level),
      lvMax(player.lv_max),
      target(amountOf(player.rarity, exp.new_level, exp.new_exp)) {
    amount = level >= lvMax ? 1 : isFilled ? target : amountOf(player.rarity, exp.cur_level, exp.cur_exp);
}

bool Growth::Step() {
    if (isEnd || Clock::time() < restsUntil) return false;

    // The more levels are left, the faster the gauge fills.
    float levelsLeft = float(to - level) + target - amount;
    amount += std::clamp(levelsLeft * .05f, .05f, .1f);

    if (level < to && amount >= 1) {
        ++level;
        amount = 0;
        restsUntil = Clock::time() + kPause;
    } else if (level >= to && amount >= target) {
        amount = level >= lvMax ? 1 : target;
        isEnd = true;
    }
    return true;
}

void FieldPlayerIcon::FollowGrowth() {
    if (!mState->growth.isShown || mState->growth.level == mLevel) return;
    SwitchDisplay(mShown.mDisplayMode);
    if (!PalvoSound::HasPlayedNow()) PalvoSound::PlaySe(se_sys::SE_SYSTEM_LEVEL_UP);
}

void FieldPlayerIcon::drawGrowth(engine::DrawList& list) const {
    const Growth& growth = mState->growth;
    if (!growth.hasGauge()) return;
    bool isFull = growth.isMax();
    bool hasNews = growth.hasNews() && std::fmod(Clock::time(), 2 * kTurn) < kTurn;

    // Right above his name, since the icons of a bench leave no room between them. Words would cover his chin, so they take turns
    // with the gauge alone. The number of his cards stays free.
    constexpr float kName = 27;   // the height of his name
    constexpr float kCards = 15;  // the width of the number of his cards
    constexpr float kRim = 4;
    bool hasCards = mShown.mDetail->r_card > 0 || mShown.mDetail->y_card > 0;
    float left = kRim + (hasCards ? kCards : 0);
    Rect area = node().rect();
    Rect bar = {area.x + left, area.y + kName, area.width - left - kRim, hasNews ? 20.f : 10.f};
    list.fill(bar, kTrough, 5);
    constexpr float kRadius = 3;
    float width = (bar.width - 4) * std::clamp(growth.amount, 0.f, 1.f);
    bool hasRoundEnds = width > 2 * kRadius;
    if (hasRoundEnds) list.fill({bar.x + 2, bar.y + 2, width, bar.height - 4}, isFull ? kFull : kFill, kRadius);
    if (!hasNews) return;

    String news = T(isFull ? "organization_level_max" : "organization_level_up");
    Color ink = isFull ? palette::kInk : palette::kWhite;
    Shared::drawLine(list, news, {bar.x + 4, bar.y, bar.width - 8, bar.height}, 16, ink, TextAlign::MiddleCenter);
}

// ---- All of them

void Field::ShowExp(const Array<Ref<SSvMatchResultPlayerExp>>& all, bool isFilled) {
    for (auto& card : mCards) {
        auto* exp = card->is_empty ? nullptr : all.find([&](auto& one) { return one->player_uid == card->uniq_id; });
        stateOf(card)->growth = exp ? Growth(*card, **exp, isFilled) : Growth();
    }
    SwitchDisplay(DisplayMode::LevelUp);
}

void Field::HideExp() {
    for (auto& [id, state] : mStates) state->growth.isGaugeHidden = true;
    SwitchDisplay(mDisplayMode);
}

void Field::ShowPlayable(int64_t uniq_id, int before, int after) {
    auto* card = mCards.find([&](auto& one) { return one->uniq_id == uniq_id; });
    if (!card) return;
    auto state = stateOf(*card);
    state->playableBefore = before;
    state->playable = after;
    if (auto* icon = GetIcon(uniq_id)) icon->SwitchDisplay(mDisplayMode);
}

bool Field::ExucuteLvUp() {
    bool isAnyFilling = false, isEnd = true;
    for (auto& [id, state] : mStates) {
        bool isFilling = state->growth.Step();
        isAnyFilling |= isFilling;
        isEnd &= state->growth.isEnd;
    }
    for (auto& icon : mIconList)
        if (icon->node().active()) icon->FollowGrowth();

    bool isPlaying = mExpSeChannel >= 0 && PalvoSound::GetStat(mExpSeChannel) == SoundSource::Status::Playing;
    constexpr int kRise = int(se_sys::SE_SYSTEM_RISE) + 1;  // the file of sounds counts from 1
    if (isAnyFilling && !isPlaying) mExpSeChannel = PalvoSound::Play("se_sys", kRise, mExpSeChannel);
    return !isEnd;
}

}  // namespace Palvo::Scenes::Organization
