/*
 * Answers questions about player motions from three constant tables: length, looping, cancelling
 * and category by motion, movement flags by category, and the motion for a pose. A caller can go
 * from a pose through motionOf() to a motion, through GetPlayerMotionInfo() to its category, and
 * from there to the category's flags. The tables are indexed by enum value, so their rows must
 * stay in the order of the enums. Clip names are derived from the enumerators themselves.
 */
#include "matchcore/PlayerMotions.h"

#include "matchcore/Predicates.h"

#include <array>

namespace {

using Category = MTC_PLMOT_CATEGORY_ID;
using Motion = PLAYER_MOTION_ID;

// Row i belongs to the motion with value i; NONE is -1 and has no row. A motion added in the
// middle of PLAYER_MOTION_ID needs its row at the same place, or the motions after it read their
// neighbours' data.
constexpr MTC_PlayerMotionInfo gPlayerMotionInfo[] = {
    // endFrame, loop, cancelEnable and category
    /* E_GOAL027_PAUSE   */ {1, true, false, Category::OOPLOOP},
    /* E_LOSE_01_PAUSE   */ {1, true, false, Category::OOPLOOP},
    /* E_LOSE_02_PAUSE   */ {1, true, false, Category::OOPLOOP},
    /* E_LOSE_04_PAUSE   */ {1, true, false, Category::OOPLOOP},
    /* E_LOSE_06_PAUSE   */ {1, true, false, Category::OOPLOOP},
    /* G_IDLE_XF         */ {30, true, true, Category::STAND},
    /* G_JUMP_RW_MISS    */ {1, true, false, Category::OOPLOOP},
    /* P_GETUP_BF        */ {20, false, false, Category::CANTMOVE},
    /* P_GETUP_FF        */ {36, false, false, Category::CANTMOVE},
    /* P_IDLE_XF         */ {30, true, true, Category::STAND},
    /* P_IDLEFATIGUE_OFF */ {20, false, true, Category::TIREDEND},
    /* P_IDLEFATIGUE_ON  */ {20, false, true, Category::TIREDSTART},
    /* P_IDLEFATIGUE_XF  */ {40, true, true, Category::TIRED},
    /* P_IDLEREADY_ON    */ {15, false, true, Category::STAND},
    /* P_IDLEREADY_XF    */ {24, true, true, Category::STAND},
    /* P_RUN_BF          */ {16, true, true, Category::RUN},
    /* P_RUN_FF          */ {16, true, true, Category::RUN},
    /* P_RUN_LF          */ {16, true, true, Category::RUN},
    /* P_RUN_RF          */ {16, true, true, Category::RUN},
    /* P_RUNSTART_BF     */ {10, false, true, Category::RUNSTART},
    /* P_RUNSTART_FF     */ {10, false, true, Category::RUNSTART},
    /* P_RUNSTART_LF     */ {10, false, true, Category::RUNSTART},
    /* P_RUNSTART_RF     */ {10, false, true, Category::RUNSTART},
    /* P_RUNSTOP_BF      */ {15, false, true, Category::RUNSTOP},
    /* P_RUNSTOP_FF      */ {15, false, true, Category::RUNSTOP},
    /* P_RUNSTOP_LF      */ {15, false, true, Category::RUNSTOP},
    /* P_RUNSTOP_RF      */ {15, false, true, Category::RUNSTOP},
    /* P_WALK_BF         */ {30, true, true, Category::WALK},
    /* P_WALK_FF         */ {30, true, true, Category::WALK},
    /* P_WALK_LF         */ {30, true, true, Category::WALK},
    /* P_WALK_RF         */ {30, true, true, Category::WALK},
    /* P_WALLIDLE_XF     */ {60, true, true, Category::FKWALL},
    /* P_WALLJUMP_XF     */ {24, false, false, Category::FKWALLJUMP},
    /* P_WALLJUMPROTE_XB */ {24, false, false, Category::FKWALLJUMP},
};
// Catches a missing or surplus row, but not two rows that have changed places.
static_assert(std::size(gPlayerMotionInfo) == size_t(Motion::NUM));

// Indexed from STAND = 0 on. RUNSTART both moves and is a move start, while TIREDEND is a move
// start without moving, so neither flag follows from the other.
constexpr MTC_PlMotCategoryInfo gPlMotCategoryInfo[] = {
    // isMoving, isMoveStart and midAIOK
    /* STAND      */ {false, false, false},
    /* TIRED      */ {false, false, false},
    /* TIREDSTART */ {false, false, false},
    /* TIREDEND   */ {false, true, false},
    /* WALK       */ {true, false, false},
    /* RUN        */ {true, false, false},
    /* RUNSTART   */ {true, true, false},
    /* RUNSTOP    */ {false, false, false},
    /* CANTMOVE   */ {false, false, false},
    /* FKWALL     */ {false, false, false},
    /* FKWALLJUMP */ {false, false, true},
    /* OOPLOOP    */ {false, false, false},
};
static_assert(std::size(gPlMotCategoryInfo) == size_t(Category::NUM));

// The motion for each PLAYSET_ACTORPOSE_ID.
// clang-format off
constexpr Motion gPlaysetActorPoseDBTbl[] = {
    Motion::P_IDLEREADY_XF, Motion::P_IDLE_XF,
    Motion::P_RUN_FF, Motion::P_RUN_BF, Motion::P_RUN_LF, Motion::P_RUN_RF,
    Motion::P_WALK_FF, Motion::P_WALK_BF, Motion::P_WALK_LF, Motion::P_WALK_RF,
    Motion::P_GETUP_FF, Motion::P_GETUP_BF,
    Motion::NONE, Motion::NONE, Motion::NONE, Motion::NONE,  // DRIBBLE, KEEP, GK_BALL and THROWIN are seen only in scenes
    Motion::P_IDLEFATIGUE_XF, Motion::G_IDLE_XF, Motion::P_WALLIDLE_XF, Motion::P_WALLJUMP_XF,
    Motion::E_GOAL027_PAUSE, Motion::E_LOSE_01_PAUSE, Motion::E_LOSE_02_PAUSE, Motion::E_LOSE_04_PAUSE, Motion::E_LOSE_06_PAUSE,
    Motion::G_JUMP_RW_MISS,
};
// clang-format on
static_assert(std::size(gPlaysetActorPoseDBTbl) == size_t(PLAYSET_ACTORPOSE_ID::NUM));

}  // namespace

