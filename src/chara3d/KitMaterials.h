#pragma once

#include "engine/space/Material.h"

namespace Palvo {

class UniformSetting;

// Skin, hair and cloth each have a gloss of their own, by day and under the lamps of a stadium.
enum class STADIUM_SHADER_TYPE : uint8_t { DAY, NIGHT };
void SetShaderParam(Material& material, STADIUM_SHADER_TYPE light);

// What a kit is made of, in its colours. All who wear the same kit may share it.
class KitMaterials : public Object {
public:
    // The bundles of all that a kit is made from. A shirt number from 0 on adds its digits.
    static Array<String> BundleNames(const UniformSetting& kit, int number = -1);
    // Takes what is loaded; a material whose bundle isn't loaded stays none.
    explicit KitMaterials(const Ref<UniformSetting>& kit, STADIUM_SHADER_TYPE light = STADIUM_SHADER_TYPE::DAY);

    Ref<Material> shirt, pants, socks;
    const Ref<Material>& digit(int value);

private:
    Ref<UniformSetting> mKit;
    STADIUM_SHADER_TYPE mLight;
    Ref<Material> mDigits[10];
};

}  // namespace Palvo
