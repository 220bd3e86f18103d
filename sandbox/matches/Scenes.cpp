// The table of moves.
#include "sandbox/matches/Scenes.h"

namespace sandbox::matches {

namespace {

using enum Shape;
using enum BallIs;
constexpr Limb Left = Limb::LeftFoot, Right = Limb::RightFoot, Hands = Limb::Hands;
constexpr Limb Free = Limb::None;  // nobody touches the ball

// Where one scene leaves the ball and the next one finds it.
constexpr Vec3 kAtFoot = {0, .15f, .55f}, kInHands = {0, 1.15f, .34f};

// Where a foot meets the ball.
constexpr Vec3 kTouch = {.1f, .15f, .48f}, kLeftTouch = {-.1f, .15f, .48f}, kKick = {.14f, .15f, .36f};

constexpr float kArrival = 7;        // frames of wind-up before a ball that arrives is met
constexpr float kFollowThrough = 9;  // frames that he moves on after a kick or a throw

// How moves are written in this file: an action as {aim, movement, contacts, movement of the rival}, and a movement as {path,
// poses, the frame at which his part ends}. A path has {frame, x, z, turn}, poses have {frame, shape, mirrored}, and contacts
// have {frame, limb, ball, power, by the rival}. {} is where the actor starts.

Scene scene(const char* name, Family family, BallIs start, Action action, uint8_t results = kAnyResult) {
    return {std::move(action), name, family, start, results};
}

// Where somebody gets in so many frames, when he goes so many metres in that direction.
Waypoint onFrom(const Waypoint& from, float frames, float metres, float heading) {
    Vec3 to = from.place() + turned({0, 0, metres}, heading);
    return {from.frame + frames, to.x, to.z, heading};
}

// He gets to the ball with a run of so many frames and metres, turning most of the way to his aim, and kicks it.
Action kick(BallIs start, float aim, float power, float frames, float metres, Vec3 ball = kKick) {
    bool isHigh = ball.y > .4f;
    bool isHard = power > .5f;
    Vec3 stand = turned({0, 0, metres}, -.25f * aim);  // he steps round the ball
    Waypoint meets = {frames, stand.x, stand.z, .7f * aim};
    float metresOn = .35f + .45f * power;  // the harder he kicks, the further he runs on
    Waypoint runsOn = onFrom(meets, kFollowThrough, metresOn, .85f * aim);

    Action made;
    made.aim = aim;
    made.actor.path = {Waypoint(), meets, runsOn};
    Shape before = isHard ? WindUp : Touch;
    Shape after = isHard ? Strike : Touch;
    made.actor.poses = {{frames - 3, isHigh ? Volley : before}, {frames + 3, isHigh ? Volley : after}};

    if (start == AtFoot) {
        made.contacts = {{0, Free, kAtFoot}};
    } else {
        // A dead ball is there from the start. An arriving ball joins the scene a frame before he kicks it.
        float begins = start == Dead ? 0 : frames - 1;
        Vec3 ballOnPitch = meets * ball;
        made.contacts = {{begins, Free, made.actor.at(begins).sees(ballOnPitch)}};
    }
    made.contacts.push_back({frames, Right, ball, power});
    return made;
}

Scene kicked(
    const char* name, Family family, BallIs start, float aim, float power, float frames, float metres, Vec3 ball = kKick) {
    return scene(name, family, start, kick(start, aim, power, frames, metres, ball));
}

// He stands for a moment, and then takes his run.
Scene setPiece(const char* name, Family family, float power, float frames, float metres) {
    constexpr float kStarts = 5;      // the frame in which he sets off
    constexpr float kRuns = 9;        // the frame from which on he runs
    constexpr float kLongRunUp = 14;  // frames; in a shorter one he goes from standing straight to the kick
    constexpr float kAim = -20;       // degrees: he comes from the side, and kicks across his way
    Action action = kick(Dead, kAim, power, frames, metres);
    action.actor.path.insert(action.actor.path.begin() + 1, Waypoint{kStarts});

    std::vector<Beat> opening = {{0, Stand}, {kStarts, Stand}};
    if (frames >= kLongRunUp) opening.push_back({kRuns, Run});
    action.actor.poses.insert(action.actor.poses.begin(), opening.begin(), opening.end());
    return scene(name, family, Dead, action);
}

Scene headed(const char* name, Family family, float aim) {
    constexpr Vec3 kBall = {0, 1.98f, .46f};
    constexpr Vec3 kBallBefore = {0, kBall.y, kBall.z + .07f};  // in the frame before
    Waypoint meets = {kArrival + 1, 0, .6f, .45f * aim};
    Movement jump = {{{}, meets, onFrom(meets, 7, .3f, .6f * aim), onFrom(meets, 13, .45f, .6f * aim)},
        {{1, Crouch}, {5.5f, Leap}, {9, Nod}, {15, Crouch}}};
    return scene(name, family, Arriving, {aim, jump, {{kArrival, Free, kBallBefore}, {kArrival + 1, Limb::Head, kBall}}});
}

// The ball is stopped, and taken along in the new direction with a second touch, which is for the other foot.
Scene trapped(const char* name, float turn, Limb limb = Right, Vec3 ball = kTouch, Shape shape = Touch) {
    // The second touch is the later, the more he turns. From his thigh or chest the ball has to fall first.
    bool isByFoot = limb == Right;
    float framesBetween = isByFoot ? 7 + std::round(std::abs(turn) / 60) : 13;
    float settles = kArrival + framesBetween;
    Contact second = isByFoot ? Contact{settles, Left, kLeftTouch} : Contact{settles, Right, kTouch};

    Waypoint meets = {kArrival, 0, .3f, .2f * turn};
    float aside = -.002f * turn;  // metres: the more he turns, the further he steps aside
    Waypoint taken = {settles, aside, .55f, .85f * turn};
    Movement body = {
        {{}, meets, taken, onFrom(taken, 4, .3f, turn)}, {{kArrival - 1, shape}, {kArrival + 1, shape}, {settles, Touch}}};
    return scene(name, Family::Trap, Arriving, {turn, body, {{kArrival, limb, ball}, second, {settles + 4, Free, kAtFoot}}});
}

Scene dribbled(const char* name, Movement body, std::vector<Contact> touches) {
    touches.insert(touches.begin(), {0, Free, kAtFoot});
    touches.push_back({body.ends(), Free, kAtFoot});
    return scene(name, Family::Dribble, AtFoot, {body.path.back().turn, body, touches});
}

// The same movement, later and elsewhere.
Movement shifted(Movement movement, const Waypoint& to) {
    for (Waypoint& point : movement.path) {
        Vec3 at = to * point.place();
        point = {to.frame + point.frame, at.x, at.z, to.turn + point.turn};
    }
    for (Beat& beat : movement.poses) beat.frame += to.frame;
    if (movement.partEnd > 0) movement.partEnd += to.frame;
    return movement;
}

// The keeper dives to the right. He gets up with a ball that he catches; a beaten keeper only sits up.
Scene dived(const char* name, Shape flight, Vec3 ball, float metres, uint8_t results) {
    constexpr float kMeets = 8, kLands = 15, kRises = 23, kKneels = 31, kStands = 39;  // frames

    float lies = metres + .45f;  // he flies on past the ball
    Action action = {0, {{{}, {2, .08f}, {kMeets, metres}, {kLands, lies}, {kStands, lies}}}, {{kMeets, Hands, ball}}};
    action.actor.poses = {
        {0, KeeperReady}, {2.5f, Spring}, {kMeets - 1, flight}, {kMeets + 1, flight}, {kLands, OnSide}, {kRises, OnSide}};

    std::vector<Beat>& poses = action.actor.poses;
    if (results == kBeaten) {
        action.actor.partEnd = kMeets + kFramesOfAGoal + 1;  // just after play has stopped
        poses.insert(poses.end(), {{action.actor.partEnd, Sit}, {kStands, Sit}});
    } else {
        poses.insert(poses.end(), {{kKneels, Kneel}, {kStands, results == kCaught ? Hold : KeeperReady}});
    }

    constexpr Vec3 kOnGrass = {.68f, .2f, .38f};
    if (results == kCaught)
        action.contacts.insert(action.contacts.end(),
            {{kLands, Hands, kOnGrass}, {kRises, Hands, kOnGrass}, {kKneels, Hands, {0, .7f, .52f}}, {kStands, Hands, kInHands}});
    constexpr Vec3 kFliesOn = {.08f, 0, 0};  // metres by which he leaves the ball behind, in the frame after his punch
    if (results == kPunched) action.contacts.push_back({kMeets + 1, Free, ball - kFliesOn});

    return scene(name, Family::Save, Arriving, action, results);
}

Scene caught(const char* name, Shape shape, Vec3 ball) {
    constexpr float kHolds = 20;  // the frame in which he has the ball safe
    Movement body = {{{}, {kArrival, 0, .2f}, {kHolds, 0, .35f}},
        {{0, KeeperReady}, {kArrival, shape}, {kArrival + 2, shape}, {kHolds, Hold}}};
    return scene(name, Family::Save, Arriving,
        {0, body, {{kArrival, Hands, ball}, {kArrival + 2, Hands, ball}, {kHolds, Hands, kInHands}}}, kCaught);
}

Scene bowled(const char* name, float aim) {
    Waypoint back = {9, 0, .45f, .8f * aim};
    Waypoint out = onFrom(back, 6, .55f, aim);
    Movement body = {{{}, back, out, onFrom(out, kFollowThrough, .4f, aim)}, {{0, Hold}, {9, BowlBack}, {16, BowlOut}}};
    return scene(name, Family::KeeperThrow, InHands,
        {aim, body,
            {{0, Hands, kInHands}, {4, Limb::RightHand, {.5f, 1.15f, .1f}}, {9, Limb::RightHand, {.52f, 1.55f, -.35f}},
                {15, Limb::RightHand, {.42f, 1.85f, .42f}}}});
}

Scene thrownIn(const char* name, float metres) {
    constexpr Vec3 kOverhead = {0, 1.98f, .08f};
    Movement body = {
        {{}, {6}, {16, 0, metres}, {30, 0, metres + .25f}}, {{0, Stand}, {8, Stand}, {15, ThrowBack}, {21, ThrowOut}}};
    return scene(name, Family::ThrowIn, Dead,
        {0, body, {{0, Hands, kOverhead}, {8, Hands, kOverhead}, {15, Hands, {0, 1.8f, -.42f}}, {20, Hands, {0, 1.86f, .42f}}}});
}

// clang-format off
void addRuns(std::vector<Scene>& to) {
    to.insert(to.end(), {
        dribbled("dribble_jog",    {{{}, {18, 0, 1.9f}}}, {{5, Right, kTouch}}),
        dribbled("dribble_run",    {{{}, {20, 0, 2.9f}}}, {{5, Right, kTouch}}),
        dribbled("dribble_sprint", {{{}, {5, 0, .7f}, {20, 0, 3.6f}}}, {{5, Right, kTouch}}),
        dribbled("dribble_step_over", {{{}, {7, .2f, .75f, 12}, {13, -.05f, 1.45f, -12}, {22, -.1f, 2.7f}}, {{7, Feint}, {13, Feint, true}}},
            {{13, Left, kLeftTouch}}),
        dribbled("dribble_veer",   {{{}, {6, 0, .7f, -15}, {20, -1.15f, 2.2f, -42}}, {{6, Feint, true}}}, {{6, Right, kTouch}}),
        dribbled("dribble_cut",    {{{}, {6, .15f, .55f, -35}, {16, -.8f, .85f, -85}}, {{6, Feint, true}}}, {{6, Right, kTouch}}),
        dribbled("dribble_hook",   {{{}, {6, .25f, .55f, -55}, {16, -.45f, .3f, -130}}, {{7, Feint, true}}}, {{6, Right, kTouch}}),
        dribbled("dribble_turn",   {{{}, {6, .3f, .55f, -60}, {12, .2f, .8f, -145}, {18, .1f, .3f, -175}}, {{6, Touch}, {12, Feint, true}}},
            {{6, Right, kTouch}, {13, Left, kLeftTouch}}),

        trapped("trap_stop", 0),
        trapped("trap_open", 80),
        trapped("trap_turn", 150),
        trapped("trap_thigh", 0, Limb::Thigh, {.1f, .98f, .4f}, Thigh),
        trapped("trap_chest", 70, Limb::Chest, {0, 1.35f, .16f}, Chest),
        trapped("trap_chest_turn", 150, Limb::Chest, {0, 1.35f, .16f}, Chest),
    });
}

void addKicks(std::vector<Scene>& to) {
    constexpr Vec3 kVolley = {.3f, .62f, .45f};
    using enum Family;

    to.insert(to.end(), {
        //                                          aim  power frames metres
        kicked("pass_inside",       ShortPass, AtFoot,      0, .35f,  7, .6f),
        kicked("pass_across",       ShortPass, AtFoot,    -55, .35f,  8, .55f),
        kicked("pass_turning",      ShortPass, AtFoot,   -110, .35f, 10, .7f),
        kicked("pass_pivot",        ShortPass, AtFoot,   -160, .3f,  13, .9f),
        kicked("pass_first",        ShortPass, Arriving,    0, .35f, kArrival, .35f),
        kicked("pass_first_across", ShortPass, Arriving,  -70, .35f, kArrival, .35f),
        kicked("pass_first_on",     ShortPass, Arriving, -125, .3f,  kArrival + 1, .3f),
        kicked("long_drive",        LongPass,  AtFoot,      0, .8f,  10, 1.1f),
        kicked("long_across",       LongPass,  AtFoot,    -55, .8f,  10, 1),
        kicked("long_hook",         LongPass,  AtFoot,   -110, .75f, 12, 1),
        kicked("long_first",        LongPass,  Arriving,  -40, .8f,  kArrival, .6f),
        kicked("clear_first",       Clear,     Arriving,    0, .9f,  kArrival, .6f),
        kicked("clear_hook",        Clear,     Arriving, -110, .8f,  kArrival, .4f),
        kicked("clear_volley",      Clear,     Arriving,  -60, .9f,  kArrival, .4f, kVolley),
        headed("clear_head",        Clear,     0),
        headed("clear_head_aside",  Clear,     -85),
        kicked("shot_drive",        Shot,      AtFoot,      0, 1,    11, 1.3f),
        kicked("shot_placed",       Shot,      AtFoot,    -15, .6f,   8, .65f),
        kicked("shot_across",       Shot,      AtFoot,    -55, 1,    10, 1),
        kicked("shot_turning",      Shot,      AtFoot,   -110, .9f,  12, .9f),
        kicked("shot_first",        Shot,      Arriving,  -20, 1,    kArrival, .7f),
        kicked("shot_first_across", Shot,      Arriving,  -95, .9f,  kArrival, .5f),
        kicked("shot_volley",       Shot,      Arriving,  -75, 1,    kArrival, .4f, kVolley),
        headed("head_straight",     Header,    0),
        headed("head_aside",        Header,    -80),
        headed("head_flick",        Header,    -135),
        scene("head_diving", Header, Arriving, {-60,
            {{{}, {8, -.2f, 1, -30}, {16, -.5f, 1.6f, -35}, {38, -.55f, 1.7f, -35}},
                {{2, Crouch}, {7, Flying}, {9, Flying}, {15, Prone}, {22, Prone}, {30, Kneel}}, 20},
            {{7, Free, {0, 1.05f, 1.05f}}, {8, Limb::Head, {0, 1.05f, .95f}}}}),
        scene("block_foot", Block, Arriving, {0, {{{}, {kArrival, .15f, .3f}, {17, .2f, .45f}}, {{kArrival - 1, Lunge}, {kArrival + 2, Lunge}}},
            {{kArrival - 1, Free, {.45f, .3f, .55f}}, {kArrival, Right, {.42f, .3f, .52f}}}}),
        scene("block_body", Block, Arriving, {0, {{{}, {kArrival, 0, .15f}, {18, 0, -.1f}}, {{2, Crouch}, {kArrival, WallJump}, {14, Crouch}}},
            {{kArrival - 1, Free, {0, 1.6f, .3f}}, {kArrival, Limb::Chest, {0, 1.6f, .28f}}}}),

        //                        power frames metres
        setPiece("pass_dead", ShortPass, .35f, 13, .7f),
        setPiece("long_dead", LongPass,  .85f, 21, 1.7f),
        setPiece("free_kick", FreeKick,  1,    25, 2.3f),
        setPiece("penalty",   Penalty,   .9f,  27, 2.5f),
        setPiece("goal_kick", GoalKick,  .85f, 21, 1.7f),
        // These stay next to each other: the files of throw-ins are counted from the first one.
        thrownIn("throw_in", .15f),
        thrownIn("throw_in_step", .6f),
    });
}

// The rival joins at frame 8. Until then he has the time to get to where his path begins.
void addDuels(std::vector<Scene>& to) {
    constexpr bool kByRival = true;
    const Movement slides = {{{8, 1.15f, -.3f, -25}, {14, .65f, .85f, -30}, {22, .2f, 1.65f, -30}, {40, .15f, 1.75f, -30}},
        {{9, Run}, {14, Slide}, {23, Slide}, {26, Supine}, {32, Sit}, {38, Kneel}}};
    auto falls = [](float aside) {
        float turn = 20 * aside;
        return Movement{{{}, {13, 0, 1.4f}, {22, aside, 2.6f, turn}, {28, 1.1f * aside, 2.8f, turn}}, {{12, Run}, {16, Stumble}, {22, Prone}, {28, Prone}}};
    };
    // His part ends before the movement does: how he gets up, or turns away, is only seen while play rests.
    auto endingEarly = [](Movement movement) {
        movement.partEnd = 27;
        return movement;
    };

    const std::vector<Contact> rollsOn = {{0, Free, kAtFoot}, {6, Right, kTouch}, {26, Free, {.3f, .15f, 1.35f}}};
    using Family::Duel, Family::Foul;
    to.insert(to.end(), {
        scene("duel_feint", Duel, AtFoot, {0,
            {{{}, {7, .15f, .55f, 10}, {13, -.35f, 1.1f, -35}, {20, -.9f, 2.1f, -5}, {26, -.85f, 3.1f}}, {{7, Feint}, {13, Feint, true}}},
            {{0, Free, kAtFoot}, {10, Right, kTouch}, {21, Left, kLeftTouch}, {26, Free, kAtFoot}},
            {{{8, .1f, 2, 180}, {15, .35f, 1.8f, 185}, {24, .3f, 1.8f, 260}, {33, .05f, 2.3f, 335}}, {{8, Ready}, {15, Lunge, true}, {19, Lunge, true}}}}, kWon),
        scene("duel_shoulder", Duel, AtFoot, {0,
            {{{}, {14, -.05f, 1.6f}, {26, -.2f, 3.3f}}, {{10, Run}, {15, Shoulder}, {20, Run}}},
            {{0, Free, kAtFoot}, {6, Left, kLeftTouch}, {20, Left, kLeftTouch}, {26, Free, kAtFoot}},
            {{{8, 1.05f, .7f, -15}, {15, .55f, 1.65f}, {24, 1.1f, 2.4f, 25}, {32, 1.25f, 2.8f}}, {{14, Shoulder, true}, {21, Stumble}}}}, kWon),
        scene("duel_hurdle", Duel, AtFoot, {0,
            {{{}, {12, 0, 1.4f}, {26, -.1f, 3.4f}}, {{12, Run}, {17, Hurdle}, {22, Run}}},
            {{0, Free, kAtFoot}, {9, Right, kTouch}, {16, Free, {0, .15f, 1.1f}}, {26, Free, kAtFoot}}, endingEarly(slides)}, kWon),
        scene("duel_tackle", Duel, AtFoot, {0,
            {{{}, {13, -.05f, 1}, {22, -.6f, 1.9f, -20}, {30, -.7f, 2.3f, 40}}, {{12, Touch}, {18, Stumble}}},
            {{0, Free, kAtFoot}, {5, Right, kTouch}, {14, Left, {-.1f, .15f, .55f}, 0, kByRival}, {24, Free, kAtFoot, 0, kByRival}},
            {{{8, .25f, 2.3f, 180}, {14, .25f, 2.05f, 185}, {24, .65f, 1.45f, 160}}, {{8, Ready}, {14, Lunge, true}}}}, kLost),
        scene("duel_steal", Duel, AtFoot, {0,
            {{{}, {14, -.05f, 1.3f}, {22, -.5f, 1.9f, -15}, {30, -.55f, 2.2f, 45}}, {{13, Shoulder}, {19, Stumble}}},
            {{0, Free, kAtFoot}, {5, Right, kTouch}, {16, Left, {-.3f, .15f, .5f}, 0, kByRival}, {26, Free, kAtFoot, 0, kByRival}},
            {{{8, 1.05f, .5f, -20}, {16, .45f, 1.55f}, {26, 1.05f, 2.35f, 60}}, {{14, Shoulder, true}, {18, Touch}}}}, kLost),
        scene("foul_trip", Foul, AtFoot, {0, endingEarly(falls(-.5f)), rollsOn,
            endingEarly({{{8, .55f, 2.2f, 190}, {14, .6f, 1.9f, 215}, {28, .65f, 1.85f, 280}}, {{8, Ready}, {13, Lunge}, {17, Lunge}, {28, Stand}}})}),
        scene("foul_push", Foul, AtFoot, {0, endingEarly(falls(-.8f)), rollsOn,
            endingEarly({{{8, 1.05f, .5f, -20}, {14, .45f, 1.45f, -15}, {28, .45f, 2.1f, -45}}, {{13, Shoulder, true}, {16, Shoulder, true}, {28, Stand}}})}),
        scene("foul_slide", Foul, AtFoot, {0, endingEarly(falls(-.3f)), rollsOn, endingEarly(slides)}),
    });
}

// The keeper runs out, and at `takeOff` throws himself at the ball, to his right.
Scene cameOut(const char* name, Action action, const Waypoint& takeOff, const Action& dive, uint8_t results) {
    constexpr float kJoins = 8;          // the frame in which he begins to run
    constexpr float kKeeperPace = .17f;  // metres a frame
    action.rival = shifted(dive.actor, takeOff);
    Vec3 from = takeOff * Vec3(0, 0, -kKeeperPace * (takeOff.frame - kJoins));
    action.rival.path.insert(action.rival.path.begin(), {kJoins, from.x, from.z, takeOff.turn});
    action.rival.poses.insert(action.rival.poses.begin(), {kJoins, Run});
    if (results != kWon)  // he gets to the ball
        for (Contact contact : dive.contacts) {
            contact.frame += takeOff.frame;
            contact.byRival = true;
            action.contacts.push_back(contact);
        }
    return scene(name, Family::OneOnOne, AtFoot, action, results);
}

void addOneOnOnes(std::vector<Scene>& to) {
    constexpr Vec3 kAtFeet = {1.02f, .38f, .22f};
    constexpr const char* kNoName = "";  // since a dive is only a part of these scenes
    auto dive = [&](uint8_t results) { return dived(kNoName, DiveLow, kAtFeet, .3f, results); };
    to.insert(to.end(), {
        cameOut("one_on_one_round", {0,
            {{{}, {8, -.15f, .8f, -10}, {15, .4f, 1.6f, 30}, {23, 1.35f, 2.9f, 12}, {30, 1.45f, 4.1f}}, {{8, Feint, true}, {15, Feint}}},
            {{0, Free, kAtFoot}, {11, Left, kLeftTouch}, {23, Right, kTouch}, {30, Free, kAtFoot}}}, {12, .1f, 3, 180}, dive(kBeaten), kWon),
        cameOut("one_on_one_smother", {0,
            {{{}, {14, 0, 1.6f}, {23, -.75f, 2.7f, -30}, {34, -1.6f, 3.6f, -15}}, {{15, Run}, {20, Hurdle}, {26, Run}}},
            {{0, Free, kAtFoot}, {6, Right, kTouch}}}, {13, 1.32f, 3.22f, 180}, dive(kCaught), kSmothered),
        cameOut("one_on_one_block", {0,
            {{{}, {11, 0, 1.3f}, {17, 0, 2}, {27, -.2f, 2.7f}}, {{14, WindUp}, {20, Strike}}},
            {{0, Free, kAtFoot}, {6, Left, kLeftTouch}, {17, Right, kKick, .7f}}}, {13, 1.32f, 3.5f, 180}, dive(kPunched), kStopped),
    });
}

// The first two scenes also show how he takes a ball that is no danger (EasySave in Playsets.cpp), so they have to stay the first.
void addKeeping(std::vector<Scene>& to) {
    constexpr Vec3 kLow = {1.02f, .38f, .22f}, kHigh = {.9f, 1.72f, .22f};

    to.insert(to.end(), {
        caught("catch_low", Scoop, {0, .2f, .62f}),
        caught("catch_high", Stretch, {0, 2.2f, .22f}),
        caught("catch_chest", Hold, {0, 1.25f, .4f}),
        dived("catch_dive_low",  DiveLow,  kLow,  .6f, kCaught),
        dived("catch_dive_high", DiveHigh, kHigh, .7f, kCaught),
        dived("punch_dive_low",  DiveLow,  kLow,  .8f, kPunched),
        dived("punch_dive_high", DiveHigh, kHigh, .9f, kPunched),
        scene("punch_high", Family::Save, Arriving, {0,
            {{{}, {kArrival, 0, .2f}, {20, 0, .3f}}, {{1, Crouch}, {kArrival, Stretch}, {kArrival + 2, Stretch}, {15, Crouch}, {20, KeeperReady}}},
            {{kArrival, Hands, {0, 2.2f, .22f}}, {kArrival + 1, Free, {0, 2.2f, .22f}}}}, kPunched),
        dived("beaten_low",  DiveLow,  kLow,  .5f, kBeaten),
        dived("beaten_high", DiveHigh, kHigh, .5f, kBeaten),
        bowled("keeper_throw", 0),
        bowled("keeper_throw_aside", -70),
        scene("keeper_punt", Family::KeeperKick, InHands, {0,
            {{{}, {9, 0, .7f}, {17, 0, 1.4f}, {27, 0, 1.9f}}, {{0, Hold}, {9, Hold}, {14, WindUp}, {20, Strike}}},
            {{0, Hands, kInHands}, {9, Hands, {.1f, 1.1f, .46f}}, {17, Right, {.14f, .5f, .6f}, 1}}}),
    });
}
// clang-format on

}  // namespace

const std::vector<Scene>& scenes() {
    static const std::vector<Scene> all = [] {
        std::vector<Scene> made;  // a replay knows each scene by its place here
        for (auto add : {addRuns, addKicks, addDuels, addKeeping, addOneOnOnes}) add(made);
        return made;
    }();
    return all;
}

}  // namespace sandbox::matches
