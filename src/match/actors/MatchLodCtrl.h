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
    static void ChangeCamera(Camera* camera);  // that measures; none changes nothing

    static float GetModelCamRate(Vec3 place, float model_height);  // his share of the screen's height
    static LOD_LEVEL GetLevel(Vec3 place, float model_height);
};
