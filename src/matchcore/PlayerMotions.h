#pragma once

#include "engine/String.h"
#include "matchcore/Codes.h"
#include "matchcore/NamedEnum.h"

// Each motion is named after its clip, in capitals. P_RUN… and P_WALK… end in _FF, _RF, _BF or _LF: he looks ahead, and moves
// ahead, to the right, back or to the left. P_IDLE…_ON leads into a way of standing, …_XF is that, and …_OFF leads out.
NAMED_ENUM(enum class, PLAYER_MOTION_ID, NONE, E_GOAL027_PAUSE, E_LOSE_01_PAUSE, E_LOSE_02_PAUSE, E_LOSE_04_PAUSE,
    E_LOSE_06_PAUSE, G_IDLE_XF, G_JUMP_RW_MISS, P_GETUP_BF, P_GETUP_FF, P_IDLE_XF, P_IDLEFATIGUE_OFF, P_IDLEFATIGUE_ON,
    P_IDLEFATIGUE_XF, P_IDLEREADY_ON, P_IDLEREADY_XF, P_RUN_BF, P_RUN_FF, P_RUN_LF, P_RUN_RF, P_RUNSTART_BF, P_RUNSTART_FF,
    P_RUNSTART_LF, P_RUNSTART_RF, P_RUNSTOP_BF, P_RUNSTOP_FF, P_RUNSTOP_LF, P_RUNSTOP_RF, P_WALK_BF, P_WALK_FF, P_WALK_LF,
    P_WALK_RF, P_WALLIDLE_XF, P_WALLJUMP_XF, P_WALLJUMPROTE_XB, NUM)

enum class MTC_PLMOT_CATEGORY_ID : int {
    INVALID = -1,
    STAND,
    TIRED,
    TIREDSTART,
    TIREDEND,
    WALK,
    RUN,
    RUNSTART,
    RUNSTOP,
    CANTMOVE,
    FKWALL,
    FKWALLJUMP,
    OOPLOOP,  // a pose that he holds while play rests
    NUM,
};

struct MTC_PlayerMotionInfo {
    int endFrame;
    bool loop, cancelEnable;
    MTC_PLMOT_CATEGORY_ID category;
};

struct MTC_PlMotCategoryInfo {
    bool isMoving;
    bool isMoveStart;  // shown only from its middle on: he sets off, or straightens up to do so
    bool midAIOK;      // a pose of this category may begin at any time; others only when the AI takes the player over
};

const MTC_PlayerMotionInfo* GetPlayerMotionInfo(PLAYER_MOTION_ID motion);  // nullptr for NONE
const MTC_PlMotCategoryInfo& GetPlayerMotionCategoryInfo(MTC_PLMOT_CATEGORY_ID category);
bool IsMotionCancellable(PLAYER_MOTION_ID motion);     // whether another motion may replace it now; NONE may always be replaced
PLAYER_MOTION_ID motionOf(PLAYSET_ACTORPOSE_ID pose);  // NONE for poses that are seen only in scenes
const String& GetPlayerMotionName(PLAYER_MOTION_ID motion);  // the name of its clip; empty for NONE
