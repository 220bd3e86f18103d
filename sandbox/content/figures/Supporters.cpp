// Supporters who have run onto the pitch, and jump behind whoever is celebrated. For each colour of the palette there are some
// who wear its shades.
#include "api/ColorDef.h"
#include "engine/Format.h"
#include "engine/space/Motion.h"
#include "sandbox/content/figures/Figures.h"

#include <numbers>

namespace content {
namespace {

using engine::Mesh, engine::Motion;

constexpr const char* kName = "eff_drama_supporters";
constexpr int kColors = 8, kShades = 4;  // of the palette
constexpr int kColumns = 4, kRows = 2;   // of people on the picture
constexpr float kCell = 1.f / kColumns;  // a person's room on the picture, as a share of its width
constexpr float kTall = 3;               // how many times as high that room is as it is wide

// Paints somebody with raised arms, who may hold a scarf. Lengths are shares of the width of his room.
void paintSupporter(Brush& b, Dice& dice, Vec2 corner, const Color (&shades)[kShades]) {
    constexpr Color kSkins[] = {Color::hex(0xF3CDAE), Color::hex(0xE9B990), Color::hex(0xC98F64), Color::hex(0x8A5A3C)};
    constexpr Color kHairs[] = {Color::hex(0x2A201C), Color::hex(0x5B3B24), Color::hex(0xA97B42), Color::hex(0x8C8A88)};
    constexpr Color kEdge = Color::hex(0x2A1F24);
    constexpr float kOutline = .022f * kCell;
    constexpr int kScarfShade = 2;  // a dark one: the shades go from light to dark
    auto at = [&](float x, float y) { return Vec2{corner.x + x * kCell, corner.y + y * kCell}; };
    auto fillOutlined = [&](Brush& path, Color color) {
        path.keepPath().fill(color, dark(color, .14f));
        path.stroke(kEdge, kOutline);
    };
    Color skin = dice.pick(kSkins);
    Color hair = dice.pick(kHairs);
    Color shirt = dice.pick(shades);
    bool hasScarf = dice.roll(2);

    // The arms: first a wide dark line, of which the edges stay, then the colour.
    for (float side : {-1.f, 1.f}) {
        Vec2 shoulder = at(.5f + side * .24f, 1.12f);
        Vec2 elbow = at(.5f + side * .37f, .78f);
        Vec2 hand = at(.5f + side * .34f, .34f);
        for (bool isEdge : {true, false}) {
            float more = isEdge ? 2 * kOutline : 0;
            b.polygon({elbow, hand}).stroke(isEdge ? kEdge : skin, .12f * kCell + more);
            b.polygon({shoulder, elbow}).stroke(isEdge ? kEdge : dark(shirt, .08f), .17f * kCell + more);
        }
        fillOutlined(b.circle(hand.x, hand.y, .085f * kCell), skin);
    }

    Vec2 body = at(.19f, 1);
    fillOutlined(b.rect(body.x, body.y, .62f * kCell, 2.2f * kCell, .2f * kCell), shirt);

    Vec2 head = at(.5f, .74f);
    fillOutlined(b.circle(head.x, head.y, .25f * kCell), skin);
    b.arc(head.x, head.y, .255f * kCell, 188, 352).fill(hair);

    // Eyes that laugh, and an open mouth.
    for (float side : {-1.f, 1.f})
        b.arc(head.x + side * .095f * kCell, head.y + .035f * kCell, .04f * kCell, 200, 340).stroke(kEdge, kOutline);
    b.arc(head.x, head.y + .08f * kCell, .085f * kCell, 0, 180).fill(Color::hex(0x8E2A2E));

    if (!hasScarf) return;
    Vec2 scarf = at(.08f, .2f);
    fillOutlined(b.rect(scarf.x, scarf.y, .84f * kCell, .16f * kCell, .02f * kCell), shades[kScarfShade]);
    for (int stripe = 0; stripe < 4; ++stripe)
        b.rect(scarf.x + (.06f + .21f * float(stripe)) * kCell, scarf.y + kOutline / 2, .09f * kCell, .16f * kCell - kOutline)
            .fill({1, 1, 1, 1});
}

std::string paintSupporters(int color) {
    Color shades[kShades];
    for (int shade = 0; shade < kShades; ++shade)
        shades[shade] = ColorDef::GetUniformColor(1 + color * kShades + shade);  // they count from 1

    constexpr int kCellPixels = 256;  // the width of a person's room
    Brush brush(kColumns * kCellPixels, int(kRows * kTall) * kCellPixels);
    Dice dice(kName);  // the same for each colour, so that the people are too
    for (int person = 0; person < kColumns * kRows; ++person) {
        Vec2 corner = {float(person % kColumns) * kCell, float(person / kColumns) * kTall * kCell};
        brush.rect(corner.x, corner.y, kCell, kTall * kCell).clip();
        paintSupporter(brush, dice, corner, shades);
        brush.unclip();
    }
    return brush.png();
}

// A flat rectangle that shows one person of the picture. Its origin is between his feet.
Ref<Mesh> supporterMesh(int person, float width) {
    auto mesh = New<Mesh>();
    mesh->parts.emplace_back();
    float left = float(person % kColumns) * kCell;
    float foot = 1 - float(person / kColumns + 1) / kRows;
    auto corner = [&](float x, float y) {
        Mesh::Vertex made;
        made.place = {(x - .5f) * width, y * kTall * width, 0};
        made.normal = {0, 0, 1};
        made.uv = {left + x * kCell, foot + y / kRows};
        return made;
    };
    mesh->addQuad(corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0));
    return mesh;
}

// Two hops a round, swaying from side to side. `begins` is a share of the round, so that not all hop at once.
Motion::Track hops(const String& bone, Vec3 place, float begins) {
    constexpr int kKeys = 24;
    constexpr float kHeight = .09f;
    Motion::Track track;
    track.bone = bone;
    for (int i = 0; i <= kKeys; ++i) {
        float share = float(i) / kKeys + begins;
        float swing = std::sin(share * 2 * std::numbers::pi_v<float>);
        Vec3 hop = {0, std::fabs(swing) * kHeight, 0};
        Quat lean = Quat::euler({0, 0, 4 * swing});
        track.keys.push_back({place + hop, lean});
    }
    return track;
}

}  // namespace

static void packSupporters(Packer& to, int color) {
    // Two lines of people. Lengths are metres; the line behind stands higher and is darker.
    constexpr struct {
        int people;
        float apart, foot, depth, light;
    } kLines[] = {{7, .36f, .16f, -1.5f, .5f}, {6, .36f, .02f, -1.1f, .72f}};
    constexpr float kWidth = .5f;  // metres, with raised arms

    String name = Format::text("{0}_{1}", kName, color);
    String file = name + ".prefab";
    to.begin(file);
    auto picture = to.picture("supporters.png", paintSupporters(color));

    engine::Model model;
    model.parts = {{name}};  // the root, on which everybody stands
    Motion motion;
    motion.name = name;
    motion.length = 1.1f;
    motion.loops = true;

    Dice dice(kName);
    for (auto& line : kLines) {
        auto look = New<Material>();
        look->shader = "unlit";
        look->cutout = look->twoSided = true;
        look->SetTexture("_MainTex", picture);
        look->SetColor("_BaseColor", {line.light, line.light, line.light * 1.1f, 1});
        model.materials.push_back(look);

        for (int i = 0; i < line.people; ++i) {
            int number = int(model.parts.size());
            String part = Format::text("supporter{0}", number);

            // They overlap, so every second one stands a little behind.
            Vec3 place = {(float(i) - float(line.people - 1) / 2) * line.apart, line.foot, line.depth - .01f * float(i % 2)};
            int person = number % (kColumns * kRows);
            int material = int(model.materials.size()) - 1;
            int surface = int(model.surfaces.size());
            model.surfaces.push_back({.mesh = supporterMesh(person, kWidth), .materials = {material}});
            model.parts.push_back({.name = part, .parent = 0, .position = place, .surface = surface});
            motion.tracks.push_back(hops(part, place, dice.between(0, 1)));
        }
    }
    to.add(file, model);
    to.add(name + ".anim", motion);
    to.end();
}

void packSupporters(Packer& to) {
    for (int color = 0; color < kColors; ++color) packSupporters(to, color);
}

}  // namespace content
