#pragma once

#include "engine/Component.h"
#include "engine/Geometry.h"

namespace Palvo::Base::Sim3D {

// Turns a character about his height: by a finger, by himself, or to the other side.
class Sim3DChara_Rotation : public Component {
public:
    bool turnsByItself = false;                        // once nobody has touched him for a while
    float haste = 900;                                 // degrees a second
    void Rotate(float yaw, bool immediately = false);  // degrees
    void Add(float yaw);                               // at once, as a drag does
    void Reverse();                                    // on to his back or his front, whichever comes first
    void Reset();

    void OnFrame() override;

private:
    float yaw() const;
    float mLeft = 0, mRest = 0;  // to turn, and seconds without turning by itself
};

}  // namespace Palvo::Base::Sim3D
