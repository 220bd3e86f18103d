// The highlights: a pass, a finish in slow motion, a beaten keeper and a cheer. All go for the goal at +z.
// Frames of 1/30 second, as the moves of a match have them.
#include "engine/space/Timeline.h"
#include "matchcore/Bones.h"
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

constexpr float kShot = 72, kInGoal = kShot + 14, kCheer = kShot + 40, kEnd = kShot + 96;
constexpr float kSlowFrom = kShot - 7, kSlowTo = kShot + 3, kSlow = .22f;
constexpr Vec3 kKick = {.14f, .15f, .36f}, kTouch = {.1f, .15f, .48f};

// How the scorer meets the ball. He faces the goal; his frames count from the shot.
struct Finish {
    std::vector<Contact> contacts;  // the last one is the shot
    std::vector<Beat> poses;
    float runUp = 7;    // metres
    float passArc = 0;  // metres that the pass rises
    float weave = 0;    // metres to each side, around a defender
};
const std::vector<Beat> kStrike = {{-10, Run}, {-3, WindUp}, {3, Strike}, {12, Run}};
const Finish kDrive = {{{0, Limb::RightFoot, kKick, 1}}, kStrike};
const Finish kTakeAndShoot = {{{-22, Limb::RightFoot, kTouch}, {0, Limb::RightFoot, kKick, 1}}, kStrike};
const Finish kVolley = {{{0, Limb::RightFoot, {.4f, .7f, .42f}, 1}}, {{-10, Run}, {-3, Volley}, {4, Volley}, {12, Run}}, 5, 2};
const Finish kHeader = {
    {{0, Limb::Head, {0, 2.1f, .46f}}}, {{-14, Run}, {-8, Crouch}, {-3, Leap}, {1, Nod}, {8, Crouch}, {14, Run}}, 6, 2.2f};
const Finish kDivingHeader = {{{0, Limb::Head, {0, 1.1f, .95f}}},
    {{-12, Run}, {-6, Stumble}, {-1, Flying}, {2, Flying}, {8, Prone}, {18, Prone}, {28, Kneel}, {36, Run}}, 7, 1};
const Finish kChestAndVolley = {{{-18, Limb::Chest, {0, 1.4f, .25f}}, {0, Limb::RightFoot, {.3f, .55f, .45f}, 1}},
    {{-27, Run}, {-19, Chest}, {-16, Chest}, {-9, Touch}, {-3, Volley}, {4, Volley}, {12, Run}}, 2.5f, 2.4f};
const Finish kSolo = {{{-42, Limb::RightFoot, kTouch}, {-28, Limb::RightFoot, kTouch}, {-14, Limb::RightFoot, kTouch},
                          {0, Limb::RightFoot, kKick, 1}},
    {{-40, Run}, {-32, Feint}, {-22, Feint, true}, {-10, Run}, {-3, WindUp}, {3, Strike}, {12, Run}}, 9, 0, .9f};

struct Highlight {
    int id;
    const Finish& finish;
    Vec2 shooter, passer;  // x and z where they kick
    Vec2 corner;           // x and height where the ball goes in
    Vec2 bend;             // metres that the shot curls aside, and rises
    uint32_t color;        // of the after-images
    Gesture cheer;
};
const Highlight kHighlights[] = {
    {0, kDrive, {1.5f, 17}, {-6, 14}, {-2, .6f}, {0, .2f}, 0x7FD0FF, Gesture::Cheer},
    {1001, kDrive, {-2, 12}, {6, 11}, {2.1f, 1.9f}, {0, .6f}, 0xFF8A3C, Gesture::FistPump},
    {1002, kVolley, {-2, 19}, {9, 22}, {1.9f, 1.7f}, {0, .1f}, 0xFFE14D, Gesture::Aeroplane},
    {1003, kTakeAndShoot, {5, 15.5f}, {-2, 9}, {-2.1f, 1.9f}, {1.5f, .8f}, 0x62E0FF, Gesture::Punch},
    {1004, kHeader, {1, 21}, {-9, 21}, {2.1f, .6f}, {0, 0}, 0x9DFF7A, Gesture::Jump},
    {1005, kDivingHeader, {-1, 21}, {9, 22}, {-2.1f, .9f}, {0, 0}, 0x7AA8FF, Gesture::PointUp},
    {1006, kSolo, {2, 18.5f}, {-3, 8}, {-2, .4f}, {0, 0}, 0xD98CFF, Gesture::Dance},
    {1007, kChestAndVolley, {-3, 17}, {7, 9}, {2, 1.8f}, {0, .7f}, 0xFF6B7A, Gesture::Flex},
    {1008, kTakeAndShoot, {-1, 18}, {4, 10}, {1.2f, 1.7f}, {0, 2}, 0xFFFFFF, Gesture::Salute},
};

