#include "match/actors/MatchLodCtrl.h"

#include "engine/space/Camera.h"

#include <algorithm>
#include <numbers>

namespace {

using enum MatchLodCtrl::LOD_LEVEL;

struct LOD_INFO_TABLE {
    MatchLodCtrl::LOD_LEVEL lod_lv;
    float lod_rate;  // the least share of the screen's height
};
constexpr int kRows = 3;
constexpr LOD_INFO_TABLE kHighend[kRows] = {{LOD0, .15f}, {LOD1, .08f}, {LOD2, 0}};
constexpr LOD_INFO_TABLE kLowend[kRows] = {{LOD1, .14f}, {LOD2, .07f}, {LOD3, 0}};

const LOD_INFO_TABLE* g_lod_tbl = kLowend;
Handle<Camera> m_lod_camera;

}  // namespace

void MatchLodCtrl::SetLodForHighend() { g_lod_tbl = kHighend; }
void MatchLodCtrl::SetLodForLowend() { g_lod_tbl = kLowend; }
MatchLodCtrl::LOD_LEVEL MatchLodCtrl::GetCurrentHighestLod() { return g_lod_tbl[0].lod_lv; }

void MatchLodCtrl::ChangeCamera(Camera* camera) {
    if (camera) m_lod_camera = camera;
}

float MatchLodCtrl::GetModelCamRate(Vec3 place, float model_height) {
    if (!m_lod_camera || model_height <= 0) return 0;
    float fov = m_lod_camera->fieldOfView;
    constexpr float kLeast = .01f, kMost = 89.99f;  // degrees; beyond them, the tangent is 0 or has no end
    float half = std::clamp(fov / 2, kLeast, kMost) * std::numbers::pi_v<float> / 180;
    float distance = (m_lod_camera->node().position() - place).length();
    float visible = 2 * distance * std::tan(half);  // metres that the height of the screen shows where he stands

    // In a wide view he counts as taller than he is seen, and so keeps more detail.
    constexpr float kWide = 60, kWidest = 180;  // degrees
    if (fov > kWide) visible *= (kWidest - fov) / (kWidest - kWide);
    return visible > 0 ? model_height / visible : 1;
}

MatchLodCtrl::LOD_LEVEL MatchLodCtrl::GetLevel(Vec3 place, float model_height) {
    float rate = GetModelCamRate(place, model_height);
    const LOD_INFO_TABLE* last = g_lod_tbl + kRows - 1;  // for everybody whom no row before fits
    return std::find_if(g_lod_tbl, last, [&](auto& row) { return rate >= row.lod_rate; })->lod_lv;
}
