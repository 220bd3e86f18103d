/*
 * Turns a model into bytes, reads it back, and builds a tree of nodes from it. toFile() and
 * fromFile() go through the same sections in the same order: parts, materials, surfaces, emitters,
 * ribbons. A change to one side needs the same change on the other. The helpers for reading pass
 * what they find to in.check() and carry on, and fromFile() decides at the end whether there is a
 * model at all. Instantiate() and addEffects() use the indices without testing them again, so new
 * kinds of index need a check in the reading half.
 */
#include "engine/space/Model.h"

#include "engine/space/File.h"
#include "engine/space/Trail.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr std::string_view kBegin = "palvo model 3\n";
constexpr int kFinest = -12;  // places are rounded to 2^-12 metres, a quarter of a millimetre
// 127 and not 128, since 1 has to fit an int8_t. A light of 0.5 is stored as lround(63.5) = 64 and
// comes back as 64 / 127, about 0.504.
constexpr int kOne = 127;     // stands for 1 where a number from -1 to 1 is stored in a byte

bool within(int index, size_t count) { return index >= 0 && size_t(index) < count; }

// First the x of all vertices, then their y, and so on: numbers of the same kind take less room side by side.
void writeMesh(file::Writer& out, const Mesh& mesh) {
    out << mesh.name;

    // Gathers one number of each vertex, so that the whole column is packed in a single call.
    auto writeColumn = [&](auto valueOf) {
        std::vector<float> all;
        for (auto& v : mesh.vertices) all.push_back(valueOf(v));
        out.numbers(all, kFinest);
    };
    // Writes no count: readVertices() knows the number of vertices from the columns before.
    auto writeBytes = [&](auto valueOf) {
        for (auto& v : mesh.vertices) out << valueOf(v);
    };

    // These two lines write the five columns in the order in which readVertices() takes them.
    for (auto axis : {&Vec3::x, &Vec3::y, &Vec3::z}) writeColumn([axis](auto& v) { return v.place.*axis; });
    for (auto axis : {&Vec2::x, &Vec2::y}) writeColumn([axis](auto& v) { return v.uv.*axis; });
    // Each part of the normal must lie between -1 and 1. A larger one, such as 1.01, would round
    // to 128, which an int8_t can't hold.
    for (auto axis : {&Vec3::x, &Vec3::y, &Vec3::z})
        writeBytes([axis](auto& v) { return int8_t(std::lround(v.normal.*axis * kOne)); });
    writeBytes([](auto& v) { return int8_t(std::lround(v.light * kOne)); });
    for (int i = 0; i < 4; ++i) writeBytes([i](auto& v) { return v.bones[i]; });
    for (int i = 0; i < 4; ++i) writeBytes([i](auto& v) { return v.weights[i]; });
    for (int i = 0; i < 4; ++i) writeBytes([i](auto& v) { return v.color[i]; });

    out.wholeNumbers({mesh.indices.begin(), mesh.indices.end()});
    out.list(mesh.parts);  // each is a Mesh::Part; toFile() writes those of the model
    out.list(mesh.binds);
}

void readVertices(file::Reader& in, std::vector<Mesh::Vertex>& vertices) {
    std::vector<float> columns[5];  // x, y and z of the place, then x and y of the uv
    for (auto& column : columns) {
        column = in.numbers();
        // The loop below uses the index of the first column in all five, so they must be equally
        // long.
        in.check(column.size() == columns[0].size());
    }

    // After a failure there are no vertices, so none of the loops below runs, and no short column
    // is read past its end.
    vertices.resize(in.good() ? columns[0].size() : 0);
    for (size_t i = 0; i < vertices.size(); ++i) {
        vertices[i].place = {columns[0][i], columns[1][i], columns[2][i]};
        vertices[i].uv = {columns[3][i], columns[4][i]};
    }

    // Goes through an int8_t so that a single byte is taken from the file, and not a whole float.
    auto readFraction = [&](float& to) {
        int8_t value = 0;
        in >> value;
        to = float(value) / kOne;
    };

    // The vertices are the inner loop because the file holds the x of all normals before the first
    // y. The loops further down are nested this way for the same reason.
    for (auto axis : {&Vec3::x, &Vec3::y, &Vec3::z})
        for (auto& v : vertices) readFraction(v.normal.*axis);
    for (auto& v : vertices) readFraction(v.light);
    for (int i = 0; i < 4; ++i)
        for (auto& v : vertices) in >> v.bones[i];
    for (int i = 0; i < 4; ++i)
        for (auto& v : vertices) in >> v.weights[i];
    for (int i = 0; i < 4; ++i)
        for (auto& v : vertices) in >> v.color[i];
}

