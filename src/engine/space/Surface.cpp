#include "engine/space/Surface.h"

#include "engine/Gl.h"
#include "engine/space/Instances.h"
#include "engine/space/Quality.h"

#include <algorithm>
#include <cstddef>
#include <map>

namespace engine {
namespace {

const char* const kShared = R"(
uniform vec3 toSun;
uniform vec3 eye;
uniform vec3 eyeUp;
uniform vec4 sun;
uniform vec4 sky;
VARYING vec3 facing;  // the normal, in the world
VARYING vec3 spot;    // the place in the world
VARYING vec3 at;      // the place in the material's pictures, and how much of the sky the vertex sees
VARYING vec4 tint;
// What a material works out at the vertices for its pixels.
VARYING vec3 toon;
VARYING vec3 shade;
)";

// Places a vertex by its bones, of whose matrices the shader gets three rows. The lines of the material's shader follow in own().
const char* const kVertexFrame = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in float light;
layout(location = 4) in vec4 bones;
layout(location = 5) in vec4 weights;
layout(location = 6) in vec4 paint;
uniform mat4 view;
#if INSTANCED
uniform sampler2D instances;  // a line of bones for each copy
#define BONE(index) texelFetch(instances, ivec2(index, gl_InstanceID), 0)
#else
uniform vec4 bone[BONES * 3];
#define BONE(index) bone[index]
#endif
void own();
void main() {
    vec4 rows[3];
    for (int row = 0; row < 3; ++row) {
#if BONES > 1
        rows[row] = vec4(0.);
        for (int i = 0; i < 4; ++i) rows[row] += BONE(int(bones[i]) * 3 + row) * weights[i];
#else
        rows[row] = BONE(row);
#endif
    }

    vec4 p = vec4(place, 1.);
    spot = vec3(dot(rows[0], p), dot(rows[1], p), dot(rows[2], p));
    facing = vec3(dot(rows[0].xyz, normal), dot(rows[1].xyz, normal), dot(rows[2].xyz, normal));
    vec2 moved = uv * _MainTex_ST.xy + _MainTex_ST.zw;
    at = vec3(moved.x, 1. - moved.y, light);  // pictures have their first row on top
    tint = paint * _Color * _TintColor * vec4(1., 1., 1., _Transparency);
    own();
    gl_Position = view * vec4(spot, 1.);
}
void own() {
)";

// Colours a pixel. The lines of the material's shader follow in own().
const char* const kFragmentFrame = R"(
out vec4 color;
vec4 own();
void main() {
    color = own();
#if CUTOUT
    if (color.a < .5) discard;
    color /= color.a;  // solid: takes back that colours are multiplied by their opacity
#endif
}
vec4 own() {
)";

constexpr float kStretch = 1.5f;  // limbs reach further than where they were modelled
constexpr int kAnisotropy = 8;
constexpr int kInstanceUnit = Shader::kMostPictures;  // the texture unit after those of the pictures
constexpr float kEverywhere = 1e6f;                   // metres; the reach of copies, which may stand anywhere
constexpr float kLine = .006f;                        // metres by which an outline may reach beyond its mesh

struct Variant {
    const Shader::Program* program;
    bool skinned, cutout, instanced;
    // A bit for each picture that the program takes and the material has: looking up colours in a missing one takes the processor
    // long.
    unsigned pictures;
    auto operator<=>(const Variant&) const = default;
};

struct Compiled {
    unsigned id = 0;
    int bone = 0, value = 0;              // where the shader has its uniforms of these names
    int values = 0;                       // how many `value` has
    int view = -1;                        // the number of the view whose uniforms it has
    const MeshRenderer* posed = nullptr;  // whose bones the program has been given last
};

// The three rows of a matrix, as the shader takes them.
struct Bone {
    float rows[12];
    explicit Bone(const Matrix& m)
        : rows{m.x.x, m.y.x, m.z.x, m.origin.x, m.x.y, m.y.y, m.z.y, m.origin.y, m.x.z, m.y.z, m.z.z, m.origin.z} {}
};

struct State {
    std::map<Variant, Compiled> programs;
    Ref<Texture> white, clear;
    View view;
    int views = 0;                        // how many there have been
    const MeshRenderer* posed = nullptr;  // the mesh that was posed last
    std::vector<Bone> bones;              // the bones of `posed`
    unsigned instances = 0;               // a texture with the matrices of all copies
};

State& state() {
    static auto& one = *new State;  // outlives the meshes' textures
    return one;
}

Compiled compile(const Variant& variant) {
    const Shader::Program& program = *variant.program;
    Compiled made;

    std::string head;
    auto define = [&head](const std::string& name, const std::string& value) { head += "#define " + name + " " + value + "\n"; };
    define("BONES", std::to_string(variant.skinned ? Mesh::kMostBones : 1));
    define("CUTOUT", variant.cutout ? "1" : "0");
    define("INSTANCED", variant.instanced ? "1" : "0");
    define("PICTURES", std::to_string(variant.pictures));
    define("SOFTWARE", Quality::current().software ? "1" : "0");

    // The names of the values stand for places in one array: "#define _Softness value[19].x".
    for (auto values : {Shader::common(), program.values})
        for (auto& value : values) {
            define(value.name, "value[" + std::to_string(made.values) + (value.isNumber ? "].x" : "]"));
            ++made.values;
        }
    head += "uniform vec4 value[" + std::to_string(made.values) + "];\n" + kShared;

    std::string samplers;
    for (auto& picture : program.pictures)
        if (picture.name) samplers += std::string("uniform sampler2D ") + picture.name + ";\n";

    made.id = gl.MakeProgram(("#define VARYING out\n" + head + kVertexFrame + program.vertex + "}").c_str(),
        ("#define VARYING in\n" + head + samplers + kFragmentFrame + program.fragment + "}").c_str());
    made.bone = gl.GetUniformLocation(made.id, "bone");
    made.value = gl.GetUniformLocation(made.id, "value");

    gl.UseProgram(made.id);
    gl.Uniform1i(gl.GetUniformLocation(made.id, "instances"), kInstanceUnit);
    for (int i = 0; i < Shader::kMostPictures; ++i)
        if (program.pictures[i].name) gl.Uniform1i(gl.GetUniformLocation(made.id, program.pictures[i].name), i);

    return made;
}

void setView(unsigned program, const View& view) {
    auto place = [program](const char* name) { return gl.GetUniformLocation(program, name); };
    gl.UniformMatrix4fv(place("view"), 1, GL_FALSE, view.matrix.at);
    for (auto [name, v] : {std::pair{"toSun", view.toSun}, {"eye", view.eye}, {"eyeUp", view.eyeUp}})
        gl.Uniform3f(place(name), v.x, v.y, v.z);
    for (auto [name, c] : {std::pair{"sun", view.sun}, {"sky", view.sky}}) gl.Uniform4f(place(name), c.r, c.g, c.b, c.a);
}

// The renderer as one of many copies, or none if it is of another type. No class derives from Instances, so the type can be asked.
const Instances* asInstances(const MeshRenderer& renderer) {
    return typeid(renderer) == typeid(Instances) ? static_cast<const Instances*>(&renderer) : nullptr;
}

// Sends the graphics card the matrices of all copies, once for all parts of the mesh.
void sendMatrices(const Instances& copies) {
    State& s = state();
    if (s.posed == &copies) return;
    s.posed = &copies;
    s.bones = std::vector<Bone>(copies.matrices.begin(), copies.matrices.end());
    if (!s.instances) gl.GenTextures(1, &s.instances);
    gl.ActiveTexture(GL_TEXTURE0 + kInstanceUnit);
    gl.BindTexture(GL_TEXTURE_2D, s.instances);
    for (unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) gl.TexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST);
    gl.TexImage2D(
        GL_TEXTURE_2D, 0, GL_RGBA32F, copies.matricesPerCopy() * 3, copies.count(), 0, GL_RGBA, GL_FLOAT, s.bones.data());
    gl.ActiveTexture(GL_TEXTURE0);
}

// What moves all that hangs on this bone. Without bones, it is the node.
Matrix placeOf(const MeshRenderer& renderer, size_t bone) {
    auto& binds = renderer.mesh->binds;
    if (renderer.inWorld) return {};
    if (bone >= renderer.bones.size() || bone >= binds.size()) return renderer.node().world();
    return renderer.bones[bone] ? renderer.bones[bone]->world() * binds[bone] : Matrix();
}

const std::vector<Bone>& bonesOf(const MeshRenderer& renderer) {
    auto& bones = state().bones;
    if (state().posed == &renderer) return bones;
    state().posed = &renderer;
    bones.clear();
    size_t count = std::max<size_t>(1, std::min(renderer.bones.size(), renderer.mesh->binds.size()));
    for (size_t i = 0; i < count; ++i) bones.emplace_back(placeOf(renderer, i));
    return bones;
}

void usePictures(const Material::Look& look) {
    const Shader::Program& program = *look.shader->program;

    // Backwards, to end with unit 0: the UI goes on with it, so it is chosen even if the program has no picture.
    for (int i = Shader::kMostPictures - 1; i >= 0; --i) {
        if (i > 0 && !program.pictures[i].name) continue;
        gl.ActiveTexture(GL_TEXTURE0 + unsigned(i));

        Ref<Texture> picture = look.pictures[i];
        if (!picture) picture = program.pictures[i].clear ? state().clear : state().white;
        Graphics::use(*picture);

        // The processor mixes no two sizes of a picture, which would take it twice as long.
        if (program.mipmapped && Quality::current().software)
            gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
        else if (program.anisotropic) gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY, kAnisotropy);
    }
}

