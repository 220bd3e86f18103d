// The stands with their crowd, the roof, the lamps and the sky.
#include "engine/Format.h"
#include "sandbox/content/stadium/Stadium.h"

using engine::Mesh;

namespace content::stadium {
namespace {

// All in metres.
constexpr float kCornerRadius = 6;
constexpr float kWallHeight = 1.25f;                  // of the wall between the pitch and the front row
constexpr float kWallDepth = .3f;                     // how thick that wall is
constexpr float kRowDepth = .8f;                      // from one row to the next
constexpr float kLowerRise = .4f, kUpperRise = .55f;  // how much higher the next row lies, in the first tier and the second
constexpr float kSeatWidth = .56f;
constexpr float kAisle = .45f;        // half as wide as the stairs
constexpr float kFascia = 1.9f;       // the height of the wall behind the first tier, without its rim
constexpr float kRim = .6f;           // the height of that rim
constexpr float kBandHeight = 1.15f;  // of the boards along that wall
constexpr int kPoleSides = 3;         // so many do for poles that are seen from afar
constexpr Color kConcrete = Color::hex(0xB4B7BA), kSteel = Color::hex(0xDDE1E6), kWhite = Color::hex(0xFFFFFF);
constexpr const char* kSections[] = {"hm", "aw", "mi"};  // behind one goal, behind the other, and along the sides

// A piece of the ring of stands. Its two edges are the left one and the right one, as the pitch sees them.
struct Block {
    Vec3 base[2];  // where each edge begins, at the wall
    Vec3 out[2];   // the direction in which each edge leads away from the pitch
    Side side;
    int section;  // a place in kSections
    // A point on an edge, so many metres away from the wall and above the ground.
    Vec3 at(int edge, float depth, float height) const { return base[edge] + out[edge] * depth + Vec3(0, height, 0); }
};

std::vector<Block> ring() {
    std::vector<Block> all;
    for (int quarter = 0; quarter < 4; ++quarter) {  // +z, +x, -z, -x, each with the corner on its right
        Quat turn = Quat::around({0, 1, 0}, 90 * float(quarter));
        bool isEnd = quarter % 2 == 0;
        float half = (isEnd ? kWallX : kWallZ) - kCornerRadius;  // half the length of its straight part
        float far = isEnd ? kWallZ : kWallX;                     // how far it is from the middle of the pitch
        int count = isEnd ? 5 : 8;                               // blocks
        Side side = isEnd ? Ends : quarter == 1 ? Back : Main;
        constexpr int kHome = 0, kAway = 1, kAlong = 2;  // places in kSections
        int section = quarter == 0 ? kHome : quarter == 2 ? kAway : kAlong;
        Vec3 out = turn * Vec3(0, 0, 1);
        Vec3 pivot = turn * Vec3(half, 0, far - kCornerRadius);  // around which the corner bends

        // Where block i of the straight part begins.
        auto along = [&](int i) {
            float x = half * (2 * float(i) / float(count) - 1);  // from -half to half
            return turn * Vec3(x, 0, far);
        };
        for (int i = 0; i < count; ++i) all.push_back({{along(i), along(i + 1)}, {out, out}, side, section});

        // The corner, in three pieces. Each begins in a direction that is turned by 30 degrees more.
        auto round = [&](int i) { return Quat::around({0, 1, 0}, 30 * float(i)) * out; };
        int nearestEnd = pivot.z < 0 ? kAway : kHome;
        for (int i = 0; i < 3; ++i)
            all.push_back({{pivot + round(i) * kCornerRadius, pivot + round(i + 1) * kCornerRadius}, {round(i), round(i + 1)},
                Corners, nearestEnd});
    }
    return all;
}

struct Tier {
    float depth, height;  // of its front row
    int rows;
    float rise;  // from one row to the next
    float backDepth() const { return depth + float(rows) * kRowDepth; }
    float backHeight() const { return height + float(rows) * rise; }
};

class Builder {
public:
    explicit Builder(Site& site);
    void addBlock(const Block& block);
    void addPylons();
    void addGlows(const Ref<engine::Texture>& glow);

private:
    // A strip all along a block. Its points are depth and height.
    void addStrip(const Block& block, Vec2 from, Vec2 to, Color low, Color high);
    void addTier(const Block& block, const Tier& tier);
    void addRow(const Block& block, float depth, float height, Color light);
    void addCloth(const Block& block, Vec3 corner, Vec2 size, float sway);
    void addFlags(const Block& block, const Tier& tier);
    void addBand(const Block& block, float depth, float height);  // a sponsor's board
    void addRoof(const Block& block, const Tier& top);
    void addLamp(Vec3 middle, Vec3 right);
    Color lightAt(const Block& block, float depth) const;

    Site& mSite;
    Mesh *mSolid, *mBand;
    Mesh *mCrowd[3], *mSeats[3];  // one for each of kSections
    std::vector<Vec3> mLamps;     // where a glow belongs by night
    Dice mDice{"crowd"};
    int mBoards = 0;  // how many the band has so far
};

Builder::Builder(Site& site) : mSite(site) {
    mSolid = &site.addMesh("structure", materialOf("Palvo/Painted"));

    // The game finds boards (bl), crowd (ad) and seats (xx) by these names. Here it counts the stadiums from 0, but from 1 in the
    // names of their files.
    mBand = &site.addMesh(Format::text("bg_stg_{0:D3}_bl", site.stage), materialOf("Palvo/Billboard"));
    int crowdNode = site.addNode(Format::text("bg_stg_{0:D3}_ad", site.stage));
    int seatsNode = site.addNode(Format::text("bg_stg_{0:D3}_xx", site.stage));
    for (int i = 0; i < 3; ++i)
        mCrowd[i] = &site.addMesh(String("bg_audience_") + kSections[i], materialOf("Palvo/Crowd"), crowdNode);
    for (int i = 0; i < 3; ++i)
        mSeats[i] = &site.addMesh(String("bg_cmn_sheet_") + kSections[i], materialOf("Palvo/Crowd"), seatsNode);
}

void Builder::addStrip(const Block& block, Vec2 from, Vec2 to, Color low, Color high) {
    addFace(*mSolid, block.at(0, from.x, from.y), block.at(0, to.x, to.y), block.at(1, to.x, to.y), block.at(1, from.x, from.y),
        low, high);
}

// The light on crowd and seats. It is darker towards the back, above all under a roof.
Color Builder::lightAt(const Block& block, float depth) const {
    float sunny = mSite.night ? 0 : .05f * block.out[0].x;  // by day, the back stand lies in the sun, and the main stand in shade
    float gloom = mSite.grade.roofed & block.side ? .3f : .12f;
    constexpr float kFront = 1, kBack = 16;  // metres from the pitch between which it gets darker
    return mSite.lit(kWhite, 1 + sunny - gloom * ramp(kFront, kBack, depth));
}

void Builder::addRow(const Block& block, float depth, float height, Color light) {
    Vec3 left = block.at(0, depth, height);
    Vec3 right = block.at(1, depth, height);
    Vec3 along = unit(right - left);
    float stairs = block.side == Corners ? 0 : 2 * kAisle;  // corners have none
    int seats = int(((right - left).length() - stairs) / kSeatWidth + .5f);
    if (seats < 1) return;

    // A row of people is one upright picture, as wide as its seats.
    Vec3 middle = (left + right) * .5f;
    Vec3 half = along * (float(seats) * kSeatWidth / 2);
    Vec3 up = {0, kSeatWidth * 2, 0};  // people are twice as high as wide in the picture

    // They are any of the seated people in the picture of the crowd, from some column on. Its upper half shows people seated, and
    // the lower one the same people standing.
    constexpr float kAllRows = 2 * kCrowdRows;
    float firstColumn = float(mDice.roll(kCrowdColumns)) / kCrowdColumns;
    int rowsAbove = mDice.roll(kCrowdRows);
    float foot = 1 - float(rowsAbove + 1) / kAllRows;  // where their row ends, from the picture's lower edge

    // Each end of the row sways at a time of its own. The shader takes from a corner's normal how far it sways, and which way,
    // and from its `light` when.
    float phases[] = {mDice.between(0, 1), mDice.between(0, 1)};
    auto corner = [&](int edge, bool top) {
        Vec3 place = middle + half * float(edge * 2 - 1) + (top ? up : Vec3());
        Vec3 sway = along * (top ? .045f : .015f);
        float share = top ? .99f : .01f;  // of the row's height: at its very edges, the rows beside it would shine through
        Vec2 uv = {firstColumn + float(edge * seats) / kCrowdColumns, foot + share / kAllRows};
        return Mesh::Vertex{.place = place, .normal = sway, .uv = uv, .light = phases[edge]}.paint(
            top ? light : dark(light, .22f));
    };
    mCrowd[block.section]->addQuad(corner(0, false), corner(0, true), corner(1, true), corner(1, false));
}

void Builder::addTier(const Block& block, const Tier& tier) {
    constexpr float kSitting = .2f;  // where people sit, from the edge of their row (0) to the edge of the next one (1)
    for (int row = 0; row < tier.rows; ++row) {
        float depth = tier.depth + (float(row) + kSitting) * kRowDepth;
        addRow(block, depth, tier.height + float(row) * tier.rise, lightAt(block, depth));
    }

    // The seats under the people: one sheet, on which the picture of the seats is repeated.
    float width = (block.at(1, tier.backDepth(), 0) - block.at(0, tier.backDepth(), 0)).length();
    float seats = std::round(width / kSeatWidth);
    auto corner = [&](int edge, bool back) {
        float depth = back ? tier.backDepth() : tier.depth;
        Vec2 uv = {float(edge) * seats / kSeatColumns, back ? float(tier.rows) / kSeatRows : 0};
        return Mesh::Vertex{block.at(edge, depth, back ? tier.backHeight() : tier.height), {}, uv}.paint(
            dark(lightAt(block, depth), .15f));
    };
    mSeats[block.section]->addQuad(corner(0, false), corner(0, true), corner(1, true), corner(1, false));

    // Stairs along the left edge, a little above the sheet of seats.
    if (block.side == Corners) return;
    Vec3 half = unit(block.base[1] - block.base[0]) * kAisle;
    for (int step = 0; step < tier.rows; ++step) {
        auto on = [&](int row) {
            return block.at(0, tier.depth + float(row) * kRowDepth, tier.height + float(row) * tier.rise + .05f);
        };
        Color color = kConcrete * lightAt(block, tier.depth + float(step) * kRowDepth);
        addFace(*mSolid, on(step) - half, on(step + 1) - half, on(step + 1) + half, on(step) + half, dark(color, .3f), color);
    }
}

// A flag or banner, striped in the team's colour. It hangs from its left edge, and the further out the more it sways.
void Builder::addCloth(const Block& block, Vec3 corner, Vec2 size, float sway) {
    constexpr int kPieces = 4, kStripes = 3;
    Vec3 along = unit(block.base[1] - block.base[0]);
    float phase = mDice.between(0, .4f);
    bool isFlag = sway > 0;  // a banner hangs still
    bool isChequered = isFlag && mDice.roll(2);

    for (int piece = 0; piece < kPieces; ++piece)
        for (int stripe = 0; stripe < kStripes; ++stripe) {
            bool white = (isChequered ? piece + stripe : stripe) % 2;
            auto at = [&](int column, int row) {
                float out = float(column) / kPieces;
                Vec3 place = corner + along * (size.x * out) + Vec3(0, size.y * float(row) / kStripes, 0);

                // All of a stripe has the colour of one point: of the first seat in the picture, which has the team's colour, or
                // of the second, which is white.
                float seat = white ? 1 : 0;
                Vec2 uv = {(seat + kSeatMiddle.x) / kSeatColumns, 1 - kSeatMiddle.y / kSeatRows};

                // How far it sways, and when, as in addRow().
                Vec3 swayHere = {0, sway * out, 0};
                float phaseHere = phase + (1 - out) * .6f;
                float shade = column % 2 ? .86f : 1;  // the cloth has folds
                return Mesh::Vertex{.place = place, .normal = swayHere, .uv = uv, .light = phaseHere}.paint(
                    mSite.lit(kWhite, shade));
            };
            mSeats[block.section]->addQuad(
                at(piece, stripe), at(piece, stripe + 1), at(piece + 1, stripe + 1), at(piece + 1, stripe));
        }
}

// The supporters behind the goals wave flags, and hang banners over the wall.
void Builder::addFlags(const Block& block, const Tier& tier) {
    if (block.side & Sides) return;
    auto at = [&](float share, float depth, float height) {
        return block.at(0, depth, height) * (1 - share) + block.at(1, depth, height) * share;
    };
    int flags = block.side == Ends ? 2 : 1;
    for (int flag = 0; flag < flags; ++flag) {
        auto row = float(mDice.roll(tier.rows - 2));  // any but the last two
        Vec3 foot = at(mDice.between(.1f, .75f), tier.depth + row * kRowDepth, tier.height + row * tier.rise + .6f);
        addPole(*mSolid, foot, foot + Vec3(0, 2.1f, 0), .025f, mSite.lit(kSteel), kPoleSides);
        addCloth(block, foot + Vec3(0, 1.15f, 0), {1.4f, .9f}, .2f);
    }

    if (block.side != Ends) return;
    Vec3 banner = at(mDice.between(.05f, .4f), -.06f, .45f);  // hangs before the wall
    float width = mDice.between(2.2f, 4);
    constexpr float kNoSway = 0;
    addCloth(block, banner, {width, .8f}, kNoSway);
}

void Builder::addBand(const Block& block, float depth, float height) {
    int board = mBoards % kBoards;  // they take turns
    ++mBoards;
    auto corner = [&](int edge, float up) {
        Vec3 place = block.at(edge, depth - .05f, height + up * kBandHeight);
        return Mesh::Vertex{place, {}, onBoards(board, {float(edge), up})}.paint({.85f, .85f, .85f, 1});
    };
    mBand->addQuad(corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0));
}

void Builder::addLamp(Vec3 middle, Vec3 right) {
    Color glass = mSite.night ? Color::hex(0xFFFDF0) : Color::hex(0xE9EEF2);
    Vec3 up = {0, .28f, 0};
    addFace(*mSolid, middle - right - up, middle - right + up, middle + right + up, middle + right - up, glass, glass);
}

void Builder::addRoof(const Block& block, const Tier& top) {
    float back = top.backDepth() + .05f;  // behind the wall that closes the last row: at the same place, both would flicker
    float height = top.backHeight() + 4.5f;
    constexpr float kDeepest = 17;  // metres that a roof reaches forward
    constexpr float kOpen = 2.5f;   // metres behind the wall at the pitch that no roof covers
    float front = std::max(kOpen, back - kDeepest);
    Color steel = mSite.lit(kSteel);
    Color trim = mSite.lit(Color::hex(mSite.grade.trim));

    // The wall behind the last row, the roof from below, and the edge that it turns to the pitch.
    addStrip(block, {back, top.backHeight()}, {back, height}, dark(trim, .7f), dark(steel, .65f));
    addStrip(block, {back, height}, {front, height + 1.2f}, dark(steel, .55f), dark(steel, .15f));
    addStrip(block, {front, height + 1.2f}, {front, height + 2}, trim, light(trim, .2f));

    // A girder and the post that carries it.
    addPole(*mSolid, block.at(0, back - .2f, height - 2), block.at(0, front + .3f, height + 1), .14f, steel, kPoleSides);
    addPole(*mSolid, block.at(0, back - .2f, top.backHeight()), block.at(0, back - .2f, height), .16f, steel, kPoleSides);

    // Lamps hang from the roof only when the ends have one too. Otherwise the stadium has pylons.
    if (block.side == Corners || !(mSite.grade.roofed & Ends)) return;
    Vec3 middle = (block.at(0, front - .1f, height + .9f) + block.at(1, front - .1f, height + .9f)) * .5f;
    addLamp(middle, unit(block.base[1] - block.base[0]) * 1.3f);
    mLamps.push_back(middle);
}

void Builder::addBlock(const Block& block) {
    const Grade& grade = mSite.grade;
    Color trim = mSite.lit(Color::hex(grade.trim));
    Color concrete = mSite.lit(kConcrete);

    // The wall before the front row, and its top.
    addStrip(block, {0, 0}, {0, kWallHeight}, dark(trim, .35f), trim);
    addStrip(block, {0, kWallHeight}, {kWallDepth, kWallHeight + .1f}, light(concrete), concrete);

    Tier lower = {kWallDepth, kWallHeight, grade.lowerRows, kLowerRise};
    addTier(block, lower);
    addFlags(block, lower);

    // The wall behind the first tier, with a sponsor's board on it.
    Vec2 back = {lower.backDepth(), lower.backHeight()};
    addStrip(block, back, back + Vec2{0, kFascia + kRim}, dark(concrete, .75f), dark(trim, .3f));
    addBand(block, back.x, back.y + kFascia + .45f - kBandHeight);  // ends a little below the top of the rim

    Tier top = lower;
    if (grade.upper & block.side) {
        top = {back.x + .1f, back.y + kFascia + kRim, grade.upperRows, kUpperRise};
        addTier(block, top);
        back = {top.backDepth(), top.backHeight()};
        addStrip(block, back, back + Vec2{0, 1.6f}, dark(concrete, .4f), concrete);
    }

    // The stand's outside, and the land behind it.
    addStrip(block, {back.x + .05f, 0}, {back.x + .05f, back.y}, dark(concrete, .6f), dark(concrete, .3f));
    addStrip(block, {back.x, 0}, {back.x + 130, 0}, mSite.lit(Color::hex(0x596350), .8f), mSite.lit(Color::hex(0x496B47), .6f));
    if (grade.roofed & block.side) addRoof(block, top);
}

// Pylons carry the lamps where the roof doesn't.
void Builder::addPylons() {
    if (mSite.grade.roofed & Ends) return;

    // They stand right behind the corner's last row. The way there is a diagonal, of which x and z each take this share.
    constexpr float kOfDiagonal = .72f;  // the sine of 45°, and a little more to get behind the row
    int rows = mSite.grade.lowerRows + (mSite.grade.upper & Corners ? mSite.grade.upperRows : 0);
    float out = float(rows) * kRowDepth * kOfDiagonal;
    float height = 19 + float(mSite.stage);  // the larger a stadium, the higher its number

    for (Vec2 corner : {Vec2{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}) {
        Vec3 foot = {(kWallX + out) * corner.x, 0, (kWallZ + out) * corner.y};
        Vec3 head = foot + Vec3(0, height, 0);

        Vec3 inwards = unit(-foot);
        Vec3 right = cross(inwards, {0, 1, 0});
        Vec3 up = {0, 1.4f, 0};

        Color frame = mSite.lit(Color::hex(0x59616D));
        addPole(*mSolid, foot, head, .3f, mSite.lit(kSteel));

        // The lamps' frame, and three rows of five lamps before it.
        head = head + inwards * .4f;
        addFace(*mSolid, head - right * 2.4f - up, head - right * 2.4f + up, head + right * 2.4f + up, head + right * 2.4f - up,
            frame, frame);

        for (float x : {-1.8f, -.9f, 0.f, .9f, 1.8f})
            for (float y : {-.85f, 0.f, .85f}) addLamp(head + right * x + Vec3(0, y, 0) + inwards * .1f, right * .33f);
        for (float x : {-1.f, 1.f}) mLamps.push_back(head + right * x + inwards);
    }
}

// A sprite's size stands in its normals. A file keeps these between -1 and 1, so the scale of the node makes the sprites large.
// It enlarges their places, too, which are therefore divided by it.
void Builder::addGlows(const Ref<engine::Texture>& glow) {
    constexpr float kScale = 5;
    constexpr float kBefore = .98f;  // a glow lies before its lamp, a little nearer to the middle of the pitch
    auto material = materialOf("Palvo/Sprite", glow);
    material->additive = true;
    Mesh& mesh = mSite.addMesh("lamps", material);
    mSite.model.parts.back().scale = {kScale, kScale, kScale};
    for (Vec3 lamp : mLamps) {
        Vec3 place = lamp * (kBefore / kScale);
        auto corner = [&](float x, float y) { return Mesh::Vertex{place, {x, y, 0}, {(x + 1) / 2, (y + 1) / 2}, 0}; };
        mesh.addQuad(corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1));
    }
}

// A dome of rings. The picture covers a third of the way round, and is there three times.
void addSky(Site& site, const Ref<engine::Texture>& picture) {
    constexpr int kAround = 16;
    constexpr Vec3 kRings[] = {{150, -2, .01f}, {140, 50, .55f}, {95, 105, .9f}, {0, 130, .99f}};  // radius, height, v
    auto material = materialOf("unlit", picture);
    material->order = 1;  // last, where nothing else is
    Mesh& sky = site.addMesh("sky", material);
    auto corner = [](int i, Vec3 ring) {
        return Mesh::Vertex{Quat::around({0, 1, 0}, 360.f * float(i) / kAround) * Vec3(0, ring.y, ring.x), {},
            {3.f * float(i) / kAround, ring.z}};
    };
    for (int i = 0; i < kAround; ++i)
        for (const Vec3* ring = kRings; ring + 1 < std::end(kRings); ++ring)
            sky.addQuad(corner(i, ring[0]), corner(i, ring[1]), corner(i + 1, ring[1]), corner(i + 1, ring[0]));
}

}  // namespace

void buildBowl(Site& site, const Ref<engine::Texture>& sky, const Ref<engine::Texture>& glow) {
    Builder builder(site);
    for (const Block& block : ring()) builder.addBlock(block);
    builder.addPylons();
    if (site.night) builder.addGlows(glow);
    addSky(site, sky);
}

}  // namespace content::stadium