// Returns a mesh even when something in it didn't fit; the caller learns of that from the reader.
Ref<Mesh> readMesh(file::Reader& in) {
    auto mesh = New<Mesh>();
    in >> mesh->name;
    readVertices(in, mesh->vertices);
    // A negative number becomes a huge one here, -1 for example 4294967295, and so fails the
    // comparison with the number of vertices below.
    for (int index : in.wholeNumbers()) mesh->indices.push_back(uint32_t(index));
    in.list(mesh->parts).list(mesh->binds);
    for (uint32_t index : mesh->indices) in.check(index < mesh->vertices.size());
    // Added as size_t, since the sum of two large ints could overflow. With 6 indices, a part with
    // first 3 and count 3 fits, and one with count 4 doesn't.
    for (auto& part : mesh->parts)
        in.check(part.first >= 0 && part.count >= 0 && size_t(part.first) + size_t(part.count) <= mesh->indices.size());
    return mesh;
}

// The parts and materials of the model must have been read before, since the indices of the
// surface are checked against them.
void readSurface(file::Reader& in, Model::Surface& surface, const Model& model) {
    surface.mesh = readMesh(in);
    in.list(surface.bones).list(surface.materials);
    in.check(surface.bones.size() == surface.mesh->binds.size() && surface.bones.size() <= Mesh::kMostBones);
    for (int bone : surface.bones) in.check(within(bone, model.parts.size()));
    for (int material : surface.materials) in.check(within(material, model.materials.size()));
    // A mesh without bones may hold anything in the bone numbers of its vertices, so these aren't
    // checked.
    if (surface.bones.empty()) return;
    // The numbers in a vertex count within surface.bones, not within the parts: a 2 means the part
    // that surface.bones[2] names.
    for (auto& vertex : surface.mesh->vertices)
        for (uint8_t bone : vertex.bones) in.check(bone < surface.bones.size());
}

// Calls `each` for every field, to read or write it. A new field of Emission must be added here, or it is lost; kBegin then gets
// the next number, since older files lack the field. The emission isn't written as a whole, since the bytes between its fields
// would make equal files differ.
void visit(auto& emitter, auto each) {
    auto& e = emitter.emission;
    // Calls `each` from left to right, so the order of the arguments below is the order in the
    // file. Swapping two of them makes existing files read wrongly, even if both have the same
    // type.
    auto all = [&](auto&... fields) { (each(fields), ...); };
    all(emitter.part, emitter.material, e.burst, e.rate, e.delay, e.duration, e.loops, e.prewarmed, e.follows, e.facing, e.life);
    all(e.origin, e.box, e.ring, e.velocity, e.scatter, e.outward, e.gravity, e.drag, e.swirl, e.sway, e.size, e.growth);
    all(e.stretch, e.spin, e.fadeIn, e.fadeOut, e.colors[0], e.colors[1], e.colors[2], e.cell);
}

// `nodes` and `materials` must run parallel to the parts and materials of the model, as
// Instantiate() builds them.
void addEffects(const Model& model, const std::vector<Node*>& nodes, const std::vector<Ref<Material>>& materials) {
    for (auto& emitter : model.emitters) {
        auto* particles = nodes[size_t(emitter.part)]->AddComponent<Particles>();
        particles->stream.emission = emitter.emission;
        particles->materials = {materials[size_t(emitter.material)]};
    }
    for (auto& ribbon : model.ribbons) {
        auto* trail = nodes[size_t(ribbon.part)]->AddComponent<Trail>();
        trail->time = ribbon.time;
        trail->startWidth = ribbon.startWidth;
        trail->endWidth = ribbon.endWidth;
        trail->startColor = ribbon.startColor;
        trail->endColor = ribbon.endColor;
        trail->materials = {materials[size_t(ribbon.material)]};
    }
}

