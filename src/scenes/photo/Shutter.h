#pragma once

#include "engine/ui.h"

namespace Palvo::Scenes::RorizIrodi {

// The foot of a screen that takes a photo: a hint, the shutter, and perhaps a way to another camera.
class Shutter : public Component, public OwnLook {
public:
    ELEMENT(Label, mDescription);
    ELEMENT(Button, mBtnShot);
    ELEMENT(Button, mBtnChangeCamera);
    void Dress() override;
};

}  // namespace Palvo::Scenes::RorizIrodi
