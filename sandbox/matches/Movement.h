// How a football move is written down: a path, poses on the way, and where a limb meets the ball.
// Frames of 1/30 second, metres and degrees; x is to the right, z ahead.
#pragma once

#include "engine/Geometry.h"

#include <vector>

namespace sandbox::matches {

// A smooth line through keys that never overshoots them, and rests between two equal ones.
class Curve {
public:
    void add(float frame, Vec3 value);  // frames must come in their order; one that comes too early is left out
    Vec3 at(float frame) const;

private:
    struct Key {
        float frame;
        Vec3 value;
    };
    Vec3 slopeAt(size_t index) const;
    std::vector<Key> mKeys;
};

Vec3 turned(Vec3 offset, float degrees);  // turns like a heading: +z towards +x

struct Waypoint {
    float frame = 0, x = 0, z = 0, turn = 0;

    Vec3 place() const { return {x, 0, z}; }
    // For somebody who stands here and faces `turn`, x is to his right and z ahead. sees() tells where he sees a point of the pitch,
    // and `*`, as with a matrix, where on the pitch something lies that he sees.
    Vec3 operator*(Vec3 seen) const { return place() + turned(seen, turn); }
    Vec3 sees(Vec3 point) const { return turned(point - place(), -turn); }
};

// What a body can do. Shapes that lean or dive go to the right, and those that kick use the right foot. `Run` is whatever the
// path asks for.
// clang-format off
enum class Shape : uint8_t {
    Run, Stand, Ready, KeeperReady, Tired, Wall, WallJump,
    Touch, Feint, Shoulder, WindUp, Strike, Volley, Lunge, Slide, Hurdle, Thigh, Chest, Crouch, Leap, Nod, Flying,
    Stumble, Prone, Supine, Sit, Kneel,
    Hold, Scoop, Stretch, Spring, DiveLow, DiveHigh, OnSide, ThrowBack, ThrowOut, BowlBack, BowlOut,
    Cheer, HandsOnHead, HandsOnHips, Despair,
    Count
};
// clang-format on

struct Beat {
    float frame;
    Shape shape;
    bool mirrored = false;
};

enum class Limb : uint8_t { None, LeftFoot, RightFoot, Thigh, Chest, Head, Hands, RightHand };

struct LimbPoint {
    const char* bone;
    Vec3 offset;
};
LimbPoint pointOf(Limb limb);  // the point of the limb that meets the ball; of both hands, that of the right one

// Between two contacts of the hands the ball is held; otherwise it rolls or falls from one to the next.
struct Contact {
    float frame;
    Limb limb;        // with None, the ball only passes here
    Vec3 ball;        // where the ball is, as the one who touches it sees it at that frame
    float power = 0;  // how hard he kicks, up to 1; 0 for a touch
    bool byRival = false;
};

// What one person does.
struct Movement {
    std::vector<Waypoint> path;
    std::vector<Beat> poses;  // before the first pose and after the last one, he runs
    // The frame at which his part ends; 0 for the end of his path. What follows on the path is seen only while play rests.
    float partEnd = 0;

    float begins() const { return path.front().frame; }
    float ends() const { return partEnd > 0 ? partEnd : path.back().frame; }
    Waypoint at(float frame) const;
    float paceAt(float frame) const;  // in metres a frame
};

// What is done with the ball, by one person or by two who fight for it.
struct Action {
    float aim = 0;  // the heading in which the last kick goes, in degrees
    Movement actor;
    std::vector<Contact> contacts;
    Movement rival;

    bool hasRival() const { return !rival.path.empty(); }
    const Movement& whose(const Contact& contact) const { return contact.byRival ? rival : actor; }
    Vec3 placeOf(const Contact& contact) const { return whose(contact).at(contact.frame) * contact.ball; }
    bool isHeld(size_t contact) const;  // whether the ball is held from this contact to the next
    Vec3 ballAt(float frame) const;
};

}  // namespace sandbox::matches
