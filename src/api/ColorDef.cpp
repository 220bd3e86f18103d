/*
 * Turns palette indices, packed decimals and ids into colours, and colours into rich text. The
 * palette lookups share one bounds-checked helper, while positions and tactics go through switches
 * with a fallback colour. No state is kept, so calls may come in any order.
 */
#include "api/ColorDef.h"

#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "engine/Format.h"

#include <algorithm>
#include <cmath>

namespace {

// The order must match the UC_ constants, which are the indices here: UC_Gold2 is 6 and gives
// 0xCCAB51.
constexpr uint32_t kUniform[ColorDef::UniformCount] = {
    0xFFFFFF,                                // none
    0xDFDEDA, 0xA7A6A6, 0x626161, 0x262524,  // gray
    0xBEAB78, 0xCCAB51, 0x856937, 0x564227,  // gold
    0xE7D77C, 0xE7C80E, 0xE79A18, 0xEA6A16,  // yellow
    0xE978C3, 0xE160B8, 0xE11E1E, 0x960000,  // pink
    0xDB77DB, 0x9162DB, 0x992CE5, 0x5F0FBF,  // violet
    0x6CAADB, 0x137EE5, 0x2751DB, 0x2237BA,  // blue
    0xB9E766, 0x68D02F, 0x1A981A, 0x115820,  // light green
    0x6FE1A6, 0x18ABAB, 0x166971, 0x0F383E,  // cyan
};
constexpr uint32_t kSkin[ColorDef::SkinCount] = {0xFFFFFF, 0xFFD7AF, 0xE6AF7D, 0xE19B5A, 0xC89655, 0x9B6941, 0x633F22};
constexpr uint32_t kHair[ColorDef::HairCount] = {
    0xFFFFFF, 0xDCDCDC, 0xA0A0A0, 0x5A5A5A, 0x1E1E1E,  // gray
    0xBEBE78, 0xC8B43C, 0x787832, 0x46461E,            // gold
    0xDCC8A0, 0x8C6E46, 0x78501E, 0x46280A,            // beige
    0x3C6EDC, 0x64C850, 0xFF5050, 0x9664FF,            // blue, green, red, violet
};

constexpr Color kBlack = Color::hex(0);

template <size_t N>
Color pick(const uint32_t (&palette)[N], int index) {
    // As unsigned, a negative index becomes huge, so this one comparison rejects both ends.
    return uint32_t(index) < N ? Color::hex(palette[index]) : kBlack;
}

}  // namespace

Color ColorDef::GetUniformColor(int index) { return pick(kUniform, index); }
Color ColorDef::GetSkinColor(int index) { return pick(kSkin, index); }
Color ColorDef::GetHairColor(int index) { return pick(kHair, index); }

Color ColorDef::GetUniformSetColor(int decimalColor) {
    if (decimalColor < 1) return kBlack;
    // Keeps each part within its eight bits, so that 300 becomes 44 instead of spilling into the
    // next channel.
    auto byte = [](int value) { return uint32_t(value & 255); };
    // Three decimal digits belong to each channel: 255128000 splits into 255, 128 and 0.
    uint32_t red = byte(decimalColor / 1000000);
    uint32_t green = byte(decimalColor / 1000 % 1000);
    uint32_t blue = byte(decimalColor % 1000);
    return Color::hex(red << 16 | green << 8 | blue);
}

int ColorDef::GetUniformSetDefaultColorDecimal(int type) {
    switch (type) {
        case R_COLOR: return 255000000;
        case G_COLOR: return 255000;
        case B_COLOR: return 255;
        default: return 0;
    }
}

Color ColorDef::GetPosColor(int posId) {
    switch (posId) {
        case GameDef::POS_ID_DF: return PosColor_DF;
        case GameDef::POS_ID_MF: return PosColor_MF;
        case GameDef::POS_ID_FW: return PosColor_FW;
        // Goalkeepers have no case of their own; they share this colour with unknown ids.
        default: return PosColor_GK;
    }
}

Color ColorDef::GetTacticColor(int tacticsId) {
    switch (tacticsId) {
        case TacticsDef::CENTER_ATTACK: return TacticColor_Center;
        case TacticsDef::POSESSION: return TacticColor_Possession;
        case TacticsDef::SIDE_ATTACK: return TacticColor_Side;
        case TacticsDef::COUNTER: return TacticColor_Counter;
        default: return TacticColor_Balance;
    }
}

// The opposite hue, just as light.
Color ColorDefExtensions::GetComplementaryColor(Color c) {
    // Subtracting from this sum swaps the largest and smallest channel, which keeps the lightness:
    // (1, 0.5, 0) becomes (0, 0.5, 1). A gray stays as it is.
    float sum = std::max({c.r, c.g, c.b}) + std::min({c.r, c.g, c.b});
    return {sum - c.r, sum - c.g, sum - c.b, 1};
}

String ColorExt::Hex(Color c) {
    // Clamping first keeps every channel at two hex digits; 0.5 gives 127.5, rounded to 128, or 80
    // in hex.
    auto byte = [](float part) { return int(std::lround(std::clamp(part, 0.f, 1.f) * 255)); };
    return Format::text("#{0:X2}{1:X2}{2:X2}{3:X2}", byte(c.r), byte(c.g), byte(c.b), byte(c.a));
}

String ColorExt::color(const String& text, Color color) { return Format::text("<color={0}>{1}</color>", Hex(color), text); }

String ColorExt::color(int number, Color c) { return color(Format::number(int64_t(number)), c); }
