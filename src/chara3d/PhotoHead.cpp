#include "chara3d/PhotoHead.h"

#include "api/PhotoFace.h"
#include "common/RecordJson.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/space/Model.h"

#include <deque>

namespace Palvo::Base::PhotoVantu {

using engine::Mesh, engine::Model, engine::Texture;

// ---- Files

namespace {

std::string folderOfAll() { return files::dataFolder() + "/RorizIrodi"; }
std::string folderOf(int64_t id) { return folderOfAll() + "/dat_" + Format::number(id); }

struct File {
    const char* name;
    std::string bytes;
};

// The files of a head belong together: none replaces an older one until all are on the disk.
bool write(int64_t id, std::initializer_list<File> all) {
    std::deque<files::Writer> writers;  // a vector would have to move them
    bool good = true;
    for (auto& file : all) {
        auto& writer = writers.emplace_back(folderOf(id) + "/" + file.name);
        good = good && !file.bytes.empty() && writer.add(file.bytes) && writer.flush();
    }
    for (auto& writer : writers) good = good && writer.keep();
    if (!good) logWarning("can't write to ", folderOf(id));
    return good;
}

Ref<Texture> readPicture(int64_t id, const char* name) {
    auto bytes = files::read(folderOf(id) + "/" + name);
    return bytes ? Texture::fromFile(*bytes) : nullptr;
}

// The file of the finished face. In its format the alpha of each pixel is 0, and means nothing: the face is opaque.
constexpr const char* kSkin = "texture.png";

std::string bytesOfSkin(Texture& skin) {
    auto pixels = engine::Graphics::pixels(skin);
    for (size_t alpha = 3; alpha < pixels.size(); alpha += 4) pixels[alpha] = 0;
    return pixels.empty() ? "" : engine::Graphics::png(pixels, skin.width(), skin.height());
}

Ref<Texture> readSkin(int64_t id) {
    auto bytes = files::read(folderOf(id) + "/" + kSkin);
    return bytes ? Texture::fromFileWithoutAlpha(*bytes) : nullptr;
}

std::string bytesOfShape(const Mesh& mesh) {
    auto data = New<ModelData>();
    data->Vert = Array<Ref<Point3>>(0);
    data->UV = Array<Ref<Point2>>(0);

    for (auto& vertex : mesh.vertices) {
        auto place = New<Point3>();
        auto uv = New<Point2>();
        place->x = vertex.place.x;
        place->y = vertex.place.y;
        place->z = vertex.place.z;
        uv->x = vertex.uv.x;
        uv->y = vertex.uv.y;
        data->Vert.add(place);
        data->UV.add(uv);
    }

    return wire::toJson(*data);
}

// None when the file is damaged, or has other vertices than the head that all are made from.
Ref<Mesh> readShape(int64_t id, const Mesh& source) {
    auto bytes = files::read(folderOf(id) + "/model.dat");
    if (!bytes) return nullptr;

    Ref<ModelData> data;
    if (!engine::guarded([&] { data = wire::fromJson<ModelData>(*bytes); })) return nullptr;
    auto made = New<Mesh>(source);
    auto count = int(made->vertices.size());
    if (data->Vert.size() != count || data->UV.size() != count) return nullptr;

    made->binds.clear();  // a finished head has no bones
    for (int i = 0; i < count; ++i) {
        auto& vertex = made->vertices[size_t(i)];
        vertex.place = {data->Vert[i]->x, data->Vert[i]->y, data->Vert[i]->z};
        vertex.uv = {data->UV[i]->x, data->UV[i]->y};
        std::fill_n(vertex.bones, 4, uint8_t(0));
    }

    return made;
}

}  // namespace

// ---- Heads

bool Head::SetDetection(const Ref<Texture>& photo, const Marks& marks) {
    auto pattern = Pattern::load();
    if (!pattern || !photo || marks.size() != pattern->marks.size()) return false;
    mFeatures = featureValues(marks);
    mShot = layOnSkin(*pattern, *photo, marks);
    mMesh = shapeHead(*pattern, marks);
    mSkin = likestSkin(*pattern, *mShot);
    paint();
    return true;
}

void Head::paint() {
    auto pattern = Pattern::load();
    mModel = nullptr;  // GetModel() makes one with the new face
    if (!pattern || !mShot) return;
    int lastSkin = int(pattern->skins.size()) - 1;
    mTexture = blend(*pattern, *mShot, std::clamp(mSkin, 0, lastSkin), mTone);
}

void Head::SetSkinType(int skin) {
    if (skin == mSkin) return;
    mSkin = skin;
    paint();
}

void Head::SetTone(const Tone& tone) {
    static constexpr int kMost = 10;  // the limit of each value, to both sides
    auto clip = [](int value) { return std::clamp(value, -kMost, kMost); };
    mTone = {clip(tone.brightness), clip(tone.contrast), clip(tone.hue), clip(tone.saturation)};
    paint();
}

bool Head::Save(int64_t id) {
    if (!mShot || !mTexture || !mMesh) return false;
    return write(
        id, {{"shot.png", engine::Graphics::png(*mShot)}, {kSkin, bytesOfSkin(*mTexture)}, {"model.dat", bytesOfShape(*mMesh)}});
}

bool Head::Load(int64_t id) {
    auto texture = readSkin(id);
    auto source = texture ? Pattern::sourceMesh() : nullptr;
    auto mesh = source ? readShape(id, *source) : nullptr;
    if (!mesh && files::exists(folderOf(id))) logWarning("can't read the head in ", folderOf(id));
    if (!mesh) return false;
    mTexture = texture;
    mMesh = mesh;
    mModel = nullptr;
    return true;
}

bool Head::LoadForEdit(int64_t id) {
    auto shot = readPicture(id, "shot.png");
    if (!shot || !Load(id)) return false;
    mShot = shot;
    mSkin = likestSkin(*Pattern::load(), *shot);  // there is a pattern: Load() has read its mesh
    paint();
    return true;
}

void Head::Delete(int64_t id) {
    if (files::exists(folderOf(id))) files::removeFolder(folderOf(id));
}

void Head::DeleteAll() {
    if (files::exists(folderOfAll())) files::removeFolder(folderOfAll());
}

const Ref<Model>& Head::GetModel() {
    if (mModel || !mMesh || !mTexture) return mModel;
    mModel = New<Model>();
    auto skin = New<Material>();
    skin->name = kMaterial;
    skin->shader = "Palvo/Skin/Photo";
    skin->SetTexture("_MainTex", mTexture);
    mModel->materials = {skin};

    // A head is found in any model by the names of these parts: see GetPlayerHeadFromHeadModel().
    mModel->parts = {{.name = "ch_fce_photo"}, {.name = "Spine1", .parent = 0}, {.name = "Head", .parent = 1},
        {.name = "face", .parent = 2, .surface = 0}};
    mModel->surfaces = {{.mesh = mMesh, .materials = {0}}};
    return mModel;
}

// ---- Icons

bool Icon::Save(int64_t id, Texture& picture) {
    auto pattern = Pattern::load();
    return pattern && write(id, {{"icon.png", engine::Graphics::png(*cutIcon(*pattern, picture))}});
}

Ref<Texture> Icon::Load(int64_t id) { return readPicture(id, "icon.png"); }

}  // namespace Palvo::Base::PhotoVantu