Vec3 onGrass(Vec2 place) { return {place.x, 0, place.y}; }
float headingOf(Vec3 way) { return std::atan2(way.x, way.z) * 57.29578f; }
float inSeconds(float frame) { return frame / 30; }
Waypoint waypoint(float frame, Vec3 place, float turn) { return {frame, place.x, place.z, turn}; }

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
    Vec3 spot() const { return onGrass(mRow.shooter); }
    float aim() const { return headingOf(mGoal - spot()); }
    Vec3 beside(float x, float y, float z) const { return turned({x, y, z}, aim()); }  // as the scorer sees it
    float away() const { return mRow.passer.x > mRow.shooter.x ? -1 : 1; }             // his side without the passer

    void stageScorer() {
        const Finish& finish = mRow.finish;
        auto on = [&](float frame, float x, float z, float turn = 0) {
            return waypoint(frame, spot() + beside(x, 0, z), aim() + turn);
        };

        Action& action = mScorer.action;
        action.aim = aim();
        action.actor.path = {on(0, 0, -finish.runUp), on(kShot - 36, finish.weave, -.62f * finish.runUp),
            on(kShot - 18, -finish.weave, -.3f * finish.runUp), on(kShot, 0, 0), on(kShot + 10, 0, .9f), on(kShot + 28, 0, 1.1f),
            on(kCheer + 6, away() * .7f, 1.3f, away() * 90), on(kCheer + 26, away() * 2.8f, 1.3f, away() * 90)};

        for (Contact contact : finish.contacts) {
            contact.frame += kShot;
            action.contacts.push_back(contact);
        }
        for (Beat beat : finish.poses) action.actor.poses.push_back({beat.frame + kShot, beat.shape, beat.mirrored});

        mScorer.cues = {{inSeconds(kCheer), Gesture::Cheer}, {inSeconds(kCheer + 24), mRow.cheer}};
    }

    void stagePasser() {
        const Contact& taken = mScorer.action.contacts.front();
        Vec3 place = onGrass(mRow.passer);
        Vec3 way = mScorer.action.placeOf(taken) - place;

        float kicks = taken.frame - std::clamp(way.length() * 2.2f, 16.f, 28.f);
        float heading = headingOf(way);
        bool isHigh = mRow.finish.passArc > 0;
        Vec3 start = place - turned({0, 0, .1f * kicks}, heading * .5f);

        Action& action = mPasser.action;
        action.aim = heading;
        action.actor.path = {waypoint(0, start, heading * .5f), waypoint(kicks, place, heading * .8f),
            waypoint(kicks + 12, place + turned({0, 0, .8f}, heading), heading),
            waypoint(kEnd, place + way * Vec3(.5f, 0, .5f), heading)};

        action.actor.poses = {
            {kicks - 9, Run}, {kicks - 3, isHigh ? WindUp : Touch}, {kicks + 3, isHigh ? Strike : Touch}, {kicks + 11, Run}};
        action.contacts = {{0, Limb::None, {0, .15f, .6f}}, {kicks, Limb::RightFoot, kKick, isHigh ? .9f : .45f}};
        if (kicks > 28) action.contacts.insert(action.contacts.begin() + 1, {kicks - 15, Limb::RightFoot, kTouch});

        mPasser.cues = {{inSeconds(kInGoal + 6), Gesture::Cheer}};
    }

    void addOthers() {
        // The keeper faces the other way, so he dives to his right for a ball on the left.
        float side = mGoal.x > 0 ? 1 : -1;
        float line = Pitch::PALVO_PITCH_Z - 1;
        float from = spot().x * .15f - side * .5f;
        bool left = side > 0;

        Part keeper;
        keeper.action.actor = {{{0, mRow.passer.x * .12f, line, 180}, {kShot + 4, from, line, 180},
                                   {kInGoal + 1, from + side * .9f, line, 180}, {kInGoal + 8, from + side * 1.3f, line, 180}},
            {{0, KeeperReady}, {kShot + 3, KeeperReady}, {kShot + 7, Spring, left},
                {kInGoal, mGoal.y > 1.2f ? DiveHigh : DiveLow, left}, {kInGoal + 8, OnSide, left}, {kEnd, OnSide, left}}};
        addActor("gk_enemy", keeper);

        // One comes too late with his tackle, one is left behind; a team-mate follows up.
        auto near = [&](float frame, float x, float z, float turn) {
            return waypoint(frame, spot() + beside(x, 0, z), aim() + turn);
        };
        float in = -away();

        Part tackler, marker, mate;
        tackler.action.actor = {{near(0, in * 4, 3.5f, -in * 140), near(kShot - 6, in * 2.7f, 1.7f, -in * 110),
                                    near(kShot + 10, in * 1.5f, 1.5f, -in * 95)},
            {{0, Ready}, {kShot - 20, Run}, {kShot - 2, Run}, {kShot + 4, Slide}, {kShot + 20, Slide}, {kCheer, Sit},
                {kEnd, Sit}}};

        float back = mRow.finish.runUp;
        marker.action.actor.path = {
            near(0, -in * 2.2f, 1 - back, 0), near(kShot, -in * 1.3f, -2, 0), near(kShot + 20, -in * 1.2f, -1.2f, 0)};
        marker.cues = {{inSeconds(kInGoal + 4), Gesture::HandsOnHead}};

        mate.action.actor.path = {near(0, -in * 6, -7, 0), near(kEnd, -in * 4, -1, 0)};
        mate.cues = {{inSeconds(kInGoal + 4), Gesture::Cheer}};
        addActor("enemy_1", tackler);
        addActor("ally_1", mate);

        // He is written for the other side of the pitch and shown mirrored, so that he is left-footed.
        for (Waypoint& point : marker.action.actor.path) point = {point.frame, -point.x, point.z, -point.turn};
        addActor("enemy_2", marker);
        addTrigger("flip", 0, kEnd + 1, {}, "enemy_2");
    }

    Vec3 ballAt(float frame) const {
        const Action& pass = mPasser.action;
        const Action& finish = mScorer.action;
        auto flight = [frame](float from, Vec3 a, float to, Vec3 b, Vec3 bend) {
            float share = std::min((frame - from) / (to - from), 1.f);
            return a + (b - a) * share + bend * (4 * share * (1 - share));
        };

        float kicked = pass.contacts.back().frame;
        float taken = finish.contacts.front().frame;
        Vec3 net = mGoal + Vec3(0, -.1f, Pitch::PALVO_GOAL_MOUTH_Z + .15f);
        Vec3 grass = {mGoal.x * .9f, Pitch::kBallRadius, mGoal.z + .9f};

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
        if (mRow.bend.x != 0) addTrigger("ball_rotation", kShot, kEnd, {1, 1, 1, 2}, "ball");  // a curled shot spins sideways
    }

    void addCameras() {
        auto ball = [this](float time) {
            return (ballAt(time * 30 - 3) + ballAt(time * 30 + 3)) * .5f * Vec3(1, .6f, 1) + Vec3(0, .7f, 0);
        };

        Vec3 behindPass = turned({-away() * .9f, 1.2f, -4.6f}, mPasser.action.aim);
        auto towardsGoal = [=, this](float time) { return ball(time) * .5f + mGoal * .5f; };
        const Shot shots[] = {
            {0, ball, behindPass, behindPass + Vec3(0, .5f, 0)},
            {inSeconds(kShot - 12), following(mScorer, mScorer.action.contacts.back().ball.y > 1.5f ? 1.4f : .95f),
                beside(away() * 2.7f, -.3f, 1.7f), beside(away() * 1.5f, -.4f, 2.9f)},
            {inSeconds(kSlowTo + 1), fixed(mGoal * Vec3(.6f, 0, 1)), beside(away() * 2.6f, 2.6f, -8.5f),
                beside(away() * 2.6f, 2.1f, -6), towardsGoal},
            {inSeconds(kCheer), following(mScorer, 1.25f), beside(away() * 3.4f, 0, -1.2f), beside(away() * 2.9f, -.2f, -.4f)},
        };

        for (size_t i = 0; i < std::size(shots); ++i) {
            float end = i + 1 < std::size(shots) ? shots[i + 1].time : mMade.length;
            Timeline::Track track{Format::text("camera_{0}", int(i)), "camera", "", {55}, cameraClip("camera", {shots[i]}, end),
                {{shots[i].time, end}}};
            track.motion->tracks[0].scales.clear();
            mMade.tracks.push_back(track);
        }
    }

    void addEffects() {
        Color color = Color::hex(mRow.color);
        bool isHeader = mScorer.action.contacts.back().limb == Limb::Head;

        addTrigger("timescale", kSlowFrom, kSlowTo, {kSlow});
        addTrigger("timescale", kInGoal - 3, kInGoal + 5, {.45f});
        addTrigger("bg", kShot - 12, kSlowTo, {.62f, .3f});
        addTrigger("illusions", mRow.finish.weave > 0 ? kShot - 40 : kShot - 12, kShot,
            {color.r, color.g, color.b, .35f, .1f, .3f}, "main");
        addTrigger("stop_head", kShot - 10, kEnd, {}, "main");

        auto sound = [&](SE cue, float from, float to = 0) {
            addTrigger("se", from, to > 0 ? to : from + 1, {float(cue), float(to > 0)});
        };
        sound(SE::SE_MATCH_ZEVORI_BALL_1, mPasser.action.contacts.back().frame);
        sound(SE::SE_MATCH_ZEVORI_HEARTBEAT1, kSlowFrom, kShot);
        sound(SE::SE_MATCH_ZEVORI_EFFECTIVE_1, kShot - 12);
        sound(isHeader ? SE::SE_MATCH_BALL_HEAD2_H : SE::SE_MATCH_ZEVORI_BALL_5, kShot);
        sound(SE::SE_MATCH_ZEVORI_WIND_1, kSlowTo, kInGoal + 3);
        sound(SE::SE_MATCH_BALL_NET, kInGoal + 3);
        sound(SE::SE_MATCH_CHEER_GOAL, kInGoal + 4);
        addTrigger("se_stop", kCheer, kEnd, {});
    }

    void addActor(const String& name, const Part& part) {
        mMade.tracks.push_back({.node = name, .kind = "actor", .motion = part.clip(name, mMade.length)});
    }

    void addTrigger(const String& kind, float from, float to, std::vector<float> values, const String& target = "") {
        mMade.tracks.push_back({Format::text("{0}_{1}", kind, int(mMade.tracks.size())), kind, target, std::move(values), nullptr,
            {{inSeconds(from), inSeconds(to)}}});
    }

    const Highlight& mRow;
    Vec3 mGoal;
    Part mScorer, mPasser;
    Timeline mMade;
};

}  // namespace

void packHighlights(Packer& to) {
    for (const Highlight& row : kHighlights) to.pack(Format::text("tl_sce_{0:D5}.prefab", row.id), Play(row).timeline());
}

}  // namespace content
