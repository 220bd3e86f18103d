#include "widgets/PlayerRecordCell.h"

#include "api/Club.h"
#include "api/ColorDef.h"
#include "engine/Format.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"
#include "widgets/IconPos.h"

WIDGET(Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore::PlayerRecordTitles)
WIDGET(Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore::PlayerRecordCell)

namespace Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore {

using namespace engine::kit;

constexpr float kPosition = 64, kValue = 82;  // the widths of the columns
constexpr float kRest = 0;                    // the name gets what the others leave

// The heading of the names also stands over the positions before them.
void PlayerRecordTitles::Dress() {
    tableRow(node(),
        {{mNameTtlTxt, kRest, kLeft}, {mMatchTtlTxt, kValue}, {mGoalTtlTxt, kValue}, {mAssistTtlTxt, kValue},
            {mEvalTtlTxt, kValue}},
        kHeadings);
}

void PlayerRecordCell::Dress() {
    tableRow(node(), {{mIconPos, kPosition}, {mNameTxt, kRest, kLeft}, {mMatchTxt, kValue}, {mGoalTxt, kValue},
                         {mAssistTxt, kValue}, {mEvalTxt, kValue}});
    sized(mIconPos, kPosition, 36);
}

void PlayerRecordCell::PopulateData(int index, const HttpRequest::SSvTeamInfoStatsPlayer& player) {
    node().GetComponent<Image>()->SetColor(ColorDef::GetListColor(index));
    mIconPos->SetPosDetail(player.pos_id);  // in this record, pos_id is the detailed position
    mNameTxt->SetText(player.player_name);
    mMatchTxt->SetText(Format::text("{0}", player.total_match_num));
    mGoalTxt->SetText(Format::text("{0}", player.goal_num));
    mAssistTxt->SetText(Format::text("{0}", player.assist_num));
    mEvalTxt->SetText(Format::text("{0:N1}", float(player.t_score_x10) / 10));
}

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore
