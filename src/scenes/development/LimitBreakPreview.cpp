/*
 * Shows a limit break as two sides: the player who gains it, and beside him another player, an
 * item or a message. Init() stores that player and the rental list and has to come first, because
 * each later change redraws his stars from the stored player. ShowNothing(), ShowPlayer() and
 * ShowItem() go through ShowOnly(), which switches the second side and sets the gain on the first,
 * and then fill the part that is now visible. The Dress() methods build the layout on which this
 * switching relies.
 */
#include "scenes/development/LimitBreakPreview.h"

#include "api/Player.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Cards.h"
#include "model/ext/Numbers.h"
#include "model/ext/Players.h"
#include "model/ext/Prizes.h"

namespace Palvo::Scenes::LimitBreak {

using namespace HttpRequest;
using namespace engine::kit;

constexpr float kSideHeight = 330;
constexpr int kNoneAdded = 0, kByItem = 1;  // limit breaks that the player would gain

// ---- A player

void SkillPlayerPanel::SetPlayer(const PlayerRef& player, const Array<int64_t>& rentalList) {
    mShield->PopulateData(player);
    mShield->SetTouchable(false);
    if (ExtIsRented(player, rentalList)) mShield->SetCoverLabel(PlayerDetailShield::Label::isRental);
    mPosDiagram->Set(player);
    mPlayStyleIcon->UpdateContents(player->ps_id, player->ps_m_lv);
    mSkillName->SetText(PlayStyleName(player));
    // Starts without a gain. For the player who breaks his limit ShowOnly() sets it afterwards;
    // for the one who is used up it stays at none, so his balloon remains hidden.
    LimPanelSet(player, kNoneAdded);
}

void SkillPlayerPanel::LimPanelSet(const PlayerRef& player, int addedLevels) {
    // Dress() puts the caption, stars, dash and balloon inside this node, so switching it off
    // hides them all, whatever is set on them below. That happens if the player can't break limits
    // or his maximum is 0.
    mLimBreakIcon->SetActive(player->can_lb && player->lb_max > 0);
    // Undoes what UsePlayerPanelSet() may have left behind. The panel is reused, and after a
    // player with lb_cnt 0 its stars would otherwise stay hidden and the dash visible.
    mStars->SetActive(true);
    mStars->Init(player->lb_cnt, player->lb_max);
    mStars->SetLimUp(addedLevels);
    mLimStarText->SetActive(false);
    mLimBreakBalloon->SetActive(addedLevels > 0);
    mLimBreakBalloon->SetText(NumberWithSign(addedLevels));
}

void SkillPlayerPanel::UsePlayerPanelSet(const PlayerRef& material) {
    // Has to run after SetPlayer(), which turns the stars on and the dash off through
    // LimPanelSet(). With lb_cnt 0 the dash replaces the stars; with 2 the stars stay.
    mStars->SetActive(material->lb_cnt > 0);
    mLimStarText->SetActive(material->lb_cnt == 0);
}

// ---- An item

void SkillItemPanel::ChangeItem(const Ref<SSvPrize>& item) {
    mItemPi->UpdateWithoutCount(item);
    mItemName->SetText(GetPrizeName(item));
    mDescription->SetText(GetPrizeInfo(item));
}

// ---- Both

void LimitBreakPreview::Init(const PlayerRef& player, const Array<int64_t>& rentalList) {
    mUsePlayer = player;
    mRentalList = rentalList;
    mDestinationPanel->SetPlayer(player, rentalList);
}

void LimitBreakPreview::ShowOnly(const engine::ElementBase& shown, int addedLevels) {
    // Compares node addresses, so one of the three is on and the other two are off. An element
    // other than these three would leave the side blank.
    for (Node* side : {mInheritorPanel.node(), mItemPanel.node(), mMsgNoPlayer.node()}) side->SetActive(side == shown.node());
    // The gain belongs to the choice just made, so it is set anew each time. After a player who
    // brings 2, ShowNothing() passes 0 here and the balloon disappears.
    mDestinationPanel->LimPanelSet(mUsePlayer, addedLevels);
}

void LimitBreakPreview::ShowNothing(const char* messageKey) {
    ShowOnly(mMsgNoPlayer, kNoneAdded);
    mMsgNoPlayer->SetText(T(messageKey));
}

void LimitBreakPreview::ShowPlayer(const PlayerRef& material, int addedLevels) {
    ShowOnly(mInheritorPanel, addedLevels);
    mInheritorPanel->SetPlayer(material, mRentalList);
    mInheritorPanel->UsePlayerPanelSet(material);
}

void LimitBreakPreview::ShowItem(const Ref<SSvPrize>& item) {
    // An item counts as one limit break. LimitBreakTop.cpp relies on the same number through the
    // default of Material::levels, so the two must change together.
    ShowOnly(mItemPanel, kByItem);
    mItemPanel->ChangeItem(item);
}

// ---- Looks

void SkillPlayerPanel::Dress() {
    column(node(), {}, 6);
    room(node(), {.width = 1, .growX = 1});
    Node& player = row(box(node()));
    put(player, mShield, mPosDiagram);
    sized(mShield, 132, 176);
    sized(mPosDiagram, 130, 160);

    Node& style = row(box(node()), {}, 6);
    put(style, mPlayStyleIcon, mSkillName);
    sized(mPlayStyleIcon, 48, 48);
    say(mSkillName, 24, kWhite, kLeft);
    sized(mSkillName, 210, 36);

    mLimBreakIcon->SetSiblingIndex(node().childCount() - 1);  // below the two lines that have just been added
    column(*mLimBreakIcon, {}, 0);
    put(*mLimBreakIcon, mLimText);
    say(mLimText, 18, kSoft);
    sized(mLimText, 260, 24);
    Node& stars = row(box(*mLimBreakIcon), {}, 6);
    // These have to be inside mLimBreakIcon, since LimPanelSet() hides the whole line by switching
    // off that one node.
    put(stars, mStars, mLimStarText, mLimBreakBalloon);
    say(mLimStarText, 26, kSoft);
    say(mLimBreakBalloon, 26);
    sized(mLimBreakBalloon, 56, 36);
    mLimBreakBalloon->SetPlate(kBoost);
}

void SkillItemPanel::Dress() {
    put(column(node()), mItemPi, mItemName, mDescription);
    room(node(), {.width = 1, .growX = 1});
    sized(mItemPi, 130, 130);
    say(mItemName, 26);
    sized(mItemName, 270, 36);
    mDescription->SetStyle(text(21, kSoft, kCenter));
    room(*mDescription.node(), {.width = 270});
}

static Node& side(Node& parent) {
    Node& sheet = column(plate(box(parent, "Side"), kRaised), {.x = 10, .y = 10}, 0, kCenter);
    room(sheet, {.width = 1, .height = kSideHeight, .growX = 1});
    return sheet;
}

void LimitBreakPreview::Dress() {
    row(node(), {}, 4);
    room(node(), {.width = 1, .height = kSideHeight, .growX = 1, .growY = 0});
    // The order of these steps gives the order on the page: side() adds its box to the parent, the
    // arrow is moved behind it, and the second side() call then adds its box after the arrow.
    put(side(node()), mDestinationPanel);
    mArrow.node()->SetSiblingIndex(node().childCount() - 1);  // between this side and the next
    say(mArrow, 30, kGold);
    sized(mArrow, 36, 44);
    // All three share one box, and ShowOnly() keeps one of them active.
    put(side(node()), mInheritorPanel, mItemPanel, mMsgNoPlayer);
    mMsgNoPlayer->SetStyle(text(24, kSoft, kCenter));
    room(*mMsgNoPlayer.node(), {.width = 270});
}

}  // namespace Palvo::Scenes::LimitBreak
