#pragma once

#include "sandbox/content/Brush.h"

#include <span>

namespace content {

// What is drawn, by name: the same name always gives the same picture.
using Painter = void (*)(Brush& brush, Dice& dice, std::string_view name);
struct Kind {
    std::string_view begin;  // how the names of these pictures begin
    Painter paint;
    int width, height;
    bool isOpaque = false;  // whether nothing shines through: the picture is then stored as JPEG, which is smaller
    float side = 0;         // for wide screens: what is added to either side of the picture, as a share of its width
};
// Packs the pictures of a list, each drawn as the first kind that its name begins with.
void packPictures(const std::string& list, std::span<const Kind> kinds, const std::string& folder);  // in Pictures.cpp

// ---- Crests.cpp
void emblem(Brush& brush, Dice& dice, std::string_view name);
void cup(Brush& brush, Dice& dice, std::string_view name);
void league(Brush& brush, Dice& dice, std::string_view name);
void division(Brush& brush, Dice& dice, std::string_view name);
void flag(Brush& brush, Dice& dice, std::string_view name);
int numberIn(std::string_view name);  // the last number in a name: 7 in "icon_formation007.png"

// ---- WorldMap.cpp
void worldMap(Brush& brush, Dice& dice, std::string_view name);
void region(Brush& brush, Dice& dice, std::string_view name);  // marks the region on a map of the world

// ---- Things.cpp
void item(Brush& brush, Dice& dice, std::string_view name);
void gems(Brush& brush, Dice& dice, std::string_view name);  // a heap; the number in the name is how many rows it has
void wear(Brush& brush, Dice& dice, std::string_view name);
void badge(Brush& brush, Dice& dice, std::string_view name);  // a round one, for a play style, an ability or an event
void shirt(Brush& brush, Dice& dice, std::string_view name);
void pants(Brush& brush, Dice& dice, std::string_view name);
void socks(Brush& brush, Dice& dice, std::string_view name);
void kit(Brush& brush, Dice& dice, std::string_view name);
void formation(Brush& brush, Dice& dice, std::string_view name);
void card(Brush& brush, Dice& dice, std::string_view name);
void boardCard(Brush& brush, Dice& dice, std::string_view name);  // a card of the star challenge; 0 is its back
void shade(Brush& brush, Dice& dice, std::string_view name);      // covers a card
void band(Brush& brush, Dice& dice, std::string_view name);       // a ribbon in the colour of a rank

// ---- Banners.cpp
void playerName(Brush& brush, Dice& dice, std::string_view name);
void divisionName(Brush& brush, Dice& dice, std::string_view name);
void banner(Brush& brush, Dice& dice, std::string_view name);

// ---- Scouting.cpp
void gachaBanner(Brush& brush, Dice& dice, std::string_view name);  // its left half is free for a name
void desk(Brush& brush, Dice& dice, std::string_view name);         // seen from above
void deskThing(Brush& brush, Dice& dice, std::string_view name);    // something that lies on the desk

// ---- TownBuildings.cpp
void stadium(Brush& brush, Dice& dice, std::string_view name);
void clubhouseBuilding(Brush& brush, Dice& dice, std::string_view name);
void fanSquare(Brush& brush, Dice& dice, std::string_view name);

// ---- TownMap.cpp
void townMap(Brush& brush, Dice& dice, std::string_view name);

// ---- Places.cpp
void pitch(Brush& brush, Dice& dice, std::string_view name);
void matchPitch(Brush& brush, Dice& dice, std::string_view name);  // to scale; 1 to 3 are by day, 4 to 6 at night
void night(Brush& brush, Dice& dice, std::string_view name);       // a full stadium at night
void lockers(Brush& brush, Dice& dice, std::string_view name);
void office(Brush& brush, Dice& dice, std::string_view name);
void town(Brush& brush, Dice& dice, std::string_view name);
void plain(Brush& brush, Dice& dice, std::string_view name);

// ---- Clubhouse.cpp
void clubhouse(Brush& brush, Dice& dice, std::string_view name);

inline constexpr Color kNavy = Color::hex(0x16243A), kBlue = Color::hex(0x2F6FE0), kGold = Color::hex(0xF5B931),
                       kWhite = Color::hex(0xFFFFFF);
// Strong colours, of which many things get one by lot: crests, cups, houses.
inline constexpr Color kRed = Color::hex(0xD6293E), kSea = Color::hex(0x1F57C3), kGreen = Color::hex(0x118A5A),
                       kAmber = Color::hex(0xF0A81C), kPurple = Color::hex(0x6D3BB8), kTeal = Color::hex(0x0E9FB5),
                       kOrange = Color::hex(0xE8622C), kDusk = Color::hex(0x1B2A49), kWine = Color::hex(0x8E1F3F),
                       kLeaf = Color::hex(0x2E9E3F), kCoal = Color::hex(0x35393F), kPink = Color::hex(0xC0267F);
inline constexpr Color kStrong[] = {kRed, kSea, kGreen, kAmber, kPurple, kTeal, kOrange, kDusk, kWine, kLeaf, kCoal, kPink};
// The colours of rarities, from plain to rare.
inline constexpr Color kRanks[] = {Color::hex(0x8A97A8), Color::hex(0xB0744A), Color::hex(0x7F93AB), Color::hex(0xD9A21B),
    Color::hex(0x7A4FD0), Color::hex(0xE0457B), Color::hex(0x19A7A0)};

}  // namespace content
