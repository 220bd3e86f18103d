#pragma once

#include "engine/ui/Skin.h"

class AnimatorController;
class Button;
class Label;

// How the stand-ins of the HUD look: dark plates that the pitch shines through, white words, and the colours of the teams.
namespace hud {

using namespace engine::skin;

inline constexpr Color kNight = Color::hex(0x0A1526, .84f), kDeep = Color::hex(0x0A1526, .96f),
                       kRaised = Color::hex(0x22324C, .9f);
inline constexpr Color kSoft = Color::hex(0xB4C0D2), kSun = Color::hex(0xFFCB3D);
inline constexpr Color kGood = Color::hex(0x35D07F), kBad = Color::hex(0xFF5468);
inline constexpr auto kLeft = TextAlign::MiddleLeft, kCenter = TextAlign::MiddleCenter, kRight = TextAlign::MiddleRight;

template <class... E>
Node& put(Node& parent, const E&... elements) {
    (elements.node()->SetParent(&parent), ...);
    return parent;
}
Node& box(Node& parent, const char* name = "Box");
// Fixed to that corner or edge of its parent, as a share; as large as what it holds, or as told.
Node& dock(Node& node, Vec2 corner, Vec2 offset = {}, Vec2 size = {});
Node& plate(Node& node, Color color = kNight, float radius = 14);
Node& row(Node& node, LayoutGroup::Padding padding = {}, float spacing = 10, TextAlign align = kCenter);
Node& column(Node& node, LayoutGroup::Padding padding = {}, float spacing = 8, TextAlign align = TextAlign::UpperCenter);
// Dims the pitch; gives the sheet in its middle, which takes one thing below the other.
Node& window(Node& root);
void say(const engine::ElementBase& label, float size, Color color = kWhite, TextAlign align = kCenter, bool bold = true);
void face(const engine::ElementBase& button, const char* icon, float size = 76);  // a picture instead of words
void sized(const engine::ElementBase& element, float width, float height);
void crest(const engine::ElementBase& emblem, float size);
void hide(const engine::ElementBase& element);

void fades(Node& node);  // in and out, as a panel within another does
// Comes in, stays, and goes by itself after so many seconds. `slides`: from the side, else it grows.
Ref<AnimatorController> popUp(float seconds, bool slides = false);
void popsUp(Node& node, float seconds, bool slides = false);

}  // namespace hud
