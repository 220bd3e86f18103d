#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "engine/ui/Template.h"

class Label;
class RawImage;

namespace Palvo::HttpRequest {
struct SSvTeamInfoCupResult;
struct SSvTeamInfoLeagueResult;
}  // namespace Palvo::HttpRequest
namespace Palvo::Scenes::Shared {
class Emblem;
class Rays;
}  // namespace Palvo::Scenes::Shared

// How a season of the club goes, or has gone.
namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo {

// A figure, and below it what it counts.
class TtlVal : public Component, public OwnLook {
public:
    void PopulateData(const String& title, const String& value);
    void Dress() override;

    ELEMENT(Label, mVal);

protected:
    ELEMENT(Label, mTtl);
};

// How the club has done in the league.
class ResultSection : public Component, public OwnLook {
public:
    struct Season {
        Ref<HttpRequest::SSvTeamInfoLeagueResult> league;
        int emblemId = 0;  // the emblem that the club had then; 0 for the one that it has now
    };
    void Show(const Season& season);
    void Dress() override;

protected:
    ELEMENT(Label, mTtlTxt, text("ci_club_score_rslt_sec_ttl"));
    ELEMENT(Shared::Rays, mRays);
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(RawImage, mLogoPi);
    ELEMENT(TtlVal, mNameTtlVAl);
    ELEMENT(TtlVal, mRankTtlVAl);
    ELEMENT(TtlVal, mWinsTtlVAl);
    ELEMENT(TtlVal, mDrawsTtlVAl);
    ELEMENT(TtlVal, mLosesTtlVAl);
    ELEMENT(TtlVal, mPointsTtlVAl);
};

// A cup, and how far the club has come in it.
class CupLine : public Component, public OwnLook {
public:
    void Show(const String& cup, const String& result, Color ground);
    void Dress() override;

protected:
    ELEMENT(Label, mTtl);
    ELEMENT(Label, mVal);
};

// How the club has done in the cups. Lines without a cup stay blank.
class EventScoreSection : public Component, public OwnLook {
public:
    void PopulateData(const Array<Ref<HttpRequest::SSvTeamInfoCupResult>>& cups);
    void Dress() override;

protected:
    ELEMENT(Label, mTtlTxt, text("ci_club_score_evt_score_sec_ttl"));
    ELEMENT(CupLine, mLabel);  // what stands in the columns below
    ELEMENT(CupLine[8], mRecords);
};

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo
