#pragma once

#include <cstdint>

namespace content {

// A sponsor, as shirts and boards show him. The user chooses among the first six; each rival has one of the others.
struct Sponsor {
    int id;
    const char *name, *icon;
    uint32_t ground, ink;  // the colours of their boards
};
inline constexpr Sponsor kSponsors[] = {
    {1, "MINATO", "anchor", 0xF4F5F2, 0x14557A},
    {2, "AOZORA AIR", "plane", 0x1E8FE0, 0xFFFFFF},
    {3, "HAYABUSA", "truck", 0x17784A, 0xFFFFFF},
    {4, "HINODE", "lightbulb-o", 0xF2B01E, 0x1B2438},
    {5, "TSUBAME", "car", 0xA3202B, 0xFFFFFF},
    {6, "GINGA", "globe", 0x2B2352, 0x9FE3FF},
    {21, "KOMOREBI", "leaf", 0xE9F3DC, 0x2C6A33},
    {22, "UMIKAZE", "ship", 0x0F5E7C, 0xFFFFFF},
    {23, "ASAGIRI TEA", "coffee", 0x5B3A22, 0xF6E7C8},
    {24, "TOKIWA", "wrench", 0xF4F5F2, 0x8A2E1F},
    {25, "RAIMEI", "bolt", 0x16181F, 0xFFD23C},
    {26, "HOSHIZORA", "star", 0x1B2A5C, 0xFFE9A8},
    {27, "NAMIKI", "book", 0xF1ECE0, 0x34405A},
    {28, "YUKIDOKE", "tint", 0xDDF1FA, 0x1F6FA0},
    {29, "MOMIJI", "tree", 0xB9401F, 0xFFFFFF},
    {30, "HIBIKI", "music", 0x5A2B78, 0xFFFFFF},
};

}  // namespace content
