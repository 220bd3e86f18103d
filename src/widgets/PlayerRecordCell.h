#pragma once

#include "engine/ui/Element.h"

class Label;

namespace Palvo::HttpRequest {
struct SSvTeamInfoStatsPlayer;
}
namespace Palvo::Scenes::Shared {
class IconPos;
}

namespace Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore {

// The names of the columns.
struct PlayerRecordTitles : Component {
    ELEMENT(Label, mNameTtlTxt, text("ci_athlete_achievement_name"), span(.46f));
    ELEMENT(Label, mMatchTtlTxt, text("ci_athlete_achievement_match"), span(.125f));
    ELEMENT(Label, mGoalTtlTxt, text("ci_athlete_achievement_goal"), span(.125f));
    ELEMENT(Label, mAssistTtlTxt, text("ci_athlete_achievement_assist"), span(.165f));
    ELEMENT(Label, mEvalTtlTxt, text("ci_athlete_achievement_eval"), span(.125f));
};

// A season of a player.
class PlayerRecordCell : public Component {
public:
    void PopulateData(const HttpRequest::SSvTeamInfoStatsPlayer& player);

protected:
    ELEMENT(Shared::IconPos, mIconPos, span(.12f));
    ELEMENT(Label, mNameTxt, span(.34f));
    ELEMENT(Label, mMatchTxt, span(.125f));
    ELEMENT(Label, mGoalTxt, span(.125f));
    ELEMENT(Label, mAssistTxt, span(.165f));
    ELEMENT(Label, mEvalTxt, span(.125f));
};

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore
