#include "widgets/Stadium.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Palette.h"
#include "framework/ui/Manager.h"

#include <cmath>

namespace Palvo::Scenes::Shared {
namespace {

using engine::DrawList;

// In shares of the height.
constexpr float kHorizon = .42f;  // where the pitch ends
constexpr float kStand = .1f;     // how high the stands are behind the goal
constexpr float kBowl = .09f;     // how much higher they are at the sides
constexpr Color kNight = Color::hex(0x040A1C), kDusk = Color::hex(0x1B4C9C), kSteel = Color::hex(0x0A1530);
constexpr Color kNearGrass = Color::hex(0x0B4A2C), kFarGrass = Color::hex(0x2FA35A), kLine = {1, 1, 1, .7f};
constexpr Color kShirts[] = {{1, 1, 1, .5f}, Color::hex(0x7FB2FF, .5f), Color::hex(0xF5B931, .5f), Color::hex(0xE0455C, .45f)};

Color mixed(Color a, Color b, float share) {
    return {a.r + (b.r - a.r) * share, a.g + (b.g - a.g) * share, a.b + (b.b - a.b) * share, a.a + (b.a - a.a) * share};
}

// A number from 0 to 1 that looks random, but is always the same for the same place.
float noise(int x, int y) {
    float wild = std::sin(float(x) * 12.9898f + float(y) * 78.233f) * 43758.5453f;
    return wild - std::floor(wild);
}

class Picture : public engine::Visual {
public:
    std::vector<Handle<Object>> scenes;

    void OnFrame() override {
        std::erase_if(scenes, [](auto& scene) { return !scene; });
        if (scenes.empty()) node().Destroy();
    }

    void Draw(DrawList& all) const override {
        list = &all;
        area = node().rect();
        quad({at(0, kHorizon), at(0, 1), at(1, 1), at(1, kHorizon)}, kDusk, kNight);
        Stands();
        Pitch();
        for (float x : {.1f, .9f}) Lamps(x);
        quad({at(0, 0), at(0, .3f), at(1, .3f), at(1, 0)}, {0, 0, .05f, .75f}, {0, 0, .05f, 0});  // darker towards the foot
    }

private:
    Vec2 at(float x, float y) const { return {area.x + x * area.width, area.y + y * area.height}; }
    // A place on the pitch: x is -1 at its left edge and 1 at its right one, and the depth grows from 1 at our feet.
    Vec2 ground(float x, float depth) const {
        constexpr float kHalfWidth = .82f;  // of the pitch at our feet, in shares of the screen's width
        constexpr float kStretch = 1.16f;   // lifts the far end of the pitch, at a depth of 7, up to the horizon
        return at(.5f + x * kHalfWidth / depth, kHorizon * (1 - 1 / depth) * kStretch);
    }

    void quad(const Vec2 (&corners)[4], Color bottom, Color top) const {
        list->quad(nullptr, corners, {}, {bottom, top, top, bottom});
    }
    void patch(float left, float right, float near, float far, Color color) const {
        quad({ground(left, near), ground(left, far), ground(right, far), ground(right, near)}, color, color);
    }

    // The upper edge of the stands.
    static float rim(float x) { return kHorizon + kStand + kBowl * (2 * x - 1) * (2 * x - 1); }

    void Stands() const {
        constexpr int kColumns = 24, kSeats = 46, kRows = 16;
        constexpr float kFoot = kHorizon - .06f;  // the pitch is drawn over it
        constexpr float kLight = .006f;           // how high the light along the upper edge is
        for (int i = 0; i < kColumns; ++i) {
            float left = float(i) / kColumns;
            float right = float(i + 1) / kColumns;
            quad({at(left, kFoot), at(left, rim(left)), at(right, rim(right)), at(right, kFoot)}, mixed(kSteel, kDusk, .35f),
                kSteel);
            quad({at(left, rim(left)), at(left, rim(left) + kLight), at(right, rim(right) + kLight), at(right, rim(right))},
                Color::hex(0x8FC1FF), {1, 1, 1, .9f});
        }

        int moment = int(Clock::unscaledTime() * 8);  // in each one, other cameras flash in the crowd
        for (int row = 0; row < kRows; ++row)
            for (int seat = 0; seat < kSeats; ++seat) {
                float x = (float(seat) + noise(seat, row)) / kSeats;
                float crowd = rim(x) - .012f - kHorizon;  // how high the rows reach: to just below the edge of the stands
                float y = kHorizon + crowd * (float(row) + .3f) / kRows;  // the first row is a little above the pitch
                bool flash = noise(seat + moment * 7, row + moment) > .9985f;
                Vec2 place = at(x, y);
                float size = flash ? 7 : 4;
                list->fill(
                    {place.x, place.y, size, size}, flash ? palette::kWhite : kShirts[int(noise(row, seat) * 4)], size / 2);
            }
    }

    void Pitch() const {
        constexpr int kStripes = 12;                    // of grass
        constexpr int kPieces = 48;                     // of the centre circle
        constexpr float kDeepest = 7, kHalfway = 2.1f;  // the depths at the far end and at the halfway line
        constexpr float kHalfLine = .012f;              // half the width of a line
        constexpr float kGrassEdge = 5;                 // so far beyond the side line that the grass fills the screen
        float depth = 1;
        for (int i = 0; i < kStripes; ++i) {
            float next = depth * std::pow(kDeepest, 1.f / kStripes);  // so that the last stripe ends at the deepest place
            float far = std::log(next) / std::log(kDeepest);          // grows evenly, up to 1 for the last stripe
            Color grass = mixed(kNearGrass, kFarGrass, far);
            patch(-kGrassEdge, kGrassEdge, depth, next, i % 2 ? grass : mixed(grass, {1, 1, 1, 1}, .06f));
            depth = next;
        }

        // The halfway line, the lines at the sides and the centre circle. Seen so flat, the halfway line would be too thin: it is
        // drawn twice as wide as the lines at the sides.
        patch(-1, 1, kHalfway - kHalfLine * 2, kHalfway + kHalfLine * 2, kLine);
        for (float side : {-1.f, 1.f}) patch(side - kHalfLine, side + kHalfLine, 1, kDeepest, kLine);
        for (int i = 0; i < kPieces; ++i) {
            auto onCircle = [&](float radius, int piece) {
                float turn = float(piece) * 2 * float(M_PI) / kPieces;
                constexpr float kFlat = .75f;  // how deep the circle is, as a share of its width
                return ground(radius * std::cos(turn), kHalfway + radius * kFlat * std::sin(turn));
            };
            constexpr float kInner = .36f, kOuter = kInner + kHalfLine * 2;
            quad({onCircle(kInner, i), onCircle(kOuter, i), onCircle(kOuter, i + 1), onCircle(kInner, i + 1)}, kLine, kLine);
        }
    }

    // A mast, three beams that fall onto the pitch, and twelve lamps in their glow.
    void Lamps(float x) const {
        float foot = rim(x);
        float inward = x < .5f ? 1.f : -1.f;
        quad({at(x - .006f, foot), at(x - .006f, .8f), at(x + .006f, .8f), at(x + .006f, foot)}, kSteel, kSteel);
        Vec2 middle = at(x, .82f);  // of the lamps
        for (float reach : {.3f, .75f, 1.2f})
            for (float side : {-1.f, 1.f}) Beam(middle, at(x + inward * reach, .05f), side);
        // A bright shadow is a glow.
        list->shadow({middle.x - 30, middle.y - 20, 60, 40}, {.7f, .85f, 1, .8f}, 20, 130);
        for (int i = 0; i < 12; ++i)
            list->fill({middle.x - 46 + float(i % 4) * 24, middle.y - 34 + float(i / 4) * 24, 18, 18}, palette::kWhite, 9);
    }

    // Draws half of a beam of light: bright in the middle of the beam, and nothing at its edge.
    void Beam(Vec2 lamp, Vec2 foot, float side) const {
        Vec2 thin = {side * 24, 0};
        Vec2 wide = {side * 170, 0};
        list->quad(nullptr, {foot + wide, lamp + thin, lamp, foot}, {},
            {{1, 1, 1, 0}, {1, 1, 1, 0}, {.8f, .9f, 1, .4f}, {1, 1, 1, .05f}});
    }

    // Set by each Draw, for the functions that it calls.
    mutable DrawList* list = nullptr;
    mutable Rect area;
};

Handle<Picture> gPicture;

}  // namespace

NightStadium::NightStadium(Object& scene) {
    if (!gPicture) {
        Node* node = Node::Create("Stadium", RORUR::Ui::Manager::Root());
        node->Fill();
        node->AddComponent<Canvas>()->SetSortingOrder(RORUR::Ui::Manager::nextOrder(RORUR::Ui::Layer::BG));
        gPicture = node->AddComponent<Picture>();
    }
    gPicture->scenes.push_back(&scene);
}

}  // namespace Palvo::Scenes::Shared
