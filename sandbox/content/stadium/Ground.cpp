// What lies inside the stands: grass, lines, goals, boards, benches and flags.
#include "matchcore/Pitch.h"
#include "sandbox/content/stadium/Stadium.h"

using engine::Mesh;
using namespace Pitch;

namespace content::stadium {
namespace {

constexpr float kStripe = PALVO_PITCH_Z / 8;             // metres; the length of a mown stripe
constexpr float kGrassX = 20, kGrassZ = kStripe * 9.5f;  // metres from the middle of the pitch to where the grass ends
constexpr float kGrassTile = 3.5f;                       // metres that its picture covers
constexpr float kHalfLine = .05f;                        // metres; half the width of a line
constexpr float kLineHeight = .006f;                     // metres above the grass, so that the two don't flicker
constexpr float kPost = .06f;                            // metres; half as thick as a goalpost
constexpr float kNetMesh = .15f;                         // metres between two cords of a net
constexpr float kBoardHeight = .9f, kBoardLength = kBoardHeight * 8;  // shaped like the pictures of sponsors
constexpr Color kWhite = Color::hex(0xFAFBF8);

// A line is the middle of a strip that is so many times as wide. From afar, the line's soft edges need that room.
constexpr float kStripWidth = 7;

// By these names the game finds what it moves or changes.
constexpr const char *kPitchName = "bg_cmn_pitch_00", *kGrassName = "grass", *kBoardsName = "bg_cmn_billboard_xx";
constexpr const char* kNetNames[] = {"goalnet_00", "goalnet_01"};

// How bright the ground is; 1 is full sun. By day the main stand's roof shades a strip of the pitch; by night the lamps leave the
// edges darker.
float daylight(const Site& site, float x, float z) {
    if (site.night) return 1.04f - .3f * ramp(.45f, 1.5f, Vec2{x / kGrassX, z / kGrassZ}.length());

    // The shade reaches from the stand, which lies at -x, to this x. A second tier throws a wider one.
    float edge = site.grade.upper & Main ? -10 : -14;
    float shade = .24f * (1 - ramp(edge - 1, edge, x));
    bool isCornerOpen = !(site.grade.roofed & Corners);
    if (isCornerOpen) shade *= 1 - ramp(24, 27, z);  // near the corner at +z, the sun comes in beside the roof
    return 1 - shade;
}

Color grassColor(const Site& site, float x, float z, bool lightStripe, bool lightColumn) {
    Color color = Color::hex(lightStripe ? 0x6DBB50 : 0x59A746);
    bool isMownBothWays = site.stage >= 5;  // as only the large stadiums are
    if (isMownBothWays && lightColumn) color = light(color, .03f);

    // The grass is worn round a point that lies a metre before each goal: wider than deep, and less so in a better stadium.
    Vec2 fromMiddle = {x * .7f, std::abs(z) - PALVO_PITCH_Z + 1};
    float worn = 1 - ramp(.5f, 3.5f, fromMiddle.length());
    color = mixed(color, Color::hex(0xA2A85E), worn * (.5f - float(site.stage) * .03f));

    // Large, faint patches, so that the grass doesn't look printed.
    float patches = 1 + .018f * std::sin(x * .61f + z * .33f) * std::sin(z * .47f - x * .21f + 1);

    // Shade takes most of the red and least of the blue. The lamps are bluer than the sun.
    float bright = daylight(site, x, z) * patches;
    float red = site.night ? .9f : 1;
    float blue = site.night ? 1.06f : 1;
    return color * Color{bright * bright * red, bright, std::sqrt(bright) * blue, 1};
}

void addGrass(const Site& site, Mesh& to) {
    constexpr float kRounding = .1f;  // without it, what is lost in many steps could add one more row
    constexpr float kColumn = 4;      // metres; the width of a stripe that is mown along the pitch
    for (float z = -kGrassZ; z < kGrassZ - kRounding; z += kStripe / 2)
        for (float x = -kGrassX; x < kGrassX; x += 1) {
            // A piece is half a stripe long, and its middle tells to which stripe it belongs.
            float middle = z + kStripe / 4;
            bool lightStripe = int(std::floor(middle / kStripe)) & 1;
            bool lightColumn = int(std::floor(x / kColumn)) & 1;
            auto corner = [&](float atX, float atZ) {
                return Mesh::Vertex{{atX, 0, atZ}, {0, 1, 0}, Vec2{atX, atZ} * (1 / kGrassTile)}.paint(
                    grassColor(site, atX, atZ, lightStripe, lightColumn));
            };
            to.addQuad(corner(x, z), corner(x, z + kStripe / 2), corner(x + 1, z + kStripe / 2), corner(x + 1, z));
        }
}

struct Chalk {
    const Site& site;
    Mesh& to;

    // A piece of a line from a to b; `aSide` and `bSide` point across it. The strip is `width` times as wide as the line. Across
    // it, the picture runs from -width to width, and the shader paints only what lies between -1 and 1.
    void strip(Vec2 a, Vec2 aSide, Vec2 b, Vec2 bSide, float width = kStripWidth) {
        auto corner = [&](Vec2 at, Vec2 side, float sign) {
            Vec2 p = at + side * (kHalfLine * width * sign);
            float shade = std::max(0.f, 1 - daylight(site, at.x, at.y));
            Color chalk = dark(Color{1, 1, .98f, .92f}, shade * .8f);
            return Mesh::Vertex{{p.x, kLineHeight, p.y}, {0, 1, 0}, {width * sign, 0}}.paint(chalk);
        };
        to.addQuad(corner(a, aSide, -1), corner(b, bSide, -1), corner(b, bSide, 1), corner(a, aSide, 1));
    }
    void line(Vec2 a, Vec2 b) {
        float length = (b - a).length();
        Vec2 along = (b - a) * (1 / length);
        Vec2 side = {along.y, -along.x};
        int pieces = int(length / 3) + 1;  // each is as bright as the ground at its ends

        // Each end reaches half a line's width further, so that lines close at the corners.
        auto at = [&](int i) { return a + along * ((length + 2 * kHalfLine) * float(i) / float(pieces) - kHalfLine); };
        for (int i = 0; i < pieces; ++i) strip(at(i), side, at(i + 1), side);
    }
    // The angles are degrees from +z towards +x.
    void arc(Vec2 middle, float radius, float from, float until) {
        float pieceAngle = radius > 1 ? 6 : 20;
        int pieces = int((until - from) / pieceAngle);
        auto way = [&](int i) {
            float degrees = from + (until - from) * float(i) / float(pieces);
            float angle = degrees / engine::kDegreesPerRadian;
            return Vec2{std::sin(angle), std::cos(angle)};
        };
        // On a small arc, the strip must not reach over the middle.
        for (int i = 0; i < pieces; ++i)
            strip(middle + way(i) * radius, way(i), middle + way(i + 1) * radius, way(i + 1),
                std::min(kStripWidth, radius / kHalfLine));
    }
    // A penalty area or a goal area: x to both sides, and from z to the goal line. `end` is the pitch's half, -1 or 1.
    void box(float x, float z, float end) {
        line({-x, z * end}, {x, z * end});
        for (float side : {-x, x}) line({side, z * end}, {side, PALVO_PITCH_Z * end});
    }
    // Two rings, so close that they fill the spot.
    void spot(float z) {
        for (float radius : {.05f, .09f}) arc({0, z}, radius, 0, 360);
    }
    void all() {
        constexpr float kCorner = .6f;
        for (float x : {-PALVO_PITCH_X, PALVO_PITCH_X}) line({x, -PALVO_PITCH_Z}, {x, PALVO_PITCH_Z});
        for (float z : {-PALVO_PITCH_Z, 0.f, PALVO_PITCH_Z}) line({-PALVO_PITCH_X, z}, {PALVO_PITCH_X, z});
        arc({0, 0}, kCircleRadius, 0, 360);
        spot(0);

        // Of the circle round the spot, only the arc outside the penalty area is drawn. This is half of it, in degrees.
        float halfArc = std::acos((PALVO_PENALTY_SPOT_Z - PALVO_PENALTY_AREA_Z) / kCircleRadius) * engine::kDegreesPerRadian;
        for (float end : {-1.f, 1.f}) {
            box(PALVO_PENALTY_AREA_X, PALVO_PENALTY_AREA_Z, end);
            box(PALVO_GOAL_AREA_X, PALVO_GOAL_AREA_Z, end);
            spot(PALVO_PENALTY_SPOT_Z * end);
            float inwards = end > 0 ? 180 : 0;
            arc({0, PALVO_PENALTY_SPOT_Z * end}, kCircleRadius, inwards - halfArc, inwards + halfArc);
            for (float side : {-1.f, 1.f}) {
                float from = side * end > 0 ? inwards : inwards - 90;  // the quarter that lies on the pitch
                arc({PALVO_PITCH_X * side, PALVO_PITCH_Z * end}, kCorner, from, from + 90);
            }
        }
    }
};

// A sheet of net. `place` says where a point lies, by its shares of the way across and down. The last value of a point says
// whether it swings: the edges are tied to the frame.
void addNetting(Mesh& to, int columns, int rows, Vec2 size, auto place) {
    auto first = uint32_t(to.vertices.size());
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column) {
            Vec2 share = {float(column) / float(columns), float(row) / float(rows)};
            bool tied = row == 0 || row == rows || column == 0 || column == columns;
            to.vertices.push_back({place(share.x, share.y), {}, share * size * (1 / kNetMesh), tied ? 0.f : 1.f});
            if (row == rows || column == columns) continue;

            // The square between this point and its neighbours: a and a + 1 in this row, b and b + 1 in the next.
            uint32_t a = first + uint32_t(row * (columns + 1) + column);
            uint32_t b = a + uint32_t(columns) + 1;
            to.indices.insert(to.indices.end(), {a, b, b + 1, a, b + 1, a + 1});
        }
    to.parts = {{0, int(to.indices.size())}};
}

void addGoal(Site& site, Mesh& solid, const Ref<engine::Texture>& picture, float end) {
    // The middle of a post, and of the bar.
    constexpr float postX = PALVO_GOAL_MOUTH_X + kPost, barY = PALVO_GOAL_MOUTH_Y + kPost, deep = PALVO_GOAL_MOUTH_Z;
    float front = PALVO_PITCH_Z * end;
    float back = front + deep * end;

    // The frame. Behind the net, a cord on each side holds it up from a stake.
    float stake = back + .6f * end;
    constexpr int kRound = 8, kCord = 3;  // how many sides a pole has
    addPole(solid, {-postX - kPost, barY, front}, {postX + kPost, barY, front}, kPost, kWhite, kRound);
    addPole(solid, {-postX, .02f, back}, {postX, .02f, back}, .025f, dark(kWhite, .2f));
    for (float side : {-postX, postX}) {
        addPole(solid, {side, 0, front}, {side, barY, front}, kPost, kWhite, kRound);
        addPole(solid, {side, .02f, front}, {side, .02f, back}, .025f, dark(kWhite, .2f));
        addPole(solid, {side, 0, stake}, {side, barY + .25f, stake}, .03f, Color::hex(0x4A5260));
        addPole(solid, {side, barY + .22f, stake}, {side, barY, back}, .012f, kWhite, kCord);
    }

    // The net: round the sides and the back, then its top, which sags.
    auto material = materialOf("unlit", picture);
    material->transparent = true;
    Mesh& net = site.addMesh(kNetNames[end > 0 ? 1 : 0], material);
    constexpr float kAround = 2 * (postX + deep);  // metres along both sides and the back
    addNetting(net, 24, 8, {kAround, barY}, [=](float u, float v) {
        // `across` is -1 at one post and 1 at the other; `depth` is 0 at the posts and 1 at the back.
        auto at = [&](float across, float depth) { return Vec3(postX * across, v * barY, front + deep * end * depth); };

        // From post to post the way is 6 long: 1 along a side, 4 along the back, and 1 along the other side.
        float way = u * 6;
        if (way < 1) return at(-1, way);
        if (way > 5) return at(1, 6 - way);
        return at((way - 3) / 2, 1);
    });
    addNetting(net, 16, 4, {2 * postX, deep}, [=](float u, float v) {
        float sag = 2 * u * (1 - u) * v * (1 - v);
        return Vec3(postX * (u * 2 - 1), barY - sag, front + deep * end * v);
    });

    // The net's first child is where the game measures from: the net moves when the ball comes near it.
    int netPart = int(site.model.parts.size()) - 1;
    int point = site.addNode("point", netPart);
    site.model.parts[size_t(point)].position = {0, barY / 2, (front + back) / 2};
}

// Whole boards from one point to the other, seen from both sides. The mesh has two parts, each with a picture of its own, and the
// boards take turns between them, so that neighbours differ. This adds those of one part, 0 or 1.
void addBoards(Mesh& to, Mesh& solid, Vec3 from, Vec3 until, int part) {
    int count = std::max(1, int(std::lround((until - from).length() / kBoardLength)));
    Vec3 step = (until - from) * (1 / float(count));
    Vec3 out = cross(unit(step), {0, 1, 0}) * .14f;  // as far as a board is thick
    Vec3 up = {0, kBoardHeight, 0};

    for (int i = part; i < count; i += 2) {
        // All boards of the picture are shown before one comes again. Behind the goals, another one is the first than at the
        // sides.
        constexpr int kOrder[kBoards] = {0, 3, 2, 1};
        bool isBehindGoal = step.x != 0;
        int first = isBehindGoal ? 2 : 0;
        int shown = i / 2;  // how many boards of this part come before this one
        int board = kOrder[(first + shown) % kBoards];

        auto face = [&](Vec3 left, Vec3 right, float light) {
            auto corner = [&](Vec3 place, float u, float v) {
                return Mesh::Vertex{place, {}, onBoards(board, {u, v})}.paint({light, light, light, 1});
            };
            to.addQuad(corner(left, 0, 0), corner(left + up, 0, 1), corner(right + up, 1, 1), corner(right, 1, 0));
        };

        Vec3 a = from + step * float(i);
        Vec3 b = a + step;
        face(a, b, 1);
        face(b + out, a + out, .8f);
        Color rim = Color::hex(0x1D222B);
        addFace(solid, a + up, a + up + out, b + up + out, b + up, rim, rim);
    }
}

void addBoardRing(Site& site, Mesh& solid) {
    constexpr float x = kStadiumX + kBallRadius, z = kStadiumZ + kBallRadius;  // where a ball bounces off
    constexpr float kGap = 8.5f;                                               // metres that tunnel and benches need
    auto material = materialOf("Palvo/Billboard");
    material->twoSided = false;
    Mesh& boards = site.addMesh(kBoardsName, material);

    // The mesh's second part has a material of its own, for another picture.
    site.model.materials.push_back(material->Copy());
    site.model.surfaces.back().materials.push_back(int(site.model.materials.size()) - 1);

    // Once round the pitch. The main stand's side, at -x, has two runs with the gap between them.
    const std::pair<Vec3, Vec3> runs[] = {{{-x, 0, z}, {x, 0, z}}, {{x, 0, z}, {x, 0, -z}}, {{x, 0, -z}, {-x, 0, -z}},
        {{-x, 0, -z}, {-x, 0, -kGap}}, {{-x, 0, kGap}, {-x, 0, z}}};
    for (int part : {0, 1}) {
        boards.parts.push_back({.first = int(boards.indices.size())});  // begins a part, to which addQuad() adds from now on
        for (auto [from, until] : runs) addBoards(boards, solid, from, until, part);
    }
}

void addBench(const Site& site, Mesh& to, float z) {
    constexpr float x = -22.6f, kHalf = 2.4f;
    Color frame = site.lit(Color::hex(0x39414E));
    Color glass = site.lit(Color::hex(0xA9C4D4));

    // The wall behind it, and a glass roof in two pieces on posts.
    addBox(to, {x - .1f, 0, z - kHalf}, {x, 1.5f, z + kHalf}, frame);
    addFace(to, {x, 1.5f, z - kHalf}, {x + .5f, 2, z - kHalf}, {x + .5f, 2, z + kHalf}, {x, 1.5f, z + kHalf}, dark(glass), glass);
    addFace(to, {x + .5f, 2, z - kHalf}, {x + 1.4f, 2.05f, z - kHalf}, {x + 1.4f, 2.05f, z + kHalf}, {x + .5f, 2, z + kHalf},
        glass, light(glass));
    constexpr int kPostSides = 4;
    for (float side : {z - kHalf, z + kHalf})
        addPole(to, {x + 1.35f, 0, side}, {x + 1.35f, 2.05f, side}, .04f, frame, kPostSides);

    // Seats with their backs.
    Color seatColor = site.lit(Color::hex(site.grade.trim), 1.2f);
    for (float seat = z - kHalf + .15f; seat < z + kHalf - .5f; seat += .66f) {
        addBox(to, {x, .3f, seat}, {x + .65f, .48f, seat + .54f}, seatColor);
        addBox(to, {x, .48f, seat}, {x + .16f, 1.15f, seat + .54f}, seatColor);
    }
}

void addSurroundings(const Site& site, Mesh& to) {
    Color apron = site.lit(Color::hex(site.grade.apron));
    Color edge = dark(apron, .3f);
    Color trim = site.lit(Color::hex(site.grade.trim));
    constexpr float x = kWallX + .2f, z = kWallZ + .2f;

    // On each side: what lies round the grass, a bench, a wall of the tunnel, and two corner flags.
    for (float s : {-1.f, 1.f}) {
        addFace(to, {kGrassX * s, 0, -kGrassZ}, {x * s, 0, -z}, {x * s, 0, z}, {kGrassX * s, 0, kGrassZ}, apron, edge);
        addFace(to, {-kGrassX, 0, kGrassZ * s}, {-x, 0, z * s}, {x, 0, z * s}, {kGrassX, 0, kGrassZ * s}, apron, edge);
        addBench(site, to, 5.4f * s);
        addBox(to, {-kWallX, 0, 1.5f * s - .12f}, {-22, 2.5f, 1.5f * s + .12f}, trim);
        for (float end : {-PALVO_PITCH_Z, PALVO_PITCH_Z}) {
            Vec3 top = {PALVO_PITCH_X * s, 1.5f, end};
            addPole(to, {top.x, 0, end}, top, .022f, kWhite);
            addFace(to, top, top + Vec3(.4f, -.05f, .15f), top + Vec3(.38f, -.34f, .17f), top - Vec3(0, .3f, 0),
                Color::hex(0xFFD83A), Color::hex(0xF08A24));
        }
    }

    // The tunnel's roof and its dark inside.
    addBox(to, {-kWallX, 2.5f, -1.7f}, {-21.9f, 2.75f, 1.7f}, light(trim, .2f));
    addBox(to, {-kWallX, 0, -1.4f}, {-kWallX + .3f, 2.5f, 1.4f}, Color::hex(0x0B0D12));
}

}  // namespace

void buildGround(Site& site, const Ref<engine::Texture>& grass, const Ref<engine::Texture>& net) {
    int pitch = site.addNode(kPitchName);
    addGrass(site, site.addMesh(kGrassName, materialOf("Palvo/Grass", grass), pitch));

    auto chalk = materialOf("Palvo/Marking");
    chalk->transparent = true;
    chalk->order = -2;  // below the players' shadows
    Chalk{site, site.addMesh("lines", chalk, pitch)}.all();

    Mesh& solid = site.addMesh("equipment", materialOf("Palvo/Painted"));
    for (float end : {-1.f, 1.f}) addGoal(site, solid, net, end);
    addBoardRing(site, solid);
    addSurroundings(site, solid);
}

}  // namespace content::stadium
