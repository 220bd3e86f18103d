// The highlights: a pass, a finish in slow motion and a beaten keeper. All go for the goal at +z. The scorer cheers in the
// scene that follows. Time is counted in frames of 1/30 second, as in the moves of a match.
#include "engine/space/Timeline.h"
#include "matchcore/Bones.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"
#include "matchcore/ZevoriSounds.h"
#include "sandbox/content/figures/Figures.h"
#include "sandbox/content/scenes/Scripts.h"

namespace content {
namespace {

using namespace sandbox::matches;
using engine::Timeline;
using enum Shape;
using SE = MATCH_ZEVORIPLAY_SE;

constexpr float kShot = 72;
constexpr float kInGoal = kShot + 14;
constexpr float kEnd = kShot + 40;
constexpr float kSlowFrom = kShot - 7, kSlowTo = kShot + 3;  // the slow motion around the shot
constexpr float kSlow = .22f;                                // its speed; 1 is that of the match

// Where the ball is when somebody kicks or only touches it, as he sees it: to the right, up, ahead.
constexpr Vec3 kKick = {.14f, .15f, .36f}, kTouch = {.1f, .15f, .48f};
constexpr float kFullPower = 1, kHighPass = .9f, kLowPass = .45f;

// How the scorer meets the ball. He faces the goal; his frames count from the shot.
struct Finish {
    std::vector<Contact> contacts;  // the last one is the shot; only kicks have a power
    std::vector<Beat> poses;        // the pose at a frame; between two of them he goes from one to the other
    float runUp = 7;                // metres
    float passArc = 0;              // metres that the pass rises
    float weave = 0;                // metres to each side, around a defender
};
constexpr bool kMirrored = true;  // a pose with left and right exchanged
const std::vector<Beat> kStrike = {{-10, Run}, {-3, WindUp}, {3, Strike}, {12, Run}};
const Finish kDrive = {.contacts = {{0, Limb::RightFoot, kKick, kFullPower}}, .poses = kStrike};
const Finish kTakeAndShoot = {
    .contacts = {{-22, Limb::RightFoot, kTouch}, {0, Limb::RightFoot, kKick, kFullPower}}, .poses = kStrike};
const Finish kVolley = {.contacts = {{0, Limb::RightFoot, {.4f, .7f, .42f}, kFullPower}},
    .poses = {{-10, Run}, {-3, Volley}, {4, Volley}, {12, Run}},
    .runUp = 5,
    .passArc = 2};
const Finish kHeader = {.contacts = {{0, Limb::Head, {0, 2.1f, .46f}}},
    .poses = {{-14, Run}, {-8, Crouch}, {-3, Leap}, {1, Nod}, {8, Crouch}, {14, Run}},
    .runUp = 6,
    .passArc = 2.2f};
const Finish kDivingHeader = {.contacts = {{0, Limb::Head, {0, 1.1f, .95f}}},
    .poses = {{-12, Run}, {-6, Stumble}, {-1, Flying}, {2, Flying}, {8, Prone}, {18, Prone}, {28, Kneel}, {36, Run}},
    .passArc = 1};
const Finish kChestAndVolley = {
    .contacts = {{-18, Limb::Chest, {0, 1.4f, .25f}}, {0, Limb::RightFoot, {.3f, .55f, .45f}, kFullPower}},
    .poses = {{-27, Run}, {-19, Chest}, {-16, Chest}, {-9, Touch}, {-3, Volley}, {4, Volley}, {12, Run}},
    .runUp = 2.5f,
    .passArc = 2.4f};
const Finish kSolo = {.contacts = {{-42, Limb::RightFoot, kTouch}, {-28, Limb::RightFoot, kTouch}, {-14, Limb::RightFoot, kTouch},
                          {0, Limb::RightFoot, kKick, kFullPower}},
    .poses = {{-40, Run}, {-32, Feint}, {-22, Feint, kMirrored}, {-10, Run}, {-3, WindUp}, {3, Strike}, {12, Run}},
    .runUp = 9,
    .weave = .9f};

struct Highlight {
    int id;  // of the skill; 0 is the highlight of those who have none
    const Finish& finish;
    Vec2 shooter, passer;  // x and z where they kick
    Vec2 corner;           // x and height where the ball goes in
    Vec2 bend;             // metres that the shot curls aside, and rises
    uint32_t color;        // of the after-images
};
// clang-format off
const Highlight kHighlights[] = {
    // id  finish           shooter     passer    corner         bend          colour
    {0,    kDrive,          {1.5f, 17}, {-6, 14}, {-2, .6f},     {0, .2f},     0x7FD0FF},
    {1001, kDrive,          {-2, 12},   {6, 11},  {2.1f, 1.9f},  {0, .6f},     0xFF8A3C},
    {1002, kVolley,         {-2, 19},   {9, 22},  {1.9f, 1.7f},  {0, .1f},     0xFFE14D},
    {1003, kTakeAndShoot,   {5, 15.5f}, {-2, 9},  {-2.1f, 1.9f}, {1.5f, .8f},  0x62E0FF},
    {1004, kHeader,         {1, 21},    {-9, 21}, {2.1f, .6f},   {0, 0},       0x9DFF7A},
    {1005, kDivingHeader,   {-1, 21},   {9, 22},  {-2.1f, .9f},  {0, 0},       0x7AA8FF},
    {1006, kSolo,           {2, 18.5f}, {-3, 8},  {-2, .4f},     {0, 0},       0xD98CFF},
    {1007, kChestAndVolley, {-3, 17},   {7, 9},   {2, 1.8f},     {0, .7f},     0xFF6B7A},
    {1008, kTakeAndShoot,   {-1, 18},   {4, 10},  {1.2f, 1.7f},  {0, 2},       0xFFFFFF},
};
// clang-format on

Vec3 onGrass(Vec2 place) { return {place.x, 0, place.y}; }
float headingOf(Vec3 way) { return MTC_RAD_TO_DEG(std::atan2(way.x, way.z)); }  // degrees from +z
float inSeconds(float frame) { return frame / 30; }
Waypoint waypoint(float frame, Vec3 place, float turn) { return {frame, place.x, place.z, turn}; }

// Stages one highlight: who runs where, the ball, the cameras and the effects.
class Play {
public:
    explicit Play(const Highlight& row) : mRow(row), mGoal(row.corner.x, row.corner.y, Pitch::PALVO_PITCH_Z) {
        mMade.length = inSeconds(kEnd);
        stageScorer();
        stagePasser();
        addActor("main", mScorer);
        addActor("sub", mPasser);
        addOthers();
        addBall();
        addCameras();
        addEffects();
    }
    const Timeline& timeline() const { return mMade; }

private:
    Vec3 spot() const { return onGrass(mRow.shooter); }  // from where the scorer shoots
    float aim() const { return headingOf(mGoal - spot()); }
    Vec3 beside(float x, float y, float z) const { return turned({x, y, z}, aim()); }  // from the scorer: right, up, ahead

