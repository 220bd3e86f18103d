#pragma once

#include "engine/Draw.h"
#include "engine/Map.h"
#include "engine/space/Shaders.h"

namespace engine::file {
class Reader;
class Writer;
}  // namespace engine::file

// How a surface looks: a shader, and values by name. Shaders.cpp has the names that each shader takes, and their defaults.
// All take _Color, _TintColor, and _Transparency, which fades it from 1 to 0 without showing what is inside.
class Material : public Object {
public:
    String name, shader;
    bool transparent = false;  // lies on others and lets through what is behind it; drawn from far to near
    bool additive = false;     // like transparent, but its light is added to what is behind it
    bool cutout = false;       // solid where its picture is more than half opaque, and nothing elsewhere
    bool twoSided = false;
    // Solid materials are drawn before transparent ones; among each, a lower order comes first.
    int8_t order = 0;

    bool blends() const { return transparent || additive; }
    bool HasProperty(const String& name) const;  // whether its shader takes a value of this name
    Color GetColor(const String& name) const { return mColors.get(name, {}); }
    void SetColor(const String& name, Color color);
    float GetFloat(const String& name, float missing = 1) const { return mFloats.get(name, missing); }
    void SetFloat(const String& name, float value);
    Ref<engine::Texture> GetTexture(const String& name) const;
    void SetTexture(const String& name, const Ref<engine::Texture>& texture);
    bool fades() const { return GetFloat("_Transparency") < 1; }
    Ref<Material> Copy() const;  // a copy whose values can be changed alone

    static constexpr engine::AssetKind kind = engine::AssetKind::Material;
    // `others` is the bundle that the material lies in: its pictures lie there too.
    static Ref<Material> fromFile(std::string_view bytes, engine::Bundle& others);
    static Ref<Material> standIn();  // for a material that can't be read
    std::string toFile() const;
    // The same within a larger file, such as that of a model.
    static Ref<Material> read(engine::file::Reader& in, engine::Bundle& others);
    void write(engine::file::Writer& out) const;

    // All that drawing needs of it.
    struct Look {
        const engine::Shader* shader = nullptr;
        Color values[engine::Shader::kMostValues];
        Ref<engine::Texture> pictures[engine::Shader::kMostPictures];
    };
    const Look& look() const;

private:
    Map<String, Color> mColors;
    Map<String, float> mFloats;
    Map<String, Ref<engine::Texture>> mTextures;
    mutable Look mLook;
    mutable bool mChanged = true;  // whether anything has changed since the look was made
};
