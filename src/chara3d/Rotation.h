#pragma once

#include "engine/Component.h"
#include "engine/Geometry.h"

namespace Palvo::Base::Sim3D {

// Turns a character about his upright axis: by a finger, by himself, or to his other side.
class Sim3DChara_Rotation : public Component {
public:
    bool turnsByItself = false;                        // begins when nobody has touched him for a while
    float turnSpeed = 900;                             // degrees a second, towards the yaw that was asked for
    void Rotate(float yaw, bool immediately = false);  // turns him until he has this yaw, in degrees
    void Add(float yaw);                               // turns him at once, as a drag does
    void Reverse();                                    // turns him until he next shows his back or his front
    void Reset();

    void OnFrame() override;

private:
    float yaw() const;
    float mToTurn = 0;  // degrees that he still has to turn
    float mRest = 0;    // seconds until he turns by himself
};

}  // namespace Palvo::Base::Sim3D
