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
#include "widgets/pitch/Field.h"

#include <algorithm>

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using Sound::PalvoSound;

namespace {

constexpr double kPause = .3;  // seconds after each level
constexpr Color kTrough = {.05f, .1f, .2f, .85f}, kFill = palette::kGoodOnDark, kFull = palette::kGold;

float amountOf(int rarity, int level, int exp) {
    auto step = GetPlayerExp(rarity, level);
    if (!step) return 0;
    return step->add_next < 1 ? 1 : float(exp - step->total_now) / float(step->add_next);
}

}  // namespace

void FieldPlayerIcon::InitLvUp(const Ref<SSvMatchResultPlayerExp>& exp) {
    mGrowth = {};
    if (!exp || IsEmpty()) return;
    int rarity = mShown.mDetail->rarity;
    mGrowth = {.isShown = true,
        .isEnd = exp->cur_level >= mShown.mDetail->lv_max,
        .from = exp->cur_level,
        .to = exp->new_level,
        .level = exp->cur_level,
        .amount = amountOf(rarity, exp->cur_level, exp->cur_exp),
        .target = amountOf(rarity, exp->new_level, exp->new_exp)};
    if (mGrowth.isEnd) mGrowth.amount = 1;
    showLevel();
}

void FieldPlayerIcon::showLevel() {
    auto card = share(mShown.mDetail);
    card->lv = mGrowth.level;
    PopulateData(card, MixMode, mShown.mExtraInfo);
}

bool FieldPlayerIcon::ExecuteLvUp() {
    Growth& g = mGrowth;
    if (g.isEnd || Clock::time() < g.pause) return false;
    float left = float(g.to - g.from) + g.target - (g.amount + float(g.level - g.from));
    g.amount += std::clamp(left * .05f, .05f, .1f);
    if (g.level < g.to && g.amount >= 1) {
        ++g.level, g.amount = 0;
        g.pause = Clock::time() + kPause;
        showLevel();
        PalvoSound::PlaySe(se_sys::SE_SYSTEM_LEVEL_UP);
    } else if (g.level >= g.to && g.amount >= g.target) {
        g.amount = g.target, g.isEnd = true;
    }
    if (g.isEnd && g.level >= mShown.mDetail->lv_max) g.amount = 1;
    return true;
}

void FieldPlayerIcon::drawGrowth(engine::DrawList& list) const {
    if (!mGrowth.isShown) return;
    Rect area = node().rect(), bar = {area.x + 4, area.y - 12, area.width - 8, 10};
    bool isFull = mGrowth.isEnd && mGrowth.amount >= 1;
    list.fill(bar, kTrough, 5);
    float width = (bar.width - 4) * std::clamp(mGrowth.amount, 0.f, 1.f);
    if (width > 6) list.fill({bar.x + 2, bar.y + 2, width, 6}, isFull ? kFull : kFill, 3);
    if (mGrowth.level <= mGrowth.from && !isFull) return;
    TextStyle style;
    style.size = style.maxSize = 17, style.minSize = 10, style.bestFit = true, style.wrap = false;
    style.style = FontStyle::Bold, style.align = TextAlign::MiddleCenter, style.color = {1, 1, 1, 1};
    Rect plate = {area.x + 6, area.top() - 10, area.width - 12, 24};
    list.panel(plate, isFull ? palette::kWarning : palette::kGood, {1, 1, 1, 1}, 10, 2);
    list.text(engine::layoutText(
                  T(isFull ? "organization_level_max" : "organization_level_up"), style, {plate.width - 8, plate.height}),
        {plate.x + 4, plate.y}, {});
}

// ---- All of them

void Field::ShowExp(const Array<Ref<SSvMatchResultPlayerExp>>& all) {
    for (auto& icon : mIconList) {
        auto* exp =
            icon->IsEmpty() ? nullptr : all.find([&](auto& one) { return one->player_uid == icon->GetDetailData()->uniq_id; });
        icon->InitLvUp(exp ? *exp : nullptr);
    }
}

bool Field::ExucuteLvUp() {
    bool isHeard = false, isEnd = true;
    for (auto& icon : mIconList) {
        isHeard |= icon->ExecuteLvUp();
        isEnd &= icon->GetExpAnimEnd();
    }
    bool isPlaying = mExpSeChannel >= 0 && PalvoSound::GetStat(mExpSeChannel) == SoundSource::Status::Playing;
    if (isHeard && !isPlaying) mExpSeChannel = PalvoSound::Play("se_sys", int(se_sys::SE_SYSTEM_RISE) + 1, mExpSeChannel);
    return !isEnd;
}

}  // namespace Palvo::Scenes::Organization
