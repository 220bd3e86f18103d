#pragma once

#include "engine/Draw.h"
#include "engine/Map.h"

namespace engine::file {
class Reader;
class Writer;
}  // namespace engine::file

// How a surface looks: values by name. Names without a value have a neutral one.
//   _MainTex       its picture, tinted by _BaseColor, _TintColor and _Color
//   _RColor _GColor _BColor      with these, the picture only says by its red, green and blue where each of them is;
//                  the rest has the _BaseColor
//   _DecalTex      lies on the chest of a shirt
//   _Transparency  from 1 to 0 it fades, without showing what is inside
//   _HalfLambert   how far the sun reaches round an edge
//   _SpecColor, _SpecPower, _Shininess;  _RimColor, _RimIntensity, _RimPower;  _FillLightColor, _FillPower: light from below
class Material : public Object {
public:
    String name, shader;       // "unlit" is as bright as it is
    bool transparent = false;  // lies on others and lets through what is behind it

    Color GetColor(const String& name) const { return mColors.get(name, {}); }
    void SetColor(const String& name, Color color);
    float GetFloat(const String& name, float missing = 1) const { return mFloats.get(name, missing); }
    void SetFloat(const String& name, float value);
    Ref<engine::Texture> GetTexture(const String& name) const;
    void SetTexture(const String& name, const Ref<engine::Texture>& texture);
    bool fades() const { return GetFloat("_Transparency") < 1; }
    Ref<Material> Copy() const;  // with values of its own

    static constexpr engine::AssetKind kind = engine::AssetKind::Material;
    static Ref<Material> fromFile(std::string_view bytes, engine::Bundle& others);  // its pictures lie beside it
    static Ref<Material> standIn();
    std::string toFile() const;
    static Ref<Material> read(engine::file::Reader& in, engine::Bundle& others);
    void write(engine::file::Writer& out) const;

    // All that drawing needs of it.
    struct Look {
        Color base, red, green, blue, tint, gloss, rim, fill;
        float isMask = 0, hasDecal = 0, isLit = 1, wrap = 0;
        Ref<engine::Texture> picture, decal;
    };
    const Look& look() const;

private:
    Map<String, Color> mColors;
    Map<String, float> mFloats;
    Map<String, Ref<engine::Texture>> mTextures;
    mutable Look mLook;
    mutable bool mChanged = true;  // since the look was made
};
