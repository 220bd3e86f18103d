// People who don't play: in suits, dresses and what fans wear.
#include "sandbox/content/figures/Flesh.h"

namespace content {
namespace {

constexpr Region kAll = {{-.62f, -.02f, -.22f}, {.62f, 1.62f, .24f}, .019f};

constexpr float kSkirt = .57f, kShortSleeve = .2f;

// A cover of the trunk with long sleeves, down to `hem`.
Clay top(const Body& b, float loose, float hem, float sleeve = .98f) {
    Clay c = trunk(b, loose, false);
    float mass = b.mass * .012f - (b.female ? .012f : 0);
    float arm = loose * .5f - (b.female ? .009f : 0);
    for (auto& s : kSides) {
        c.on(s.arm, .04f).limb(at(s.arm) + Vec3(-s.side * .02f, -.018f, 0), .047f + arm, at(s.forearm), .041f + arm);
        c.on(s.forearm, .006f).tube(at(s.forearm), .041f + arm, between(s.forearm, s.hand, sleeve), .033f + arm);
    }
    if (hem < 1.05f)
        c.on(Bip, .05f).tube({0, b.female ? 1.12f : 1.3f, 0}, (b.female ? .128f : .142f) + loose + mass, {0, hem, 0},
            (b.female ? .168f : .156f) + loose + mass, .68f);
    c.finish = [](Vec3 p, float d) { return d + .0011f * std::sin(p.y * 48 + p.x * 30) * ramp(1.4f, 1.1f, p.y); };
    return c;
}

Clay trousers(const Body& b) {
    Clay c;
    float mass = b.mass * .012f - (b.female ? .008f : 0);
    c.on(Bip, .05f).ball({0, .95f, -.002f}, {.146f + mass, .11f, .104f + mass});
    for (auto& s : kSides) {
        c.on(s.thigh, .03f).limb(at(s.thigh) + Vec3(-s.side * .012f, -.03f, 0), .082f + mass * .5f, at(s.calf), .064f);
        c.on(s.calf, .006f).tube(at(s.calf), .064f, at(s.foot) + Vec3(0, -.03f, .01f), .056f);
    }
    return c;
}

Clay skirt(const Body& b) {
    Clay c;
    for (auto& s : kSides) c.on(s.thigh, .05f).tube({s.side * .058f, .97f, 0}, .085f, {s.side * .085f, kSkirt, .004f}, .09f);
    c.on(Bip, .06f).tube({0, 1.02f, 0}, .125f, {0, kSkirt, .002f}, .13f, .7f);
    return c;
}

// At the chest.
void open(Clay& jacket, float down) { jacket.on(Spine1, .003f).limb({0, 1.54f, .05f}, .07f, {0, down, .13f}, .008f).carve(); }

struct Office {
    Dresser& to;
    Ref<engine::Mesh> mesh = New<engine::Mesh>();
    Sculptor sculptor{*mesh, 9};
    std::vector<int> materials;
    Clay all;

    void put(const Clay& clay, Color color, const char* shader = "Palvo/Cloth", const std::function<bool(Vec3)>& hidden = {}) {
        auto sheet = [&](Vec3 p, Vec3) { return hidden && hidden(p) ? -1 : 0; };
        sculptor.cover(clay, kAll, {int(materials.size()), sheet, plain, &to.flesh, &all, .018f});
        materials.push_back(
            to.material(shader == std::string_view("Palvo/Skin") ? "mat_ch_cmn_skin" : "mat_ch_wear", shader, color));
    }
    void collar(const Clay& cloth, Color color) {
        addCollar(sculptor, cloth, to.body.female ? .052f : .061f, .018f, {int(materials.size()), {}, plain, &to.flesh});
        materials.push_back(to.material("mat_ch_wear", "Palvo/Cloth", color));
    }
    // From the collar down, widest near its end.
    void tie(const Clay& shirt, Color color) {
        auto place = [&](float u, float v) {
            float wide = v > .9f ? .016f : .009f + (1 - v) * .017f;
            Vec3 p = {(.5f - u) * 2 * wide, 1.19f + v * .275f, .22f};
            for (int i = 0; i < 24; ++i) p.z -= shirt.at(p) * .9f;
            return p + Vec3(0, 0, .004f);
        };
        sculptor.sheet(2, 12, place, {int(materials.size()), {}, plain, &to.flesh});
        materials.push_back(to.material("mat_ch_wear", "Palvo/Cloth", color));
    }
    // Along the edges of a jacket that is open down to there.
    void lapels(const Clay& closed, const Clay& coat, float down, Color color) {
        auto on = [&](float x, float y) {
            Vec3 p = {x, y, .24f};
            for (int i = 0; i < 24; ++i) p.z -= closed.at(p) * .9f;
            return p;
        };
        auto edge = [&](float y) {
            float x = 0;
            while (x < .08f && coat.at(on(x, y)) > .002f) x += .002f;
            return x;
        };
        for (float side : {-1.f, 1.f}) {
            auto place = [&](float u, float v) {
                float y = down - .03f + v * (1.49f - down);
                float wide = v > .7f ? .024f : .012f + v * .044f;
                Vec3 p = on(side * (std::max(0.f, edge(y) - .007f) + wide * (side > 0 ? 1 - u : u)), y);
                return p + closed.normal(p) * .005f;
            };
            sculptor.sheet(3, 16, place, {int(materials.size()), {}, plain, &to.flesh});
        }
        materials.push_back(to.material("mat_ch_wear", "Palvo/Cloth", color));
    }
};

}  // namespace

void dressForOffice(Dresser& to) {
    const Body& b = to.body;
    Office o{to};
    bool suit = b.outfit == Outfit::Suit || b.outfit == Outfit::Tuxedo;
    bool dress = b.outfit == Outfit::Dress;
    float hem = dress ? .92f : suit ? .85f : .9f;
    float down = b.outfit == Outfit::Tuxedo ? 1.12f : 1.2f;
    Clay coat = top(b, suit || dress ? .016f : .02f, hem, b.outfit == Outfit::Casual ? kShortSleeve : .96f);
    Clay shirt = top(b, .006f, 1.1f);
    Clay legwear = dress ? skirt(b) : trousers(b);
    Clay closed = coat;
    if (suit || dress) open(coat, down);
    Clay skin = neck(b);
    skin.add(arms(b));
    if (dress) skin.add(legs(b));
    o.all.add(coat).add(legwear).add(neck(b));

    o.put(legwear, dress ? b.main : b.second, "Palvo/Cloth", [&](Vec3 p) { return p.y > hem + .05f; });
    o.put(coat, b.main);
    if (suit || dress)
        o.put(shirt, b.third, "Palvo/Cloth", [](Vec3 p) { return p.y < 1.1f || p.z < -.06f || std::fabs(p.x) > .12f; });
    o.put(skin, skinColor(1), "Palvo/Skin", [&](Vec3 p) {
        Vec3 arm = at(RHand) - at(RForearm);
        Vec3 q = Vec3(std::fabs(p.x), p.y, p.z) - at(RForearm);
        bool isNeck = p.y > 1.42f && std::fabs(p.x) < .1f;
        bool isArm = b.outfit == Outfit::Casual && std::fabs(p.x) > .2f && dot(q, arm) / dot(arm, arm) > kShortSleeve - .08f;
        return !isNeck && !isArm && !(dress && p.y < kSkirt + .02f);
    });
    o.put(shoes(), Color::hex(0x1D1B1C));
    if (suit || dress) o.lapels(closed, coat, down, dark(b.main, .14f));
    o.collar(suit || dress ? shirt : coat, suit || dress ? b.third : dark(b.main, .15f));
    if (b.outfit == Outfit::Suit) o.tie(shirt, Color::hex(0x9C2733));
    if (b.outfit == Outfit::Tuxedo)
        o.put(Clay().on(Spine1, .006f).ball({.016f, 1.462f, .078f}, {.019f, .013f, .01f}).twice(), Color::hex(0x17181C));
    o.sculptor.finish();
    to.mesh("body", o.mesh, o.materials);
    to.hands("{0}_hand_LOD{1}", 0, b.female ? -.002f : 0, o.materials[suit || dress ? 3 : 2]);
}

}  // namespace content
