#pragma once

#include "engine/Geometry.h"

class Camera;

// Which level of detail a person gets, by how tall he is on the screen.
class MatchLodCtrl {
public:
    enum LOD_LEVEL { LOD0, LOD1, LOD2, LOD3 };

    static void SetLodForHighend();
    static void SetLodForLowend();
    static LOD_LEVEL GetCurrentHighestLod();
    static void ChangeCamera(Camera* camera);  // measures with this camera from now on; nullptr changes nothing

    static float GetModelCamRate(Vec3 place, float model_height);  // how much of the height of the screen he takes
    static LOD_LEVEL GetLevel(Vec3 place, float model_height);
};
