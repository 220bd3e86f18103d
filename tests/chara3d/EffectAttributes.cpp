/*
 * Checks the times that EffectAttributes derives from its fields: an effect without the component,
 * or with a duration close to 0, lasts 2.5, and a pause in the damage changes both the damage time
 * and the delay of dying.
 */
#include "chara3d/EffectAttributes.h"

#include <gtest/gtest.h>

using Palvo::Common::EffectAttributes;

TEST(EffectAttributes, tellHowLongAnEffectAndItsDamageTake) {
    Node& effect = *Node::Create("effect");
    EXPECT_EQ(EffectAttributes::getDuration(effect), 2.5f);
    auto& own = *effect.AddComponent<EffectAttributes>();
    own.duration_ = .00005f;
    EXPECT_EQ(EffectAttributes::getDuration(effect), 2.5f);
    own.damageDelay_ = .2f;
    own.damageResume_ = 1;
    own.hitDelay_ = .4f;
    EXPECT_FLOAT_EQ(own.getDamageTime(), .2f);
    EXPECT_FLOAT_EQ(own.getDieDelayTime(), .4f);
    own.damagePause_ = .3f;
    EXPECT_FLOAT_EQ(own.getDamageTime(), .7f);
    EXPECT_FLOAT_EQ(own.getDieDelayTime(), .5f);
}
