#pragma once

#include "matchcore/Codes.h"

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
    int file;           // its scene
    Status status[4];   // by result
};

const PlaysetKind& kindOf(int playset);

// Frames that ball and actors spend in a scene.
int framesOf(int file);

// The playsets that matches are made of.
enum class Move {
    Dribble, Duel, Foul, Cut, ShortPass, LongPass, ThroughPass, Cross, Clear,
    Shot, GreatShot, Header, FreeKick, Penalty, ThrowIn, KeeperKick, KeeperThrow, Save, EasySave, Block,
};
struct MoveRow {
    int playset;
    Aim aim;
};
const MoveRow& rowOf(Move move);

}  // namespace sandbox::matches
