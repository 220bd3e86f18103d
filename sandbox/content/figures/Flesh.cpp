#include "sandbox/content/figures/Flesh.h"

#include <numbers>

namespace content {

// The second value of on() says over how many metres the next shapes blend into the others. A fifth value of limb() is the depth
// of that limb, as a share of its width.

Clay trunk(const Body& b, float wider, bool hasHips) {
    Clay c;
    float thick = b.bulk * .012f + wider;  // metres that the surface lies further out than on a usual body
    float shoulders = b.shoulders * .01f - (b.female ? .016f : 0);
    if (hasHips) c.on(Bip, .05f).ball({0, .975f, -.004f}, {.152f + thick, .115f + thick, .1f + thick});

    // The waist, where weight shows most, and the chest.
    c.on(Spine, .06f).ball({0, 1.13f, .002f}, {.132f + thick * 1.3f - (b.female ? .012f : 0), .15f, .094f + thick * 1.4f});
    c.on(Spine1, .06f).ball({0, 1.31f, .0f}, {.162f + shoulders + thick, .15f, .105f + thick});
    for (auto& s : kSides) {
        Vec3 inner = {s.sign * .05f, 1.425f, -.014f};
        Vec3 outer = {s.sign * (.115f + shoulders), 1.405f, -.014f};
        c.on(s.shoulder, .05f).limb(inner, .052f + wider, outer, .05f + wider, .95f);
    }

    // The slope from each shoulder up to the neck.
    c.on(Spine1, .04f).limb({.08f, 1.42f, -.016f}, .04f + wider, {.015f, 1.45f, -.02f}, .04f + wider).onBothSides();
    if (b.female) c.on(Spine1, .03f).ball({.06f, 1.305f, .068f}, {.046f + wider, .044f + wider, .032f + wider}).onBothSides();
    return c;
}

Clay arms(const Body& b, float wider) {
    Clay c;
    float thick = b.bulk * .004f + wider - (b.female ? .006f : 0);
    for (auto& s : kSides) {
        c.on(s.arm, .03f)
            .limb(restPlace(s.arm) + Vec3(-s.sign * .012f, -.016f, 0), .047f + thick, restPlace(s.forearm), .037f + thick);
        c.on(s.forearm, .01f).limb(restPlace(s.forearm), .036f + thick, restPlace(s.hand), .025f + thick * .6f);

        // The muscle of the forearm.
        c.on(s.forearm, .016f)
            .limb(between(s.forearm, s.hand, .14f), .034f + thick, between(s.forearm, s.hand, .42f), .03f + thick);
    }
    return c;
}

Clay legs(const Body& b, float wider) {
    Clay c;
    float thick = b.bulk * .006f + wider;
    for (auto& s : kSides) {
        c.on(s.thigh, .03f)
            .limb(restPlace(s.thigh) + Vec3(0, -.02f, 0), .086f + thick, between(s.thigh, s.calf, .97f), .055f + thick * .7f);
        c.on(s.calf, .02f)
            .limb(restPlace(s.calf) + Vec3(0, .01f, 0), .052f + thick * .6f, restPlace(s.foot), .034f + thick * .3f);

        // The muscle of the calf.
        c.on(s.calf, .03f).ball(restPlace(s.calf) + Vec3(0, -.12f, -.016f), {.047f + thick * .5f, .1f, .05f + thick * .5f});
    }
    return c;
}

Clay neck(const Body& b) {
    Clay c;
    float thick = b.female ? .043f : .051f + b.bulk * .003f;
    c.on(Spine1, .03f).limb({0, 1.43f, -.015f}, thick + .012f, {0, 1.52f, -.018f}, thick, 1.05f);
    c.on(Head, .03f).limb({0, 1.54f, -.018f}, thick, {0, 1.6f, -.022f}, thick - .004f, 1.05f);
    return c;
}

void addCollar(Sculptor& to, const Clay& cloth, float radius, float tall, const Dress& dress) {
    constexpr float kTurn = 2 * std::numbers::pi_v<float>;
    constexpr float kThick = .009f;
    constexpr int kColumns = 20, kRows = 6;

    // u goes round the neck, and v round the collar's own edge.
    to.sheet(
        kColumns, kRows,
        [&](float u, float v) {
            Vec3 out = {-std::sin(u * kTurn), 0, std::cos(u * kTurn)};
            Vec3 p = Vec3(0, 1.6f, -.016f) + out * radius;
            for (int step = 0; step < 24; ++step) p.y -= cloth.at(p) * .9f;  // each step goes most of the way down to the cloth
            return p + out * (std::cos(v * kTurn) * kThick) + Vec3(0, std::sin(v * kTurn) * tall, 0);
        },
        dress);
}

Clay shoes() {
    Clay c;
    for (auto& s : kSides) {
        Vec3 ankle = restPlace(s.foot);
        Vec3 toesTurn = {5, s.sign * 5, 0};  // degrees: they point a little down and outwards

        // The heel, the toes and the instep.
        c.on(s.foot, .02f).ball({ankle.x, .042f, ankle.z - .008f}, {.034f, .042f, .042f});
        c.on(s.foot, .03f).ball({ankle.x + s.sign * .004f, .026f, ankle.z + .105f}, {.041f, .031f, .075f}, toesTurn);
        c.on(s.foot, .03f).limb(ankle + Vec3(0, -.015f, 0), .036f, {ankle.x, .045f, ankle.z + .06f}, .028f);
    }

    // Both soles are flat: a cut goes through the whole body, whatever bone it is on.
    c.on(LFoot, .004f).end({0, .002f, 0}, {0, -1, 0});
    return c;
}

// The hand goes on along the forearm, half open, with the thumb in front.
Clay hand(const Limbs& s, float thicker, int stretched) {
    Vec3 along = unit(restPlace(s.hand) - restPlace(s.forearm));
    Vec3 front = unit(Vec3(0, 0, 1) - along * along.z);  // forwards, but square to the forearm
    Vec3 palm = cross(along, front) * s.sign;

    // Metres from the wrist: towards the fingers, towards the thumb, and to where the palm looks.
    auto place = [&](float out, float ahead, float in) { return along * out + front * ahead + palm * in; };
    constexpr int kBone = 0;  // a hand moves as a whole
    Clay c;
    c.on(kBone, .02f).limb(place(-.04f, 0, 0), .0235f + thicker * 2.4f, place(.01f, 0, 0), .022f + thicker);

    // The palm.
    for (float ahead : {-.024f, -.008f, .009f, .025f})
        c.on(kBone, .014f).limb(place(.01f, ahead * .6f, 0), .015f + thicker, place(.075f, ahead, .004f), .0135f + thicker);

    // Four fingers. The usual hand has them half open. In any other one, each is either stretched or closed.
    constexpr struct {
        Finger name;
        float ahead, longer;
    } kFingers[] = {
        {LittleFinger, -.026f, -.014f}, {RingFinger, -.0085f, 0}, {MiddleFinger, .0095f, .006f}, {Forefinger, .0265f, 0}};
    for (auto [name, ahead, longer] : kFingers) {
        float wide = .0102f + thicker * .5f;
        Vec3 joint = place(.115f + longer, ahead, .014f);
        Vec3 tip = place(.14f + longer * 1.6f, ahead, .034f);
        if (!(stretched & name)) {
            joint = place(.094f, ahead, .034f);
            tip = place(.06f, ahead, .038f);
        } else if (stretched != kAllFingers) {
            tip = place(.16f + longer * 1.6f, ahead, .016f);
        }

        c.on(kBone, .004f).limb(place(.08f, ahead, .004f), wide, joint, wide - .001f);
        c.on(kBone, .006f).limb(joint, wide - .001f, tip, wide - .002f);
    }

    // The thumb is half open, closed or stretched like the fingers.
    Vec3 thumbJoint = place(.05f, .046f, .018f);
    Vec3 thumbTip = place(.082f, .05f, .026f);
    if (!(stretched & Thumb)) thumbTip = place(.072f, .022f, .05f);
    else if (stretched != kAllFingers) thumbTip = place(.06f, .095f, .012f);
    c.on(kBone, .01f).limb(place(.015f, .022f, .004f), .014f + thicker, thumbJoint, .0115f + thicker);
    c.on(kBone, .006f).limb(thumbJoint, .011f + thicker, thumbTip, .0088f + thicker);
    return c;
}

}  // namespace content
