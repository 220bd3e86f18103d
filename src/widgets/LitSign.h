#pragma once

#include "engine/ui.h"
#include "engine/ui/Palette.h"

namespace Palvo::Scenes::Shared {

// Light that turns slowly behind something good.
class Rays : public engine::Visual {
public:
    Color mColor = {0, 0, 0, 0};

    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    float mAge = 0;
};

// A round sign in front of such light, whose icon tells what has happened.
class LitSign : public Rays {
public:
    void Set(const char* icon, Color color);

    void Draw(engine::DrawList& list) const override;
    bool Framed() const override { return true; }
    engine::Extent Width() const override { return {.min = kSize, .preferred = kSize, .flexible = 1}; }
    engine::Extent Height(float) const override { return {.min = kSize, .preferred = kSize, .flexible = 0}; }

private:
    static constexpr float kSize = 220;
    const char* mIcon = nullptr;
};

}  // namespace Palvo::Scenes::Shared
