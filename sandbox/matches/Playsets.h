#pragma once

#include "matchcore/Codes.h"
#include "sandbox/matches/Scenes.h"

#include <array>

namespace sandbox::matches {

using Role = MatchTestData::PLAYSET_ACTORTYPE_ID;
using Result = MatchTestData::PLAYSET_RESULT_ID;
using Status = MatchTestData::PLAYSET_RESULT_STATUS_ID;
using PlayType = MatchTestData::PLAYSET_PLAYTYPE_ID;
using Aim = MatchTestData::MTC_PLAY_AIM_CATEGORY_ID;
using Kick = MatchTestData::MTC_KICK_TYPE;
using Pose = MatchTestData::PLAYSET_ACTORPOSE_ID;
using FoulDegree = MatchTestData::MTC_FOUL_DEGREE;

// What playsets of one kind have in common.
struct PlaysetKind {
    Family family;                 // the family of its scenes
    PlayType play1;                // what its first actor does
    std::array<Status, 4> status;  // what each result stands for, from the best to the worst
};

const PlaysetKind& kindOf(int playset);  // for -1, which stands for no playset, that of a dribble
Role actorOf(Family family);             // the role of the one who plays the ball
Role rivalOf(Family family);             // the role of the one who fights him for it

// The scene that a playset shows for one of its results. From `aim` on, the fields describe it, so that the best one can be chosen.
struct Take {
    const Scene* scene;
    bool flip;  // the playset shows it mirrored
    int playset;
    float aim;   // where the ball is kicked in the end, in degrees
    float pace;  // how fast the actor runs when it begins, in metres a frame
    Vec3 ballFrom, ballTo, rivalFrom;

    // A place of the scene, mirrored if the scene is.
    Vec3 asShown(Vec3 place) const { return {flip ? -place.x : place.x, place.y, place.z}; }
};
Take takeOf(int playset, Result result);

// A replay knows a scene by the number of its file. There are far more files than scenes, so a scene has several.
int fileOf(const Scene& scene);
const Scene& sceneOf(int file);

// What players do in a match. Two moves may be shown by the same kind of playsets, as a short pass and a through pass are.
// clang-format off
enum class Move {
    Dribble, Duel, Foul, Trap, Cut, ShortPass, LongPass, ThroughPass, Cross, Clear,
    Shot, LongShot, Header, FreeKick, Penalty, ThrowIn, KeeperKick, KeeperThrow, GoalKick, Save, EasySave, Block, OneOnOne, CloseShot,
    Count
};
// clang-format on
Aim aimOf(Move move);
const std::vector<Take>& takesOf(Move move, Result result);

}  // namespace sandbox::matches
