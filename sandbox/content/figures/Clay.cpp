#include "sandbox/content/figures/Clay.h"

namespace content {
namespace {

// The smaller of two distances, or less where they are nearly the same: there two lumps run into each other.
float meet(float a, float b, float blend) {
    float h = std::max(blend - std::fabs(a - b), 0.f) / std::max(blend, 1e-6f);
    return std::min(a, b) - h * h * blend / 4;
}

// ---- The distance from a place to the surface of a shape, negative inside

// For a ball with unlike radii it is exact on the surface only, and good enough near it.
float toBall(Vec3 p, Vec3 radii) {
    Vec3 q = {p.x / radii.x, p.y / radii.y, p.z / radii.z};  // the place in a space where the ball is round, with radius 1
    float far = q.length();
    if (far < 1e-4f) return -std::min({radii.x, radii.y, radii.z});  // in its middle

    // In that space, the surface is at 1. With each metre outwards, `far` grows by r.length() / far.
    Vec3 r = {q.x / radii.x, q.y / radii.y, q.z / radii.z};
    return far * (far - 1) / r.length();
}

float toLimb(Vec3 p, Vec3 a, Vec3 b, float ra, float rb) {
    Vec3 along = b - a;
    float share = std::clamp(dot(p - a, along) / dot(along, along), 0.f, 1.f);
    return (p - a - along * share).length() - (ra + (rb - ra) * share);
}

// `side` tells how far the place is outside the round wall, and `end` how far beyond the nearer of the two flat ends.
float toTube(Vec3 p, Vec3 a, Vec3 b, float ra, float rb) {
    Vec3 way = b - a;
    float length = way.length();
    float along = dot(p - a, way) / length;
    float side = (p - a - way * (along / length)).length() - (ra + (rb - ra) * std::clamp(along / length, 0.f, 1.f));
    float end = std::max(-along, along - length);

    // Inside, the nearer surface counts. Outside, both distances together lead to the surface.
    if (side < 0 && end < 0) return std::max(side, end);
    return Vec2{std::max(side, 0.f), std::max(end, 0.f)}.length();
}

// `edge` is the radius of its round edges: the distance is that to a smaller block with sharp ones, less the radius.
float toBlock(Vec3 p, Vec3 half, float edge) {
    Vec3 q = {std::fabs(p.x) - half.x + edge, std::fabs(p.y) - half.y + edge, std::fabs(p.z) - half.z + edge};
    Vec3 out = {std::max(q.x, 0.f), std::max(q.y, 0.f), std::max(q.z, 0.f)};
    return out.length() + std::min(std::max({q.x, q.y, q.z}), 0.f) - edge;
}

}  // namespace

// A flat limb is measured as a round one in a space that is stretched along z. The result is made smaller again, because a distance
// that is too long would leave holes.
float Clay::Lump::distance(Vec3 p) const {
    if (both) p.x = std::fabs(p.x);
    if (kind == Side) return -dot(p - a, b);
    if (kind == Limb || kind == Tube) {
        p.z = a.z + (p.z - a.z) / flat;
        float stretched = kind == Limb ? toLimb(p, a, b, ra, rb) : toTube(p, a, b, ra, rb);
        return stretched * std::min(flat, 1.f);
    }
    Vec3 q = turn.inverse() * (p - a);
    return kind == Ball ? toBall(q, b) : toBlock(q, b, ra);
}

float Clay::Lump::atLeast(Vec3 p) const {
    if (both) p.x = std::fabs(p.x);

    // The distance to a ball that holds the whole lump. A side has no end, and a limb that is deeper than wide would stick out.
    constexpr float kNoGuess = -1e3f;
    if (kind == Side || flat > 1) return kNoGuess;
    if (kind == Ball) return (p - a).length() - std::max({b.x, b.y, b.z});
    if (kind == Block) return (p - a).length() - b.length();
    return (p - (a + b) * .5f).length() - (b - a).length() / 2 - std::max(ra, rb);
}

Clay& Clay::on(int bone, float blend) {
    mBone = bone;
    mBlend = blend;
    return *this;
}

Clay& Clay::ball(Vec3 middle, Vec3 radii, Vec3 turn) {
    lumps.push_back({.kind = Lump::Ball, .bone = mBone, .a = middle, .b = radii, .blend = mBlend, .turn = Quat::euler(turn)});
    return *this;
}

Clay& Clay::limb(Vec3 a, float ra, Vec3 b, float rb, float flat) {
    lumps.push_back({.kind = Lump::Limb, .bone = mBone, .a = a, .b = b, .ra = ra, .rb = rb, .blend = mBlend, .flat = flat});
    return *this;
}

Clay& Clay::tube(Vec3 a, float ra, Vec3 b, float rb, float flat) {
    lumps.push_back({.kind = Lump::Tube, .bone = mBone, .a = a, .b = b, .ra = ra, .rb = rb, .blend = mBlend, .flat = flat});
    return *this;
}

Clay& Clay::block(Vec3 middle, Vec3 half, float edge, Vec3 turn) {
    lumps.push_back(
        {.kind = Lump::Block, .bone = mBone, .a = middle, .b = half, .ra = edge, .blend = mBlend, .turn = Quat::euler(turn)});
    return *this;
}

Clay& Clay::end(Vec3 place, Vec3 way) {
    lumps.push_back({.kind = Lump::Side, .effect = Lump::Carve, .bone = mBone, .a = place, .b = unit(way), .blend = mBlend});
    return *this;
}

Clay& Clay::carve() {
    lumps.back().effect = Lump::Carve;
    return *this;
}

Clay& Clay::keep() {
    lumps.back().effect = Lump::Keep;
    return *this;
}

Clay& Clay::onBothSides() {
    lumps.back().both = true;
    return *this;
}

Clay& Clay::add(const Clay& other, float thicker) {
    for (Lump lump : other.lumps) {
        if (lump.kind == Lump::Limb || lump.kind == Lump::Tube) {
            lump.ra += thicker;
            lump.rb += thicker;
        } else if (lump.kind != Lump::Side) lump.b = lump.b + Vec3(thicker, thicker, thicker);
        lumps.push_back(lump);
    }
    return *this;
}

float Clay::at(Vec3 p) const {
    float distance = 1e3f;  // far outside, as long as there is no lump
    for (auto& lump : lumps) {
        // A lump that is further away than this changes nothing here. One that is added must be nearer than the surface so far;
        // one that is carved out must be nearer than the place lies deep inside. `Keep` takes away everything outside its lump.
        float reach = lump.blend + (lump.effect == Lump::Add ? distance : -distance);
        if (lump.effect != Lump::Keep && lump.atLeast(p) > reach) continue;
        float toLump = lump.distance(p);

        // What is taken away is added to the outside, for which all distances change their sign.
        if (lump.effect == Lump::Add) distance = meet(distance, toLump, lump.blend);
        else distance = -meet(-distance, lump.effect == Lump::Carve ? toLump : -toLump, lump.blend);
    }
    return relief ? relief(p, distance) : distance;
}

// The direction in which the distance to the surface grows, seen from four places close by, the corners of a tetrahedron.
Vec3 Clay::normal(Vec3 p) const {
    Vec3 sum;
    for (Vec3 way : {Vec3(1, -1, -1), Vec3(-1, -1, 1), Vec3(-1, 1, -1), Vec3(1, 1, 1)}) sum = sum + way * at(p + way * 5e-4f);
    return unit(sum);
}

// Each step goes as far as the distance says. As that isn't exact, it takes up to three.
Vec3 Clay::surface(Vec3 p) const {
    for (int i = 0; i < 3; ++i) {
        float d = at(p);
        if (std::fabs(d) < 1e-4f) break;
        p = p - normal(p) * d;
    }
    return p;
}

float Clay::onBone(int bone, Vec3 p) const {
    float nearest = 1e3f;
    for (auto& lump : lumps)
        if (lump.bone == bone && lump.effect == Lump::Add && lump.atLeast(p) < nearest)
            nearest = std::min(nearest, lump.distance(p));
    return nearest;
}

// ---- Meshes

namespace {

// Turns clay into vertices and faces by dual contouring: a box is cut into cells. Each cell that the surface goes through gets a
// vertex, and each edge between cells that it crosses gets a face.
class Net {
public:
    Net(const Clay& clay, const Region& region) : mClay(clay), mRegion(region) {
        // One cell more than fit in whole, and one corner more than cells.
        Vec3 size = region.high - region.low;
        mCount[0] = int(size.x / region.cell) + 2;
        mCount[1] = int(size.y / region.cell) + 2;
        mCount[2] = int(size.z / region.cell) + 2;
        measure();

        for (int z = 0; z + 1 < mCount[2]; ++z)
            for (int y = 0; y + 1 < mCount[1]; ++y)
                for (int x = 0; x + 1 < mCount[0]; ++x) addVertex(x, y, z);
        for (int z = 1; z + 1 < mCount[2]; ++z)
            for (int y = 1; y + 1 < mCount[1]; ++y)
                for (int x = 1; x + 1 < mCount[0]; ++x) addFaces(x, y, z);

        relax();
    }
    std::vector<Vec3> places;
    std::vector<std::array<int, 4>> faces;
    std::vector<bool> sharp;  // for each place, whether the body has an edge there

private:
    int index(int x, int y, int z) const { return (z * mCount[1] + y) * mCount[0] + x; }
    Vec3 corner(int x, int y, int z) const { return mRegion.low + Vec3(float(x), float(y), float(z)) * mRegion.cell; }
    void measure();
    void addVertex(int x, int y, int z);
    void addFaces(int x, int y, int z);
    void relax();

