#include "chara3d/EffectAttributes.h"

#include <algorithm>

namespace Palvo::Common {

float EffectAttributes::getDuration(const Node& effect) {
    auto* own = effect.GetComponent<EffectAttributes>();
    return own && own->duration_ >= Epsilon ? own->duration_ : DefaultDuration;
}

float EffectAttributes::getDamageTime() const {
    return damageDelay_ + (hasDamageMotionPause() ? std::max(0.f, damageResume_ - (damagePause_ + damageDelay_)) : 0);
}

float EffectAttributes::getDieDelayTime() const {
    return std::max(hitDelay_, damageDelay_ + (hasDamageMotionPause() ? damagePause_ : 0));
}

}  // namespace Palvo::Common