Compiled& useProgram(const Variant& variant, const Material& material) {
    State& s = state();
    Compiled& compiled = s.programs[variant];
    if (!compiled.id) compiled = compile(variant);
    gl.UseProgram(compiled.id);
    if (compiled.view != s.views) {
        compiled.view = s.views;
        setView(compiled.id, s.view);
        compiled.posed = nullptr;  // the bones may have moved since the last view
    }
    gl.Uniform4fv(compiled.value, compiled.values, &material.look().values[0].r);
    return compiled;
}

void drawWith(const Shader::Program& program, const MeshRenderer& renderer, const Mesh::Part& part, const Material& material) {
    auto* first = reinterpret_cast<void*>(size_t(part.first) * sizeof(uint32_t));  // OpenGL takes a number of bytes as a pointer
    const Instances* copies = asInstances(renderer);
    unsigned pictures = 0;
    for (unsigned i = 0; i < Shader::kMostPictures; ++i)
        pictures |= unsigned(program.pictures[i].name && material.look().pictures[i]) << i;

    if (copies) {
        sendMatrices(*copies);
        bool isSkinned = copies->matricesPerCopy() > 1;
        useProgram(
            {.program = &program, .skinned = isSkinned, .cutout = material.cutout, .instanced = true, .pictures = pictures},
            material);
        gl.DrawElementsInstanced(GL_TRIANGLES, part.count, GL_UNSIGNED_INT, first, copies->count());
    } else {
        auto& bones = bonesOf(renderer);
        Compiled& compiled = useProgram(
            {.program = &program, .skinned = bones.size() > 1, .cutout = material.cutout, .pictures = pictures}, material);
        if (compiled.posed != &renderer) gl.Uniform4fv(compiled.bone, int(bones.size()) * 3, bones[0].rows);
        compiled.posed = &renderer;
        gl.DrawElements(GL_TRIANGLES, part.count, GL_UNSIGNED_INT, first);
    }

    DrawCount::current().calls += 1;
    DrawCount::current().triangles += part.count / 3 * (copies ? copies->count() : 1);
}

// Blending is costly in software, even where it changes nothing.
void setStates(const Material& material) {
    gl.SetEnabled(GL_CULL_FACE, !material.twoSided);
    bool isSeenThrough = material.blends() || material.fades();  // always, or for the moment
    gl.SetEnabled(GL_BLEND, isSeenThrough);
    if (material.additive) gl.BlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);  // adds light, but no opacity
    else gl.BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void describeVertices() {
    constexpr bool kShares = true, kNumbers = false;  // whether 255 stands for 1
    auto attribute = [](unsigned which, int count, unsigned type, bool isShare, size_t at) {
        gl.VertexAttribPointer(which, count, type, isShare, sizeof(Mesh::Vertex), reinterpret_cast<void*>(at));
        gl.EnableVertexAttribArray(which);
    };
    attribute(0, 3, GL_FLOAT, kNumbers, offsetof(Mesh::Vertex, place));
    attribute(1, 3, GL_FLOAT, kNumbers, offsetof(Mesh::Vertex, normal));
    attribute(2, 2, GL_FLOAT, kNumbers, offsetof(Mesh::Vertex, uv));
    attribute(3, 1, GL_FLOAT, kNumbers, offsetof(Mesh::Vertex, light));
    attribute(4, 4, GL_UNSIGNED_BYTE, kNumbers, offsetof(Mesh::Vertex, bones));
    attribute(5, 4, GL_UNSIGNED_BYTE, kShares, offsetof(Mesh::Vertex, weights));
    attribute(6, 4, GL_UNSIGNED_BYTE, kShares, offsetof(Mesh::Vertex, color));
}

}  // namespace

void Surface::begin(const View& view) {
    State& s = state();
    if (!s.white) {
        const uint8_t full[] = {255, 255, 255, 255}, none[] = {0, 0, 0, 0};
        s.white = Texture::fromPixels(1, 1, full);
        s.clear = Texture::fromPixels(1, 1, none);
    }
    s.view = view;
    s.posed = nullptr;
    ++s.views;
}

