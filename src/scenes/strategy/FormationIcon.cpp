/*
 * Draws one tile for a choice of formation: a picture with a name below, a frame and a tick. A
 * tile shows either the picture of a formation or a drawn sign for a set of positions, and the two
 * methods that fill it each switch off the other's image, so a tile can change from one kind to
 * the other. The frame is set separately and doesn't depend on the contents.
 */
#include "scenes/strategy/FormationIcon.h"

#include "api/MasterTeam.h"
#include "engine/ui/Kit.h"
#include "model/ext/Formations.h"
#include "ui/AbName.h"
#include "widgets/Icon.h"

WIDGET(Palvo::Scenes::Formation::FormationIcon)

namespace Palvo::Scenes::Formation {

using namespace engine::kit;

void FormationIcon::UpdateContents(int formationType) {
    auto formation = HttpRequest::ExtGetFormationBase(formationType, HttpRequest::kStarters);
    // A type without a row for a full team hides the whole tile. The next call that finds a row
    // shows it again.
    SetActive(bool(formation));
    if (!formation) return;
    mSign->SetActive(false);
    mRawImg->SetActive(true);
    mRawImg->Load(AbName::Icon::Formation(formationType));
    mTxt->SetText(formation->name);
}

// 0 shows the ban sign and "none", 1 the arrows with formation_pos_0, 2 the arrows with
// formation_pos_1.
void FormationIcon::ShowPositionSet(int posType) {
    SetActive(true);
    mRawImg->SetActive(false);
    mSign->SetActive(true);
    mSign->SetColor(posType ? kGrass : kOff);
    mSign->SetShape({.radius = 12, .icon = posType ? "arrows" : "ban", .iconColor = kWhite});

    const char* plan = posType == 2 ? "formation_pos_1" : "formation_pos_0";  // the texts count from 0
    mTxt->SetText(T(posType ? plan : "gameplan_formation_none"));
}

// The choice outranks the current state in the colours, but not in the tick: a tile that is both
// is cream and gold and still has its tick.
void FormationIcon::SetFrames(bool isCurrent, bool isChosen) {
    Color fill = isChosen ? kCream : isCurrent ? kPale : kPanel;
    Color edge = isChosen ? kGold : isCurrent ? kAccent : kPanel;
    node().GetComponent<Image>()->SetShape({.radius = kRound, .border = 4, .fill = fill, .borderColor = edge});
    mBaseIconFrame->SetActive(isCurrent);
}

void FormationIcon::Dress() {
    constexpr float kPicture = 96;
    paint(column(node(), {.top = 8, .bottom = 6, .x = 6}, 2), kWhite, {});
    room(node(), {.width = 156, .height = 144, .minWidth = 156, .minHeight = 144, .growX = 0, .growY = 0});

    Node& picture = put(box(node()), mRawImg, mSign);
    picture.SetSiblingIndex(0);  // above the name
    room(picture, {.width = kPicture, .height = kPicture});
    // The images let taps through to the tile's own node.
    for (auto* image : std::initializer_list<Graphic*>{mRawImg, mSign, mBaseIconFrame}) image->SetCatchesRays(false);
    pin(*mRawImg.node(), {.5f, .5f}, {kPicture, kPicture});
    pin(*mSign.node(), {.5f, .5f}, {kPicture - 12, kPicture - 12});
    say(mTxt, 22, kInk);

    // Taken out of the column, the tick can sit on the upper right corner without moving the
    // picture or the name.
    mBaseIconFrame.node()->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    dock(*mBaseIconFrame.node(), {1, 1}, {}, {34, 34});
    mBaseIconFrame->SetColor(kAccent);
    mBaseIconFrame->SetShape({.radius = 12, .icon = "check", .iconColor = kWhite});
    SetFrames();
}

}  // namespace Palvo::Scenes::Formation
