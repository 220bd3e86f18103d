#include "model/ext/Growth.h"

#include "api/GameDef.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "model/ext/Lookups.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// ---- Cards and their slots

bool IsZIzav(const Ref<SSvPlayerDetail>& card) { return card && card->d_type == GameDef::PLAYER_DATA_TYPE_ZIZAV; }
int EvolveType(const Ref<SSvPlayerDetail>& card) {
    return IsZIzav(card) ? GameDef::PLAYER_EVOLVE_TYPE_ZIZAV : GameDef::PLAYER_EVOLVE_TYPE_KLD;
}
bool IsMaxLevel(const Ref<SSvPlayerDetail>& card) { return card && card->lv == card->lv_max; }
bool IsMaxLevel(const Ref<SSvPlayerDetail>& card, int level) { return card && level == card->lv_max; }
bool IsMaxAwake(const Ref<SSvPlayerDetail>& card) { return card && card->aw_lv == card->aw_lv_max; }
bool ExtHasEnhancement_DetailStStatusTab(const Ref<SSvPlayerDetail>& card) {
    constexpr int kNicknamePoints = 1000;
    return card && card->syn_p >= kNicknamePoints;
}

bool IsLocked(const Ref<SSvPlaystyleSkill>& slot) { return !slot || slot->cur_skill_id() < 1; }
bool IsLocked(const Ref<SSvPlaystyleSkillBreak>& slot) { return !slot || slot->cur_skill_id() < 1; }
// A buff is also listed as a skill, whose id says which parameter it raises, and by how much.
bool IsLocked(const Ref<SSvPlaystyleBuff>& slot) { return !slot || slot->cur_param_type() < 1; }
bool IsMax(const Ref<SSvPlaystyleSkill>& slot) { return slot && slot->cur_skill_level() >= slot->max_skill_level(); }
bool IsMax(const Ref<SSvPlaystyleSkillBreak>& slot) { return slot && slot->cur_skill_level() >= slot->max_skill_level(); }
// What his play style adds to a parameter may be one level above his awakening.
bool IsMax(const Ref<SSvPlaystyleBuff>& slot, int awakeLevel) { return slot && slot->cur_param_level() > awakeLevel; }
bool HasNewSkill(const Ref<SSvPlaystyleSkill>& slot) { return slot && slot->cur_skill_id() != slot->new_skill_id(); }
bool HasNewSkill(const Ref<SSvPlaystyleSkillBreak>& slot) { return slot && slot->cur_skill_id() != slot->new_skill_id(); }
bool HasNewBuff(const Ref<SSvPlaystyleBuff>& slot) { return slot && slot->cur_skill_id() != slot->new_skill_id(); }

// ---- What it costs

int CostCoin(const Ref<Common::SSvPlayerSkillBase>& skill, bool isZIzav) {
    return !skill ? 0 : isZIzav ? skill->zizav_cost_coin : skill->cost_coin;
}
Prizes CostList(const Ref<Common::SSvPlayerSkillBase>& skill, bool isZIzav) {
    return !skill ? nullptr : isZIzav ? skill->zizav_cost_list : skill->cost_list;
}

static Ref<SSvPrize> find(const Prizes& owned, int type, int id) {
    auto* prize = owned.find([&](auto& one) { return one && one->type == type && one->id == id; });
    return prize ? *prize : nullptr;
}

int HaveItemNum(const Prizes& owned, int type, int id) {
    auto prize = find(owned, type, id);
    return prize ? prize->num : 0;
}

bool CanUnlock(int coin, const Prizes& owned, const Ref<Common::SSvPlayerSkillBase>& skill, bool isZIzav) {
    if (!skill || coin < CostCoin(skill, isZIzav)) return false;
    // A cost that doesn't say what or how much it takes can't be paid either.
    return !CostList(skill, isZIzav).find([&](auto& cost) {
        return cost->type == 0 || cost->id == 0 || cost->num == 0 || HaveItemNum(owned, cost->type, cost->id) < cost->num;
    });
}

Ref<Common::SSvPlayerAwake> ExtGetAwakeBase(const Ref<SSvPlayerDetail>& card) {
    auto row = card ? BaseData::PlayerAwake().get(card->aw_id) : nullptr;
    auto* step = row ? row->level_list.find([&](auto& one) { return one->next_awake_level == card->aw_lv + 1; }) : nullptr;
    return step ? *step : nullptr;
}

Ref<Common::SSvPlayerEvolveBase> ExtGetEvolveBase(const Ref<SSvPlayerDetail>& card, int baseRarity) {
    auto rows = BaseData::PlayerEvolve().get(EvolveType(card)).get(baseRarity);
    auto* row = rows.find([&](auto& one) { return card && one->evolve_cnt == card->evol_cnt + 1; });
    return row ? *row : nullptr;
}

// ---- Awakening

int PrizeRequirementState::nofItemRequired() const { return mRequired ? mRequired->num : 0; }
int PrizeRequirementState::nofItemOwned() const { return mOwned ? mOwned->num : 0; }

static String lineIf(bool isMissing, const char* key) { return isMissing ? T(key) + "\n" : String(""); }

String AwakeShortageDetail::ShortageText() const {
    return lineIf(!nuffCoin, "awaken_shortage_coin") + lineIf(!nuffItem, "awaken_shortage_item") + UntrainedText();
}

String AwakeShortageDetail::UntrainedText() const {
    return lineIf(!nuffLv, "awaken_shortage_lv") + lineIf(!nuffSkillUnlock, "awaken_shortage_skill") +
           lineIf(!nuffSkillLv, "awaken_shortage_skill_lv");
}

static bool hasAllItems(const AwakeShortageDetail& shortage) {
    return !shortage.prizeStates.find([](auto& state) { return !state.hasNurf(); });
}

void GetAwakenShotageItem(AwakeShortageDetail& shortage, const Prizes& owned, const Ref<Common::SSvPlayerSkillBase>& skill,
    const Ref<SSvPlayerDetail>& card) {
    Prizes costs = CostList(skill, IsZIzav(card));
    if (costs.isNone()) return;  // the skill has no price in his career, whatever its coins say
    for (auto& cost : costs) {
        auto isSame = [&](auto& one) { return one.mRequired->type == cost->type && one.mRequired->id == cost->id; };
        if (auto* state = shortage.prizeStates.find(isSame)) state->mRequired->num += cost->num;
        else shortage.prizeStates.add({clone(cost), find(owned, cost->type, cost->id)});
    }
    shortage.needCoin += CostCoin(skill, IsZIzav(card));
}

// Notes what this slot of his play style lacks for the next awakening, and returns whether it lacks anything. Only the first two
// awakenings ask for it: all slots filled, then all of them at their height.
static bool noteLack(AwakeShortageDetail& shortage, int awakeLevel, bool isLocked, bool isMax) {
    bool lacksUnlock = awakeLevel == 0 && isLocked;
    bool lacksLevel = awakeLevel == 1 && !isMax;
    if (lacksUnlock) shortage.nuffSkillUnlock = false;
    if (lacksLevel) shortage.nuffSkillLv = false;
    return lacksUnlock || lacksLevel;
}

static void checkPlayStyle(
    AwakeShortageDetail& shortage, const Ref<SSvPlayerDetail>& card, const Prizes& owned, bool includesPlayStyle) {
    auto addCost = [&](int newSkillId) { GetAwakenShotageItem(shortage, owned, GetSkill(newSkillId), card); };
    for (auto& slot : card->ps_skls) {
        if (!noteLack(shortage, card->aw_lv, IsLocked(slot), IsMax(slot))) continue;
        if (!includesPlayStyle) return;  // one slot is enough to stand in the way
        addCost(slot ? slot->new_skill_id() : 0);
    }
    for (auto& slot : card->ps_buffs) {
        if (!noteLack(shortage, card->aw_lv, IsLocked(slot), IsMax(slot, card->aw_lv))) continue;
        if (!includesPlayStyle) return;
        addCost(slot ? slot->new_skill_id() : 0);
    }
}

