#include "widgets/PositionsDiagram.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "model/ext/Cards.h"

#include <algorithm>

WIDGET(Palvo::Scenes::Shared::PositionsDiagram)

namespace Palvo::Scenes::Shared {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

namespace {

constexpr float kHeightByWidth = 1.25f;
constexpr float kMostWidth = 220;
// The places of the detailed positions, as shares of a pitch on which the team attacks upwards.
constexpr Vec2 kPlaces[] = {{.5f, .09f}, {.15f, .3f}, {.85f, .3f}, {.5f, .25f}, {.5f, .42f}, {.17f, .54f}, {.83f, .54f},
    {.5f, .6f}, {.2f, .8f}, {.8f, .8f}, {.5f, .87f}};
// In the order of Fit: the best places are red.
constexpr Color kColors[] = {palette::kNothing, palette::kLine, palette::kGold, palette::kBad};
constexpr Color kMarkings = {1, 1, 1, .45f};  // the lines of the pitch

// From 100, 80 and 60 points on. The value is in thousandths of a point.
PositionsDiagram::Fit fitOf(int valueM1000) {
    if (valueM1000 >= 100000) return PositionsDiagram::HIGH;
    if (valueM1000 >= 80000) return PositionsDiagram::MID;
    return valueM1000 >= 60000 ? PositionsDiagram::LOW : PositionsDiagram::NONE;
}

}  // namespace

template <class Player>
void PositionsDiagram::grade(const Player& player) {
    mFits = {};
    mCurrent = 0;
    if (!player) return;
    constexpr int kFirst = GameDef::PLAYER_PARAM_TYPE_FIT_GK - 1;  // types are counted from 1, places in the list from 0
    for (size_t i = 0; i < mFits.size(); ++i)
        if (auto fit = player->pms.get(kFirst + int(i))) mFits[i] = fitOf(fit->init_m1000());
}

void PositionsDiagram::Set(const Ref<SSvPlayerDetailDisplay>& player) { grade(player); }

void PositionsDiagram::Set(const Ref<SSvPlayerDetail>& player, int formationId, bool hidesCurrent) {
    grade(player);
    if (hidesCurrent || !ExtIsField_PosIdx(player)) return;
    mCurrent = formationId < 1 ? player->form_pd : GetPosDetailIdOnFormation(player, formationId);
}

engine::Extent PositionsDiagram::Height(float width) const {
    float height = std::min(width, kMostWidth) * kHeightByWidth;
    return {.min = height, .preferred = height};
}

void PositionsDiagram::Draw(engine::DrawList& list) const {
    Rect room = node().rect();
    float width = std::min(room.width, room.height / kHeightByWidth);
    float height = width * kHeightByWidth;
    float dot = width * .15f;
    Rect pitch = {room.center().x - width / 2, room.center().y - height / 2, width, height};

    list.fill(pitch, palette::kGrass, 10);
    constexpr int kStripes = 9;  // every other one is lighter
    for (int i = 1; i < kStripes; i += 2)
        list.fill({pitch.x, pitch.y + height * float(i) / kStripes, width, height / kStripes}, palette::kGrassStripe);

    // The edge, the halfway line, the centre circle and the penalty areas.
    list.border(pitch, kMarkings, 10, 2);
    list.fill({pitch.x, pitch.center().y - 1, width, 2}, kMarkings);
    list.border(
        {pitch.center().x - width / 7, pitch.center().y - width / 7, width / 3.5f, width / 3.5f}, kMarkings, width / 7, 2);
    for (float edge : {pitch.y, pitch.top() - height / 9})
        list.border({pitch.x + width / 4, edge, width / 2, height / 9}, kMarkings, 0, 2);

    for (size_t i = 0; i < mFits.size(); ++i) {
        Rect spot = {pitch.x + kPlaces[i].x * width - dot / 2, pitch.y + kPlaces[i].y * height - dot / 2, dot, dot};
        bool playsHere = int(i) + 1 == mCurrent;
        if (playsHere) list.fill({spot.x - 5, spot.y - 5, dot + 10, dot + 10}, {1, 1, 1, 1}, dot);
        // The dark rim shows the red spot also to those who don't tell red from green.
        if (mFits[i] != NONE) list.panel(spot, kColors[mFits[i]], palette::kNight, dot / 2, 2);
    }
}

}  // namespace Palvo::Scenes::Shared