// Goes by the end of the name alone: "tree_LOD2" is a far level, "tree_LOD1" and "tree" are not.
bool isFarLevel(const String& name) { return name.endsWith("_LOD2") || name.endsWith("_LOD3"); }

}  // namespace

// The meshes are shared with the model and all its other instances. The materials are copied once
// for each call, so surfaces and effects of one instance that name the same material share one
// copy.
Node* Model::Instantiate(Node* parent) const {
    std::vector<Node*> made;
    std::vector<Ref<Material>> own;
    for (auto& material : materials) own.push_back(material->Copy());

    for (auto& part : parts) {
        // The parent's node exists already, since a parent comes before its children. A part
        // without one goes below `parent`.
        Node* node = Node::Create(part.name, part.parent < 0 ? parent : made[size_t(part.parent)]);
        node->SetLocalPosition(part.position);
        node->SetLocalRotation(part.rotation);
        node->SetLocalScale(part.scale);
        made.push_back(node);
    }

    // A second pass, since a surface may be moved by bones that come after its own part: all nodes
    // must exist first.
    for (size_t i = 0; i < parts.size(); ++i) {
        if (parts[i].surface < 0) continue;
        const Surface& surface = surfaces[size_t(parts[i].surface)];
        auto* renderer = made[i]->AddComponent<MeshRenderer>();
        renderer->mesh = surface.mesh;
        renderer->outlined = !isFarLevel(parts[i].name);
        for (int bone : surface.bones) renderer->bones.push_back(made[size_t(bone)]);
        for (int material : surface.materials) renderer->materials.add(own[size_t(material)]);
    }

    addEffects(*this, made, own);
    // More than one part may have no parent. The others then lie beside the returned node, not
    // below it.
    return made.empty() ? nullptr : made[0];
}

Ref<Model> Model::standIn() {
    auto made = New<Model>();
    made->parts.push_back({"missing"});
    return made;
}

std::string Model::toFile() const {
    file::Writer out;
    out << uint32_t(parts.size());
    for (auto& p : parts) out << p.name << p.parent << p.position << p.rotation << p.scale << p.surface;
    out << uint32_t(materials.size());
    for (auto& material : materials) material->write(out);
    out << uint32_t(surfaces.size());
    for (auto& s : surfaces) {
        writeMesh(out, *s.mesh);
        out.list(s.bones).list(s.materials);
    }
    out << uint32_t(emitters.size());
    // The emitters are const here, so visit() hands out const fields; when reading, the same
    // function hands out ones that can be changed.
    for (auto& emitter : emitters) visit(emitter, [&](auto& field) { out << field; });
    out.list(ribbons);
    return out.finish(kBegin);
}

Ref<Model> Model::fromFile(std::string_view bytes, Bundle& others) {
    file::Reader in(bytes, kBegin);
    auto made = New<Model>();

    // The loop also ends at the first thing that doesn't fit, so a wrong count doesn't fill the
    // list with empty parts.
    for (uint32_t left = in.count(); left && in.good(); --left) {
        Part& p = made->parts.emplace_back();
        in >> p.name >> p.parent >> p.position >> p.rotation >> p.scale >> p.surface;
        // The part itself is in the list already, hence the - 1. The third part may have parent 0
        // or 1, and the first can only have -1.
        in.check(p.parent == -1 || within(p.parent, made->parts.size() - 1));  // a part before this one
    }

    for (uint32_t left = in.count(); left && in.good(); --left) made->materials.push_back(Material::read(in, others));
    for (uint32_t left = in.count(); left && in.good(); --left) readSurface(in, made->surfaces.emplace_back(), *made);
    // Has to wait until here, since the parts come before the surfaces in the file.
    for (auto& p : made->parts) in.check(p.surface == -1 || within(p.surface, made->surfaces.size()));

    for (uint32_t left = in.count(); left && in.good(); --left)
        visit(made->emitters.emplace_back(), [&](auto& field) { in >> field; });
    in.list(made->ribbons);

    // Unlike the surface of a part, neither index may be -1: addEffects() looks both up in every
    // case.
    auto fits = [&](auto& effect) {
        return within(effect.part, made->parts.size()) && within(effect.material, made->materials.size());
    };
    in.check(std::ranges::all_of(made->emitters, fits) && std::ranges::all_of(made->ribbons, fits));

    return in.whole() ? made : nullptr;
}

}  // namespace engine