void Surface::draw(const MeshRenderer& renderer, const Mesh::Part& part, const Material& material) {
    const Shader::Program& program = *material.look().shader->program;
    use(*renderer.mesh);
    usePictures(material.look());
    setStates(material);
    drawWith(program, renderer, part, material);

    // The outline is made of back faces that stand out behind the mesh. Where these are seen anyway, there can be none.
    bool hidesBacks = !material.blends() && !material.twoSided;
    if (!program.outline || !renderer.outlined || !hidesBacks) return;
    gl.CullFace(GL_FRONT);
    drawWith(*program.outline, renderer, part, material);
    gl.CullFace(GL_BACK);
}

void Surface::end() {
    gl.Disable(GL_CULL_FACE);
    gl.Enable(GL_BLEND);
    gl.BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Surface::use(Mesh& mesh) {
    bool first = !mesh.mArray;
    if (first) {
        gl.GenVertexArrays(1, &mesh.mArray);
        gl.GenBuffers(2, mesh.mBuffers);
    }
    gl.BindVertexArray(mesh.mArray);
    if (!mesh.mChanged && !first) return;
    mesh.mChanged = false;
    unsigned usage = first ? GL_STATIC_DRAW : GL_STREAM_DRAW;  // what has changed once will change again
    gl.BindBuffer(GL_ARRAY_BUFFER, mesh.mBuffers[0]);
    gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.mBuffers[1]);
    gl.BufferData(GL_ARRAY_BUFFER, GLsizeiptr(mesh.vertices.size() * sizeof(Mesh::Vertex)), mesh.vertices.data(), usage);
    gl.BufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.indices.size() * sizeof(uint32_t)), mesh.indices.data(), usage);
    if (first) describeVertices();
}

void Mesh::Box::add(Vec3 p) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
}

// Each bit of the number stands for an axis, and chooses the upper end of the box there.
Vec3 Mesh::Box::corner(int number, float out) const {
    return {number & 1 ? high.x + out : low.x - out, number & 2 ? high.y + out : low.y - out,
        number & 4 ? high.z + out : low.z - out};
}

void Surface::measure(Mesh& mesh) {
    bool isKnown = mesh.mReach >= 0;
    if (isKnown) return;

    constexpr float kFar = 1e9f;
    constexpr Mesh::Box kNothing = {{kFar, kFar, kFar}, {-kFar, -kFar, -kFar}};
    Mesh::Box all = kNothing;
    mesh.mBoxes.assign(std::max<size_t>(1, mesh.binds.size()), kNothing);
    for (auto& v : mesh.vertices) {
        all.add(v.place);
        for (int i = 0; i < 4; ++i)
            if (v.weights[i] && v.bones[i] < mesh.mBoxes.size()) mesh.mBoxes[v.bones[i]].add(v.place);
    }
    mesh.mMiddle = (all.low + all.high) * .5f;
    mesh.mReach = mesh.vertices.empty() ? 0 : (all.high - all.low).length() / 2 + mesh.margin;
}

Surface::Bounds Surface::boundsOf(const MeshRenderer& renderer) {
    if (asInstances(renderer)) return {{0, 0, 0}, kEverywhere};
    Mesh& mesh = *renderer.mesh;
    measure(mesh);
    if (renderer.inWorld) return {mesh.mMiddle, mesh.mReach};

    // What hangs on bones is measured by the first of them alone; kStretch makes up for the others.
    bool onBones = renderer.isSkinned() && renderer.bones[0] && !mesh.binds.empty();
    Matrix world = onBones ? renderer.bones[0]->world() * mesh.binds[0] : renderer.node().world();
    float size = std::max({world.x.length(), world.y.length(), world.z.length()});
    return {world * mesh.mMiddle, mesh.mReach * size * (onBones ? kStretch : 1)};
}

// What hangs on several bones lies between the places that each of them would give it.
Area Surface::areaOf(const MeshRenderer& renderer, const View& view) {
    constexpr Area kWhole = {{0, 0}, {1, 1}};
    Mesh& mesh = *renderer.mesh;

    // Copies may stand anywhere; and particles and trails, which are in the world, have yet to move in this frame.
    if (renderer.inWorld || asInstances(renderer)) return kWhole;
    measure(mesh);

    Area area;
    for (size_t i = 0; i < mesh.mBoxes.size(); ++i) {
        const Mesh::Box& box = mesh.mBoxes[i];
        if (box.low.x > box.high.x) continue;  // nothing hangs on this bone
        Matrix place = placeOf(renderer, i);
        for (int corner = 0; corner < 8; ++corner) {
            auto seenAt = view.placeInPicture(place * box.corner(corner, mesh.margin + kLine));
            if (!seenAt) return kWhole;  // the mesh reaches behind the eye, and may cover everything
            area.add(*seenAt);
        }
    }
    return area;
}

Mesh::~Mesh() {
    if (!mArray) return;
    gl.DeleteVertexArrays(1, &mArray);
    gl.DeleteBuffers(2, mBuffers);
}

}  // namespace engine