    // The side of the scorer on which the passer isn't: -1 is left, 1 is right.
    float freeSide() const { return mRow.passer.x > mRow.shooter.x ? -1 : 1; }

    // Where somebody is at a frame: x metres to the right of the spot of the shot, and z metres ahead of it.
    Waypoint nearSpot(float frame, float x, float z, float turn = 0) const {
        return waypoint(frame, spot() + beside(x, 0, z), aim() + turn);
    }

    void stageScorer() {
        const Finish& finish = mRow.finish;
        Action& action = mScorer.action;
        action.aim = aim();

        // If he has a defender to get round, he runs up past him, first to one side and then to the other.
        action.actor.path = {nearSpot(0, 0, -finish.runUp), nearSpot(kShot - 36, finish.weave, -.62f * finish.runUp),
            nearSpot(kShot - 18, -finish.weave, -.3f * finish.runUp), nearSpot(kShot, 0, 0), nearSpot(kShot + 10, 0, .9f),
            nearSpot(kShot + 28, 0, 1.1f)};

        for (Contact contact : finish.contacts) {
            contact.frame += kShot;
            action.contacts.push_back(contact);
        }
        for (Beat beat : finish.poses) action.actor.poses.push_back({beat.frame + kShot, beat.shape, beat.mirrored});
    }

    void stagePasser() {
        const Contact& taken = mScorer.action.contacts.front();
        Vec3 place = onGrass(mRow.passer);
        Vec3 way = mScorer.action.placeOf(taken) - place;

        constexpr float kFramesPerMetre = 2.2f, kShortest = 16, kLongest = 28;  // of a pass, in frames
        float kick = taken.frame - std::clamp(way.length() * kFramesPerMetre, kShortest, kLongest);
        float heading = headingOf(way);
        bool isHigh = mRow.finish.passArc > 0;

        // On his way he turns towards the scorer: half of it at the beginning, all of it after the kick.
        constexpr float kPace = .1f;  // metres a frame
        Vec3 start = place - turned({0, 0, kPace * kick}, heading * .5f);
        Vec3 end = place + way * Vec3(.3f, 0, .3f);  // he follows his pass for a third of its way, on the ground

        Action& action = mPasser.action;
        action.aim = heading;
        action.actor.path = {waypoint(0, start, heading * .5f), waypoint(kick, place, heading * .8f),
            waypoint(kick + 12, place + turned({0, 0, .8f}, heading), heading), waypoint(kEnd, end, heading)};

        action.actor.poses = {
            {kick - 9, Run}, {kick - 3, isHigh ? WindUp : Touch}, {kick + 3, isHigh ? Strike : Touch}, {kick + 11, Run}};

        // At first the ball lies before him.
        action.contacts = {{0, Limb::None, {0, .15f, .6f}}, {kick, Limb::RightFoot, kKick, isHigh ? kHighPass : kLowPass}};
        bool hasTimeForTouch = kick > 28;
        if (hasTimeForTouch) action.contacts.insert(action.contacts.begin() + 1, {kick - 15, Limb::RightFoot, kTouch});

        mPasser.cues = {{inSeconds(kInGoal + 6), Gesture::Cheer}};
    }

    // The keeper, two defenders and a team-mate.
    void addOthers() {
        // The keeper faces the other way: for a ball at +x he dives to his left. Poses go to the right unless they are mirrored.
        float side = mGoal.x > 0 ? 1 : -1;
        float line = Pitch::PALVO_PITCH_Z - 1;
        bool isMirrored = side > 0;
        Shape dive = mGoal.y > 1.2f ? DiveHigh : DiveLow;

        // He waits a little towards the scorer, and half a metre too far from the corner.
        float x = spot().x * .15f - side * .5f;

        Part keeper;
        keeper.action.actor.path = {{0, mRow.passer.x * .12f, line, 180}, {kShot + 4, x, line, 180},
            {kInGoal + 1, x + side * .9f, line, 180}, {kInGoal + 8, x + side * 1.3f, line, 180}};
        keeper.action.actor.poses = {{0, KeeperReady}, {kShot + 3, KeeperReady}, {kShot + 7, Spring, isMirrored},
            {kInGoal, dive, isMirrored}, {kInGoal + 8, OnSide, isMirrored}, {kEnd, OnSide, isMirrored}};
        addActor("gk_enemy", keeper);

        // One comes too late with his tackle, one is left behind; a team-mate follows up.
        float out = freeSide();  // away from the passer
        Part tackler, marker, mate;
        tackler.action.actor.path = {nearSpot(0, -out * 4, 3.5f, out * 140), nearSpot(kShot - 6, -out * 2.7f, 1.7f, out * 110),
            nearSpot(kShot + 10, -out * 1.5f, 1.5f, out * 95)};
        tackler.action.actor.poses = {
            {0, Ready}, {kShot - 20, Run}, {kShot - 2, Run}, {kShot + 4, Slide}, {kShot + 20, Slide}, {kEnd, Sit}};

        float scorerStart = -mRow.finish.runUp;
        marker.action.actor.path = {
            nearSpot(0, out * 2.2f, scorerStart + 1), nearSpot(kShot, out * 1.3f, -2), nearSpot(kShot + 20, out * 1.2f, -1.2f)};
        marker.cues = {{inSeconds(kInGoal + 4), Gesture::HandsOnHead}};

        mate.action.actor.path = {nearSpot(0, out * 6, -7), nearSpot(kEnd, out * 4, -1)};
        mate.cues = {{inSeconds(kInGoal + 4), Gesture::Cheer}};
        addActor("enemy_1", tackler);
        addActor("ally_1", mate);

        // One of the defenders, the marker, is left-footed: he is written for the other side of the pitch, and shown mirrored.
        for (Waypoint& point : marker.action.actor.path) point = {point.frame, -point.x, point.z, -point.turn};
        addActor("enemy_2", marker);
        constexpr float kAfterEnd = kEnd + 1;  // he is mirrored in the last frame, too
        addTrigger("flip", 0, kAfterEnd, {}, "enemy_2");
    }

