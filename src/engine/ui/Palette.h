#pragma once

#include "engine/Geometry.h"

// The colours of the user interface, by what they are for. Only illustrations have others.
namespace palette {

inline constexpr Color kWhite = {1, 1, 1, 1}, kNothing = {0, 0, 0, 0};

// On light ground
inline constexpr Color kInk = Color::hex(0x24324A);
inline constexpr Color kFaint = Color::hex(0x66728A);   // for captions
inline constexpr Color kOff = Color::hex(0x8D97A6);     // for what is not reached, not there or unchanged
inline constexpr Color kLine = Color::hex(0xC9D2DE);    // for borders and grids
inline constexpr Color kTrough = Color::hex(0xDBE2EA);  // the ground behind rows and gauges
inline constexpr Color kPanel = Color::hex(0xF0F4F9);   // a box on a card

// Dark ground, and what is written on it
inline constexpr Color kNight = Color::hex(0x0A1526);
inline constexpr Color kNavy = Color::hex(0x16243A);                // for bars
inline constexpr Color kDusk = Color::hex(0x1F4585);                // where a dark ground is lightest
inline constexpr Color kEdge = Color::hex(0x4C7BC8);                // the frame of a window
inline constexpr Color kSoft = Color::hex(0xB9C5D7);                // for captions
inline constexpr Color kTroughOnDark = Color::hex(0xFFFFFF, .18f);  // behind a gauge: on dark ground, kTrough would look full
inline constexpr Color kTeamEdge = Color::hex(0xFFFFFF, .5f);       // around a team's colour, which may be as dark as the ground

// Dark and see-through
inline constexpr Color kPlate = Color::hex(0x0A1526, .84f);  // lies under words on a picture
inline constexpr Color kDeep = Color::hex(0x0A1526, .96f);   // the ground of a dark window
inline constexpr Color kRaised = Color::hex(0x22324C, .9f);  // a box on kDeep
inline constexpr Color kDim = Color::hex(0x0A1526, .66f);    // lies over what is behind a window

// Meanings
inline constexpr Color kAccent = Color::hex(0x2F6FE0);  // for what can be tapped
inline constexpr Color kPale = Color::hex(0xDCE6F8);    // a ground for what can be tapped, not an ink: pale words are kSoft
inline constexpr Color kGold = Color::hex(0xFBB829);    // for what is chosen, reached or precious
inline constexpr Color kCream = Color::hex(0xFFF3CE);   // a ground for today and for one's own row
inline constexpr Color kRare = Color::hex(0xF8D77A);    // a golden ground for words in ink
inline constexpr Color kGood = Color::hex(0x0B7D52), kGoodOnDark = Color::hex(0x35D07F);
inline constexpr Color kBad = Color::hex(0xE03A4B), kBadOnDark = Color::hex(0xFF5468);
inline constexpr Color kWarning = Color::hex(0xF08A15);
inline constexpr Color kBoost = Color::hex(0x087A8C), kBoostOnDark = Color::hex(0x0DD0E7);  // a value that something has raised
inline constexpr Color kBonus = Color::hex(0xE9238E);                                       // for events and campaigns
inline constexpr Color kSpecial = Color::hex(0x6D3BB8);  // for skills, and for what is one of a kind

// From common to rarest: bronze, silver, gold, violet, pink.
inline constexpr Color kRarities[] = {
    Color::hex(0xB06A38), Color::hex(0x8FA3BA), Color::hex(0xE3A51A), Color::hex(0x7A4FD0), Color::hex(0xD8318F)};

// Things of the game
inline constexpr Color kGrass = Color::hex(0x2E8B4C), kGrassStripe = Color::hex(0x359A56), kGrassEdge = Color::hex(0x1F6B39);
inline constexpr Color kYellowCard = Color::hex(0xF0B400);
inline constexpr Color kKeyman[] = {
    Color::hex(0x5AF05A), Color::hex(0x4AB5FF)};  // the key man of the attack, that of the defence

constexpr Color faded(Color color, float alpha) { return {color.r, color.g, color.b, alpha}; }

}  // namespace palette
