#include "scenes/strategy/PitchView.h"

#include "engine/ui/Kit.h"
#include "scenes/strategy/DeckScreen.h"
#include "widgets/PositionsDiagram.h"

namespace Palvo::Scenes::Strategy {

using namespace engine::kit;

void PitchView::inFront(std::initializer_list<const engine::ElementBase*> elements) {
    for (auto* element : elements) element->node()->SetSiblingIndex(node().childCount() - 1);
}

void PlayerPreview::SetPlayer(const Organization::Field::Card& player, int formationId, const OrganizationModel& model) {
    SetActive(bool(player));
    if (!player) return;
    mShield->PopulateData(player, PlayerDetailShield::Condition, {model.GetScModeActPt(player)});
    mFieldPosition->Set(player, formationId);
}

void ShowInSlot(
    Organization::Field::Icon& icon, const OrganizationModel& model, int64_t uid, Organization::FieldDisplayMode mode) {
    auto player = uid ? model.GetDetailData(uid) : nullptr;
    icon.UpdateContents({.mDetail = player,
        .mDisplayMode = mode,
        .mExtraInfo = {player ? model.GetScModeActPt(player) : std::nullopt},
        .mIsNoReactWhenEmpty = true});
}

bool LiesOver(const Node& held, const Node& target) {
    return target.activeInHierarchy() && target.rect().contains(held.boundsIn(target).center());
}

// ---- Looks

Node& PitchView::DressTop(const engine::ElementBase* besideTitle) { return titledPage(node(), mTitleTxt, besideTitle); }

// The pitch comes after the panels, so that a dragged player is drawn over them.
void PitchView::DressPitch(Node& page) {
    put(page, mExplanationText, mField);
    say(mExplanationText, 22, kSoft, kCenter, kRegular);
    room(*mExplanationText.node(), {.height = 32, .minHeight = 32, .growX = 1, .growY = 0});
    fillRest(mField);
}

void PlayerPreview::Dress() {
    row(node(), {}, 4);
    sized(mShield, 114, 152);
    sized(mFieldPosition, 100, 152);
    node().SetActive(false);
}

}  // namespace Palvo::Scenes::Strategy
