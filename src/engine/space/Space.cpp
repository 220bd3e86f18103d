// Draws meshes as cameras see them.
#include "engine/space/Camera.h"

#include "engine/Gl.h"
#include "engine/space/Mesh.h"

#include <algorithm>
#include <cstddef>
#include <numbers>

Color Light::ambient = {0.45f, 0.47f, 0.52f, 1};

namespace engine {
namespace {

std::vector<Camera*> gCameras;
std::vector<MeshRenderer*> gRenderers;
std::vector<Light*> gLights;

// Column by column, as the graphics card takes it.
struct Matrix4 {
    float at[16];
};

const char* const kVertexShader = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 bones;
layout(location = 4) in vec4 weights;
uniform mat4 view;
uniform vec4 bone[180];
out vec3 facing;
out vec2 at;
void main() {
    vec4 rows[3];
    for (int row = 0; row < 3; ++row) {
        rows[row] = vec4(0.);
        for (int i = 0; i < 4; ++i) rows[row] += bone[int(bones[i]) * 3 + row] * weights[i];
    }
    vec4 p = vec4(place, 1.);
    gl_Position = view * vec4(dot(rows[0], p), dot(rows[1], p), dot(rows[2], p), 1.);
    facing = vec3(dot(rows[0].xyz, normal), dot(rows[1].xyz, normal), dot(rows[2].xyz, normal));
    at = vec2(uv.x, 1. - uv.y);
})";

const char* const kFragmentShader = R"(
in vec3 facing;
in vec2 at;
uniform sampler2D picture;
uniform sampler2D mask;
uniform vec4 tint[4];
uniform vec3 toSun;
uniform vec4 sun;
uniform vec4 ambient;
out vec4 color;
void main() {
    vec4 base = texture(picture, at) * tint[0];
    vec3 parts = texture(mask, at).rgb;
    for (int i = 0; i < 3; ++i) base.rgb *= mix(vec3(1.), tint[i + 1].rgb, parts[i]);
    vec3 light = ambient.rgb + sun.rgb * max(dot(normalize(facing), toSun), 0.);
    color = vec4(base.rgb * light, base.a);
})";

struct Program {
    unsigned id = 0;
    int view, bone, tint, toSun, sun, ambient;
    Ref<Texture> white, black;

    void make() {
        id = gl.program(kVertexShader, kFragmentShader);
        auto place = [this](const char* name) { return gl.GetUniformLocation(id, name); };
        view = place("view"), bone = place("bone"), tint = place("tint");
        toSun = place("toSun"), sun = place("sun"), ambient = place("ambient");
        gl.UseProgram(id);
        gl.Uniform1i(place("picture"), 0);
        gl.Uniform1i(place("mask"), 1);
        const uint8_t full[] = {255, 255, 255, 255}, none[] = {0, 0, 0, 255};
        white = Texture::fromPixels(1, 1, full);
        black = Texture::fromPixels(1, 1, none);
    }
};
Program& program() {
    static auto& one = *new Program;     // outlives the meshes' textures
    return one;
}

struct Bone {
    float rows[12];
    explicit Bone(const Matrix& m)
        : rows{m.x.x, m.y.x, m.z.x, m.origin.x, m.x.y, m.y.y, m.z.y, m.origin.y, m.x.z, m.y.z, m.z.z, m.origin.z} {}
};

// From the world into the picture. Cameras look along z, with y up and x to the right.
Matrix4 viewOf(const Camera& camera) {
    Matrix eye = camera.node().world().inverse();
    float up = camera.target ? -1.f : 1.f;           // textures have their first row on top
    float n = camera.nearPlane, f = camera.farPlane, deep = f - n;
    float height = camera.orthographic ? 1 / camera.orthographicSize : 1 / std::tan(camera.fieldOfView * std::numbers::pi_v<float> / 360);
    float width = height / camera.aspect();
    auto column = [&](Vec3 v, float w, float* to) {
        float z = camera.orthographic ? v.z * 2 / deep - w * (f + n) / deep : v.z * (f + n) / deep - w * 2 * f * n / deep;
        to[0] = v.x * width, to[1] = v.y * height * up, to[2] = z, to[3] = camera.orthographic ? w : v.z;
    };
    Matrix4 made;
    column(eye.x, 0, made.at);
    column(eye.y, 0, made.at + 4);
    column(eye.z, 0, made.at + 8);
    column(eye.origin, 1, made.at + 12);
    return made;
}

void setColor(int place, Color c) { gl.Uniform4f(place, c.r, c.g, c.b, c.a); }

void setLight(bool lit) {
    const Program& p = program();
    const Light* light = lit && !gLights.empty() ? gLights.front() : nullptr;
    Vec3 toSun = light ? -(light->node().rotation() * Vec3(0, 0, 1)) : Vec3(0, 1, 0);
    float strength = light ? light->intensity : 0;
    gl.Uniform3f(p.toSun, toSun.x, toSun.y, toSun.z);
    setColor(p.sun, light ? light->color * Color{strength, strength, strength, 1} : Color{0, 0, 0, 0});
    setColor(p.ambient, lit ? Light::ambient : Color());
}

void setMaterial(const Material& material) {
    const Program& p = program();
    setLight(material.shader != "unlit");
    const Color tint[] = {material.GetColor("_Color"), material.GetColor("_Color1"), material.GetColor("_Color2"), material.GetColor("_Color3")};
    gl.Uniform4fv(p.tint, 4, &tint[0].r);
    Ref<Texture> mask = material.GetTexture("_MaskTex"), picture = material.GetTexture("_MainTex");
    gl.ActiveTexture(GL_TEXTURE1);
    Graphics::use(mask ? *mask : *p.black);
    gl.ActiveTexture(GL_TEXTURE0);
    Graphics::use(picture ? *picture : *p.white);
}

void setBones(const MeshRenderer& renderer) {
    std::vector<Bone> bones;
    auto& binds = renderer.mesh->binds;
    for (size_t i = 0; i < renderer.bones.size() && i < binds.size(); ++i)
        bones.emplace_back(renderer.bones[i] ? renderer.bones[i]->world() * binds[i] : Matrix());
    if (bones.empty()) bones.emplace_back(renderer.node().world());
    gl.Uniform4fv(program().bone, int(bones.size()) * 3, bones[0].rows);
}

}  // namespace

// What the graphics card keeps of a mesh.
class Space {
public:
    static void use(Mesh& mesh);
    static void draw(const Camera& camera);
    static void drawAll(const Camera& camera, bool transparent);
};

void Space::use(Mesh& mesh) {
    if (mesh.mArray) return gl.BindVertexArray(mesh.mArray);
    gl.GenVertexArrays(1, &mesh.mArray);
    gl.BindVertexArray(mesh.mArray);
    gl.GenBuffers(2, mesh.mBuffers);
    gl.BindBuffer(GL_ARRAY_BUFFER, mesh.mBuffers[0]);
    gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.mBuffers[1]);
    constexpr int stride = sizeof(Mesh::Vertex);
    gl.BufferData(GL_ARRAY_BUFFER, GLsizeiptr(mesh.vertices.size() * stride), mesh.vertices.data(), GL_STATIC_DRAW);
    gl.BufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.indices.size() * 4), mesh.indices.data(), GL_STATIC_DRAW);
    auto attribute = [](unsigned which, int count, unsigned type, bool share, size_t at) {
        gl.VertexAttribPointer(which, count, type, share, stride, reinterpret_cast<void*>(at));
        gl.EnableVertexAttribArray(which);
    };
    attribute(0, 3, GL_FLOAT, false, offsetof(Mesh::Vertex, place));
    attribute(1, 3, GL_FLOAT, false, offsetof(Mesh::Vertex, normal));
    attribute(2, 2, GL_FLOAT, false, offsetof(Mesh::Vertex, uv));
    attribute(3, 4, GL_UNSIGNED_BYTE, false, offsetof(Mesh::Vertex, bones));
    attribute(4, 4, GL_UNSIGNED_BYTE, true, offsetof(Mesh::Vertex, weights));
}

