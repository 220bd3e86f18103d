// The club's town, which grows with its stadium. The plots of stadium, clubhouse and fans' square are left free:
// src/scenes/town/TownTop.cpp puts their pictures on them.
#include "sandbox/content/Isometric.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace content {
namespace {

// In units of the map, as TownTop.cpp lays it out.
constexpr float kMapWidth = 1200, kTileWidth = 30;
constexpr float kOriginBelow = 40;  // from the middle of the map down to the tile {0, 0}

// All measures from here on are tiles.
constexpr float kFar = 60;  // from the middle to the edge of the map
constexpr float kRoadWidth = 1.3f, kLotWidth = 2.25f;
constexpr float kKerb = 1.15f;                              // from the middle of a road to the first lot behind it
constexpr float kBackyard = .6f;                            // from the last lot to the middle of the next road, at the least
constexpr float kRoads[] = {-32, -23, -13, 0, 10, 23, 32};  // where roads cross either axis
constexpr Rect kRiver = {12.6f, -kFar, 3, 2 * kFar}, kPark = {-12.2f, .8f, 11.4f, 8.4f};
// What stays free for the stadium, the clubhouse and the fans' square.
constexpr Rect kPlots[] = {{-12.2f, -12.2f, 11.4f, 11.4f}, {.8f, .8f, 8.4f, 8.4f}, {.8f, -5.7f, 5.6f, 4.9f}};
constexpr Vec2 kPond = {-4.6f, 4.6f};
constexpr Color kWalls[] = {
    Color::hex(0xFFF8EA), Color::hex(0xFFFFFF), Color::hex(0xFBE6C8), Color::hex(0xE7F0F7), Color::hex(0xF7DAD0)};
constexpr Color kRoofs[] = {Color::hex(0xD9583F), Color::hex(0xE88A3C), Color::hex(0x4A7FC4), Color::hex(0xB6473E),
    Color::hex(0x3F9C93), Color::hex(0x66738C)};

Rect widened(const Rect& a, float by) { return {a.x - by, a.y - by, a.width + 2 * by, a.height + 2 * by}; }

// The town around a stadium of a grade from 1 to 3.
class Town {
public:
    // A picture is 1 wide, and shows the whole map.
    Town(Brush& brush, int grade)
        : iso(brush, {.5f, brush.height() / 2 + kOriginBelow / kMapWidth}, kTileWidth / kMapWidth), mGrade(grade) {}

    void draw() {
        ground();
        roads();
        park();

        for (size_t i = 0; i + 1 < std::size(kRoads); ++i)
            for (size_t j = 0; j + 1 < std::size(kRoads); ++j) fillBlock(kRoads[i], kRoads[i + 1], kRoads[j], kRoads[j + 1]);
        traffic();

        std::ranges::stable_sort(mThings, {}, &Thing::depth);
        for (auto& thing : mThings) thing.draw();
        iso.brush.rect(0, 0, 1, .4f).fill({.85f, .94f, 1, .55f}, {.85f, .94f, 1, 0});  // haze
    }

private:
    // What stands on the ground is drawn from the back to the front.
    struct Thing {
        float depth;
        std::function<void()> draw;
    };
    void addThing(Vec2 place, const std::function<void()>& draw) { mThings.push_back({place.x + place.y, draw}); }

    void plant(Vec2 place) {
        addThing(place, [=, this] { iso.tree(place.x, place.y, mDice.between(1.1f, 1.6f), mDice.pick(kLeaves)); });
    }

    void ground() {
        iso.brush.rect(0, 0, 1, iso.brush.height()).fill(light(kLawn, .1f), dark(kLawn, .08f));
        iso.flat(widened(kRiver, .35f)).fill(Color::hex(0xEFE3B8));
        iso.flat(kRiver).fill(Color::hex(0x62C4EE), Color::hex(0x3497DA));

        // Waves, and three boats under sail.
        for (int i = 0; i < 160; ++i) {
            float x = kRiver.x + mDice.between(.3f, kRiver.width - .3f);
            float y = mDice.between(-30, 40);
            iso.line({x, y, 0}, {x, y + .6f, 0}).stroke({1, 1, 1, .4f}, iso.size(.05f));
        }
        for (float y : {-5.f, 4.f, 15.f}) {
            iso.block({13.8f, y, .5f, 1.3f}, 0, .2f, kWhite, Color::hex(0xD9A066));
            iso.brush.polygon({iso.at(14, y + .6f, .3f), iso.at(14, y + .6f, 1.7f), iso.at(14, y - .3f, .4f)}).fill(kWhite);
        }
    }

    void roads() {
        auto paintAll = [&](float width, Color color) {
            for (float road : kRoads) {
                iso.flat({road - width / 2, -kFar, width, 2 * kFar}).fill(color);
                iso.flat({-kFar, road - width / 2, 2 * kFar, width}).fill(color);
            }
        };
        paintAll(kRoadWidth + .6f, kPaving);
        paintAll(kRoadWidth, Color::hex(0x8691A3));

        // Broken lines between the crossings, and rails where a road bridges the river.
        for (float road : kRoads) {
            for (float along = -kFar; along < kFar; ++along) {
                float middle = along + .25f;  // of a dash
                auto isNear = [&](float crossing) { return std::abs(middle - crossing) < 1.6f; };
                if (std::ranges::any_of(kRoads, isNear)) continue;
                iso.flat({road - .03f, along, .06f, .5f}).fill(kWhite);
                iso.flat({along, road - .03f, .5f, .06f}).fill(kWhite);
            }
            for (float other : kRoads) crossing(road, other);
            for (float side : {-.95f, .85f})  // a rail is .1 thick
                iso.block({kRiver.x - .4f, road + side, kRiver.width + .8f, .1f}, 0, .28f, kRoofs[0], kWhite);
        }
    }

    // Zebra crossings on all four sides of where two roads meet.
    void crossing(float x, float y) {
        for (float side : {-1.25f, .8f})  // a bar is .45 long
            for (float bar = -.55f; bar < .5f; bar += .24f) {
                iso.flat({x + bar, y + side, .13f, .45f}).fill(kWhite);
                iso.flat({x + side, y + bar, .45f, .13f}).fill(kWhite);
            }
    }

    // A pond with a fountain, among trees and flowers.
    void park() {
        iso.brush.polygon(iso.oval(kPond, {2.9f, 2.5f}, 0)).stroke(kPaving, iso.size(.35f));
        iso.brush.polygon(iso.oval(kPond, {2.1f, 1.7f}, 0)).keepPath().fill(Color::hex(0x4FB3E6), Color::hex(0x86D6F5));
        iso.brush.stroke(kWhite, iso.size(.08f));
        for (float ring : {.3f, .6f}) iso.brush.polygon(iso.oval(kPond, {ring, ring}, 0)).stroke({1, 1, 1, .7f}, iso.size(.05f));
        iso.line({kPond.x, kPond.y, 0}, {kPond.x, kPond.y, 1}).stroke(kWhite, iso.size(.12f));
        for (int i = 0; i < 260; ++i) {
            Vec2 place = {kPark.x + mDice.between(.5f, kPark.width - .5f), kPark.y + mDice.between(.5f, kPark.height - .5f)};
            if ((place - kPond).length() < 3.3f) continue;
            Vec2 spot = iso.at(place.x, place.y);
            if (i % 6 == 0) plant(place);
            else iso.brush.circle(spot.x, spot.y, iso.size(.07f)).fill(light(mDice.pick(kRoofs), .5f));
        }
    }

    // Trees stand by the river. Elsewhere, a larger town has more houses and fewer trees.
    void fillBlock(float left, float right, float back, float front) {
        for (float x = left + kKerb; x + kLotWidth < right - kBackyard; x += kLotWidth)
            for (float y = back + kKerb; y + kLotWidth < front - kBackyard; y += kLotWidth) {
                Vec2 middle = {x + kLotWidth / 2, y + kLotWidth / 2};
                auto covers = [&](const Rect& area) { return widened(area, .7f).contains(middle); };
                if (covers(kPark) || covers(kRiver) || std::ranges::any_of(kPlots, covers)) continue;

                bool isByRiver = covers(widened(kRiver, .9f));
                Rect house = {x + .2f, y + .2f, kLotWidth - .65f, kLotWidth - .8f};  // with lawn around it
                if (isByRiver || mDice.roll(10) < 5 - mGrade) grove(middle);
                else addThing(middle, [=, this] { building(house); });
            }
    }

    void grove(Vec2 middle) {
        plant(middle + Vec2{mDice.between(-.3f, .1f), -.5f});
        if (mDice.roll(3)) plant(middle + Vec2{mDice.between(-.1f, .3f), .5f});
    }

    // Only the town behind the stadium grows high: nothing may hide the plots.
    void building(const Rect& area) {
        bool isBehind = area.x + area.y < -12;
        Color wall = mDice.pick(kWalls);

        // `towers` out of `lots` lots have a tower.
        int towers = isBehind ? mGrade : mGrade - 1;
        int lots = isBehind ? 3 : 7;
        if (mDice.roll(lots) >= towers) {
            float height = mDice.roll(4) ? .72f : 1.3f;  // one storey or two
            return iso.cottage(area, height, wall, mDice.pick(kRoofs));
        }

        int floors = 2 + mDice.roll(isBehind ? 3 * mGrade - 1 : 2);
        bool isSkyscraper = floors > 6;
        iso.tower(area, floors, isSkyscraper ? Color::hex(0xA9CDEB) : wall, isSkyscraper ? Color::hex(0x3F7FC8) : kGlass);
    }

    // Cars on the roads, and people on the pavements.
    void traffic() {
        for (int i = 0; i < 90 * (mGrade + 1); ++i) {
            float road = mDice.pick(kRoads);
            float along = mDice.between(-34, 34);
            float side = mDice.roll(2) ? 1.f : -1.f;
            bool runsInX = mDice.roll(2);
            bool isCar = i % 3 == 0;

            float across = road + side * (isCar ? .33f : .8f);
            Vec2 place = runsInX ? Vec2{along, across} : Vec2{across, along};
            Color color = light(mDice.pick(kStrong), .15f);

            if (isCar) addThing(place, [=, this] { car(place, runsInX ? Vec2{.9f, .42f} : Vec2{.42f, .9f}, color); });
            else addThing(place, [=, this] { iso.person(place.x, place.y, color); });
        }
    }

    void car(Vec2 place, Vec2 size, Color color) const {
        Rect body = {place.x - size.x / 2, place.y - size.y / 2, size.x, size.y};
        Vec2 cabin = {std::min(size.x, .5f) - .06f, std::min(size.y, .5f) - .06f};  // shorter than the car, and a little narrower
        iso.shadow(body, .3f);
        iso.block(body, .05f, .26f, color, light(color, .2f));
        iso.block(
            {place.x - cabin.x / 2, place.y - cabin.y / 2, cabin.x, cabin.y}, .26f, .44f, light(kGlass, .5f), light(color, .3f));
    }

    Isometric iso;
    int mGrade;
    Dice mDice{"town"};  // the same for every grade: the trees of the park keep their places while the town grows
    std::vector<Thing> mThings;
};

}  // namespace

// "bg_town_10002.png" is the town around a stadium of the second grade.
void townMap(Brush& brush, Dice&, std::string_view name) { Town(brush, numberIn(name) % 10).draw(); }

}  // namespace content
