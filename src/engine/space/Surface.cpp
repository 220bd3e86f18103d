#include "engine/space/Surface.h"

#include "engine/Gl.h"

#include <algorithm>
#include <cstddef>

namespace engine {
namespace {

const char* const kVertexShader = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in float light;
layout(location = 4) in vec4 bones;
layout(location = 5) in vec4 weights;
uniform mat4 view;
uniform vec4 bone[180];
out vec3 facing;
out vec3 spot;
out vec3 at;
void main() {
    vec4 rows[3];
    for (int row = 0; row < 3; ++row) {
        rows[row] = vec4(0.);
        for (int i = 0; i < 4; ++i) rows[row] += bone[int(bones[i]) * 3 + row] * weights[i];
    }
    vec4 p = vec4(place, 1.);
    spot = vec3(dot(rows[0], p), dot(rows[1], p), dot(rows[2], p));
    gl_Position = view * vec4(spot, 1.);
    facing = vec3(dot(rows[0].xyz, normal), dot(rows[1].xyz, normal), dot(rows[2].xyz, normal));
    at = vec3(uv.x, 1. - uv.y, light);
})";

// Colours are squared while they are lit: the eye takes them so.
const char* const kFragmentShader = R"(
in vec3 facing;
in vec3 spot;
in vec3 at;
uniform sampler2D picture;
uniform sampler2D decal;
uniform vec4 look[9];      // base, red, green, blue, tint; gloss, rim, fill from below, and how it is lit
uniform vec3 toSun;
uniform vec3 eye;
uniform vec4 sun;
uniform vec4 sky;
out vec4 color;
void main() {
    vec4 p = texture(picture, at.xy);
    vec3 c = p.a > 0. ? p.rgb / p.a * look[0].rgb : vec3(0.);
    if (look[8].x > 0.) c = mix(mix(mix(look[0].rgb, look[1].rgb, p.r), look[2].rgb, p.g), look[3].rgb, p.b);
    vec2 chest = (at.xy - vec2(.12, .38)) / vec2(.16, .08);
    vec4 over = look[8].y > 0. && chest == clamp(chest, 0., 1.) ? texture(decal, chest) : vec4(0.);
    c = (c * (1. - over.a) + over.rgb) * look[4].rgb;
    float a = p.a * look[4].a;
    if (look[8].z > 0.) {
        vec3 n = normalize(facing), v = normalize(eye - spot);
        float reach = look[8].w, open = at.z;
        float day = max((dot(n, toSun) + reach) / (1. + reach), 0.) * mix(.55, 1., open);
        float edge = 1. - max(dot(n, v), 0.), up = n.y * .5 + .5;
        vec3 light = (sky.rgb * mix(.55, 1., up) + look[7].rgb * (1. - up)) * open + sun.rgb * day;
        float gloss = pow(max(dot(n, normalize(toSun + v)), 0.), look[5].a);
        c = c * c * light + look[5].rgb * gloss * day + look[6].rgb * pow(edge, look[6].a) * open * up;
        c = sqrt(c);
    }
    color = vec4(c * a, a);
})";

static_assert(offsetof(Material::Look, picture) == 9 * 16);  // as the shader takes it

constexpr float kStretch = 1.5f;  // limbs reach further than where they were modelled

struct Program {
    unsigned id = 0;
    int view, bone, look, toSun, eye, sun, sky;
    Ref<Texture> white, clear;

    void make();
};

void Program::make() {
    id = gl.program(kVertexShader, kFragmentShader);
    auto place = [this](const char* name) { return gl.GetUniformLocation(id, name); };
    view = place("view"), bone = place("bone"), look = place("look");
    toSun = place("toSun"), eye = place("eye"), sun = place("sun"), sky = place("sky");
    gl.UseProgram(id);
    gl.Uniform1i(place("picture"), 0);
    gl.Uniform1i(place("decal"), 1);
    const uint8_t full[] = {255, 255, 255, 255}, none[] = {0, 0, 0, 0};
    white = Texture::fromPixels(1, 1, full);
    clear = Texture::fromPixels(1, 1, none);
}

Program& program() {
    static auto& one = *new Program;  // outlives the meshes' textures
    if (!one.id) one.make();
    return one;
}

struct Bone {
    float rows[12];
    explicit Bone(const Matrix& m)
        : rows{m.x.x, m.y.x, m.z.x, m.origin.x, m.x.y, m.y.y, m.z.y, m.origin.y, m.x.z, m.y.z, m.z.z, m.origin.z} {}
};

void setBones(const MeshRenderer& renderer) {
    static std::vector<Bone> bones;
    bones.clear();
    auto& binds = renderer.mesh->binds;
    for (size_t i = 0; i < renderer.bones.size() && i < binds.size(); ++i)
        bones.emplace_back(renderer.bones[i] ? renderer.bones[i]->world() * binds[i] : Matrix());
    if (bones.empty()) bones.emplace_back(renderer.node().world());
    gl.Uniform4fv(program().bone, int(bones.size()) * 3, bones[0].rows);
}

}  // namespace

void Surface::begin(const View& view) {
    const Program& p = program();
    gl.UseProgram(p.id);
    gl.UniformMatrix4fv(p.view, 1, GL_FALSE, view.matrix.at);
    gl.Uniform3f(p.toSun, view.toSun.x, view.toSun.y, view.toSun.z);
    gl.Uniform3f(p.eye, view.eye.x, view.eye.y, view.eye.z);
    for (auto [place, c] : {std::pair{p.sun, view.sun}, {p.sky, view.sky}}) gl.Uniform4f(place, c.r, c.g, c.b, c.a);
}

void Surface::draw(const MeshRenderer& renderer, Wanted wanted) {
    Mesh& mesh = *renderer.mesh;
    bool used = false;
    for (int i = 0; i < int(mesh.parts.size()); ++i) {
        const Ref<Material>& material = renderer.materials[std::min(i, renderer.materials.size() - 1)];
        const Mesh::Part& part = mesh.parts[size_t(i)];
        if (!material || !part.count || !wanted(*material)) continue;
        if (!std::exchange(used, true)) {
            use(mesh);
            setBones(renderer);
        }
        use(*material);
        gl.DrawElements(GL_TRIANGLES, part.count, GL_UNSIGNED_INT, reinterpret_cast<void*>(size_t(part.first) * 4));
    }
}

void Surface::use(const Material& material) {
    const Program& p = program();
    const Material::Look& look = material.look();
    gl.Uniform4fv(p.look, 9, &look.base.r);
    gl.ActiveTexture(GL_TEXTURE1);
    Graphics::use(look.decal ? *look.decal : *p.clear);
    gl.ActiveTexture(GL_TEXTURE0);
    Graphics::use(look.picture ? *look.picture : *p.white);
}

void Surface::use(Mesh& mesh) {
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
    attribute(3, 1, GL_FLOAT, false, offsetof(Mesh::Vertex, light));
    attribute(4, 4, GL_UNSIGNED_BYTE, false, offsetof(Mesh::Vertex, bones));
    attribute(5, 4, GL_UNSIGNED_BYTE, true, offsetof(Mesh::Vertex, weights));
}

void Surface::measure(Mesh& mesh) {
    Vec3 low(1e9f, 1e9f, 1e9f), high = -low;
    for (auto& v : mesh.vertices) {
        low = {std::min(low.x, v.place.x), std::min(low.y, v.place.y), std::min(low.z, v.place.z)};
        high = {std::max(high.x, v.place.x), std::max(high.y, v.place.y), std::max(high.z, v.place.z)};
    }
    mesh.mMiddle = (low + high) * .5f;
    mesh.mReach = mesh.vertices.empty() ? 0 : (high - low).length() / 2;
}

bool Surface::inSight(const MeshRenderer& renderer, const View& view) {
    Mesh& mesh = *renderer.mesh;
    if (mesh.mReach < 0) measure(mesh);
    bool onBones = renderer.isSkinned() && renderer.bones[0] && !mesh.binds.empty();
    Matrix world = onBones ? renderer.bones[0]->world() * mesh.binds[0] : renderer.node().world();
    float size = std::max({world.x.length(), world.y.length(), world.z.length()});
    return view.shows(world * mesh.mMiddle, mesh.mReach * size * (onBones ? kStretch : 1));
}

Mesh::~Mesh() { changed(); }

void Mesh::changed() {
    mReach = -1;
    if (!mArray) return;
    gl.DeleteVertexArrays(1, &mArray);
    gl.DeleteBuffers(2, mBuffers);
    mArray = 0;
}

}  // namespace engine