    Vec3 ballAt(float frame) const {
        const Action& pass = mPasser.action;
        const Action& finish = mScorer.action;

        // On the way from a to b, between two frames. Halfway it is off the straight line by `bend`.
        auto flight = [frame](float from, Vec3 a, float to, Vec3 b, Vec3 bend) {
            float share = std::min((frame - from) / (to - from), 1.f);
            return a + (b - a) * share + bend * (4 * share * (1 - share));
        };

        float kicked = pass.contacts.back().frame;
        float taken = finish.contacts.front().frame;
        Vec3 net = mGoal + Vec3(0, -.1f, Pitch::PALVO_GOAL_MOUTH_Z + .15f);
        Vec3 grass = {mGoal.x * .9f, Pitch::kBallRadius, mGoal.z + .9f};

        // With the passer, in the air, with the scorer, on its way to the goal; then into the net, down, and a last hop back.
        if (frame <= kicked) return pass.ballAt(frame);
        if (frame <= taken) return flight(kicked, pass.ballAt(kicked), taken, finish.ballAt(taken), {0, mRow.finish.passArc, 0});
        if (frame <= kShot) return finish.ballAt(frame);
        if (frame <= kInGoal) return flight(kShot, finish.ballAt(kShot), kInGoal, mGoal, {mRow.bend.x, mRow.bend.y, 0});
        if (frame <= kInGoal + 4) return flight(kInGoal, mGoal, kInGoal + 4, net, {});
        if (frame <= kInGoal + 18) return flight(kInGoal + 4, net, kInGoal + 18, grass, {0, net.y / 4, 0});
        return flight(kInGoal + 18, grass, kInGoal + 30, grass - Vec3(0, 0, .3f), {0, .2f, 0});
    }

    void addBall() {
        auto clip = New<engine::Motion>();
        clip->length = mMade.length;
        auto& track = clip->tracks.emplace_back(engine::Motion::Track{kBallBone});
        for (float frame = 0; frame <= kEnd; ++frame) track.keys.push_back({ballAt(frame)});
        mMade.tracks.push_back({.node = "ball", .kind = "ball", .motion = clip});

        // A curled shot spins about an upright axis.
        constexpr float kUprightAxis = 1;     // a ROT_MODE of the client's MatchBallRotation
        constexpr Vec3 kFactors = {1, 1, 2};  // how much its way to the side, up and ahead counts for the spin
        if (mRow.bend.x != 0)
            addTrigger("ball_rotation", kShot, kEnd, {kUprightAxis, kFactors.x, kFactors.y, kFactors.z}, "ball");
    }

    void addCameras() {
        // The camera follows the ball smoothly, and not all the way up.
        auto ball = [this](float time) {
            constexpr float kAround = 3;  // frames
            float frame = inFrames(time);
            Vec3 mean = (ballAt(frame - kAround) + ballAt(frame + kAround)) * .5f;
            return Vec3(mean.x, mean.y * .6f + .7f, mean.z);
        };

        // From behind the pass, then beside the scorer, and at last from behind the shot.
        Vec3 behindPass = turned({-freeSide() * .9f, 1.2f, -4.6f}, mPasser.action.aim);
        auto towardsGoal = [=, this](float time) { return ball(time) * .5f + mGoal * .5f; };
        bool isMetHigh = mScorer.action.contacts.back().ball.y > 1.5f;
        float filmedHeight = isMetHigh ? 1.4f : .95f;  // of the scorer, above his feet
        const Shot shots[] = {
            {.time = 0, .subject = ball, .from = behindPass, .to = behindPass + Vec3(0, .5f, 0)},
            {.time = inSeconds(kShot - 12),
                .subject = following(mScorer, filmedHeight),
                .from = beside(freeSide() * 2.7f, -.3f, 1.7f),
                .to = beside(freeSide() * 1.5f, -.4f, 2.9f)},
            {.time = inSeconds(kSlowTo + 1),
                .subject = fixed(mGoal * Vec3(.6f, 0, 1)),  // the camera turns after the ball, but doesn't follow it
                .from = beside(freeSide() * 2.6f, 2.6f, -8.5f),
                .to = beside(freeSide() * 2.6f, 2.1f, -6),
                .aim = towardsGoal},
        };

        // Each shot has a camera of its own, which is on while its span lasts.
        for (size_t i = 0; i < std::size(shots); ++i) {
            float end = i + 1 < std::size(shots) ? shots[i + 1].time : mMade.length;
            constexpr float kFieldOfView = 55;
            Timeline::Track track{.node = Format::text("camera_{0}", int(i)),
                .kind = "camera",
                .values = {kFieldOfView},
                .motion = cameraClip("camera", {shots[i]}, end),
                .spans = {{shots[i].time, end}}};
            track.motion->tracks[0].scales.clear();  // they would change the field of view, which is fixed here
            mMade.tracks.push_back(track);
        }
    }

