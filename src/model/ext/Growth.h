#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlaystyleBuff;
struct SSvPlaystyleSkill;
struct SSvPlaystyleSkillBreak;
struct SSvPrize;
namespace Common {
struct SSvPlayerAwake;
struct SSvPlayerEvolveBase;
struct SSvPlayerSkillBase;
}  // namespace Common
namespace Grow {
struct SSvPlayerEvolveInfo;
}

// Whether a player can be made better now, and what he lacks.
inline namespace SSvExt {

using Prizes = Array<Ref<SSvPrize>>;

// ---- Cards and their slots

bool IsZIzav(const Ref<SSvPlayerDetail>& card);  // whether he belongs to the second career, and costs its money
int EvolveType(const Ref<SSvPlayerDetail>& card);
bool IsMaxLevel(const Ref<SSvPlayerDetail>& card);
bool IsMaxLevel(const Ref<SSvPlayerDetail>& card, int level);
bool IsMaxAwake(const Ref<SSvPlayerDetail>& card);
bool ExtHasEnhancement_DetailStStatusTab(const Ref<SSvPlayerDetail>& card);  // whether he has enough points for a nickname

bool IsLocked(const Ref<SSvPlaystyleSkill>& slot);
bool IsLocked(const Ref<SSvPlaystyleSkillBreak>& slot);
bool IsLocked(const Ref<SSvPlaystyleBuff>& slot);
bool IsMax(const Ref<SSvPlaystyleSkill>& slot);
bool IsMax(const Ref<SSvPlaystyleSkillBreak>& slot);
bool IsMax(const Ref<SSvPlaystyleBuff>& slot, int awakeLevel);
bool HasNewSkill(const Ref<SSvPlaystyleSkill>& slot);  // whether the slot offers another skill than it has
bool HasNewSkill(const Ref<SSvPlaystyleSkillBreak>& slot);
bool HasNewBuff(const Ref<SSvPlaystyleBuff>& slot);

// ---- What it costs

int CostCoin(const Ref<Common::SSvPlayerSkillBase>& skill, bool isZIzav);
Prizes CostList(const Ref<Common::SSvPlayerSkillBase>& skill, bool isZIzav);
int HaveItemNum(const Prizes& owned, int type, int id);
bool CanUnlock(int coin, const Prizes& owned, const Ref<Common::SSvPlayerSkillBase>& skill, bool isZIzav);
Ref<Common::SSvPlayerAwake> ExtGetAwakeBase(const Ref<SSvPlayerDetail>& card);  // the step to his next awakening
// The step to his next evolution. `baseRarity` is how rare he was before the first one, as his SSvPlayerEvolveInfo tells.
Ref<Common::SSvPlayerEvolveBase> ExtGetEvolveBase(const Ref<SSvPlayerDetail>& card, int baseRarity);

// ---- Awakening

// An item that an awakening takes. Names with "nurf" or "nuff" ask whether there is enough.
struct PrizeRequirementState {
    Ref<SSvPrize> mRequired;  // a copy, since costs are added to it
    Ref<SSvPrize> mOwned;
    int nofItemRequired() const;
    int nofItemOwned() const;
    bool hasNurf() const { return mOwned && nofItemOwned() >= nofItemRequired(); }
};

// What is there for an awakening, and what isn't.
struct AwakeShortageDetail {
    bool nuffCoin = false, nuffLv = false;  // false also for whoever has no further awakening
    bool nuffItem = true, nuffSkillUnlock = true, nuffSkillLv = true;
    int needCoin = 0;  // the whole price
    int needLv = 0;    // the levels that he lacks
    Array<PrizeRequirementState> prizeStates;
    bool isPossible = false;  // the answer of canBeAwaken()
    // Whether nothing is missing at all. canBeAwaken() may also say yes if skills are missing that he can pay for.
    bool CanBeAwaken() const { return nuffCoin && nuffLv && nuffItem && nuffSkillUnlock && nuffSkillLv; }
    String ShortageText() const;
    String UntrainedText() const;  // what training is missing, without coins and items
};
// Whether he can be awakened, and what he lacks. With `isCheckIncludePlayStyle`, skills that he still has to learn don't stand in the
// way: they are paid for as well.
AwakeShortageDetail canBeAwaken(const Ref<SSvPlayerDetail>& card, int coin, const Prizes& owned, bool isCheckIncludePlayStyle);
// Only the answer of canBeAwaken(), which is its `isPossible`.
bool ExtCanBeAwaken(const Ref<SSvPlayerDetail>& card, int coin, const Prizes& owned, bool isCheckIncludePlayStyle);
// Adds what this skill costs him to what is needed.
void GetAwakenShotageItem(AwakeShortageDetail& shortage, const Prizes& owned, const Ref<Common::SSvPlayerSkillBase>& skill,
    const Ref<SSvPlayerDetail>& card);

// ---- Evolution, and whether anything can be enhanced

bool ExtCanEvolve(const Ref<Grow::SSvPlayerEvolveInfo>& info);
String EvolveShortageText(const Ref<Grow::SSvPlayerEvolveInfo>& info);
// Whether he can be awakened now, or learn or improve a skill or a buff.
bool ExtHasEnhancement(const Ref<SSvPlayerDetail>& card, const Prizes& owned, int coin);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
