/*
 * Derives the moments of an effect from its delays and pause, with a default duration for effects
 * that set none.
 */
#include "chara3d/EffectAttributes.h"

#include <algorithm>

namespace Palvo::Common {

float EffectAttributes::getDuration(const Node& effect) {
    auto* own = effect.GetComponent<EffectAttributes>();
    return own && own->duration_ >= Epsilon ? own->duration_ : DefaultDuration;
}

float EffectAttributes::getDamageTime() const {
    if (!hasDamageMotionPause()) return damageDelay_;
    // With delay .2, pause .3 and resume 1, .5 remains after the pause, which gives .7. An earlier
    // resume, such as .4, adds nothing.
    float afterPause = damageResume_ - (damagePause_ + damageDelay_);
    return damageDelay_ + std::max(0.f, afterPause);
}

float EffectAttributes::getDieDelayTime() const {
    float pause = hasDamageMotionPause() ? damagePause_ : 0;
    return std::max(hitDelay_, damageDelay_ + pause);
}

}  // namespace Palvo::Common
