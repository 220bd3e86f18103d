// The portraits on cards.
#include "api/ColorDef.h"
#include "engine/Format.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Names.h"
#include "sandbox/content/Painters.h"
#include "sandbox/content/figures/Figures.h"
#include "sandbox/content/figures/Sitter.h"
#include "sandbox/server/rules/Origins.h"

namespace content {
namespace {

// Paints the portraits whose sitter follows from the number in a picture's name. That number finds
// a face, a hairstyle, a hair colour and perhaps an accessory, and the finished sitter goes to the
// shared portrait painter, in a suit for managers and agents. Previews of hairstyles and
// accessories use a dummy instead, and a shirt is a white layer of its own. The table at the end
// chooses the painter by how the name begins.
constexpr Color kGround = Color::hex(0xE4ECF6);  // behind a hairstyle or an accessory that can be chosen

Sitter playerWith(int id) {
    Sitter sitter{.face = sandbox::faceIdOf(id), .hair = sandbox::hairstyleOf(id)};
    sitter.hairColor = ColorDef::GetHairColor(sandbox::complexionOf(id).hair);
    return sitter;
}

// The cells are text, and atoi makes 0 of one that is empty or holds no number. An accessory id
// other than 1 gives no accessory.
Sitter managerWith(int id) {
    auto cell = [&](const char* column) { return std::atoi(masterText("Headcoach", column, id).c_str()); };
    return {.face = cell("face_id"),
        .hair = cell("hair_id"),
        .hairColor = ColorDef::GetHairColor(cell("hair_color_id")),
        .accessory = cell("accessory_id") == 1 ? Glasses : NoAccessory};
}

// One agent for each country: Japan, Korea, Brazil, Spain, Italy and England.
Sitter agentWith(int id) {
    constexpr struct {
        int face, hair, color;
    } kAgents[] = {{203, 4, 4}, {207, 2, 4}, {403, 8, 4}, {302, 3, 12}, {304, 11, 10}, {102, 7, 9}};
    // Id 1 takes the first row, 6 the last, and 7 the first again. The unsigned cast keeps the
    // index inside the table for id 0, too.
    auto& agent = kAgents[size_t(id - 1) % std::size(kAgents)];
    return {.face = agent.face, .hair = agent.hair, .hairColor = ColorDef::GetHairColor(agent.color)};
}

void portrayInSuit(Sitter sitter, Brush& brush) {
    sitter.outfit = Outfit::Suit;
    portray(sitter, brush);
}

void player(Brush& brush, Dice&, std::string_view name) { portray(playerWith(numberIn(name)), brush); }

void manager(Brush& brush, Dice&, std::string_view name) {
    int id = numberIn(name);
    bool wasPlayer = sandbox::canBecomeCoach(id);  // he has kept his id, and his face
    portrayInSuit(wasPlayer ? playerWith(id) : managerWith(id), brush);
}

void agent(Brush& brush, Dice&, std::string_view name) { portrayInSuit(agentWith(numberIn(name)), brush); }

// Laid over a portrait: "player_shirt_1000003_1.png" is white where that pattern has its second colour.
void playerShirt(Brush& brush, Dice&, std::string_view name) {
    constexpr int kClothPixels = 512;
    int color = numberIn(name);  // 0 is the whole shirt; 1 to 3 are its second, third and fourth colour
    // Without its last part, the name in the example is "player_shirt_1000003", which leaves
    // pattern 3.
    int pattern = numberIn(name.substr(0, name.rfind('_'))) % 1000;  // the ids of patterns begin at 1000000
    Brush painted(kClothPixels, kClothPixels);
    paintShirt(painted, pattern);
    Picture cloth(painted);
    portrayShirt(
        [&](Vec2 place) {
            // The cloth is a mask: its red, green and blue say how much of the second, third and
            // fourth colour lies at this place. The chosen share becomes the alpha of pure white.
            // For color 1 that is mask.r; for 0 it is 1 everywhere.
            Color mask = cloth.at(place);
            float shares[] = {1, mask.r, mask.g, mask.b};
            return Color{1, 1, 1, shares[color]};
        },
        brush);
}

void hairStyle(Brush& brush, Dice&, std::string_view name) {
    brush.rect(0, 0, 1, 1, .1f).fill(kGround);
    // Stays 0 if no row has the number. If several have it, the last one wins.
    int style = 0;
    for (auto& hair : kPhotoHair)
        if (hair.part == numberIn(name)) style = hair.style;
    portrayDummy(style, NoAccessory, brush);
}

void accessory(Brush& brush, Dice&, std::string_view name) {
    constexpr int kShortHair = 2;
    brush.rect(0, 0, 1, 1, .1f).fill(kGround);
    portrayDummy(kShortHair, name.ends_with("01.png") ? Glasses : name.ends_with("02.png") ? Headband : NoAccessory, brush);
}

// Painted from back to front: shoulders, neck, head, question mark. The neck begins at .58 and the
// head ends at .68, so the head has to come later to cover the overlap.
void nobody(Brush& brush, Dice&, std::string_view) {
    Color gray = Color::hex(0x9FACBC);
    brush
        .curve({{.1f, 1}, {.1f, .8f}, {.24f, .74f}, {.4f, .71f}, {.45f, .78f}, {.55f, .78f}, {.6f, .71f}, {.76f, .74f},
            {.9f, .8f}, {.9f, 1}})
        .fill(light(gray, .1f), dark(gray, .1f));
    brush.rect(.42f, .58f, .16f, .2f).fill(dark(gray, .08f));
    brush
        .curve({{.29f, .36f}, {.28f, .1f}, {.72f, .1f}, {.71f, .36f}, {.71f, .56f}, {.6f, .68f}, {.5f, .68f}, {.4f, .68f},
            {.29f, .56f}, {.29f, .36f}})
        .fill(light(gray, .25f), gray);
    brush.text("?", .5f, .4f, .3f).fill(kWhite);
}

constexpr int kPixels = Portrait::kPixels;

// Of several rows that fit a name, the first one counts.
constexpr Kind kKinds[] = {
    {"player_shirt", playerShirt, kPixels, kPixels},
    {"player_icon", player, kPixels, kPixels},
    {"starchallenge_eventface", player, kPixels, kPixels},
    {"player_ic_s_0000", nobody, kPixels, kPixels},
    {"manager_ic_s_0000.png", nobody, kPixels, kPixels},
    {"manager", manager, kPixels, kPixels},
    {"agent_ic_s_0000.png", nobody, kPixels, kPixels},
    {"agent", agent, kPixels, kPixels},
    {"ch_hir_", hairStyle, kPixels, kPixels},
    {"ch_accessary_", accessory, kPixels, kPixels},
    {"icon_ph_acce", accessory, kPixels, kPixels},
};

}  // namespace

// Names in the list that no row fits are skipped. The rows for number 0000 must stay above
// "manager" and "agent", which would otherwise catch those names first.
void makePortraits(const std::string& folder) { packPictures("sandbox/content/portraits.txt", kKinds, folder); }

}  // namespace content
