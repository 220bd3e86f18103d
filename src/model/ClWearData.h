#pragma once

#include "engine/Array.h"

#include <limits>

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvWearEquip;
namespace Common {
struct SSvPlayerAbilityBase;
struct SSvPlayerSkillBase;
struct SSvWear;
struct SSvWearBonusSkill;
struct SSvWearBonusTable;
}  // namespace Common
}  // namespace Palvo::HttpRequest

namespace Palvo {

struct PlayStyleBuffData;

// A wear, with what the master data say of it and who wears it.
class ClWearData : public Object {
public:
    using Equips = Array<Ref<HttpRequest::SSvWearEquip>>;
    // Stands in `uniqId`, `improveLv` and `bonusId` while there is no gear. Gear that nobody owns has 0 there.
    static constexpr int kNotSet = std::numeric_limits<int>::max();

    // `ids` are unique id, wear id, level and bonus id. With fewer of them there is no gear. `equips` tells who wears what, and
    // `playerUid` is the player for whom the list is made.
    explicit ClWearData(const Array<int64_t>& ids, const Equips& equips = {}, int64_t playerUid = 0);
    explicit ClWearData(const Array<int>& ids);
    // A wear that nobody owns, as the master data describe it.
    explicit ClWearData(int wearId);
    explicit ClWearData(const Ref<HttpRequest::Common::SSvWear>& row);

    Ref<HttpRequest::Common::SSvWear> ssvWear;
    Array<Ref<HttpRequest::Common::SSvPlayerAbilityBase>> SSvPlayerAbilityBaseList;  // what the whole set adds
    Ref<HttpRequest::Common::SSvPlayerSkillBase> SSvPlayerSkill;                     // what the whole set adds
    int64_t uniqId = kNotSet;
    int improveLv = kNotSet, bonusId = kNotSet;
    Array<PlayStyleBuffData> buffDataList;
    bool isEquipped = false;     // whether some player wears it
    bool isEquippedOwn = false;  // whether the player wears it for whom the list is made
    String equippedPlayer;
    int equippedPlayerPos = 0;
    // The player for whom the user looks at this gear, or none. Its windows tell whether the effect of the set works for him.
    Ref<HttpRequest::SSvPlayerDetail> playerSetEffect;

    bool canImprove() const;
    bool hasSetEffect() const { return !SSvPlayerAbilityBaseList.empty(); }
    bool hasMainEffect() const;
    bool hasSubEffect() const;
    enum class EffectDirectionType { None, Up, Down };  // whether the effect raises or lowers something
    EffectDirectionType mainEffectDirectionType() const;
    EffectDirectionType subEffectDirectionType() const;

    Array<Ref<HttpRequest::Common::SSvWear>> GetWearSetList() const;
    Ref<HttpRequest::Common::SSvWearBonusTable> GetWearBonusTable() const;
    Array<Ref<HttpRequest::Common::SSvWearBonusSkill>> GetWearBonusSkillList() const;    // none without gear
    Array<Ref<HttpRequest::Common::SSvPlayerSkillBase>> GetPlayerSkillBaseList() const;  // the bonus skills at the wear's level

private:
    void FindSetEffect();
    Array<PlayStyleBuffData> GetBuffDataList() const;
};

}  // namespace Palvo
