// The pictures of a stadium.
#include "engine/Format.h"
#include "sandbox/content/Sponsors.h"
#include "sandbox/content/stadium/Stadium.h"

namespace content::stadium {
namespace {

constexpr Color kBlack = {0, 0, 0, 1}, kWhite = {1, 1, 1, 1};

// Draws something on a picture that is repeated: what reaches over one edge comes in at the opposite one.
void tiled(float x, float y, auto draw) {
    for (float dx : {0.f, x < .5f ? 1.f : -1.f})
        for (float dy : {0.f, y < .5f ? 1.f : -1.f}) draw(x + dx, y + dy);
}

std::string grass() {
    Brush brush(512, 512);
    Dice dice("grass");
    brush.rect(0, 0, 1, 1).fill(Color::hex(0xDCDCDC));

    auto scatter = [&](int count, float alpha, auto draw) {
        for (int i = 0; i < count; ++i) {
            float grey = dice.between(.68f, 1);
            float x = dice.between(0, 1);
            float y = dice.between(0, 1);
            float size = dice.between(.4f, 1);
            Color color = {grey * grey * 1.14f, grey, grey * .96f, alpha};  // light grass looks dry, dark grass fresh
            tiled(x, y, [&](float atX, float atY) { draw(atX, atY, size, color); });
        }
    };

    // Faint patches, and over them the blades.
    scatter(900, .2f, [&](float x, float y, float size, Color color) { brush.circle(x, y, size * .035f).glow(color); });
    scatter(16000, .45f, [&](float x, float y, float size, Color color) { brush.rect(x, y, .003f, size * .016f).fill(color); });
    return brush.jpeg();
}

std::string net() {
    Brush brush(32, 32);
    brush.rect(.46f, 0, .08f, 1).fill(kWhite);
    brush.rect(0, .46f, 1, .08f).fill(kWhite);
    return brush.png();
}

std::string glowOfLamp() {
    Brush brush(128, 128);
    brush.circle(.5f, .5f, .5f).glow({.8f, .86f, 1, .4f});
    brush.circle(.5f, .5f, .2f).glow({1, 1, .95f, .9f});
    brush.star(.5f, .5f, .48f, 4, .04f).fill({1, 1, 1, .3f});
    return brush.png();
}

void paintStars(Brush& brush, Dice& dice) {
    for (int i = 0; i < 160; ++i)
        brush.circle(dice.between(0, 1), dice.between(.12f, .36f), dice.between(.0004f, .001f))
            .fill({1, 1, 1, dice.between(.3f, .9f)});
}

void paintClouds(Brush& brush, Dice& dice) {
    for (int i = 0; i < 9; ++i) {
        float x = dice.between(.1f, .9f);
        float y = dice.between(.12f, .36f);
        for (int puff = 0; puff < 44; ++puff)
            brush.circle(x + dice.between(-.06f, .06f), y + dice.between(-.006f, .004f), dice.between(.007f, .018f))
                .glow({1, 1, 1, .5f});
    }
}

// The sky covers a third of the way round, with the town on the horizon.
std::string sky(bool night) {
    Brush brush(1024, 512);
    Dice dice("sky");
    float horizon = brush.height();

    brush.rect(0, 0, 1, horizon).fill(Color::hex(night ? 0x060A1C : 0x3F86DB), Color::hex(night ? 0x26345E : 0xCFE6F7));

    if (night) paintStars(brush, dice);
    else paintClouds(brush, dice);

    // Houses with their windows, which stand in columns and floors. Half of the way from one window to the next is wall.
    constexpr float kColumn = .004f, kFloor = .006f;
    constexpr int kFloors = 14;
    for (float x = 0; x < .97f; x += dice.between(.015f, .045f)) {
        float width = dice.between(.014f, .03f);
        float height = dice.between(.06f, .14f);
        brush.rect(x, horizon - height, width, height).fill(dark(Color::hex(night ? 0x1A2240 : 0xA9BDD2), dice.between(0, .15f)));
        for (int window = 0; window < 26; ++window) {
            int columns = int(width / kColumn) - 1;
            float left = x + kColumn / 2 + float(dice.roll(columns)) * kColumn;
            float top = horizon - height + float(1 + dice.roll(kFloors)) * kFloor;
            brush.rect(left, top, kColumn / 2, kFloor / 2).fill(night ? Color::hex(0xF2D58A, .8f) : Color::hex(0xE4EEF7, .6f));
        }
    }

    // Trees before them. What reaches over one edge comes in at the other, where the picture is repeated.
    for (int i = 0; i < 260; ++i) {
        Color leaves = dark(Color::hex(night ? 0x11202A : 0x4F8455), dice.between(0, .3f));
        float x = dice.between(0, 1);
        float y = horizon - dice.between(0, .05f);
        float radius = dice.between(.008f, .018f);
        for (float wrap : {-1.f, 0.f, 1.f}) brush.circle(x + wrap, y, radius).fill(leaves);
    }
    return brush.jpeg();
}

// Paints a picture and its mask at once. What is `team` is white in the mask, and gets the team's colour in the game.
struct Pair {
    Brush picture, mask;
    Pair(int width, int height) : picture(width, height), mask(width, height) { mask.rect(0, 0, 1, mask.height()).fill(kBlack); }
    void fill(Color color, bool team, auto path) {
        path(picture).fill(color);
        path(mask).fill(team ? kWhite : kBlack);
    }
};

struct Fan {
    Color shirt, skin, hair;
    bool wearsColors, hasScarf;
    float lower, lean;  // how far his head is down and to the right; 1 is the width of a seat
};

Fan fanOf(Dice& dice) {
    // What is seen more often stands here more than once.
    constexpr uint32_t kCoats[] = {0xE8E6E0, 0x2B3140, 0x596273, 0x8A7560, 0xC9C5BA, 0x3C4A5E, 0x7A4A48, 0x56664F, 0xE8E6E0};
    constexpr uint32_t kSkins[] = {0xEBC6A6, 0xE5BA95, 0xEBC6A6, 0xCF9F78, 0xA87852, 0x7F573C};
    constexpr uint32_t kHairs[] = {0x241C19, 0x241C19, 0x3F2C20, 0x6B4A2C, 0xB08F55, 0x99958F};
    bool wearsColors = dice.roll(100) < 62;
    return {.shirt = wearsColors ? dark(kWhite, dice.between(0, .22f)) : Color::hex(dice.pick(kCoats)),
        .skin = Color::hex(dice.pick(kSkins)),
        .hair = Color::hex(dice.pick(kHairs)),
        .wearsColors = wearsColors,
        .hasScarf = dice.roll(4) == 0,
        .lower = dice.between(-.1f, .1f),
        .lean = dice.between(-.07f, .07f)};
}

// Paints somebody into a cell that is 1 wide and 2 high.
void paintFan(Pair& to, const Fan& fan, Vec2 corner, bool cheers) {
    constexpr float kUnit = 1.f / kCrowdColumns;
    constexpr bool kOfTeam = true, kOfHimself = false;  // who gives a block its colour

    // `x` is where its middle is, from the middle of the cell; `y` is its top.
    auto block = [&](float x, float y, float width, float height, float radius, Color color, bool team) {
        to.fill(color, team, [&](Brush& b) -> Brush& {
            return b.rect(
                corner.x + (.5f + x - width / 2) * kUnit, corner.y + y * kUnit, width * kUnit, height * kUnit, radius * kUnit);
        });
    };

    float head = (cheers ? .5f : .56f) + fan.lower;
    float shoulders = head + .5f;
    constexpr float kFoot = 1.97f;  // right above the lower edge of the cell

    // Raised arms, and the hands.
    for (float side : {-.38f, .38f}) {
        if (cheers) block(side, head - .2f, .18f, .85f, .08f, dark(fan.shirt, .12f), fan.wearsColors);
        block(side, cheers ? head - .33f : shoulders + .5f, .19f, .2f, .09f, fan.skin, kOfHimself);
    }

    // The trunk, and the head: hair, face and eyes.
    block(0, shoulders, cheers ? .74f : .88f, kFoot - shoulders, .22f, fan.shirt, fan.wearsColors);
    block(fan.lean, head - .04f, .58f, .5f, .25f, fan.hair, kOfHimself);
    block(fan.lean, head + .13f, .48f, .43f, .2f, fan.skin, kOfHimself);
    for (float eye : {-.1f, .1f}) block(fan.lean + eye, head + .27f, .055f, .08f, .02f, dark(fan.hair), kOfHimself);

    // A scarf in the team's colour, with a pale patch in its middle.
    if (!fan.hasScarf) return;
    float scarf = cheers ? head - .36f : shoulders + .02f;
    block(0, scarf, cheers ? .96f : .6f, .17f, .04f, kWhite, kOfTeam);
    block(0, scarf, .16f, .17f, 0, Color::hex(0xF0EEE8), kOfHimself);
}

// The pictures of a stand of which so many percent of the seats are taken: the people, and the seats under them.
void packCrowd(Packer& to, int number, int percent) {
    Pair crowd(1024, 512);
    Dice dice("fans");
    for (int row = 0; row < kCrowdRows; ++row)
        for (int column = 0; column < kCrowdColumns; ++column) {
            Fan fan = fanOf(dice);  // also for an empty seat, so that each crowd shows the same people
            if (dice.roll(100) >= percent) continue;

            // Seated in the upper half of the picture, and standing in the lower one.
            for (bool cheers : {false, true}) {
                int cellRow = row + (cheers ? kCrowdRows : 0);
                paintFan(crowd, fan, Vec2{float(column), 2 * float(cellRow)} * (1.f / kCrowdColumns), cheers);
            }
        }
    to.pack(Format::text("tex_bg_cmn_audience_{0:D2}_alp.psd", number), crowd.picture.png());
    to.pack(Format::text("tex_bg_cmn_audience_{0:D2}_msk.psd", number), crowd.mask.png());

    // The fuller the stand, the less light gets down to its seats.
    Pair seats(256, 128);
    float gloom = float(percent) / 220;
    float width = 1.f / kSeatColumns;
    float height = seats.picture.height() / kSeatRows;
    seats.picture.rect(0, 0, 1, 1).fill(dark(Color::hex(0x7C8087), gloom));
    for (int row = 0; row < kSeatRows; ++row)
        for (int column = 0; column < kSeatColumns; ++column) {
            bool isCloth = row == 0 && column < 2;  // the cells that colour the flags: the team's colour and white
            bool hasTeamColor = !isCloth || column == 0;
            seats.fill(dark(kWhite, isCloth ? 0 : gloom), hasTeamColor, [&](Brush& b) -> Brush& {
                return b.rect((float(column) + .1f) * width, (float(row) + .1f) * height, width * .8f, height * .6f, width * .2f);
            });
        }
    to.pack(Format::text("tex_bg_cmn_sheet_{0:D2}_dif.psd", number), seats.picture.png());
    to.pack(Format::text("tex_bg_cmn_sheet_{0:D2}_msk.psd", number), seats.mask.png());
}

// The game's own boards. A sponsor's board has the number of the sponsor plus `kFirstSponsor`.
constexpr Sponsor kOwnBoards[] = {
    {0, "PALVO", "futbol-o", 0x14306B, 0xFFFFFF},
    {1, "FAIR PLAY", "heart", 0xF4C430, 0x1B2438},
    {2, "CLUB TV", "television", 0xC8322C, 0xFFFFFF},
    {3, "ROAD TO GLORY", "trophy", 0x15181F, 0xF5CB5C},
};
constexpr int kFirstSponsor = 10;

void packBoard(Packer& to, const Sponsor& board, int number) {
    Brush brush(512, 64);
    Color ground = Color::hex(board.ground);
    Color ink = Color::hex(board.ink);
    float height = brush.height();
    brush.rect(0, 0, 1, height).fill(light(ground, .1f), dark(ground, .12f));

    // A thin line around the letters makes them bolder.
    brush.text(board.name, .5f, height / 2, height * .62f).keepPath().fill(ink);
    brush.stroke(ink, .003f);

    for (float x : {.08f, .92f}) brush.icon(board.icon, x, height / 2, height * .6f).fill(ink);
    to.pack(Format::text("tex_bg_cmn_billboard_{0:D8}_dif.psd", number), brush.png());
}

}  // namespace

Pictures paintPictures() {
    constexpr bool kAtNight = true;
    return {grass(), net(), glowOfLamp(), {sky(!kAtNight), sky(kAtNight)}};
}

void packDressing(Packer& to) {
    // The game knows three crowds by their numbers: a thin one, a good one, and a full house.
    for (auto [number, percent] : {std::pair{1, 30}, {2, 82}, {3, 97}}) packCrowd(to, number, percent);
    for (auto& board : kOwnBoards) packBoard(to, board, board.id);
    for (auto& sponsor : kSponsors) packBoard(to, sponsor, kFirstSponsor + sponsor.id);
}

}  // namespace content::stadium
