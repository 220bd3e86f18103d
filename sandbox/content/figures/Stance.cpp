#include "sandbox/content/figures/Stance.h"

#include "matchcore/Gait.h"
#include "sandbox/content/figures/Flesh.h"

#include <optional>

namespace content {
namespace {

using engine::BonePose;

constexpr float kLegReach = .828f;  // metres, a little less than a leg is long: knees never lock

// Where a joint points while no bone is turned.
constexpr Vec3 kKnee = {0, 0, 1}, kElbow = {0, 0, -1};

struct Legs {
    Vec3 left, right;                     // where the balls of the feet are
    float leftPitch = 0, rightPitch = 0;  // degrees by which the toes point down
};

// A row for each Shape. What the columns mean, Stance says.
struct ShapeRow {
    Vec3 hips, tilt, chest, head, leftHand, rightHand;
    std::optional<Legs> legs;
};

// clang-format off
constexpr Vec3 kNone = {0, 0, 0};
const ShapeRow kShapes[] = {
    //                 hips               tilt            chest          head          left hand              right hand
    //  Legs, of shapes that need their own: left and right ball of the foot, pitch of the left and the right foot
    /* Run         */ {},
    /* Stand       */ {{0, -.02f, 0},     {2, 0, 0},      kNone,         kNone,        {-.26f, .93f, .05f},   {.26f, .93f, .05f}},
    /* Ready       */ {{0, -.08f, -.03f}, {12, 0, 0},     {5, 0, 0},     {-11, 0, 0},  {-.3f, 1.02f, .18f},   {.3f, 1.02f, .18f}},
    /* KeeperReady */ {{0, -.16f, -.06f}, {22, 0, 0},     {6, 0, 0},     {-22, 0, 0},  {-.38f, 1.15f, .3f},   {.38f, 1.15f, .3f}},
    /* Tired       */ {{0, -.1f, -.14f},  {42, 0, 0},     {16, 0, 0},    {-22, 0, 0},  {-.15f, 1.0f, .3f},    {.15f, 1.0f, .3f}},
    /* Wall        */ {{0, -.03f, 0},     {3, 0, 0},      {5, 0, 0},     {-3, 0, 0},   {-.05f, .97f, .17f},   {.05f, .95f, .18f}},
    /* WallJump    */ {{0, .3f, 0},       {2, 0, 0},      {6, 0, 0},     {8, 0, 0},    {-.05f, .97f, .17f},   {.05f, .95f, .18f},
        Legs{{-.1f, .34f, 0}, {.1f, .36f, -.03f}, 45, 45}},
    /* Touch       */ {{0, -.08f, 0},     {8, 0, 3},      {8, 0, 0},     {16, 0, 0},   {-.46f, 1.08f, .1f},   {.4f, 1.02f, 0}},
    /* Feint       */ {{.07f, -.14f, 0},  {14, 0, -15},   {8, 10, -4},   {8, 0, 10},   {-.52f, 1.15f, -.05f}, {.36f, 1.05f, .2f}},
    /* Shoulder    */ {{.06f, -.09f, 0},  {10, 0, -15},   {4, -14, -4},  {0, 8, 12},   {-.5f, 1.15f, .05f},   {.25f, 1.08f, .2f}},
    /* WindUp      */ {{0, -.07f, 0},     {0, 20, 8},     {6, -12, 2},   {20, -8, -6}, {-.64f, 1.42f, .2f},   {.34f, 1.02f, -.22f}},
    /* Strike      */ {{0, -.03f, 0},     {-9, -20, 9},   {20, 30, -3},  {6, -8, -5},  {-.12f, 1.2f, .38f},   {.58f, 1.2f, -.2f}},
    /* Volley      */ {{-.08f, -.05f, 0}, {-6, 0, 26},    {10, 0, -4},   {14, 0, -14}, {-.62f, 1.3f, .05f},   {.5f, 1.3f, .2f}},
    /* Lunge       */ {{0, -.24f, 0},     {-4, -14, 6},   {24, 8, 0},    {12, 0, 0},   {-.58f, 1.25f, .15f},  {.52f, 1.15f, -.15f}},
    /* Slide       */ {{0, -.79f, 0},     {-60, 0, 16},   {26, 0, 0},    {24, 0, 0},   {-.42f, 1.05f, -.26f}, {.5f, 1.5f, .2f},
        Legs{{.02f, .06f, .42f}, {.12f, .14f, .86f}, -10, -45}},
    /* Hurdle      */ {{0, .2f, 0},       {12, 0, 0},     {8, 0, 0},     {8, 0, 0},    {-.5f, 1.3f, .25f},    {.5f, 1.2f, -.15f},
        Legs{{-.1f, .5f, -.42f}, {.1f, .46f, .42f}, 90, 15}},
    /* Thigh       */ {{0, -.04f, 0},     {-5, 0, 3},     {6, 0, 0},     {22, 0, 0},   {-.52f, 1.2f, .12f},   {.52f, 1.15f, .05f},
        Legs{{-.08f, 0, .1f}, {.11f, .33f, .38f}, 0, 35}},
    /* Chest       */ {{0, -.1f, .03f},   {-9, 0, 0},     {-18, 0, 0},   {26, 0, 0},   {-.52f, 1.2f, .15f},   {.52f, 1.2f, .15f}},
    /* Crouch      */ {{0, -.2f, -.04f},  {22, 0, 0},     {4, 0, 0},     {-26, 0, 0},  {-.34f, 1.0f, -.1f},   {.34f, 1.0f, -.1f}},
    /* Leap        */ {{0, .24f, 0},      {-6, 0, 0},     {-16, 0, 0},   {-8, 0, 0},   {-.46f, 1.48f, .26f},  {.46f, 1.48f, .26f},
        Legs{{-.12f, .36f, -.22f}, {.12f, .44f, -.3f}, 60, 75}},
    /* Nod         */ {{0, .3f, 0},       {9, 0, 0},      {15, 0, 0},    {10, 0, 0},   {-.46f, 1.12f, -.12f}, {.46f, 1.12f, -.12f},
        Legs{{-.12f, .34f, .16f}, {.12f, .42f, -.05f}, 35, 55}},
    /* Flying      */ {{0, -.2f, 0},      {70, 0, 0},     {-6, 0, 0},    {-38, 0, 0},  {-.42f, 1.35f, .36f},  {.42f, 1.35f, .36f},
        Legs{{-.13f, .4f, -.88f}, {.13f, .55f, -.85f}, 115, 130}},
    /* Stumble     */ {{0, -.17f, .05f},  {38, 0, 6},     {8, 0, 0},     {-24, 0, 0},  {-.42f, 1.4f, .4f},    {.38f, 1.3f, .42f}},
    /* Prone       */ {{0, -.81f, 0},     {86, 0, 0},     {-12, 0, 0},   {-28, 20, 0}, {-.36f, 1.68f, .18f},  {.34f, 1.6f, .18f},
        Legs{{-.18f, .05f, -.93f}, {.16f, .26f, -.85f}, 140, 170}},
    /* Supine      */ {{0, -.82f, 0},     {-84, 0, 0},    {6, 0, 0},     {16, 0, 0},   {-.45f, 1.0f, -.08f},  {.45f, 1.0f, -.08f},
        Legs{{-.17f, .17f, .88f}, {.15f, .02f, .66f}, -65, -5}},
    /* Sit         */ {{0, -.8f, 0},      {-22, 0, 0},    {24, 0, 0},    {4, 0, 0},    {-.34f, .94f, -.16f},  {.34f, .94f, -.16f},
        Legs{{-.16f, .02f, .62f}, {.14f, .02f, .5f}}},
    /* Kneel       */ {{0, -.45f, 0},     {24, 0, 0},     {8, 0, 0},     {-18, 0, 0},  {-.2f, 1.05f, .34f},   {.32f, .98f, .16f},
        Legs{{-.13f, 0, .42f}, {.12f, 0, -.42f}, 0, 75}},
    /* Hold        */ {{0, -.04f, 0},     {4, 0, 0},      {3, 0, 0},     {-3, 0, 0},   {-.17f, 1.17f, .3f},   {.17f, 1.17f, .3f}},
    /* Scoop       */ {{0, -.46f, -.05f}, {52, 0, 0},     {22, 0, 0},    {-34, 0, 0},  {-.17f, 1.3f, .5f},    {.17f, 1.3f, .5f}},
    /* Stretch     */ {{0, .24f, 0},      {2, 0, 0},      {-4, 0, 0},    {-22, 0, 0},  {-.17f, 1.95f, .18f},  {.17f, 1.95f, .18f},
        Legs{{-.1f, .26f, -.02f}, {.1f, .55f, .18f}, 50, 40}},
    /* Spring      */ {{.1f, -.24f, 0},   {14, 0, -26},   {4, 0, -8},    {-12, 0, 16}, {-.1f, 1.35f, .4f},    {.52f, 1.35f, .25f}},
    /* DiveLow     */ {{0, -.63f, 0},     {0, 0, -80},    {4, 0, -4},    {-8, 0, 14},  {-.14f, 1.94f, .2f},   {.18f, 1.94f, .2f},
        Legs{{-.84f, .36f, .02f}, {-.8f, .1f, .14f}, 30, 30}},
    /* DiveHigh    */ {{0, .12f, 0},      {0, 0, -56},    {0, 0, -6},    {-10, 0, 8},  {-.14f, 1.95f, .18f},  {.18f, 1.95f, .18f},
        Legs{{-.8f, .72f, -.05f}, {-.62f, .48f, .12f}, 40, 40}},
    /* OnSide      */ {{0, -.77f, 0},     {0, 0, -84},    {12, 0, 6},    {4, 0, 14},   {-.12f, 1.68f, .36f},  {.17f, 1.72f, .34f},
        Legs{{-.78f, .2f, .24f}, {-.84f, .07f, .1f}, 20, 20}},
    /* ThrowBack   */ {{0, -.09f, .03f},  {-7, 0, 0},     {-18, 0, 0},   {10, 0, 0},   {-.17f, 1.85f, -.15f}, {.17f, 1.85f, -.15f}},
    /* ThrowOut    */ {{0, -.02f, 0},     {9, 0, 0},      {15, 0, 0},    {-16, 0, 0},  {-.17f, 1.72f, .44f},  {.17f, 1.72f, .44f}},
    /* BowlBack    */ {{0, -.08f, 0},     {-4, 25, 0},    {-5, 25, 0},   {0, -45, 0},  {-.55f, 1.5f, .35f},   {.55f, 1.5f, -.1f}},
    /* BowlOut     */ {{0, -.09f, 0},     {14, -14, 0},   {12, -18, 6},  {-18, 28, 0}, {-.36f, 1.05f, -.15f}, {.26f, 1.7f, .45f}},
    /* Cheer       */ {{0, -.05f, 0},     {-3, 0, 0},     {-9, 0, 0},    {-14, 0, 0},  {-.42f, 1.86f, .1f},   {.42f, 1.86f, .1f}},
    /* HandsOnHead */ {{0, -.02f, 0},     kNone,          {-6, 0, 0},    {-12, 0, 0},  {-.16f, 1.76f, -.02f}, {.16f, 1.76f, -.02f}},
    /* HandsOnHips */ {{0, -.02f, 0},     {2, 0, 0},      {8, 0, 0},     {28, 0, 0},   {-.21f, 1.05f, .04f},  {.21f, 1.05f, .04f}},
    /* Despair     */ {{0, -.44f, 0},     {10, 0, 0},     {22, 0, 0},    {22, 0, 0},   {-.08f, 1.52f, .22f},  {.08f, 1.52f, .22f},
        Legs{{-.13f, 0, -.46f}, {.13f, 0, -.46f}, 110, 110}},
};
// clang-format on
static_assert(std::size(kShapes) == size_t(Shape::Count));

BonePose restPose() {
    BonePose pose;
    for (auto& bone : kSkeleton) pose.push_back({bone.place - (bone.parent < 0 ? Vec3() : restPlace(bone.parent))});
    return pose;
}

void placeLegs(const Stance& stance, BonePose& pose) {
    Vec3 ankles[2];

    // The hips sink until each leg reaches its foot. A foot in the air doesn't pull them down.
    for (int side : {0, 1}) {
        ankles[side] = stance.soles[side] - Quat::euler(stance.feet[side]) * Gait::kSole;
        Vec3 leg = skeleton().placeOf(pose, kSides[side].thigh).position - ankles[side];

        // How high above its ankle a stretched leg ends. It has a least height, so that a foot far aside doesn't pull the hips to
        // the ground.
        constexpr float kLeastHeightSquared = .3f;
        float heightSquared = kLegReach * kLegReach - leg.x * leg.x - leg.z * leg.z;
        float highest = std::sqrt(std::max(heightSquared, kLeastHeightSquared));

        float planted = ramp(.08f, 0, stance.soles[side].y);  // 1 on the ground, and 0 from 8 cm above it on
        pose[Bip].position.y -= std::max(leg.y - highest, 0.f) * planted;
    }

    // Each leg bends so that its foot is where it belongs.
    for (int side : {0, 1}) {
        const Limbs& limbs = kSides[side];
        Quat foot = Quat::euler(stance.feet[side]);
        Vec3 leg = ankles[side] - skeleton().placeOf(pose, limbs.thigh).position;
        Vec3 hinge = pose[Bip].rotation * Vec3(1, 0, 0) + foot * Vec3(1, 0, 0);  // the knee follows hips and toes alike
        skeleton().reach(pose, limbs.foot, ankles[side], cross(leg, hinge), kKnee);
        skeleton().turnTo(pose, limbs.foot, foot);
    }
}

void placeArms(const Stance& stance, BonePose& pose) {
    engine::Motion::Key chest = skeleton().placeOf(pose, Spine1);
    for (int side : {0, 1}) {
        const Limbs& limbs = kSides[side];

        // The higher the hand, the higher the shoulder. The elbow points back, and outwards when the arm is raised.
        float raised = ramp(1.35f, 1.95f, stance.hands[side].y);
        pose[limbs.shoulder].rotation = Quat::euler({0, 0, limbs.sign * 24 * raised});
        Vec3 elbow = {limbs.sign * (.16f + .9f * raised), -.45f, -.8f + .9f * raised};

        // To a hand in front of the chest the forearm goes round the trunk, not through it.
        Vec3 hand = stance.hands[side];
        float nearMiddle = ramp(.18f, .06f, hand.x * limbs.sign);
        float inFront = ramp(0, .1f, hand.z);
        elbow.z += 1.1f * nearMiddle * inFront * (1 - raised);
        skeleton().reach(pose, limbs.hand, chest * (hand - restPlace(Spine1)), chest.rotation * elbow, kElbow);
        pose[limbs.hand].rotation = {};  // in line with the forearm: reach() has kept the direction that it had
    }
}

}  // namespace

Stance Stance::mirrored() const {
    auto place = [](Vec3 v) { return Vec3(-v.x, v.y, v.z); };
    auto angles = [](Vec3 v) { return Vec3(v.x, -v.y, -v.z); };
    return {place(hips), angles(tilt), angles(chest), angles(head), {place(hands[1]), place(hands[0])},
        {place(soles[1]), place(soles[0])}, {angles(feet[1]), angles(feet[0])}};
}

Stance Stance::between(const Stance& o, float share) const {
    auto mix = [share](Vec3 a, Vec3 b) { return a + (b - a) * share; };
    return {mix(hips, o.hips), mix(tilt, o.tilt), mix(chest, o.chest), mix(head, o.head),
        {mix(hands[0], o.hands[0]), mix(hands[1], o.hands[1])}, {mix(soles[0], o.soles[0]), mix(soles[1], o.soles[1])},
        {mix(feet[0], o.feet[0]), mix(feet[1], o.feet[1])}};
}

const engine::Skeleton& skeleton() {
    static const engine::Skeleton made = [] {
        engine::Skeleton bones;
        for (auto& bone : kSkeleton) bones.add(bone.name, bone.parent);
        return bones;
    }();
    return made;
}

BonePose solve(const Stance& stance) {
    BonePose pose = restPose();
    pose[Bip] = {restPlace(Bip) + stance.hips, Quat::euler(stance.tilt)};
    pose[Spine].rotation = pose[Spine1].rotation = Quat::euler(stance.chest * .5f);
    pose[Head].rotation = Quat::euler(stance.head);
    placeLegs(stance, pose);
    placeArms(stance, pose);
    return pose;
}

Stance stanceOf(Shape shape, const Stance& running) {
    if (shape == Shape::Run) return running;
    const ShapeRow& row = kShapes[int(shape)];
    Stance made = {row.hips, row.tilt, row.chest, row.head, {row.leftHand, row.rightHand}, {running.soles[0], running.soles[1]},
        {running.feet[0], running.feet[1]}};
    if (!row.legs) return made;
    made.soles[0] = row.legs->left;
    made.soles[1] = row.legs->right;

    // The toes of somebody upright point down by a turn about x. On his side, his feet lie too, and turn about y.
    Quat roll = Quat::euler({0, 0, row.tilt.z});
    bool isOnSide = std::abs(row.tilt.z) > 45;
    for (auto [side, pitch] : {std::pair{0, row.legs->leftPitch}, {1, row.legs->rightPitch}}) {
        float aboutY = (roll * Vec3(pitch, 0, 0)).y;  // about as much as the pitch, to the left or right as he lies
        Vec3 lying = {0, aboutY, row.tilt.z};
        made.feet[side] = isOnSide ? lying : Vec3(pitch, 0, 0);
    }
    return made;
}

Stance stanceOf(Shape shape) {
    float wide = .13f - .7f * std::clamp(kShapes[int(shape)].hips.y, -.18f, 0.f);  // the lower, the wider
    return stanceOf(shape, {.soles = {{-wide, 0, .11f}, {wide, 0, .09f}}, .feet = {{0, -9, 0}, {0, 9, 0}}});
}

Ref<engine::Motion> bake(const String& name, float seconds, bool loops, const std::function<BonePose(float)>& pose, int steps) {
    auto made = New<engine::Motion>();
    made->name = name;
    made->length = seconds;
    made->loops = loops;
    if (steps == 0) steps = std::max(1, int(std::lround(seconds * 30)));
    for (auto& bone : kSkeleton) made->tracks.push_back({bone.name});
    for (int i = 0; i <= steps; ++i) {
        BonePose now = pose(float(i) / float(steps));
        for (int bone = 0; bone < kBones; ++bone) made->tracks[bone].keys.push_back(now[bone]);
    }
    return made;
}

}  // namespace content