void Space::drawAll(const Camera& camera, bool transparent) {
    for (MeshRenderer* renderer : gRenderers) {
        if (!renderer->mesh || renderer->materials.empty() || !(camera.layers >> renderer->node().layer() & 1)) continue;
        Mesh& mesh = *renderer->mesh;
        bool used = false;
        for (int i = 0; i < int(mesh.parts.size()); ++i) {
            const Material& material = *renderer->materials[std::min(i, renderer->materials.size() - 1)];
            if (material.transparent != transparent) continue;
            if (!std::exchange(used, true)) {
                use(mesh);
                setBones(*renderer);
            }
            setMaterial(material);
            const Mesh::Part& part = mesh.parts[size_t(i)];
            gl.DrawElements(GL_TRIANGLES, part.count, GL_UNSIGNED_INT, reinterpret_cast<void*>(size_t(part.first) * 4));
        }
    }
}

void Space::draw(const Camera& camera) {
    Graphics::aim(camera.target.get());
    Program& p = program();
    if (!p.id) p.make();
    gl.Enable(GL_DEPTH_TEST);
    gl.Enable(GL_CULL_FACE);
    gl.FrontFace(camera.target ? GL_CCW : GL_CW);
    Color c = camera.background;
    gl.ClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
    gl.Clear(unsigned(GL_DEPTH_BUFFER_BIT) | (camera.clears ? GL_COLOR_BUFFER_BIT : 0));
    gl.ClearColor(0, 0, 0, 1);
    gl.UseProgram(p.id);
    gl.UniformMatrix4fv(p.view, 1, GL_FALSE, viewOf(camera).at);
    drawAll(camera, false);
    gl.DepthMask(GL_FALSE);
    drawAll(camera, true);
    gl.DepthMask(GL_TRUE);
    gl.Disable(GL_DEPTH_TEST);
    gl.Disable(GL_CULL_FACE);
}

bool drawSpace() {
    if (Graphics::size() == Vec2()) return false;
    auto cameras = gCameras;
    std::stable_sort(cameras.begin(), cameras.end(), [](Camera* a, Camera* b) { return a->depth < b->depth; });
    bool onScreen = false;
    for (Camera* camera : cameras) {
        Space::draw(*camera);
        onScreen |= !camera->target;
    }
    return onScreen;
}

Mesh::~Mesh() {
    if (!mArray) return;
    gl.DeleteVertexArrays(1, &mArray);
    gl.DeleteBuffers(2, mBuffers);
}

}  // namespace engine

using namespace engine;

Ref<Material> Material::Copy() const {
    auto made = New<Material>(*this);
    made->mColors = mColors.copy();
    made->mTextures = mTextures.copy();
    return made;
}

void MeshRenderer::OnEnable() { gRenderers.push_back(this); }
void MeshRenderer::OnDisable() { std::erase(gRenderers, this); }
void Camera::OnEnable() { gCameras.push_back(this); }
void Camera::OnDisable() { std::erase(gCameras, this); }
void Light::OnEnable() { gLights.push_back(this); }
void Light::OnDisable() { std::erase(gLights, this); }

float Camera::aspect() const {
    Vec2 size = target ? Vec2{float(target->width()), float(target->height())} : Graphics::size();
    return size.y > 0 ? size.x / size.y : 1;
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
    Vec3 p = node().world().inverse() * point;
    float half = orthographic ? orthographicSize : p.z * std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
    return {p.x / (half * aspect()) / 2 + .5f, p.y / half / 2 + .5f, p.z};
}

void Camera::Render() {
    if (Graphics::size() != Vec2()) Space::draw(*this);
}
