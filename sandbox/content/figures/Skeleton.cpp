/*
 * Holds the bones' resting places, which poses start from and meshes are modelled around, and the
 * colours of skin.
 */
#include "sandbox/content/figures/People.h"

namespace content {

const BoneRow kSkeleton[kBones] = {
    {"Bip", -1, {0, .95f, 0}},
    {"Spine", Bip, {0, 1.06f, 0}},
    {"Spine1", Spine, {0, 1.27f, -.01f}},
    {"Head", Spine1, {0, 1.555f, -.005f}},
    {"L_Shoulder", Spine1, {-.03f, 1.45f, -.01f}},
    {"L_UpperArm", LShoulder, {-.18f, 1.44f, -.01f}},
    {"L_Forearm", LUpperArm, {-.365f, 1.22f, -.01f}},
    {"L_Hand", LForearm, {-.53f, 1.023f, .01f}},
    {"R_Shoulder", Spine1, {.03f, 1.45f, -.01f}},
    {"R_UpperArm", RShoulder, {.18f, 1.44f, -.01f}},
    {"R_Forearm", RUpperArm, {.365f, 1.22f, -.01f}},
    {"R_Hand", RForearm, {.53f, 1.023f, .01f}},
    {"L_Thigh", Bip, {-.095f, .92f, 0}},
    {"L_Calf", LThigh, {-.11f, .5f, .005f}},
    {"L_Foot", LCalf, {-.12f, .085f, -.015f}},
    {"R_Thigh", Bip, {.095f, .92f, 0}},
    {"R_Calf", RThigh, {.11f, .5f, .005f}},
    {"R_Foot", RCalf, {.12f, .085f, -.015f}},
};

Color skinColor(int index) {
    // The first one is the grey of a doll.
    constexpr uint32_t kTones[] = {0xE4E2DD, 0xF7D3B5, 0xF2C49F, 0xDFAC80, 0xC28E63, 0x9E6D47, 0x73492F};
    // An index outside 1 to 6 gets the grey too.
    return Color::hex(kTones[index > 0 && index < 7 ? index : 0]);
}

}  // namespace content
