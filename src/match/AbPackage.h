#pragma once

#include "engine/Routine.h"

inline constexpr const char* MATCH_MOTION_PACKAGE = "ch_bdy_basemodel_pl_ps";
inline constexpr const char* MATCH_BALL_MOTION_PACKAGE = "ch_cmn_ball_ps";
inline constexpr const char* MATCH_FACIAL_MOTION_PACKAGE = "ch_fce_basemodel_mt";
inline constexpr const char* MATCH_SCENE_MOTION_PACKAGE = "ch_bdy_basemodel_sc";
inline constexpr const char* MATCH_EVENT_MOTION_PACKAGE = "ch_bdy_basemodel_ev";

// Ends when the package, and what it needs, is loaded or can't be had. It is one step of the loading bar.
Routine LoadAbPackage(String name);
void UnloadAbPackage(const String& name);
