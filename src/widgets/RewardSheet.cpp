#include "widgets/RewardSheet.h"

#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "ui/Tween.h"

WIDGET(Palvo::Scenes::Shared::GivenPrize)

namespace Palvo::Scenes::Shared {

using namespace engine::kit;

Node& rewardSheet(Node& view, const engine::ElementBase& title) {
    Node& sheet = put(window(view), title);
    shout(title, 52);
    return sheet;
}

Node& prizeTray(Node& sheet, const engine::ElementBase& info) {
    put(sheet, info);
    info.node()->GetComponent<Label>()->SetStyle(text(24, kSoft, kCenter));
    Node& prizes = box(sheet, "Prizes");
    arrange<FlowLayoutGroup>(prizes, {.y = 16}, 20, kCenter);
    return prizes;
}

void LandInTurn(Node& card, int place) {
    constexpr Vec3 kNear = {1.7f, 1.7f, 1}, kThere = {1, 1, 1};
    constexpr float kFlight = .24f;  // seconds that a card takes
    constexpr float kFirst = .1f;    // seconds until the first card comes
    constexpr float kStep = .07f;    // seconds from one card to the next
    float delay = kFirst + kStep * float(place);
    TweenScale::Get(card, "LandInTurn", kNear, kThere).FromTo(kNear, kThere, kFlight, delay);
    TweenAlpha::Get(card, "LandInTurn", 0, 1).FromTo(0, 1, kFlight / 2, delay);
}

void GivenPrize::Dress() {
    constexpr float kWidth = 150;
    put(column(node()), mIcon, mNameTxt);
    room(node(), {.growY = 0});  // as high as its neighbours, so that all icons stand in a line
    room(*mIcon.node(), {.width = kWidth});
    mNameTxt->SetStyle(text(22, kSoft, kCenter));
    room(*mNameTxt.node(), {.width = kWidth});  // a long name takes two lines, and does not make its icon larger
}

}  // namespace Palvo::Scenes::Shared
