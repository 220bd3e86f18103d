#include "widgets/PlayerRecordCell.h"

#include "api/Club.h"
#include "engine/Format.h"
#include "engine/ui/Label.h"
#include "widgets/IconPos.h"

WIDGET(Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore::PlayerRecordTitles)
WIDGET(Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore::PlayerRecordCell)

namespace Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore {

void PlayerRecordCell::PopulateData(const HttpRequest::SSvTeamInfoStatsPlayer& player) {
    mIconPos->SetPosDetail(player.pos_id);
    mNameTxt->SetText(player.player_name);
    mMatchTxt->SetText(Format::text("{0}", player.total_match_num));
    mGoalTxt->SetText(Format::text("{0}", player.goal_num));
    mAssistTxt->SetText(Format::text("{0}", player.assist_num));
    mEvalTxt->SetText(Format::text("{0:N1}", float(player.t_score_x10) / 10));
}

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore
