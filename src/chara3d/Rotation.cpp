#include "chara3d/Rotation.h"

#include "engine/Clock.h"
#include "engine/Node.h"

namespace Palvo::Base::Sim3D {

constexpr float kRest = 5;       // seconds that he stands still before he turns by himself
constexpr float kOwnSpeed = 30;  // degrees a second when he turns by himself
constexpr bool kImmediately = true;

float Sim3DChara_Rotation::yaw() const { return node().localEulerAngles().y; }

void Sim3DChara_Rotation::Rotate(float to, bool immediately) {
    mToTurn = immediately ? 0 : std::remainder(to - yaw(), 360.f);  // the short way
    mRest = kRest;
    if (immediately) node().SetLocalEulerAngles({0, to, 0});
}

void Sim3DChara_Rotation::Add(float degrees) { Rotate(yaw() + degrees, kImmediately); }

void Sim3DChara_Rotation::Reverse() {
    constexpr float kShowsBack = 179.5f;  // a little below 180, since a yaw isn't exact
    float now = yaw();
    mToTurn = now < kShowsBack ? 180 - now : 360 - now;
    mRest = kRest;
}

void Sim3DChara_Rotation::Reset() {
    Rotate(0, kImmediately);
    mRest = 0;
}

void Sim3DChara_Rotation::OnFrame() {
    float seconds = Clock::deltaTime();
    float turn = std::clamp(mToTurn, -turnSpeed * seconds, turnSpeed * seconds);
    mToTurn -= turn;
    mRest -= seconds;
    if (turnsByItself && mRest <= 0) turn += kOwnSpeed * seconds;
    if (turn != 0) node().SetLocalEulerAngles({0, yaw() + turn, 0});
}

}  // namespace Palvo::Base::Sim3D
