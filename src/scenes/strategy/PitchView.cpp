/*
 * Shared parts of the screens where a player is dragged over a pitch: slot icons, a hit test for
 * drags, a preview of one player and the common page layout. During a drag a screen asks
 * LiesOver() which slot is meant. Once its request is done it calls DropIntoSlot(), whose refresh
 * callback fills the slots again through ShowInSlot().
 */
#include "scenes/strategy/PitchView.h"

#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ext/Players.h"
#include "scenes/strategy/DeckScreen.h"
#include "ui/Afterimage.h"
#include "widgets/Icons.h"
#include "widgets/PositionsDiagram.h"

namespace Palvo::Scenes::Strategy {

using namespace engine::kit;

// Each element in turn becomes the last sibling, so a later one in the list covers the earlier
// ones: Keyman names its held icon last.
void PitchView::BringToFront(std::initializer_list<const engine::ElementBase*> elements) {
    for (auto* element : elements) element->node()->SetSiblingIndex(node().childCount() - 1);
}

void PlayerPreview::SetPlayer(const Organization::Field::Card& player, int formationId, const Ref<OrganizationModel>& model) {
    SetActive(bool(player));
    if (!player) return;
    mShield->PopulateData(player, PlayerDetailShield::Condition, Organization::Field::ExtraOf(*model, player));
    mShield->mOnLongPress = bind(this, [model, player] { OpenPlayerDetail(*model, player); });
    mFieldPosition->Set(player, formationId);
    mPlayStyleIcon->UpdateContents(player->ps_id, player->ps_m_lv);
    mPlayStyleTxt->SetText(HttpRequest::PlayStyleName(player));
}

void ShowInSlot(
    Organization::Field::Icon& icon, const OrganizationModel& model, int64_t uid, Organization::FieldDisplayMode mode) {
    // A uid that the model can't resolve is treated like 0: the slot is shown empty.
    auto player = uid ? model.GetDetailData(uid) : nullptr;

    // The player who was there fades out, if he gives way to another one or to nobody.
    bool givesWay = !icon.IsEmpty() && (!player || player->uniq_id != icon.GetDetailData()->uniq_id);
    // Must come before UpdateContents(), while the icon still shows the old player.
    if (givesWay) DaskExtensions::LeaveAfterimage({&icon.node()});

    icon.UpdateContents({.mDetail = player,
        .mDisplayMode = mode,
        .mExtraInfo = player ? Organization::Field::ExtraOf(model, player) : Organization::Field::Icon::ExtraInfo(),
        .mIsNoReactWhenEmpty = true});
}

void DropIntoSlot(Organization::Field::Icon& icon, const Callback<>& refresh) {
    // Taken before refresh() overwrites the icon; the animation comes last, so that the new player
    // is the one who falls.
    DaskExtensions::LeaveAfterimage({&icon.node()}, DaskExtensions::Afterimage::Below);
    refresh();
    Organization::Field::PlayDropIconAnim(icon.node());
}

bool LiesOver(const Node& held, const Node& target) {
    // Only the centre counts: if the target spans x 0 to 100, something held from 80 to 140 has
    // its centre at 110 and misses.
    return target.activeInHierarchy() && target.rect().contains(held.boundsIn(target).center());
}

// ---- Looks

Node& PitchView::DressTop(const engine::ElementBase* besideTitle) { return titledPage(node(), mTitleTxt, besideTitle); }

void PitchView::DressPitch(Node& page) {
    put(page, mExplanationText, mField);
    say(mExplanationText, 22, kSoft, kCenter, kRegular);
    room(*mExplanationText.node(), {.height = 32, .minHeight = 32, .growX = 1, .growY = 0});
    fillRest(mField);
}

void PlayerPreview::Dress() {
    constexpr float kSpacing = 4;
    column(node(), {}, kSpacing);
    Node& player = row(box(node()), {}, kSpacing);
    put(player, mShield, mFieldPosition);
    sized(mShield, 114, 152);
    sized(mFieldPosition, 100, 152);

    Node& style = row(box(node()), {}, kSpacing);
    put(style, mPlayStyleIcon, mPlayStyleTxt);
    sized(mPlayStyleIcon, 44, 44);
    say(mPlayStyleTxt, 20, kInk, kLeft);
    room(*mPlayStyleTxt.node(), {.width = 160, .height = 44});
    // Hidden until SetPlayer() gets a player; PositionEdit updates the details in LayOut() only
    // while this node is active.
    node().SetActive(false);
}

}  // namespace Palvo::Scenes::Strategy
