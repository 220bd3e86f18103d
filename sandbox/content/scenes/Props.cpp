// What event scenes put into people's hands and below their feet.
#include "matchcore/SceneActors.h"
#include "sandbox/content/figures/Figures.h"
#include "sandbox/content/figures/Flesh.h"
#include "sandbox/content/scenes/Scripts.h"

namespace content {
namespace {

constexpr Color kGold = Color::hex(0xF0B428), kSilver = Color::hex(0xD5DAE2);
constexpr int kOnlyBone = 0;  // a thing moves as a whole

// A card is held between the fingers of the right hand. Its place is measured from the bone of that hand.
void packCard(Packer& to, const String& name, uint32_t color) {
    constexpr float kArm = -50;  // degrees: people are modelled with arms that hang down like this
    Vec3 middle = Quat::euler({0, 0, kArm}) * Vec3(.19f, -.03f, 0);
    Clay card;
    card.on(kOnlyBone).block(middle, {.075f, .006f, .055f}, .004f, {0, 0, kArm});

    Region region = {.low = {0, -.27f, -.08f}, .high = {.2f, -.06f, .08f}, .cell = .006f};
    packThing(to, name, card, region, Color::hex(color), "card");
}

void packHands(Packer& to) {
    // The fingers that are stretched, by ACTOR_HAND_SHAPE from FIST on. After these shapes come all other ways to hold a hand.
    std::vector<int> stretched = {0, Forefinger, Thumb | LittleFinger, Thumb, Thumb | Forefinger,
        Thumb | Forefinger | MiddleFinger, Forefinger | MiddleFinger, Forefinger | LittleFinger};
    for (int fingers = 0; fingers < kAllFingers; ++fingers)  // kAllFingers is the usual hand, which people have anyway
        if (!std::ranges::count(stretched, fingers)) stretched.push_back(fingers);

    constexpr float kThicker = 0;
    Color skin = skinColor(1);  // the game gives the hand the skin of its player
    Region region = {.low = {-.22f, -.22f, -.1f}, .high = {.22f, .08f, .14f}, .cell = .0095f};
    for (int shape = 1; shape < kHandShapes; ++shape)
        for (auto& side : kSides) {
            String name = Format::text("ch_cmn_hand{0}_{1:D2}.prefab", side.sign < 0 ? "l" : "r", shape);
            packThing(to, name, hand(side, kThicker, stretched[size_t(shape - 1)]), region, skin, "hand");
        }
}

// A place on a trophy, `y` metres above its foot. Trophies are modelled upside down, for a hand that hangs down. When the player
// raises his arm, they are upright.
Vec3 up(float x, float y) { return {x, -.09f - y, 0}; }

// What a trophy stands on.
Clay foot() { return Clay().on(kOnlyBone, .004f).tube(up(0, 0), .085f, up(0, .06f), .07f); }

// Half an oval on both sides of a cup.
void addHandles(Clay& c, float x, float y, float wide, float tall) {
    constexpr int kPieces = 8;
    constexpr float kPieceAngle = .39f;  // radians
    auto on = [=](int step) {
        float angle = float(step) * kPieceAngle;
        return up(x + std::sin(angle) * wide, y + std::cos(angle) * tall);
    };
    for (int i = 0; i < kPieces; ++i) c.limb(on(i), .012f, on(i + 1), .012f).onBothSides();
}

Clay cup() {
    Clay c = foot();
    c.limb(up(0, .05f), .03f, up(0, .12f), .016f).tube(up(0, .14f), .045f, up(0, .36f), .115f);
    c.ball(up(0, .15f), {.05f, .04f, .05f});
    c.tube(up(0, .2f), .045f, up(0, .4f), .1f).carve();  // its hollow
    addHandles(c, .085f, .25f, .075f, .085f);
    return c;
}

Clay vase() {
    Clay c = foot();
    c.on(kOnlyBone, .03f)
        .limb(up(0, .06f), .03f, up(0, .14f), .025f)
        .ball(up(0, .28f), {.12f, .15f, .12f})
        .tube(up(0, .38f), .06f, up(0, .5f), .085f);
    addHandles(c.on(kOnlyBone, .006f), .09f, .4f, .11f, .13f);
    return c;
}

Clay globe() {
    Clay c = foot();
    c.on(kOnlyBone, .03f).limb(up(0, .07f), .05f, up(0, .2f), .03f).limb(up(0, .2f), .03f, up(.07f, .36f), .022f).onBothSides();
    return c.on(kOnlyBone, .004f).ball(up(0, .42f), {.105f, .105f, .105f});
}

Clay shield() {
    Clay c = foot();
    c.on(kOnlyBone, .01f).limb(up(0, .05f), .03f, up(0, .14f), .03f).ball(up(0, .3f), {.2f, .2f, .025f});
    return c.on(kOnlyBone, .003f).ball(up(0, .3f), {.08f, .08f, .045f});
}

// Three steps lead up to the podium, from the front and from both sides.
void packPodium(Packer& to) {
    constexpr int kSteps = 3;
    Clay c;
    for (int step = 1; step <= kSteps; ++step) {
        float out = .3f * float(kSteps - step);  // how far the step comes out in front; half as far on either side
        float height = kPodiumHeight * float(step) / kSteps;
        c.on(kOnlyBone, .002f).block({0, height / 2, -.2f + out / 2}, {2.1f + out / 2, height / 2, 1.05f + out / 2}, .02f);
    }
    Region region = {.low = {-2.6f, -.1f, -1.4f}, .high = {2.6f, .6f, 1.7f}, .cell = .053f};
    packThing(to, "bg_cmn_ceremony.prefab", c, region, Color::hex(0xB3202E), "stairs");
}

}  // namespace

void packSceneProps(Packer& to) {
    packCard(to, "ch_cmn_card_00.prefab", 0xE8232A);
    packCard(to, "ch_cmn_card_01.prefab", 0xFFDD1A);
    packHands(to);

    int number = 0;
    Region region = {.low = {-.24f, -.68f, -.14f}, .high = {.24f, -.07f, .14f}, .cell = .009f};
    for (auto [clay, color] : {std::pair{cup(), kGold}, {vase(), kSilver}, {globe(), kGold}, {shield(), kSilver}}) {
        packThing(to, Format::text("ch_cmn_trophy_{0:D2}.prefab", number), clay, region, color, "cup");
        ++number;
    }

    packPodium(to);
}

}  // namespace content
