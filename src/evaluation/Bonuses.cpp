#include "evaluation/Bonuses.h"

#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "evaluation/Rounding.h"

#include <algorithm>

namespace Palvo::HttpRequest {
inline namespace SSvExt {

void SetBonus(SSvPlayerDetail& card, int bonusType, const ParameterGains& gains, float fit) {
    for (auto& param : card.pms) {
        param->buffs = param->buffs.where([&](auto& buff) { return buff->buff_type() != bonusType; });
        auto gain = gains.find(param->pm_type);
        if (gain == gains.end() || gain->second == 0) continue;

        int whole = gain->second * 1000;  // buffs are counted in thousandths
        int weakened = Ceil(fit * float(whole));
        param->buffs.add(New<SSvParamaterBuff>());
        param->buffs.last()->vals = {bonusType, weakened, whole};
    }
}

void SetAssistantBonus(SSvPlayerDetail& card, const AcBuffs& buffs, float fit) {
    ParameterGains gains;
    for (int slot = 0; slot < kEvaluationSlots; ++slot)
        if (auto gain = buffs[size_t(slot)]) gains[paramOfSlot(slot, card.pd_id == GameDef::POS_DETAIL_GK)] = *gain;
    SetBonus(card, GameDef::PLAYER_PARAM_BONUS_TYPE_ASSISTANT_COACH, gains, fit);
}

int GainFromFlags(const SSvPlayerDetail& card, const Flags& flags) {
    constexpr int kGain = 10;  // points for each of these abilities whose country or club is his
    auto isHis = [&](auto& flag) { return flag->country ? flag->country == card.country : flag->club_team == card.club; };
    return kGain * int(std::ranges::count_if(flags, isHis));
}

void SetFlagBonus(SSvPlayerDetail& card, const Flags& flags, float fit) {
    ParameterGains gains;
    // The types from TACTICS on say how well he fits the tactics and each position, and aren't raised.
    for (int type = 1; type < GameDef::PLAYER_PARAM_TYPE_TACTICS; ++type) gains[type] = GainFromFlags(card, flags);
    SetBonus(card, GameDef::PLAYER_PARAM_BONUS_TYPE_PLAYER_ABILITY_CLUB_PARAM_UP, gains, fit);
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