AwakeShortageDetail canBeAwaken(const Ref<SSvPlayerDetail>& card, int coin, const Prizes& owned, bool includesPlayStyle) {
    AwakeShortageDetail shortage;
    if (!card || IsMaxAwake(card)) return shortage;
    if (auto step = ExtGetAwakeBase(card)) {
        shortage.needCoin = IsZIzav(card) ? step->need_zizav_coin : step->need_coin;
        shortage.nuffCoin = coin >= shortage.needCoin;
        for (auto& need : step->need_prize_list) shortage.prizeStates.add({clone(need), find(owned, need->type, need->id)});
    }

    shortage.nuffItem = hasAllItems(shortage);
    shortage.needLv = card->lv_max - card->lv;
    shortage.nuffLv = shortage.needLv == 0;
    checkPlayStyle(shortage, card, owned, includesPlayStyle);

    // Skills that he still has to learn may have been added to the costs, so items and coins are compared once more. Whoever
    // can't even pay the awakening itself isn't told of the items for the skills.
    if (includesPlayStyle && shortage.nuffLv) {
        bool canPayAwakening = shortage.nuffCoin;
        if (canPayAwakening) shortage.nuffItem = hasAllItems(shortage);
        shortage.nuffCoin = coin >= shortage.needCoin;
    }

    shortage.isPossible = includesPlayStyle ? shortage.nuffLv && shortage.nuffItem && shortage.nuffCoin : shortage.CanBeAwaken();
    return shortage;
}

bool ExtCanBeAwaken(const Ref<SSvPlayerDetail>& card, int coin, const Prizes& owned, bool isCheckIncludePlayStyle) {
    return canBeAwaken(card, coin, owned, isCheckIncludePlayStyle).isPossible;
}

// ---- Evolution, and whether anything can be enhanced

bool ExtCanEvolve(const Ref<Grow::SSvPlayerEvolveInfo>& info) { return info && info->lack_type_list.empty(); }

String EvolveShortageText(const Ref<Grow::SSvPlayerEvolveInfo>& info) {
    // Three kinds of levels may be too low. The text for them is the same, and is written only once.
    constexpr const char* kKeys[] = {nullptr, "evolve_shortage_item", "evolve_shortage_coin", "evolve_shortage_lv",
        "evolve_shortage_lv", "evolve_shortage_lv"};
    constexpr int kFirstOfLevels = 3;
    String text = "";
    bool hasLevelLine = false;
    for (int lack : info ? info->lack_type_list : nullptr) {
        bool isLevel = lack >= kFirstOfLevels;
        if (lack < 1 || lack >= int(std::size(kKeys)) || (isLevel && hasLevelLine)) continue;
        if (isLevel) hasLevelLine = true;
        text += T(kKeys[lack]) + "\n";
    }
    return text;
}

bool ExtHasEnhancement(const Ref<SSvPlayerDetail>& card, const Prizes& owned, int coin) {
    if (!card || card->is_empty) return false;
    auto canPay = [&](int skillId) { return CanUnlock(coin, owned, GetSkill(skillId), IsZIzav(card)); };
    constexpr bool kIncludesPlayStyle = true;
    auto& ofLimitBreak = card->ps_skl_lb;  // a slot that only a limit break unlocks
    return card->ps_skls.find([&](auto& slot) { return HasNewSkill(slot) && canPay(slot->new_skill_id()); }) ||
           card->ps_buffs.find([&](auto& slot) { return HasNewBuff(slot) && canPay(slot->new_skill_id()); }) ||
           (HasNewSkill(ofLimitBreak) && ofLimitBreak->is_unlock == 1 && canPay(ofLimitBreak->new_skill_id())) ||
           ExtCanBeAwaken(card, coin, owned, !kIncludesPlayStyle);
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
