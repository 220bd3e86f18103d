#pragma once

#include "engine/Geometry.h"
#include "engine/String.h"

// The fixed palette: kits, skin and hair go over the wire as indices in it.
struct ColorDef {
    // clang-format off
    enum : int {  // the colours of kits
        UC_None, UC_Gray1, UC_Gray2, UC_Gray3, UC_Gray4, UC_Gold1, UC_Gold2, UC_Gold3, UC_Gold4, UC_Yellow1, UC_Yellow2,
        UC_Yellow3, UC_Yellow4, UC_Pink1, UC_Pink2, UC_Pink3, UC_Pink4, UC_Violet1, UC_Violet2, UC_Violet3, UC_Violet4,
        UC_Blue1, UC_Blue2, UC_Blue3, UC_Blue4, UC_LightGreen1, UC_LightGreen2, UC_LightGreen3, UC_LightGreen4, UC_Cyan1,
        UC_Cyan2, UC_Cyan3, UC_Cyan4
    };
    // clang-format on
    static constexpr int UniformCount = 33, SkinCount = 7, HairCount = 17;

    // Black for an index outside the palette.
    static Color GetUniformColor(int index);
    static Color GetSkinColor(int index);
    static Color GetHairColor(int index);

    // The colour of the cloth, and those of the patterns that the kit's picture has in its red, green and blue.
    enum UNIFORMSET_COLOR_TYPE { BASE_COLOR, R_COLOR, G_COLOR, B_COLOR };
    // Kit sets write a colour as red * 1000000 + green * 1000 + blue; below 1 is black.
    static Color GetUniformSetColor(int decimalColor);
    static int GetUniformSetDefaultColorDecimal(int type);
    static Color GetUniformSetDefaultColor(int type) { return GetUniformSetColor(GetUniformSetDefaultColorDecimal(type)); }

    static constexpr Color TextColor_Black = Color::hex(0x616161), TextColor_Gray = Color::hex(0xB6B6B6),
                           TextColor_White = Color::hex(0xFFFFFF), TextColor_Pink = Color::hex(0xE9238E),
                           TextColor_Blue = Color::hex(0x0DD0E7), TextColor_Green = Color::hex(0x1DC487),
                           TextColor_Red = Color::hex(0xFF0000);
    static constexpr Color PosColor_GK = Color::hex(0xFF1144), PosColor_FW = Color::hex(0x11BB00),
                           PosColor_MF = Color::hex(0xFF8800), PosColor_DF = Color::hex(0x1177EE);
    static constexpr Color TacticColor_Counter = Color::hex(0xFF1144), TacticColor_Center = Color::hex(0x11BB00),
                           TacticColor_Possession = Color::hex(0xFF8800), TacticColor_Side = Color::hex(0x1177EE),
                           TacticColor_Balance = Color::hex(0x616161);
    static constexpr Color ListColor_White = Color::hex(0xFFFFFF), ListColor_Pink = Color::hex(0xF9F2F6);
    static constexpr Color StatusColor_Up = Color::hex(0x0DD0E7), StatusColor_Down = Color::hex(0xFE1187),
                           StatusColor_Stay = Color::hex(0x11BD78), StatusColor_Mask = Color::hex(0xB6B6B6);

    static Color GetTextColor(bool isHighlight) { return isHighlight ? TextColor_Pink : TextColor_Black; }
    static Color GetPosColor(int posId);
    static Color GetTacticColor(int tacticsId);
    static Color GetListColor(int index) { return index & 1 ? ListColor_Pink : ListColor_White; }
};

struct ColorDefExtensions {
    static Color GetComplementaryColor(Color color);
};

struct ColorExt {
    static String Hex(Color color);                        // "#RRGGBBAA", as rich text and text arguments take it
    static String color(const String& text, Color color);  // makes it rich text in this colour
    static String color(int number, Color color);
};
