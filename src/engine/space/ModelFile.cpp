// The file form of models: numbers and texts one after the other, each count before what it counts.
#include "engine/space/Model.h"

#include <cstring>

namespace engine {
namespace {

// fromFile() compares the whole text, so a file with another number is refused before anything
// else is read.
constexpr std::string_view kBegin = "palvo model 1\n";
constexpr uint32_t kMost = 1'000'000;

class Writer {
public:
    // Starts with the mark, so that toFile() can return the bytes as they are.
    std::string bytes{kBegin};

    // Copies the value as it lies in memory. The size and layout of each type written this way,
    // such as the vertices, is therefore part of the file form, and changing a field makes
    // existing files unreadable.
    template <class T>
        requires std::is_trivially_copyable_v<T>
    Writer& operator<<(const T& value) {
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
        return *this;
    }
    // The length goes first, as four bytes, so "arm" takes seven bytes in all.
    Writer& operator<<(const String& text) {
        *this << uint32_t(text.size());
        bytes += text.view();
        return *this;
    }
    template <class T>
    void list(const std::vector<T>& all) {
        *this << uint32_t(all.size());
        for (auto& one : all) *this << one;
    }
};

// After the first thing that doesn't fit, everything reads as nothing.
class Reader {
public:
    // Keeps only a view, so the bytes must live as long as the reader.
    explicit Reader(std::string_view bytes) : mRest(bytes) {}
    bool good() const { return mGood; }
    bool whole() const { return mGood && mRest.empty(); }
    // Can only turn good into bad: a later check that succeeds doesn't make up for an earlier
    // failure.
    void check(bool fits) { mGood &= fits; }

    template <class T>
        requires std::is_trivially_copyable_v<T>
    Reader& operator>>(T& value) {
        // take() runs first and may clear mGood, which is tested after it. On failure the value
        // stays as it was, so callers that use it regardless must set it beforehand, as count()
        // does.
        if (std::string_view part = take(sizeof value); mGood) std::memcpy(static_cast<void*>(&value), part.data(), sizeof value);
        return *this;
    }
    Reader& operator>>(String& text) {
        uint32_t size = 0;
        *this >> size;
        text = take(size);
        return *this;
    }
    template <class T>
    Reader& list(std::vector<T>& all) {
        // Adds to what the list holds already. When an element fails, it stays in the list as it
        // was made, and the loop ends.
        for (uint32_t left = count(); left && mGood; --left) *this >> all.emplace_back();
        return *this;
    }
    // No more than the bytes that are left.
    uint32_t count() {
        // Each element takes at least one byte, so a count above the number of bytes left can't be
        // right. With 100 bytes left, a count of 500 gives 0 and marks the reader as failed,
        // before anything is allocated for it.
        uint32_t size = 0;
        *this >> size;
        check(size <= kMost && size <= mRest.size());
        return mGood ? size : 0;
    }

private:
    // Returns a view into the bytes and moves past them. When too few are left it takes nothing.
    std::string_view take(size_t size) {
        check(size <= mRest.size());
        if (!mGood) return "";
        std::string_view part = mRest.substr(0, size);
        mRest.remove_prefix(size);
        return part;
    }
    std::string_view mRest;
    bool mGood = true;
};

bool within(int index, size_t count) { return index >= 0 && size_t(index) < count; }

// `parts` is the number of parts in the model, which must all have been read by then.
void readSurface(Reader& in, Model::Surface& surface, size_t parts) {
    auto mesh = New<Mesh>();
    in >> mesh->name;
    in.list(mesh->vertices).list(mesh->indices).list(mesh->parts).list(mesh->binds).list(surface.bones).list(surface.materials);
    // Whatever later walks the mesh can rely on these checks: each index names a vertex, and each
    // part of the mesh is a range within the indices.
    for (uint32_t index : mesh->indices) in.check(index < mesh->vertices.size());
    for (auto& part : mesh->parts)
        in.check(part.first >= 0 && part.count >= 0 && size_t(part.first) + size_t(part.count) <= mesh->indices.size());
    for (int bone : surface.bones) in.check(within(bone, parts));
    in.check(surface.bones.size() == mesh->binds.size() && surface.bones.size() <= Mesh::kMostBones);
    // Only a mesh with bones has its vertices checked, against the surface's own list of bones and
    // not against the parts.
    if (!surface.bones.empty())
        for (auto& vertex : mesh->vertices)
            for (uint8_t bone : vertex.bones) in.check(bone < surface.bones.size());
    surface.mesh = mesh;
}

Ref<Motion> readMotion(Reader& in) {
    auto motion = New<Motion>();
    in >> motion->name >> motion->length >> motion->loops;
    for (uint32_t left = in.count(); left && in.good(); --left) {
        auto& track = motion->tracks.emplace_back();
        in >> track.bone;
        in.list(track.keys);
        // Motion::Track::at() needs at least one key, since it falls back on the last.
        in.check(!track.keys.empty());
    }
    return motion;
}

}  // namespace

std::string Model::toFile() const {
    Writer out;
    out << uint32_t(parts.size());
    for (auto& p : parts) out << p.name << p.parent << p.position << p.rotation << p.scale << p.mesh;
    out << uint32_t(surfaces.size());
    for (auto& s : surfaces) {
        out << s.mesh->name;
        out.list(s.mesh->vertices);
        out.list(s.mesh->indices);
        out.list(s.mesh->parts);
        out.list(s.mesh->binds);
        out.list(s.bones);
        out.list(s.materials);
    }
    out << uint32_t(motions.size());
    for (auto& m : motions) {
        // The number of tracks is written by hand, as a track holds a text and a list and so can't
        // be copied as plain bytes.
        out << m->name << m->length << m->loops << uint32_t(m->tracks.size());
        for (auto& track : m->tracks) {
            out << track.bone;
            out.list(track.keys);
        }
    }
    return out.bytes;
}

Ref<Model> Model::fromFile(std::string_view bytes) {
    if (!bytes.starts_with(kBegin)) return nullptr;
    Reader in(bytes.substr(kBegin.size()));
    auto made = New<Model>();
    for (uint32_t left = in.count(); left && in.good(); --left) {
        Part& p = made->parts.emplace_back();
        in >> p.name >> p.parent >> p.position >> p.rotation >> p.scale >> p.mesh;
        // The part was added just before, so its own index is size() - 1, and only lower ones will
        // do as its parent.
        in.check(p.parent == -1 || within(p.parent, made->parts.size() - 1));
    }
    for (uint32_t left = in.count(); left && in.good(); --left) readSurface(in, made->surfaces.emplace_back(), made->parts.size());
    for (uint32_t left = in.count(); left && in.good(); --left) made->motions.push_back(readMotion(in));
    // Parts come before surfaces in the file, so this can't be checked while they are read.
    for (auto& p : made->parts) in.check(p.mesh == -1 || within(p.mesh, made->surfaces.size()));
    // Bytes left over at the end also count as a failure.
    return in.whole() ? made : nullptr;
}

}  // namespace engine
