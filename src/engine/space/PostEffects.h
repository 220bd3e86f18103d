#pragma once

#include "engine/Component.h"

// Changes the finished picture of the camera on its node, if that draws on the screen and not on a texture.
class PostEffects : public Component {
public:
    bool grades = true;                    // when it is false, the next four values count for nothing
    float bloom = .45f, threshold = .72f;  // how much of what is brighter than the threshold spills over
    float saturation = 1.08f, contrast = 1.06f;
    float exposure = 1;  // brightens or darkens, but white stays white
    float vignette = 0;  // how much darker the corners are

    void Apply() const;  // draws them on the framebuffer that is bound
};