    Vec3 vertexNear(Vec3 middle, const std::vector<Vec3>& crossings, bool& isSharp) const;

    const Clay& mClay;
    const Region& mRegion;
    int mCount[3];  // how many corners the cells have along x, y and z
    std::vector<float> mDistances;
    std::vector<int> mVertices;  // by cell
};

// Far from the surface, one distance tells of many corners.
void Net::measure() {
    constexpr int kBlock = 4;       // corners to a side
    constexpr float kReach = 1.1f;  // in blocks, from the middle: past the block's own corners, with some to spare
    mDistances.assign(size_t(mCount[0] * mCount[1] * mCount[2]), 0);
    mVertices.assign(mDistances.size(), -1);

    for (int z = 0; z < mCount[2]; z += kBlock)
        for (int y = 0; y < mCount[1]; y += kBlock)
            for (int x = 0; x < mCount[0]; x += kBlock) {
                float half = kBlock / 2.f;
                float distance = mClay.at(corner(x, y, z) + Vec3(half, half, half) * mRegion.cell);
                bool far = std::fabs(distance) > mRegion.cell * kBlock * kReach;  // the surface lies outside the whole block
                for (int k = z; k < std::min(z + kBlock, mCount[2]); ++k)
                    for (int j = y; j < std::min(y + kBlock, mCount[1]); ++j)
                        for (int i = x; i < std::min(x + kBlock, mCount[0]); ++i)
                            mDistances[size_t(index(i, j, k))] = far ? distance : mClay.at(corner(i, j, k));
            }
}

void Net::addVertex(int x, int y, int z) {
    Vec3 sum;
    std::vector<Vec3> crossings;
    auto addCrossing = [&](int a, int b) {  // on the edge between two corners of the cell, which have a bit for each axis
        int from[] = {x + (a & 1), y + (a >> 1 & 1), z + (a >> 2)};
        int to[] = {x + (b & 1), y + (b >> 1 & 1), z + (b >> 2)};
        float da = mDistances[size_t(index(from[0], from[1], from[2]))];
        float db = mDistances[size_t(index(to[0], to[1], to[2]))];
        if ((da < 0) == (db < 0)) return;
        Vec3 p = corner(from[0], from[1], from[2]);
        Vec3 q = corner(to[0], to[1], to[2]);
        crossings.push_back(p + (q - p) * (da / (da - db)));
        sum = sum + crossings.back();
    };

    // The cell's twelve edges, each from its lower end.
    for (int a = 0; a < 8; ++a)
        for (int axis = 1; axis < 8; axis *= 2)
            if (!(a & axis)) addCrossing(a, a | axis);
    if (crossings.empty()) return;

    bool isSharp = false;
    mVertices[size_t(index(x, y, z))] = int(places.size());
    places.push_back(vertexNear(sum * (1 / float(crossings.size())), crossings, isSharp));
    sharp.push_back(isSharp);
}

// The vertex of a cell. If the body has an edge there, it lies where the planes meet that touch the surface at the crossings. If
// the body is smooth there, it is the nearest place on the surface.
Vec3 Net::vertexNear(Vec3 middle, const std::vector<Vec3>& crossings, bool& isSharp) const {
    constexpr float kCalm = .08f;  // pulls towards the middle, or planes that are nearly parallel would meet far away
    Matrix planes = {{kCalm, 0, 0}, {0, kCalm, 0}, {0, 0, kCalm}, {}};
    Vec3 pull;
    Vec3 smooth = mClay.surface(middle);
    Vec3 middleNormal = mClay.normal(smooth);

    // The cosines between the normal in the middle and those at the crossings: of the most alike, and of the least.
    float like = -1, unlike = 1;

    // Sums for the place with the least squares of the distances to all planes.
    for (Vec3 p : crossings) {
        Vec3 n = mClay.normal(p);
        like = std::max(like, dot(n, middleNormal));
        unlike = std::min(unlike, dot(n, middleNormal));
        planes.x = planes.x + n * n.x;
        planes.y = planes.y + n * n.y;
        planes.z = planes.z + n * n.z;
        pull = pull + n * dot(n, p - middle);
    }

    isSharp = like - unlike > .4f;  // on a round body, all normals differ as much from the one in the middle
    Vec3 moved = planes.inverse().direction(pull);
    return isSharp && moved.length() < mRegion.cell ? middle + moved : smooth;
}

// Three edges begin at a corner, one along each axis. Where the surface crosses one, the four cells around it share a face.
void Net::addFaces(int x, int y, int z) {
    bool inside = mDistances[size_t(index(x, y, z))] < 0;
    auto addFace = [&](int otherEnd, int a, int b, int c, int d) {
        if (inside == (mDistances[size_t(otherEnd)] < 0)) return;
        std::array<int, 4> made = {mVertices[size_t(a)], mVertices[size_t(b)], mVertices[size_t(c)], mVertices[size_t(d)]};
        if (inside) std::swap(made[1], made[3]);  // so that it looks outwards
        faces.push_back(made);
    };
    addFace(index(x + 1, y, z), index(x, y - 1, z - 1), index(x, y - 1, z), index(x, y, z), index(x, y, z - 1));
    addFace(index(x, y + 1, z), index(x - 1, y, z - 1), index(x, y, z - 1), index(x, y, z), index(x - 1, y, z));
    addFace(index(x, y, z + 1), index(x - 1, y - 1, z), index(x - 1, y, z), index(x, y, z), index(x, y - 1, z));
}

// Spreads the vertices evenly over the surface: each moves half the way to the middle of its neighbours.
void Net::relax() {
    for (int round = 0; round < 2; ++round) {
        std::vector<Vec3> sums(places.size());
        std::vector<float> counts(places.size());

        for (auto& f : faces)
            for (size_t i = 0; i < 4; ++i) {
                size_t a = size_t(f[i]);
                size_t b = size_t(f[(i + 1) % 4]);
                sums[a] = sums[a] + places[b];
                sums[b] = sums[b] + places[a];
                ++counts[a];
                ++counts[b];
            }

        for (size_t i = 0; i < places.size(); ++i) {
            bool moves = counts[i] > 0 && !sharp[i];
            if (!moves) continue;
            Vec3 middle = sums[i] * (1 / counts[i]);
            places[i] = mClay.surface(places[i] + (middle - places[i]) * .5f);
        }
    }
}

// How much light gets to a place: less, the nearer it has other surfaces before it.
float openness(const Clay& around, Vec3 place, Vec3 normal) {
    float hidden = 0, share = .5f;  // what is near hides more
    for (float far : {.015f, .04f, .09f, .17f}) {
        float room = around.at(place + normal * far);  // `far` if there is nothing else nearby
        hidden += std::max(0.f, far - room) / far * share;
        share *= .75f;
    }
    return std::clamp(1 - hidden, .15f, 1.f);
}

// Says which bones move a vertex, and how much each: the nearer, the more.
void weigh(engine::Mesh::Vertex& v, const Clay& bones, float softness) {
    // The four nearest bones, with their distances.
    std::vector<std::pair<float, int>> all;
    for (auto& lump : bones.lumps)
        if (std::none_of(all.begin(), all.end(), [&](auto& one) { return one.second == lump.bone; }))
            all.emplace_back(bones.onBone(lump.bone, v.place), lump.bone);
    std::sort(all.begin(), all.end());
    all.resize(std::min<size_t>(all.size(), 4));

    auto pull = [&](float distance) { return std::exp((all[0].first - distance) / softness); };  // 1 for the nearest bone
    float sum = 0;
    for (auto& [distance, bone] : all) sum += pull(distance);

    // The weights are whole numbers that make 255 together. What rounding leaves over goes to the nearest bone, which comes last.
    int left = 255;
    for (size_t i = all.size(); i-- > 0;) {
        int weight = i ? int(std::lround(pull(all[i].first) / sum * 255)) : left;
        v.bones[i] = uint8_t(all[i].second);
        v.weights[i] = uint8_t(weight);
        left -= weight;
    }
}

}  // namespace

uint32_t Sculptor::addVertex(Vec3 place, Vec3 normal, Vec2 uv, const Dress& dress) {
    engine::Mesh::Vertex v{place, normal, uv};
    if (dress.around) v.light = openness(*dress.around, place, normal);
    if (dress.bones) weigh(v, *dress.bones, dress.softness);
    mMesh.vertices.push_back(v);
    return uint32_t(mMesh.vertices.size() - 1);
}

void Sculptor::cover(const Clay& clay, const Region& region, const Dress& dress) {
    constexpr float kSurelyHidden = .003f;  // metres: the mesh of what hides a place lies a little deeper than its clay
    Net net(clay, region);
    std::vector<std::vector<int>> made(net.places.size());  // the vertices that a place has already, one for each piece; or -1

    auto isHidden = [&](int corner) { return dress.hiddenIn && dress.hiddenIn->at(net.places[size_t(corner)]) < -kSurelyHidden; };

    auto& to = mFaces[size_t(dress.part)];
    for (auto& face : net.faces) {
        if (std::ranges::all_of(face, isHidden)) continue;

        Vec3 middle;
        for (int i : face) middle = middle + net.places[size_t(i)] * .25f;
        auto diagonal = [&](size_t a, size_t b) { return net.places[size_t(face[b])] - net.places[size_t(face[a])]; };
        Vec3 normal = unit(cross(diagonal(0, 2), diagonal(1, 3)));
        int piece = dress.piece ? dress.piece(middle, normal) : 0;
        if (piece < 0) continue;

        uint32_t corners[4];
        for (size_t i = 0; i < 4; ++i) {
            auto index = size_t(face[i]);
            Vec3 place = net.places[index];
            auto addCorner = [&](Vec3 normalFrom) {
                return int(addVertex(place, clay.normal(normalFrom), dress.uv ? dress.uv(place, piece) : Vec2(), dress));
            };

            // On an edge, each face has corners of its own, with normals from further inside the face.
            if (net.sharp[index]) {
                corners[i] = uint32_t(addCorner(place + (middle - place) * .4f));
                continue;
            }

            // Elsewhere the faces share their corners.
            made[index].resize(std::max(made[index].size(), size_t(piece) + 1), -1);
            int& known = made[index][size_t(piece)];
            if (known < 0) known = addCorner(place);
            corners[i] = uint32_t(known);
        }

        // Two triangles, which meet along the shorter diagonal.
        bool isFirstShorter = diagonal(0, 2).length() < diagonal(1, 3).length();
        if (isFirstShorter) to.insert(to.end(), {corners[0], corners[1], corners[2], corners[0], corners[2], corners[3]});
        else to.insert(to.end(), {corners[0], corners[1], corners[3], corners[1], corners[2], corners[3]});
    }
}

void Sculptor::sheet(
    int columns, int rows, const std::function<Vec3(float, float)>& place, const Dress& dress, const Hang& hang) {
    auto first = uint32_t(mMesh.vertices.size());
    constexpr float kBeside = .01f;  // a normal is found from the places this far to each side
    for (int r = 0; r <= rows; ++r)
        for (int c = 0; c <= columns; ++c) {
            float u = float(c) / float(columns);
            float v = float(r) / float(rows);

            // A sheet may end in a point, where only places beside it tell how it lies.
            float x = std::clamp(u, .05f, .95f);
            float y = std::clamp(v, .05f, .95f);
            Vec3 across = place(x + kBeside, y) - place(x - kBeside, y);
            Vec3 up = place(x, y + kBeside) - place(x, y - kBeside);
            Vec3 normal = unit(cross(up, across));
            addVertex(place(u, v), normal, dress.uv ? dress.uv({u, v, 0}, 0) : Vec2{u, v}, dress);
            if (hang) hang(mMesh.vertices.back(), u, v);
        }

    auto& to = mFaces[size_t(dress.part)];
    for (int r = 0; r < rows; ++r)
        for (int c = 0; c < columns; ++c) {
            uint32_t a = first + uint32_t(r * (columns + 1) + c);
            uint32_t b = a + uint32_t(columns) + 1;
            to.insert(to.end(), {a, b, b + 1, a, b + 1, a + 1});
        }
}

void Sculptor::finish() {
    for (auto& part : mFaces) {
        mMesh.parts.push_back({int(mMesh.indices.size()), int(part.size())});
        mMesh.indices.insert(mMesh.indices.end(), part.begin(), part.end());
    }
}

}  // namespace content
