// What a kit is coloured by: its patterns, the sponsors on its chest and the numbers on its back.
#include "sandbox/content/Sponsors.h"
#include "sandbox/content/figures/Figures.h"

namespace content {
namespace {

// A pattern says by red, green and blue where the second, third and fourth colour are; the rest has the first one.
constexpr Color kBase = Color::hex(0x000000), kSecond = Color::hex(0xFF0000), kThird = Color::hex(0x00FF00);

// Paints a shirt or shorts by places on the body, in metres: x from its middle to the right, y from the ground. The left half of
// the picture is the front, and the right half the back.
struct Cloth {
    Brush& brush;
    float across;  // the share of the picture's width that a metre takes
    float foot;    // metres above the ground at which the picture begins
    float tall;    // how many metres the picture is high
    Vec2 at(bool back, float x, float y) const {
        float middle = back ? .75f : .25f;  // of the body, in its half of the picture
        float height = (y - foot) / tall;   // from the lower edge, while a brush counts from the upper one
        return {middle + x * across, 1 - height};
    }
    void block(float x0, float y0, float x1, float y1, Color color) const {
        for (bool back : {false, true}) {
            Vec2 a = at(back, x0, y1);
            Vec2 b = at(back, x1, y0);
            brush.rect(a.x, a.y, b.x - a.x, b.y - a.y).fill(color);
        }
    }
    void shape(std::initializer_list<Vec2> corners, Color color, bool back) const {
        std::vector<Vec2> all;
        for (Vec2 c : corners) all.push_back(at(back, c.x, c.y));
        brush.polygon(all).fill(color);
    }
};

}  // namespace

void paintShirt(Brush& brush, int pattern) {
    Cloth c{.brush = brush, .across = .55f, .foot = .85f, .tall = .72f};
    auto leftOf = [](bool back) { return back ? 1.f : -1.f; };  // from behind, left and right change places
    brush.rect(0, 0, 1, 1).fill(kBase);

    switch (pattern) {
        case 1: break;  // plain
        case 2:         // upright stripes
            for (float middle : {-.104f, 0.f, .104f}) c.block(middle - .026f, .8f, middle + .026f, 1.6f, kSecond);
            break;
        case 3:  // hoops
            for (int i = 0; i < 6; ++i) c.block(-.5f, .9f + float(i) * .12f, .5f, .96f + float(i) * .12f, kSecond);
            break;
        case 4:  // a sash
            for (bool back : {false, true}) {
                float left = leftOf(back);
                c.shape({{left * .2f, 1.46f}, {left * .1f, 1.5f}, {left * -.2f, 1.0f}, {left * -.2f, .9f}}, kSecond, back);
            }
            break;
        case 5:  // halves
            for (bool back : {false, true}) {
                float right = -leftOf(back);
                c.shape({{0, 1.7f}, {right * .5f, 1.7f}, {right * .5f, .8f}, {0, .8f}}, kSecond, back);
            }
            break;
        case 6:  // sleeves
            for (float side : {-1.f, 1.f})
                for (bool back : {false, true})
                    c.shape({{side * .1f, 1.56f}, {side * .155f, 1.2f}, {side * .5f, .8f}, {side * .5f, 1.56f}}, kSecond, back);
            break;
        case 7: c.block(-.045f, .8f, .045f, 1.6f, kSecond); break;  // one stripe in the middle
        default:                                                    // a line down each side
            for (float side : {-1.f, 1.f}) c.block(side * .155f - .012f, .8f, side * .155f + .012f, 1.4f, kSecond);
            break;
    }

    // Cuffs lie across the sleeves.
    for (float side : {-1.f, 1.f})
        for (bool back : {false, true})
            c.shape({{side * .25f, 1.22f}, {side * .37f, 1.345f}, {side * .42f, 1.3f}, {side * .3f, 1.17f}}, kThird, back);

    // The collar.
    for (bool back : {false, true}) {
        Vec2 neck = c.at(back, 0, 1.555f);
        brush.circle(neck.x, neck.y, .014f).fill(kThird);
    }
}

namespace {

void paintPants(Brush& brush, int pattern) {
    Cloth c{.brush = brush, .across = .9f, .foot = .5f, .tall = .55f};
    brush.rect(0, 0, 1, 1).fill(kBase);
    if (pattern == 1) return;  // plain

    // A stripe down each side, and a hem.
    for (float side : {-1.f, 1.f})
        c.block(side * .205f - .065f, .5f, side * .205f + .065f, 1.1f, pattern == 2 ? kSecond : kThird);
    if (pattern == 3) c.block(-.3f, .58f, .3f, .63f, kSecond);
}

// The picture shows a sock from the knee down.
void paintSocks(Brush& brush, int pattern) {
    auto ring = [&](float from, float tall, Color color) {  // both are shares of the picture's height
        brush.rect(0, from * brush.height(), 1, tall * brush.height()).fill(color);
    };
    ring(0, 1, kBase);
    ring(0, .13f, kThird);
    int hoops = pattern > 1 ? pattern : 0;  // patterns 0 and 1 are plain
    for (int i = 0; i < hoops; ++i) ring(.2f + float(i) * .12f, .06f, kSecond);
}

// The name in the middle of a chest, and the emblem before it.
std::string onChest(const Sponsor& sponsor) {
    constexpr Color kInk = Color::hex(0xF7F7F4), kEdge = Color::hex(0x20242C);
    // Shares of the picture's width, as all places of a brush. The picture is .2 high.
    constexpr float kLine = .1f;    // the height at which both have their middle
    constexpr float kEmblem = .1f;  // how far the emblem's middle is from the left edge
    constexpr float kLetters = .12f, kOutline = .018f;
    Brush brush(320, 64);
    brush.icon(sponsor.icon, kEmblem, kLine, .13f).keepPath().stroke(kEdge, kOutline);
    brush.fill(kInk);
    brush.text(sponsor.name, .58f, kLine, kLetters).keepPath().stroke(kEdge, kOutline);
    brush.fill(kInk);
    return brush.png();
}

std::string digit(int value) {
    Brush brush(80, 128);
    brush.text(std::to_string(value), .5f, .8f, 1.45f).keepPath().stroke({0, 0, 0, .55f}, .07f);
    brush.fill({1, 1, 1, 1});
    return brush.png();
}

Ref<Material> clothMaterial(const String& name) {
    auto made = New<Material>();
    made->name = name;
    made->shader = "Palvo/RGB_Mask";
    for (const char* color : {"_BaseColor", "_RColor", "_GColor", "_BColor"}) made->SetColor(color, {1, 1, 1, 1});
    return made;
}

void packDigit(Packer& to, const String& name, int value) {
    auto made = New<Material>();
    made->name = name;
    made->shader = "Palvo/Number";
    made->transparent = true;
    made->SetColor("_TintColor", {1, 1, 1, 1});
    to.begin(name);
    made->SetTexture("_MainTex", to.picture("digit.png", digit(value)));
    to.add(name, *made);
    to.end();
}

}  // namespace

void packKits(Packer& to) {
    constexpr int kFirstId = 1000000;
    struct Garment {
        const char* file;
        int patterns;
        int width, height;  // of the picture, in pixels
        void (*paint)(Brush&, int pattern);
    };
    constexpr Garment kGarments[] = {
        {.file = "tex_ch_sht_{0}_dif.psd", .patterns = 8, .width = 512, .height = 512, .paint = paintShirt},
        {.file = "tex_ch_pnt_{0}_dif.psd", .patterns = 4, .width = 256, .height = 256, .paint = paintPants},
        {.file = "tex_ch_sox_{0}_dif.psd", .patterns = 4, .width = 16, .height = 128, .paint = paintSocks},
    };
    for (auto& garment : kGarments)
        for (int pattern = 0; pattern < garment.patterns; ++pattern) {
            Brush brush(garment.width, garment.height);
            garment.paint(brush, pattern);
            to.pack(Format::text(garment.file, kFirstId + pattern), brush.png());
        }

    to.pack("tex_bg_cmn_sponsor_00000000_alp.psd", Brush(320, 64).png());  // of a kit without a sponsor
    // These have the names that clubs.rows gives them, without an ending.
    for (auto& sponsor : kSponsors) to.pack(Format::text("tex_bg_cmn_sponsor_{0:D8}_alp", sponsor.id), onChest(sponsor));

    for (const char* team : {"hm", "hk"}) {  // players and keepers
        // There are no low socks.
        for (const char* part : {"sht_high", "pnt_high", "sox_high", "sht_low", "pnt_low"}) {
            String name = Format::text("mat_ch_{0}_{1}_dif.mat", part, team);
            to.pack(name, *clothMaterial(name));
        }
        for (int value = 0; value < 10; ++value) packDigit(to, Format::text("mat_ch_num_{0:D2}_{1}_alp.mat", value, team), value);
    }

    for (int skin = 0; skin < 7; ++skin)
        for (const char* form : {"mat_ch_cmn_skin_{0:D2}_dif.mat", "mat_ch_cmn_face_{0:D2}_dif.mat"}) {
            auto made = New<Material>();
            made->name = Format::text(form, skin);
            made->shader = "Palvo/Skin";
            made->SetColor("_BaseColor", skinColor(skin));
            to.pack(made->name, *made);
        }
}

}  // namespace content
