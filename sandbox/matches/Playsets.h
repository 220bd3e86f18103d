#pragma once

#include "matchcore/Codes.h"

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
    PlayType play1, play2;
    Role actor1, actor2;
    int file, failed;              // its scene, and the one when it fails
    std::array<Status, 4> status;  // by result
};

const PlaysetKind& kindOf(int playset);
int fileOf(int playset, Result result);

// A place in a scene, as its first actor sees it.
struct Offset {
    float aside = 0, up = .15f, ahead = 0;
    float turn = 0;
};

// A scene: how long it lasts, and where ball and rival are when it begins and ends. The first actor is its origin.
struct Scene {
    int frames;
    Offset ball[2], rival[2];
};
Scene sceneOf(int file);

// The playsets that matches are made of.
// clang-format off
enum class Move {
    Dribble, Duel, Foul, Cut, ShortPass, LongPass, ThroughPass, Cross, Clear,
    Shot, GreatShot, Header, FreeKick, Penalty, ThrowIn, KeeperKick, KeeperThrow, GoalKick, Save, EasySave, Block,
};
// clang-format on
struct MoveRow {
    int playset;
    Aim aim;
};
const MoveRow& rowOf(Move move);

}  // namespace sandbox::matches
