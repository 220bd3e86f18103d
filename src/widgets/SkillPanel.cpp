/*
 * Fills one panel from a player's data, or hides the player's parts and shows the empty place
 * instead. The plain SetPlayer() does the filling; the one with a team calls it first and then
 * gives the card a long press that opens the player's detail. That order matters, because the
 * plain one clears the long press.
 */
#include "widgets/SkillPanel.h"

#include "api/Deck.h"
#include "api/Player.h"
#include "model/ext/Players.h"
#include "model/open/Development.h"
#include "model/squad/OrganizationModel.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "ui/Moves.h"
#include "widgets/Icons.h"
#include "widgets/PositionsDiagram.h"

WIDGET(Palvo::Scenes::AthleteDevSkillInheritance::SkillPanel)

namespace Palvo::Scenes::AthleteDevSkillInheritance {

using namespace HttpRequest;

void SkillPanel::SetPlayer(
    const Player& player, int formationId, PlayerDetailShield::DisplayMode mode, const PlayerDetailShield::ExtraInfo& extra) {
    mDetail = player;
    for (Node* part : {mShield.node(), mPosDiagram.node(), mPlayStyleIcon.node(), mSkillName.node()})
        part->SetActive(bool(player));
    mEmptyPlace->CoverPanel();
    mEmptyPlace->SetActive(!player);
    // From here on the player is read, so an empty one has to stop here. The hidden parts keep
    // their former contents until the next player comes.
    if (!player) return;
    mShield->PopulateData(player, mode, extra);
    mShield->mOnLongPress = {};  // the function below may have set it for another player
    mPosDiagram->Set(player, formationId);
    mPlayStyleIcon->UpdateContents(player->ps_id, player->ps_m_lv);
    mSkillName->SetText(PlayStyleName(player));
}

void SkillPanel::SetPlayer(const Player& player, const Ref<OrganizationModel>& team, const PlayerDetailShield::ExtraInfo& extra) {
    SetPlayer(player, team->ActiveDeck()->formation_id, PlayerDetailShield::MixMode, extra);
    // The lambda holds its own references to player and team, since it runs after this call has
    // returned.
    mShield->mOnLongPress = unbound([player, team] {
        auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
        hub->mPlayerDetail = player;
        hub->mUniformSettingGroup = team->mUniformSettingGroup;
        hub->mOwnPlayerDetailKeyLockCb = [](const Player& locked) {
            if (auto& decks = OrganizationTempDeckData::Instance()) decks->UpdatePlayerDetailKeyLock(locked);
        };
        hub->ChangeScene();
    });
}

void SkillPanel::AlphaIn() {
    SetActive(true);
    DaskExtensions::AlphaIn01(node());
}

// Unlike AlphaIn(), this leaves the panel's active state as it is.
void SkillPanel::AlphaParts() { DaskExtensions::AlphaIn01(*mShield.node()); }

void SkillPanel::SetNoItemTxt(const String& text) {
    constexpr const char* kPersonIcon = "user";
    mEmptyPlace->Say(kPersonIcon, text);
}

}  // namespace Palvo::Scenes::AthleteDevSkillInheritance
