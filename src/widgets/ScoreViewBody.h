#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"

class CellParts2Steps;
class Label;

namespace Palvo::HttpRequest {
struct SSvTeamInfoCupResult;
struct SSvTeamInfoLeagueResult;
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo {

// A season of the club: how it ended in the league and in the cups.
class ScoreViewBody : public Component {
public:
    void PopulateData(
        const Ref<HttpRequest::SSvTeamInfoLeagueResult>& league, const Array<Ref<HttpRequest::SSvTeamInfoCupResult>>& cups);

protected:
    ELEMENT(Label, mResultTtlTxt, text("ci_club_score_rslt_sec_ttl"));
    ELEMENT(CellParts2Steps, mNameTtlVAl);
    ELEMENT(CellParts2Steps, mRankTtlVAl);
    ELEMENT(CellParts2Steps, mWinsTtlVAl);
    ELEMENT(CellParts2Steps, mDrawsTtlVAl);
    ELEMENT(CellParts2Steps, mLosesTtlVAl);
    ELEMENT(CellParts2Steps, mPointsTtlVAl);
    ELEMENT(Label, mEventTtlTxt, text("ci_club_score_evt_score_sec_ttl"));
    ELEMENT(Label[2], mEventHeads, note, span(.5f));
    ELEMENT(CellParts2Steps[8], mRecords);
};

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo
