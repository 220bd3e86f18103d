#pragma once

#include "engine/Node.h"

namespace Palvo::Common {

// The timing of an effect, in seconds, and where its nodes stand. A damage motion is that of a person whom the effect hits.
class EffectAttributes : public Component {
public:
    static constexpr float Epsilon = .0001f, DefaultDuration = 2.5f, TotalDamageMotionDuration = 2;
    static constexpr float DamageMotionDuration = .8333333f, ShortDamageStart = .16f, ShortDamageDiff = .5133333f;
    enum class PositionType {
        WorldCenter,
        TargetRoot,
        TargetChest,
        TargetChestAndTracking,
        TargetHead,
        TargetHeadAndTracking,
        TargetsCenter,
        RotateTowardCaster
    };
    struct PositionTypeSet {
        Handle<Node> node_;
        PositionType type_ = PositionType::WorldCenter;
    };

    static float getDuration(const Node& effect);
    bool hasDamageMotionControl() const { return damageDelay_ > Epsilon || hasDamageMotionPause(); }
    bool hasDamageMotionPause() const { return damagePause_ > Epsilon; }
    float getDamageTime() const;
    float getDieDelayTime() const;

    float duration_ = 0, hitDelay_ = 0, damageDelay_ = 0, damagePause_ = 0;
    float damageResume_ = 0;  // when the damage motion goes on after its pause
    float shakeDuration_ = 0, shakeStrength_ = 0;
    std::vector<PositionTypeSet> posTypes_;
};

}  // namespace Palvo::Common
