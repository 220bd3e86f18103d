#include "widgets/SkillPanel.h"

#include "api/Player.h"
#include "model/ext/Players.h"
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
    mNoItemTxt->SetActive(!player);
    if (!player) return;
    mShield->PopulateData(player, mode, extra);
    mPosDiagram->Set(player, formationId);
    mPlayStyleIcon->UpdateContents(player->ps_id, player->ps_m_lv);
    mSkillName->SetText(PlayStyleName(player));
}

void SkillPanel::SetNoItemTxt(const String& text) { mNoItemTxt->SetText(text); }

}  // namespace Palvo::Scenes::AthleteDevSkillInheritance
