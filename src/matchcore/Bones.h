#pragma once

// The nodes that the clips of a match move, parents first: a person's bones, and the place of the ball.
inline constexpr const char* kBallBone = "ball_pos";
inline constexpr const char* kAnimatedBones[] = {"Bip", "Spine", "Spine1", "Head", "L_Shoulder", "L_UpperArm", "L_Forearm",
    "L_Hand", "R_Shoulder", "R_UpperArm", "R_Forearm", "R_Hand", "L_Thigh", "L_Calf", "L_Foot", "R_Thigh", "R_Calf", "R_Foot",
    kBallBone};