    void addEffects() {
        Color color = Color::hex(mRow.color);
        bool isHeader = mScorer.action.contacts.back().limb == Limb::Head;

        constexpr float kSlowInGoal = .45f;
        addTrigger("timescale", kSlowFrom, kSlowTo, {kSlow});
        addTrigger("timescale", kInGoal - 3, kInGoal + 5, {kSlowInGoal});

        // The stadium gets dark around the shot, and the scorer leaves after-images: in a solo from its beginning.
        constexpr float kDarkness = .62f, kAlpha = .35f;
        constexpr float kInterval = .1f, kFade = .3f;  // seconds
        float imagesFrom = mRow.finish.weave > 0 ? kShot - 40 : kShot - 12;
        addTrigger("bg", kShot - 12, kSlowTo, {kDarkness, kFade});
        addTrigger("illusions", imagesFrom, kShot, {color.r, color.g, color.b, kAlpha, kInterval, kFade}, "main");
        addTrigger("stop_head", kShot - 10, kEnd, {}, "main");  // he no longer looks after the ball

        // A sound ends by itself, unless it is told when.
        auto sound = [&](SE cue, float from, float to = 0) {
            bool isStopped = to > 0;
            addTrigger("se", from, isStopped ? to : from + 1, {float(cue), float(isStopped)});
        };
        sound(SE::SE_MATCH_ZEVORI_BALL_1, mPasser.action.contacts.back().frame);
        sound(SE::SE_MATCH_ZEVORI_HEARTBEAT1, kSlowFrom, kShot);
        sound(SE::SE_MATCH_ZEVORI_EFFECTIVE_1, kShot - 12);
        sound(isHeader ? SE::SE_MATCH_BALL_HEAD2_H : SE::SE_MATCH_ZEVORI_BALL_5, kShot);
        sound(SE::SE_MATCH_ZEVORI_WIND_1, kSlowTo, kInGoal + 3);
        sound(SE::SE_MATCH_BALL_NET, kInGoal + 3);
        sound(SE::SE_MATCH_CHEER_GOAL, kInGoal + 4);
    }

    void addActor(const String& name, const Part& part) {
        mMade.tracks.push_back({.node = name, .kind = "actor", .motion = part.clip(name, mMade.length)});
    }

    // The client's ZevoriSceneBuilder has a list of all kinds with their values. The target is another track's node.
    void addTrigger(const String& kind, float from, float to, std::vector<float> values, const String& target = "") {
        int number = int(mMade.tracks.size());
        mMade.tracks.push_back({.node = Format::text("{0}_{1}", kind, number),
            .kind = kind,
            .target = target,
            .values = std::move(values),
            .spans = {{inSeconds(from), inSeconds(to)}}});
    }

    const Highlight& mRow;
    Vec3 mGoal;  // where the ball goes in
    Part mScorer, mPasser;
    Timeline mMade;
};

}  // namespace

void packHighlights(Packer& to) {
    for (const Highlight& row : kHighlights) to.pack(Format::text("tl_sce_{0:D5}.prefab", row.id), Play(row).timeline());
}

}  // namespace content