const MTC_PlayerMotionInfo* GetPlayerMotionInfo(PLAYER_MOTION_ID motion) {
    // The unsigned comparison in isValid() turns NONE, -1, into a huge number, so one test rejects
    // it together with NUM.
    return isValid(motion) ? &gPlayerMotionInfo[int(motion)] : nullptr;
}

const MTC_PlMotCategoryInfo& GetPlayerMotionCategoryInfo(MTC_PLMOT_CATEGORY_ID category) {
    // The index is not checked: the category must lie between STAND and OOPLOOP, as those in
    // gPlayerMotionInfo do.
    return gPlMotCategoryInfo[int(category)];
}

bool IsMotionCancellable(PLAYER_MOTION_ID motion) {
    auto info = GetPlayerMotionInfo(motion);
    return !info || info->cancelEnable;
}

PLAYER_MOTION_ID motionOf(PLAYSET_ACTORPOSE_ID pose) {
    // A valid pose can still give NONE, so the result needs its own check before it serves as an
    // index.
    return isValid(pose) ? gPlaysetActorPoseDBTbl[int(pose)] : PLAYER_MOTION_ID::NONE;
}

const String& GetPlayerMotionName(PLAYER_MOTION_ID motion) {
    // Built on the first call and kept for the rest of the program, so the returned reference
    // stays valid. P_RUN_FF, for one, becomes p_run_ff.
    static const auto names = [] {
        std::array<String, size_t(Motion::NUM) + 1> all;
        for (int id = 0; id < int(Motion::NUM); ++id) all[id] = String(nameOf(Motion(id))).lower();
        // The extra slot at index NUM serves NONE and other values without a motion.
        all.back() = "";
        return all;
    }();
    return isValid(motion) ? names[int(motion)] : names.back();
}
