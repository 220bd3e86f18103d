/*
 * Keeps a material's values by name and turns them into the ordered arrays that drawing needs. The
 * setters write into three maps and mark the look as stale; look() then rebuilds it on the next
 * call and otherwise returns the one it kept. For files, toFile() and fromFile() put a first line
 * and compression around write() and read(), which a larger file can also call directly. Those two
 * must go through the same fields in the same order, since nothing in the bytes names a field.
 */
#include "engine/space/Material.h"

#include "engine/space/File.h"

#include <algorithm>

namespace {

constexpr std::string_view kBegin = "palvo material 2\n";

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

// Copying the object alone would leave both materials with the same maps, so a colour set on one
// would show on the other. The textures themselves stay shared.
Ref<Material> Material::Copy() const {
    auto made = New<Material>(*this);  // which still shares its maps with this one
    made->mColors = mColors.copy();
    made->mFloats = mFloats.copy();
    made->mTextures = mTextures.copy();
    return made;
}

const Material::Look& Material::look() const {
    if (!mChanged) return mLook;
    mChanged = false;
    const engine::Shader& row = engine::Shader::named(shader.view());
    mLook.shader = &row;

    // In the order in which the program has them: first those that all have in common.
    Color* to = mLook.values;
    for (auto values : {engine::Shader::common(), row.program->values})
        for (auto& value : values) {
            // The material's own value wins, then the shader's preset of that name, then the
            // program's default. A number takes its default from the red channel.
            Color missing = value.missing;
            for (auto& preset : row.presets)
                if (std::string_view(preset.name) == value.name) missing = preset.missing;
            *to++ = value.isNumber ? Color{mFloats.get(value.name, missing.r)} : mColors.get(value.name, missing);
        }

    for (int i = 0; i < engine::Shader::kMostPictures; ++i)
        if (const char* picture = row.program->pictures[i].name) mLook.pictures[i] = GetTexture(picture);
    return mLook;
}

bool Material::HasProperty(const String& name) const {
    auto& program = *engine::Shader::named(shader.view()).program;
    // Entries without a name are passed over before the comparison.
    auto named = [&](auto& entry) { return entry.name && name == entry.name; };
    return std::ranges::any_of(engine::Shader::common(), named) || std::ranges::any_of(program.values, named) ||
           std::ranges::any_of(program.pictures, named);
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
    // Bytes left over count as a failure too, not only bytes that are lacking.
    return in.whole() ? made : nullptr;
}

void Material::write(engine::file::Writer& out) const {
    out << name << shader << order;
    for (bool state : {transparent, additive, cutout, twoSided}) out << uint8_t(state);
    out << mColors.size();
    for (auto& entry : mColors) out << entry.key << entry.value;
    out << mFloats.size();
    for (auto& entry : mFloats) out << entry.key << entry.value;
    out << mTextures.size();
    // Of a texture only its name and whether it repeats are stored; read() gets the picture from
    // the bundle by that name.
    for (auto& entry : mTextures) out << entry.key << entry.value->name << uint8_t(entry.value->repeats);
}

Ref<Material> Material::read(engine::file::Reader& in, engine::Bundle& others) {
    auto made = New<Material>();
    uint8_t flag = 0, repeats = 0;
    String key, picture;

    in >> made->name >> made->shader >> made->order;
    for (bool* state : {&made->transparent, &made->additive, &made->cutout, &made->twoSided}) {
        in >> flag;
        *state = flag;
    }

    // Values go straight into the maps here, which is enough because a new material's look already
    // counts as stale.
    for (uint32_t left = in.count(); left && in.good(); --left) {
        in >> key;
        in >> made->mColors[key];
    }
    for (uint32_t left = in.count(); left && in.good(); --left) {
        in >> key;
        in >> made->mFloats[key];
    }

    for (uint32_t left = in.count(); left && in.good(); --left) {
        in >> key >> picture >> repeats;
        auto texture = others.load<engine::Texture>(picture);
        // The whole entry has been read by now, so leaving it out keeps the reader in step with
        // the next one.
        if (!texture) continue;
        texture->name = picture;
        texture->repeats = repeats;
        made->SetTexture(key, texture);
    }

    return made;
}
