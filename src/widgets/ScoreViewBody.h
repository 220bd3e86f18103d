#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "engine/ui/Template.h"

class CellParts2Steps;
class Label;

namespace Palvo::HttpRequest {
struct SSvTeamInfoCupResult;
struct SSvTeamInfoLeagueResult;
}  // namespace Palvo::HttpRequest
namespace Palvo::Scenes::Shared {
class Emblem;
class Rays;
}  // namespace Palvo::Scenes::Shared

namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo {

// How the club's season in the league has gone, in large words.
class Finish : public Component, public OwnLook {
public:
    void Show(const Ref<HttpRequest::SSvTeamInfoLeagueResult>& league, bool isOver);
    void Dress() override;

protected:
    static constexpr int kFigures = 4;  // won, drawn, lost, points
    ELEMENT(Shared::Rays, mRays);
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mPlaceTxt);
    ELEMENT(Label, mLeagueTxt);
    ELEMENT(Label[kFigures], mFigures);
    ELEMENT(Label[kFigures], mCaptions);
};

// A season of the club: how it ended in the league and in the cups.
class ScoreViewBody : public Component {
public:
    void PopulateData(
        const Ref<HttpRequest::SSvTeamInfoLeagueResult>& league, const Array<Ref<HttpRequest::SSvTeamInfoCupResult>>& cups);
    void HideLeague();  // where a Finish tells of it

protected:
    ELEMENT(Label, mResultTtlTxt, text("ci_club_score_rslt_sec_ttl"));
    ELEMENT(CellParts2Steps, mNameTtlVAl);
    ELEMENT(CellParts2Steps, mRankTtlVAl, span(.5f));
    ELEMENT(CellParts2Steps, mPointsTtlVAl, span(.5f));
    ELEMENT(CellParts2Steps, mWinsTtlVAl, span(.33f));
    ELEMENT(CellParts2Steps, mDrawsTtlVAl, span(.33f));
    ELEMENT(CellParts2Steps, mLosesTtlVAl, span(.33f));
    ELEMENT(Label, mEventTtlTxt, text("ci_club_score_evt_score_sec_ttl"));
    ELEMENT(Label[2], mEventHeads, note, span(.5f));
    ELEMENT(CellParts2Steps[8], mRecords);
};

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo
