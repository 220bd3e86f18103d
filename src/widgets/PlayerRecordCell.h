/*
 * Declares the heading row and the data row of a table with the records of players. Each row lays
 * itself out in its own Dress, so a column that is added or resized in one has to be changed in
 * the other too, or headings and values no longer line up.
 */
#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Template.h"

class Label;

namespace Palvo::HttpRequest {
struct SSvTeamInfoStatsPlayer;
}
namespace Palvo::Scenes::Shared {
// Code that calls methods of mIconPos has to include widgets/IconPos.h itself.
class IconPos;
}

namespace Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore {

// The names of the columns.
struct PlayerRecordTitles : Component, OwnLook {
    ELEMENT(Label, mNameTtlTxt, text("ci_athlete_achievement_name"));
    ELEMENT(Label, mMatchTtlTxt, text("ci_athlete_achievement_match"));
    ELEMENT(Label, mGoalTtlTxt, text("ci_athlete_achievement_goal"));
    ELEMENT(Label, mAssistTtlTxt, text("ci_athlete_achievement_assist"));
    ELEMENT(Label, mEvalTtlTxt, text("ci_athlete_achievement_eval"));
    void Dress() override;
};

// A season of a player.
class PlayerRecordCell : public Component, public OwnLook {
public:
    void Dress() override;
    void PopulateData(int index, const HttpRequest::SSvTeamInfoStatsPlayer& player);  // the index of the row gives its colour

protected:
    ELEMENT(Shared::IconPos, mIconPos);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mMatchTxt);
    ELEMENT(Label, mGoalTxt);
    ELEMENT(Label, mAssistTxt);
    // Comes from a score in tenths: 65 is shown as 6.5.
    ELEMENT(Label, mEvalTxt);
};

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore
