// People of the story skits, down to the knees.
#include "sandbox/content/Painters.h"

namespace content {
namespace {

// The cut chooses one outline in hairInFront(). Bob alone has a second part, which hairBehind()
// paints under everything else.
enum Cut { Bob, Short, Combed, Spiky, Shaved };
// Kit gives bare arms with short sleeves, and the other two give long sleeves. In dress() the
// stripes are the last else, so a new value would get them too, but without the scarf, which tests
// for Fan.
enum Dress { Suit, Kit, Fan };

// The rows of kLooks fill these fields by position, so a field put in between shifts all the rows.
// The two flags may be left out of a row and are false then.
struct Look {
    int role;
    Cut cut;
    Dress dress;
    Color skin, hair, cloth, trim;
    bool isWoman = false, hasMoustache = false;
};
constexpr Color kFair = Color::hex(0xFBDCC2), kTanned = Color::hex(0xE9B48D), kBrown = Color::hex(0x5A3524), kBlack = Color::hex(0x2A2430);
constexpr Color kSilver = Color::hex(0xAEB4BF), kCharcoal = Color::hex(0x39414F), kRed = Color::hex(0xD6293E), kSky = Color::hex(0x2F6FE0);
// Roles without a row look like the last one.
constexpr Look kLooks[] = {
    {1001, Bob, Suit, kFair, kBrown, Color::hex(0x28406E), kRed, true},
    {1002, Bob, Suit, kFair, kBlack, Color::hex(0x7A2448), kGold, true},
    {1003, Shaved, Fan, kTanned, kBlack, kRed, kGold, false, true},
    {1010, Combed, Suit, kTanned, kSilver, kCharcoal, kSky, false, true},
    {1032, Spiky, Kit, kTanned, kBlack, kSky, kGold},
    {0, Short, Kit, kFair, kBrown, kSky, kWhite},
};

// Lays the outline only; dress() fills it and then clips to it. Both sides move in by the same
// amounts: at the waist a man reaches from .22 to .78, a woman from .315 to .685. As in the other
// curves here, the first point returns as the last one, and the points are one start plus groups
// of three, here 1 + 5 * 3. Keep that count when you add some.
void torso(Brush& b, const Look& look) {
    float waist = look.isWoman ? .065f : .02f, side = look.isWoman ? .2f : .15f;
    b.curve({{.5f, .5f}, {.6f, .54f}, {.95f - side, .53f}, {.98f - side, .72f}, {.95f - side - waist, 1}, {.92f - side - waist, 1.15f}, {.97f - side, 1.75f},
        {.7f, 1.76f}, {.3f, 1.76f}, {.03f + side, 1.75f}, {.08f + side + waist, 1.15f}, {.05f + side + waist, 1}, {.02f + side, .72f},
        {.05f + side, .53f}, {.4f, .54f}, {.5f, .5f}});
}

// Comes before dress(), so that the torso covers the inner ends of the shoulders.
void arms(Brush& b, const Look& look) {
    float in = look.isWoman ? .05f : 0;
    for (float way : {-1.f, 1.f}) {
        // Mirrors a distance from the middle line to the side of `way`. For .42 a man gets .08 and
        // .92, and a woman, whose arms sit closer, .13 and .87.
        auto x = [&](float away) { return .5f + way * (away - in); };
        b.curve({{x(.2f), .56f}, {x(.36f), .54f}, {x(.4f), .72f}, {x(.42f), 1.02f}, {x(.43f), 1.15f}, {x(.42f), 1.3f}, {x(.39f), 1.42f}, {x(.36f), 1.44f},
            {x(.33f), 1.44f}, {x(.31f), 1.42f}, {x(.32f), 1.2f}, {x(.3f), 1.02f}, {x(.27f), .86f}, {x(.27f), .8f}, {x(.26f), .7f}, {x(.2f), .56f}});
        // With a kit the whole arm is skin first, and the sleeve goes over it below. keep() saves
        // the outline for the thin stroke that follows.
        if (look.dress == Kit) b.keep().fill(light(look.skin, .05f), look.skin);
        else b.keep().fill(light(look.cloth, .1f), dark(look.cloth, .2f));
        b.stroke({0, 0, 0, .14f}, .006f);
        // The hand starts at 1.428, a little above the end of the arm at 1.44, so no gap shows at
        // the wrist.
        b.circle(x(.355f), 1.47f, .042f).fill(look.skin);
        if (look.dress != Kit) continue;
        // The sleeve repeats the arm's points at the shoulder, so that both outlines agree there,
        // and ends near .95.
        b.curve({{x(.2f), .56f}, {x(.36f), .54f}, {x(.4f), .72f}, {x(.42f), .93f}, {x(.37f), .95f}, {x(.32f), .95f}, {x(.27f), .92f}, {x(.26f), .8f},
            {x(.26f), .7f}, {x(.2f), .56f}});
        b.fill(light(look.cloth, .12f), dark(look.cloth, .12f));
        // Only the arm on the right of the picture wears the band.
        if (way > 0) b.polygon({{x(.268f), .8f}, {x(.412f), .8f}, {x(.417f), .87f}, {x(.268f), .87f}}).fill(look.trim);
    }
}

void dress(Brush& b, const Look& look) {
    torso(b, look);
    b.keep().fill(light(look.cloth, .14f), dark(look.cloth, .18f));
    // From here to unclip(), shapes may be larger than the body. The shorts, for example, are a
    // plain box over the full width.
    b.clip();
    if (look.dress == Suit) {
        b.polygon({{.4f, .5f}, {.6f, .5f}, {.5f, .92f}}).fill(kWhite, Color::hex(0xDDE5EF));
        // The bow is three shapes in one path, the tie a single one; the fill after the branch
        // colours either.
        if (look.isWoman) b.polygon({{.5f, .6f}, {.42f, .565f}, {.42f, .645f}}).polygon({{.5f, .6f}, {.58f, .565f}, {.58f, .645f}}).circle(.5f, .603f, .016f);
        else b.polygon({{.48f, .56f}, {.52f, .56f}, {.53f, .78f}, {.5f, .86f}, {.47f, .78f}});
        b.fill(light(look.trim, .1f), look.trim);
        // The lapels lie over shirt and tie and meet at .95, where the seam of the jacket begins.
        for (float way : {-1.f, 1.f})
            b.polygon({{.5f + way * .09f, .49f}, {.5f + way * .17f, .6f}, {.5f + way * .12f, .64f}, {.5f + way * .15f, .67f}, {.5f, .95f}}).keep().fill(light(look.cloth, .22f)), b.stroke({0, 0, 0, .15f}, .005f);
        b.rect(.498f, .95f, .005f, .8f).fill({0, 0, 0, .22f});
        for (float y : {1.02f, 1.14f}) b.circle(.522f, y, .011f).fill(look.trim);
    } else if (look.dress == Kit) {
        b.polygon({{.41f, .5f}, {.59f, .5f}, {.5f, .62f}}).fill(look.skin);
        b.polygon({{.41f, .5f}, {.5f, .62f}, {.59f, .5f}, {.62f, .52f}, {.5f, .67f}, {.38f, .52f}}).fill(look.trim);
        b.rect(0, 1.4f, 1, .5f).fill(kWhite, Color::hex(0xD9E2EE));
        b.text("10", .5f, .92f, .2f).fill(kWhite);
        b.icon("shield", .64f, .72f, .07f).fill(look.trim);
    } else {
        b.rect(.42f, .5f, .16f, 1.3f).fill(kWhite);
        b.rect(.36f, .5f, .06f, 1.3f).rect(.58f, .5f, .06f, 1.3f).fill(kNavy);
    }
    // The head is above the torso's outline, so face() and hairInFront() would paint nothing if
    // the clip stayed.
    b.unclip();
    if (look.dress == Fan) {
        b.curve({{.3f, .54f}, {.4f, .66f}, {.6f, .66f}, {.7f, .54f}, {.72f, .62f}, {.62f, .73f}, {.5f, .73f}, {.38f, .73f}, {.28f, .62f}, {.3f, .54f}}).fill(look.trim, dark(look.trim, .2f));
        for (int i = 0; i < 5; ++i) b.rect(.345f + .068f * float(i), .625f, .03f, .075f, .008f).fill(kRed);
    }
}

void face(Brush& b, const Look& look) {
    // Neck and ears come before the head, which hides their inner parts.
    b.rect(.445f, .42f, .11f, .13f, .03f).fill(dark(look.skin, .13f));
    for (float x : {.325f, .675f}) b.circle(x, .3f, .028f).fill(dark(look.skin, .06f));
    b.curve({{.33f, .26f}, {.33f, .07f}, {.67f, .07f}, {.67f, .26f}, {.68f, .39f}, {.58f, .475f}, {.5f, .475f}, {.42f, .475f}, {.32f, .39f}, {.33f, .26f}})
        .fill(light(look.skin, .12f), look.skin);
    // Half the height and half the width of an eye: a woman's is .072 by .048, a man's .052 by
    // .04.
    float tall = look.isWoman ? .036f : .026f, wide = look.isWoman ? .024f : .02f;
    for (float x : {.425f, .575f}) {
        b.rect(x - wide, .315f - tall, 2 * wide, 2 * tall, wide).fill(Color::hex(0x2B1E1A), look.isWoman ? Color::hex(0x9B5B35) : Color::hex(0x5A3A2A));
        b.circle(x + .008f, .315f - tall * .45f, .009f).fill(kWhite);
        b.arc(x, .29f - tall * .2f, .034f, 200, 340).stroke(dark(look.hair, .25f), look.isWoman ? .009f : .006f);
        b.arc(x, .272f, .052f, 225, 315).stroke(dark(look.hair, .1f), look.isWoman ? .007f : .014f);
        // The cheeks sit .025 further out than the eyes, at .4 and .6.
        b.circle(x + (x < .5f ? -.025f : .025f), .375f, .036f).glow({1, .45f, .42f, look.isWoman ? .5f : .25f});
    }
    b.arc(.5f, .352f, .012f, 40, 140).stroke(dark(look.skin, .25f), .006f);
    if (look.hasMoustache) b.curve({{.43f, .4f}, {.45f, .365f}, {.49f, .37f}, {.5f, .382f}, {.51f, .37f}, {.55f, .365f}, {.57f, .4f}, {.54f, .395f}, {.46f, .395f}, {.43f, .4f}}).fill(dark(look.hair, .1f));
    b.arc(.5f, .385f, look.isWoman ? .032f : .038f, 35, 145).stroke(Color::hex(0xA9463C), .009f);
}

// Must be the first layer: the hair reaches down to .6, and neck and shoulders have to cover it.
void hairBehind(Brush& b, const Look& look) {
    if (look.cut == Bob)
        b.curve({{.285f, .28f}, {.24f, -.02f}, {.76f, -.02f}, {.715f, .28f}, {.77f, .42f}, {.75f, .54f}, {.69f, .57f}, {.6f, .6f}, {.4f, .6f}, {.31f, .57f},
             {.25f, .54f}, {.23f, .42f}, {.285f, .28f}})
            .fill(look.hair, dark(look.hair, .25f));
}

// Each case only lays a path, and the fill after the switch paints it. A new cut needs a case
// here, or that fill has no outline of its own.
void hairInFront(Brush& b, const Look& look) {
    switch (look.cut) {
    case Bob:
        b.curve({{.3f, .4f}, {.22f, .0f}, {.78f, .0f}, {.7f, .4f}, {.69f, .3f}, {.66f, .23f}, {.6f, .2f}, {.56f, .25f}, {.44f, .27f}, {.37f, .24f}, {.34f, .28f},
            {.32f, .33f}, {.3f, .4f}});
        break;
    case Combed:
        b.curve({{.32f, .28f}, {.25f, .04f}, {.72f, .0f}, {.68f, .28f}, {.67f, .2f}, {.64f, .17f}, {.58f, .16f}, {.5f, .17f}, {.4f, .16f}, {.36f, .2f}, {.33f, .22f},
            {.33f, .25f}, {.32f, .28f}});
        break;
    case Spiky:
        b.polygon({{.315f, .3f}, {.29f, .16f}, {.34f, .17f}, {.35f, .06f}, {.42f, .1f}, {.48f, .01f}, {.54f, .09f}, {.62f, .04f}, {.64f, .14f}, {.71f, .15f}, {.685f, .3f},
            {.65f, .21f}, {.58f, .24f}, {.53f, .19f}, {.46f, .24f}, {.4f, .2f}, {.35f, .23f}});
        break;
    case Short:
        b.curve({{.32f, .3f}, {.27f, .03f}, {.73f, .03f}, {.68f, .3f}, {.66f, .2f}, {.6f, .19f}, {.5f, .2f}, {.42f, .2f}, {.36f, .19f}, {.32f, .3f}});
        break;
    case Shaved: b.curve({{.33f, .22f}, {.32f, .06f}, {.68f, .06f}, {.67f, .22f}, {.6f, .15f}, {.4f, .15f}, {.33f, .22f}}); break;
    }
    b.fill(light(look.hair, .2f), look.hair);
    // The headband crosses the forehead on top of the hair, hence after its fill.
    if (look.dress == Fan) b.curve({{.325f, .2f}, {.42f, .16f}, {.58f, .16f}, {.675f, .2f}, {.675f, .22f}, {.675f, .24f}, {.672f, .245f}, {.58f, .2f}, {.42f, .2f}, {.328f, .245f}, {.325f, .23f}, {.325f, .22f}, {.325f, .2f}}).fill(kWhite, look.trim);
}

}  // namespace

// Paints from back to front, each layer over the one before, so the order of the calls is part of
// the picture. The dice stay unused: a name gives the same person each time.
void actor(Brush& b, Dice&, std::string_view name) {
    // Role 0 ends the walk, so the last row of kLooks must keep it; without it the pointer would
    // run past the table.
    const Look* look = kLooks;
    while (look->role && look->role != numberIn(name)) ++look;
    hairBehind(b, *look);
    arms(b, *look);
    dress(b, *look);
    face(b, *look);
    hairInFront(b, *look);
}

}  // namespace content
