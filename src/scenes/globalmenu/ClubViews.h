#pragma once

#include "engine/ui.h"
#include "ui/CellParts2Steps.h"
#include "widgets/ScoreViewBody.h"

// Pieces that the screens about the club's records share.
namespace Palvo::Scenes::GlobalMenu::SubMenu {

// The name and logo of the league that the club plays in.
class ClubInfoLeagueTitle : public Component {
public:
    void PopulateData();

protected:
    ELEMENT(RawImage, mLogoPi, span(.16f), tall(84));
    ELEMENT(Label, mLeagueNameTxt, heading, span(.8f));
};

// A season under the club's name.
class ScoreView : public Component {
public:
    void PopulateData(const String& clubName, const Ref<HttpRequest::SSvTeamInfoLeagueResult>& league,
        const Array<Ref<HttpRequest::SSvTeamInfoCupResult>>& cups);

protected:
    ELEMENT(CellParts2Steps, mClubName);
    ELEMENT(ClubInfo::ScoreViewBody, mScoreViewBody);
};

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu
