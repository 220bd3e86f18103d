/*
 * Fills and lays out the one-line player panel and the pair of them. SetPlayer() and SetEmpty()
 * first store the card, or null, and then call showParts(), which goes by that card alone when it
 * switches between the player's widgets and the empty place. The Dress() methods set the sizes.
 */
#include "scenes/organization/PlayerPair.h"

#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ext/Players.h"
#include "widgets/Icons.h"
#include "widgets/PositionsDiagram.h"

WIDGET(Palvo::Scenes::Organization::MiniDetail)
WIDGET(Palvo::Scenes::Organization::PlayerPair)

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using namespace engine::kit;

// The shield and the diagram are 108 high, with 4 above and below: 116. Two such lines, the gap of
// 6 and twice 8 at the edges make PlayerPair::kHeight, 254.
static constexpr float kLineHeight = 116;

void MiniDetail::showParts() {
    bool hasPlayer = bool(mDetail);
    for (Node* part : {mShield.node(), mPlayStyleIcon.node(), mWords.node(), mPosDiagram.node()}) part->SetActive(hasPlayer);
    mEmptyPlace->SetActive(!hasPlayer);
}

// Needs a player, since his fields are read; SetEmpty() is for none. The shield gets its own mode
// back, so what ShowAs() chose outlasts a change of player.
void MiniDetail::SetPlayer(const Card& player, int formationId, const PlayerDetailShield::ExtraInfo& extra) {
    mDetail = player;
    showParts();
    mShield->PopulateData(player, mShield->mode(), extra);
    mPlayerNameTxt->SetText(player->name);
    mPlayStyleIcon->UpdateContents(player->ps_id, player->ps_m_lv);
    mStyleTxt->SetText(PlayStyleName(player));
    mPosDiagram->Set(player, formationId);
}

void MiniDetail::SetEmpty(const String& hint) {
    mDetail = nullptr;
    showParts();
    mEmptyPlace->Say("user", hint);
}

void MiniDetail::ShowAs(int mode) { mShield->ChangeMode(PlayerDetailShield::DisplayMode(mode)); }

void MiniDetail::Dress() {
    row(plate(node(), kPanel, 10), {.left = 4, .right = 8, .y = 4}, 10, kLeft);
    room(node(), {.width = 420, .height = kLineHeight, .growX = 1, .growY = 0});
    sized(mShield, 81, 108);
    sized(mPlayStyleIcon, 60, 60);
    Node& words = column(*mWords.node(), {}, 0, kLeft);
    room(words, {.width = 150, .growX = 1});
    put(words, mPlayerNameTxt, mStyleTxt);
    say(mPlayerNameTxt, 24, kInk, kLeft);
    say(mStyleTxt, 18, kFaint, kLeft, kRegular);
    sized(mPosDiagram, 92, 108);
    mEmptyPlace->CoverPanel();
}

void PlayerPair::Dress() { column(plate(node(), kWhite), {.right = 8, .y = 8}, 6, kCenter); }

}  // namespace Palvo::Scenes::Organization
