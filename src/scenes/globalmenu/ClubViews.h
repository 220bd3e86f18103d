#pragma once

#include "engine/ui.h"
#include "ui/CellParts2Steps.h"
#include "ui/ViewBase.h"
#include "widgets/SeasonScore.h"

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

// Names the club, on the pages about its season.
class ClubNameLine : public CellParts2Steps {
public:
    void Show(const String& name);
};

// Base of the views that tell how a season of the club has gone.
struct ScoreView : DaskExtensions::ViewBase {
    ELEMENT(ClubInfo::ResultSection, mResultSection);
    ELEMENT(ClubInfo::EventScoreSection, mEventScoreSection);

    void PopulateData(const ClubInfo::ResultSection::Season& season, const Array<Ref<HttpRequest::SSvTeamInfoCupResult>>& cups);
    void ShowScore(bool isShown);
};

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu
