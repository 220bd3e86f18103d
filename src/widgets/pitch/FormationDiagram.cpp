/*
 * Shows a formation as discs on a small lawn, and lets the discs walk when another one follows.
 * Dress() lays out the parts; UpdateEditPosition() then looks up the formation, gives each
 * starter's disc its colours and name, and hands its place to move(). A disc paints itself in
 * Draw() from the colours, scale and rim that SetIcon() or SetIconWithCombo() has left in it.
 */
#include "widgets/pitch/FormationDiagram.h"

#include "api/ColorDef.h"
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterTeam.h"
#include "engine/ui/Kit.h"
#include "model/ext/Cards.h"
#include "model/ext/ParamTexts.h"
#include "model/ext/Policy.h"
#include "ui/Tween.h"
#include "widgets/pitch/FieldIconLayout.h"
#include "widgets/pitch/Lawn.h"

WIDGET(Palvo::Scenes::Formation::FormationDiagramIcon)
WIDGET(Palvo::Scenes::Formation::FormationDiagram)

namespace Palvo::Scenes::Formation {

using namespace HttpRequest;
using namespace engine::kit;
using Organization::FieldIconLayout;
using PALVO::Server::Define::GameDef;

// The diameter of a disc at full scale. The node keeps this size, since mScale shrinks only what
// Draw() paints.
static constexpr float kDisc = 46;

void FormationDiagramIcon::OnCreate() {
    Label::OnCreate();
    TextStyle style = engine::kit::text(16, kWhite, kCenter, engine::kit::kBold);
    style.wrap = false;
    SetStyle(style);
    effects().outline = {kNight, {1, 1}};
}

void FormationDiagramIcon::SetIcon(int posDetailId, int headcoachId) {
    // The pairs of lines for which a manager may use a place at once. They are numbered from 1.
    constexpr std::pair<int, int> kConverted[] = {{GameDef::POS_ID_FW, GameDef::POS_ID_MF},
        {GameDef::POS_ID_FW, GameDef::POS_ID_DF}, {GameDef::POS_ID_MF, GameDef::POS_ID_DF}};
    int line = ext_pdId_to_posId(posDetailId);
    int special = GetManagerSpecialPositionForPosition(headcoachId, posDetailId);
    // Special 2, for example, gives the left half the colour of FW and the right half that of DF.
    // Any number outside 1 to 3 leaves both halves in the colour of the place's own line.
    auto [left, right] = special > 0 && special <= int(std::size(kConverted)) ? kConverted[special - 1] : std::pair(line, line);
    mLeft = ColorDef::GetPosColor(left);
    mRight = ColorDef::GetPosColor(right);
    mScale = 1;
    mIsMet = false;
    SetText(GetPosDetailName(posDetailId));
}

void FormationDiagramIcon::SetIconWithCombo(int posDetailId, int headcoachId, int order, bool isMet) {
    // This must come first: it resets the scale and the rim and writes the position's name, all of
    // which are replaced below.
    SetIcon(posDetailId, headcoachId);
    mScale = order < 0 ? .7f : 1;
    mIsMet = isMet;
    SetText(order < 0 ? String("") : T(Format::text("formation_combo_player_order_{0}", order)));
}

void FormationDiagramIcon::Draw(engine::DrawList& list) const {
    float radius = kDisc * mScale / 2;
    Vec2 middle = node().rect().center();
    Rect disc = {middle.x - radius, middle.y - radius, 2 * radius, 2 * radius};
    if (mIsMet) list.shadow(disc, kGold, radius, 14);
    list.fill(disc, mLeft, radius);

    // The right half.
    list.pushClip({middle.x, disc.y, radius, disc.height});
    // The whole disc is filled again, but the clip lets only its right half through, so the outer
    // edge stays round.
    list.fill(disc, mRight, radius);
    list.popClip();

    list.border(disc, mIsMet ? kGold : kWhite, radius, mIsMet ? 4 : 2);
    Label::Draw(list);
}

// Where a cell of the formation lies, as shares of the lawn.
static Vec2 placeOf(int column, int row) {
    // Column 0 lies at .09 of the width and the last one at .91. Rows count downwards but shares
    // upwards, so row 0 is at .92 and the last row at .08.
    constexpr Vec2 kEdge = {.09f, .08f};
    return {std::lerp(kEdge.x, 1 - kEdge.x, float(column) / FieldIconLayout::columnMax),
        std::lerp(1 - kEdge.y, kEdge.y, float(row) / FieldIconLayout::rowMax)};
}

// From one formation to the next, everybody walks to his place.
void FormationDiagram::move(Node& disc, Vec2 place) {
    // Where the disc stands now, measured from its new place.
    Vec2 lawn = {disc.parent()->rect().width, disc.parent()->rect().height};
    // This has to be read before pin() changes the anchors. Going from .5 to .3 on a lawn 300
    // wide, the disc starts 60 to the right of its new place.
    Vec2 away = disc.anchorMin() - place;  // in shares of the lawn
    Vec2 from = disc.anchoredPosition() + Vec2{away.x * lawn.x, away.y * lawn.y};

    pin(disc, place, {kDisc, kDisc});

    const Vec3 arrived = {};
    constexpr TweenPos::Seconds kUsual{};  // duration and delay
    if (mHasPlaces)
        TweenPos::Get(disc, "Walk", from, arrived).FromTo(from, arrived, kUsual, kUsual, TweenBase::EaseType::QuadOut);
}

void FormationDiagram::UpdateEditPosition(int formationType, int headcoachId, const Places& places) {
    auto formation = ExtGetFormationBase(formationType, kStarters);
    mName->SetText(formation ? formation->name : String(""));
    constexpr int kKeeperColumn = 10, kKeeperRow = 19;
    for (int i = 0; i < kStarters; ++i) {
        // A formation lists only the ten others. For the keeper, who comes first, all of these are none.
        auto position = formation ? formation->pos_xy_list.get(i - 1) : nullptr;
        auto usualCell = position ? position->pos_list.get(0) : nullptr;
        // Given places count only where the formation has a position, so the first of them, the
        // keeper's, is never read.
        auto cell = position && places ? places.get(i) : usualCell;

        mIconList[i]->SetActive(i == 0 ? bool(formation) : bool(cell));
        mIconList[i]->SetIcon(position ? position->pos_detail_id : GameDef::POS_DETAIL_GK, headcoachId);
        // A disc without a cell is put at the keeper's place, and sets out from there if a later
        // formation shows it.
        move(*mIconList[i].node(), cell ? placeOf(cell->pos_x, cell->pos_y) : placeOf(kKeeperColumn, kKeeperRow));
    }
    // Set only after the loop, so that in the first call no disc walks.
    mHasPlaces = true;
}

void FormationDiagram::Dress() {
    room(node(), {.width = 320, .height = 380, .minWidth = 320, .minHeight = 340});
    mRect.node()->Fill();
    mRect->SetCatchesRays(false);
    for (auto& icon : mIconList) pin(*icon.node(), {.5f, .5f}, {kDisc, kDisc});
    say(mName, 24, kWhite, kLeft);
    outline(mName);
    dock(*mName.node(), {0, 1}, {24, -14}, {200, 32});
}

}  // namespace Palvo::Scenes::Formation
