#include "engine/space/Material.h"

#include "engine/space/File.h"

#include <algorithm>

namespace {

constexpr std::string_view kBegin = "palvo material 1\n";

// The eye takes brightness so: light is reckoned with squares.
Color glow(Color c, float strength, float rest) {
    return {c.r * c.r * strength, c.g * c.g * strength, c.b * c.b * strength, rest};
}

}  // namespace

void Material::SetColor(const String& name, Color color) {
    mColors[name] = color;
    mChanged = true;
}

void Material::SetFloat(const String& name, float value) {
    mFloats[name] = value;
    mChanged = true;
}

void Material::SetTexture(const String& name, const Ref<engine::Texture>& texture) {
    mTextures[name] = texture;
    mChanged = true;
}

Ref<engine::Texture> Material::GetTexture(const String& name) const { return mTextures.get(name); }

Ref<Material> Material::Copy() const {
    auto made = New<Material>(*this);
    made->mColors = mColors.copy();
    made->mFloats = mFloats.copy();
    made->mTextures = mTextures.copy();
    return made;
}

const Material::Look& Material::look() const {
    if (!std::exchange(mChanged, false)) return mLook;
    auto color = [this](const char* name) { return GetColor(name); };
    mLook = {color("_BaseColor"), color("_RColor"), color("_GColor"), color("_BColor")};
    mLook.tint = color("_TintColor") * color("_Color");
    mLook.tint.a *= GetFloat("_Transparency");
    mLook.gloss = glow(color("_SpecColor"), GetFloat("_SpecPower", 0) * .3f, std::max(1.f, GetFloat("_Shininess")));
    mLook.rim = glow(color("_RimColor"), GetFloat("_RimIntensity", 0) * .4f, GetFloat("_RimPower", 3));
    mLook.fill = glow(color("_FillLightColor"), GetFloat("_FillPower", 0) * .08f, 1);
    mLook.picture = GetTexture("_MainTex");
    mLook.decal = GetTexture("_DecalTex");
    mLook.isMask = mColors.contains("_RColor");
    mLook.hasDecal = bool(mLook.decal);
    mLook.isLit = shader != "unlit";
    mLook.wrap = GetFloat("_HalfLambert", .25f);
    return mLook;
}

Ref<Material> Material::standIn() { return New<Material>(); }

std::string Material::toFile() const {
    engine::file::Writer out;
    write(out);
    return out.finish(kBegin);
}

Ref<Material> Material::fromFile(std::string_view bytes, engine::Bundle& others) {
    engine::file::Reader in(bytes, kBegin);
    Ref<Material> made = read(in, others);
    return in.whole() ? made : nullptr;
}

void Material::write(engine::file::Writer& out) const {
    out << name << shader << uint8_t(transparent);
    out << mColors.size();
    for (auto& entry : mColors) out << entry.key << entry.value;
    out << mFloats.size();
    for (auto& entry : mFloats) out << entry.key << entry.value;
    out << mTextures.size();
    for (auto& entry : mTextures) out << entry.key << entry.value->name << uint8_t(entry.value->repeats);
}

Ref<Material> Material::read(engine::file::Reader& in, engine::Bundle& others) {
    auto made = New<Material>();
    uint8_t transparent = 0, repeats = 0;
    String key, picture;
    in >> made->name >> made->shader >> transparent;
    made->transparent = transparent;
    for (uint32_t left = in.count(); left && in.good(); --left) in >> key >> made->mColors[key];
    for (uint32_t left = in.count(); left && in.good(); --left) in >> key >> made->mFloats[key];
    for (uint32_t left = in.count(); left && in.good(); --left) {
        in >> key >> picture >> repeats;
        auto texture = others.load<engine::Texture>(picture);
        if (!texture) continue;
        texture->name = picture, texture->repeats = repeats;
        made->SetTexture(key, texture);
    }
    return made;
}
