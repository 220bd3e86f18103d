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
    Family family;  // the family of its scenes
    PlayType play1;
    std::array<Status, 4> status;  // by the result of the scene
};

const PlaysetKind& kindOf(int playset);
Role actorOf(Family family);
Role rivalOf(Family family);

// A scene as a playset shows it for one result, with what the choice among them goes by.
struct Take {
    const Scene* scene;
    bool flip;
    int playset;
    float aim, pace;  // pace: how fast the actor runs when it begins
    Vec3 ballFrom, ballTo, rivalFrom;

    // Where a place of the scene is once it has been mirrored, if it is.
    Vec3 asShown(Vec3 place) const { return {flip ? -place.x : place.x, place.y, place.z}; }
};
Take takeOf(int playset, Result result);

// There are far more scene files than scenes: most are another name for one.
int fileOf(const Scene& scene);
const Scene& sceneOf(int file);

// What players do in a match.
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
